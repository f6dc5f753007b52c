/*
 * Turns nine figures from the caller into a score and reveals it in an animated panel. OnInit
 * makes the rows and the total; OnUpdate then moves rowsShown_ from 0 over the rows to the total
 * and the end step, while frame_ counts within a step. The draw methods work out slides, counting
 * numbers and fireworks from these two fields. The select key ends the show at any step, and
 * EndHighscore then compares the total with the stored best, saves a new record and decides which
 * menu follows.
 */
namespace form;

/// <summary>The player's score, row after row, and the town that made it.</summary>
[Menu(SubForm.TYPE_HIGHSCORE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class Highscore(int[] values) : SubForm
{
    /// <summary>
    /// rowsShown_ runs through these steps: 0 is the pause at the start, 1 to 10 reveal the rows,
    /// 11 the total, and 12 is the end. A row or total step lasts until frame_ exceeds 30, so the
    /// sound at frame 25 falls inside it.
    /// </summary>
    private const int ScoreRows = 10, ScoreRowFrames = 30, ScoreSoundFrame = 25, ScoreTotalStep = ScoreRows + 1, ScoreEndStep = ScoreRows + 2,
        PanelBottom = 270, PanelWidth = 240, PersonWidth = 32;

    private static readonly int scoreValueFill_ = Graphics.GetColorOfRGB(72, 76, 104),
        scoreTotalBorder_ = Graphics.GetColorOfRGB(233, 173, 73), scoreTotalFill_ = Graphics.GetColorOfRGB(253, 247, 203),
        scoreTotalText_ = Graphics.GetColorOfRGB(255, 203, 78);

    /// <summary>
    /// Indexes 0 to 8 are read, so a shorter array fails in OnInit.
    /// </summary>
    private readonly int[] values_ = values;

    /// <summary>The rows of the score. The third one parts the realm's from the town's.</summary>
    private ScoreRow[] scoreRows_ = [];

    /// <summary>
    /// An empty Value marks the dividing row: OnUpdate passes over it, and the drawing leaves out
    /// its box and points.
    /// </summary>
    private readonly record struct ScoreRow(string Label, string Value, int Points);

    private List<Entity> crowd_ = [];
    private int totalScore_;
    private int rowsShown_;

    protected override void OnInit()
    {
        // Figures are widened to long before the multiplication, so a large one can't overflow
        // int. Where there is a division by 100, it comes last and drops the fraction: 7 at a rate
        // of 50 would give 350 / 100 = 3.
        int[] v = values_;
        scoreRows_ =
        [
            Row("世界の平和度", FormatRate(v[0]), (long)v[0] * Define.HISCORE_PEACE_RATE / 100),
            Row("敵討伐数", AppData.Comma(v[1]), (long)v[1] * Define.HISCORE_MONSTER_DEFEAT_RATE),
            new ScoreRow("", "", 0),
            Row("全ポイント合計", AppData.Comma(v[2]), (long)v[2] * Define.HISCORE_MATERIAL_POINT_RATE),
            Row("住民の合計能力", AppData.Comma(v[3]), (long)v[3] * Define.HISCORE_RESIDENT_PARAM_RATE / 100),
            Row("街のランク", LT("ﾗﾝｸ <0>", v[4]), (long)v[4] * Define.HISCORE_REALM_RANK_RATE),
            Row("住民数", LT("<0>人", v[5]), (long)v[5] * Define.HISCORE_RESIDENT_NUM_RATE),
            Row("装備品発見数", AppData.Comma(v[6]), (long)v[6] * Define.HISCORE_EQUIP_FOUND_RATE),
            Row("アイテム発見数", AppData.Comma(v[7]), (long)v[7] * Define.HISCORE_ITEM_FOUND_RATE),
            Row("家具発見数", AppData.Comma(v[8]), (long)v[8] * Define.HISCORE_FURNITURE_FOUND_RATE),
        ];
        crowd_ = [.. Towns.residents.OrderBy(resident => resident.human.jobId)];
        InitPaperStorm(null);
        // The sum is taken in long and cut to int.MaxValue, since several rows near the int limit
        // would overflow together. Row lifts its points to at least 1, so even nine figures of 0
        // give a total of 9.
        totalScore_ = (int)Math.Min(scoreRows_.Sum(row => (long)row.Points), int.MaxValue);

        static ScoreRow Row(string label, string value, long points) => new(LT(label), value, (int)Math.Clamp(points, 1, int.MaxValue));
    }

    protected override void OnUpdate()
    {
        // At the end step nothing resets frame_ any more, so the modulo keeps it from overflowing
        // while the menu stays open.
        frame_ = (frame_ + 1) % int.MaxValue;
        if (rowsShown_ >= ScoreTotalStep) UpdatePaperStorm(false);
        if (rowsShown_ == 0)
        {
            if (frame_ > 14) (rowsShown_, frame_) = (1, 0);
        }
        else if (rowsShown_ <= ScoreTotalStep)
        {
            if (frame_ == ScoreSoundFrame)
            {
                if (rowsShown_ == ScoreTotalStep) apdat_.PlaySe(Sounds.SeKiran2);
                else if (scoreRows_[rowsShown_ - 1].Points > 0) apdat_.PlaySe(DoneSe);
            }
            if (frame_ > ScoreRowFrames)
            {
                rowsShown_++;
                // Passes over the dividing row, which would otherwise cost an empty step: from 2
                // the count goes to 3, finds the row at index 2 empty and goes on to 4. The bound
                // is tested first, because at 11 there is no row to look up.
                if (rowsShown_ <= ScoreRows && scoreRows_[rowsShown_ - 1].Value == "") rowsShown_++;
                frame_ = 0;
            }
        }
        // Skipping ahead doesn't change the result, as the total was fixed in OnInit.
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) EndHighscore();
    }

    /// <summary>
    /// In landscape the panel moves up by 30, and the message of a new record, placed 6 below its
    /// bottom, moves along with it.
    /// </summary>
    private int PanelTop => apdat_.IsPortrait() ? 0 : -30;

    private void EndHighscore()
    {
        rowsShown_ = ScoreEndStep;
        // Has to be read before SetHighScore replaces the old best. An equal score is no record.
        bool isBest = apdat_.GetHighScore() < totalScore_;
        if (isBest) apdat_.SetHighScore(totalScore_);
        // During a feast the player isn't told that the score is no new record.
        else if (AppData.formMan.GetSubForm(TYPE_WORLD_DOMINATION) != null)
        {
            ShowBest();
            return;
        }
        SubForm news = !isBest ? MakeEvent(EventMessageData.ID_SAD) : new MessageBox(Sounds.SeKiran2)
        {
            text_ = LT("ハイスコア更新!\n<0>pt", AppData.Comma(totalScore_)),
            Top = PanelTop + PanelBottom + 6,
        };
        // After the news of a new record, the best score needn't be shown as well.
        apdat_.Push(news, _ =>
        {
            if (isBest) Pop();
            else ShowBest();
        });
    }

    private void ShowBest()
    {
        // Closing comes first, so that the best score takes the place of this menu instead of
        // lying over it.
        Pop();
        apdat_.Push(CreateHighscoreRegister());
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        DrawTown(g);
        g.PushOrigin((GetGameWidth() - AreaSize) / 2, PanelTop, concat: false);
        g.BeginGLRender(true);
        apdat_.resCom.DrawSeb(g, 16, 38, ResCom.TitlePlate);
        g.DrawString2(LT("ランク <0> ハイスコア", apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK]), 120, 53, Centre, Lib.WHITE);
        DrawNoteBox(g, 4, 70, 232, 200);
        for (int row = 0; row < ScoreRows; row++)
        {
            g.FillRect(5, 88 + 16 * row, 230, 1, Lib.WHITE);
            if (scoreRows_[row].Value != "") g.FillRect(176, 72 + 16 * row, 59, 15, scoreValueFill_);
        }
        Lib.FillBox2(g, 6, 234, 228, 34, scoreTotalBorder_, scoreTotalFill_);
        for (int row = 0; row < ScoreRows; row++) DrawScoreRow(g, row, 89 + 16 * row);
        DrawScoreTotal(g);
        g.EndGLRender(false);
        g.PopOrigin();
        DrawScoreComment(g, LT(rowsShown_ >= ScoreEndStep ? "さらなる高みを目指しましょう!"
            : apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] % 5 == 0 ? "Every five ranks I add it all up." : "Now I add it all up."));
        AddScreenTouch(g);
    }

    /// <summary>The people of the town, as many as find room beside the panel with the score.</summary>
    private void DrawTown(Graphics g)
    {
        g.PushOrigin(0, 0, concat: false);
        DrawMeadow(g);
        int left = (GetGameWidth() - PanelWidth) / 2;
        DrawGarland(g, left, 0);
        // Counts the whole columns of 32 that fit beside the panel, with one person per column on
        // each side. A width of 400 gives left = 80 and (80 - 16) / 32 = 2 columns, so up to four
        // people; without a margin the result is 0 and nobody is drawn.
        int columns = Math.Max((left - PersonWidth / 2) / PersonWidth, 0);
        for (int i = 0; i < Math.Min(crowd_.Count, 2 * columns); i++)
        {
            // People are placed outwards in pairs, even indexes left and odd ones right: 0 and 1
            // stand 24 from the panel, 2 and 3 stand 56 from it.
            int distance = PersonWidth * (i / 2) + PersonWidth / 2 + 8;
            bool isLeft = i % 2 == 0;
            DrawHuman(g, crowd_[i], isLeft ? left - distance : left + PanelWidth + distance, GetGameHeight() - 24, 0,
                rowsShown_ < ScoreTotalStep ? ResChara.ArmedWait : ResChara.Celebrate, isLeft ? Direction.RIGHT : Direction.DOWN, loopCounter_ + 7 * i);
        }
        DrawPaperStorm(g, origin: false);
        g.PopOrigin();
    }

    private void DrawScoreRow(Graphics g, int index, int y)
    {
        ScoreRow row = scoreRows_[index];
        if (row.Label != "") g.DrawString2(row.Label, 10, y - 14, TopLeft, AppData.ColorBrown);
        if (index >= rowsShown_ || row.Value == "") return;
        bool isNewest = index == rowsShown_ - 1;
        // The clip keeps the sliding value within the strip of its own row. It must be popped
        // before the early return below.
        g.PushClip(106, y - 17, 129, 15);
        g.DrawString2(row.Value, 172, isNewest ? y - Graph.Easing(0, 14, 8, frame_, 100) : y - 14, TopRight, Lib.BLACK);
        g.PopClip();
        if (isNewest && frame_ < 11) return;
        // The newest row counts its points up from frame 11, once the value has slid in; older
        // rows show the final number.
        int points = isNewest ? Graph.Easing(0, row.Points, 10, frame_ - 11, -100) : row.Points;
        g.SetColor(Lib.WHITE);
        g.DrawText(LT("<0>pt", AppData.Comma(points)), 177, y - 14, 56, TopRight);
        if (isNewest && frame_ >= 20) DrawFireWorks(g, frame_ - 20, 202, y - 7);
    }

    private void DrawScoreTotal(Graphics g)
    {
        g.PushFont(10);
        g.DrawString2(LT("合計ポイント"), 10, 253, TopLeft, AppData.ColorBrown);
        g.PopFont();
        if (rowsShown_ < ScoreTotalStep) return;
        // The total counts up during its own step and stands at its full value in the end step,
        // which is also what a player sees after skipping ahead.
        bool isCounting = rowsShown_ == ScoreTotalStep;
        g.PushFont(18);
        g.SetColor(scoreTotalText_);
        g.DrawStringBold(LT("<0>pt", AppData.Comma(isCounting ? Graph.Easing(0, totalScore_, 25, frame_, -50) : totalScore_)), 229, 246, Lib.BLACK, TopRight);
        g.PopFont();
        if (isCounting && frame_ >= 23) DrawFireWorks(g, frame_ - 23, 209, 246);
    }

    private void DrawScoreComment(Graphics g, string text)
    {
        g.PushOrigin((GetGameWidth() - AreaSize) / 2, GetGameHeight() - 52, concat: false);
        apdat_.DrawFukidashi(g, text, Lib.BLACK, 9, 0, 222, 25, 210, textAnchor: Centre);
        apdat_.DrawChara(g, 227, 48, ResCom2.GuideIdleLeft, loopCounter_, ResCom2.Images.GuideAssistant);
        g.PopOrigin();
    }
}
