/*
 * Sends the player's high score to a server, shows the places that come back, and pages through
 * the rankings. Connect starts Fetch on a pool thread and keeps the task in th_; Update waits for
 * it without taking input and then gives the Answer to Connected. Connected chooses the parser by
 * state_: ReadPlaces for STATE_TOP, ReadRanking for the others, so the state has to be set before
 * a request's answer is handled. Both parse what they need before they change a field, so an
 * unreadable reply leaves the old contents in place.
 */
using System.Text;
using System.Threading.Tasks;
using lumet.tarn.io;

namespace form;

/// <summary>The player's places among the high scores, of the week and of all times, and the lists of the best.</summary>
public sealed partial class RankForm() : MyFormBase(AppData.FORMID_RANK)
{
    public const int STATE_TOP = 0, STATE_RANK_MENU = 1, STATE_RANK = 2, STATE_MY_RANK = 3;
    public const int TOPMENU_MY_RANK = 0, TOPMENU_RANK = 1;
    /// <summary>The rankings by the server's numbers.</summary>
    public const int MYRANK_TODAY = 0, MYRANK_WEEK = 1, MYRANK_MONTH = 2, MYRANK_ALL = 3, MYRANK_END = 4;
    /// <summary>What a list is about: the places around the player, or the best.</summary>
    public const int RANKFOCUS_MY = 0, RANKFOCUS_HIGH = 1;

    /// <summary>
    /// NoPage is what the server sends as the next page when there is none.
    /// </summary>
    private const int NoPage = -1, ScoreKind = 0, FIELDS = 3;

    /// <summary>
    /// RANK_MENU must keep the length and order of shown_, because rankMenuSelect_ and the rows of
    /// the top screen index both.
    /// </summary>
    public static readonly string[] TOP_MENU = ["自分の順位を表示", "ランキングを表示"], RANK_MENU = ["1週間", "歴代"];

    /// <summary>The rankings that are shown, and where the player's last place in each is saved.</summary>
    private static readonly (int Kind, int Place)[] shown_ = [(MYRANK_WEEK, AppData.SYSSAVEL_WEEK_RANK), (MYRANK_ALL, AppData.SYSSAVEL_ALL_RANK)];

    /// <summary>What came of a request: a reply, or an error with its text.</summary>
    private sealed record Answer(byte[]? Reply, int Code, string Text);

    /// <summary>
    /// nextRankFocus_ holds the focus that was asked for; it becomes rankFocus_ only when
    /// ReadRanking has read the list.
    /// </summary>
    private int state_, topMenuSelect_, rankMenuSelect_, rankPage_, rankPageNext_, rankFocus_, nextRankFocus_;
    private string[] myRank_ = [];
    private readonly long[] rankChanges_ = new long[RANK_MENU.Length];
    private string[][] rankData_ = [];
    private Task<Answer>? th_;
    private bool darken_;

    public override string ToString() => "RankForm:" + state_;

    /// <summary>By how many places the player has risen in each ranking that's shown.</summary>
    public IReadOnlyList<long> RankChanges => rankChanges_;
    /// <summary>Place, score and name.</summary>
    public string[][] Rows => rankData_;

    private bool IsConnecting => th_ != null;

    /// <summary>
    /// The tab parts the values for the two marks: "5" and "120" give 5位/120位.
    /// </summary>
    private static string GetPlace(string place, string players) => LT("<0>位/<1>位", $"{place}\t{players}");

    public override bool Init()
    {
        base.Init();
        rankMenuSelect_ = topMenuSelect_ = 0;
        // Filled for each of the server's numbers, since entries are looked up by kind and not by
        // row.
        myRank_ = [.. Enumerable.Repeat(GetPlace("---", "---"), MYRANK_END)];
        Array.Clear(rankChanges_);
        ChangeState(STATE_TOP);
        // A score of 0 isn't sent; no request starts then, and the places stay as dashes.
        if (apdat_.GetHighScore() is > 0 and var score) Connect(AppData.CgiRegistScoreURL(ScoreKind.ToString(), score.ToString(), "0"));
        return true;
    }

