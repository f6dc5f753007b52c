namespace lumet.tarn.ui;

/// <summary>What a finger does in this frame.</summary>
public enum TouchPhase
{
    Began, Moved, Stationary, Ended, Canceled,
}

/// <summary>A finger on the screen, in pixels of the game's screen from its upper left corner.</summary>
public struct Touch
{
    /// <summary>Fingers are counted from 0: each has the smallest number that no other one on the screen has.</summary>
    public int FingerId;
    /// <summary>The screen's own number for the finger, which may be any.</summary>
    internal int Source;
    public TouchPhase Phase;
    public float X, Y;
    /// <summary>The way since the last frame and the time it took, in seconds.</summary>
    public float DeltaX, DeltaY, DeltaTime;
}
