using MoonSharp.Interpreter;
using Script = MoonSharp.Interpreter.Script;

namespace ext.lua;

/// <summary>A script, where it comes from, and what the game calls in it.</summary>
public sealed class LuaScript(Script script, string path)
{
    public Script Script { get; set; } = script;
    public string Path { get; set; } = path;

    public LuaScript SetGlobalValue(string name, object value)
    {
        Script.Globals[name] = UserData.Create(value);
        return this;
    }

    public LuaScript Load()
    {
        Script.DoString(File.ReadAllText(Path));
        return this;
    }

    /// <summary>Nil when the script doesn't have the function, null when it failed.</summary>
    public DynValue? Call(string name, params object[] args)
    {
        DynValue function = Script.Globals.Get(name);
        if (function.IsNil()) return DynValue.Nil;
        try
        {
            return Script.Call(function, args);
        }
        catch (ScriptRuntimeException e)
        {
            Log.Error("Error in function '" + name + "'", e);
            Log.Error(e.DecoratedMessage);
            return null;
        }
    }

    /// <summary>Scripts reach the type's static members under its own name.</summary>
    public LuaScript SetGlobalType(Type type)
    {
        Script.Globals[type.Name] = type;
        return this;
    }

    public LuaScript SetGlobalType<T>() => SetGlobalType(typeof(T));
}
