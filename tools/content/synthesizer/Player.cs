namespace synthesizer;

/// <summary>Plays the written notes as a person would: groups them into phrases, leans on the beat, is never quite even.</summary>
public static class Player
{
    public static List<Tone[]> Phrases(Song song, Voice voice, bool sings, Random chance)
    {
        var phrases = new List<Tone[]>();
        if (voice.Notes.Count == 0) return phrases;
        double middle = voice.Notes.Average(n => n.Pitch);
        foreach (var line in voice.Notes.GroupBy(n => sings ? n.Line : 0))
        {
            var notes = line.OrderBy(n => n.Beat).ToArray();
            var phrase = new List<Tone>();
            for (int i = 0; i < notes.Length; i++)
            {
                var note = notes[i];
                double start = song.Time(note.Beat);
                bool last = i + 1 == notes.Length || notes[i + 1].Beat - note.End > 1e-6;
                double force = note.Force * Lean(note.Beat % song.BeatsInBar, song.BeatsInBar) * (0.97 + 0.06 * chance.NextDouble());
                if (sings)
                {
                    // Higher notes are a little louder, a phrase gets louder in its first notes, its last note is softer.
                    force *= 1 + (note.Pitch - middle) * 0.008 - (last && phrase.Count > 2 ? 0.07 : 0);
                    force *= 0.95 + 0.09 * Math.Sin(Math.PI * Math.Min(1, phrase.Count / 8.0));
                }
                else
                {
                    // Chords are rolled from below, single notes land a few milliseconds off.
                    int below = notes.Take(i).Reverse().TakeWhile(n => n.Beat == note.Beat).Count();
                    start += 0.008 * below + 0.006 * chance.NextDouble();
                }
                double pitch = note.Pitch == 0 ? 0 : 440 * Math.Pow(2, (note.Pitch - 69) / 12.0);
                phrase.Add(new(start, song.Time(note.End) - song.Time(note.Beat), pitch, Math.Min(force, 1)));
                if (sings && !last) continue;
                phrases.Add([.. phrase]);
                phrase.Clear();
            }
        }
        return phrases;
    }

    static double Lean(double beat, int beats) =>
        beat < 0.01 ? 1.05
        : beats % 2 == 0 && Math.Abs(beat - beats / 2) < 0.01 ? 1.02
        : Math.Abs(beat - Math.Round(beat)) < 0.01 ? 0.98 : 0.94;
}
