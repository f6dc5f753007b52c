/*
 * Prints a text map of each cached town to the console. Print frames the town's areas with a
 * margin and walks that rectangle row by row, while GetLetter picks one character per cell from
 * the first rule that fits. Both read the running game's systems, so a game must be loaded.
 */
using System.Text;

namespace balance;

/// <summary>Writes down how the towns are laid out, a letter for each cell.</summary>
internal static class TownMap
{
    private const int Rim = 2;
    /// <summary>
    /// The plot's id modulo 52 picks the letter, so ids 1 and 53 both show as b.
    /// </summary>
    private static readonly string plots_ = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    public static void Print()
    {
        foreach (Entity town in Game.Get<TownSystem>().townsCache)
        {
            Rect[] areas = [.. Game.Get<TownSystem>().EnumerateTownArea(town)];
            int left = areas.Min(area => area.x) - Rim, top = areas.Min(area => area.y) - Rim;
            // Right and bottom are exclusive: an area at x 10 with width 5 gives left 8 and right
            // 17, printed as columns 8 to 16. Min and Max throw if a town has no area.
            int right = areas.Max(area => area.x + area.width) + Rim, bottom = areas.Max(area => area.y + area.height) + Rim;
            Console.WriteLine($"{town.town.name}, columns {left} to {right - 1}, lines {top} to {bottom - 1}: letters are plots, H the hall, # buildings, f fields, ~ water, t trees and rocks, . free, , wild ground, blank outside");
            for (int y = top; y < bottom; y++)
            {
                var line = new StringBuilder();
                for (int x = left; x < right; x++) line.Append(GetLetter(town, x, y)).Append(' ');
                Console.WriteLine("    " + line.ToString().TrimEnd());
            }
        }
    }

    private static char GetLetter(Entity town, int x, int y)
    {
        if (MapSystem.GetMapChip(Game.World.map, x, y, building: true) is not { isDestroyed: false, hasMapChip: true } chip) return ' ';
        // Plots come before the other rules, so whatever stands on one shows the plot's letter,
        // except an entrance.
        if (Game.Get<LandSystem>().SearchLand(x, y) is { } plot)
            return chip.mapChip.data.type == MapChipData.TYPE_ENTRANCE ? '+' : plots_[plot.land.id % plots_.Length];
        MapChipData data = chip.mapChip.data;
        bool isInside = TownSystem.IsTownTerritory(town, x, y);
        if (data.category == MapChipData.CATEGORY_WATER) return '~';
        if (data.category == MapChipData.CATEGORY_TOWN_HALL) return 'H';
        // Only bare terrain depends on the territory; roads, plants and buildings in the margin
        // are drawn too.
        return data.type switch
        {
            MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY => !isInside ? ' ' : Game.Get<LandPlaceSystem>().CheckPlace(x, y) ? '.' : ',',
            MapChipData.TYPE_ROAD => '=',
            MapChipData.TYPE_PLANT or MapChipData.TYPE_ORE => 't',
            MapChipData.TYPE_FARMING => 'f',
            MapChipData.TYPE_HIDE => '*',
            _ => '#',
        };
    }
}
