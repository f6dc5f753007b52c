namespace parameter;

/// <summary>
/// The numbers of the parameters, and what entities do with theirs. Numbers 31 to 34 stand for groups.
/// </summary>
public static partial class Param
{
    /// <summary>Glints. They lie in a ledger of their own, not in a parameter.</summary>
    public const int Coin = 0;
    /// <summary>A town's materials, and what a warehouse, a field or a quarry holds of them.</summary>
    public const int Grass = 1;
    public const int Wood = 2;
    public const int Food = 3;
    public const int Iron = 4;
    public const int MagicStone = 5;
    /// <summary>Players call it pep. The realm's stamina is the sum of what all town halls and all stores for stamina hold.</summary>
    public const int Stamina = 6;
    /// <summary>Chests, goods and eggs in a warehouse.</summary>
    public const int Treasure = 7;
    public const int Item = 8;
    public const int Egg = 9;
    /// <summary>Health of people, monsters and buildings.</summary>
    public const int HP = 10;
    public const int MP = 11;
    /// <summary>What work and running use up and rest gives back.</summary>
    public const int Energy = 12;
    /// <summary>Abilities: the value grows with the level.</summary>
    public const int Attack = 13;
    public const int Defense = 14;
    public const int Agility = 15;
    public const int Luck = 16;
    /// <summary>Money that somebody carries. Nothing in the game is paid with it.</summary>
    public const int PocketMoney = 17;
    /// <summary>More abilities: their value grows with the level.</summary>
    public const int Intelligence = 18;
    public const int Dexterity = 19;
    public const int Gathering = 20;
    public const int Movement = 21;
    public const int Love = 22;
    /// <summary>A town's rank. The experience of this parameter is the town's rank points.</summary>
    public const int Rank = 23;
    /// <summary>How much a store can hold. No entity has this parameter: it has only a name.</summary>
    public const int Capacity = 24;
    /// <summary>Lives, not the age: a wounded person whom nobody rescues loses one, and dies with the last.</summary>
    public const int Life = 25;
    /// <summary>How much work it takes to fell a tree, or to harvest anything else.</summary>
    public const int Vitality = 26;
    /// <summary>Stamina that a town hall or a pump has gathered and nobody has fetched yet.</summary>
    public const int StaminaStock = 27;
    /// <summary>Whether a pasture has an animal: 1 or 0.</summary>
    public const int Animal = 28;
    /// <summary>What is left in a mine, or how many monsters in a nest.</summary>
    public const int Deposit = 29;
    /// <summary>How often a building was used; past its limit it locks until somebody pays.</summary>
    public const int UseCount = 30;
    /// <summary>Groups: health, MP and Energy; attack to luck; intelligence to love; all of them.</summary>
    public const int Param3 = 31;
    public const int Param4 = 32;
    public const int Param5 = 33;
    public const int ParamAll = 34;
    /// <summary>
    /// A person's potential. Its level begins at 1, or higher for some who were born in the realm, and rises by one with each awakening. For that the player
    /// gives up rights to call new residents.
    /// </summary>
    public const int Potential = 35;
    /// <summary>Coins of a town.</summary>
    public const int GoldCoin = 36;
    public const int SilverCoin = 37;
    public const int CopperCoin = 38;
    /// <summary>How often somebody has learnt from a master.</summary>
    public const int InhertNum = 39;
    /// <summary>What an egg's feed makes of it: fierce, careful, sensible or strange.</summary>
    public const int Offensive = 40;
    public const int Defensive = 41;
    public const int Average = 42;
    public const int Special = 43;
    /// <summary>The number of parameters.</summary>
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

    /// <summary>The parameters that each number stands for: itself, or those of its group. The last entry is empty, for numbers that don't exist.</summary>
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
