/*
 * Reads the columns with scripts and tests them as conditions or as commands against
 * ScriptGrammar. CheckLine judges a line by itself: a known code, the right number of arguments,
 * and values that fit. Only when the commands of a row pass does CheckOrder follow them from first
 * to last, since it reads the numbers without testing them again. CheckOpeners then looks at the
 * commands of the events together, to see that the closed parts of the game and the menus are
 * opened. Faults go to the shared TableSet, whose count of faults also decides whether CheckOrder
 * runs.
 */
using System.Runtime.CompilerServices;
using data;
using static ext.util.Script;
using Type = ext.util.Script.Type;

namespace content.check.rules;

/// <summary>Every line of every script is complete, names what exists, and does what its author expects.</summary>
internal sealed class ScriptRules(TableSet tables)
{
    /// <summary>
    /// The id of the event whose commands must begin with a camera scroll.
    /// </summary>
    private const int Opening = 21;

    /// <summary>What only friends or the server can bring about.</summary>
    private static readonly Type[] online_ = [Type.FriendHelperCount, Type.FriendMaxNum, Type.FriendMonsterNum, Type.FriendlyRateMoreThan1];

    /// <summary>What a purchase can be paid with.</summary>
    private static readonly Type[] payable_ = [Type.Coin, Type.Point, Type.Item, Type.Valuable];

    /// <summary>Parts of the game that stay shut until a script opens them.</summary>
    private static readonly Type[] openers_ =
    [
        Type.EnableDangeon, Type.EnableRankExpGet, Type.EnableVisitor, Type.EnableResident, Type.EnableHighSpeed, Type.EnableBuildSkip,
        Type.EnableGacha, Type.EnableRealm,
    ];

    /// <summary>
    /// The menus that need an event to open them; the numbers are compared with the argument of
    /// MenuOpen.
    /// </summary>
    private static readonly int[] menus_ = [1, 3, 4, 5, 7];

    public static void Check(TableSet tables)
    {
        var rules = new ScriptRules(tables);
        rules.CheckConditions();
        rules.CheckCommands();
        rules.CheckOpeners();
    }

    private void CheckConditions()
    {
        Conditions<EventData>(row => row.termScript);
        Conditions<TutorialData>(row => row.startTermScript);
        Conditions<TutorialData>(row => row.endTermScript, needed: "An empty list counts as done: the step would never show.");
        Conditions<TrophyData>(row => row.findScript);
        Conditions<TrophyData>(row => row.termScript, needed: "An empty list counts as never.");
        Conditions<MissionData>(row => row.challengeScr);
        Conditions<ResearchData>(row => row.findTermScript);
        Conditions<ValuableData>(row => row.saleTerm);
        Conditions<ValuableData>(row => row.buyTerm);
        Conditions<MaterialShopData>(row => row.saleTerm);
        Conditions<JobData>(row => row.saleCond);
        Conditions<MonsterData>(row => row.saleCond);
        Conditions<SpecialBossData>(row => row.AppearTerm);
        Conditions<CampaignData>(row => row.clearTerm);
        // Comes on top of the test of the grammar, which lets through other types and comparisons.
        // A price must be of a payable type and end with COMPARA_OVER. A list that is null is
        // skipped here, as ProgressRules reports it.
        foreach (ValuableData row in TableSet.Rows<ValuableData>())
            foreach (int[] line in row.buyTerm ?? [])
                if (!payable_.Contains((Type)line.FirstOrDefault()) || line[^1] != COMPARA_OVER)
                    tables.Fail(row, nameof(row.buyTerm), $"{Write(line)} can't be paid: only 6, 7, 23 and 91 can, with the comparison 1.");
    }

    /// <summary>
    /// Tests one column of conditions in each row of T. Passing needed makes an empty list a fault
    /// and gives its message; without it, null and an empty list both pass.
    /// </summary>
    private void Conditions<T>(Func<T, int[][]?> script, string? needed = null, [CallerArgumentExpression(nameof(script))] string column = "")
        where T : BaseData, new()
    {
        // The compiler passes the text of the lambda, such as "row => row.findScript", and the
        // part after the last dot is the name of the column.
        string name = column[(column.LastIndexOf('.') + 1)..];
        foreach (T row in TableSet.Rows<T>())
        {
            int[][]? lines = script(row);
            if (needed != null && lines is not { Length: > 0 }) tables.Fail(row, name, needed);
            foreach (int[] line in lines ?? [])
            {
                CheckLine(row, name, line, ScriptGrammar.Conditions, "condition");
                // Campaigns and events may depend on friends. Everything else must also come to players without friends.
                if (row is not (CampaignData or EventData) && online_.Contains((Type)line.FirstOrDefault()))
                    tables.Fail(row, name, $"{Write(line)} needs friends, who may be away for ever.");
            }
        }
    }

    /// <summary>
    /// Stops at the first fault in the shape of a line, because the arguments can only be matched
    /// with their kinds when the length is right.
    /// </summary>
    private void CheckLine(BaseData row, string column, int[] line, Dictionary<Type, ScriptGrammar.Argument[]> grammar, string use)
    {
        // The test for an empty line must come first, as line[0] would throw on it.
        if (line.Length == 0 || !grammar.TryGetValue((Type)line[0], out ScriptGrammar.Argument[]? arguments))
        {
            tables.Fail(row, column, $"{Write(line)} is no {use}.");
            return;
        }
        // The code itself takes one place: a condition on an item has three arguments and so needs
        // exactly four numbers.
        if (line.Length != arguments.Length + 1)
        {
            tables.Fail(row, column, $"{Write(line)} ({(Type)line[0]}) takes {arguments.Length} arguments: {string.Join(", ", arguments)}.");
            return;
        }
        // Goes on after a bad value, so one line can give several faults.
        for (int i = 0; i < arguments.Length; i++)
            if (!ScriptGrammar.Fits(arguments[i], line[i + 1]))
                tables.Fail(row, column, $"{Write(line)} ({(Type)line[0]}): {line[i + 1]} is no {arguments[i]}.");
    }

