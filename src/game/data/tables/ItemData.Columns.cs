/*
 * Defines the columns of an item row, the numbers they may hold, and the Load that fills them from
 * one table row. The other parts of the class build on these numbers: category decides whether the
 * row counts its own stock, type picks out coins and icons, and bonusCategory with bonusType tells
 * what using the item does. Load also fills the craft columns inherited from GoodsData and the
 * flag bits that Check tests.
 */
namespace data;

public sealed partial class ItemData
{
    public const int CATEGORY_BONUS = 0;
    public const int CATEGORY_DIA = 2;
    public const int CATEGORY_POINT = 3;
    public const int CATEGORY_GLOBAL_ITEM = 4;
    /// <summary>
    /// AddStock and SubStock refuse this category, because towns hold these items.
    /// </summary>
    public const int CATEGORY_ITEM = 5;
    /// <summary>
    /// Counted in the row itself, but with int.MaxValue as its cap instead of 999.
    /// </summary>
    public const int CATEGORY_TICKET = 6;

    public const int TYPE_ITEM = 0;
    public const int TYPE_FOOD = 1;
    public const int TYPE_LUMET_CLUB = 2;
    public const int TYPE_TAPJOY = 3;
    public const int TYPE_SHARE = 4;
    public const int TYPE_REVIEW = 5;
    public const int TYPE_CONSUME = 6;
    /// <summary>
    /// From here to TYPE_POINT_MAGIC_STONE the numbers must stay consecutive and in the order of
    /// the parameters: GetIconTag takes type - 8 as the index into Param.PicKeys, so 8 gives entry
    /// 0 and 13 gives entry 5.
    /// </summary>
    public const int TYPE_DIA = 8;
    public const int TYPE_POINT_GRASS = 9;
    public const int TYPE_POINT_WOOD = 10;
    public const int TYPE_POINT_FOOD = 11;
    public const int TYPE_POINT_IRON = 12;
    public const int TYPE_POINT_MAGIC_STONE = 13;
    public const int TYPE_POINT_STAMINA = 14;
    /// <summary>
    /// The coin types rise from copper to gold, while CoinType rises from gold to copper. Convert
    /// with ItemDataToCoinType, not by arithmetic.
    /// </summary>
    public const int TYPE_COIN_COPPER = 15;
    public const int TYPE_COIN_SILVER = 16;
    public const int TYPE_COIN_GOLD = 17;
    public const int TYPE_FRIEND_TICKET = 18;
    public const int TYPE_JOB_TICKET = 19;
    public const int TYPE_EQUIP_TICKET = 20;
    public const int TYPE_CHIP_TICKET = 21;
    public const int TYPE_ITEM_TICKET = 22;

    public const int EGG_BONUS_TYPE_ATK = 0;
    public const int EGG_BONUS_TYPE_DEF = 1;
    public const int EGG_BONUS_TYPE_AVG = 2;
    public const int EGG_BONUS_TYPE_SP = 3;
    public const int EGG_BONUS_TYPE_ALL = 4;

    public const int BONUS_CATEGORY_NONE = 0;
    public const int BONUS_CATEGORY_GET = 1;
    public const int BONUS_CATEGORY_EXP_GET = 2;
    public const int BONUS_CATEGORY_RECOVERY = 3;
    public const int BONUS_CATEGORY_LIFE_UP = 4;
    public const int BONUS_CATEGORY_COMMAND = 5;
    public const int BONUS_CATEGORY_LEVEL_LIMIT_UP = 6;
    /// <summary>
    /// IsGrobalEffect accepts this category and BONUS_CATEGORY_EXP_PRESENT whatever the bonusType,
    /// so no resident needs to be chosen.
    /// </summary>
    public const int BONUS_CATEGORY_FILL_POINT = 7;
    public const int BONUS_CATEGORY_EXP_PRESENT = 8;
    public const int BONUS_CATEGORY_SKILL = 9;

