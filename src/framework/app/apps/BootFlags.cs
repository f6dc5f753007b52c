namespace lumet.tarn.ui;

[Flags]
public enum BootFlags
{
    Default = 1,
    /// <summary>With adverts.</summary>
    AdMob = 4,
    /// <summary>Back to the application that was started first.</summary>
    BackToRoot = 32,
}

public static class BootFlagsExtension
{
    public static bool HasFlag(this BootFlags source, BootFlags flag) => (source & flag) == flag;
}
