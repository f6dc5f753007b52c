using java.native;

namespace java.util;

/// <summary>A time zone with one offset for the whole year.</summary>
public class JTimeZone
{
    private readonly string id_;
    private readonly long utcOffset_;
    private TimeZoneInfo? timezone_;

    public JTimeZone(string id)
    {
        id_ = id;
        utcOffset_ = JavaPlugin.GetUtcOffset(id);
    }

    public static JTimeZone GetDefault() => new(JavaPlugin.GetDefaultTimeZone());

    /// <summary>Null without a usable name. An unknown zone has no offset.</summary>
    public static JTimeZone? GetTimeZone(string? ID) => string.IsNullOrEmpty(ID) ? null : new JTimeZone(ID);

    public string GetID() => id_;
    /// <summary>Milliseconds.</summary>
    public long UtcOffset => utcOffset_;
    public override string ToString() => id_;

    // Offered, but not used by this game.

    public JTimeZone Clone() => new(id_);

    /// <summary>Made only when somebody asks for it: calendars don't need it, and making it takes long.</summary>
    public TimeZoneInfo GetTimeZoneInfo() => timezone_ ??= TimeZoneInfo.CreateCustomTimeZone(id_, TimeSpan.FromMilliseconds(utcOffset_), id_, id_);
}
