namespace data;

/// <summary>
/// A piece of equipment. Its level belongs to the row: all residents who wear it share it. Levels are locked in steps that other
/// pieces or glints open.
/// </summary>
public sealed partial class EquipData : GoodsData, IName, IPrice, IGroup, IRank, ICopperCoinExchange
{
    private const int FirstParam = 10;
    private const int RankC = 4;

    /// <summary>The parameters by which a piece is judged, for each category.</summary>
    public static readonly int[][] CATEGORY_PARAM_IDS = [[10, 11, 12, 13, 14, 15, 16], [10, 11, 12, 13, 14, 15, 16], [18, 19, 20, 21, 22]];

    private int level_;
    private int maxLevel_;
    private bool isThrowingLocked_;
    private int exp_;

    public int level => level_;

    public int exp => exp_;

    /// <summary>How far the piece can rise before its next lock.</summary>
    public int maxLevel => Math.Min(maxLevel_, MAX_LEVEL);

    public int GetPrice(SellTarget target) => prices[(int)target];

    public override bool IsCraftable => Check(FLAG_CRAFTABLE);

    public bool canExchange => copperCoinExchangeRateNum != -1;

    /// <summary>The player keeps the piece from being used up in the growth menu.</summary>
    public bool isThrowingLocked { get => isThrowingLocked_; set => isThrowingLocked_ = value; }

    /// <summary>The level that the piece has in the team of the arena opponent who is loaded.</summary>
    public int pvpOpponentEquipLevel { get; set; }

    public string partName => Language.LT(
        category == CATEGORY_WEAPON ? "武器" : type switch
        {
            TYPE_SHIELD => "盾",
            TYPE_BODY => "服",
            TYPE_HEAD => "頭部",
            TYPE_ACCESSORY => "ｱｸｾｻﾘ",
            _ => "--",
        }, "");

    public EquipData? equipDataForUnlock => unlockEquip == -1 ? null : Data.equipData[unlockEquip];

    public int[] lockLevels => rank < RankC ? Define.EQUIP_LOCK_LEVEL_UNDER_RANK_C : Define.EQUIP_LOCK_LEVEL;

    public int[] lockCondValues => rank < RankC ? Define.EQUIP_LOCK_COND_VALUE_UNDER_RANK_C : Define.EQUIP_LOCK_COND_VALUE;

    public int[] lockCoinOpens => rank < RankC ? Define.EQUIP_LOCK_COIN_OPEN_UNDER_RANK_C : Define.EQUIP_LOCK_COIN_OPEN;

    public int GetParamIndex(int paramId) => paramId - FirstParam;

    /// <summary>[value at level 1, raise per level]; null when the piece gives no such bonus.</summary>
    public int[]? GetParam(int paramId)
    {
        int index = GetParamIndex(paramId);
        return (uint)index < (uint)parameters.Length ? parameters[index] : null;
    }

    /// <summary>A bit for each parameter with a bonus.</summary>
    internal ulong raisedParams
    {
        get
        {
            ulong raised = 0;
            for (int i = 0; i < parameters.Length; i++)
                if (parameters[i].AsSpan().ContainsAnyExcept(0)) raised |= 1UL << FirstParam + i;
            return raised;
        }
    }

    /// <param name="level">Below 1 for the piece's own.</param>
    public int GetParamValue(int paramId, int level)
    {
        if (level < 1) level = level_;
        return GetParam(paramId) is { } bonus ? bonus[0] + bonus[1] * (level - 1) : 0;
    }

    public int maxExp => GetMaxExp(level_);

    /// <summary>The experience that completes a level. Beyond the table it stays the same.</summary>
    public int GetMaxExp(int level) => Data.expData[Math.Min(level, Data.expData.Length - 1)].exp;

    public bool IsGrowLock => level_ >= maxLevel_;

    public bool IsMaxLevel => level_ >= MAX_LEVEL;

    /// <summary>Answers whether the level rose. Experience beyond a locked level is lost.</summary>
    public bool AddExpAndLevelup(int n)
    {
        int before = level_;
        exp_ += n;
        while (level_ < maxLevel_ && exp_ >= GetMaxExp(level_)) exp_ -= GetMaxExp(level_++);
        if (IsGrowLock) exp_ = 0;
        return level_ > before;
    }

    /// <summary>The experience that this piece gets from so many pieces of another kind.</summary>
    public int CalcExp(EquipData food, int amount) =>
        amount * ((food.GetEvaluation(null) * expRate * Define.EQUIP_EXP_CORRECT / 10000 + food.mixBonusExp) * Define.EQUIP_EXP_AFFINITY_BONUS / 100);

    public int GetNextLockRestExp()
    {
        if (IsGrowLock) return 0;
        int rest = -exp_;
        for (int level = level_; level < maxLevel_; level++) rest += GetMaxExp(level);
        return rest;
    }

    public void OpenLock()
    {
        int next = Array.FindIndex(lockLevels, level => level > maxLevel_);
        maxLevel_ = next < 0 ? MAX_LEVEL : lockLevels[next];
    }

    /// <summary>Uses up pieces of <see cref="unlockEquip"/>. False when there aren't enough.</summary>
    public bool OpenLockWithPieces()
    {
        if (equipDataForUnlock is not { } key || key.stock < GetOpenEquipCost()) return false;
        key.SubStock(GetOpenEquipCost());
        OpenLock();
        return true;
    }

    /// <summary>How many pieces of <see cref="unlockEquip"/> open the next lock.</summary>
    public int GetOpenEquipCost() => lockCondValues[GetLockIndex()];

    public int GetOpenCoinCost() => apdat_.DiscountCoinCost(lockCoinOpens[GetLockIndex()]);

    private int GetLockIndex() => Array.FindIndex(lockLevels, level => level >= maxLevel) is var index and >= 0 ? index : lockCoinOpens.Length - 1;

    public override void OnCreate()
    {
        base.OnCreate();
        exp_ = pvpOpponentEquipLevel = 0;
        isThrowingLocked_ = false;
    }

    public override void NewGame()
    {
        if (Check(FLAG_INIT_FIND)) Find(true);
        level_ = 1;
        maxLevel_ = lockLevels[0];
        stock_ = 0;
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, level_);
        StreamUtil.WriteInt(stream, maxLevel_);
        StreamUtil.WriteInt(stream, stock_);
        StreamUtil.WriteInt(stream, craftCount_);
        StreamUtil.WriteBoolean(stream, isThrowingLocked_);
        StreamUtil.WriteInt(stream, exp_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        level_ = StreamUtil.ReadInt(stream);
        maxLevel_ = StreamUtil.ReadInt(stream);
        stock_ = StreamUtil.ReadInt(stream);
        craftCount_ = StreamUtil.ReadInt(stream);
        isThrowingLocked_ = StreamUtil.ReadBoolean(stream);
        exp_ = StreamUtil.ReadInt(stream);
    }
}
