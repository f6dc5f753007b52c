using System.Diagnostics;
using System.Numerics;
using lumet.host;

namespace form;

// The realm updates 20 times a second, but the map follows the hand as often as the display can show it: between two updates the last picture is drawn
// once more, with the ground where it is by then.
public partial class GameForm
{
    /// <summary>So much more than the view is painted on all sides while it moves, in dots of the map. It can't move further until the next update.</summary>
    private const int BeyondMoving = 64;

    /// <summary>Where the pointer was when it brought the map to its present place, in dots of the screen. Null while it moves nothing.</summary>
    private Vector2? held_;
    /// <summary>Where the pointer was last. One that has let go waits for the next update.</summary>
    private Vector2 hand_;
    /// <summary>How far the last update has moved the view by itself: by keys, after a drag, or on a trip.</summary>
    private Vector2 step_;
    private long updateTime_;
    /// <summary>Of the last picture.</summary>
    private int drawnBeyond_;

    private int beyond_;

    /// <summary>How much more than the view is painted on each side, in dots of the map. Nothing moves it behind another screen.</summary>
    public int Beyond => beyond_ > 0 && Active() ? beyond_ : 0;

    /// <summary>The map has come to where the pointer was.</summary>
    private void BringTo(float x, float y)
    {
        if (held_ == null) hand_ = new Vector2(x, y);
        held_ = new Vector2(x, y);
    }

    /// <summary>Before what's to be seen is listed.</summary>
    private void BeginMotion(int oldX, int oldY)
    {
        step_ = new Vector2(camX_ - oldX, camY_ - oldY);
        // Who is taken elsewhere doesn't see the way.
        if (Math.Abs(step_.X) > GetGameWidth() / 2 || Math.Abs(step_.Y) > GetGameHeight() / 2) step_ = default;
        updateTime_ = Stopwatch.GetTimestamp();
        beyond_ = GetId() == AppData.FORMID_GAME && (held_ != null || step_ != default) ? BeyondMoving : 0;
    }

    private Func<Vector2>? getAside_;

    /// <summary>By how many pixels of the window the ground lies aside by now.</summary>
    private Vector2 GetAside()
    {
        float dot = ScreenArea.Current.Scale;
        // It comes from where it was before the last update, and arrives when the next one begins.
        Vector2 aside = step_ * Math.Max(0, 1 - (float)Stopwatch.GetElapsedTime(updateTime_).TotalMilliseconds / FrameMs);
        if (held_ is { } held)
        {
            if (Platform.Host.Input.Dragging is { } place) hand_ = new Vector2(place.X, place.Y) / dot;
            aside = (hand_ - held) * 100 / scale_;
            // The view ends with the map.
            (int x, int y) = ((int)MathF.Round(camX_ - aside.X), (int)MathF.Round(camY_ - aside.Y));
            (int nearX, int nearY) = KeepOnMap(x, y);
            if (x != nearX) aside.X = camX_ - nearX;
            if (y != nearY) aside.Y = camY_ - nearY;
        }
        var most = new Vector2(drawnBeyond_);
        aside = Vector2.Clamp(aside, -most, most) * scale_ / 100 * dot;
        return new Vector2(MathF.Round(aside.X), MathF.Round(aside.Y));
    }
}
