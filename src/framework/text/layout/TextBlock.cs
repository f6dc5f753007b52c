/*
 * Holds a run of letters or a picture with its look and place, and draws it. BlockBuilder fills in
 * the text, widths and coordinates; Draw then chooses by Kind between letters, a pictograph and a
 * button or key. Letters may get dots or rubies above them, for which DrawText hands on to
 * DrawEmphasis or DrawRubies. Blinking depends on Frame, which moves the counter that DrawText
 * reads.
 */
using R.Library;

namespace lumet.tarn.ui;

public sealed partial class TextLayout
{
    /// <summary>Letters of one look in one line, or an inline picture.</summary>
    private sealed class TextBlock
    {
        /// <summary>
        /// Shared by the blocks and overwritten at each use, so it carries nothing from one
        /// DrawRubies to the next.
        /// </summary>
        private static readonly Font rubyFont_ = new();

        private readonly TextLayout parent_;

        public readonly Font Font = new();
        public readonly int Color;
        public string Text = "";
        // X and Y count from the upper left corner of the layout.
        public float X, Y, Width;
        // The index at which this block's text begins in the text of the whole layout.
        public int Start = -1;
        /// <summary>
        /// None, the default, means that the block holds letters.
        /// </summary>
        public Markup.Tag Kind;
        public string[] Arguments = [];
        public int Blink, BorderColor;
        public bool IsBold, IsEmphasis;
        /// <summary>
        /// X is the middle of the ruby, not its left edge; both coordinates count from the layout's
        /// corner, not the block's.
        /// </summary>
        public readonly List<(string Text, float X, float Y)> Rubies = [];
        private int blinkCount_;

        public TextBlock(TextLayout parent, Font font, int color)
        {
            parent_ = parent;
            Font.Copy(font);
            Color = color;
        }

        /// <summary>Steps of the typewriter: letters, or one picture.</summary>
        public int Units => Kind == Markup.Tag.None ? Text.Length : 1;

        private int Layer => Arguments.Length > 1 ? Markup.ReadNumber(Arguments[1]) : 0;

        public void Frame()
        {
            // With Blink 10 the counter runs from 0 to 19: the letters show up to 9 and are hidden
            // from 10 on.
            if (Blink > 0) blinkCount_ = (blinkCount_ + 1) % (2 * Blink);
        }

        /// <summary>Draws the first units (see <see cref="Units"/>). The box, if it has a height, hides lines that lie outside of it.</summary>
        public void Draw(Graphics g, float x, float y, float boxY, float boxH, int units)
        {
            switch (Kind)
            {
                case Markup.Tag.None: DrawText(g, x + X, y + Y, boxY, boxH, Math.Min(units, Text.Length)); break;
                case Markup.Tag.Pictograph: GetPictograph(Arguments[0])?.Draw(g, Arguments, x + X, y + Y, Font.usedSize_, parent_.draw_, boxY, boxH); break;
                // Buttons and keys. When they are switched off nothing is drawn, but their width
                // stays reserved in the line.
                case var _ when buttonVisible_: DrawButton(g, x + X, y + Y); break;
            }
        }

        private void DrawButton(Graphics g, float x, float y)
        {
            float size = Font.usedSize_, scale = size / 12;
            bool cancel = Duzarezu.AutoCancelJoystick, button = Kind == Markup.Tag.Button;
            // A static setting that reaches beyond this block, so it's put back once the picture
            // is drawn.
            Duzarezu.AutoCancelJoystick = false;
            // The middle of the picture. A button's width is its size + 2, hence the 1 beside the
            // half size.
            float dx = x + (button ? size / 2 + 1 : Width / 2), dy = y + size / 2;
            g.PushMatrix(Matrix.ScaleTemporary(button ? scale / 4 : scale, button ? scale / 4 : scale, 0, 0));
            g.BeginLocalCoordination(ref dx, ref dy);
            if (button) Duzarezu.DrawButtons(g, dx, dy, Markup.ReadNumber(Arguments[0]), Layer, autoKeyReverse: true, force: true);
            else KeyConfig.DrawCommandKeys(g, Markup.ReadNumber(Arguments[0]), dx, dy, Layer, 2);
            g.EndLocalCoordination();
            g.PopMatrix();
            Duzarezu.AutoCancelJoystick = cancel;
        }

        private void DrawText(Graphics g, float x, float y, float boxY, float boxH, int length)
        {
            // A line that lies partly in the box is still drawn; it's left out when it lies wholly
            // above or below.
            if (length == 0 || Blink > 0 && blinkCount_ >= Blink || boxH != -1 && (boxY + boxH < y || y + Font.usedSize_ < boxY)) return;
            g.SetColor(Color);
            string text = length < Text.Length ? Text[..length] : Text;
            g.PushFont(Font);
            // The border is drawn for opaque colours only; translucent bold letters are drawn
            // plain.
            if (IsBold && Color >>> 24 == 255) g.DrawStringBold(text, x, y, BorderColor);
            else g.DrawString(text, x, y);
            g.PopFont();
            // Emphasis in Japanese takes precedence over rubies. While the text is still being
            // typed, the end of the visible letters goes along, to hold back rubies further right.
            if (IsEmphasis && Language.Japanese()) DrawEmphasis(g, text, x, y);
            else if (Rubies.Count > 0) DrawRubies(g, x - X, y - Y, length < Text.Length ? x + Font.StringWidthF(text) : float.MaxValue);
        }

        private void DrawEmphasis(Graphics g, string text, float x, float y)
        {
            g.PushFont(Font.usedSize_ * EmphasisScale / 100);
            int size = g.GetFont(null).usedSize_;
            // Centres the dot in the space between two lines, then moves it 1 down. Without line
            // space it sits right above the letters, also 1 lower.
            float top = y - size - (parent_.lineSpace_ != 0 ? (parent_.lineSpace_ - size) * 0.5f - 1 : -1), half = g.StringWidthF("・") / 2;
            foreach (char c in text)
            {
                float w = Font.StringWidthF(c.ToString());
                g.DrawString("・", x + w / 2 - half, top);
                x += w;
            }
            g.PopFont();
        }

        private void DrawRubies(Graphics g, float x, float y, float end)
        {
            // usePreset is false here, as a small size would otherwise be taken for the number of a preset.
            rubyFont_.Copy(Font);
            rubyFont_.SetSize(Math.Max(Font.usedSize_ * RubyScale / 100, 1), usePreset: false);
            g.PushFont(rubyFont_);
            int size = g.GetFont(null).usedSize_;
            // How far the rubies stand above the letters: centred in the line space if there is
            // one, and a quarter lower.
            float rise = size + (parent_.lineSpace_ != 0 ? (parent_.lineSpace_ - size) * 0.5f : 0) - 0.25f;
            foreach ((string ruby, float centre, float top) in Rubies)
            {
                float left = centre + x - g.StringWidthF(ruby) / 2;
                // A ruby appears whole as soon as the typed letters reach past its left edge.
                if (left < end) g.DrawString(ruby, left, top + y - rise);
            }
            g.PopFont();
        }
    }
}
