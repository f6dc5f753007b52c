namespace ext.util;

/// <summary>
/// The game's balance in one place. Names end with their unit where they have one. A pair that is called a "skip" or "recover"
/// rate is a price: [2, 1] takes 1 glint for every 2 minutes or units, and at least 1. Nobody changes the arrays.
/// </summary>
public static partial class Define
{
    /// <summary>The game's time is counted in updates. This isn't a figure to balance: everything that moves is made for so many a second.</summary>
    public const int UPDATES_PER_SECOND = 20;

    /// <summary>The lotteries whose prices stand here.</summary>
    public enum GachaType
    {
        Job = 0,
        Equip = 1,
        Chip = 2,
        Item = 3,
        Friend = 4,
    }

    // The extra buttons at the left edge of the map: the chance in percent that one comes, and the hours it stays away after a click

    public static readonly int[] EX_CONTENTS_RATE = [0, 0, 0, 10, 0];
    public static readonly int[] EX_CONTENTS_LOCK_HOUR = [12, 1, 6, 12, 1];

    // The glints of a new game, and the materials of each new town: how much it begins with, and how much it has room for at least

    public const int INITIAL_COIN = 300;
    public const int INITIAL_GRASS = 20;
    public const int INITIAL_WOOD = 20;
    public const int INITIAL_FOOD = 20;
    public const int INITIAL_IRON = 10;
    public const int INITIAL_MAGIC_STONE = 5;
    public const int INITIAL_MAX_GRASS = 25;
    public const int INITIAL_MAX_WOOD = 25;
    public const int INITIAL_MAX_FOOD = 25;
    public const int INITIAL_MAX_IRON = 25;
    public const int INITIAL_MAX_MAGIC_STONE = 25;

    // A bubble over a building offers its stamina once so many percent of the building's stock are full

    public const int MIN_STAMINA_COLLECTABLE_RATE = 5;

    // Glints instead of what is missing: [100, 1] replaces 100 units by 1 glint

    public static readonly int[] GRASS_SUBSTITUTE_RATES = [1, 3];
    public static readonly int[] WOOD_SUBSTITUTE_RATES = [1, 3];
    public static readonly int[] FOOD_SUBSTITUTE_RATES = [1, 3];
    public static readonly int[] IRON_SUBSTITUTE_RATES = [1, 5];
    public static readonly int[] MAGIC_STONE_SUBSTITUTE_RATES = [1, 10];
    public static readonly int[] STAMINA_SUBSTITUTE_RATES = [1, 2];
    public static readonly int[] GOLD_COIN_SUBSTITUTE_RATES = [1, 100];
    public static readonly int[] SILVER_COIN_SUBSTITUTE_RATES = [1, 4];
    public static readonly int[] COPPER_COIN_SUBSTITUTE_RATES = [100, 1];

    // The king

    public const int MAX_KING_NAME_LENGTH = 14;

    // Prices of the lotteries in glints, for one draw and for ten. The friend lottery takes only tickets: nobody pays its prices.

    public const int GACHA_JOB_ONE_TIME_COST = 400;
    public const int GACHA_JOB_TEN_TIMES_COST = 4000;
    public const int GACHA_CHIP_ONE_TIME_COST = 50;
    public const int GACHA_CHIP_TEN_TIMES_COST = 500;
    public const int GACHA_ITEM_ONE_TIME_COST = 10;
    public const int GACHA_ITEM_TEN_TIMES_COST = 100;
    public const int GACHA_EQUIP_ONE_TIME_COST = 150;
    public const int GACHA_EQUIP_TEN_TIMES_COST = 1500;
    public const int GACHA_FRIEND_ONE_TIME_COST = 1;
    public const int GACHA_FRIEND_TEN_TIMES_COST = 10;

    // Residents at work

    public const int WILD_ANIMAL_STAY_TIME_SECONDS = 360;
    public const int MAX_CRAFT_HOURS_IN_ONE_DAY = 4;
    public const int TIRED_WALK_HP_RATE_THRESHOLD = 20;
    public const int LOW_MP_RATE_THRESHOLD = 20;
    public const int LOW_ENERGY_RATE_THRESHOLD = 10;
    public const int MAX_TENT_ENERGY_RECOVERY_RATE = 75;
    public const int CLERK_STAND_BEHIND_REGI_TIME_SECONDS = 5;
    public const int MAX_EXPLORATION_TIME_SECONDS = 500;

