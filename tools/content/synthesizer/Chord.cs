namespace synthesizer;

/// <summary>A chord by name: "F", "Dm7", "C7/E". Bass and tones are pitch classes, c = 0; the first tone is the root.</summary>
public sealed record Chord(string Name, int Bass, int[] Tones)
{
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["dim"] = [0, 3, 6],
        ["aug"] = [0, 4, 8],
        ["sus"] = [0, 5, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["7sus"] = [0, 5, 7, 10],
        ["dim7"] = [0, 3, 6, 9],
        ["m7b5"] = [0, 3, 6, 10],
        ["add9"] = [0, 4, 7, 2],
        ["9"] = [0, 4, 10, 2],
        ["m9"] = [0, 3, 10, 2],
        ["maj9"] = [0, 4, 11, 2],
        ["7b9"] = [0, 4, 10, 1],
    };

    public static Chord Read(string name)
    {
        int slash = name.IndexOf('/');
        string upper = slash < 0 ? name : name[..slash];
        int length = upper.Length > 1 && upper[1] is '#' or 'b' ? 2 : 1;
        if (!Kinds.TryGetValue(upper[length..], out int[]? steps)) throw new FormatException($"unknown chord '{name}'");
        int root = PitchClass(upper[..length]);
        return new(name, slash < 0 ? root : PitchClass(name[(slash + 1)..]), [.. steps.Select(s => (root + s) % 12)]);
    }

    public static int PitchClass(string note)
    {
        int letter = "c d ef g a b".IndexOf(char.ToLowerInvariant(note[0]));
        if (letter < 0 || note[0] == ' ') throw new FormatException($"unknown note '{note}'");
        return (letter + (note.Length < 2 ? 0 : note[1] == '#' ? 1 : note[1] == 'b' ? 11 : 0)) % 12;
    }

    /// <summary>"c4" is 60, "f#4" 66, "bb3" 58.</summary>
    public static int Pitch(string note)
    {
        if (note.Length < 2 || !char.IsDigit(note[^1])) throw new FormatException($"unknown note '{note}'");
        return PitchClass(note[..1]) + (note.Length < 3 ? 0 : note[1] == '#' ? 1 : -1) + 12 * (note[^1] - '0' + 1);
    }

    /// <summary>
    /// The chord spread over <paramref name="count"/> voices between two pitches, as near as possible to the
    /// voices before it, so that each voice keeps its note or moves by a step.
    /// </summary>
    public int[] Spread(int count, int low, int high, int[]? before)
    {
        // A root with a tone right beside it, as in maj7, is left to the bass: above, the two would sound harsh.
        int[] tones = Tones.Any(t => (t - Tones[0] + 12) % 12 is 1 or 11) ? Tones[1..] : Tones;
        int[] choice;
        while ((choice = [.. Enumerable.Range(low, high - low + 1).Where(p => tones.Contains(p % 12))]).Length < count) low--;
        int[] best = [];
        double least = double.MaxValue;
        Pick([], 0);
        return best;

        void Pick(int[] voices, int from)
        {
            if (voices.Length == count)
            {
                double cost = Cost(voices, low, high, before);
                if (cost < least) (least, best) = (cost, voices);
                return;
            }
            for (int i = from; i < choice.Length; i++) Pick([.. voices, choice[i]], i + 1);
        }
    }

    double Cost(int[] voices, int low, int high, int[]? before)
    {
        double cost = Math.Abs(voices.Average() - (low + high) / 2.0) * 0.4;
        for (int i = 0; i < voices.Length; i++)
        {
            if (before is not null) cost += Math.Abs(voices[i] - before[i]);
            if (i > 0 && voices[i] - voices[i - 1] == 1) cost += i == voices.Length - 1 ? 12 : 4;
        }
        // The third and the seventh make the chord; root and fifth are in the bass or missed by nobody.
        for (int t = 1; t < Tones.Length; t++)
            if (t != 2 && !voices.Any(v => v % 12 == Tones[t])) cost += 9;
        return cost + 5 * (voices.Length - voices.Select(v => v % 12).Distinct().Count());
    }
}
