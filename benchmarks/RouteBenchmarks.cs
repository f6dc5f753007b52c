using ai.pathfinding;
using BenchmarkDotNet.Attributes;
using lumet.tarn.ai.pathfinding;

namespace benchmarks;

/// <summary>Finds a route from one corner of the largest map to the other: under 5 ms, and no garbage after the first search.</summary>
[MemoryDiagnoser]
public class RouteBenchmarks
{
    private MapChipNodeGraph graph_ = null!;

    /// <summary>The highest cost of a step. With 1 all steps cost the same; with 60 the search has to compare many more ways.</summary>
    [Params(1, 60)]
    public int Cost;

    [GlobalSetup]
    public void Setup()
    {
        var worlds = new WorldBenchmarks();
        worlds.Setup();
        graph_ = new MapChipNodeGraph(WorldBenchmarks.SIZE, WorldBenchmarks.SIZE, Worlds.Instance.Main);
        var random = new System.Random(1);
        for (int i = 0; i < WorldBenchmarks.SIZE * WorldBenchmarks.SIZE; i++)
            graph_.GetNode(i % WorldBenchmarks.SIZE, i / WorldBenchmarks.SIZE).cost_ = random.Next(1, Cost + 1);
    }

    [Benchmark]
    public int Route() => Astar.FindRoute(graph_, 0, 0, WorldBenchmarks.SIZE - 1, WorldBenchmarks.SIZE - 1, through: false).Length;
}
