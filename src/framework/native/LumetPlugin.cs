namespace lumet.tarn.native;

/// <summary>
/// What the game asks of its device. Much of it was made for phones; a computer answers such questions in a way that lets the game
/// go on.
/// </summary>
public static partial class LumetPlugin
{
    public const int INPUT_IDOK = 1;
    public const int INPUT_IDCANCEL = 2;

    public static void Init(int language, bool log)
    {
        java.native.JavaPlugin.Init();
        java.lang.JSystem.DeviceModel = GetModel();
    }

    public static void Finish() { }

    // Offered, but not used by this game.

    /// <summary>This is no phone. Whoever must know that asks here, not for the application's type.</summary>
    public static bool HasAndroid => false;
}
