using model.research;

namespace ecs;

/// <summary>
/// The realm's research: each subject is found, gets a researcher and resources, and then takes its time in his laboratory at home.
/// </summary>
[NotSerialized]
public sealed class ResearchSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    private readonly Dictionary<int, Research> researchTable_ = [];
    private readonly List<Research> runningResearches_ = [];
    private readonly List<Research> rebirthResearches_ = [];
    private readonly List<Research> unfoundResearches_ = [];

    public IReadOnlyCollection<Research> researches => researchTable_.Values;

    public void Init(World world)
    {
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDied);
        foreach (ResearchData? data in Data.researchData)
            if (data != null && !researchTable_.ContainsKey(data.id))
                researchTable_[data.id] = new Research { dataId = data.id, points = new int[2] };
        runningResearches_.AddRange(researches.Where(research => research.state == Research.State.Running));
        rebirthResearches_.AddRange(researches.Where(research => research.state == Research.State.Rebirth));
        unfoundResearches_.AddRange(researches.Where(research => research.data.isUnfound));
    }

    public override void OnEnabled() => world_.AddEventHandler<int, int>(EventType.ChangeHour, OnChangeHour);

    public override void OnDisabled() => world_.RemoveEventHandler<int, int>(EventType.ChangeHour, OnChangeHour);

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        unfoundResearches_.RemoveAll(research => research.data.isFound);
        for (int i = rebirthResearches_.Count - 1; i >= 0; i--)
        {
            Research research = rebirthResearches_[i];
            if (research.rebirthTimeMs < 1) RebirthComplate(research);
            if (research.state != Research.State.Rebirth) rebirthResearches_.RemoveAt(i);
        }
        foreach (Research research in runningResearches_.ToArray())
        {
            if (!CanGoOn(research)) CancelResearch(research);
            else if (research.remainingTimeMs < 1) CompleteResearch(research);
        }
    }

    public void AttachResearcher(Research? research, Entity researcher)
    {
        if (research == null) return;
        if (SearchHumanResearch(researcher) is { } other && other != research) PutAside(other);
        research.researcherId = researcher.id;
        research.townId = researcher.resident.town?.town.id ?? Research.NON_TOWN_ID;
        research.state = research.ArePointsFull() ? Research.State.Startable : Research.State.PreparingPoints;
    }

    /// <summary>Whether somebody only waits for what their study still lacks: they can begin another one.</summary>
    public bool IsWaiting(Entity researcher) => SearchHumanResearch(researcher)?.state == Research.State.PreparingPoints;

    /// <summary>Nobody works at this study any more. What was put in stays in it.</summary>
    private static void PutAside(Research research)
    {
        if (research.state is Research.State.PreparingPoints or Research.State.Startable) Release(research);
    }

    /// <summary>The residents who know how to study and have a place for it.</summary>
    /// <param name="inRunning">Whether those who already work at a study are among them.</param>
    public List<Entity> GetResearchers(bool inRunning) => [.. RealmSystem.GetResidents(world_, includeFriend: false).Where(e =>
        e.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH) && (inRunning || !IsAttached(e)) && (HasLab(e) || SearchAvailableLabAtHomeOf(e) != null))];

    private bool HasLab(Entity resident) =>
        world_.GetEntity(resident.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1)) is
        {
            isDestroyed: false, hasMapChip: true,
            mapChip.data: { category: MapChipData.CATEGORY_LAB } chip
        }
        && chip.facilityData.Check(FacilityData.FLAG_RESEARCHABLE);

    /// <summary>The town gives what it has of a resource that the study still needs. Once the study has all its resources, it can begin.</summary>
    /// <returns>How much it could give, or −1 when nothing is needed from it.</returns>
    public static int AddPoints(Research research, int index)
    {
        int type = research.data.GetCostType(index);
        if (type == -1 || research.points is not { } points) return -1;
        int missing = research.data.GetCost(index) - points[index], amount = missing > 0 ? Math.Clamp(missing, 0, apdat_.GetPoint(type, research.town)) : -1;
        if (amount > 0)
        {
            apdat_.SubPoint(type, amount);
            points[index] += amount;
        }
        // Asked even when nothing was given: the study may have become cheaper since the last time.
        if (research.state == Research.State.PreparingPoints && research.ArePointsFull()) research.state = Research.State.Startable;
        return amount;
    }

    /// <summary>A study that the player can do, and that brings such a building.</summary>
    internal ResearchData? FindStudyThatBrings(Predicate<MapChipData> isWanted) => researches.FirstOrDefault(study =>
        study is { data.isFound: true, checkResearchCount: true } && Script.Brings(study.data.effectScript, isWanted))?.data;

    /// <summary>Whether the town has all that a study still needs.</summary>
    public static bool CanFill(Research research) =>
        research is { state: Research.State.PreparingPoints, points: not null, town.isDestroyed: false } && !FindLacks(research).Any();

    /// <summary>What must still be put in before a study can begin.</summary>
    internal static IEnumerable<Cost> GetOpenCosts(Research research)
    {
        for (int i = 0; i < research.points?.Length; i++)
            if (research.data.GetCostType(i) is not -1 and var type && research.data.GetCost(i) - research.points[i] is > 0 and var rest)
                yield return new(rest, AppData.CURRENCY_POINT, type);
    }

    /// <summary>The materials that a study in preparation still needs and that its town doesn't have.</summary>
    internal static IEnumerable<(int Material, int Missing)> FindLacks(Research research)
    {
        if (research is not { state: Research.State.PreparingPoints, town: { isDestroyed: false } town }) return [];
        return FindLacks(research, town);
    }

    /// <summary>What a study takes and the town doesn't have.</summary>
    internal static IEnumerable<(int Material, int Missing)> FindLacks(Research research, Entity? town) =>
        from cost in GetOpenCosts(research)
        let lack = cost.Value - apdat_.GetPoint(cost.PointType, town)
        where lack > 0
        select (cost.PointType, lack);

    /// <summary>The materials that a study still needs. Empty as long as its town has some of at least one of these materials.</summary>
    public static List<int> FindMissing(Research research)
    {
        List<int> missing = [];
        for (int i = 0; i < research.points?.Length; i++)
        {
            if (research.data.GetCostType(i) is not (var type and not -1) || research.points[i] >= research.data.GetCost(i)) continue;
            if (apdat_.GetPoint(type, research.town) > 0) return [];
            missing.Add(type);
        }
        return missing;
    }

    /// <summary>False when the researcher has no laboratory, or has lost the skill since: the study would end at once, and what was put in be lost.</summary>
    public bool StartResearch(Research? research)
    {
        if (research == null || research.state == Research.State.Running || research.researcher is not { isDestroyed: false } researcher
            || researcher.skill?.HasSkillTypeOf(SkillData.TYPE_RESEARCH) != true) return false;
        if (!FindLab(researcher).IsAlive())
        {
            if (SearchAvailableLabAtHomeOf(researcher) is not { } lab) return false;
            researcher.ai.bl[BKL.LAB_ENTITY_ID] = lab.id;
        }
        researcher.ai.priorityState = researcher.ai.nextState = HumanComponent.STATE_RESEARCHING;
        ClearPoints(research);
        research.finishTimeMs = AppData.GetTimeMillis() + GetTimeMillis(research);
        research.state = Research.State.Running;
        runningResearches_.Add(research);
        return true;
    }

    /// <summary>How long a study takes its researcher: some are quicker than others.</summary>
    internal static long GetTimeMillis(Research research)
    {
        long time = research.data.GetTimeMillis();
        return research.researcher?.skill?.SearchSkillTypeOf(SkillData.TYPE_RESEARCH) is { } skill ? Math.Max(time - time * skill.value / 100, 1000) : time;
    }

    /// <summary>What was put in is lost. A study whose time is already over is completed instead.</summary>
    public void CancelResearch(Research? research)
    {
        if (research == null || research.state == Research.State.None) return;
        if (research is { state: Research.State.Running, remainingTimeMs: < 1, researcher: { isDestroyed: false, hasAI: true } })
        {
            CompleteResearch(research);
            return;
        }
        if (research.researcher is { isDestroyed: false, hasAI: true } researcher)
        {
            // Whoever is out exploring or with a party stays there.
            if (researcher.ai.priorityState == HumanComponent.STATE_RESEARCHING) researcher.ai.priorityState = AIComponent.NoState;
            if (researcher.ai.nextState == HumanComponent.STATE_RESEARCHING) researcher.ai.nextState = AIComponent.NoState;
            if (researcher.ai.state == HumanComponent.STATE_RESEARCHING)
            {
                researcher.speed.vx = researcher.speed.vz = 0;
                researcher.ai.RemoveAllCommands();
                AISystem.ChangeState(researcher, HumanComponent.STATE_WANDER, 0);
            }
        }
        ClearPoints(research);
        runningResearches_.Remove(research);
        Release(research);
    }

    public void CompleteResearch(Research research)
    {
        if (research.state != Research.State.Running) return;
        var done = new Research
        {
            state = research.state,
            dataId = research.dataId,
            townId = research.townId,
            researcherId = research.researcherId,
            finishTimeMs = research.finishTimeMs,
            points = new int[2],
        };
        (string? gain, GetEvent? news) = ApplyResearchResult(research);
        apdat_.Show(SubForm.CreateResearchNotice(done, gain, news));
        world_.Send(EventType.ResearchCompleted, research.researcher);
        research.data.LevelUp();
        Release(research);
        research.researchCount++;
        if (research.data.rebirthTimeSeconds > 0)
        {
            research.rebirthFinishTimeMs = AppData.GetTimeMillis() + research.data.rebirthTimeSeconds * 1000L;
            research.state = Research.State.Rebirth;
            rebirthResearches_.Add(research);
        }
        runningResearches_.Remove(research);
    }

    /// <summary>Gives the player what a study brings, without a window for it.</summary>
    /// <returns>What that is, in words, and its picture if it's something new.</returns>
    private static (string? Gain, GetEvent? News) ApplyResearchResult(Research research)
    {
        (string? gain, GetEvent? news) = (null, null);
        foreach (int[] script in research.data.effectScript ?? [])
        {
            if (apdat_.ExecuteScript(script) is not GetEvent { IsNews: true } present) continue;
            gain = present.Line;
            if (!present.IsSmall) news = present;
            present.HandOver();
        }
        return (gain, news);
    }

    /// <summary>Ends the time for which a finished subject can't be studied again.</summary>
    public void RebirthComplate(Research research)
    {
        if (research.state != Research.State.Rebirth) return;
        research.state = Research.State.None;
        research.finishTimeMs = research.rebirthFinishTimeMs = 0;
    }

    public void CheckAndFindResearches()
    {
        foreach (Research research in unfoundResearches_.ToArray())
        {
            if (!IsFindTermTextReleased(research) || !apdat_.CheckTerm(research.data.findTermScript, allowNoTerm: true)) continue;
            FindResearch(research);
            unfoundResearches_.Remove(research);
        }
    }

    public bool IsFindTermTextReleased(Research research) =>
        apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] >= research.data.findTermTextReleaseTownRank;

    public void FindResearch(Research research)
    {
        apdat_.Show(SubForm.CreateResearchFind(research));
        research.data.Find(true);
    }

    /// <summary>The first laboratory in the researcher's house; null when there's none, or that one is locked.</summary>
    public static Entity? SearchAvailableLabAtHomeOf(Entity researcher)
    {
        if (researcher.resident is not { isLivingHouse: true } resident) return null;
        Entity? lab = resident.land!.land.furnitures.Find(
            furniture => furniture.facility?.data.Check(FacilityData.FLAG_RESEARCHABLE) ?? false);
        return lab.IsAlive() && !lab.facility.isUseCountLocked ? lab : null;
    }

    /// <summary>Whether somebody studies at the desk in their own house: if they move away from it, what they study there is lost.</summary>
    internal bool StudiesAtHome(Entity resident) =>
        IsAttached(resident) && SearchAvailableLabAtHomeOf(resident) is { } desk && FindLab(resident) == desk;

    /// <summary>
    /// Who gets a study of their own leaves the laboratory. Whoever has begun something there stays until the desk at home stands, and goes on at that.
    /// </summary>
    internal void LeaveLab(Entity owner)
    {
        if (FindLab(owner) is not { isDestroyed: false } lab) return;
        (Entity? desk, int duty) = (SearchAvailableLabAtHomeOf(owner), owner.ai.priorityState);
        if (desk == null && IsAttached(owner)) return;
        TownSystem.DetachStaff(lab, owner);
        if (!IsStudying(owner)) return;
        owner.ai.bl[BKL.LAB_ENTITY_ID] = desk!.id;
        owner.ai.priorityState = duty;
    }

    /// <summary>What is researched at a laboratory.</summary>
    public Research? SearchFacilityResearch(Entity? facility)
    {
        if (facility.IsNullOrDestroyed()) return null;
        foreach (Research research in researches)
            if (research.researcherId != Research.NON_RESEARCHER_ID && research.researcher is { isDestroyed: false, hasAI: true } researcher
                && researcher.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1) == facility.id)
                return research;
        return null;
    }

    public Research? SearchHumanResearch(Entity human)
    {
        foreach (Research research in researches)
            if (research.researcherId == human.id) return research;
        return null;
    }

    public Research? SearchResearch(ResearchData data) => researchTable_.GetValueOrDefault(data.id);

    public bool IsRunningResearch(Entity? facility) => SearchFacilityResearch(facility)?.state == Research.State.Running;

    public bool IsAttached(Entity researcher) => SearchHumanResearch(researcher) != null;

    /// <summary>Whether somebody's study is under way. It goes on while they are out.</summary>
    internal bool IsStudying(Entity researcher) => SearchHumanResearch(researcher)?.state == Research.State.Running;

    public int GetRunningResearchCount() => runningResearches_.Count;

    public int GetResearchCount(ResearchData data) => SearchResearch(data)?.researchCount ?? 0;

    public bool IsResearched(ResearchData data) => GetResearchCount(data) > 0;

    public int TotalResearchCount() => researches.Sum(research => research.researchCount);

    /// <summary>In glints.</summary>
    public static int CalcCostToCompleteImmediately(Research research) =>
        Lib.CalcTimeShorteningCost(research.remainingTimeSeconds, Define.RESEARCH_SKIP_COST_RATE);

    /// <inheritdoc cref="CalcCostToCompleteImmediately"/>
    public static int CalcCostToRebirthImmediately(Research research) =>
        Lib.CalcTimeShorteningCost(research.rebirthTimeSeconds, Define.REBIRTH_SKIP_COST_RATE);

    /// <summary>For older saves in which some towns have just been given new ids.</summary>
    public void FixResearchesTownId(IEnumerable<(int oldId, int newId)> pairs)
    {
        foreach ((int oldId, int newId) in pairs)
            foreach (Research research in researches)
            {
                if (research.townId != oldId) continue;
                research.townId = newId;
                if (Config.DEBUG) Log.Info("研究の街 ID " + oldId + " に新たな ID " + newId + " を設定");
            }
    }

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, researchTable_.Count);
        foreach ((int dataId, Research research) in researchTable_)
        {
            StreamUtil.WriteInt(stream, dataId);
            StreamUtil.WriteObject(stream, research);
        }
    }

    public override void DeserializeExtra(InputStream stream)
    {
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            int dataId = StreamUtil.ReadInt(stream);
            if (StreamUtil.ReadObject<Research>(stream) is { } research) researchTable_[dataId] = research;
        }
    }

    private Entity? FindLab(Entity researcher) => world_.GetEntity(researcher.ai.bl.Get(BKL.LAB_ENTITY_ID, defaultValue: -1));

    private bool CanGoOn(Research research) =>
        research.researcher is { isDestroyed: false, hasHuman: true, hasSkill: true } researcher
        && researcher.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH)
        && (FindLab(researcher) is { isDestroyed: false, mapChip.data.category: MapChipData.CATEGORY_LAB, hasFacility: true } lab
            && lab.facility.data.Check(FacilityData.FLAG_RESEARCHABLE) || SearchAvailableLabAtHomeOf(researcher) != null);

    private static void ClearPoints(Research research) => research.points = new int[2];

    private static void Release(Research research)
    {
        research.state = Research.State.None;
        research.townId = Research.NON_TOWN_ID;
        research.researcherId = Research.NON_RESEARCHER_ID;
        research.finishTimeMs = 0;
    }

    private void OnChangeHour(int oldHour, int newHour) => CheckAndFindResearches();

    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips)
            if (chip.hasFacility) CancelResearch(SearchFacilityResearch(chip));
    }

    private void OnHumanDied(HumanDiedEventArgs e)
    {
        if (SearchHumanResearch(e.Human) is not { } research) return;
        Entity? lab = FindLab(e.Human);
        // What was put into a study that hasn't begun stays there for whoever takes it up next.
        PutAside(research);
        CancelResearch(research);
        if (lab != null) TownSystem.DetachStaff(lab, 0);
    }
}
