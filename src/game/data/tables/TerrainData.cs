namespace data;

/// <summary>A kind of ground or nature: how it looks, what it yields, what grows and lives there.</summary>
public sealed partial class TerrainData : BaseData
{
    /// <summary>Stands for the terrain of a chip without one.</summary>
    public static readonly TerrainData nullData = new()
    {
        type = -1,
        natureId = -1,
        natureGroupId = -1,
        shoesImg = -2,
        weaponId = -1,
        monsterGroupId = -1,
    };

    private const int FirstNature = 47;

    /// <summary>The names of what grows or lies on the ground, in the order of their pictures.</summary>
    private static readonly string[] natureNames_ =
    [
        "Bush", "Flowers", "Tree", "Tree", "Wild Hay", "Cactus", "Driftwood", "Boulder", "Boulder", "Tree", "Boulder", "Tree", "Ice Block", "Reeds", "Mushroom",
    ];

    internal static string? FindNatureName(int picture) => natureNames_.ElementAtOrDefault(picture - FirstNature) is { } name ? Language.LT(name) : null;
}
