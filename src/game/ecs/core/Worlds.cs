namespace ecs;

/// <summary>Holds the game's worlds. References in saves are looked up in <see cref="Main"/>.</summary>
public sealed class Worlds
{
    private static Worlds? instance_;

    public static Worlds Instance => instance_ ??= new Worlds();

    /// <summary>The realm's world, the same for the whole run.</summary>
    public World Main { get; } = new(Systems.Realm);

    public World? Battle { get; set; }

    public World? ExpeditionBattle { get; set; }

    public World? Airship { get; set; }

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Reset()
    {
        instance_ = null;
        ComponentSpares.Forget();
    }
}
