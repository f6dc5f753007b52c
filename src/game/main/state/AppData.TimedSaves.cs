using lumet.tarn.form;

namespace main;

// Nobody loses more than a minute: who stays in a menu, builds or only watches is saved all the same.
public sealed partial class AppData
{
    private const int SaveEverySeconds = 45;

    /// <summary>The time since the last save, in frames. It's also measured by the clock, as a slow computer doesn't keep up with the frames.</summary>
    private int framesSinceSave_;
    private long lastSave_ = Environment.TickCount64;

    internal bool WasJustSaved => framesSinceSave_ <= 1;

    private void RestartSaveClock() => (framesSinceSave_, lastSave_) = (0, Environment.TickCount64);

    /// <summary>Called after each frame, whatever screen is open.</summary>
    internal void SaveInTime()
    {
        if (!IsPlaying)
        {
            RestartSaveClock();
            return;
        }
        bool isDue = ++framesSinceSave_ >= SaveEverySeconds * Define.UPDATES_PER_SECOND || Environment.TickCount64 - lastSave_ >= SaveEverySeconds * 1000L;
        if (!isDue || debugAutoSaveOff) return;
        if (frmGame.state_ == GameForm.STATE_MAIN && IsTopForm(frmGame))
        {
            // Here the map is only asked to save: it does so itself, as it shows a mark meanwhile.
            if (!autoSave_) ReserveAutoSave();
        }
        else if (IsQuiet() && IsTimeToSave()) Save();
    }

    /// <summary>Whether the player is in a game of their own that has been loaded.</summary>
    internal bool IsPlaying =>
        save_ != null && !IsVisiting && !formMan_.IsFormChanging() && frmGame_ is { } map && formMan_.GetFormIndex(map) >= 0 && map.IsAlive();

    /// <summary>Nothing is being paid, given or told: the game can be left as it is.</summary>
    internal bool IsQuiet()
    {
        foreach (FormBase form in formMan_.EnumerateForms())
            if (!form.IsAlive() || !(form is GameForm map ? IsQuiet(map) : form is SubForm menu && IsQuiet(menu))) return false;
        return true;
    }

    private static bool IsQuiet(GameForm map) => map.GetId() == FORMID_GAME
        && map.state_ is GameForm.STATE_MAIN or GameForm.STATE_BUILD or GameForm.STATE_DESTRUCT or GameForm.STATE_REPLACE or GameForm.STATE_LAND_PLACE
        or GameForm.STATE_DISPATCH;

    private static bool IsQuiet(SubForm menu) => MenuAttribute.Of(menu).IsQuiet && menu.GetRightSoftLabel() is { Length: > 0 };
}
