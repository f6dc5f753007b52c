using system.coin.ui;

namespace system.coin;

/// <summary>The game's ledger: no upper limit, and names for what the log tells.</summary>
public sealed class MyCoin : CoinManager
{
    public const int LOGTYPE_ETC = 0;
    public const int LOGTYPE_LOGIN = 1;
    public const int LOGTYPE_NET = 2;
    public const int LOGTYPE_SHOP = 3;
    public const int LOGTYPE_GAME = 4;
    public const int LOGTYPE_RECOVERY = 5;
    public const int LOGTYPE_TAKE = 6;
    public const int LOGTYPE_INSTALL = 7;
    public const int LOGTYPE_TAPJOY = 8;
    public const int LOGTYPE_SUPPORT = 9;
    public const int LOGTYPE_EXPIRED = 10;
    public const int LOGTYPE_DEBUG = 11;
    public const int LOGTYPE_PUSH_NOTIFY = 12;

    public static readonly string[] LOGTYPENAMES =
    [
        "その他", "起動ﾎﾞｰﾅｽ", "通信関連", "ｼｮｯﾌﾟ", "ｹﾞｰﾑ中", "ﾘｶﾊﾞﾘ", "引継", "ｲﾝｽﾄｰﾙﾎﾞｰﾅｽ", "Tapjoy", "ｻﾎﾟｰﾄ", "有効期間切れ", "", "通知",
    ];

    private MyCoin()
    {
        COIN_MAX = Unlimited;
        EXPIRE_DAYS = Config.APPLI_TYPE == Config.APPLITYPE_ANDROID && Language.Japanese() ? 180 : Unlimited;
    }

    public static new MyCoin GetInstance() => (MyCoin)(instance_ ??= new MyCoin());

    // Offered, but not used by this game.

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Reset() => instance_ = null;
}
