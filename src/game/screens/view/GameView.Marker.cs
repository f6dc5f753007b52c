using game.ui;

namespace surface;

// The first tap on a line of a list marks it, the second one chooses it.
public sealed partial class GameView
{
    private const long NONE = -1;
    private const int ButtonRoom = 8, FrameWidth = 2, LowestEdged = 16;

    private static readonly int frame_ = Graphics.GetColorOfRGB(255, 222, 90), frameEdge_ = Graphics.GetColorOfRGB(76, 40, 24);

    private readonly List<Mark> marks_ = [];
    private long markComponentKey_ = NONE;
    private int markComponentFrame_;
    private long choiceKey_ = NONE;
    /// <summary>The upper edge of the last frame, in dots of the view.</summary>
    private (int X, int Y) marked_;

    private readonly record struct Mark(int X, int Y, int W, int H, float Scale);

    public static void ClearMarker()
    {
        if (instance_ == null) return;
        instance_.markComponentKey_ = NONE;
        instance_.markComponentFrame_ = 0;
    }

    /// <summary>The frame has moved: it glows anew.</summary>
    internal void RestartMarks() => markComponentFrame_ = 0;

    /// <summary>A press with a key would have spent something: the next one does.</summary>
    internal void AskAgain()
    {
        RestartMarks();
        AppData.GetInstance().PlaySe(Sounds.SeClickLow);
        Toast.Clear();
        Toast.Add(Language.LT("Once more!"), Toast.COLOR_AQUA, marked_.X, marked_.Y);
    }

    public static bool CheckMarker(int id, int value) => CheckMarker(TouchComponent.GetKey(id, value));
    public static bool CheckMarker(long key) => instance_?.markComponentKey_ == key;

    public override void OnKeyDown(int key) => ClearMarker();
    public override void RotateClear() => ClearMarker();

    /// <summary>A line of a list may have several buttons: while the line is chosen, and none of them, one frame holds them all.</summary>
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

    /// <summary>Above everything else, as a frame that glows and grows.</summary>
    private void DrawMarks(Graphics g)
    {
        if (marks_.Count == 0) return;
        foreach (Mark mark in marks_)
        {
            g.scale_ = mark.Scale;
            // It lies around what it's for, as letters may fill that. Between low lines there's less room.
            int above = mark.H < LowestEdged ? 1 : FrameWidth;
            (int x, int y, int w, int h) = (mark.X - FrameWidth, mark.Y - above, mark.W + 2 * FrameWidth, mark.H + 2 * above);
            int phase = markComponentFrame_ / 3 % 6, alpha = phase == 5 ? 96 : 255 - 32 * phase + (phase > 0 ? 1 : 0);
            // On yellow ground, too, it can be seen.
            DrawBorder(g, x - 1, y - 1, w + 2, h + 2, 1, frameEdge_);
            if (h >= LowestEdged) DrawBorder(g, x + FrameWidth, y + FrameWidth, w - 2 * FrameWidth, h - 2 * FrameWidth, 1, frameEdge_);
            DrawFrame(g, x, y, w, h, 0);
            g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
            DrawFrame(g, x, y, w, h, phase / 2);
            g.SetRenderMode();
            ShowSelectButton(g, mark.X + mark.W, mark.Y + mark.H);
            marked_ = ((int)((mark.X + mark.W / 2) * mark.Scale / GetScaleRatio()), (int)(mark.Y * mark.Scale / GetScaleRatio()));
            markComponentFrame_ = (markComponentFrame_ + 1) % int.MaxValue;
        }
        marks_.Clear();
    }

    /// <summary>As large over a distant house as elsewhere, and in sight where the frame ends at the edge of the screen.</summary>
    private void ShowSelectButton(Graphics g, int x, int y)
    {
        float scale = g.scale_;
        g.scale_ = GetScaleRatio();
        Joystick.ShowButton(g, Joystick.Buttons.A, Math.Min(x * scale / g.scale_, GetGameWidth() - ButtonRoom),
            Math.Min(y * scale / g.scale_, GetGameHeight() - ButtonRoom));
        g.scale_ = scale;
    }

    /// <summary>A picture stays as it is inside its frame.</summary>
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
