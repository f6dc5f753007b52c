using model.conquest;
using model.research;
using model.resident;
using static data.MapChipData;
using ComponentType = ecs.ComponentType;
using HumanComponent = ecs.HumanComponent;

namespace tests.screens;

/// <summary>
/// How much a player owns of everything, by its kind and name. The books, the random players and the closings ask this one list. What is new and can be owned
/// gets a line here.
/// </summary>
internal sealed class Ledger : Dictionary<(string Kind, string? Name), long>
{
    /// <summary>The kinds of which nothing ever goes by itself.</summary>
    public static readonly string[] Lasting =
        ["gear", "skill", "curio", "exhibit", "person", "married", "child", "home", "dozer", "building", "right", "study"];

    private static World World => Worlds.Instance.Main;
    private static AppData State => AppData.GetInstance();
    private static T Get<T>() where T : BaseSystem => World.GetSystem<T>();

    private readonly bool isExact_;

    /// <param name="isExact">Whether it also tells how far everybody and everything has come. That takes longer.</param>
    public Ledger(bool isExact = false)
    {
        isExact_ = isExact;
        AddStocks();
        AddThings();
        AddPeople();
        AddBuildings();
        if (isExact) AddProgress();
    }

    private void Add(string kind, string? name, long count)
    {
        if (count == 0) return;
        this[(kind, name)] = this.GetValueOrDefault((kind, name)) + count;
        if (isExact_ && name != null) Add("all " + kind, null, count);
    }

    private void AddStocks()
    {
        Add("glint", null, State.GetCoin());
        foreach (Entity town in Get<TownSystem>().townsCache)
            for (int material = Param.Grass; material <= Param.MagicStone; material++)
                Add("material", Param.PicKeys[material], town.parameter.GetValue(material));
        foreach ((string kind, BaseData?[] rows) in ((string, BaseData?[])[])[("goods", Data.itemData), ("gear", Data.equipData), ("skill", Data.skillData),
            ("curio", Data.valuableData), ("exhibit", Data.collectionData)])
            foreach (BaseData? row in rows)
                if (row is IStock { stock: not 0 } goods && (row as EquipData)?.Check(EquipData.FLAG_EMPTY) != true) Add(kind, ((IName)row).name, goods.stock);
        // What has found no room in any store waits outside.
        foreach (DelayEvent waiting in State.delayEvents_)
            if (waiting.isGift && waiting.script!.ElementAtOrDefault(waiting.line) is { } gift)
                if (gift is [(int)Script.Type.Item, var item, var pieces, ..]) Add("goods", Data.itemData[item].name, pieces);
                else if (gift is [(int)Script.Type.Point, <= Param.MagicStone and var kind, var amount, ..]) Add("material", Param.PicKeys[kind], amount);
        // Which job a draw brings, the dice decide.
        Add("right", null, Data.jobData.Sum(job => job?.recruitChancesNum ?? 0));
        // What was put into a study, until it begins.
        foreach (Research study in Get<ResearchSystem>().researches)
        {
            // Also those that are finished: what is under way ends with what it brings.
            Add("study", null, study.researchCount + (study.state == Research.State.Running ? 1 : 0));
            for (int i = 0; i < study.points?.Length; i++)
                if (study.points[i] != 0) Add("material", Param.PicKeys[study.data.GetCostType(i)], study.points[i]);
        }
        // What a party finds in a cave is lost with it. From endless stairs it comes out in any case.
        foreach (DungeonConquest stairs in Get<DungeonConquestSystem>().conquests.Where(cave => cave.isEndlessDungeon))
            foreach (int chest in stairs.gotTreasureDataIds ?? []) Add("find", Data.treasureData[chest].name, 1);
    }

