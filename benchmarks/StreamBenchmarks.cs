using BenchmarkDotNet.Attributes;

namespace benchmarks;

/// <summary>Ten million ints, written to memory and read back: under 0.3 s, and without allocating memory for each of them.</summary>
[MemoryDiagnoser]
public class StreamBenchmarks
{
    private const int Count = 10_000_000;

    private readonly ByteArrayOutputStream output_ = new(Count * 4);
    private byte[] data_ = [];

    [GlobalSetup]
    public void Setup()
    {
        Write();
        data_ = output_.ToByteArray();
    }

    [Benchmark]
    public void Write()
    {
        output_.Reset();
        for (int i = 0; i < Count; i++) StreamUtil.WriteInt(output_, i);
    }

    [Benchmark]
    public long Read()
    {
        var input = new ByteArrayInputStream(data_);
        long sum = 0;
        for (int i = 0; i < Count; i++) sum += StreamUtil.ReadInt(input);
        return sum;
    }
}
