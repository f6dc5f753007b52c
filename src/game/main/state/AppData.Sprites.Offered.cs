/*
 * Gives fixed numbers to sprites, pictures and sounds, as constants grouped by the prefix of their
 * names, with no logic and no state. A number means something only together with its group: 0
 * occurs in the title, shared, event, lottery and monster groups alike. Each value is a literal,
 * so a renumbering elsewhere doesn't reach it and must be repeated here. The compiler copies
 * constants into the code that uses them, so an assembly built against an old value keeps it until
 * it's rebuilt. The parts of the class share one scope: a name added here mustn't be declared in
 * another part.
 */
namespace main;

// Offered, but not used by this game: other names of what ResCom, Sounds and their like name, too.
public sealed partial class AppData
{
    // The title screen

    public const int RESTITLE_SEB_BACK = 0;
    /// <summary>
    /// The title's numbers run from 0 to 12 without a gap, so nothing can be put between two of
    /// them without moving those behind it.
    /// </summary>
    public const int RESTITLE_SEB_BUTTON = 1;
    public const int RESTITLE_SEB_LOGO = 2;
    public const int RESTITLE_SEB_FENCE = 3;
    public const int RESTITLE_SEB_FRONT = 4;
    public const int RESTITLE_SEB_CLOUD_TOP = 5;
    public const int RESTITLE_SEB_CLOUD = 6;
    public const int RESTITLE_SEB_FRONT_CLOUD = 7;
    public const int RESTITLE_SEB_BIRD = 8;
    public const int RESTITLE_SEB_LEAF = 9;
    public const int RESTITLE_SEB_TITLE_CHARA_RIGHT = 10;
    public const int RESTITLE_SEB_TITLE_CHARA_DOWN = 11;
    public const int RESTITLE_SEB_BOTTOM_BAR = 12;

    // Sprites that all screens share

    public const int RESCOM_SEB_CURSOR = 0;
    /// <summary>
    /// The gaps in this group, such as 4 to 25 before the blue digits, mean only that no name is
    /// given here. They don't show that a number is free.
    /// </summary>
    public const int RESCOM_SEB_FINGER = 2;
    public const int RESCOM_SEB_FINGER_L = 3;
    public const int RESCOM_SEB_NUM_BLUE = 26;
    public const int RESCOM_SEB_CANCEL_BUTTON = 33;
    public const int RESCOM_SEB_CHARA_WAIT_DOWN = 39;
    public const int RESCOM_SEB_NUM_YELLOW = 52;
    public const int RESCOM_SEB_COIN_MINI = 55;
    public const int RESCOM_SEB_GENDER = 59;
    public const int RESCOM_SEB_LOCK = 62;
    public const int RESCOM_SEB_NEW = 65;
    public const int RESCOM_SEB_NUM_S_02 = 77;
    public const int RESCOM_SEB_NUM_M_02 = 78;
    public const int RESCOM_SEB_LEVEL_UP = 87;
    public const int RESCOM_SEB_NUM_S_01 = 99;
    public const int RESCOM_SEB_NUM_S_03 = 110;
    /// <summary>
    /// The colour of digits can't be chosen by adding a fixed step: the plain set of this size is
    /// 78, the red one 111 and the green one 279. Each has to be named.
    /// </summary>
    public const int RESCOM_SEB_NUM_M_02_RED = 111;
    public const int RESCOM_SEB_NUM_RED = 112;
    public const int RESCOM_SEB_EFFECT_00 = 125;
    public const int RESCOM_SEB_SHORTAGE = 138;
    public const int RESCOM_SEB_BUTTON_00 = 150;
    public const int RESCOM_SEB_TOWN_FLAG = 151;
    public const int RESCOM_SEB_FRAME_01 = 156;
    public const int RESCOM_SEB_BG_01 = 160;
    public const int RESCOM_SEB_CHARA_LIST_BOX = 161;
    public const int RESCOM_SEB_BUTTON_MINI_00 = 162;
    public const int RESCOM_SEB_END_OF_LIFE_BG = 164;
    public const int RESCOM_SEB_MATERIAL_ICON = 166;
    public const int RESCOM_SEB_FRAME_02 = 177;
    public const int RESCOM_SEB_EQUIPMENT_FRAME_00 = 178;
    public const int RESCOM_SEB_EQUIPMENT_FRAME_01 = 179;
    public const int RESCOM_SEB_SKILL_SLOT = 180;
    public const int RESCOM_SEB_BUTTON_HIGHSCORE = 192;
    public const int RESCOM_SEB_JOB_GACHA_BUTTON = 216;
    public const int RESCOM_SEB_RANK_2X = 218;
    public const int RESCOM_SEB_GACHA_EXEC_BUTTON = 219;
    public const int RESCOM_SEB_GACHA_PRIZE_SAMPLE_BOX = 220;
    public const int RESCOM_SEB_GACHA_PRICE_BOX = 221;
    public const int RESCOM_SEB_GACHA_TYPE_BOX = 222;
    public const int RESCOM_SEB_GACHA_S_RANK_FRAME = 223;
    public const int RESCOM_SEB_USE = 225;
    public const int RESCOM_SEB_FULL_WINDOW_BOTTOM_FRAME = 234;
    public const int RESCOM_SEB_FRIEND_SELECT_BOX = 246;
    public const int RESCOM_SEB_FRIEND_BED_CALL = 252;
    public const int RESCOM_SEB_REQUEST_BUTTON = 256;
    public const int RESCOM_SEB_COFFIN = 259;
    public const int RESCOM_SEB_ITEMBOX_BACK = 266;
    public const int RESCOM_SEB_CAMPAIGN_FRAME = 270;
    public const int RESCOM_SEB_SYNC_BTN = 271;
    public const int RESCOM_SEB_CAMPAIGN_TIMER = 275;
    public const int RESCOM_SEB_NUM_M_02_GREEN = 279;
    public const int RESCOM_SEB_MASTER_HALL = 281;
    public const int RESCOM_SEB_SP_DUNGEON_BUTTON = 286;
    public const int RESCOM_SEB_SLOT_HOUSE = 288;
    public const int RESCOM_SEB_SLOT_FRAME = 289;
    public const int RESCOM_SEB_GUERRILLA_SHARE_BUTTON = 291;
    public const int RESCOM_SEB_BABY = 302;
    public const int RESCOM_SEB_JOB_SELECT_BUTTON = 303;