    /// <summary>What lies about, is stored or carried.</summary>
    private void AddThings()
    {
        foreach (Entity e in World.GetSubSet(ComponentType.Product))
            // What lies on a shelf of a shop goes with the shelf, what guests have bought is theirs, and what has lain about for too long blinks and vanishes.
            if (!e.isDestroyed && !IsOnShelf(e) && !IsGuests(e) && e.modifyAnimation is not { destroy: true })
                Add("goods", e.product.name, e.hasStock ? e.stock.num : 1);
        foreach (Entity e in World.GetSubSet(ComponentType.Material))
            if (!e.isDestroyed && !e.hasMapChip) Add("material", Param.PicKeys[e.material.data.GetParamId()], e.hasStock ? e.stock.num : 1);
        // An empty chest goes as soon as whoever has opened it does something else.
        foreach (Entity e in World.GetSubSet(ComponentType.Treasure))
            if (!e.isDestroyed && e.treasure.resultQueue is not { Count: 0 }) Add("chest", e.treasure.data.name, 1);
        foreach (Entity e in World.GetSubSet(ComponentType.Egg)) if (!e.isDestroyed) Add("egg", null, 1);
        foreach (Entity e in World.GetSubSet(ComponentType.Facility))
        {
            if (e.isDestroyed || !e.hasMapChip) continue;
            if (e.hasParameter) Add("pep", null, Param.GetValue(e, Param.Stamina));
            if (CoinSystem.IsCoinBox(e)) Add("goods", Data.itemData[e.facility.data.dataId].name, CoinSystem.GetDeposit(e));
        }
    }

    private static bool IsOnShelf(Entity goods) =>
        goods.hasCell && goods.cell.parent is { isDestroyed: false, hasMapChip: true } shelf && IsShelfForStore(shelf.mapChip.data.category);

    internal static bool IsGuests(Entity thing) => thing.position?.parent is { isDestroyed: false, hasVisitor: true };

    private void AddPeople()
    {
        foreach (Entity e in GetEverybody())
        {
            Add("person", null, 1);
            if (MarriageSystem.IsMarried(e)) Add("married", null, 1);
            if (e is { hasResident: true, resident.isLivingHouse: true }) Add("home", null, 1);
            if (e.human.staffId != -1) Add("post", null, 1);
            // A master's last lesson takes all that they still have.
            if (e.human.Check(HumanComponent.FLAG_MASTER)) continue;
            if (e.hasEquip) foreach (EquipData piece in e.equip.EnumerateEquip()) if (!piece.Check(EquipData.FLAG_EMPTY)) Add("gear", piece.name, 1);
            if (e.hasSkill) foreach (int id in e.skill.dataIds) if (id != -1) Add("skill", Data.skillData[id].name, 1);
        }
        Add("child", null, Get<FamilySystem>().EnumerateAllChildren().Count());
        Add("dozer", null, Get<MonsterSystem>().monstersNumInFarm);
        foreach (Entity e in World.GetSubSet(ComponentType.Ally)) if (e is { isDestroyed: false, hasMonster: true }) Add("dozer", null, 1);
    }

    /// <summary>Those who live in the realm, who wait to move, who have become masters, and grown children who haven't moved in yet.</summary>
    private static IEnumerable<Entity> GetEverybody() => TownSystem.GetOwnResidents(World).entities.Where(e => !e.isDestroyed)
        .Concat(Get<RelocationSystem>().relocators).Concat(Get<InheritSystem>().masterHumans)
        .Concat(Get<FamilySystem>().EnumerateAllChildren().Where(child => child.State == Child.STATE_WAITING).Select(child => child.Entity).OfType<Entity>());

    /// <summary>In stock, standing, and being built.</summary>
    private void AddBuildings()
    {
        foreach (MapChipData? row in Data.mapChipData) if (row != null) AddBuilding(row, row.facilityData?.stock ?? 0);
        foreach (Entity plot in World.GetSubSet(ComponentType.Land)) if (LandSystem.FindLandChip(plot.land) is { } chip) AddBuilding(chip, 1);
        foreach (Entity e in World.GetSubSet(ComponentType.MapChip))
            if (e.isDestroyed) continue;
            else if (e.hasConstruction)
            {
                if (ConstructionSystem.IsConstructionParent(e)) AddBuilding(e.construction.data, 1);
            }
            // What comes with a house stays as long as the house.
            else if (e.mapChip.data.Check(FLAG_PLACABLE) && !(e.hasFacility && e.facility.Check(FacilityComponent.FLAG_FIXTURE)))
                AddBuilding(e.mapChip.data, 1);
    }

