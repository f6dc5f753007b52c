namespace lumet.tarn.mono;

/// <summary>Marks a field whose value, set in an editor, goes into the property of the same name when the application wakes or starts.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LumetFrameworkFieldAttribute(
    string foldout, string summary, double minimum, double maximum, bool playingReadOnly = false, bool onAwake = false) : Attribute
{
    /// <summary>The group in which an editor shows the field.</summary>
    public readonly string Folder = foldout;
    public readonly string Summary = summary;
    /// <summary>Whether the property is set when the application wakes, rather than later, when it starts.</summary>
    public readonly bool OnCreate = onAwake;
    public readonly bool PlayingReadOnly = playingReadOnly;
    /// <summary>NaN stands for no limit.</summary>
    public readonly double Minimum = minimum, Maximum = maximum;

    public LumetFrameworkFieldAttribute(string foldout, string summary, bool playingReadOnly = false, bool onAwake = false)
        : this(foldout, summary, double.NaN, double.NaN, playingReadOnly, onAwake)
    {
    }
}
