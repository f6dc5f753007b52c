/*
 * Walks a Beginner through the start of the game on the real tables, and checks the buildings
 * where people work. The walk is one long order of steps: each can set off events whose gifts a
 * later step spends, so moving a line can break one far below it. Build, Call, UseItem and the
 * like fail by themselves when something is missing; the assertions in between check the switches
 * that events must have opened by then. The last line asks whether the whole tutorial was done on
 * the way.
 */
using content.check;
using data;
using Type = ext.util.Script.Type;

namespace tests.tables;

/// <summary>The first hour of a new game, step by step: nothing may ask for what hasn't been given yet.</summary>
public class FirstHourTests
{
    /// <summary>
    /// Row numbers in the tables, here of map chips, then of houses, jobs, items and an area. If a
    /// row moves, its number has to follow, or the walk uses another row.
    /// </summary>
    private const int TownHall = 59, HayStore = 62, WoodStore = 63, Larder = 64, BreadField = 74, Signpost = 79, Spring = 81, Lookout = 82, ThinkingShed = 88,
        CurioCabinet = 91, TrophyBoard = 92, ErrandBoard = 93, PennyBox = 71, PlotS = 167, PlotM = 168;
    private const int Cottage = 0, WeaponShop = 2, ToolShop = 4;
    private const int Neighbour = 5, NightGuard = 10, Apprentice = 15, Farmer = 20, Porter = 22, Shopkeeper = 23, Thinker = 24, Smith = 27;
    private const int Breakfast = 1, JobTicket = 7, HurryWhistle = 15, OldCharter = 69;
    private const int Harbour = 15;

    /// <summary>Nobody studies, digs or watches where nobody can be put to work.</summary>
    [Fact]
    public void Buildings_that_work_through_people_take_them()
    {
        TableSet.Load(file => File.ReadAllText(Repository.Path("content", "tables", file)));
        MapChipData[] workplaces = Array.FindAll(Data.mapChipData, row => row is
        {
            type: MapChipData.TYPE_BUILDING,
            category: MapChipData.CATEGORY_TOWER or MapChipData.CATEGORY_CART_PARK or MapChipData.CATEGORY_MINE or MapChipData.CATEGORY_LAB,
        });
        // Keeps the two checks below from passing on an empty list, and makes whoever adds a
        // workplace look here.
        Assert.Equal(5, workplaces.Length);
        Assert.All(workplaces, row => Assert.True(row.facilityData.Check(FacilityData.FLAG_ASSIGNABLE), row.name));
        // Nobody spends free time at a workplace: they would sit in the place of who works there.
        Assert.All(workplaces, row => Assert.False(row.facilityData.Check(FacilityData.FLAG_USE), row.name));
    }

    [Fact]
    public void No_step_needs_what_is_still_to_come()
    {
        TableSet.Load(file => File.ReadAllText(Repository.Path("content", "tables", file)));
        // Comes after the load, because the constructor reads the rows and runs the opening event.
        var player = new Beginner();

        player.Build(TownHall);
        // The Beginner doesn't know the world, so residents, ground and towns are told to it by
        // hand. The rank has to be among them before the first RaiseRank().
        player.Reach(Type.ResidentsNum, 1);
        player.Reach(Type.Rank, 1);
        player.Reach(Type.AreaOpenNum, 9);
        player.Reach(Type.TownsNum, 1);
        player.Call(Neighbour);
        player.Settle(PlotS, Cottage);
        player.Call(Farmer);
        player.Build(BreadField);
        player.Build(HayStore);
        player.Build(WoodStore);
        player.UseMenu(1);
        // Holds only if the events so far have given three of them; the test itself never hands
        // out items.
        player.UseItem(Breakfast, 3);
        // Stands after the stores, since their room counts only once they are built. What is
        // gathered here has to pay for the Spring and the first rise in rank.
        player.Gather();
        player.Build(Spring);
        player.UseMenu(4);
        player.Count(Type.DispatchCount);
        Assert.True(player.IsOpen(Type.EnableHighSpeed));
        player.Reach(Type.ChallengeableBossCount, 1);
        player.Reach(Type.CloudRemovedNum, 5);

        // From rank 1 to 2. Six more rises follow, each with a Gather() before it, so the walk
        // ends at rank 8.
        player.RaiseRank();
        player.Call(Porter);
        player.Call(NightGuard);
        player.Gather();
        player.Settle(PlotS, Cottage);
        player.Build(Larder);
        player.Gather();
        player.RaiseRank();
        player.UseMenu(3);
        player.Call(Thinker);
        player.Gather();
        player.Build(ThinkingShed);
        player.Count(Type.BossBattleSortieCount);
        player.Count(Type.AreaOpenNum);
        player.UseMenu(7);

        player.Gather();
        player.RaiseRank();
        Assert.True(player.IsOpen(Type.EnableGacha));
        player.UseItem(JobTicket);
        // Makes sure that there is a study to begin with before one is counted as finished: some
        // row must ask for no more than 3 in its first condition and start at level 1.
        Assert.Contains(TableSet.Rows<ResearchData>(), row => row.findTermScript![0][1] <= 3 && row.minLevel == 1);
        player.Count(Type.ResearchCount);
        // The area is a fact of the world, so no event gives it; it is told before the steps that
        // may depend on it.
        player.Learn(Type.AreaOpen, Harbour);
        player.Build(Signpost);
        Assert.True(player.IsOpen(Type.EnableVisitor));
        player.Count(Type.TotalVisitorNum);

        player.Gather();
        player.RaiseRank();
        Assert.True(player.IsOpen(Type.EnableBuildSkip));
        player.UseItem(HurryWhistle, 3);
        player.Call(Apprentice);
        player.Build(ErrandBoard);
        player.Build(WoodStore);
        Assert.True(player.IsOpen(Type.EnableDangeon));
        player.Count(Type.DangeonsNum);
        player.Count(Type.DungeonSortieCount);
        player.Count(Type.DungeonVictoryCount);

        player.Gather();
        player.RaiseRank();
        player.Call(Shopkeeper);
        player.Gather();
        player.Settle(PlotM, ToolShop);
        player.Build(PennyBox);
        player.Gather();
        player.RaiseRank();
        player.Call(Smith);
        player.Gather();
        player.Settle(PlotS, WeaponShop);
        player.Build(CurioCabinet);
        // Looked up by its effect, so the row may move. It is paid for twice over: with as many
        // charters as its first condition names, and with glints.
        ValuableData saddle = TableSet.Rows<ValuableData>().First(row => row.bonusType == ValuableData.VALUABLE_TYPE_BOSS_CONQUEST_MEMBERS_NUM_MAX);
        player.UseItem(OldCharter, saddle.buyTerm![0][2]);
        player.PayGlints(saddle.coinPrice);
        player.Gather();
        player.RaiseRank();
        player.Gather();
        player.Build(Lookout);
        player.Build(TrophyBoard);

        // Compares the whole lists, so one step that was skipped fails the test. The done steps
        // come from a set and are sorted; the table's rows must stand in rising order of id to
        // match.
        Assert.Equal(TableSet.Rows<TutorialData>().Select(step => step.id), player.Tutorials.Order());
    }
}
