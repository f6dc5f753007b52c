/*
 * Reads a friend's id, as stored text or parsed to a number, and the name off the component.
 */
using System.Globalization;

namespace ecs;

public static class OwnerPlayerComponentExt
{
    /// <summary>
    /// Throws when the id is null or no whole number.
    /// </summary>
    public static int GetFrindIdInt(this OwnerPlayerComponent owner) =>
        int.Parse(owner.friendId!, NumberStyles.Integer, CultureInfo.InvariantCulture);

    // Offered, but not used by this game.

    public static string? GetName(this OwnerPlayerComponent owner) => owner.name;

    public static string? GetFrindId(this OwnerPlayerComponent owner) => owner.friendId;
}
