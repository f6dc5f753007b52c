using System.Threading;
using BenchmarkDotNet.Attributes;

namespace benchmarks;

/// <summary>
/// The largest world a player gets: 60,000 entities. Limits: to build it 1 s, to go through all subsets 2 ms, to save 40 ms, to load 400 ms.
/// </summary>
[MemoryDiagnoser]
public class WorldBenchmarks
{
    internal const int SIZE = 160;
    private const int Covers = 20_000, People = 500, Buildings = 4_000, Plants = 6_000, Goods = 3_898;

    /// <summary>The component types by which the game's systems find their entities, more or less: a list for each subset.</summary>
    internal static readonly int[][] filters_ =
    [
        [0, 5], [0, 5, 2], [28], [18], [17], [20], [23], [24], [43], [11], [11, 5], [0, 1], [0, 2, 4], [2, 12], [15], [32], [38], [26], [27], [21],
        [42], [29], [47], [44], [50], [33], [34], [35], [36], [37], [39], [40], [41], [45], [48], [49], [51], [19], [16], [10], [31], [6], [0, 5, 4],
        [7, 2], [14], [25], [13], [0, 3], [28, 18], [28, 20],
    ];

    private World world_ = null!;
    private Subset[] subsets_ = [];
    private byte[] saved_ = [];
    private int ground_, cover_, building_;

    [GlobalSetup]
    public void Setup()
    {
        LoadTables();
        AppData.GetInstance().save_ = AppData.CreateSave();
        AppData.GetInstance().save.ints![AppData.SAVEI_SAVEDATA_APPLI_VERSION] = AppData.APPLI_VERSION;
        Data.GetInstance().InitAllData();
        ground_ = First(MapChipData.TYPE_TERRAIN);
        cover_ = First(MapChipData.TYPE_ROAD);
        building_ = First(MapChipData.TYPE_BUILDING);
        world_ = Build();
        subsets_ = [.. filters_.Select(filter => world_.GetSubSet(Filter.And(filter)))];
        Save();
    }

    /// <summary>Loads the tables as the game does behind its title.</summary>
    internal static void LoadTables()
    {
        var host = new NullHost(480, 800) { IsLogging = false };
        Platform.Host = host;
        var loop = new FrameLoop(host, new Main());
        loop.Start();
        while (AppData.GetInstance().frmBoot_?.State != BootForm.STATE_MENU)
        {
            loop.Step();
            Thread.Sleep(1);
        }
        ((IHostApp)Main.GetInstance()).Quit();
    }

    private static int First(int type) => Data.mapChipData.First(row => row?.type == type).id;

    [Benchmark]
    public World Build()
    {
        Worlds.Reset();
        World world = Worlds.Instance.Main;
        foreach (int[] filter in filters_) world.GetSubSet(Filter.And(filter));
        world.AddSystems(Systems.CreateSystems(world));
        world.CreateRealm();
        MapComponent map = world.CreateMap(SIZE, SIZE, 48, 24, 24, 24, 16, 16).map;
        for (int i = 0; i < SIZE * SIZE; i++)
        {
            Entity ground = world.CreateMapChip(i % SIZE, i / SIZE, 0, 4, 1, 0, 0, 5, stepX: 24, stepZ: 24, animation: false, dataId: ground_);
            ground.Off(Entity.FLAG_NOT_SERIALIZE);
            map.mapChips[i / SIZE][i % SIZE] = ground;
            if (i >= Covers) continue;
            Entity cover = world.CreateMapChip(i % SIZE, i / SIZE, 1, 4, 1, 0, 0, 5, stepX: 24, stepZ: 24, animation: false, dataId: cover_);
            cover.Off(Entity.FLAG_NOT_SERIALIZE);
            cover.cell.parent = ground;
            ground.cell.children.Add(cover);
        }
        for (int i = 0; i < People; i++) world.CreateHuman(i * 7, 0, i * 5, 0, 0, 0, level: 1, isAlly: false, initPotentialLevel: 0);
        for (int i = 0; i < Buildings; i++)
            world.CreateBuilding(i % SIZE, i / SIZE, 0, 4, 1, 0, 5, 24, stepZ: 24, animation: true, dataId: building_, dir: 1, limitLevel: 0);
        for (int i = 0; i < Plants; i++) world.CreateNature(i % SIZE, i / SIZE, 0, 4, 1, 5, 24, 24, animation: true);
        for (int i = 0; i < Goods; i++) world.CreateMaterial(i % SIZE, 0, i / SIZE, 0, 3);
        return world;
    }

    /// <summary>Looks at every entity of every subset once, which is the most that the systems do in a frame.</summary>
    [Benchmark]
    public int Walk()
    {
        int destroyed = 0;
        foreach (Subset subset in subsets_)
            foreach (Entity entity in subset.Span)
                if (entity.isDestroyed) destroyed++;
        return destroyed;
    }

    [Benchmark]
    public int Save()
    {
        var stream = new ByteArrayOutputStream();
        world_.entityManager.UpdateSerializationEntities();
        world_.Serialize(stream);
        saved_ = stream.ToByteArray();
        return saved_.Length;
    }

    /// <summary>A whole save, with the tables, both backups and the files. A frame of the game has no more than 50 ms for it.</summary>
    [Benchmark]
    public void SaveGame() => AppData.GetInstance().SaveGame(auto: false, immediate: true);

    [Benchmark]
    public void Load() => world_.Deserialize(new ByteArrayInputStream(saved_));
}
