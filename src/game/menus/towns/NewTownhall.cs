/*
 * Shows a town's hall with the town's name on a plate, and lets the player change that name.
 * Touching the plate presses KEY_USER2, which opens the name input, while KEY_USER1 saves and
 * closes. The plate reads the name from the town in each frame, so nothing has to be handed back
 * after the input.
 */
namespace form;

/// <summary>A new town gets its name.</summary>
[Menu(SubForm.TYPE_NEW_TOWN_HALL, SoftRight = AppData.SOFT_NONE)]
public sealed class NewTownhall(Entity town) : SubForm
{
    /// <summary>Where the plate with the name is, above the hall's flag.</summary>
    private const int PlateY = 47, PlateHeight = 20;

    private static readonly int veil_ = Graphics.GetColorOfRGB(129, 129, 129), plateOuter_ = Graphics.GetColorOfRGB(112, 90, 51),
        plateInner_ = Graphics.GetColorOfRGB(239, 185, 81), plateFill_ = Graphics.GetColorOfRGB(254, 245, 155), plateText_ = Graphics.GetColorOfRGB(96, 96, 96);

    private readonly Entity town_ = town;

    /// <summary>Back keeps the name that the town has already.</summary>
    protected override int WayOut => Canvas.KEY_USER1;

    protected override void OnInit()
    {
        // The pattern also catches null. OnDraw reads town_.town without a check, so the menu
        // can't go on without a town.
        if (town_ is not { hasTown: true }) Pop();
    }

    protected override void OnUpdate()
    {
        frame_++;
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) SaveAndPop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) ShowTownNameInputPanel(town_, null);
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("新しいタウンホール"), 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.PushFont(12);
        g.DrawString2(LT("街の名前を付ける"), 118, 30, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PopFont();
        g.PushFont(10);
        apdat_.DrawFukidashi(g, LT("街に名前をつけましょう"), Lib.BLACK, 8, 164, 220, 22, 202, textAnchor: Centre);
        g.PopFont();
        DrawKeyButton(g, LT("決定"), 69, 188, Canvas.KEY_USER1);
        apdat_.resEvent.DrawSeb(g, 2, 46, ResEvent.StripNormal);
        Lib.FillAlpha(g, veil_, 2, 46, 232, 118, 99);
        // The margins widen the touch area from the plate to nearly the whole picture: x from 17 -
        // 15 = 2 to 217 + 17 = 234, y from 47 - 2 = 45 to 67 + 92 = 159.
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 17, PlateY, 200, PlateHeight, GameView.VALUE_KEY | KEY_BIT_USER2,
            TouchOption.Create().Margin(15, 17, 2, 92));
        g.PushClip(2, 47, 232, 116);
        // Comes after the veil, so the strip behind is dimmed but the hall isn't.
        DrawBuilding(g, town_.town.townhall, 118, 158);
        g.PopClip();
        DrawTownNamePlate(g);
        apdat_.resCom2.DrawSebEx(g, 219, 210, ResCom2.GuideIdleLeft, frame_);
    }

    private void DrawTownNamePlate(Graphics g)
    {
        Lib.FillBox3(g, 17, PlateY, 200, PlateHeight, plateOuter_, plateInner_, plateFill_);
        g.PushFont(12);
        DrawInk(g, LT("名前:"), 25, PlateY + 4, TopLeft);
        g.SetColor(plateText_);
        g.DrawText(LT(town_.town.name), 69, PlateY + 4, 124, Graphics.ANCHOR_CENTER);
        g.PopFont();
        // Each picture of the pen stays for four updates. Math.Max keeps the remainder from
        // dividing by zero if the animation has no frames.
        apdat_.resCom.DrawSebEx(g, 199, PlateY + 10, ResCom.FingerPen, frame_ / 4 % Math.Max(apdat_.resCom.seb[ResCom.FingerPen].GetMaxFrame(), 1));
    }
}
