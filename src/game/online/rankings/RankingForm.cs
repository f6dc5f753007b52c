using System.Collections;
using java.net;
using lumet.tarn.system;
using R.Library;

namespace system.form;

/// <summary>
/// A button that tells the player's account a value for a ranking, and opens the ranking's page in the browser. There are only pages
/// where there are accounts.
/// </summary>
public static class RankingForm
{
    public const int PROC_TYPE_OPEN = 10, PROC_TYPE_OPEN_ALL = 11, PROC_TYPE_SET = 20, PROC_TYPE_SET_VIEW = 21, PROC_TYPE_SET_OPEN = 22,
        PROC_TYPE_SET_OPEN_ALL = 23;
    public const string ENC_PID_ERR_01 = "E201", ENC_PID_ERR_02 = "E202", ENC_USRID_ERR_01 = "E211", ENC_USRID_ERR_02 = "E212", ENC_USRID_ERR_03 = "E213",
        ENC_RET_ERR_01 = "E221",
        ENC_RET_ERR_02 = "E222";

    private const string Page = "1", Registration = "2", Player = "3", RESULT = "4";

    // What the button sends: a value, and the ranking that it's for
    private static string value_ = "", type_ = "";

    /// <summary>The server's reply to the value that was sent last for a ranking.</summary>
    private static string ret_ = "";
    /// <summary>The text that the server has enciphered last; empty when it failed.</summary>
    private static string enciphered_ = "";

    private static string Product => Config.PID.ToString();

    public static void DoProcRanking(int proc, string type, string value)
    {
        if (!LumetAccount.IsAvailable) return;
        IEnumerator? routine = proc switch
        {
            PROC_TYPE_OPEN => OpenRankPage(type),
            PROC_TYPE_SET => SetRankData(value, type),
            PROC_TYPE_SET_VIEW => SetAndViewRankData(value, type),
            PROC_TYPE_SET_OPEN => SetAndOpenRankData(value, type),
            _ => null,
        };
        if (routine != null) Main.GetInstance().StartRoutine(routine);
    }

    private static bool HasValue(string value) => value is not ("" or "0");

    // Routines that wait for the server over several frames

    /// <summary>
    /// Lets the server encipher a value, and puts the result into <see cref="enciphered_"/>. If that stays empty, the player is told of the error.
    /// </summary>
    private static IEnumerator Encipher(string value, string kind, string error)
    {
        yield return LumetAccount.Encipher(value, kind);
        enciphered_ = IApplication.GetRetOfSrvProc();
        if (enciphered_ == "") Tell(error);
    }

    private static void Tell(string error) => FormManager.GetInstance().Push(SubForm.MakeDialog($"{MyFormBase.LT("サーバーエラーが発生しました。")}\n({error})"));

    private static IEnumerator SetRankData(string value, string type)
    {
        ret_ = "";
        if (!LumetAccount.IsLogined) Log.Info("ランキング登録にはルメットアカウント連携が必要です。");
        else if (!HasValue(value)) Log.Info("登録するランキングデータがありません。");
        if (!LumetAccount.IsLogined || !HasValue(value)) yield break;
        yield return Encipher(Product, Registration, ENC_PID_ERR_01);
        if (enciphered_ is not { Length: > 0 } product) yield break;
        yield return Encipher(LumetAccount.UserObjectId, Player, ENC_USRID_ERR_01);
        if (enciphered_ is not { Length: > 0 } player) yield break;
        yield return IApplication.GetCurrentApp()!.DoProcOnSrv(Config.NUMB_SERVER + "ranking/accessRankData.php",
            [product, player, type, value.Replace(",", "")]);
        ret_ = IApplication.GetRetOfSrvProc();
        if (ret_ == "") Tell(ENC_RET_ERR_01);
    }

    private static IEnumerator OpenRankPage(string type)
    {
        yield return Encipher(Product, Page, ENC_PID_ERR_02);
        if (enciphered_ is not { Length: > 0 } product) yield break;
        string player = "";
        if (LumetAccount.IsLogined)
        {
            yield return Encipher(LumetAccount.UserObjectId, Player, ENC_USRID_ERR_02);
            if (enciphered_ == "") yield break;
            player = enciphered_;
        }
        Canvas.OpenBrowser($"{Config.LUMET_ACOUNT_SERVER}ranking.php?keyword1={URLEncoder.Encode(product)}&keyword2={URLEncoder.Encode(player)}&keyword3={type}");
    }

    private static IEnumerator SetAndViewRankData(string value, string type)
    {
        if (!LumetAccount.IsLogined) yield break;
        if (HasValue(value)) yield return SetRankData(value, type);
        if (ret_ == "") yield break;
        yield return Encipher($"{ret_}#{value}", RESULT, ENC_RET_ERR_02);
        if (enciphered_ != "") Canvas.OpenBrowser($"{Config.LUMET_ACOUNT_SERVER}retSetRanking.php?keyword={URLEncoder.Encode(enciphered_)}");
        ret_ = "";
    }

    /// <summary>Sends the value first and opens the page afterwards, as both steps use <see cref="enciphered_"/>.</summary>
    private static IEnumerator SetAndOpenRankData(string value, string type)
    {
        if (LumetAccount.IsLogined && HasValue(value)) yield return SetRankData(value, type);
        yield return OpenRankPage(type);
    }


    // Offered, but not used by this game.

    private const int TouchValue = 20180209;
    private static int proc_;

    public static void DrawButton(Graphics g, int x, int y, int type, string value, int proc)
    {
        (value_, type_, proc_) = (value, type.ToString(), proc);
        AccountButton.Draw(g, Duzarezu.Ranking, x, y, TouchValue);
    }

    /// <summary>False when the touch is dealt with.</summary>
    public static bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { id: GameView.ID_DLGSEL, value: TouchValue }) return true;
        if (e.type == TouchEvent.TYPE_UP) DoProcRanking(proc_, type_, value_);
        return false;
    }

    public static IEnumerator SetAndOpenAllRankData() { yield break; }

    /// <summary>The page of all rankings.</summary>
    public static IEnumerator OpenAllRankPage()
    {
        string player = "";
        if (LumetAccount.IsLogined)
        {
            yield return Encipher(LumetAccount.UserObjectId, Player, ENC_USRID_ERR_03);
            if (enciphered_ == "") yield break;
            player = enciphered_;
        }
        Canvas.OpenBrowser($"{Config.LUMET_ACOUNT_SERVER}scoreRanking.php?keyword={URLEncoder.Encode(player)}");
    }
}