    private void CheckCommands()
    {
        Commands<EventData>(row => row.execScript);
        Commands<TutorialData>(row => row.firstTouchScript);
        Commands<TutorialData>(row => row.everyTouchScript);
        Commands<ResearchData>(row => row.effectScript);
        Commands<SlotData>(row => row.execScript);
        Commands<PvPBattleData>(row => row.bonusItem);
        Commands<CampaignData>(row => row.bonusScript);
    }

    private void Commands<T>(Func<T, int[][]?> script, [CallerArgumentExpression(nameof(script))] string column = "") where T : BaseData, new()
    {
        string name = column[(column.LastIndexOf('.') + 1)..];
        foreach (T row in TableSet.Rows<T>())
        {
            int[][] lines = script(row) ?? [];
            // Remembers the number of faults, so that a fault in any line of this row keeps
            // CheckOrder from running. That method relies on line[0], on line[1] of a talk and on
            // the row of the talk being there.
            int before = tables.Faults.Count;
            foreach (int[] line in lines) CheckLine(row, name, line, ScriptGrammar.Commands, "command");
            if (tables.Faults.Count == before) CheckOrder(row, name, lines);
        }
    }

    /// <summary>
    /// Follows the commands with four flags: inside a random pickup, a pause has occurred, a screen
    /// is open, and that screen shows a present. Talk, Delay, Talk passes, while Talk, Talk is
    /// reported at the second.
    /// </summary>
    private void CheckOrder(BaseData row, string column, int[][] lines)
    {
        bool isPicking = false, hasPaused = false, hasScreen = false, hasPresent = false;
        foreach (int[] line in lines)
        {
            var type = (Type)line[0];
            // The comparison catches a begin inside a pickup (true == true) and an end outside one
            // (false == false). The second half catches a pause inside.
            if (type is Type.RandomPickupBegin or Type.RandomPickupEnd && isPicking == (type == Type.RandomPickupBegin)
                || isPicking && ScriptGrammar.Pauses(type))
                tables.Fail(row, column, $"{Write(line)}: [42, n] and [43] come in pairs, without a pause between them.");
            // Updated only after the test above, which needs the state before this line.
            isPicking = type == Type.RandomPickupBegin || isPicking && type != Type.RandomPickupEnd;
            // A pause closes the question of the open screen, but hasPaused stays true to the end
            // of the script. hasPresent can keep its old value, as it's read only while hasScreen
            // is true.
            if (ScriptGrammar.Pauses(type)) (hasPaused, hasScreen) = (true, false);
            // Commands inside a pickup are left out of the test of screens and don't change its
            // flags.
            if (isPicking || !ScriptGrammar.OpensScreen(type)) continue;
            // Several presents can follow one another without a pause, as one page shows them all.
            bool isPresent = type is Type.Item or Type.Building;
            // Item, Building passes because both are presents. Item, Talk and Talk, Item are
            // faults, as both neighbours must be presents.
            if (hasScreen && !(isPresent && hasPresent))
                tables.Fail(row, column, $"{Write(line)} needs [32, 1] before it, or it covers the screen that should come first.");
            if (hasPaused && type == Type.Talk && TableSet.Find<TalkData>(line[1])!.text.Any(page => page.Contains("<0>")))
                tables.Fail(row, column, $"{Write(line)}: after a pause nothing fills the <0> of this talk.");
            (hasScreen, hasPresent) = (true, isPresent);
        }
        // Reached with isPicking still true only if the last begin had no end after it.
        if (isPicking) tables.Fail(row, column, "A [42, n] without [43] swallows all later scripts.");
    }

    private void CheckOpeners()
    {
        // Only the commands of events count here; an opener in a tutorial or a study doesn't
        // satisfy the tests below.
        int[][] lines = [.. TableSet.Rows<EventData>().SelectMany(row => row.execScript ?? [])];
        foreach (Type type in openers_)
            if (!Array.Exists(lines, line => line is [var code, ..] && code == (int)type))
                tables.Fail<EventData>($"No event runs [{(int)type}] ({type}), so that part of the game never opens.");
        // The pattern asks for exactly two numbers, the code and the menu.
        foreach (int menu in menus_)
            if (!Array.Exists(lines, line => line is [(int)Type.MenuOpen, var opened] && opened == menu))
                tables.Fail<EventData>($"No event opens the menu {menu}.");
        // If the event doesn't exist, nothing is reported here. If it has no commands, or null,
        // the pattern can't match and the fault is given.
        if (TableSet.Find<EventData>(Opening) is { } opening && opening.execScript is not [[(int)Type.CameraScroll, ..], ..])
            tables.Fail(opening, nameof(opening.execScript), "The opening begins with [86, x, y], which goes to the first land.");
    }

    /// <summary>
    /// Writes a line as it stands in the messages, such as [42, 3]; an empty line becomes [].
    /// </summary>
    private static string Write(int[] line) => "[" + string.Join(", ", line) + "]";
}
