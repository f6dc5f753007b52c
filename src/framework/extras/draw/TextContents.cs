/*
 * Bundles a text with size, colour, style and width limit as a value type, so assigning it makes a
 * copy. The shorter constructors chain to the full one and then mark what the caller left open as
 * default; the setters of size, colour and style take that mark away again. Draw goes by the
 * values themselves and doesn't look at the marks, but Equals does.
 */
using System.Diagnostics.CodeAnalysis;

namespace lumet.tarn.ui;

/// <summary>A piece of text with its looks, which draws itself.</summary>
public struct TextContents
{
    [Flags]
    public enum Flags
    {
        Bold = 1, Shadow = 2, SizeDefault = 4, ColorDefault = 8, StyleDefault = 16,
    }

    public enum Styles
    {
        Plain, Bold, Shadow,
    }

    /// <summary>
    /// Black with an alpha of 64 out of 255 in the top byte.
    /// </summary>
    private const int ShadowColor = 64 << 24;

    private Flags flag_;
    private int fontSize_, color_;

    /// <summary>
    /// Style must be set before color2 is applied, because its setter replaces Color2. A color2 of
    /// 0 keeps the colour that belongs to the style.
    /// </summary>
    public TextContents(string? text, int color, Styles style, int color2, int size)
    {
        Text = text;
        color_ = color;
        fontSize_ = size;
        Color2 = Graphics.BLACK;
        Style = style;
        if (color2 != 0) Color2 = color2;
    }

    /// <summary>
    /// The marks are added here, after the chained constructor, because the Style setter in there
    /// clears StyleDefault.
    /// </summary>
    public TextContents(string? text) : this(text, Graphics.BLACK, Styles.Plain, 0, 12) =>
        flag_ |= Flags.SizeDefault | Flags.ColorDefault | Flags.StyleDefault;

    public TextContents(string? text, int color) : this(text, color, Styles.Plain, 0, 12) => flag_ |= Flags.SizeDefault | Flags.StyleDefault;

    public TextContents(string? text, int color, int size) : this(text, color, Styles.Plain, 0, size) => flag_ |= Flags.StyleDefault;

    public TextContents(string? text, int color, Styles style, int color2) : this(text, color, style, color2, 12) => flag_ |= Flags.SizeDefault;

    /// <summary>
    /// Takes colour and font size from the drawing context at this moment; later changes there
    /// don't reach the text. Both count as chosen, not as default.
    /// </summary>
    public TextContents(Graphics g, string? label, Styles style, int color2) : this(label, g.GetColor(), style, color2, g.font_.GetSize()) { }

    public TextContents(Graphics g, string? label, Styles style) : this(g, label, style, 0) { }

    public TextContents(Graphics g, string? label) : this(g, label, Styles.Plain) => flag_ |= Flags.StyleDefault;

    public static implicit operator TextContents(string? text) => new(text);

    public string? Text { get; set; }

    /// <summary>The colour of outline or shadow.</summary>
    public int Color2 { get; set; }

    /// <summary>The text is shown smaller until it fits; 0 for no limit.</summary>
    public int WidthMax { get; set; }

    /// <summary>
    /// Setting a size ends the default state, even if the number stays the same.
    /// </summary>
    public int FontSize
    {
        readonly get => fontSize_;
        set
        {
            fontSize_ = value;
            IsSizeDefault = false;
        }
    }

    public int Color
    {
        readonly get => color_;
        set
        {
            color_ = value;
            IsColorDefault = false;
        }
    }

    /// <summary>
    /// Bold wins when both bits are set, which can happen only through IsBold and IsShadow. Setting
    /// a style also replaces Color2, so give a colour of your own afterwards.
    /// </summary>
    public Styles Style
    {
        readonly get => IsBold ? Styles.Bold : IsShadow ? Styles.Shadow : Styles.Plain;
        set
        {
            IsBold = value == Styles.Bold;
            IsShadow = value == Styles.Shadow;
            Color2 = value switch { Styles.Bold => Graphics.BLACK, Styles.Shadow => ShadowColor, _ => 0 };
            IsStyleDefault = false;
        }
    }

    /// <summary>
    /// Unlike Style, these two change just their bit and leave Color2 and the default mark alone.
    /// </summary>
    public bool IsBold { readonly get => Has(Flags.Bold); set => Set(Flags.Bold, value); }
    public bool IsShadow { readonly get => Has(Flags.Shadow); set => Set(Flags.Shadow, value); }
    public bool IsSizeDefault { readonly get => Has(Flags.SizeDefault); set => Set(Flags.SizeDefault, value); }
    public bool IsColorDefault { readonly get => Has(Flags.ColorDefault); set => Set(Flags.ColorDefault, value); }
    public bool IsStyleDefault { readonly get => Has(Flags.StyleDefault); set => Set(Flags.StyleDefault, value); }

    private readonly bool Has(Flags flag) => (flag_ & flag) != 0;

    private void Set(Flags flag, bool on) => flag_ = on ? flag_ | flag : flag_ & ~flag;

    /// <summary>Leaves the text's colour set in the drawing context.</summary>
    public readonly void Draw(Graphics g, float x, float y, int anchor)
    {
        if (string.IsNullOrEmpty(Text)) return;
        int size = fontSize_;
        if (WidthMax > 0)
        {
            Font font = g.GetFont(null);
            font.SetSize(size, usePreset: true);
            // Stops at size 1 even if the text is still too wide. If it measures 60 at size 12 and
            // first fits a limit of 50 at size 10, two steps are taken and y grows by 1.
            while (size > 1 && font.StringWidth(Text) > WidthMax)
            {
                font.SetSize(--size, usePreset: true);
                // Without a middle or bottom anchor, half of each lost unit of size goes above the
                // text, so it doesn't cling to the top of its line.
                if ((anchor & (Graphics.ANCHOR_MIDDLE | Graphics.ANCHOR_BOTTOM)) == 0) y += 0.5f;
            }
        }
        g.PushFont(size);
        // Three copies, to the right, below and diagonal, are drawn first so that the text itself
        // covers them.
        if (IsShadow)
        {
            g.SetColor(ShadowColor);
            g.DrawString(Text, x + 1, y, anchor);
            g.DrawString(Text, x + 1, y + 1, anchor);
            g.DrawString(Text, x, y + 1, anchor);
        }
        g.SetColor(color_);
        if (IsBold) g.DrawStringBold(Text, x, y, Color2, anchor);
        else g.DrawString(Text, x, y, anchor);
        // Matches PushFont above; a return added between the two would leave the font pushed.
        g.PopFont();
    }

    /// <summary>
    /// Compares the text alone, whatever the looks.
    /// </summary>
    public static bool operator ==(TextContents a, string? b) => a.Text == b;

    public static bool operator !=(TextContents a, string? b) => a.Text != b;

    /// <summary>
    /// Against another TextContents the default marks count too: one made from "a" and one made
    /// from "a" with Graphics.BLACK look alike but aren't equal.
    /// </summary>
    public override readonly bool Equals([NotNullWhen(true)] object? obj) => obj switch
    {
        string text => Text == text,
        TextContents other => other.Text == Text && other.flag_ == flag_ && other.fontSize_ == fontSize_ && other.color_ == color_
            && other.Color2 == Color2 && other.WidthMax == WidthMax,
        _ => false,
    };

    /// <summary>
    /// Built from the text alone, so it agrees with both kinds of equality in Equals.
    /// </summary>
    public override readonly int GetHashCode() => Text?.GetHashCode() ?? 0;

    public override readonly string ToString() => Text ?? "";
}
