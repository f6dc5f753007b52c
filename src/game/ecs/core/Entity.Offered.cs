namespace lumet.tarn.ecs;

// Offered, but not used by this game.
public abstract partial class Entity
{
    public Entity RemoveAI() => Remove(ComponentType.AI, AIComponents_);

    /// <summary>Moves the entity to another cell. Its parent and children stay as they are; callers pass the current ones.</summary>
    public Entity ChangeCell(int xi, int yi, Entity? parent, List<Entity> children)
    {
        cell.xi = xi;
        cell.yi = yi;
        return this;
    }

    public Entity RemoveEffect() => Remove(ComponentType.Effect, effectComponents_);

    public Entity AddSeb(int res, int id, int frame, int[] layers)
    {
        SebComponent component = Take(sebComponents_);
        component.res = res;
        component.id = id;
        component.frame = frame;
        component.layers = layers;
        return Add(ComponentType.Seb, component);
    }

    public Entity Removetown() => Remove(ComponentType.Town, townComponents_);
}
