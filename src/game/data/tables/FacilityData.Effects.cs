namespace data;

// What a facility does to its users and to its neighbours.
public sealed partial class FacilityData
{
    private const int FirstParam = 10;

    /// <summary>The three effects on neighbours, each as [category, type, value at level 1, value at level 100].</summary>
    public int[][] aroundEffects { get; set; } = [];

    /// <summary>How much HP, MP or Energy somebody who uses the facility gets back in each step, in percent of their maximum; 0 for other parameters.</summary>
    public int GetRecoveryRate(int paramId) => paramId is >= FirstParam and < FirstParam + 3 ? recoveryRates[paramId - FirstParam] : 0;

    public bool HasAvailableRecoveryRate => Array.Exists(recoveryRates, rate => rate > 0);

    public int GetParamIndex(int paramId) => paramId - FirstParam;

    public int[] GetBonusParam(int paramId)
    {
        int index = GetParamIndex(paramId);
        return (uint)index < (uint)bonusParameters.Length ? bonusParameters[index] : NoBonusParameters;
    }

    /// <summary>
    /// The experience that a user gains in a parameter. Unlike other figures, which have a value for level 100, it grows by the
    /// same amount with every level.
    /// </summary>
    public int GetBonusParamExp(int paramId, int level, int limitLevel)
    {
        int[] bonus = GetBonusParam(paramId);
        return bonus[0] + bonus[1] * (LimitLevel(level, limitLevel) - 1);
    }

    public int GetBonusParamExp(int paramId, int limitLevel) => GetBonusParamExp(paramId, level_, limitLevel);

    public IEnumerable<BonusParam> GetAvailableBonusParams(int level, int limitLevel)
    {
        for (int i = 0; i < bonusParameters.Length; i++)
            if (GetBonusParamExp(FirstParam + i, level, limitLevel) is var exp and > 0)
                yield return new BonusParam(FirstParam + i, exp);
    }

    private int[][] CreateAroundEffects() =>
    [
        [aroundEffectCategory1, aroundEffectType1, aroundEffectMinValue1, aroundEffectMaxValue1],
        [aroundEffectCategory2, aroundEffectType2, aroundEffectMinValue2, aroundEffectMaxValue2],
        [aroundEffectCategory3, aroundEffectType3, aroundEffectMinValue3, aroundEffectMaxValue3],
    ];

    private int GetAroundEffect(int index, int column) => (uint)index < (uint)aroundEffects.Length ? aroundEffects[index][column] : -1;

    public int GetAroundEffectCategory(int index) => GetAroundEffect(index, 0);

    public int GetAroundEffectType(int index) => GetAroundEffect(index, 1);

    public int GetAroundEffectValue(int index, int limitLevel) =>
        (uint)index < (uint)aroundEffects.Length ? Ease(aroundEffects[index][2], aroundEffects[index][3], limitLevel) : -1;

    public string GetAroundEffectCategoryTextFormat(int index) =>
        GetAroundEffectCategory(index) is var category and not -1 ? AroundEffect.GetCategoryTextFormat(category) : "";

    public string GetAroundEffectCategoryValueFormat(int index) =>
        GetAroundEffectCategory(index) is var category and not -1 ? AroundEffect.GetCategoryValueFormat(category) : "";

    public IEnumerable<AroundEffect> EnumerateAroundEffects(int limitLevel)
    {
        for (int i = 0; i < aroundEffects.Length; i++)
            if (aroundEffects[i][0] != -1)
                yield return new AroundEffect(aroundEffects[i][0], aroundEffects[i][1], GetAroundEffectValue(i, limitLevel));
    }

    public bool HasAroundEffect => aroundEffectCategory1 != -1 || aroundEffectCategory2 != -1 || aroundEffectCategory3 != -1;

    /// <summary>An effect on neighbouring facilities. If it's on experience, the type tells in which parameter; all other effects have -1.</summary>
    public struct AroundEffect(int category, int type, int value)
    {
        /// <summary>The neighbours' users gain more experience in a parameter, in percent.</summary>
        public const int CategoryExp = 0;
        public const int CategoryRecovery = 1;
        public const int CategoryWarehouseCapacity = 2;
        public const int CategoryHpMax = 3;
        /// <summary>How much less readily monsters attack the neighbouring facilities, in percent.</summary>
        public const int CategoryTargetCost = 4;
        public const int CategoriesNum = 5;

        public static readonly string[] CategoryNames = ["経験値量", "回復量", "", "耐久上限", "狙われ度"];
        public static readonly string[] CategoryValueFormats = ["+<0>%", "+<0>%", "", "+<0>%", "-<0>%"];
        public static readonly string[] CategoryTextFormats = ["<0> EXP", "<0>回復", "", "耐久上限", "標的ｺｽﾄ"];

        public int Category = category;
        public int Type = type;
        public int Value = value;

        public static string GetCategoryValueFormat(int category) => CategoryValueFormats[category];

        public static string GetCategoryTextFormat(int category) => CategoryTextFormats[category];

        // Offered, but not used by this game.

        public static string GetCategoryName(int category) => CategoryNames[category];
    }

    /// <summary>The experience that users of a facility gain in a parameter.</summary>
    public struct BonusParam(int paramId, int value)
    {
        public int ParamId = paramId;
        public int Value = value;
    }
}
