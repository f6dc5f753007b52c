namespace surface;

// How touch areas that overlap divide what they both cover.
public sealed partial class GameView
{
    private static long GetCollisionBits(TouchComponent area) =>
        (TOUCHPARAMS[area.id].Collides ? 1L << area.id : 0) | (uint)(area.option?.collisionBits ?? 0);

    /// <summary>Where this area overlaps another one, each gets half of the overlap, but no part of the other's picture.</summary>
    private void ShareGround(TouchComponent area)
    {
        long bits = GetCollisionBits(area);
        int priority = area.GetPriority();
        for (int i = 0; i < GetComponentLength(); i++)
        {
            TouchComponent other = GetComponent(i);
            if (other == area || ((bits >> other.id & 1) == 0 && (GetCollisionBits(other) >> area.id & 1) == 0)) continue;
            if (other.GetPriority() != priority) continue;
            int across = Math.Min(area.x + area.width, other.x + other.width) - Math.Max(area.x, other.x);
            int down = Math.Min(area.y + area.height, other.y + other.height) - Math.Max(area.y, other.y);
            if (across < 0 || down < 0) continue;
            bool isBeside = (across < down && (area.x != other.x || area.width != other.width)) || (area.y == other.y && area.height == other.height);
            if (isBeside)
            {
                (TouchComponent first, TouchComponent second) = IsFirst(area.x, other.x, area.drawn?.X, other.drawn?.X) ? (area, other) : (other, area);
                int share = GetShare(across, first.x + first.width, first.drawn is var (x, _, w, _) ? x + w : null, second.drawn?.X);
                first.width -= share;
                second.x += across - share;
                second.width -= across - share;
            }
            else
            {
                (TouchComponent first, TouchComponent second) = IsFirst(area.y, other.y, area.drawn?.Y, other.drawn?.Y) ? (area, other) : (other, area);
                int share = GetShare(down, first.y + first.height, first.drawn is var (_, y, _, h) ? y + h : null, second.drawn?.Y);
                first.height -= share;
                second.y += down - share;
                second.height -= down - share;
            }
        }
    }

    /// <summary>
    /// Whether an area begins before another one. If both begin at the same place, as at the edge of the screen, it matters which picture begins first.
    /// </summary>
    private static bool IsFirst(int start, int otherStart, int? drawn, int? otherDrawn) =>
        start != otherStart ? start < otherStart : !(drawn > otherDrawn);

    /// <summary>How much of their overlap the first of two areas leaves to the second.</summary>
    /// <param name="end">Where the first area has ended until now.</param>
    /// <param name="drawnEnd">Where the first area's picture ends.</param>
    /// <param name="nextDrawn">Where the second area's picture begins.</param>
    private static int GetShare(int overlap, int end, int? drawnEnd, int? nextDrawn) =>
        drawnEnd <= nextDrawn ? Math.Clamp(Math.Clamp(overlap / 2, end - nextDrawn.Value, end - drawnEnd.Value), 0, overlap) : overlap / 2;

    /// <summary>Buttons can also be touched a little beside their picture. A touch there doesn't count if it's on the picture of the next button.</summary>
    public override bool DoEvent(TouchComponent area) =>
        (Last.IsEmpty() || !IsOnNeighbour(area, lastTouchX, lastTouchY)) && base.DoEvent(area);

    // Areas that can't be pressed: they're only dragged, or take a mark away

    internal static bool IsOnlyDragged(int id) => id is ID_CAMERA or ID_VSCROLLBAR or ID_VSCROLLBAR2 or ID_VSCROLLBAR3 or ID_VSCROLLBAR4 or ID_SCROLL_TOP
        or ID_SCROLL_BOTTOM;

    public override bool IsGround(TouchComponent area) => IsOnlyDragged(area.id) || area.id is ID_UNMARKER or ID_VSCROLLBTN or ID_TRACKBAR or ID_OVER;

    public override int GetMeaning(TouchComponent area) => formMan_.GetTopForm() is SubForm menu && menu.HasLine(area.value) ? menu.ListMeaning : 0;

    protected override bool IsFor(TouchComponent area, int x, int y) => !IsOnNeighbour(area, x, y);

    /// <summary>Whether a point that counts as part of this area lies outside its picture, on the picture of a neighbouring area.</summary>
    internal bool IsOnNeighbour(TouchComponent area, int x, int y)
    {
        // A drag that has begun isn't ended by other buttons on its way.
        if (area.drawn is not var (left, top, width, height) || !area.Contains(x, y) || IsDrawnAt(area, x, y)
            || area.Check(TouchOption.FLAG_TOP_PRIORITY)) return false;
        for (int i = 0; i < GetComponentLength(); i++)
        {
            TouchComponent other = GetComponent(i);
            if (other == area || !other.Contains(x, y) || !IsDrawnAt(other, x, y)) continue;
            // An area whose picture also covers the middle of the button is the button's background, and no neighbour. A sign of the map is no neighbour of a
            // button with the highest priority, as the panel around that button can hide the sign.
            if (!IsDrawnAt(other, left + width / 2, top + height / 2) && !(area.Check(TouchOption.FLAG_MAX_PRIORITY) && IsAddedLater(other))) return true;
        }
        return false;
    }

    private static bool IsDrawnAt(TouchComponent area, int x, int y) =>
        area.drawn is var (left, top, width, height) && x >= left && y >= top && x < left + width && y < top + height;
}
