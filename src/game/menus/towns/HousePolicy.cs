using game.gacha;

namespace form;

/// <summary>Which house is built on a plot for a resident.</summary>
[Menu(SubForm.TYPE_HOUSE_POLICY, IsQuiet = true)]
public sealed class HousePolicy(Entity resident, Entity plot) : SubForm
{
    private const int CellWidth = 70, CellHeight = 68, WallSeb = 6;

    private readonly Entity resident_ = resident;
    private readonly Entity plot_ = plot;
    private int[] houses_ = [];
    /// <summary>The only kind of house in which somebody with the resident's job can live; −1 if the player has a choice.</summary>
    private int onlyHouse_;

    /// <summary>This menu counts as a question, as its button pays for the house and builds it at once.</summary>
    public override bool IsAsking => true;

    protected override void OnInit()
    {
        JobData? job = resident_?.human.job;
        HouseData[] houses = [.. Data.houseData.Where(house => house is { isFound: true })];
        onlyHouse_ = job == null ? -1 : FindFixed(houses, job)?.id ?? -1;
        houses_ = [.. houses.OrderByDescending(Rate).Select(house => house.id)];
        ShowList(HousePolicy_DrawScrollListElement, houses_.Length, CellWidth, CellHeight, area: 2 * CellHeight, lines: 2, columns: 3).MarkFirst();

        // The houses for the resident's own trade come first, then plain homes.
        int Rate(HouseData house) => house.id == onlyHouse_ ? 4 : job == null || !house.CheckJob(job) ? 0 : house.jobGroup != -1 ? 3
            : house.category == HouseData.CATEGORY_PRIVATE_HOUSE ? 2 : 1;
    }

    private static HouseData? FindFixed(HouseData[] houses, JobData job) =>
        Array.Find(houses, house => house.Check(HouseData.FLAG_FIX_BUILD) && house.CheckJob(job));

    /// <summary>The only house that suits a job, if it costs nothing: then the player needn't be asked. Null if there's a choice or a price.</summary>
    public static HouseData? GetOnlyKind(JobData job)
    {
        HouseData[] houses = [.. Data.houseData.Where(house => house is { isFound: true } && house.CheckJob(job))];
        HouseData? only = FindFixed(houses, job) ?? (houses.Length == 1 ? houses[0] : null);
        return only is { Costs.Count: 0 } ? only : null;
    }

    private bool CanLiveIn(HouseData house) => (onlyHouse_ == -1 || onlyHouse_ == house.id) && house.CheckJob(resident_.human.job);

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (resident_ == null || (uint)select_ >= (uint)houses_.Length) return;
            HouseData house = Data.houseData[houses_[select_]];
            if (CanLiveIn(house)) apdat_.PayCost(_ => BuildHouse(house), [.. house.Costs]);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void BuildHouse(HouseData house)
    {
        LandPlaceSystem.BuildHouse(world_, plot_, resident_, house);
        apdat_.PopAllSubForms();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("住居の方針"), WINDOW_FLAG_CLOSE);
        DrawAssistFace(g, 10, 30);
        g.PushFont(10);
        TextLayout.Draw(g, (uint)select_ < (uint)houses_.Length ? Data.houseData[houses_[select_]].explain : LT("どのタイプの家にしましょう"),
            38, 27, 186, 21, Lib.BLACK, 0, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
        DrawPanelBox(g, 11, 48, 213, 140);
        DrawScrollList(g, 12, 50);
        DrawKeyButton(g, LT("決定"), 69, 190, Canvas.KEY_SELECT);
    }

    private void HousePolicy_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        HouseData house = Data.houseData[houses_[index]];
        bool suits = resident_ != null && house.CheckJob(resident_.human.job);
        apdat_.resCom2.DrawSeb(g, x + 2, y, ResCom2.HouseCell);
        g.PushFont(8);
        g.SetColor(Lib.WHITE);
        g.DrawText(house.name, x + 3, y + 59, 64, Centre);
        g.ClipRect(x + 2, y + 1, 66, 54);
        DrawRoom(g, house, x + 36, y + 43);
        g.PopClip();
        if (suits && house.Costs.Count > 0) DrawPointCost(g, x + 35, y + 26, [.. house.Costs], Centre);
        if (resident_ != null && !CanLiveIn(house)) Lib.FillAlpha(g, Lib.BLACK, x + 2, y, 66, CellHeight);
        if (!suits && GetHouseLimit(house) is { } limit)
        {
            g.SetColor(Lib.WHITE);
            DrawStringBold2(g, limit, x + 35, y + 26, Lib.BLACK, 1, Centre);
        }
        // Marks the house that the button below builds.
        if (index == select_) g.DrawRect2(x + 2, y, 66, CellHeight, Build.wantedFrame_);
        g.PopFont();
    }

    /// <summary>One cell of the house, as on the map: its floor, the walls, what stands in it, and the door.</summary>
    private void DrawRoom(Graphics g, HouseData house, int x, int y)
    {
        WallData wall = Data.mapChipData[house.floorId].wallData;
        DrawChip(g, Data.mapChipData[house.floorId], x, y, 0);
        foreach (int side in (ReadOnlySpan<int>)[0, 3]) apdat_.resWall.DrawSebImg(g, x, y, wall.seb, 0, wall.img, side);
        DrawChip(g, Data.mapChipData[house.studioId != -1 ? house.studioId : house.bedId], x, y, 0);
        apdat_.resWall.DrawSebImg(g, x, y, wall.seb, 0, wall.img, 1);
        apdat_.resWall.DrawSebImg(g, x - 24, y + 12, WallSeb, 1, house.img, 0);
    }

    /// <summary>Who may live in this kind of house. Null if everybody may.</summary>
    private static string? GetHouseLimit(HouseData house)
    {
        string? name = house.jobGroup != -1 ? Data.jobGroupData[house.jobGroup].name
            : house.jobCategory != -1 ? LT(JobData.CATEGORY_NAMES[house.jobCategory]) : null;
        if (name == null) return null;
        return house.jobRank == -1 ? LT("<0><br>限定", name) : LT("<0>級以上<br><1><br>限定", [GachaPrize.RANK_ALPHABETS[house.jobRank], name]);
    }
}
