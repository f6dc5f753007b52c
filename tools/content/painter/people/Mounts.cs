/*
 * Turns the pony of Others.Mount into other mounts by handing it a function that paints over each
 * step's picture. That function also gets up, which is 1 on odd steps: whatever is fixed to the
 * body subtracts it from its height and so bobs along. All returns the drawing functions
 * themselves, so a sheet is only painted when its function is called.
 */
namespace painter.people;

/// <summary>What residents ride: each is the pony, dressed up.</summary>
static class Mounts
{
    static readonly Look Colours = new(Hue.Straw, Hue.Red, Hue.Teal, Hue.Yellow, Hue.Wood, Hue.Skin);

    /// <summary>In the order of the table of vehicles: pony, reindeer, paper dragon, rowing boat on feet.</summary>
    public static Func<Canvas>[] All => [Others.Mount, Reindeer, Dragon, Boat];

    static void Put(Canvas side, string art, int x, int y) => side.Draw(new Canvas(48, 44).Draw(Colours.At(0, 0, art).Art, x, y).Outline(Hue.Ink[1]), 0, 0);

    static Canvas Reindeer() => Others.Mount((side, up) =>
    {
        side.Swap(Hue.Wood, Hue.Earth).Swap(Hue.Cream, Hue.Cloud);
        Put(side, """
            H..H..H..H.
            Hh.H..Hh.H.
            .Hhh...HhH.
            ..Hh...Hh..
            ...h...h...
            """, 29, 9 - up);
        side.Rect(41, 22 - up, 2, 2, Hue.Red[3]);
    });

    static Canvas Dragon() => Others.Mount((side, up) =>
    {
        side.Swap(Hue.Wood, Hue.Leaf).Swap(Hue.Cream, Hue.Orange);
        // The wings beat against the bob: arched from row 10 while the body is low, hanging from
        // row 22 while it is one pixel up.
        Put(side, up == 0 ? """
            ....RRr.....
            ..RRRRRRr...
            .RRrRRrRRRr.
            RRr.RRr.RRRr
            Rr..Rr...RRr
            """ : """
            Rr..Rr...RRr
            RRr.RRr.RRRr
            .RRrRRrRRRr.
            ..RRRRRRr...
            """, 10, up == 0 ? 10 : 22);
    });

    static Canvas Boat() => Others.Mount((side, up) =>
    {
        Put(side, """
            tTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTt
            .LLLLLLLLLLLLLLLLLLLLLLLLLLLLLLl.
            ..LlllllllllllllllllllllllllllL..
            ...LLLLLLLLLLLLLLLLLLLLLLLLLLl...
            ....lfffffffffffffffffffffffl....
            """, 7, 26 - up);
    });
}
