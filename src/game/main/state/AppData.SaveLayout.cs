/*
 * Fixes the layout of two saved records, the settings that all games share and a single game, and
 * builds new ones with defaults. Each record is a Property with arrays of ints, longs, strings and
 * byte blocks; the constants are indexes into them, and the letter before the underscore (I, L, S
 * or B) tells which array is meant. CreateSave and CreateSystemSave size and fill the arrays, and
 * loading then reads stored data into such a record. An index that has been saved must keep its
 * meaning, or older saves are read into the wrong values.
 */
namespace main;

// At which index each value stands in the saved records, and what a new record holds. A record is read over its defaults, so new entries
// go to the end of their section.
public sealed partial class AppData
{
    /// <summary>To be raised when saves hold something new; <see cref="SaveHolds"/> tells whether the save that is being read has it.</summary>
    public const int APPLI_VERSION = 270;
    /// <summary>The version that is written into a new record of settings.</summary>
    public const int LAST_SAVEDATA_VERSION = 265;

    // The saved values that all games share: settings, clocks, high scores

    public const int SYSSAVEI_VER = 0;
    public const int SYSSAVEI_FLAG = 1;
    public const int SYSSAVEI_DLCNT = 2;
    public const int SYSSAVEI_BGM_LEVEL = 3;
    public const int SYSSAVEI_SE_LEVEL = 4;
    public const int SYSSAVEI_REGIST_WAIT = 5;
    public const int SYSSAVEI_CURRENT_SAVE = 6;
    public const int SYSSAVEI_SCREEN_ORIENTATION = 7;
    public const int SYSSAVEI_CURRENCY = 8;
    public const int SYSSAVEI_PADMODE = 9;
    /// <summary>
    /// Starts at −1, which PackSystem replaces once with APPLI_VERSION, so it keeps the version
    /// that first wrote the settings.
    /// </summary>
    public const int SYSSAVEI_FIRST_VERSION = 10;
    public const int SYSSAVEI_FIRST_BOOT = 11;
    public const int SYSSAVEI_BOOT_COUNT = 12;
    public const int SYSSAVEI_SAVE_DATA_VERSION = 13;
    public const int SYSSAVEI_LAST_SAVE_SLOT = 14;
    /// <summary>
    /// The year stands here and not among the game's own values; Summarise joins it with the game's
    /// SAVEI_MONTH and SAVEI_WEEK.
    /// </summary>
    public const int SYSSAVEI_YEAR = 15;
    public const int SYSSAVEI_GAME_SPEED = 16;
    public const int SYSSAVEI_HIGHSCORE_NEW_RECORD = 17;
    public const int SYSSAVEI_IMAGE_ATLAS_ENABLE = 18;
    public const int SYSSAVEI_HUMAN_DRAW_CUT_RATE = 19;
    public const int SYSSAVEI_INTERSTITIAL_AD_ENABLE_2 = 20;
    public const int SYSSAVEI_DRAW = 21;
    public const int SYSSAVEI_AUTO_SAVE = 22;
    public const int SYSSAVEI_EVENT_CUT = 23;
    /// <summary>
    /// Runs contrary to its name: a new record holds 1, and Summarise writes 0 when a game is
    /// saved. So 0 stands for an existing save.
    /// </summary>
    public const int SYSSAVEI_SAVE_EXISTS = 24;
    public const int SYSSAVEI_SCREEN = 25;
    public const int SYSSAVEI_ZOOM_OUT = 26;
    public const int SYSSAVEI_DRAW_NIGHT = 27;
    public const int SYSSAVEI_AGREE_KIYAKU = 28;
    /// <summary>Read by nobody, and saved as it was.</summary>
    private const int SYSSAVEI_RESERVED = 29;
    public const int SYSSAVEI_LAST_PVP_FRIEND_ID = 30;
    public const int SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1 = 31;
    public const int SYSSAVEI_RESIDENT_LIST_SORT_ORDER_2 = 32;
    public const int SYSSAVEI_RESIDENT_LIST_SORT_ORDER_3 = 33;
    public const int SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1 = 34;
    public const int SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_2 = 35;
    public const int SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_3 = 36;
    public const int SYSSAVEI_EXHIBIT_AUTO_REPLACE = 37;
    /// <summary>
    /// The length of the array, one above the last index. A new value takes this index and raises
    /// it by one; a default for an index beyond the array would throw.
    /// </summary>
    public const int SYSSAVEI_END = 38;

