namespace lumet.common.cfg;

// Offered, but not used by this game.
public partial class Config
{
    public static bool IsPS4() => (Platforms)Platform == Platforms.PS4;
    public static bool IsXboxConsole() => false;
    public static bool IsXboxDesktop() => false;
    public static bool IsMacEditor() => false;

    /// <summary>Whether the card is short of memory.</summary>
    public static bool CheckVRAM() => false;
}
