namespace main;

// Names, and positions within pictures, that several screens use.
public sealed partial class AppData
{
    /// <summary>What glints are called in the player's language.</summary>
    public static string MEDAL_NAME => Language.LT("ダイヤ");

    public const int FILL_MARGIN_W = 4, FILL_MARGIN_H = 1;

    /// <summary>Where a speaker's face is in the picture of faces: column and row.</summary>
    public static readonly int[][] EVENT_CHARA_UV =
    [
        [0, 0], [1, 0], [2, 0], [3, 0], [4, 0], [5, 0], [6, 0], [0, 1], [1, 1], [2, 1], [3, 1], [4, 1], [5, 1], [6, 1], [0, 2], [1, 2], [2, 2], [3, 2],
    ];

    /// <summary>Music, then effects.</summary>
    public static readonly string[][] SOUND_FILENAMES =
    [
        ["main", "title", "battle", "melancholic", "jingle_fanfare_ushiro"],
        [
            "jingle_fanfare_ushiro", "jingle_sad", "jingle_happy", "jingle_fanfare_mae", "se_bird_oh", "se_lvup", "se_kiran2", "se_capstone_b_hp", "se_kiran1",
            "se_tekkyo", "se_decide", "se_heal", "se_1_do_sp", "se_miss", "se_secchi", "se_bu", "se_wave", "se_click_high", "se_click_low", "se_btl_arrow",
            "se_btl_slash", "se_btl_attack_enemy", "se_btl_critical", "se_btl_magic", "se_btl_runaway", "se_btl_guard",
        ],
    ];

    public static string[][] RSFILENAMESS => ResourceIds.RSFILENAMESS;
}
