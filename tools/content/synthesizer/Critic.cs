/*
 * Checks an arranged song by rules of thumb and prints to the console, changing nothing. Read
 * first lists the range of each pitched voice and collects those that sing a single line. These
 * tunes are then tested for singability, all pitched voices for clashes with each other, and the
 * tunes once more for moving in parallel with the voice named "bass". Notes of pitch 0 count as
 * unpitched or as silence.
 */
namespace synthesizer;

/// <summary>Reads a song as a composition teacher would and prints what is worth a second look.</summary>
public static class Critic
{
    public static void Read(Song song)
    {
        Console.WriteLine($"{song.Title}: {song.Beats / song.BeatsInBar} bars, {song.Time(song.Beats):0.0} s");
        int[] scale = Scale(song.Key);
        var tunes = new List<(Voice Voice, Note[] Notes)>();
        foreach (var voice in song.Voices.Where(v => v.Notes.Any(n => n.Pitch > 0)))
        {
            // Sorted because the checks below take the neighbour in the array for the next note in
            // time.
            var notes = voice.Notes.OrderBy(n => n.Beat).ToArray();
            int inKey = notes.Count(n => scale.Contains(n.Pitch % 12)) * 100 / notes.Length;
            Console.WriteLine($"{voice.Name,-9} {notes.Length,4} notes {Name(notes.Min(n => n.Pitch))} to {Name(notes.Max(n => n.Pitch))}, {inKey} % in {song.Key}");
            if (notes.All(n => n.Line == 0) && Recipes.All[voice.Recipe].Sings) tunes.Add((voice, notes));
        }
        foreach (var (voice, notes) in tunes) Tune(song, voice, notes);
        Together(song);
        var bass = song.Voices.FirstOrDefault(v => v.Name == "bass");
        if (bass is not null) foreach (var (voice, notes) in tunes) Parallels(song, voice.Name, notes, [.. bass.Notes]);
    }

