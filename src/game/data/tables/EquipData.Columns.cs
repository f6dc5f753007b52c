namespace data;

public sealed partial class EquipData
{
    public const int MAX_LEVEL = 99;

    public const int CATEGORY_WEAPON = 0;
    public const int CATEGORY_ARMOR = 1;
    public const int CATEGORY_ACCESSORY = 2;

    public const int TYPE_HAND = 0;
    public const int TYPE_SWORD = 1;
    public const int TYPE_WAND = 2;
    public const int TYPE_AX = 3;
    public const int TYPE_SPEAR = 4;
    public const int TYPE_HAMMER = 5;
    public const int TYPE_STICK = 6;
    public const int TYPE_GUN = 7;
    public const int TYPE_BOW = 8;
    public const int TYPE_BOOK = 9;
    public const int TYPE_TOOL = 10;
    public const int TYPE_SHIELD = 11;
    public const int TYPE_BODY = 12;
    public const int TYPE_HEAD = 13;
    public const int TYPE_ACCESSORY = 14;

    public const int FLAG_EMPTY = 1;
    public const int FLAG_BUILD = 2;
    public const int FLAG_LEVELING = 4;
    public const int FLAG_TORCH = 8;
    public const int FLAG_CRAFTABLE = 16;
    public const int FLAG_INIT_EQUIP = 32;
    public const int FLAG_FISHING_ROD = 64;
    public const int FLAG_FISHING_NET = 128;
    public const int FLAG_INIT_FIND = 256;
    public const int FLAG_PROJECTILE = 512;
    public const int FLAG_FOR_WOMEN = 1024;
    public const int FLAG_WASTELAND_RESTORING = 2048;
    public const int FLAG_BUTTERFLY_NET = 4096;

    public string name { get; set; } = "";
    public int category { get; set; }
    public int type { get; set; }
    public int sortId { get; set; }
    public int group { get; set; }
    /// <summary>Rank; below 4, the piece's level locks cost less to open.</summary>
    public int rank { get; set; }
    public int res { get; set; }
    public int img { get; set; }
    /// <summary>Animation a wearer plays with this weapon.</summary>
    public int motion { get; set; }
    public int iconU { get; set; }
    public int iconV { get; set; }
    /// <summary>Row id of the equipment consumed to open a level lock; -1 for none.</summary>
    public int unlockEquip { get; set; }
    /// <summary>Experience rate in percent used when other pieces are fed to this one in the growth menu.</summary>
    public int expRate { get; set; }
    /// <summary>Attribute (element) number shown with the piece.</summary>
    public int attribute { get; set; }
    /// <summary>One row per parameter id from 10 upwards, at index id − 10: [value at level 1, raise per level].</summary>
    public int[][] parameters { get; set; } = null!;
    /// <summary>Shooting range of a weapon (above 1 means ranged).</summary>
    public int shootingRange { get; set; }
    public int currency { get; set; }
    /// <summary>Experience this piece gives when fed to another in the growth menu.</summary>
    public int mixBonusExp { get; set; }
    /// <summary>
    /// Prices by sell target: index Customer 0 (price to customers), User 1 (price to the player) of the enumeration SellTarget.
    /// </summary>
    public int[] prices { get; set; } = null!;
    /// <summary>Pieces exchanged for one copper coin; -1 when the piece cannot be exchanged.</summary>
    public int copperCoinExchangeRateNum { get; set; }
    public int productCost { get; set; }

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        name = row.GetString();
        category = row.GetInt();
        type = row.GetInt();
        sortId = row.GetInt();
        group = row.GetInt();
        rank = row.GetInt();
        res = row.GetInt();
        img = row.GetInt();
        motion = row.GetInt();
        iconU = row.GetInt();
        iconV = row.GetInt();
        unlockEquip = row.GetInt();
        expRate = row.GetInt();
        attribute = row.GetInt();
        parameters = row.GetIntDoubleArray()!;
        shootingRange = row.GetInt();
        currency = row.GetInt();
        mixBonusExp = row.GetInt();
        prices = row.GetIntArray()!;
        copperCoinExchangeRateNum = row.GetInt();
        productCost = row.GetInt();
        craftTermStudioLevel = row.GetInt();
        craftTermIntelligence = row.GetInt();
        craftTimeSeconds = row.GetInt();
        flag = row.GetInt();
    }
}
