/*
 * Draws the assistant beside a comment in an info bar, and compares such bars by their text.
 */
namespace game.popupBar;

/// <summary>What the assistant says about an area or another place of the map.</summary>
public sealed class AssistCommentBar(int id, string comment) : BottomInfoBar(id)
{
    public readonly string comment = comment;

    public override int Type => PopupBarIds.TypeAssistComment;

    public override void Draw(Graphics g)
    {
        apdat_.resGame.DrawSeb(g, x, y, ResGame.AssistComment);
        DrawAssistant(g, ResCom2.GuideIdleRight, x + 14, y + 34);
        TextLayout.Draw(g, comment, x + 31, y + 6, 204, 26, AppData.ColorBlack, 2, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
    }

    /// <summary>
    /// The id and position don't count, so two bars with the same text are equal; null or another
    /// type of bar gives false.
    /// </summary>
    public override bool Equals(PopupBar? other) => other is AssistCommentBar bar && bar.comment == comment;
}
