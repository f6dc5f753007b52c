namespace java.util;

public partial class JRandom
{
    /// <summary>The subtractive generator, with another distance in its table between the two numbers that it subtracts.</summary>
    public class Random2018 : SubtractiveRandom
    {
        public Random2018() : this(System.Random.Shared.Next())
        {
        }

        public Random2018(int seed) : base(seed) => Init();

        public void Init() => second_ = 31;
    }
}
