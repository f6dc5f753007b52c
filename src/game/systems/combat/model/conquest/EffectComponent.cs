namespace model.conquest;

public sealed class EffectComponent : IComponent
{
    public enum EffectType
    {
        Normal = 0,
        DamageValue = 1,
        AttackStr = 2,
    }

    public EffectType effectType;
    public int sebId;
    public int imgId;
    public int frame;
    public int maxFrame;
    /// <summary>For damage the number that is shown, for a word its frame in the animation.</summary>
    public int value;
    public int layer;
    /// <summary>The size at which the effect is drawn, in percent.</summary>
    public int scale;

    public ComponentType type => ComponentType.Effect;

    public void Serialize(OutputStream stream)
    {
        foreach (int number in (int[])[(int)effectType, sebId, imgId, frame, maxFrame, value, layer, scale])
            StreamUtil.WriteInt(stream, number);
    }

    public void Deserialize(InputStream stream)
    {
        effectType = (EffectType)StreamUtil.ReadInt(stream);
        sebId = StreamUtil.ReadInt(stream);
        imgId = StreamUtil.ReadInt(stream);
        frame = StreamUtil.ReadInt(stream);
        maxFrame = StreamUtil.ReadInt(stream);
        value = StreamUtil.ReadInt(stream);
        layer = StreamUtil.ReadInt(stream);
        scale = StreamUtil.ReadInt(stream);
    }
}