    // The map

    public const int RESGAME_SEB_BUILD_BUTTON_01 = 13;
    public const int RESGAME_SEB_DEBUG_ARROW = 58;
    public const int RESGAME_SEB_RECOVERY = 78;
    public const int RESGAME_SEB_EXP_MINI = 80;
    public const int RESGAME_SEB_ZZZ = 83;
    public const int RESGAME_SEB_TENT = 85;
    /// <summary>
    /// The same number as RESCOM_SEB_LEVEL_UP, 87, but in the map's group. The compiler sees two
    /// plain ints and won't notice if one is passed where the other is meant.
    /// </summary>
    public const int RESGAME_SEB_LEVEL_UP_FRAME = 87;
    public const int RESGAME_SEB_ASSIGN_BUTTON = 90;
    public const int RESGAME_SEB_RESIDENT_ADD_BUTTON = 94;
    public const int RESGAME_SEB_TENT_GUEST = 96;
    public const int RESGAME_SEB_WAREHOUSE_BALLOON = 100;
    public const int RESGAME_SEB_RANKUP_BUTTON = 109;
    public const int RESGAME_SEB_TIME_FRAME = 110;
    public const int RESGAME_SEB_SPEED_UP_ICON = 111;
    public const int RESGAME_SEB_BELONG_BUTTON = 113;
    public const int RESGAME_SEB_UNLOCK_BUTTON = 114;
    public const int RESGAME_SEB_RESCUE_FLAG = 115;
    /// <summary>
    /// The suffix isn't an offset: RESGAME_SEB_UNLOCK_BUTTON is 114, and 115 between the two
    /// belongs to the rescue flag.
    /// </summary>
    public const int RESGAME_SEB_UNLOCK_BUTTON_2 = 116;
    public const int RESGAME_SEB_UNASSIGNED_BALLOON = 118;
    public const int RESGAME_SEB_FACILITY_LOCK = 120;
    public const int RESGAME_SEB_ATTACK_STR = 126;
    public const int RESGAME_SEB_FACILITY_MENU_BUTTON = 128;
    public const int RESGAME_SEB_RESEARCH_EXPLAIN = 129;
    public const int RESGAME_SEB_TREASURE_OPEN_BUTTON = 130;
    public const int RESGAME_SEB_RANKING_BOARD = 132;
    public const int RESGAME_SEB_ASSIGN_LODGER_BUTTON = 134;
    public const int RESGAME_SEB_HINT_BALLOON = 135;
    public const int RESGAME_SEB_CAMPAIGN_COMPLATE = 152;
    public const int RESGAME_SEB_MONSTER_EGG_BUTTON = 155;
    public const int RESGAME_SEB_ADVENTURER_BED_BUTTON = 156;
    public const int RESGAME_SEB_RESIDENT_SPEED_UP_ICON = 159;
    public const int RESGAME_SEB_SKILL_BALLOON = 160;
    public const int RESGAME_SEB_SURVEY_BUTTON = 165;
    public const int RESGAME_SEB_ASSIGN_TANA_BUTTON = 167;
    public const int RESGAME_SEB_AROUND_EFFECT_BOARD = 168;
    public const int RESGAME_SEB_MARRIAGE_SELECT_BUTTON = 169;
    public const int RESGAME_SEB_MARRIED_SYMBOL = 170;

