using System.Threading;
using lumet.tarn.io;

namespace main;

/// <summary>The state of the running game outside its worlds: saves, resources, clock, and what all screens draw with.</summary>
public sealed partial class AppData : SaveRecorder
{
    public const int YES = 0;
    public const int NO = -1;
    public const int CANCEL = 1;

    public const int PRIORITY_DRAW = 0;
    public const int PRIORITY_PERFORMANCE = 1;
    public const int RESOLUTION_HIGH = 0;
    public const int RESOLUTION_MIDDLE = 1;
    public const int RESOLUTION_LOW = 2;

    /// <summary>How many cells each edge of the map is long. The title screen sets it anew before a game starts.</summary>
    public static int MAP_SIZE = 96;

    /// <summary>How long the last update and the last drawing took, in milliseconds.</summary>
    // Offered: nothing in the game shows them.
    public static long updateTime_, drawTime_;

    private static readonly Lock creation_ = new();
    private static AppData? apdat_;

    /// <summary>What all games of this device share.</summary>
    public Property sysSave_ = CreateSystemSave();
    /// <summary>The game that is played; null on the title screen.</summary>
    public Property? save_;

    public BootForm? frmBoot_;
    public GameForm? frmGame_;
    /// <summary>The screen of an expedition's battle, while there is one.</summary>
    public ExpeditionBattleForm? frmExpeditionBattle_;

    /// <summary>How many frames ago the last menu opened, up to the end of its opening animation.</summary>
    public int windowFrame_;

    // Switches of developers

    public bool debugAutoSaveOff;
    public bool openLumetRoom, openPelzodungeon;

    private bool autoSave_;

    private AppData()
    {
    }

    public static Canvas canvas_ => Canvas.GetInstance();
    public static FormManager formMan_ => FormManager.GetInstance();
    public static FormManager formMan => FormManager.GetInstance();

    public Property sysSave => sysSave_;

    /// <summary>Declared as never null: whoever asks for it runs only while there is a game.</summary>
    public Property save => save_!;

    public GameForm frmGame => frmGame_!;

    /// <summary>The only instance, also when several threads ask for it first at the same time.</summary>
    public static new AppData GetInstance() => apdat_ ?? Create();

    private static AppData Create()
    {
        lock (creation_)
        {
            if (apdat_ != null) return apdat_;
            var apdat = new AppData();
            Lib.Setup(apdat);
            return apdat_ = apdat;
        }
    }

    /// <summary>Prepares storage, records and the first screens; once, when the application starts.</summary>
    public void Init()
    {
        // Records and data files are enciphered; the content build uses the same key.
        Encrypter.SetEncryptionKey(RecordKey.Get());
        AssetReader.SetSecurity(null, encrypt: true);
        Config.Init(IApplication.GetProperty("MIDlet-Jar-URL"));
        RecordStore.SetResourceFiles(ResourceIds.RSFILENAMESS[1]);
        try
        {
            if (!RecordStore.Setup()) RecordStore.CreateRecordStore();
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        SurfaceManager.Setup();
        Gauge.ResourceSet = GetResourceManager;
        frmBoot_ = new BootForm();
        frmGame_ = new GameForm();
        RecordStore.SetListener(new RecordStoreResume());
    }

    /// <summary>The version of the program that wrote the game being read.</summary>
    public int GetSaveVersion() => save.ints![SAVEI_SAVEDATA_APPLI_VERSION];

    /// <summary>True while something is copied by writing and reading it: then all fields are there, whatever version has saved the game.</summary>
    [ThreadStatic] internal static bool IsCopying;

    /// <summary>Whether the game being read has what is saved since a version: <c>if (SaveHolds(VERSION)) field = …</c></summary>
    public bool SaveHolds(int since) => since == 0 || IsCopying || GetSaveVersion() >= since;

    /// <summary>The map screen saves at its next quiet moment.</summary>
    public void ReserveAutoSave() => autoSave_ = true;

    public bool IsReservedAutoSave() => autoSave_;
    public void ResetAutoSaveReservation() => autoSave_ = false;

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Reset() => apdat_ = null;

    // Offered, but not used by this game.

    /// <summary>Null before anybody has asked for it.</summary>
    public static AppData? instance => apdat_;
}
