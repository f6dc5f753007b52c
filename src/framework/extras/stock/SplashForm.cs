/*
 * Steps through states, one action of Update per state_, with ChangeState setting the next one and
 * restarting frame_. By default it waits in STATE_SPLASHWAIT, passes to STATE_READY, hands
 * nextForm_ to the form manager and pops itself; other starting states are set before Init.
 * STATE_RESUMECHECK and STATE_CLOUDERROR instead end by popping this form or removing all forms.
 * Questions take two visits to a state: Ask pushes a dialog and remembers it in dialogForm_, and a
 * later Update collects the result through TakeAnswer. Init turns Graphics.autoTextLayout_ off and
 * Finish puts it back.
 */
using java.lang;
using lumet.tarn.graph;
using lumet.tarn.io;
using lumet.tarn.native;
using R.Library;

namespace lumet.tarn.form;

/// <summary>
/// The framework's start: it waits for the services of the platform, asks about broken or newer saves and hands over to the game's
/// first screen. Where there's nothing of that to do, the game begins without this screen.
/// </summary>
public class SplashForm : LibraryFormBase, JRunnable
{
    public const int FADE_MAX = 8;
    public const int STATE_SPLASHWAIT = 0, STATE_FADEIN = 1, STATE_CHECKBROKEN = 2, STATE_TROPHYINIT = 3, STATE_CHECKSPACE = 4, STATE_CHECKSPACE_C = 5,
        STATE_RESTART = 6, STATE_RESTORE = 7, STATE_AUTOSAVE = 8, STATE_READY = 9, STATE_EXITGAME = 10, STATE_ARCADESPLASH = 11, STATE_CLOUDLOAD = 12,
        STATE_CLOUDWAIT = 13, STATE_RESUMECHECK = 14, STATE_CLOUDERROR = 15;
    public const string SOFTLABEL_CANCEL = "ｷｬﾝｾﾙ", PREF_ARCADE_DISP = "_arcade_disp";
    public const int SPLASH_ICON_CLOUDERROR = 20260326;

    public const string ICLOUD_UPDATE_MESSAGE =
        "別の端末でiCloudのセーブデータが更新されました。<br>iCloudから受信すると現在のこの端末のデータに上書きされます。<br><br>このまま続けてプレイした後にセーブをすると、現在のデータがサーバーに上書きされます。",
        ICLOUD_YES_RECEIVE = "データを受信してこの端末に上書きする", ICLOUD_NO_CONTINUE = "このまま続けてプレイする",
        ICLOUD_SAVE_ERROR = "iCloudのデータ保存に失敗しています。", ICLOUD_SAVE_ERROR2 = "セーブデータの巻き戻りを抑えるために、アプリを一度終了してもよろしいでしょうか？",
        ICLOUD_YES_CLOSE = "ゲームを終了する", ICLOUD_JUMP_SITE = "問題を解決するには";

    private const int WaitFrames = 61, NoticeFrames = 120, ArcadeColor = unchecked((int)0xFF293139), HelpShade = 128;
    private const float Thin = 0.5f;

    /// <summary>For games that keep their saves in a cloud.</summary>
    public static int iCloudDataNum_ = 3, colorCloudFont_ = Graphics.GetColorOfRGB(52, 46, 115);

    private readonly int colorFont_ = Graphics.WHITE, colorBold_ = Graphics.GetColorOfRGB(30, 30, 30);
    private int colorBG_ = Graphics.BLACK;
    private int frame_, state_ = -1;
    private DialogForm? dialogForm_;
    private bool trophySkip_, saveAutoTextLayout_, isInit_;
    /// <summary>
    /// Written by the worker in Run and read by UpdateResume on the other thread, as is th_.
    /// </summary>
    private volatile bool tagChange_;
    private volatile JThread? th_;

    /// <summary>The game's first screen.</summary>
    public FormBase? nextForm_;

    public SplashForm() : base(FORMID_SPLASH) { }

    public override string ToString() => "SplashForm:" + state_;

    public void SetTrophyData(int trophyMax)
    {
        Trophy.SetData(trophyMax);
        // Only a debug build can skip Trophy.Initialise, and only with −1; SetData is called in
        // either case.
        trophySkip_ = trophyMax == -1 && Config.DEBUG;
    }

    public void SetLumetRating(int pattern) { }
    public void SetReserveSaveSize(int reserveSize) { }
    public static void SetiCloudDataNum(int dataNum) => iCloudDataNum_ = dataNum;
    public static void SetColorCloudFont(int color) => colorCloudFont_ = color;

    public void SetState(int state) => ChangeState(state);
    /// <summary>
    /// The count must restart with the state, since the waits and fades measure their length from
    /// frame_.
    /// </summary>
    public void ChangeState(int state) => (frame_, state_) = (0, state);

