using System.Numerics;
using lumet.host;

namespace form;

// The realm updates 20 times a second, but the map moves as often as the display can show it: between two updates the last picture is drawn once more, with the
// ground moved on. While the player drags the map, the ground follows the pointer without delay. Any other movement or zoom sets the view's new place in one
// update, and the ground is then seen gliding to that place.
public partial class GameForm
{
    /// <summary>A notch of the wheel changes the zoom by a large step, so the change is shown over so many updates.</summary>
    private const int WheelUpdates = 3;
    /// <summary>
    /// While the map is dragged, so many dots of the screen are painted beyond the view on all sides, as the pointer may turn back or get faster.
    /// </summary>
    private const int HandRoom = 16;
    /// <summary>
    /// How far beyond the view the map is painted in the direction of a drag, as a multiple of how far the pointer has moved in an update.
    /// </summary>
    private const float HandAhead = 1.5f;

    /// <summary>What is seen: the place in the middle of the window, and its zoom, 1 where a dot of the map is one of the screen.</summary>
    private readonly record struct Sight(Vector2 Middle, float Zoom);

    /// <summary>The view's present movement: what is seen at its beginning and at its end.</summary>
    private Sight from_, to_;
    /// <summary>How many updates the view's movement still takes, including the present update.</summary>
    private int wayLength_ = 1;
    private bool isWheelTurned_;

    /// <summary>Where the pointer was when it brought the map to its present place, in dots of the screen. Null while it moves nothing.</summary>
    private Vector2? held_;
    /// <summary>While the player drags the map: where the pointer was when the last picture was drawn, and where it was at the last update.</summary>
    private Vector2 hand_, handBefore_;
    /// <summary>For how many updates the pointer has held the map.</summary>
    private int hold_;

    private (int X, int Y, int Width, int Height)? painted_;
    // What was seen in the last picture
    private Sight seen_;
    protected (int X, int Y, int Width, int Height) drawn_;
    private bool wasMoving_;

    /// <summary>
    /// The part of the map that is painted, in dots of the map from the view's corner. A view at rest needs only what it shows, a moving
    /// view all that may be seen before the next update.
    /// </summary>
    public (int X, int Y, int Width, int Height) Painted => IsMoving ? painted_!.Value : (0, 0, GetGameWidth(), GetGameHeight());

    /// <summary>Whether the map can be seen: no menu lies over it, or only <see cref="CameraMove"/>, which shows a place of the map.</summary>
    private bool IsSeen => shouldDraw_ || Active();

    private bool IsMoving => painted_ != null && IsSeen;

    /// <summary>
    /// The middle of the window, in dots of the screen. What the map shows at this point stays there when a menu opens and the bar at the foot goes, and when
    /// the window gets another size.
    /// </summary>
    private Vector2 WindowMiddle => new Vector2(ViewSize.Width, ViewSize.Height) / 2;

    /// <summary>Notes where on the screen the pointer was when a drag moved the map.</summary>
    private void BringTo(float x, float y)
    {
        hand_ = new Vector2(x, y);
        held_ = hand_;
    }

    /// <summary>Called in each update once the view has its new place, and before the system lists what is to be drawn.</summary>
    protected internal void BeginMotion()
    {
        Vector2 size = new(GetGameWidth(), GetGameHeight()), corner = new(camX_, camY_), middle = WindowMiddle * 100 / scale_;
        // After a drag the movement begins where the last picture has shown the map.
        Sight last = hold_ > 0 ? seen_ : FindSight(passed: 1);
        hold_ = held_ == null ? 0 : hold_ + 1;
        to_ = new Sight(corner + middle, scale_ / 100f);
        var way = Vector2.Abs(to_.Middle - last.Middle);
        // If one update moves the view by more than half its size, the map doesn't glide: it's shown at the new place at once.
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
            // The place where the view stands is always painted, too, even if a drag leads away from it: a menu that opens now has that place behind it.
            least = Vector2.Min(Vector2.Min(hand, ahead) - room, default);
            most = Vector2.Max(Vector2.Max(hand, ahead) + room, default) + size;
            handBefore_ = hand_;
        }
        (int left, int width) = Fit(least.X, most.X, (int)size.X, offscreen_?.Width ?? 0);
        (int top, int height) = Fit(least.Y, most.Y, (int)size.Y, offscreen_?.Height ?? 0);
        painted_ = (left, top, width, height);

        // If the layer is too small for all the ground that the movement shows, what is seen only at the beginning isn't painted.
        static (int From, int Length) Fit(float from, float to, int view, int room)
        {
            int start = Math.Max((int)MathF.Floor(from), view - Math.Max(room, view));
            return (start, Math.Min((int)MathF.Ceiling(to) - start, Math.Max(room, view)));
        }
    }

    /// <summary>What the view shows between two updates, when the given part of the time from one to the other has passed: 0 to 1.</summary>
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
            // When a drag begins, the pointer has already moved a little. The map catches up with the pointer until the next update.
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
        // The view doesn't go beyond the part of the map that is painted, which has a whole number of dots.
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
