/*
 * Produces random ints from four 32-bit words of state, which a seed fills and each draw shifts
 * along by one, adding a newly mixed word at the end.
 */
namespace java.util;

public partial class JRandom
{
    /// <summary>Marsaglia's generator of 128 bits; half of its numbers are negative.</summary>
    public class Xorshift128
    {
        private uint _x, _y, _z, _w;

        public Xorshift128() : this(Environment.TickCount)
        {
        }

        public Xorshift128(int seed) => SetSeed(seed);

        /// <summary>
        /// Drops the sign bit, so 5 and int.MinValue + 5 start the same sequence.
        /// </summary>
        public void SetSeed(int seed) => SetSeed((uint)seed & 0x7FFFFFFF, 362436069, 521288629, 88675123);

        public void SetSeed(uint seedX, uint seedY, uint seedZ, uint seedW)
        {
            // From four zeros the shifts and XORs could only make more zeros.
            if ((seedX | seedY | seedZ | seedW) == 0) throw new ArgumentException("The generator needs a seed other than 0.");
            (_x, _y, _z, _w) = (seedX, seedY, seedZ, seedW);
        }

        public int Next()
        {
            uint t = _x ^ _x << 11;
            (_x, _y, _z) = (_y, _z, _w);
            _w = t ^ t >> 8 ^ _w ^ _w >> 19;
            return (int)_w;
        }
    }
}
