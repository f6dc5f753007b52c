/*
 * Checks LumetMath's hit tests, angles, circles, lines and throws, together with the Transform,
 * Vector3D and FastMath it is used with. The cases are small figures that can be worked out by
 * hand, often placed exactly on an edge, because the functions differ in whether touching counts.
 * Others fix what comes back when there is no answer: NaN, null, an infinite number or an
 * exception, depending on the function. Some calls write into arguments they are given, and the
 * tests check these afterwards.
 */
using lumet.tarn.m3d4.util3d;
using lumet.tarn.math;
using lumet.tarn.type;

namespace tests.@base;

public class LumetMathTests
{
    [Fact]
    public void A_point_on_an_edge_is_outside_a_rectangle_but_inside_other_shapes()
    {
        Assert.True(LumetMath.CheckHitPointRect(12, 12, 10, 10, 5, 5));
        // The left edge at 10 and the right edge at 10 + 5 = 15 both count as outside, whereas two
        // rectangles that only touch do hit.
        Assert.False(LumetMath.CheckHitPointRect(10, 12, 10, 10, 5, 5) || LumetMath.CheckHitPointRect(15f, 12, 10, 10, 5, 5));
        Assert.True(LumetMath.CheckHitRect(0, 0, 10, 10, 10, 0, 5, 5));
        Assert.False(LumetMath.CheckHitRect([0, 0, 10, 10], [11, 0, 5, 5]));
        // The distance is exactly the radius, 5, and still hits; so do two circles whose distance
        // equals the sum of their radii.
        Assert.True(LumetMath.CheckHitPointCircle(new PointF(3, 4), new CircleF(0, 0, 0, 5)));
        Assert.True(LumetMath.CheckHitCircle(new CircleF(0, 0, 0, 2), new CircleF(5, 0, 0, 3)));
        Assert.True(LumetMath.CheckHitPointTriangle(new PointF(5, 0), default, new PointF(10, 0), new PointF(0, 10)));
        // The corners go round the other way than in the case before, so the test mustn't depend
        // on their order.
        Assert.False(LumetMath.CheckHitPointTriangle(new PointF(6, 6), default, new PointF(0, 10), new PointF(10, 0)));
    }

    /// <summary>
    /// The square runs from 0 to 10. Its edges aren't treated alike: a point on the side x = 10 is
    /// inside, but one on z = 0 is outside.
    /// </summary>
    [Theory]
    [InlineData(5, 5, true)]
    [InlineData(15, 5, false)]
    [InlineData(10, 5, true)]
    [InlineData(5, 0, false)]
    public void Outlines_contain_points(float x, float z, bool expected)
    {
        PointF[] square = [new(0, 0), new(10, 0), new(10, 10), new(0, 10)];
        Assert.Equal(expected, LumetMath.IsContainPoint(square, x, z));
        // For vectors the outline lies in x and z, and the height, 7 here, is ignored.
        Assert.Equal(expected, LumetMath.IsContainPoint(Array.ConvertAll(square, p => new Vector3D(p.X, 7, p.Y)), x, z));
        // An outline without points sets no bounds, so each of these points counts as inside.
        Assert.True(LumetMath.IsContainPoint(Array.Empty<PointF>(), x, z));
    }

    [Fact]
    public void Segments_cross()
    {
        int[] cross = new int[2];
        Assert.True(LumetMath.CheckHitLine(0, 0, 3, 3, 0, 3, 3, 0, cross));
        // The true crossing is (1.5, 1.5), and the whole-number version cuts it to (1, 1).
        Assert.Equal([1, 1], cross);
        Assert.True(LumetMath.CheckHitLine(0, 0, 10, 0, 10, 0, 10, 10, cross));
        Assert.Equal([10, 0], cross);
        Hit hit = LumetMath.CheckHitLine(new PointF(0, 0, 4), new PointF(3, 3), new PointF(0, 3), new PointF(3, 0));
        // The third number isn't interpolated: 4 is taken from the start of the first segment.
        Assert.Equal(new PointF(1.5f, 1.5f, 4), hit.CrossPoint);
        // Where segments overlap on one line, CheckHitLine finds no crossing, but CheckHitLinePlane finds that they meet.
        Assert.False(LumetMath.CheckHitLine(0f, 0, 10, 0, 5, 0, 15, 0, cross: null));
        Assert.True(LumetMath.CheckHitLinePlane(0, 0, 10, 0, 5, 0, 15, 0));
        Assert.False(LumetMath.CheckHitLinePlane(0, 0, 10, 0, 11, 0, 15, 0));
    }

