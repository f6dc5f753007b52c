/*
 * Flattens one cell into text fields that are added to the caller's list. A number, text, note or
 * switch becomes one field; a list becomes its count and then its elements, at each depth anew. So
 * "[[1, 2], [3]]" as a list of lists gives 2, 2, 1, 2, 1, 3. The list methods share one position,
 * passed by reference, that only moves forwards. A bad cell throws, and fields added before that
 * stay in the list.
 */
using System.Globalization;

namespace content.check;

/// <summary>Turns a cell of a source table into the fields that the game reads: lists become their count and their elements.</summary>
internal static class CellReader
{
    private const string Missing = "-";
    /// <summary>
    /// The blanks belong to the separator: "a|b" is one text, "a | b" are two.
    /// </summary>
    private const string TextSeparator = " | ";

    /// <exception cref="FormatException">The message tells what was expected.</exception>
    public static void Read(ColumnKind kind, string cell, List<string> fields)
    {
        switch (kind)
        {
            case ColumnKind.Text or ColumnKind.Note:
                fields.Add(cell);
                break;
            case ColumnKind.Number:
                fields.Add(ReadNumber(cell));
                break;
            case ColumnKind.Switch:
                fields.Add(cell is "0" or "1" ? cell : throw new FormatException($"\"{cell}\" is neither 0 (yes) nor 1 (no)."));
                break;
            case ColumnKind.Texts:
                // Splitting an empty cell would give one empty text, so it is caught here and
                // counts 0.
                string[] texts = cell.Length == 0 ? [] : cell.Split(TextSeparator);
                fields.Add(texts.Length.ToString(CultureInfo.InvariantCulture));
                fields.AddRange(texts);
                break;
            default:
                ReadLists(cell, kind switch { ColumnKind.Tables => 3, ColumnKind.Lists => 2, _ => 1 }, fields);
                break;
        }
    }

    /// <summary>
    /// The cell is passed on as written once it parses as a 32-bit number: 2147483648 is refused,
    /// and so are blanks and decimal points.
    /// </summary>
    private static string ReadNumber(string cell) =>
        int.TryParse(cell, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _)
            ? cell
            : throw new FormatException($"\"{cell}\" is no whole number of the game's size.");

    private static void ReadLists(string cell, int depth, List<string> fields)
    {
        // A missing list has the count -1 and no elements, which keeps it apart from "[]" with its
        // count of 0.
        if (cell == Missing)
        {
            fields.Add("-1");
            return;
        }
        int position = 0;
        ReadList(cell, ref position, depth, fields);
        if (position < cell.Length) throw new FormatException($"\"{cell}\" goes on behind its last bracket.");
    }

    private static void ReadList(string cell, ref int position, int depth, List<string> fields)
    {
        Expect(cell, ref position, '[');
        int countAt = fields.Count;
        // Holds the count's place, as the count is known only after the elements, which must stand
        // behind it.
        fields.Add("");
        int count = 0;
        while (!Accept(cell, ref position, ']'))
        {
            // Each element but the first needs a comma before it. In "[1,]" the comma is taken,
            // then the empty element fails as a number.
            if (count++ > 0) Expect(cell, ref position, ',');
            if (depth > 1) ReadList(cell, ref position, depth - 1, fields);
            else fields.Add(ReadElement(cell, ref position));
        }
        fields[countAt] = count.ToString(CultureInfo.InvariantCulture);
    }

    private static string ReadElement(string cell, ref int position)
    {
        SkipBlanks(cell, ref position);
        // Takes any run of digits and minus signs; ReadNumber then refuses one like "1-2".
        int start = position;
        while (position < cell.Length && cell[position] is '-' or >= '0' and <= '9') position++;
        return ReadNumber(cell[start..position]);
    }

    private static void Expect(string cell, ref int position, char sign)
    {
        if (!Accept(cell, ref position, sign))
            throw new FormatException($"\"{cell}\" needs a '{sign}' at its character {position + 1}.");
    }

    /// <summary>
    /// Blanks are passed over even when the sign isn't there, so Expect names the place of the
    /// character that is wrong.
    /// </summary>
    private static bool Accept(string cell, ref int position, char sign)
    {
        SkipBlanks(cell, ref position);
        if (position >= cell.Length || cell[position] != sign) return false;
        position++;
        return true;
    }

    private static void SkipBlanks(string cell, ref int position)
    {
        while (position < cell.Length && cell[position] == ' ') position++;
    }
}
