/*
 * Plays through the tables without the game: it keeps stock, materials, open menus and counts, and
 * fails an assertion as soon as a step needs something that hasn't been given. The public methods
 * are the player's steps; those that change what a condition reads end in Look(), which runs each
 * event whose conditions hold and then moves the tutorial on. Execute() books what an event gives,
 * and later steps draw on that. The tables must be loaded before the constructor runs, since it
 * fills the start from their rows.
 */
using content.check;
using data;
using ext.util;
using parameter;
using Type = ext.util.Script.Type;

namespace tests.tables;

/// <summary>
/// A player on paper: does only what the game lets them do by now, and gets what the events give. It knows the rules of
/// the tables, not the world's.
/// </summary>
internal sealed class Beginner
{
    private const int Opening = 21;

    /// <summary>
    /// Build() needs menu 5, which isn't among these, so an event has to open it before the first
    /// building.
    /// </summary>
    private readonly HashSet<int> menus_ = [2, 6], events_ = [], houses_ = [], jobs_ = [];
    private readonly HashSet<Type> open_ = [];
    private readonly Dictionary<int, int> stock_ = [], built_ = [], items_ = [];
    private readonly Dictionary<Type, int> counts_ = [];
    private readonly HashSet<(Type, int)> facts_ = [];
    /// <summary>
    /// The index is the point type, as in Pay(), GetRoom() and the scripts' Type.Point, so the
    /// order of the entries matters.
    /// </summary>
    private readonly int[] points_ = [0, Define.INITIAL_GRASS, Define.INITIAL_WOOD, Define.INITIAL_FOOD, Define.INITIAL_IRON, Define.INITIAL_MAGIC_STONE, 100];
    private readonly HashSet<int> begun_ = [], done_ = [];
    private int glints_ = Define.INITIAL_COIN;

    public Beginner()
    {
        // Only chips known from the start get an entry; others count as 0 until an event adds
        // some. A chip without a facility, or with endless stock, gets 999, and Build() takes from
        // that number too.
        foreach (MapChipData chip in TableSet.Rows<MapChipData>().Where(chip => chip.Check(MapChipData.FLAG_INIT_FIND)))
            stock_[chip.id] = TableSet.Find<FacilityData>(chip.id) is { } facility ? facility.Check(FacilityData.FLAG_INFINITE_STOCK) ? 999 : facility.initNum
                : 999;
        houses_.UnionWith(TableSet.Rows<HouseData>().Where(house => !house.Check(HouseData.FLAG_HIDE)).Select(house => house.id));
        jobs_.UnionWith(TableSet.Rows<JobData>().Where(job => job.Check(JobData.FLAG_INIT_FIND) && job.initRecruitChancesNum > 0).Select(job => job.id));
        // Runs directly, whatever its conditions say. Look() isn't called here, so other events
        // wait for the player's first step.
        Execute(TableSet.Find<EventData>(Opening)!);
    }

    /// <summary>The steps of the tutorial that were shown and done.</summary>
    public IReadOnlyCollection<int> Tutorials => done_;

    public bool IsOpen(Type part) => open_.Contains(part);

    /// <summary>
    /// Moves one piece from stock to built before Look(), so the sum that BuildAndStockNum compares
    /// stays the same: 3 and 0 become 2 and 1. A missing material fails the test in Pay().
    /// </summary>
    public void Build(int chip)
    {
        Assert.Contains(5, menus_);
        Assert.True(stock_.GetValueOrDefault(chip) > 0, $"Chip {chip} isn't in stock.");
        stock_[chip]--;
        FacilityData facility = TableSet.Find<FacilityData>(chip)!;
        for (int type = Param.Grass; type < Param.Stamina; type++) Pay(type, facility.minCosts[type]);
        built_[chip] = built_.GetValueOrDefault(chip) + 1;
        Look();
    }

