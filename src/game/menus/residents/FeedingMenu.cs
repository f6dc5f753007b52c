using game.ui;

namespace form;

/// <summary>
/// What the training of residents and the smithy have in common. The player holds a thing while its number rises, then throws that many at whoever is to
/// get them. The experience that they bring is added bit by bit.
/// </summary>
public abstract class FeedingMenu(Entity? resident = null, List<Entity>? residents = null) : PersonMenu(resident, residents), IGift
{
    /// <summary>How many of a material are taken at a time: the player chooses one of these amounts.</summary>
    public static readonly int[] RESIDENT_GROW_ITEM_NUMS = [1, 3, 5, 10];

    protected const int FlightFrames = 10, LandingFrames = 20, SwipeHeight = 10, RowsBelow = 5;
    private const int MaterialKey = KEY_BIT_USER3;
    protected const int LockButton = 3;

    protected sealed record Flight(GrowItems_t Material, int Count, float X, float Y)
    {
        public int Frame;
    }

    /// <summary>Experience that goes into a parameter bit by bit. A piece of gear has only one parameter.</summary>
    protected sealed record Filling(int ParamId, int Total, GrowItems_t Material, int Count, int PerPiece)
    {
        public int Left = Total, Unused = Total, Frame;
    }

    protected static readonly int stepBorder_ = Graphics.GetColorOfRGB(123, 141, 24), stepFill_ = Graphics.GetColorOfRGB(147, 207, 105),
        chosenStepBorder_ = Graphics.GetColorOfRGB(255, 203, 5), chosenStepFill_ = Graphics.GetColorOfRGB(233, 193, 138),
        chosenStepText_ = Graphics.GetColorOfRGB(206, 103, 27),
        materialBorder_ = Graphics.GetColorOfRGB(203, 203, 154), materialFill_ = Graphics.GetColorOfRGB(238, 238, 218);

    protected GrowItems_t[] materials_ = [];
    private int heldIndex_ = -1, heldCount_;
    /// <summary>The thing that a first click has marked, and the update of that click. A second click gives some of it.</summary>
    private GrowItems_t? clicked_;
    private int clickedAt_;
    private float holdStartY_;
    protected readonly List<Flight> flights_ = [];
    protected readonly Queue<Filling> fillings_ = new();
    // For each effect that's shown, the frames since it began.
    protected readonly List<int> landings_ = [], levelUps_ = [];

    /// <summary>How many pieces of a material the player takes at once, as an index of <see cref="RESIDENT_GROW_ITEM_NUMS"/>. A touch writes it.</summary>
    protected ref int AmountStep => ref select2_;
    /// <summary>The first column of materials that shows.</summary>
    internal int column_;
    /// <summary>Players without a mouse can't carry anything to the padlock. For them it's a switch: what they press from then on is locked.</summary>
    private bool isLocking_;
    /// <summary>The player has confirmed a first press: whoever trains somebody presses often, and isn't asked each time.</summary>
    private bool isSure_;
    /// <summary>The back key was pressed while things still flew or experience was still being given.</summary>
    private bool isLeaving_;

    /// <summary>The player has pressed while experience was being given: the rest of it comes at once, also that of things that still fly.</summary>
    private bool isHurried_;

    protected bool IsFeeding => flights_.Count > 0 || fillings_.Count > 0 || levelUps_.Count > 0 || landings_.Count > 0;

    protected GrowItems_t? Held => heldIndex_ >= 0 && heldIndex_ < materials_.Length ? materials_[heldIndex_] : null;

    /// <summary>How many of a material there are. Items are counted in the resident's town.</summary>
    protected int GetStock(GrowItems_t material) => material.type switch
    {
        GROW_TYPE_ITEM => apdat_.GetItemStock(resident_?.resident.town, Data.itemData[material.id]),
        GROW_TYPE_JOB => Data.jobData[material.id].recruitChancesNum,
        _ => Data.equipData[material.id].stock,
    };

