/*
 * Feeds pieces of gear to one growing piece and opens the locks that stop its growth. OnTouch
 * chooses a material, and EquipGrowThrowEquip takes it from the stock and throws it. Grow turns
 * flights into fillings, and FillEquip pays each filling out as experience over several frames.
 * OnUpdate and OnDraw both go by IsBaseStopped, so the view of the lock only appears when
 * IsFeeding has ended. Flights, fillings and the held material are handled by FeedingMenu's
 * methods.
 */
namespace form;

/// <summary>
/// The smithy makes a piece of gear stronger out of others. At certain levels it has to be unlocked, with pieces of another kind or with glints.
/// </summary>
[Menu(SubForm.TYPE_EQUIP_GROW, Window = AppData.WINDOW_NONE, IsQuiet = true)]
public sealed class EquipGrow(int equipId = 0) : FeedingMenu
{
    private const int FillFrames = 15, LastFillFrames = 30, AskFromRank = 5;

    /// <summary>The piece that grows.</summary>
    private readonly int baseEquipId_ = equipId;

    private EquipData Base => Data.equipData[baseEquipId_];

    /// <summary>The piece waits to be unlocked, or has reached its highest level.</summary>
    private bool IsBaseStopped => Base.IsGrowLock && !IsFeeding;

    /// <summary>
    /// False sorts before true, so the growing piece itself goes to the very end. Pieces out of
    /// stock are listed too, after those in stock. The order is set here and not renewed as the
    /// stock falls, so the rows keep their places while the player feeds.
    /// </summary>
    protected override void OnInit() => materials_ =
    [
        .. Data.equipData.Where(equip => equip is { isFound: true, type: not EquipData.TYPE_TOOL } && !equip.Check(EquipData.FLAG_EMPTY))
        .OrderBy(equip => equip.id == baseEquipId_)
            .ThenByDescending(equip => equip.stock > 0).ThenBy(equip => equip.isThrowingLocked).ThenBy(GetGroupKey).ThenByDescending(equip => equip.rank)
            .ThenByDescending(equip => equip.level).ThenByDescending(equip => equip.stock).Select(equip => new GrowItems_t(GROW_TYPE_EQUIP, equip.id)),
    ];

    /// <summary>Weapons first, then the other kinds.</summary>
    internal static int GetGroupKey(EquipData equip) => equip.category == EquipData.CATEGORY_WEAPON ? 0 : equip.type + 100 * equip.category;

    protected override void OnUpdate()
    {
        // A piece that has reached its lock while IsFeeding holds still takes the other branch, so
        // what was already thrown is worked off first.
        if (IsBaseStopped) UpdateLock();
        else
        {
            UpdateMaterials();
            Grow();
            Advance(levelUps_, LastFillFrames);
        }
        if (IsLeft()) Pop();
    }

    protected override void Grow()
    {
        UpdateFlights(flight =>
        {
            // Capped at what is missing to the next lock: if a flight is worth 500 and 120 are
            // missing, 120 are queued and the rest isn't carried over.
            int exp = Math.Min(CalcEquipExp(Base, Data.equipData[flight.Material.id], flight.Count), Base.GetNextLockRestExp());
            fillings_.Enqueue(new Filling(ParamId: -1, exp, flight.Material, flight.Count, 0));
        });
        // Comes after the flights, so that a filling queued in this update can be worked on at
        // once.
        UpdateFillings(FillEquip);
    }

    private void FillEquip(Filling filling)
    {
        // What should remain after this frame. Only the drop since the last frame is paid out: if
        // Left goes from 100 to 70, the piece gets 30. The portions thus add up to the total
        // whatever the curve of the easing.
        int left = Graph.Easing(filling.Total, 0, FillFrames, filling.Frame, 80);
        bool isLevelUp = Base.AddExpAndLevelup(filling.Left - left);
        filling.Left = left;
        if (isLevelUp)
        {
            apdat_.PlaySe(LevelUpSe);
            // A count that starts at 0 for each level-up. OnUpdate moves it on through Advance,
            // with LastFillFrames as its limit.
            levelUps_.Add(0);
        }
        // A filling with others behind it makes way after FillFrames, while the last one stays for
        // LastFillFrames. Dequeue removes the front of the queue, so the filling handed in has to
        // be that one.
        if (++filling.Frame > (fillings_.Count == 1 ? LastFillFrames : FillFrames)) fillings_.Dequeue();
    }

