/*
 * Attaches the data of an owning player to an entity, under ComponentType.OwnerPlayer; the friend
 * id and the name may be null.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<OwnerPlayerComponent> ownerPlayerComponents_ = new();

    public OwnerPlayerComponent ownerPlayer => Get<OwnerPlayerComponent>(ComponentType.OwnerPlayer);

    public bool hasOwnerPlayer => Holds(ComponentType.OwnerPlayer);

    public Entity AddOwnerPlayer(string? friendid, string? name, int stayLife, int[] equipLevels)
    {
        OwnerPlayerComponent component = ownerPlayerComponents_.Take();
        component.friendId = friendid;
        component.name = name;
        component.stayLife = stayLife;
        // Copied, so later changes to the caller's array don't reach this player. The array can't
        // be null.
        component.equipLevels = (int[])equipLevels.Clone();
        return Add(ComponentType.OwnerPlayer, component);
    }
}
