using game.gacha;
using model.research;
using DungeonConquest = model.conquest.DungeonConquest;

namespace balance;

// Studies, gear, food, chests, shops and draws.
internal sealed partial class Player
{
    private const int SavedPennies = 100, SavedForParts = 400, SavedBits = 30, SavedGlints = 300;
    /// <summary>How many seconds a wait must take before the player spends some glints to end it.</summary>
    private const int LongWait = 900;
    /// <summary>
    /// A study that takes at least so many seconds counts as long. When only one thinker is free, it's begun only if there's no shorter study.
    /// </summary>
    private const int LongStudy = 600;
    private static readonly GachaType[] draws_ = [GachaType.Job, GachaType.Equip, GachaType.MapChip, GachaType.Item];

    private void Study(Entity town)
    {
        foreach (Entity thinker in TownSystem.GetResidents(World, town, inFrined: false)
            .Where(e => e.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH) && e.human.staffId == -1 && !e.ai.bl.ContainsKey(BKL.LAB_ENTITY_ID)
                && e.resident.houseData?.category != HouseData.CATEGORY_RESEARCH).ToArray())
            if (FindFreePost(town, MapChipData.CATEGORY_LAB) is { } lab) TownSystem.AttachStaff(lab, thinker, 0);
        ResearchSystem studies = Game.Get<ResearchSystem>();
        // At high ranks, the first town's last free thinker begins no long study, so that new studies needn't wait.
        bool waitsForNews = game.Rank >= Settled && town == Towns.townsCache[0] && CountThinkers(town) > 1
            && studies.GetResearchers(false).Count(e => e.resident.town == town) == 1;
        // A new study may begin before all its materials are there. At high ranks that's so only in the first town: the others get materials slowly.
        Research? next = studies.researches.Where(research => research.data.isFound && research.checkResearchCount && research.state == Research.State.None
            && (research.researchCount == 0 && (game.Rank < Settled || town == Towns.townsCache[0] || HasMaterials(research.data, town))
                || CanPay(research.data, town)) && !(waitsForNews && IsLong(research)))
            .OrderBy(research => IsLong(research) && studies.GetResearchers(false).Count <= 1)
            .ThenByDescending(GetUrgency).ThenBy(research => research.researchCount).ThenByDescending(research => CanPay(research.data, town))
            .ThenByDescending(GetRank).ThenBy(research => research.data.level).FirstOrDefault();
        if (next != null && studies.GetResearchers(false).Find(e => e.resident.town == town) is { } researcher)
        {
            studies.AttachResearcher(next, researcher);
            wasHomeStudied_ = Array.Exists(next.data.effectScript!, GivesMissingHomes);
        }
        foreach (Research research in studies.researches.Where(research => research.townId == town.town.id).ToArray())
        {
            if (research.state == Research.State.PreparingPoints)
            {
                for (int i = 0; i < research.points!.Length; i++)
                    if (research.data.GetCostType(i) != saved_ || GetUrgency(research) > (game.Rank < Young ? 3 : 1))
                        ResearchSystem.AddPoints(research, i);
            }
            if (research.state == Research.State.Startable) studies.StartResearch(research);
        }

