using System.Numerics;
using lumet.host;

namespace form;

// The realm updates 20 times a second, but the map moves as often as the display can show it: between two updates the last picture is drawn once more, with
// the ground where it is by then. While the player drags it, it follows the pointer at once. Whatever else moves or zooms the view has brought it to its new
// place in one update; the ground is seen on its way there until the next one.
public partial class GameForm
{
    /// <summary>A notch of the wheel changes the zoom by a large step, so the change is shown over so many updates.</summary>
    private const int WheelUpdates = 3;
    /// <summary>
    /// While the map is dragged, so many dots of the screen are painted beyond the view on all sides, as the pointer may turn back or get faster.
    /// </summary>
    private const int HandRoom = 16;
    /// <summary>Until the next update the pointer may move so many times as far as it has since the last one: the map is painted that far.</summary>
    private const float HandAhead = 1.5f;

    /// <summary>What is seen: the place in the middle of the window, and its zoom, 1 where a dot of the map is one of the screen.</summary>
    private readonly record struct Sight(Vector2 Middle, float Zoom);

    /// <summary>The view's present movement: what is seen at its beginning and at its end.</summary>
    private Sight from_, to_;
    /// <summary>How many updates this movement takes, including the present one.</summary>
    private int wayLength_ = 1;
    private bool isWheelTurned_;

    /// <summary>Where the pointer was when it brought the map to its present place, in dots of the screen. Null while it moves nothing.</summary>
    private Vector2? held_;
    /// <summary>
    /// Where the pointer was in the last picture, and at the last update. When the map is let go, the first stays as it is until the next update.
    /// </summary>
    private Vector2 hand_, handBefore_;
    /// <summary>For how many updates the pointer has held the map.</summary>
    private int hold_;

    private (int X, int Y, int Width, int Height)? painted_;
    // What was seen in the last picture
    private Sight seen_;
    protected (int X, int Y, int Width, int Height) drawn_;
    private bool wasMoving_;

    /// <summary>
    /// What is painted of the map, in its dots from the view's corner: the view, and while that moves all that may be seen before the next update.
    /// </summary>
    public (int X, int Y, int Width, int Height) Painted => IsMoving ? painted_!.Value : (0, 0, GetGameWidth(), GetGameHeight());

    /// <summary>Whether the map can be seen: no menu lies over it, or only <see cref="CameraMove"/>, which shows a place of the map.</summary>
    private bool IsSeen => shouldDraw_ || Active();

    private bool IsMoving => painted_ != null && IsSeen;

    /// <summary>
    /// In dots of the screen. What the map shows at this point stays there when the bar at the foot makes room for a menu, or the window gets another size.
    /// </summary>
    private Vector2 WindowMiddle => new Vector2(ViewSize.Width, ViewSize.Height) / 2;

    /// <summary>Called when a drag has moved the map. The pointer was at this point of the screen then.</summary>
    private void BringTo(float x, float y)
    {
        hand_ = new Vector2(x, y);
        held_ = hand_;
    }

