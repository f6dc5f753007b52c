/*
 * Defines the columns of the map chip table and the numbers that give those columns their meaning.
 * Load fills one object from one row, taking the values strictly from left to right, so its
 * statements are the definition of the row's layout. The constants fall into two kinds: codes, of
 * which a column holds one at a time (type, category, tab, relatedDataType, layer, rotation), and
 * FLAG_ bits, which share the single flag column and can be combined. Codes, bits and table rows
 * have to agree, because a row holds plain numbers and Load stores them without checking them.
 */
namespace data;

public sealed partial class MapChipData
{
    /// <summary>
    /// Codes for the type column. They start at 1, so the 0 of an object that hasn't been loaded
    /// matches none of them. The numbers have gaps (14, 15, 26 and 29 have no constant here), so
    /// don't loop over them or use their count as a limit. The numbers are what table rows contain:
    /// changing one here changes the meaning of existing rows.
    /// </summary>
    public const int TYPE_SIDE = 1;
    public const int TYPE_PLANT = 2;
    public const int TYPE_ORE = 3;
    public const int TYPE_LAND = 4;
    public const int TYPE_ENTRANCE = 5;
    public const int TYPE_FLOOR = 6;
    public const int TYPE_FURNITURE = 7;
    public const int TYPE_MATERIAL = 8;
    public const int TYPE_BRIDGE = 9;
    public const int TYPE_TERRAIN = 10;
    public const int TYPE_COMMAND = 11;
    public const int TYPE_TERRAIN_BOUNDARY = 12;
    public const int TYPE_TOWNHALL_BOUNDARY = 13;
    public const int TYPE_LAND_BOUNDARY = 16;
    public const int TYPE_BUILDING = 17;
    public const int TYPE_FARMING = 18;
    public const int TYPE_WAREHOUSE = 19;
    public const int TYPE_ROAD = 20;
    public const int TYPE_DOOR = 21;
    public const int TYPE_BARRIER = 22;
    public const int TYPE_RESERVOIR = 23;
    public const int TYPE_DANGEON = 24;
    public const int TYPE_FLAG = 25;
    public const int TYPE_PASTURE = 27;
    public const int TYPE_BARRIER_ENTRANCE = 28;
    public const int TYPE_CONSTRUCTION = 30;
    public const int TYPE_HIDE = 31;
    public const int TYPE_BURNMARK = 32;
    /// <summary>
    /// The numbering jumps from 32 to 100 here, so an array indexed by type would need 102 entries
    /// to reach TYPE_ROAD_WAY.
    /// </summary>
    public const int TYPE_HOUSE = 100;
    public const int TYPE_ROAD_WAY = 101;

