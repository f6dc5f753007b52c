namespace system.coin.ui;

/// <summary>The ledger of the glints. Free glints and each purchase are kept apart: bought ones may expire, so they are spent first.</summary>
public class CoinManager
{
    /// <summary>The log type of a change that isn't written down.</summary>
    public const int LogNothing = -1;

    protected const int Unlimited = -1;

    protected static CoinManager? instance_;

    /// <summary>The first entry holds the free glints, each further one those of a purchase.</summary>
    protected readonly List<CoinSet> conList_ = [];
    protected readonly List<PaymentRecord> paymentBuffer_ = [];
    /// <summary>Oldest first.</summary>
    public readonly List<CoinLogRecord> log_ = [];

    /// <summary>The glints with which the ledger of a new game begins. This game leaves it at 0, and adds the player's first glints afterwards.</summary>
    public int COIN_INIT { get; protected init; }

    /// <summary>The highest balance that free glints can fill up to.</summary>
    public int COIN_MAX { get; protected init; } = 9999;

    /// <summary>How long bought glints last before they expire.</summary>
    public int EXPIRE_DAYS { get; protected init; } = Unlimited;

    public void Init()
    {
    }

    /// <summary>Does nothing: the ledger is saved with each game, not in the settings that all games share.</summary>
    public void Load(byte[] data)
    {
    }

    public byte[] Write() => [];

    /// <param name="take">Has no effect.</param>
    public void NewGame(bool take)
    {
        conList_.Clear();
        conList_.Add(new CoinSet(itemId: -1, COIN_INIT));
        paymentBuffer_.Clear();
        log_.Clear();
    }

    public int GetCoin() => conList_.Sum(GetUsable);

    public int GetFreeCoin() => conList_[0].Num;

    private static int GetUsable(CoinSet set) => set.Expiration ? 0 : set.Num;

    public int GetCoinMax() => COIN_MAX;

    public List<CoinSet> GetCoinList() => conList_;

    public List<CoinLogRecord> GetLog() => log_;

    public void AddCoin(int num, int logType, int[] parameters) => AddCoin(num, null, logType, parameters);

    public void AddCoin(int num, CoinProduct? product) => AddCoin(num, product, 0, []);

    /// <param name="product">What was bought; null for free glints.</param>
    public void AddCoin(int num, CoinProduct? product, int logType, int[] parameters)
    {
        if (num < 0) UseCoin(-num, logType, parameters);
        if (num <= 0) return;
        int before = GetCoin();
        if (product != null) conList_.Add(CreateCoinSet(num, product));
        else conList_[0].Num += Math.Min(num, Math.Max((COIN_MAX == Unlimited ? int.MaxValue : COIN_MAX) - before, 0));
        AddLog(logType, before, GetCoin(), parameters);
    }

    private CoinSet CreateCoinSet(int num, CoinProduct product) => new(product.ItemId, num)
    {
        OrderId = product.OrderId,
        RemainDays = product.Expires && EXPIRE_DAYS != Unlimited ? EXPIRE_DAYS : CoinSet.Unlimited,
    };

    /// <summary>Takes fewer glints when there aren't enough: callers check the balance first.</summary>
    public void UseCoin(int num, int logType, int[] parameters)
    {
        if (num < 0) AddCoin(-num, null, logType, parameters);
        if (num <= 0) return;
        int before = GetCoin();
        while (num > 0 && ChooseCoinSet() is { Num: > 0 } set)
        {
            int taken = Math.Min(set.Num, num);
            set.Num -= taken;
            num -= taken;
        }
        AddLog(logType, before, GetCoin(), parameters);
    }

    /// <summary>The glints to spend next: of the purchases the first, or a later one that expires earlier; after all of them the free ones.</summary>
    private CoinSet ChooseCoinSet()
    {
        CoinSet? choice = null;
        foreach (CoinSet set in conList_.Skip(1))
            if (GetUsable(set) > 0 && (choice == null || set.RemainDays != CoinSet.Unlimited && set.RemainDays < choice.RemainDays))
                choice = set;
        return choice ?? conList_[0];
    }

    public void AddLog(int type, int before, int after, int[]? parameters)
    {
        if (type != LogNothing)
            log_.Add(new CoinLogRecord { Type = type, Before = before, After = after, Time = ClockTime.GetTime(), Params = (int[]?)parameters?.Clone() });
    }

    public byte[] WriteGame()
    {
        using var stream = new ByteArrayOutputStream();
        StreamUtil.WriteInt(stream, 0);
        StreamUtil.WriteArray(stream, conList_.ToArray(), 4);
        StreamUtil.WriteArray(stream, paymentBuffer_.ToArray(), 4);
        StreamUtil.WriteArray(stream, log_.ToArray(), 4);
        return stream.ToByteArray();
    }

    public void LoadGame(byte[] data)
    {
        try
        {
            using var stream = new ByteArrayInputStream(data);
            StreamUtil.ReadInt(stream);
            Replace(conList_, stream);
            Replace(paymentBuffer_, stream);
            Replace(log_, stream);
        }
        catch (IOException e) when (Config.DEBUG)
        {
            Log.Error(e);
            NewGame(false);
        }
        UpdateExpiration();
    }

    private static void Replace<T>(List<T> list, InputStream stream)
    {
        T[] loaded = StreamUtil.ReadArray<T[]>(stream, 4) ?? [];
        list.Clear();
        list.AddRange(loaded);
    }

    private void UpdateExpiration()
    {
        if (EXPIRE_DAYS == Unlimited) return;
        DateTime today = GetDay(ClockTime.GetTime());
        foreach (CoinSet set in conList_)
            if (!set.Expiration && set is { Num: > 0, RemainDays: > 0 })
            {
                set.RemainDays = Math.Clamp(EXPIRE_DAYS - (today - GetDay(set.PurchaseTime)).Days, 0, EXPIRE_DAYS);
                set.Expiration = set.RemainDays == 0;
            }
    }

    private static DateTime GetDay(long time) => DateTimeOffset.FromUnixTimeMilliseconds(time).ToLocalTime().Date;

    // Offered, but not used by this game.

    /// <summary>Null until the game has made its ledger.</summary>
    public static CoinManager? GetInstance() => instance_;

    public int GetPayCoin() => conList_.Skip(1).Sum(GetUsable);

    public int GetExpireDays() => EXPIRE_DAYS;
}
