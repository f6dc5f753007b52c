/*
 * Lists past arena fights in three pages and lets the player answer a lost defence with a fight of
 * his own. RefreshArenaHistoryList fills matches_ for page_ and sets up the list; OnInit calls it
 * once and OnUpdate again at each change of page. OnDraw draws the frame and the totals, while the
 * list calls DrawArenaHistoryListBox for its rows. CanAvenge decides both whether a row shows the
 * revenge button and whether the select key works on it, so the two agree.
 */
using game.multiplay;

namespace form;

/// <summary>The fights of the arena: all, those against the player's team, or the player's own, by page_.</summary>
[Menu(SubForm.TYPE_ARENA_HISTORY, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class ArenaHistory : SubForm
{
    /// <summary>
    /// HistoryPages must equal the length of titles_. LeastRevengeTime is in milliseconds, thus one
    /// second.
    /// </summary>
    private const int HistoryPages = 3, Won = 1, LeastRevengeTime = 1000;

    /// <summary>
    /// In the order of page_, which the switches in RefreshArenaHistoryList and OnDraw follow too.
    /// </summary>
    private static readonly string[] titles_ = ["全ての戦績", "挑まれた戦績", "挑んだ戦績"];

    private BattleLog[] matches_ = [];

    protected override void OnInit() => RefreshArenaHistoryList();

    private void RefreshArenaHistoryList()
    {
        // An index from the page before would point at another fight.
        select_ = -1;
        List<BattleLog> defences = PvPBattleSystem.GetPvPLogData(PvPBattleSystem.MatchLog.defence),
            offences = PvPBattleSystem.GetPvPLogData(PvPBattleSystem.MatchLog.offence);
        IEnumerable<BattleLog> matches = page_ switch { 0 => defences.Concat(offences), 1 => defences, _ => offences };
        // Sorts into a new array, newest first, and leaves the logs alone. The sort is stable, so
        // on page 0 a defence comes before an offence of the same time. It must precede ShowList,
        // which takes the count from matches_.
        matches_ = [.. matches.OrderByDescending(match => match.timestamp_)];
        ShowList(DrawArenaHistoryListBox, matches_.Length, width: 208, height: 42, area: 145, lineSpace: 1, columnSpace: 4).SetScrollBarOffset(6).MarkFirst();
    }

    /// <summary>
    /// The first page mixes both kinds of fight, so the type is checked as well as the page. Result
    /// 0 is a defeat.
    /// </summary>
    private bool CanAvenge(BattleLog match) =>
        page_ != HistoryPages - 1 && match.type_ == BattleLog.LogType.Defence && match.result_ == 0 && match.GetRevangeRemainTime() >= LeastRevengeTime;

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        // Left adds 2 instead of taking 1 away, so the remainder is not negative: from page 0 it
        // gives (0 + 2) % 3 = 2, and right from page 2 gives 0.
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? HistoryPages - 1 : canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? 1 : 0;
        if (step != 0)
        {
            page_ = (page_ + step) % HistoryPages;
            RefreshArenaHistoryList();
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // select_ can be −1 and the list can be empty; ElementAtOrDefault does not throw for
            // either.
            if (matches_.ElementAtOrDefault(select_) is { } match && CanAvenge(match))
                PushSubFormWithCheckVersionUp(() => CreateTargetArena(match.vsFriendid_));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        // The totals come from the save, not from matches_, so they can exceed the rows listed.
        int[] ints = apdat_.save.ints!;
        (int won, int lost) = page_ switch
        {
            0 => (apdat_.GetPvPTotalWin(), apdat_.GetPvPTotalLose()),
            1 => (ints[AppData.SAVEI_PVP_DEF_WIN_COUNT], ints[AppData.SAVEI_PVP_DEF_LOSE_COUNT]),
            _ => (ints[AppData.SAVEI_PVP_ATK_WIN_COUNT], ints[AppData.SAVEI_PVP_ATK_LOSE_COUNT]),
        };
        DrawWindow(g, LT("対戦履歴"));
        DrawArrowLR(g, 14, 170, 18, Graphics.ANCHOR_MIDDLE, GameView.VALUE_KEY | KEY_BIT_LEFT, GameView.VALUE_KEY | KEY_BIT_RIGHT);
        DrawHallBox(g, 11, 45, 214, 148);
        g.DrawString2(LT(titles_[page_]), 11, 32, TopLeft, AppData.ColorBlack);
        g.DrawString2(LT("<0>戦<1>勝<2>敗", [won + lost, won, lost]), 220, 32, TopRight, AppData.ColorBlack);
        if (matches_.Length > 0) DrawScrollList(g, 14, 47);
        else g.DrawString2(LT("対戦履歴はありません。"), 120, 109, Centre, AppData.ColorRed);
        g.DrawString2(LT("履歴は最大<0>件までです", PvPBattleSystem.MATCHLOGLIMITS), 120, 197, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
    }

    /// <summary>Another player's game may have jobs and equipment that this one lacks.</summary>
    private static bool IsKnown(in BattleLog.BattleLogInfo player) =>
        Data.jobData.ElementAtOrDefault(player.owerJobId_) is { } job && (uint)player.gender_ < (uint)job.imgBodys.Length
        && (player.weapon_ == -1 || Data.equipData.ElementAtOrDefault(player.weapon_) != null)
        && (player.shild_ == -1 || Data.equipData.ElementAtOrDefault(player.shild_) != null);

    private void DrawArenaHistoryListBox(Graphics g, int index, int x, int y)
    {
        BattleLog match = matches_[index];
        BattleLog.BattleLogInfo opponent = match.vsBattleInfo_;
        // From here on positions count from the row's corner. PopOrigin must be reached at the
        // end, or what is drawn next would be shifted.
        g.PushOrigin(x, y, concat: true);
        // An opponent that IsKnown rejects goes in with job −1, while rank and name are still
        // passed.
        DrawHumanListBox(g, 0, 0, IsKnown(opponent) ? opponent.owerJobId_ : -1, opponent.gender_, opponent.rank_, opponent.name_,
            opponent.weapon_, shield: opponent.shild_, empty: false);
        g.DrawString2(Lib.FormatDateString(match.timestamp_, Language.DayFormat + " HH:mm"), 202, 8, TopRight, AppData.ColorBlack);
        // Any other result gets no label.
        if (match.result_ is 0 or Won)
        {
            g.PushFont(8);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT(match.result_ == Won ? "◎勝利" : "×敗北"), 16, 30, match.result_ == Won ? AppData.ColorBlue : AppData.ColorRed,
                Graphics.ANCHOR_CENTER);
            g.PopFont();
        }
        if (CanAvenge(match))
        {
            long left = match.GetRevangeRemainTime();
            g.PushFont(10);
            // Whole hours, then the minutes left over: 5,400,000 milliseconds show as 1 and 30,
            // and less than a minute as 0 and 0.
            g.DrawString2(LT("あと<0>時間<1>分", [left / 3_600_000, left / 60_000 % 60]), 105, 26, TopLeft, Lib.BLACK);
            g.PopFont();
            apdat_.resCom.DrawSeb(g, 40, 22, ResCom.RequestTag, 1);
            g.DrawString2(LT("リベンジ"), 74, 27, Graphics.ANCHOR_CENTER, Lib.WHITE);
        }
        g.PopOrigin();
    }
}
