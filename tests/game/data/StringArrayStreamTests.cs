/*
 * Tests how the fields of a table row are read from separated text. Each call takes up where the
 * last one ended, so calls have to follow the order of the fields. Arrays have their count before
 * their elements, at each level of nesting, and fields that are missing or don't fit throw.
 */
namespace tests.data;

public class StringArrayStreamTests
{
    private static StringArrayStream Read(string fields) => new(fields, ",");

    [Fact]
    public void Reads_fields_one_after_another()
    {
        // As a count, -1 gives a null array, while 3 takes the next three fields. The blank and
        // the carriage return around the 8 don't disturb the number.
        StringArrayStream row = Read("12,name,-1,3,2,3,4,x,7, 8\r");
        Assert.Equal(12, row.GetInt());
        Assert.Equal("name", row.GetString());
        Assert.Null(row.GetIntArray());
        Assert.Equal([2, 3, 4], row.GetIntArray()!);
        row.skip();
        Assert.Equal(7, row.GetInt());
        Assert.Equal(8, row.GetInt());
        Assert.Throws<IndexOutOfRangeException>(() => row.GetInt());
    }

    [Fact]
    public void Reads_nested_arrays_count_first()
    {
        Assert.Equal([[5], []], Read("2,1,5,0").GetIntDoubleArray()!);
        // One group of two rows, each with its own count of 2: first 1 and 100, then 3 and 50.
        Assert.Equal([[[1, 100], [3, 50]]], Read("1,2,2,1,100,2,3,50").GetIntTripleArray()!);
        Assert.Empty(Read("0").GetIntArray()!);
        Assert.Equal(["a", ""], Read("2,a,").GetStringArray()!);
        Assert.Equal([[1L << 40]], Read("1,1,1099511627776").GetLongDoubleArray()!);
    }

    /// <summary>
    /// 256 is on like 0, as its lowest byte is 0.
    /// </summary>
    [Theory]
    [InlineData("0", true)]
    [InlineData("1", false)]
    [InlineData("2", false)]
    [InlineData("-1", false)]
    [InlineData("256", true)]
    public void Switches_are_on_at_zero(string field, bool on) => Assert.Equal(on, Read(field).GetBool());

    [Fact]
    public void Refuses_what_is_no_number()
    {
        // GetByte wraps round, 200 - 256 = -56, whereas GetShort refuses what is above 32767.
        Assert.Equal(-56, Read("200").GetByte());
        Assert.Throws<FormatException>(() => Read("1.5").GetInt());
        Assert.Throws<FormatException>(() => Read(",1").GetInt());
        Assert.Throws<OverflowException>(() => Read("40000").GetShort());
        Assert.Throws<OverflowException>(() => Read("1,-1").GetIntDoubleArray());
        Assert.Throws<IndexOutOfRangeException>(() => Read("2000000000,1").GetIntArray());
        Assert.Throws<IndexOutOfRangeException>(() => Read("").GetString());
    }
}
