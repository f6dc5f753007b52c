namespace ecs;

[ComponentKind(ComponentType.Town)]
public sealed class TownComponent : IComponent
{
    /// <summary>Today's attack has been announced.</summary>
    public const int FLAG_TODAY_ATTACK_NOTICED = 1;

    public int id;
    /// <summary>The town's rectangle of cells.</summary>
    public int xi;
    public int yi;
    public int width;
    public int height;
    public Entity townhall = null!;
    public List<Entity> territoryChips = null!;
    public string name = null!;
    /// <summary>
    /// The name as sentences show it. One that the game has suggested is translated into the player's language, which may have
    /// changed since. The player's own stays.
    /// </summary>
    public string shownName => TownSystem.IsSuggestedName(name) ? Language.LT(name) : name;
    /// <summary>How often the town was defeated.</summary>
    public int lossCount;
    public int flag;

    public bool Check(int bit) => (flag & bit) != 0;

    public void BitOn(int bit) => flag |= bit;

    public void BitOff(int bit) => flag &= ~bit;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, id);
        StreamUtil.WriteInt(stream, xi);
        StreamUtil.WriteInt(stream, yi);
        StreamUtil.WriteInt(stream, width);
        StreamUtil.WriteInt(stream, height);
        EntityUtil.SerializeEntityRef(stream, townhall);
        EntityUtil.SerializeEntityList(stream, territoryChips);
        StreamUtil.WriteString(stream, name);
        StreamUtil.WriteInt(stream, lossCount);
        StreamUtil.WriteInt(stream, flag);
    }

    public override void Deserialize(InputStream stream)
    {
        id = StreamUtil.ReadInt(stream);
        xi = StreamUtil.ReadInt(stream);
        yi = StreamUtil.ReadInt(stream);
        width = StreamUtil.ReadInt(stream);
        height = StreamUtil.ReadInt(stream);
        townhall = EntityUtil.DeserializeEntityRef(stream)!;
        territoryChips = EntityUtil.DeserializeEntityList(stream)!;
        name = StreamUtil.ReadString(stream)!;
        lossCount = StreamUtil.ReadInt(stream);
        flag = StreamUtil.ReadInt(stream);
    }
}
