/*
 * Pins number parsing and formatting, comparison of boxed numbers, text decoding, random sequences
 * and easing by exact values. Some tests change state that the whole program shares: the current
 * culture, JRandom.Logic and JRandom.fix_. xUnit makes a new instance for each test case, so
 * culture_ is read before the case runs and Dispose puts things back after it, even when an
 * assertion fails. A test that changes another static setting needs its reset added to Dispose.
 */
using System.Globalization;
using java.lang;
using java.util;
using lumet.tarn.graph;

namespace tests.@base;

public class NumberTests : IDisposable
{
    private readonly CultureInfo culture_ = CultureInfo.CurrentCulture;

    public void Dispose()
    {
        CultureInfo.CurrentCulture = culture_;
        // Logic and fix_ go back to fixed values, not to what they were before the case.
        JRandom.Logic = JRandom.Logics.Default;
        JRandom.fix_ = false;
    }

    [Fact]
    public void Parses_the_same_on_every_device()
    {
        // The invariant culture is read-only, so a clone is changed. With comma and point swapped,
        // a parser that asked the current culture would read "1.5" as 15.
        var german = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        (german.NumberFormat.NumberDecimalSeparator, german.NumberFormat.NumberGroupSeparator) = (",", ".");
        CultureInfo.CurrentCulture = german;
        Assert.Equal((42, 7), (JInteger.ParseInt(" 42\r"), JInteger.ParseInt("+7")));
        // Floats take a trailing minus and grouping commas; the integer parser below refuses the
        // same "1,000".
        Assert.Equal((1.5f, -2.25f, 1000.5f), (JFloat.ParseFloat("1.5"), JFloat.ParseFloat("2.25-"), JFloat.ParseFloat("1,000.5")));
        Assert.Throws<FormatException>(() => JInteger.ParseInt("1,000"));
        Assert.Throws<FormatException>(() => JFloat.ParseFloat("1e3"));
        // One more than int.MaxValue must throw, not wrap to a negative number.
        Assert.Throws<OverflowException>(() => JInteger.ParseInt("2147483648"));
        Assert.Equal("1.5", new JDouble(1.5).ToString());
    }

    [Fact]
    public void Hexadecimal_digits_are_bits()
    {
        // Radix 16 fills the bits of the target type, so the width decides the sign: "80" sets the
        // top bit of a byte and gives -128, while "ff" in an int is 255.
        Assert.Equal((255, -1, -128, -1),
            (JInteger.ParseInt("ff", 16), JInteger.ParseInt("FFFFFFFF", 16), JByte.ParseByte("80", 16), JShort.ParseShort("FFFF", 16)));
        Assert.Throws<FormatException>(() => JInteger.ParseInt("0x10", 16));
        Assert.Throws<FormatException>(() => JInteger.ParseInt("-1", 16));
        // ToString writes a sign and the magnitude, "-ff"; ToHexString writes the two's complement
        // bits, so -1 becomes eight f's.
        Assert.Equal(("-ff", "ffffffff", "101", "10", "0"),
            (JInteger.ToString(-255, 16), JInteger.ToHexString(-1), JInteger.ToBinaryString(5), JInteger.ToOctalString(8), JInteger.ToHexString(0)));
        // long.MinValue has no positive counterpart, so code that negates the value before writing
        // its digits would fail here.
        Assert.Equal("-8000000000000000", JLong.ToString(long.MinValue, 16));
    }

    [Fact]
    public void Boxes_compare_by_kind_and_value()
    {
        // Boxes compare as the == operator does, so both zeros are equal and NaN differs from
        // itself. The Equals of .NET's own double says NaN equals NaN.
        Assert.Equal(new JDouble(0.0), new JDouble(-0.0));
        Assert.False(new JDouble(double.NaN).Equals(new JDouble(double.NaN)));
        Assert.False(new JInteger(1).Equals(new JLong(1)));
        // With the bounds reversed the lower bound wins, 10 here, where Math.Clamp would throw.
        // Abs hands int.MinValue back unchanged, where Math.Abs would throw.
        Assert.Equal((10, 0, 1.0, int.MinValue), (JMath.Clamp(5, 10, 0), JMath.Clamp(-3, 0, 10), JMath.Clamp(3.5, 0.0, 1.0), JMath.Abs(int.MinValue)));
        // The order of the arguments matters: a comparison with NaN is false, so the second
        // argument is returned, as in a > b ? a : b.
        Assert.Equal(1.0, JMath.Max(double.NaN, 1.0));
        Assert.True(double.IsNaN(JMath.Max(1.0, double.NaN)));
    }

    /// <summary>
    /// Bytes without a character become null characters, and the rows fix how many bytes each one
    /// uses up. The pair 827F gives a single null, 80A0FF gives one for each byte, and after ED
    /// only one byte is spent, so 40 is still read as "@".
    /// </summary>
    [Theory]
    [InlineData("41", "A")]
    [InlineData("B1", "ｱ")]
    [InlineData("82A0", "あ")]
    [InlineData("889F", "亜")]
    [InlineData("8160", "～")]
    [InlineData("8740", "①")]
    [InlineData("5C7E", "\\~")]
    [InlineData("827F", "\0")]
    [InlineData("80A0FF", "\0\0\0")]
    [InlineData("ED40", "\0@")]
    public void Reads_shift_jis(string bytes, string text) => Assert.Equal(text, JString.New(Convert.FromHexString(bytes), "shift_jis"));

