using game.gacha;

namespace ecs;

/// <summary>The lotteries: which pool runs today, what it can give, what a draw costs and what it brings.</summary>
public sealed class GachaSystem(World world) : BaseSystem(world), IInitSystem, IDrawSystem, IPausable
{
    public enum LotCount
    {
        One = 1,
        Ten = 10,
    }

    /// <summary>The kinds of prizes that each lottery gives, as numbers of <see cref="DataTypes"/>.</summary>
    public static readonly Dictionary<GachaType, int[]> GachaTypePrizeTable = new()
    {
        [GachaType.Job] = [(int)DataTypes.Job],
        [GachaType.Equip] = [(int)DataTypes.Equip],
        [GachaType.MapChip] = [(int)DataTypes.MapChip],
        [GachaType.Item] = [(int)DataTypes.Item],
        [GachaType.Friend] = [(int)DataTypes.Job, (int)DataTypes.Equip, (int)DataTypes.MapChip, (int)DataTypes.Item],
    };

    private static readonly GachaType[] ownTypes_ = [GachaType.Job, GachaType.Equip, GachaType.MapChip, GachaType.Item];

    /// <summary>If the dice find no possible prize in so many tries, any possible prize is given.</summary>
    private const int MaxTries = 10000;
    private const int FirstTicket = 9;
    internal const int ButtonValue = GameView.VALUE_UI_BUTTON + 6;

    public void Init(World world) => world.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public static int DataTypeToGachaType(int n) => n is >= 0 and <= (int)GachaType.Friend ? n : -1;

    public static int DataTypeToGachaCurrency(int n) => DataTypeToGachaType(n) switch
    {
        -1 => -1,
        (int)GachaType.Friend => AppData.CURRENCY_TICKET,
        _ => AppData.CURRENCY_COIN,
    };

    public static int[]? DataTypeToGachaLotCount(int n) => DataTypeToGachaType(n) switch
    {
        -1 => null,
        (int)GachaType.Friend => [(int)LotCount.One],
        _ => [(int)LotCount.One, (int)LotCount.Ten],
    };

    public static int GetCoinCost(int gachaType, int count) => apdat_.DiscountCoinCost(GetBaseCoinCost(gachaType, count));

    public static int GetBaseCoinCost(int gachaType, int count) => ((GachaType)gachaType, count == (int)LotCount.One) switch
    {
        (GachaType.Job, true) => Define.GACHA_JOB_ONE_TIME_COST,
        (GachaType.Job, false) => Define.GACHA_JOB_TEN_TIMES_COST,
        (GachaType.Equip, true) => Define.GACHA_EQUIP_ONE_TIME_COST,
        (GachaType.Equip, false) => Define.GACHA_EQUIP_TEN_TIMES_COST,
        (GachaType.MapChip, true) => Define.GACHA_CHIP_ONE_TIME_COST,
        (GachaType.MapChip, false) => Define.GACHA_CHIP_TEN_TIMES_COST,
        (GachaType.Item, true) => Define.GACHA_ITEM_ONE_TIME_COST,
        (GachaType.Item, false) => Define.GACHA_ITEM_TEN_TIMES_COST,
        (GachaType.Friend, true) => Define.GACHA_FRIEND_ONE_TIME_COST,
        (GachaType.Friend, false) => Define.GACHA_FRIEND_TEN_TIMES_COST,
        _ => 0,
    };

    public static BaseGacha?[] GetGachaDataArray(int gachaType) => (GachaType)gachaType switch
    {
        GachaType.Job => Data.gachaJobData,
        GachaType.Equip => Data.gachaEquipData,
        GachaType.MapChip => Data.gachaChipData,
        GachaType.Item => Data.gachaItemData,
        GachaType.Friend => Data.gachaFriendData,
        _ => [],
    };

    /// <summary>The pool of today, null when the lottery rests.</summary>
    public static BaseGacha? GetDuringGachaData(int gachaType) => Array.FindLast(GetGachaDataArray(gachaType), row => row?.IsDuring == true);

