/*
 * Runs a slot machine that is either idle or playing. When idle, a press with turns in stock
 * builds a new reel, takes one turn and saves; the reel then speeds up, turns until the player
 * stops it, slows down and shows its result, and a last press runs the script of the present.
 * While playing, an update moves reelTurn_ first and then works out middlePlace_ from it, and both
 * the drawing and the result rely on that pair. frame_ counts the updates within a step, except
 * while the reel turns at full speed.
 */
namespace form;

/// <summary>A slot machine with one reel, on which presents stand.</summary>
[Menu(SubForm.TYPE_SLOT_HOUSE, Offset = 13)]
public sealed class SlotHouse : SubForm
{
    /// <summary>
    /// The order matters: ResetSlot starts from 0, and the stop button is enabled for the steps
    /// before SlowDown.
    /// </summary>
    private const int SpeedUp = 0, Turning = 1, SlowDown = 2, Result = 3;
    private const int ReelPlaces = 80, PlaceHeight = 16, ReelSpeed = 11, LoginDays = 3, LineShift = 5;

    /// <summary>Set when the slot machine is opened for the first time: from then on days with a login earn turns at it.</summary>
    private const int SlotHouseFlag = 0x4000;

    /// <summary>For each place on the reel, the table row of the present that stands there.</summary>
    internal int[] reelRows_ = [];
    /// <summary>From the start of the reel until its present is taken.</summary>
    internal bool isPlaying_;
    /// <summary>How far the reel has turned, in dots, and for how many more updates the player is praised for stopping it.</summary>
    private int reelTurn_, praiseFrames_;
    internal int step_;
    /// <summary>The index in reelRows_ of the present that stands on the middle line of the reel.</summary>
    internal int middlePlace_;

    /// <summary>
    /// The stock lives in the save data, so a change to it lasts only once the game is saved.
    /// </summary>
    private int SlotStock
    {
        get => apdat_.save.ints![AppData.SAVEI_SLOT_STOCK_COUNT];
        set => apdat_.save.ints![AppData.SAVEI_SLOT_STOCK_COUNT] = value;
    }

    /// <summary>
    /// The reel holds row ids, which are used here as indices into slotData, so the id of a row
    /// must equal its position there.
    /// </summary>
    private SlotData ReelResult => Data.slotData[reelRows_[middlePlace_]];

    private bool HasWon => isPlaying_ && step_ == Result && !ReelResult.Check(SlotData.FLAG_INIT_MISS);

    protected override void OnInit()
    {
        apdat_.SetStartFlag(SlotHouseFlag, on: true);
        ResetSlot();
    }

    /// <summary>A new reel, where each present stands as often as its weight says. If these are too few to fill the reel, they are repeated.</summary>
    public void ResetSlot()
    {
        // Null rows are skipped. A row with a rate of 3 goes in three times, and one with a rate
        // of 0 not at all. Beyond 80 entries, those that the shuffle puts last have no place on
        // this reel.
        int[] rows = [.. Data.slotData.Where(row => row != null).SelectMany(row => Enumerable.Repeat(row.id, row.rate)).Shuffle()];
        if (rows.Length == 0)
        {
            Pop();
            return;
        }
        reelRows_ = [.. Enumerable.Range(0, ReelPlaces).Select(i => rows[i % rows.Length])];
        frame_ = step_ = reelTurn_ = praiseFrames_ = middlePlace_ = 0;
    }

