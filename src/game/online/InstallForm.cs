using System.Globalization;
using System.Text;
using java.net;
using java.util;
using lumet.tarn.system;
using system.install;

namespace system.form;

/// <summary>
/// Shows the page of the maker's other games, and fetches the bonus when the player is back. The page opens in the browser, which
/// doesn't tell when it's closed: the player closes a dialog to say so.
/// </summary>
public static class InstallForm
{
    private const string Code = "code", Bonus = "bonus", Folder = "recv_app_data/";

    /// <summary>Without an account server the game shows no button for the page of the maker's other games.</summary>
    public static bool IsAvailable => !LumetBase.OfflineMode && LoginForm.IsAvailable && !AppData.GetInstance().IsVisiting;

    public static void Show()
    {
        if (!IsAvailable) return;
        LumetService.GetInstance().SaveAll();
        if (!LoginForm.IsLogined())
        {
            LoginForm.SignIn();
            return;
        }
        byte[] send = MyInstall.GetInstance().WriteSendData(LoginForm.GetUsrObjId());
        AppData.GetInstance().Push(new HttpForm(
            (_, data) => data.Add(Code, Ask(Folder + "oneTimePassword.php?tmtyp=1", send) is { Length: > 0 } code ? code
                : throw new IOException("There's no code.")),
            (_, data) => ShowPage((string)data.Get(Code)!, send)));
    }

    private static string Ask(string script, byte[] send) => Encoding.UTF8.GetString(LumetBase.Connect(Config.LUMET_ACOUNT_SERVER + script, send) ?? []);

    private static void ShowPage(string code, byte[] send)
    {
        string query = "?code=" + URLEncoder.Encode(code) + LumetBase.MakeQuery("tmzone", JTimeZone.GetDefault().GetID());
        if (!Canvas.OpenBrowser(Config.LUMET_ACOUNT_SERVER + "installList.php" + query))
        {
            AppData.GetInstance().Push(SubForm.MakeDialog(LumetText.LT("通信に失敗しました")));
            return;
        }
        if (!MyInstall.GetInstance().EnableTodayBonus()) return;
        AppData.GetInstance().Push(SubForm.MakeDialog(LumetText.LT("Install a game from the page first,<br>then close this: the bonus comes at once."),
            title: LumetText.LT("オススメアプリ情報"), method: _ => AppData.GetInstance().Push(new HttpForm(
            (_, data) => data.Add(Bonus, ReadBonus(Ask(Folder + "getBonus.php" + query + LumetBase.MakeQuery("_lh", Language.GetLanguageCode()), send))),
            (_, data) =>
            {
                if (data.Get(Bonus) is BonusItem bonus) MyInstall.GetInstance().ExecuteApplyBonus(bonus);
            }))));
    }

    /// <summary>Reads the server's reply: a number, a message and the bonus, divided by "|". Null when it's empty: there's no bonus.</summary>
    internal static BonusItem? ReadBonus(string reply)
    {
        if (reply == "") return null;
        string[] fields = reply.Split('|');
        if (fields.Length < 3) throw new IOException("The bonus can't be read.");
        Log.Info($"The bonus comes with {int.Parse(fields[0], CultureInfo.InvariantCulture)}: {fields[1]}");
        return BonusItem.Read(Base64.Decode(fields[2]) ?? throw new IOException("The bonus can't be read."));
    }
}
