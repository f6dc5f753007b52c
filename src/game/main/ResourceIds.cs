namespace main;

/// <summary>
/// The second row has the file names of the archives with resource sets: the index of each is the set's number. The first row isn't used: no file of settings
/// or saves has such a name.
/// </summary>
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
