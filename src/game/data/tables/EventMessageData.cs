/*
 * Holds one row of the event message table: Load fills the title, text, type and flags, and
 * isFullScreen answers from the flags.
 */
namespace data;

/// <summary>The message of an event screen.</summary>
public sealed class EventMessageData : BaseData
{
    public const int ID_DUMMY = 0;
    public const int ID_FIND_NEW_FACILITY = 1;
    public const int ID_GET_COIN = 2;
    public const int ID_GET = 3;
    public const int ID_NEW_RESIDENT = 4;
    public const int ID_SAD = 5;
    public const int ID_USE_ITEM = 6;

    public const int FLAG_FULL_SCREEN = 1;

    public int type { get; set; }
    public string title { get; set; } = "";
    public string text { get; set; } = "";

    public bool isFullScreen => Check(FLAG_FULL_SCREEN);

    public override void Load(StringArrayStream row)
    {
        // Each read takes the next column, so the order here must match the table's; swapping two
        // integer reads would mix up their values without an error.
        id = row.GetInt();
        type = row.GetInt();
        title = row.GetString();
        text = row.GetString();
        flag = row.GetInt();
    }
}
