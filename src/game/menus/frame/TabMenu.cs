namespace form;

/// <summary>Menus with tabs, each with a list of its own.</summary>
/// <param name="tabValue">What a touched tab stands for. An entry of the lists stands for the other of the two values.</param>
public abstract class TabMenu(int tabValue = GameView.VALUE_SELECT) : SubForm
{
    /// <summary>A tab whose picture shows by itself that it's touched.</summary>
    protected const int NoEffect = -1;

    // Touches write both.

    protected ref int Tab => ref tabValue == GameView.VALUE_SELECT ? ref select_ : ref select2_;

    /// <summary>The chosen entry of the tab's list.</summary>
    protected ref int Entry => ref tabValue == GameView.VALUE_SELECT ? ref select2_ : ref select_;

    /// <summary>One of TouchEffect.ID_….</summary>
    protected virtual int TabEffect => TouchEffect.ID_BUILDTAB;

    internal override int ListMeaning => HashCode.Combine(base.ListMeaning, Tab);

    /// <summary>Puts the list of the open tab into the scroll list.</summary>
    protected abstract void ShowTab();

    /// <summary>Another tab shows its own list from the top. None presses the select key, which would take what is chosen in the list.</summary>
    protected sealed override bool OnTouch(TouchEvent e)
    {
        TouchComponent touched = e.component!;
        if (touched.id != GameView.ID_DLGSEL || (touched.value & Kind) != tabValue) return true;
        int tab = touched.value & Number;
        if (e.type is not (TouchEvent.TYPE_UP or TouchEvent.TYPE_ENTER) || tab == Tab) return false;
        (Tab, Entry) = (tab & 3, 0);
        ShowTab();
        scrollList_?.ResetScroll();
        if (TabEffect != NoEffect && view_.GetComponent(GameView.ID_DLGSEL, tabValue | Tab) is { } area)
            GameView.AddEffect(TabEffect, area.paintX, area.paintY, tex: -1, area);
        return false;
    }
}
