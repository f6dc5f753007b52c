/*
 * Finds plug-in classes in other assemblies by reflection and runs calls on them with the root
 * folder and encryption key switched over. Call is the usual path: on the engine's thread it goes
 * through BeginContainerPlugin, the function and EndAssemblyCall. Folder and key are shared by the
 * whole program, so each switch must be undone before other work reads files.
 */
using System.Reflection;
using lumet.tarn.io;
using lumet.tarn.plugin;

namespace lumet.tarn.ui;

// Calls into another application. Until such a call ends, files are read from that application's folder, and with its encryption key.
public static partial class ApplicationManager
{
    private static IRootPlugin? rootPlugin_;
    /// <summary>
    /// Holds a single folder, so each BeginContainerPlugin needs its EndAssemblyCall before the
    /// next one begins.
    /// </summary>
    private static string rootFolderBackup_ = "";

    /// <summary>
    /// A plug-in that was found is kept, while a failed search is repeated with the next call.
    /// Container plug-ins are created anew each time.
    /// </summary>
    public static IRootPlugin? GetRootPlugin() => rootPlugin_ ??= Create<IRootPlugin>(RootAssemblyName, nameof(GetRootPlugin));

    public static IContainerPlugin? GetContainerPlugin(string assemblyName) =>
        Create<IContainerPlugin>(assemblyName, nameof(GetContainerPlugin));

    private static T? Create<T>(string assemblyName, string operation) where T : class
    {
        string head = "[ApplicationManager." + operation + "] ";
        Type? type;
        try
        {
            // Takes the first public, concrete class that implements T. It needs a public
            // constructor without parameters, or the creation below fails and the result is null.
            type = Array.Find(Assembly.Load(new AssemblyName(assemblyName)).GetExportedTypes(),
                t => t is { IsClass: true, IsAbstract: false } && typeof(T).IsAssignableFrom(t));
        }
        catch (Exception e) when (e is IOException or BadImageFormatException or ArgumentException)
        {
            Log.Error(head + "アセンブリ " + assemblyName + " の読み込みに失敗しました。", e);
            return null;
        }
        if (type == null)
        {
            Log.Info(head + assemblyName + " に " + typeof(T).Name + " を実装したクラスが見つかりません。");
            return null;
        }
        try
        {
            return (T)Activator.CreateInstance(type)!;
        }
        catch (Exception e) when (e is MissingMethodException or TargetInvocationException)
        {
            Log.Info(head + assemblyName + (typeof(T) == typeof(IRootPlugin) ? " のルート" : " のコンテナ") + "プラグインメソッドの呼び出しに失敗しました。", e);
            return null;
        }
    }

    /// <summary>Null when that application has no plug-in; otherwise <see cref="EndAssemblyCall"/> must follow.</summary>
    public static IContainerPlugin? BeginContainerPlugin(string assemblyName)
    {
        // Comes before any switch, so that null leaves nothing to restore.
        if (GetContainerPlugin(assemblyName) is not { } plugin) return null;
        rootFolderBackup_ = Config.ROOT_FOLDER;
        Enter(string.IsNullOrWhiteSpace(assemblyName) || assemblyName == RootAssemblyName ? "" : assemblyName + "/");
        Encrypter.BackupKey();
        // A registered key goes before the plug-in's own. The key in use must be backed up first,
        // as this replaces it.
        Encrypter.SetEncryptionKey(GetEncryptionKey(assemblyName) ?? plugin.GetEncryptionKey());
        return plugin;
    }

    public static void EndAssemblyCall()
    {
        Enter(rootFolderBackup_);
        Encrypter.RestoreKey();
    }

    private static void Enter(string folder)
    {
        Config.ROOT_FOLDER = folder;
        // Follows the change of folder, in the same order as in BootHere.
        RecordStore.Setup();
    }

    /// <summary>
    /// Null means either that there is no plug-in or that the function returned null. The finally
    /// block restores folder and key even when the function throws.
    /// </summary>
    private static T? Call<T>(string assemblyName, Func<IContainerPlugin, T?> function) where T : class => UiThread.Run(() =>
    {
        if (BeginContainerPlugin(assemblyName) is not { } plugin) return null;
        try
        {
            return function(plugin);
        }
        finally
        {
            EndAssemblyCall();
        }
    });

    public static Dictionary<string, object?>? GetGamePlayData(string assemblyName, string[] args) =>
        Call(assemblyName, plugin => plugin.GetGamePlayData(args));

    // Offered, but not used by this game.

    /// <summary>The function gets null when the root application has no plug-in.</summary>
    public static T InvokeRootPlugin<T>(Func<IRootPlugin?, T> func)
    {
        // Checked here so that the error arises in the caller's thread, before any work is handed
        // over.
        ArgumentNullException.ThrowIfNull(func);
        return UiThread.Run(() =>
        {
            // A local variable, so the folder that BeginContainerPlugin has saved stays untouched.
            string folder = Config.ROOT_FOLDER;
            Encrypter.BackupKey();
            Enter("");
            try
            {
                return func(GetRootPlugin());
            }
            finally
            {
                Enter(folder);
                Encrypter.RestoreKey();
            }
        });
    }
}
