/*
 * Takes one row of the skill table into properties and names the numbers used for its categories,
 * types and flags. Load reads the cells strictly in order, so its statements and the table's
 * columns must change together. The other parts of the class work from these values: NewGame
 * builds the displayed name and explanation from the text columns, GetPrice indexes the prices,
 * CalcUseMP eases between the two MP columns, and Check tests single bits of the flag column.
 */
namespace data;

public sealed partial class SkillData
{
    public const int CATEGORY_ATTACK = 0;
    public const int CATEGORY_CURE = 1;
    public const int CATEGORY_ACTIVITY = 2;

    /// <summary>
    /// Load stores the type cell as a bare number without checking it against this list, so
    /// renumbering an entry changes what existing rows mean. The numbers run from 0 to 67 without a
    /// gap, which makes 68 the next free one.
    /// </summary>
    public const int TYPE_NONE = 0;
    public const int TYPE_MAGIC = 1;
    public const int TYPE_RECOVERY = 2;
    public const int TYPE_STEAL = 3;
    public const int TYPE_COOK = 4;
    public const int TYPE_FARM = 5;
    public const int TYPE_BUILD = 6;
    public const int TYPE_LIFT = 7;
    public const int TYPE_SMITH = 8;
    public const int TYPE_LAND_SPEED_UP = 9;
    public const int TYPE_WATER_SPEED_UP = 10;
    public const int TYPE_LONG_RANGE_ATTACK = 11;
    public const int TYPE_RESEARCH = 12;
    public const int TYPE_DAIRY_FARM = 13;
    public const int TYPE_TREASURE_ANALYSIS = 14;
    public const int TYPE_RESURRECTION = 15;
    public const int TYPE_CRAFT = 16;
    public const int TYPE_POISON_ATTACK = 17;
    public const int TYPE_REFLECTION = 18;
    public const int TYPE_CONTINUITY_ATTACK = 19;
    public const int TYPE_COUNTER = 20;
    public const int TYPE_HALF_DAMAGE = 21;
    public const int TYPE_EVATION_UP = 22;
    public const int TYPE_CRITICAL_UP = 23;
    public const int TYPE_PERFECT_DEFENCE = 24;
    public const int TYPE_ALL_ATTACK = 25;
    public const int TYPE_LINE_ATTACK = 26;
    public const int TYPE_RANGE_ATTACK = 27;
    public const int TYPE_BUILD_SKIP = 28;
    public const int TYPE_CRAFT_SKIP = 29;
    public const int TYPE_TELEPORT = 30;
    public const int TYPE_GATHER_SKIP = 31;
    public const int TYPE_TREASURE_ANALYSIS_SKIP = 32;
    public const int TYPE_DASH = 33;
    public const int TYPE_MINING = 34;
    public const int TYPE_DISPATCH_RANGE_EXPAND = 35;
    public const int TYPE_CLOUD_DISPEL_RANGE_EXPAND = 36;
    public const int TYPE_EXP_UP = 37;
    public const int TYPE_DISPATCH_COST_DOWN = 38;
    /// <summary>
    /// AUTO_RECOVERY_SKILL_TYPES lists this type and the two after it, 39 to 41. Another kind of
    /// automatic recovery has to be added to that array by hand.
    /// </summary>
    public const int TYPE_HP_AUTO_RECOVERY = 39;
    public const int TYPE_MP_AUTO_RECOVERY = 40;
    public const int TYPE_ENERGY_AUTO_RECOVERY = 41;
    public const int TYPE_FACILITY_HP_RECOVERY_UP = 42;
    public const int TYPE_FACILITY_ENERGY_RECOVERY_UP = 43;
    public const int TYPE_FACILITY_MP_RECOVERY_UP = 44;
    public const int TYPE_GUTS = 45;
    public const int TYPE_STEALTH = 46;
    public const int TYPE_SIXTH_SENSE = 47;
    public const int TYPE_EQUIP_MASTER = 48;
    public const int TYPE_NON_BATTLE_WHEN_GATHER = 49;
    public const int TYPE_NON_GATHER = 50;
    public const int TYPE_INDOOR_ACTIVITY_PRIORITY = 51;
    public const int TYPE_DISPATCH_ONE_LAP = 52;
    public const int TYPE_USE_OUTDOOR_FACILITY_PRIORITY = 53;
    public const int TYPE_WASTELAND_RESTORE_PRIORITY = 54;
    public const int TYPE_SCOUT_PRIORITY = 55;
    public const int TYPE_NON_BATTLE_WHEN_DEFEND = 56;
    public const int TYPE_TOWN_MAINTENANCE_PRIORITY = 57;
    public const int TYPE_FARM_PRIORITY = 58;
    public const int TYPE_FULL_RECOVERY_BEFORE_DISPATCH = 59;
    public const int TYPE_BOSS_BATTLE_ORDER = 60;
    public const int TYPE_RAID = 61;
    public const int TYPE_CRAFT_TIME_EXTENSION = 62;
    public const int TYPE_ART = 63;
    public const int TYPE_TAMING = 64;
    public const int TYPE_FRIENDLY_RATE_UP = 65;
    public const int TYPE_DEFENSE_DOWN = 66;
    public const int TYPE_SLEEP = 67;

    /// <summary>
    /// These are numbered apart from the types and must not be mixed with them: STR_SLEEP is 6,
    /// while TYPE_SLEEP is 67.
    /// </summary>
    public const int STR_MISS = 0;
    public const int STR_GUARD = 1;
    public const int STR_RECOVERY = 2;
    public const int STR_WEAKNESS = 3;
    public const int STR_CRITICAL = 4;
    public const int STR_DEFENSE_DOWN = 5;
    public const int STR_SLEEP = 6;

