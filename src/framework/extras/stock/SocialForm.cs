/*
 * Offers a menu whose entries call Leaderboard and Achievement, with left and right choosing which
 * ranking or achievement they act on. state_ selects what Update and Draw do, and ChangeState sets
 * it together with the matching label. Loading a score takes a second thread: Decide starts the
 * request, enters STATE_LEADERBOARD_RECV and starts Run, which polls for the answer, pushes a
 * dialog and clears th_. Update takes the null th_ as the sign to go back to the menu. The state
 * must be set before the thread starts, because Run gives up in any other state.
 */
using java.lang;
using lumet.tarn.native;
using R.Library;

namespace lumet.tarn.form;

/// <summary>For developers: tries out the rankings and achievements of a phone's game service.</summary>
public class SocialForm : LibraryFormBase, JRunnable
{
    public const int FADE_MAX = 8;
    public const int STATE_MAINSELECT = 0, STATE_LEADERBOARD = 1, STATE_ACHIEVEMENT = 2, STATE_LEADERBOARD_RECV = 3;
    public const int MENU_SHOW_SCORES = 0, MENU_LOAD_SCORE = 1, MENU_SEND_SCORE = 2, MENU_SHOW_ACHIEVEMENTS = 3, MENU_LOG_ACHIEVEMENTS = 4,
        MENU_UNLOCK_ACHIEVEMENT = 5, MENU_RESET_ACHIEVEMENT = 6, MENU_MAX = 7;
    public const string SOFTLABEL_CANCEL = "ｷｬﾝｾﾙ", TITLE_SOCIAL_MENU = "Game Center";

    private const string BACK = "戻る";
    private const int WIDTH = 168, Row = 24, ArrowLeft = 65552, ArrowRight = 65554, PollMs = 50, Whole = 100;

    private static readonly string[] menus_ =
        ["Show Scores", "Load Scores", "Send Score", "Show Achievements", "Log Achievements", "Unlock Achievement", "Reset Achievement"];

    /// <summary>
    /// Missing data becomes an empty array, so the rest of the class need only check lengths.
    /// </summary>
    private readonly Leaderboard.LeaderboardData[] leaderboards_ = Leaderboard.GetData() ?? [];
    private readonly Achievement.AchievementData[] achievements_ = Achievement.GetData() ?? [];
    private int frame_, state_ = -1, selectLDB_, selectACV_;
    private volatile JThread? th_;

    public SocialForm() : base(FORMID_SOCIAL)
    {
        // Starts on the second achievement when the first has the key "(null)" and there is
        // another. Turn can still lead back to the first.
        if (achievements_.Length > 1 && achievements_[0].key_ == "(null)") selectACV_ = 1;
    }

    public override string ToString() => "SocialForm:" + state_;

    public override bool Init()
    {
        base.Init();
        ChangeState(STATE_MAINSELECT);
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        SetSoftLabel("", "", null, null);
        return true;
    }

    private void ChangeState(int state)
    {
        // Update asks for the labels by these same texts, so a text changed here has to be changed
        // there too.
        SetSoftLabel("", state == STATE_LEADERBOARD_RECV ? SOFTLABEL_CANCEL : BACK, null, null);
        (frame_, state_) = (0, state);
    }

    /// <summary>
    /// The three score entries need a ranking and unlocking needs an achievement. The others work
    /// on no chosen item and stay enabled with empty lists.
    /// </summary>
    private bool IsEnabledMenu(int index) => index switch
    {
        <= MENU_SEND_SCORE => leaderboards_.Length > 0,
        MENU_UNLOCK_ACHIEVEMENT => achievements_.Length > 0,
        _ => true,
    };

    /// <summary>The key of the ranking or achievement that the menu's entry acts on; null without one.</summary>
    private string? GetMenuStringID(int index)
    {
        // An empty list and a missing key both end up as "", which becomes null, so DrawEntry has
        // one case to test for.
        string key = index <= MENU_SEND_SCORE ? leaderboards_.ElementAtOrDefault(selectLDB_)?.key_ ?? "" : achievements_.ElementAtOrDefault(selectACV_)?.key_
            ?? "";
        return key == "" ? null : key;
    }

