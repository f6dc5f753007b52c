namespace ecs;

/// <summary>
/// An entity's parameters, and other entities whose parameters count with them: a town has the storage of
/// its warehouses, the realm that of its stamina stores.
/// </summary>
[ComponentKind(ComponentType.Parameter)]
public sealed class ParameterComponent : IComponent
{
    public ParamSet paramSet = null!;
    public List<Entity> extras = null!;

    public int count => paramSet.count;

    public IEnumerable<int> keys => paramSet.keys;

    public IEnumerable<Parameter> values => paramSet.values;

    /// <summary>The entity's own parameter, which must be there.</summary>
    public Parameter this[int id] => paramSet[id];

    public bool ContainsId(int id) => paramSet.ContainsId(id);

    public Parameter? Get(int id) => paramSet.Get(id);

    public int GetValue(int id)
    {
        int value = paramSet[id].value;
        foreach (Entity extra in extras)
            if (extra.IsAlive() && extra.parameter.Get(id) is { } parameter) value += parameter.value;
        return value;
    }

    public int GetMaxValue(int id)
    {
        int value = paramSet[id].maxValue;
        foreach (Entity extra in extras)
            if (extra.IsAlive() && extra.parameter.Get(id) is { } parameter) value += parameter.maxValue;
        return value;
    }

    /// <summary>The parameter's value in percent of its maximum.</summary>
    public int GetRate(int id)
    {
        int max = GetMaxValue(id);
        return max == 0 ? 0 : (int)Math.Clamp(GetValue(id) * 100L / max, 0, 100);
    }

    public int GetValueOrDefault(int id, int defaultValue) => ContainsId(id) ? GetValue(id) : defaultValue;

    public int GetMaxValueOrDefault(int id, int defaultValue) => ContainsId(id) ? GetMaxValue(id) : defaultValue;

    public int GetRateOrDefault(int id, int defaultValue) => ContainsId(id) ? GetRate(id) : defaultValue;

    /// <summary>Adds to the entity's own parameter. Answers what didn't fit: all of it when there is no such parameter.</summary>
    public int AddIfContainsId(int id, int value) => Get(id) is { } parameter ? parameter.Add(value) : value;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteBoolean(stream, paramSet != null);
        paramSet?.Serialize(stream);
        EntityUtil.SerializeEntityList(stream, extras);
    }

    public override void Deserialize(InputStream stream)
    {
        paramSet = null!;
        if (StreamUtil.ReadBoolean(stream))
        {
            paramSet = new ParamSet();
            paramSet.Deserialize(stream);
        }
        extras = EntityUtil.DeserializeEntityList(stream)!;
    }

    public override void OnDeserialized() => extras?.RemoveAll(extra =>
    {
        if (extra.IsAlive()) return false;
        if (Config.DEBUG) Log.Info(extra == null ? "param.extra e == null." : "param.extra e is destroyed.");
        return true;
    });

    public override string ToString() => paramSet.ToString() ?? "";
}
