namespace game.popupBar;

/// <summary>
/// What somebody says without stopping the game: each page stays for as long as it takes to read, and longer if the player moves the mouse over it.
/// </summary>
public sealed class LetterBar(int id, string[] pages, CharaData speaker) : PopupBar(id)
{
    /// <summary>How long a page stays, in updates: a time to notice it, and more for each letter.</summary>
    private const int Glance = 50;
    private const float ReadingPace = 1.2f;

    private int page_, read_;

    public override int Category => PopupBarIds.CategoryPopup;
    public override int Type => PopupBarIds.TypeLetter;
    public override int Priority => 1;
    public override bool Single => false;
    public override int Width => 240;
    public override int Height => 48;
    public override int Duration => DURATION_INFINITE;
    public override bool Emphatic => false;

    public override void Wait()
    {
        base.Wait();
        int reading = Glance + (int)(ReadingPace * pages[page_].Length);
        // While time runs fast, the page stays: nobody reads it meanwhile.
        if (apdat_.IsFastForward || ++read_ < reading || IsUnderMouse && KInput.StillUpdates < reading) return;
        if (page_ == pages.Length - 1) Drop();
        else (page_, read_) = (page_ + 1, 0);
    }

    public override void Draw(Graphics g)
    {
        apdat_.resGame.DrawSeb(g, x, y, ResGame.TutorialBarRead);
        g.PushImageClip(x, y - 8, 32, Height + 8);
        if (speaker.isAnimation) apdat_.DrawChara(g, x + 16, y + 45, ResCom2.GuideIdleRight, frame, speaker.img);
        else apdat_.DrawChara(g, x + 16, y + 45, ResCom2.TalkPortrait, 0, speaker.img);
        g.PopImageClip();
        TextLayout.Draw(g, pages[page_], x + 33, y + 3, 200, 42, AppData.ColorBlack, 2, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
    }

    public override bool Equals(PopupBar? other) => other is LetterBar bar && bar.Words == Words;

    private string Words => string.Join('\t', pages);
}
