namespace ecs;

/// <summary>Lets time pass faster while a button is held, which uses up a bar. Once the bar is empty, it fills again in real time.</summary>
public sealed class HighSpeedModeSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IPausable
{
    private const int Idle = 0, Active = 1, Recharging = 2;
    public const long maxUsableTimeMillis = 100 * Define.HIGHSPEED_MODE_SECONDS_PER_ONE_PERCENT * 1000;
    private const int Size = 40;
    private const long UsedPerFrame = 1000, ShortestPaidWait = (Define.MIN_TIME_SHORTENING_SECOND + 1) * 1000, MINUTE = 60000;

    private int state_;
    private long usedTimeMillis_, chargingFinishTimeMillis_;
    [NotSerialized] private bool isPush_;
    /// <summary>While it's held, the button stays under the finger: bars that come up mustn't push it away.</summary>
    private int y_;
    private bool isExplained_;
    private long usedBefore_;
    /// <summary>Whether the player has held the button since a screen came over the map: fast-forward then goes on when that screen closes.</summary>
    private bool isHeldBelow_;
    private bool hasArrived_;

    /// <summary>How full the gauge is, in percent.</summary>
    public int rate => (int)Graph.Easing(100L, 0L, maxUsableTimeMillis, usedTimeMillis_);

    public bool isRedZone => rate < Define.HIGHSPEED_MODE_REDZONE_RATE;

    public long remainingChargingTimeMillis => Math.Clamp(chargingFinishTimeMillis_ - AppData.GetTimeMillis(), 0, maxUsableTimeMillis);

