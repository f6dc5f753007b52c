namespace data;

/// <summary>A job that people of the realm, enemies or visitors can have.</summary>
public sealed partial class JobData : BaseData, IName, IStock, IGroup, IRank
{
    private const int FirstParam = Param.HP;

    /// <summary>The parameters for which a job has figures, such as the value that new people begin with.</summary>
    public static readonly int[] PARAM_IDS =
    [
        Param.HP, Param.MP, Param.Energy, Param.Attack, Param.Defense, Param.Agility, Param.Luck,
        Param.PocketMoney, Param.Intelligence, Param.Dexterity, Param.Gathering, Param.Movement, Param.Love,
    ];

    /// <summary>A job's price in glints, by rank.</summary>
    public static readonly int[] JOB_PRICE_LIST =
    [
        Define.JOB_SHOP_F_RANK_PRICE, Define.JOB_SHOP_E_RANK_PRICE, Define.JOB_SHOP_D_RANK_PRICE, Define.JOB_SHOP_C_RANK_PRICE,
        Define.JOB_SHOP_B_RANK_PRICE, Define.JOB_SHOP_A_RANK_PRICE, Define.JOB_SHOP_S_RANK_PRICE,
    ];

    public static readonly string[] CATEGORY_NAMES = ["雑用系", "戦闘系", "お店系"];

    /// <summary>Some languages have one word for a man and another one for a woman: "Bauer|Bäuerin".</summary>
    [NotSerialized] private string[] names_ = [""];
    /// <summary>The highest level that anybody of the job has reached, by parameter. New people start from a share of it.</summary>
    private int[]? paramHighestLevels_;
    private int recruitChancesNum_;
    private int purchaseCount_;
    private bool isThrowingLocked_;
    [NotSerialized] private bool isUnreleased_;

    /// <summary>What a man or a woman of the job is called.</summary>
    public string GetName(int gender) => names_[gender == Woman ? ^1 : 0];

    public int rank => jobRank;

    public int recruitChancesNum => recruitChancesNum_;

    public int stock => recruitChancesNum_;

    /// <summary>No real limit: the player may get more rights than that to call people of the job.</summary>
    public int maxStock => 999;

    public void AddStock(int value) => AddRecruitChance(value);

    public void SubStock(int value) => SubRecruitChance(value);

    public void AddRecruitChance(int n) => recruitChancesNum_ += n;

    public void SubRecruitChance(int n) => recruitChancesNum_ = Math.Max(recruitChancesNum_ - n, 0);

    public bool isKing => Check(FLAG_KING);

    public bool isWanderer => Check(FLAG_WANDERER);

    public bool isUnreleased => isUnreleased_;

    /// <summary>Whether the player has locked the rights to this job, so that the growth menu can't use them up.</summary>
    public bool isThrowingLocked { get => isThrowingLocked_; set => isThrowingLocked_ = value; }

    public int RestBuyCount => saleCount - purchaseCount_;

    public bool IsBuyLimit => RestBuyCount < 1;

    /// <summary>Whether the Job Exchange has it, also when it's sold out.</summary>
    public bool IsForSale => !isUnreleased && saleCount > 0 && apdat_.CheckTerm(saleCond, allowNoTerm: false);

    /// <summary>The cheapest job of the Job Exchange, if it costs less than a draw of the lottery. Null otherwise, and where no Job Exchange stands.</summary>
    internal static JobData? FindOffer(World world) => !FacilitySystem.Stands(world, MapChipData.CATEGORY_JOB) ? null
        : Data.jobData.Where(job => job is { IsForSale: true, IsBuyLimit: false, rank: > 1 }).MinBy(job => job.GetCoinPrice()) is { } job
            && job.GetCoinPrice() < GachaSystem.GetCoinCost((int)game.gacha.GachaType.Job, 1) ? job : null;

    public bool canRestock => restockCopperCoinCost != -1;

    /// <summary>The job's price in glints.</summary>
    public int GetCoinPrice() => CalcJobPurchaseCost(rank, discount: true);

    public void AddPurchaseCount() => purchaseCount_++;

    /// <summary>Called once the player has paid. The scene that follows gives them the right to call somebody of the job to a town.</summary>
    public void Buy()
    {
        AddPurchaseCount();
        apdat_.ReserveAutoSave();
        apdat_.Push(SubForm.CreateNewJobFind(id, 1));
    }

    /// <summary>Lets the Job Exchange sell more of the job, for a town's copper coins. False when the town can't pay.</summary>
    public bool Restock(Entity? town)
    {
        if (!canRestock || !apdat_.SubCoinDeposit(town, ItemData.CopperCoinItem!, restockCopperCoinCost)) return false;
        Restock(Define.JOB_SHOP_RESTOCK_NUM);
        return true;
    }

    public void Restock(int n) => purchaseCount_ = Math.Max(purchaseCount_ - n, 0);

    /// <summary>Whether the player can ever call people of this job. To call somebody also takes a right to do so.</summary>
    public bool isRecruitable => type == TYPE_RESIDENT && !isKing && !isUnreleased;