    /// <summary>A home on a plot: the house is free, the plot isn't.</summary>
    public void Settle(int plot, int house)
    {
        Assert.Contains(house, houses_);
        Build(plot);
        Count(Type.LandsNum);
        Count(Type.HomeownerNum);
        facts_.Add((Type.HouseBuildNum, house));
        facts_.Add((Type.HouseBuildNum, Script.ANY_HOUSE));
        // Build() and Count() have looked already, but before the two facts were added; without
        // this call an event that waits for the house would come a step late.
        Look();
    }

    /// <summary>
    /// A job stays in the set after a call, so it can be called again; only the number of residents
    /// grows.
    /// </summary>
    public void Call(int job)
    {
        Assert.True(IsOpen(Type.EnableResident), "Nobody can be called yet.");
        Assert.Contains(job, jobs_);
        Count(Type.ResidentsNum);
    }

    public void UseMenu(int menu) => Assert.Contains(menu, menus_);

    public void UseItem(int item, int number = 1)
    {
        Assert.True(items_.GetValueOrDefault(item) >= number, $"There are no {number} of item {item}.");
        items_[item] -= number;
        Look();
    }

    public void PayGlints(int price)
    {
        Assert.True(glints_ >= price, $"{price} glints of {glints_}.");
        glints_ -= price;
    }

    /// <summary>Residents gather until the stores of a town of this rank are full.</summary>
    public void Gather()
    {
        // Sets the amount instead of adding to it, so gathering twice gives no more than once.
        // Types beyond Param.Food keep what they have.
        for (int type = Param.Grass; type <= Param.Food; type++) points_[type] = GetRoom(type);
    }

    /// <summary>
    /// Pays what the town hall costs at the present rank, then takes the coins from the row of the
    /// next one. The rank must have been set with Reach() before, as the indexer throws without it.
    /// </summary>
    public void RaiseRank()
    {
        Assert.True(IsOpen(Type.EnableRankExpGet), "Ranks don't rise yet.");
        int rank = counts_[Type.Rank];
        FacilityData hall = TableSet.Find<FacilityData>(TableSet.Rows<MapChipData>().First(chip => chip.category == MapChipData.CATEGORY_TOWN_HALL).id)!;
        for (int type = Param.Grass; type < Param.Stamina; type++)
            Pay(type, FacilityData.EasingByLevel(hall.minLvupCosts[type], hall.maxLvupCosts[type], rank));
        glints_ += TableSet.Find<RankData>(rank + 1)!.bonusCoin;
        facts_.Add((Type.RankPointFull, 0));
        // Looks while the old rank still counts, so events that wait for full rank points run
        // before those that wait for the new rank.
        Look();
        Count(Type.Rank);
    }

    /// <summary>
    /// Sets the count, even to a lower number; Count() goes through here as well, so a changed
    /// count is followed by a look at the events.
    /// </summary>
    public void Reach(Type count, int value)
    {
        counts_[count] = value;
        Look();
    }

    public void Learn(Type fact, int id)
    {
        facts_.Add((fact, id));
        Look();
    }

    public void Count(Type count) => Reach(count, counts_.GetValueOrDefault(count) + 1);

    /// <summary>
    /// Each finished store for this material adds 50 to the 25 that a town holds anyway: none gives
    /// 25, two give 125.
    /// </summary>
    private int GetRoom(int type)
    {
        int stores = built_.Where(pair => TableSet.Find<FacilityData>(pair.Key) is { type: MapChipData.CATEGORY_WAREHOUSE } store
            && TableSet.Find<WarehouseData>(store.dataId)!.materialType == type).Sum(pair => pair.Value);
        return 25 + 50 * stores;
    }

    private void Pay(int type, int price)
    {
        Assert.True(points_[type] >= price, $"{price} of material {type} are needed, {points_[type]} are there.");
        points_[type] -= price;
    }

