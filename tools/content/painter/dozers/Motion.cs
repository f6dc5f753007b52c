namespace painter.dozers;

/// <summary>How the drawings of a sheet follow one another, 20 frames a second.</summary>
static class Motion
{
    /// <summary>Standing and walking are one animation: a sleepy waddle on the spot. In a fight the game plays it twice as fast.</summary>
    public static readonly int[] Walk = [0, 0, 0, 0, 1, 1, 1, 1, 0, 0, 0, 0, 2, 2, 2, 2];

    /// <summary>The attack: a yawn, then a lurch to the front; the blow falls on frame 11. Slide: pixels along x in the direction that it looks to, half as
    /// many along y.</summary>
    public static readonly (int Pose, int Slide)[] Attack =
        [(0, 0), (0, 0), (3, 0), (3, -1), (3, -2), (3, -3), (3, -3), (3, -3), (3, -3), (3, -2), (4, 4), (4, 8), (4, 8), (4, 7), (4, 6), (0, 4), (0, 2), (0, 1),
            (0, 0)];
}
