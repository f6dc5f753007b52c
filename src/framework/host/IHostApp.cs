namespace lumet.host;

/// <summary>The application as the host's frame loop sees it. All calls come on the engine thread.</summary>
public interface IHostApp
{
    /// <summary>Updates and pictures a second that the application wants now.</summary>
    int FrameRate { get; }
    /// <summary>Whether the frame loop is to end.</summary>
    bool IsQuitting { get; }
    /// <summary>Another application that takes this one's place from the next frame on.</summary>
    IHostApp? Successor => null;
    void Wake();
    void Start();
    void Update();
    void LateUpdate();
    /// <summary>Called for each pointer event, before <see cref="Repaint"/>.</summary>
    void Gui(in InputEvent e);
    void Repaint();
    /// <summary>Whether what was drawn isn't to be seen, so that the last picture stays.</summary>
    bool KeepsPicture => false;
    /// <summary>Told before each picture: how much of the way to the next update has passed when it's shown, from 0 to 1.</summary>
    float Passed { set { } }
    /// <summary>Whether something in the last picture goes on moving until the next update.</summary>
    bool MovesOn => false;
    /// <summary>Draws the last picture once more, with moving things at their present places. False if nothing has moved: then nothing is drawn.</summary>
    bool RepaintMoving() => false;
    void Focus(bool on);
    void Pause(bool on);
    /// <summary>False keeps the game open: it asks the player first.</summary>
    bool WantsToQuit();
    /// <summary>Called when the system ends the program and leaves no time for questions.</summary>
    void SaveNow() { }
    void Quit();
}
