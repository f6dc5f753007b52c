namespace lumet.tarn.util;

public static class EnumArray
{
    /// <summary>The largest value + 1: values in between that don't exist have a slot as well.</summary>
    public static int GetLength(Type type)
    {
        int length = 0;
        foreach (object value in Enum.GetValues(type)) length = Math.Max(length, (int)value + 1);
        return length;
    }

    public static int GetLength<TEnum>() where TEnum : struct, Enum => GetLength(typeof(TEnum));
}
