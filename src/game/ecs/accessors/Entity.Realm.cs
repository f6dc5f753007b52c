/*
 * Attaches a peace rate to an entity in a realm component, stored under ComponentType.Realm, the
 * key that realm and hasRealm look up.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<RealmComponent> realmComponents_ = new();

    public RealmComponent realm => Get<RealmComponent>(ComponentType.Realm);

    public Entity AddRealm(int peaceRate)
    {
        RealmComponent component = realmComponents_.Take();
        component.peaceRate = peaceRate;
        return Add(ComponentType.Realm, component);
    }

    // Offered, but not used by this game.

    public bool hasRealm => Holds(ComponentType.Realm);
}