    public static string GetGachaExplainText(int gachaType) => GetDuringGachaData(gachaType)?.GetExplain() ?? "---";

    /// <summary>Whether a draw can bring anything: to be asked before the player pays.</summary>
    public static bool CanLot(int gachaType) => GetPossiblePrizeList(gachaType, gachaType == (int)GachaType.Friend).Length > 0;

    /// <summary>All prizes that today's pool can give. A prize of rank S can be listed twice: if its group is in both of the pool's tables.</summary>
    public static GachaPrize[] GetPossiblePrizeList(int gachaType, bool isFriendGacha)
    {
        if (gachaType == (int)GachaType.Friend)
            return [.. ownTypes_.SelectMany(type => GetPossiblePrizeList((int)type, isFriendGacha: true))];
        if (GetDuringGachaData(gachaType) is not { } pool || GetRankRates(pool, isFriendGacha) is not { } rankRates)
            return [];
        int dataType = GachaTypePrizeTable[(GachaType)gachaType][0];
        var prizes = new List<GachaPrize>();
        foreach (int[] group in pool.GroupRateTable)
        {
            if (group[1] <= 0) continue;
            if (gachaType != (int)GachaType.Job) prizes.AddRange(GetPrizes(dataType, group[0], GachaPrize.RANK_D));
            for (int i = 0; i < rankRates.Length; i++)
                if (rankRates[i] > 0) prizes.AddRange(GetPrizes(dataType, group[0], GachaPrize.RANK_C + i));
        }
        if (!isFriendGacha)
            foreach (int[] group in pool.GroupSRankExtraRateTable)
                prizes.AddRange(GetPrizes(dataType, group[0], GachaPrize.RANK_S));
        return [.. prizes];
    }

    /// <summary>How many pieces a prize is.</summary>
    public static int GetPrizeEarnNum(int prizeType, int dataId) =>
        prizeType == (int)DataTypes.MapChip ? Data.mapChipData[dataId].gachaEarnNum : 1;

    /// <summary>Empty when there's nothing to be won.</summary>
    public static GachaPrize[] Lot(int gachaType, int count) => Lot(gachaType, count, gachaType == (int)GachaType.Friend);

    public static GachaPrize[] Lot(int gachaType, int count, bool isFriendGacha)
    {
        GachaPrize[] possible = GetPossiblePrizeList(gachaType, isFriendGacha);
        if (possible.Length == 0) return [];
        var prizes = new GachaPrize[count];
        if (gachaType == (int)GachaType.Friend)
        {
            GachaType[] types = Array.FindAll(ownTypes_, type => GetPossiblePrizeList((int)type, isFriendGacha: true).Length > 0);
            for (int i = 0; i < count; i++) prizes[i] = Lot((int)types[Random.Rand(types.Length)], 1, isFriendGacha: true)[0];
            return prizes;
        }
        BaseGacha pool = GetDuringGachaData(gachaType)!;
        int[] rankRates = GetRankRates(pool, isFriendGacha)!;
        for (int i = 0; i < count; i++)
            prizes[i] = Draw(gachaType, pool, rankRates, isFriendGacha) ?? possible[Random.Rand(possible.Length)];
        return prizes;
    }

    private static GachaPrize? Draw(int gachaType, BaseGacha pool, int[] rankRates, bool isFriendGacha)
    {
        for (int i = 0; i < MaxTries; i++)
        {
            int group = LotGroup(pool.GroupRateTable);
            int rank;
            if (group != -1) rank = LotRank(rankRates, GetNoPrizeRank(gachaType));
            else if (!isFriendGacha && LotGroup(pool.GroupSRankExtraRateTable) is var extra and not -1)
                (group, rank) = (extra, GachaPrize.RANK_S);
            else continue;
            if (GetPrizeData(DecidePrizeType(gachaType), group, rank) is { } prize) return prize;
        }
        return null;
    }

