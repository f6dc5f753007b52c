/*
 * Numbers the behaviors of people and monsters and holds what they look like. ANIMATION_SET is
 * read by type, then by behavior, and gives the first of four sprite animations, to which a
 * direction is added. GetHumanResourceSetType gives the matching pose for people; several
 * behaviors can share one, and those it doesn't list take TYPE_NORMAL.
 */
using static ecs.HumanResourceSet;

namespace main;

public static partial class AnimationSet
{
    /// <summary>
    /// Not a row of ANIMATION_SET: as an index it would throw. The other two types are its rows.
    /// </summary>
    public const int TYPE_NONE = -1;
    public const int TYPE_HUMAN = 0;
    public const int TYPE_MONSTER = 1;

    /// <summary>
    /// Behaviors are positions in the rows of ANIMATION_SET, so renumbering one means moving its
    /// entries. BEHAVIOR_ATTACK, for instance, finds 16 in both rows.
    /// </summary>
    public const int BEHAVIOR_WAIT = 0;
    public const int BEHAVIOR_WALK = 1;
    public const int BEHAVIOR_EQUIP_WALK = 2;
    public const int BEHAVIOR_EQUIP_WAIT = 3;
    public const int BEHAVIOR_ATTACK = 4;
    public const int BEHAVIOR_LIFT = 5;
    public const int BEHAVIOR_SLEEP = 6;
    public const int BEHAVIOR_DOWN = 7;
    /// <summary>
    /// Up to 7 the human animation starts at 4 * behavior; from here on only the table tells: 8
    /// finds 36, 9 finds 72 and 10 finds 56.
    /// </summary>
    public const int BEHAVIOR_BANZAI = 8;
    public const int BEHAVIOR_ATTACK_SPEAR = 9;
    public const int BEHAVIOR_ATTACK_GUN = 10;
    public const int BEHAVIOR_ATTACK_BOW = 11;
    public const int BEHAVIOR_EQUIP_TORCH = 12;
    public const int BEHAVIOR_HORSE_WALK = 13;
    public const int BEHAVIOR_RESCUE_WALK = 14;
    public const int BEHAVIOR_TIRED_WALK = 15;
    /// <summary>
    /// Shares the spear's pose but has an animation of its own, 96 instead of 72.
    /// </summary>
    public const int BEHAVIOR_ATTACK_SCOOP = 16;
    public const int BEHAVIOR_EQUIP_CLIMB = 17;
    public const int BEHAVIOR_EQUIP_LOOKOUT = 18;
    /// <summary>
    /// Takes the same pose as BEHAVIOR_EQUIP_LOOKOUT, with animation 140 instead of 124.
    /// </summary>
    public const int BEHAVIOR_EQUIP_LOOKOUT_SLEEP = 19;
    public const int BEHAVIOR_CART = 20;
    public const int BEHAVIOR_CART_LOAD = 21;
    public const int BEHAVIOR_EQUIP_POW = 22;
    public const int BEHAVIOR_HAND = 23;
    public const int BEHAVIOR_LIFT_PRODUCT = 24;
    public const int BEHAVIOR_LIFT_ANIMAL = 25;
    public const int BEHAVIOR_WHEELBARROW = 26;
    public const int BEHAVIOR_WHEELBARROW_LOAD = 27;
    public const int BEHAVIOR_EQUIP_SIT = 28;
    public const int BEHAVIOR_BREEDING = 29;
    public const int BEHAVIOR_DAMAGE = 30;
    public const int BEHAVIOR_ATTACK_MAGIC = 31;
    /// <summary>
    /// Shares its pose with BEHAVIOR_TIRED_WALK; only the animations differ, 192 and 104.
    /// </summary>
    public const int BEHAVIOR_TIRED_WAIT = 32;
    public const int BEHAVIOR_EQUIP_DASH = 33;
    public const int BEHAVIOR_BATH = 34;
    public const int BEHAVIOR_TALK = 35;
    public const int BEHAVIOR_COOKING = 36;
    public const int BEHAVIOR_EQUIP_LEVELING = 37;
    public const int BEHAVIOR_HORSE_WALK_LOAD = 38;
    public const int BEHAVIOR_FISHING_START = 39;
    public const int BEHAVIOR_FISHING_WAIT = 40;
    public const int BEHAVIOR_FISHING_CAUGHT = 41;
    /// <summary>
    /// The last position in the human row, which has 43 entries. A behavior added after it needs an
    /// entry there, and an arm in GetHumanResourceSetType unless the normal pose will do.
    /// </summary>
    public const int BEHAVIOR_FISHING_DRAW = 42;

    /// <summary>The first sprite animation of each behavior; those for up, right, down and left follow one another.</summary>
    public static readonly int[][] ANIMATION_SET =
    [
        [
            0, 4, 8, 12, 16, 20, 24, 28, 36, 72, 56, 68, 92, 60, 108, 104, 96, 116, 124, 140, 76, 80, 144, 40, 152, 172, 176, 180, 44,
            184, 188, 48, 192, 196, 52, 200, 204, 224, 112, 244, 248, 252, 256,
        ],
        [
            0, 0, 0, 0, 16, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0,
            0, 0,
        ],
    ];

    /// <summary>The pose, a type of <see cref="ecs.HumanResourceSet"/>, in which people show a behavior.</summary>
    public static int GetHumanResourceSetType(int behavior) => behavior switch
    {
        BEHAVIOR_LIFT => TYPE_LIFT,
        BEHAVIOR_SLEEP => TYPE_SLEEP,
        BEHAVIOR_ATTACK_SPEAR or BEHAVIOR_ATTACK_SCOOP => TYPE_SPEAR,
        BEHAVIOR_ATTACK_GUN => TYPE_GUN,
        BEHAVIOR_ATTACK_BOW => TYPE_BOW,
        BEHAVIOR_HORSE_WALK => TYPE_HORSE,
        BEHAVIOR_RESCUE_WALK => TYPE_RESCUE,
        BEHAVIOR_TIRED_WALK or BEHAVIOR_TIRED_WAIT => TYPE_TIRED,
        BEHAVIOR_EQUIP_LOOKOUT or BEHAVIOR_EQUIP_LOOKOUT_SLEEP => TYPE_LOOKOUT,
        BEHAVIOR_CART => TYPE_CART,
        BEHAVIOR_CART_LOAD => TYPE_CART_LOAD,
        BEHAVIOR_EQUIP_POW => TYPE_POW,
        BEHAVIOR_LIFT_PRODUCT => TYPE_LIFT_PRODUCT,
        BEHAVIOR_LIFT_ANIMAL => TYPE_LIFT_ANIMAL,
        BEHAVIOR_WHEELBARROW => TYPE_WHEELBARROW,
        BEHAVIOR_WHEELBARROW_LOAD => TYPE_WHEELBARROW_LOAD,
        BEHAVIOR_EQUIP_SIT => TYPE_SIT,
        BEHAVIOR_BATH => TYPE_BATH,
        BEHAVIOR_TALK => TYPE_TALK,
        BEHAVIOR_COOKING => TYPE_COOKING,
        BEHAVIOR_EQUIP_LEVELING => TYPE_LEVELING,
        BEHAVIOR_HORSE_WALK_LOAD => TYPE_HORSE_LOAD,
        _ => TYPE_NORMAL,
    };
}
