using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// What creatures carry.
public sealed partial class AISystem
{
    private const int ImgWheelbarrow = 19;
    private const int ImgCart = 18;
    private const int ImgGoods = 32;
    /// <summary>The first of the pictures of caught insects, fish and works of art.</summary>
    private const int ImgCollection = 78;

    /// <summary>What a creature carries or has reserved. It may also be something put down long ago, in storage or in other hands by now.</summary>
    private static ref Entity? Carried(Entity e) => ref e.ai.subject4;

    /// <summary>Takes up what the creature has reserved; of a pile only as much as asked.</summary>
    public static bool PickUp(Entity e, int amount, bool changesAnimation)
    {
        Entity item = Carried(e)!;
        if (e.hasHuman) e.human.imgIds[IMG_LIFT] = GetLiftImg(item);
        if (changesAnimation)
        {
            bool byWheelbarrow = e.hasHuman && e.ai.state == STATE_MINING && e.skill?.HasSkillTypeOf(SkillData.TYPE_LIFT) == true;
            if (byWheelbarrow) e.human.imgIds[IMG_VEHICLE] = ImgWheelbarrow;
            Animate(e, byWheelbarrow ? BEHAVIOR_WHEELBARROW_LOAD : BEHAVIOR_LIFT);
        }
        if (item.hasMaterial && amount < item.stock.num) item = Carried(e) = Split(e, item, amount);
        Attach(e, item);
        return true;
    }

    private static Entity Split(Entity e, Entity pile, int amount)
    {
        pile.stock.num -= amount;
        pile.gatherable?.Cancel(e);
        PositionComponent position = pile.position;
        Entity part = e.world.CreateMaterial(position.x, position.y, position.z, pile.material.dataId, amount);
        part.gatherable.Reserve(e);
        return part;
    }

    /// <summary>Lets something go along with a creature, out of sight: the creature's own picture shows it.</summary>
    private static void Attach(Entity e, Entity item)
    {
        item.position.parent = e;
        // What somebody has put down on the way and takes up again would vanish in their hands.
        if (item.hasGatherable) item.gatherable.carrier = e;
        item.Hide();
        if (!item.hasSpeed) item.AddSpeed(0, 0, 0);
    }

    private static void Detach(Entity item)
    {
        item.position.parent = null;
        item.Show();
    }

    /// <summary>The picture of something in a person's hands.</summary>
    public static int GetLiftImg(Entity item)
    {
        if (item.treasure is { } treasure) return treasure.data.img;
        if (item.egg is { } egg) return egg.data.img;
        if (item.material is { } material) return material.data.GetDropImgId();
        return item.product switch
        {
            null => 0,
            {
                dataType: (int)DataTypes.Collection,
                data: CollectionData { category: >= CollectionData.CATEGORY_INSECT and <= CollectionData.CATEGORY_ART } row
            } =>
                ImgCollection + row.category,
            _ => ImgGoods,
        };
    }

    /// <summary>Puts the load down where the creature stands. Storage on that cell takes it in.</summary>
    public static bool DropOff(Entity e)
    {
        if (Carried(e) is not { } item) return true;
        if (e.hasHuman)
        {
            ShowOwnWeapon(e);
            ChangeShieldImage(e, e.equip.shield);
            e.human.imgIds[IMG_LIFT] = NoImage;
        }
        Animate(e, BEHAVIOR_EQUIP_WAIT);
        if (item.isDestroyed) return true;
        Release(e, item);
        e.world.Send(EventType.Dropoff, item);
        if (item.isDestroyed) Carried(e) = null;
        return true;
    }

    /// <summary>
    /// The creature drops its load where it stands, and no storage takes the load in. What the creature had only reserved is free for others again.
    /// </summary>
    public static void DropGatherableIfCarrying(Entity e)
    {
        if (Carried(e) is not { } item || item.isDestroyed) return;
        if (item.position.parent == e) Release(e, item);
        else item.gatherable?.Cancel(e);
        Carried(e) = null;
    }

    /// <summary>Puts the load down when a creature leaves a state, but only what it really carries.</summary>
    private static void DropOffOnLeaving(Entity e)
    {
        if (Carried(e) is not { } item || item.isDestroyed) return;
        if (item.position.parent == e) DropOff(e);
        else item.gatherable?.Cancel(e);
    }

    private static void Release(Entity e, Entity item)
    {
        if (item.hasGatherable) item.gatherable.Cancel(e);
        else item.AddGatherable(null, GatherableComponent.LifeFrames, null);
        Detach(item);
    }
}