    // Research

    public static readonly int[] RESEARCH_SKIP_COST_RATE = [1, 2];

    // Job groups

    public const int JOB_CARPENTER = 3;
    public const int JOB_CARRIER = 4;

    // Party sizes, and finishing a town's rank-up at once

    public const int INIT_MAX_DUNGEON_CONQUEST_MEMBERS_NUM = 2;
    public const int INIT_MAX_BOSS_BATTLE_MEMBERS_NUM = 2;
    public static readonly int[] TOWN_RANK_UP_SKIP_COST_RATE = [1, 5];

    // Battle limits

    public const int MAX_AGILITY = 99999;
    public const int MIN_LIMIT_HIT_RATE = 5;
    public const int MAX_LIMIT_HIT_RATE = 97;

    // Buying stamina, and studying a finished subject again at once

    public static readonly int[] STAMINA_RECOVER_COST_RATE = [2, 1];
    public static readonly int[] REBIRTH_SKIP_COST_RATE = [1, 2];

    // Towns, things that lie on the ground, friends, and the ranking by battle points

    public const int DEFAULT_MAX_TOWN_RANK = 30;
    public const int DROP_LIFE_TIME_SECOND = 600;
    public const int FRIEND_STAY_TIME = 900;
    public const int FRIEND_THANK_BONUS_BORDER = 5;
    public static readonly int[] BATTLE_SCORE_RANKING_BORDER = [0, 10, 25, 50, 65, 80, 95];

    // Construction, revival, monsters against facilities, dispatch

    public const int CURRENT_CONSTRUCTION_MAX_BASE = 4;
    public const int REVIVAL_ADD_VAULE = 3;
    public static readonly int[] MONSTER_TO_FACILITY_DAMAGES = [7, 12, 35, 50];
    public const int FACILITY_TO_MONSTER_DAMAGE_RATE = 15;
    public const int FACILITY_TO_MONSTER_HIT_RATE = 80;
    public const int DISPATCH_COST_RATE_OF_DISTANCE = 15;
    public const int FIRST_DEFEAT_BONUS = 2;

    // Equipment locks and equipment experience

    public static readonly int[] EQUIP_LOCK_LEVEL = [5, 10, 20, 30, 40, 50, 60, 70, 80, 90, 99];
    public static readonly int[] EQUIP_LOCK_COND_VALUE = [1, 1, 2, 2, 3, 3, 4, 4, 5, 5, 10];
    public static readonly int[] EQUIP_LOCK_COIN_OPEN = [100, 150, 200, 250, 300, 400, 500, 600, 700, 800, 1000];
    public static readonly int[] EQUIP_LOCK_LEVEL_UNDER_RANK_C = [5, 10, 20, 30, 40, 50, 60, 70, 80, 90, 99];
    public static readonly int[] EQUIP_LOCK_COND_VALUE_UNDER_RANK_C = [1, 1, 1, 1, 1, 1, 1, 1, 1, 2, 2];
    public static readonly int[] EQUIP_LOCK_COIN_OPEN_UNDER_RANK_C = [10, 30, 50, 75, 100, 125, 150, 200, 300, 400, 500];
    public const int EQUIP_EXP_CORRECT = 60;
    public const int EQUIP_EXP_AFFINITY_BONUS = 150;

    // Boss-battle retries, with their prices in glints

    public const int BOSS_BATTLE_MAX_RETRY_TIMES = 3;
    public static readonly int[] BOSS_BATTLE_RETRY_COSTS = [50, 100, 200];

    // In percent: the chances that an enemy appears while somebody gathers or clears fog, and how much energy lookouts get back who sleep standing

    public const int ENEMY_APPEAR_RATE_WHEN_GATHERING = 15;
    public const int MAX_STANDING_SLEEP_ENERGY_RECOVERY_RATE = 50;
    public const int ENEMY_APPEAR_RATE_WHEN_DISPEL_CLOUD = 30;

    // What each achievement is worth in the high score, and speeds in percent

    public const int HISCORE_PEACE_RATE = 50;
    public const int HISCORE_MONSTER_DEFEAT_RATE = 1;
    public const int HISCORE_MATERIAL_POINT_RATE = 3;
    public const int HISCORE_RESIDENT_PARAM_RATE = 1;
    public const int HISCORE_REALM_RANK_RATE = 30;
    public const int HISCORE_RESIDENT_NUM_RATE = 10;
    public const int HISCORE_EQUIP_FOUND_RATE = 10;
    public const int HISCORE_ITEM_FOUND_RATE = 10;
    public const int HISCORE_FURNITURE_FOUND_RATE = 10;
    public const int HORSE_SPEED_RATE = 250;
    public const int DASH_SPEED_RATE = 200;

