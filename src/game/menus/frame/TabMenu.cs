namespace form;

/// <summary>Menus with four tabs, each with a list of its own.</summary>
public abstract class TabMenu : SubForm
{
    // Touches write both.

    protected ref int Tab => ref select_;

    /// <summary>The chosen entry of the tab's list.</summary>
    protected ref int Entry => ref select2_;

    /// <summary>As the menu's touch operation: another tab shows its own list from the top.</summary>
    /// <param name="reset">Puts the list of the new tab into the scroll list.</param>
    protected bool OnTouchTab(TouchEvent e, int effect, Action reset)
    {
        TouchComponent touched = e.component!;
        if (touched.id != GameView.ID_DLGSEL || (touched.value & Kind) != GameView.VALUE_SELECT) return true;
        int tab = touched.value & Number;
        if (e.type is not (TouchEvent.TYPE_UP or TouchEvent.TYPE_ENTER) || tab == Tab) return false;
        Tab = tab & 3;
        reset();
        scrollList_?.ResetScroll();
        Entry = 0;
        if (view_.GetComponent(GameView.ID_DLGSEL, GameView.VALUE_SELECT | Tab) is { } area)
            GameView.AddEffect(effect, area.paintX, area.paintY, tex: -1, area);
        return false;
    }
}
