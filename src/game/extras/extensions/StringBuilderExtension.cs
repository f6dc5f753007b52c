/*
 * Adds chainable helpers for building text, with numbers formatted alike whatever the system's
 * language.
 */
using System.Globalization;
using System.Text;

public static class StringBuilderExtension
{
    public static StringBuilder AppendFormatLine(this StringBuilder sb, string format, params object?[] args) =>
        sb.AppendFormat(CultureInfo.InvariantCulture, format, args).AppendLine();

    /// <summary>
    /// Level 0 adds nothing, and a negative level throws.
    /// </summary>
    public static StringBuilder AppendIndent(this StringBuilder sb, int level) => sb.Append('\t', level);
}
