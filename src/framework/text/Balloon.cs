/*
 * Keeps a balloon's text and look, but draws the bare text alone; spacing, masks, templates and
 * the matrix overload are accepted without effect.
 */
using System.Numerics;

namespace lumet.tarn.ui;

// Until balloons are drawn, this is what pictures keep of them.
public partial class Balloon
{
    public float scale2_ = 1;

    public string Text { get; set; } = "";
    public int FontSize { get; set; } = 12;
    public int TextColor { get; set; }

    public Balloon() { }

    public Balloon(string text) => Text = text;

    public void SetSpace(int left, int right, int top, int bottom) { }

    public void Draw(Graphics g, float x, float y) => g.DrawString(Text, x, y, Graphics.ANCHOR_CENTER, TextColor);

    /// <summary>
    /// Only the scale carries over: Text, FontSize and TextColor start at their defaults, empty, 12
    /// and 0.
    /// </summary>
    public Balloon(Balloon balloon) => scale2_ = balloon.scale2_;

    /// <summary>
    /// True without any call to MakeTemplate, which builds nothing.
    /// </summary>
    public static bool HasTemplate() => true;

    public static void MakeTemplate() { }

    public void AddMask(int x, int y, int width, int height) { }

    public void Draw(Graphics g, float x, float y, Matrix4x4 matrix) { }
}
