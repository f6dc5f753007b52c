namespace ecs;

[ComponentKind(ComponentType.Battle)]
public sealed class BattleComponent : IComponent
{
    /// <summary>Everybody whom the fighter is engaged with.</summary>
    public EntitySet opponents = null!;
    /// <summary>The opponents in the order in which they are to be fought.</summary>
    public Queue<Entity> opponentQueue = null!;

    public override void Serialize(OutputStream stream)
    {
        EntityUtil.SerializeEntityHashSet(stream, opponents);
        EntityUtil.SerializeEntityQueue(stream, opponentQueue);
    }

    public override void Deserialize(InputStream stream)
    {
        opponents = EntityUtil.DeserializeEntityHashSet(stream)!;
        opponentQueue = EntityUtil.DeserializeEntityQueue(stream)!;
    }
}
