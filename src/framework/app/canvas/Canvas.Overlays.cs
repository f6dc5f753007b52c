/*
 * Keeps the ripples of recent touches and draws them, and draws the current toast message.
 * AddTouchEffect puts ripples into touchEffects_; DrawTouchEffect ages them as it draws, so their
 * speed depends on how often it is called.
 */
using lumet.tarn.native;
using R.Library;

namespace lumet.tarn.ui;

/// <summary>What lies over every screen: ripples where the player touched it, and the cursor of gamepads.</summary>
public partial class Canvas
{
    private const int CursorFrames = 192, CursorBeat = 168, ToastSize = 8;

    private struct TouchEffect(int x, int y)
    {
        public readonly int X = x, Y = y;
        public int Frame;
    }

    private readonly List<TouchEffect> touchEffects_ = [];

    public void AddTouchEffect(float x, float y)
    {
        if (Config.TOUCH_EFFECT_FPS > 0) touchEffects_.Add(new TouchEffect((int)x, (int)y));
    }

    public void DrawTouchEffect(Graphics g)
    {
        // With 30 frames a second this is 15: a ripple is drawn with Frame 1 to 14 and removed at
        // 15.
        int frames = Config.TOUCH_EFFECT_FPS / 2;
        // Backwards, so that RemoveAt shifts only ripples that have had their turn.
        for (int i = touchEffects_.Count - 1; i >= 0; i--)
        {
            TouchEffect effect = touchEffects_[i];
            if (++effect.Frame >= frames)
            {
                touchEffects_.RemoveAt(i);
                continue;
            }
            // TouchEffect is a struct and effect a copy; without writing it back the ripple would
            // never age.
            touchEffects_[i] = effect;
            Duzarezu.DrawTouchEffect(g, effect.X, effect.Y, effect.Frame, frames);
        }
    }

    /// <summary>Draws the message of <see cref="LumetPlugin.ShowToast"/>, a little above the lower edge.</summary>
    public void DrawToast(Graphics g)
    {
        if (LumetPlugin.Toast is not { Length: > 0 } text) return;
        // A scale of 250 gives size 20 and height 60, so the bar begins 120 above the lower edge
        // and ends 60 above it.
        int size = (int)(IApplication.GetCurrentApp()!.GetScaleRatio(false) * ToastSize / 100), height = 3 * size, y = GetHeight() - 2 * height;
        g.FillRect(0, y, GetWidth(), height, HalfBlack);
        g.PushFont(size);
        TextLayout.Draw(g, text, size, y, GetWidth() - 2 * size, height, Graphics.WHITE, 2, anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
    }
}
