namespace tests.world;

/// <summary>New caves, which open by themselves.</summary>
public class CaveTests
{
    /// <summary>How many open in some hundred years of the realm.</summary>
    private const int Caves = 4000;

    [Fact]
    public void A_new_cave_spares_what_stands_on_the_island()
    {
        bool debug = Config.DEBUG;
        using var run = new GameRun();
        World world = GrownRealm.Begin(run);
        GrownRealm.ClearFog(world);
        GrownRealm.Settle(run, 5);
        Entity[] buildings = GetBuildings(world);
        Assert.Contains(buildings, e => e.mapChip.data.category == MapChipData.CATEGORY_GATE);
        try
        {
            Config.DEBUG = true;
            for (int i = 0; i < Caves; i++) world.GetSystem<EnemyBaseSystem>().GenerateDungeonDebug();
        }
        finally
        {
            Config.DEBUG = debug;
        }
        GrownRealm.Settle(run, 5);
        Assert.True(GetBuildings(world).Length > buildings.Length + 100);
        Assert.All(buildings, e => Assert.False(e.isDestroyed));
    }

    private static Entity[] GetBuildings(World world) =>
        [.. world.GetSubSet(ComponentType.MapChip).entities.Where(e => e.mapChip.data.type == MapChipData.TYPE_BUILDING)];
}
