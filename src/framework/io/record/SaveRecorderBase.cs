namespace lumet.tarn.ui;

/// <summary>The game's recorder as the frame driver sees it: no save runs while a frame updates.</summary>
public abstract class SaveRecorderBase
{
    private static SaveRecorderBase? objectInstance_;

    protected SaveRecorderBase() => objectInstance_ = this;

    public static SaveRecorderBase? GetInstance() => objectInstance_;

    public abstract void Lock();

    /// <summary>With <paramref name="forced"/> the frame is over: saves that were asked for during it run now.</summary>
    public abstract void Unlock(bool forced);
}
