namespace data;

/// <summary>A skill for the slots of people and monsters: a technique, a cure, or a talent for work.</summary>
public sealed partial class SkillData : GoodsData, IName, IPrice, ICopperCoinExchange
{
    public static readonly int[] AUTO_RECOVERY_SKILL_TYPES = [TYPE_HP_AUTO_RECOVERY, TYPE_MP_AUTO_RECOVERY, TYPE_ENERGY_AUTO_RECOVERY];

    [NotSerialized] private string name_ = "";
    [NotSerialized] private string explain_ = "";

    public string name => name_;

    public string explain => explain_;

    public int GetPrice(SellTarget target) => prices[(int)target];

    public override bool IsCraftable => Check(FLAG_CRAFTABLE);

    public bool canExchange => copperCoinExchangeRateNum != -1;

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

    /// <summary>A skill that the player owns is also known, whatever an older save says.</summary>
    public override void Deserialized()
    {
        if (isUnfound && stock_ > 0) Find(true);
    }

    // Offered, but not used by this game.

    public bool IsForBattle => Check(FLAG_FOR_BATTLE);
}
