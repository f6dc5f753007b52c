using lumet.tarn.system.lineup.ui;

namespace system.lineup;

/// <summary>Recommends the maker's other games.</summary>
public sealed class MyLineup : LineupManager
{
    private MyLineup() { }

    public static new MyLineup GetInstance() => (MyLineup)(instance_ ??= new MyLineup());

    /// <summary>Forgets all, for tests.</summary>
    internal static void Reset() => instance_ = null;

    // Offered, but not used by this game.

    public void Start() => Start(1);
}
