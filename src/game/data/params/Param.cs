namespace parameter;

/// <summary>
/// The numbers of the parameters, and what entities do with theirs. Numbers 31 to 34 stand for groups.
/// </summary>
public static partial class Param
{
    public const int Coin = 0;
    public const int Grass = 1;
    public const int Wood = 2;
    public const int Food = 3;
    public const int Iron = 4;
    public const int MagicStone = 5;
    public const int Stamina = 6;
    public const int Treasure = 7;
    public const int Item = 8;
    public const int Egg = 9;
    public const int HP = 10;
    public const int MP = 11;
    public const int Energy = 12;
    public const int Attack = 13;
    public const int Defense = 14;
    public const int Agility = 15;
    public const int Luck = 16;
    public const int PocketMoney = 17;
    public const int Intelligence = 18;
    public const int Dexterity = 19;
    public const int Gathering = 20;
    public const int Movement = 21;
    public const int Love = 22;
    public const int Rank = 23;
    public const int Capacity = 24;
    public const int Life = 25;
    public const int Vitality = 26;
    public const int StaminaStock = 27;
    public const int Animal = 28;
    public const int Deposit = 29;
    public const int UseCount = 30;
    public const int Param3 = 31;
    public const int Param4 = 32;
    public const int Param5 = 33;
    public const int ParamAll = 34;
    public const int Potential = 35;
    public const int GoldCoin = 36;
    public const int SilverCoin = 37;
    public const int CopperCoin = 38;
    public const int InhertNum = 39;
    public const int Offensive = 40;
    public const int Defensive = 41;
    public const int Average = 42;
    public const int Special = 43;
    public const int End = 44;

    /// <summary>Text keys.</summary>
    public static readonly string[] Names =
    [
        "ダイヤ", "草", "木", "食糧", "鉄", "魔石", "エナジー", "宝箱", "アイテム", "卵", "HP", "MP", "元気", "攻撃", "防御", "早さ", "運",
        "所持", "頭脳", "器用", "採集", "移動", "ﾊｰﾄ", "ランク", "容量", "寿命", "生命力", "エナジー貯蔵量", "動物", "埋蔵量", "利用回数", "",
        "", "", "", "覚醒", "金貨", "銀貨", "銅貨", "継承数", "攻撃的", "守備的", "平均的", "特殊",
    ];

    /// <summary>Short text keys for narrow labels.</summary>
    public static readonly string[] OmitNames =
    [
        "ｺｲﾝ", "草", "木", "食", "鉄", "魔", "ｽﾀﾐﾅ", "宝", "ｱｲﾃﾑ", "卵", "HP", "MP", "元", "攻", "防", "早", "運", "所持",
        "頭", "器", "採", "移", "愛", "ランク", "容量", "寿命", "生命力", "ｽﾀﾐﾅ貯蔵", "動物", "埋蔵", "利用", "", "", "", "", "覚醒",
        "金", "銀", "銅", "継承", "攻的", "守的", "平均", "特殊",
    ];

    /// <summary>The pictures that texts show with their "pic" tag.</summary>
    public static readonly string[] PicKeys =
    [
        "money", "grass", "wood", "food", "iron", "magic", "stamina", "treasure", "item", "egg", "hp", "mp",
        "energy", "attack", "defense", "agility", "luck", "pocket_money", "intelligence", "dexterity",
        "gathering", "movement", "love", "", "", "", "", "", "", "", "", "", "", "", "", "", "coin_gold",
        "coin_silver", "coin_copper", "", "", "", "", "",
    ];

    /// <summary>What each number stands for: itself, or the parameters of its group. Behind the last one, nothing.</summary>
    private static readonly int[][] ParamTable = CreateParamTable();

    /// <summary>The abilities whose levels make a person's average.</summary>
    public static readonly int[] PARAM_IDS_FOR_HUMAN_AVERAGE_LEVEL = ParamTable[ParamAll];

    public static int[] GetMatchsParams(int id) => ParamTable[(uint)id < (uint)ParamTable.Length ? id : End];

    private static int[][] CreateParamTable()
    {
        int[][] table = new int[End + 1][];
        for (int id = 0; id < End; id++) table[id] = [id];
        table[Param3] = [HP, MP, Energy];
        table[Param4] = [Attack, Defense, Agility, Luck];
        table[Param5] = [Intelligence, Dexterity, Gathering, Movement, Love];
        table[ParamAll] = [.. table[Param3], .. table[Param4], .. table[Param5]];
        table[End] = [];
        return table;
    }
}
