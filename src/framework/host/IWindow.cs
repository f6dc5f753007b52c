namespace lumet.host;

/// <summary>The window that the game is shown in. Sizes are in real pixels.</summary>
public interface IWindow
{
    int Width { get; }
    int Height { get; }
    bool Fullscreen { get; set; }
    void Resize(int width, int height);
    void SetVSync(bool on);
    void Present();
    /// <summary>How many pictures a second the display can show.</summary>
    float RefreshRate => 60;
}
