/*
 * Holds the changing state of a facility kind (level, stock, running upgrade) and works out its
 * figures for that level. The getters that take a limitLevel pass through LimitLevel and then
 * EasingByLevel at each call, so a Levelup shows in the next result. OnCreate clears only the
 * upgrade; level and stock get their values from NewGame or from Deserialize. The stock methods
 * leave the count alone when the kind has infinite stock.
 */
namespace data;

/// <summary>
/// A kind of facility. All facilities of a kind share its level, its stock and its upgrade. Many figures are pairs, for
/// level 1 and for level 100. A limitLevel is the highest level that counts: the rank of the facility's town, or 0 for no limit.
/// </summary>
public sealed partial class FacilityData : BaseData, IPrice, IStock
{
    private const int FramesPerSecond = Define.UPDATES_PER_SECOND;

    /// <summary>The facility row of a chip that isn't a facility.</summary>
    public static readonly FacilityData nullData = CreateNullData();

    /// <summary>
    /// One shared array: writing to an element would change it for all who hold it.
    /// </summary>
    public static readonly int[] NoBonusParameters = [0, 0];

    public static readonly string[] HP_TYPE_NAMES = ["耐久度", "在庫"];

    private int level_;
    private int stock_;
    private bool isUpgrading_;
    private long upgradeFinishTimeMillis_;
    /// <summary>
    /// Serialize doesn't write this cap, so a new row has 999 until SetMaxStock is called.
    /// </summary>
    [NotSerialized] private int maxStock_ = 999;

    public int level => level_;

    public int stock => stock_;

    public int maxStock => maxStock_;

    public bool infiniteStock => Check(FLAG_INFINITE_STOCK);

    public bool hasStock => CheckStock(1);

    public bool forMonster => Check(FLAG_FOR_MONSTER);

    public bool forAdventurer => Check(FLAG_FOR_ADVENTURER);

    public bool forFriend => Check(FLAG_FOR_FRIEND);

    public int hpType => MapChipData.IsShelfForStore(type) ? HP_TYPE_STOCK : HP_TYPE_HP;

    public bool isUpgrading { get => isUpgrading_; set => isUpgrading_ = value; }

    /// <summary>The clock's time at which the running upgrade ends.</summary>
    public long upgradeFinishTimeMillis { get => upgradeFinishTimeMillis_; set => upgradeFinishTimeMillis_ = value; }

    /// <summary>
    /// Stays at 0 once the finish time has passed. isUpgrading isn't cleared by that; whoever
    /// completes the upgrade must reset it.
    /// </summary>
    public long remainingUpgradeTimeMillis => Math.Max(upgradeFinishTimeMillis_ - AppData.GetTimeMillis(), 0);

    /// <summary>False at the highest level.</summary>
    public bool Levelup()
    {
        // Changes the level only; the upgrade flag, the finish time and any payment are the
        // caller's work.
        if (level_ >= MAX_LEVEL) return false;
        level_++;
        return true;
    }

    public bool CheckStock(int num) => infiniteStock || stock_ >= num;

    public void AddStock(int value)
    {
        if (!infiniteStock) stock_ = Math.Min(stock_ + value, maxStock_);
    }

    public void SubStock(int value)
    {
        // Taking more than there is leaves 0 and reports nothing, so call CheckStock first where
        // the full number matters.
        if (!infiniteStock) stock_ = Math.Max(stock_ - value, 0);
    }

    /// <summary>
    /// Doesn't trim the present stock. With 50 pieces and a new cap of 20, stock stays 50 until the
    /// next AddStock brings it to 20.
    /// </summary>
    public void SetMaxStock(int max) => maxStock_ = max;

    public int GetPrice(SellTarget target) => prices[(int)target];

    /// <summary>A level's value on the straight line from the one at level 1 to the one at level 100.</summary>
    public static int EasingByLevel(int min, int max, int level) => Graph.Easing(min, max, MAX_LEVEL - 1, level - 1);

    /// <summary>
    /// With a limit of 25, level 40 counts as 25 and level 10 stays 10; with limit 0, level 40
    /// stays 40.
    /// </summary>
    private static int LimitLevel(int level, int limitLevel) => limitLevel != 0 ? Math.Min(level, limitLevel) : level;

    /// <summary>
    /// Level 1 is step 0 and the highest level the last step. From 10 to 109 over 99 steps, level
    /// 50 is step 49 and gives 59.
    /// </summary>
    private int Ease(int min, int max, int limitLevel) => EasingByLevel(min, max, LimitLevel(level_, limitLevel));

    public int GetMaxHp(int level, int limitLevel) => EasingByLevel(minHp, maxHp, LimitLevel(level, limitLevel));

    public int GetMaxHp(int limitLevel) => GetMaxHp(level_, limitLevel);