    // Coin exchange, job shop, trial friends

    public const int COPPER_COIN_RATE_SILVER = 25;
    public const int SILVER_COIN_RATE_GOLD = 25;
    public const int JOB_SHOP_F_RANK_PRICE = 100;
    public const int JOB_SHOP_E_RANK_PRICE = 200;
    public const int JOB_SHOP_D_RANK_PRICE = 100;
    public const int JOB_SHOP_C_RANK_PRICE = 500;
    public const int JOB_SHOP_B_RANK_PRICE = 1000;
    public const int JOB_SHOP_A_RANK_PRICE = 2000;
    public const int JOB_SHOP_S_RANK_PRICE = 99999;
    public static readonly int[] TRIAL_FRIEND_PERSONS = [5, 10];
    public static readonly int[] TRIAL_FRIEND_COST = [30, 50];

    // Attack distance, potential, camera, high-speed mode, wanderers

    public const int MAX_ATTACK_DISTANCE_TO_TOWN = 125;
    public static readonly int[] POTENTIAL_EXP_VALUE = [5, 10, 30, 50, 70, 90, 100];
    public const int POTENTIAL_UP_LEVEL_LIMIT = 30;
    public const int DEFAULT_POTENTIAL_VALUE = 5;
    public const int CAMERA_SCROLL_FRAME_ADD_LENGTH = 30;
    public const int HIGHSPEED_MODE_RECOVERY_COST_PER_MINUTE = 1;
    public const int HIGHSPEED_MODE_REDZONE_RATE = 1;
    public const int HIGHSPEED_MODE_SECONDS_PER_ONE_PERCENT = 20;
    public const int RATE_OF_WANDERER_APPEAR_FROM_SHIP = 12;

    // Arena (PvP), wounded residents, visitors

    public const int PVP_BATTLE_CHANGE_COST = 80;
    public const int PVP_BATTLE_START_COST_SELECT = 8;
    public const int PVP_BATTLE_START_COST_RANDOM = 4;
    public const int PVP_BATTLE_JOIN_MAX_DEFAULT = 2;
    public const int PVP_BATTLE_DEFFENCE_WIN_POINT = 2;
    public const int PVP_BATTLE_REVENGE_RATE = 200;
    public const int WOUNDED_TIME_OUT_SECONDS = 120;
    public const int WOUNDED_COMEBACK_TIME_SECONDS = 25;
    public static readonly int[] VISITOR_APPEAR_INTERVAL_SECONDS = [16, 5];

    // Crafting, masters and inheritance, attributes, aura enemies

    public const int UNFOUND_CRAFT_TIME_RATE = 200;
    public const int MASTER_HUMAN_MAX_DEFAULT = 8;
    public const int MASTER_HUMAN_INHERIT_COUNT = 3;
    public const int INHERIT_LIMIT_COUNT = 1;
    public const int INHERIT_EXP_BONUS_VALUE = 70;
    public const int INHERIT_JOB_BONUS_VALUE = 30;
    public const int INHERIT_COND_LEVEL = 5;
    public const int ATTRIBUTE_MATCH_ATTACK_RATE = 150;
    public const int AURA_ENEMY_APPEAR_DEFEAT_COUNT_INTERVAL = 30;

    // Eggs and monster farm

    public static readonly int[] BORN_RATES = [5, 30, 60];
    public static readonly int[] BORN_POSSIBILITY_THRESHOLDS = [30, 85, 100];
    public const int MAX_EGG_ITEM_CHARGE_NUM_FACTOR = 10;
    public const int EGG_PARAMETER_MAX = 5000;
    public const int MONSTER_RECOVER_COST_RATE = 150;
    public const int MONSTER_FARM_MAX = 40;

    // Monsters, adventurers, monster shop

    public const int MAX_MONSTER_LEVEL = 5000;
    public const int ADVENTURER_STAYING_DAYS = 10;
    /// <summary>In silver coins.</summary>
    public const int MONSTER_SHOP_PRICE = 1;
    public const int MONSTER_SHOP_LEVEL_UP_ITEM = 10;
    public const int MONSTER_SHOP_RANK_UP_ITEM = 9;
    public const int MONSTER_SHOP_MAX_LEVEL = 99;
    public const int MONSTER_SHOP_MAX_RANK = 50;

