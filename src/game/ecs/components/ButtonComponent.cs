namespace ecs;

/// <summary>A button drawn in the world. The pair of id and value says which one was touched.</summary>
[ComponentKind(ComponentType.Button)]
public sealed class ButtonComponent : IComponent
{
    [Bytes(2)] public int id;
    public int value;
    /// <summary>Whether the button is drawn with the world, at its zoom, instead of over it.</summary>
    public bool dynamic;
    /// <summary>The button lives for one update only.</summary>
    public bool autoDestroy;
    /// <summary>In percent.</summary>
    [Bytes(2)] public int scale;
    public string? text;
    [Bytes(2)] public int textOffsetX;
    [Bytes(2)] public int textOffsetY;
    /// <summary>The entity that the button follows, if any.</summary>
    public Entity? parent;
    [Bytes(2)] public int offsetX;
    [Bytes(2)] public int offsetY;
    public bool isHover;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteShort(stream, (short)id);
        StreamUtil.WriteInt(stream, value);
        StreamUtil.WriteBoolean(stream, dynamic);
        StreamUtil.WriteBoolean(stream, autoDestroy);
        StreamUtil.WriteShort(stream, (short)scale);
        StreamUtil.WriteString(stream, text);
        StreamUtil.WriteShort(stream, (short)textOffsetX);
        StreamUtil.WriteShort(stream, (short)textOffsetY);
        EntityUtil.SerializeEntityRef(stream, parent);
        StreamUtil.WriteShort(stream, (short)offsetX);
        StreamUtil.WriteShort(stream, (short)offsetY);
        StreamUtil.WriteBoolean(stream, isHover);
    }

    public override void Deserialize(InputStream stream)
    {
        id = StreamUtil.ReadShort(stream);
        value = StreamUtil.ReadInt(stream);
        dynamic = StreamUtil.ReadBoolean(stream);
        autoDestroy = StreamUtil.ReadBoolean(stream);
        scale = StreamUtil.ReadShort(stream);
        text = StreamUtil.ReadString(stream);
        textOffsetX = StreamUtil.ReadShort(stream);
        textOffsetY = StreamUtil.ReadShort(stream);
        parent = EntityUtil.DeserializeEntityRef(stream);
        offsetX = StreamUtil.ReadShort(stream);
        offsetY = StreamUtil.ReadShort(stream);
        isHover = StreamUtil.ReadBoolean(stream);
    }
}
