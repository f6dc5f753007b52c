namespace balance;

// Errands, rights to trades, surplus goods, carts, guards and exhibits.
internal sealed partial class Player
{
    /// <summary>Minutes for an errand; then the next one is tried.</summary>
    private const int Errand = 15;
    private const int KeptGoods = 30;

    private readonly Dictionary<int, double> triedErrands_ = [];

    /// <summary>The day's errands one after the other, the smallest first.</summary>
    private void RunErrands()
    {
        if (!Has(MapChipData.CATEGORY_MISSION)) return;
        MissionSystem errands = Game.Get<MissionSystem>();
        errands.MissionClearCheck();
        if (errands.challengingMissionData is { } now && game.Minutes - triedErrands_.GetValueOrDefault(now.id) < Errand) return;
        MissionData? next = Data.missionData.Where(row => row is { IsOpen: true, IsComplete: false }).OrderBy(row => triedErrands_.GetValueOrDefault(row.id))
            .ThenBy(row => row.clearBorder - row.nowValue).FirstOrDefault();
        if (next == null || next == errands.challengingMissionData) return;
        errands.Challenge(next);
        triedErrands_[next.id] = game.Minutes;
    }

    /// <summary>
    /// Buys a right to call somebody of a simple trade. Without room for another house, only a right that can awaken a fighter is bought.
    /// </summary>
    private void BuyRights()
    {
        // Once a town has the highest rank that it may reach, glints are saved for the taller chair, a curio that lets it rise further.
        if (bridalTown_ != null || IsAtHighestRank || SavesForFight || State.GetCoin() < JobData.CalcJobPurchaseCost(SimpleRank, discount: true)
            || !Has(MapChipData.CATEGORY_JOB)
            || Array.Exists(Data.jobData, row => row is { isFound: true } && CanCall(row))) return;
        JobData[] offers = [.. Data.jobData.Where(row => row is { isUnreleased: false, saleCount: > 0, IsBuyLimit: false, rank: SimpleRank }
            && State.CheckTerm(row.saleCond, allowNoTerm: false))];
        bool hasRoom = Towns.townsCache.Any(town => !TownSystem.IsResidentsFull(World, town) && FindPlots(town).Length > 0);
        JobData? offer = hasRoom ? offers.MinBy(row => Towns.townsCache.Sum(town => TownSystem.CountWorkers(World, town, row)))
            : offers.FirstOrDefault(row => FindSleeper(GetBest(), row) != null);
        if (offer == null || !Pay(new Cost(JobData.CalcJobPurchaseCost(offer.rank, discount: true), AppData.CURRENCY_COIN, 0))) return;
        offer.AddPurchaseCount();
        State.Push(SubForm.CreateNewJobFind(offer.id, 1));
    }

    private const int SimpleRank = 2;

    private static IEnumerable<Entity> GetBest() =>
        TownSystem.GetOwnResidents(World).entities.OrderByDescending(GetStrength).Take(BossConquestSystem.GetMaxMembersNum());

    /// <summary>Sells what the town has too much of to the Buyer, a shop that pays in pennies.</summary>
    private static void SellSurplus(Entity town)
    {
        if (!Has(MapChipData.CATEGORY_BUYER_SHOP)) return;
        foreach (ItemData row in Data.itemData)
            if (row is { isFound: true, category: ItemData.CATEGORY_ITEM or ItemData.CATEGORY_GLOBAL_ITEM, canExchange: true }
                && State.GetOwned(town, row) > KeptGoods + row.copperCoinExchangeRateNum) State.Sell(town, row);
    }