        // The most urgent studies bring mines, the Supply Wagon or missing sheds for researchers. Next comes the first study of each earlier rank, then the
        // first one of the present rank, and then whatever brings plots, guest beds or ground when these have run out.
        int GetUrgency(Research study) => Array.Exists(study.data.effectScript!, line => GivesSupplies(line) || GivesShed(line)) ? 4
            : IsOfNewRank(study) && GetRank(study) > 0 && GetRank(study) < game.Rank && (game.Rank >= Settled || HasMaterials(study.data, town)) ? 3
            // Only at high ranks there's time for a study of the present rank.
            : game.Rank >= Settled && IsOfNewRank(study) && GetRank(study) == game.Rank ? 2
            : !wasHomeStudied_ && Array.Exists(study.data.effectScript!, GivesMissingHomes) ? 1 : 0;
        bool IsLong(Research study) => study.data.GetTimeSeconds() >= LongStudy && GetUrgency(study) <= 1;
        bool IsOfNewRank(Research study) => !studies.researches.Any(other => other.researchCount > 0 && GetRank(other) == GetRank(study));
    }

    /// <summary>Whether the last study was for more homes: the next one is for something else.</summary>
    private bool wasHomeStudied_;

    /// <summary>With which rank a study comes.</summary>
    private static int GetRank(Research study) => study.data.findTermScript is [[(int)ext.util.Script.Type.Rank, var rank, ..], ..] ? rank : 0;

    private static bool HasMaterials(ResearchData study, Entity town) =>
        Enumerable.Range(0, 2).All(i => study.GetCostType(i) is var type && (type == -1 || study.GetCost(i) <= State.GetPoint(type, town)));

    /// <summary>Whether the town can pay a study and still keeps what its next rank needs.</summary>
    private bool CanPay(ResearchData study, Entity town) => HasMaterials(study, town) && Enumerable.Range(0, 2).All(i => study.GetCostType(i) is var type
        && (type == -1 || (game.Rank < Settled || IsSpare(town, new Cost(study.GetCost(i), AppData.CURRENCY_POINT, type)))
            && (type != saved_ || Array.Exists(study.effectScript!, GivesSupplies))));

    private static bool GivesSupplies(int[] line) =>
        line is [(int)ext.util.Script.Type.Building, var chip, ..]
            && Data.mapChipData[chip].category is MapChipData.CATEGORY_MINE or MapChipData.CATEGORY_MATRIAL_SHOP;

    private static int CountThinkers(Entity town) =>
        TownSystem.GetResidents(World, town, inFrined: false).Count(e => e.skill.HasSkillTypeOf(SkillData.TYPE_RESEARCH));

    /// <summary>
    /// Whether a study brings a shed for thinkers, and one is missing: each thinker needs a shed, and a town without thinkers needs one for its first.
    /// </summary>
    private static bool GivesShed(int[] line) => line is [(int)ext.util.Script.Type.Building, var chip, ..]
        && Data.mapChipData[chip] is { category: MapChipData.CATEGORY_LAB } shed && !shed.facilityData.CheckStock(1)
        && RealmSystem.CountBuiltMapChip(World, chip) < Towns.townsCache.Sum(town => Math.Max(CountThinkers(town), 1));

    private static bool GivesMissingHomes(int[] line) => line is [(int)ext.util.Script.Type.Building, var chip, ..]
        && Data.mapChipData[chip] is var home && (home.category == MapChipData.CATEGORY_LAND || home.facilityData.Check(FacilityData.FLAG_LODGER_ASSIGNABLE)
            || home.facilityData.Check(FacilityData.FLAG_TOWN_AREA_EXPAND))
        && !home.facilityData.CheckStock(1);

    private static Entity? FindFreePost(Entity town, int category) =>
        World.GetSubSet(ComponentType.Facility).entities.FirstOrDefault(e => e is { isDestroyed: false, hasMapChip: true, hasConstruction: false }
        && e.mapChip.data.category == category && e.mapChip.data.type == MapChipData.TYPE_BUILDING && e.facility.belongTown == town && !e.facility.AnyStaff());

    /// <summary>Sends somebody idle into a mine where nobody works.</summary>
    private static void SendMiners(Entity town)
    {
        if (FindFreePost(town, MapChipData.CATEGORY_MINE) is { } mine
            && TownSystem.GetResidents(World, town, inFrined: false)
            .FirstOrDefault(e => IsFit(e) && e.human.staffId == -1 && e.ai.priorityState == 0) is { } miner)
            TownSystem.AttachStaff(mine, miner, 0);
    }

    /// <summary>Gives everybody the best gear in stock, and the town's food to whoever should learn first.</summary>
    private void Train(Entity town)
    {
        List<Entity> people = [.. TownSystem.GetResidents(World, town, inFrined: false).OrderByDescending(GetStrength)];
        BuyGear(town, people);
        Awaken(town, people);
        foreach (Entity e in people) AISystem.PutOnBest(e);
        Forge(town, people);
        LearnSkills(people);
        foreach (ItemData food in Data.itemData.Where(
            item => item is { isFound: true, category: ItemData.CATEGORY_ITEM, bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET }))
        {
            int[] ids = Param.GetMatchsParams(food.bonusType);
            int count = State.GetItemStock(town, food);
            if (count == 0 || GetTrainees(people).Find(e => !Array.TrueForAll(ids, id => ExpSystem.IsMax(e, id))) is not { } eater
                || !State.SubItem(town, food, count)) continue;
            State.Show(SubForm.CreateExpGet([eater],
                [.. ids.Select(id => new BattleSystem.Prize(BattleSystem.PrizeType.Exp, dataId: -1, id, food.bonusMinValue * count))], allowWounded: true));
        }
    }

    /// <summary>
    /// Everybody who can still learn. People who aren't strong enough for the fog yet come first. Both among them and among the others, fighters come before
    /// the rest, and better jobs before worse ones.
    /// </summary>
    private List<Entity> GetTrainees(List<Entity> people)
    {
        AreaSystem areas = Game.Get<AreaSystem>();
        int level = Data.areaData.Where(row => areas.GetAreaState(row) != AreaData.STATE_EXPLORED).Select(row => row.level).DefaultIfEmpty().Min();
        return [.. people.Where(CanLearn).OrderBy(e => CanStand(e, level)).ThenByDescending(e => e.human.job.category == JobData.CATEGORY_FIGHTER)
            .ThenByDescending(e => e.human.job.rank)];
    }

    /// <summary>
    /// Awakens residents who have reached their limits. That uses up rights to call newcomers, so while the town has room, only its best residents are
    /// awakened.
    /// </summary>
    private static void Awaken(Entity town, List<Entity> people)
    {
        foreach (JobData job in Data.jobData.Where(row => row is { isFound: true, isKing: false, stock: > 0 }))
        {
            if (FindSleeper(TownSystem.IsResidentsFull(World, town) ? people : people.Take(BossConquestSystem.GetMaxMembersNum()),
                job) is not { } sleeper) continue;
            job.SubStock(1);
            ExpSystem.Learn(sleeper, Param.Potential, job.awakeningExp);
        }
    }

    private static Entity? FindSleeper(IEnumerable<Entity> people, JobData job) =>
        people.FirstOrDefault(e => ExpSystem.IsHeldBack(e) && job.CanAwaken(e.human.job));

    /// <summary>
    /// Buys gear that the shops have made for those who fight, one piece at a time. When there's none, it buys food that teaches, from the pennies that are
    /// left.
    /// </summary>
    private static void BuyGear(Entity town, List<Entity> people)
    {
        Entity[] party = [.. GetBest().Union(people.Take(BossConquestSystem.GetMaxMembersNum()))];
        int pennies = CountSpare(town);
        EquipData? gear = Data.equipData.Where(row => row is { stock: 0 } && IsPayable(row)
            && Array.Exists(party, e => EquipData.CanEquip(e, row) && row.IsBetterFor(e)))
            .MaxBy(row => row.GetEvaluation(null));
        ItemData? food = gear != null ? null
            : Data.itemData.FirstOrDefault(row => row is { bonusCategory: ItemData.BONUS_CATEGORY_EXP_GET } && IsPayable(row)
            && (pennies > SavedForParts || TownSystem.IsMaxTownRank(town)));
        if (((BaseData?)gear ?? food) is { } good) State.BuyInTown(town, good, 1);

        bool IsPayable(BaseData row) => AppData.IsTownGood(row) && AppData.GetTownPrice(row) <= pennies;
    }

    private static void OpenStrongboxes()
    {
        if (World.GetSubSet(ComponentType.Treasure).entities.FirstOrDefault(e => e is { isDestroyed: false }
            && e.treasure is { isOpenable: true, data.isSpecial: true }) is { } chest)
            Touch(AreaSystem.TreasureValue, 0, 0, 0, 0, (int)chest.id, (int)(chest.id >> 32));
    }

    /// <summary>Presses a button on the map.</summary>
    private static void Touch(int value, params int[] args) => World.Send<TouchEvent, Entity?>(EventType.ButtonTouch,
        new TouchEvent(TouchEvent.TYPE_CLICK, new TouchComponent { id = GameView.ID_BUTTON, value = value, option = TouchOption.Create(args) }), null);

    /// <summary>
    /// Buys curios, first those that allow larger parties, and then draws of jobs or gear when there are glints to spare. Tickets for draws are used at once.
    /// </summary>
    private void Spend()
    {
        if (Has(MapChipData.CATEGORY_TROPHY))
        {
            // Trophies count from the first time somebody looks at their board.
            State.SetStartFlag((int)AppData.StartFlag.TropyStart, on: true);
            Game.Get<TrophySystem>().ReceiveAllRewards();
        }
        if (bridalTown_ != null && !IsAtHighestRank || SavesForFight) return;
        ValuableData? curio = Has(MapChipData.CATEGORY_VALUABLESHOP)
            ? Data.valuableData.Where(row => row is { isOnSale: true })
            .MinBy(row => (IsTallerChair(row) ? -1000 : row.bonusType is 4 or 5 ? 0 : 1000) + row.GetCoinPrice()) : null;
        // Small comforts can wait until there are glints to spare.
        if (curio != null && (IsTallerChair(curio) || curio.bonusType is 4 or 5 || State.GetCoin() >= SavedGlints)
            && Pay(new Cost(curio.GetCoinPrice(), AppData.CURRENCY_COIN, 0)))
        {
            curio.Buy();
            return;
        }
        // Once the best people have reached their limits, glints are saved to draw jobs: these call better people, or awaken the best.
        GachaType wanted = HaveBestLearnt() ? GachaType.Job : GachaType.Equip;
        // Glints finish a town's rank-up sooner, but only at low ranks: later there's better use for them.
        if (wanted == GachaType.Equip && game.Rank < Settled) HurryRanks();
        if (!State.CheckStartFlag(AppData.StartFlag.GachaStart)) return;
        foreach (GachaType type in draws_)
        {
            if (!GachaSystem.CanLot((int)type)) continue;
            int price = GachaSystem.GetCoinCost((int)type, 1);
            if (!State.UseGachaTicket((int)type, 1)
                && (type != wanted || State.GetCoin() < (type == GachaType.Job ? price : 2 * price) || !Pay(new Cost(price, AppData.CURRENCY_COIN, 0))))
                continue;
            State.Push(SubForm.CreateGacha((int)type, 1));
            return;
        }
    }

    /// <summary>A taller chair raises the highest rank that a town can have. Once a town has that rank, nothing matters more.</summary>
    private static bool IsTallerChair(ValuableData row) =>
        row.bonusType == ValuableData.VALUABLE_TYPE_TOWN_RANK && IsAtHighestRank;

    private static bool IsAtHighestRank => Towns.townsCache.Any(TownSystem.IsMaxTownRank);

    private static bool HaveBestLearnt() =>
        Towns.townsCache is [var town, ..]
            && TownSystem.GetResidents(World, town, inFrined: false).OrderByDescending(GetStrength).Take(Fighters).Count(e => !CanLearn(e)) >= Fighters / 2;

    /// <summary>Finishes long upgrades of town halls at once for glints, if that costs at most half of the player's glints.</summary>
    private static void HurryRanks()
    {
        foreach (Entity town in Towns.townsCache)
            if (town.town.townhall.facility is { isUpgrading: true } hall && UpgradeSystem.CalcSpeedUpCost(hall.remainingUpgradeTimeSeconds) is var cost
                && 2 * cost <= State.GetCoin()
                && hall.remainingUpgradeTimeSeconds > LongWait && Pay(new Cost(cost, AppData.CURRENCY_COIN, 0))) UpgradeSystem.FinishSoon(town.town.townhall);
    }

    private static bool Has(int category) =>
        World.GetSubSet(ComponentType.Facility).entities.Any(e => e is { isDestroyed: false, hasMapChip: true, hasConstruction: false }
            && e.mapChip.data.category == category);

    /// <summary>
    /// Uses a cart, which fills the town's stores with a material, if the next rank lacks that material or the first town has nearly run out of it.
    /// </summary>
    private void EmptyCarts(Entity town)
    {
        if (Data.itemData.FirstOrDefault(item => item is { bonusCategory: ItemData.BONUS_CATEGORY_FILL_POINT } && State.GetItemStock(town, item) > 0
            && (item.bonusType == saved_ || town == Towns.townsCache[0]
                && State.GetPoint(item.bonusType, town) * 100 < State.GetMaxPoint(item.bonusType, town) * NearlyEmpty)) is { } cart)
            State.ExecuteItem(World, cart.id);
    }

    /// <summary>If the first town has less of a material than this, in percent of what it can store, it uses a cart that brings some.</summary>
    private const int NearlyEmpty = 8;

    /// <summary>Buys from the Supply Wagon what the hall's next rank lacks.</summary>
    private static void BuyParts(Entity town)
    {
        foreach (int[] pair in GetParts(town.town.townhall)) GetParts(town, pair[0], pair[1], isForHall: true);
    }

    /// <summary>Pennies that the hall's next parts don't need.</summary>
    private static int CountSpare(Entity town) => State.GetCoinDeposit(town, ItemData.CopperCoinItem!) - SavedPennies
        - GetParts(town.town.townhall).Sum(part => Math.Max(part[1] - State.GetItemStock(town, Data.itemData[part[0]]), 0)
            * (Array.Find(Data.materialShopData, row => row?.saleItemId == part[0])?.GetPrice(ItemData.CoinType.Copper) ?? 0));

    /// <summary>Troughs and fields that are used up get what they want from the Supply Wagon.</summary>
    private void Refill(Entity town)
    {
        if (World.GetSubSet(ComponentType.Facility).entities.FirstOrDefault(e => e is { isDestroyed: false, hasMapChip: true, facility.isUseCountLocked: true }
            && e.facility.belongTown == town && e.facility.data.useCountLimitUnlockItemId != -1) is not { } used) return;
        FacilityData data = used.facility.data;
        // At low ranks the supplies may be paid with pennies that are saved for the town hall, unless the hall lacks parts right now.
        if (GetParts(town, data.useCountLimitUnlockItemId, data.useCountLimitUnlockItemNum, isForHall: game.Rank < Settled && !LacksParts(town)))
            Game.Get<FacilitySystem>().UseCountUnlock(used);
    }

    private static int[][] GetParts(Entity e) => [.. e.facility.data.EnumerateLevelupItems(e.facility.limitLevel)];

    /// <summary>
    /// Buys the parts that a building's next level takes. Those that the town hall needs are kept for the hall, and some pennies are kept, too.
    /// </summary>
    private static bool GetSpareParts(Entity town, Entity e)
    {
        int[][] kept = GetParts(town.town.townhall);
        return Array.TrueForAll(GetParts(e),
            pair => GetParts(town, pair[0], pair[1] + kept.Where(part => part[0] == pair[0]).Sum(part => part[1]), isForHall: false));
    }

    private static bool GetParts(Entity town, int item, int count, bool isForHall)
    {
        while (State.GetItemStock(town, Data.itemData[item]) < count)
        {
            if (!Has(MapChipData.CATEGORY_MATRIAL_SHOP)
                || Data.materialShopData.FirstOrDefault(row => row is { isOnSale: true } && row.saleItemId == item) is not { } offer) return false;
            bool hasPennies = (isForHall ? State.GetCoinDeposit(town, ItemData.CopperCoinItem!) : CountSpare(town)) >= offer.GetPrice(ItemData.CoinType.Copper);
            // Parts can also be paid in bits, which the town gets from guests who look at exhibits.
            bool hasBits = State.GetCoinDeposit(town, ItemData.SilverCoinItem!) >= offer.GetPrice(ItemData.CoinType.Silver) + (isForHall ? 0 : SavedBits);
            if (!hasPennies && !hasBits || !offer.Buy(town, hasPennies ? ItemData.CoinType.Copper : ItemData.CoinType.Silver)) return false;
        }
        return true;
    }

    /// <summary>Sends a party of the town into the weakest cave. People who live with a Dozer are taken first, then the strongest of the others.</summary>
    private void ConquerCave(Entity town)
    {
        DungeonConquestSystem caves = Game.Get<DungeonConquestSystem>();
        DungeonConquest? cave = Enumerable.Range(0, CaveNumbers).Select(caves.SearchConquest)
            .Where(conquest => conquest is { state: (int)DungeonConquest.State.None } && !conquest.dungeon.IsNullOrDestroyed())
            .MinBy(conquest => conquest!.level);
        int defeats = State.save.ints![AppData.SAVEI_DUNGEON_LOSE_COUNT], strength = CountStrength(town);
        // The last third of the pep is left to explorers.
        if (cave == null || savesPep_ || 3 * State.GetStamina() < State.GetMaxStamina() || resting_.Count > 0 || game.Minutes < nextCave_
            || (IsOthersTurn ? town == Towns.townsCache[0] || !KeepsDozers(town) : defeats > caveDefeats_ && strength * 100 < caveStrength_ * Stronger)
            || !Gather(cave, town, DungeonConquestSystem.GetMaxMembersNum())) return;
        caves.StartConquest(cave);
        if (town != Towns.townsCache[0] || game.Minutes >= othersTurn_) othersTurn_ = game.Minutes + Hour;
        nextCave_ = game.Minutes + Training;
        if (town == Towns.townsCache[0]) (caveDefeats_, caveStrength_) = (defeats, strength);
    }

    /// <summary>
    /// Whether the next party for a cave comes from a town other than the first one. That's so once an hour, to let the Dozers of the other towns learn.
    /// </summary>
    private bool IsOthersTurn => game.Minutes >= othersTurn_ && game.Minutes < Math.Max(othersTurn_, nextCave_) + Training
        && Towns.townsCache.Skip(1).Any(KeepsDozers);

    private static bool KeepsDozers(Entity town) => Game.Get<MonsterSystem>().SearchAllyMonstersInTown(town).Any();

    private double othersTurn_, nextCave_;
    /// <summary>
    /// How many fights for caves had been lost, and how strong the first town was, when it last sent a party into one. After a defeat its people first get
    /// stronger.
    /// </summary>
    private int caveDefeats_, caveStrength_;
}
