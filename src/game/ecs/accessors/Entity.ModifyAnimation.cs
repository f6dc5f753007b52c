/*
 * Attaches an animation to an entity and takes it off again, with one static set of spares serving
 * both AddModifyAnimation and RemoveModifyAnimation.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ModifyAnimationComponent> modifyAnimationComponents_ = ComponentSpares.Of<ModifyAnimationComponent>();

    public ModifyAnimationComponent modifyAnimation => Get<ModifyAnimationComponent>(ComponentType.ModifyAnimation);

    public bool hasModifyAnimation => Holds(ComponentType.ModifyAnimation);

    /// <summary>
    /// Only the type is required. The other defaults give zero offsets, scale 1 on both axes, angle
    /// 0, alpha 255, and neither looping nor destroying, so a call names just what differs. As
    /// maxFrame defaults to 0, a longer animation has to pass it.
    /// </summary>
    public Entity AddModifyAnimation(
        ModifyAnimationComponent.Type type, float x = 0, float y = 0, float z = 0, float scaleX = 1, float scaleY = 1, int angle = 0, int frame = 0,
        int maxFrame = 0, int anchor = 0, bool destroy = false, bool loop = false, int alpha = 255)
    {
        ModifyAnimationComponent component = modifyAnimationComponents_.Take();
        component.type = type;
        component.x = x;
        component.y = y;
        component.z = z;
        component.scaleX = scaleX;
        component.scaleY = scaleY;
        component.angle = angle;
        component.frame = frame;
        component.maxFrame = maxFrame;
        component.anchor = anchor;
        component.destroy = destroy;
        component.loop = loop;
        component.alpha = alpha;
        return Add(ComponentType.ModifyAnimation, component);
    }

    public Entity RemoveModifyAnimation() => Remove(ComponentType.ModifyAnimation, modifyAnimationComponents_);
}
