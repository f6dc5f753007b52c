/*
 * Tests the grid that finds objects by rectangle. BspMap asks each object for its rectangle, turns
 * it into a range of cells and leaves a key on the object; GetRange then returns the objects that
 * touch an area. An object that moves has to be reported through Update.
 */
using System.Drawing;
using lfw.bsp;

namespace tests.graphics;

public class BspTests
{
    /// <summary>
    /// The rectangle is worked out anew at each call, and a width of zero means there is none.
    /// </summary>
    private sealed class Thing(float x, float y, float w = 10, float h = 10) : IBspObject
    {
        private BspKey? key_;
        public float X = x, Y = y;
        public bool GetBspRect(out RectangleF rect)
        {
            rect = new RectangleF(X, Y, w, h);
            return w > 0;
        }
        public BspKey? GetBspKey() => key_;
        public void SetBspKey(BspKey key) => key_ = key;
    }

    /// <summary>
    /// Below zero a coordinate is divided toward zero and then lowered by one: -31 gives -1, but
    /// -32 gives -2 and -64 gives -3.
    /// </summary>
    [Theory]
    [InlineData(0, 31, 0, 0)]
    [InlineData(-1, -1, -1, -1)]
    [InlineData(-31, -32, -1, -2)]
    [InlineData(-63, -64, -2, -3)]
    public void Cells(int x, int y, int column, int row)
    {
        BspRange range = new BspMap<Thing>(32, 32).GetBspPoints(new RectangleF(x, y, 1, 1));
        Assert.Equal((column, row), (range.X1, range.Y1));
    }

    [Fact]
    public void Finds_what_touches()
    {
        var map = new BspMap<Thing>(32, 32);
        Thing wide = new(20, 20, 40, 40), left = new(-40, 10), away = new(500, 300);
        // The fourth thing has no rectangle, so it isn't counted.
        foreach (Thing thing in new[] { wide, left, away, new Thing(0, 0, 0) }) map.Add(thing);
        Assert.Equal(3, map.Count);
        Assert.Equal([wide], map.GetRange(0, 0, 64, 64));
        // The order of the result isn't the order of adding: wide was added first.
        Assert.Equal([left, wide], map.GetRange(-64, 0, 128, 64));
        Assert.Empty(map.GetRange(2000, 0, 10, 10));
        (left.X, left.Y) = (500, 310);
        // Changing X and Y tells the map nothing; Update files the object under its new cells, and
        // the last assertion checks that the old ones are empty.
        map.Update(left);
        Assert.Equal([away, left], map.GetRange(490, 300, 20, 20));
        map.Remove(away);
        Assert.Equal([left], map.GetRange(490, 300, 20, 20));
        Assert.Empty(map.GetRange(-64, 0, 60, 60));
    }
}