    // Event scenes

    public const int RESEVENT_SEB_CHARA_00 = 0;
    public const int RESEVENT_SEB_BG_HAPPY_00 = 1;
    public const int RESEVENT_SEB_BG_NORMAL_00 = 2;
    public const int RESEVENT_SEB_PAPER_STORM = 3;
    public const int RESEVENT_SEB_FRAME = 4;
    public const int RESEVENT_SEB_GET_L = 6;
    public const int RESEVENT_SEB_OPENING_EVENT_TAPE_CUT = 9;
    public const int RESEVENT_SEB_OPENING_EVENT_TEXT_BOX = 10;
    public const int RESEVENT_SEB_BG_OPENING_00 = 11;
    /// <summary>
    /// The three rank-up numbers follow one another, so 11 plus the suffix gives the number: 11 + 3
    /// = 14 for the last. That holds only while they stay together.
    /// </summary>
    public const int RESEVENT_SEB_RANK_UP_1 = 12;
    public const int RESEVENT_SEB_RANK_UP_2 = 13;
    public const int RESEVENT_SEB_RANK_UP_3 = 14;
    public const int RESEVENT_SEB_BG_AREA_OPEN = 15;
    public const int RESEVENT_SEB_WELCOME_BG_00 = 16;
    public const int RESEVENT_SEB_WELCOME_BG_01 = 17;
    /// <summary>
    /// Here counting on from the first background fails: RESEVENT_SEB_BG_NORMAL_00 is 2, while 01
    /// and 02 are 18 and 19. 2 + 1 would give the paper storm.
    /// </summary>
    public const int RESEVENT_SEB_BG_NORMAL_01 = 18;
    public const int RESEVENT_SEB_BG_NORMAL_02 = 19;
    public const int RESEVENT_SEB_VALUABLE_GET = 20;
    public const int RESEVENT_SEB_TOWNHALL_RANKUP_BG = 21;
    public const int RESEVENT_SEB_WORLD_DOMINATION_BG = 22;
    public const int RESEVENT_SEB_MARRIAGE_TITLE_BAR = 23;

    // Effects

    public const int RESEFFECT_SEB_STAMINA = 37;
    public const int RESEFFECT_SEB_FLASH = 38;
    public const int RESEFFECT_SEB_RANK_POINT_STAR = 39;
    public const int RESEFFECT_SEB_LIGHT = 40;
    public const int RESEFFECT_SEB_AROUND_EFFECT = 43;

    // Gauges

    public const int RESGAUGE_IMG_RECOVERY = 5;
    public const int RESGAUGE_IMG_EXP = 6;
    public const int RESGAUGE_IMG_STAMINA = 7;
    public const int RESGAUGE_IMG_EGG = 9;
    public const int RESGAUGE_IMG_EGG2 = 10;
    public const int RESGAUGE_IMG_POTENTIAL = 11;
    public const int RESGAUGE_IMG_EGG_MINUS = 12;
    public const int RESGAUGE_IMG_EQIUP_EXP = 13;
    public const int RESGAUGE_IMG_BATTLE = 14;

    // Lotteries

