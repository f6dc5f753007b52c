/*
 * Picks a tool from a table by the first argument and hands it the arguments behind that one; the
 * number the tool returns becomes the program's exit code. Without arguments it packs, and a name
 * that isn't in the table prints the table as help and ends with 2. Proof and Samples are run from
 * the same table. The paths here are relative, so they hang on the folder the program is started
 * in.
 */
using System.Globalization;

namespace content;

/// <summary>The content build and its tools. A new tool is a new row here.</summary>
internal static class Program
{
    private static readonly (string Name, string Help, Func<string[], int> Run)[] commands_ =
    [
        ("pack", "[all]: makes the game's files from what has changed, or all of them", pack.Commands.Pack),
        ("names", "writes the names of all pictures and sounds for the game's code, after a change of a catalogue", pack.Commands.Names),
        ("translate", "[LANGUAGE]: adds new texts to a translation and takes out old ones, or tells what each language lacks", pack.Commands.Translate),
        ("missing", "[WORD]: pictures and animations that are still placeholders", pack.Commands.Missing),
        ("sound", "composes, checks and renders music and effects", args => synthesizer.Commands.Run(Path.Combine("content", "sounds"), args)),
        ("check", "[FOLDER]: tests the data tables; names file, line, column and rule of each fault", check.Commands.Check),
        ("balance", "writes the tables that follow a formula: levels, ranks, districts, pairs, arena", balance.Commands.Run),
        ("columns", "[TABLE]: the columns of the data tables, or the header line of one", check.Commands.Columns),
        ("row", "TABLE ID|WORD: a row with what its numbers stand for", check.Commands.Row),
        ("proof", "SET [NUMBER …]: prints what is painted for a set into artifacts/look/SET.png", Proof),
        ("samples", "FOLDER [FAMILY …]: paints contact sheets and scenes to judge the art by", Samples),
    ];

    private static int Main(string[] args)
    {
        // Numbers are read and written alike on every system.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args.Length == 0) args = ["pack"];
        // A miss gives an empty tuple, not null, so only its Run tells whether a row was found.
        if (Array.Find(commands_, c => c.Name == args[0]) is { Run: not null } command) return command.Run(args[1..]);
        foreach (var (name, help, _) in commands_) Console.WriteLine($"{name,-10}{help}");
        return 2;
    }

    /// <summary>
    /// Ends with 2 when no set is named and with 1 when the set or a picture is unknown. Both are
    /// tested before saving, so a mistyped name leaves the old picture as it is.
    /// </summary>
    private static int Proof(string[] args)
    {
        if (args.Length == 0) return 2;
        var works = painter.Gallery.All.Where(work => work.Set == args[0]).ToArray();
        if (works.Length == 0) return Refuse($"There is no set {args[0]}, only {string.Join(' ', painter.Gallery.All.Select(work => work.Set).Distinct())}.");
        if (args[1..].FirstOrDefault(id => !Array.Exists(works, work => work.Id == id)) is { } unknown)
            return Refuse($"{args[0]} has no {unknown}, only {string.Join(' ', works.Select(work => work.Id))}.");
        string picture = Path.Combine("artifacts", "look", args[0] + ".png");
        // Pictures come in the gallery's order, not in that of the arguments, and one named twice
        // is painted once.
        painter.Proof.Save(picture, works.Where(work => args.Length == 1 || args.Contains(work.Id)));
        Console.WriteLine(picture);
        return 0;
    }

    /// <summary>
    /// The reason goes to the error stream, so normal output holds only the path of a finished
    /// picture.
    /// </summary>
    private static int Refuse(string reason)
    {
        Console.Error.WriteLine(reason);
        return 1;
    }

    private static int Samples(string[] args)
    {
        if (args.Length == 0) return 2;
        painter.Samples.Paint(args[0], args[1..]);
        return 0;
    }
}