    public const int SYSSAVEL_HIGHSCORE = 0;
    public const int SYSSAVEL_NET_HIGHSCORE = 1;
    public const int SYSSAVEL_MONEY_HIGHSCORE = 2;
    public const int SYSSAVEL_MONEY_NET_HIGHSCORE = 3;
    public const int SYSSAVEL_WEEK_RANK = 4;
    public const int SYSSAVEL_ALL_RANK = 5;
    public const int SYSSAVEL_BEGIN_TIME_MILLIS = 6;
    public const int SYSSAVEL_PLAY_TIME_MILLIS = 7;
    public const int SYSSAVEL_FLAG = 8;
    public const int SYSSAVEL_LAST_LOGIN_DATE = 9;
    public const int SYSSAVEL_LOGIN_DAILY_COUNT = 10;
    public const int SYSSAVEL_FIRST_BOOT_TIME_MILLIS = 11;
    public const int SYSSAVEL_CREATED_ENTITES_NUM = 12;
    public const int SYSSAVEL_TIME_ZONE_SAVE_TIME_MILLIS = 13;
    public const int SYSSAVEL_END = 14;

    /// <summary>
    /// This section has no END: the number of strings is the length of the list in
    /// CreateSystemSave, so a sixth string needs an entry there too.
    /// </summary>
    public const int SYSSAVES_HIGHSCORE_NAME = 0;
    public const int SYSSAVES_MONEY_HIGHSCORE_NAME = 1;
    public const int SYSSAVES_ERROR = 2;
    public const int SYSSAVES_TIME_ZONE = 3;
    /// <summary>
    /// OnSaveGame puts the exception's text here before it throws it on. Running out of memory
    /// takes another path, a second try, and leaves this string alone.
    /// </summary>
    public const int SYSSAVES_SAVE_ERROR = 4;

    public const int SYSSAVEB_LUMET_SERVICE = 0;
    public const int SYSSAVEB_EVENT = 1;
    public const int SYSSAVEB_GAME_FRIENDS = 2;
    public const int SYSSAVEB_END = 4;

    // What the title screen tells of each saved game

    /// <summary>Read by nobody, and saved as it was.</summary>
    private const int SYSGAMESAVEI_RESERVED = 0;
    /// <summary>
    /// Year, month and week in one number: year 2, month 3, week 1 gives 2 * 10000 + 3 * 100 + 1 =
    /// 20301.
    /// </summary>
    public const int SYSGAMESAVEI_SAVE_DATE = 1;
    public const int SYSGAMESAVEI_SAVE_YEAR = 2;
    public const int SYSGAMESAVEI_SAVE_MONTH = 3;
    public const int SYSGAMESAVEI_HIGHSCORE = 4;
    /// <summary>This index lies behind the last number of a summary, so no save has a rank there.</summary>
    public const int SYSGAMESAVEI_RANK = 5;
    public const int SYSGAMESAVES_SAVE_NAME = 0;
    public const int SYSGAMESAVES_SAVE_MONEY = 1;

    // The saved values of one game

