namespace main;

/// <summary>The short animations of things that happen, and the sprite of each in the effects' resource set.</summary>
public static class EffectIds
{
    public const int _00 = 0, ATTACK_HIT_01 = 1, ATTACK_HIT_02 = 2, _03 = 3, _04 = 4, _05 = 5, SMOKE = 6, ATTACK_HIT_07 = 7,
        _08 = 8, _09 = 9, _10 = 10, _11 = 11, _12 = 12, _13 = 13, EXCLAMATION = 14, FIREWORK_00 = 15, FIREWORK_01 = 16, PIYOPIYO = 17,
        ATTACK_HIT_03 = 18, SWEAT = 19, FIRE_HIT = 20, ICE_HIT = 21, THUNDER_HIT = 22, GROUND_DIG = 23, TORCH_FLAME = 24, GRASS_MOW = 25,
        EXPLOSION = 26, KIRAKIRA = 32, LEVEL_UP = 33, GET_COIN = 35, WATER_SPLASH = 39, DESTROY = 40, MONSTER_AURA = 45;

    private const int Count = 48;

    /// <summary>Most effects have no sprite of their own: sprite 0 plays them, each with its own picture.</summary>
    public static readonly int[] SebIds = MakeSebIds();

    private static int[] MakeSebIds()
    {
        int[] ids = new int[Count];
        foreach (int own in (int[])[PIYOPIYO, SWEAT, TORCH_FLAME, GET_COIN]) ids[own] = own;
        return ids;
    }
}