    // Surprise battles, endless dungeon, slot game, review, arena

    public static readonly int[] GUERRILLA_LUMET_ROOM_COST_PER = [300, 450, 500, 650];
    public static readonly int[] GUERRILLA_DADOD_DUNGEON_COST_PER = [60, 65, 70, 80];
    public const int ENDLESS_DUNGEON_LV_MAX_DEPTH = 9999;
    public const int SLOT_ADD_LOGIN_COUNT = 3;
    public const int REVIEW_BONUS_START_RANK = 10;
    public const int RESIDENT_SPEED_UP_RATE = 200;
    public const int ARENA_AREA_NUMBER = 20;

    // Skills and boss-battle bonus chances

    public const int SKILL_CONTINUITY_ATTACK_INTERVAL = 5;
    public const int MAX_SKILL_SLOT = 9;
    public static readonly int[] SKILL_INVOCATION_RATES = [36, 18, 9];
    public static readonly int[] SKILL_RECOVERY_INVOCATION_RATES = [80, 50, 30];
    public static readonly int[] SKILL_RESURRECTION_INVOCATION_RATES = [100, 60, 30];
    public const int MAX_INVOKING_SKILL_USE_COUNT = 10;
    public const int BOSS_BATTLE_BONUS_CHANCE_RATE = 20;
    public const int EXTRA_RAISING_RATE_WHEN_BOSS_BATTLE_NO_BONUS_CHANCE = 5;
    public const int BOSS_BATTLE_BONUS_CHANCE_TREASURE_DROP_RATE = 50;

    // Town areas, teleport, farm, facilities, gathering, crafting, arena interval

    public const int TOWN_AREA_EXPANSION_RANK_INTERVAL = 10;
    public const int TOWN_AREA_EXPANSION_NUM = 2;
    public const int TELEPORT_MIN_DISTANCE = 35;
    public const int SKILL_AUTO_RECOVERY_INTERVAL_SECONDS = 5;
    public const int FACILITY_MAX_LEVEL = 100;
    public const int MONSTER_GAIN_EXP_DIVIDE_VALUE = 2;
    public const int GATHERING_EXP_RATE = 15;
    public const int CLOUD_DISPEL_EXP_RATE = 10;
    public const int CRAFT_TIME_RATE_WHEN_NO_CRAFT_SKILL = 200;
    public static readonly int[] RESTORING_WASTELAND_NEEDED_DAMAGES = [25, 30, 40, 50];
    public const int RESTORING_WASTELAND_DAMAGE_RATE_WHEN_EQUIPPED_FARM_SKILL = 200;
    public const int MAX_DISTANCE_TO_GO_TO_GATHERING = 90;
    public const int TOWN_RANK_INTERVAL_OF_KING_RANK_UP = 15;
    public const int MONSTER_EXP_RATE = 30;
    // Residents with less than REST_BELOW percent of their HP rest before they go out, until they have REST_UNTIL percent. Each
    // second of rest gives back REST_HEALS percent.
    public const int REST_BELOW = 50;
    public const int REST_UNTIL = 95;
    public const int REST_HEALS = 3;
    // Stamina that the endless dungeon takes: once for the party, and for each member
    public const int ENDLESS_DUNGEON_COST = 350;
    public const int ENDLESS_DUNGEON_MEMBER_COST = 8;
    public const int FACILITY_EFFECT_RANGE_RADIUS = 3;
    public const int RELOCATION_SHOP_MAX_CAPACITY = 8;
    public const int CRAFT_SUCCESS_RATE = 45;
    public const int PVP_GENERATE_INTERVAL_MINUTE = 10;

    // Experience of equipment by shopping, finishing something at once, critical hits

    public static readonly int[] EQUIP_EXPS_GET_IN_SHOPPING = [3, 7, 12, 20, 30, 40, 100];
    public const int MIN_TIME_SHORTENING_SECOND = 20;
    public static readonly int[] CRITICAL_RATES_0_TO_99 = [10, 20];
    public static readonly int[] CRITICAL_RATES_100_TO_999 = [21, 35];
    public static readonly int[] CRITICAL_RATES_1000_TO_99999 = [36, 75];

    // Job shop, ports, water, monster skills, monsters' nests, surveys

