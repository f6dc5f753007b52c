namespace main;

/// <summary>The file names of the stores for settings and saves, and of the archives with resource sets. The index of each is its number.</summary>
public static class ResourceIds
{
    public static readonly string[][] RSFILENAMESS =
    [
        ["system", "save1"],
        [
            "xls", "event", "sound", "title", "com", "com_2", "game", "game_2", "fukidashi", "chip", "furniture", "chara", "body",
            "eye", "face", "foot", "hand", "mouth", "shadow", "shoes", "nature", "wall", "monster", "building", "num", "weapon",
            "gauge", "material", "effect", "vehicle", "gadget", "body_ex", "airship", "gacha", "map", "battle", "expedition",
        ],
    ];
}
