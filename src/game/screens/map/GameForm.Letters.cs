using lumet.tarn.form;

namespace form;

// Letters that come just as the player presses something on the map.
public partial class GameForm
{
    /// <summary>
    /// A letter or menu that opens within so many updates after a press may be the answer to that press. So it doesn't count as having come by itself.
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
    /// Closes a letter that opened just before the player pressed: the press was meant for the map. The letter's text goes on in a small bar at the edge of the
    /// map.
    /// </summary>
    /// <returns>For how many updates the press waits until the map is back.</returns>
    private int MakeWay()
    {
        if (formMan_.GetTopForm() == this && world_?.GetSystem<CameraScrollSystem>()?.EndGlance() == true) return PressJudge.DecisionUpdates + 2;
        if (arrival_ == null || formMan_.GetTopForm() != arrival_ || IApplication.TotalFrames - arrivedAt_ > PressJudge.ReadingUpdates) return 0;
        SubForm[] above = [.. formMan_.EnumerateForms().OfType<SubForm>()];
        // The letter stays open as long as the player can't call residents: until then the map has nothing to press. The letter also stays when there's so much
        // news that small bars would fill the edge of the map.
        if (!apdat_.CheckStartFlag(AppData.StartFlag.ResidentAdd) || above.Length > SubForm.ManyNews + 1
            || !Array.TrueForAll(above, form => form.CanPass))
            return 0;
        Array.ForEach(above, form => form.TellInPassing());
        apdat_.KeepPromises();
        // KeepPromises may have opened new letters: they move to the edge, too.
        foreach (SubForm news in formMan_.EnumerateForms().OfType<SubForm>().Except(above).Where(form => form.CanPass).ToArray()) news.TellInPassing();
        (arrival_, hasMadeWay_, hushed_) = (null, true, 0);
        UpdateStaticRender();
        return PressJudge.DecisionUpdates + 2;
    }
}
