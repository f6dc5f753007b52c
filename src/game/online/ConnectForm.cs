using form;
using main;

namespace system.form;

/// <summary>Runs a function that talks to the server while the player sees that the game is busy.</summary>
public partial class ConnectForm() : MyFormBase(AppData.FORMID_DIALOG)
{
    public static ConnectForm? MakeConnectForm(Action method, bool hint, int displayType, bool checksDate, OnPopMethod? onPop, int hintId) => null;
}