    [Fact]
    public void Segments_enter_circles_and_rectangles()
    {
        var circle = new CircleF(10, 0, 0, 5);
        Hit hit = LumetMath.CheckHitLineCircle(new PointF(0, 0), new PointF(10, 0), circle);
        // The circle begins at x = 5, half of the way from 0 to 10, which is what DeltaTime tells.
        Assert.Equal((0.5f, 5f), (hit.DeltaTime, hit.CrossPoint.X));
        // Only entering counts: a segment that starts inside and leaves gives no hit, and neither
        // does one without length.
        Assert.False(LumetMath.CheckHitLineCircle(new PointF(10, 0), new PointF(30, 0), circle).IsHit);
        Assert.False(LumetMath.CheckHitLineCircle(new PointF(0, 0), new PointF(0, 0), circle).IsHit);
        var cross = new Vector3D();
        // The second vector is the way to go, not the end point: from z = 5 it runs along x and
        // just touches the circle at (10, 5). The start's height of 9 doesn't matter, and the
        // crossing gets height 0.
        Assert.True(LumetMath.CheckHitLineCircle(new Vector3D(0, 9, 5), new Vector3D(20, 0, 0), new Vector3D(10, 0, 0), 5, cross));
        Assert.Equal((10f, 0f, 5f), (cross.x_, cross.y_, cross.z_));
        Assert.True(LumetMath.CheckHitLineRect(new PointF(-5, 5), new PointF(50, 5), 0, 0, 10, 10));
        Assert.False(LumetMath.CheckHitLineRect(new PointF(-5, 5), new PointF(-1, 50), 0, 0, 10, 10));
        Assert.False(default(Hit).IsHit || new Hit(false).IsHit);
        // A Hit made only from true has no crossing point, so its numbers are NaN and mustn't be
        // used as a place.
        Assert.True(new Hit(true).IsHit && float.IsNaN(new Hit(true).CrossPoint.X));
    }

    [Fact]
    public void Lines_meet()
    {
        // Each pair of points stands for an endless line, so the crossing may lie far beyond them.
        // Parallel lines give no finite number instead of failing.
        Assert.Equal(new PointF(5, 5), LumetMath.GetCrossLine(new PointF(0, 0), new PointF(1, 1), new PointF(0, 10), new PointF(1, 9)));
        Assert.False(float.IsFinite(LumetMath.GetCrossLine(new PointF(0, 0), new PointF(1, 1), new PointF(0, 1), new PointF(1, 2)).X));
        // The point is dropped straight onto the line and lands at x = 4, four tenths along, so
        // the third number is 0.4 * 5 = 2.
        Assert.Equal(new PointF(4, 0, 2), LumetMath.GetCrossPlane(new PointF(0, 0), new PointF(10, 0, 5), new PointF(4, 7)).CrossPoint);
        // These two points differ only in height, so seen from above they make no line and the
        // result is null.
        Assert.Null(LumetMath.GetCrossPlane(new Vector3D(1, 0, 1), new Vector3D(1, 5, 1), new Vector3D()));
    }

    /// <summary>
    /// Zero degrees points along z and the angle grows towards x, up to but not including 360. A
    /// vector without length gives 0 here.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(1, 0, 90)]
    [InlineData(0, -1, 180)]
    [InlineData(-1, -1, 225)]
    [InlineData(-1, 0, 270)]
    [InlineData(-1, 1, 315)]
    [InlineData(0, 0, 0)]
    public void Vectors_have_angles(float x, float z, float angle) => Assert.Equal(angle, LumetMath.VecToAngle(x, z), 1e-3);

