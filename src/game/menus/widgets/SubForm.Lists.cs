namespace form;

public sealed partial class SubForm
{
    /// <summary>Scrolls the list. Keys and gamepad move its cursor, and the menu's choice with it. Returns the keys that moved it.</summary>
    private int UpdateList(ref int choice)
    {
        if (scrollList_ == null) return 0;
        int keys = scrollList_.Update(true);
        if (keys != 0) choice = scrollList_.GetCursorIndex();
        return keys;
    }
}
