using System.Collections;
using java.lang;
using java.net;
using lumet.tarn.system;
using R.Library;

namespace system.form;

/// <summary>
/// Opens the pages of the player's account in the browser. Their addresses hold the device's key; everything else in them is enciphered by the server.
/// </summary>
public static class LoginForm
{
    /// <summary>The player has gone to a page that may change whom the device belongs to.</summary>
    public static bool flgLogin { get; private set; }

    /// <summary>Whether there's a server for accounts. Without one, the game shows no button that leads to the player's account.</summary>
    public static bool IsAvailable => LumetAccount.IsAvailable;

    public static string GetKey() => LumetAccount.Key;

    /// <summary>The id by which the account server knows the player; empty without an account.</summary>
    public static string GetUsrObjId() => LumetAccount.UserObjectId;

    public static bool IsLogined() => LumetAccount.IsLogined;

    public static void ResetUsrObjId()
    {
        LumetAccount.UserObjectId = "";
        Log.Info("アカウント連携をリセットしました");
    }

    private static void Begin(IEnumerator routine)
    {
        if (IsAvailable) Main.GetInstance().StartRoutine(routine);
    }

    /// <summary>Called when the player comes back to the game, perhaps from a page of the account.</summary>
    public static void Return()
    {
        if (flgLogin) Begin(GetUsrObjIdFromSrv());
    }

    /// <summary>Leads a player with an account to its page, others to where they can sign in.</summary>
    public static void Open() => Begin(CheckOpenPage());

    public static void SignIn() => Begin(OpenLoginPage());

    public static void SearchFriends() => Begin(OpenFriendSearch());

    // Routines that wait for the server over several frames

    private static IEnumerator GetUsrObjIdFromSrv()
    {
        yield return LumetAccount.FetchUserObjectId();
        flgLogin = false;
        Log.Info("The account server has been asked whom this device belongs to.");
    }

    private static IEnumerator CheckOpenPage()
    {
        yield return GetUsrObjIdFromSrv();
        yield return IsLogined() ? OpenMyPage() : OpenLoginPage();
    }

    private static IEnumerator OpenLoginPage()
    {
        string[] values = new string[2];
        yield return Encipher(values, (LumetAccount.ENC_KEY_0, LumetAccount.ENC_PID_ERR_01), (LumetAccount.ENC_KEY_4, LumetAccount.ENC_FRIID_ERR_01));
        if (values is [{ } product, { } friend])
            flgLogin = Canvas.OpenBrowser(
                $"{Config.NUMB_SERVER}html/login.html?keyword1={URLEncoder.Encode(product)}&keyword2={GetKey()}&keyword3={URLEncoder.Encode(friend)}");
    }

    private static IEnumerator OpenMyPage()
    {
        string[] values = new string[3];
        yield return Encipher(values, (LumetAccount.ENC_KEY_3, LumetAccount.ENC_USRID_ERR_01), (LumetAccount.ENC_KEY_0, LumetAccount.ENC_PID_ERR_02),
            (LumetAccount.ENC_KEY_4, LumetAccount.ENC_FRIID_ERR_02));
        if (values is [{ } player, { } product, { } friend])
            flgLogin = Canvas.OpenBrowser(
                $"{Config.LUMET_ACOUNT_SERVER}mypage.php?keyword={URLEncoder.Encode(player)}&keyword1={URLEncoder.Encode(product)}&keyword2={GetKey()}"
                + $"&keyword3={URLEncoder.Encode(friend)}");
    }

    private static IEnumerator OpenFriendSearch()
    {
        string[] values = new string[2];
        yield return Encipher(values, (LumetAccount.ENC_KEY_3, LumetAccount.ENC_USRID_ERR_01), (LumetAccount.ENC_KEY_0, LumetAccount.ENC_PID_ERR_02));
        if (values is [{ } player, { } product])
            Canvas.OpenBrowser($"{Config.LUMET_ACOUNT_SERVER}friend_find.php?keyword={URLEncoder.Encode(player)}&keyword1={URLEncoder.Encode(product)}&keyword2={GetKey()}");
    }

    /// <summary>Has values enciphered one after another, until one fails: that and the rest stay null, and the player hears of it.</summary>
    private static IEnumerator Encipher(string[] values, params (string Kind, string Error)[] wanted)
    {
        for (int i = 0; i < wanted.Length; i++)
        {
            (string kind, string error) = wanted[i];
            yield return LumetAccount.Encipher(
                kind switch
                {
                    LumetAccount.ENC_KEY_0 => Config.PID.ToString(),
                    LumetAccount.ENC_KEY_3 => GetUsrObjId(),
                    _ => LumetBase.GetInstance().GetFriendId(),
                }, kind);
            string reply = IApplication.GetRetOfSrvProc();
            if (reply == "")
            {
                FormManager.GetInstance().Push(SubForm.MakeDialog($"{MyFormBase.LT("サーバーエラーが発生しました。")}\n({error})"));
                yield break;
            }
            values[i] = reply;
        }
    }

    // Offered, but not used by this game.

    private const int TouchValue = 1, LongPressMs = 5001;

    private static long touchBegin_;

    public static bool isOpenLoginPage() => flgLogin;

    /// <summary>Makes a new key for this device.</summary>
    public static void SetKey() => LumetAccount.MakeKey();

    public static void DrawButton(Graphics g, int x, int y)
    {
        if (IsAvailable) AccountButton.Draw(g, IsLogined() ? Duzarezu.Linked : Duzarezu.Unlinked, x, y, TouchValue);
    }

    /// <summary>A long press takes the device out of its account. False when the touch is dealt with.</summary>
    public static bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { id: GameView.ID_DLGSEL, value: TouchValue }) return true;
        long now = JSystem.CurrentTimeMillis();
        if (e.type == TouchEvent.TYPE_DOWN) touchBegin_ = now;
        else if (e.type == TouchEvent.TYPE_ON && touchBegin_ > 0 && now - touchBegin_ >= LongPressMs)
        {
            touchBegin_ = 0;
            ResetUsrObjId();
            SignIn();
        }
        // The press that has just taken the device out of its account doesn't open the page as well.
        else if (e.type == TouchEvent.TYPE_UP && touchBegin_ > 0)
        {
            touchBegin_ = 0;
            Open();
        }
        return false;
    }
}
