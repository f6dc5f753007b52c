/*
 * Reports rows that are absent from the event, message and person tables, or whose values clash
 * with code that picks them by number. Check runs the event tests, the message tests and a short
 * one for the speakers, none of which depends on another. A missing row is a failure of its table,
 * a wrong value one of its column.
 */
using data;

namespace content.check.rules;

/// <summary>Rows that the code runs or shows by their number.</summary>
internal sealed class FixedRowRules(TableSet tables)
{
    private const int Opening = 21;

    /// <summary>Notices and greetings that the code starts. They have no conditions, or else they would come by themselves as well.</summary>
    private static readonly int[] calledEvents_ =
    [
        .. Enumerable.Range(0, 20), Opening, 24, 25, 26, 27, 28, 56, 57, 58, 60, 75, 76, 81, 82, 83, 85, 86, 87, 94, 95, 96, 98,
        174, 175, 176,
    ];

    /// <summary>Events that the code starts again and again, but that must run only once.</summary>
    private static readonly int[] onceOnly_ = [3, 4, 5, 6, 7, Opening, 25, 76, 174, 175, 176];

    private static readonly int[] speakers_ = [CharaData.ID_ASSIST, CharaData.ID_DADOD, 14, 17];

    public static void Check(TableSet tables)
    {
        var rules = new FixedRowRules(tables);
        rules.CheckEvents();
        rules.CheckMessages();
        foreach (int id in speakers_)
            if (TableSet.Find<CharaData>(id) == null)
                tables.Fail<CharaData>($"Row {id} is missing: the code gives it a part.");
    }

    private void CheckEvents()
    {
        // A missing row is reported alone, since nothing is left to test in it. onceOnly_ is
        // looked up only inside this loop, so an id added there has to stand in calledEvents_ too,
        // or it goes untested.
        foreach (int id in calledEvents_)
            if (TableSet.Find<EventData>(id) is not { } row)
                tables.Fail<EventData>($"Row {id} is missing: the code runs it.");
            else
            {
                if (row.termScript is { Length: > 0 })
                    tables.Fail(row, nameof(row.termScript), "The code runs this event; with conditions it would come by itself as well.");
                if (onceOnly_.Contains(id) && !row.onceLimit)
                    tables.Fail(row, nameof(row.onceLimit), "must run once only (0).");
            }
    }

    private void CheckMessages()
    {
        const int itemUsed = 5;
        for (int id = EventMessageData.ID_DUMMY; id <= EventMessageData.ID_USE_ITEM; id++)
            if (TableSet.Find<EventMessageData>(id) is not { } row)
                tables.Fail<EventMessageData>($"Row {id} is missing: the code shows it.");
            else if (row.text.Length == 0) tables.Fail(row, nameof(row.text), "may not be empty.");
        // The second half compares two truths: having type 5 and being the item row must agree.
        // Type 5 on row 7 fails, and so does type 4 on row 6; type 4 on row 7 passes.
        foreach (EventMessageData row in TableSet.Rows<EventMessageData>())
            if (row.type is < 0 or > itemUsed || row.type == itemUsed != (row.id == EventMessageData.ID_USE_ITEM))
                tables.Fail(row, nameof(row.type), "Scenes go from 0 to 4; 5 is for row 6 alone, which reads the item that was used.");
    }
}
