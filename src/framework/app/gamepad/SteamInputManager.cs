using lumet.tarn.surface;

namespace lumet.tarn.ui;

/// <summary>
/// What a build for a desktop store shows of its controller service: three small buttons for screens. The service itself is the
/// store's; gamepads work without it.
/// </summary>
public static partial class SteamInputManager
{
    /// <summary>Registers a touch area: id, place, size, value and option.</summary>
    public delegate TouchComponent? AddTouchDelegate(Graphics g, int id, int x, int y, int width, int height, int value, TouchOption option);

    internal static int steamThanksState_ = -1;

    // Offered, but not used by this game.

    private static bool IsDesktop => (Platforms)Config.Platform == Platforms.x86;
}
