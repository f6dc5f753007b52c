namespace ecs;

/// <summary>The colour of the world at each time of day.</summary>
public sealed class LightingSystem(World world) : BaseSystem(world), IInitSystem, IDrawSystem
{
    /// <summary>Of game time, for one change of colour.</summary>
    public const int DURATION = 3600;
    public const int TIME_ZONE_COLOR_MAP = 0;
    public const int TIME_ZONE_COLOR_BG = 1;
    public const int TIME_ZONE_COLOR_END = 2;

    private const int Dawn = 0, Day = 1, Evening = 2, Night = 3;

    public static readonly int[][][] TIME_ZONE_COLORS =
    [
        [[255, 240, 230], [255, 255, 255], [245, 220, 180], [45, 75, 120]],
        [[140, 235, 255], [140, 220, 255], [240, 170, 110], [45, 45, 85]],
    ];

    [NotSerialized] private static readonly int[] colors_ = new int[TIME_ZONE_COLOR_END];

    public void Init(World world)
    {
    }

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g) => apdat_.frmGame.timeZoneColors_ = GetTimeZoneColors(TIME_ZONE_COLOR_MAP);

    /// <summary>The same array at each call, renewed for one type.</summary>
    public static int[] GetTimeZoneColors(int type)
    {
        switch (apdat_.GetTimeZone())
        {
            case 0: Ease(type, Night, Dawn, 6); break;
            case 1: Ease(type, Dawn, Day, 7); break;
            case 2: Ease(type, Day, Day, 0); break;
            case 3: Ease(type, Day, Evening, 16); break;
            case 4: Ease(type, Evening, Night, 19); break;
            case 5: Ease(type, Night, Night, 0); break;
        }
        return colors_;
    }

    private static void Ease(int type, int from, int to, int startHour)
    {
        int passed = apdat_.save.ints![AppData.SAVEI_TIME] - startHour * 3600;
        colors_[type] = Graphics.GetColorOfRGB(Channel(0), Channel(1), Channel(2));

        int Channel(int i) => Graph.Easing(TIME_ZONE_COLORS[type][from][i], TIME_ZONE_COLORS[type][to][i], DURATION, passed, 0);
    }

    public static int[] GetTimeZoneMapColors(int timeZone) =>
        TIME_ZONE_COLORS[TIME_ZONE_COLOR_MAP][timeZone switch { 0 => Dawn, 3 => Evening, 4 or 5 => Night, _ => Day }];

    public static int GetTimeZoneMapColor(int timeZone)
    {
        int[] rgb = GetTimeZoneMapColors(timeZone);
        return Graphics.GetColorOfRGB(rgb[0], rgb[1], rgb[2]);
    }
}
