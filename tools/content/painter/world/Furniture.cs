/*
 * Builds the basic pieces, from bed to stove, and holds what the rest of the class leans on: the
 * skins Wood and Dark and the helper Legs. A piece starts from a new Model to which solids are
 * added, each placed by hand at a height that suits the one below. The front is towards greater z.
 * Tables and benches call Legs first and lay their top at the height they gave it.
 */
namespace painter.world;

/// <summary>Furniture of one cell. Each piece is built for one direction; <see cref="Model"/> turns it to the others.</summary>
static partial class Furniture
{
    static readonly Skin Wood = Skins.Plain(Hue.Wood), Dark = Skins.Plain(Hue.Wood, 2), White = Skins.Plain(Hue.Cream, 4);

    public static Model Bed(Ramp cover) => new Model(1, 1)
        .Box(4, 0, 2, 16, 5, 20, Wood)
        .Box(4, 5, 2, 16, 9, 2, Wood, Skins.Plain(Hue.Wood, 4))
        .Box(5, 5, 4, 14, 2, 17, White)
        .Box(5, 7, 5, 14, 2, 5, Skins.Plain(Hue.Cloud, 4))
        .Box(4, 4, 12, 16, 4, 10, Skins.Plain(cover).Above(3, Skins.Plain(cover, 4)), (s, t) => t < 2 ? cover[4] : cover[3]);

    public static Model Workbench() => Legs(new Model(1, 1), 3, 6, 18, 13, 8)
        .Box(2, 8, 5, 20, 3, 15, Wood, Skins.Boards(Hue.Wood, 5))
        .Box(4, 11, 7, 5, 4, 4, Skins.Plain(Hue.Stone), Skins.Plain(Hue.Stone, 4))
        .Box(12, 11, 10, 8, 1, 2, Skins.Plain(Hue.Wood, 4)).Box(12, 11, 9, 3, 3, 4, Skins.Plain(Hue.Stone, 2))
        .Box(16, 11, 15, 4, 2, 3, Skins.Plain(Hue.Red));

    public static Model Chest() => new Model(1, 1)
        .Box(4, 0, 7, 16, 7, 11, Skins.Planks(Hue.Wood, 4).Above(0, Dark, 1))
        .Loft(new(3, 6, 18, 13), 7, new(4, 9, 16, 7), 12, Skins.Boards(Hue.Wood, 5))
        .Box(10, 5, 18, 4, 4, 1, Skins.Plain(Hue.Yellow, 3));

    public static Model Shelf(params Ramp[] goods)
    {
        // The front step takes goods from index i and the back one from i + 1, wrapped by the
        // length: two goods give 0, 1, 0 before 1, 0, 1. At least one is needed, as a remainder by
        // a length of 0 throws.
        var m = new Model(1, 1).Box(3, 0, 5, 18, 6, 14, Skins.Planks(Hue.Wood, 3)).Box(3, 6, 5, 18, 5, 6, Skins.Planks(Hue.Wood, 3));
        for (int i = 0; i < 3; i++)
        {
            m.Round(6.5 + i * 5.5, 6, 15, 2.4, 3, 1.6, Skins.Plain(goods[i % goods.Length]), corners: 8);
            m.Round(6.5 + i * 5.5, 11, 8, 2.4, 4, 1.4, Skins.Plain(goods[(i + 1) % goods.Length]), corners: 8);
        }
        return m;
    }

    public static Model Counter() => new Model(1, 1)
        .Box(2, 0, 6, 20, 9, 11, Skins.Boards(Hue.Wood, 5))
        .Box(1, 9, 5, 22, 2, 13, Skins.Plain(Hue.Cream, 3), Skins.Plain(Hue.Cream, 4))
        .Box(5, 11, 8, 7, 4, 6, Skins.Plain(Hue.Teal)).Box(5, 15, 8, 7, 2, 3, Skins.Plain(Hue.Teal, 4))
        .Round(17, 11, 11, 2, 2, 2, Skins.Plain(Hue.Yellow), corners: 8);

    public static Model Table(Ramp cloth) => Legs(new Model(1, 1), 5, 5, 14, 14, 7)
        .Box(4, 7, 4, 16, 2, 16, Skins.Plain(cloth), Skins.Plain(cloth, 4))
        .Round(12, 9, 12, 2.5, 4, 2, Skins.Plain(Hue.Blue), corners: 8).Round(12, 13, 12, 3, 4, 1, Skins.Plain(Hue.Leaf, 4), corners: 6);

    public static Model Stove() => new Model(1, 1)
        .Box(4, 0, 4, 16, 11, 15, Skins.Stones(Hue.Stone, 6, 4).With(PixelMap.Read("k:ink1 o:lava3 y:lava4 r:lava2", """
            .kkkkkk.
            kkkkkkkk
            krrookkk
            kryyork.
            kyyyyoo.
            """), 4, 1))
        .Box(8, 11, 5, 7, 22, 6, Skins.Stones(Hue.Stone, 6, 4));

    /// <summary>
    /// Adds to m and returns the same model. Legs are 2 thick, so subtracting 2 from w and d keeps
    /// them inside the outline: x 3 and w 18 put them at 3 and 19, the last ending at 21.
    /// </summary>
    static Model Legs(Model m, double x, double z, double w, double d, double high)
    {
        foreach (var (i, j) in ((int, int)[])[(0, 0), (1, 0), (0, 1), (1, 1)])
            m.Box(x + i * (w - 2), 0, z + j * (d - 2), 2, high, 2, Dark);
        return m;
    }
}
