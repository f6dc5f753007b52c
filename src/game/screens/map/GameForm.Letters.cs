using lumet.tarn.form;

namespace form;

// Letters that come just as the player presses something on the map.
public partial class GameForm
{
    /// <summary>
    /// If the player has pressed something within so many updates, a letter or menu that opens may be the answer to that press. It then doesn't count as come
    /// by itself.
    /// </summary>
    private const int RestedUpdates = 8;

    /// <summary>The letter or menu that has opened over the map without the player's doing, and in which frame.</summary>
    private FormBase? arrival_;
    private int arrivedAt_;

    private bool hasMadeWay_;

    private void NoteArrival()
    {
        if (apdat_.IsTopForm(this)) return;
        arrival_ = KInput.RestUpdates >= RestedUpdates || hushed_ >= LongestHush ? formMan_.GetTopForm() : null;
        arrivedAt_ = IApplication.TotalFrames;
    }

    /// <summary>
    /// Lets a letter make way for a press that was meant for the map, as nobody can have read what has only just come. Its text goes on in a small bar at the
    /// edge of the map. Later presses belong to the letter as usual.
    /// </summary>
    /// <returns>For how many updates the press waits until the map is back.</returns>
    private int MakeWay()
    {
        if (formMan_.GetTopForm() == this && world_?.GetSystem<CameraScrollSystem>()?.EndGlance() == true) return PressJudge.DecisionUpdates + 2;
        if (arrival_ == null || formMan_.GetTopForm() != arrival_ || IApplication.TotalFrames - arrivedAt_ > PressJudge.ReadingUpdates) return 0;
        SubForm[] above = [.. formMan_.EnumerateForms().OfType<SubForm>()];
        // Before the player can call residents, the letter stays open: the map has nothing yet that the player could have meant to press. The letter also stays
        // if there's a lot of news, which would fill the edge of the map with small bars.
        if (!apdat_.CheckStartFlag(AppData.StartFlag.ResidentAdd) || above.Length > SubForm.ManyNews + 1
            || !Array.TrueForAll(above, form => form.CanPass))
            return 0;
        Array.ForEach(above, form => form.TellInPassing());
        apdat_.KeepPromises();
        // Keeping the promises may have opened further letters, which move to the edge as well. The letters that moved there before are left out: they stay on
        // the stack until the frame ends.
        foreach (SubForm news in formMan_.EnumerateForms().OfType<SubForm>().Except(above).Where(form => form.CanPass).ToArray()) news.TellInPassing();
        (arrival_, hasMadeWay_, hushed_) = (null, true, 0);
        UpdateStaticRender();
        return PressJudge.DecisionUpdates + 2;
    }
}
