using java.util;

namespace lumet.tarn.math;

/// <summary>The game's dice. Each call draws one number, so the order of the calls decides which number each of them gets.</summary>
public static class Random
{
    private static readonly JRandom random_ = new();

    /// <summary>0 to 2,147,483,646.</summary>
    public static int Rand() => random_.NextInt();

    /// <summary>0 to n − 1. When n is 0, the answer is 0 and no number is drawn.</summary>
    public static int Rand(int n) => n == 0 ? 0 : Math.Abs(Rand() % n);

    /// <summary>Both ends included; always min when it lies above max.</summary>
    public static int Rand(int min, int max) => max < min ? min : min + Rand() % (max - min + 1);

    /// <summary>True with this chance, in percent.</summary>
    public static bool Hits(int rate) => Rand(100) < rate;
    public static bool Hits1000(int rate) => Rand(1000) < rate;
    public static bool Hits10000(int rate) => Rand(10000) < rate;
    public static T Choose<T>(int rate, T hit, T miss) => Hits(rate) ? hit : miss;

    public static T Pick<T>(T[] array) => array switch
    {
        null => throw new NullReferenceException("array is null."),
        [] => throw new InvalidOperationException("array length is 0."),
        _ => array[Rand(array.Length)],
    };

    /// <summary>Starts the dice anew, for tests and replays.</summary>
    public static void SetSeed(long seed) => random_.SetSeed(seed);
}
