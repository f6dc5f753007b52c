/*
 * Compares calendars by instant, whatever their zones, and gives access to the zone.
 */
namespace java.util;

// Offered, but not used by this game.
public partial class JCalendar
{
    /// <summary>
    /// The getter returns a clone, the setter keeps the given object.
    /// </summary>
    public JTimeZone GetTimeZone() => timezone_.Clone();
    public void SetTimeZone(JTimeZone value) => timezone_ = value;

    public bool After(object? when) => when is JCalendar other && other.GetTimeInMillis() < GetTimeInMillis();
    public bool Before(object? when) => when is JCalendar other && GetTimeInMillis() < other.GetTimeInMillis();
}