    /// <summary>Runs the events whose time has come, and follows the tutorial.</summary>
    private void Look()
    {
        // Searches from the top after each event, because what one gives can fulfil the conditions
        // of another. Execute() marks the row as run, so the loop comes to an end. Rows without
        // conditions are passed over: they run only when another event, or the constructor, calls
        // them.
        while (TableSet.Rows<EventData>()
            .FirstOrDefault(row => row.termScript is { Length: > 0 } && !events_.Contains(row.id) && Array.TrueForAll(row.termScript, Holds)) is { } next)
            Execute(next);
        // A step is done only if an earlier look has begun it. If its end already holds when its
        // start comes true, it is neither begun nor done, and so stays out of Tutorials: the
        // player was never shown it in time.
        foreach (TutorialData step in TableSet.Rows<TutorialData>())
            if (Array.TrueForAll(step.endTermScript!, Holds)) done_.UnionWith(begun_.Where(id => id == step.id));
            else if (Array.TrueForAll(step.startTermScript!, Holds)) begun_.Add(step.id);
    }

    /// <summary>
    /// Tests one condition; all of a row's must hold. Buildings and items carry an id before limit
    /// and comparison, plain counts don't, hence term[2], term[3] against term[1], term[2]. What
    /// was never counted is 0. PointFull comes true through Learn() only, not through Gather().
    /// </summary>
    private bool Holds(int[] term)
    {
        var type = (Type)term[0];
        return type switch
        {
            Type.AreaOpen or Type.Job or Type.OpenFlag => facts_.Contains((type, term[1])),
            Type.RankPointFull => facts_.Contains((type, 0)),
            Type.EventExeced => events_.Contains(term[1]),
            Type.PointFull => facts_.Contains((type, term[1])),
            Type.BuildAndStockNum => Compare(built_.GetValueOrDefault(term[1]) + stock_.GetValueOrDefault(term[1]), term[2], term[3]),
            Type.HouseBuildNum => facts_.Contains((type, term[1])),
            Type.Build => Compare(built_.GetValueOrDefault(term[1]), term[2], term[3]),
            Type.Item => Compare(items_.GetValueOrDefault(term[1]), term[2], term[3]),
            _ => Compare(counts_.GetValueOrDefault(type), term[1], term[2]),
        };
    }

    /// <summary>
    /// OVER and UNDER include the limit, OVER_UP and LESS don't: 3 against 3 holds for the first
    /// two only. Any other code means "not equal".
    /// </summary>
    private static bool Compare(int value, int limit, int comparison) => comparison switch
    {
        Script.COMPARA_OVER_UP => value > limit,
        Script.COMPARA_OVER => value >= limit,
        Script.COMPARA_UNDER => value <= limit,
        Script.COMPARA_LESS => value < limit,
        Script.COMPARA_EQUAL => value == limit,
        _ => value != limit,
    };

    private void Execute(EventData row)
    {
        // Marks events that another one calls too, so Look() doesn't run them again. Nothing here
        // asks whether a row has run, so a chain of Type.Event must not lead back to itself.
        events_.Add(row.id);
        foreach (int[] line in row.execScript ?? [])
            switch ((Type)line[0])
            {
                case Type.MenuOpen: menus_.Add(line[1]); break;
                case Type.Building: stock_[line[1]] = stock_.GetValueOrDefault(line[1]) + line[2]; break;
                case Type.Job: jobs_.Add(line[1]); break;
                case Type.House: houses_.Add(line[1]); break;
                case Type.Item: items_[line[1]] = items_.GetValueOrDefault(line[1]) + line[2]; break;
                case Type.Point: points_[line[1]] += line[2]; break;
                case Type.Event: Execute(TableSet.Find<EventData>(line[1])!); break;
                case Type.Coin: glints_ += line[1]; break;
                // Any other command counts as a switch: its type is remembered for IsOpen() and
                // its arguments are ignored.
                default: open_.Add((Type)line[0]); break;
            }
    }
}
