using System.Collections;
using java.lang;
using java.net;
using lumet.tarn.io;

namespace lumet.tarn.system;

/// <summary>
/// The player's account with the maker of the game. The player signs in on a page of the browser, which gets a key of this device; afterwards the
/// account server tells the id that belongs to the key. That id is the proof for later requests, so it's never logged.
/// </summary>
public static class LumetAccount
{
    public const string PREF_KEY = "KEY", PREF_USROBJID = "USR_OBJ_ID";
    /// <summary>
    /// What the server is asked to encipher for the pages of the account: 0 the game's number, 3 the id of the player's account, 4 the player's id as a friend.
    /// 1 and 2 aren't used.
    /// </summary>
    public const string ENC_KEY_0 = "0", ENC_KEY_1 = "1", ENC_KEY_2 = "2", ENC_KEY_3 = "3", ENC_KEY_4 = "4";
    public const string ENC_PID_ERR_01 = "E101", ENC_PID_ERR_02 = "E102", ENC_USRID_ERR_01 = "E111", ENC_USRID_ERR_02 = "E112", ENC_FRIID_ERR_01 = "E121",
        ENC_FRIID_ERR_02 = "E122";

    private const int KeyLength = 12, WaitMs = 100, ProofMax = 256;

    private static volatile bool isOpen_;

    /// <summary>Whether there are accounts at all.</summary>
    public static bool IsAvailable => !LumetBase.OfflineMode && Config.HasHost(Config.NUMB_SERVER);

    /// <summary>The key of this device; made on first use.</summary>
    public static string Key => PlayerPrefs.GetString(PREF_KEY) is { Length: > 0 } key ? key : MakeKey();

    /// <summary>Gives this device a new key. From then on the account server takes this device for another one.</summary>
    public static string MakeKey()
    {
        string key = Guid.NewGuid().ToString("N")[..KeyLength];
        PlayerPrefs.SetString(PREF_KEY, key);
        PlayerPrefs.Save();
        return key;
    }

    /// <summary>Empty while the device belongs to no account.</summary>
    public static string UserObjectId
    {
        get => PlayerPrefs.GetString(PREF_USROBJID);
        set
        {
            PlayerPrefs.SetString(PREF_USROBJID, value);
            PlayerPrefs.Save();
        }
    }

    public static bool IsLogined => UserObjectId != "";

    /// <summary>Whether the player is at the page in the browser.</summary>
    public static bool IsOpendLoginPage => isOpen_;

    public static void UpdateUserObjectId() => IApplication.GetCurrentApp()?.StartRoutine(FetchUserObjectId());

    /// <summary>Called when the player has come back to the game.</summary>
    public static void Resume() => UpdateUserObjectId();

    /// <summary>Asks the account server whom the key belongs to. Without an answer the player's id stays as it is.</summary>
    public static IEnumerator FetchUserObjectId()
    {
        yield return Post("getUsrObjId.php", Key);
        string reply = IApplication.GetRetOfSrvProc();
        if (IsProof(reply)) UserObjectId = reply;
        isOpen_ = false;
    }

    /// <summary>Whether the reply is the player's id, the proof for later requests: a single word. A server that's in trouble may answer with a page.</summary>
    private static bool IsProof(string reply) => reply.Trim() is { Length: > 0 and <= ProofMax } word && !word.AsSpan().ContainsAny(" <>\t\r\n");

    /// <summary>The reply is in <see cref="IApplication.GetRetOfSrvProc"/>; it's empty after a failure.</summary>
    public static IEnumerator Encipher(string value, string kind) => Post("getEncKeyOpenSSL.php", value, kind);

    private static IEnumerator Post(string script, params string[] fields) => IApplication.GetCurrentApp()!.DoProcOnSrv(Config.NUMB_SERVER + script, fields);

    // Offered, but not used by this game.

    private static Exception? error_;

    /// <summary>Opens the page in the browser and waits until the player is back. Must not be called on the engine thread.</summary>
    public static bool OpenLoginPage()
    {
        IApplication app = IApplication.GetCurrentApp() ?? throw new InvalidOperationException("No application runs.");
        if (app.CheckUiThread()) throw new InvalidOperationException("UIスレッドからは開けません");
        if (!IsAvailable) return IsLogined;
        (isOpen_, error_) = (true, null);
        app.RunOnUiThread(() => app.StartRoutine(OpenPage()), wait: true);
        while (isOpen_) JThread.Sleep(WaitMs);
        return error_ == null ? IsLogined : throw error_;
    }

    private static IEnumerator OpenPage()
    {
        yield return Encipher(Config.PID.ToString(), ENC_KEY_0);
        string product = IApplication.GetRetOfSrvProc();
        if (product != "" && Canvas.OpenBrowser($"{Config.NUMB_SERVER}html/login.html?keyword1={URLEncoder.Encode(product)}&keyword2={Key}")) yield break;
        error_ = new IOException($"{Language.LT("サーバーエラーが発生しました。")}\n({ENC_PID_ERR_01})");
        isOpen_ = false;
    }
}
