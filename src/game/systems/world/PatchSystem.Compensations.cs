using model.research;
using system.coin;

namespace ecs;

public sealed partial class PatchSystem
{
    private const int FreeIntroductions = 67, InheritanceMarker = 68;
    private const int CampaignEvent = 174, UnreleasedJobsEvent = 176;
    private const int ScriptGrantChip = 35;
    /// <summary>From this id on letters were added when some realms had already come far enough to get them.</summary>
    private const int FirstLaterLetter = 227;

    private bool StandsSomewhere(MapChipData chip) =>
        Array.Exists(GetAll(ComponentType.Facility, ComponentType.MapChip), e => e.mapChip.dataId == chip.id);

    /// <summary>For saves that have lost the building which an explored district brings.</summary>
    private void CompensateSecretFacilities()
    {
        AreaSystem areas = world_.GetSystem<AreaSystem>();
        foreach (AreaData? area in Data.areaData)
        {
            if (area == null || area.secretChipId == -1 || areas.GetAreaState(area) != AreaData.STATE_EXPLORED) continue;
            MapChipData chip = Data.mapChipData[area.secretChipId];
            if (StandsSomewhere(chip)) continue;
            chip.Find(true);
            if (chip.stock == 1) continue;
            if (chip.stock < 1) chip.AddStock(1);
            else chip.SubStock(chip.stock - 1);
            Note("失われた " + chip.name + " を追加");
        }
    }

    private static void CompensateCampaign()
    {
        DateTime begun = DateTimeOffset.FromUnixTimeMilliseconds(apdat_.sysSave.lngs![AppData.SYSSAVEL_FIRST_BOOT_TIME_MILLIS]).LocalDateTime;
        if (apdat_.CheckStartFlag(AppData.StartFlag.Campaign) && begun <= new DateTime(2018, 9, 30, 23, 59, 59)) apdat_.ExecEvent(CampaignEvent);
    }

    private static void CompensateTrialFriendStamina()
    {
        int[] ints = apdat_.save.ints!;
        if (FirstInstallVersion <= 128 && ints[FreeIntroductions] == -1) ints[FreeIntroductions] = 10;
    }

    private void CompensateInheritanceCount()
    {
        int[] ints = apdat_.save.ints!;
        if (FirstInstallVersion > 131 || ints[InheritanceMarker] != 1) return;
        foreach (Entity master in world_.GetSystem<InheritSystem>().masterHumans) master.ai.bi[BKI.INHERIT_COUNT] = 3;
        foreach (Entity resident in GetRealmResidents())
            if (resident.parameter.ContainsId(Param.InhertNum)) Param.SetValue(resident, Param.InhertNum, 0, force: true);
        ints[InheritanceMarker] = 0;
        Note("*** 継承補償 ***");
    }

    /// <summary>Gives back what the player has paid for jobs that were withdrawn before their release.</summary>
    private void CompensateUnreleasedJobPurchaseCost()
    {
        if (apdat_.CheckSaveFlag((int)AppData.GameFlag.FriendlyRateMoreThan1) || !apdat_.IsFirstExecEvent(UnreleasedJobsEvent)) return;
        JobData[] withdrawn = Array.FindAll(Data.jobData, job => job is { type: JobData.TYPE_RESIDENT, isUnreleased: true });
        if (withdrawn.Length == 0) return;
        Entity[] hired = Array.FindAll(GetAll(ComponentType.Resident, ComponentType.Human), e => !e.hasOwnerPlayer && withdrawn.Contains(e.human.job));
        int total = withdrawn.Where(job => job.recruitChancesNum > 0).Sum(job => JobData.CalcJobPurchaseCost(job.rank, discount: false) * job.recruitChancesNum)
            + hired.Sum(e => JobData.CalcJobPurchaseCost(e.human.job.rank, discount: false));
        if (total <= 0) return;
        apdat_.ExecEvent(UnreleasedJobsEvent);
        apdat_.AddCoin(total, MyCoin.LOGTYPE_GAME);
        foreach (Entity e in hired) ChangeJob(e);
        foreach (JobData job in withdrawn) job.NewGame();
        Note($"[未公開職業購入費補償] {total}");
    }

