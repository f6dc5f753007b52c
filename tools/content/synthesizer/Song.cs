namespace synthesizer;

/// <summary>
/// One note. Times in beats; pitch 60 = c4, 0 = the voice's own; force 0 to 1; line = its number in the chord.
/// A note that rings lasts until one with the same line is played or the chord changes.
/// </summary>
public sealed record Note(double Beat, double Beats, int Pitch, double Force, int Line, bool Rings = false)
{
    public double End => Beat + Beats;
}

public sealed class Voice(string name, string recipe)
{
    public string Name => name;
    public string Recipe => recipe;
    public double Gain, Pan, Room = 20;
    /// <summary>Where the voice plays chords: lowest and highest pitch, number of notes.</summary>
    public int Low = 50, High = 69, Count = 4;
    public List<Note> Notes { get; } = [];
}

/// <summary>A tune, ready to be played or judged. <see cref="SongText"/> reads one from a file.</summary>
public sealed class Song
{
    double? level;

    public string Title = "", Key = "c major";
    public double Tempo = 100, Swing = 0.5, Beats;
    public int BeatsInBar = 4;
    public bool Loop;
    /// <summary>Loudness in LUFS. Effects have to be heard over the music.</summary>
    public double Level { get => level ?? (Loop ? -18 : -15); set => level = value; }
    public List<Voice> Voices { get; } = [];
    public List<(double Beat, Chord Chord)> Chords { get; } = [];
    public List<(double Beat, string Name)> Parts { get; } = [];

    public Chord ChordAt(double beat) => Chords.Last(c => c.Beat <= beat + 1e-6).Chord;

    /// <summary>Seconds from the start, swing included: the first half of each beat takes the share <see cref="Swing"/>.</summary>
    public double Time(double beat)
    {
        double whole = Math.Floor(beat + 1e-9);
        double part = Math.Max(0, beat - whole);
        return (whole + (part < 0.5 ? part * 2 * Swing : Swing + (part - 0.5) * 2 * (1 - Swing))) * 60 / Tempo;
    }
}
