/*
 * Lets the player name a new town and then saves. Init closes the menu if entity1_ has no town.
 * Tapping the name plate sends the same key that opens the input panel, and the plate reads the
 * town's name at each drawing, so a new name appears without a callback. ShowTownNameInputPanel is
 * also open to other menus, which can pass a method to refresh what they have stored.
 */
namespace form;

// A new town gets its name. entity1_ is the town.
public sealed partial class SubForm
{
    /// <summary>
    /// Handed to the panel as it is, but halved for the Japanese label, which speaks of 7
    /// full-width characters.
    /// </summary>
    private const int TownNameLength = 14;

    private static readonly MenuMode newTownhall_ = new(TYPE_NEW_TOWN_HALL)
    {
        SoftRight = AppData.SOFT_NONE,
        Init = form =>
        {
            // Update and draw take entity1_ and its town for granted.
            if (form.entity1_ is not { hasTown: true }) form.Pop();
        },
        Update = form => form.UpdateNewTownhall(),
        Draw = (form, g) => form.DrawNewTownhall(g),
    };

    private static readonly int veil_ = Graphics.GetColorOfRGB(129, 129, 129), plateOuter_ = Graphics.GetColorOfRGB(112, 90, 51),
        plateInner_ = Graphics.GetColorOfRGB(239, 185, 81), plateFill_ = Graphics.GetColorOfRGB(254, 245, 155), plateText_ = Graphics.GetColorOfRGB(96, 96, 96);

    public static SubForm CreateNewTownhall(Entity entity) => new(TYPE_NEW_TOWN_HALL) { entity1_ = entity };

    /// <summary>Asks for a town's name; the method hears of a new one.</summary>
    public static void ShowTownNameInputPanel(Entity town, Action<string>? onNameChanged)
    {
        string label = LT("街の名前") + (Jp() ? LT("(全角<0>文字)", TownNameLength / 2) : "");
        // Kept for the comparison below: confirming the translated name unchanged must not write
        // the translation over the stored name.
        string shown = LT(town.town.name);
        new MainPanel(label, shown, TownNameLength).Show(Canvas.GetInstance(), name =>
        {
            // Blank input counts as a cancel: the old name stays and onNameChanged isn't called.
            if (string.IsNullOrWhiteSpace(name) || name == shown) return;
            town.town.name = name;
            onNameChanged?.Invoke(name);
        });
    }

    private void UpdateNewTownhall()
    {
        frame_++;
        // Naming is optional; this saves and closes with whatever name the town has.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) SaveAndPop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) ShowTownNameInputPanel(entity1_!, null);
    }

    private void DrawNewTownhall(Graphics g)
    {
        DrawWindow(g, "");
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("新しいタウンホール"), 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.PushFont(12);
        g.DrawString2(LT("街の名前を付ける"), 118, 30, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PopFont();
        g.PushFont(10);
        apdat_.DrawFukidashi(g, LT("街に名前をつけましょう"), Lib.BLACK, 8, 164, 220, 22, 202, Centre);
        g.PopFont();
        DrawKeyButton(g, LT("決定"), 69, 188, Canvas.KEY_USER1);
        apdat_.resEvent.DrawSeb(g, 2, 46, ResEvent.StripNormal);
        Lib.FillAlpha(g, veil_, 2, 46, 232, 118, 99);
        // The same rectangle as the plate in DrawTownNamePlate; move them together, or taps will
        // miss what is seen.
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 17, 63, 200, 24, GameView.VALUE_KEY | KEY_BIT_USER2, TouchOption.Create().Margin(15, 17, 17, 77));
        g.PushClip(2, 47, 232, 116);
        DrawScaledChipModel(g, entity1_!.town.townhall.mapChip.data, 118, 161);
        g.PopClip();
        DrawTownNamePlate(g);
        apdat_.resCom2.DrawSebEx(g, 219, 210, ResCom2.GuideIdleLeft, frame_);
    }

    private void DrawTownNamePlate(Graphics g)
    {
        Lib.FillBox3(g, 17, 63, 200, 24, plateOuter_, plateInner_, plateFill_);
        g.PushFont(12);
        DrawInk(g, LT("名前:"), 25, 69, TopLeft);
        g.SetColor(plateText_);
        g.DrawText(LT(entity1_!.town.name), 69, 69, 124, Graphics.ANCHOR_CENTER);
        g.PopFont();
        // Each picture lasts four updates: with 3 pictures, frame_ 23 gives 5 % 3 = 2. Max keeps
        // the divisor at 1 or more, since % 0 would throw.
        apdat_.resCom.DrawSebEx(g, 199, 75, ResCom.FingerPen, frame_ / 4 % Math.Max(apdat_.resCom.seb[ResCom.FingerPen].GetMaxFrame(), 1));
    }
}