    private static void ChangeJob(Entity e)
    {
        JobData old = e.human.job;
        int group = old.category == JobData.CATEGORY_FIGHTER ? 13 : 1;
        if (Array.Find(Data.jobData, row => row != null && row.group == group && row.jobRank == 2) is not { } job) return;
        e.human.jobId = job.id;
        int[] images = e.image.texIds;
        images[HumanComponent.IMG_BODY] = job.imgBodys[e.human.gender];
        images[HumanComponent.IMG_FOOT] = job.imgFoots[e.human.gender];
        images[HumanComponent.IMG_FACE] = job.imgHeads[e.human.gender];
        images[HumanComponent.IMG_HAND] = job.imgHands[e.human.gender];
        AnimationSet.SetHumanImgs(e);
        Note("[未公開職業から転職] " + e.human.name + " " + old.name + " -> " + job.name);
    }

    /// <summary>Goods that every new game knows, but that weren't there yet when this one began.</summary>
    private static void FindWhatIsKnownFromTheStart()
    {
        foreach (ItemData? item in Data.itemData)
            if (item is { isUnfound: true } && item.Check(ItemData.FLAG_INIT_FIND)) item.Find(true);
    }

    /// <summary>Makes those kinds of house known that were added to a letter after this realm had read it.</summary>
    private static void FindHousesOfReadLetters()
    {
        foreach (EventData? letter in Data.eventData)
            if (letter is { isExecuted: true, execScript: { } script })
                foreach (int[] line in script)
                    if (line[0] == (int)Script.Type.House && Data.houseData[line[1]] is { isUnfound: true } house) house.Find(true);
    }

    /// <summary>
    /// Brings the letters that saves up to version 270 may lack because the player already knew the house that they present. Each also brings the letters that
    /// should have followed it.
    /// </summary>
    private static void BringSkippedLetters()
    {
        foreach (EventData? letter in Data.eventData)
        {
            // Only the last of the letters that should have followed shows whether this one was skipped: the others may have come on their own.
            if (letter is not { isExecuted: true, id: >= FirstLaterLetter, execScript: { } script }
                || !Array.Exists(script, line => line[0] == (int)Script.Type.House)
                || Array.FindLast(script, line => line[0] == (int)Script.Type.Event) is not { } last || HasComeOrWaits(last)) continue;
            int[][] late = [[(int)Script.Type.Delay, DelayEvent.LongPause], .. EventSystem.GetScript(letter)!];
            apdat_.delayEvents_.Add(new DelayEvent(late, line: 1, wait: 1, argi: null));
            Note($"[手紙の補償] {letter.id}");
        }

        static bool HasComeOrWaits(int[] line) => Data.eventData[line[1]].isExecuted
            || apdat_.delayEvents_.Exists(waiting => waiting.script?.Any(other => other.AsSpan().SequenceEqual(line)) == true);
    }

    /// <summary>For saves that have lost a building which can be moved, but not built again.</summary>
    private void CompensateReplaceOnlyFacilities()
    {
        foreach (MapChipData? chip in Data.mapChipData)
        {
            if (chip is not { isFound: true } || !chip.Check(MapChipData.FLAG_REPLACE_ONLY) || chip.stock > 0 || StandsSomewhere(chip)) continue;
            chip.AddStock(1 - chip.stock);
            Note("失われた " + chip.name + " を追加");
        }
    }

    /// <summary>For each time that a facility was researched, the realm must have one of it: built, being built or in stock.</summary>
    private void CompensateResearchFacilities()
    {
        foreach (Research research in world_.GetSystem<ResearchSystem>().researches)
        {
            if (research.researchCount < 1 || research.data.category != ResearchData.CATEGORY_FACILITY) continue;
            foreach (int[] line in research.data.effectScript ?? [])
            {
                if (line[0] != ScriptGrantChip || Data.mapChipData[line[1]] is not { } chip || chip.category == MapChipData.CATEGORY_LAND) continue;
                int unit = chip.unitWidth * chip.unitHeight;
                int placed = unit == 0 ? 0
                    : GetAll(ComponentType.Facility, ComponentType.MapChip).Count(e => !e.hasConstruction && e.mapChip.dataId == chip.id) / unit;
                int building = GetAll(ComponentType.Construction).Count(e => e.construction.mapChipDataId == chip.id);
                int missing = research.researchCount - placed - building - chip.stock;
                if (missing <= 0) continue;
                chip.AddStock(missing);
                Note($"[{research.data.name}] 研究 {missing} 回分を補償, 設置数 {placed}, 工事数 {building}, 研究回数 {research.researchCount}");
            }
        }
    }
}
