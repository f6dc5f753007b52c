/*
 * Links an enemy to the base it belongs to and to the index of its area, saved in that order. The
 * alias makes Index mean the math type and not System.Index.
 */
using Index = lumet.tarn.math.Index;

namespace ecs;

/// <summary>Where an enemy monster comes from.</summary>
[ComponentKind(ComponentType.Enemy)]
public sealed class EnemyComponent : IComponent
{
    public Entity? enemyBase;
    public Index areaIndex;

    public override void Serialize(OutputStream stream)
    {
        EntityUtil.SerializeEntityRef(stream, enemyBase);
        areaIndex.Serialize(stream);
    }

    public override void Deserialize(InputStream stream)
    {
        enemyBase = EntityUtil.DeserializeEntityRef(stream);
        areaIndex.Deserialize(stream);
    }
}