    public const int SAVEI_INIT = 0;
    /// <summary>
    /// While a game is packed, WriteGame puts the middle of the view here and in SAVEI_CURSOR_Y,
    /// then restores the touched point, so the save and the memory may differ.
    /// </summary>
    public const int SAVEI_CURSOR_X = 1;
    public const int SAVEI_CURSOR_Y = 2;
    public const int SAVEI_QUALITY = 3;
    /// <summary>1 from the moment in which the whole island is awake until its feast has been seen.</summary>
    public const int SAVEI_ENDING = 4;
    public const int SAVEI_SAVEDATA_VERSION = 5;
    public const int SAVEI_FLAG = 6;
    public const int SAVEI_SEASON = 7;
    public const int SAVEI_MONTH = 8;
    public const int SAVEI_WEEK = 9;
    public const int SAVEI_DAY = 10;
    public const int SAVEI_TIME = 11;
    public const int SAVEI_TICKET = 12;
    public const int SAVEI_DRAW_WALL = 13;
    public const int SAVEI_DRAW_FUKIDASHI_HUMAN = 14;
    public const int SAVEI_DRAW_FUKIDASHI_BUILD = 15;
    public const int SAVEI_DRAW_INFO = 16;
    public const int SAVEI_RESOLUTION = 17;
    public const int SAVEI_BEST_TOWN_RANK = 18;
    public const int SAVEI_GENDER = 19;
    /// <summary>
    /// Indexes 20 to 24 have no name here but keep their places in the array, since moving this
    /// index down would misread stored games.
    /// </summary>
    public const int SAVEI_MAP = 25;
    public const int SAVEI_CLOUD_REMOVED_NUM = 26;
    public const int SAVEI_DISPATCH_COUNT = 27;
    public const int SAVEI_TREASURE_ANALYSIS_COUNT = 28;
    public const int SAVEI_TOTAL_VISITOR_NUM = 29;
    public const int SAVEI_MANU_FLAG = 30;
    public const int SAVEI_DUNGEON_VICTORY_COUNT = 31;
    public const int SAVEI_DUNGEON_SORTIE_COUNT = 32;
    public const int SAVEI_BOSS_BATTLE_SORTIE_COUNT = 33;
    public const int SAVEI_DUNGEON_LOSE_COUNT = 34;
    public const int SAVEI_BOSS_BATTLE_LOSE_COUNT = 35;
    public const int SAVEI_START_FLAG = 36;
    public const int SAVEI_TOTAL_HELPER_COUNT = 37;
    public const int SAVEI_HELPER_BONUS_COUNT = 38;
    public const int SAVEI_BEST_FRIEND_NUM = 39;
    public const int SAVEI_BATTLE_SCORE_ADD_DAY = 40;
    public const int SAVEI_BATTLE_SCORE_SEND_DAY = 41;
    public const int SAVEI_BATTLE_SCORE_RECIEVE_DAY = 42;
    public const int SAVEI_ENTRY_CAMPAIGN_ID = 43;
    public const int SAVEI_ENTRY_CAMPAIGN_ID_BACKUP = 44;
    /// <summary>
    /// PrePackSave writes APPLI_VERSION here before each packing, and IsNewer compares the two:
    /// with 270 as the known version, a game with 271 is newer and one with 270 isn't.
    /// </summary>
    public const int SAVEI_SAVEDATA_APPLI_VERSION = 45;
    public const int SAVEI_CHALLENGE_MISSION_ID = 46;
    public const int SAVEI_MISSION_DATE = 47;
    public const int SAVEI_MISSION_TOTAL_CLEAR = 48;
    public const int SAVEI_BEST_PVP_BATTLE_RANK = 49;
    public const int SAVEI_PVP_BATTLE_RANK_STAGE = 50;
    public const int SAVEI_PVP_BATTLE_RANK_POINT = 51;
    public const int SAVEI_PVP_ATK_WIN_COUNT = 52;
    public const int SAVEI_PVP_ATK_LOSE_COUNT = 53;
    public const int SAVEI_PVP_DEF_LOSE_COUNT = 54;
    public const int SAVEI_PVP_DEF_WIN_COUNT = 55;
    public const int SAVEI_PVP_HIGHEST_POWER = 56;
    public const int SAVEI_HATCH_MONSTER_NUM = 57;
    public const int SAVEI_MONSTER_SHOP_RANK = 58;
    public const int SAVEI_MONSTER_SHOP_LEVEL = 59;
    public const int SAVEI_BEST_ENDLESS_DUNGEON = 60;
    public const int SAVEI_SLOT_LOGIN_DAY_COUNT = 61;
    public const int SAVEI_SLOT_STOCK_COUNT = 62;
    public const int SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES = 63;
    public const int SAVEI_BEST_BATTLE_SCORE_RANK = 64;
    public const int SAVEI_BOSS_BATTLE_BONUS_CHANCE_EXTRA_RATE = 65;
    public const int SAVEI_SHORTCUT_SHOW = 66;
    public const int SAVEI_FREE_TRIAL_FRIEND_REST_NUM = 67;
    public const int SAVEI_INHERITANCE_COMPENSATED = 68;
    public const int SAVEI_RELOCATION_SHOP_EXPANSION_COUNT = 69;
    public const int SAVEI_RELOCATION_SHOP_EXPANDED_CAPACITY = 70;
    public const int SAVEI_MONSTER_FARM_EXPANSION_COUNT = 71;
    public const int SAVEI_MONSTER_FARM_EXPANDED_CAPACITY = 72;
    public const int SAVEI_MARRIAGES_TOTAL_NUM = 73;
    public const int SAVEI_BIRTHS_TOTAL_NUM = 74;
    /// <summary>Read by nobody, and saved as it was.</summary>
    private const int SAVEI_RESERVED = 75;
    public const int SAVEI_BEST_PVP_BATTLE_RANK_RECEIVED_REWARD = 76;
    /// <summary>A bit for each material of which the player has been told.</summary>
    public const int SAVEI_VALUES_EXPLAINED = 77;
    public const int SAVEI_END = 78;