    public override bool Init()
    {
        base.Init();
        // A state set before Init is kept; only an untouched form begins with the wait.
        if (state_ == -1) state_ = STATE_SPLASHWAIT;
        frame_ = 0;
        SetSoftLabel(null, null, null, null);
        if (state_ == STATE_RESUMECHECK)
        {
            SetSoftLabel("", SOFTLABEL_CANCEL, null, null);
            // The cloud is asked on a thread of its own, so that Update can go on and take a
            // cancel in the meantime.
            th_ = new JThread(this);
            th_.Start();
        }
        else if (state_ == STATE_ARCADESPLASH) LumetPlugin.StartArcadeSplash(0, ArcadeColor, ArcadeColor, PlayerPrefs.HasKey(PREF_ARCADE_DISP));
        // A second Init without a Finish between would save the false set below, and the earlier
        // setting would be lost.
        saveAutoTextLayout_ = Graphics.autoTextLayout_;
        Graphics.autoTextLayout_ = false;
        isInit_ = true;
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        SetSoftLabel("", "", null, null);
        // Without Init nothing was saved, and restoring would overwrite the shared setting with
        // false.
        if (isInit_) Graphics.autoTextLayout_ = saveAutoTextLayout_;
        return true;
    }

    /// <summary>Asks the player's cloud whether another device has saved there.</summary>
    public void Run()
    {
        // The answer is stored before th_ is cleared, because UpdateResume reads tagChange_ as
        // soon as it finds th_ null.
        tagChange_ = LumetPlugin.iCloudCheckUpdateSync();
        th_ = null;
    }

    /// <summary>Takes the answer of a dialog that has closed.</summary>
    private int? TakeAnswer()
    {
        // Null means that nothing was asked. Forgetting the dialog hands its answer out just once,
        // so this may only run after the dialog has closed.
        if (dialogForm_ == null) return null;
        dialogForm_ = null;
        return DialogForm.GetResult();
    }

    private void Ask(int type, string title, string message, string? buttons, bool dims)
    {
        // With its own captions the dialog stacks its buttons; null gives none and leaves them
        // unstacked.
        dialogForm_ = new DialogForm(type, title, message, buttons, buttons != null);
        dialogForm_.SetDrawBG(dims);
        Push(dialogForm_);
    }

    public override bool Update()
    {
        base.Update();
        // Holds the count before this update, which only STATE_AUTOSAVE uses; it ends on the 121st
        // update. The wait and the fade read the raised frame_ and end on the 61st and 9th.
        int frame = frame_++;
        switch (state_)
        {
            case STATE_SPLASHWAIT:
                if (frame_ < WaitFrames) break;
                Graphics.SetOutlineWidth(Thin);
                ChangeState(STATE_READY);
                break;
            case STATE_FADEIN:
                if (frame_ > FADE_MAX) ChangeState(STATE_TROPHYINIT);
                break;
            case STATE_CHECKBROKEN:
                // No dialog is pushed in this state, so coming from STATE_TROPHYINIT without one
                // leads straight to STATE_READY.
                ChangeState(TakeAnswer() is not { } broken ? STATE_READY : broken == Dialog.BUTTON_YES ? STATE_RESTORE : STATE_RESTART);
                break;
            case STATE_TROPHYINIT:
                if (!trophySkip_) Trophy.Initialise();
                ChangeState(STATE_CHECKBROKEN);
                break;
            case STATE_CHECKSPACE or STATE_CLOUDLOAD or STATE_CLOUDWAIT:
                ChangeState(STATE_READY);
                break;
            case STATE_RESTART:
                // The first visit finds no answer and asks; the visit after the dialog takes the
                // answer and moves on.
                if (TakeAnswer() is { } restart) ChangeState(restart == Dialog.BUTTON_YES ? STATE_READY : STATE_EXITGAME);
                else Ask(Dialog.DIALOG_YESNO, "メッセージ", "破損したセーブデータを削除して<br>ゲームを開始しますか？", null, dims: true);
                break;
            case STATE_RESTORE:
                // An answer leads back to the question about restarting, and none lets the game
                // begin.
                ChangeState(TakeAnswer() != null ? STATE_RESTART : STATE_READY);
                break;
            case STATE_AUTOSAVE:
                if (frame >= NoticeFrames) ChangeState(STATE_READY);
                break;
            case STATE_READY:
                // Without a next form the splash only closes.
                if (nextForm_ != null) formManager_!.ChangeCurrentForm(nextForm_, async: false);
                Pop();
                break;
            case STATE_EXITGAME:
                // Closing the notice leads back to STATE_RESTART, so the two dialogs alternate
                // until the player says yes there.
                if (TakeAnswer() != null) ChangeState(STATE_RESTART);
                else Ask(Dialog.DIALOG_INFO, "メッセージ", "ゲームを終了してください。", null, dims: true);
                break;
            case STATE_ARCADESPLASH:
                if (!LumetPlugin.IsEndArcadeSplash()) break;
                Graphics.SetOutlineWidth(Thin);
                // Init passes the presence of this key to StartArcadeSplash, so later starts
                // differ from the first. It's written only once the splash has ended.
                PlayerPrefs.SetInt(PREF_ARCADE_DISP, 1);
                PlayerPrefs.Save();
                ChangeState(STATE_CLOUDLOAD);
                break;
            case STATE_RESUMECHECK: UpdateResume(); break;
            case STATE_CLOUDERROR: UpdateCloudError(); break;
        }
        return true;
    }

