namespace lumet.host;

/// <summary>Sound output. Without a device sounds still load, "play" and end, silently.</summary>
public interface IAudio
{
    bool Available { get; }
    /// <summary>Silences everything without stopping it, as while the window is minimised.</summary>
    bool Muted { get; set; }
    /// <summary>Whether the device gets its samples a little sooner: while much is loaded, it would else wait for them now and then.</summary>
    bool RunsAhead { get; set; }
    /// <summary>Reads a WAV or OGG file from memory. From any thread.</summary>
    ISound Load(ReadOnlySpan<byte> wavOrOgg);
}

public interface ISound : IDisposable
{
    bool Loop { get; set; }
    float Volume { get; set; }
    float Pitch { get; set; }
    /// <summary>The place in the sound, in seconds.</summary>
    double Time { get; set; }
    double Length { get; }
    bool Playing { get; }
    void Play();
    void Stop();
}
