using system.coin.ui;

namespace system.coin;

/// <summary>The game's own ledger: it has no upper limit, and says in words what glints came or went for.</summary>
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

    /// <summary>What glints came or went for, by the menu in which that happened.</summary>
    private static readonly Dictionary<int, string> purposes_ = new()
    {
        [SubForm.TYPE_COIN_SHOP] = "ダイヤショップ",
        [SubForm.TYPE_GACHA] = "貿易",
        [SubForm.TYPE_GACHA_COUNT_SELECT] = "貿易",
        [SubForm.TYPE_GACHA_RESULT] = "貿易",
        [SubForm.TYPE_RANK_UP] = "ランクアップ",
        [SubForm.TYPE_TROPHY] = "トロフィ",
        [SubForm.TYPE_MISSION_SELECT] = "今日のミッション",
        [SubForm.TYPE_RESEARCH_SELECT] = "研究",
        [SubForm.TYPE_JOB_SHOP_LIST] = "Jobs",
        [SubForm.TYPE_DATE_SPOT] = "デートスポット",
        [SubForm.TYPE_MARRIAGE_SELECT] = "結婚",
        [SubForm.TYPE_DAY_CARE_CENTER] = "保育所",
        [SubForm.TYPE_TREASURE_BOX_OPEN] = "宝箱",
        [SubForm.TYPE_MONSTER_LIST] = "モンスター図鑑",
        [SubForm.TYPE_GET_EVENT] = "Received",
    };

    /// <summary>
    /// The type of the menu for which glints come or go at the moment: the uppermost open menu that <see cref="purposes_"/> lists. Pages that show presents
    /// don't count. Empty when no such menu is open.
    /// </summary>
    internal static int[] FindPurpose() =>
        FormManager.GetInstance().EnumerateForms().OfType<SubForm>().LastOrDefault(menu => menu is not GetEvent && purposes_.ContainsKey(menu.type_))
            is { type_: var type } ? [type] : [];

    /// <summary>Says in a word or two what glints came or went for.</summary>
    internal static string Describe(CoinLogRecord record) =>
        Language.LT(record.Params is [var menu, ..] && purposes_.TryGetValue(menu, out string? purpose) ? purpose : LOGTYPENAMES[record.Type]);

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
