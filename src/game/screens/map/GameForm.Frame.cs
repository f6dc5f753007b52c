using lumet.tarn.form;
using system.form;
using system.friend;

namespace form;

// One frame of the game, of one or more update passes.
public partial class GameForm
{
    private const int ServerFrame = 2;
    private const int NotifyCycle = 100, NotifyFrame = 40;
    private const int HighSpeedPasses = 3;
    protected const int EventEveryFrame = 21;
    private const int Day = 86400, HOUR = 3600, MINUTE = 60;
    private const int FrameMs = 1000 / Define.UPDATES_PER_SECOND;
    private const int Morning = 6;
    /// <summary>For so many updates at most, news of studies waits for the letter that a new rank brings.</summary>
    private const int PresentsDue = 15;

    /// <summary>News waits until the player has pressed and moved nothing for Hush updates, but never longer than LongestHush updates.</summary>
    internal const int Hush = 30, LongestHush = 10 * Define.UPDATES_PER_SECOND;
    /// <summary>While news waits, <see cref="HoldsNews"/> is called at least once in so many updates.</summary>
    private const int NewsCycle = 8;

    private int presentsDue_;
    /// <summary>How long news has waited for the player to rest, and how long ago <see cref="HoldsNews"/> was last called for it, in updates.</summary>
    private int hushed_, newsAsked_ = NewsCycle;

    public override bool Update()
    {
        if (loopCounter_ >= ServerFrame && !firstServerConnect_)
        {
            firstServerConnect_ = true;
            return FirstServerConnect();
        }
        if (state_ == STATE_CAPTURE_EXE)
        {
            world_.GetSystem<CellCullingSystem>().LateUpdate();
            world_.GetSystem<RenderSystem>().LateUpdate();
            ExecuteCapture();
            return true;
        }
        base.Update();
        CheckSize();
        if (loopCounter_ < FramesToAppear && returned_ is var (x, y)) SetCursor(x, y);
        Shortcut.removeAllShortcuts();
        hushed_ = newsAsked_++ < NewsCycle ? hushed_ + 1 : 0;
        PushDelayed();
        if (townView_ != (camX_, camY_) && state_ == STATE_MAIN && apdat_.IsTopForm(this))
        {
            townView_ = (camX_, camY_);
            TakeTownNear(Middle.X, Middle.Y);
        }
        if (loopCounter_ % NotifyCycle == NotifyFrame) UpdateNotifyValue();
        PlayBgm();
        if (loopCounter_ >= FramesToAppear) ActiveForm();

        int passes = GetPasses();
        (errFunc_, errLine_) = (1, 0);
        if (CheckSoftKeys() is { } pushed) return pushed;
        RunPasses(passes);
        BeginMotion();
        world_.LateUpdate();
        isListed_ = true;
        if (state_ == STATE_MAIN) MyFriend.GetInstance().UpdatePlayTime();
        if (autoSaveDispTime_ > 0) autoSaveDispTime_--;
        if (!isPinch_ && pinchScaleFrame_ < PinchScaleHideFrame) pinchScaleFrame_++;
        errFunc_ = -1;
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (AwaitsPresents && formMan_.EnumerateForms().Any(form => form is GetEvent))
        {
            presentsDue_ = 0;
            PushDelayed();
        }
        SubForm.GatherNews();
        NoteArrival();
        return FinishFrame();
    }

    /// <summary>A new rank also brings a letter with presents. News of finished studies waits for that letter, so that one page tells of both.</summary>
    internal void AwaitPresents() => presentsDue_ = PresentsDue;

    internal bool AwaitsPresents => presentsDue_ > 0;

    /// <summary>
    /// Whether news that has come by itself must still wait: a window that opens while the player is busy on the map would catch the next click.
    /// </summary>
    internal bool HoldsNews()
    {
        if (KInput.StillUpdates >= Hush || apdat_.IsFastForward || !apdat_.IsTopForm(this)) return false;
        newsAsked_ = 0;
        return hushed_ < LongestHush;
    }

