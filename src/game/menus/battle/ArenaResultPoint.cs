/*
 * Books the points that a fight, or a row of defences, brought the player, then plays the change
 * on a gauge. OnInit does the booking at once and keeps the old class and points; OnUpdate then
 * moves the shown values from there, and OnDraw shows those rather than the save. A change of
 * class stops the gauge and starts its own animation. Leaving pays a class bonus that is due and,
 * after a fight, drops the opponent.
 */
using game.ui;
using system.friend.ui;

namespace form;

/// <summary>
/// How the player's arena class has changed: after one fight, or after attacks of others on the player's team.
/// </summary>
[Menu(SubForm.TYPE_ARENA_RESULT_POINT, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class ArenaResultPoint(int purpose, bool hasWon, int winCount = 0, int loseCount = 0) : ArenaMenu(hasWon)
{
    public const int MODE_PVP_RESULT = 0, MODE_SERVER_CONNECT = 1;

    /// <summary>
    /// The gauge moves from frame 20 to 30, so it has settled before the select key counts at frame
    /// 41.
    /// </summary>
    private const int PointsBegin = 20, PointFrames = 10, HighestClass = 99, RevengeFactor = 100;

    private static readonly int pointsBorder_ = Lib.GetColorOfRGB(255, 255, 255, 223), pointsFill_ = Lib.GetColorOfRGB(48, 48, 48, 179),
        gainText_ = Graphics.GetColorOfRGB(255, 255, 0), lossText_ = Graphics.GetColorOfRGB(255, 0, 0);

    private List<Entity> team_ = [];
    /// <summary>How often the player's team has held out against attacks of others, and how often not.</summary>
    private readonly int defencesWon_ = winCount, defencesLost_ = loseCount;
    private int classBefore_, pointsBefore_, pointChange_, shownClass_, shownPoints_;
    /// <summary>Whether the player has come into a higher or a lower class.</summary>
    private bool hasRisen_, hasFallen_;
    private int classChangeFrame_;
    private bool isBonusDue_;
    private readonly int purpose_ = purpose;

    /// <summary>
    /// Returns a reference into the save, so each read gives the class as it is now, which can
    /// differ from classBefore_ once the points are added.
    /// </summary>
    private ref int ArenaClass => ref apdat_.save.ints![AppData.SAVEI_PVP_BATTLE_RANK_STAGE];

    protected override void OnInit()
    {
        team_ = Arena.GetPvPMember(ArenaSelectGetTownId());
        (classBefore_, pointsBefore_) = (ArenaClass, apdat_.save.ints![AppData.SAVEI_PVP_BATTLE_RANK_POINT]);
        PvPBattleSystem.PvPUserData opponent = Versus;
        // Defences pay a fixed amount for each one held and take nothing off for those lost; a
        // fight is priced by its outcome and both classes. The player's class has to be the one
        // from before the points are added.
        int point = purpose_ == MODE_SERVER_CONNECT ? defencesWon_ * Define.PVP_BATTLE_DEFFENCE_WIN_POINT
            : PvPBattleData.GetExp(hasWon_, classBefore_, opponent.battleRank);
        // Multiplying before dividing keeps this in whole numbers: with a rate of 150, 15 points
        // become 2250 / 100 = 22.
        if (purpose_ == MODE_PVP_RESULT && opponent.isRevengeAtk) point = point * Define.PVP_BATTLE_REVENGE_RATE / RevengeFactor;
        Arena.AddPvPBattlePoint(point);
        isBonusDue_ = ArenaClass > classBefore_;
        Arena.ProcessPvPBattleResult(hasWon_ ? 1 : 0, point);
        (pointChange_, shownPoints_, shownClass_) = (point, pointsBefore_, classBefore_);
        Connect(() =>
        {
            Arena.SendMatch();
            Arena.SetNextRandomPvPData();
        }, () => { });
        apdat_.Save();
    }

    protected override void OnUpdate()
    {
        frame_++;
        // Once a class change is flagged, MovePoints no longer runs, so the reset gauge stays put
        // while classChangeFrame_ drives the banner.
        if (hasRisen_ || hasFallen_) classChangeFrame_++;
        else if (frame_ >= PointsBegin) MovePoints();
        if (frame_ <= RewardEntrance || !canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        GrantClassBonus();
        // The opponent is dropped only on leaving, because OnDraw still looks at Versus for the
        // revenge notice.
        if (purpose_ == MODE_PVP_RESULT) ForgetOpponent();
        else if (select_ == 1) apdat_.Push(CreateArenaHistory(1));
        Pop();
    }

    /// <summary>When the points that are shown reach the border of a class, the new class is shown, if the player's class really changed.</summary>
    private void MovePoints()
    {
        shownPoints_ = Graph.Easing(pointsBefore_, pointsBefore_ + pointChange_, PointFrames, frame_ - PointsBegin);
        int rate = PvPBattleData.GetRate(shownClass_, shownPoints_), now = ArenaClass;
        // The border lies at a rate of 100 either way. If the class in the save hasn't changed,
        // the points keep moving to their end; otherwise the gauge restarts at 0 in the new class.
        if (Math.Abs(rate) <= 99 || now == classBefore_) return;
        (shownPoints_, shownClass_) = (0, now);
        if (now > classBefore_) hasRisen_ = true;
        else hasFallen_ = true;
        apdat_.PlaySe(hasRisen_ ? LevelUpSe : ThrowSe);
    }

    /// <summary>Each class brings its bonus only the first time that the player reaches it.</summary>
    private void GrantClassBonus()
    {
        ref int received = ref apdat_.save.ints![AppData.SAVEI_BEST_PVP_BATTLE_RANK_RECEIVED_REWARD];
        // Rising from class 4 to 5 runs the script in row 4 and stores 5. Falling to 4 and rising
        // again then finds 5 >= 5 and pays nothing.
        if (!hasRisen_ || !isBonusDue_ || received >= classBefore_ + 1) return;
        apdat_.ExecuteScript(PvPBattleData.GetData(classBefore_).bonusItem);
        received = classBefore_ + 1;
        isBonusDue_ = false;
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        DrawArenaStage(g, isDark: false);
        g.PushFont(12);
        DrawArenaPlayer(g, FriendData.GetInstance().GetFriendName(), shownClass_);
        if (shownClass_ > HighestClass)
        {
            g.PushFont(8);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT("最大"), 197, 54, brownEdge_, Graphics.ANCHOR_BOTTOM);
            g.PopFont();
        }
        Lib.FillBox2(g, 15, 76, 206, 48, pointsBorder_, pointsFill_);
        g.DrawString2(LT("ﾊﾞﾄﾙPt"), Latin() ? 18 : 28, 102, TopLeft, Lib.WHITE);
        if (purpose_ == MODE_PVP_RESULT)
            g.DrawString2(LT("<0>勝<1>敗", [apdat_.GetPvPTotalWin(), apdat_.GetPvPTotalLose()]), 130, 83, Graphics.ANCHOR_CENTER, Lib.WHITE);
        else
            g.DrawString2(LT("挑まれた戦績 <0>戦<1>勝<2>敗", [defencesWon_ + defencesLost_, defencesWon_, defencesLost_]), 118, 83, Graphics.ANCHOR_CENTER, Lib.WHITE);
        GaugeSystem.DrawBothGauge(g, 78, 100, ResGauge.Images.BarGain, ResGauge.Images.BarLoss, PvPBattleData.GetRate(shownClass_, shownPoints_));
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(shownPoints_.ToString(), 130, 103, darkEdge_, Graphics.ANCHOR_CENTER);
        // Blinks: shown while the remainder is 31 to 59, so 29 frames of every 60.
        if (purpose_ == MODE_PVP_RESULT && hasWon_ && Versus.isRevengeAtk && loopCounter_ % 60 > 30)
        {
            g.PushFont(8);
            g.DrawString2(LT("ﾘﾍﾞﾝｼﾞ成功!<br>×<0>", AppData.Decimal(Define.PVP_BATTLE_REVENGE_RATE / (double)RevengeFactor, 1)), 216, 88,
                Graphics.ANCHOR_RIGHT, AppData.ColorLightBrown);
            g.PopFont();
        }
        int change = Graph.Easing(0, pointChange_, 15, frame_);
        g.DrawString2((change >= 0 ? "+" : "") + change, 186, 103, TopLeft, hasWon_ ? gainText_ : lossText_);
        int count = Math.Min(team_.Count, 8);
        // Fighters stand 20 apart around 120: three of them at 100, 120 and 140, eight from 40 to
        // 180.
        for (int i = 0; i < count; i++) DrawFighter(g, team_[i], 120 - count / 2 * 20 + 20 * i, 158);
        if (hasRisen_ || hasFallen_) DrawClassChange(g);
        g.PopFont();
        if (frame_ < RewardEntrance) return;
        if (purpose_ == MODE_PVP_RESULT) AddScreenTouch(g);
        else DialogArenaHistoryButtonsRender(g);
    }

    private void DrawClassChange(Graphics g)
    {
        // The cosine starts the blend at 255 and repeats every 36 frames, at 10 degrees a frame.
        int strength = (int)(Math.Cos(classChangeFrame_ * 10 * Math.PI / 180) * 128) + 127, shift = Graph.Easing(0, 8, 10, classChangeFrame_, 100);
        if (hasRisen_) DrawFireWorks(g, classChangeFrame_, 121, 103);
        g.PushRenderMode(Graphics.OP_ADD, strength, 255 - strength);
        if (hasRisen_) DrawFlowString(g, LT("ランクアップ"), 130, 124 - shift, classChangeFrame_, Lib.WHITE, Toast.COLOR_AQUA);
        else
        {
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT("ランクダウン"), 130, 108 + shift, AppData.ColorOrange, Graphics.ANCHOR_CENTER);
        }
        g.PopRenderMode();
    }

    private void DialogArenaHistoryButtonsRender(Graphics g)
    {
        string[] buttons = ["閉じる", "履歴"];
        // The loop index travels in the touch value; OnUpdate opens the history when select_ is 1,
        // the place of 履歴 in the array.
        for (int i = 0; i < buttons.Length; i++)
            DrawButton2(g, LT(buttons[i]), 8 + 116 * i, 182, key: -1, id: GameView.ID_DLGSEL, value: GameView.VALUE_SELECT | i);
    }
}
