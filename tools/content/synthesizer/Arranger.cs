/*
 * Turns the parts of a song into notes in two passes. The first reads the chord rows, which fixes
 * where parts and chords begin and how long the song is; the second goes through the voices and
 * can therefore look ahead to later chords. For each voice the chords are spread over its range,
 * its rows are split into timed words that append to voice.Notes, and at last the ringing notes
 * get their lengths. The field spread holds the chords of one voice at a time and is refilled for
 * the next.
 */
namespace synthesizer;

/// <summary>Lays the parts of a tune end to end and turns their words into notes.</summary>
public sealed class Arranger(Song song)
{
    /// <summary>The pitches in which the voice that is being arranged plays each chord.</summary>
    readonly Dictionary<Chord, int[]> spread = new(ReferenceEqualityComparer.Instance);

    /// <summary>
    /// Fills the song in place. Parts are matched by index with song.Parts, so that list has to be
    /// empty at the start.
    /// </summary>
    public void Play((string Name, SongText.Part Part)[] parts)
    {
        foreach (var (name, part) in parts)
        {
            if (!part.Rows.TryGetValue("chords", out var chords)) throw new FormatException($"part {name} has no chords");
            song.Parts.Add((song.Beats, name));
            foreach (string bar in chords.Bars)
            {
                // "F - - C" in a bar of four beats puts F on beat 0 and C on beat 3; "-" adds
                // nothing, so F goes on.
                Split(bar, song.Beats, song.BeatsInBar, (word, beat, _) =>
                {
                    if (word != "-") song.Chords.Add((beat, Chord.Read(word)));
                });
                song.Beats += song.BeatsInBar;
            }
        }
        foreach (var voice in song.Voices)
        {
            int[]? before = null;
            // Each chord leans on the pitches of the one before. Keys go by reference, so the same
            // chord name can lie differently at each place.
            foreach (var (_, chord) in song.Chords) spread[chord] = before = chord.Spread(voice.Count, voice.Low, voice.High, before);
            for (int i = 0; i < parts.Length; i++)
                if (parts[i].Part.Rows.TryGetValue(voice.Name, out var row))
                    Play(voice, parts[i].Part, row, song.Parts[i].Beat, i + 1 < parts.Length ? song.Parts[i + 1].Beat : song.Beats);
            // Only now, because the note that ends a ringing one may come in a later part.
            Ring(voice.Notes);
        }
    }

    /// <summary>A row that is shorter than its part starts again.</summary>
    void Play(Voice voice, SongText.Part part, SongText.Row row, double beat, double end)
    {
        var bars = row.Like is null ? row : part.Rows[row.Like];
        // The instruments raise force to the power 1.6, so dividing by 32 here makes Louder count
        // in decibels: 6 gives 1.54 times the force and about twice the amplitude.
        double force = 0.7 * Math.Pow(10, (part.Louder + row.Louder + (row.Like is null ? 0 : bars.Louder)) / 32);
        for (int bar = 0; beat < end; beat += song.BeatsInBar)
            Split(bars.Bars[bar++ % bars.Bars.Length], beat, song.BeatsInBar, (word, at, beats) => Add(voice, word, at, beats, force, row.Shift));
    }

    /// <summary>A bar is cut into as many equal steps as it has words; [ ] cuts one step again.</summary>
    static void Split(string bar, double beat, double beats, Action<string, double, double> add)
    {
        var words = new List<string>();
        int depth = 0;
        foreach (string word in bar.Replace("[", " [ ").Replace("]", " ] ").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Depth falls before it is tested, so the outermost "]" is dropped while inner ones
            // stay in the word for the next call. "c4 [d4 e4] -" becomes three words, the second
            // "[ d4 e4".
            if (word == "]" && --depth < 0) throw new FormatException($"']' too much in '{bar}'");
            if (depth > 0) words[^1] += " " + word;
            else if (word != "]") words.Add(word);
            if (word == "[") depth++;
        }
        for (int i = 0; i < words.Count; i++)
            if (words[i].StartsWith('[')) Split(words[i][1..], beat + beats * i / words.Count, beats / words.Count, add);
            else add(words[i], beat + beats * i / words.Count, beats / words.Count);
    }

    void Add(Voice voice, string word, double beat, double beats, double force, int shift)
    {
        var notes = voice.Notes;
        if (word == ".") return;
        if (word == "=") Hold(voice, beat, beats, force);
        else if (word == "-") Lengthen(voice, beat, beats);
        else
        {
            // Marks are peeled off the end in any order and add up: "c4!!" has 1.5625 times the
            // force.
            var (line, rings) = (0, true);
            for (; word[^1] is '!' or '?' or '\''; word = word[..^1])
                if (word[^1] == '\'') (beats, rings) = (beats * 0.5, false);
                else force *= word[^1] == '!' ? 1.25 : 0.7;
            foreach (string one in word.Split('+'))
                if (char.IsDigit(one[0]))
                    notes.Add(new(beat, beats, spread[song.ChordAt(beat)][one[0] - '1'] + shift, Math.Min(force, 1), one[0] - '1', rings));
                else notes.Add(new(beat, beats, one == "x" ? 0 : Chord.Pitch(one) + shift, Math.Min(force, 1), line++));
        }
    }

    static void Lengthen(Voice voice, double beat, double beats)
    {
        var notes = voice.Notes;
        if (notes.Count > 0 && notes[^1].Rings) return;
        // Steps such as thirds of a beat don't add up exactly, hence the tolerance.
        if (notes.Count == 0 || Math.Abs(notes[^1].End - beat) > 1e-6) throw new FormatException($"{voice.Name}: nothing to hold at beat {beat}");
        double start = notes[^1].Beat;
        for (int i = notes.Count - 1; i >= 0 && notes[i].Beat == start; i--) notes[i] = notes[i] with { Beats = beat + beats - start };
    }

    /// <summary>Plays "=": each chord is held until the next one. A note that both chords have goes on instead of starting again.</summary>
    void Hold(Voice voice, double beat, double beats, double force)
    {
        var notes = voice.Notes;
        for (int i = 0; i < song.Chords.Count; i++)
        {
            double from = Math.Max(beat, song.Chords[i].Beat);
            double to = Math.Min(beat + beats, i + 1 < song.Chords.Count ? song.Chords[i + 1].Beat : song.Beats);
            if (to <= from) continue;
            foreach (var (pitch, line) in spread[song.Chords[i].Chord].Select((p, l) => (p, l)))
            {
                // The line must match as well as the pitch. This also joins one "=" to the next
                // across bars.
                int last = notes.FindLastIndex(n => n.Line == line);
                if (last >= 0 && notes[last].Pitch == pitch && Math.Abs(notes[last].End - from) < 1e-6)
                    notes[last] = notes[last] with { Beats = to - notes[last].Beat };
                else notes.Add(new(from, to - from, pitch, force, line));
            }
        }
    }

    void Ring(List<Note> notes)
    {
        for (int i = 0; i < notes.Count; i++)
            if (notes[i] is { Rings: true } note)
            {
                double again = notes.Skip(i + 1).FirstOrDefault(n => n.Line == note.Line && n.Beat > note.Beat)?.Beat ?? song.Beats;
                // Without a later chord the default tuple gives beat 0, which stands for none
                // below.
                double change = song.Chords.FirstOrDefault(c => c.Beat > note.Beat + 1e-6).Beat;
                notes[i] = note with { Beats = Math.Min(again, change > 0 ? change : song.Beats) - note.Beat };
            }
    }
}
