/*
 * Maps row numbers of the map's table to delayed painters, so that Has answers without painting
 * and Draw paints a single front view. The dictionary is built once, on first use, from the
 * catalogue's things, then from grounds, water, harbours, crops, homes and a few single pieces.
 * Later assignments replace earlier ones under the same number, so their order matters.
 */
namespace painter.world;

static partial class Gallery
{
    static readonly Lazy<Dictionary<int, Func<Canvas>>> chips = new(() =>
    {
        var all = Catalogue.Buildings_.Concat(Catalogue.Furniture_).ToDictionary(t => t.Id, t => (Func<Canvas>)(() => t.Frames[0]().Draw().Art));
        var grounds = FlatGround().Concat(WildGround()).ToDictionary(g => g.Id, g => g.Paint);
        // The picture number is looked up only when the chip is drawn, so a missing one fails in
        // Draw, not here.
        void Ground(int chip, int picture) => all[chip] = () => grounds[picture]().Art;
        foreach (var (first, last, picture) in ((int, int,
            int)[])[(0, 0, 50), (5, 7, 55), (13, 18, 63), (20, 20, 70), (25, 27, 75), (31, 31, 246), (38, 43, 88), (60, 70, 110)])
            for (int i = first; i <= last; i++) Ground(i, picture + i - first);
        foreach (var (chip, picture) in ((int, int)[])[(32, 82), (33, 83), (34, 84), (35, 85), (36, 86), (37, 87)]) Ground(chip, picture);
        for (int i = 1; i <= 4; i++) { int depth = i; all[i] = () => painter.world.Water.Deep(depth, 0).Art; }
        for (int i = 0; i < 4; i++) { int part = i; all[54 + i] = () => Harbour.Part(part).Art; }
        foreach (var (id, plant) in ((int, string)[])[(74, "wheat"), (75, "cabbage"), (76, "pumpkin")]) all[id] = () => painter.world.Fields.Crop(plant, 3).Art;
        foreach (var home in Homes.New) all[home.Id + 180] = () => home.Floor().Art;
        // Must come after the ranges above, which first gave row 15 the ground 65.
        all[15] = all[24] = () => House.Door(House.Plaster, 2, 0, open: false, Hue.Wood).Art;
        all[21] = () => Hedge(0).Art;
        all[22] = () => House.Barrier(0, Hue.Stone).Art;
        all[77] = () => Meadow().Art;
        return all;
    });

    /// <summary>Whether a row of the map's table has a picture of its own.</summary>
    public static bool Has(int chip) => chips.Value.ContainsKey(chip);

    /// <summary>What a row of the map's table looks like from its front.</summary>
    public static Canvas Draw(int chip) => chips.Value[chip]();
}
