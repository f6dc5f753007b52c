/*
 * Attaches the attack component, which refers to the skill used by its data id alone, and lets
 * callers test for it and read it.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<AttackComponent> attackComponents_ = new();

    public AttackComponent attack => Get<AttackComponent>(ComponentType.Attack);

    public bool hasAttack => Holds(ComponentType.Attack);

    public Entity AddAttack(int skillDataId)
    {
        AttackComponent component = attackComponents_.Take();
        component.skillDataId = skillDataId;
        return Add(ComponentType.Attack, component);
    }
}
