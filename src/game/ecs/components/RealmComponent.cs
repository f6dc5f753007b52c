using java.io;
using lumet.tarn.ecs;
using lumet.tarn.util;

namespace ecs;

[ComponentKind(ComponentType.Realm)]
public sealed class RealmComponent : IComponent
{
    public int peaceRate;

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, peaceRate);

    public override void Deserialize(InputStream stream) => peaceRate = StreamUtil.ReadInt(stream);
}
