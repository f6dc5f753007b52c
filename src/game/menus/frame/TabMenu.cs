namespace form;

/// <summary>Menus with tabs, each with a list of its own.</summary>
/// <param name="tabValue">What a touched tab stands for: VALUE_SELECT or VALUE_SELECT2. An entry of the lists stands for the other one.</param>
public abstract class TabMenu(int tabValue = GameView.VALUE_SELECT) : SubForm
{
    /// <summary>The TabEffect of menus that draw no effect, as the picture of their tabs shows by itself which one is touched.</summary>
    protected const int NoEffect = -1;
    private const int KeyRoom = 8;

    // A touch on a tab writes its number into select_ or select2_. A touch on an entry of the list writes into the other one.

    protected ref int Tab => ref tabValue == GameView.VALUE_SELECT ? ref select_ : ref select2_;

    /// <summary>The chosen entry of the tab's list.</summary>
    protected ref int Entry => ref tabValue == GameView.VALUE_SELECT ? ref select2_ : ref select_;

    /// <summary>One of TouchEffect.ID_….</summary>
    protected virtual int TabEffect => TouchEffect.ID_BUILDTAB;

    internal override int ListMeaning => HashCode.Combine(base.ListMeaning, Tab);

    /// <summary>Puts the list of the open tab into the scroll list.</summary>
    protected abstract void ShowTab();

    /// <summary>A touched tab shows its own list from the top. It doesn't press the select key, which would take what is chosen in the list.</summary>
    protected sealed override bool OnTouch(TouchEvent e)
    {
        TouchComponent touched = e.component!;
        if (touched.id != GameView.ID_DLGSEL || (touched.value & Kind) != tabValue) return true;
        int tab = touched.value & Number;
        if (e.type is not (TouchEvent.TYPE_UP or TouchEvent.TYPE_ENTER) || tab == Tab) return false;
        Open(tab & 3);
        return false;
    }

    private void Open(int tab)
    {
        (Tab, Entry) = (tab, 0);
        ShowTab();
        scrollList_?.ResetScroll();
        if (TabEffect != NoEffect && FindTab(Tab) is { } area) GameView.AddEffect(TabEffect, area.paintX, area.paintY, tex: -1, area);
    }

    private TouchComponent? FindTab(int tab) => view_.GetComponent(GameView.ID_DLGSEL, tabValue | tab);

    /// <summary>Opens a tab from the keyboard, where each tab has the key of its number.</summary>
    internal void OpenTab(int tab)
    {
        if (tab == Tab || FindTab(tab) == null) return;
        // The focus frame leaves the old tab and goes to the choice in the list.
        view_.LeaveFocus();
        apdat_.PlaySe(OpenSe);
        Open(tab);
    }

    /// <summary>To the next tab, and from the last one to the first.</summary>
    internal void TurnTab(int step)
    {
        int count = 0;
        while (FindTab(count) != null) count++;
        if (count > 1) OpenTab((Tab + step + count) % count);
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (formMan_.GetTopForm() != this) return;
        g.PushOrigin(0, 0, concat: false);
        for (int i = 0; FindTab(i) is { } tab; i++)
        {
            (int right, int y) = (tab.x + tab.width, tab.y + tab.height);
            (int seenX, int top, int seenWidth, _) = tab.drawn ?? (tab.x, tab.y, tab.width, tab.height);
            // The key is drawn over the tab's corner, where no name reaches.
            ButtonKeys.DrawTabKey(g, i, seenX + seenWidth - 5, top);
            // A gamepad leads from tab to tab: its buttons for that are shown at both ends of the row.
            if (i == 0 && FindTab(1) != null) ButtonKeys.DrawTabButton(g, isOn: false, Math.Max(tab.x, KeyRoom), y);
            else if (i > 0 && FindTab(i + 1) == null) ButtonKeys.DrawTabButton(g, isOn: true, Math.Min(right, view_.GetGameWidth() - KeyRoom), y);
        }
        g.PopOrigin();
    }
}
