using System.Globalization;
using System.Text.RegularExpressions;

namespace lumet.tarn.util;

// Numbers and days, and the words that follow a number.
public static partial class Language
{
    /// <summary>What stands before every three digits of a long number.</summary>
    public static char ThousandsSeparator => GetLanguageCode().Split('-')[0] switch
    {
        "de" or "es" or "it" or "nl" or "pt" or "da" or "tr" or "el" or "id" or "vi" => '.',
        "fr" or "ru" or "uk" or "pl" or "cs" or "sk" or "sv" or "nb" or "fi" or "hu" => ' ',
        _ => ',',
    };

    /// <summary>What stands before the decimals of a number.</summary>
    public static char DecimalSeparator => ThousandsSeparator == ',' ? '.' : ',';

    /// <summary>How a day is written without its year.</summary>
    public static string DayFormat => GetLanguageCode().Split('-')[0] switch
    {
        "ja" or "zh" or "ko" => "MM/dd",
        "de" or "ru" or "uk" or "pl" or "cs" or "sk" or "fi" or "nb" or "da" or "tr" => "dd.MM.",
        _ => "dd/MM",
    };

    [GeneratedRegex(@"<(\d+):([^<>]*)>")]
    private static partial Regex PluralTag { get; }

    /// <summary>Fills "&lt;0:place|places&gt;" with the word that suits argument 0.</summary>
    internal static string ChoosePlurals(string text, string[] args) => !text.Contains(':') ? text : PluralTag.Replace(text, tag =>
    {
        string[] words = tag.Groups[2].Value.Split('|');
        int index = int.Parse(tag.Groups[1].ValueSpan, CultureInfo.InvariantCulture);
        if (index >= args.Length) return tag.Value;
        string digits = string.Concat(args[index].Where(char.IsAsciiDigit));
        return words[Math.Min(GetPluralForm(GetLanguageCode(), long.TryParse(digits, out long number) ? number : 0), words.Length - 1)];
    });

    /// <summary>Which of a language's plural forms a number takes, counted from 0. The first is the form for a single thing.</summary>
    internal static int GetPluralForm(string code, long number)
    {
        long ten = number % 10, hundred = number % 100;
        bool isFew = ten is >= 2 and <= 4 && hundred is < 12 or > 14;
        return code.Split('-')[0] switch
        {
            "ru" or "uk" or "be" or "sr" or "hr" or "bs" => ten == 1 && hundred != 11 ? 0 : isFew ? 1 : 2,
            "pl" => number == 1 ? 0 : isFew ? 1 : 2,
            "cs" or "sk" => number == 1 ? 0 : number is >= 2 and <= 4 ? 1 : 2,
            "fr" or "pt" => number < 2 ? 0 : 1,
            _ => number == 1 ? 0 : 1,
        };
    }
}
