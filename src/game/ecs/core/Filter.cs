using System.Text;

namespace lumet.tarn.ecs;

/// <summary>
/// Chooses entities by the kinds of component that they have: all of one list, any of a second, none of a third, as in
/// <c>Filter.And(0, 5).Nor(30)</c>. Complete it before it is first used to ask for a subset: it's the subset's key from then on.
/// </summary>
public sealed class Filter : IComponentFilter
{
    private int[]? andComponentTypes_;
    private int[]? orComponentTypes_;
    private int[]? norComponentTypes_;
    private ulong and_;
    private ulong or_;
    private ulong nor_;
    private int hashCode_ = -1;

    private Filter() { }

    public static IComponentFilter And(params int[] componentTypes) => ((IComponentFilter)new Filter()).And(componentTypes);

    public static IComponentFilter Or(params int[] componentTypes) => ((IComponentFilter)new Filter()).Or(componentTypes);

    public static IComponentFilter Nor(params int[] componentTypes) => ((IComponentFilter)new Filter()).Nor(componentTypes);

    IComponentFilter IComponentFilter.And(params int[] componentTypes)
    {
        andComponentTypes_ = componentTypes;
        and_ = Mask(componentTypes);
        return this;
    }

    IComponentFilter IComponentFilter.Or(params int[] componentTypes)
    {
        orComponentTypes_ = componentTypes;
        or_ = Mask(componentTypes);
        return this;
    }

    IComponentFilter IComponentFilter.Nor(params int[] componentTypes)
    {
        norComponentTypes_ = componentTypes;
        nor_ = Mask(componentTypes);
        return this;
    }

    public bool Matches(Entity? entity) => entity != null && Matches(entity.componentMask);

    internal bool Matches(ulong held) => (held & and_) == and_ && (or_ == 0 || (held & or_) != 0) && (held & nor_) == 0;

    /// <summary>The kinds of component that an entity must all have to match.</summary>
    internal ulong Demanded => and_;

    /// <summary>Whether an entity without components never matches.</summary>
    internal bool DemandsAny => (and_ | or_) != 0;

    /// <summary>Whether a component of this kind can decide if an entity matches. When the filter demands none, each kind can.</summary>
    internal bool Names(int componentType) => !DemandsAny || ((and_ | or_ | nor_) & 1UL << componentType) != 0;

    public override int GetHashCode()
    {
        if (hashCode_ == -1)
            hashCode_ = GetComponentTypesArrayHashCode(andComponentTypes_)
                ^ GetComponentTypesArrayHashCode(orComponentTypes_)
                ^ GetComponentTypesArrayHashCode(norComponentTypes_);
        return hashCode_;
    }

    /// <summary>The order of the types counts, and a missing list isn't an empty one.</summary>
    public override bool Equals(object? obj) =>
        obj is Filter other
        && GetHashCode() == other.GetHashCode()
        && AreEqual(andComponentTypes_, other.andComponentTypes_)
        && AreEqual(orComponentTypes_, other.orComponentTypes_)
        && AreEqual(norComponentTypes_, other.norComponentTypes_);

    public override string ToString() => ToText(null);

    public string ToString(string[] componentNames) => ToText(componentNames);

    private static ulong Mask(int[]? componentTypes)
    {
        ulong mask = 0;
        foreach (int componentType in componentTypes ?? []) mask |= 1UL << componentType;
        return mask;
    }

    private static int GetComponentTypesArrayHashCode(int[]? componentTypes)
    {
        if (componentTypes == null) return 0;
        if (componentTypes.Length > 32)
            Log.Println("Filter.GetComponentTypesArrayHashCode: コンポーネントの種類数が 32 を超えています。計算結果がおかしくなるかもしれません。");
        int hash = 0;
        foreach (int componentType in componentTypes) hash += 1 << componentType;
        return hash;
    }

    private static bool AreEqual(int[]? a, int[]? b) =>
        ReferenceEquals(a, b) || (a != null && b != null && a.AsSpan().SequenceEqual(b));

    private string ToText(string[]? names)
    {
        var text = new StringBuilder();
        Append("And", andComponentTypes_);
        Append("Or", orComponentTypes_);
        Append("Nor", norComponentTypes_);
        return text.ToString();

        void Append(string name, int[]? types)
        {
            if (types == null) return;
            if (text.Length > 0) text.Append('.');
            text.Append(name).Append('(');
            text.AppendJoin(", ", names == null ? Array.ConvertAll(types, t => t.ToString()) : Array.ConvertAll(types, t => names[t]));
            text.Append(')');
        }
    }
}