    public const int SAVEL_HELPER_ENTITY_ID = 0;
    public const int SAVEL_BATTLE_SCORE = 1;
    public const int SAVEL_SAVEDATA_DATE = 2;
    public const int SAVEL_BATTLE_SCORE_SEND_POINT = 3;
    public const int SAVEL_BEST_BATTLE_SCORE_POINT = 4;
    public const int SAVEL_GUERRILLA_SHARED_LAST_TIME_MILLIS = 5;
    public const int SAVEL_FIRST_BOOT_TIME_MILLIS = 6;
    public const int SAVEL_END = 7;

    public const int SAVES_NAME = 0;
    public const int SAVES_NOTIFY_BONUS = 1;
    public const int SAVES_END = 2;

    /// <summary>
    /// PackSave chooses the writer by these numbers: the service, the world and the delayed events
    /// have their own, and the other blocks go to WriteTable.
    /// </summary>
    public const int SAVEB_LUMET_SERVICE = 0;
    public const int SAVEB_WORLD = 1;
    public const int SAVEB_FACILITY = 2;
    public const int SAVEB_JOB = 3;
    public const int SAVEB_EVENT = 4;
    public const int SAVEB_ITEM = 5;
    public const int SAVEB_CHIP = 6;
    public const int SAVEB_RESEARCH = 7;
    public const int SAVEB_VALUABLE = 8;
    public const int SAVEB_TUTORIAL = 9;
    public const int SAVEB_EQUIP = 10;
    public const int SAVEB_SKILL = 11;
    public const int SAVEB_CAMPAIGN = 12;
    public const int SAVEB_MONSTER = 13;
    public const int SAVEB_MISSION = 14;
    public const int SAVEB_MATERIAL_SHOP = 15;
    public const int SAVEB_SPECIAL_BOSS = 16;
    public const int SAVEB_TROPY = 17;
    /// <summary>
    /// Holds a count followed by that many events, in the order of delayEvents_; a block of length
    /// 0 is read as no events.
    /// </summary>
    public const int SAVEB_DELAY_EVENTS = 18;
    public const int SAVEB_EXCHANGE = 19;
    public const int SAVEB_HOUSE = 20;
    public const int SAVEB_SURVEY = 21;
    public const int SAVEB_COLLECTION = 22;
    public const int SAVEB_END = 23;

