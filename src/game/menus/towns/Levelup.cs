namespace form;

/// <summary>A building has reached its next level.</summary>
[Menu(SubForm.TYPE_FACILITY_LEVELUP)]
public sealed class Levelup(Entity facility, bool wasLocked) : SubForm, INews
{
    private const int DropFrame = 25, ResultFrame = 55, AutoScrollFrame = 76, ResultLineHeight = 14, ResultLines = 3;

    private static readonly int resultInner_ = Graphics.GetColorOfRGB(186, 140, 86), flowLight_ = Graphics.GetColorOfRGB(255, 255, 192);

    /// <summary>Where people of the town stand and cheer, with their ruler.</summary>
    private static readonly (int X, int Y)[] celebrators_ = [(58, 156), (34, 150), (220, 149), (14, 158), (172, 160), (80, 161)];

    private readonly Entity facility_ = facility;
    private readonly bool wasLocked_ = wasLocked;
    /// <summary>The town halls that have reached the next rank together with this one.</summary>
    private readonly List<Entity> others_ = [];
    private List<Entity> people_ = [];
    private Entity? king_;
    private string[] lines_ = [];

    /// <summary>It's the rank of a whole town that has risen.</summary>
    private bool isTownhallUp_;
    /// <summary>Only a great rank has a scene: the others are told in a line.</summary>
    private readonly bool isGreat_ = IsTownhall(facility) && TownSystem.IsGreatRank(GetRank(facility) + 1);

    private static int GetRank(Entity hall) => Param.GetValue(hall.facility.belongTown, Param.Rank);

    /// <summary>
    /// Lets the scene also tell of another town hall that has reached its next rank. False when the scene is about something else, or has begun.
    /// </summary>
    internal bool Join(Entity hall)
    {
        if (frame_ > 0 || facility_.isDestroyed || !isGreat_) return false;
        others_.Add(hall);
        return true;
    }

    // A line of news

    public bool IsNews => !facility_.isDestroyed && !isGreat_;

    public string Line => IsTownhall(facility_) ? LT("<0> has rank <1>", [facility_.facility.belongTown?.town.shownName ?? "", GetRank(facility_)])
        : wasLocked_ ? LT("<0>が使えるようになった!!", facility_.mapChip.data.name)
        : facility_.mapChip.data.name + " " + LT("Lv.<0>", facility_.facility.data.level);

    public void DrawIcon(Graphics g, int x, int y) => DrawMapChipIcon(g, x, y, facility_.mapChip.data, Centre, 100);

    // The screen

    protected override void OnInit()
    {
        Entity facility = facility_;
        isTownhallUp_ = IsTownhall(facility);
        if (isTownhallUp_) king_ = RealmSystem.GetKing(world_);
        if (isTownhallUp_ && GetTownOf(facility) is { } town)
            people_ = [.. TownSystem.GetResidents(world_, town, inFrined: false).Where(e => e != king_ && e.hasEquip).Take(celebrators_.Length)];
        lines_ = others_.Count > 0 ? [.. others_.Prepend(facility).Select(DescribeRank)]
            : wasLocked_ ? [LT("<0>が使えるようになった!!", facility.mapChip.data.name)]
            : [.. isTownhallUp_ ? Describe(facility, facility.facility.level, facility.facility.limitLevel)
            : Describe(facility, facility.facility.data.level, 0)];
        if (lines_.Length == 1) lines_ = ["", lines_[0]];
        scrollList_ = new ScrollList(1, ResultLines, lines_.Length, lines_.Length, ResultLineHeight, 0, GameView.VALUE_SELECT, 0, drawsScrollBar: true)
            .SetElementSize(211, ResultLineHeight);
        ScrollListElementRender = DrawReslutText;
        InitPaperStorm(new Rect(3, 47, 230, 116));
    }

    private string DescribeRank(Entity hall) =>
        LT("<0>: <1> → <2>", [GetTownOf(hall)?.town.shownName ?? "", hall.facility.level - 1, hall.facility.level]);

    /// <summary>What a level brings that the one below it didn't have.</summary>
    internal static IEnumerable<string> Describe(Entity facility, int level, int limit)
    {
        FacilityData row = facility.facility.data;
        foreach ((string label, int first, int last) in GetYield(facility.mapChip.data.category, row))
        {
            int before = FacilityData.EasingByLevel(first, last, level - 1), now = FacilityData.EasingByLevel(first, last, level);
            if (now != before) yield return LT("<0>: <1> → <2>", [LT(label), before, now]);
        }
        int hp = row.GetMaxHp(level, limit), rise = hp - row.GetMaxHp(level - 1, limit);
        if (rise > 0)
        {
            yield return LT("<0>: <1> → <2>", [LT(FacilityData.HP_TYPE_NAMES[row.hpType]), hp - rise + row.extraHp, hp + row.extraHp]);
        }
        if (row.GetAvailableBonusParams(level - 1, limit).Any(bonus => row.GetBonusParamExp(bonus.ParamId, level, limit) > bonus.Value))
            yield return LT("～利用時の効果が高まった～");
        string? more = facility.mapChip.data.category switch
        {
            MapChipData.CATEGORY_TOWN_HALL => "ｴﾅｼﾞｰの発掘量が増えた",
            MapChipData.CATEGORY_GATE => "～船からのお客さんが増えそうだ～",
            MapChipData.CATEGORY_STUDIO => "工房の作成内容が向上した",
            _ => null,
        };
        if (more != null) yield return LT(more);
    }