    public const int JOB_SHOP_RESTOCK_NUM = 3;
    public const int PORT_BELONG_TOWN_SETTING_DIA_COST = 20;
    public static readonly int[] WATER_MAPCHIP_DATA_IDS = [1, 2, 3, 4];
    public static readonly int[] MONSTER_SKILL_ADDITIONAL_ITEM_NUMS = [10, 15, 30, 50];
    public const int ENEMY_GENERATOR_GENERATION_NUM = 3;
    public const int ENEMY_GENERATOR_LOCK_DAY_COUNT = 12;
    public const int ENEMY_GENERATOR_DIA_COST_OF_DESTRUCT_WITH_STOCK = 50;
    public const int INFINITE_SURVEY_MAX_COUNT = 100;
    public const int SURVEY_REGRETTABLY_FAILURE_THRESHOLD_OF_SUCCESS_RATE = 70;
    public static readonly int[] SURVEY_SKIP_COST_RATE = [1, 1];

    // Relocation shop, monster farm expansion, church, marriage, children

    public const int RELOCATION_SHOP_ADDITIONAL_NUM_PER_EXPANSION = 8;
    public const int RELOCATION_SHOP_MAX_NUM_OF_EXPANSION = 9;
    public const int RELOCATION_SHOP_EXPANSION_DIA_COST = 300;
    public const int MONSTER_FARM_ADDITIONAL_NUM_PER_EXPANSION = 10;
    public const int MONSTER_FARM_MAX_NUM_OF_EXPANSION = 5;
    public const int MONSTER_FARM_EXPANSION_DIA_COST = 150;
    public const int CHURCH_DATA_ID = 242;
    public const int MARRIAGE_BASE_DIA_COST = 5;
    public const int MARRIAGE_EXTRA_DIA_COST_PER_1_PERCENT = 20;
    public static readonly int[] CHILD_GROWTH_REQUIRED_TIMES = [24, 28, 32, 36, 40, 44, 48];
    public static readonly int[] CHILD_GROWTH_SKIP_COST_RATE = [2, 1];

    // Animals, exhibition shelves, skills that affect the opponent

    public const int ANIMAL_WATCH_COUNT_LIMIT = 25;
    public const int EXHIBITION_SHELF_PRICE_THAT_EXCEEDED_WATCH_COUNT_LIMIT = 5;
    public const int MIN_TURN_NUM_OF_SKILL_THAT_AFFECTS_OPPONENT = 2;
    public const int MAX_TURN_NUM_OF_SKILL_THAT_AFFECTS_OPPONENT = 5;
    public const int MIN_HIT_RATE_OF_SKILL_THAT_AFFECTS_OPPONENT = 25;
    public const int MAX_HIT_RATE_OF_SKILL_THAT_AFFECTS_OPPONENT = 55;
    public const int MIN_EVASION_RATE_OF_SKILL_THAT_AFFECTS_OPPONENT = 5;
    public const int MAX_EVASION_RATE_OF_SKILL_THAT_AFFECTS_OPPONENT = 20;

    // Dates of couples, catching insects and fish, and the highest rank in the arena

    public static readonly int[] DATE_SKIP_COST_RATE = [1, 1];
    public static readonly int[] DATE_FRIENDLY_RISING_VALUES = [2, 3, 4, 5, 6, 7, 8];
    public static readonly int[] DATE_BIG_SUCCESS_RATES = [0, 5, 10, 20, 30, 40, 50];
    public static readonly int[] DATE_ADDITIONAL_FRIENDLY_RATE_ON_FAILURE = [-1, 0];
    public static readonly int[] DATE_ADDITIONAL_FRIENDLY_RATE_ON_NORMAL = [0, 1];
    public static readonly int[] DATE_ADDITIONAL_FRIENDLY_RATE_ON_SUCCESS = [2, 5];
    public static readonly int[] DATE_ADDITIONAL_FRIENDLY_RATE_ON_MEDIUM_SUCCESS = [4, 7];
    public static readonly int[] DATE_ADDITIONAL_FRIENDLY_RATE_ON_BIG_SUCCESS = [7, 15];
    public const int GATHERING_PARAM_VALUE_OF_COLLECTION_MAX_SUCCESS_RATE = 999;
    public static readonly int[] COLLECTION_SUCCESS_RATE = [10, 40];
    public const int MAX_BATTLE_RANK = 100;
}
