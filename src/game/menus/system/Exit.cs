/*
 * Asks the player, saves on a yes, and removes all forms once the save has worked or the player
 * has said yes a second time.
 */
namespace form;

/// <summary>Ends the game.</summary>
[Menu(SubForm.TYPE_EXIT, Window = AppData.WINDOW_NONE)]
public sealed class Exit : SubForm
{
    /// <summary>The game is saved before it ends; when that fails, the player decides.</summary>
    protected override void OnInit()
    {
        SubForm dialog = MakeDialog(LT("Leave the game?<br>Your realm is saved."), ButtonHaiIIe, method: result =>
        {
            // SaveAndWait gives null when it succeeds, so this pattern fails and the branch below
            // ends the game.
            if (result == Yes && apdat_.SaveAndWait() is { } error)
                apdat_.Push(MakeDialog(LT("The game can't be saved: <0>\nEnd it all the same?", error.Message), ButtonHaiIIe, method: answer =>
                {
                    if (answer == Yes) formMan_.RemoveAllForms();
                }));
            else if (result == Yes) formMan_.RemoveAllForms();
            Pop();
        });
        dialog.dialogId_ = DLGID_EXIT;
        Push(dialog);
    }
}
