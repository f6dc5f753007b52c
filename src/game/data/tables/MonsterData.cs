namespace data;

/// <summary>A kind of monster or animal.</summary>
public sealed partial class MonsterData : BaseData, IName, IStock
{
    private const int FirstParam = Param.HP;

    /// <summary>The index in <see cref="parameters"/> for each parameter id.</summary>
    public static readonly Dictionary<int, int> PARAM_ID_TO_INDEX_TABLE = new()
    {
        [Param.HP] = 0,
        [Param.MP] = 1,
        [Param.Attack] = 2,
        [Param.Defense] = 3,
        [Param.Agility] = 4,
        [Param.Luck] = 5,
        [Param.Dexterity] = 6,
    };

    public static readonly int[] EXP_PARAM_IDS = JobData.PARAM_IDS;

    /// <summary>The height of a monster's picture, by the monster's size.</summary>
    public static readonly int[] IMAGE_HEIGHTS = [60, 60, 60, 150];

    private int defeatCount_;
    private int buyCount_;
    private int lastBuyDay_;
    [NotSerialized] private int stock_;
    [NotSerialized] private bool isUnreleased_;

    public int defeatCount => defeatCount_;

    /// <summary>The day on which the player last bought one: the monster shop sells each kind once a day.</summary>
    public int lastBuyDay => lastBuyDay_;

    public int stock => stock_;

    public int maxStock => 999;

    /// <summary>Whether the monster shop offers it now: it sells each kind once a day.</summary>
    public bool isOnSale => lastBuyDay < AppData.GetDayNumber() && apdat_.CheckTerm(saleCond, allowNoTerm: false);

    public bool isUnreleased => isUnreleased_;

    /// <summary>What the monster says as the landlord of a district, before the fight for it: one of the <see cref="bossComments"/>.</summary>
    public string GetComment(int district) => bossComments is not { Length: > 0 } lines ? ""
        : lines[Data.areaData.Count(row => row != null && row.boss == id && row.id < district) % lines.Length];

    public void AddStock(int value)
    {
        stock_ = Math.Min(stock_ + value, maxStock);
        if (isUnfound) Find(true);
    }

    public void SubStock(int value) => stock_ = Math.Max(stock_ - value, 0);

    public void AddDefeatCount(int n) => defeatCount_ = AddCount(defeatCount_, n);

    public void AddBuyCount(int n) => buyCount_ = AddCount(buyCount_, n);

    private static int AddCount(int count, int n) => (int)Math.Clamp((long)count + n, 0, int.MaxValue);

    public void UpdateLastBuyDay() => lastBuyDay_ = Math.Max(lastBuyDay_, AppData.GetDayNumber());

    public void DisableUnreleased() => isUnreleased_ = false;

    public static int ParamIdToParamArrayIndex(int paramId) => PARAM_ID_TO_INDEX_TABLE[paramId];

    public static int ParamIdToExpArrayIndex(int paramId) => paramId - FirstParam;

    /// <summary>The value at a level. It rises on straight lines between those that the table has for levels 1, 100, 1000 and 10000.</summary>
    public int GetParameter(int paramId, int level)
    {
        int[] anchors = parameters[ParamIdToParamArrayIndex(paramId)];
        return level switch
        {
            < 1 => anchors[0],
            <= 100 => anchors[0] + (anchors[1] - anchors[0]) * (level - 1) / 99,
            <= 1000 => anchors[1] + (anchors[2] - anchors[1]) * (level - 100) / 900,
            <= 10000 => anchors[2] + (anchors[3] - anchors[2]) * (level - 1000) / 9000,
            _ => anchors[3],
        };
    }

    public int GetExp(int paramId, int level) => level * exps[ParamIdToExpArrayIndex(paramId)] * Define.MONSTER_EXP_RATE / 100;

    /// <summary>Any parameter that the monster gives experience for; -1 when there is none.</summary>
    public int RandomChoiceExpParamId(int level)
    {
        var choices = new List<int>(EXP_PARAM_IDS.Length);
        foreach (int id in EXP_PARAM_IDS)
            if (GetExp(id, level) > 0) choices.Add(id);
        return choices.RandomOrDefault(-1);
    }

    public static int GetMaxAddableSkillSlotNum(int rank) => rank switch
    {
        >= 1 and <= 4 => 1,
        >= 5 and <= 8 => 2,
        >= 9 and <= 12 => 3,
        _ => 4,
    };

    public static int GetItemNumToAddSkillSlot(int currentSlotNum) =>
        Define.MONSTER_SKILL_ADDITIONAL_ITEM_NUMS[Math.Clamp(currentSlotNum - 1, 0, Define.MONSTER_SKILL_ADDITIONAL_ITEM_NUMS.Length - 1)];

    /// <summary>The row of what the monster drops, if anything.</summary>
    public T? GetDropData<T>() where T : BaseData
    {
        BaseData[]? table = dropDataType switch
        {
            DROP_DATA_TYPE_MATERIAL => Data.materialData,
            DROP_DATA_TYPE_TREASURE => Data.treasureData,
            _ => null,
        };
        return table != null && (uint)dropDataId < (uint)table.Length ? (T?)table[dropDataId] : null;
    }

    public override void OnCreate()
    {
        base.OnCreate();
        defeatCount_ = buyCount_ = lastBuyDay_ = stock_ = 0;
    }

    public override void NewGame() => isUnreleased_ = Check(FLAG_UNRELEASED);

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, defeatCount_);
        StreamUtil.WriteInt(stream, buyCount_);
        StreamUtil.WriteInt(stream, lastBuyDay_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        defeatCount_ = StreamUtil.ReadInt(stream);
        buyCount_ = StreamUtil.ReadInt(stream);
        lastBuyDay_ = StreamUtil.ReadInt(stream);
    }

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, stock_);
        StreamUtil.WriteBoolean(stream, isUnreleased_);
    }

    public override void DeserializeExtra(InputStream stream)
    {
        if (apdat_.SaveHolds(158)) stock_ = StreamUtil.ReadInt(stream);
        if (apdat_.SaveHolds(169)) isUnreleased_ = StreamUtil.ReadBoolean(stream);
    }

    // Offered, but not used by this game.

    public int buyCount => buyCount_;
}
