using lumet.tarn.form;
using lumet.tarn.surface;

namespace form;

// Letters that come just as the player presses something on the map.
public partial class GameForm
{
    /// <summary>In updates: whoever has pressed something before that may still be waiting for what it opens.</summary>
    private const int Rested = 8;

    /// <summary>What has come over the map by itself, and when.</summary>
    private FormBase? guest_;
    private int cameAt_;

    /// <summary>Letters that have made way. They come once more when the hands rest.</summary>
    private readonly List<FormBase> putOff_ = [];

    private void NoteGuest()
    {
        if (apdat_.IsTopForm(this)) return;
        guest_ = KInput.RestUpdates >= Rested ? formMan_.GetTopForm() : null;
        cameAt_ = IApplication.TotalFrames;
    }

    /// <summary>Nobody can have read what has only just come: the press was meant for the map. So the letter goes, and the press waits until the map is back.
    /// </summary>
    private int MakeWay()
    {
        if (guest_ == null || formMan_.GetTopForm() != guest_ || IApplication.TotalFrames - cameAt_ > PressJudge.ReadingUpdates) return 0;
        guest_ = null;
        FormBase[] above = [.. formMan_.EnumerateForms().Skip(formMan_.GetFormIndex(this) + 1)];
        if (!Array.TrueForAll(above, form => form.IsUnasked)) return 0;
        foreach (FormBase form in above) formMan_.Pop(form);
        putOff_.AddRange(above);
        hushed_ = 0;
        UpdateStaticRender();
        return PressJudge.DecisionUpdates + 2;
    }
}
