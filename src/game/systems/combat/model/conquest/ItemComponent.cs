/*
 * Marks an object as an item and has no data to save.
 */
namespace model.conquest;

public sealed class ItemComponent : IComponent
{
    public ComponentType type => ComponentType.Item;

    public void Serialize(OutputStream stream)
    {
    }

    public void Deserialize(InputStream stream)
    {
    }
}
