using model.conquest;
using HumanComponent = ecs.HumanComponent;

namespace balance;

// Residents, ranks and outings.
internal sealed partial class Player
{
    private const int Healthy = 80, Hurt = 50, Fighters = 4, CaveNumbers = 200, Nearby = 4;
    /// <summary>Minutes until something is tried again, such as a fight that was lost. People get stronger meanwhile.</summary>
    private const int Training = 12;
    private const int Tents = 3;
    /// <summary>People go where the land's level is at most so many times their own, and less far while many fall.</summary>
    private double Courage => Math.Clamp(Boldness - (fallen_ - FewFallen) * Caution, Prudence, Boldness);
    private const double Boldness = 3, Prudence = 2, FewFallen = 0.05, Caution = 12, Memory = 0.01;
    /// <summary>The share of people who lay on the ground lately.</summary>
    private double fallen_;

    private void CountFallen()
    {
        Entity[] people = TownSystem.GetOwnResidents(World).entities.ToArray();
        // One person on the ground isn't counted: in a small town that alone would be a large share.
        double share = Math.Max(people.Count(e => e.hasAI && e.ai.state == HumanComponent.STATE_DOWN) - 1, 0) / (double)Math.Max(people.Length, 1);
        fallen_ += (share - fallen_) * Memory;
    }

    /// <summary>Among the districts that are at most so many levels above the weakest one, the nearest is explored first.</summary>
    private const int HardlyHigher = 3;
    /// <summary>So many couples, the closest ones, stay at home to meet.</summary>
    private const int Lovers = 3;
    /// <summary>One in so many people of a town fights to learn, while others clear the fog.</summary>
    private const int Hunters = 5;
    /// <summary>Minutes until those of a party who have reached the landlord begin without the others.</summary>
    private const int Patience = 8;
    /// <summary>A town may face a landlord if this percentage of its strength reaches the strength of the strongest town.</summary>
    private const int NearlyAsStrong = 130;
    /// <summary>How strong the next party has to be, in percent of the one that lost.</summary>
    private const int Stronger = 110;
    /// <summary>How many minutes after its training a beaten party faces the landlord again, even if it's no stronger than before.</summary>
    private const int Stubborn = 20;
    /// <summary>How many minutes after setting out against a landlord the player begins to save pep for the next one: YoungQuiet below rank Young.</summary>
    private const int Quiet = 5, YoungQuiet = 20, Young = 10;
    /// <summary>From this rank on there are people and glints enough for most things.</summary>
    private const int Settled = 30;

