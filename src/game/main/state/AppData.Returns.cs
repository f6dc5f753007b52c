/*
 * Queues a notice for each returned resident and shows them one after another. AddReturnTownPopup
 * appends, each call of UpdateReturnTownpPopup moves only the first notice on by one frame, and
 * DrawReturnTownPopup places the notices by their Phase and Frame without changing them.
 */
namespace main;

// Notices of residents who have come back to their town. One slides in, stays, and makes room for the next.
public sealed partial class AppData
{
    private const int SlideIn = 0, Stay = 1, SlideOut = 2;
    private const int SlideInFrames = 30, ShowFrames = 60, SlideOutFrames = 20;

    private readonly List<ReturnNotice> returnTownPopupBuffer_ = [];

    private sealed record ReturnNotice(string Name, int JobId, int Gender, bool IsLifeShorter)
    {
        public int Phase, Frame;
    }

    /// <summary>
    /// Copies the values at once, so the notice no longer needs the entity. Of the name only the
    /// part before the first space is kept.
    /// </summary>
    public void AddReturnTownPopup(Entity e) =>
        returnTownPopupBuffer_.Add(new ReturnNotice(e.human.name.Split(' ')[0], e.human.jobId, e.human.gender, Param.GetValue(e, Param.Life) != -1));

    public void UpdateReturnTownpPopup()
    {
        if (returnTownPopupBuffer_ is not [var notice, ..]) return;
        int length = notice.Phase switch { SlideIn => SlideInFrames, Stay => ShowFrames, _ => SlideOutFrames };
        // Counting before comparing makes a phase last exactly its length, so a notice is gone
        // after 30 + 60 + 20 = 110 updates.
        if (++notice.Frame < length) return;
        notice.Frame = 0;
        // Compares the phase before it's raised, so only the end of SlideOut removes the notice.
        if (notice.Phase++ == SlideOut) returnTownPopupBuffer_.RemoveAt(0);
    }

    public void DrawReturnTownPopup(Graphics g)
    {
        foreach (ReturnNotice notice in returnTownPopupBuffer_)
        {
            int x = notice.Phase == SlideOut ? Graph.Easing(0, -120, 20, notice.Frame, 100) : 0;
            int y = notice.Phase == SlideIn ? Graph.Easing(-30, 80, 20, notice.Frame, 80) : 80;
            resGame.DrawSeb(g, x, y, ResGame.ReturnNotice);
            SubForm.DrawHuman(g, Data.jobData[notice.JobId], notice.Gender, x + 9, y + 24, 3, ResChara.Fallen, Direction.RIGHT, frame: 0);
            g.PushFont(10);
            g.SetColor(ColorBlack);
            g.DrawString(Language.LT("街に帰還しました…"), x + 24, y + 4);
            TextLayout.Draw(g, notice.Name, x + 27, y + 15, 42, 12, ColorBlack, 0, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
            if (notice.IsLifeShorter) g.DrawString(Language.LT("寿命") + " -1", x + 112, y + 16, Graphics.ANCHOR_RIGHT);
            g.PopFont();
        }
    }
}
