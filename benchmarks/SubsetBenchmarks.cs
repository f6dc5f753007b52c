using BenchmarkDotNet.Attributes;

namespace benchmarks;

/// <summary>
/// One subset of 50,000 entities beside a bare array of structs, which is the storage of entity libraries that keep
/// components in tables and the fastest loop there can be. Reading and moving should each take at most twice the array's time.
/// Measured: reading 55 µs beside 49, moving 113 µs beside 67; through the entities themselves 500 µs.
/// </summary>
public class SubsetBenchmarks
{
    private struct Place
    {
        public float x, y, z, offsetX, offsetY, offsetZ;
    }

    private Subset subset_ = null!;
    private Place[] table_ = [];

    [GlobalSetup]
    public void Setup()
    {
        new WorldBenchmarks().Setup();
        subset_ = Worlds.Instance.Main.GetSubSet(Filter.And(ComponentType.Position, ComponentType.Cell));
        table_ = new Place[subset_.count];
        for (int i = 0; i < table_.Length; i++) table_[i] = new Place { offsetX = i, offsetY = 1, offsetZ = -i };
    }

    [Benchmark(Baseline = true)]
    public float SumOfTable()
    {
        float sum = 0;
        foreach (ref Place place in table_.AsSpan()) sum += place.x;
        return sum;
    }

    [Benchmark]
    public float SumOfColumn()
    {
        ReadOnlySpan<PositionComponent> positions = subset_.Components<PositionComponent>();
        float sum = 0;
        foreach (PositionComponent position in positions) sum += position.x;
        return sum;
    }

    [Benchmark]
    public float SumOfEntities()
    {
        ReadOnlySpan<Entity> entities = subset_.Span;
        float sum = 0;
        foreach (Entity entity in entities) sum += entity.position.x;
        return sum;
    }

    [Benchmark]
    public void MoveTable()
    {
        foreach (ref Place place in table_.AsSpan())
        {
            place.x += place.offsetX;
            place.y += place.offsetY;
            place.z += place.offsetZ;
        }
    }

    [Benchmark]
    public void MoveColumn()
    {
        foreach (PositionComponent position in subset_.Components<PositionComponent>())
        {
            position.x += position.offsetX;
            position.y += position.offsetY;
            position.z += position.offsetZ;
        }
    }
}