    private void CallPeople(Entity town)
    {
        if (!State.CheckStartFlag(AppData.StartFlag.ResidentAdd)) return;
        if (!HasRoom(town) || IsChildWaiting) return;
        // While there's a town hall to build, nobody is called: newcomers are to settle in the new town.
        if (MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_TOWN_HALL)!.facilityData.CheckStock(1)) return;
        if (Towns.townsCache.Any(other => HasRoom(other) && CountPeople(other) < Math.Min(CountPeople(town), Settlers))) return;
        // People with the best jobs are called to the first town while it has room, so that they can set out together from there.
        bool isForAll = town == Towns.townsCache[0] || !HasRoom(Towns.townsCache[0]);
        JobData? job = Data.jobData.Where(row => row is { isFound: true } && CanCall(row))
            // Once nobody else can be called, the best go to young towns, too.
            .OrderByDescending(row => isForAll || row.rank < Gifted)
            // A player who got this far wants to see each kind of house.
            .ThenByDescending(row => game.Rank >= Settled && LacksHouse(row)).ThenByDescending(row => KnowsMore(town, row))
            .ThenBy(row => TownSystem.CountWorkers(World, town, row)).ThenByDescending(row => row.rank)
            .FirstOrDefault();
        if (job == null) return;
        // The guest for a free bed is called to suit the house's owner: the two may fall in love.
        int gender = GetHomes(town).FirstOrDefault(home => FindGuestBed(home) != null)?.land.owner is { } host ? 1 - host.human.gender : Random.Rand(2);
        Entity newcomer = World.CreateHuman(0, 0, 0, Direction.RIGHT, job.id, gender, townEntity: town);
        if (TownSystem.Hire(World, town, newcomer)) greeted_.Add(newcomer);
    }

    /// <summary>Newcomers whom the player has called since <c>Act</c> began. They are still being welcomed, and can't be sent anywhere.</summary>
    private readonly HashSet<Entity> greeted_ = [];

    private bool CanLeave(Entity e) => !greeted_.Contains(e) && AISystem.CanRemoveResident(e);

    /// <summary>
    /// Uses the Moving Office to bring the best people to the first town. Once that town has no ground left, a homeless person moves from there to another.
    /// </summary>
    private void Relocate()
    {
        if (!Has(MapChipData.CATEGORY_RELOCATION_SHOP)) return;
        Entity first = Towns.townsCache[0];
        if (HasRoom(first) && TownSystem.GetOwnResidents(World).entities.FirstOrDefault(e => e.resident.town != first && e.human.job.rank >= Gifted && IsFit(e)
            && !IsLoved(e) && CanLeave(e)) is { } mover) Move(mover, first);
        else if (full_.Contains(first) && GetHomeless(first) is { Length: >= Tents } homeless && homeless.Where(e => IsFit(e) && !IsLoved(e) && CanLeave(e))
            .MinBy(GetStrength) is { } camper && Array.Find(Towns.townsCache, town => town != first && HasRoom(town)) is { } other) Move(camper, other);
    }

    private static void Move(Entity e, Entity town)
    {
        RelocationSystem office = Game.Get<RelocationSystem>();
        Entity waiting = AISystem.TakeOut(e, returnsThings: false, HumanDiedEventArgs.DiedReason.Relocated);
        office.AddRelocator(waiting);
        office.MoveToTown(waiting, town);
    }

    private static Entity[] GetHomeless(Entity town) => [.. TownSystem.GetResidents(World, town, inFrined: false).Where(e => !e.resident.isLivingHouse)];

    /// <summary>Whether somebody can be called who needn't sleep in a tent for long.</summary>
    private static bool HasRoom(Entity town) => !TownSystem.IsResidentsFull(World, town)
        && GetHomeless(town).Length < Tents - 1;

    private static int CountPeople(Entity town) => TownSystem.GetResidents(World, town, inFrined: false).Count();

    private static bool CanCall(JobData row) => row is { isRecruitable: true, recruitChancesNum: > 0 };

    /// <summary>
    /// Whether people with this job have a skill that too few in town have. One person with a skill is enough; for research it takes more at higher ranks.
    /// </summary>
    private bool KnowsMore(Entity town, JobData job) => Array.Exists(job.skills!, skill => Data.skillData[skill].type is var type
        && TownSystem.GetResidents(World, town, inFrined: false).Count(e => e.skill.HasSkillTypeOf(type))
            < (type == SkillData.TYPE_RESEARCH ? 1 + game.Rank / Settled : 1));

    /// <summary>The material that the next rank still lacks, which other things may not use up; -1 for none.</summary>
    private int saved_ = -1;

    private void RaiseRank(Entity town)
    {
        Entity hall = town.town.townhall;
        saved_ = -1;
        if (hall.facility.isUpgrading) WaitFor("builders of the rank");
        else if (!TownSystem.CanRankup(town)) WaitFor("rank points");
        else if (town != Towns.townsCache[0] && LacksHomes(town)) WaitFor("homes before the rank");
        else if (!TownSystem.IsMaxTownRank(town))
        {
            Cost[] costs = hall.facility.data.GetLvupCosts(hall.facility.limitLevel);
            if (!FacilitySystem.CheckLvupItems(hall))
            {
                WaitFor("parts");
                // The Supply Wagon sells parts. Until there is one, iron is kept for it.
                if (!Has(MapChipData.CATEGORY_MATRIAL_SHOP)) saved_ = Param.Iron;
            }
            else if (costs.FirstOrDefault(cost => !State.CheckCost([cost])) is { Value: > 0 } missing)
            {
                if (PayWithGlints(town, costs)) Game.Get<UpgradeSystem>().Upgrade(hall);
                else WaitFor("rank's " + Param.PicKeys[saved_ = missing.PointType]);
            }
            else if (Pay(costs)) Game.Get<UpgradeSystem>().Upgrade(hall);
        }
        else WaitFor("a taller chair");
    }

    /// <summary>
    /// Pays with glints for the materials that a rank lacks, as the game offers it. The player does so only at high ranks, when there are enough glints, and
    /// spends at most half of them on one rank.
    /// </summary>
    private bool PayWithGlints(Entity town, Cost[] costs)
    {
        int glints = costs.Sum(cost => State.GetPoint(cost.PointType, town) is var held && held < cost.Value
            ? State.CalcCostSubstituteCoin(cost.Value - held, cost.Currency, cost.PointType) : 0);
        return game.Rank >= Settled && 2 * glints <= State.GetCoin()
            && Pay([.. costs.Select(cost => cost with { Value = Math.Min(cost.Value, State.GetPoint(cost.PointType, town)) }).Where(cost => cost.Value > 0),
                new Cost(glints, AppData.CURRENCY_COIN, 0)]);
    }

    /// <summary>Whether somebody lacks a home or a Warm Spring that could be built. All towns but the first see to that before they rise.</summary>
    private bool LacksHomes(Entity town) => FindSpring() is { } spring && GetWanted(town, spring) > Count(town, spring)
        || GetHomeless(town).Length > 0 && FindPlots(town).Length > 0;

    private static bool LacksParts(Entity town) => TownSystem.CanRankup(town) && !FacilitySystem.CheckLvupItems(town.town.townhall);

    private static MapChipData? FindSpring() =>
        Data.mapChipData.FirstOrDefault(row => HealsAll(row) && !row.facilityData.Check(FacilityData.FLAG_EVOLUTION_ONLY) && row.facilityData.CheckStock(1));

    private static bool IsFit(Entity e) => IsWell(e) && e.ai.state is not (HumanComponent.STATE_DOWN or HumanComponent.STATE_SLEEP)
        && !e.human.Check(HumanComponent.FLAG_CONQUEST | HumanComponent.FLAG_DISPATCH) && DispatchSystem.CanDispatch(e);

    /// <summary>Whoever has few lives left stays at home. The ruler never falls for good.</summary>
    private static bool CanRiskFalls(Entity e) => Param.GetValue(e, Param.Life) is < 0 or > LastLives;

    private const int LastLives = 2;

    private static bool IsWell(Entity e) => Param.GetRate(e, Param.HP) >= Healthy;

    /// <summary>
    /// Sends people out to push back the fog: half of those who live in the town, or a quarter while materials are short. Whoever is hurt comes home.
    /// </summary>
    private void Explore(Entity town)
    {
        DispatchSystem dispatches = Game.Get<DispatchSystem>();
        Entity[] people = [.. TownSystem.GetResidents(World, town, inFrined: false)];
        Entity[] outside = [.. people.Where(e => e.human.Check(HumanComponent.FLAG_DISPATCH))];
        // Once the whole island is awake, people only go out to hunt. If the next rank lacks a material, all come home to gather it.
        if (IsIslandAwake && saved_ != -1)
        {
            Array.ForEach(outside, dispatches.CancelExplore);
            return;
        }
        int level = GetFogLevel(town);
        foreach (Entity explorer in outside)
        {
            bool isDone = explorer.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED)
                || !IsIslandAwake && (hunters_.Contains(explorer) ? level > 0 && CanStand(explorer, level) : !DispatchSystem.HasFogLeft(explorer));
            if (isDone) explored_[new Location(explorer.human.dispatchXi, explorer.human.dispatchYi)] = game.Minutes + Training;
            // Explorers who are well go on from where they are: the way home and back is long.
            if (Param.GetRate(explorer, Param.HP) < Hurt || isDone && (savesPep_ || !CanRiskFalls(explorer) || !SendOut(town, explorer)))
                dispatches.CancelExplore(explorer);
        }
        if (savesPep_)
        {
            WaitFor("pep for a landlord");
            return;
        }
        if (outside.Length >= (saved_ == -1 ? people.Length + 1 : people.Length / 2 + 1) / 2) return;
        Entity[] free = [.. people.Where(e => !resting_.Contains(e) && !StaysTogether(e) && !Thinks(e) && IsFit(e) && CanRiskFalls(e))];
        // At high ranks shopkeepers stay at home, unless only they are strong enough. While the hall waits for parts they stay in any case: the pennies that
        // they earn buy those.
        Entity[] others = [.. free.Where(e => game.Rank < Settled && !LacksParts(town) || !KeepsShop(e))];
        if (ChooseExplorer(LacksParts(town) || Array.Exists(others, e => CanStand(e, level)) ? others : free, level) is not { } next) return;
        SendOut(town, next);
    }

    /// <summary>Whether it's somebody's post to study. While this person is out, nobody else studies.</summary>
    private static bool Thinks(Entity e) => e.human.staffId != -1 && e.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH);

    /// <summary>Whether somebody runs a shop. While its keeper explores, guests come in vain.</summary>
    private static bool KeepsShop(Entity e) => LandSystem.IsHouseowner(e) && e.resident.houseData is
    {
        type: HouseData.TYPE_STORE, craftCategory: not HouseData.CRAFT_CATEGORY_COLLECTION
    };

    /// <summary>
    /// Whether somebody stays at home for love, as lovers meet nowhere else. Only the closest couples do: nearly everybody is fond of somebody.
    /// </summary>
    private static bool StaysTogether(Entity e) => Game.Get<CoupleSystem>().EnumerateCouplesThatCanIncreaseFriendly()
        .OrderByDescending(couple => couple.FriendlyRate).Take(Lovers).Any(couple => (couple.Resident1 == e || couple.Resident2 == e)
            && (MarriageSystem.IsMarried(e) || !GetBest().Take(Fighters).Contains(e)));

    private bool SendOut(Entity town, Entity explorer)
    {
        hunters_.Remove(explorer);
        bool leavesFog = !IsIslandAwake && LeavesFog(town);
        // The place is looked for near the explorer, who may be out already: most of the time is spent on the way.
        Location? fog = IsIslandAwake || leavesFog ? null : FindFogEdge(explorer.cell);
        // While there's pep to spare, some of those who are too weak for the fog fight elsewhere, to learn. Once there's no fog left to clear, everybody
        // fights to learn.
        bool hunts = (fog is { } edge ? !CanStand(explorer, GetLevel(edge)) : !IsIslandAwake) && 2 * State.GetStamina() > State.GetMaxStamina()
            && (fog == null && !leavesFog || !HasManyHunters(town)) && hunters_.Add(explorer);
        if ((hunts || IsIslandAwake ? FindHuntingGround(explorer) : fog) is not { } place)
        {
            if (!leavesFog) WaitFor("fog to clear");
        }
        else if (!CanStand(explorer, GetLevel(place)))
        {
            // This doesn't count as a wait while others push the fog back: the weak can learn meanwhile.
            if (!IsFogPushed) WaitFor("somebody strong enough for the fog");
        }
        else if (new Cost(DispatchAreaSelectSystem.GetCost(town, place.x, place.y, explorer), AppData.CURRENCY_STAMINA, Param.Stamina) is var pep
            && !Pay(pep) && !(DrinkTonic(town) && Pay(pep))) WaitFor("pep");
        else
        {
            Game.Get<DispatchSystem>().Send([explorer], place.x, place.y);
            return true;
        }
        return false;
    }

    /// <summary>Drinks a tonic, which gives all pep back. False when there's none.</summary>
    private static bool DrinkTonic(Entity town)
    {
        if (Array.Find(Data.itemData, item => item is
            {
                isFound: true, bonusCategory: ItemData.BONUS_CATEGORY_COMMAND,
                bonusType: ItemData.BONUS_TYPE_CMD_RCV_ENERGY
            } && State.GetItemStock(town, item) > 0) is not { } tonic) return false;
        State.ExecuteItem(World, tonic.id);
        return true;
    }

    /// <summary>
    /// Clearing fog brings points to the town of the explorers. While the highest rank lags behind the districts that are awake, towns of lower ranks leave the
    /// fog to the highest town.
    /// </summary>
    private bool LeavesFog(Entity town) => Param.GetValue(town, Param.Rank) < game.Rank
        && Game.Get<AreaSystem>().CountExploredArea() > game.Rank + Ahead;

    private const int Ahead = 1;

    private bool IsFogPushed => TownSystem.GetOwnResidents(World).entities.Any(e => e.human.Check(HumanComponent.FLAG_DISPATCH) && !hunters_.Contains(e));

    private static bool HasFog(int x, int y) =>
        MapSystem.GetMapChip(World, new Vector2D<int>(x, y), building: false)?.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null;

    private static int GetLevel(Location place) => Game.Get<AreaSystem>().GetArea(place.x, place.y)?.area.data.level ?? 0;

    /// <summary>Who fights to learn, not to clear the fog.</summary>
    private readonly HashSet<Entity> hunters_ = [];

    private bool HasManyHunters(Entity town) =>
        Hunters * hunters_.Count(e => !e.isDestroyed && e.resident.town == town && e.human.Check(HumanComponent.FLAG_DISPATCH)) >= CountPeople(town);

    /// <summary>The level of the land where the next explorer would clear fog; 0 without any fog.</summary>
    private int GetFogLevel(Entity town) => !IsIslandAwake && FindFogEdge(town.town.townhall.cell) is { } place ? GetLevel(place) : 0;

    private bool CanStand(Entity explorer, int level) => Courage * explorer.parameter[Param.HP].level >= level;

    /// <summary>
    /// Of those who are strong enough for land of this level, somebody who can still learn, with as high a job rank as possible. When nobody is strong enough,
    /// the strongest.
    /// </summary>
    private Entity? ChooseExplorer(Entity[] people, int level)
    {
        Entity[] fit =
        [
            .. people.OrderByDescending(e => CanStand(e, level)).ThenByDescending(CanLearn).ThenByDescending(GetStrength),
        ];
        if (fit.Length == 0 || !CanStand(fit[0], level)) return fit.FirstOrDefault();
        fit = Array.FindAll(fit, e => CanStand(e, level));
        return fit.Where(e => CanLearn(e) && 2 * GetStrength(e) >= GetStrength(fit[0])).MaxBy(e => e.human.job.rank) ?? fit.FirstOrDefault();
    }

    /// <summary>Somebody whose HP and attack have reached their limits would only take experience away from the others.</summary>
    private static bool CanLearn(Entity e) => !ExpSystem.IsMax(e, Param.HP) || !ExpSystem.IsMax(e, Param.Attack);

    internal static int GetStrength(Entity e) => Param.GetMaxValue(e, Param.HP) / 10 + Param.GetValue(e, Param.Attack) + Param.GetValue(e, Param.Defense);

    /// <summary>Places where nothing is left to do, each with the minute until which nobody else is sent there.</summary>
    private readonly Dictionary<Location, double> explored_ = [];

    private bool IsExplored(int x, int y) =>
        explored_.Any(pair => pair.Value > game.Minutes && Math.Abs(pair.Key.x - x) + Math.Abs(pair.Key.y - y) <= Nearby);

    /// <summary>The edge of the fog where the land's level is lowest, or hardly higher. Of several such places, the one nearest to the given cell.</summary>
    private Location? FindFogEdge(CellComponent from)
    {
        AreaSystem areas = Game.Get<AreaSystem>();
        (Location Place, int Way)? found = null;
        int highest = int.MaxValue;
        foreach (AreaData row in Data.areaData.Where(row => areas.GetAreaState(row) is not (AreaData.STATE_UNPLAYABLE or AreaData.STATE_EXPLORED))
            .OrderBy(row => row.level))
        {
            if (row.level > highest) break;
            if (FindFogEdge(from, areas.AreaIndexToLocation(areas.GetAreaIndex(areas.GetArea(row))!.Value)) is not { } place) continue;
            if (highest == int.MaxValue) highest = row.level + HardlyHigher;
            int way = Math.Abs(place.x - from.xi) + Math.Abs(place.y - from.yi);
            if (found is not { } best || way < best.Way) found = (place, way);
        }
        return found?.Place;
    }

    private Location? FindFogEdge(CellComponent from, Location corner)
    {
        TerritorySystem territory = Game.Get<TerritorySystem>();
        DispatchAreaSelectSystem tool = Game.Get<DispatchAreaSelectSystem>();
        int best = int.MaxValue;
        Location? found = null;
        for (int y = Math.Max(corner.y, 1); y < Math.Min(corner.y + World.map.areaHeight, World.map.height - 1); y++)
            for (int x = Math.Max(corner.x, 1); x < Math.Min(corner.x + World.map.areaWidth, World.map.width - 1); x++)
            {
                int way = Math.Abs(x - from.xi) + Math.Abs(y - from.yi);
                if (way >= best || territory.IsTerritory(x, y) || !HasFog(x, y) || IsExplored(x, y)) continue;
                foreach (Vector2D<int> step in Direction.OFFSETS)
                    if (tool.CheckDispatch(x + step.x, y + step.y, isSurvey: false, showToast: false))
                    {
                        (best, found) = (way, new Location(x + step.x, y + step.y));
                        break;
                    }
            }
        return found;
    }

    /// <summary>Sends the strongest against a landlord, and after a defeat only when they have had time to train.</summary>
    private void FaceLandlords()
    {
        savesPep_ = false;
        resting_.Clear();
        BossConquestSystem bosses = Game.Get<BossConquestSystem>();
        if (bosses.ExistsStartedConquest())
        {
            StopWaiting(bosses);
            return;
        }
        int strength = Towns.townsCache.Select(CountStrength).DefaultIfEmpty().Max();
        BossConquest? boss = bosses.conquests.Where(conquest => conquest.state == (int)BossConquest.State.Found
            && game.Minutes >= nextTry_.GetValueOrDefault(conquest.id)
                && (strength * 100 >= tried_.GetValueOrDefault(conquest.id) * Stronger
                    || game.Minutes >= nextTry_.GetValueOrDefault(conquest.id) + Stubborn))
            .MinBy(conquest => conquest.level);
        if (boss == null || game.Rank >= Settled && (game.Minutes < setOut_ + Breather || WastesPoints)) return;
        // Of the towns that are strong enough, the one whose rank lags, and then the nearest: the way costs pep.
        Entity town = Towns.townsCache.Where(town => NearlyAsStrong * CountStrength(town) >= 100 * strength).OrderBy(LeavesFog)
            .ThenBy(town => CellUtil.MeasureManhattanDistance(town.town.townhall.cell.xi, town.town.townhall.cell.yi, boss.xi, boss.yi)).First();
        Entity[] best = [.. GetFighters(town).Take(BossConquestSystem.GetMaxMembersNum())];
        savesPep_ = State.GetStamina() < Math.Min(Conquest.CalcCost(boss, town, best, []), State.GetMaxStamina()) && game.Minutes >= nextSaving_;
        if (!AreBestWell(town) || !Gather(boss, town, BossConquestSystem.GetMaxMembersNum())) return;
        bosses.StartConquest(boss);
        (nextTry_[boss.id], tried_[boss.id]) = (game.Minutes + Training, strength);
        setOut_ = game.Minutes;
        nextSaving_ = game.Minutes + (game.Rank < Young ? YoungQuiet : Quiet);
    }

    /// <summary>Pays glints to help a beaten party up. That's only done at high ranks, when there are enough glints.</summary>
    public static bool FightsOn(SubForm question)
    {
        if (question is not MessageDialog { OnDialogResult: { } answer } || State.save.ints![AppData.SAVEI_BEST_TOWN_RANK] < Settled
            || !Array.Exists(Define.BOSS_BATTLE_RETRY_COSTS, cost => cost <= State.GetCoin()
                && question.text_ == Language.LT(Define.BOSS_BATTLE_RETRY_DIALOG_TEXT, cost))) return false;
        answer(SubForm.Yes);
        question.Pop();
        return true;
    }

    /// <summary>Who has lost keeps glints for the next try.</summary>
    private bool SavesForFight => game.Rank >= Settled && State.GetCoin() < FightFund
        && Game.Get<BossConquestSystem>().conquests.Any(conquest => conquest.state == (int)BossConquest.State.Found && tried_.ContainsKey(conquest.id));

    /// <summary>The glints that it costs to help a beaten party up twice.</summary>
    private static int FightFund => Define.BOSS_BATTLE_RETRY_COSTS[0] + Define.BOSS_BATTLE_RETRY_COSTS[1];

    private double setOut_;

    /// <summary>The pause between two landlords at high ranks, in minutes. It gets longer when districts are awakened faster than ranks are reached.</summary>
    private int Breather => Math.Clamp(ShortBreather + PerDistrict * (Lead - UsualLead), ShortBreather, LongBreather);

    private const int ShortBreather = 9, LongBreather = 17, PerDistrict = 2, UsualLead = 2;

    /// <summary>How many more districts are awake than ranks reached.</summary>
    private int Lead => Game.Get<AreaSystem>().CountExploredArea() - game.Rank;

    /// <summary>
    /// Whether the next landlord should wait: enough districts are awake, and the highest town has all points for its next rank, so more would be lost.
    /// </summary>
    private bool WastesPoints => Lead > UsualLead && Array.Find(Towns.townsCache, town => Param.GetValue(town, Param.Rank) == game.Rank) is { } highest
        && (highest.town.townhall.facility.isUpgrading || TownSystem.CanRankup(highest));

    /// <summary>When some of a party still haven't arrived after a long time, the fight against the landlord begins without them.</summary>
    private void StopWaiting(BossConquestSystem bosses)
    {
        if (game.Minutes - setOut_ < Patience || bosses.conquests.FirstOrDefault(conquest => conquest.state == (int)BossConquest.State.WaitingForMember)
            is not { } waiting || bosses.CountArrivedMember(waiting) == 0) return;
        ConquestParty.LeaveOthersBehind(waiting);
        bosses.StartBossBattle(waiting);
        setOut_ = game.Minutes;
    }

    /// <summary>
    /// The strongest first, hurt or not. Left out are the ruler, carters, guards on towers, and those who study, are on a date or take part in a survey.
    /// </summary>
    private static IEnumerable<Entity> GetFighters(Entity town) => TownSystem.GetResidents(World, town, inFrined: false)
        .Where(e => DispatchSystem.CanDispatch(e) && e.human.job.group != 0 && !Game.Get<ResearchSystem>().IsAttached(e)).OrderByDescending(GetStrength);

    private static int CountStrength(Entity town) => GetFighters(town).Take(BossConquestSystem.GetMaxMembersNum()).Sum(GetStrength);

    /// <summary>Whether all of the town's strongest people can fight. If not, those of them who explore come home, and soup heals the hurt.</summary>
    private bool AreBestWell(Entity town)
    {
        Entity[] best = [.. GetFighters(town).Take(Fighters)];
        if (Array.TrueForAll(best, IsFit)) return true;
        if (game.Minutes < nextSaving_) return false;
        resting_.UnionWith(best);
        foreach (Entity e in best.Where(e => e.human.Check(HumanComponent.FLAG_DISPATCH))) Game.Get<DispatchSystem>().CancelExplore(e);
        if (Array.Exists(best, e => !IsWell(e))
            && Data.itemData.FirstOrDefault(
            item => item is
            {
                isFound: true, category: ItemData.CATEGORY_GLOBAL_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_RECOVERY,
                bonusType: ItemData.BONUS_TYPE_RCV_HP_ALL
            } && State.GetItemStock(town, item) > 0) is { } soup)
            State.ExecuteItem(World, soup.id);
        return false;
    }

    /// <summary>Pep is saved for a party against a landlord. Nobody else goes out meanwhile: explorers would eat it up.</summary>
    private bool savesPep_;
    /// <summary>Who will fight a landlord next doesn't explore before that.</summary>
    private readonly HashSet<Entity> resting_ = [];
    private double nextSaving_;

    /// <summary>
    /// Sends the strongest who are fit. False when they are too few, or there isn't enough pep. A ruler who lives in the town comes along against a landlord.
    /// </summary>
    private bool Gather(Conquest conquest, Entity town, int members)
    {
        // In a cave only the fighter at the front learns. People who live with Dozers are chosen first, as their Dozers walk in front of them.
        Entity[] party = [.. GetFighters(town).Where(IsFit)
            .OrderByDescending(e => conquest is DungeonConquest && MonsterSystem.IsThereAllyMonsterInHouse(e)).Take(members)];
        if (party.Length < Math.Min(members, Fighters)) return false;
        // A long way takes more pep for everybody than the realm can store, so fewer go.
        while (party.Length > Fighters && Conquest.CalcCost(conquest, town, party, []) > State.GetMaxStamina()) party = party[..^1];
        if (!Pay(new Cost(Conquest.CalcCost(conquest, town, party, []), AppData.CURRENCY_STAMINA, Param.Stamina))) return false;
        conquest.SetParty(town, party, []);
        return true;
    }

    private readonly Dictionary<int, double> nextTry_ = [];
    /// <summary>For each landlord: how strong the strongest town was when the last party set out against them.</summary>
    private readonly Dictionary<int, int> tried_ = [];
}
