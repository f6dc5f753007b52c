using lumet.tarn.util;
using system;

namespace main;

// Looking around in another player's realm. Nothing is stored meanwhile, so that the player's own game waits as it was saved.
public sealed partial class AppData
{
    public bool IsVisiting { get; private set; }

    /// <summary>Saves the game, and goes on in that of somebody else.</summary>
    /// <param name="game">A whole save; one that can't be read changes nothing.</param>
    public void Visit(byte[] game)
    {
        ReceivedSaves.FromGame(game);
        SaveGame(false, true);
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
        // Friends and coins have been those of the other player.
        service.Load(sysSave.bins![SYSSAVEB_LUMET_SERVICE]);
        IsVisiting = false;
    }

    private void Enter(byte[]? game)
    {
        AllInit();
        InitGameData();
        LoadGame(game);
        formMan_.ChangeCurrentForm(frmGame, false);
    }
}
