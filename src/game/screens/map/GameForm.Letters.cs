using lumet.tarn.form;

namespace form;

// Letters that come just as the player presses something on the map.
public partial class GameForm
{
    /// <summary>Who has pressed something within this time may be waiting for what it opens: that didn't come by itself.</summary>
    private const int RestedUpdates = 8;

    /// <summary>What has come over the map by itself, and when.</summary>
    private FormBase? arrival_;
    private int arrivedAt_;

    /// <summary>Letters that have made way. They come once more when the hands rest.</summary>
    private readonly List<FormBase> putOff_ = [];

    private void NoteArrival()
    {
        if (apdat_.IsTopForm(this)) return;
        arrival_ = KInput.RestUpdates >= RestedUpdates ? formMan_.GetTopForm() : null;
        arrivedAt_ = IApplication.TotalFrames;
    }

    /// <summary>Nobody can have read what has only just come: the press was meant for the map. So the letter goes, and the press waits until the map is back.
    /// </summary>
    /// <returns>For how many updates.</returns>
    private int MakeWay()
    {
        if (arrival_ == null || formMan_.GetTopForm() != arrival_ || IApplication.TotalFrames - arrivedAt_ > PressJudge.ReadingUpdates) return 0;
        arrival_ = null;
        FormBase[] above = [.. formMan_.EnumerateForms().Skip(formMan_.GetFormIndex(this) + 1)];
        if (!Array.TrueForAll(above, form => form.IsUnasked)) return 0;
        foreach (FormBase form in above) formMan_.Pop(form);
        putOff_.AddRange(above);
        hushed_ = 0;
        UpdateStaticRender();
        return PressJudge.DecisionUpdates + 2;
    }
}
