using resource;

namespace ecs;

/// <summary>What the guide's steps are about. Their words and conditions stand in Tutorial.txt; what ends a step tells its kind.</summary>
internal sealed class GuideSteps : GuideEyes
{
    /// <summary>What the guide knows of one kind of step. Each part of it can be left out.</summary>
    private sealed class Kind
    {
        /// <summary>Finds what is to be built, from the number in the condition that ends the step.</summary>
        public Func<int, MapChipData?>? Chip { get; init; }
        /// <summary>Whom to call, when nobody here can do what the step asks for.</summary>
        public Func<JobData?>? Job { get; init; }
        /// <summary>
        /// The touch value of the sign on the map that the player has to touch. If the value's upper half tells the kind of sign, the lower half is 0 here.
        /// </summary>
        public int? Sign { get; init; }
        /// <summary>Where the sign is that is to be touched. Her words lead there.</summary>
        public Func<(int Xi, int Yi)?>? Place { get; init; }
        /// <summary>Whether the player can't do the step yet. The guide's advice then tells what to do first.</summary>
        public Func<bool>? IsBlocked { get; init; }
        /// <summary>To be said instead of the step's own words.</summary>
        public Func<string?>? News { get; init; }
        /// <summary>Tells how far the player is. It's given how much the step asks for.</summary>
        public Func<int, string>? Progress { get; init; }
        /// <summary>Whether the player can undo what the step before asked for. Once they have, she speaks of that step again.</summary>
        public bool GoesBack { get; init; }
        /// <summary>
        /// For players with a gamepad: the value of a button without a key of its own, to which the guide explains the way. 0 stands for the button of the
        /// step's menu.
        /// </summary>
        public int? PadButton { get; init; }
    }

    private readonly Dictionary<Script.Type, Kind> kinds_;

