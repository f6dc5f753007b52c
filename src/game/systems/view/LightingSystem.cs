/*
 * Blends the colour of the world from one part of the day to the next. On each draw the current
 * time zone picks two rows of the colour table, Ease mixes them by the saved clock, and the packed
 * result goes into one shared array that the game's form then refers to. The methods that take a
 * time zone skip the clock and give that zone's plain map colour.
 */
namespace ecs;

/// <summary>The colour of the world at each time of day.</summary>
public sealed class LightingSystem(World world) : BaseSystem(world), IInitSystem, IDrawSystem
{
    /// <summary>How long one change of colour takes, in seconds of the game's clock.</summary>
    public const int DURATION = 3600;
    public const int TIME_ZONE_COLOR_MAP = 0;
    public const int TIME_ZONE_COLOR_BG = 1;
    public const int TIME_ZONE_COLOR_END = 2;

    private const int Dawn = 0, Day = 1, Evening = 2, Night = 3;

    /// <summary>
    /// Indexed by type, then by Dawn to Night, then by red, green and blue.
    /// </summary>
    public static readonly int[][][] TIME_ZONE_COLORS =
    [
        [[255, 240, 230], [255, 255, 255], [245, 220, 180], [45, 75, 120]],
        [[140, 235, 255], [140, 220, 255], [240, 170, 110], [45, 45, 85]],
    ];

    [NotSerialized] private static readonly int[] colors_ = new int[TIME_ZONE_COLOR_END];

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g) => apdat_.frmGame.timeZoneColors_ = GetTimeZoneColors(TIME_ZONE_COLOR_MAP);

    /// <summary>Always returns the same array, in which only the colour of this type is renewed.</summary>
    public static int[] GetTimeZoneColors(int type)
    {
        switch (apdat_.GetTimeZone())
        {
            case AppData.TIME_ZONE_EARLY_MORNING: Ease(type, Night, Dawn, AppData.HOUR_EARLY_MORNING); break;
            case AppData.TIME_ZONE_MORNING: Ease(type, Dawn, Day, AppData.HOUR_MORNING); break;
            // Both ends are the same colour, so the start hour doesn't matter.
            case AppData.TIME_ZONE_DAYTIME: Ease(type, Day, Day, 0); break;
            case AppData.TIME_ZONE_EVENING: Ease(type, Day, Evening, AppData.HOUR_EVENING); break;
            case AppData.TIME_ZONE_NIGHT: Ease(type, Evening, Night, AppData.HOUR_NIGHT); break;
            case AppData.TIME_ZONE_MIDNIGHT: Ease(type, Night, Night, 0); break;
        }
        return colors_;
    }

    private static void Ease(int type, int from, int to, int startHour)
    {
        // With a start hour of 17 and a clock of 63000, 1800 seconds have passed, which is half of
        // DURATION.
        int passed = apdat_.save.ints![AppData.SAVEI_TIME] - startHour * 3600;
        colors_[type] = Graphics.GetColorOfRGB(Channel(0), Channel(1), Channel(2));

        int Channel(int i) => Graph.Easing(TIME_ZONE_COLORS[type][from][i], TIME_ZONE_COLORS[type][to][i], DURATION, passed);
    }

    /// <summary>
    /// Hands out the table's own row, so a caller that wrote to it would change the colour for
    /// everybody.
    /// </summary>
    public static int[] GetTimeZoneMapColors(int timeZone) => TIME_ZONE_COLORS[TIME_ZONE_COLOR_MAP][timeZone switch
    {
        AppData.TIME_ZONE_EARLY_MORNING => Dawn,
        AppData.TIME_ZONE_EVENING => Evening,
        AppData.TIME_ZONE_NIGHT or AppData.TIME_ZONE_MIDNIGHT => Night,
        _ => Day,
    }];

    public static int GetTimeZoneMapColor(int timeZone)
    {
        int[] rgb = GetTimeZoneMapColors(timeZone);
        return Graphics.GetColorOfRGB(rgb[0], rgb[1], rgb[2]);
    }
}