    /// <summary>
    /// These values serve loaded settings too: LoadSystem first creates a record with them and then
    /// loads the stored data into it.
    /// </summary>
    private static readonly int[] defSysSaveI_ = Defaults(
        SYSSAVEI_END,
        (SYSSAVEI_VER, LAST_SAVEDATA_VERSION),
        (SYSSAVEI_BGM_LEVEL, 5),
        (SYSSAVEI_SE_LEVEL, 5),
        (SYSSAVEI_PADMODE, 1),
        (SYSSAVEI_FIRST_VERSION, -1),
        (SYSSAVEI_HIGHSCORE_NEW_RECORD, 1),
        (SYSSAVEI_IMAGE_ATLAS_ENABLE, 1),
        (SYSSAVEI_INTERSTITIAL_AD_ENABLE_2, 1),
        (SYSSAVEI_DRAW, 1),
        (SYSSAVEI_SAVE_EXISTS, 1),
        (SYSSAVEI_SCREEN, 1),
        (SYSSAVEI_ZOOM_OUT, 1),
        (SYSSAVEI_RESERVED, 1),
        (SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1, 6),
        (SYSSAVEI_EXHIBIT_AUTO_REPLACE, 1));

    /// <summary>
    /// A default also decides how a save that lacks the value is treated: with
    /// SAVEI_SAVEDATA_APPLI_VERSION at 100, such a game counts as older than this version, not
    /// newer.
    /// </summary>
    private static readonly int[] defSaveI_ = Defaults(
        SAVEI_END,
        (SAVEI_INIT, 1),
        (SAVEI_QUALITY, 1),
        (SAVEI_SAVEDATA_VERSION, 1),
        (SAVEI_SEASON, 3),
        (SAVEI_BEST_TOWN_RANK, 1),
        (SAVEI_MAP, 1),
        (SAVEI_SAVEDATA_APPLI_VERSION, 100),
        (SAVEI_CHALLENGE_MISSION_ID, -1),
        (SAVEI_BEST_PVP_BATTLE_RANK, 1),
        (SAVEI_PVP_BATTLE_RANK_STAGE, 1),
        (SAVEI_MONSTER_SHOP_RANK, 1),
        (SAVEI_MONSTER_SHOP_LEVEL, 1),
        (SAVEI_FREE_TRIAL_FRIEND_REST_NUM, -1),
        (SAVEI_INHERITANCE_COMPENSATED, 1),
        (SAVEI_RESERVED, 1),
        (SAVEI_BEST_PVP_BATTLE_RANK_RECEIVED_REWARD, -1));

    /// <summary>What isn't listed begins with 0.</summary>
    private static int[] Defaults(int count, params (int Place, int Value)[] defaults)
    {
        int[] values = new int[count];
        // Defaults(5, (0, -1), (4, 999)) gives -1, 0, 0, 0, 999. When a place is listed twice the
        // later value stays, and a place outside the array throws.
        foreach ((int place, int value) in defaults) values[place] = value;
        return values;
    }

    /// <summary>The saved values of a new game.</summary>
    internal static Property CreateSave() =>
        new([new Property()], defSaveI_, new long[SAVEL_END], ["", ""], CreateBlocks(SAVEB_END));

    /// <summary>
    /// Besides starting new settings, it gives KeepPrevious a record into which the previous
    /// settings are loaded as a test, before they become the backup.
    /// </summary>
    internal static Property CreateSystemSave()
    {
        var summaries = new Property[10];
        for (int i = 0; i < summaries.Length; i++)
            summaries[i] = new Property(null, Defaults(SYSGAMESAVEI_RANK, (SYSGAMESAVEI_RESERVED, -1), (SYSGAMESAVEI_HIGHSCORE, 999)), null, ["", "1000"],
                null);
        // The order of the strings follows SYSSAVES_*: two names for the high scores, which say
        // that there is no record yet, then the error, the time zone and the save error, all
        // empty.
        return new Property(
            summaries, defSysSaveI_, new long[SYSSAVEL_END], ["記録がありません", "記録がありません", "", "", ""], CreateBlocks(SYSSAVEB_END));
    }

    /// <summary>
    /// An empty block stands for nothing saved yet, so readers can ask for its length without a
    /// null test, as LoadDelayEvents does.
    /// </summary>
    private static byte[][] CreateBlocks(int count)
    {
        byte[][] blocks = new byte[count][];
        // A new array of arrays holds nulls. The places all get the same empty array, which can be
        // shared because it has no elements to change; a block is filled by putting another array
        // in its place.
        Array.Fill(blocks, []);
        return blocks;
    }
}
