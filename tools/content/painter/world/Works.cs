namespace painter.world;

/// <summary>
/// A construction site: one picture per cell, frames 0 to 3 as the work goes on. Ropes and beams run along the two far
/// sides only and go on from cell to cell, so that a site of any size closes to one scaffold that is open to the front.
/// </summary>
static class Works
{
    static Skin Flat(Ramp r, int step = 3) => Skins.Plain(r, step);

    public static Sprite Site(int frame)
    {
        Model Build(int more)
        {
            var m = new Model(1, 1) { Shadows = false };
            void Beam(double y, double thick, Skin s) =>
                m.Box(-more, y, 1, 24 + more, thick, thick, s).Box(1, y, -more, thick, thick, 24 + more, s);
            double high = frame switch { 0 => 8, 1 => 0, 2 => 17, _ => 27 };
            if (high > 0) m.Box(0, 0, 0, 3, high, 3, Flat(Hue.Wood, 4));
            switch (frame)
            {
                case 0: Beam(5, .8, Flat(Hue.Cream, 4)); break;
                case 1:
                    m.Box(5, 0, 7, 8, 4, 5, Bricks, Flat(Hue.Red, 4)).Box(14, 0, 13, 3, 2, 8, Flat(Hue.Wood, 4))
                    .Box(17.5, 0, 13, 3, 2, 8, Flat(Hue.Wood, 4)); break;
                case 2: Beam(13, 2, Flat(Hue.Wood, 4)); m.Box(10, 0, 10, 9, 5, 6, Bricks, Flat(Hue.Red, 4)); break;
                default:
                    Beam(13, 2, Flat(Hue.Wood, 4)); Beam(23, 2, Flat(Hue.Wood, 4));
                    m.Box(-more, 12, 3, 24 + more, 1, 5, Flat(Hue.Wood, 3), Skins.Boards(Hue.Wood, 6)).Box(3, 0, 3, 1, 12, 2, Ladder);
                    break;
            }
            return m;
        }
        var ground = frame < 2 ? Ground.Soil(3) : Tile.Flat((x, z) => Hue.Stone[x % 12 < 1 || z % 12 < 1 ? 3 : 4]);
        var works = Build(0).Bare().Outline(Build(24).Bare());
        var art = new Canvas(48, works.Art.H).Draw(ground.Art, 0, works.Art.H - 24).Draw(works.Art, 0, 0);
        return works with { Art = art };
    }

    static Ink Bricks(int s, int t) => Hue.Red[t % 2 == 0 ? 3 : 2];
    static Ink Ladder(int s, int t) => t % 3 == 0 || s == 0 ? Hue.Wood[4] : default;
}
