namespace lumet.tarn.util;

/// <summary>A text for each value of an enumeration. Data of an older or newer enumeration can be read too.</summary>
public class EnumStrs<TEnum> : EnumArray<TEnum, string?>, ISerializable where TEnum : struct, Enum
{
    public EnumStrs()
    {
    }

    public EnumStrs(string?[] values) : base(values)
    {
    }

    public EnumStrs(ref string?[] array) : base(ref array)
    {
    }

    /// <summary>The array itself, not a copy.</summary>
    public string?[] ToArray() => ary_;

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, Length);
        foreach (string? value in ary_) StreamUtil.WriteString(stream, value);
    }

    public void Deserialize(InputStream stream)
    {
        int count = StreamUtil.ReadInt(stream);
        for (int i = 0; i < count; i++)
        {
            string? value = StreamUtil.ReadString(stream);
            if (i < Length) ary_[i] = value;
        }
    }
}