    public GuideSteps(World world) : base(world) => kinds_ = new()
    {
        [Script.Type.TownsNum] = new() { Chip = _ => MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL) },
        [Script.Type.LandsNum] = new() { Chip = _ => FindPlot() },
        [Script.Type.HomeownerNum] = new() { Sign = GameView.VALUE_LAND_GIVE, Place = () => FindPlotWith(Land.FLAG_GIVE), GoesBack = true },
        [Script.Type.HouseBuildNum] = new() { Sign = GameView.VALUE_LAND_PLACE_ENTRANCE, GoesBack = true },
        [Script.Type.Build] = new() { Chip = id => Data.mapChipData[id] },
        [Script.Type.DispatchCount] = new() { PadButton = 0 },
        [Script.Type.CloudRemovedNum] = new() { Progress = GetFogProgress },
        [Script.Type.Rank] = new()
        {
            Sign = ButtonIds.RankTownUp << 16,
            Place = () => GetFullTowns() is [var town, ..] ? GetHallCell(town) : null,
            IsBlocked = () => GetFullTowns() is { Length: > 0 } full
                && !Array.Exists(full, town => LacksNothing(town) || town.town.townhall.facility.isUpgrading),
            News = GetGrowingHallText,
        },
        [Script.Type.ResearchCount] = new()
        {
            Chip = _ => HasBuilt(MapChipData.CATEGORY_LAB) ? null : MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_LAB),
            Job = FindThinker,
            Place = () => FindIdleThinker() != null ? FindBuilding(MapChipData.CATEGORY_LAB) is { } shed ? GetCell(shed) : null
                : HasBuilt(MapChipData.CATEGORY_LAB) && FindThinker() != null && FindRoomyTown() is { } town ? GetHallCell(town) : null,
            IsBlocked = () => !People.Any(CanStudy) && (FindThinker() == null || FindRoomyTown() == null),
            News = GetStudyNews,
        },
        [Script.Type.Item] = new() { PadButton = GachaSystem.ButtonValue },
        [Script.Type.TotalVisitorNum] = new() { Chip = _ => MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_SIGNBOARD) },
        [Script.Type.DungeonSortieCount] = new() { Sign = ButtonIds.Conquest, Place = FindCave },
        [Script.Type.BossBattleSortieCount] = new() { Sign = ButtonIds.Boss, Place = () => FindLandlord() is { } boss ? GetCell(boss) : null },
    };

    private static readonly Kind None = new();

    private Kind Get(TutorialData step) =>
        step.endTermScript is [[var type, ..], ..] && kinds_.TryGetValue((Script.Type)type, out Kind? kind) ? kind : None;

    public MapChipData? GetChip(TutorialData step) => step.endTermScript is [[_, var id, ..], ..] ? Get(step).Chip?.Invoke(id) : null;

    /// <summary>
    /// The menu that the player has to open next: that for building while the step needs a building, none while it needs a newcomer or a place on the map,
    /// else the step's own.
    /// </summary>
    public int? GetMenu(TutorialData step) => step.targetType != TutorialData.TARGET_TYPE_MENU ? null
        : GetChip(step) != null ? MenuSystem.BuildNumber : GetJob(step) != null || FindPlace(step) != null ? null : step.targetValue;

    public JobData? GetJob(TutorialData step) => Get(step).Job?.Invoke();

    public int? GetSign(TutorialData step) => Get(step).Sign;

    public (int Xi, int Yi)? FindPlace(TutorialData step) => Get(step).Place?.Invoke();

    public bool IsBlocked(TutorialData step) => Get(step).IsBlocked?.Invoke() == true;

    public string? GetNews(TutorialData step) => Get(step).News?.Invoke();

    public string GetProgress(TutorialData step) =>
        step.endTermScript is [[_, > 1 and var goal, ..], ..] && Get(step).Progress is { } tell ? " " + tell(goal) : "";

    public int? GetPadButton(TutorialData step) => Get(step).PadButton;

    /// <summary>The step of which the guide speaks: the given one, or an earlier one that the player has undone.</summary>
    public TutorialData GetSpoken(TutorialData step)
    {
        if (!Get(step).GoesBack) return step;
        while (step.id > 0 && !apdat_.CheckTerm(step.startTermScript, allowNoTerm: true)) step = Data.tutorialData[step.id - 1];
        return step;
    }

    /// <summary>Whether the step ends when a house is finished.</summary>
    public static bool IsWork(TutorialData step) => step.endTermScript is [[(int)Script.Type.HouseBuildNum, ..], ..];

    /// <summary>Whether what the step asks for is placed, and waits for its builders.</summary>
    public bool IsBeingBuilt(TutorialData? step, MapChipData? chip)
    {
        bool isDoor = step != null && IsWork(step);
        foreach (ConstructionComponent site in world_.GetSubSet(ComponentType.Construction).Components<ConstructionComponent>())
            if (isDoor ? BaseWallSystem.IsEntrance(Data.mapChipData[site.mapChipDataId]) : site.mapChipDataId == chip?.id) return true;
        return false;
    }

    /// <summary>The first kind of plot that is still in stock. If all are used up, the first kind that the player knows.</summary>
    public static MapChipData? FindPlot()
    {
        MapChipData[] plots = Array.FindAll(
            Data.mapChipData, chip => chip is { isFound: true, type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND });
        return Array.Find(plots, plot => plot.facilityData.hasStock) ?? plots.FirstOrDefault();
    }

    private JobData? FindThinker() => People.Any(CanStudy) ? null : Array.Find(Data.jobData, job => job is { isFound: true, recruitChancesNum: > 0 }
        && Array.Exists(job.skills, id => id >= 0 && Data.skillData[id].type == SkillData.TYPE_RESEARCH));

    /// <summary>While nobody has a place to study, nothing can be studied. This finds somebody who could work in a Thinking Shed.</summary>
    private Entity? FindIdleThinker() => world_.GetSystem<ResearchSystem>().GetResearchers(inRunning: true).Count > 0 ? null : People.FirstOrDefault(CanStudy);

    private string? GetStudyNews()
    {
        ResearchSystem studies = world_.GetSystem<ResearchSystem>();
        if (FindIdleThinker() is { } thinker && FindBuilding(MapChipData.CATEGORY_LAB) != null)
            return Language.LT("<0> needs a place:<br>a finished Thinking Shed. Touch<br>it and choose who works there.", thinker.human.name);
        if (studies.GetRunningResearchCount() > 0) return Language.LT("The study is under way.<br>Look around until it's done.");
        return studies.researches.FirstOrDefault(study => ResearchSystem.FindLacks(study).Any()) is { } waiting
            ? waiting.data.name + ":<br>" + Language.LT("<0>が不足しています", ListMaterials(ResearchSystem.FindLacks(waiting))) : null;
    }

    private static string GetFogProgress(int goal) =>
        Language.LT("(<0> of <1>)", Math.Min(apdat_.save.ints![AppData.SAVEI_CLOUD_REMOVED_NUM], goal) + "\t" + goal);

    private (int, int)? FindCave() => world_.GetSystem<EnemyBaseSystem>().EnumerateDungeons(includePelzo: false)
        .FirstOrDefault(e => e is { isDestroyed: false, mapChip.data.category: MapChipData.CATEGORY_DUNGEON }) is { } cave ? GetCell(cave) : null;
}
