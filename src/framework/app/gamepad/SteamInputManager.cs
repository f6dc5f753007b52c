using lumet.tarn.surface;

namespace lumet.tarn.ui;

/// <summary>
/// Three small buttons that screens can show in builds for a desktop store: about gamepads, about the keyboard, and for a review. The store's own service for
/// controllers isn't part of the game; gamepads work without it.
/// </summary>
public static partial class SteamInputManager
{
    /// <summary>Registers a touch area: id, place, size, value and option.</summary>
    public delegate TouchComponent? AddTouchDelegate(Graphics g, int id, int x, int y, int width, int height, int value, TouchOption option);

    internal static int steamThanksState_ = -1;

    // Offered, but not used by this game.

    private static bool IsDesktop => (Platforms)Config.Platform == Platforms.x86;
}
