namespace java.util;

/// <summary>Knuth's subtractive generator.</summary>
public class SubtractiveRandom
{
    private const int BIG = int.MaxValue;
    private const int SEED = 161803398;
    private const int SIZE = 55;

    private readonly int[] table_ = new int[SIZE + 1];
    private int first_;
    protected int second_ = 21;

    public SubtractiveRandom(int seed)
    {
        var mj = SEED - (seed == int.MinValue ? int.MaxValue : Math.Abs(seed));
        table_[SIZE] = mj;
        var mk = 1;
        for (var i = 1; i < SIZE; i++)
        {
            var at = 21 * i % SIZE;
            table_[at] = mk;
            mk = mj - mk;
            if (mk < 0) mk += BIG;
            mj = table_[at];
        }
        for (var pass = 0; pass < 4; pass++)
            for (var i = 1; i <= SIZE; i++)
            {
                table_[i] -= table_[1 + (i + 30) % SIZE];
                if (table_[i] < 0) table_[i] += BIG;
            }
    }

    /// <summary>0 to 2,147,483,646.</summary>
    public int Next()
    {
        if (++first_ > SIZE) first_ = 1;
        if (++second_ > SIZE) second_ = 1;
        var value = table_[first_] - table_[second_];
        if (value < 0) value += BIG;
        if (value == BIG) value--;
        return table_[first_] = value;
    }
}
