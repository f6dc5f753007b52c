/*
 * Supplies what menus about couples share: the affinity, the list, the button in a line and the
 * texts. DrawCoupleButton and DrawCoupleButtonText take the same x and y of a line.
 */
using model.resident;

namespace form;

// Two who meet: how well they suit each other, and how they're shown.
public abstract partial class SubForm
{
    /// <summary>
    /// The affinity is looked up by the couple's pair of jobs.
    /// </summary>
    protected static int GetAffinity(Couple couple) => FamilySystem.GetAffinity(FamilySystem.SearchJobPair(couple));

    protected static ScrollList CreateCoupleList(int count) =>
        new ScrollList(1, 3, count, count, MARRIAGE_SELECT_BOX_HEIGHT, 1, GameView.VALUE_SELECT, 0, drawsScrollBar: true)
        .SetElementSize(MARRIAGE_SELECT_BOX_WIDTH, MARRIAGE_SELECT_BOX_HEIGHT).SetListAreaHeightMax(149).SetScrollBarOffset(1)
        .MarkFirst();

    protected void DrawGuideFace(Graphics g)
    {
        // The figure's y of 53 lies below this clip, which ends at 44, so only a small cut-out
        // shows.
        g.ClipRect(194, 20, 24, 24);
        apdat_.DrawChara(g, 206, 53, ResCom2.GuideIdleLeft, loopCounter_, ResCom2.Images.GuideAssistant);
        g.PopClip();
    }

    protected void DrawCoupleButton(Graphics g, int index, int x, int y)
    {
        apdat_.resCom.DrawSeb(g, x + 159, y + 2, ResCom.CoupleButton);
        AddRowButton(g, index, x + 159, y + 2, 48, 43);
    }

    /// <summary>
    /// The text area lies two dots inside the button's 48 × 43 touch area, so both must move
    /// together.
    /// </summary>
    protected static void DrawCoupleButtonText(Graphics g, string text, int x, int y, int color) =>
        TextLayout.Draw(g, text, x + 161, y + 4, 44, 39, color, 6, anchor: Centre);

    protected static string GetDatingText(Date date) => LT("デート中") + "<br>" + Lib.TimeToString(date.RemainingTimeSeconds);
}