    /// <summary>
    /// Codes for the category column, a numbering independent of the types even where the words
    /// agree: a road is type 20 but category 19, and category 20 is a door. Both are plain ints, so
    /// the compiler accepts a TYPE_ constant where a CATEGORY_ one is meant. Here 0 is a real
    /// value, so an object that hasn't been loaded looks like ground.
    /// </summary>
    public const int CATEGORY_GROUND = 0;
    public const int CATEGORY_LAND = 1;
    public const int CATEGORY_ENTRANCE = 2;
    public const int CATEGORY_HOME_FLOOR = 3;
    public const int CATEGORY_FURNITURE = 4;
    public const int CATEGORY_CARPET = 5;
    public const int CATEGORY_BRIDGE = 6;
    public const int CATEGORY_WATER = 7;
    public const int CATEGORY_GRASS = 8;
    public const int CATEGORY_SAND = 9;
    public const int CATEGORY_ROCK = 10;
    public const int CATEGORY_SNOW = 11;
    public const int CATEGORY_SWAMP = 12;
    public const int CATEGORY_VOLCANO = 13;
    public const int CATEGORY_DUNGEON_FLOOR = 14;
    public const int CATEGORY_LAND_BOUNDARY = 15;
    public const int CATEGORY_TOWER = 16;
    public const int CATEGORY_WAREHOUSE = 17;
    public const int CATEGORY_FARM = 18;
    public const int CATEGORY_ROAD = 19;
    public const int CATEGORY_DOOR = 20;
    public const int CATEGORY_BARRIER = 21;
    public const int CATEGORY_RESERVOIR = 22;
    public const int CATEGORY_CONSTRUCTION = 23;
    public const int CATEGORY_HIDE = 24;
    public const int CATEGORY_PASTURE = 25;
    public const int CATEGORY_MATERIAL = 26;
    public const int CATEGORY_DESTRUCT = 27;
    public const int CATEGORY_REPLACE = 28;
    public const int CATEGORY_BED = 29;
    public const int CATEGORY_RARE_THING = 30;
    public const int CATEGORY_STORE_SHELF = 31;
    public const int CATEGORY_MONSTER_AWAY = 32;
    public const int CATEGORY_GATE = 33;
    public const int CATEGORY_DUNGEON = 34;
    public const int CATEGORY_TOWN_HALL = 35;
    public const int CATEGORY_ENEMY_BASE = 36;
    public const int CATEGORY_BRIDGE_SIDE = 37;
    public const int CATEGORY_FACILITY = 38;
    public const int CATEGORY_IN_DANGEON = 39;
    public const int CATEGORY_FLAG = 40;
    public const int CATEGORY_BARRIER_ENTRANCE = 41;
    public const int CATEGORY_TOWN_HALL_TOWER = 42;
    public const int CATEGORY_ENEMY_BASE_TOWER = 43;
    public const int CATEGORY_BURNMARK = 44;
    public const int CATEGORY_STABLE = 45;
    public const int CATEGORY_CART_PARK = 46;
    public const int CATEGORY_TRAINING = 47;
    public const int CATEGORY_PORT = 48;
    public const int CATEGORY_WASTELAND = 49;
    public const int CATEGORY_SIDE = 50;
    public const int CATEGORY_GATEWAY = 51;
    public const int CATEGORY_TOWNHALL_BOUNDARY = 52;
    public const int CATEGORY_TORCH = 53;
    public const int CATEGORY_SIGNBOARD = 54;
    public const int CATEGORY_REGISTER = 55;
    public const int CATEGORY_STUDIO = 56;
    public const int CATEGORY_MATERIAL_PLACE = 57;
    public const int CATEGORY_ENEMY_BARRIER = 58;
    public const int CATEGORY_NIGHT_RENDEZVOUS = 59;
    public const int CATEGORY_STAMINA_PUMP = 60;
    public const int CATEGORY_FEED = 61;
    public const int CATEGORY_MINE = 62;
    public const int CATEGORY_TREASURE_LAB = 63;
    public const int CATEGORY_CONSTRUCTION_RESERVED = 64;
    public const int CATEGORY_PLAZA = 65;
    public const int CATEGORY_LAB = 66;
    public const int CATEGORY_VALUABLESHOP = 67;
    public const int CATEGORY_FRIEND_CENTER = 68;
    public const int CATEGORY_FRIEND_CALL = 69;
    public const int CATEGORY_RANKING = 70;
    public const int CATEGORY_TROPHY = 71;
    public const int CATEGORY_MISSION = 72;
    public const int CATEGORY_BLACKSMITH = 73;
    public const int CATEGORY_CAMPAIGN = 74;
    /// <summary>
    /// JobData.FindOffer asks whether a facility of this category stands in the world, and offers
    /// no job if none does.
    /// </summary>
    public const int CATEGORY_JOB = 75;
    public const int CATEGORY_MATRIAL_SHOP = 76;
    public const int CATEGORY_TRIAL_SHOP = 77;
    public const int CATEGORY_LOG_BRIDGE = 78;
    public const int CATEGORY_COIN_BOX = 79;
    public const int CATEGORY_COLOSSEUM = 80;
    public const int CATEGORY_INHERIT = 81;
    public const int CATEGORY_MONSTER_FARM = 82;
    public const int CATEGORY_MONSTER_ROOM = 83;
    public const int CATEGORY_MONSTER_HUT = 84;
    public const int CATEGORY_COIN_TRADE = 85;
    public const int CATEGORY_MONSTER_MIX = 86;
    public const int CATEGORY_MONSTER_SHOP = 87;
    public const int CATEGORY_COOKING = 88;
    public const int CATEGORY_DUNGEON_DADOD = 89;
    public const int CATEGORY_DUNGEON_LUMET = 90;
    public const int CATEGORY_DUNGEON_ENDLESS = 91;
    public const int CATEGORY_SLOT_HOUSE = 92;
    public const int CATEGORY_WASTELAND_GUIDE = 93;
    public const int CATEGORY_EXPEDITION_HUT = 94;
    public const int CATEGORY_RELOCATION_SHOP = 95;
    public const int CATEGORY_EQUIP_EXCHANGE = 96;
    public const int CATEGORY_BUYER_SHOP = 97;
    public const int CATEGORY_RECLAIM = 98;
    public const int CATEGORY_ENEMY_GENERATOR = 99;
    public const int CATEGORY_AIR_DEPOT = 100;
    public const int CATEGORY_COLLECTOR_HALL = 101;
    public const int CATEGORY_INSECT_SPOT = 102;
    public const int CATEGORY_FISHING_SPOT = 103;
    public const int CATEGORY_EXHIBITION_SHELF = 104;
    public const int CATEGORY_DAY_CARE_CENTER = 105;
    public const int CATEGORY_BABY_BED = 106;
    public const int CATEGORY_DATE_SPOT = 107;
    /// <summary>
    /// One past the last category, not a category itself. The codes run from 0 to 107 without a
    /// gap, so an array of CATEGORY_END entries has a place for each. A new category takes 108 and
    /// moves this to 109; inserting one further up would renumber those after it and no longer
    /// match the table rows.
    /// </summary>
    public const int CATEGORY_END = 108;

