/*
 * Celebrates a wedding with the couple in the middle, guests hopping on both sides, falling paper
 * and a ribbon with the names. OnInit starts the paper and the jingle, and OnUpdate keeps the
 * paper moving until select saves and closes the form. OnDraw works in screen coordinates from the
 * centre, so the scene adapts to the width of the screen.
 */
using lumet.tarn.m3d4.util3d;
using model.resident;

namespace form;

/// <summary>A wedding.</summary>
[Menu(SubForm.TYPE_MARRIAGE, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class Marriage(Couple couple) : SubForm
{
    /// <summary>How many dots the outermost guests stand from the couple, at most.</summary>
    private const int GuestsReach = 190;

    /// <summary>
    /// The first half stands to the left of the couple and the second half to the right, so an even
    /// number keeps the sides alike.
    /// </summary>
    private static readonly int[] guests_ = [8, 9, 10, 11, 14, 15];

    private readonly Couple couple_ = couple;

    protected override void OnInit()
    {
        InitPaperStorm(null);
        apdat_.PlayJingle(Sounds.JingleHappy);
    }

    protected override void OnUpdate()
    {
        // Stands before the check of the key, which returns early in updates without a press and
        // would otherwise halt the paper.
        UpdatePaperStorm(true);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        SaveAndPop();
    }

    protected override void OnDraw(Graphics g)
    {
        // A narrow screen draws the guests in: with a width of 240 the centre is 120, and that is
        // the reach instead of 190.
        int centre = GetGameWidth() / 2, height = GetGameHeight(), guestsReach = Math.Min(centre, GuestsReach);
        g.PushOrigin(0, 0, concat: false);
        DrawMeadow(g);
        for (int i = 0; i < guests_.Length; i++)
        {
            // Abs keeps the hop between 0 and 4 dots upwards, and 50 * i shifts the phase so that
            // the guests don't jump in step.
            int hop = (int)(4 * Math.Abs(FastMath.Sin(12 * loopCounter_ + 50 * i)));
            // The two sides mirror each other. With a reach of 190 the left guests stand at -176,
            // -153 and -130 from the centre, and the right ones at 130, 153 and 176.
            DrawEventChara(g, centre + (i < guests_.Length / 2 ? 14 - guestsReach + 23 * i : guestsReach + 23 * (i - guests_.Length) + 9),
                height - 44 - hop, guests_[i], i >= guests_.Length / 2);
        }
        DrawHuman(g, couple_.Resident1, centre - 32, height - 48, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, scale: 300);
        DrawHuman(g, couple_.Resident2, centre + 32, height - 48, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, scale: 300);
        // Drawn after the guests and the couple, so the paper falls in front of them.
        DrawPaperStorm(g, origin: false);
        DrawSparkle(g);
        apdat_.resEvent.DrawSebAcross(g, centre - 120, 6, ResEvent.RibbonBar, side: RibbonSide);
        PushSceneFont(g, isBeat: false);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("結婚"), centre, 23, AppData.ColorBlack, Centre);
        g.PopFont();
        // The names leave room for the rings between them.
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("<0>さん", couple_.Resident1!.human.name), centre - 14, 48, Lib.BLACK, RightMiddle);
        g.DrawStringBold(LT("<0>さん", couple_.Resident2!.human.name), centre + 14, 48, Lib.BLACK, LeftMiddle);
        DrawNoteBox(g, centre - 98, height - 36, 196, 24);
        TextLayout.Draw(g, LT("Everybody cried. It was the onions."), centre - 96, height - 36, 192, 24, Lib.BLACK, 2, anchor: Centre);
        g.PopOrigin();
        AddScreenTouch(g);
    }
}
