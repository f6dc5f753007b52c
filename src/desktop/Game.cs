using System.Reflection;
using lumet.host;

namespace desktop;

internal static class Game
{
    /// <summary>The game's application object, found by its name.</summary>
    public static IHostApp? Create() =>
        Assembly.Load("game").GetType("main.Main") is { } type ? (IHostApp?)Activator.CreateInstance(type) : null;
}
