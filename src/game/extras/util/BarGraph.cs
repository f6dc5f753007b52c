/*
 * Draws a small animated bar chart around a base line, with positive values above it and negative
 * ones below. ChangeValues sets the bars and their scale, Update moves the animation on by one
 * frame, and Draw works out each height from the value and the frame. Draw itself changes no
 * state, so the bars stand still unless Update is called.
 */
namespace ext.util;

/// <summary>A bar for each value, up or down. They grow one after another, one of them is highlighted.</summary>
public sealed class BarGraph
{
    /// <summary>
    /// Twelve bars fit the width: the last starts at 4 + 15 * 11 = 169 and ends at 181.
    /// </summary>
    public const int WIDTH = 184, HEIGHT = 47, ASCENT = 30, BAR_WIDTH = 12, BAR_SPACE = 3, BAR_STEP = BAR_WIDTH + BAR_SPACE, MAX_UPWARD_BAR_HEIGHT = 27,
        MAX_DOWNWARD_BAR_HEIGHT = 13;

    private const int LeastScale = 10, Growth = 10, HighlightGrowth = 20;

    public static readonly int BG_COLOR = Color(164, 199, 187), BG_FRAME_COLOR = Color(117, 117, 117), BASE_LINE_COLOR = Color(150, 150, 150),
        UPWARD_BAR_COLOR = Color(62, 197, 104), DOWNWARD_BAR_COLOR = Color(164, 80, 56), HIGHLIGHT_BG_COLOR = Color(209, 237, 239),
        HIGHLIGHT_UPWARD_BAR_COLOR = Color(89, 237, 156), HIGHLIGHT_DOWNWARD_BAR_COLOR = Color(231, 6, 6);

    private static readonly int[] ground_ = [BG_FRAME_COLOR, BG_COLOR];

    private readonly int x_, y_;
    private int[] values_ = [];
    private int maxValue_, highlightValueIndex_, frame_;

    public BarGraph(int[]? values = null, int x = 0, int y = 0)
    {
        (x_, y_) = (x, y);
        ChangeValues(values ?? []);
    }

    private static int Color(int r, int g, int b) => Graphics.GetColorOfRGB(r, g, b, 192);

    public void ChangeValues(int[] values)
    {
        // The array is kept, not copied. Changes made to it later are drawn, but the scale stays
        // as computed here.
        values_ = values;
        // The lower limit keeps small values from filling the graph and the divisor above 0.
        maxValue_ = Math.Max(Lib.MaxValueIn(values), LeastScale);
    }

    public void SetHighlightValueIndex(int index) => highlightValueIndex_ = index;

    /// <summary>
    /// Wraps to 0 before the sum could overflow.
    /// </summary>
    public void Update() => frame_ = (frame_ + 1) % int.MaxValue;

    public int ConvertValueToBarHeight(int value)
    {
        // Both directions share the scale but not the room. With a scale of 10, 5 gives 50 * 27 /
        // 100 = 13 pixels and -5 gives 6. The clamp keeps tiny values visible with 1 pixel.
        int max = value > 0 ? MAX_UPWARD_BAR_HEIGHT : MAX_DOWNWARD_BAR_HEIGHT;
        return value == 0 ? 0 : Math.Clamp(Math.Abs(value) * 100 / maxValue_ * max / 100, 1, max);
    }

    /// <summary>
    /// Each bar's clock runs 3 frames behind its left neighbour's, and the highlighted one a
    /// further 20: for bar 4 that's frame_ - 12, or frame_ - 32.
    /// </summary>
    private int CalculateHeightRatioOf(int index) => index == highlightValueIndex_
        ? Graph.Easing(0, 100, HighlightGrowth, frame_ - 3 * index - HighlightGrowth, 80) : Graph.Easing(0, 100, Growth, frame_ - 3 * index, 10);

    private static int GetBarColorOf(int value, bool isHighlight) =>
        value < 0 ? isHighlight ? HIGHLIGHT_DOWNWARD_BAR_COLOR : DOWNWARD_BAR_COLOR : isHighlight ? HIGHLIGHT_UPWARD_BAR_COLOR : UPWARD_BAR_COLOR;

    public void Draw(Graphics g, int x, int y)
    {
        Lib.FillBox(g, x, y, WIDTH, HEIGHT, ground_);
        // Drawn before the bars to lie behind them, 2 pixels wider than a bar on either side.
        Lib.FillBox(g, x + BAR_STEP * highlightValueIndex_ + 2, y + 1, 16, HEIGHT - 2, HIGHLIGHT_BG_COLOR);
        g.DrawLine(x + 1, y + ASCENT + 1, x + WIDTH - 1, y + ASCENT + 1, 1, BASE_LINE_COLOR);
        for (int i = 0; i < values_.Length; i++)
        {
            int value = values_[i], height = ConvertValueToBarHeight(value) * CalculateHeightRatioOf(i) / 100;
            DrawBar(g, x + 4 + BAR_STEP * i, y + GetBarAscentOf(value), height, GetBarColorOf(value, i == highlightValueIndex_), GetAnchorOf(value));
        }
    }

    /// <summary>From the top of the graph to where the bar begins.</summary>
    private static int GetBarAscentOf(int value) => value < 0 ? ASCENT + 1 : ASCENT;

    private static int GetAnchorOf(int value) => value < 0 ? Graphics.ANCHOR_TOP : Graphics.ANCHOR_BOTTOM;

    /// <summary>
    /// For an upward bar y is the lower edge, so the rectangle has to start higher by its height.
    /// </summary>
    private static void DrawBar(Graphics g, int x, int y, int height, int color, int anchor) =>
        g.FillRect(x, anchor == Graphics.ANCHOR_BOTTOM ? y - height : y, BAR_WIDTH, height, color);

    /// <summary>The bars grow again.</summary>
    public void ResetFrame() => frame_ = 0;

    /// <summary>All bars are there at once.</summary>
    public void Flush() => frame_ = 2 * HighlightGrowth + 3 * values_.Length * (values_.Length + 1) / 2;

    public void Draw(Graphics g) => Draw(g, x_, y_);
}
