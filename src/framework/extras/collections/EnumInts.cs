namespace lumet.tarn.util;

/// <summary>A number for each value of an enumeration. Data of an older or newer enumeration can be read too.</summary>
public class EnumInts<TEnum> : EnumArray<TEnum, int>, ISerializable where TEnum : struct, Enum
{
    public EnumInts()
    {
    }

    public EnumInts(int[] values) : base(values)
    {
    }

    public EnumInts(ref int[] array) : base(ref array)
    {
    }

    public void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, Length);
        foreach (int value in ary_) StreamUtil.WriteInt(stream, value);
    }

    public void Deserialize(InputStream stream)
    {
        int count = StreamUtil.ReadInt(stream);
        for (int i = 0; i < count; i++)
        {
            int value = StreamUtil.ReadInt(stream);
            if (i < Length) ary_[i] = value;
        }
    }
}
