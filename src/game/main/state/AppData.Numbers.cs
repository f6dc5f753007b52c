using System.Globalization;

namespace main;

// Numbers as texts.
public sealed partial class AppData
{
    /// <param name="cs">With a comma before every three digits, or what the player's language has in its place.</param>
    public static string Unit(long value, bool cs)
    {
        if (!cs) return value.ToString(CultureInfo.InvariantCulture);
        string text = value.ToString("#,0", CultureInfo.InvariantCulture);
        return Language.ThousandsSeparator is var separator and not ',' ? text.Replace(',', separator) : text;
    }

    public static string Decimal(double value, int places) =>
        value.ToString("F" + places, CultureInfo.InvariantCulture).Replace('.', Language.DecimalSeparator);

    public static string Comma(long value) => Unit(value, cs: true);
}
