using system;
using system.form;

namespace form;

// Web pages of the game's maker, for menus that offer them, and the check for a newer version. A page without an address isn't offered.
public abstract partial class SubForm
{
    /// <summary>The address of the terms of use; empty if there is none.</summary>
    private static string TermsPage => (Jp() ? Deployment.TermsPages : Deployment.TermsPagesEnglish) is { Length: > 0 } pages
        ? $"{pages}{Config.PID}_kiyaku.html" : "";

    protected void ShowTermsLabel()
    {
        if (TermsPage != "") SetSoftLabel(AppData.SOFT_KIYAKU, AppData.SOFT_MODORU);
    }

    protected bool OpenTermsWhenAsked()
    {
        if (TermsPage == "" || !apdat_.IsPushSoftLabel(AppData.SOFT_KIYAKU)) return false;
        OpenOrTell(TermsPage);
        return true;
    }

    protected void OpenOrTell(string page)
    {
        if (!Canvas.OpenBrowser(page)) apdat_.Push(MakeDialog(LT("通信に失敗しました")));
    }

    /// <summary>Opens a menu that talks to the server, unless the game is too old for that.</summary>
    public static void PushSubFormWithCheckVersionUp(Func<SubForm> create)
    {
        var apdat = AppData.GetInstance();
        if (!GameNetwork.HasServer)
        {
            apdat.Push(create());
            return;
        }
        bool isOld = false;
        apdat.Push(ConnectForm.MakeConnectForm(() => isOld = LumetService.GetInstance().IsVersionUpAvailable(true), dispType: ConnectForm.DISP_TYPE_CONNECT,
            onPop: _ => apdat.Push(isOld ? MakeDialog(DIALOG_FORCE_VERSION_UP, LumetText.LT(Define.VERSION_UP_APP_DIALOG_TEXT)) : create())));
    }
}
