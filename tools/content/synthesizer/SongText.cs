/*
 * Turns a text file into a Song in two stages. Read first goes through the lines: those before the
 * first part go to Header, later ones to AddRow, which collects rows in the current part. Only
 * then does it hand the parts, in the order the header gave, to an Arranger that works on the same
 * Song, which Read returns.
 */
using System.Globalization;

namespace synthesizer;

/// <summary>Reads the text format for tunes and effects, described in content/sounds/README.md.</summary>
public sealed class SongText
{
    /// <summary>What one voice plays in a part: bars, or another voice's row shifted by semitones.</summary>
    public sealed record Row(double Louder, string[] Bars, string? Like = null, int Shift = 0);

    /// <summary>
    /// A part made like another starts with its rows in a dictionary of its own, so replacing a row
    /// here leaves the other part as it was. Louder is not taken over and starts at 0.
    /// </summary>
    public sealed class Part(Part? like = null)
    {
        public double Louder;
        public Dictionary<string, Row> Rows { get; } = like is null ? [] : new(like.Rows);
    }

    readonly Song song = new();
    readonly Dictionary<string, Part> parts = [];
    string[] order = [];

    public static Song Read(string path)
    {
        var text = new SongText();
        var (part, number) = ((Part?)null, 0);
        foreach (string full in File.ReadLines(path))
        {
            number++;
            // Everything after a semicolon is a comment. Skipped lines have been counted already,
            // so error messages give the true line number.
            string line = full.Split(';')[0].Trim();
            if (line.Length == 0) continue;
            try
            {
                string[] words = line.Split('|')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
                // In "part b like a" the fourth word names the model, which must have been read
                // before; otherwise the lookup fails and is reported with this line's number.
                if (words[0] == "part") text.parts[words[1]] = part = new(words.Length > 3 ? text.parts[words[3]] : null);
                else if (part is null) text.Header(words);
                else text.AddRow(part, words, line);
            }
            catch (Exception e) when (e is FormatException or KeyNotFoundException or IndexOutOfRangeException)
            {
                throw new FormatException($"{path}:{number}: {e.Message}");
            }
        }
        // Parts are looked up only after the last line, so the order may name parts that come
        // further down.
        new Arranger(text.song).Play([.. text.order.Select(name =>
            (name, text.parts.TryGetValue(name, out var p) ? p : throw new FormatException($"{path}: part {name} is missing")))]);
        return text.song;
    }

    void Header(string[] words)
    {
        string rest = string.Join(' ', words[1..]);
        switch (words[0])
        {
            case "title": song.Title = rest; break;
            case "key": song.Key = rest; break;
            case "tempo": song.Tempo = Number(rest); break;
            case "swing": song.Swing = Number(rest); break;
            case "level": song.Level = Number(rest); break;
            case "beats": song.BeatsInBar = (int)Number(rest); break;
            case "loop": song.Loop = true; break;
            case "order": order = words[1..]; break;
            case "voice": song.Voices.Add(ReadVoice(words)); break;
            default: throw new FormatException($"unknown word '{words[0]}'");
        }
    }

    static Voice ReadVoice(string[] words)
    {
        // Checking the recipe here ties the error to its line instead of letting it surface in
        // Studio.Mix.
        var voice = new Voice(words[1], Recipes.All.ContainsKey(words[2]) ? words[2] : throw new FormatException($"no recipe '{words[2]}'"));
        // Settings come in pairs, as in "gain -3 pan 20". A last word without a value runs past
        // the array, which Read reports as a format error.
        for (int i = 3; i < words.Length; i += 2)
            switch (words[i])
            {
                case "gain": voice.Gain = Number(words[i + 1]); break;
                case "pan": voice.Pan = Number(words[i + 1]); break;
                case "room": voice.Room = Number(words[i + 1]); break;
                case "tones": voice.Count = (int)Number(words[i + 1]); break;
                case "from": voice.Low = Chord.Pitch(words[i + 1]); break;
                case "to": voice.High = Chord.Pitch(words[i + 1]); break;
                default: throw new FormatException($"unknown setting '{words[i]}'");
            }
        return voice;
    }

    /// <summary>
    /// A line of a part: "louder -2" (decibels), "name -3 | bar | bar |" (decibels), "name+ | more bars |" or "name as other 12 -3" (semitones, decibels).
    /// </summary>
    void AddRow(Part part, string[] words, string line)
    {
        // "lead+" and "lead" give the same name; the difference from words[0] later tells that
        // bars are to be appended.
        string name = words[0].TrimEnd('+');
        if (name == "louder") part.Louder = Number(words[1]);
        else if (name != "chords" && song.Voices.All(v => v.Name != name)) throw new FormatException($"no voice '{name}'");
        else if (words.Length > 2 && words[1] == "as")
            part.Rows[name] = new(words.Length > 4 ? Number(words[4]) : 0, [], words[2], words.Length > 3 ? (int)Number(words[3]) : 0);
        else
        {
            // "lead -3 | a | b |" splits into four pieces: the first is dropped here and the empty
            // one after the closing bar line below, leaving a and b. Empty bars in between remain.
            string[] bars = line.Split('|', StringSplitOptions.TrimEntries)[1..];
            if (bars.Length > 0 && bars[^1].Length == 0) bars = bars[..^1];
            if (bars.Length == 0) throw new FormatException("a row needs bars");
            // Without a plus the row replaces one of the same name, including one taken over from
            // another part. With a plus the row must exist already and keeps its loudness.
            part.Rows[name] = words[0] == name ? new(words.Length > 1 ? Number(words[1]) : 0, bars)
                : part.Rows[name] with { Bars = [.. part.Rows[name].Bars, .. bars] };
        }
    }

    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
