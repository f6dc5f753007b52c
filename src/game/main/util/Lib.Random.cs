using java.util;

namespace ext.util;

// Dice and lotteries. The generator is another one than that of lumet.tarn.math.Random.
public static partial class Lib
{
    private static readonly JRandom random_ = new();

    /// <summary>0 to 2,147,483,646.</summary>
    public static int Random() => random_.NextInt();

    /// <summary>A number from 0 to n − 1. When n is 0, the answer is 0, and no random number is drawn.</summary>
    public static int Random(int n) => n == 0 ? 0 : Math.Abs(Random() % n);

    /// <summary>Both ends are included. When max is below min, the answer is min.</summary>
    public static int Random(int min, int max) => max < min ? min : min + Random() % (max - min + 1);

    /// <summary>Whether something happens that has this chance, in percent.</summary>
    public static bool Hits(int rate) => Random(100) < rate;
    public static bool Lottery(int per) => Lottery(100, per);

    /// <summary>Whether something happens that has a chance of "per" in "total". With "per" below 1 it never happens, and no random number is drawn.</summary>
    public static bool Lottery(int total, int per) => per >= 1 && Math.Abs(Random() % ((long)total * 100)) < (long)per * 100;

    /// <summary>A row drawn by the weights in one of the columns; null when all weigh nothing.</summary>
    public static int[]? GetLottayArray(IList<int[]> rows, int rateKey)
    {
        int sum = 0;
        for (int i = 0; i < rows.Count; i++) sum += rows[i][rateKey];
        for (int i = 0; i < rows.Count; i++)
        {
            int weight = rows[i][rateKey];
            if (Lottery(sum, weight)) return rows[i];
            sum -= weight;
        }
        return null;
    }

    public static T Choose<T>(int rate, T hit, T miss) => Hits(rate) ? hit : miss;

    public static T RandomElement<T>(T[]? array) => array switch
    {
        null => throw new ArgumentException("array is null."),
        [] => throw new ArgumentException("array length is 0."),
        _ => array[Random(array.Length)],
    };

    /// <summary>Null when there's no element to choose from.</summary>
    public static T? RandomElement<T>(Vector<T>? v) where T : class => v == null || v.IsEmpty() ? null : v.ElementAt(Random(v.Size()));
}
