/*
 * Lets the player choose items for an egg and then feeds them to it, one kind after another. In
 * MODE_EGG_HATCH_NORMAL, ChooseChargeItems works out from chargeItems_ what the food would do and
 * waits for the keys. StartFeeding changes phase_, and GrowEgg then moves each entry from
 * chargeItems_ to flyingItems_ and, on landing, hands it to EggSystem.Feed with flowingEffects_,
 * which ProgressGrowEggParameter passes to the egg bit by bit. When nothing is left in the three,
 * GrowEgg calls EndFeeding and returns to the first phase. Give runs the same steps without
 * waiting for updates.
 */
namespace form;

/// <summary>Things are put into an egg while it grows.</summary>
[Menu(SubForm.TYPE_EGG_HATCHING, SoftLeft = AppData.SOFT_YOSOU, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class EggHatching(Entity egg) : SubForm, IGift
{
    private const int MODE_EGG_HATCH_NORMAL = 0, MODE_EGG_HATCH_GROW = 1;
    /// <summary>
    /// The flight is counted in calls of GrowEgg. An item thrown in call 1 has Frame 0. In call 12
    /// its Frame is 11, above ItemInterval, and the next item is thrown; in call 17 it is 16, above
    /// ItemFlight, and the item lands.
    /// </summary>
    private const int ItemFlight = 15, ItemInterval = 10, HighestFlow = 50, ShakeFrames = 4, LevelUpFrames = 10;

    /// <summary>
    /// The row number of a name is also added to KEY_EGG_STATE_ATK and Param.Offensive, so the
    /// order here must match the order of both.
    /// </summary>
    private static readonly string[] hatchParamNames_ = ["攻撃的", "守備的", "平均的", "特殊"];

    private static readonly int hatchTimeBorder_ = Graphics.GetColorOfRGB(118, 255, 253), paramText_ = Graphics.GetColorOfRGB(77, 40, 32);

    private readonly Entity egg_ = egg;
    /// <summary>
    /// The item box is handed this same dictionary, and the expected effects are worked out from it
    /// in each update, so it must stay the same object.
    /// </summary>
    private readonly Dictionary<int, int> chargeItems_ = [];
    /// <summary>
    /// Kept in the order of throwing: GrowEgg takes the last entry for the newest when it checks
    /// the interval.
    /// </summary>
    private readonly List<FlyingItem> flyingItems_ = [];

    private sealed class FlyingItem(int itemId, int amount)
    {
        public readonly int ItemId = itemId, Amount = amount;
        public int Frame;
    }

    /// <summary>How many of each item go into the egg, by the item's id.</summary>
    internal Dictionary<int, int> ChargeItems => chargeItems_;
    /// <summary>
    /// The effects on the egg, by KEY_EGG_STATE_…: those that the chosen items will have, and what still flows into the egg from items that were fed.
    /// </summary>
    internal int[] expectedEffects_ = [], flowingEffects_ = [];
    // For how many more frames the egg shakes, and its new level is shown.
    private int shakeFrames_, levelUpFrames_;
    /// <summary>One of MODE_EGG_HATCH_…: things are chosen, or on their way into the egg.</summary>
    internal int phase_;

    /// <summary>Fades in and out, for effects that aren't certain yet.</summary>
    private int expecAlpha => Math.Clamp((int)(Math.Sin(loopCounter_ * 8 * Math.PI / 180) * 255), 0, 255);

    private bool IsEggGrowBusy() => phase_ == MODE_EGG_HATCH_GROW || Array.Exists(flowingEffects_, rest => rest > 0);

    protected override void OnInit()
    {
        (expectedEffects_, flowingEffects_) = (new int[KEY_EGG_STATE_END], new int[KEY_EGG_STATE_END]);
        (shakeFrames_, levelUpFrames_) = (0, 0);
        ShowList(EggHatching_DrawScrollListElement, INSERT_ITEM_MAX, width: 18, height: 18, area: 18, lines: 1, columns: INSERT_ITEM_MAX);
    }

    protected override void OnUpdate()
    {
        if (IsEggGrowBusy()) SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
        else ResetSoftLabel();
        // Both are counted down before GrowEgg may set them, so a fresh value isn't shortened in
        // the same update, and the first firework is drawn with 10 - 10 = 0.
        shakeFrames_ = Math.Max(shakeFrames_ - 1, 0);
        levelUpFrames_ = Math.Max(levelUpFrames_ - 1, 0);
        if (phase_ == MODE_EGG_HATCH_GROW) GrowEgg();
        else ChooseChargeItems();
    }

    private void ChooseChargeItems()
    {
        scrollList_!.Update(true);
        // Starts from zero in each update, because the loop adds up item by item and the choice
        // may have changed since the last one.
        expectedEffects_ = new int[KEY_EGG_STATE_END];
        foreach ((int itemId, int amount) in chargeItems_) EggSystem.AddEffects(expectedEffects_, Data.itemData[itemId], amount);
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) apdat_.Push(CreateItemBox(ITEM_BOX_TAB_ITEM, ITEM_BOX_MODE_EGG_HATCH, egg_, intTable: chargeItems_));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2))
        {
            // Amounts count here, not kinds: two of one item and three of another use five of the
            // remaining charges.
            int sum = chargeItems_.Values.Sum();
            if (sum == 0) return;
            if (egg_.egg.remainingItemChargeNum < sum)
            {
                ShowToastAt(LT("投入数が最大を超えています"), GameView.ID_KEYCLICK, GameView.VALUE_KEY | KEY_BIT_USER2);
                return;
            }
            // If this food makes the egg hatch at once, though it could eat more, the player is asked first.
            if (sum < egg_.egg.remainingItemChargeNum && expectedEffects_[KEY_EGG_STATE_TIME] >= egg_.egg.remainingHatchTimeSeconds)
                apdat_.Push(MakeDialog(LT("Then it hatches at once and<br>eats no more. Feed it?"), LT("いいえ\tはい"), method: result =>
                {
                    if (result == Yes) StartFeeding();
                }));
            else StartFeeding();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_YOSOU)) apdat_.Push(CreateMonsterExpectation(egg_));
        else if (!apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) return;
        else if (chargeItems_.Count == 0) Pop();
        else
            apdat_.Push(MakeDialog(LT("アイテムの投入が完了していませんが<br>戻りますか"), LT("いいえ\tはい"), method: result =>
            {
                if (result == Yes) Pop();
            }));
    }

    /// <summary>
    /// GrowEgg ends this by setting phase_ back, and the loop in Give depends on that. It gets
    /// there because each call ages the flying items and takes at least 1 from each effect still
    /// flowing.
    /// </summary>
    public bool HasGift => phase_ == MODE_EGG_HATCH_GROW;

    /// <summary>Gives the egg at once all items that were chosen.</summary>
    public void Give()
    {
        while (HasGift) GrowEgg();
    }

    /// <summary>
    /// chargeItems_ is left as it is, since GrowEgg throws its entries one by one. The expected
    /// effects are cleared, as from here on the egg takes in the real ones.
    /// </summary>
    private void StartFeeding() =>
        (phase_, expectedEffects_, flowingEffects_) = (MODE_EGG_HATCH_GROW, new int[KEY_EGG_STATE_END], new int[KEY_EGG_STATE_END]);

    /// <summary>
    /// One step of the feeding. The egg takes in effects first, then items land, then the next may
    /// be thrown, and the end is checked last. The effects of an item that lands are therefore
    /// taken in from the next call on.
    /// </summary>
    private void GrowEgg()
    {
        EggComponent egg = egg_.egg;
        int level = egg.level;
        ProgressGrowEggParameter();
        if (egg.level != level)
        {
            levelUpFrames_ = LevelUpFrames;
            apdat_.PlaySe(LevelUpSe);
        }
        // The condition also moves each item on by one frame, so it must run just once per item
        // and call. FindAll returns a list of its own, which is why the loop may remove from
        // flyingItems_.
        foreach (FlyingItem landed in flyingItems_.FindAll(item => ++item.Frame > ItemFlight))
        {
            flyingItems_.Remove(landed);
            EggSystem.Feed(egg_, Towns.currentTown, Data.itemData[landed.ItemId], landed.Amount, flowingEffects_);
            apdat_.PlaySe(DoneSe);
            shakeFrames_ = ShakeFrames;
        }
        // An entry flies as a whole, whatever its amount. First takes the one that the list shows
        // in slot 0, so the chosen items leave from the left and the others move up.
        if (chargeItems_.Count > 0 && (flyingItems_.Count == 0 || flyingItems_[^1].Frame > ItemInterval))
        {
            (int itemId, int amount) = chargeItems_.First();
            flyingItems_.Add(new FlyingItem(itemId, amount));
            chargeItems_.Remove(itemId);
            apdat_.PlaySe(ThrowSe);
        }
        // Items in the air and effects still flowing count as well, so that EndFeeding comes only
        // after the egg has taken in everything.
        if (chargeItems_.Count > 0 || flyingItems_.Count > 0 || Array.Exists(flowingEffects_, rest => rest > 0)) return;
        Log.Info("[タマゴ] 生まれるモンスター (前) -> " + (egg.monsterData?.name ?? "(未定)"));
        EggSystem.EndFeeding(egg_);
        Log.Info("[タマゴ] 生まれるモンスター (後) -> " + (egg.monsterData?.name ?? "(未定)"));
        (phase_, expectedEffects_) = (MODE_EGG_HATCH_NORMAL, new int[KEY_EGG_STATE_END]);
    }

    /// <summary>In each update the egg takes in a share of the effects that its food still has.</summary>
    private void ProgressGrowEggParameter()
    {
        int divisor = 8;
        for (int i = 0; i < KEY_EGG_STATE_END; i++)
        {
            // Without this, an effect at 0 would be clamped up to a step of 1 and fall below zero.
            if (flowingEffects_[i] == 0) continue;
            // While the hatching time is being shortened, this effect and all that follow it in the list are taken in faster.
            if (i == KEY_EGG_STATE_TIME) divisor = 5;
            // With a divisor of 8, 1000 gives 125, cut to 50; 100 gives 12; 7 gives 0, raised to
            // 1, so that the rest runs out. The same step leaves the flow and reaches the egg, so
            // rounding loses nothing.
            int step = Math.Clamp(flowingEffects_[i] / divisor, 1, HighestFlow);
            flowingEffects_[i] -= step;
            EggSystem.Absorb(egg_, i, step);
        }
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        EggComponent egg = egg_.egg;
        bool isBusy = IsEggGrowBusy(), canCharge = !isBusy && egg.remainingHatchTimeSeconds >= 1 && egg.remainingItemChargeNum > 0;
        DrawWindow(g, "");
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("タマゴを育成"), 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        DrawPanelBox(g, 12, 27, 212, 142);
        Lib.FillBox2(g, 13, 80, 210, 20, hatchTimeBorder_, specFill_);
        g.PushFont(12);
        int rest = egg.remainingHatchTimeSeconds;
        // Seconds are shown only when less than a minute is left.
        string time = rest < 60 ? apdat_.FormatDateTime(rest, 1, drawKanji: true, appendZero: true, removeSec: false)
            : apdat_.FormatDateTime(rest, 0, drawKanji: true, appendZero: true, removeSec: true);
        g.DrawString2(LT("孵化 <0>", time), 160, 84, TopRight, Lib.BLACK);
        // The effect is held in seconds but shown in whole minutes, and as at least 1: 30 gives 1,
        // and 150 gives 2.
        if (!isBusy && expectedEffects_[KEY_EGG_STATE_TIME] > 0)
            DrawExpected(g, LT(" -<0>分", Math.Max(1, expectedEffects_[KEY_EGG_STATE_TIME] / 60)), 166, 84, TopLeft);
        g.DrawString2(LT("Lv"), 122, 32, TopLeft, Lib.BLACK);
        g.DrawString2(egg.level + "/" + egg.maxLevel, 218, 32, TopRight, Lib.BLACK);
        if (levelUpFrames_ > 0) DrawFireWorks(g, LevelUpFrames - levelUpFrames_, 218, 32);
        g.DrawString2(LT("投入残り"), 121, 46, TopLeft, Lib.BLACK);
        g.DrawString2((rest < 1 ? 0 : egg.remainingItemChargeNum).ToString(), 218, 46, TopRight, Lib.BLACK);
        g.PopFont();
        DrawGrowingEgg(g, egg);
        DrawEggExp(g, egg, isBusy);
        DrawEggHatchingParameter(g, 28, 102);
        DrawScrollList(g, 18, 169);
        DrawButton2(g, LT("アイテム投入"), 13, 189, Canvas.KEY_USER1, enabled: canCharge);
        DrawButton2(g, LT("決定"), 128, 189, Canvas.KEY_USER2, enabled: canCharge);
    }

    private void DrawExpected(Graphics g, string text, int x, int y, int anchor)
    {
        // The text's weight follows a sine that moves 8 degrees per count of loopCounter_: 254 at
        // count 11, cut to 0 from 23 to 45, then rising again. The two weights add up to 255.
        g.PushRenderMode(Graphics.OP_ADD, 255 - expecAlpha, expecAlpha);
        g.DrawString2(text, x, y, anchor, AppData.ColorBlue);
        g.PopRenderMode();
    }

    private void DrawGrowingEgg(Graphics g, EggComponent egg)
    {
        apdat_.resCom.DrawSeb(g, 13, 28, ResCom.PictureFrame);
        bool isShaking = shakeFrames_ >= 1;
        g.PushClip(13, 28, 106, 52);
        DrawEggMaterial(g, 66, 66, 0, egg.data, isShaking ? Random.Rand(3) - 1 : 0, isShaking ? Random.Rand(2) : 0, grass: true);
        foreach (FlyingItem item in flyingItems_)
        {
            int y = lumet.tarn.graph.Graph.Easing(0, 40, 10, item.Frame, -40) + 4;
            // Frames 0 to 10 show the icon, and 11 to 15 show fireworks as their frames 1 to 5.
            // The item is fed right after that, at 16.
            if (item.Frame <= ItemInterval) DrawItemIcon(g, 66, y, Data.itemData[item.ItemId], Centre);
            else DrawFireWorks(g, item.Frame - ItemInterval, 66, y);
        }
        g.PopClip();
        g.SetColor(Lib.WHITE);
        g.PushFont(12);
        g.DrawStringBold(LT("ﾗﾝｸ"), 97, 64, darkEdge_, TopRight);
        g.PopFont();
        g.PushFont(Latin() ? 10 : 9);
        g.DrawStringBold(egg.data.name, 16, 65, darkEdge_, TopLeft);
        g.PopFont();
        DrawMonsterStarRank(g, 96, 58, egg.rank);
    }

    private void DrawEggExp(Graphics g, EggComponent egg, bool isBusy)
    {
        // 100L makes the product a long, since an exp above 21474836 would overflow an int. 30 of
        // 120 gives 25, and an expMax of 0 gives an empty gauge instead of a division by zero.
        GaugeSystem.DrawGauge(g, 119, 61, ResGauge.Images.BarGain, egg.expMax == 0 ? 0 : (int)(egg.exp * 100L / egg.expMax));
        g.PushFont(12);
        DrawInk(g, egg.level < egg.maxLevel ? LT("EXP <0>", egg.exp) : LT("MAX"), 170, 63, Graphics.ANCHOR_CENTER);
        if (!isBusy && expectedEffects_[KEY_EGG_STATE_EXP] > 0) DrawExpected(g, LT(" +<0>", expectedEffects_[KEY_EGG_STATE_EXP]), 214, 64, TopRight);
        g.PopFont();
    }

    private void DrawEggHatchingParameter(Graphics g, int x, int y)
    {
        g.PushFont(10);
        for (int row = 0; row < hatchParamNames_.Length; row++)
        {
            int base_ = y + 5 + 16 * row, expected = expectedEffects_[KEY_EGG_STATE_ATK + row];
            // The egg must have each of the four parameters, as a null would fail at
            // parameter.rate.
            Parameter parameter = Param.Get(egg_, Param.Offensive + row)!;
            g.DrawString2(LT(hatchParamNames_[row]), x + 15, base_ - 2, TopLeft, paramText_);
            GaugeSystem.DrawGauge(g, x + 52, base_ - 3, ResGauge.Images.BarEgg, parameter.rate);
            DrawInk(g, parameter.value.ToString(), x + 98, base_ - 2, Graphics.ANCHOR_CENTER);
            if (parameter.rate > 99) apdat_.resCom.DrawSebEx(g, x + 138, base_ + (ZhCN() ? 3 : 4), ResCom.MaxBlink, frame: -1, anchor: RightMiddle);
            if (!IsEggGrowBusy() && expected > 0) DrawExpected(g, LT("+<0>", expected), x + 158, y + 2 + 16 * row, TopLeft);
        }
        g.PopFont();
    }

    private void EggHatching_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        // Each slot stands for one kind of item, in the dictionary's own order; slots past the
        // last kind are drawn empty.
        bool isHeld = index < chargeItems_.Count;
        g.PushOrigin(x, y, concat: true);
        apdat_.resCom2.DrawSeb(g, 0, 0, ResCom2.EggSlot, isHeld ? 1 : 0);
        if (isHeld)
        {
            (int itemId, int amount) = chargeItems_.ElementAt(index);
            DrawItemIcon(g, 1, 1, Data.itemData[itemId], TopLeft);
            apdat_.resCom.DrawNum(g, amount, 17, 17, ResCom.DigitsSmall, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        }
        g.PopOrigin();
    }
}