    [Fact]
    public void Angles_between_vectors_go_one_way()
    {
        // The angle from the first vector to the second grows from x towards z, against the sense
        // of the single-vector version. The way back from z to x is therefore 270, not 90, and a
        // vector without length gives NaN.
        Assert.Equal(90, LumetMath.VecToAngle(1, 0, 0, 1), 1e-3);
        Assert.Equal(270, LumetMath.VecToAngle(0, 5, 3, 0), 1e-3);
        Assert.True(float.IsNaN(LumetMath.VecToAngle(0, 0, 1, 0)));
        // The difference takes the shorter way round and has no sign, so it is the same in either
        // order and reaches at most 180.
        Assert.Equal((20, 20, 180), (LumetMath.GetDifferenceAngle(10, 350), LumetMath.GetDifferenceAngle(350, 10), LumetMath.GetDifferenceAngle(0, 180)));
    }

    [Fact]
    public void Triangles_have_circles()
    {
        // The triangle has a right angle at the origin and sides 3, 4 and 5, so the inner radius
        // is (3 + 4 - 5) / 2 = 1. The outer circle has its centre halfway along the longest side.
        Assert.Equal([1, 1, 1], LumetMath.GetInscribedCircle(0, 0, 4, 0, 0, 3));
        Assert.Equal([2, 1.5f, 2.5f], LumetMath.GetCircumscribedCircle(0, 0, 4, 0, 0, 3));
        // The outside circle touches the side chosen by the last argument: the default is the one
        // from the first corner to the second, 1 goes from the second to the third, and 2 from the
        // third back to the first. The radius is the area over half the girth less that side: 6 /
        // (6 - 4) = 3.
        Assert.Equal([3, -3, 3], LumetMath.GetEscribedCircle(0, 0, 4, 0, 0, 3));
        Assert.Equal([6, 6, 6], LumetMath.GetEscribedCircle(0, 0, 4, 0, 0, 3, 1));
        Assert.Equal([-2, 2, 2], LumetMath.GetEscribedCircle(0, 0, 4, 0, 0, 3, 2));
    }

    [Fact]
    public void Powers_and_roots_are_whole()
    {
        // A negative exponent gives 1 like an exponent of 0, and a result too large for an int
        // wraps round without an exception.
        Assert.Equal((1024, 1, 1, int.MinValue), (LumetMath.Pow(2, 10), LumetMath.Pow(5, 0), LumetMath.Pow(5, -3), LumetMath.Pow(2, 31)));
        // Roots are cut down to whole numbers, so 10 gives 3 and 17 gives 4.
        Assert.Equal((0, 1, 3, 4, 4), (LumetMath.Sqrt(0), LumetMath.Sqrt(1), LumetMath.Sqrt(10), LumetMath.Sqrt(16), LumetMath.Sqrt(17)));
        int[][] rows = [[3], [1], [2]];
        Assert.Equal([3, 2, 1], Array.ConvertAll(LumetMath.QSort(rows, 0, upOrDown: false), row => row[0]));
        // The caller's array is rearranged too, and it ends up ascending although the result is
        // descending.
        Assert.Equal([1, 2, 3], Array.ConvertAll(rows, row => row[0]));
    }

    [Fact]
    public void Lines_have_cells()
    {
        bool isXInc = false;
        // The line has one cell for each step along its longer axis, so three steps give four
        // cells. The ref argument is only an output here and tells whether that axis is x.
        Assert.Equal([new(0, 0), new(1, 0), new(2, 1), new(3, 1)], LumetMath.GetLine(0, 0, 3, 1, ref isXInc));
        Assert.True(isXInc);
        Assert.Equal([new(0, 0), new(0, -1), new(-1, -2), new(-1, -3)], LumetMath.GetLine(0, 0, x2: -1, -3, ref isXInc));
        Assert.False(isXInc);
        Assert.Equal([new Point(2, 2)], LumetMath.GetLine(2, 2, 2, 2));
    }

