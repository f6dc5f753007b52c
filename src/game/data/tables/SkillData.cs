namespace data;

/// <summary>A skill for the slots of people and monsters: a technique, a cure, or a talent for work.</summary>
public sealed partial class SkillData : BaseData, IName, IStock, IPrice, ICraft, ICopperCoinExchange
{
    public static readonly int[] AUTO_RECOVERY_SKILL_TYPES = [TYPE_HP_AUTO_RECOVERY, TYPE_MP_AUTO_RECOVERY, TYPE_ENERGY_AUTO_RECOVERY];

    private int stock_;
    private int craftCount_;
    [NotSerialized] private string name_ = "";
    [NotSerialized] private string explain_ = "";

    public string name => name_;

    public string explain => explain_;

    public int stock => stock_;

    public int maxStock => 999;

    public void AddStock(int value) => stock_ = Math.Min(stock_ + value, maxStock);

    public void SubStock(int value) => stock_ = Math.Max(stock_ - value, 0);

    public int GetPrice(SellTarget target) => prices[(int)target];

    public int CraftTimeSec => craftTimeSeconds;

    public int CraftTermStudioLevel => craftTermStudioLevel;

    public int CraftTermIntelligence => craftTermIntelligence;

    public bool IsCraftable => Check(FLAG_CRAFTABLE);

    public bool IsCrafted => craftCount_ > 0;

    public void AddCraftCount(int value) => craftCount_ += value;

    public bool IsForBattle => Check(FLAG_FOR_BATTLE);

    public bool canExchange => copperCoinExchangeRateNum != -1;

    public override void OnCreate()
    {
        base.OnCreate();
        craftCount_ = 0;
    }

    public override void NewGame()
    {
        name_ = Language.LT(nameText, nameArg);
        explain_ = Language.LT(explainText, explainArg);
        if (Check(FLAG_INIT_FIND)) Find(true);
        stock_ = 0;
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, stock_);
        StreamUtil.WriteInt(stream, craftCount_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        stock_ = StreamUtil.ReadInt(stream);
        craftCount_ = StreamUtil.ReadInt(stream);
    }

    /// <summary>Who owns a skill knows it.</summary>
    public override void Deserialized()
    {
        if (isUnfound && stock_ > 0) Find(true);
    }
}
