namespace form;

// Languages, translations, numbers and money.
public partial class MyFormBase
{
    public static bool Jp() => Language.Japanese();
    /// <summary>A language that is written and laid out like English.</summary>
    public static bool Latin() => Language.IsWakachiStyle() && !Ko();
    public static bool Ko() => Language.GetLanguageCode() == "ko";
    public static bool ZhCN() => Language.GetLanguageCode() == "zh-CN";
    public static bool Zh() => Language.GetLanguageCode() is "zh" or "zh-TW";

    /// <summary>The size of small texts. Kanji of eight dots can hardly be told apart.</summary>
    public static int SmallFont => Language.IsWakachiStyle() ? 8 : 10;

    public static string LT(string text) => Language.TranslateText(text, tabCheck: true);
    public static string LT(string text, string arg) => StringUtil.Replace(LT(text), arg);
    public static string LT(string text, long arg) => LT(text, arg.ToString());
    public static string LT(string text, object[] args) => LT(text, string.Join('\t', args) + "\t");

    /// <summary>Fills placeholders, without a translation.</summary>
    public static string Replace(string text, string arg) => StringUtil.Replace(text, arg);

    public static TextFormat LF(string format) => TextFormat.Create(format);

    public static string Unit(long value, bool cs) => AppData.Unit(value, cs);
    public static string Comma(long value) => AppData.Comma(value);

    // Money, in the currency that the player has chosen

    public static string YEN(long value) => YEN(value, comma: true);
    public static string YEN(long value, bool comma) => YEN(LT("万"), value, comma);

    public static string YEN(string text, long value, bool comma)
    {
        bool isDollar = AppData.GetInstance().sysSave.ints![AppData.SYSSAVEI_CURRENCY] == 1;
        string number = Unit(value, comma), dollars = Unit(value / 100, comma);
        if (text == LT("万円") || text == LT("万")) return number + "G";
        if (text == LT("円")) return isDollar ? "$" + dollars : Jp() ? number + text : "¥" + number;
        if (text == "\\") return isDollar ? "$" + dollars : (Jp() ? "\\" : "¥") + number;
        return (isDollar ? dollars : number) + text;
    }
}
