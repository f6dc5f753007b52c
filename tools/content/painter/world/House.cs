namespace painter.world;

/// <summary>
/// Houses as the map code builds them: floor cells with wall pieces on their outer sides, seen from above without a
/// roof. Far walls are high and show their inside, near walls are low so that one looks in.
/// </summary>
static class House
{
    public const int High = 30, Low = 7, Thick = 4;

    /// <summary>What a wall row looks like: far walls from inside (with and without window), near walls from outside, the cut top.</summary>
    public sealed record Style(Skin Inside, Skin Outside, Skin Cap)
    {
        /// <summary>What each cell of a far wall shows, such as a window, with its lower left corner at <see cref="At"/>.</summary>
        public Canvas Pane { get; init; } = Decor.HouseWindow;
        public (int S, int T) At { get; init; } = (7, 14);

        public Skin Window => Inside.With(Pane, At.S, At.T);
    }

    public static readonly Style
        Plaster = new(Skins.Plain(Hue.Cream, 4).Above(0, Skins.Boards(Hue.Wood, 4), 7).Above(7, Skins.Plain(Hue.Wood, 2), 8), Skins.Stones(Hue.Stone, 8, 4),
            Skins.Plain(Hue.Wood, 3)),
        Blue = new(Skins.Plain(Hue.Blue, 4).Above(0, Skins.Plain(Hue.Cream, 4), 6).Above(6, Skins.Plain(Hue.Blue, 2), 7), Skins.Planks(Hue.Cream, 4),
            Skins.Plain(Hue.Cream, 3));

    /// <summary>The wall on one side of a cell: 0 up, 1 right, 2 down, 3 left.</summary>
    public static Sprite Wall(Style s, int side)
    {
        Model Build(int more)
        {
            var m = new Model(1, 1) { Shadows = false, Joined = true };
            return side switch
            {
                0 => m.Box(-more, 0, 0, 24 + more, High, Thick, s.Window, s.Cap),
                3 => m.Box(0, 0, -more, Thick, High, 24 + more, s.Window, s.Cap),
                1 => m.Box(24 - Thick, 0, -more, Thick, Low, 24 + more, s.Outside, s.Cap),
                _ => m.Box(-more, 0, 24 - Thick, 24 + more, Low, Thick, s.Outside, s.Cap),
            };
        }
        return Build(0).Bare().Outline(goesOn: Build(24).Bare());
    }

    // ---- entrance ----

    /// <summary>
    /// Door of an entrance cell, facing outwards; it stands on the edge towards the house and closes the gap in the wall.
    /// Frame 1 is a single door or the second half of a double one, frame 0 the first half. Layer 0 closed, 1 open.
    /// </summary>
    public static Sprite Door(Style s, int facing, int frame, bool open, Ramp paint)
    {
        var m = new Model(1, 1) { Shadows = false, Joined = true, Room = Thick };
        var leaf = Decor.HouseDoor.Copy().Map(c => c == Hue.Wood[3] || c == Hue.Wood[2] ? c.On(paint) : c);
        var door = frame == 1 ? leaf : leaf.Flip();
        var none = Skins.Plain(default(Ink));
        if (facing is 0 or 3)                                           // in a far wall: one sees its inside
            m.Box(0, 0, 0, 24, High, Thick, s.Outside, s.Cap, right: s.Inside, back: s.Inside.With(open ? Decor.Doorway : door, 5, 0));
        else
        {
            foreach (int x in (int[])[0, 19]) m.Box(x, 0, -Thick, 5, Low, Thick, s.Outside, s.Cap);
            if (!open) m.Box(5, 0, -2, 14, door.H, 1.5, none.With(door, 0, 0), none);
            else m.Box(frame == 1 ? 5 : 18, 0, -2, 1, door.H, 11, Skins.Plain(Hue.Wood, 4), Skins.Plain(Hue.Wood, 4), right: Skins.Boards(paint, 4));
        }
        return m.Draw(facing);
    }

    /// <summary>Ground of an entrance cell: a stone path to the door.</summary>
    public static Sprite Step() => Tile.Flat((x, z) => x is > 6 and < 18 ? Hue.Stone[z % 8 < 1 || x < 7 || x > 17 ? 3 : 4] : default);

    // ---- fence on the border of a plot ----

    /// <summary>Border is the town hall's: it runs all around without a gap, so it must look easy to step over.</summary>
    public enum Fence { Picket, Hedge, Rail, Border, Stones, Rope, Roses }

