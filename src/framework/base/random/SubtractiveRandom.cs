/*
 * Fills a table of 55 numbers from a seed, then draws by subtracting one entry from another and
 * storing the result over the first, so each draw changes later ones. Two indices walk the table
 * in a ring, and a subclass may move the second.
 */
namespace java.util;

/// <summary>Knuth's subtractive generator.</summary>
public class SubtractiveRandom
{
    private const int Big = int.MaxValue;
    private const int Seed = 161803398;
    private const int SIZE = 55;

    private readonly int[] table_ = new int[SIZE + 1];
    private int first_;
    protected int second_ = 21;

    public SubtractiveRandom(int seed)
    {
        // Math.Abs would throw on int.MinValue.
        int mj = Seed - (seed == int.MinValue ? int.MaxValue : Math.Abs(seed));
        table_[SIZE] = mj;
        int mk = 1;
        for (int i = 1; i < SIZE; i++)
        {
            // Since 21 and 55 share no factor, this reaches each slot from 1 to 54 once.
            int at = 21 * i % SIZE;
            table_[at] = mk;
            mk = mj - mk;
            if (mk < 0) mk += Big;
            mj = table_[at];
        }
        for (int pass = 0; pass < 4; pass++)
            for (int i = 1; i <= SIZE; i++)
            {
                table_[i] -= table_[1 + (i + 30) % SIZE];
                if (table_[i] < 0) table_[i] += Big;
            }
    }

    /// <summary>0 to 2,147,483,646.</summary>
    public int Next()
    {
        if (++first_ > SIZE) first_ = 1;
        if (++second_ > SIZE) second_ = 1;
        int value = table_[first_] - table_[second_];
        if (value < 0) value += Big;
        if (value == Big) value--;
        return table_[first_] = value;
    }
}