    protected void PushDelayed()
    {
        result_ = 0;
        // If there's only news of studies, it waits until the player rests. Other news opens now, and news of studies then opens with it, on the same page.
        bool holdsFinds = delayForms_.Size() > 0 && delayForms_.All(form => form is ResearchFind) && HoldsNews();
        if (AwaitsPresents && !apdat_.IsFastForward && !holdsFinds) presentsDue_--;
        if (delayForms_.Size() == 0) return;
        FormBase[] waiting = [.. delayForms_];
        delayForms_.RemoveAllElements();
        foreach (FormBase form in waiting)
            if (form is not INews news) Push(form);
            else if (apdat_.IsFastForward || (AwaitsPresents || holdsFinds) && form is ResearchFind) delayForms_.AddElement(form);
            // News isn't shown if what it tells of is gone by now.
            else if (news.IsNews) Push(form);
    }

    /// <summary>The size of the view together with the bar at the foot, which menus cover.</summary>
    private (int Width, int Height) ViewSize => (view_.GetGameWidth(), view_.FullHeight);

    private bool IsResized => oldSize_ != ViewSize;

    /// <summary>
    /// The place of the map that stays in the middle when the window changes its size, and the view's corner after the last change. Once the player has moved
    /// the view, its new middle counts instead.
    /// </summary>
    private (int X, int Y, (int, int) Corner)? resizedAround_;

    /// <summary>A window that's made larger shows more of the map, on all sides.</summary>
    protected void CheckSize()
    {
        if (!IsResized) return;
        (int width, int height) = oldSize_;
        oldSize_ = ViewSize;
        if (width > 0)
        {
            (int x, int y) = resizedAround_ is var (lastX, lastY, corner) && corner == (camX_, camY_) ? (lastX, lastY)
                : (camX_ + width * 50 / scale_, camY_ + height * 50 / scale_);
            SetCameraPosition(x - oldSize_.Width * 50 / scale_, y - oldSize_.Height * 50 / scale_);
            resizedAround_ = (x, y, (camX_, camY_));
        }
        isUpdateStaticRender_ = true;
        world_.eventManager.Send(EventType.ScreenOrientate, app_.GetOrientation());
    }

