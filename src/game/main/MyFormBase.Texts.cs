namespace form;

// Languages, translations, numbers and money.
public partial class MyFormBase
{
    private const int SmallestFont = 2;
    private const int FontCentre = 13;

    public static bool Jp() => Language.Japanese();
    public static bool En() => Language.GetLanguageCode() == "en-US";
    /// <summary>A language that is written and laid out like English.</summary>
    public static bool Latin() => Language.IsWakachiStyle() && !Ko();
    public static bool Ko() => Language.GetLanguageCode() == "ko";
    public static bool ZhCN() => Language.GetLanguageCode() == "zh-CN";
    public static bool Zh() => Language.GetLanguageCode() is "zh" or "zh-TW";
    public static bool Ch() => Zh() || ZhCN();

    public static string LT(string text) => Language.TranslateText(text, true);
    public static string LT(string text, string arg) => StringUtil.Replace(LT(text), arg);
    public static string LT(string text, long arg) => LT(text, arg.ToString());
    public static string LT(string text, object[] args) => LT(text, string.Join('\t', args) + "\t");

    /// <summary>Fills placeholders, without a translation.</summary>
    public static string Replace(string text, string arg) => StringUtil.Replace(text, arg);
    public static string Replace(string text, string oldStr, string newStr) => StringUtil.Replace(text, oldStr, newStr);

    public static TextFormat LF(string format) => TextFormat.Create(format);

    /// <summary>A smaller font when the text is too wide, as texts of other languages often are; null to leave it as it is.</summary>
    public static TextFormat? LF(string? format, Graphics g, string text, int width)
    {
        if (Jp()) return null;
        int size = g.GetFont(null).GetSize();
        string x = "";
        if (format != null)
        {
            var own = TextFormat.Create(format);
            if (g.StringWidth(own, text) <= width) return own;
            if (own.GetFont() > 0) size = own.GetFont() - 1;
            x = format.Split(',') is [_, var second, ..] ? second : "";
        }
        if (size < SmallestFont) return null;
        while (true)
        {
            var smaller = TextFormat.Create($"{size},{x},+{(FontCentre - size) / 2}");
            if (size == SmallestFont || g.StringWidth(smaller, text) <= width) return smaller;
            size--;
        }
    }

    public static string Format(string str, int len) => StringUtil.FormatString(str, len);
    public static string Format(string str, int len, char padding) => StringUtil.FormatString(str, len, padding);
    public static string Format(long value, int len) => StringUtil.FormatString(value, len);
    public static string Format(long value, int len, char padding) => StringUtil.FormatString(value, len, padding);

    public static string Unit(long value, bool cs) => AppData.Unit(value, cs);
    public static string Comma(long value) => AppData.Comma(value);

    // Money, in the currency that the player has chosen

    public static string YEN(long value) => YEN(value, true);
    public static string YEN(int value) => YEN((long)value);
    public static string YEN(long value, bool comma) => YEN(LT("万"), value, comma);
    public static string YEN(string text, long value) => YEN(text, value, true);
    public static string YEN(long value, string text) => YEN(text, value, true);
    public static string YEN(long value, string text, bool comma) => YEN(text, value, comma);

    public static string YEN(string text, long value, bool comma)
    {
        bool isDollar = AppData.GetInstance().sysSave.ints![AppData.SYSSAVEI_CURRENCY] == 1;
        string number = Unit(value, comma), dollars = Unit(value / 100, comma);
        if (text == LT("万円") || text == LT("万")) return number + "G";
        if (text == LT("円")) return isDollar ? "$" + dollars : Jp() ? number + text : "¥" + number;
        if (text == "\\") return isDollar ? "$" + dollars : (Jp() ? "\\" : "¥") + number;
        return (isDollar ? dollars : number) + text;
    }

    public static string UNI(string text, long value) => UNI(text, value, true);

    public static string UNI(string text, long value, bool comma)
    {
        if (Jp()) return Unit(value, comma) + text;
        return text.Contains(LT("万")) ? Unit(value * 10, comma) + "k" : Unit(value, comma);
    }
}
