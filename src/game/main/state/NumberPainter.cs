/*
 * Measures a text of digits, signs and units, then draws it character by character from sprite
 * frames. Draw works out the step and the width, lets Start turn the anchor into a left edge, and
 * moves a pen by what DrawCharacter answers. Commas don't move that pen, so DrawCommas walks the
 * text a second time to place them. The sprite, scale and layer given to the constructor serve
 * both passes.
 */
namespace main;

/// <summary>Writes a number with the frames of a sprite. Commas are drawn last, between the digits, and take no width.</summary>
internal readonly ref struct NumberPainter(Graphics g, Seb seb, int sebId, int scale, int layer, int padding)
{
    /// <summary>
    /// The decimal point is drawn with this frame too, but unscaled.
    /// </summary>
    private const int FrameComma = 11;

    public int Draw(ReadOnlySpan<char> text, int x, int y, int anchor, int addWidth, bool dropsMinus)
    {
        // Cut off before measuring, so that the width keeps no room for the minus.
        if (dropsMinus && text.StartsWith('-')) text = text[1..];
        int[] cell = seb.GetSprite(0, 0)!;
        // One cell's size stands for all characters, and scale is in percent: width 8, addWidth 0,
        // scale 150 and padding 1 give a step of 13.
        int step = scale * (addWidth + cell[Seb.SP_W]) / 100 + padding, height = cell[Seb.SP_H];
        string man = Language.LT("万"), oku = Language.LT("億"), people = Language.LT("人");
        bool hasMan = text.Contains(man, StringComparison.Ordinal), hasComma = text.Contains(',');

        int count = text.Length;
        if (hasComma)
        {
            int digits = text.Length;
            if (text.StartsWith('-')) digits--;
            else digits -= (hasMan ? 1 : 0) + (text.Contains(oku, StringComparison.Ordinal) ? 1 : 0)
                + (text.Contains(people, StringComparison.Ordinal) ? 1 : 0);
            // With groups of three digits, a quarter of the remaining length is the number of
            // commas: 1,234 has 5 / 4 = 1, and 12,345,678 has 10 / 4 = 2.
            count -= digits / 4;
            if (text.Length == 10 && text.Contains(people, StringComparison.Ordinal)) count++;
        }
        // No gap follows the last character, so one padding is taken off.
        int width = (hasMan ? 1 : 0) + count * step - padding;
        int placed = !hasComma && sebId == ResCom.DigitsStandard && text.Contains('.') ? width - 6 : width;

        if ((anchor & Graphics.ANCHOR_MIDDLE) != 0) y -= scale * height / 200;
        else if ((anchor & Graphics.ANCHOR_BOTTOM) != 0) y -= scale * height / 100;

        int pen = Start(x, placed, anchor);
        foreach (char c in text) pen += DrawCharacter(c, pen, y, step);
        // With a comma, placed equals width, so both passes start from the same edge, the commas 2
        // dots further left.
        if (hasComma) DrawCommas(text, Start(x - 2, width, anchor), y, step, hasMan);
        return placed;
    }

    private static int Start(int x, int width, int anchor) =>
        (anchor & Graphics.ANCHOR_CENTER) != 0 ? x - width / 2 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? x - width : x;

    /// <summary>Answers how many dots further right the next character begins.</summary>
    private int DrawCharacter(char c, int x, int y, int step)
    {
        switch (c)
        {
            case >= '0' and <= '9':
                Scaled(c - '0', x - 1, y);
                return step;
            case '-':
                Scaled(15, x - 1, y);
                return step;
            case '%':
                Plain(23, x - 1, y);
                return step + 2;
            case '+':
                Plain(14, x - 1, y);
                return step;
            case '.':
                Plain(FrameComma, x + 5, y + 5);
                return step;
            case '/':
                Scaled(16, x, y);
                return step;
            case ':':
                // The colon's advance doesn't depend on step: 8 dots for DigitsStandard, 3 for
                // DigitsClock, 7 otherwise.
                int shift = sebId switch { ResCom.DigitsStandard => 2, ResCom.DigitsClock => 0, _ => 1 };
                Scaled(10, x + shift - 1, y);
                return shift + (sebId == ResCom.DigitsClock ? 3 : 6);
            case 'G':
                Plain(17, x, y);
                return step;
            case 'x' or '×':
                Plain(10, x + 1, y);
                return step + 1;
            case '~' or '～':
                Plain(27, x + 1, y);
                return step;
            case '万':
                Scaled(12, x - 1, y);
                return step;
            case '人':
                Scaled(20, x, y);
                return step + 1;
            case '位':
                Plain(22, x, y);
                return step + 2;
            case '倍':
                Plain(26, x - 1, y);
                return step;
            case '億':
                Plain(25, x, y);
                return step + 1;
            case '点':
                Plain(24, x - 1, y);
                return step;
            case ',' or '\\':
                // A backslash is skipped by DrawCommas as well, so it leaves neither a picture nor
                // a gap.
                return 0;
            default:
                return step;
        }
    }

    private void DrawCommas(ReadOnlySpan<char> text, int pen, int y, int step, bool hasMan)
    {
        bool isFirst = true;
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == ',')
            {
                // In 1,234万 the first comma has index 1 and goes one dot further left; in 12,345万
                // it has index 2 and doesn't.
                Scaled(FrameComma, pen - (isFirst && hasMan && i < 2 ? 2 : 1), y);
                isFirst = false;
            }
            else if (text[i] != '\\') pen += step;
        }
    }

    private void Scaled(int frame, int x, int y) => AppData.GetInstance().DrawSebScaleLine(g, x, y, seb, frame, layer, scale);
    /// <summary>
    /// Ignores scale, although the step between characters follows it.
    /// </summary>
    private void Plain(int frame, int x, int y) => seb.Draw(g, x, y, frame, layer);
}
