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
        using var realm = new Realm(0);
        World world = Realm.World;
        GrownRealm.ClearFog(world);
        GrownRealm.Settle(realm.Run, 5);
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
        GrownRealm.Settle(realm.Run, 5);
        TownSystem towns = world.GetSystem<TownSystem>();
        // Caves open only outside the towns.
        Assert.All(world.GetSystem<EnemyBaseSystem>().dungeons, cave => Assert.True(towns.IsOutOfTownTerritory(cave.cell.xi, cave.cell.yi)));
        // New caves open, and spare all buildings.
        Assert.True(GetBuildings(world).Length > buildings.Length + 100);
        Assert.All(buildings, e => Assert.False(e.isDestroyed));
        // Each cave looks like the ground around it.
        Assert.True(world.GetSystem<EnemyBaseSystem>().dungeons.Select(cave => cave.mapChip.dataId).Distinct().Count() > 1);
    }

    [Fact]
    public void A_cave_opens_under_the_full_moon()
    {
        using var run = new GameRun();
        var realm = Realm.MakeSample(run);
        GrownRealm.ClearFog(realm.World);
        int[] ints = AppData.GetInstance().save.ints!;
        (ints[AppData.SAVEI_BEST_TOWN_RANK], ints[AppData.SAVEI_MONTH], ints[AppData.SAVEI_TIME]) = (20, residents.Life.FullMoon, 21 * 3600);
        EnemyBaseSystem dangers = realm.World.GetSystem<EnemyBaseSystem>();
        ints[AppData.SAVEI_MONTH]++;
        for (int i = 0; i < 5000; i++) dangers.Update(0);
        // On other nights no cave opens.
        Assert.Equal(0, dangers.dungeonsCount);
        ints[AppData.SAVEI_MONTH]--;
        for (int i = 0; i < 5000 && dangers.dungeonsCount == 0; i++) dangers.Update(0);
        // Under the full moon a cave opens.
        Assert.Equal(1, dangers.dungeonsCount);
        // The player hears of a new cave.
        Assert.True(Realm.Tells(Language.LT("洞窟が出現しました")));
        Data.rankData[20].maxDangeons = 1;
        for (int i = 0; i < 20_000; i++) dangers.Update(0);
        // There are only as many caves at a time as the rank of the best town allows.
        Assert.Equal(1, dangers.dungeonsCount);
    }

    [Fact]
    public void The_stage_of_a_show_stands_there_in_its_hour()
    {
        using var realm = new Realm();
        GrownRealm.ClearFog(Realm.World);
        GuerrillaSystem shows = Realm.World.GetSystem<GuerrillaSystem>();
        foreach (GuerrillaData row in Data.guerrillaData) row.date = -1;
        DateTime now = DateTimeOffset.FromUnixTimeMilliseconds(AppData.GetTimeMillis()).LocalDateTime;
        (Data.guerrillaData[0].date, Data.guerrillaData[0].hour) = (now.Day, (now.Hour + 12) % 24);
        shows.UpdatePelzoDungeon();
        // Outside the hour of a show there's no stage.
        Assert.Null(shows.pelzoDungeon);
        // This hour may end just now.
        for (int hour = 0; hour < 2; hour++)
        {
            DateTime time = now.AddHours(hour);
            (Data.guerrillaData[hour].date, Data.guerrillaData[hour].hour) = (time.Day, time.Hour);
        }
        // Not every place that it finds will do: then it tries another one.
        for (int i = 0; i < 100 && shows.pelzoDungeon == null; i++) shows.UpdatePelzoDungeon();
        // In the hour of a show its stage stands on the map, and the player hears of it.
        Assert.True(shows.pelzoDungeon is { isDestroyed: false });
        Assert.True(Realm.Tells(Language.LT(Define.GUERRILLA_DADOD_DUNGEON_APPEAR_POPUP_TEXT)));
        realm.LookAt(shows.pelzoDungeon.cell.xi, shows.pelzoDungeon.cell.yi);
        // Over the stage hangs a sign that leads to the show.
        Assert.True(towns.TownTests.HasSign(realm, shows.pelzoDungeon, resource.ButtonIds.SpFacility, frames: 100));
        Realm.Touch(resource.ButtonIds.SpFacility, shows.pelzoDungeon);
        Assert.IsType<GuerrillaDungeon>(Realm.Top);
        Realm.State.PopAllSubForms();
        // After its hour the stage is gone.
        foreach (GuerrillaData row in Data.guerrillaData) row.date = -1;
        shows.UpdatePelzoDungeon();
        Assert.Null(shows.pelzoDungeon);
    }

    private static Entity[] GetBuildings(World world) =>
        [.. world.GetSubSet(ComponentType.MapChip).entities.Where(e => e.mapChip.data.type == MapChipData.TYPE_BUILDING)];
}