    /// <summary>
    /// Codes for the tab column. They count from 0 while the names count from 1: TAB_1 is 0 and
    /// TAB_4 is 3.
    /// </summary>
    public const int TAB_1 = 0;
    public const int TAB_2 = 1;
    public const int TAB_3 = 2;
    public const int TAB_4 = 3;
    /// <summary>
    /// The number of tabs, and so the exclusive upper limit for a loop over them.
    /// </summary>
    public const int TAB_END = 4;

    /// <summary>
    /// Codes for relatedDataType. They decide how relatedDataId is read: the id 12 means row 12 of
    /// the facilities with code 1, but row 12 of the terrains with code 2. Compare the code before
    /// using the id.
    /// </summary>
    public const int RELATED_DATA_NONE = 0;
    public const int RELATED_DATA_FACILITY = 1;
    public const int RELATED_DATA_TERRAIN = 2;

    /// <summary>
    /// Codes for the layer column, numbered from the bottom up, so a larger number is a higher
    /// layer.
    /// </summary>
    public const int LAYER_BOTTOM = 0;
    public const int LAYER_MIDDLE = 1;
    public const int LAYER_TOP = 2;

    /// <summary>
    /// Codes for the rotation column, not numbers of directions: 2 stands for four ways and 1 for
    /// two.
    /// </summary>
    public const int ROTATION_NONE = 0;
    public const int ROTATION_2_WAY = 1;
    public const int ROTATION_4_WAY = 2;

    /// <summary>
    /// Bits of the flag column, each a different power of two, so that a row can set several:
    /// placable, overridable and range select together are 0x1 + 0x10 + 0x40 = 0x51, which is 81 in
    /// decimal. Test them with a bit mask, since comparing the whole column with one constant fails
    /// as soon as a second bit is set.
    /// </summary>
    public const int FLAG_PLACABLE = 0x1;
    public const int FLAG_LAND_ONLY = 0x2;
    public const int FLAG_WATER_ONLY = 0x4;
    public const int FLAG_FLOOR_ONLY = 0x8;
    public const int FLAG_OVERRIDABLE = 0x10;
    public const int FLAG_STRAIGHT_SELECT = 0x20;
    public const int FLAG_RANGE_SELECT = 0x40;
    public const int FLAG_SOIL_ONLY = 0x80;
    public const int FLAG_SYNC_ANIMATION = 0x100;
    public const int FLAG_AMBIENT_NO_EFFECT = 0x200;
    public const int FLAG_NO_CONSTRUCTION = 0x400;
    public const int FLAG_AREA_MERGE = 0x800;
    public const int FLAG_INIT_FLOOR = 0x1000;
    public const int FLAG_NO_TRAFFIC = 0x2000;
    public const int FLAG_WALL_PLACE = 0x4000;
    public const int FLAG_INIT_BARRIER = 0x8000;
    public const int FLAG_OUT_TERRITORY_OK = 0x10000;
    public const int FLAG_ATTACK_TARGET = 0x20000;
    public const int FLAG_INVISIBLE_WHEN_BUILD = 0x40000;
    public const int FLAG_WANDER_TARGET = 0x80000;
    public const int FLAG_TERRAIN_ONLY = 0x100000;
    public const int FLAG_PARAMETER = 0x200000;
    public const int FLAG_SELECTABLE = 0x400000;
    /// <summary>
    /// JobData has a constant of the same name with the value 1. In this table the bit 1 is
    /// FLAG_PLACABLE, so always take the constant from the class whose row is tested.
    /// </summary>
    public const int FLAG_INIT_FIND = 0x800000;
    public const int FLAG_MINING = 0x1000000;
    public const int FLAG_NO_DESTRUCT = 0x2000000;
    public const int FLAG_WALKING_HEIGHT_IGNORE = 0x4000000;
    public const int FLAG_AVAILABLE = 0x8000000;
    public const int FLAG_TOWN_HALL_WAREHOUSE = 0x10000000;
    /// <summary>
    /// The highest bit in use, bit 29. Only 0x40000000 is left above it for a positive int.
    /// </summary>
    public const int FLAG_REPLACE_ONLY = 0x20000000;

