/*
 * Lets GameObject store, find and save components by their type.
 */
namespace model.conquest;

public interface IComponent : ISerializable
{
    ComponentType type { get; }
}
