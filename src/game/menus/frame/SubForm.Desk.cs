namespace form;

// A list that takes the whole screen is drawn on the picture of a desk. In a wide window the list gets more columns, and the desk is as broad as they are.
public abstract partial class SubForm
{
    private const int DeskMargin = 20, BroadestDesk = 700, FootHeight = 36, KeyWidth = 58;

    private ScrollList? fitted_;

    /// <summary>How far the picture of a desk, on which the list is drawn, goes beyond the menu's 240 dots at each side.</summary>
    public int DeskReach { get; private set; }

    /// <summary>
    /// What <see cref="DeskReach"/> would be if the list were long enough to fill the window. The soft keys always leave room for such a wide desk.
    /// </summary>
    public int BroadestReach { get; private set; }

    /// <summary>The most elements that the list ever has. Menus with tabs count those of the fullest tab, so that the list keeps its width.</summary>
    protected virtual int MostListed => scrollList_!.elementsNum;

    /// <summary>Called when the number of columns has changed. A menu whose list has empty cells between its groups lays it out anew here.</summary>
    protected virtual void OnColumns(int columns) { }

    /// <summary>
    /// Whether there is a text or a button below the list. If not, the list of a wide window reaches down there, between the soft keys in its
    /// corners.
    /// </summary>
    protected virtual bool HasFoot => true;

    /// <summary>How many dots an upright window leaves free between the list and the text or button below it. In a wide window the list fills them.</summary>
    protected virtual int FreeAboveFoot => 0;

    private void FitDesk()
    {
        DeskReach = BroadestReach = 0;
        if (scrollList_ is not { } list) return;
        int before = list.GetWidth();
        if (list != fitted_) list.Fit(before, GetGameHeight());
        fitted_ = list;
        int columns = GetColumns(list, MostListed), side = (GetGameWidth() - AreaSize - (columns - list.OwnColumns) * list.GetElementWidth()) / 2;
        int below = HasFoot ? FreeAboveFoot : side < KeyWidth ? 0 : FootHeight;
        list.Fit(columns, GetGameHeight() + (apdat_.IsPortrait() ? 0 : below));
        if (list.GetWidth() != before) OnColumns(list.GetWidth());
        DeskReach = (list.Spread + 1) / 2;
        BroadestReach = ((GetColumns(list, int.MaxValue) - list.OwnColumns) * list.GetElementWidth() + 1) / 2;
    }

    /// <summary>How many columns the list gets: as many as there's room for, but no more than are needed to see the whole list at once.</summary>
    private int GetColumns(ScrollList list, int elements)
    {
        int columns = list.OwnColumns, room = apdat_.IsPortrait() ? 0 : Math.Min(GetGameWidth() - 2 * DeskMargin, BroadestDesk) - AreaSize;
        for (; room >= list.GetElementWidth() && columns * list.WholeLines < elements; columns++) room -= list.GetElementWidth();
        return columns;
    }
}