    public int GetProductCapacity(int limitLevel) => Ease(minProductCapacity, maxProductCapacity, limitLevel);

    /// <summary>
    /// Eased in whole seconds first, so the result is a multiple of 1000; the long factor keeps the
    /// product from overflowing an int.
    /// </summary>
    public long GetProductTimeMillis(int limitLevel) => Ease(minProductTimeSeconds, maxProductTimeSeconds, limitLevel) * 1000L;

    public int GetWorkCost(int limitLevel) => Ease(minWorkCost, maxWorkCost, limitLevel);

    public int GetWorkEffect(int limitLevel) => Ease(minWorkEffect, maxWorkEffect, limitLevel);

    public int GetWorkTimeSeconds(int limitLevel) => Ease(minWorkTimeSeconds, maxWorkTimeSeconds, limitLevel);

    public int GetWorkTimeFrames(int limitLevel) => GetWorkTimeSeconds(limitLevel) * FramesPerSecond;

    /// <summary>How often the facility can be used before it locks; 0 for no limit.</summary>
    public int GetUseCountLimit(int limitLevel) => Ease(minUseCountLimit, maxUseCountLimit, limitLevel);

    /// <summary>
    /// Turns the offset in quarter turns together with GetOffsetZ. With offsetX 3 and offsetZ 5,
    /// (X, Z) is (3, 5) up, (-5, 3) right, (-3, -5) down and (5, -3) left. With ROTATION_2_WAY, up
    /// takes the values of down, and left and right both give (-5, -3). The first matching arm
    /// wins, so the two-way arms must stand before the general ones.
    /// </summary>
    public int GetOffsetX(int dir, int rotation) => (rotation, dir) switch
    {
        (_, Direction.RIGHT) => -offsetZ,
        (_, Direction.DOWN) => -offsetX,
        (MapChipData.ROTATION_2_WAY, Direction.UP) => -offsetX,
        (MapChipData.ROTATION_2_WAY, Direction.LEFT) => -offsetZ,
        (_, Direction.LEFT) => offsetZ,
        _ => offsetX,
    };

    public int GetOffsetY(int dir, int rotation) => offsetY;

    public int GetOffsetZ(int dir, int rotation) => (rotation, dir) switch
    {
        (_, Direction.DOWN) => -offsetZ,
        (_, Direction.LEFT) => -offsetX,
        (MapChipData.ROTATION_2_WAY, Direction.UP) => -offsetZ,
        (MapChipData.ROTATION_2_WAY, Direction.RIGHT) => -offsetX,
        (_, Direction.RIGHT) => offsetX,
        _ => offsetZ,
    };

    public override void OnCreate()
    {
        base.OnCreate();
        isUpgrading_ = false;
        upgradeFinishTimeMillis_ = 0;
    }

    public override void NewGame()
    {
        level_ = 1;
        stock_ = initNum;
        costTable_ = CreateCostTable();
        aroundEffects = CreateAroundEffects();
    }

    /// <summary>
    /// Deserialize must read the same fields in the same order and widths; a change in one alone
    /// shifts all that follows in the save.
    /// </summary>
    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, level_);
        StreamUtil.WriteInt(stream, stock_);
        StreamUtil.WriteBoolean(stream, isUpgrading_);
        StreamUtil.WriteLong(stream, upgradeFinishTimeMillis_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        level_ = StreamUtil.ReadInt(stream);
        stock_ = StreamUtil.ReadInt(stream);
        isUpgrading_ = StreamUtil.ReadBoolean(stream);
        upgradeFinishTimeMillis_ = StreamUtil.ReadLong(stream);
    }

    private static FacilityData CreateNullData()
    {
        // The infinite stock flag makes CheckStock succeed and turns AddStock and SubStock into
        // no-ops. The arrays are filled so that callers can index them without a null check.
        var row = new FacilityData
        {
            dataId = -1,
            wall = -1,
            bonusParameters = new int[13][],
            aroundEffects = [new int[4], new int[4], new int[4]],
            prices = [0, 0],
            recoveryRates = [0, 0, 0],
            explain = "---",
            flag = FLAG_INFINITE_STOCK,
            level_ = 1,
        };
        // NoBonusParameters can't serve here: static fields are initialized in textual order, so
        // it is still null while nullData is being built.
        for (int i = 0; i < row.bonusParameters.Length; i++) row.bonusParameters[i] = [0, 0];
        return row;
    }

    // Offered, but not used by this game.

    public void SetOffsetX(int value) => offsetX = Config.DEBUG ? value : offsetX;

    public void SetOffsetY(int value) => offsetY = Config.DEBUG ? value : offsetY;

    public void SetOffsetZ(int value) => offsetZ = Config.DEBUG ? value : offsetZ;
}
