/*
 * Checks the value types for points, shapes, colours, fixed-point numbers and directions. Many
 * tests turn on two things: the empty flag, which lives beside the numbers and isn't derived from
 * them, and the rounding of conversions, which mostly cut fractions off. Written and Read pass a
 * value through its own serialisation as hexadecimal text, so the saved layout is fixed byte by
 * byte.
 */
using java.io;
using lumet.tarn.m3d4.util3d;
using lumet.tarn.type;
using lumet.tarn.util;

namespace tests.@base;

public class GeometryTests
{
    private static string Written(ISerializable value)
    {
        var os = new ByteArrayOutputStream();
        value.Serialize(os);
        return Convert.ToHexString(os.ToByteArray());
    }

    private static T Read<T>(string hex) where T : ISerializable, new()
    {
        var value = new T();
        value.Deserialize(new ByteArrayInputStream(Convert.FromHexString(hex)));
        return value;
    }

    [Fact]
    public void Empty_values_are_equal_whatever_their_numbers()
    {
        Point empty = Point.Null;
        // Set changes the numbers but leaves the point empty. The == operator takes two empty
        // points as equal whatever they hold, while Equals also compares the numbers.
        empty.Set(1, 2, 3);
        Assert.True(empty == Point.Null);
        Assert.False(empty.Equals(Point.Null));
        Assert.False(Point.Null == new Point(0, 0));
        Assert.True(Point.Null == null);
        Assert.False(new Point(0, 0) == null);
        Assert.Equal("null", empty.ToString());
        empty++;
        Assert.True(empty.IsEmpty && empty.X == 2);
        // Increment keeps the flag, but unary plus gives a point that is no longer empty.
        Assert.False((+empty).IsEmpty);
        Assert.Throws<NullReferenceException>(() => Written(Point.Null));
    }

    [Fact]
    public void Integer_division_truncates_and_never_fails()
    {
        Assert.Equal(new Point(3, -3, 1), new Point(7, -7, 3) / 2);
        // Division by zero gives zeros and doesn't throw.
        Assert.Equal(new Point(0, 0), new Point(7, -7, 3) / 0);
        Assert.Equal(new Rect(0, 0, 0, 0), new Rect(1, 2, 3, 4) / 0);
        Assert.Equal(new Point(-2, -2), new Rect(0, 0, -5, -5).Center);
        // 1 * 1000000 + 2 * 1000 + 3 gives 1002003.
        Assert.Equal(1002003, new Location(1, 2, 3).GetHashCode());
    }

    [Fact]
    public void A_rectangle_owns_its_left_and_top_edges()
    {
        var rect = new Rect(0, 0, 10, 10);
        Assert.True(rect.Contains(0, 0) && rect.Contains(9, 9));
        Assert.False(rect.Contains(10, 5) || rect.Contains(5, 10));
        // Setting Right moves only that edge: with the left at 10, the width becomes 2.
        rect = new Rect(10, 0, 5, 5) { Right = 12 };
        Assert.Equal(new Rect(10, 0, 2, 5), rect);
        Assert.False(Rect.Null.Contains(0, 0));
    }

    [Fact]
    public void Float_points_have_a_length()
    {
        var point = new PointF(3, 4, 1);
        // Only x and y count: the root of 9 + 16 is 5, whatever the third number is.
        Assert.Equal(5, point.Length);
        point.Length = 10;
        Assert.Equal(new PointF(6, 8, 10), point);
        Assert.Equal(new PointF(0.6f, 0.8f), new Point(3, 4).Normalize());
        Assert.True(Point.Null.Normalize().IsEmpty);
        Assert.Equal(new Point(1, -1), (Point)new PointF(1.9f, -1.9f, 0.5f));
        // An empty PointF turns into a Point that isn't empty, while an empty RectF stays empty as
        // a Rect, so code that needs to know must ask before it casts.
        Assert.False(((Point)PointF.Null).IsEmpty);
        Assert.True(((Rect)RectF.Null).IsEmpty);
        // The second and third numbers change places, since a vector has its height in y and a
        // point in its third number.
        Assert.Equal(new PointF(1, 3, 2), new PointF(new Vector3D(1, 2, 3)));
        Assert.True(new PointF(null).IsEmpty);
    }

    [Fact]
    public void Saves_big_endian_fields()
    {
        Assert.Equal("00000001FFFFFFFF00000000", Written(new Point(1, -1)));
        // Fields are saved in the order of the constructor, radius before height, so a change of
        // that order would make saved data unreadable.
        Assert.Equal("0000000100000002000000030000000400000005", Written(new Cylinder(1, 2, 3, 4, 5)));
        Assert.Equal("3FC0000000000000BF800000", Written(new PointF(1.5f, 0, -1)));
        Assert.Equal(new CircleF(1.5f, 0, -1, 2), Read<CircleF>("3FC0000000000000BF80000040000000"));
        Assert.Equal(new Padding(1, 2, 3, 4), Read<Padding>("00000001000000020000000300000004"));
        Assert.Equal("FF102030", Written(new Color(16, 32, 48)));
    }