    public void Init(World world)
    {
        apdat_.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED] = AppData.GAME_SPEED_NORMAL;
        if (state_ == Active) state_ = Idle;
        world.AddEventHandler<TouchEvent>(EventType.TouchEvent, OnTouchEvent);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, state_);
        StreamUtil.WriteLong(stream, usedTimeMillis_);
        StreamUtil.WriteLong(stream, chargingFinishTimeMillis_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        state_ = StreamUtil.ReadInt(stream);
        usedTimeMillis_ = StreamUtil.ReadLong(stream);
        chargingFinishTimeMillis_ = StreamUtil.ReadLong(stream);
    }

    private void ChangeState(int state)
    {
        state_ = state;
        apdat_.sysSave.ints![AppData.SYSSAVEI_GAME_SPEED] = state == Active ? AppData.GAME_SPEED_HIGH_SPEED : AppData.GAME_SPEED_NORMAL;
        if (state != Recharging) return;
        isPush_ = false;
        chargingFinishTimeMillis_ = AppData.GetTimeMillis() + usedTimeMillis_;
    }

    public void ChargeFully() => usedTimeMillis_ = chargingFinishTimeMillis_ = 0;

    /// <summary>Fills the fast-forward bar, as a reward for a new rank, or for a landlord or a cave that was conquered.</summary>
    public void Reward()
    {
        bool wasEmpty = state_ == Recharging;
        ChargeFully();
        if (wasEmpty) InfoSystem.Explain(world_, "The fast-forward bar is full again.");
    }

    private static bool IsAvailable => apdat_.CheckStartFlag(AppData.StartFlag.HighSpeed);

    public bool NeedsUpdate(int frameCount) => frameCount == 0 && enabled_ && IsAvailable;

    public void Update(int frameCount)
    {
        if (state_ == Active)
        {
            usedTimeMillis_ = Math.Min(usedTimeMillis_ + UsedPerFrame, maxUsableTimeMillis);
            if (rate > 0) return;
            ChangeState(Recharging);
            InfoSystem.Explain(world_, "The bar is empty. The next rank, landlord or cave fills it.");
        }
        else if (state_ == Recharging)
        {
            // If the player has set the clock back, the wait would be too long without this limit.
            chargingFinishTimeMillis_ = Math.Min(chargingFinishTimeMillis_, AppData.GetTimeMillis() + maxUsableTimeMillis);
            usedTimeMillis_ = remainingChargingTimeMillis;
            if (rate < 100) return;
            ChargeFully();
            ChangeState(Idle);
        }
    }

    private void OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { id: GameView.ID_BUTTON, value: GameView.VALUE_HIGH_SPEED_MODE_BUTTON }) return;
        if (e.type == TouchEvent.TYPE_DOWN) OnButtonDown();
        else if (e.type is TouchEvent.TYPE_UP or TouchEvent.TYPE_LEAVE or TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL) OnButtonUp();
    }

    private void OnButtonDown()
    {
        if (isPush_) return;
        isPush_ = true;
        usedBefore_ = usedTimeMillis_;
        if (state_ == Idle) ChangeState(Active);
        else if (state_ == Recharging && remainingChargingTimeMillis >= ShortestPaidWait)
        {
            int cost = apdat_.DiscountCoinCost((int)Math.Max(remainingChargingTimeMillis / MINUTE, 1) * Define.HIGHSPEED_MODE_RECOVERY_COST_PER_MINUTE);
            apdat_.Push(SubForm.MakeTimeShorteningDialog(Language.LT(Define.HIGHSPEED_MODE_RECOVERY_TEXT, cost.ToString()), cost,
                () => (int)(remainingChargingTimeMillis / 1000), () =>
                {
                    ChargeFully();
                    ChangeState(Idle);
                }));
            isPush_ = false;
        }
    }

    private void OnButtonUp()
    {
        if (!isPush_) return;
        isPush_ = false;
        if (state_ == Active) ChangeState(isRedZone ? Recharging : Idle);
        // Who has held the button for a second knows how it works.
        bool isKnown = isExplained_ || usedTimeMillis_ - usedBefore_ > 20 * UsedPerFrame;
        isExplained_ = true;
        if (!isKnown) InfoSystem.Explain(world_, "Hold it: people work faster, studies don't. Ranks and caves fill the bar.");
    }

    /// <summary>
    /// Called when the view has stopped travelling over the map. A press that began meanwhile may have been meant for the fast-forward button.
    /// </summary>
    internal void NoteArrival() => hasArrived_ = KInput.GetMouseButton(0) || KInput.Touches.Count > 0;

    public bool NeedsDraw()
    {
        bool shown = enabled_ && IsAvailable && apdat_.IsTopFormGame();
        // When a button is let go while a menu is open, only the menu hears of it. So this asks whether anything is still held.
        bool isHeld = KInput.anyKey || KInput.Touches.Count > 0;
        isHeldBelow_ = isHeld && (isHeldBelow_ || !shown && isPush_);
        // While the view travelled, the button was hidden. A press at the button's usual place meanwhile counts now.
        if (hasArrived_ && shown && state_ == Idle && LumetMath.CheckHitPointRect(view_.lastTouchX, view_.lastTouchY, Right - Size, y_, Size, Size))
            OnButtonDown();
        hasArrived_ = false;
        if (!shown || !isHeld) OnButtonUp();
        else if (isHeldBelow_)
        {
            isHeldBelow_ = false;
            if (state_ == Idle) OnButtonDown();
        }
        return shown;
    }

    private int Right => view_.GetGameWidth() - (y_ <= 265 ? 30 : 0);

    public void Draw(Graphics g)
    {
        if (!isPush_) y_ = world_.GetSystem<InfoSystem>().GetButtonsBottom(view_.GetGameWidth() - 70) - 40;
        int y = y_, x = Right;
        int frame = state_ == Recharging ? 1 : 0;
        GaugeSystem.DrawHorizontalGauge(g, AppData.RSRES_GAME, ResGame.FastForward, x, y, rate, frame);
        if (isPush_)
        {
            g.PushRenderMode(Graphics.OP_ADD, 255, 128);
            GaugeSystem.DrawHorizontalGauge(g, AppData.RSRES_GAME, ResGame.FastForward, x, y, rate, frame);
            g.PopRenderMode();
        }
        if (state_ == Recharging)
        {
            long seconds = remainingChargingTimeMillis / 1000;
            apdat_.DrawNumImage(g, $"{seconds / 60 % 60:D2}:{seconds % 60:D2}", ResCom.DigitsClock, x - 18, y + 22, Graphics.ANCHOR_CENTER);
        }
        ButtonKeys.DrawHasteKey(g, x - 37, y + 6);
        GameView.AddTouch(g, GameView.ID_BUTTON, x - Size, y, Size, 38, GameView.VALUE_HIGH_SPEED_MODE_BUTTON,
            TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(0, 0, 10, 0));
    }
}
