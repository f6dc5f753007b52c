namespace form;

/// <summary>The base of all screens on which the player chooses a building's staff.</summary>
public abstract class StaffMenu(Entity building) : SubForm
{
    internal readonly Entity building_ = building;

    protected static readonly int restText_ = Graphics.GetColorOfRGB(204, 0, 0), labelText_ = Graphics.GetColorOfRGB(0, 90, 154);

    protected Entity? TakeChosenResident(SubForm? closed) => closed is ResidentList { Answer: { isDestroyed: false } resident } ? resident : null;

    protected void AskStaff() => Ask(CreateResidentList(RESIDENT_LIST_MODE_STAFF_SELECT, facility: building_));

    protected static string GetStaffName(Entity? staff) => staff is { isDestroyed: false } ? staff.human.name : LT("未設定");

    // Drawing

    /// <summary>The window with a word from the assistant and the panel for a picture.</summary>
    protected void DrawStaffWindow(Graphics g, string title, string hint)
    {
        DrawWindow(g, LT(title), WINDOW_FLAG_CLOSE);
        DrawAssistCaption(g, LT(hint), 9, 28);
        DrawPanelBox(g, 12, 46, 212, 142);
    }

    /// <summary>A pale landscape of 208 × 118 dots.</summary>
    protected void DrawStaffLandscape(Graphics g)
    {
        g.PushClip(14, 48, 208, 118);
        apdat_.resEvent.DrawSeb(g, 2, 46, ResEvent.StripNormal);
        Lib.FillAlpha(g, Lib.WHITE, 14, 48, 208, 118);
        g.PopClip();
    }

    /// <summary>A line with a label and a value that opens a choice.</summary>
    protected void DrawSettingRow(Graphics g, int x, int y, int w, int h, string label, string value, int touchValue)
    {
        DrawNoteBox(g, x, y, w, h);
        g.DrawString(label, x + 5, y + h / 2, LeftMiddle, labelText_);
        g.DrawString2(value, x + w - 8, y + h / 2, RightMiddle, Lib.BLACK);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, w, h, touchValue, TouchOption.Create().Margin(10, 10, 0, 0));
    }

    /// <summary>"Rest" takes the staff away, "decide" ends the menu.</summary>
    protected static void DrawStaffButtons(Graphics g, int restKey, bool canRest, int decideKey, bool canDecide)
    {
        DrawButton2(g, LT("休止する"), 12, 189, restKey, restText_, canRest);
        DrawButton2(g, LT("決定"), 125, 189, decideKey, enabled: canDecide);
    }

    /// <summary>The buttons for a building where one person works. While nobody works there, the only button is the one to choose somebody.</summary>
    protected static void DrawStaffButtons(Graphics g, Entity? staff)
    {
        if (staff != null) DrawStaffButtons(g, Canvas.KEY_USER2, canRest: true, Canvas.KEY_SELECT, canDecide: true);
        else DrawButton2(g, LT("担当選択"), 69, 189, Canvas.KEY_USER1);
    }

    /// <summary>The ground where carts and miners stand.</summary>
    protected void DrawWorkGround(Graphics g)
    {
        if (apdat_.resCom.GetImage(ResCom.Images.Countryside) is { } image)
            g.DrawScaledImage(image, 14, 48, 208, 64, 0, 0, image.GetWidth(), sheight: image.GetHeight());
    }
}
