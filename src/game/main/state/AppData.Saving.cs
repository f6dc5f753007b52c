using System.Runtime.ExceptionServices;
using System.Threading.Tasks;
using lumet.tarn.io;

namespace main;

// Saving the game, wherever it's asked for. A failure never ends the game: the player is told of it, and the map tries again.
public sealed partial class AppData
{
    /// <summary>After a save has failed, the game waits for this many updates before it tries again by itself.</summary>
    private const int RetryFrames = 600;
    /// <summary>The player is reminded at every tenth failure in a row.</summary>
    private const int RemindEvery = 10;

    private Task writing_ = Task.CompletedTask;
    private bool writesBeside_, wasFirst_;
    private int failures_, retryFrames_;
    /// <summary>Whether the player has read, on the map, that nothing is saved. A save that goes well makes it false again.</summary>
    private bool isFailureRead_;

    /// <summary>Saves the game, which goes on while the save is written.</summary>
    public void Save() => Save(true);

    /// <summary>Saves the game for somebody who must know how it went: null when all is written.</summary>
    public Exception? SaveAndWait() => Save(false);

    /// <summary>Called when the program ends. Saves a game that's being played, whatever screen is open. Null when nothing is lost.</summary>
    public Exception? SaveBeforeEnd()
    {
        // While the map is still being loaded there's nothing new to save. Of a fight, the save from its beginning is enough.
        if (!IsPlaying || FindFight() is { } fight && !fight.Conclude() && IsSaved()) return null;
        // Leaving the tool for building takes back what the player was only trying out.
        if (frmGame.state_ != GameForm.STATE_MAIN) frmGame.ChangeState(GameForm.STATE_MAIN);
        // Each open menu hands over the presents that it still has for the player. That can open another menu, which asks where to store a present: in the next
        // round that menu hands the present over.
        while (formMan_.EnumerateForms().OfType<SubForm>().Any(menu => menu.HandOver()))
        {
        }
        return SaveAndWait();
    }

    /// <summary>The fight that is going on, if any. It works on copies of its people and was saved when it began, so it can begin again from there.</summary>
    private BattleForm? FindFight() => formMan_.EnumerateForms().OfType<BattleForm>().FirstOrDefault(form => form.IsAlive());

    /// <summary>Whether all went well with the last save.</summary>
    private bool IsSaved()
    {
        CheckSave(waits: true);
        return failures_ == 0;
    }

    private Exception? Save(bool beside)
    {
        if (IApplication.GetCurrentApp() is { } app && !app.CheckUiThread()) return (Exception?)app.RunOnUiThread(() => Save(beside), wait: true);
        writesBeside_ = beside;
        RestartSaveClock();
        try
        {
            // Whoever has asked for a save until now is served by this one.
            ResetAutoSaveReservation();
            SaveGame(auto: false, immediate: true);
            if (!beside) ForgetFailures();
            return null;
        }
        catch (Exception e) when (e is not java.lang.ThreadStopException)
        {
            OnSaveFailed(e, beside);
            return e;
        }
        finally
        {
            writesBeside_ = false;
        }
    }

    /// <summary>Saves what all games share, such as the settings. What can't be written now comes with the next save of the game.</summary>
    public bool SaveSettings()
    {
        try
        {
            SaveSystem();
            return true;
        }
        catch (Exception e) when (e is not java.lang.ThreadStopException)
        {
            OnSaveFailed(e, tells: true);
            return false;
        }
    }

    /// <summary>Waits for the save that is being written, and passes on its failure.</summary>
    private void AwaitSave()
    {
        Task writing = writing_;
        writing_ = Task.CompletedTask;
        Task.WaitAny(writing);
        if (writing.Exception?.GetBaseException() is not { } failure) return;
        ForgetFirst();
        ExceptionDispatchInfo.Throw(failure);
    }

    /// <summary>Waits for the last save before a new one begins. Its failure no longer matters, as the new one takes its place.</summary>
    private void AwaitLastSave()
    {
        try
        {
            AwaitSave();
        }
        catch (Exception e) when (e is not java.lang.ThreadStopException)
        {
            Log.Error("The save before wasn't written.", e);
        }
    }

    /// <summary>Called in each frame, on every screen: when a save has failed, the player is told, and the game tries again later.</summary>
    public void CheckSave(bool waits = false)
    {
        if (!waits && !writing_.IsCompleted || writing_ == Task.CompletedTask) return;
        try
        {
            AwaitSave();
            ForgetFailures();
        }
        catch (Exception e) when (e is not java.lang.ThreadStopException)
        {
            OnSaveFailed(e, tells: true);
        }
    }

    /// <summary>If a game's first save has failed, notes that there's no save: else the title would offer one.</summary>
    private void ForgetFirst()
    {
        if (wasFirst_) sysSave.ints![SYSSAVEI_SAVE_EXISTS] = 1;
    }

    private void ForgetFailures() => (failures_, isFailureRead_) = (0, false);

    private void OnSaveFailed(Exception e, bool tells)
    {
        Log.Error("The game couldn't be saved.", e);
        sysSave.strs![SYSSAVES_SAVE_ERROR] = e.ToString();
        ReserveAutoSave();
        retryFrames_ = RetryFrames;
        if (tells && (failures_ % RemindEvery == 0 || IsPlaying && !isFailureRead_)) TellOfFailure(e);
        failures_++;
    }

    /// <summary>
    /// Tells the player why nothing is saved, as only they can free space on the disk. On the map a window opens at once. In menus there's
    /// a short notice first, and the window follows on the map.
    /// </summary>
    private void TellOfFailure(Exception failure)
    {
        if (!IsPlaying || !IsTopFormGame())
            game.ui.Toast.Add(Language.LT(SafeFile.IsDiskFull(failure)
                ? "The disk is full: the game can't be saved."
                : "The game couldn't be saved. It tries again soon."));
        if (!IsPlaying) return;
        isFailureRead_ = true;
        frmGame.delayForms_.AddElement(SubForm.MakeDialog(ExplainFailure(failure)));
    }

    public static string ExplainFailure(Exception failure) => Language.LT(SafeFile.IsDiskFull(failure)
        ? "The disk is full: the game can't be saved.<br>It tries again when you've made some room."
        : "The game can't be saved. May its<br>folder be written to?<br><br>It tries again soon.");

    /// <summary>
    /// Asked once in each update while a save is due, on the map and in menus that allow it. False while the last save is being written, and for a while after
    /// a failure: each call counts that time down.
    /// </summary>
    internal bool IsTimeToSave() => writing_.IsCompleted && (retryFrames_ == 0 || --retryFrames_ == 0);
}