    /// <summary>Can it be sung: chord tones on strong beats, steps rather than leaps, room to breathe.</summary>
    static void Tune(Song song, Voice voice, Note[] notes)
    {
        var (strong, tones, steps, leaps, start) = (0, 0, 0, 0, notes[0].Beat);
        var phrases = new List<double>();
        for (int i = 0; i < notes.Length; i++)
        {
            var note = notes[i];
            // A gap of more than 0.4 beats ends the phrase. Then next is null and move 0, so a
            // leap across a breath isn't counted.
            var next = i + 1 < notes.Length && notes[i + 1].Beat - note.End <= 0.4 ? notes[i + 1] : null;
            int move = next is null ? 0 : next.Pitch - note.Pitch;
            if (next is null)
            {
                phrases.Add(note.End - start);
                if (i + 1 < notes.Length) start = notes[i + 1].Beat;
            }
            if (Math.Abs(move) is 1 or 2) steps++;
            if (Math.Abs(move) > 4) leaps++;
            // Six semitones are a tritone, as from c4 to f#4; ten and more go beyond a major
            // sixth.
            if (Math.Abs(move) is 6 or > 9) Console.WriteLine($"  {Place(song, note)} {voice.Name}: {Name(note.Pitch)} to {Name(next!.Pitch)} is hard to sing");
            if (!Strong(song, note.Beat)) continue;
            strong++;
            var chord = song.ChordAt(note.Beat);
            // A foreign note is forgiven if it moves on by one or two semitones. One that is
            // repeated or ends its phrase has move 0 and is reported.
            if (chord.Tones.Contains(note.Pitch % 12)) tones++;
            else if (Math.Abs(move) is 0 or > 2)
                Console.WriteLine($"  {Place(song, note)} {voice.Name}: {Name(note.Pitch)} is strange to {chord.Name} and doesn't resolve by a step");
        }
        Console.WriteLine($"  {voice.Name}: {tones * 100 / Math.Max(1, strong)} % chord tones on strong beats, {steps * 100 / notes.Length} % steps, {leaps * 100 / notes.Length} % leaps, "
            + $"phrases of {string.Join(' ', phrases.Select(p => $"{p:0.#}"))} beats");
    }

    /// <summary>In a bar with an even number of beats every second one is strong, in others only the first.</summary>
    static bool Strong(Song song, double beat) => beat % (song.BeatsInBar % 2 == 0 ? 2 : song.BeatsInBar) < 0.01;

    /// <summary>Prints notes a semitone apart that sound together too long, and low notes so close that they sound thick.</summary>
    static void Together(Song song)
    {
        // The order by beat lets the inner loop stop at the first note that starts after the outer
        // one has ended, and makes all[j] the start of the overlap.
        var all = song.Voices.SelectMany(v => v.Notes.Where(n => n.Pitch > 0).Select(n => (Voice: v.Name, Note: n))).OrderBy(n => n.Note.Beat).ToArray();
        var said = new HashSet<string>();
        for (int i = 0; i < all.Length; i++)
            for (int j = i + 1; j < all.Length && all[j].Note.Beat < all[i].Note.End; j++)
            {
                var (low, high) = all[i].Note.Pitch < all[j].Note.Pitch ? (all[i], all[j]) : (all[j], all[i]);
                int apart = high.Note.Pitch - low.Note.Pitch;
                double beats = Math.Min(low.Note.End, high.Note.End) - all[j].Note.Beat;
                // Notes a semitone apart may sound together for a moment, on a strong beat for an even shorter one.
                string? what = apart is 1 or 13 && beats >= (Strong(song, all[j].Note.Beat) ? 0.45 : 0.75) ? "rubs"
                    : apart is > 0 and < 6 && high.Note.Pitch < 50 && beats >= 0.5 ? "is thick" : null;
                // The set lets each pair of voices be named once per place, even if several of
                // their notes clash there.
                if (what is not null && said.Add($"{Place(song, all[j].Note)}{low.Voice}{high.Voice}"))
                    Console.WriteLine($"  {Place(song, all[j].Note)} {low.Voice} {Name(low.Note.Pitch)} {what} with {high.Voice} {Name(high.Note.Pitch)} for {beats:0.##}");
            }
    }

    /// <summary>Octaves and fifths that move along with the bass make two voices sound like one.</summary>
    static void Parallels(Song song, string name, Note[] tune, Note[] bass)
    {
        // The pitches one beat earlier, 0 for a rest. Voices are compared on whole beats only.
        var (top, low) = (0, 0);
        for (double beat = 0; beat < song.Beats; beat++)
        {
            var note = tune.FirstOrDefault(n => n.Beat <= beat && n.End > beat);
            var (newTop, newLow) = (note?.Pitch ?? 0, bass.FirstOrDefault(n => n.Beat <= beat && n.End > beat)?.Pitch ?? 0);
            int apart = (newTop - newLow) % 12;
            // The interval must stay the same while both move in the same direction: a tune from
            // 67 to 69 over a bass from 48 to 50 keeps 19 semitones, 7 after the remainder, and so
            // makes fifths.
            if (top > 0 && low > 0 && newTop > 0 && newLow > 0 && apart is 0 or 7 && (top - low) % 12 == apart && (newTop - top) * (newLow - low) > 0)
                Console.WriteLine($"  {Place(song, note!)} {name}: parallel {(apart == 0 ? "octaves" : "fifths")} with the bass");
            (top, low) = (newTop, newLow);
        }
    }

    static string Place(Song song, Note note)
    {
        // The tolerance gives a note that falls a hair before a part through rounding to that
        // part.
        var part = song.Parts.Last(p => p.Beat <= note.Beat + 1e-6);
        // Bar and beat count from 1. In bars of four, beat 22 in a part that starts at 16 is
        // "2.3".
        return $"{part.Name} {(int)((note.Beat - part.Beat) / song.BeatsInBar) + 1}.{note.Beat % song.BeatsInBar + 1:0.##}";
    }

    static int[] Scale(string key)
    {
        // The key is a note and a mode, as in "d minor"; any mode but "minor" is read as major.
        string[] words = key.Split(' ');
        int[] steps = words[1] == "minor" ? [0, 2, 3, 5, 7, 8, 10] : [0, 2, 4, 5, 7, 9, 11];
        return [.. steps.Select(s => (s + Chord.PitchClass(words[0])) % 12)];
    }

    /// <summary>
    /// Each pitch class takes two characters of the string: 61 has remainder 1, which gives "c#",
    /// and octave 61 / 12 - 1 = 4.
    /// </summary>
    static string Name(int pitch) => $"{"c c#d ebe f f#g aba bbb ".Substring(pitch % 12 * 2, 2).Trim()}{pitch / 12 - 1}";
}
