/*
 * Holds a visitor's id, remaining route and flag bits, which Serialize and Deserialize must handle
 * in the same order.
 */
namespace ecs;

/// <summary>A visitor from outside the realm.</summary>
[ComponentKind(ComponentType.Visitor)]
public sealed class VisitorComponent : IComponent
{
    public const int FLAG_ADVENTURER = 1;

    public static readonly string[] FLAG_NAMES = ["冒険者"];

    public int id;
    /// <summary>The signboards still to pass.</summary>
    public List<Entity> signboardRoute = null!;
    public int flag;

    public bool isAdventurer => Check(FLAG_ADVENTURER);

    /// <summary>
    /// With several bits in one argument, a single match is enough: flag 1 and bit 3 give 1, so
    /// true.
    /// </summary>
    public bool Check(int bit) => (flag & bit) != 0;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, id);
        EntityUtil.SerializeEntityList(stream, signboardRoute);
        StreamUtil.WriteInt(stream, flag);
    }

    public override void Deserialize(InputStream stream)
    {
        id = StreamUtil.ReadInt(stream);
        signboardRoute = EntityUtil.DeserializeEntityList(stream)!;
        flag = StreamUtil.ReadInt(stream);
    }

    // Offered, but not used by this game.

    public void On(int bit) => flag |= bit;

    /// <summary>
    /// Clears the given bits and leaves the others: flag 3 without bit 1 becomes 2.
    /// </summary>
    public void Off(int bit) => flag &= ~bit;
}
