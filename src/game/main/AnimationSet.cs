/*
 * Turns a behaviour into the sprite and pictures of an entity. ChangeAnimation is the way in: it
 * takes the first sprite from ANIMATION_SET, lets DressHuman adapt it for people, then adds the
 * direction and restarts the animation. DressHuman may swap the behaviour for a tired, dashing or
 * riding one, writes the pictures into the resident's imgIds and has SetHumanImgs spread them over
 * the front and back layers. GetBehaviorBySebId goes the other way, from sprite to behaviour, to
 * remember what to return to.
 */
namespace main;

/// <summary>Which sprite a resident or monster shows for each behaviour. The sprites for a behaviour's four directions have consecutive numbers.</summary>
public static class AnimationSet
{
    public const int TYPE_NONE = -1;
    public const int TYPE_HUMAN = 0;
    public const int TYPE_MONSTER = 1;

    /// <summary>
    /// Each behaviour is a position in the rows of ANIMATION_SET, so the numbers and the entries
    /// have to change together.
    /// </summary>
    public const int BEHAVIOR_WAIT = 0;
    public const int BEHAVIOR_WALK = 1;
    public const int BEHAVIOR_EQUIP_WALK = 2;
    public const int BEHAVIOR_EQUIP_WAIT = 3;
    public const int BEHAVIOR_ATTACK = 4;
    public const int BEHAVIOR_LIFT = 5;
    public const int BEHAVIOR_SLEEP = 6;
    public const int BEHAVIOR_DOWN = 7;
    public const int BEHAVIOR_BANZAI = 8;
    public const int BEHAVIOR_ATTACK_SPEAR = 9;
    public const int BEHAVIOR_ATTACK_GUN = 10;
    public const int BEHAVIOR_ATTACK_BOW = 11;
    public const int BEHAVIOR_EQUIP_TORCH = 12;
    public const int BEHAVIOR_HORSE_WALK = 13;
    public const int BEHAVIOR_RESCUE_WALK = 14;
    public const int BEHAVIOR_TIRED_WALK = 15;
    public const int BEHAVIOR_ATTACK_SCOOP = 16;
    public const int BEHAVIOR_EQUIP_CLIMB = 17;
    public const int BEHAVIOR_EQUIP_LOOKOUT = 18;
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
    /// The human row ends here, with 43 entries; a higher behaviour would throw for people, though
    /// the monster row has 45.
    /// </summary>
    public const int BEHAVIOR_FISHING_DRAW = 42;
    private const int DIRECTIONS = 4;
    /// <summary>
    /// Compared with the rate of HP; exactly 20 already counts as tired.
    /// </summary>
    private const int TiredPercent = 20;
    /// <summary>
    /// Reaches the layers unchanged, since MapImages tests the part for being below 0, not the
    /// picture.
    /// </summary>
    private const int NoVehicle = -2;
    /// <summary>The eyes of prisoners, and of people with few HP.</summary>
    private const int WearyEyes = 6;

    /// <summary>The first sprite of each behaviour: [TYPE_HUMAN or TYPE_MONSTER][BEHAVIOR_…].</summary>
    public static readonly int[][] ANIMATION_SET =
    [
        [
            0, 4, 8, 12, 16, 20, 24, 28, 36, 72, 56, 68, 92, 60, 108, 104, 96, 116, 124, 140, 76, 80, 144, 40, 152, 172, 176, 180, 44, 184, 188, 48, 192,
            196, 52, 200, 204, 224, 112, 244, 248, 252, 256,
        ],
        [.. Enumerable.Range(0, 45).Select(behavior => behavior == BEHAVIOR_ATTACK ? 16 : 0)],
    ];

    /// <summary>
    /// The order counts: the position of a sprite here selects its gadget picture, so 204 goes with
    /// 6, 208 with 7 and 212 with 8.
    /// </summary>
    private static readonly int[] cookingSebs_ = [204, 208, 212];

    /// <summary>
    /// Gives the sprite of the first direction. A monster of size 3 attacks with 16 + 4 = 20.
    /// </summary>
    public static int GetSebId(int type, int behavior, int size) => ANIMATION_SET[type][behavior] + GetSizeOffset(size);