    /// <summary>The glints that give somebody of the job new lives.</summary>
    public int CalcRevivalCost() => apdat_.DiscountCoinCost(Math.Max(jobRank * 100, 100));

    public static int CalcJobPurchaseCost(int rank, bool discount) =>
        discount ? apdat_.DiscountCoinCost(JOB_PRICE_LIST[rank]) : JOB_PRICE_LIST[rank];

    public JobGroupData? jobGroup => GetJobGroup();

    public JobGroupData? GetJobGroup() => (uint)group < (uint)Data.jobGroupData.Length ? Data.jobGroupData[group] : null;

    /// <summary>The first job group whose people bring a skill of this type; null for none.</summary>
    internal static JobGroupData? FindGroupWith(int skillType) => Array.Find(Data.jobData,
        job => job != null && Array.Exists(job.skills, id => id >= 0 && Data.skillData[id].type == skillType))?.jobGroup;

    public int GetParamIndex(int paramId) => paramId - FirstParam;

    /// <summary>[maximum level, experience rate in percent, initial value, raise per level]</summary>
    public int[] GetParam(int paramId) => parameters[GetParamIndex(paramId)];

    public int GetParamMaxLevel(int paramId) => GetParam(paramId)[0];

    /// <summary>The highest level of an ability after so many awakenings: each raises it.</summary>
    public int GetParamMaxLevel(int paramId, int awakenings) => LimitLevel(GetParamMaxLevel(paramId) + awakenings * Define.POTENTIAL_UP_LEVEL_LIMIT);

    public static int LimitLevel(int level) => Math.Min(level, PARAMETER_MAX_LEVEL);

    /// <summary>Whether a right to call somebody of this job can be used to awaken a resident of another job.</summary>
    public bool CanAwaken(JobData other) => group == other.group || Check(FLAG_ALL_JOB_AWAKABLE);

    /// <summary>The experience towards awakening that a resident gets from a right to call somebody of this job.</summary>
    public int awakeningExp => Define.POTENTIAL_EXP_VALUE[jobRank];

    public int GetParamNeedExp(int paramId, int level) => GetParam(paramId)[1] * Data.expData[level].exp / 100;

    /// <summary>The experience that all these levels take together, the first and the last included.</summary>
    public int GetParamNeedExpTotal(int paramId, int fromLevel, int toLevel)
    {
        int total = 0;
        for (int level = fromLevel; level <= toLevel; level++) total += GetParamNeedExp(paramId, level);
        return total;
    }

    public int GetParamInitValue(int paramId) => GetParam(paramId)[2];

    public int GetParamRaiseValue(int paramId) => GetParam(paramId)[3];

    public bool ParamHasMaxValue(int paramId) => paramId is Param.HP or Param.MP or Param.Energy or Param.Life;

    public int GetParamHighestLevel(int paramId) => paramHighestLevels_![GetParamIndex(paramId)];

    public void SetParamHighestLevel(int paramId, int level) => paramHighestLevels_![GetParamIndex(paramId)] = level;

    /// <summary>Notes the level if it's higher than any that people of the job have reached so far. Answers whether it is.</summary>
    public bool UpdateParamHighestLevel(int paramId, int level)
    {
        if (level <= GetParamHighestLevel(paramId)) return false;
        SetParamHighestLevel(paramId, level);
        return true;
    }

    public override void OnCreate()
    {
        base.OnCreate();
        purchaseCount_ = 0;
        isThrowingLocked_ = false;
    }

    public override void NewGame()
    {
        if (Check(FLAG_INIT_FIND)) Find(true);
        paramHighestLevels_ = new int[parameters.Length];
        Array.Fill(paramHighestLevels_, 1);
        recruitChancesNum_ = initRecruitChancesNum;
        isUnreleased_ = Check(FLAG_UNRELEASED);
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteArray(stream, paramHighestLevels_, 4);
        StreamUtil.WriteInt(stream, recruitChancesNum_);
        StreamUtil.WriteInt(stream, purchaseCount_);
        StreamUtil.WriteBoolean(stream, isThrowingLocked_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        paramHighestLevels_ = StreamUtil.ReadArray<int[]>(stream, 4);
        recruitChancesNum_ = StreamUtil.ReadInt(stream);
        purchaseCount_ = StreamUtil.ReadInt(stream);
        isThrowingLocked_ = StreamUtil.ReadBoolean(stream);
    }

    public override void SerializeExtra(OutputStream stream) => StreamUtil.WriteBoolean(stream, isUnreleased_);

    public override void DeserializeExtra(InputStream stream)
    {
        if (apdat_.SaveHolds(169)) isUnreleased_ = StreamUtil.ReadBoolean(stream);
    }

    // Offered, but not used by this game.

    public void DisableUnreleased() => isUnreleased_ = false;

    public int GetRecruitCost(int peopleOfThisJobInTown) => recruitCost + peopleOfThisJobInTown;
}