    /// <summary>
    /// Type numbers start again in each category: 0 is BONUS_TYPE_RCV_HP_ALL under recovery but
    /// BONUS_TYPE_LIFE_UP_ALL under life up. Test bonusType only together with bonusCategory.
    /// </summary>
    public const int BONUS_TYPE_ITEM = 0;
    public const int BONUS_TYPE_COIN = 1;
    public const int BONUS_TYPE_3_PARAMETERS = 31;
    public const int BONUS_TYPE_4_PARAMETERS = 32;
    public const int BONUS_TYPE_5_PARAMETERS = 33;
    public const int BONUS_TYPE_ALL_PARAMETERS = 34;
    public const int BONUS_TYPE_RCV_HP_ALL = 0;
    public const int BONUS_TYPE_RCV_HP = 1;
    public const int BONUS_TYPE_RCV_MP_ALL = 2;
    public const int BONUS_TYPE_RCV_MP = 3;
    public const int BONUS_TYPE_RCV_STAMINA_ALL = 4;
    public const int BONUS_TYPE_RCV_STAMINA = 5;
    public const int BONUS_TYPE_LIFE_UP_ALL = 0;
    public const int BONUS_TYPE_LIFE_UP = 1;
    public const int BONUS_TYPE_LIFE_UNLIMITED = 2;
    public const int BONUS_TYPE_CMD_GO_TOWN_ALL = 0;
    public const int BONUS_TYPE_CMD_GO_TOWN = 1;
    /// <summary>
    /// IsGrobalEffect tests the commands from here to BONUS_TYPE_CMD_WASTELAND_RECOVERY as one
    /// range, 2 to 7. A command numbered 8 or higher would count as needing a resident until that
    /// range is widened.
    /// </summary>
    public const int BONUS_TYPE_CMD_WAKE_UP_ALL = 2;
    public const int BONUS_TYPE_CMD_BUILD_SKIP = 3;
    public const int BONUS_TYPE_CMD_RCV_ENERGY = 4;
    public const int BONUS_TYPE_CMD_RESIDENT_SPEED_UP = 5;
    public const int BONUS_TYPE_CMD_AURA = 6;
    public const int BONUS_TYPE_CMD_WASTELAND_RECOVERY = 7;
    /// <summary>
    /// These numbers have gaps, with no constant for 17 and the one for all at 34, so don't loop
    /// over them or use them as a dense index.
    /// </summary>
    public const int BONUS_TYPE_LV_LIMIT_HP = 10;
    public const int BONUS_TYPE_LV_LIMIT_MP = 11;
    public const int BONUS_TYPE_LV_LIMIT_ENERGY = 12;
    public const int BONUS_TYPE_LV_LIMIT_AGL = 13;
    public const int BONUS_TYPE_LV_LIMIT_DEF = 14;
    public const int BONUS_TYPE_LV_LIMIT_SPD = 15;
    public const int BONUS_TYPE_LV_LIMIT_LUCK = 16;
    public const int BONUS_TYPE_LV_LIMIT_INT = 18;
    public const int BONUS_TYPE_LV_LIMIT_DEX = 19;
    public const int BONUS_TYPE_LV_LIMIT_GAT = 20;
    public const int BONUS_TYPE_LV_LIMIT_MOVE = 21;
    public const int BONUS_TYPE_LV_LIMIT_LOVE = 22;
    public const int BONUS_TYPE_LV_LIMIT_ALL = 34;
    public const int BONUS_TYPE_FILL_POINT_ALL = 0;
    public const int BONUS_TYPE_FILL_POINT_GRASS = 1;
    public const int BONUS_TYPE_FILL_POINT_WOOD = 2;
    public const int BONUS_TYPE_FILL_POINT_FOOD = 3;
    public const int BONUS_TYPE_FILL_POINT_IRON = 4;
    public const int BONUS_TYPE_FILL_POINT_MAGIC_STONE = 5;
    public const int BONUS_TYPE_SKILL_SLOT_EXTEND = 0;

    /// <summary>
    /// Each flag is one bit of the flag column, so a row can combine them: 129 is FLAG_INIT_FIND
    /// plus FLAG_CRAFTABLE. A new flag needs a free bit; the next one is 524288.
    /// </summary>
    public const int FLAG_INIT_FIND = 1;
    public const int FLAG_VISITOR_OK = 2;
    public const int FLAG_SELL_ONLY_ONCE = 4;
    public const int FLAG_PRICE_RAISE = 8;
    /// <summary>
    /// Enough by itself for isTargetPlatform. FLAG_ANDROID and FLAG_IOS count only in a build for
    /// that platform, and a row with none of the three matches no platform.
    /// </summary>
    public const int FLAG_ANY_PLATFORM = 16;
    public const int FLAG_ANDROID = 32;
    public const int FLAG_IOS = 64;
    public const int FLAG_CRAFTABLE = 128;
    public const int FLAG_SHOP_SALE = 256;
    public const int FLAG_SELECT_TOWN_WHEN_GET = 512;
    public const int FLAG_COOKED_GOODS = 1024;
    public const int FLAG_UNUSEABLE = 2048;
    public const int FLAG_BOSS_BATTLE_USEABLE = 4096;
    public const int FLAG_TOOL = 8192;
    public const int FLAG_FOOD = 16384;
    public const int FLAG_MULTIPLE_USABLE = 32768;
    public const int FLAG_HARVEST = 65536;
    public const int FLAG_TRANSPORT_FOOD = 131072;
    public const int FLAG_TRANSPORT_EXCEPT_FOOD = 262144;

