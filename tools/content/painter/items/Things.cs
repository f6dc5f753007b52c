using painter.dozers;

namespace painter.items;

/// <summary>Something to have or to find, built as a small solid in any size.</summary>
/// <param name="Build">puts its forms around (0, 0, 0), where it stands</param>
/// <param name="Turn">degrees from the eye, positive to the right</param>
public sealed record Thing(string Name, Action<Toy> Build, double Turn = -20)
{
    private const int Room = 72, Foot = 52;

    /// <summary>Draws the thing with an outline into the middle of a cell, as large as the cell allows.</summary>
    public Canvas Draw(int width, int height)
    {
        Canvas whole = Paint(1).Trim();
        double size = Math.Min((width - 2.0) / whole.W, (height - 2.0) / whole.H);
        Canvas art = Paint(size).Trim();
        for (; art.W > width - 2 || art.H > height - 2; art = Paint(size).Trim()) size *= .97;
        return new Canvas(width, height).Draw(art, (width - art.W) / 2, (height - art.H) / 2).Outline(Hue.Wood[0]);
    }

    private Canvas Paint(double size)
    {
        var toy = new Toy { Here = Place.Ground.Squeeze(size, size, size) };
        Build(toy);
        return toy.Draw(Room, Room, Room / 2, Foot, Turn);
    }
}

/// <summary>Helpers with which the other files of this class build their things.</summary>
static partial class Things
{
    const double Quarter = 90;

    /// <summary>Turns a place so that the upper side of what is built there faces the viewer.</summary>
    static Place Facing(Place here) => here.Turn(nod: 60);

    static Toy With(this Toy toy, Func<Place, Place> place, Action<Toy> build)
    {
        Place here = toy.Here;
        toy.Here = place(here);
        build(toy);
        toy.Here = here;
        return toy;
    }

    /// <summary>A picture on an upright board, its middle at x = 0, its lower edge at y. A letter is a dot of <paramref name="scale"/> units.</summary>
    static Dye Poster(string key, string rows, double y, double scale = 1)
    {
        Canvas art = PixelMap.Read(key, rows);
        return p => art[Math.Clamp((int)Math.Floor(p.X / scale + art.W / 2.0), 0, art.W - 1),
            Math.Clamp((int)Math.Floor(art.H - (p.Y - y) / scale), 0, art.H - 1)];
    }

    static Thing[] Name(params (string Name, Action<Toy> Build)[] things) => [.. things.Select(t => new Thing(t.Name, t.Build))];
}