    /// <summary>
    /// The division drops the remainder, so three sizes share a set of sprites: 0 to 2 add 0, 3 to
    /// 5 add 4, 6 to 8 add 8.
    /// </summary>
    private static int GetSizeOffset(int size) => size / 3 * DIRECTIONS;

    /// <summary>
    /// Takes off the size, rounds down to a multiple of 4 to lose the direction and looks for the
    /// first match. For a human, 22 becomes 20 and gives BEHAVIOR_LIFT. Monsters share sprite 0 for
    /// all but the attack, so it gives BEHAVIOR_WAIT. A sprite that starts no entry, such as 208,
    /// gives -1.
    /// </summary>
    public static int GetBehaviorBySebId(int type, int sebId, int size) =>
        Array.IndexOf(ANIMATION_SET[type], (sebId - GetSizeOffset(size)) / DIRECTIONS * DIRECTIONS);

    /// <summary>
    /// The result indexes the resource and picture tables of HumanResourceSet. Behaviours without
    /// an arm use the normal pose.
    /// </summary>
    public static int GetHumanResourceSetType(int behavior) => behavior switch
    {
        BEHAVIOR_LIFT => HumanResourceSet.TYPE_LIFT,
        BEHAVIOR_SLEEP => HumanResourceSet.TYPE_SLEEP,
        BEHAVIOR_ATTACK_SPEAR or BEHAVIOR_ATTACK_SCOOP => HumanResourceSet.TYPE_SPEAR,
        BEHAVIOR_ATTACK_GUN => HumanResourceSet.TYPE_GUN,
        BEHAVIOR_ATTACK_BOW => HumanResourceSet.TYPE_BOW,
        BEHAVIOR_HORSE_WALK => HumanResourceSet.TYPE_HORSE,
        BEHAVIOR_RESCUE_WALK => HumanResourceSet.TYPE_RESCUE,
        BEHAVIOR_TIRED_WALK or BEHAVIOR_TIRED_WAIT => HumanResourceSet.TYPE_TIRED,
        BEHAVIOR_EQUIP_LOOKOUT or BEHAVIOR_EQUIP_LOOKOUT_SLEEP => HumanResourceSet.TYPE_LOOKOUT,
        BEHAVIOR_CART => HumanResourceSet.TYPE_CART,
        BEHAVIOR_CART_LOAD => HumanResourceSet.TYPE_CART_LOAD,
        BEHAVIOR_EQUIP_POW => HumanResourceSet.TYPE_POW,
        BEHAVIOR_LIFT_PRODUCT => HumanResourceSet.TYPE_LIFT_PRODUCT,
        BEHAVIOR_LIFT_ANIMAL => HumanResourceSet.TYPE_LIFT_ANIMAL,
        BEHAVIOR_WHEELBARROW => HumanResourceSet.TYPE_WHEELBARROW,
        BEHAVIOR_WHEELBARROW_LOAD => HumanResourceSet.TYPE_WHEELBARROW_LOAD,
        BEHAVIOR_EQUIP_SIT => HumanResourceSet.TYPE_SIT,
        BEHAVIOR_BATH => HumanResourceSet.TYPE_BATH,
        BEHAVIOR_TALK => HumanResourceSet.TYPE_TALK,
        BEHAVIOR_COOKING => HumanResourceSet.TYPE_COOKING,
        BEHAVIOR_EQUIP_LEVELING => HumanResourceSet.TYPE_LEVELING,
        BEHAVIOR_HORSE_WALK_LOAD => HumanResourceSet.TYPE_HORSE_LOAD,
        _ => HumanResourceSet.TYPE_NORMAL,
    };

    /// <summary>Puts a resident's pictures (<c>imgIds</c>) into the layers of the sprite. To be called whenever one of them has changed.</summary>
    public static void SetHumanImgs(Entity entity)
    {
        HumanComponent human = entity.human;
        // animType selects the tables for both sides, so it has to be up to date before this is
        // called.
        MapImages(human.frontImgIds, HumanResourceSet.FRONT_IMG_IDS[human.animType], human.imgIds);
        MapImages(human.backImgIds, HumanResourceSet.BACK_IMG_IDS[human.animType], human.imgIds);
    }

