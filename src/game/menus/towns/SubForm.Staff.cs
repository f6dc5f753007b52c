namespace form;

// What the screens have in common that give a building its staff.
public sealed partial class SubForm
{
    private static readonly int restText_ = Graphics.GetColorOfRGB(204, 0, 0), labelText_ = Graphics.GetColorOfRGB(0, 90, 154);

    /// <summary>The screen where a building gets its staff; null when it has none.</summary>
    public static SubForm? CreateStaffAssignForm(Entity? e) => e is not { isDestroyed: false, hasMapChip: true } ? null : e.mapChip.data.category switch
    {
        MapChipData.CATEGORY_TOWER => CreateLookoutSetting(e),
        MapChipData.CATEGORY_CART_PARK => CreateCartSetting(e),
        MapChipData.CATEGORY_MINE => CreateMinerSetting(e),
        MapChipData.CATEGORY_LAB => CreateResearcherSetting(e),
        _ => null,
    };

    /// <summary>The menu that was opened from here and has closed: what was chosen there is in its fields.</summary>
    private SubForm? TakeClosedMenu()
    {
        SubForm? closed = dialog_;
        dialog_ = null;
        return closed;
    }

    private Entity? TakeChosenResident(SubForm? closed) => closed is { type_: TYPE_RESIDENT_LIST, entity1_: { isDestroyed: false } resident } ? resident : null;

    private void Ask(SubForm menu) => apdat_.Push(dialog_ = menu);

    private void AskStaff() => Ask(CreateResidentList(RESIDENT_LIST_MODE_STAFF_SELECT, facility: entity1_));

    private static string GetStaffName(Entity? staff) => staff is { isDestroyed: false } ? staff.human.name : LT("未設定");

    // Drawing

    /// <summary>The window with a word from the assistant and the panel for a picture.</summary>
    private void DrawStaffWindow(Graphics g, string title, string hint)
    {
        DrawWindow(g, LT(title), WINDOW_FLAG_CLOSE);
        DrawAssistCaption(g, LT(hint), 9, 28);
        DrawPanelBox(g, 12, 46, 212, 142);
    }

    /// <summary>A pale landscape of 208 × 118 dots.</summary>
    private void DrawStaffLandscape(Graphics g)
    {
        g.PushClip(14, 48, 208, 118);
        apdat_.resEvent.DrawSeb(g, 2, 46, ResEvent.StripNormal);
        Lib.FillAlpha(g, Lib.WHITE, 14, 48, 208, 118);
        g.PopClip();
    }

    /// <summary>A line with a label and a value that opens a choice.</summary>
    private void DrawSettingRow(Graphics g, int x, int y, int w, int h, string label, string value, int touchValue)
    {
        DrawNoteBox(g, x, y, w, h);
        g.DrawString(label, x + 5, y + h / 2, LeftMiddle, labelText_);
        g.DrawString2(value, x + w - 8, y + h / 2, RightMiddle, Lib.BLACK);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, w, h, touchValue, TouchOption.Create().Margin(10, 10, 0, 0));
    }

    /// <summary>"Rest" takes the staff away, "decide" ends the menu.</summary>
    private static void DrawStaffButtons(Graphics g, int restKey, bool canRest, int decideKey, bool canDecide)
    {
        DrawButton2(g, LT("休止する"), 12, 189, restKey, restText_, canRest);
        DrawButton2(g, LT("決定"), 125, 189, decideKey, enabled: canDecide);
    }

    /// <summary>The same where one person works: while there's nobody, the second button chooses somebody.</summary>
    private static void DrawStaffButtons(Graphics g, Entity? staff)
    {
        if (staff != null) DrawStaffButtons(g, Canvas.KEY_USER2, true, Canvas.KEY_SELECT, true);
        else DrawButton2(g, LT("担当選択"), 69, 189, Canvas.KEY_USER1);
    }
}
