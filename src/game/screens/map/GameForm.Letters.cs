namespace form;

// Letters that are open while the player means something on the map.
public partial class GameForm
{
    /// <summary>Who has pressed something within this time may be waiting for what it opens: that didn't come by itself.</summary>
    private const int RestedUpdates = 8;
    /// <summary>In dots: so far nobody's hand moves while they read.</summary>
    private const int WayOfHand = 12;

    /// <summary>What has come over the map by itself, when, and where the mouse was.</summary>
    private SubForm? arrival_;
    private int arrivedAt_, fastAt_ = -RestedUpdates;
    private (int X, int Y) mouseThen_;

    private bool hasMadeWay_;

    private void NoteArrival()
    {
        if (apdat_.IsFastForward) fastAt_ = IApplication.TotalFrames;
        if (apdat_.IsTopForm(this)) return;
        // What has waited for the end of fast-forward is no answer to the hand that let go.
        bool isUnasked = KInput.RestUpdates >= RestedUpdates || hushed_ >= LongestHush || IApplication.TotalFrames - fastAt_ <= RestedUpdates;
        arrival_ = isUnasked ? formMan_.GetTopForm() as SubForm : null;
        (arrivedAt_, mouseThen_) = (IApplication.TotalFrames, view_.MousePoint);
    }

    /// <summary>
    /// A press is meant for the map when nobody can have read yet what has come over it, and when the hand has gone to something beside that since. So it
    /// makes way, and goes on at the edge.
    /// </summary>
    /// <returns>For how many updates the press waits until the map is back.</returns>
    private int MakeWay()
    {
        if (arrival_ == null || formMan_.GetTopForm() != arrival_) return 0;
        (int x, int y) = view_.MousePoint;
        bool hasGone = Math.Abs(x - mouseThen_.X) > WayOfHand || Math.Abs(y - mouseThen_.Y) > WayOfHand;
        if (IApplication.TotalFrames - arrivedAt_ > PressJudge.ReadingUpdates && !(hasGone && !arrival_.Covers(x, y))) return 0;
        SubForm[] above = [.. formMan_.EnumerateForms().OfType<SubForm>()];
        // Before anybody can be called nothing on the map can be meant. A long list would fill the edge.
        if (!apdat_.CheckStartFlag(AppData.StartFlag.ResidentAdd) || above.Length > SubForm.ManyNews + 1
            || !Array.TrueForAll(above, form => form.CanPass))
            return 0;
        Array.ForEach(above, form => form.TellInPassing());
        apdat_.KeepPromises();
        foreach (SubForm news in formMan_.EnumerateForms().OfType<SubForm>().Where(form => form.CanPass).ToArray()) news.TellInPassing();
        (arrival_, hasMadeWay_, hushed_) = (null, true, 0);
        UpdateStaticRender();
        return PressJudge.DecisionUpdates + 2;
    }
}
