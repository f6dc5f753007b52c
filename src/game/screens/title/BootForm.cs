/*
 * Runs the title as a state machine that Update moves on: the dark, blurred picture clears, logo
 * and buttons glide in, the menu waits for a choice, then loading and atlas building lead to the
 * fade-out and the game. ChangeState makes these moves and restarts frame_, which times the
 * animations. Choices and answered dialogs end in BeginLoading, so new and saved games pass
 * through the same loading states. The task in loading_ holds those states back until it's done,
 * and loadedWorld_ decides at the end whether a game is started or a loaded map is shown.
 */
using lumet.tarn.form;
using system.form;
using system.migration.ui;

namespace form;

/// <summary>The title: loads what the game needs, and begins or continues a game.</summary>
public sealed partial class BootForm() : MyFormBase(AppData.FORMID_BOOT)
{
    public const int STATE_BOOT = 0;
    public const int STATE_LOAD = 1;
    public const int STATE_REGIST = 2;
    public const int STATE_ERROR = 3;
    public const int STATE_BLUR_OUT = 4;
    public const int STATE_TITLE_IN = 5;
    public const int STATE_MENU = 6;
    public const int STATE_START_AD = 7;
    public const int STATE_AD = 8;
    public const int STATE_START_LOAD2 = 9;
    public const int STATE_LOAD2 = 10;
    public const int STATE_ATLAS = 11;
    public const int STATE_FADE_OUT = 12;

    private const int DLGID_NEWER = 95, DLGID_SAVE_RESTORE = 96, DLGID_SITE = 97, DLGID_EXIT = 98;
    private const int LoadingFps = 120;
    private const int MAP_SIZE = 160, SmallMapSize = 96;
    private const int Dark = 128, Blur = 3, LogoAbove = -175, RibbonY = 86, BelowHall = -127, RibbonShade = 0x5A1420;
    private const int FadeFrames = 40, TitleFrames = 50, CloudFrames = 89;
    private const int HintsMax = 50;
    private const int MENU = GameView.VALUE_SELMENU;

    /// <summary>Also read by the loading thread.</summary>
    private volatile int state_;
    /// <summary>
    /// frame_ counts within a state, while frame2_ runs on across states and stops at the last
    /// frame of the cloud bank. loop_ stands still in updates that end early or in which a soft key
    /// is pressed.
    /// </summary>
    private int frame_, frame2_, loop_;
    private int darkAlpha_, logoY_, menuY_;
    private int selMenu_;
    /// <summary>A button of the title's menu was touched while it still moved to its place.</summary>
    private bool isPressedEarly_;
    private const int No = 0, Yes = 1;

    /// <summary>
    /// The question that is open, or 0. It's set only when Push has accepted the dialog, and
    /// OnAnswered needs it to tell one question from another.
    /// </summary>
    private int dialogId_;
    private string name_ = "";
    private int gender_;
    private bool isFirstGame_;
    /// <summary>Whether the game was on its way to another device in the last update, so that the title had no menu.</summary>
    private bool isMoving_;

    internal int State => state_;
    internal Exception? Failure => e_;

    public void ChangeState(int state)
    {
        // The site's soft key appears only in the menu, and only if the configured address is
        // absolute and names a host. Calling this for the current state is no empty step: it sets
        // the labels again and restarts frame_.
        bool isMenu = state == STATE_MENU, hasSite = Uri.TryCreate(Config.URL_SITE, UriKind.Absolute, out Uri? site) && site.Host != "";
        SetSoftLabel(isMenu && hasSite ? AppData.SOFT_SITE : AppData.SOFT_NONE, isMenu ? AppData.SOFT_SYURYOU : AppData.SOFT_NONE);
        state_ = state;
        frame_ = 0;
    }

    public override bool Update()
    {
        base.Update();
        // After a failure nothing else of the title runs, so no animation, menu or loading step
        // can change the state.
        if (state_ == STATE_ERROR)
        {
            ShowError();
            return true;
        }
        if (loading_ is { IsCompleted: false }) formMan_.tagFps = LoadingFps;
        UpdateTitle();
        if (state_ is STATE_START_LOAD2 or STATE_LOAD2 or STATE_ATLAS && ConnectForm.hintChangedCount >= HintsMax) AskForRestart();
        return true;
    }

