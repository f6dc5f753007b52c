using lumet.tarn.form;

namespace surface;

// The first tap on a line of a list marks it, the second one chooses it.
public sealed partial class GameView
{
    private const long NONE = -1;
    private const int ButtonRoom = 8, FrameWidth = 2, LowestEdged = 12, LowLine = 12;

    private static readonly int frame_ = Graphics.GetColorOfRGB(255, 222, 90), frameEdge_ = Graphics.GetColorOfRGB(76, 40, 24);

    private readonly List<Mark> marks_ = [];
    private long markComponentKey_ = NONE;
    private int markComponentFrame_;
    private long choiceKey_ = NONE;
    /// <summary>The line of a list that was touched last, by the key of its touch area.</summary>
    private long pressedKey_ = NONE;
    /// <summary>The middle of the upper edge of the focus frame that was drawn last, in dots of the view.</summary>
    private (int X, int Y) marked_;

    private readonly record struct Mark(int X, int Y, int W, int H, float Scale);

    public static void ClearMarker()
    {
        if (instance_ == null) return;
        instance_.markComponentKey_ = NONE;
        instance_.markComponentFrame_ = 0;
    }

    public static bool CheckMarker(int id, int value) => CheckMarker(TouchComponent.GetKey(id, value));
    public static bool CheckMarker(long key) => instance_?.markComponentKey_ == key;

    public override void OnKeyDown(int key) => ClearMarker();
    public override void RotateClear() => ClearMarker();

    /// <summary>
    /// Marks what the player has chosen with keys. If a chosen line of a list has several buttons and none of them is selected, one focus frame surrounds
    /// them all.
    /// </summary>
    private void MarkChoice(long key, Mark mark)
    {
        if (!HasFocus && choiceKey_ == key && marks_ is [.., var last] && last.Scale == mark.Scale)
        {
            (int x, int y) = (Math.Min(last.X, mark.X), Math.Min(last.Y, mark.Y));
            mark = new Mark(x, y, Math.Max(last.X + last.W, mark.X + mark.W) - x, Math.Max(last.Y + last.H, mark.Y + mark.H) - y, mark.Scale);
            marks_.RemoveAt(marks_.Count - 1);
        }
        choiceKey_ = key;
        marks_.Add(mark);
    }

    /// <summary>Draws the focus frames, which glow and grow, above everything else.</summary>
    private void DrawMarks(Graphics g)
    {
        // In the framework's own screens a selected button changes its colour instead of having a frame. A padlock doesn't, so it gets a frame here.
        if (formMan_.GetTopForm() is LibraryFormBase form && focus_.Key >> 32 == LibraryFormBase.ID_SWITCH
            && GetComponent(LibraryFormBase.ID_SWITCH, (int)focus_.Key) is { } area)
        {
            // A padlock only fills the middle of its area.
            (int asideX, int asideY) = form is AccountDeleteForm ? (area.width / 3, area.height / 3) : (0, 0);
            marks_.Add(new Mark(area.x + asideX, area.y + asideY, area.width - 2 * asideX, area.height - 2 * asideY, GetScaleRatio()));
        }
        foreach (Mark mark in marks_)
        {
            (int x, int y, int w, int h) = GetFramed(mark);
            int phase = markComponentFrame_ / 3 % 6, alpha = phase == 5 ? 96 : 255 - 32 * phase + (phase > 0 ? 1 : 0);
            // A dark edge makes the focus frame visible on yellow ground, too.
            DrawBorder(g, x - 1, y - 1, w + 2, h + 2, 1, frameEdge_);
            if (h >= LowestEdged) DrawBorder(g, x + FrameWidth, y + FrameWidth, w - 2 * FrameWidth, h - 2 * FrameWidth, 1, frameEdge_);
            DrawFrame(g, x, y, w, h, 0);
            g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
            DrawFrame(g, x, y, w, h, phase / 2);
            g.SetRenderMode();
            // A gamepad's button is drawn at the frame's lower right corner, but never beyond the edge of the screen.
            Joystick.ShowButton(g, Joystick.Buttons.A, Math.Min(x + w, GetGameWidth() - ButtonRoom), Math.Min(y + h, GetGameHeight() - ButtonRoom));
            marked_ = (x + w / 2, y);
            markComponentFrame_ = (markComponentFrame_ + 1) % int.MaxValue;
        }
        marks_.Clear();
    }

    /// <summary>
    /// Where the focus frame of a button is drawn, in dots of the view. The frame lies outside the button, as the button's text may reach to its edge. Where
    /// there's less room, between low lines of a list and at the screen's edges, the frame covers the button's edge.
    /// </summary>
    private (int X, int Y, int W, int H) GetFramed(Mark mark)
    {
        float ratio = mark.Scale / GetScaleRatio();
        int above = mark.H * ratio < LowLine ? 1 : FrameWidth;
        int left = Math.Max((int)(mark.X * ratio) - FrameWidth, 0), right = Math.Min((int)((mark.X + mark.W) * ratio) + FrameWidth, GetGameWidth());
        int top = Math.Max((int)(mark.Y * ratio) - above, 0), bottom = Math.Min((int)((mark.Y + mark.H) * ratio) + above, FullHeight);
        return (left, top, Math.Max(right - left, 0), Math.Max(bottom - top, 0));
    }

    /// <summary>Draws only the outline: a picture inside it stays as it is.</summary>
    private static void DrawFrame(Graphics g, int x, int y, int w, int h, int grow)
    {
        DrawBorder(g, x - grow, y - grow, w + 2 * grow, h + 2 * grow, FrameWidth, frame_);
    }

    private static void DrawBorder(Graphics g, int x, int y, int w, int h, int thickness, int color)
    {
        g.FillRect(x, y, w, thickness, color);
        g.FillRect(x, y + h - thickness, w, thickness, color);
        g.FillRect(x, y + thickness, thickness, h - 2 * thickness, color);
        g.FillRect(x + w - thickness, y + thickness, thickness, h - 2 * thickness, color);
    }
}