    /// <summary>The rank of the prize when a draw wins none of the better ranks.</summary>
    public static int GetNoPrizeRank(int gachaType) => gachaType == (int)GachaType.Job ? GachaPrize.RANK_C : GachaPrize.RANK_D;

    public static int DecidePrizeType(int gachaType) => Random.Pick(GachaTypePrizeTable[(GachaType)gachaType]);

    /// <summary>Tries the groups in random order, each with its own chance; -1 when none is drawn.</summary>
    public static int LotGroup(List<int[]> table)
    {
        foreach (int[] pair in table.Shuffle())
            if (Random.Hits10000(pair[1] * 10)) return pair[0];
        return -1;
    }

    private static int LotRank(int[] rankRates, int noPrizeRank)
    {
        for (int i = 0; i < rankRates.Length; i++)
            if (Random.Hits10000(rankRates[i] * 10)) return GachaPrize.RANK_C + i;
        return noPrizeRank;
    }

    public static GachaPrize? GetPrizeData(int prizeType, int group, int rank) =>
        GetPrizes(prizeType, group, rank).ToArray() is { Length: > 0 } prizes ? prizes[Random.Rand(prizes.Length)] : null;

    private static IEnumerable<GachaPrize> GetPrizes(int dataType, int group, int rank)
    {
        foreach (BaseData? row in Data.GetData(dataType) ?? [])
            if (row is IGroup grouped && grouped.group == group && row is IRank ranked && ranked.rank == rank)
                yield return new GachaPrize(dataType, row.id, rank);
    }

    /// <summary>In draws for friendship points, each rank has the chance that it has in the friends' lottery.</summary>
    private static int[]? GetRankRates(BaseGacha pool, bool isFriendGacha) =>
        isFriendGacha ? GetDuringGachaData((int)GachaType.Friend)?.GetRankRates() : pool.GetRankRates();

    public bool NeedsDraw() => enabled_ && apdat_.IsTopFormGame() && apdat_.CheckStartFlag(AppData.StartFlag.GachaStart);

    public void Draw(Graphics g)
    {
        int top = world_.GetSystem<InfoSystem>().GetButtonsBottom();
        apdat_.resCom.DrawTouchButton(
            g, GameView.ID_BUTTON, 1, top - 33, ResCom.JobLotteryButton, 0, ButtonValue, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP,
            alignment: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        ButtonKeys.DrawDrawsKey(g, 62, top - 27);
        long forGlints = apdat_.GetCoin() / GetCoinCost((int)GachaType.Job, (int)LotCount.One);
        int forTickets = 0, most = 0, kind = 0;
        for (int type = 0; type <= (int)GachaType.Friend; type++)
        {
            int count = apdat_.GetGachaTicketsNum(type);
            forTickets += count;
            if (count > most) (most, kind) = (count, type);
        }
        g.PushFont(10);
        g.SetColor(AppData.ColorBrown);
        g.DrawText(Language.LT("貿易"), 4, forGlints + forTickets > 0 ? top - 25 : top - 19, 54, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
        if (!apdat_.IsPriorityDrawing()) return;
        DrawCount(g, ResCom.CoinSmall, 0, 15, top - 14, forGlints);
        // Tickets of all kinds are counted together, with the picture of the kind that there's most of.
        DrawCount(g, ResCom.MaterialIcons, FirstTicket + kind, 41, top - 14, forTickets);
    }

    /// <summary>
    /// Writes how many draws the player can pay for with glints or tickets. The number stands in a disc, as on other buttons: a bare one would look like a
    /// price.
    /// </summary>
    private static void DrawCount(Graphics g, int seb, int frame, int x, int y, long count)
    {
        if (count <= 0) return;
        apdat_.resCom.DrawSebEx(g, x, y, seb, frame, anchor: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        apdat_.DrawNumberCircleMini(g, x + 9, y, (int)Math.Min(count, 99));
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: ButtonValue } })
            apdat_.Show(SubForm.CreateGachaTypeSelect());
    }
}