    /// <summary>Called when the view has come to its place for this update, and before what's to be seen is listed.</summary>
    protected internal void BeginMotion()
    {
        Vector2 size = new(GetGameWidth(), GetGameHeight()), corner = new(camX_, camY_), middle = WindowMiddle * 100 / scale_;
        // After a drag the movement begins where the last picture has shown the map.
        Sight last = hold_ > 0 ? seen_ : FindSight(passed: 1);
        hold_ = held_ == null ? 0 : hold_ + 1;
        to_ = new Sight(corner + middle, scale_ / 100f);
        var way = Vector2.Abs(to_.Middle - last.Middle);
        // If the view goes further than half its size at once, the movement isn't shown.
        Vector2 farthest = size / 2 * Math.Max(to_.Zoom / last.Zoom, 1);
        from_ = last.Zoom == 0 || way.X > farthest.X || way.Y > farthest.Y ? to_ : last;
        wayLength_ = isWheelTurned_ ? WheelUpdates : Math.Max(wayLength_ - 1, 1);
        isWheelTurned_ = false;
        painted_ = null;
        if (held_ == null && from_ == to_) return;

        // What must be painted: what the view shows at both ends of its movement, and all between them
        float growth = to_.Zoom / from_.Zoom;
        Vector2 start = from_.Middle - middle * growth - corner, least = Vector2.Min(start, default), most = Vector2.Max(start + size * growth, size);
        if (held_ != null)
        {
            Vector2 hand = FindSight(passed: 1).Middle - to_.Middle, ahead = hand + (handBefore_ - hand_) * HandAhead / to_.Zoom,
                room = new(HandRoom / to_.Zoom);
            // The view itself is always painted, too: a menu that opens now has this picture behind it.
            least = Vector2.Min(Vector2.Min(hand, ahead) - room, default);
            most = Vector2.Max(Vector2.Max(hand, ahead) + room, default) + size;
            handBefore_ = hand_;
        }
        (int left, int width) = Fit(least.X, most.X, (int)size.X, offscreen_?.Width ?? 0);
        (int top, int height) = Fit(least.Y, most.Y, (int)size.Y, offscreen_?.Height ?? 0);
        painted_ = (left, top, width, height);

        // Where the layer is too small for the whole movement, its beginning isn't painted.
        static (int From, int Length) Fit(float from, float to, int view, int room)
        {
            int start = Math.Max((int)MathF.Floor(from), view - Math.Max(room, view));
            return (start, Math.Min((int)MathF.Ceiling(to) - start, Math.Max(room, view)));
        }
    }

    /// <summary>What is seen when so much of the time until the next update has passed.</summary>
    private Sight FindSight(float passed)
    {
        if (held_ is { } held)
        {
            if (Platform.Host.Input.Dragging is { } place) hand_ = new Vector2(place.X, place.Y) / ScreenArea.Current.Scale;
            Vector2 way = (held - hand_) / to_.Zoom;
            // The view never reaches beyond the edge of the map.
            (int x, int y) = ((int)MathF.Round(camX_ + way.X), (int)MathF.Round(camY_ + way.Y));
            (int nearX, int nearY) = KeepOnMap(x, y);
            if (x != nearX) way.X = nearX - camX_;
            if (y != nearY) way.Y = nearY - camY_;
            // In the first update of a drag the pointer has moved on already: the map catches up with it until the next one.
            return to_ with { Middle = hold_ > 1 ? to_.Middle + way : Vector2.Lerp(from_.Middle, to_.Middle + way, passed) };
        }
        float part = passed / wayLength_;
        if (part == 1 || from_ == to_) return to_;
        float growth = to_.Zoom / from_.Zoom, grown = MathF.Pow(growth, part);
        // While the zoom changes, the same spot of the map stays below the mouse.
        return new Sight(Vector2.Lerp(from_.Middle, to_.Middle, growth == 1 ? part : (1 - 1 / grown) / (1 - 1 / growth)), from_.Zoom * grown);
    }

    /// <summary>Where the middle of the view was in the last picture of a map that moves.</summary>
    internal float SeenX => seen_.Middle.X;

    private Func<float, GroundShift>? findShift_;

    private GroundShift FindShift(float passed)
    {
        Sight seen = FindSight(passed);
        Vector2 view = WindowMiddle, least = new Vector2(camX_ + drawn_.X, camY_ + drawn_.Y) + view / seen.Zoom;
        // The ground isn't shown further than it's painted, which is in whole dots.
        Vector2 shown = seen.Zoom == to_.Zoom ? new(GetGameWidth(), GetGameHeight()) : new Vector2(VIEW_W, VIEW_H) / seen.Zoom,
            room = new Vector2(drawn_.Width, drawn_.Height) - shown;
        var middle = Vector2.Max(Vector2.Min(seen.Middle, least + room), least);
        seen_ = seen with { Middle = middle };
        float dot = ScreenArea.Current.Scale, growth = seen.Zoom / to_.Zoom;
        Vector2 aside = (to_.Middle - middle) * seen.Zoom * dot;
        return growth == 1 ? new GroundShift(1, new Vector2(MathF.Round(aside.X), MathF.Round(aside.Y)))
            : new GroundShift(growth, view * dot * (1 - growth) + aside);
    }
}
