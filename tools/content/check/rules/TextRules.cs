/*
 * Tests the texts in the tables for length, unknown tags and, for most names, duplicates. The
 * calls at the top state for a column how many lines of how many letters it has room for, and how
 * many numbered arguments the game fills in. Names go through the same test as other texts, as a
 * single line, before they are compared with each other. The limits are widened by a percentage on
 * the way, so the numbers in a report are larger than those in the calls.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using data;
using parameter;

namespace content.check.rules;

/// <summary>Texts fit their place on the screen and hold only tags that something fills.</summary>
internal sealed partial class TextRules(TableSet tables)
{
    /// <summary>In percent: where there's room for 100 wide letters, an ordinary text may have 120, as most letters are narrower.</summary>
    private const int Percent = 120;

    /// <summary>
    /// The names that may follow "pic=" in a tag. Empty keys are left out, so a bare "pic=" is
    /// reported.
    /// </summary>
    private static readonly HashSet<string> pictures_ =
        [.. Param.PicKeys.Where(key => key.Length > 0), "ticket0", "ticket1", "ticket2", "ticket3", "ticket4"];

    public static void Check(TableSet tables)
    {
        var rules = new TextRules(tables);
        rules.CheckNames();
        rules.CheckTexts();
    }

    private void CheckNames()
    {
        Name<MapChipData>(row => row.name, 14);
        Name<HouseData>(row => row.name, 14);
        Name<ItemData>(row => row.name, 14);
        Name<JobData>(row => row.name, 14);
        Name<EquipData>(row => row.name, 20);
        Name<MonsterData>(row => row.name, 14);
        Name<ValuableData>(row => row.name, 20);
        Name<CollectionData>(row => row.name, 20);
        Name<ResearchData>(row => row.nameText, 20);
        Name<SkillData>(row => row.nameText, 20, arguments: 1);
        // With once set to false, rows may share a name.
        Name<TrophyData>(row => row.nameText, 28, arguments: 1, once: false);
        Name<MissionData>(row => row.name, 28, arguments: 2, once: false);
    }

    private void CheckTexts()
    {
        Text<SkillData>(row => [row.explainText], 1, 26, arguments: 1);
        Text<FacilityData>(row => [row.explain], 3, 20);
        Text<ItemData>(row => [row.explain, row.explain2], 2, 30, arguments: 1);
        Text<ValuableData>(row => [row.explain], 2, 30);
        Text<TalkData>(row => row.text, 3, 30, arguments: 2);
        Text<EventMessageData>(row => [row.text], 3, 34, arguments: 3);
        Text<EventMessageData>(row => [row.title], 1, 34, arguments: 1);
        // The first explanation has three lines, the one after it a single line. The slices need a
        // list with at least one entry, as [1..] throws on an empty one.
        Text<TutorialData>(row => row.explains[..1], 3, 26, column: nameof(TutorialData.explains));
        Text<TutorialData>(row => row.explains[1..], 1, 28, column: nameof(TutorialData.explains));
        Text<BalloonData>(row => [row.text], 1, 12);
        Text<HintsData>(row => [row.text], 3, 30);
        Text<MonsterData>(row => row.bossComments ?? [], 3, 30);
        Text<SpecialBossData>(row => [row.comment], 3, 30);
        Text<AreaData>(row => [row.comment], 2, 32);
        Text<ResearchData>(row => [row.findTermTextBase], 1, 28, arguments: 4);
        Text<SlotData>(row => [row.name], 1, 28, arguments: 1);
    }

    /// <summary>
    /// Hands column on explicitly. Otherwise the compiler would pass the text of the lambda written
    /// here, which names no column of the row.
    /// </summary>
    private void Name<T>(Func<T, string> name, int length, int arguments = 0, bool once = true, [CallerArgumentExpression(nameof(name))] string column = "")
        where T : BaseData, new()
    {
        Text<T>(row => [name(row)], 1, length, arguments, column);
        var names = new HashSet<string>();
        // Spare rows may repeat a name. Of two equal names only the later row is reported, since
        // Add fails at the second.
        foreach (T row in TableSet.Rows<T>())
            if (once && !TableSet.IsSpare(row) && !names.Add(name(row)))
                tables.Fail(row, GetColumn(column), $"Another row is called \"{name(row)}\" as well.");
    }

    private void Text<T>(
        Func<T, string[]> texts, int lines, int length, int arguments = 0, [CallerArgumentExpression(nameof(texts))] string column = "")
        where T : BaseData, new()
    {
        foreach (T row in TableSet.Rows<T>())
            foreach (string text in texts(row))
                Test(row, GetColumn(column), text, lines, length * Percent / 100, arguments);
    }

    /// <summary>
    /// Finds the first word after "row.", so row =&gt; [row.explain, row.explain2] gives explain. A
    /// name passed as such doesn't match and comes back unchanged.
    /// </summary>
    private static string GetColumn(string expression) => Member().Match(expression) is { Success: true } member ? member.Groups[1].Value : expression;

    private void Test(BaseData row, string column, string text, int lines, int length, int arguments)
    {
        if (text.Contains('&')) tables.Fail(row, column, "An \"&\" cuts the text.");
        foreach (Match tag in Tag().Matches(text))
            if (!IsFilled(tag.Groups[1].Value, arguments)) tables.Fail(row, column, $"Nothing fills {tag.Value} here.");
        string[] parts = text.Split("<br>");
        // A line that is too long is wrapped, so it also takes up the room of the next one in the text's box.
        int needed = parts.Sum(part => Math.Max((Tag().Replace(part, "xx").Length + length - 1) / length, 1));
        if (text.Length > 0 && needed > lines)
            tables.Fail(row, column, $"\"{text}\" takes {needed} lines of {length} letters; there is room for {lines}.");
    }

    /// <summary>
    /// Numbered tags count from 0: with two arguments &lt;0&gt; and &lt;1&gt; are filled, &lt;2&gt;
    /// isn't. For colours and sizes only the beginning of the tag is tested, while a picture must
    /// have a known name.
    /// </summary>
    private static bool IsFilled(string tag, int arguments)
    {
        if (int.TryParse(tag, out int argument)) return argument < arguments;
        return tag is "br" or "name" or "point" || StringTag().IsMatch(tag) || tag.StartsWith("co=") || tag.StartsWith("si=") || tag is "/co" or "/si"
            || tag.StartsWith("pic=") && pictures_.Contains(tag["pic=".Length..]);
    }

    /// <summary>
    /// Matches empty brackets too, and IsFilled rejects those. A lone "&lt;" is no tag and counts
    /// as an ordinary letter.
    /// </summary>
    [GeneratedRegex("<([^<>]*)>")]
    private static partial Regex Tag();

    [GeneratedRegex("^[vs][0-9]$")]
    private static partial Regex StringTag();

    [GeneratedRegex(@"row\.(\w+)")]
    private static partial Regex Member();
}
