/*
 * Wraps a UTC DateTime and converts it to and from milliseconds since 1970.
 */
using System.Runtime.CompilerServices;

namespace java.util;

/// <summary>An instant, counted in milliseconds since 1970 UTC.</summary>
public class JDate
{
    public static readonly DateTime UNIX_TIME = DateTime.UnixEpoch;

    private DateTime date_;

    public JDate() => date_ = DateTime.UtcNow;
    public JDate(long date) => SetTime(date);
    public JDate(DateTime date) => SetTime(date);

    /// <summary>
    /// Fractions of a millisecond are cut off here, though date_ keeps them.
    /// </summary>
    public long GetTime() => (date_ - UNIX_TIME).Ticks / TimeSpan.TicksPerMillisecond;
    public void SetTime(long time) => date_ = UNIX_TIME + TimeSpan.FromMilliseconds(time, 0);
    /// <summary>
    /// A DateTime of unspecified kind is taken as the computer's local time.
    /// </summary>
    public void SetTime(DateTime time) => date_ = time.ToUniversalTime();
    public DateTime GetDateTime() => date_;
    public JDate Clone() => new(date_);

    /// <summary>
    /// Compares whole milliseconds, so finer differences don't count.
    /// </summary>
    public override bool Equals(object? obj) => obj is JDate other && GetTime() == other.GetTime();
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
