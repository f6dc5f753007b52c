/// <summary>
/// Tests whether an enum value equals one of those given, without boxing; an empty list gives
/// false.
/// </summary>
public static class EnumExtension
{
    public static bool IsAny<T>(this T v, params ReadOnlySpan<T> values) where T : struct, Enum
    {
        foreach (T value in values)
            if (EqualityComparer<T>.Default.Equals(v, value)) return true;
        return false;
    }
}
