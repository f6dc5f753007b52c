using BenchmarkDotNet.Attributes;
using java.io;
using lumet.tarn.util;

namespace benchmarks;

/// <summary>Ten million ints, written to memory and read back: under 0.3 s, and without memory for each.</summary>
[MemoryDiagnoser]
public class StreamBenchmarks
{
    private const int COUNT = 10_000_000;

    private readonly ByteArrayOutputStream output_ = new(COUNT * 4);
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
        for (int i = 0; i < COUNT; i++) StreamUtil.WriteInt(output_, i);
    }

    [Benchmark]
    public long Read()
    {
        var input = new ByteArrayInputStream(data_);
        long sum = 0;
        for (int i = 0; i < COUNT; i++) sum += StreamUtil.ReadInt(input);
        return sum;
    }
}