    protected int GetPasses() => GetPasses(apdat_.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED] == AppData.GAME_SPEED_HIGH_SPEED ? HighSpeedPasses : 1);

    protected void RunPasses(int passes)
    {
        // If the last frame wasn't drawn, its sprites are still in the draw list.
        apdat_.ClearZSortObjects();
        // During an update, whoever asks what's in view means the view alone, not all that's painted around it.
        painted_ = null;
        if (passes is 1 or HighSpeedPasses)
        {
            CheckFpsBoost();
            passes *= GetFpsSkipNum();
        }
        for (int i = 0; i < passes && apdat_.IsTopForm(this) && _update(i); i++) { }
    }

    /// <summary>Not null when a menu was opened, which ends the frame.</summary>
    protected virtual bool? CheckSoftKeys()
    {
        // On the map the shoulder buttons of a gamepad lead to the next town or outing. They press no soft key, even when there's nowhere to go.
        if (state_ == STATE_MAIN && (canvas_.GetJoystickUp(Canvas.JOYSTICK_INDEX_L) || canvas_.GetJoystickUp(Canvas.JOYSTICK_INDEX_R))) return null;
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MENU)) return OpenMenu(SubForm.TYPE_MENU);
        if (apdat_.IsPushSoftLabel(AppData.SOFT_SAVE)) return OpenMenu(SubForm.TYPE_SAVE);
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) GoBack();
        else if (state_ is STATE_BUILD or STATE_DESTRUCT or STATE_REPLACE or STATE_LAND_PLACE && apdat_.IsPushSoftLabel(AppData.SOFT_CLOSE))
        {
            if (state_ == STATE_BUILD) world_.GetSystem<ChipPlaceSystem>().TellDroppedLine();
            ChangeState(STATE_MAIN);
        }
        return null;
    }

    protected bool? OpenMenu(int type) => Push(SubForm.Create(type));

    /// <summary>
    /// Takes back the tool's last step. If there's none to take back, leaves the mode and goes back to the menu in which it was begun.
    /// </summary>
    protected void GoBack()
    {
        switch (state_)
        {
            case STATE_BUILD or STATE_DESTRUCT or STATE_REPLACE when world_.GetSystem<ChipPlaceSystem>() is { isConfirmMode: true } placing:
                placing.isConfirmMode = false;
                break;
            case STATE_BUILD when world_.GetSystem<ChipPlaceSystem>().DropLine():
            case STATE_DESTRUCT when world_.GetSystem<DestructSystem>().DropLine():
                break;
            case STATE_REPLACE when world_.GetSystem<ReplaceSystem>() is { enabled: true, state: ReplaceSystem.STATE_SECOND_SELECT } tool:
                tool.PutBack();
                break;
            case STATE_BUILD or STATE_DESTRUCT or STATE_REPLACE or STATE_LAND_PLACE:
                if (formMan_.PopTmpStack() is { } menu && menu.GetId() == AppData.FORMID_SUB) Push(menu);
                ChangeState(STATE_MAIN);
                break;
            case STATE_CAPTURE:
                FinishCapture();
                break;
            default:
                ChangeState(STATE_MAIN);
                break;
        }
    }

    private bool FinishFrame()
    {
        if (state_ == STATE_CAPTURE)
        {
            if (captured_) return true;
            if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
            {
                ChangeState(STATE_CAPTURE_EXE);
                return true;
            }
            if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) FinishCapture();
        }
        // Nothing is saved while a menu lies over the map: a present that has come in this very frame isn't given yet.
        else if (state_ == STATE_MAIN && apdat_.IsReservedAutoSave() && apdat_.IsTopForm(this)) SaveReserved();

        if (state_ == STATE_CAMERA_SCROLL)
        {
            isUpdateStaticRender_ = true;
            if (!CameraScrollSystem.duringCamera_) ChangeState(STATE_MAIN);
        }
        MenuSystem menus = world_.GetSystem<MenuSystem>();
        if (state_ == STATE_MAIN)
        {
            if (TapjoyForm.AcquireBalance()) return true;
            menus.DrawMenuOn();
            DebugCodeExe();
        }
        else menus.DrawMenuOff();
        return true;
    }

    /// <summary>Shows the mark for saving, and saves one frame later.</summary>
    private void SaveReserved()
    {
        if (!apdat_.IsTimeToSave()) return;
        if (autoSaveDispTime_ == 0) autoSaveDispTime_ = AUTO_SAVE_DISP_TIME;
        else if (!apdat_.debugAutoSaveOff) apdat_.Save();
    }

    public void DebugCodeExe()
    {
    }

    /// <summary>Lets the game go on by one step. A frame has several of them when time runs fast. False when another screen has come on top.</summary>
    public virtual bool _update(int frameCount)
    {
        if (dialog_ != null) return true;
        if (frameCount > 0 && formMan_.GetTopForm() != this) return false;
        apdat_.UpdateImageAnimations();
        if (frameCount == 0) apdat_.ExecEvent(EventEveryFrame);
        if (state_ == STATE_MAIN && !world_.systemManager.isPause && UpdateRealm(frameCount) is { } pushed) return pushed;
        WasCursorMoved = MoveCursor(true);
        isToolLeft_ &= IsCursorState && !IsCursorInView;
        // Nothing is built or torn down out of sight: the first press only leads the view back to the tool.
        if (isToolLeft_ && frameCount == 0 && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) SetCursor(CursorX, CursorY);
        world_.Update(frameCount);
        apdat_.UpdateReturnTownpPopup();
        backScroll_ = (backScroll_ + 1) % int.MaxValue;
        apdat_.ChackTouchSound();
        return true;
    }

    private bool? UpdateRealm(int frameCount)
    {
        int[] ints = apdat_.save.ints!;
        if (AppData.GetDayNumber() != ints[AppData.SAVEI_BATTLE_SCORE_ADD_DAY]) world_.GetSystem<BattleScoreSystem>().ResetBattleScore();
        int old = ints[AppData.SAVEI_TIME];
        ProgressTime(apdat_.GetAddTime(), frameCount);
        int now = ints[AppData.SAVEI_TIME];
        if (now / HOUR == Morning && old / HOUR != Morning)
        {
            apdat_.PlaySe(Sounds.SeBirdOh);
            if (apdat_.sysSave.ints![AppData.SYSSAVEI_AUTO_SAVE] == 0) apdat_.ReserveAutoSave();
        }
        // No letter opens before the map has been drawn.
        if (loopCounter_ < FramesToAppear) return null;
        // No letter opens before the light of a tool has faded from the map: behind the letter, the light would stay.
        if (world_.GetSystem<MapChipColorSystem>().IsToolLit) return null;
        // If the player's press has just closed a letter, the next letter waits until they rest, so that it doesn't take their next press.
        if (hasMadeWay_ && (hasMadeWay_ = HoldsNews())) return null;
        // News about a new building waits until the building has appeared on the map.
        if (world_.GetSystem<ModifyAnimatinSystem>().IsBuildingAppearing)
        {
            world_.GetSystem<TrophySystem>().UpdateTrophyGet();
            return null;
        }
        if (ints[AppData.SAVEI_ENDING] != 0) return Push(SubForm.CreateWorldDomination());
        // Who holds fast-forward isn't interrupted.
        if (!apdat_.IsFastForward)
            foreach (int[] ids in world_.GetSystem<EventSystem>().executableEventIds)
                foreach (int id in ids)
                    if ((!apdat_.HasJustHadLetter || AppData.OpensSomething(id)) && (AppData.OpensButton(id) || !HoldsNews())
                        && apdat_.ExecEvent(id) is { } form)
                    {
                        apdat_.NoteLetter();
                        return Push(form);
                    }
        apdat_.ExecDelayEvent();
        world_.GetSystem<TrophySystem>().Execute();
        return null;
    }

    /// <summary>Moves the clock on. A day of the clock is a month of the realm's calendar.</summary>
    public void ProgressTime(int add, int frameCount)
    {
        int[] ints = apdat_.save.ints!;
        ref int time = ref ints[AppData.SAVEI_TIME];
        if (frameCount == 0) apdat_.sysSave.lngs![AppData.SYSSAVEL_PLAY_TIME_MILLIS] += FrameMs;
        errLine_ = 1000;
        int old = time;
        errLine_ = 1010;
        time += add;
        while (time >= Day)
        {
            time -= Day;
            int month = ints[AppData.SAVEI_MONTH], next = (month + 1) % 12;
            if (next == 0) apdat_.AddYear(1);
            ints[AppData.SAVEI_MONTH] = next;
            world_.eventManager.Send(EventType.ChangeMonth, month, next);
        }
        int now = time;
        if (old / (HOUR / 2) % 2 != now / (HOUR / 2) % 2)
            world_.eventManager.Send(EventType.Every30Minutes, old / MINUTE % 60, now / MINUTE % 60);
        if (old / HOUR != now / HOUR) world_.eventManager.Send(EventType.ChangeHour, old / HOUR, now / HOUR);
    }

    public void PlayBgm()
    {
        bool isDay = apdat_.IsDaylight() || apdat_.GetHour() == Morning;
        if (world_.GetSystem<EnemyBaseSystem>().IsRaidHeard) apdat_.PlayBgm(Sounds.Battle);
        else if (isDay) apdat_.PlayDayMusic();
        else apdat_.PlayBgm(Sounds.Melancholic);
    }

    /// <summary>Called in each update; it greets the player when they have come back to this screen.</summary>
    public void ActiveForm()
    {
        bool isActive = Active();
        if (isActive && !oldActive_)
        {
            apdat_.CheckLoginBonus();
            world_.GetSystem<BattleScoreSystem>().CheckRanking(false);
            world_.GetSystem<BonusButtonSystem>().LotExContents();
        }
        oldActive_ = isActive;
    }
}
