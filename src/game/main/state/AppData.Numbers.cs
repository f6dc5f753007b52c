using System.Globalization;

namespace main;

// Numbers as texts.
public sealed partial class AppData
{
    /// <param name="cs">With a comma before every three digits.</param>
    public static string Unit(long value, bool cs) => value.ToString(cs ? "#,0" : "0", CultureInfo.InvariantCulture);

    public static string Comma(long value) => Unit(value, true);
}
