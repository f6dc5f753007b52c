/*
 * Holds the table that turns the recipe name in a song text into the instrument that plays it.
 * SongText.ReadVoice accepts a voice only if its recipe is a key here, so Studio.Mix can look the
 * name up later without a check, ask Sings how to cut the phrases and call Play. Each instrument
 * is built once and shared by the voices that name it, and Studio.Mix plays several phrases in
 * parallel, so the functions in a row must depend on nothing but their arguments.
 */
using static synthesizer.Instrument;

namespace synthesizer;

/// <summary>Every voice a tune can name. A new sound is a new row here.</summary>
public static class Recipes
{
    /// <summary>
    /// Keys are case-sensitive and stand in the song texts, so renaming one makes a text that uses
    /// it fail with a FormatException. A later row with the same key silently replaces the earlier
    /// one. Rendering.Mark covers the text and Version but not these numbers: after a change here
    /// Version must be raised, or the old OGG files still count as current. In Bar rows a ratio
    /// near 1 gives a slow beat: glock at 523 Hz has partials at 523 and 524.6 Hz, which swell
    /// together about 1.6 times a second.
    /// </summary>
    public static readonly Dictionary<string, Instrument> All = new()
    {
        // Winds
        ["ocarina"] = new Blown(
            (k, v) => k switch { 1 => 1, 2 => 0.10 + 0.14 * v, 3 => 0.12 + 0.16 * v, 4 => 0.02 + 0.05 * v, 5 => 0.02 + 0.05 * v, 6 => 0.02 * v, _ => 0 })
        { Attack = 0.03, Release = 0.08, Breath = 0.10, Vibrato = (13, 5.1, 0.28), Tongue = 0.5 },
        ["flute"] = new Blown((k, v) => Math.Pow(k, -1.3 - 0.5 * (1 - v)) * (k == 1 ? 1 : 0.6 + 0.3 * v))
        { Attack = 0.04, Release = 0.09, Breath = 0.13, Vibrato = (11, 5.3, 0.3), Tongue = 0.4, Body = p => 1 / (1 + Math.Pow(p / 3200, 2)) },
        ["clarinet"] = new Blown((k, v) => (k % 2 == 1 ? 1 : 0.10 + 0.12 * v) / Math.Pow(k, 1.25 - 0.35 * v))
        {
            Attack = 0.03,
            Release = 0.07,
            Breath = 0.03,
            Vibrato = (4, 4.8, 0.4),
            Tongue = 0.4,
            Body = p => Bump(p, 1500, 0.6, 3) / (1 + Math.Pow(p / 2900, 3))
        },
        ["horn"] = new Blown((k, v) => Math.Exp(-k * (0.65 - 0.33 * v)))
        {
            // A higher v makes the curve above fall more slowly: each step of k keeps exp(-0.65) =
            // 0.52 of the value at v = 0, but exp(-0.32) = 0.73 at v = 1. In Body, Bump gives 5 dB
            // at 450 Hz and still 1.8 dB at 1.2 octaves from there, while the divisor halves the
            // result at 2000 Hz.
            Attack = 0.05,
            Release = 0.1,
            Players = 2,
            Apart = 5,
            Vibrato = (4, 4.9, 0.4),
            Tongue = 0.6,
            Top = 7000,
            Body = p => Bump(p, 450, 1.2, 5) / (1 + Math.Pow(p / 2000, 2))
        },
        ["trumpet"] = new Blown((k, v) => Math.Exp(-k * (0.45 - 0.28 * v)))
        {
            // The same kind of curve as the horn's but flatter: a step of k keeps 0.64 at v = 0
            // and 0.84 at v = 1. The cube in Body holds the level longer and then drops it faster:
            // the divisor is 1.04 at 1200 Hz, 2 at 3600 Hz and 9 at 7200 Hz.
            Attack = 0.022,
            Release = 0.06,
            Players = 2,
            Apart = 4,
            Vibrato = (7, 5.4, 0.3),
            Tongue = 0.75,
            Body = p => Bump(p, 1200, 0.9, 6) / (1 + Math.Pow(p / 3600, 3))
        },
        // Bows
        ["strings"] = new Blown((k, v) => Math.Pow(k, -1.0 + 0.15 * v))
        {
            Attack = 0.16,
            Release = 0.22,
            Players = 4,
            Apart = 9,
            Vibrato = (9, 5.4, 0.2),
            Tongue = 0.15,
            Body = p => Bump(p, 330, 0.7, 2) * Bump(p, 2600, 0.6, 3) / (1 + Math.Pow(p / 3600, 2))
        },
        // Strings that are plucked
        ["guitar"] = new Struck((f, v) => Struck.String(f, v, 0.16, 3400, 2.4, p => Bump(p, 220, 0.5, 2) * Bump(p, 420, 0.5, 2) * Bump(p, 2400, 0.7, 5)))
        { Damp = 0.16, Touch = 0.001, Knock = 1.2, KnockPitch = 900 },
        ["harp"] = new Struck((f, v) => Struck.String(f, v, 0.3, 2800, 3.4, p => Bump(p, 400, 1, 2)))
        { Damp = 0.9, Touch = 0.0015, Knock = 0.4, KnockPitch = 1000 },
        ["bass"] = new Struck((f, v) => Struck.String(f, v, 0.24, 1100, 1.5, p => Bump(p, 100, 0.5, 2) * Bump(p, 300, 0.6, 3) * Bump(p, 900, 0.6, 4)))
        { Damp = 0.12, Touch = 0.003, Knock = 1.0, KnockPitch = 500 },
        ["pizzicato"] = new Struck((f, v) => Struck.String(f, v, 0.17, 2600, 0.55, p => Bump(p, 290, 0.5, 3) * Bump(p, 480, 0.4, 3)))
        { Touch = 0.0015, Knock = 1.2, KnockPitch = 700 },
        // Bars and bells
        ["marimba"] = new Struck((f, v) => Struck.Bar(f, v, (1, 1, 1.0), (3.93, 0.35, 0.25), (9.6, 0.10, 0.08)))
        { Touch = 0.002, Knock = 1.0, KnockPitch = 1200 },
        ["glock"] = new Struck((f, v) => Struck.Bar(f, v, (1, 1, 2.4), (1.003, 0.25, 1.6), (2.756, 0.20, 0.7), (5.4, 0.05, 0.2)))
        { Touch = 0.002 },
        ["celesta"] = new Struck((f, v) => Struck.Bar(f, v, (1, 1, 2.2), (1.002, 0.3, 1.5), (2, 0.15, 1.2), (4.02, 0.22, 0.5), (6.1, 0.04, 0.2)))
        { Touch = 0.002, Damp = 0.8, Knock = 0.3 },
        // Drums
        ["drum"] = new Beaten { Pitch = (130, 68), Level = 1.1, Ring = 0.28, Noise = 0.35, Middle = (500, 250), Fade = 0.05 },
        ["brush"] = new Beaten { Noise = 1, Middle = (2600, 3200), Width = 1.1, Rise = 0.012, Fade = 0.13, Pitch = (230, 180), Level = 0.12, Ring = 0.08 },
        ["shaker"] = new Beaten { Noise = 1, Middle = (4600, 5000), Width = 0.8, Rise = 0.018, Fade = 0.06 },
        ["block"] = new Beaten { Pitch = (900, 830), Level = 0.7, Ring = 0.07, Noise = 0.3, Middle = (1700, 1700), Width = 0.4, Fade = 0.03 },
        // Things of the town, for effects: short, because only four sounds play at once
        ["tap"] = new Struck((f, v) => Struck.Bar(f, v, (1, 1, 0.5), (2, 0.2, 0.3), (4.02, 0.2, 0.15)))
        { Touch = 0.0015, Knock = 0.3 },
        ["coin"] = new Struck((f, v) => Struck.Bar(f, v, (1, 1, 0.9), (1.504, 0.6, 0.7), (2.31, 0.25, 0.3), (2.98, 0.1, 0.15)))
        { Touch = 0.001 },
        ["thud"] = new Beaten { Pitch = (190, 82), Level = 1, Ring = 0.22, Noise = 0.7, Middle = (700, 300), Width = 1.2, Fade = 0.09 },
        ["plank"] = new Beaten { Pitch = (430, 390), Level = 0.6, Ring = 0.09, Noise = 0.6, Middle = (1300, 900), Width = 0.6, Fade = 0.05 },
        ["pillow"] = new Beaten { Pitch = (300, 130), Level = 0.7, Ring = 0.22, Noise = 1, Middle = (1700, 500), Width = 1.3, Rise = 0.006, Fade = 0.17 },
        ["dust"] = new Beaten { Noise = 1, Middle = (1500, 500), Width = 1.4, Rise = 0.05, Fade = 0.5 },
        ["air"] = new Beaten { Noise = 1, Middle = (2600, 1100), Width = 0.8, Rise = 0.02, Fade = 0.14 },
        ["surf"] = new Beaten { Noise = 1, Middle = (250, 1300), Width = 1.2, Rise = 0.55, Fade = 0.5 },
        ["foam"] = new Beaten { Noise = 1, Middle = (2400, 800), Width = 1.3, Rise = 0.2, Fade = 1.0 },
    };
}