    private void ChangeState(int state)
    {
        state_ = state;
        SetSoftLabel();
    }

    private void SetSoftLabel()
    {
        // The left label offers what isn't shown: from the player's surroundings the best, from
        // the week all times, and from all times the week.
        int left = state_ != STATE_RANK ? AppData.SOFT_NONE : rankFocus_ == RANKFOCUS_MY ? AppData.SOFT_HIGH_RANK : rankMenuSelect_ == 0 ? AppData.SOFT_REKIDAI
            : AppData.SOFT_WEEK;
        SetSoftLabel(left, AppData.SOFT_MODORU);
    }

    // Requests

    /// <summary>Until the answer is there, the screen takes no input.</summary>
    private void Connect(string url)
    {
        // Connected puts the labels back, whether the request worked or not.
        SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
        th_ = Task.Run(() => Fetch(url));
    }

    private static Answer Fetch(string url)
    {
        try
        {
            // Failures come back as an Answer without a reply, so reading the task's result in
            // Update doesn't throw for them.
            return new Answer(Http.Connect(url, null, check: true), Http.HTTP_OK, "");
        }
        catch (Exception e)
        {
            Log.Info("The scores' server doesn't answer.", e);
            return new Answer(null, Http.PopErrorCode(), Http.PopErrorText());
        }
    }

    /// <summary>
    /// The server gets the ranking's own number, not the menu index: index 1 is sent as 3.
    /// </summary>
    private void ConnectRanking(int page) => Connect(AppData.CgiRankingURL(ScoreKind.ToString(), shown_[rankMenuSelect_].Kind.ToString(), page.ToString()));

    private void Connected(Answer answer)
    {
        SetSoftLabel();
        if (answer.Reply == null)
        {
            Push(answer.Text);
            return;
        }
        try
        {
            // GetString keeps a byte order mark, and the first number wouldn't parse with it in
            // front.
            string[] lines = StringUtil.Split(Encoding.UTF8.GetString(answer.Reply).TrimStart('\uFEFF'), "\n");
            if (state_ == STATE_TOP) ReadPlaces(lines);
            else ReadRanking(lines);
        }
        catch (Exception e) when (e is FormatException or OverflowException or IndexOutOfRangeException)
        {
            // A missing line or field arrives here as an IndexOutOfRangeException, a bad number or
            // bad Base64 as a FormatException.
            Log.Info("The reply about the scores can't be read.", e);
            Push(LT("エラーが発生しました"), "了解");
        }
    }

    private void ReadPlaces(string[] lines)
    {
        // The first line has a place and a number of players for each kind. In
        // "1|10,5|40,9|80,20|300" the week, kind 1, is 5 of 40 and all times, kind 3, is 20 of
        // 300. The second line is the best score.
        string[][] places = Array.ConvertAll(StringUtil.Split(lines[0], ","), entry => StringUtil.Split(entry, "|"));
        string[] texts = Array.ConvertAll(places, place => GetPlace(place[0], place[1]));
        long best = long.Parse(lines[1]);
        long[] known = Array.ConvertAll(shown_, ranking => long.Parse(places[ranking.Kind][0]));
        myRank_ = texts;
        apdat_.SetNetHighScore(best);
        // A better score on the server replaces the local one, and its name becomes a text for an
        // earlier score.
        if (apdat_.GetHighScore() < best)
        {
            apdat_.SetHighScore(best);
            apdat_.sysSave.strs![AppData.SYSSAVES_HIGHSCORE_NAME] = LT("[以前のスコア]");
        }
        for (int i = 0; i < shown_.Length; i++)
        {
            // The reference points into the saved array, so the assignment below stores the new
            // place there.
            ref long kept = ref apdat_.sysSave.lngs![shown_[i].Place];
            // 0 means that no place was saved yet, so there is nothing to compare. A smaller place
            // is better: 12 before and 9 now give +3, a rise.
            if (kept != 0 && kept != known[i])
            {
                rankChanges_[i] = kept - known[i];
                Log.Info("ランク変動 = " + rankChanges_[i]);
            }
            kept = known[i];
        }
        apdat_.SaveSettings();
    }

