namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly Stack<ModifyAnimationComponent> modifyAnimationComponents_ = ComponentSpares.Of<ModifyAnimationComponent>();

    public ModifyAnimationComponent modifyAnimation => Get<ModifyAnimationComponent>(ComponentType.ModifyAnimation);

    public bool hasModifyAnimation => Holds(ComponentType.ModifyAnimation);

    public Entity AddModifyAnimation(
        ModifyAnimationComponent.Type type, float x, float y, float z, float scaleX, float scaleY, int angle, int frame,
        int maxFrame, int anchor, bool destroy, bool loop, int alpha)
    {
        ModifyAnimationComponent component = Take(modifyAnimationComponents_);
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
