using data;
using ecs;
using lumet.tarn.ecs;
using lumet.tarn.math;
using parameter;
using static ecs.HumanComponent;

namespace main;

/// <summary>Which sprite animation people and monsters show for what they do.</summary>
public static partial class AnimationSet
{
    /// <summary>At most this share of the life left, people drag themselves along.</summary>
    private const int TiredHpRate = 20;

    /// <summary>The eyes of prisoners and of the worn-out.</summary>
    private const int WearyEyes = 6;

    /// <summary>Three cells wide, monsters have animations of their own.</summary>
    private const int LargeSize = 3;

    private const int DashAnimation = 196;

    private static readonly int[] CookingAnimations = [204, 208, 212];

    public static int GetSebId(int type, int behavior, int size) => ANIMATION_SET[type][behavior] + size / LargeSize * 4;

    public static int GetBehaviorBySebId(int type, int sebId, int size) =>
        Array.IndexOf(ANIMATION_SET[type], (sebId - size / LargeSize * 4) / 4 * 4);

    /// <param name="playsOnce">Whether the creature then returns to what it showed before.</param>
    public static void ChangeAnimation(Entity entity, int behavior, bool playsOnce)
    {
        if (!entity.hasSeb || (!entity.hasHuman && !entity.hasMonster))
            return;
        int type = entity.hasHuman ? TYPE_HUMAN : TYPE_MONSTER;
        int size = entity.hasHuman ? 0 : entity.monster.data.size;
        int id = GetSebId(type, behavior, size);
        if (entity.hasHuman)
            id = Dress(entity, behavior, id);

        if (!playsOnce)
            entity.animation.backupBehavior = -1;
        else if (entity.animation.backupBehavior == -1)
            entity.animation.backupBehavior = GetBehaviorBySebId(type, entity.seb.id, size);
        entity.seb.id = id + entity.direction.dir;
        entity.seb.frame = 0;
    }

    /// <summary>Puts a person's layers together for a behavior.</summary>
    /// <returns>The first animation to show.</returns>
    private static int Dress(Entity entity, int behavior, int id)
    {
        HumanComponent human = entity.human;
        int[] parts = human.imgIds;
        if (Param.GetRate(entity, Param.HP) <= TiredHpRate && behavior is BEHAVIOR_EQUIP_WAIT or BEHAVIOR_EQUIP_WALK)
            behavior = behavior == BEHAVIOR_EQUIP_WAIT ? BEHAVIOR_TIRED_WAIT : BEHAVIOR_TIRED_WALK;
        else if (behavior is BEHAVIOR_WALK or BEHAVIOR_EQUIP_WALK && human.Check(FLAG_DASH | FLAG_DASH_ALWAYS))
        {
            behavior = BEHAVIOR_EQUIP_DASH;
            id = DashAnimation;
        }

        if (AISystem.IsOnVehicle(entity)
            && behavior is BEHAVIOR_WALK or BEHAVIOR_EQUIP_WALK or BEHAVIOR_LIFT or BEHAVIOR_TIRED_WALK or BEHAVIOR_EQUIP_DASH)
        {
            bool loaded = behavior == BEHAVIOR_LIFT;
            VehicleData? vehicle = AISystem.GetVehicle(entity);
            behavior = loaded ? BEHAVIOR_HORSE_WALK_LOAD : BEHAVIOR_HORSE_WALK;
            id = vehicle == null ? ANIMATION_SET[TYPE_HUMAN][behavior] : loaded ? vehicle.sebLoad : vehicle.seb;
            parts[IMG_VEHICLE] = vehicle?.img ?? 0;
        }
        else
            id = DressBody(human, behavior, id);

        switch (behavior)
        {
            case BEHAVIOR_HORSE_WALK or BEHAVIOR_HORSE_WALK_LOAD or BEHAVIOR_CART or BEHAVIOR_CART_LOAD or BEHAVIOR_WHEELBARROW
                or BEHAVIOR_WHEELBARROW_LOAD:
                break;
            case BEHAVIOR_EQUIP_LOOKOUT_SLEEP:
                parts[IMG_VEHICLE] = -2;
                parts[IMG_GADGET] = 4;
                break;
            case BEHAVIOR_EQUIP_LOOKOUT:
                parts[IMG_VEHICLE] = -2;
                parts[IMG_GADGET] = 4;
                id += 4 * Random.Rand(4);
                break;
            case BEHAVIOR_TALK:
                parts[IMG_VEHICLE] = -2;
                parts[IMG_GADGET] = 5;
                break;
            case BEHAVIOR_COOKING:
                parts[IMG_VEHICLE] = -2;
                id = Random.Pick(CookingAnimations);
                parts[IMG_GADGET] = 6 + Array.IndexOf(CookingAnimations, id);
                break;
            default:
                parts[IMG_VEHICLE] = -2;
                break;
        }

        human.animType = GetHumanResourceSetType(behavior);
        human.frontResIds = HumanResourceSet.FRONT_RES_IDS[human.animType];
        human.backResIds = HumanResourceSet.BACK_RES_IDS[human.animType];
        SetHumanImgs(entity);
        return id;
    }

    private static int DressBody(HumanComponent human, int behavior, int id)
    {
        int[] parts = human.imgIds;
        switch (behavior)
        {
            case BEHAVIOR_TIRED_WAIT or BEHAVIOR_TIRED_WALK:
                parts[IMG_GADGET] = 3;
                parts[IMG_BODY] = 0;
                parts[IMG_EYE] = WearyEyes;
                return ANIMATION_SET[TYPE_HUMAN][behavior];
            case BEHAVIOR_EQUIP_POW:
                parts[IMG_BODY] = 1;
                return id;
            case BEHAVIOR_BATH:
                parts[IMG_BODY] = 4;
                return id;
            default:
                parts[IMG_BODY] = human.job.imgBodys[human.gender];
                parts[IMG_EYE] = human.Check(FLAG_POW) ? WearyEyes : -1;
                return id;
        }
    }

    /// <summary>Shows a person's parts anew in the pose it has.</summary>
    public static void SetHumanImgs(Entity entity)
    {
        HumanComponent human = entity.human;
        FillImages(human.frontImgIds, HumanResourceSet.FRONT_IMG_IDS[human.animType], human.imgIds);
        FillImages(human.backImgIds, HumanResourceSet.BACK_IMG_IDS[human.animType], human.imgIds);
    }

    /// <param name="set">A pose of <see cref="HumanResourceSet"/>.</param>
    /// <param name="imgs">The image of each part.</param>
    public static void SetImgIds(ref int[] imgIds, int set, int[] imgs, int dir)
    {
        bool front = dir is Direction.RIGHT or Direction.DOWN;
        FillImages(imgIds, (front ? HumanResourceSet.FRONT_IMG_IDS : HumanResourceSet.BACK_IMG_IDS)[set], imgs);
    }

    private static void FillImages(int[] images, int[] layers, int[] parts)
    {
        for (int i = 0; i < layers.Length; i++)
            images[i] = layers[i] >= 0 ? parts[layers[i]] : layers[i];
    }
}