    public override bool Update()
    {
        base.Update();
        frame_++;
        if (state_ == STATE_MAINSELECT) UpdateMenu();
        else if (state_ == STATE_LEADERBOARD_RECV)
        {
            // Without the phone's service no ranking arrives and the worker may wait for ever, so the player can cancel.
            if (th_ == null || IsPushSoftLabel(SOFTLABEL_CANCEL, 0)) ChangeState(STATE_MAINSELECT);
        }
        else if (IsPushSoftLabel(BACK, 0)) ChangeState(STATE_MAINSELECT);
        return true;
    }

    private void UpdateMenu()
    {
        // Adding MENU_MAX − 1 instead of taking 1 away keeps the number from going below zero:
        // from entry 0, (0 + 6) % 7 gives 6, the last.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + MENU_MAX - 1) % MENU_MAX;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % MENU_MAX;
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? 1 : canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? -1 : 0;
        // The two choices are kept apart, so moving between score and achievement entries loses
        // neither.
        if (select_ <= MENU_SEND_SCORE) selectLDB_ = Turn(selectLDB_, step, leaderboards_.Length);
        else selectACV_ = Turn(selectACV_, step, achievements_.Length);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Decide();
        else if (IsPushSoftLabel(BACK, 0)) Pop();
    }

    /// <summary>
    /// Adding count keeps a step to the left from going negative: 0 with step −1 and count 5 gives
    /// 4. An empty list gives 0, which avoids a division by zero.
    /// </summary>
    private static int Turn(int value, int step, int count) => count == 0 ? 0 : (value + step + count) % count;

    private void Decide()
    {
        if (!LumetPlugin.IsAuthenticateNativeUser())
        {
            Show(LT("この機能を利用するにはGame Centerへのログインが必要です。<br><br>設定アプリ > Game Center"), dims: true);
            return;
        }
        // Beyond this point a score entry has at least one ranking, which the index into
        // leaderboards_ below relies on.
        if (!IsEnabledMenu(select_)) return;
        switch (select_)
        {
            case MENU_SHOW_SCORES: Leaderboard.Show(); break;
            // If the load can't be started, the guard fails, no other case matches and the menu
            // simply stays.
            case MENU_LOAD_SCORE when Leaderboard.StartRankingLoad():
                ChangeState(STATE_LEADERBOARD_RECV);
                // th_ is assigned before Start, so a worker that ends quickly can't have its null
                // overwritten. All of this happens within one Update, so the waiting state is
                // never checked with th_ still unset.
                th_ = new JThread(this);
                th_.Start();
                break;
            case MENU_SEND_SCORE:
                int score = Random.Rand(Whole);
                Leaderboard.Send(selectLDB_, score);
                Log.Info($"{leaderboards_[selectLDB_].key_}へ\n{score}点 を送信しました。");
                break;
            case MENU_SHOW_ACHIEVEMENTS: Achievement.Show(); break;
            case MENU_LOG_ACHIEVEMENTS: Achievement.LoadAll(); break;
            case MENU_UNLOCK_ACHIEVEMENT: Achievement.Unlock(selectACV_, Whole, checkOnetime: false); break;
            case MENU_RESET_ACHIEVEMENT: Achievement.ResetAll(); break;
        }
    }

    /// <summary>
    /// Called from Update's thread by Decide and from the worker by Run.
    /// </summary>
    private void Show(string text, bool dims)
    {
        var dialog = new DialogForm(Dialog.DIALOG_INFO, LT("メッセージ"), text, null, cmdsVertical: false);
        dialog.SetDrawBG(dims);
        Push(dialog);
    }