    /// <summary>
    /// Right and down show the front, other directions the back. The array is filled in place and
    /// never replaced, despite the ref.
    /// </summary>
    public static void SetImgIds(ref int[] imgIds, int set, int[] imgs, int dir) =>
        MapImages(imgIds, (dir is Direction.RIGHT or Direction.DOWN ? HumanResourceSet.FRONT_IMG_IDS : HumanResourceSet.BACK_IMG_IDS)[set], imgs);

    /// <summary>Parts from 0 on are indices into the images. Those below 0 stand for no picture and are copied as they are.</summary>
    private static void MapImages(int[] target, int[] parts, int[] imgs)
    {
        // The target's length decides, so parts must be at least as long. Parts [2, -1] with
        // images [5, 6, 7] give [7, -1].
        for (int i = 0; i < target.Length; i++) target[i] = parts[i] >= 0 ? imgs[parts[i]] : parts[i];
    }

    /// <param name="playsOnce">Whether the entity goes back to its former behaviour when the animation has run once.</param>
    public static void ChangeAnimation(Entity entity, int behavior, bool playsOnce)
    {
        // Entities without a sprite, or that are neither human nor monster, are left as they are.
        if (!entity.hasSeb || !(entity.hasHuman || entity.hasMonster)) return;
        // People have no sizes; 0 adds nothing to their sprite.
        int type = entity.hasHuman ? TYPE_HUMAN : TYPE_MONSTER, size = entity.hasHuman ? 0 : entity.monster.data.size;
        int sebId = ANIMATION_SET[type][behavior] + GetSizeOffset(size);
        if (entity.hasHuman) sebId = DressHuman(entity, behavior, sebId);

        SebComponent seb = entity.seb;
        // -1 means that there's nothing to go back to. A second one-time animation during the
        // first keeps the behaviour already stored, so the entity doesn't return to the first one.
        // This has to happen before seb.id is overwritten, as the former behaviour is worked out
        // from it: a human's sprite 6 gives BEHAVIOR_WALK.
        if (!playsOnce) entity.animation.backupBehavior = -1;
        else if (entity.animation.backupBehavior == -1) entity.animation.backupBehavior = GetBehaviorBySebId(type, seb.id, size);
        // The direction comes last because DressHuman may have chosen another first sprite.
        // Walking starts at 4, so direction 2 shows sprite 6.
        seb.id = sebId + entity.direction.dir;
        // The new animation starts from its beginning, even if the sprite is the same as before.
        seb.frame = 0;
    }

