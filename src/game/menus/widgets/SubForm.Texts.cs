namespace form;

// Texts and numbers.
public abstract partial class SubForm
{
    /// <summary>Dark letters, as on all light ground. Outlines are for what lies over a picture.</summary>
    public static void DrawInk(Graphics g, string text, float x, float y, int anchor) => g.DrawString(text, x, y, anchor, Lib.BLACK);

    /// <summary>Dark lines of text, one below the other, with their middle at y.</summary>
    public static void DrawInkLines(Graphics g, string text, int x, int y)
    {
        string[] lines = text.Split("<br>");
        int step = g.GetFont(null).GetHeight();
        for (int i = 0; i < lines.Length; i++) DrawInk(g, lines[i], x, y - step * (lines.Length - 1) / 2 + step * i, Centre);
    }

    /// <summary>Lines of text one below the other, with their middle at y.</summary>
    public void DrawStringBold2(Graphics g, string str, int x, int y, int color, int lineSpace, int anchor)
    {
        string[] lines = str.Split(str.Contains('\n') ? "\n" : "<br>");
        int step = lineSpace + g.GetFont(null).GetHeight();
        y -= step * (lines.Length - 1) / 2;
        foreach (string line in lines)
        {
            g.DrawStringBold(line, x, y, color, anchor);
            y += step;
        }
    }

    /// <summary>Whether <see cref="DrawCardName"/> needs two lines.</summary>
    protected static bool IsLongCardName(Graphics g, string name, int width)
    {
        g.PushFont(6);
        bool isLong = g.StringWidth(name) > width - 2;
        g.PopFont();
        return isLong;
    }

    /// <summary>
    /// The name of what a small card shows, at its foot: a long one in two lines, and what's still too wide squeezed together.
    /// </summary>
    protected static void DrawCardName(Graphics g, string name, int x, int bottom, int width, int fill)
    {
        g.PushFont(6);
        int room = width - 2;
        (string first, string second) = g.StringWidth(name) <= room ? ("", name) : Part(name);
        int height = first == "" ? 10 : 18;
        PushFade(g, 208);
        g.FillRect(x, bottom - height, width, height, fill);
        g.PopRenderMode();
        if (first != "") DrawSqueezed(first, bottom - 13);
        DrawSqueezed(second, bottom - 5);
        g.PopFont();

        void DrawSqueezed(string text, int y)
        {
            float centre = x + width / 2f, textWidth = g.StringWidth(text);
            var matrix = new Matrix();
            matrix.PostScale(Math.Min(room / Math.Max(textWidth, 1), 1), 1, centre, y);
            g.PushMatrixOfPlace(matrix);
            g.DrawString2(text, (int)centre, y, Centre, Lib.WHITE);
            g.PopMatrixOfPlace();
        }
    }

    /// <summary>Parts a name at the space in its middle, or where its translator says. A name that has neither stays whole, on the second line.</summary>
    private static (string First, string Second) Part(string name)
    {
        if (FindMiddleSpace(name) is >= 0 and var space) return (name[..space], name[(space + 1)..]);
        int cut = Language.FindBreak(name);
        return cut <= 0 ? ("", name) : (name[..cut] + (!Latin() || name[cut - 1] == '-' ? "" : "-"), name[cut..]);
    }

    private static int FindMiddleSpace(string text)
    {
        int best = -1;
        for (int i = text.IndexOf(' '); i >= 0; i = text.IndexOf(' ', i + 1))
            if (best < 0 || Math.Abs(2 * i - text.Length) < Math.Abs(2 * best - text.Length)) best = i;
        return best;
    }

    /// <summary>
    /// Joins the lines of an explanation whose line breaks were made for a wider box. Languages without blanks between words keep the breaks.
    /// </summary>
    protected static string Flow(string text) => Latin() ? Language.JoinLines(text) : text;

    /// <summary>What a shop says in the middle of the screen when its list is empty.</summary>
    protected static void DrawEmptyShop(Graphics g, string text)
    {
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(text, 120, 114, AppData.ColorRed, Centre);
    }

    /// <summary>Writes a text whose letters hop up one after the other, like a wave.</summary>
    public void DrawFlowString(Graphics g, string text, int x, int y, int frame, int color, int border)
    {
        text = LT(text);
        float left = x - g.StringWidth(text) / 2;
        int bump = frame % 40 - 3;
        Graphics.PushAutoTextLayout(false);
        g.SetColor(color);
        foreach (char c in text)
        {
            string letter = c.ToString();
            g.DrawStringBold(letter, left, y - Math.Clamp(3 - Math.Abs(bump), 0, 3), border);
            left += g.StringWidth(letter) + (Latin() ? 0 : 1);
            bump--;
        }
        Graphics.PopAutoTextLayout();
    }

    /// <summary>As much of a name as there's room for.</summary>
    public static string Shorten(Graphics g, string text, int width)
    {
        int length = text.Length;
        while (length > 1 && g.StringWidth(text[..length]) > width) length--;
        return length == text.Length ? text : text[..length] + '\b';
    }

    /// <summary>Draws how many of an item a town has, and below it, behind a slash, how many are needed. Answers the width.</summary>
    public static int DrawItemStockAndNum(Graphics g, Entity? town, ItemData item, int num, int x, int y, int anchor)
    {
        var apdat = AppData.GetInstance();
        int stock = item.IsCoinItem ? apdat.GetCoinDeposit(town, item) : apdat.GetItemStock(town, item),
            seb = stock < num ? ResCom.DigitsSmallRed : ResCom.DigitsSmall;
        string had = LT("x<0>", stock);
        apdat.resCom.DrawNum(g, had, x, y - 7, seb, anchor);
        apdat.resCom.DrawNum(g, num, x + 1, y, seb, anchor);
        int width = Lib.MeasureNumImageWidth(num, seb);
        apdat.resCom.DrawNum(g, "/", x - width, y, seb, anchor);
        return Math.Max(Lib.MeasureNumImageWidth(had, seb), width + Lib.MeasureNumImageWidth("/", seb));
    }

    /// <summary>The upper left corner of a box whose anchor lies at x and y.</summary>
    public static Pos AnchorPos(int x, int y, int w, int h, int anchor) => new(
        x - ((anchor & Graphics.ANCHOR_CENTER) != 0 ? w / 2 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? w : 0),
        y - ((anchor & Graphics.ANCHOR_MIDDLE) != 0 ? h / 2 : (anchor & Graphics.ANCHOR_BOTTOM) != 0 ? h : 0));

    protected void DrawDigits(Graphics g, string text, int x, int y, int seb, int anchor = TopRight) => apdat_.resCom.DrawNum(g, text, x, y, seb, anchor);

    protected void DrawDigits(Graphics g, long value, int x, int y, int seb, int anchor = TopRight) => apdat_.resCom.DrawNum(g, value, x, y, seb, anchor);

    /// <summary>A parameter in a list, where there's no room for its name: the same icon as on the resident's sheet.</summary>
    protected static void DrawParamSign(Graphics g, Parameter param, int x, int y) => DrawParameterIcon(g, x + 8, y - 1, param.id);

    /// <summary>Writes a rate that is given in hundredths of a percent, so 125 as 1.25%.</summary>
    protected static string FormatRate(int rate) => AppData.Decimal(rate / 100.0, 2) + "%";

    protected static string GetSkillName(Entity human, int slot) => human.skill.GetSkillAt(slot) is { } skill ? skill.name : LT("空ｽﾛｯﾄ");

    protected static string GetLifeText(Entity human) => Param.GetValue(human, Param.Life) is var life and not -1 ? life.ToString() : "∞";

    protected const int LowRate = 31;
}