    [Fact]
    public void Solids_convert_without_the_flags_inside()
    {
        var circle = new Circle(Point.Null, 3);
        Assert.True(!circle.IsEmpty && circle == new Circle(0, 0, 0, 3));
        // The centre was made from an empty point. The == operator ignores that inner flag, but
        // Equals sees it.
        Assert.False(circle.Equals(new Circle(0, 0, 0, 3)));
        Assert.Equal(new Cylinder(1, 2, 3, 4, 7), (Cylinder)new CylinderF(1.5f, 2.5f, 3.5f, 4.9f, 7.9f));
        Assert.Equal("( X:1 Y:2 H:3 Height:5 Radius:4 )", new Cylinder(1, 2, 3, 4, 5).ToString());
        Assert.True(((CylinderF)Cylinder.Null).IsEmpty);
    }

    [Fact]
    public void Colours_cut_their_channels()
    {
        var colour = new Color(300, -5, 128);
        Assert.Equal("ARGB(255,255,0,128)", colour.ToString());
        colour.G = 511;
        Assert.Equal(255, colour.G);
        // 0.5 * 255 is 127.5 and is cut to 127, or 7F. The vector holds red, green, blue and
        // alpha, while the number has alpha on top.
        Assert.Equal(unchecked((int)0xFFFF7F00), new Color(new System.Numerics.Vector4(1, 0.5f, 0, 1)).GetArgb());
    }

    /// <summary>
    /// The digits after the point are read as a count of hundredths, not as a decimal fraction: 3.5
    /// means 3 and 5 hundredths, the same as 3.05, and a half must be written 0.50. The sign
    /// survives even when the whole part is 0.
    /// </summary>
    [Theory]
    [InlineData("3.05", 305, "3.05")]
    [InlineData("3.5", 305, "3.05")]
    [InlineData("12", 1200, "12.00")]
    [InlineData("-3.25", -325, "-3.25")]
    [InlineData("-0.05", -5, "-0.05")]
    [InlineData("0.50", 50, "0.50")]
    public void Fixed_numbers_read_what_they_write(string text, long hundredths, string written)
    {
        var number = FixedFloat.Parse(text);
        Assert.Equal((hundredths, written), (number.Value, number.ToString()));
        Assert.Equal(hundredths, FixedFloat.Parse(written).Value);
        Assert.False(FixedFloat.TryParse("x" + text, out _));
    }

    [Fact]
    public void Fixed_numbers_calculate_in_hundredths()
    {
        FixedFloat half = 2.5f, number = 0.53f;
        // 0.53f lies slightly below 0.53. The conversion still arrives at 53 hundredths, but the
        // constructor cuts to 52, so the two aren't interchangeable.
        Assert.Equal((53, 52), (number.Value, new FixedFloat(0.53f).Value));
        Assert.True(number != 0.53f && number > 0.53f);
        Assert.Equal(100, ((FixedFloat)1.999f).Value);
        // Products and quotients are scaled back to hundredths: 250 * 250 / 100 = 625, and 100 *
        // 100 / 300 is cut to 33. Dividing by zero gives 0.
        Assert.Equal(625, (half * half).Value);
        Assert.Equal(33, (new FixedFloat(1) / new FixedFloat(3)).Value);
        Assert.Equal((0, 0), (10 / new FixedFloat(0), (half / 0).Value));
        Assert.Equal((300, 200), ((half + 0.5f).Value, (half - 0.5f).Value));
        // One negative part makes the whole number negative, and the parts then add up in size: 3
        // and 5 hundredths give -305.
        Assert.Equal((-305, -305), (new FixedFloat(-3, 5).Value, new FixedFloat(-3, -5).Value));
        var changed = new FixedFloat(-3, 5) { Integer = 7 };
        // The new whole part brings its own sign and keeps the 5 hundredths. A negative Decimal
        // then turns the number negative again.
        Assert.Equal(705, changed.Value);
        changed.Decimal = -25;
        Assert.Equal(-725, changed.Value);
        Assert.Equal("0000000000000131", Written(new FixedFloat(3, 5)));
    }

    [Fact]
    public void Directions_lead_to_neighbours()
    {
        // Y grows downwards, so a smaller y is UP. The same cell has no direction, which is -1.
        Assert.Equal((Dir.UP, Dir.RIGHT, -1), (Dir.GetDirect(5, 5, 5, 4), Dir.GetDirect(5, 5, 6, 5), Dir.GetDirect(5, 5, 5, 5)));
        Assert.Equal((-1, Dir.RIGHT, -1),
            (Dir.GetDirect(5, 5, 9, 5), Dir.GetDirect(5, 5, 9, 5, adjacentOnly: false), Dir.GetDirect(5, 5, 7, 8, adjacentOnly: false)));
        Assert.Equal(1, Dir.GetIsometricVector(Dir.LEFT).Length, 1e-6);
        Assert.Equal(new Point(-2, -1), Dir.GetIsometricOffset(Dir.LEFT));
    }
}