    /// <summary>Chooses the pictures of what a resident wears, holds and rides. Answers the sprite.</summary>
    private static int DressHuman(Entity entity, int behavior, int sebId)
    {
        HumanComponent human = entity.human;
        // The same array as in the component: what is written here is what SetHumanImgs reads at
        // the end.
        int[] imgs = human.imgIds;
        // The HP condition applies to both behaviours, as the or belongs to the pattern. It's
        // tested before dashing, so a weak resident walking with equipment limps even with a dash
        // flag set.
        if (behavior is BEHAVIOR_EQUIP_WAIT or BEHAVIOR_EQUIP_WALK && Param.GetRate(entity, Param.HP) <= TiredPercent)
            behavior = behavior == BEHAVIOR_EQUIP_WAIT ? BEHAVIOR_TIRED_WAIT : BEHAVIOR_TIRED_WALK;
        else if (behavior is BEHAVIOR_WALK or BEHAVIOR_EQUIP_WALK && human.Check(HumanComponent.FLAG_DASH | HumanComponent.FLAG_DASH_ALWAYS))
            (behavior, sebId) = (BEHAVIOR_EQUIP_DASH, ResChara.Run);

        // Follows the choices above because IsWalk accepts their results too: on a vehicle, riding
        // replaces both limping and dashing.
        if (IsWalk(behavior) && AISystem.IsOnVehicle(entity)) (behavior, sebId) = Mount(entity, behavior);
        else if (behavior is BEHAVIOR_TIRED_WAIT or BEHAVIOR_TIRED_WALK)
        {
            imgs[HumanComponent.IMG_GADGET] = ResGadget.Images.Crutch;
            imgs[HumanComponent.IMG_BODY] = ResBodyEx.Images.BodyWounded;
            imgs[HumanComponent.IMG_EYE] = WearyEyes;
            sebId = behavior == BEHAVIOR_TIRED_WAIT ? ResChara.LimpRest : ResChara.Limp;
        }
        else
        {
            // Set anew each time, so the wounded, captive or bathing body gives way to the job's
            // clothes at the next ordinary behaviour.
            imgs[HumanComponent.IMG_BODY] =
                behavior switch
                {
                    BEHAVIOR_EQUIP_POW => ResBodyEx.Images.BodyCaptive,
                    BEHAVIOR_BATH => ResBodyEx.Images.BodyBathing,
                    _ => human.job.imgBodys[human.gender]
                };
            imgs[HumanComponent.IMG_EYE] = human.Check(HumanComponent.FLAG_POW) ? WearyEyes : -1;
        }

        // Has to come after Mount, which turns walking into riding. Otherwise the picture of the
        // vehicle would be wiped out at once; without this line it would stay after getting off.
        if (!IsWithVehicle(behavior)) imgs[HumanComponent.IMG_VEHICLE] = NoVehicle;
        switch (behavior)
        {
            case BEHAVIOR_EQUIP_LOOKOUT_SLEEP:
                imgs[HumanComponent.IMG_GADGET] = ResGadget.Images.LookoutGear;
                break;
            case BEHAVIOR_EQUIP_LOOKOUT:
                // Moves on by whole sets of four, so that adding the direction still works: from
                // 124, an offset of 1 leads to 128.
                sebId += DIRECTIONS * Random.Rand(4);
                imgs[HumanComponent.IMG_GADGET] = ResGadget.Images.LookoutGear;
                break;
            case BEHAVIOR_TALK:
                imgs[HumanComponent.IMG_GADGET] = ResGadget.Images.TalkSign;
                break;
            case BEHAVIOR_COOKING:
                // The sprite is picked first, as the gadget depends on it.
                sebId = Random.Pick(cookingSebs_);
                imgs[HumanComponent.IMG_GADGET] = 6 + Array.IndexOf(cookingSebs_, sebId);
                break;
        }
        // Uses the behaviour as changed above, so that the pose fits the sprite: someone walking
        // on a vehicle gets the horse pose. The lines below index their tables with it, so it has
        // to be set before them.
        human.animType = GetHumanResourceSetType(behavior);
        human.frontResIds = HumanResourceSet.FRONT_RES_IDS[human.animType];
        human.backResIds = HumanResourceSet.BACK_RES_IDS[human.animType];
        SetHumanImgs(entity);
        return sebId;
    }

    /// <summary>
    /// The behaviours that become riding on a vehicle. Lifting is among them, so that Mount can
    /// choose the loaded ride.
    /// </summary>
    private static bool IsWalk(int behavior) =>
        behavior is BEHAVIOR_WALK or BEHAVIOR_EQUIP_WALK or BEHAVIOR_LIFT or BEHAVIOR_TIRED_WALK or BEHAVIOR_EQUIP_DASH;

    /// <summary>
    /// For these, DressHuman leaves the vehicle picture in place.
    /// </summary>
    private static bool IsWithVehicle(int behavior) =>
        behavior is BEHAVIOR_HORSE_WALK or BEHAVIOR_CART or BEHAVIOR_CART_LOAD or BEHAVIOR_WHEELBARROW or BEHAVIOR_WHEELBARROW_LOAD
            or BEHAVIOR_HORSE_WALK_LOAD;

    /// <summary>
    /// Replaces walking by riding and sets the vehicle's picture. Only lifting leads to the loaded
    /// variant.
    /// </summary>
    private static (int Behavior, int SebId) Mount(Entity entity, int behavior)
    {
        bool isLoaded = behavior == BEHAVIOR_LIFT;
        int id = entity.ai.bi.Get(BKI.VEHICLE_DATA_ID, defaultValue: -1);
        // As uint, -1 becomes a huge number, so one comparison rejects both negative and too large
        // ids. The vehicle is then null, and picture 0 and the general riding sprites are used.
        VehicleData? vehicle = (uint)id < (uint)Data.vehicleData.Length ? Data.vehicleData[id] : null;
        entity.human.imgIds[HumanComponent.IMG_VEHICLE] = vehicle?.img ?? 0;
        return isLoaded
            ? (BEHAVIOR_HORSE_WALK_LOAD, vehicle?.sebLoad ?? ResChara.RideLoaded)
            : (BEHAVIOR_HORSE_WALK, vehicle?.seb ?? ResChara.Ride);
    }
}