    /// <summary>Fence through the middle of a border cell (side 0 to 3), or the post for corners and beside the entrance (4).</summary>
    public static Sprite FencePiece(Fence kind, int side)
    {
        Ink none = default;
        Skin pickets = (s, t) => s % 4 < 2 || t is 2 or 5 ? Hue.Cream[s % 4 < 2 ? 4 : 3] : none;
        Skin rails = (s, t) => s % 12 is > 4 and < 8 || t is 2 or 3 or 6 or 7 ? Hue.Wood[t is 3 or 7 ? 4 : 3] : none;
        Skin ropes = (s, t) => s % 12 is > 4 and < 8 ? Hue.Blue[t > 6 ? 5 : 3] : t == 6 - Math.Abs(s % 12 - 6) / 3 % 3 || t == 2 ? Hue.Cloud[5] : none;
        Skin roses = (s, t) => Noise.At(s / 2, t / 2, 11) > .8 ? Hue.Pink[3 + t % 2] : Hue.Leaf[Noise.At(s / 2, t / 2, 4) > .6 ? 4 : t < 2 ? 2 : 3];
        Skin leaves = (s, t) => Hue.Leaf[Noise.At(s / 2, t / 2, 4) > .6 ? 4 : t < 2 ? 2 : 3];
        (Skin look, Skin top, double thick, double high) = kind switch
        {
            Fence.Hedge => (leaves, leaves, 8.0, 5.0),
            Fence.Border => (Skins.Plain(Hue.Stone, 4), Buildings.Blossom, 7.0, 2.0),
            Fence.Picket => (pickets, Skins.Plain(none), 1.0, 7.0),
            Fence.Stones => (Skins.Stones(Hue.Stone, 6, 3), (s, t) => Hue.Stone[(s + t) % 7 == 0 ? 3 : 4], 5.0, 6.0),
            Fence.Rope => (ropes, Skins.Plain(none), 1.0, 8.0),
            Fence.Roses => (roses, roses, 5.0, 7.0),
            _ => (rails, Skins.Plain(none), 1.0, 8.0)
        };
        Model Build(int more)
        {
            var m = new Model(1, 1) { Shadows = false, Joined = true, Room = 8 };
            if (side == 4)
                return kind == Fence.Rope ? m.Round(12, 0, 12, 4, 9, 3.4, (_, t) => t is > 3 and < 6 ? Hue.Cloud[5] : Hue.Blue[3], Skins.Plain(Hue.Cloud, 5),
                    corners: 8)
                    : kind == Fence.Rail ? m.Round(12, 0, 12, 3, 9, 3, Skins.Plain(Hue.Wood), corners: 8)
                    : m.Box(7, 0, 7, 10, 8, 10, Skins.Stones(Hue.Stone, 5, 4), Skins.Plain(Hue.Stone, 4))
                    .Round(12, 8, 12, 4, 5, 2, Skins.Plain(Hue.Leaf), corners: 8);
            // the fence reaches 6 units into both neighbouring cells, so that only a small gap stays before a corner post
            return side is 0 or 2
                ? m.Box(-6 - more, 0, 12 - thick / 2, 36 + more, high, thick, look, top)
                : m.Box(12 - thick / 2, 0, -6 - more, thick, high, 36 + more, look, top);
        }
        if (side == 4 && kind is Fence.Picket or Fence.Roses)
            return new Sprite(Forms.Leaves(18, 16, Hue.Leaf, Forms.Heap(new Ball(9, 8, 6.5)), 3, 2.6, 5)
                .Draw(PixelMap.Read("w:cloud5 p:pink4", "..w....\n......p\n.p..w..\n....... \n..w..p."), 5, 4).Outline(), -9, -11);
        return Build(0).Bare().Outline(side == 4 ? null : Build(12).Bare());
    }

    // ---- town wall ----

    /// <summary>Barrier piece; bits say on which sides it is joined: 1 up, 2 right, 4 down, 8 left.</summary>
    public static Sprite Barrier(int joined, Ramp stone)
    {
        Model Build(int more)
        {
            var m = new Model(1, 1) { Shadows = false, Joined = true };
            Skin side = Skins.Stones(stone, 8, 5), top = (s, t) => stone[s % 6 == 0 || t % 6 == 0 ? 2 : 3];
            void Arm(double x, double z, double w, double d) => m.Box(x, 0, z, w, 16, d, side, top);
            if ((joined & 1) != 0) Arm(8, -more, 8, 10 + more);
            if ((joined & 8) != 0) Arm(-more, 8, 10 + more, 8);
            if ((joined & 2) != 0) Arm(14, 8, 10, 8);
            if ((joined & 4) != 0) Arm(8, 14, 8, 10);
            return m.Box(5.5, 0, 5.5, 13, 20, 13, side, top);
        }
        return Build(0).Bare().Outline(Build(24).Bare());
    }

    /// <summary>
    /// A gate in the line of its hedge or town wall, with the facings of a door. Its posts stand on the edges of the cell, where the hedge ends; so two
    /// gates side by side share one.
    /// </summary>
    public static Sprite Gate(int facing, bool open)
    {
        var m = new Model(1, 1) { Shadows = false };
        var none = Skins.Plain(default(Ink));
        foreach (int x in (int[])[-4, 20]) m.Box(x, 0, 9, 8, 18, 6, Skins.Stones(Hue.Stone, 8, 5), Skins.Plain(Hue.Wood, 4));
        if (!open) m.Box(4, 0, 11, 16, Decor.GardenGate.H, 2, none.With(Decor.GardenGate, 0, 0), none);
        // The open gate hangs on the farther post.
        else m.Box(facing < 2 ? 19 : 4, 0, 0, 1, Decor.GardenGate.H - 3, 11, Skins.Plain(Hue.Wood, 4), Skins.Plain(Hue.Wood, 4), Skins.Boards(Hue.Wood, 4));
        return m.Draw(facing);
    }
}