    public const int RESGACHA_SEB_BG = 0;
    public const int RESGACHA_SEB_BG_CLOUD = 1;
    public const int RESGACHA_SEB_SHIP = 2;
    public const int RESGACHA_SEB_CAPSULE = 3;
    public const int RESGACHA_SEB_RESULT_WINDOW = 4;
    /// <summary>
    /// The two IMG names of this group stand apart from its SEB names, which end at 4. Keep the
    /// kind in a new name, as the int itself doesn't tell it.
    /// </summary>
    public const int RESGACHA_IMG_CAPSULE_BOX = 7;
    public const int RESGACHA_IMG_CAPSULE_CURTAIN = 8;

    // People: the sprite for the first direction, with those for the others behind it

    public const int RESCHARA_SEB_EQUIP_WAIT_UP = 12;
    /// <summary>
    /// As the other directions lie behind this number, moving it moves the whole run. Changing this
    /// one alone would make every direction point to a wrong sprite.
    /// </summary>
    public const int RESCHARA_SEB_DOWN_UP = 28;
    public const int RESCHARA_SEB_BANZAI_UP = 36;

    // Monsters: the sprite for the first direction, with those for the others behind it

    public const int RESMONSTER_SEB_S_WAIT_UP = 0;
    /// <summary>
    /// An IMG number amid the SEB ones: 3 lies inside the run of directions that begins at 0, so it
    /// mustn't be taken for the start of another run.
    /// </summary>
    public const int RESMONSTER_IMG_SHADOW_XL = 3;
    /// <summary>
    /// The SEB runs of this group begin at 0, 4, 8 and 12, which leaves four places for each. An
    /// offset from 0 to 3 gives 4 to 7 here, and an offset of 4 would already reach
    /// RESMONSTER_SEB_MIZU_S_WAIT_UP.
    /// </summary>
    public const int RESMONSTER_SEB_XL_WAIT_UP = 4;
    public const int RESMONSTER_SEB_MIZU_S_WAIT_UP = 8;
    public const int RESMONSTER_SEB_MIZU_XL_WAIT_UP = 12;

    // Pictures of digits

    public const int RESNUM_SEB_NUM_GREEN_S_00 = 4;

    // Sounds

    public const int RESSOUND_SND_BGM_TITLE = 1;
    /// <summary>
    /// This number is listed in SE, not in BGM, so StopAllBGM passes over it.
    /// </summary>
    public const int RESSOUND_SND_JINGLE_SAD = 5;
    public const int RESSOUND_SND_JINGLE_HAPPY = 6;
    public const int RESSOUND_SND_SE_KIRAN2 = 11;
    public const int RESSOUND_SND_SE_CAPSTONE_B_HP = 12;
    public const int RESSOUND_SND_SE_KIRAN1 = 13;
    public const int RESSOUND_SND_SE_DECIDE = 15;
    public const int RESSOUND_SND_SE_HEAL = 16;
    public const int RESSOUND_SND_SE_SECCHI = 19;
    public const int RESSOUND_SND_SE_CLICK_LOW = 23;

    /// <summary>
    /// The last number in BGM, so StopAllBGM stops this sound along with the other music.
    /// </summary>
    public const int SND_JINGLE_FANFARE_USHIRO = 4;
    /// <summary>
    /// The same number as RESSOUND_SND_JINGLE_SAD. The two names are separate literals and have to
    /// be changed together.
    /// </summary>
    public const int SND_JINGLE_SAD = 5;
    /// <summary>
    /// Listed in SE, while the fanfare's other part, 4, is listed in BGM. The two parts are thus
    /// stopped by different means: StopAllBGM reaches only the other one.
    /// </summary>
    public const int SND_JINGLE_FANFARE_MAE = 7;
    public const int SND_SE_MISS = 18;
    /// <summary>
    /// The battle numbers from here to 30 lie beyond the end of SE, which stops at 23, so a loop
    /// over SE misses them. PlaySe still takes them, as it only asks for a number below 64: as the
    /// first effect of a frame, 24 gets the order 2, which beats a click's 1.
    /// </summary>
    public const int SND_SE_BTL_ARROW = 24;
    public const int SND_SE_BTL_SLASH = 25;
    public const int SND_SE_BTL_ATTACK_ENEMY = 26;
    public const int SND_SE_BTL_RUNAWAY = 29;
    public const int SND_SE_BTL_GUARD = 30;
}