    [Fact]
    public void Throws_land_where_they_should()
    {
        // At 45 degrees a throw reaches speed * speed / gravity, here 10 * 10 / 10 = 10, and the
        // three functions each solve this for another unknown.
        Assert.Equal(45, LumetMath.GetArrivalAngle(10, 10, 10), 1e-3);
        // With speed 1 the throw reaches only 0.1, so no angle can cover a distance of 10.
        Assert.True(float.IsNaN(LumetMath.GetArrivalAngle(1, 10, 10)));
        Assert.Equal(10, LumetMath.GetArrivalDistance(10, 10, 45), 1e-3);
        Assert.Equal(10, LumetMath.GetArrivalSpeed(10, 45, 10), 1e-3);
    }

    [Fact]
    public void Matrices_act_last_first()
    {
        var transform = new Transform();
        transform.Translate(1, 2, 3);
        transform.Scale(2, 2, 2);
        var point = new Vector3D(1, 1, 1);
        // The scale, added last, acts first: 1 * 2 + 1 = 3 in x. Source and target may be the same
        // vector.
        transform.TransVector(point, point);
        Assert.Equal((3f, 4f, 5f), (point.x_, point.y_, point.z_));

        transform.SetIdentity();
        // The axis needn't have length 1, and a quarter turn about z takes x to y.
        transform.Rotate(0, 0, 2, 90);
        transform.TransVector(new Vector3D(1, 0, 0), point);
        Assert.Equal((0, 1), (MathF.Round(point.x_, 5), MathF.Round(point.y_, 5)));
        Assert.Throws<ArgumentException>(() => transform.Rotate(0, 0, 0, 90));
        // An axis without length is refused with either angle, but the type of exception depends
        // on the angle.
        Assert.Throws<ArithmeticException>(() => transform.Rotate(0, 0, 0, 0));
        Assert.Throws<ArgumentException>(() => transform.Translate(float.PositiveInfinity, 0, 0));

        var view = new Transform();
        Assert.Equal([120, 120, 10], LumetMath.TransPoint(0, 0, 10, view, 90));
        // TransPoint changes the transform it is given: a new one has 0 in this place and now
        // holds the depth of 10. A caller who needs the view again must keep a copy.
        Assert.Equal(10, view.Get(11));
    }

    [Fact]
    public void Cross_products_may_replace_their_operands()
    {
        var u = new Vector3D(1, 2, 3);
        // The target is also an operand, so the three results have to be worked out before the
        // first is stored.
        u.Cross(u, new Vector3D(4, 5, 6));
        Assert.Equal((-3f, 6f, -3f), (u.x_, u.y_, u.z_));
        Assert.Throws<ArithmeticException>(() => new Vector3D().Normalize());
    }

    [Fact]
    public void Angles_of_fast_math_are_degrees()
    {
        // The result stays between 0 and 180, so opposite directions such as (1, 1) and (-1, -1)
        // give the same angle and a caller must look at the signs to tell them apart.
        Assert.Equal((45, 135, 45, 135), (FastMath.Atan2(1, 1), FastMath.Atan2(-1, 1), FastMath.Atan2(-1, -1), FastMath.Atan2(1, -1)));
        Assert.Equal(0, FastMath.Tan(float.PositiveInfinity));
        Assert.StartsWith("asin OutOfRange:", Assert.Throws<ArithmeticException>(() => FastMath.Asin(1.5f)).Message);
        // The inner number is the value times 4096, cut towards zero: 1.5 gives 6144. 524288 *
        // 4096 is one more than an int can hold and is lowered to the maximum, while anything
        // larger, as below, is refused.
        Assert.Equal((6144, 0, int.MaxValue), (FastMath.FloatToInnerInt(1.5f), FastMath.FloatToInnerInt(-0.0001f), FastMath.FloatToInnerInt(524288)));
        Assert.Throws<ArgumentException>(() => FastMath.FloatToInnerInt(524288.125f));
    }
}
