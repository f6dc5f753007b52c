namespace surface;

// Offered, but not used by this game.
public sealed partial class GamePad
{
    /// <summary>Where the keys are: in a band below the game, or over its lower corners.</summary>
    public void SetMode(int mode) => mode_ = mode;

    public int GetOptionPage() => optionPage_;
    public void SetOptionPage(int page) => optionPage_ = page;

    public int GetLayoutMode() => layoutMode_;
}
