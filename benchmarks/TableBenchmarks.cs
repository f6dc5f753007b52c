using BenchmarkDotNet.Attributes;
using lumet.tarn.io;

namespace benchmarks;

/// <summary>All 50 data tables from their packed archive, as the title loads them: under 150 ms.</summary>
[MemoryDiagnoser]
public class TableBenchmarks
{
    private byte[] archive_ = [];

    [GlobalSetup]
    public void Setup()
    {
        WorldBenchmarks.LoadTables();
        archive_ = RecordStore.ReadRecord(AppData.RS_RESOURCE, AppData.RSRES_XLS)!;
    }

    [Benchmark]
    public int Load()
    {
        int count = 0;
        Data.GetInstance().Load(archive_, ref count);
        return count;
    }
}
