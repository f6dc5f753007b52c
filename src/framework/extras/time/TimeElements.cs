/*
 * Splits a duration into parts and keeps them normalized. Each setter adds all parts up to
 * milliseconds and splits the sum again: 1 hour with Minute set to 90 is 9000000 ms, which gives 2
 * hours and 30 minutes.
 */
namespace lumet.tarn.util;

/// <summary>A duration in days, hours, minutes, seconds and milliseconds. A part that is set beyond its range carries into the next larger one.</summary>
public struct TimeElements
{
    /// <summary>
    /// These are long so that the sums are too: 25 days are 2160000000 ms, more than an int holds.
    /// </summary>
    private const long SECOND = 1000, MINUTE = 60 * SECOND, HOUR = 60 * MINUTE, Day = 24 * HOUR;

    private short days_;
    private sbyte hour_, minute_, second_;
    private short milisecond_;

    public TimeElements(long ms) => Set(ms);

    public int Days { readonly get => days_; set => Set(value, hour_, minute_, second_, milisecond_); }
    public int Hour { readonly get => hour_; set => Set(days_, value, minute_, second_, milisecond_); }
    public int Minute { readonly get => minute_; set => Set(days_, hour_, value, second_, milisecond_); }
    public int Second { readonly get => second_; set => Set(days_, hour_, minute_, value, milisecond_); }
    public int Milisecond { readonly get => milisecond_; set => Set(days_, hour_, minute_, second_, value); }

    public void Set(int days, int hour, int minute, int second, int milisecond) =>
        Set(days * Day + hour * HOUR + minute * MINUTE + second * SECOND + milisecond);

    /// <summary>
    /// Division cuts towards zero, so a negative duration has negative parts: -1500 gives -1 second
    /// and -500 milliseconds, and GetTime adds them up to -1500 again.
    /// </summary>
    public void Set(long ms)
    {
        days_ = (short)(ms / Day);
        hour_ = (sbyte)(ms / HOUR % 24);
        minute_ = (sbyte)(ms / MINUTE % 60);
        second_ = (sbyte)(ms / SECOND % 60);
        milisecond_ = (short)(ms % SECOND);
    }

    public readonly long GetTime() => days_ * Day + hour_ * HOUR + minute_ * MINUTE + second_ * SECOND + milisecond_;
}