    [Fact]
    public void Shift_jis_never_gives_the_mark_of_bad_text()
    {
        // Walks through all 16-bit codes. Besides the replacement mark, the pattern shuts out
        // surrogates and the private use area, D800 to F8FF.
        for (int code = 0; code < 0x10000; code++) Assert.False(JString.GetUnicode(code) is '\uFFFD' or >= '\uD800' and < '\uF900');
        // 82 opens a two-byte character, and the text ends before its second byte.
        Assert.Throws<IndexOutOfRangeException>(() => JString.New([0x41, 0x82], "Shift_JIS"));
        Assert.Equal('\0', JString.GetUnicode(-1));
    }

    [Fact]
    public void Skips_a_byte_order_mark_only_of_whole_texts()
    {
        byte[] marked = [0xEF, 0xBB, 0xBF, 0x41];
        // The overload with offset and length keeps the mark as U+FEFF, even where the range
        // covers the whole array. A text of nothing but the mark is empty.
        Assert.Equal(("A", "A", "\uFEFFA", ""), (JString.New(marked), JString.New(marked, "UTF-8"), JString.New(marked, 0, 4), JString.New(marked[..3])));
        // Two of the mark's three bytes are no mark but broken UTF-8.
        Assert.Contains('\uFFFD', JString.New([0xEF, 0xBB, 0x41]));
    }

    [Theory]
    [InlineData(JRandom.Logics.Default, new[] { 1559595546, 1755192844, 1649316166 })]
    [InlineData(JRandom.Logics.Tarn2018, new[] { 1976681210, 551155468, 2145952487 })]
    [InlineData(JRandom.Logics.Xorshift128, new[] { 88675226, -1027908693, 1291460570 })]
    public void Draws_known_numbers(JRandom.Logics logic, int[] expected)
    {
        // With fix_ set, the generator made without a seed must draw the same numbers as the
        // seeded one.
        JRandom.fix_ = true;
        var random = new JRandom(5);
        var other = new JRandom();
        _ = random.NextInt(); // another logic's number doesn't count
        // The low 32 bits of this seed are all zero; only bits above them are set.
        random.SetSeed(0x700000000);
        // The logic changes after both generators exist and one is seeded, so it must take effect
        // on living objects, not only at construction.
        JRandom.Logic = logic;
        // The low 32 bits of NextLong must equal what NextInt gives at the same place in the
        // sequence.
        foreach (int value in expected) Assert.Equal((value, value), (random.NextInt(), (int)other.NextLong()));
    }

    [Fact]
    public void Shared_dice_survive_two_threads()
    {
        var random = new JRandom(1);
        // Four workers make 200,000 draws from one generator. A System.Random damaged by such a
        // race can return zero from then on, which the count below would show: about one zero in
        // 1000 draws is normal, and 20 still pass.
        System.Threading.Tasks.Parallel.For(0, 4, _ =>
        {
            for (int i = 0; i < 50000; i++) random.NextInt();
        });
        int zeros = 0;
        for (int i = 0; i < 1000; i++) zeros += random.NextInt(1000) == 0 ? 1 : 0;
        Assert.InRange(zeros, 0, 20);
    }

    [Theory]
    [InlineData(0, 50)]
    [InlineData(100, 81)]
    [InlineData(-100, 18)]
    public void Eases_in_single_precision(int edging, int middle)
    {
        Assert.Equal(middle, Graph.Easing(0, 100, 10, 5, edging));
        // Frames before the start give the start value, and the last frame gives the end value
        // exactly.
        Assert.Equal((0, 100), (Graph.Easing(0, 100, 10, frame: -1, edging), Graph.Easing(0, 100, 10, 10, edging)));
        Assert.Equal(100, Graph.Easing(0, 100, 10, 8, 200));
        // The exact half is 16777217, which is 2^24 + 1 and has no float. Getting 16777216 proves
        // that the sum is done in single precision, so a change to double would break this line.
        Assert.Equal(16777216, Graph.Easing(0L, 33554434, 2, 1));
        // A length of zero frames gives the end value instead of dividing by zero.
        Assert.Equal(9, Graph.Easing(5, 9, 0, 0, edging));
        // The steps shrink, 40, 30, 20, and frame 9 gives the same 90 as frame 3.
        Assert.Equal([0, 40, 70, 90, 90], Array.ConvertAll([0, 1, 2, 3, 9], f => Graph.Lerp(0, 100, 4, f)));
        // 2048 is the middle of the curve, so 4096 is its full length: x = 4096/2 + 8192/4 = 4096
        // and y = 4096/2 = 2048. With a null result the values come back in an array that the
        // method supplies.
        Assert.Equal([4096, 2048], Graph.Bezier(0, 0, 4096, 4096, 8192, 0, 2048, result: null));
    }
}
