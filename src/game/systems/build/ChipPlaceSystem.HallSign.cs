namespace ecs;

// Signposts lead guests to a town: while its hall is out of sight, a sign at the edge of the view tells where it lies.
public sealed partial class ChipPlaceSystem
{
    /// <summary>
    /// The sign's radius, and how many dots its middle keeps from the sides, the top and the bottom of the view. The bars at the top and the bottom need more
    /// room.
    /// </summary>
    private const int SignRadius = 15, SignSide = 24, SignTop = 90, SignBottom = 110;

    private static readonly int signLight_ = Graphics.GetColorOfRGB(255, 214, 84), signDark_ = Graphics.GetColorOfRGB(74, 44, 20),
        signGround_ = Graphics.GetColorOfRGB(255, 250, 235);

    private Entity? FindNearestHall() => world_.GetSystem<TownSystem>().townsCache.Select(town => town.town.townhall).Where(hall => hall.IsAlive())
        .MinBy(hall => Math.Abs(hall.cell.xi - endLocation_.x) + Math.Abs(hall.cell.yi - endLocation_.y));

    private void PointToHall(Graphics g)
    {
        if (FindNearestHall() is not { } hall) return;
        GameForm screen = apdat_.frmGame;
        Pos pos = AppData.ToScreenPos(hall, offsetsByCamera: true);
        if (PlaceSign(pos.x * screen.scale_ / 100, pos.y * screen.scale_ / 100, view_.GetGameWidth(), view_.GetGameHeight()) is not { } sign) return;
        float beat = frame_ / 10 % 2;
        (float x, float y) = (sign.X + beat * sign.ToX, sign.Y + beat * sign.ToY);
        foreach ((int edge, int color) in (ReadOnlySpan<(int, int)>)[(1, signDark_), (0, signLight_)])
        {
            float tip = SignRadius + 8 + 2 * edge, foot = SignRadius - 4, half = 8 + 2 * edge;
            g.FillTriangle(x + tip * sign.ToX, y + tip * sign.ToY, x + foot * sign.ToX - half * sign.ToY, y + foot * sign.ToY + half * sign.ToX,
                x + foot * sign.ToX + half * sign.ToY, y + foot * sign.ToY - half * sign.ToX, color);
        }
        for (int ring = 0; ring < 3; ring++)
        {
            int r = SignRadius - ring;
            g.FillArc(x - r, y - r, 2 * r, 2 * r, 0, 360, ring == 0 ? signDark_ : ring == 1 ? signLight_ : signGround_);
        }
        SubForm.DrawScaledChipModel(g, hall.mapChip.data, (int)x, (int)y + 17 - map_.stepZ, 25);
    }

    /// <summary>Where a line from the middle of the view to a place crosses the view's edge, and in which direction. Null when the place can be seen.</summary>
    internal static (float X, float Y, float ToX, float ToY)? PlaceSign(float x, float y, int width, int height)
    {
        if (x >= 0 && x < width && y >= SignTop / 2 && y < height - SignBottom / 2) return null;
        float middleX = width / 2f, middleY = (SignTop + height - SignBottom) / 2f, dx = x - middleX, dy = y - middleY;
        float share = Math.Min((middleX - SignSide) / Math.Max(Math.Abs(dx), 1), (middleY - SignTop) / Math.Max(Math.Abs(dy), 1)),
            length = MathF.Sqrt(dx * dx + dy * dy);
        return (middleX + share * dx, middleY + share * dy, dx / length, dy / length);
    }
}