    private void UpdateResume()
    {
        // The order matters: after an answer th_ is null and tagChange_ still true, so testing
        // those first would ask again without end.
        if (TakeAnswer() is { } answer)
        {
            if (answer == Dialog.BUTTON_YES) formManager_!.RemoveAllForms();
            else Pop();
        }
        else if (th_ != null)
        {
            if (!IsPushSoftLabel(SOFTLABEL_CANCEL, 0)) return;
            // This doesn't stop the worker. It may still set tagChange_ later, but the form is
            // closed by then.
            th_ = null;
            Pop();
        }
        else if (tagChange_) Ask(Dialog.DIALOG_YESNO, LT("メッセージ"), LT(ICLOUD_UPDATE_MESSAGE), $"{LT(ICLOUD_YES_RECEIVE)},{LT(ICLOUD_NO_CONTINUE)}",
            dims: false);
        else Pop();
    }

    private void UpdateCloudError()
    {
        if (TakeAnswer() is not { } answer)
        {
            Ask(Dialog.DIALOG_YESNO, LT("メッセージ"), LT(ICLOUD_SAVE_ERROR) + "<br>" + LT(ICLOUD_SAVE_ERROR2), $"{LT(ICLOUD_YES_CLOSE)},{LT(ICLOUD_JUMP_SITE)}",
                dims: false);
            return;
        }
        if (answer == Dialog.BUTTON_YES)
        {
            formManager_!.RemoveAllForms();
            return;
        }
        // The second caption opens the help page, provided a host is set. Any answer but yes
        // closes the form.
        if (answer == Dialog.BUTTON_NO && Deployment.PortalHost != "") Canvas.OpenBrowser($"https://{Deployment.PortalHost}/icloud.html?pid={Config.PID}");
        Pop();
    }

    public static void DrawButtonCloudError(Graphics g, int x, int y, int id, ContentsForm.AddTouchDelegate method, int type) { }

    /// <summary>
    /// The state is set before the push, so Init keeps it. 128 &lt;&lt; 24 puts 128 into the alpha
    /// byte over black, so the game shows through. Without a form manager nothing happens.
    /// </summary>
    public static void OpenDialogCloudError() =>
        FormManagerBase.GetInstance()?.Push(new SplashForm { state_ = STATE_CLOUDERROR, colorBG_ = HelpShade << 24 });

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        // Without a view the size of the screen is used.
        int width = view_?.GetGameWidth() ?? GetScreenSize().Width, height = view_?.GetGameHeight() ?? GetScreenSize().Height;
        g.FillRect(0, 0, width, height, colorBG_);
        // The two cloud states lie over a game and show no start notice. In the first wait it's
        // held back until frame_ reaches 3.
        if (state_ is not (STATE_RESUMECHECK or STATE_CLOUDERROR) && !(state_ == STATE_SPLASHWAIT && frame_ < 3))
        {
            Duzarezu.Zezuvuvi.Draw(g, width - 24, height - 8);
            g.SetColor(colorFont_);
            g.DrawStringBold(LT("システム準備中"), width - 48, height - 14, colorBold_, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        }
        switch (state_)
        {
            case STATE_AUTOSAVE:
                g.PushFont(10);
                TextLayout.Draw(g, LT("このゲームはオートセーブに対応しています。<br><br>このアイコンが表示されている間は<br>電源を切らないでください。"), 0, 0, width, height - 24, colorFont_, 0,
                    anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, ruby: false);
                g.PopFont();
                break;
            case STATE_RESUMECHECK:
                Duzarezu.DrawConnectingAnim(g, width / 2, height / 2 + 12, bg: false);
                break;
            case STATE_FADEIN:
                // The eased value becomes the alpha of black: 255 gives 0xFF000000, fully covered,
                // and 0 gives a clear screen after 8 frames.
                g.FillRect(0, 0, width, height, Graph.Easing(255, 0, FADE_MAX, Math.Min(frame_, FADE_MAX), 0) << 24);
                break;
        }
        g.PopOrigin();
    }
}