    private void UpdateTitle()
    {
        resTitle_?.seb[ResTitle.Hill].Frame();
        UpdateClouds();
        if (state_ >= STATE_BLUR_OUT)
        {
            PlayBgm();
            // Stops at the last frame: with 90 frames, frame2_ stays at 89. Without resources the
            // limit is 0.
            frame2_ = Math.Min(frame2_ + 1, Math.Max((resTitle_?.seb[ResTitle.CloudBank].GetMaxFrame() ?? 0) - 1, 0));
        }
        if (state_ >= STATE_TITLE_IN) UpdateDecoObject();
        // A dialog that was dealt with ends the update here, before the state's own step and the
        // soft keys could act on the same input.
        if (state_ == STATE_MENU && UpdateMenu()) return;
        UpdateState();
        if (apdat_.IsPushSoftLabel(AppData.SOFT_SYURYOU)) Ask(DLGID_EXIT, LT("ゲームを終了します"), offersYes: false);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_SITE)) Ask(DLGID_SITE, LT("<0>ルメットパークへ接続します", " "), offersYes: true);
        else loop_++;
    }

    private void UpdateState()
    {
        bool isSkipped = state_ is STATE_BLUR_OUT or STATE_TITLE_IN && canvas_.CheckKeyPulse(Canvas.KEY_SELECT);
        switch (state_)
        {
            case STATE_BLUR_OUT:
                // The jump to 40 makes the easing use its final frame and the test below fail, so
                // the state ends in this very update. Unskipped, frames 0 to 39 stay here and
                // frame 40 moves on.
                if (isSkipped) frame_ = FadeFrames;
                darkAlpha_ = Graph.Easing(Dark, 0, 20, frame_, 100);
                SetBlur(Graph.Easing(Blur, 0, 20, frame_, 100));
                if (frame_++ < FadeFrames) break;
                SetBlur(0);
                // Puts the buttons 30 below the view, the same place from which PlaceTitle lets
                // them rise.
                menuY_ = view_.GetGameHeight() + 30;
                ChangeState(STATE_TITLE_IN);
                break;
            case STATE_TITLE_IN:
                if (isSkipped) (frame_, frame2_) = (TitleFrames, CloudFrames);
                PlaceTitle(frame_);
                if (++frame_ < TitleFrames) break;
                SetBlur(0);
                ChangeState(STATE_MENU);
                // A touch on a button that was still moving both skips the animation and counts as
                // the choice. Choose must follow ChangeState, as it may itself move on to loading,
                // which STATE_MENU would then overwrite.
                if (isSkipped && isPressedEarly_) Choose();
                break;
            case STATE_MENU:
                // The window may have another size by now.
                PlaceTitle(TitleFrames);
                break;
            case STATE_START_AD or STATE_AD:
                // Without adverts the loading begins at once.
                ChangeState(STATE_START_LOAD2);
                break;
            case STATE_START_LOAD2:
                formMan_.tagFps = LoadingFps;
                Load2();
                ChangeState(STATE_LOAD2);
                break;
            case STATE_LOAD2:
                formMan_.tagFps = LoadingFps;
                if (loading_ is { IsCompleted: true }) BuildAtlases();
                break;
            case STATE_ATLAS:
                formMan_.tagFps = LoadingFps;
                if (loading_ is not { IsCompleted: true }) break;
                // From now on OnAnswered can restore a game directly instead of going through the
                // loading states again.
                areSetsLoaded_ = true;
                ChangeState(STATE_FADE_OUT);
                break;
            case STATE_FADE_OUT:
                formMan_.tagFps = LoadingFps;
                // Without a world being loaded, a new one is started with the entered name and
                // gender. Otherwise this state repeats until the load has completed. If either way
                // fails, the player is back in the menu.
                if (loadedWorld_ == null)
                {
                    ConnectForm.Reset();
                    if (!StartGame(name_, gender_)) ReturnToMenu();
                }
                else if (loadedWorld_.IsCompleted && !ShowLoadedMap()) ReturnToMenu();
                break;
        }
    }

    private void PlaceTitle(int frame)
    {
        int top = apdat_.IsPortrait() ? 20 : -3, height = view_.GetGameHeight();
        logoY_ = Graph.Easing(LogoAbove, top, TitleFrames, frame, 100);
        // The buttons aim at 25 above the middle between the logo's lower edge and the bottom of
        // the view, but at most 127 above the bottom. In portrait, a height of 300 gives (20 - 300
        // + 175) / 2 - 25 = -77, so 223; a height of 480 gives -167, which is held at -127, so
        // 353. Their clock runs 20 frames behind the logo's.
        menuY_ = height + Graph.Easing(30, Math.Max((top - height - LogoAbove) / 2 - 25, BelowHall), 20, frame - 20, 100);
    }

    private void ReturnToMenu()
    {
        SetBlur(0);
        ChangeState(STATE_MENU);
    }

    public void PlayBgm()
    {
        // Called in every update from the blur-out on, so the music can begin as soon as the
        // sounds are there; until then the comparison with null is false.
        if (apdat_.resSound_?.sound.Length > 0) apdat_.PlayBgm(Sounds.Title);
    }

    // The menu

    /// <summary>True when a dialog was dealt with, which ends the frame.</summary>
    private bool UpdateMenu()
    {
        if (!Migration.GetInstance().Update(this))
        {
            isMoving_ = true;
            return true;
        }
        if (isMoving_)
        {
            isMoving_ = false;
            ChangeState(STATE_MENU);
        }
        if (dialog_ is { } answered)
        {
            // Cleared before the answer is handled, because OnAnswered can call Start, which may
            // store the next dialog here.
            dialog_ = null;
            OnAnswered(answered);
            return true;
        }
        if (Language.IsPackLost)
        {
            Language.IsPackLost = false;
            var dialog = new Dialog(Dialog.DIALOG_INFO, LT("メッセージ"));
            // This message can't be in the player's language, whose words are lost.
            dialog.SetText("The words of your language are damaged or lost, so the game speaks English.");
            dialog.Show(null);
            return true;
        }
        if (isGameLost_)
        {
            // The flag is taken back first, so that the loss is told once and not in every update.
            isGameLost_ = false;
            return TellOfLoss();
        }
        if (mapFailure_ is { } failure)
        {
            mapFailure_ = null;
            GiveUp(failure);
            return true;
        }
        return canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && Choose();
    }

    /// <summary>Begins the game, if that's what the player has chosen. True when a question must be answered first, which ends the frame.</summary>
    private bool Choose()
    {
        apdat_.ChackTouchSound();
        isPressedEarly_ = false;
        // Only the first button begins a game here; for any other value the press has no further
        // effect.
        if (selMenu_ != 0) return false;
        if (apdat_.KeepsNewer)
        {
            Ask(DLGID_NEWER, LT("A newer version has saved this game. Update to go on with it.<br><br>Begin a new one instead?"), offersYes: false);
            return true;
        }
        Start();
        return false;
    }

    private void Start()
    {
        // The map's size must be settled before loading begins: 96 for the small world of
        // developers, else 160.
        cfg.MyConfig.DEV_MODE = Developer.IsSmallWorld;
        AppData.MAP_SIZE = cfg.MyConfig.DEV_MODE ? SmallMapSize : MAP_SIZE;
        // A saved game needs no questions. If there's none, the form for a new game comes first
        // and OnAnswered goes on from there; when no such form is made, loading begins at once.
        if (apdat_.SaveDataExists()) BeginLoading();
        else if (SubForm.CreateNewgame() is { } newGame)
        {
            dialog_ = newGame;
            Push(newGame);
        }
        else BeginLoading();
    }

    private void BeginLoading()
    {
        SetBlur(Blur);
        ChangeState(STATE_START_AD);
    }

    private void OnAnswered(SubForm answered)
    {
        // Result 0 means "go on" in the form for a new game, but "no" in a question, where "yes"
        // is 1.
        bool isYes = answered.GetResult() == (answered.type_ == SubForm.TYPE_NEW_GAME ? 0 : Yes);
        int id = dialogId_;
        dialogId_ = 0;
        if (answered.type_ == SubForm.TYPE_NEW_GAME)
        {
            if (!isYes) return;
            (name_, gender_) = (((NewGame)answered).GetEnteredName(), ((NewGame)answered).GetChosenGender());
            isFirstGame_ = true;
            ConnectForm.Reset();
            BeginLoading();
        }
        else if (id == DLGID_SAVE_RESTORE)
        {
            // Restoring needs the loaded sets. If they're missing, restoresGame_ keeps the wish
            // while the loading states run; otherwise the game is restored on the spot.
            if (isYes && !areSetsLoaded_)
            {
                restoresGame_ = true;
                BeginLoading();
            }
            else if (!isYes || !RestoreGame()) ReturnToMenu();
        }
        else if (id == DLGID_NEWER)
        {
            if (!isYes) return;
            apdat_.sysSave.ints![AppData.SYSSAVEI_SAVE_EXISTS] = 1;
            Start();
        }
        else if (id == DLGID_SITE && isYes) Canvas.OpenBrowser(Config.URL_SITE);
        else if (id == DLGID_EXIT && isYes) formMan_.RemoveAllForms();
    }

    /// <summary>Asks a question whose answers have the same order as everywhere: no, then yes.</summary>
    private void Ask(int dialogId, string text, bool offersYes)
    {
        if (Push(text, LT("いいえ\tはい"), offersYes ? Yes : No)) dialogId_ = dialogId;
    }

    // Touches

    public override long FirstTouch => TouchComponent.GetKey(GameView.ID_MAINMENU, MENU);

    /// <summary>
    /// The low 16 bits of a type are cut off to find its group: 0x50003 becomes 0x50000.
    /// </summary>
    public override int GetTouchValue(int type, int index) => IsMenu(type) ? selMenu_ : base.GetTouchValue(type & ~0xFFFF, index);

    public override void SetTouchValue(int type, int value)
    {
        // A touch in any other state clears the early press, so an old one can't start a game
        // later.
        if (IsMenu(type)) (selMenu_, isPressedEarly_) = (value, state_ == STATE_TITLE_IN);
        else base.SetTouchValue(type & ~0xFFFF, value);
    }

    /// <summary>False when the touch is dealt with.</summary>
    public override bool OnTouchEvent(TouchEvent e)
    {
        // Migration sees touches only while the title is on top, but LanguageForm sees them even
        // under another form. Either can use up the touch before the buttons get it.
        if (formMan_.GetTopForm() == this && !Migration.OnTouchEvent(e)) return false;
        if (!LanguageForm.OnTouchEvent(e)) return false;
        if (formMan_.GetTopForm() != this || e.component is not { id: GameView.ID_DLGSEL, value: DeleteValue }) return base.OnTouchEvent(e);
        // Only letting go opens the form, yet the other touches of this button are used up as
        // well.
        if (e.type == TouchEvent.TYPE_UP)
            Push(new AccountDeleteForm(AccountDeleteForm.TYPE_GAME_ACCOUNT, "2", null, LibraryFormBase.ID_DLGCMD, LibraryFormBase.ID_SWITCH));
        return false;
    }

    /// <summary>Begins the title anew, in another language.</summary>
    private void Restart()
    {
        Finish();
        Init();
    }

    private static bool IsMenu(int type) => (type & ~0xFFFF) == MENU;

    public override bool Finish()
    {
        base.Finish();
        resLoad_?.Dispose();
        resTitle_?.Dispose();
        // The references are dropped after disposal, so a second Finish does nothing to them and
        // UpdateTitle's null checks hold until Init has run.
        resLoad_ = resTitle_ = null;
        offscreen_?.Dispose();
        offscreen_ = null;
        return true;
    }
}