    /// <summary>What a building brings, with its figures at the first and the last level.</summary>
    private static (string Label, int First, int Last)[] GetYield(int category, FacilityData row) => category switch
    {
        MapChipData.CATEGORY_MINE =>
        [
            ("採掘量", row.minWorkEffect, row.maxWorkEffect), ("埋蔵量", row.minProductCapacity, row.maxProductCapacity),
            ("Seconds to refill", row.minProductTimeSeconds, row.maxProductTimeSeconds),
        ],
        MapChipData.CATEGORY_STAMINA_PUMP => [("Pep in the pump", row.minProductCapacity, row.maxProductCapacity)],
        MapChipData.CATEGORY_ENEMY_GENERATOR => [("Dozers per biscuit", row.minProductCapacity, row.maxProductCapacity)],
        _ => [],
    };

    protected override void OnUpdate()
    {
        if (++frame_ > DropFrame) UpdatePaperStorm(true);
        if (frame_ == DropFrame) apdat_.PlaySe(LevelUpSe);
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) SaveAndPop();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The first press shows all results at once, the next one closes the window.
            if (frame_ > ResultFrame) SaveAndPop();
            else frame_ = ResultFrame;
        }
        else if (scrollList_!.IsFirstTouched || frame_ < AutoScrollFrame) scrollList_.Update(true);
        else scrollList_.AutoScrollUpdate(1);
    }

    protected override void OnDraw(Graphics g)
    {
        AddScreenTouch(g);
        Entity facility = facility_;
        MapChipData chip = facility.mapChip.data;
        DrawWindow(g, "", WINDOW_FLAG_CLOSE);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(others_.Count > 0 ? LT("ランクアップ") : isTownhallUp_ && GetTownOf(facility) is { } town ? town.town.shownName : LT("レベルアップ"), 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        apdat_.resEvent.DrawSeb(g, 2, 46, isTownhallUp_ ? ResEvent.StripTownHall : ResEvent.StripNormal);
        DrawStage(g, chip);
        if (frame_ > DropFrame) DrawPaperStorm(g, origin: true);
        DrawCaption(g);
        DrawResults(g);
        g.PushFont(12);
        g.SetColor(Lib.BLACK);
        if (isTownhallUp_) g.DrawString(others_.Count > 0 ? chip.name : LT("<0>ランク", GetRank(facility)), winW_ / 2, 30, Graphics.ANCHOR_CENTER);
        else DrawFacilityNameAndLevel(g, winW_ / 2, 30, facility, Graphics.ANCHOR_CENTER);
        g.PopFont();
        if (!isTownhallUp_ && facility.facility.isReachedLimitLevel && apdat_.resCom.GetImage(ResCom.Images.LimitWord) is { } limit)
            g.DrawScaledImage(limit, 187, 28, 32, 16, 0, 0, 64, sheight: 32);
    }

    /// <summary>The building fades in. If it's a town hall, the one who wears the crown and some residents stand before it and cheer.</summary>
    private void DrawStage(Graphics g, MapChipData chip)
    {
        if (frame_ < DropFrame) Lib.FillAlpha(g, Lib.BLACK, 2, 46, 232, 118, 192);
        int alpha = Graph.Easing(0, 255, DropFrame, frame_, 100);
        g.PushClip(3, 47, 230, 116);
        if (alpha < 255) g.PushRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        DrawBuilding(g, facility_, 120, 148, dir: chip.type == MapChipData.TYPE_FURNITURE ? Direction.LEFT : Direction.UP);
        if (alpha < 255) g.PopRenderMode();
        int pose = frame_ > DropFrame ? ResChara.Celebrate : ResChara.Wait;
        if (isTownhallUp_) DrawHuman(g, king_, 196, 156, 0, pose, Direction.DOWN, loopCounter_);
        for (int i = 0; isTownhallUp_ && i < people_.Count; i++)
            DrawHuman(g, people_[i], celebrators_[i].X, celebrators_[i].Y, 0, pose, i % 2 == 0 ? Direction.RIGHT : Direction.DOWN, loopCounter_ + 5 * i);
        g.PopClip();
    }

    private void DrawResults(Graphics g)
    {
        Lib.FillBox3(g, 4, 164, 228, 50, remarkOuter_, resultInner_, remarkFill_);
        // A list keeps presses from closing the window. So the lines are only drawn as a list when they need scrolling.
        if (frame_ > ResultFrame && lines_.Length > ResultLines) DrawScrollList(g, 10, 167);
        else if (frame_ > ResultFrame)
            for (int i = 0; i < lines_.Length; i++) DrawReslutText(g, i, 10, 167 + ResultLineHeight * i);
    }

    private void DrawCaption(Graphics g)
    {
        string caption = LT(isTownhallUp_ ? "ランクアップ完了!" : "レベルアップ完了!");
        int y = (isTownhallUp_ ? 74 : 66) + Graph.Easing(-70, 0, 30, frame_ - DropFrame, 100);
        g.PushClip(2, 47, 232, 117);
        g.PushFont(16);
        // The flag of a town hall reaches the upper edge of the picture, so the caption is drawn to the left of the hall.
        int x = isTownhallUp_ ? Math.Max(38, 5 + (int)g.StringWidth(caption) / 2) : 120;
        DrawFlowString(g, caption, x, y, Math.Max(frame_ - ResultFrame, 0), flowLight_, Lib.BLACK);
        g.PopFont();
        DrawFireWorks(g, frame_ - ResultFrame, 120, y);
        DrawFireWorks(g, frame_ - ResultFrame - 3, 80, y + 20);
        DrawFireWorks(g, frame_ - ResultFrame - 6, 160, y + 20);
        g.PopClip();
    }

    private void DrawReslutText(Graphics g, int index, int x, int y)
    {
        g.PushFont(10);
        g.DrawString2(lines_[index], x + 105, y + 8, Centre, Lib.BLACK);
        g.PopFont();
    }
}
