namespace ecs;

// Offered, but not used by this game.
public sealed partial class TutorialSystem
{
    /// <summary>Lays out what the running step says.</summary>
    /// <param name="first">Before the player has touched it; afterwards it's one line.</param>
    public void ChangeTextLayoutText(bool first)
    {
        if (runningTutorial_ == null) return;
        textLayout_ = new TextLayout(autoScale: true, localizeFontEnable: true);
        textLayout_.SetAnchor(Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        textLayout_.SetColor(AppData.ColorBlack);
        textLayout_.SetSize(first ? 158 : 170, first ? 36 : 17);
        textLayout_.SetText(first ? runningTutorial_.firstExplain : runningTutorial_.everyExplain);
    }
}
