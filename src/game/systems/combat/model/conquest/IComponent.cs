using lumet.tarn.util;

namespace model.conquest;

public interface IComponent : ISerializable
{
    ComponentType type { get; }
}
