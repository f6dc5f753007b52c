/*
 * Points a dungeon object at its target; a newly loaded component has none until one is set.
 */
namespace model.conquest;

public sealed class AttackComponent : IComponent
{
    /// <summary>Not saved.</summary>
    public GameObject? target;

    public ComponentType type => ComponentType.Attack;

    public void Serialize(OutputStream stream)
    {
    }

    public void Deserialize(InputStream stream)
    {
    }
}