    /// <summary>Carts fetch what the next rank lacks, or else what the town is shortest of, from the town that has most of it.</summary>
    private void SendCarter(Entity town)
    {
        if (Towns.townsCache.Length < 2) return;
        RetireUselessCarters(town);
        Entity[] parks = [.. GetCartParks(town)];
        int[] fetched = Array.ConvertAll(parks, park => park.facility.GetFirstStaff() is { isDestroyed: false } carter ? GetCargo(carter) : -1);
        int cargo = saved_ != -1 && Array.IndexOf(fetched, saved_) == -1 ? saved_
            : materials_.Except(fetched).MinBy(id => State.GetPoint(id, town) * 100 / Math.Max(State.GetMaxPoint(id, town), 1));
        Entity from = Towns.townsCache.Where(other => other != town).MaxBy(other => State.GetPoint(cargo, other))!;
        if (State.GetPoint(cargo, from) <= State.GetPoint(cargo, town)) return;
        if (FindFreePost(town, MapChipData.CATEGORY_CART_PARK) is { } free)
        {
            if (TownSystem.GetResidents(World, town, inFrined: false)
                .Where(e => IsFit(e) && e.human.staffId == -1 && e.ai.priorityState == 0 && !GetBest().Contains(e) && !IsLoved(e))
                .MinBy(GetStrength) is { } newcomer)
                AISystem.HireCarter(free, newcomer, from, cargo, 0);
        }
        else if (cargo == saved_ && parks.Length > 0 && parks[0].facility.GetFirstStaff() is { isDestroyed: false } carter
            && !carter.human.Check(HumanComponent.FLAG_CONQUEST))
        {
            AISystem.RetireCarter(parks[0], carter);
            AISystem.HireCarter(parks[0], carter, from, cargo, 0);
        }
    }

    private static readonly int[] materials_ = [Param.Wood, Param.Iron, Param.MagicStone, Param.Food, Param.Grass];

    private static IEnumerable<Entity> GetCartParks(Entity town) =>
        World.GetSubSet(ComponentType.Facility).entities.Where(e => e is { isDestroyed: false, hasMapChip: true, hasConstruction: false }
            && e.mapChip.data.category == MapChipData.CATEGORY_CART_PARK && e.facility.belongTown == town);

    private static int GetCargo(Entity carter) => carter.ai.bi.Get(BKI.TRANSPORT_CARGO_PARAM_ID, defaultValue: -1);

    /// <summary>
    /// Ends trips to a town that has much less by now. Else two towns would fetch the same wood from each other, and the poorer one might never rise.
    /// </summary>
    private static void RetireUselessCarters(Entity town)
    {
        foreach (Entity park in GetCartParks(town).ToArray())
            if (park.facility.GetFirstStaff() is { isDestroyed: false } carter && GetCargo(carter) is var cargo and not -1
                && World.GetEntity(carter.ai.bl.Get(BKL.TRANSPORT_DESTINATION_TOWN_ENTITY_ID, defaultValue: -1)) is { isDestroyed: false } from
                && 2 * State.GetPoint(cargo, from) < State.GetPoint(cargo, town)) AISystem.RetireCarter(park, carter);
    }

    /// <summary>Puts a guard on the tower, except in a young town, where everybody builds. The best fighters are kept for other duties.</summary>
    private static void ManTower(Entity town)
    {
        if (CountPeople(town) <= Settlers) return;
        if (FindFreePost(town, MapChipData.CATEGORY_TOWER) is { } tower && TownSystem.GetResidents(World, town, inFrined: false)
            .Where(e => IsFit(e) && e.human.staffId == -1 && e.ai.priorityState == 0 && !GetBest().Contains(e) && !IsLoved(e))
            .MaxBy(GetStrength) is { } guard)
            TownSystem.AttachStaff(tower, guard, 0);
    }

    /// <summary>An empty shelf gets the best piece there is for it.</summary>
    private static void Exhibit(Entity town)
    {
        CollectionSystem collections = Game.Get<CollectionSystem>();
        foreach (Entity home in GetHomes(town))
            foreach (Entity shelf in home.land.furnitures.FindAll(e => e is { isDestroyed: false, hasMapChip: true, hasConstruction: false }
                && e.mapChip.data.category == MapChipData.CATEGORY_EXHIBITION_SHELF && AISystem.SearchExhibit(e) == null))
                if (CollectionSystem.ChooseRow(home.land.houseData.category) is { } piece) collections.Exhibit(shelf, piece);
    }
}
