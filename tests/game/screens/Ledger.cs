namespace tests.screens;

/// <summary>All that the player owns, line by line: glints, coins, goods, gear, eggs, people, Dozers and ranks.</summary>
internal sealed class Ledger
{
    private readonly SortedDictionary<string, string> lines_ = new(StringComparer.Ordinal);

    private static AppData State => AppData.GetInstance();

    public static Ledger Take(World world)
    {
        var ledger = new Ledger();
        ledger.AddGoods();
        foreach (Entity town in world.GetSystem<TownSystem>().townsCache) ledger.AddTown(world, town);
        foreach (Entity e in world.GetSubSet(ComponentType.Parameter))
            if (e is { isDestroyed: false, isDraft: false } && (e.hasHuman || e.hasMonster && !e.hasEnemy || e.hasEgg)) ledger.AddCreature("", e);
        foreach (Entity monster in world.GetSystem<MonsterSystem>().GetMonstersInFarm()) ledger.AddCreature("farm", monster);
        foreach (Entity master in world.GetSystem<InheritSystem>().masterHumans) ledger.AddCreature("master", master);
        foreach (Entity mover in world.GetSystem<RelocationSystem>().relocators) ledger.AddCreature("moving", mover);
        return ledger;
    }

    private void AddGoods()
    {
        Add("glints", State.GetCoin());
        foreach (BaseData?[] table in (BaseData?[][])[Data.itemData, Data.equipData, Data.skillData, Data.valuableData, Data.collectionData,
            Data.mapChipData])
            foreach (BaseData? row in table)
            {
                if (row is IStock { stock: not 0 } goods)
                {
                    Add($"{row.GetType().Name} {row.id}", goods.stock);
                    Add($"all {row.GetType().Name}", goods.stock);
                }
                if (row is EquipData gear) Add($"gear {row.id}", $"level {gear.level} of {gear.maxLevel}, {gear.exp}");
            }
        // Which job a draw brings, the dice decide.
        Add("rights", Data.jobData.Sum(job => job?.recruitChancesNum ?? 0));
        foreach (DelayEvent waiting in State.delayEvents_.Where(waiting => waiting.isGift))
            Add($"waiting {string.Join(' ', waiting.script![waiting.line])}", 1);
    }

    private void AddTown(World world, Entity town)
    {
        string name = town.town.name;
        Add(name + " rank", $"{town.parameter[Param.Rank].value}, {town.parameter[Param.Rank].exp}");
        for (int type = 0; type < Param.Stamina; type++) Add($"{name} point {type}", State.GetPoint(type, town));
        foreach (ItemData coin in new[] { ItemData.CopperCoinItem!, ItemData.SilverCoinItem!, ItemData.GoldCoinItem! })
            Add($"{name} {coin.name}", State.GetCoinDeposit(town, coin));
        foreach ((int item, int count) in world.GetSystem<ItemSystem>().GetStockTable(town) ?? [])
            if (count != 0) Add($"stored item {item}", count);
    }

    /// <summary>Numbers differ from game to game: people go by their names, others by what they are.</summary>
    private void AddCreature(string where, Entity e)
    {
        string levels = string.Join(' ', e.parameter.keys.Order().Select(key => e.parameter[key]).Where(param => param.level > 1 || param.exp > 0)
            .Select(param => $"{param.id}:{param.level}+{param.exp}")), skills = e.hasSkill ? $"{e.skill.maxSlotNum} skills: {string.Join(' ', e.skill.dataIds)}" : "";
        if (e.hasEgg) Add($"{where} egg {e.egg.dataId}, rank {e.egg.rank}, level {e.egg.level}+{e.egg.exp}, fed {e.egg.itemChargeNum}, {levels}", 1);
        else if (e.hasMonster) Add($"{where} Dozer {e.monster.dataId}, rank {e.monster.rank}, level {e.monster.level}+{e.monster.exp} of {e.monster.maxLevel}, {skills}", 1);
        else Add($"{where} {e.human.name}, {e.human.job.name}, lives {e.parameter.GetValueOrDefault(Param.Life, 0)}, {levels}, {skills}", 1);
    }

    private void Add(string line, int count) => lines_[line] = (lines_.TryGetValue(line, out string? before) ? int.Parse(before) + count : count).ToString();

    private void Add(string line, string value) => lines_[line] = value;

    /// <summary>Empty when both hold the same.</summary>
    /// <param name="ignored">The lines that don't count.</param>
    public string CompareWith(Ledger other, Predicate<string>? ignored = null) => string.Join('\n', lines_.Keys.Union(other.lines_.Keys).Order(StringComparer.Ordinal)
        .Where(line => ignored?.Invoke(line) != true)
        .Select(line => (Line: line, Here: lines_.GetValueOrDefault(line, "-"), There: other.lines_.GetValueOrDefault(line, "-")))
        .Where(line => line.Here != line.There).Take(12).Select(line => $"{line.Line}: {line.Here} | {line.There}"));
}
