using lumet.tarn.io;
using MoonSharp.Interpreter;
using Script = MoonSharp.Interpreter.Script;

namespace ext.lua;

/// <summary>The Lua scripts that lie beside the game's data, and the game's types that scripts can use. Each file is one script, whoever asks for it.</summary>
public sealed class ScriptManager
{
    public static readonly string SCRIPTS_PATH = Path.Combine(AssetReader.Root, "Lua");

    public static ScriptManager Instance { get; } = new();

    private readonly Dictionary<string, LuaScript> scriptTable_ = [];

    private ScriptManager()
    {
    }

    public ScriptManager RegisterType(Type type)
    {
        if (!UserData.IsTypeRegistered(type)) UserData.RegisterType(type);
        return this;
    }

    public ScriptManager RegisterType<T>() => RegisterType(typeof(T));

    /// <summary>The script isn't run yet: see <see cref="LuaScript.Load"/>.</summary>
    public LuaScript CreateScript(string fileName)
    {
        string path = Path.Combine(SCRIPTS_PATH, fileName);
        if (!File.Exists(path)) Log.Info("Lua script file does not exists. Path : " + path);
        if (scriptTable_.TryGetValue(path, out LuaScript? known)) return known;
        var script = new Script();
        script.Options.CheckThreadAccess = true;
        script.Options.DebugPrint = text => Log.Info("[Lua]: " + text);
        return scriptTable_[path] = new LuaScript(script, path);
    }

    /// <summary>Runs a script's file again after somebody has changed it.</summary>
    public void ReloadScript(string path) => IApplication.GetCurrentApp()?.RunOnUiThread(
        (Action)(() =>
        {
            try
            {
                if (!scriptTable_.TryGetValue(path, out LuaScript? script))
                {
                    Log.Info("Lua script reloaded is not exists in script table. Path : " + path);
                    return;
                }
                script.Load().Call("onReload");
                Log.Info("[ScriptManager Reloaded] " + path);
            }
            catch (Exception e)
            {
                Log.Info("Lua script reload failed.");
                Log.Info(e.Message);
                Log.Info(e.StackTrace);
            }
        }),
        wait: true);

    /// <summary>Scripts may call the type's extension methods on the types that they know.</summary>
    public ScriptManager RegisterExtensionType(Type type)
    {
        UserData.RegisterExtensionType(type);
        return this;
    }

    public ScriptManager RegisterExtensionType<T>() => RegisterExtensionType(typeof(T));
}