    /// <summary>
    /// Each flag is a separate power of two, so one cell can hold several. A cell of 14 is 2 + 4 +
    /// 8: the skill is craftable, found from the start and meant for battle. A new flag needs an
    /// unused bit, the next being 524288.
    /// </summary>
    public const int FLAG_MULTI = 1;
    public const int FLAG_CRAFTABLE = 2;
    /// <summary>
    /// NewGame calls Find(true) for rows with this bit. The constant of the same name is 1 in
    /// ResearchData and SurveyData, so the values can't be swapped between tables.
    /// </summary>
    public const int FLAG_INIT_FIND = 4;
    /// <summary>
    /// Read through IsForBattle, which makes GetEvaluation add 1000 for a fighter and take off 1000
    /// for a trader.
    /// </summary>
    public const int FLAG_FOR_BATTLE = 8;
    public const int FLAG_OPPONENT_APPOINT = 16;
    public const int FLAG_INVOKE_WHEN_DEFENCE = 32;
    public const int FLAG_INVOKE_WHEN_ATTACK = 64;
    public const int FLAG_KEEP_FIXED_TURNS = 128;
    public const int FLAG_INVOCATION_RATE_SETTABLE = 256;
    public const int FLAG_ATTACK = 512;
    public const int FLAG_ATTACK_MAGIC = 1024;
    public const int FLAG_RECOVERY_MAGIC = 2048;
    public const int FLAG_TYPE_DUPLICATE_OK = 4096;
    public const int FLAG_FORCE_INVOCATION = 8192;
    public const int FLAG_FOR_BOW_NORMAL_ATTACK = 16384;
    public const int FLAG_FOR_GUN_NORMAL_ATTACK = 32768;
    public const int FLAG_MONSTER_EQUIPPABLE = 65536;
    public const int FLAG_INVALID_FOR_ALLY = 131072;
    public const int FLAG_BUFF = 262144;

    public int category { get; set; }
    public int type { get; set; }
    /// <summary>The skill's effect value, read by the systems that apply each type.</summary>
    public int value { get; set; }
    /// <summary>How many times the skill acts in one use.</summary>
    public int count { get; set; }
    public int shootingRange { get; set; }
    /// <summary>The table has this column, but it has no effect.</summary>
    public int searchingRange { get; set; }
    /// <summary>
    /// GetEvaluation multiplies this by half of value, rounded down: range 3 and value 5 give 3 * 2
    /// = 6.
    /// </summary>
    public int range { get; set; }
    /// <summary>
    /// CalcUseMP charges a monster exactly this amount. For others it eases from here towards maxMp
    /// by average ability level, where level 1 is step 0 of 998. If both columns are 0, the skill
    /// is free.
    /// </summary>
    public int minMp { get; set; }
    public int maxMp { get; set; }
    /// <summary>Animation played when the skill acts.</summary>
    public int motion { get; set; }
    /// <summary>The weapon type the holder must wield; -1 for any.</summary>
    public int requiredEquipType { get; set; }
    public int res { get; set; }
    public int img { get; set; }
    public int seb { get; set; }
    public int impactImg { get; set; }
    public int impactSeb { get; set; }
    public int iconU { get; set; }
    public int iconV { get; set; }
    public int currency { get; set; }
    /// <summary>Prices by sell target: Customer 0, User 1 (enumeration SellTarget).</summary>
    public int[] prices { get; set; } = null!;
    /// <summary>Skills exchanged for one copper coin; -1 when not exchangeable.</summary>
    public int copperCoinExchangeRateNum { get; set; }
    /// <summary>
    /// NewGame combines this with nameArg into the name that is displayed, and does the same with
    /// the explanation pair. The results aren't saved, so they stay empty until NewGame has run.
    /// </summary>
    public string nameText { get; set; } = "";
    public string nameArg { get; set; } = "";
    public string explainText { get; set; } = "";
    public string explainArg { get; set; } = "";

    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        // Steps over a cell that has no property here. Without the skip, category would take that
        // cell and all later columns would be off by one; the skip before nameText does the same
        // job.
        row.skip();
        category = row.GetInt();
        type = row.GetInt();
        value = row.GetInt();
        count = row.GetInt();
        shootingRange = row.GetInt();
        searchingRange = row.GetInt();
        range = row.GetInt();
        minMp = row.GetInt();
        maxMp = row.GetInt();
        motion = row.GetInt();
        requiredEquipType = row.GetInt();
        res = row.GetInt();
        img = row.GetInt();
        seb = row.GetInt();
        impactImg = row.GetInt();
        impactSeb = row.GetInt();
        iconU = row.GetInt();
        iconV = row.GetInt();
        currency = row.GetInt();
        // GetPrice uses the sell target as an index without checking the length, so a row needs
        // two entries, Customer first and User second.
        prices = row.GetIntArray()!;
        // canExchange compares with -1 alone, so a 0 in this cell still counts as exchangeable.
        copperCoinExchangeRateNum = row.GetInt();
        // The three craft values aren't declared among the columns above, but their cells stand
        // here in the row and must be read at this point.
        craftTermStudioLevel = row.GetInt();
        craftTermIntelligence = row.GetInt();
        craftTimeSeconds = row.GetInt();
        row.skip();
        nameText = row.GetString();
        nameArg = row.GetString();
        explainText = row.GetString();
        explainArg = row.GetString();
        flag = row.GetInt();
    }
}