    /// <summary>Waits for the answer of the ranking service, then shows it.</summary>
    public void Run()
    {
        int result;
        while ((result = Leaderboard.IsEndRankingLoad()) == Leaderboard.RESULT_CONNECTING)
        {
            // Cancelling changes state_, and the worker notices at its next round, after a pause
            // of 50 ms at most, and leaves without a dialog.
            if (state_ != STATE_LEADERBOARD_RECV) return;
            JThread.Sleep(PollMs);
        }
        // The named errors are tested first, then any positive result counts as a ranking. What's
        // left, 0 included, is shown with its number.
        Show(result switch
        {
            Leaderboard.RESULT_ERROR_CLOSE => LT("このランキングは現在開催していません。"),
            Leaderboard.RESULT_ERROR_NODATA => LT("このランキングにはまだ登録していません。"),
            Leaderboard.RESULT_ERROR_OS => LT("この機能をご利用になるには[iOS 14～]が必要です。"),
            > 0 => Leaderboard.GetResultRankingLoad(),
            _ => LT("順位を取得できませんでした。") + $"<br><br>({result})",
        }, dims: false);
        // Cleared only after the dialog is pushed, so the waiting state lasts until there's
        // something to show.
        th_ = null;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        (int width, int height) = GetScreenSize();
        // The extra row at the bottom has room for the key and the arrows of the chosen entry.
        int h = MENU_MAX * Row + TitleBarH + Row, x = (width - WIDTH) / 2, y = (height - h) / 2;
        if (state_ == STATE_LEADERBOARD_RECV)
        {
            DrawShade(g, 64);
            Duzarezu.DrawConnectingAnim(g, width / 2, height / 2, bg: false);
        }
        else if (state_ == STATE_MAINSELECT)
        {
            DrawWindow(g, x, y, WIDTH, h, $"{TITLE_SOCIAL_MENU} ({LT(LumetPlugin.IsAuthenticateNativeUser() ? "ログイン済み" : "未ログイン")})");
            for (int i = 0, top = y + TitleBarH + 4; i < MENU_MAX; i++, top += Row) DrawEntry(g, i, x, top);
        }
        g.PopOrigin();
    }

    /// <summary>Draws the picture around this place, larger and brighter while it's chosen.</summary>
    public static void DrawButtonImage(Graphics g, Image img, int x, int y, int w, int h, bool focus)
    {
        // Grows by a tenth in whole numbers: 50 becomes 55, 33 becomes 36. As x and y are the
        // centre, it grows to all sides.
        if (focus)
        {
            (w, h) = (w * 11 / 10, h * 11 / 10);
            g.PushBlendMode(1, 255, 255, 255, 128);
        }
        g.DrawScaledImage(img, x - w / 2, y - h / 2, w, h, 0, 0, img.Width, sheight: img.Height);
        if (focus) g.PopBlendMode();
    }

    private void DrawEntry(Graphics g, int index, int x, int y)
    {
        bool isEnabled = IsEnabledMenu(index);
        // The push and the pop hang on the same condition and must stay paired, or the dimming
        // would reach what's drawn next.
        if (!isEnabled) g.PushBlendMode(1, 128, 128, 128, 128);
        DrawCommand(g, x + 8, y, WIDTH - 16, menus_[index], index == select_);
        if (!isEnabled) g.PopBlendMode();
        // The value carries the row's index. Disabled rows get an area as well; Decide turns them
        // down.
        AddTouch(ID_DLGCMD, x, y, WIDTH, Row, VALUE_SELECT | index, null);
        if (index != select_ || GetMenuStringID(index) is not { } key) return;
        // Gives the same height for every entry: with the list's top at T, entry 2 has y = T + 48,
        // and 5 rows of 24 lead to T + 168, just below the last row.
        int below = y + (MENU_MAX - index) * Row;
        g.DrawString(key, x + WIDTH / 2, below, Graphics.ANCHOR_CENTER, ColorText);
        DrawArrow(g, x + 14, below + 6, 0, ArrowLeft, joystickID: -1, extendValue: -1);
        DrawArrow(g, x + WIDTH - 14, below + 6, 0, ArrowRight, joystickID: -1, extendValue: -1);
    }
}
