/*
 * Gives string operations as static calls with begin and end indexes. Positions count UTF-16
 * units, so a character outside the basic plane takes two.
 */
using System.Text;

namespace java.lang;

/// <summary>Texts as rows of 16-bit units.</summary>
public static class StringEx
{
    public static char CharAt(string str, int index) => str[index];
    public static int Length(string str) => str.Length;

    /// <summary>
    /// Two nulls are equal, a null and a text aren't. Texts of different length are ruled out
    /// before the culture's rules are asked.
    /// </summary>
    public static bool EqualsIgnoreCase(string? str, string? anotherString) =>
        ReferenceEquals(str, anotherString)
        || str != null && anotherString != null && str.Length == anotherString.Length
        && string.Equals(str, anotherString, StringComparison.CurrentCultureIgnoreCase);

    public static byte[] GetBytes(string str) => Encoding.UTF8.GetBytes(str);
    public static byte[] GetBytes(string str, string enc) => JString.GetEncoding(enc).GetBytes(str);
    public static int IndexOf(string str, char ch) => str.IndexOf(ch);
    public static int IndexOf(string str, char ch, int fromIndex) => str.IndexOf(ch, fromIndex);
    public static int LastIndexOf(string str, char ch) => str.LastIndexOf(ch);
    public static int LastIndexOf(string str, char ch, int fromIndex) => str.LastIndexOf(ch, fromIndex);

    /// <summary>
    /// An empty prefix matches at any offset, even past the end. Otherwise the prefix must fit in
    /// the rest of the text and match unit by unit.
    /// </summary>
    public static bool StartsWith(string str, string prefix, int toffset) =>
        prefix.Length == 0 || toffset + prefix.Length <= str.Length && string.CompareOrdinal(str, toffset, prefix, 0, prefix.Length) == 0;

    public static string ToLowerCase(string str) => str.ToLower();
    public static string ToUpperCase(string str) => str.ToUpper();
    /// <summary>
    /// endIndex is exclusive: 1 and 3 cut "bc" from "abcd".
    /// </summary>
    public static string SubstringJ(string str, int beginIndex, int endIndex) => str[beginIndex..endIndex];
    public static string SubstringJ(string str, int beginIndex) => str[beginIndex..];
}
