namespace synthesizer;

/// <summary>Turns a song into samples for the left and the right ear, with the echo of a room, and as loud as the song asks for.</summary>
public static class Studio
{
    const double Tail = 5;

    public static float[][] Render(Song song)
    {
        float[][] output = Mix(song);
        // Short knocks have high peaks: they stay a little softer rather than being clipped.
        float change = (float)Math.Min(Math.Pow(10, (song.Level - Loudness.Of(output)) / 20), 0.8 / output.Max(s => s.Max(Math.Abs)));
        foreach (float[] side in output)
            for (int i = 0; i < side.Length; i++) side[i] *= change;
        return output;
    }

    /// <summary>The song, or one voice of it, at the level that its recipes and gains give.</summary>
    public static float[][] Mix(Song song, string? only = null)
    {
        int length = (int)Math.Round(song.Time(song.Beats) * Instrument.Rate);
        int all = length + (int)(Tail * Instrument.Rate);
        float[][] dry = [new float[all], new float[all]], wet = [new float[all], new float[all]];
        foreach (var (voice, number) in song.Voices.Select((v, i) => (v, i)))
        {
            if (only is not null && voice.Name != only) continue;
            var recipe = Recipes.All[voice.Recipe];
            var phrases = Player.Phrases(song, voice, recipe.Sings, new Random(number));
            double gain = Math.Pow(10, voice.Gain / 20);
            double room = voice.Room / 100;
            // Several phrases are computed at once, but always added in the same order. So the same text always gives the same samples.
            foreach (var take in phrases.Select((p, i) => (p, i)).AsParallel().AsOrdered()
                .SelectMany(p => recipe.Play(p.p, new Random(number * 7919 + p.i)).ToArray()))
            {
                double angle = (Math.Clamp(voice.Pan / 100 + take.Pan, -1, 1) + 1) * Math.PI / 4;
                Place(take, dry, gain * Math.Cos(angle), gain * Math.Sin(angle));
                Place(take, wet, gain * room * Math.Cos(angle), gain * room * Math.Sin(angle));
            }
        }
        new Room(song.Loop ? 1.5 : 0.8).Add(wet, dry);
        foreach (float[] side in dry) Clean(side);
        return song.Loop ? [.. dry.Select(s => Fold(s, length))] : Trim(dry);
    }

    static void Place(Take take, float[][] output, double left, double right)
    {
        int start = Math.Max(0, (int)(take.Start * Instrument.Rate));
        int count = Math.Min(take.Samples.Length, output[0].Length - start);
        for (int i = 0; i < count; i++)
        {
            output[0][start + i] += (float)(take.Samples[i] * left);
            output[1][start + i] += (float)(take.Samples[i] * right);
        }
    }

    /// <summary>Takes out what lies under 35 Hz and rounds off what lies above 8 kHz.</summary>
    static void Clean(float[] side)
    {
        double low = 0, high = 0;
        for (int i = 0; i < side.Length; i++)
        {
            low += (side[i] - low) * 0.005;
            high += (side[i] - low - high) * 0.68;
            side[i] = (float)high;
        }
    }

    /// <summary>What rings on after the last bar sounds over the first one, as it does when the tune comes round again.</summary>
    static float[] Fold(float[] side, int length)
    {
        float[] output = side[..length];
        for (int i = length; i < side.Length; i++) output[(i - length) % length] += side[i];
        return output;
    }

    /// <summary>Cuts the silence after the last sound.</summary>
    static float[][] Trim(float[][] sides)
    {
        float floor = sides.Max(s => s.Max(Math.Abs)) * 0.005f;
        int end = Math.Max(Array.FindLastIndex(sides[0], x => Math.Abs(x) > floor), Array.FindLastIndex(sides[1], x => Math.Abs(x) > floor)) + 1;
        const int fade = 2500;
        foreach (float[] side in sides)
            for (int i = 0; i < fade; i++) side[end - 1 - i] *= i / (float)fade;
        return [.. sides.Select(s => s[..end])];
    }
}