    private void AddBuilding(MapChipData chip, int count)
    {
        if (Counts(chip)) Add("building", chip.name, count);
    }

    /// <summary>Each town brings hedges, and gates take their place: what there's no room for is gone.</summary>
    internal static bool Counts(MapChipData chip) => chip.Check(FLAG_PLACABLE) && !chip.facilityData.infiniteStock && chip.type != TYPE_BARRIER;

    private void AddProgress()
    {
        foreach (Entity town in Get<TownSystem>().townsCache)
        {
            string name = town.town.name;
            Add("rank", name, town.parameter[Param.Rank].value);
            Add("progress", name, town.parameter[Param.Rank].exp);
            for (int type = 0; type < Param.Stamina; type++) Add($"point {type}", name, State.GetPoint(type, town));
            foreach (ItemData coin in new[] { ItemData.CopperCoinItem!, ItemData.SilverCoinItem!, ItemData.GoldCoinItem! })
                Add(coin.name, name, State.GetCoinDeposit(town, coin));
            foreach ((int item, int count) in Get<ItemSystem>().GetStockTable(town) ?? []) Add($"item {item}", name, count);
        }
        foreach (EquipData? gear in Data.equipData) if (gear != null) Add($"gear at level {gear.level} of {gear.maxLevel}, {gear.exp}", $"{gear.id}", 1);
        // What waits to be given.
        foreach (DelayEvent waiting in State.delayEvents_.Where(waiting => waiting.isGift)) Add("waiting", string.Join(' ', waiting.script![waiting.line]), 1);
        foreach (Entity e in World.GetSubSet(ComponentType.Parameter))
            if (e is { isDestroyed: false, isDraft: false } && (e.hasHuman || e.hasMonster && !e.hasEnemy || e.hasEgg)) AddCreature("", e);
        foreach (Entity monster in Get<MonsterSystem>().GetMonstersInFarm()) AddCreature("farm", monster);
        foreach (Entity master in Get<InheritSystem>().masterHumans) AddCreature("master", master);
        foreach (Entity mover in Get<RelocationSystem>().relocators) AddCreature("moving", mover);
    }

    /// <summary>Numbers differ from game to game: people go by their names, others by what they are.</summary>
    private void AddCreature(string where, Entity e)
    {
        string levels = string.Join(' ', e.parameter.keys.Order().Select(key => e.parameter[key]).Where(param => param.level > 1 || param.exp > 0)
            .Select(param => $"{param.id}:{param.level}+{param.exp}"));
        string skills = e.hasSkill ? $"{e.skill.maxSlotNum} skills: {string.Join(' ', e.skill.dataIds)}" : "";
        Add("creature " + where, e.hasEgg ? $"egg {e.egg.dataId}, rank {e.egg.rank}, level {e.egg.level}+{e.egg.exp}, fed {e.egg.itemChargeNum}, {levels}"
            : e.hasMonster ? $"Dozer {e.monster.dataId}, rank {e.monster.rank}, level {e.monster.level}+{e.monster.exp} of {e.monster.maxLevel}, {skills}"
            : $"{e.human.name}, {e.human.job.name}, lives {e.parameter.GetValueOrDefault(Param.Life, 0)}, {levels}, {skills}", 1);
    }

    /// <summary>What there is more or less of than before.</summary>
    public Dictionary<(string Kind, string? Name), long> GetChanges(Ledger before) => before.Keys.Union(Keys)
        .Select(owned => (owned, Change: this.GetValueOrDefault(owned) - before.GetValueOrDefault(owned))).Where(line => line.Change != 0).ToDictionary();

    /// <summary>Empty when both hold the same.</summary>
    /// <param name="ignored">The kinds that don't count.</param>
    public string CompareWith(Ledger other, params string[] ignored) => string.Join('\n', GetChanges(other).Keys.Where(owned => !ignored.Contains(owned.Kind))
        .OrderBy(owned => $"{owned}", StringComparer.Ordinal).Take(12)
        .Select(owned => $"{owned.Kind} {owned.Name}: {this.GetValueOrDefault(owned)} | {other.GetValueOrDefault(owned)}"));
}
