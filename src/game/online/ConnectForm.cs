using form;
using lumet.tarn.ui;
using main;

namespace system.form;

/// <summary>Runs a function that talks to the server while the player sees that the game is busy.</summary>
public partial class ConnectForm() : MyFormBase(AppData.FORMID_DIALOG)
{
    public static ConnectForm? MakeConnectForm(Action method, int hintFlag, int displayType, bool dateCheck, OnPopMethod? onPop, int hintId) => null;

    /// <summary>The screen of a running connection or loading; −1 for a rate that isn't known.</summary>
    public static void DrawConnect(Graphics g, int kind, int rate, bool isFirstGame) { }
}
