/*
 * Shows the best score with up to five residents standing below it. Init sorts the residents by
 * job into entities_, and DrawHighscoreRegister picks from the front of that list as the score
 * passes each border. DrawHighscoreBox is static and reads the score from AppData itself, so it
 * needs no open form.
 */
namespace form;

// The best score so far. The better it is, the more people of the town stand below it: entities_.
public sealed partial class SubForm
{
    private static readonly MenuMode highscoreRegister_ = new(TYPE_HIGHSCORE_RESIGSTER)
    {
        Window = AppData.WINDOW_BASE,
        Init = form => form.entities_ = [.. form.Towns.residents.OrderBy(resident => resident.human.jobId)],
        Update = form =>
        {
            if (form.apdat_.IsPushSoftLabel(AppData.SOFT_MODORU, Canvas.KEY_SELECT) || form.canvas_.CheckKeyPulse(Canvas.KEY_USER1)) form.Pop();
        },
        Draw = (form, g) => form.DrawHighscoreRegister(g),
    };

    private static readonly int[] scoreBox_ = [Graphics.GetColorOfRGB(178, 161, 126), Graphics.GetColorOfRGB(253, 250, 218), Graphics.GetColorOfRGB(111, 94, 65)];

    public static SubForm CreateHighscoreRegister() => new(TYPE_HIGHSCORE_RESIGSTER);

    private void DrawHighscoreRegister(Graphics g)
    {
        DrawWindow(g, LT("ハイスコア"), WINDOW_FLAG_CLOSE);
        apdat_.resEvent.DrawSeb(g, 2, 26, ResEvent.StripNormal);
        DrawHighscoreBox(g, 14, 35);
        long score = apdat_.GetHighScore();
        // Each entry holds a place in entities_, an x position and the score to be exceeded. They
        // run from left to right, but the middle fills first: −1 lets even a score of 0 show one
        // resident. With 1000 points places 0 and 1 are filled; place 2 needs 1001. A town with
        // fewer residents leaves places empty.
        foreach ((int index, int x, int border) in (ReadOnlySpan<(int, int, int)>)[(4, 56, 3000), (2, 86, 1000), (0, 116, -1), (1, 146, 500), (3, 176, 2000)])
            if (index < entities_.Count && score > border) DrawHuman(g, entities_[index], x, 132, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        DrawKeyButton(g, LT("戻る"), (winW_ - DialogButtonW) / 2, 168, Canvas.KEY_USER1);
        AddScreenTouch(g, option: TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY));
    }

    public static void DrawHighscoreBox(Graphics g, int x, int y)
    {
        Lib.FillBox(g, x, y, 207, 26, scoreBox_);
        g.DrawString2(LT("ｽｺｱ"), x + 10, y + 7, TopLeft, Lib.WHITE);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("<0>pt", AppData.Comma(AppData.GetInstance().GetHighScore())), x + 198, y + 7, Lib.BLACK, TopRight);
    }
}
