using System.Collections;

namespace parameter;

/// <summary>The parameters of an entity, in the order in which its template has added them. Of several with the same id the first stays.</summary>
public sealed class ParamSet : IEnumerable<Parameter>, ISerializable
{
    // Parameters are asked for by all entities in every frame: a few ids side by side are searched sooner than a hash table.
    private int[] ids_ = [];
    private Parameter[]? parameters_;

    public static ParamSetBuilder Builder() => new();

    public int count { get; private set; }

    public IEnumerable<int> keys => ids_.Take(count);

    public IEnumerable<Parameter> values => parameters_?.Take(count) ?? [];

    /// <summary>The parameter must be there.</summary>
    public Parameter this[int id] => Get(id) ?? throw new KeyNotFoundException("There is no parameter " + id + ".");

    public Parameter? Get(int id) => PlaceOf(id) is var place and >= 0 ? parameters_![place] : null;

    /// <summary>The id of the parameter at an index of the set's order.</summary>
    public int GetIdAt(int index) => ids_[index];

    public bool ContainsId(int id) => PlaceOf(id) >= 0;

    public void AddParameter(int id, int value, int maxValue, int level, int maxLevel, int exp, int maxExp)
    {
        if (!ContainsId(id)) Add(id, new Parameter(id, value, maxValue, level, maxLevel, exp, maxExp));
    }

    private int PlaceOf(int id) => ids_.AsSpan(0, count).IndexOf(id);

    private void Add(int id, Parameter parameter)
    {
        if (count == ids_.Length) Resize(Math.Max(count * 2, 4));
        ids_[count] = id;
        parameters_![count++] = parameter;
    }

    private void Resize(int room)
    {
        Array.Resize(ref ids_, room);
        Array.Resize(ref parameters_, room);
    }

    public IEnumerator<Parameter> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteBoolean(stream, parameters_ != null);
        if (parameters_ == null) return;
        StreamUtil.WriteByte(stream, count);
        for (int i = 0; i < count; i++)
        {
            StreamUtil.WriteByte(stream, ids_[i]);
            parameters_[i].Serialize(stream);
        }
    }

    public void Deserialize(InputStream stream)
    {
        (ids_, parameters_, count) = ([], null, 0);
        if (!StreamUtil.ReadBoolean(stream)) return;
        int saved = StreamUtil.ReadByte(stream);
        Resize(Math.Max(saved, 0));
        for (int i = 0; i < saved; i++)
        {
            int id = StreamUtil.ReadByte(stream);
            var parameter = new Parameter();
            parameter.Deserialize(stream);
            if (!ContainsId(id)) Add(id, parameter);
        }
    }

    public override string ToString() => string.Join("\n", values.Select(parameter =>
        $"\tid = {parameter.id}\n\tValue = {parameter.value}\n\tMaxValue = {parameter.maxValue}\n\tRate = {parameter.rate}"));

    public sealed class ParamSetBuilder
    {
        private readonly ParamSet set_ = new() { parameters_ = [] };

        public ParamSetBuilder Add(int id, int value, int maxValue, int level, int maxLevel, int exp, int maxExp)
        {
            set_.AddParameter(id, value, maxValue, level, maxLevel, exp, maxExp);
            return this;
        }

        public ParamSet Build() => set_;
    }
}
