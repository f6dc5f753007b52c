namespace ecs;

/// <summary>The map of a world, held by its single map entity.</summary>
[ComponentKind(ComponentType.Map)]
public sealed class MapComponent : IComponent
{
    /// <summary>In cells.</summary>
    public int width;
    public int height;
    /// <summary>The drawn size of a cell's tile.</summary>
    public int sizeW;
    public int sizeH;
    /// <summary>World units per cell.</summary>
    public int stepX;
    public int stepZ;
    /// <summary>The size of one area in cells.</summary>
    public int areaWidth;
    public int areaHeight;
    /// <summary>The ground chip of each cell, [y][x]; the map system rebuilds it after a load.</summary>
    [NotSerialized] public Entity?[][] mapChips = null!;
    public Entity?[][]? areas;
    /// <summary>How each cell is saved, row by row.</summary>
    [NotSerialized] public ModifyState[] modifyStates = null!;
    /// <summary>How many grounds are burnt; -1 when they must be counted.</summary>
    [NotSerialized] public int burnmarks = -1;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, width);
        StreamUtil.WriteInt(stream, height);
        StreamUtil.WriteInt(stream, sizeW);
        StreamUtil.WriteInt(stream, sizeH);
        StreamUtil.WriteInt(stream, stepX);
        StreamUtil.WriteInt(stream, stepZ);
        StreamUtil.WriteInt(stream, areaWidth);
        StreamUtil.WriteInt(stream, areaHeight);
        EntityUtil.SerializeEntityRefDoubleArray(stream, areas);
    }

    public override void Deserialize(InputStream stream)
    {
        width = StreamUtil.ReadInt(stream);
        height = StreamUtil.ReadInt(stream);
        sizeW = StreamUtil.ReadInt(stream);
        sizeH = StreamUtil.ReadInt(stream);
        stepX = StreamUtil.ReadInt(stream);
        stepZ = StreamUtil.ReadInt(stream);
        areaWidth = StreamUtil.ReadInt(stream);
        areaHeight = StreamUtil.ReadInt(stream);
        areas = EntityUtil.DeserializeEntityRefDoubleArray(stream);
    }

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, modifyStates.Length);
        foreach (ModifyState state in modifyStates) StreamUtil.WriteByte(stream, (sbyte)state);
    }

    public override void DeserializeExtra(InputStream stream)
    {
        modifyStates = new ModifyState[EntityUtil.ReadCount(stream)];
        for (int i = 0; i < modifyStates.Length; i++) modifyStates[i] = (ModifyState)StreamUtil.ReadByte(stream);
    }

    public override void OnBeforeSerialize()
    {
        if (!Config.DEBUG) return;
        int cells = modifyStates.Length;
        int changed = 0;
        int saved = 0;
        foreach (ModifyState state in modifyStates)
        {
            changed += state != ModifyState.None ? 1 : 0;
            saved += state == ModifyState.Serialized ? 1 : 0;
        }
        Log.Info("マップ変更率 " + changed + " / " + cells + " (" + Percent(changed) + "%)");
        Log.Info("マップ保存率 " + saved + " / " + cells + " (" + Percent(saved) + "%)");

        int Percent(int count) => cells == 0 ? 0 : count * 100 / cells;
    }
}