    private void ReadRanking(string[] lines)
    {
        // The first line is the page and the next page: "0,1" is page 0 with page 1 after it,
        // "4,-1" the last one.
        string[] pages = StringUtil.Split(lines[0], ",");
        (int page, int next) = (int.Parse(pages[0]), int.Parse(pages[1]));
        // An empty line means a page without rows. The name is in Base64, whose characters include
        // neither "," nor "|", so it can't disturb the splitting.
        string[][] rows = lines[1] == "" ? []
            : Array.ConvertAll(StringUtil.Split(lines[1], ","), row => StringUtil.Split(row, "|") is [var place, var score, var name]
            ? new[] { place, Comma(long.Parse(score)), Encoding.UTF8.GetString(Convert.FromBase64String(name)) }
            : throw new FormatException($"A row of the ranking has {FIELDS} fields: {row}"));
        (rankPage_, rankPageNext_, rankData_, rankFocus_) = (page, next, rows, nextRankFocus_);
        // Comes after rankFocus_ is set, as the left label depends on it.
        ChangeState(STATE_RANK);
    }

    // Input

    public override bool Update()
    {
        base.Update();
        if (th_ is { } request)
        {
            if (!request.IsCompleted) return true;
            th_ = null;
            Connected(request.Result);
            return true;
        }
        dialog_ = null;
        // Not reached while a request runs, so the darkening set by UpdateTop lasts until the
        // first frame after the answer is handled.
        darken_ = false;
        if (state_ == STATE_TOP) UpdateTop();
        else UpdateRanking();
        return true;
    }

    private void UpdateTop()
    {
        apdat_.resCom.seb[ResCom.FingerPen].Frame();
        // With two entries, up and down are the same step: 0 to 1 and 1 to 0.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP) || canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) topMenuSelect_ = (topMenuSelect_ + 1) % TOP_MENU.Length;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            rankMenuSelect_ = 0;
            darken_ = true;
            nextRankFocus_ = RANKFOCUS_HIGH;
            // Has to come before ConnectRanking: it sets the labels that Connect then blanks, and
            // it makes Connected read the reply as a ranking.
            ChangeState(STATE_RANK);
            ConnectRanking(0);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void UpdateRanking()
    {
        // Only the request names the new page; rankPage_ changes when the reply has been read, so
        // after a failure the old page stays.
        if (canvas_.CheckKeyPulse(Canvas.KEY_UP) && rankPage_ > 0) ConnectRanking(rankPage_ - 1);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_DOWN) && rankPageNext_ != NoPage) ConnectRanking(rankPageNext_);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_REKIDAI)) ShowRanking(1);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_WEEK)) ShowRanking(0);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            formMan_.DrawAllForms();
            ChangeState(STATE_TOP);
        }
    }

    private void ShowRanking(int ranking)
    {
        rankMenuSelect_ = ranking;
        ConnectRanking(0);
    }

    public override int GetTouchValue(int type, int index) =>
        (type & ~0xFFFF) != GameView.VALUE_SELECT ? base.GetTouchValue(type, index) : state_ == STATE_TOP ? topMenuSelect_ : rankMenuSelect_;

    public override void SetTouchValue(int type, int value)
    {
        if ((type & ~0xFFFF) != GameView.VALUE_SELECT) base.SetTouchValue(type, value);
        else if (state_ == STATE_TOP) topMenuSelect_ = value;
        else rankMenuSelect_ = value;
    }
}