    /// <summary>The focus frame begins at the first of the things that can be given.</summary>
    public override long FirstTouch => TouchComponent.GetKey(GameView.ID_KEYPRESS, MaterialKey);

    protected void EndHold() => (heldIndex_, heldCount_) = (-1, 0);

    protected void UpdateMaterials()
    {
        isHurried_ = IsFeeding && (isHurried_ || HasGift && KInput.IsPressed);
        if (IsFeeding) SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
        else ResetSoftLabel();
        int columns = Math.Max((materials_.Length + 1) / 2 - (RowsBelow - 1), 1);
        if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) column_ = (column_ + 1) % columns;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) column_ = (column_ + columns - 1) % columns;
        // While a thing is held at its place, more of it is taken. Once it's carried away, the amount stays.
        bool isCarried = heldCount_ > 0 && !view_.IsTouchedByKey && view_.lastTouchY < holdStartY_ - SwipeHeight;
        if (Held is { } held && canvas_.CheckKeyRepeat(Canvas.KEY_USER3) && !isCarried)
            heldCount_ = Math.Min(heldCount_ + RESIDENT_GROW_ITEM_NUMS[AmountStep], GetStock(held));
    }

    protected void UpdateFlights(Action<Flight> land)
    {
        for (int i = flights_.Count - 1; i >= 0; i--)
        {
            if (flights_[i].Frame++ < FlightFrames) continue;
            apdat_.PlaySe(DoneSe);
            land(flights_[i]);
            landings_.Add(0);
            flights_.RemoveAt(i);
        }
        Advance(landings_, LandingFrames);
    }

    /// <summary>Gives the next bit of the experience that the thrown things bring, or all of it if the player hurries or wants to leave.</summary>
    protected void UpdateFillings(Action<Filling> fill)
    {
        while (fillings_.TryPeek(out Filling? filling))
        {
            fill(filling);
            if (!isLeaving_ && !isHurried_) return;
        }
    }

    /// <summary>Called in every update while things fly or experience fills up: moves both on by one step.</summary>
    protected abstract void Grow();

    public bool HasGift => flights_.Count > 0 || fillings_.Count > 0;

    /// <summary>Gives everything that has been thrown already, without waiting for its flight.</summary>
    public void Give()
    {
        isLeaving_ = true;
        while (HasGift) Grow();
    }

    public override bool ProcessBackKey()
    {
        isLeaving_ |= IsOnTop && IsFeeding;
        return base.ProcessBackKey();
    }

    protected bool IsLeft() => !IsFeeding && (isLeaving_ || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU));

    protected static void Advance(List<int> effects, int frames)
    {
        for (int i = effects.Count - 1; i >= 0; i--)
            if (++effects[i] > frames) effects.RemoveAt(i);
    }

    // Touches

    /// <param name="drop">Called when the material is thrown, with its count and the x and y where it was let go.</param>
    protected void OnTouchMaterial(TouchEvent e, Predicate<GrowItems_t> canHold, Action<GrowItems_t, int, int, int> drop)
    {
        if (e.component is not { id: GameView.ID_KEYPRESS, value: MaterialKey } touched) return;
        if (e.type == TouchEvent.TYPE_DOWN) Hold(touched.option?.args is [var index, ..] ? index : materials_.Length, e.y, canHold);
        else if (e.type is TouchEvent.TYPE_LOST or TouchEvent.TYPE_CANCEL && Held is { } held) LetGo(held, e, drop);
    }

    private void Hold(int index, float y, Predicate<GrowItems_t> canHold)
    {
        if (index >= materials_.Length || GetStock(materials_[index]) < 1 || !canHold(materials_[index])) return;
        if (!isSure_ && !isLocking_ && !(isSure_ = view_.MayPay())) return;
        (heldIndex_, heldCount_, holdStartY_) = (index, 0, y);
    }

    /// <summary>
    /// Called when the player lets go of a material. If that's over the padlock, the material is locked or unlocked. If it was pulled upwards, it's thrown to
    /// the resident or the piece of gear that gets it. If it's still at its place, a short press counts as a click.
    /// </summary>
    private void LetGo(GrowItems_t held, TouchEvent e, Action<GrowItems_t, int, int, int> drop)
    {
        int count = heldCount_;
        EndHold();
        TouchComponent? padlock = view_.GetComponent(GameView.ID_BUTTON, GameView.VALUE_GROW_SUB_MENU_BUTTON | LockButton);
        bool byKey = view_.IsTouchedByKey, locks = isLocking_ && byKey || count >= 1 && padlock != null && IsOver(e, padlock);
        if (locks)
        {
            if (padlock != null) ToggleLock(held, padlock);
        }
        else if (held.IsLocked) return;
        else if (count >= 1 && (byKey || e.y < holdStartY_ - SwipeHeight)) drop(held, count, (int)e.x, (int)e.y);
        else if (count <= RESIDENT_GROW_ITEM_NUMS[AmountStep] && e.type == TouchEvent.TYPE_LOST) Click(held, drop, e);
    }

    /// <summary>The first click on a thing marks it, the second one gives some of it, and the third one marks it again.</summary>
    private void Click(GrowItems_t material, Action<GrowItems_t, int, int, int> drop, TouchEvent e)
    {
        if (material != clicked_)
        {
            (clicked_, clickedAt_) = (material, loopCounter_);
            Toast.Clear();
            Toast.Add(LT("Once more!"), Toast.COLOR_AQUA, (int)e.x, (int)e.y - SwipeHeight);
        }
        else if (loopCounter_ - clickedAt_ >= ClickPause)
        {
            clicked_ = null;
            drop(material, Math.Min(RESIDENT_GROW_ITEM_NUMS[AmountStep], GetStock(material)), (int)e.x, (int)e.y);
        }
    }

    /// <summary>How many updates must pass before a second click counts. Menus where clicks use up more than food override it.</summary>
    protected virtual int ClickPause => 0;

    /// <summary>Players with keys press the padlock, then whatever they want to lock or unlock. True when this event was a press on the padlock.</summary>
    protected bool SwitchLocking(TouchEvent e)
    {
        if (!view_.IsTouchedByKey || IsFeeding || e is not
            {
                type: TouchEvent.TYPE_CLICK,
                component: { id: GameView.ID_BUTTON, value: GameView.VALUE_GROW_SUB_MENU_BUTTON | LockButton }
            }) return false;
        isLocking_ = !isLocking_;
        return true;
    }

    private static bool IsOver(TouchEvent e, TouchComponent area) =>
        e.x >= area.x && e.x <= area.x + area.width && e.y >= area.y && e.y <= area.y + area.height;

    private void ToggleLock(GrowItems_t material, TouchComponent button)
    {
        material.IsLocked = !material.IsLocked;
        GameView.AddButtonEffect(button, apdat_.resCom.seb[ResCom.ButtonSquare], 0, layer: -1);
        Toast.Add(LT(material.IsLocked ? "ロックしました" : "ロック解除しました"), Toast.COLOR_AQUA, (int)(button.x + button.width / 2), (int)(button.y + button.height / 2));
    }

    protected void Throw(GrowItems_t material, int count, int x, int y)
    {
        flights_.Add(new Flight(material, count, x, y - 60));
        apdat_.ReserveAutoSave();
        apdat_.PlaySe(ThrowSe);
    }

    // Drawing

    protected void DrawSteps(Graphics g, bool canChoose)
    {
        g.PushFont(10);
        for (int i = 0; i < RESIDENT_GROW_ITEM_NUMS.Length; i++)
        {
            int y = 29 + 16 * i;
            DrawResidentGrowItemsNumBox(g, i, 4, y);
            if (canChoose) GameView.AddTouch(g, GameView.ID_LIST, 4, y, 48, 16, GameView.VALUE_SELECT2 | i, TouchOption.Create().Margin(120, 20, 10, 0));
        }
        g.PopFont();
    }

    private void DrawResidentGrowItemsNumBox(Graphics g, int index, int x, int y)
    {
        bool isChosen = index == AmountStep;
        Lib.FillBox2(g, x, y, 48, 16, isChosen ? chosenStepBorder_ : stepBorder_, isChosen ? chosenStepFill_ : stepFill_);
        g.DrawString2(LT("<0>個ずつ", RESIDENT_GROW_ITEM_NUMS[index]), x + 46, y + 8, RightMiddle, isChosen ? chosenStepText_ : Lib.BLACK);
    }

    /// <summary>Draws ten materials in two rows, the one that the player drags, and those that fly to targetX and targetY.</summary>
    protected void DrawMaterials(Graphics g, int targetX, int targetY, ScrollListElementRenderMethod drawBox, Action<Graphics, int, int>? drawHint)
    {
        if (materials_.Length == 0)
        {
            DrawAssistFukidashi(g, LT("まだ発見されていません…"), 36, 130, 164, 24);
            return;
        }
        int columns = (materials_.Length + 1) / 2;
        bool isPressed = view_.CheckFirstTouch(GameView.ID_KEYPRESS, MaterialKey);
        for (int i = 0; i < 2 * RowsBelow && 2 * column_ + i < materials_.Length; i++)
        {
            int index = 2 * column_ + i, x = 18 + 40 * (i / 2), y = i % 2 == 0 ? 98 : 142;
            g.ClipRect(x, y, 40, 44);
            drawBox(g, index, x, y);
            if (materials_[index] == clicked_) g.DrawRect(x, y, 39, 43, chosenStepBorder_);
            g.PopClip();
            if (!isPressed) GameView.AddTouch(g, GameView.ID_KEYPRESS, x, y, 40, 44, MaterialKey, TouchOption.Create([index]).Margin(0, 0, 0, 0));
        }
        // While the player holds a material, the touch area covers the whole screen, so that the material can be carried anywhere.
        if (isPressed)
            GameView.AddTouch(g, GameView.ID_KEYPRESS, -1000, -1000, 2000, 2000, MaterialKey,
                TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY | TouchOption.FLAG_CANCEL_SCREEN_LIMIT).Margin(0, 0, 0, 0));
        if (materials_.Length > 2 * RowsBelow) DrawPageArrows(g);
        apdat_.DrawHorizontalScrollBar(g, 18, 187, 200, 6, columns, RowsBelow, column_, alpha: 255, alwaysShow: true);
        if (Held is { } held) DrawHeld(g, held, drawHint);
        DrawResidentGrowThrowingItem(g, targetX, targetY);
    }

    private void DrawResidentGrowThrowingItem(Graphics g, int targetX, int targetY)
    {
        foreach (Flight flight in flights_)
            DrawMaterial(g, flight.Material, Graph.Easing((int)flight.X - g.GetOriginX(), targetX, FlightFrames, flight.Frame, -100),
                Graph.Easing((int)flight.Y - g.GetOriginY(), targetY, FlightFrames, flight.Frame, 100));
    }

    private void DrawPageArrows(Graphics g)
    {
        int left = winW_ / 2 - 102, right = winW_ / 2 + 102;
        apdat_.resCom.DrawSebEx(g, left, 142, ResCom.ListArrows, loopCounter_, layer: 0);
        apdat_.resCom.DrawSebEx(g, right, 142, ResCom.ListArrows, loopCounter_, layer: 1);
        GameView.AddTouch(g, GameView.ID_KEYPRESS, left, 142, 5, 27, KEY_BIT_LEFT, TouchOption.Create().Margin(120, 0, 40, 40));
        GameView.AddTouch(g, GameView.ID_KEYPRESS, right, 142, 5, 27, KEY_BIT_RIGHT, TouchOption.Create().Margin(0, 120, 40, 40));
    }

    /// <param name="byHand">The hint for players with a mouse or a finger.</param>
    protected void DrawFeedingHint(Graphics g, string byHand)
    {
        bool hasKeys = GameView.IsPlayedWithKeys;
        isLocking_ &= hasKeys;
        bool hasAny = materials_.Length == 0 || Array.Exists(materials_, material => GetStock(material) > 0);
        g.DrawString2(LT(isLocking_ ? "Press what nobody may give away"
            : !hasAny ? "None left. Outings bring more." : hasKeys ? "Press it, or hold it for more" : byHand), winW_ / 2, 200,
            Graphics.ANCHOR_CENTER, Lib.BLACK);
    }

    private void DrawHeld(Graphics g, GrowItems_t held, Action<Graphics, int, int>? drawHint)
    {
        int x = view_.lastTouchX, y = view_.lastTouchY;
        g.PushOrigin(0, 0, concat: false);
        g.PushRenderMode(Graphics.OP_ADD, 255, 64);
        drawHint?.Invoke(g, x, y);
        DrawMaterial(g, held, x, y - 50);
        g.PopRenderMode();
        apdat_.resCom.DrawSebEx(g, x, y - 30, ResCom.CountBalloon, frame: -1, anchor: Centre);
        DrawDigits(g, heldCount_, x, y - 30, ResCom.DigitsStandard, Centre);
        g.PopOrigin();
    }

    protected void DrawMaterial(Graphics g, GrowItems_t material, int x, int y)
    {
        if (material.IsItem) DrawItemIcon(g, x, y, Data.itemData[material.id], Centre);
        else if (material.IsJob) DrawHuman(g, Data.jobData[material.id], resident_!.human.gender, x, y, 0, ResChara.ArmedWait,
        Direction.RIGHT, frame: loopCounter_);
        else DrawEquipIcon(g, x, y, Data.equipData[material.id], Centre);
    }

    protected void DrawMaterialMarks(Graphics g, GrowItems_t material, int x, int y, bool isUsable)
    {
        if (!isUsable) Lib.FillAlpha(g, Lib.BLACK, x, y, 40, 44);
        if (material.IsLocked) apdat_.resCom.DrawSeb(g, x + 28, y + 21 + Bob, ResCom.PadlockSmall);
    }

    protected void DrawLandings(Graphics g, int x, int y)
    {
        foreach (int frame in landings_)
            if (frame < apdat_.resCom.seb[ResCom.SparkleOnce].GetMaxFrame()) apdat_.resCom.DrawSeb(g, x, y, ResCom.SparkleOnce, frame);
    }

    protected void DrawLevelUps(Graphics g, int x, int y, int textX)
    {
        foreach (int frame in levelUps_)
        {
            if (frame > 9)
            {
                PushFade(g, Graph.Easing(255, 0, 30, frame - 10, -100));
                g.DrawImage(apdat_.resCom.GetImage(ResCom.Images.LevelUpPicture), textX, Graph.Easing(39, 15, 30, frame - 10), 0, 0, 64, 32);
                g.PopRenderMode();
            }
            apdat_.resEffect.DrawSeb(g, x, y, ResEffect.LevelUpLight, Math.Min(frame, apdat_.resEffect.seb[ResEffect.LevelUpLight].GetMaxFrame() - 1));
        }
    }

    protected void DrawLockButton(Graphics g)
    {
        int y = KeysBelow;
        DrawGrowSubMenuButton(g, "", 38, y, GameView.VALUE_GROW_SUB_MENU_BUTTON | LockButton, () =>
        {
            if (!isLocking_ || Blinks) apdat_.resCom.DrawSebEx(g, 61, y + 3, ResCom.Padlock, frame: -1, anchor: Graphics.ANCHOR_CENTER);
            g.PushFont(Jp() ? 8 : 10);
            DrawInk(g, LT("ロック"), 62, y + 22, Centre);
            g.PopFont();
        });
    }

    protected static void DrawMaterialName(Graphics g, string name, int x, int y) => DrawCardName(g, name, x, y + 44, 40, rowFill_);
}
