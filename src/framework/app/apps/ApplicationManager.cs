using System.Reflection;
using lumet.tarn.io;

namespace lumet.tarn.ui;

/// <summary>
/// Lets one program run several applications of this framework in turn, each an assembly with a class main.Main. The one that
/// the host starts is the root application.
/// </summary>
public static partial class ApplicationManager
{
    private static Type? firstEntry_;
    private static Assembly? currentAssembly_;
    private static string? currentAssemblyName_;
    private static int bootArg_;
    private static BootFlags bootFlag_;

    /// <summary>The assembly of the application that the host starts.</summary>
    public static string RootAssemblyName { get; internal set; } = "game";

    public static bool IsRootApplication => currentAssembly_ == null;

    public static Assembly? Current => currentAssembly_;

    public static string currentAssemblyName => currentAssemblyName_ ?? RootAssemblyName;

    public static int BootArg => bootArg_;

    public static BootFlags BootFlag => bootFlag_;

    public static void Boot(string? assemblyName, BootFlags bootFlags) => Boot(assemblyName, 0, bootFlags);

    /// <summary>Another application takes the place of the running one with the next frame; without a name the root application.</summary>
    public static void Boot(string? assemblyName, int arg, BootFlags bootFlags) => UiThread.Run(() => BootHere(assemblyName ?? "", arg, bootFlags));

    private static void BootHere(string name, int arg, BootFlags flags)
    {
        IApplication running = IApplication.GetCurrentApp() ?? throw new InvalidOperationException("There is no running application.");
        (bootArg_, bootFlag_) = (arg, name == "" ? flags | BootFlags.BackToRoot : flags);
        Offscreen.DisposeAll();
        Type entry;
        if (name != "")
        {
            // The running application stays until it's certain that the other one can take over.
            Assembly assembly = Load(name) ?? throw new DllNotFoundException("「" + name + "」のDLLが見つかりません。");
            entry = assembly.GetType("main.Main") ?? assembly.GetType(name.ToLowerInvariant() + ".main.Main")
                ?? throw new TypeLoadException("「" + name + "」の Main クラスが見つかりません。");
            firstEntry_ ??= running.GetType();
            (currentAssembly_, currentAssemblyName_, Config.ROOT_FOLDER) = (assembly, name, name + "/");
            Config.ADMOB_ENABLE = BootFlagsExtension.HasFlag(bootFlag_, BootFlags.AdMob);
        }
        else
        {
            if (firstEntry_ == null) return;
            entry = firstEntry_;
            (currentAssembly_, currentAssemblyName_, Config.ROOT_FOLDER) = (null, null, "");
        }
        ReleaseAllResource();
        AssetReader.ForgetFiles();
        RecordStore.Setup();
        running.GiveWayTo((IApplication)Activator.CreateInstance(entry)!);
    }

    private static Assembly? Load(string name)
    {
        try
        {
            return Assembly.Load(new AssemblyName(name));
        }
        catch (Exception e) when (e is IOException or BadImageFormatException)
        {
            return null;
        }
    }

    /// <summary>Stops all sounds and disposes of all pictures.</summary>
    public static void ReleaseAllResource()
    {
        SoundPlayer.GetInstance().StopAll();
        for (int i = ResourceManager.All.Count - 1; i >= 0; i--) ResourceManager.All[i].Dispose();
        for (int i = Image.All.Count - 1; i >= 0; i--)
            if (i < Image.All.Count) Image.All[i].Dispose();
    }

    // Offered, but not used by this game.

    public static void ResetBootFlag() => bootFlag_ = BootFlags.Default;
}
