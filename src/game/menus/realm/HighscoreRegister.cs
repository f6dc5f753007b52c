/*
 * Draws the stored high score with up to five residents, taken in order of their job ids, and
 * closes on the back label or the select key.
 */
namespace form;

/// <summary>Shows the best score so far. The better it is, the more residents are drawn below it.</summary>
[Menu(SubForm.TYPE_HIGHSCORE_RESIGSTER, Window = AppData.WINDOW_BASE)]
public sealed class HighscoreRegister : SubForm
{
    private List<Entity> crowd_ = [];

    public override bool ShowsChoice(int id) => id == GameView.ID_DLGSEL;

    protected override void OnInit() => crowd_ = [.. Towns.residents.OrderBy(resident => resident.human.jobId)];

    protected override void OnUpdate()
    {
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU, Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("ハイスコア"), WINDOW_FLAG_CLOSE);
        apdat_.resEvent.DrawSeb(g, 2, 26, ResEvent.StripNormal);
        DrawHighscoreBox(g, 14, 35);
        long score = apdat_.GetHighScore();
        // An entry holds a place in the crowd, an x and a score to be exceeded, listed from left
        // to right. The first resident stands in the middle from a score of 0 on, and the others
        // join on alternating sides: 1500 shows indexes 0, 1 and 2, if the town has that many.
        foreach ((int index, int x, int border) in (ReadOnlySpan<(int, int, int)>)[(4, 56, 3000), (2, 86, 1000), (0, 116, -1), (1, 146, 500), (3, 176, 2000)])
            if (index < crowd_.Count && score > border) DrawHuman(g, crowd_[index], x, 132, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        DrawButton2(g, LT("戻る"), (winW_ - DialogButtonW) / 2, 168, key: -1, id: GameView.ID_DLGSEL, value: GameView.VALUE_SELECT);
        AddScreenTouch(g, option: TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY));
    }
}
