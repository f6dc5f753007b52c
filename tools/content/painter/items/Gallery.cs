/*
 * Lists the icon pictures as Work entries with set and id; painting waits until an entry's Picture
 * or Frames is called.
 */
namespace painter.items;

/// <summary>The icons for the game.</summary>
static class Gallery
{
    /// <summary>
    /// Finds are numbered on from here in table order, so the fourth gets 308. Inserting one shifts
    /// the ids of those after it.
    /// </summary>
    const int FirstFind = 305;

    static Work Sheet(string set, int id, Func<Canvas> paint) => new(set, $"{id}") { Picture = () => paint().ToPng() };

    public static IEnumerable<Work> All =>
    [
        Sheet("com", 171, () => Icons.Worn(69, 74)), Sheet("com", 172, () => Icons.Worn(58, 63)), Sheet("com", 173, () => Icons.Worn(64, 68)),
        Sheet("com", 174, Icons.Items), Sheet("com", 175, Icons.Shields), Sheet("com", 176, Badges.Skills), Sheet("com", 177, Icons.Weapons),
        Sheet("com", 291, Icons.Chips), Sheet("com_2", 184, Icons.RealmItems),
        Sheet("com", 196, Badges.Trophies), Sheet("com", 236, Badges.Studies), Sheet("com", 266, Badges.Lands),
        Sheet("com", 255, () => Icons.Lay(6, 6, 40, 40, Things.Curios.Select((thing, id) => (id, (Func<Canvas>)(() => thing.Draw(40, 40)))))),
        .. Things.Finds.Select((thing, i) => new Work("com", $"{FirstFind + i}") { Frames = () => [thing.Draw(32, 32)] }),
    ];
}
