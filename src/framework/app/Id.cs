/*
 * Gives a number an identity that can be logged and stored: the class that declared it, an
 * interned key and the name of its static field. The constructors all end in Init, which sets
 * number, type and key; the name is searched by reflection on first request and then kept.
 * Comparison looks at the number alone.
 */
using System.Reflection;

namespace lumet.tarn.ui;

/// <summary>A number that knows which class declared it and, when asked, the name of the field that holds it.</summary>
public class Id : ISerializable
{
    public static readonly Id Empty = new(-1, null);

    private string? name_;
    private Type? type_;

    public int Value { get; private set; }
    public string Type { get; private set; } = "";
    public string Key { get; private set; } = "";

    public Id() : this(-1, null)
    {
    }

    /// <summary>The class that calls this constructor counts as the one that declares the id.</summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    public Id(int id) : this(id, new System.Diagnostics.StackFrame(1).GetMethod()?.DeclaringType)
    {
    }

    public Id(int id, Type? type) => Init(id, type);

    public void Init(int id, Type? type)
    {
        type_ = type;
        Value = id;
        Type = type?.FullName ?? "";
        // Type main.Ids with id 7 gives the key main.Ids.7, and without a type just 7. An id of -1
        // has an empty key, whatever its type.
        Key = Regist(id == -1 ? "" : Type.Length == 0 ? id.ToString() : Type + "." + id)!;
    }

    /// <summary>
    /// The search compares references, so two fields with equal numbers keep their own names.
    /// Unknown is kept as well, so ask only after the field has been assigned.
    /// </summary>
    public string Name => name_ ??= FindName();

    private string FindName()
    {
        string name = "Unknown";
        foreach (var field in type_?.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic) ?? [])
            if (ReferenceEquals(field.GetValue(null), this)) name = field.Name;
        return name;
    }

    public static string? Regist(string? text) => text == null ? null : string.Intern(text);

    public override string ToString() => (Type.LastIndexOf('.') is var dot and >= 0 ? Type[(dot + 1)..] + "." : "") + $"{Name}({Value})";
    public override bool Equals(object? obj) => obj is int value ? Value == value : obj is Id id && Value == id.Value;
    public override int GetHashCode() => Value;
    public static bool operator ==(Id? a, Id? b) => a is null ? b is null : b is not null && a.Value == b.Value;
    public static bool operator !=(Id? a, Id? b) => !(a == b);
    public static implicit operator int(Id id) => id.Value;

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteString(stream, Name);
        StreamUtil.WriteString(stream, Type);
        StreamUtil.WriteString(stream, Key);
        StreamUtil.WriteInt(stream, Value);
    }

    public void Deserialize(InputStream stream)
    {
        // The order must match Serialize: name, type, key, number.
        name_ = Regist(StreamUtil.ReadString(stream));
        Type = Regist(StreamUtil.ReadString(stream)) ?? "";
        Key = Regist(StreamUtil.ReadString(stream)) ?? "";
        Value = StreamUtil.ReadInt(stream);
    }
}
