using lumet.tarn.io;
using system;

namespace main;

// Looking around in another player's realm. Nothing of it is stored, so that the player's own game waits as it was saved.
public sealed partial class AppData
{
    public bool IsVisiting { get; private set; }

    /// <summary>Saves the game, and goes on in that of somebody else.</summary>
    /// <param name="game">A whole save of the other player. When it can't be read, the player is back in their own game.</param>
    public void Visit(byte[] game)
    {
        ReceivedSaves.FromGame(game);
        SaveGame(auto: false, immediate: true);
        IsVisiting = true;
        try
        {
            Enter(game);
        }
        catch (Exception e)
        {
            Log.Error("The other player's realm can't be shown.", e);
            ReturnHome();
            throw;
        }
    }

    public void ReturnHome()
    {
        Enter(null);
        IsVisiting = false;
    }

    /// <summary>
    /// Saves only what the server's services keep, such as what still waits to be sent. The other settings in the store stay as
    /// they were before the visit.
    /// </summary>
    private void SaveServiceAbroad()
    {
        if (!service.IsInit()) return;
        lock (SaveSystemLockObj_)
        {
            using var store = RecordStore.OpenRecordStore(RS_SYSTEM);
            Property settings = CreateSystemSave();
            settings.Load(store.ReadRecord(RSSYS_SYSSAVE)!);
            settings.bins![SYSSAVEB_LUMET_SERVICE] = service.Write();
            store.WriteRecord(RSSYS_SYSSAVE, settings.ToByteArray());
        }
    }

    private void Enter(byte[]? game)
    {
        AllInit();
        InitGameData();
        LoadGame(game);
        formMan_.ChangeCurrentForm(frmGame, async: false);
    }
}
