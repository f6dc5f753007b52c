/*
 * Names the numbers that the rest of HumanComponent works with: places in the image array, states,
 * and bits of the flag word. Images and states are plain running numbers, whereas flags are powers
 * of two that Check, FlagOn and FlagOff combine in one int. The text arrays are matched to the
 * constants by position alone, so constants and arrays must be changed together. Image places and
 * flag bits are also part of saved data, so renumbering them would give existing saves another
 * meaning.
 */
namespace ecs;

public sealed partial class HumanComponent
{
    /// <summary>
    /// The IMG constants are places in imgIds, which is saved as a bare array: an id at place 8 is
    /// the hat just because of where it stands.
    /// </summary>
    public const int IMG_SHADOW = 0;
    public const int IMG_BODY = 1;
    public const int IMG_FOOT = 2;
    public const int IMG_SHOES = 3;
    public const int IMG_FACE = 4;
    public const int IMG_MOUTH = 5;
    public const int IMG_EYE = 6;
    public const int IMG_HAIR = 7;
    public const int IMG_HAT = 8;
    public const int IMG_ACCESSARY = 9;
    public const int IMG_HAND = 10;
    public const int IMG_WEAPON = 11;
    public const int IMG_SHIELD = 12;
    public const int IMG_LIFT = 13;
    public const int IMG_FURNITURE = 14;
    public const int IMG_VEHICLE = 15;
    public const int IMG_GADGET = 16;
    /// <summary>
    /// One past the last body part: the parts take 0 to 16, so this is also their count and must
    /// grow when a part is added.
    /// </summary>
    public const int IMG_END = 17;

    /// <summary>
    /// The states run without gaps from 0 to 42 and can't be combined like flags: 1 | 2 would give
    /// 3, which is STATE_LIFT.
    /// </summary>
    public const int STATE_THINKING = 0;
    public const int STATE_WANDER = 1;
    public const int STATE_GATHER = 2;
    public const int STATE_LIFT = 3;
    public const int STATE_GO_HOME = 4;
    public const int STATE_CRAFTING = 5;
    public const int STATE_SLEEP = 6;
    public const int STATE_EXPLORE = 7;
    public const int STATE_GO_TOWN = 8;
    public const int STATE_BATTLE = 9;
    public const int STATE_DOWN = 10;
    public const int STATE_CONSTRUCT = 11;
    public const int STATE_RESCUE = 12;
    public const int STATE_LOOKOUT = 13;
    public const int STATE_TRANSPORT = 14;
    public const int STATE_GO_GATE = 15;
    public const int STATE_VISIT_TOWN = 16;
    public const int STATE_RETURN_EXIT = 17;
    public const int STATE_SUPPLY_MATERIAL = 18;
    public const int STATE_DESTROYING = 19;
    public const int STATE_CATPTURE_ANIMAL = 20;
    public const int STATE_MINING = 21;
    public const int STATE_USE_FURNITURE = 22;
    public const int STATE_RECOVERY = 23;
    public const int STATE_FARMING = 24;
    public const int STATE_TREASURE_ANALYSING = 25;
    public const int STATE_STAND_BEHIND_REGI = 26;
    public const int STATE_BILLING = 27;
    public const int STATE_BREEDING = 28;
    public const int STATE_RESEARCHING = 29;
    public const int STATE_CONQUERING = 30;
    public const int STATE_WELCOMING = 31;
    public const int STATE_WASTELAND_RESTORING = 32;
    public const int STATE_SCOUTING = 33;
    public const int STATE_REPAIRING = 34;
    public const int STATE_USE_OUTDOOR_FACILITY = 35;
    public const int STATE_DELETE = 36;
    public const int STATE_SHOPPING = 37;
    public const int STATE_SURVEYING = 38;
    public const int STATE_COLLECTING = 39;
    public const int STATE_RAIDING = 40;
    public const int STATE_TALKING = 41;
    public const int STATE_DATING = 42;

    /// <summary>
    /// Made once, when the static fields of the class are initialised. If MakeNames throws, the
    /// failure surfaces as a TypeInitializationException wherever the class is first used in that
    /// way.
    /// </summary>
    public static readonly string[] STATE_NAMES = Occupation.MakeNames();

    /// <summary>
    /// The shift count is the flag's index in FLAG_NAMES and FLAG_OMMITS: FLAG_HORSE is 1 &lt;&lt;
    /// 2, so its texts are at index 2, "乗馬中" and "馬".
    /// </summary>
    public const int FLAG_NO_ROUTE = 1 << 0;
    public const int FLAG_EXPLORED_ROUND = 1 << 1;
    public const int FLAG_HORSE = 1 << 2;
    public const int FLAG_SWEAT = 1 << 3;
    public const int FLAG_LOOKOUT = 1 << 4;
    public const int FLAG_HEIGHT_NO_EFFECT = 1 << 5;
    public const int FLAG_CART = 1 << 6;
    /// <summary>
    /// The text at index 7, "捕虜", means a prisoner, so the name is to be read as prisoner of war.
    /// </summary>
    public const int FLAG_POW = 1 << 7;
    public const int FLAG_FARMING = 1 << 8;
    public const int FLAG_RECOVERY = 1 << 9;
    public const int FLAG_TENT = 1 << 10;
    public const int FLAG_SLEEPY = 1 << 11;
    public const int FLAG_CONQUEST = 1 << 12;
    public const int FLAG_EXPLORE_SUSPENDED = 1 << 13;
    /// <summary>
    /// Bit 14 has no constant here, yet both text arrays keep an entry at index 14. Without that
    /// entry, the texts from this flag on would move down by one and no longer match their bits.
    /// </summary>
    public const int FLAG_DASH = 1 << 15;
    public const int FLAG_DISPATCH = 1 << 16;
    public const int FLAG_RECALL = 1 << 17;
    public const int FLAG_FAVORITE = 1 << 18;
    public const int FLAG_MASTER = 1 << 19;
    public const int FLAG_SURVEY = 1 << 20;
    public const int FLAG_DASH_ALWAYS = 1 << 21;
    public const int FLAG_RAID = 1 << 22;
    /// <summary>
    /// Bit 23 is the highest one named, which fits the 24 entries of each text array. A further
    /// flag needs an entry at the end of both.
    /// </summary>
    public const int FLAG_DATE = 1 << 23;

    /// <summary>The names of the flags by bit number.</summary>
    public static readonly string[] FLAG_NAMES =
    [
        "道がない", "探索を一周した", "乗馬中", "汗かき", "見張り", "高さ影響なし", "荷車", "捕虜", "農作業", "回復する",
        "テントを張る", "眠い", "討伐", "派遣休止", "フレンド", "ダッシュ", "派遣", "呼び戻す", "お気に入り", "師匠",
        "調査", "常にダッシュ", "遊撃", "データ",
    ];

    /// <summary>One letter for each flag.</summary>
    public static readonly string[] FLAG_OMMITS =
    [
        "道", "探", "馬", "汗", "見", "高", "荷", "捕", "農", "回", "テ", "眠",
        "討", "派", "フ", "ダ", "派", "呼", "好", "師", "調", "常", "遊", "デ",
    ];
}