    public string name { get; set; } = "";
    public int category { get; set; }
    public int type { get; set; }
    public int sortId { get; set; }
    public int group { get; set; }
    /// <summary>Crafting group: the item is crafted at facilities of the same crafting group.</summary>
    public int craftGroup { get; set; }
    public int rank { get; set; }
    /// <summary>The table has this column, but nothing uses it.</summary>
    public int requireLevel { get; set; }
    public int iconU { get; set; }
    public int iconV { get; set; }
    /// <summary>
    /// coinShopPrice takes the discount off only if this is AppData.CURRENCY_COIN; other currencies
    /// pay the plain user price.
    /// </summary>
    public int currency { get; set; }
    /// <summary>Prices by sell target: Customer 0, User 1 (enumeration SellTarget).</summary>
    public int[] prices { get; set; } = null!;
    /// <summary>Items exchanged for one copper coin; -1 when the item cannot be exchanged.</summary>
    public int copperCoinExchangeRateNum { get; set; }
    public string explain { get; set; } = "";
    public string explain2 { get; set; } = "";
    /// <summary>Effect category when used.</summary>
    public int bonusCategory { get; set; }
    /// <summary>Effect type within the category.</summary>
    public int bonusType { get; set; }
    /// <summary>
    /// GetRandomBonusValue draws between this and bonusMaxValue only if this is the smaller.
    /// Otherwise it returns this value, so 5 with a maximum of 0 always gives 5.
    /// </summary>
    public int bonusMinValue { get; set; }
    public int bonusMaxValue { get; set; }
    /// <summary>Which egg parameter the item raises when fed to a monster egg; -1 for none.</summary>
    public int eggBonusType { get; set; }
    /// <summary>Added to the egg parameter <see cref="eggBonusType"/> for each item fed.</summary>
    public int eggBonusValue { get; set; }
    /// <summary>Added to the egg's experience per item fed.</summary>
    public int eggBonusExp { get; set; }
    /// <summary>How many seconds sooner an egg hatches for each item fed.</summary>
    public int eggBonusTime { get; set; }
    /// <summary>For the bonuses for a review and for a shared picture: the event that runs when the player earns them. Other items don't use it.</summary>
    public int relatedDataId { get; set; }
    /// <summary>Stock at the start of a game.</summary>
    public int initNum { get; set; }

    /// <summary>
    /// Columns have no names here: each call takes the next one, so the order must match the table
    /// exactly. A call added, dropped or moved shifts the columns after it into the wrong
    /// properties.
    /// </summary>
    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        category = row.GetInt();
        type = row.GetInt();
        sortId = row.GetInt();
        group = row.GetInt();
        craftGroup = row.GetInt();
        rank = row.GetInt();
        requireLevel = row.GetInt();
        iconU = row.GetInt();
        iconV = row.GetInt();
        currency = row.GetInt();
        // GetPrice indexes this array by SellTarget without a length check, so a row needs an
        // entry for each target it is sold to.
        prices = row.GetIntArray()!;
        copperCoinExchangeRateNum = row.GetInt();
        explain = row.GetString();
        explain2 = row.GetString();
        bonusCategory = row.GetInt();
        bonusType = row.GetInt();
        bonusMinValue = row.GetInt();
        bonusMaxValue = row.GetInt();
        eggBonusType = row.GetInt();
        eggBonusValue = row.GetInt();
        eggBonusExp = row.GetInt();
        eggBonusTime = row.GetInt();
        relatedDataId = row.GetInt();
        // Steps over a column that no property keeps; without it craftTermStudioLevel would get
        // that column's value and the rest would shift too.
        row.skip();
        craftTermStudioLevel = row.GetInt();
        craftTermIntelligence = row.GetInt();
        craftTimeSeconds = row.GetInt();
        // Only the starting figure: NewGame copies it into stock_, and a saved game brings its own
        // stock through Deserialize.
        initNum = row.GetInt();
        flag = row.GetInt();
    }
}