    private void UpdateLock()
    {
        // A hold may have begun before the lock was reached, and no material can be thrown in this
        // view.
        EndHold();
        ResetSoftLabel();
        // At the highest level there is nothing to unlock, so neither key is read.
        if (Base.IsMaxLevel) return;
        if (canvas_.CheckKeyRepeat(Canvas.KEY_USER4))
        {
            int cost = Base.GetOpenEquipCost();
            // Without a matching kind of gear, or with too few pieces, the key does nothing. The
            // coins remain as the other way.
            if (Base.equipDataForUnlock is not { } other || other.stock < cost) return;
            apdat_.Push(MakeDialog(LT("<0>を<1>個<br>消費してロックを解除します<br>所持数<2>個になります", [other.name, cost, other.stock - cost]), ButtonHaiIIe, method: result =>
            {
                // Nothing is taken from the stock here: the question only works out what would be
                // left, and the rest is up to OpenLockWithPieces.
                if (result == Yes) Base.OpenLockWithPieces();
            }));
        }
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_USER5))
        {
            int cost = Base.GetOpenCoinCost();
            AskToPay(LT("<0>を<1>個<br>消費してロックを解除します", [AppData.MEDAL_NAME, cost]), cost, Base.OpenLock);
        }
    }

    /// <summary>What is melted down is gone: a second click only counts after a moment to think.</summary>
    protected override int ClickPause => PressJudge.ReadingUpdates;

    protected override bool OnTouch(TouchEvent e)
    {
        // A touch that switches a piece's own lock ends here, so it doesn't also pick that piece
        // as material.
        if (SwitchLocking(e)) return true;
        // On a locked piece only new presses are turned away. Other touch events still pass, so a
        // hold that began earlier can come to its end.
        if (!Base.IsGrowLock || e.type != TouchEvent.TYPE_DOWN)
            OnTouchMaterial(e, material => material.id != baseEquipId_, (material, count, x, y) =>
            {
                // What was thrown before may have brought the piece to its lock in the meantime.
                if (Base.IsGrowLock) return;
                // Rank 4 is thrown at once, rank 5 and above only after a question.
                if (Data.equipData[material.id].rank < AskFromRank) EquipGrowThrowEquip(x, y, material.id, count);
                else
                    apdat_.Push(MakeDialog(LT("ランクの高い装備です<br>消費しますか?"), ButtonHaiIIe, method: result =>
                    {
                        if (result == Yes) EquipGrowThrowEquip(x, y, material.id, count);
                    }));
            });
        return true;
    }

    private void EquipGrowThrowEquip(int touchX, int touchY, int equipId, int num)
    {
        // The stock falls at the throw and not at the landing, so pieces in flight can't be thrown
        // a second time.
        Data.equipData[equipId].SubStock(num);
        Throw(new GrowItems_t(GROW_TYPE_EQUIP, equipId), num, touchX, touchY);
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        EquipData equip = Base;
        DrawWindow(g, equip.name);
        apdat_.resCom.DrawSeb(g, 2, 27, ResCom.SmithStage);
        DrawSteps(g, !equip.IsGrowLock);
        DrawEquipIcon(g, 96, 64, equip, TopLeft);
        // Three cases: the gauge while the piece can grow or is still being fed, a padlock when it
        // waits to be unlocked, and neither at the highest level.
        if (!IsBaseStopped)
        {
            GaugeSystem.DrawGauge(g, 80, 34, ResGauge.Images.BarExperience, Lib.GetRatio(equip.exp, (long)equip.maxExp));
            apdat_.resGame.DrawSebEx(g, 78, 34, ResGame.ExpWord, frame: -1, anchor: TopRight);
            DrawDigits(g, equip.exp, 105, 35, ResCom.DigitsSmall, Graphics.ANCHOR_CENTER);
        }
        else if (!equip.IsMaxLevel)
        {
            apdat_.resCom.DrawSebEx(g, 96, 64, ResCom.Padlock, frame: -1, anchor: Centre);
            g.PushFont(Jp() ? 8 : 10);
            g.SetColor(AppData.ColorYellow);
            g.DrawStringBold(LT("ロック"), 96, 68, Lib.BLACK, Centre);
            g.PopFont();
        }
        DrawEquipValues(g, equip);
        Lib.FillBox2(g, 5, 96, 226, 102, cardFrame_, captionBox_);
        if (IsBaseStopped) _LockDraw(g);
        else _GrowDraw(g);
        if (!IsFeeding) DrawEquipGrowSubMenu(g);
    }

    private void DrawEquipGrowSubMenu(Graphics g)
    {
        PushColumn(g);
        DrawLockButton(g);
        g.PopOrigin();
    }

    /// <summary>Draws the level of a piece and the values that it gives, below one another, four to a column.</summary>
    private void DrawEquipValues(Graphics g, EquipData equip)
    {
        int[] paramIds = EquipData.CATEGORY_PARAM_IDS[equip.category];
        g.PushFont(8);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("属性"), 96, 85, Lib.BLACK, TopRight);
        DrawAttributeIcon(g, 100, 81, equip.attribute, Graphics.ANCHOR_LEFT);
        g.SetColor(AppData.ColorYellow);
        g.DrawStringBold(LT("Lv.<0>/<1>", [equip.level, equip.maxLevel]), 165, 37, Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.SetColor(Lib.WHITE);
        for (int i = 1; i <= paramIds.Length; i++)
        {
            // i starts at 1 because the level takes the first place of the first column. i = 3
            // stands at x 143, y 80, and i = 4 opens the next column at x 187, y 35.
            int x = 143 + 44 * (i / 4), y = 35 + 15 * (i % 4);
            DrawParameterIcon(g, x, y, paramIds[i - 1]);
            g.DrawStringBold(equip.GetParamValue(paramIds[i - 1], equip.level).ToString(), x + 40, y + 2, Lib.BLACK, TopRight);
        }
        g.PopFont();
    }

    private void _GrowDraw(Graphics g)
    {
        DrawLandings(g, 104, 70);
        DrawLevelUps(g, 104, 87, 73);
        DrawMaterials(g, 109, 70, DrawEquipGrowEquipBox, (_, x, y) =>
        {
            // The mark for a good match only shows while a material of the growing piece's own
            // attribute is held.
            if (Held is not { } held || Data.equipData[held.id].attribute != Base.attribute) return;
            g.PushFont(8);
            g.SetColor(AppData.ColorYellow);
            g.DrawStringBold(LT("相性◎"), x, y - 18, Lib.BLACK, Centre);
            g.PopFont();
        });
        DrawFeedingHint(g, "装備品にスワイプしましょう");
    }

    private void _LockDraw(Graphics g)
    {
        int centre = winW_ / 2;
        g.SetColor(Lib.WHITE);
        if (Base.IsMaxLevel)
        {
            DrawStringBold2(g, LT("この装備品は既に限界まで<br>鍛えられています。"), centre, 140, AppData.ColorRed, 2, Centre);
            return;
        }
        DrawUnlockButton(g, 114, KEY_BIT_USER4);
        DrawUnlockButton(g, 154, KEY_BIT_USER5);
        if (Base.equipDataForUnlock is { } other)
        {
            int cost = Base.GetOpenEquipCost();
            g.DrawStringBold(other.name, 70, 122, Lib.BLACK, Centre);
            // The text changes between the price and the number owned. Only the number owned turns
            // red when it is too small, and white has to be set again for the coin line below.
            if (!Blinks && other.stock < cost) g.SetColor(AppData.ColorRed);
            g.DrawStringBold(Blinks ? LT("<0>個で解除", cost) : LT("所持数") + " : " + LT("<0>個", other.stock), 170, 122, Lib.BLACK, Centre);
            g.SetColor(Lib.WHITE);
        }
        g.DrawStringBold(LT("<pic=money> <0> ロック解除", Base.GetOpenCoinCost()), 120, 162, Lib.BLACK, Centre);
        g.DrawString2(LT("ロックの解除方法を選んでください"), centre, 200, Graphics.ANCHOR_CENTER, Lib.BLACK);
    }

    private void DrawUnlockButton(Graphics g, int y, int key) =>
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 20, y, ResCom.UnlockButton, 0, key, TopLeft);

    private void DrawEquipGrowEquipBox(Graphics g, int index, int x, int y)
    {
        GrowItems_t material = materials_[index];
        EquipData equip = Data.equipData[material.id];
        Lib.FillBox2(g, x, y, 40, 44, materialBorder_, materialFill_);
        DrawAttributeIconTile(g, x + 1, y + 1, equip.attribute, TopLeft);
        DrawMaterial(g, material, x + 22, y + 19);
        DrawDigits(g, LT("x<0>", equip.stock), x + 38, y + 2, ResCom.DigitsSmall);
        g.PushFont(6);
        // While the piece's name is shown, it needs the place of the level.
        if (Jp() || !Blinks) g.DrawString2(LT("Lv<0>", equip.level), x + 1, y + 31, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_BOTTOM, Lib.BLACK);
        g.PopFont();
        if (Blinks) DrawMaterialName(g, equip.name, x, y);
        else
        {
            g.FillRect(x, y + 34, 40, 10, rowFill_);
            apdat_.resGame.DrawSeb(g, x, y + 34, ResGame.ExpWord);
            // Shows what a single piece would give. Max keeps a negative result from being drawn
            // behind the plus sign.
            DrawDigits(g, "+" + Math.Max(CalcEquipExp(Base, equip, 1), 0), x + 39, y + 35, ResCom.DigitsSmall);
        }
        // The growing piece stands in the list as well, but OnTouch refuses it as material, so it
        // is marked like one that is out of stock.
        DrawMaterialMarks(g, material, x, y, equip.stock > 0 && equip != Base);
    }

    // Offered, but not used by this game.

    public bool IsEquipGrowBusy() => IsFeeding;
}
