using lumet.tarn.util;

namespace main;

/// <summary>The state of the running game outside its worlds.</summary>
public sealed partial class AppData
{
    private static AppData? apdat_;

    /// <summary>What all games of this device share.</summary>
    public Property sysSave_ = CreateSystemSave();
    /// <summary>The game that is played; null on the title screen.</summary>
    public Property? save_;

    private AppData()
    {
    }

    /// <summary>Null before anybody has asked for it.</summary>
    public static AppData? instance => apdat_;

    public Property sysSave => sysSave_;

    /// <summary>Declared as present: rules run only while there is a game.</summary>
    public Property save => save_!;

    public static AppData GetInstance() => apdat_ ??= new AppData();

    /// <summary>The version of the program that wrote the game being read.</summary>
    public int GetSaveVersion() => save.ints![SAVEI_SAVEDATA_APPLI_VERSION];

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Reset() => apdat_ = null;
}
