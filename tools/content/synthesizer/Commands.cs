/*
 * Matches the typed words against list patterns and hands each command to the class that does the
 * work. Tunes are read afresh from their text files in the folder for each command that needs the
 * notes. The result is the exit code: 0 when a command ran, 2 when no pattern fitted and the usage
 * was printed. Failures come out as exceptions.
 */
using System.Globalization;

namespace synthesizer;

/// <summary>What a composer types: <c>dotnet run --project tools/content -- sound check main</c> and so on.</summary>
public static class Commands
{
    private const string Usage = """
        sound render [TUNE …]               renders what changed, or the named ones; prints the measurements
        sound check TUNE                    reads the notes and says what is worth a second look
        sound balance TUNE                  loudness of each voice in each part
        sound roll TUNE FROM TO PNG         draws the notes between two beats
        sound cut TUNE VOICE FROM TO FILE   a voice ("all") between two seconds, as .png, .wav or .ogg
        sound levels                        loudness of all effects, and how much each tune jumps where it repeats
        sound voices                        measures every recipe
        sound heard RECORDING               tells which tunes and effects are heard when in a recording of the game
        """;

    /// <summary>TUNE is a name in the given folder, such as "main".</summary>
    public static int Run(string folder, string[] args)
    {
        Song Tune(string name) => SongText.Read(Path.Combine(folder, name + ".txt"));
        switch (args)
        {
            // Has to stand before the next case, whose slice would match an empty list of names
            // too.
            case ["render"]: Rendering.RenderChanged(folder); break;
            case ["render", .. var names]:
                foreach (string name in names) Measure.Print(Tune(name), Rendering.Render(Path.Combine(folder, name + ".txt")));
                break;
            case ["check", var name]: Critic.Read(Tune(name)); break;
            case ["balance", var name]: Measure.Balance(Tune(name)); break;
            case ["roll", var name, var from, var to, var file]: Picture.Roll(Tune(name), file, Number(from), Number(to)); break;
            case ["cut", var name, var voice, var from, var to, var file]: Cut(Tune(name), voice, Number(from), Number(to), file); break;
            case ["levels"]: Measure.Levels(folder); break;
            case ["voices"]: Measure.Voices(); break;
            case ["heard", var recording]: Listener.Print(folder, recording); break;
            default:
                Console.WriteLine(Usage);
                return 2;
        }
        return 0;
    }

    /// <summary>
    /// The invariant culture makes "1.5" mean the same on every machine; other text throws.
    /// </summary>
    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    private static void Cut(Song song, string voice, double from, double to, string file)
    {
        float[][] sides = voice == "all" ? Studio.Render(song) : Studio.Mix(song, voice);
        // An end beyond the sound is cut to its length, but the start has to lie within it. Ranges
        // copy arrays, so the fade below leaves the rendered sound alone.
        float[][] part = [.. sides.Select(s => s[(int)(from * Instrument.Rate)..Math.Min(s.Length, (int)(to * Instrument.Rate))])];
        // Fades the last second to exactly zero, so the cut doesn't end in a click.
        foreach (float[] side in part)
            for (int i = 0; i < Math.Min(side.Length, Instrument.Rate); i++) side[^(i + 1)] *= i / (float)Instrument.Rate;
        // The ending of the name picks the format, and anything but .png and .wav becomes Ogg.
        if (file.EndsWith(".png")) Picture.Signal(part, file);
        else if (file.EndsWith(".wav")) Files.WriteWave(file, part);
        else Files.WriteOgg(file, part, loop: false, "");
    }
}
