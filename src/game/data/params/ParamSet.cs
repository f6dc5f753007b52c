using System.Collections;

namespace parameter;

/// <summary>The parameters of an entity, in the order in which its template has added them. The first entry of an id stays.</summary>
public sealed class ParamSet : IEnumerable<Parameter>, ISerializable
{
    private OrderedDictionary<int, Parameter>? parameters_;

    /// <summary>For loading.</summary>
    public ParamSet()
    {
    }

    private ParamSet(OrderedDictionary<int, Parameter> parameters) => parameters_ = parameters;

    public static ParamSetBuilder Builder() => new();

    public int count => parameters_?.Count ?? 0;

    public IEnumerable<int> keys => parameters_?.Keys ?? Enumerable.Empty<int>();

    public IEnumerable<Parameter> values => parameters_?.Values ?? Enumerable.Empty<Parameter>();

    /// <summary>The parameter must be there.</summary>
    public Parameter this[int id] => parameters_![id];

    public Parameter? Get(int id) => parameters_ != null && parameters_.TryGetValue(id, out Parameter? parameter) ? parameter : null;

    /// <summary>By the place in the order.</summary>
    public int GetIdAt(int index) => parameters_!.GetAt(index).Key;

    public bool ContainsId(int id) => Get(id) != null;

    public void AddParameter(int id, int value, int maxValue, int level, int maxLevel, int exp, int maxExp) =>
        parameters_!.TryAdd(id, new Parameter(id, value, maxValue, level, maxLevel, exp, maxExp));

    public IEnumerator<Parameter> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteBoolean(stream, parameters_ != null);
        if (parameters_ == null) return;
        StreamUtil.WriteByte(stream, parameters_.Count);
        foreach ((int id, Parameter parameter) in parameters_)
        {
            StreamUtil.WriteByte(stream, id);
            parameter.Serialize(stream);
        }
    }

    public void Deserialize(InputStream stream)
    {
        parameters_ = null;
        if (!StreamUtil.ReadBoolean(stream)) return;
        int count = StreamUtil.ReadByte(stream);
        parameters_ = new OrderedDictionary<int, Parameter>(Math.Max(count, 0));
        for (int i = 0; i < count; i++)
        {
            int id = StreamUtil.ReadByte(stream);
            var parameter = new Parameter();
            parameter.Deserialize(stream);
            parameters_[id] = parameter;
        }
    }

    public override string ToString() => string.Join("\n", values.Select(parameter =>
        $"\tid = {parameter.id}\n\tValue = {parameter.value}\n\tMaxValue = {parameter.maxValue}\n\tRate = {parameter.rate}"));

    public sealed class ParamSetBuilder
    {
        private readonly OrderedDictionary<int, Parameter> parameters_ = [];

        public ParamSetBuilder Add(int id, int value, int maxValue, int level, int maxLevel, int exp, int maxExp)
        {
            parameters_.TryAdd(id, new Parameter(id, value, maxValue, level, maxLevel, exp, maxExp));
            return this;
        }

        /// <summary>The set shares the builder's parameters.</summary>
        public ParamSet Build() => new(parameters_);
    }
}
