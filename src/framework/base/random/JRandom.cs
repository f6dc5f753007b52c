using java.lang;

namespace java.util;

/// <summary>
/// The source of chance. One object carries three generators with the same seed; <see cref="Logic"/> chooses which one answers.
/// Draws from several threads don't disturb one another.
/// </summary>
public partial class JRandom
{
    public enum Logics
    {
        Default = 0, Tarn2018 = 1, Xorshift128 = 2,
    }

    /// <summary>While this is true, 0 takes the place of every seed, so that a recorded run can be replayed.</summary>
    public static bool fix_;

    /// <summary>How often all generators have begun anew.</summary>
    private static volatile int restarts_;

    private readonly object lock_ = new();
    private int seenRestarts_ = restarts_;
    private SubtractiveRandom random_ = null!;
    private Random2018 random2018_ = null!;
    private Xorshift128 randomXor_ = null!;

    public static Logics Logic { get; set; }

    public JRandom() : this(JSystem.CurrentTimeMillis())
    {
    }

    public JRandom(long seed) => SetSeed(seed);

    public void SetSeed(long seed)
    {
        int value = fix_ ? 0 : (int)seed;
        lock (lock_)
        {
            seenRestarts_ = restarts_;
            random_ = new SubtractiveRandom(value);
            random2018_ = new Random2018(value);
            randomXor_ = new Xorshift128(value);
        }
    }

    /// <summary>Gives all random generators the seed 0, so that a replay gets the same numbers as the recording.</summary>
    public static void RestartAll() => restarts_++;

    public int NextInt()
    {
        lock (lock_)
        {
            if (seenRestarts_ != restarts_) SetSeed(0);
            return Logic switch
            {
                Logics.Xorshift128 => randomXor_.Next(),
                Logics.Tarn2018 => random2018_.Next(),
                _ => random_.Next(),
            };
        }
    }

    /// <summary>The remainder has the sign of the number drawn; n = 0 gives that number itself.</summary>
    public int NextInt(int n) => n switch { 0 => NextInt(), -1 => NextInt() * 0, _ => NextInt() % n };

    // Offered, but not used by this game.

    /// <summary>No more than 32 bits of chance.</summary>
    public long NextLong() => NextInt();
}