    public int type { get; set; }
    public int category { get; set; }
    public int tab { get; set; }
    /// <summary>The place in the build menu: the lowest comes first.</summary>
    public int sortId { get; set; }
    public int group { get; set; }
    public int rank { get; set; }
    /// <summary>How many of the chip a gacha prize of this chip gives (a gacha prize of any other data type gives 1).</summary>
    public int gachaEarnNum { get; set; }
    public string name { get; set; } = "";
    public int res { get; set; }
    public int img { get; set; }
    public int seb { get; set; }
    public int frame { get; set; }
    public int iconU { get; set; }
    public int iconV { get; set; }
    /// <summary>Which table relatedDataId points into.</summary>
    public int relatedDataType { get; set; }
    /// <summary>Row id in the table that <see cref="relatedDataType"/> names; -1 none.</summary>
    public int relatedDataId { get; set; }
    /// <summary>The chip's own height, added to the cell's height when chips are stacked.</summary>
    public int height { get; set; }
    /// <summary>Path cost of the cell for walking residents.</summary>
    public int movementCost { get; set; }
    /// <summary>Path cost of the cell for raiding monsters.</summary>
    public int targetCost { get; set; }
    public int layer { get; set; }
    /// <summary>
    /// Holds a ROTATION_ code; compare it with the constants instead of using it as a count.
    /// </summary>
    public int rotation { get; set; }
    /// <summary>Width in cells. If several units side by side make one chip (<see cref="unitWidth"/>), the width of one unit.</summary>
    public int sizeWidth { get; set; }
    /// <summary>Depth in cells. If several units one behind the other make one chip (<see cref="unitHeight"/>), the depth of one unit.</summary>
    public int sizeHeight { get; set; }
    /// <summary>
    /// Units side by side placed as one chip (the footprint is sizeWidth × unitWidth by sizeHeight × unitHeight cells).
    /// </summary>
    public int unitWidth { get; set; }
    /// <summary>How many units, one behind the other, make one chip.</summary>
    public int unitHeight { get; set; }
    /// <summary>Walking speed on the chip in percent of the normal speed.</summary>
    public int moveSpeedRate { get; set; }

    /// <summary>
    /// Each call takes the next value of the row, so the order of these statements must match the
    /// order of the columns. Swapping two GetInt lines still compiles but puts each number into the
    /// other's property. A new column needs its read at the same position here as in the table.
    /// </summary>
    public override void Load(StringArrayStream row)
    {
        id = row.GetInt();
        type = row.GetInt();
        category = row.GetInt();
        tab = row.GetInt();
        sortId = row.GetInt();
        group = row.GetInt();
        rank = row.GetInt();
        gachaEarnNum = row.GetInt();
        // The ninth column and the only text among the 28; the others are read as ints.
        name = row.GetString();
        res = row.GetInt();
        img = row.GetInt();
        seb = row.GetInt();
        frame = row.GetInt();
        iconU = row.GetInt();
        iconV = row.GetInt();
        relatedDataType = row.GetInt();
        relatedDataId = row.GetInt();
        height = row.GetInt();
        movementCost = row.GetInt();
        targetCost = row.GetInt();
        layer = row.GetInt();
        rotation = row.GetInt();
        sizeWidth = row.GetInt();
        sizeHeight = row.GetInt();
        // The unit counts multiply the sizes read just before: a sizeWidth of 2 with a unitWidth
        // of 3 makes a chip 6 cells wide. A chip made of a single unit therefore needs 1 here, not
        // 0.
        unitWidth = row.GetInt();
        unitHeight = row.GetInt();
        // In percent, so 100 leaves the speed as it is and 50 halves it.
        moveSpeedRate = row.GetInt();
        // The last column, holding the sum of the row's FLAG_ bits, as the job and job group
        // tables do with their own bits.
        flag = row.GetInt();
    }
}