    protected override void OnUpdate()
    {
        if (!isPlaying_)
        {
            if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) && SlotStock > 0) StartReel();
            else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
            return;
        }
        if (praiseFrames_ > 0) praiseFrames_--;
        bool isPressed = canvas_.CheckKeyPulse(Canvas.KEY_SELECT);
        switch (step_)
        {
            case SpeedUp:
                reelTurn_ += Graph.Easing(0, ReelSpeed, 40, frame_);
                // Frames 0 to 40 are eased, so full speed begins after 41 updates.
                if (++frame_ > 40) step_ = Turning;
                break;
            case Turning:
                reelTurn_ += ReelSpeed;
                if (!isPressed) break;
                apdat_.PlaySe(Sounds.SeDecide);
                (praiseFrames_, frame_, step_) = (15, 0, SlowDown);
                break;
            case SlowDown:
                int speed = Graph.Easing(ReelSpeed, 1, 80, frame_++);
                // The reel may stop only where a present stands exactly in its place, at a
                // multiple of 16 dots. At one dot per update it can't jump over such a point: from
                // 1283 dots it goes on for 13 more, to 1296.
                if (speed == 1 && reelTurn_ % PlaceHeight == 0) (step_, frame_) = (Result, 0);
                else reelTurn_ += speed;
                break;
            case Result:
                // frame_ passes 2 once in this step, so the sound plays once.
                if (frame_ == 2) apdat_.PlaySe(HasWon ? GiftSe : Sounds.SeMiss);
                // Presses count only from the 21st update of the result, so a hasty one doesn't
                // close it unseen.
                if (++frame_ > 20 && isPressed) TakeReelResult();
                break;
        }
        // This comes after the movement, so the present on the middle line is already right in the
        // update that enters Result.
        middlePlace_ = FindPlaceOnLine();
    }

    private void StartReel()
    {
        ResetSlot();
        isPlaying_ = true;
        SlotStock--;
        apdat_.PlaySe(Sounds.SeKiran1);
        // The turn is saved as used before the reel shows anything, so restarting the game doesn't
        // bring it back.
        apdat_.Save();
    }

    private void TakeReelResult()
    {
        (isPlaying_, step_) = (false, SpeedUp);
        // The reel and middlePlace_ stay as they are until the next ResetSlot, so the result can
        // still be read after play has ended. A miss runs its script too.
        apdat_.ExecuteScript(ReelResult.execScript);
        apdat_.ReserveAutoSave();
    }

    /// <summary>
    /// Places move down as the reel turns and wrap around after 80 * 16 = 1280 dots. With no turn,
    /// place 0 has its bottom at 52 and place 2 at 84.
    /// </summary>
    private int GetPlaceBottom(int place) => (reelTurn_ + 52 + PlaceHeight * place) % (ReelPlaces * PlaceHeight);

    private int FindPlaceOnLine()
    {
        // Bottoms from 81 to 97 count as the middle line. When the reel rests, one place is at 84
        // and its neighbours at 68 and 100, so just one fits. In motion two can fit, at 81 and 97,
        // and the lower index wins.
        for (int i = 0; i < ReelPlaces; i++)
            if (Math.Abs(GetPlaceBottom(i) - 89) <= 8) return i;
        return middlePlace_;
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        // With 3 days needed, a count of 2 leaves 1, and a higher count still shows 1.
        int days = Math.Max(LoginDays - apdat_.save.ints![AppData.SAVEI_SLOT_LOGIN_DAY_COUNT], 1);
        DrawWindow(g, LT("人里離れた民家"));
        apdat_.resCom.DrawSeb(g, 2, 48, ResCom.SlotHouse);
        g.PushFont(10);
        g.DrawString2(isPlaying_ ? LT("今リセットすると本日分がなくなります。") : LT("次のスロットまで あと<0>日ログイン", days), 120, 32, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PopFont();
        int pose = HasWon ? ResCom2.GuideCheerRight : ResCom2.GuideIdleRight;
        DrawHuman(g, RealmSystem.GetKing(world_), 168, 161, 0, HasWon ? ResChara.Cheer : ResChara.Wait, Direction.DOWN, loopCounter_);
        apdat_.DrawChara(g, 65, 161, pose, loopCounter_, ResCom2.Images.GuideTownswoman);
        apdat_.DrawChara(g, 41, 157, pose, loopCounter_, ResCom2.Images.GuideCourtier);
        g.PushClip(2, 48, 232, 118);
        if (GetHostText() is { } host) FukidashiSystem.DrawFukidashi(g, 65, 129, host, Lib.BLACK, 9);
        if (GetGuestText() is { } guest) FukidashiSystem.DrawFukidashi(g, 41, 125, guest, AppData.ColorBlue, 9);
        g.PopClip();
        if (isPlaying_)
        {
            DrawReel(g);
            DrawPullButton(g, "ストップ", Canvas.KEY_SELECT, step_ < SlowDown);
            if (step_ == Result) AddScreenTouch(g);
        }
        else DrawPullButton(g, "プレゼントをもらう", Canvas.KEY_USER1, SlotStock > 0);
    }

    private string? GetHostText()
    {
        if (!isPlaying_) return SlotStock > 0 ? LT("あと<0>回", SlotStock) : LT("またきてね。");
        if (praiseFrames_ > 0) return LT("いい押しっぷりです!");
        if (step_ != Result) return null;
        // After a win the host speaks in the second half of each 60 frames and the guest in the
        // first, so their balloons take turns.
        return !HasWon ? LT("次は期待してください") : loopCounter_ % 60 > 30 ? LT("お見事です!") : null;
    }

    private string? GetGuestText() => !isPlaying_ ? null : step_ switch
    {
        SpeedUp when frame_ > 5 => LT("応援してます!"),
        SlowDown when praiseFrames_ == 0 && frame_ > 25 => LT("ﾄﾞｷﾄﾞｷ"),
        Result when HasWon && loopCounter_ % 60 < 30 => LT("すごいですね!"),
        _ => null,
    };

    private void DrawReel(Graphics g)
    {
        apdat_.resCom.DrawSeb(g, 24, 52, ResCom.SlotFrame);
        g.PushClip(24, 60, 190, 26);
        for (int i = 0; i < ReelPlaces; i++)
        {
            int bottom = GetPlaceBottom(i);
            // Places far from the window of the reel are skipped; the clip cuts off what reaches
            // beyond its edges.
            if (bottom is < 52 or > 132) continue;
            g.SetColor(step_ == Result && i == middlePlace_ ? AppData.ColorYellow : Lib.WHITE);
            g.DrawStringBold(Data.slotData[reelRows_[i]].GetSlotTitle(), 120, bottom - PlaceHeight + LineShift, Lib.BLACK, Centre);
        }
        g.PopClip();
    }

    private void DrawPullButton(Graphics g, string text, int key, bool isEnabled)
    {
        if (!isEnabled) g.PushRenderMode(Graphics.OP_REPL, 160, 160);
        // The touch value needs the number of the key's bit, not its mask: a mask of 32 gives 5.
        // The key must therefore be a single bit.
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 120, 166, ResCom.PushButton, 0,
            GameView.VALUE_KEY | System.Numerics.BitOperations.Log2((uint)key), Graphics.ANCHOR_CENTER);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT(text), 120, 186, Lib.BLACK, Centre);
        if (!isEnabled) g.PopRenderMode();
    }
}
