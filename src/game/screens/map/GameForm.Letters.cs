namespace form;

// Letters that are open while the player means something on the map.
public partial class GameForm
{
    /// <summary>Who has pressed something within this time may be waiting for what it opens: that didn't come by itself.</summary>
    private const int RestedUpdates = 8;
    /// <summary>In dots: so far nobody's hand moves while they read.</summary>
    private const int WayOfHand = 12;

    /// <summary>What has come over the map, when, and where the mouse was.</summary>
    private SubForm? arrival_;
    private int arrivedAt_;
    private bool isUnasked_;
    private (int X, int Y) mouseThen_;

    private bool hasMadeWay_;

    private void NoteArrival()
    {
        if (apdat_.IsTopForm(this)) return;
        isUnasked_ = KInput.RestUpdates >= RestedUpdates || hushed_ >= LongestHush;
        // A letter leaves the map in sight, and a new button shows where it is: beside them something else is meant, whatever has brought them.
        arrival_ = formMan_.GetTopForm() is SubForm top && (isUnasked_ || top is Talk or OpenProduction) ? top : null;
        (arrivedAt_, mouseThen_) = (IApplication.TotalFrames, view_.MousePoint);
    }

    /// <summary>
    /// A press is meant for the map when nobody can have read yet what has come over it, and when the hand has gone to something beside that since. So it
    /// makes way, and goes on at the edge.
    /// </summary>
    /// <returns>For how many updates the press waits until the map is back.</returns>
    private int MakeWay()
    {
        if (formMan_.GetTopForm() == this && world_?.GetSystem<CameraScrollSystem>()?.EndGlance() == true) return PressJudge.DecisionUpdates + 2;
        if (arrival_ == null || formMan_.GetTopForm() != arrival_) return 0;
        (int x, int y) = view_.MousePoint;
        bool hasGone = Math.Abs(x - mouseThen_.X) > WayOfHand || Math.Abs(y - mouseThen_.Y) > WayOfHand;
        bool isOnItsWay = isUnasked_ && IApplication.TotalFrames - arrivedAt_ <= PressJudge.ReadingUpdates;
        if (!isOnItsWay && !(hasGone && (arrival_ is OpenProduction || !arrival_.Covers(x, y) && !IsOnKey(x, y)))) return 0;
        SubForm[] above = [.. formMan_.EnumerateForms().OfType<SubForm>()];
        // Before anybody can be called nothing on the map can be meant. A long list would fill the edge.
        if (!apdat_.CheckStartFlag(AppData.StartFlag.ResidentAdd) || above.Length > SubForm.ManyNews + 1
            || !Array.TrueForAll(above, form => form.CanPass))
            return 0;
        Array.ForEach(above, form => form.TellInPassing());
        apdat_.KeepPromises();
        // What has been told stays in the stack until the frame ends.
        foreach (SubForm news in formMan_.EnumerateForms().OfType<SubForm>().Except(above).Where(form => form.CanPass).ToArray()) news.TellInPassing();
        (arrival_, hasMadeWay_, hushed_) = (null, true, 0);
        UpdateStaticRender();
        return PressJudge.DecisionUpdates + 2;
    }

    /// <summary>On the way back, which stands beside the window.</summary>
    private bool IsOnKey(int x, int y)
    {
        for (int i = 0; i < view_.GetComponentLength(); i++)
            if (view_.GetComponent(i) is { id: GameView.ID_KEYCLICK } area && area.width < view_.GetGameWidth() && area.Contains(x, y)) return true;
        return false;
    }
}
