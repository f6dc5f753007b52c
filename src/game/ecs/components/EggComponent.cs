/*
 * Tracks an egg from its row in the egg table to hatching: its rank, level, experience, the items
 * fed to it and the time it hatches. The rank sets the limits for both level and items. AddExp
 * turns experience into levels, while the hatching time is a point in time from which the
 * remaining time is worked out at each call.
 */
namespace ecs;

[ComponentKind(ComponentType.Egg)]
public sealed class EggComponent : IComponent
{
    [Bytes(2)] public int dataId;
    /// <summary>What it hatches into; -1 while undecided.</summary>
    [Bytes(2)] public int monsterDataId;
    [Bytes(2)] public int rank;
    [Bytes(2)] public int level;
    public int exp;
    /// <summary>How many items were fed to the egg.</summary>
    public int itemChargeNum;
    /// <summary>When the egg hatches; 0 while it isn't growing.</summary>
    public long hatchTimeMillis;

    public EggData data => Data.eggData[dataId];

    public MonsterData? monsterData => monsterDataId == -1 ? null : Data.monsterData[monsterDataId];

    public bool isGrowing => hatchTimeMillis != 0;

    /// <summary>
    /// Stops at 0 once the time has passed, so 0 means either that the egg is due or that it isn't
    /// growing; isGrowing tells the two apart.
    /// </summary>
    public long remainingHatchTimeMillis => isGrowing ? Math.Max(hatchTimeMillis - AppData.GetTimeMillis(), 0) : 0;

    /// <summary>
    /// Rounds down: with 1999 ms left it answers 1, and with 999 ms already 0.
    /// </summary>
    public int remainingHatchTimeSeconds => (int)(remainingHatchTimeMillis / 1000);

    /// <summary>
    /// Rank 3 allows level 30, unless the general limit for monsters is lower.
    /// </summary>
    public int maxLevel => Math.Min(rank * 10, Define.MAX_MONSTER_LEVEL);

    public int maxItemChargeNum => rank * Define.MAX_EGG_ITEM_CHARGE_NUM_FACTOR;

    public int remainingItemChargeNum => Math.Max(maxItemChargeNum - itemChargeNum, 0);

    /// <summary>
    /// What the current level needs to reach the next one, not a total since the first level.
    /// </summary>
    public int expMax => Data.expData[level].exp;

    public int expWhenChargeToMonster => rank * 50;

    /// <summary>Experience left over at the highest level is lost.</summary>
    public void AddExp(int add)
    {
        if (level >= maxLevel) return;
        exp += add;
        // One gain can bring several levels, and expMax changes with each. If two levels in a row
        // need 100 and 150, a gain of 300 from 0 passes both and leaves 50.
        while (exp >= expMax)
        {
            exp -= expMax;
            level++;
            if (level >= maxLevel)
            {
                exp = 0;
                break;
            }
        }
    }

    /// <summary>
    /// Moves the end itself to an earlier time, so the remaining time shrinks by as much, down to
    /// 0.
    /// </summary>
    public void TimeSaving(long subTimeMillis) => hatchTimeMillis -= subTimeMillis;

    public void AddChargeItem(int amount) => itemChargeNum += amount;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteShort(stream, (short)dataId);
        StreamUtil.WriteShort(stream, (short)monsterDataId);
        StreamUtil.WriteShort(stream, (short)rank);
        StreamUtil.WriteShort(stream, (short)level);
        StreamUtil.WriteInt(stream, exp);
        StreamUtil.WriteInt(stream, itemChargeNum);
        StreamUtil.WriteLong(stream, hatchTimeMillis);
    }

    public override void Deserialize(InputStream stream)
    {
        dataId = StreamUtil.ReadShort(stream);
        monsterDataId = StreamUtil.ReadShort(stream);
        rank = StreamUtil.ReadShort(stream);
        level = StreamUtil.ReadShort(stream);
        exp = StreamUtil.ReadInt(stream);
        itemChargeNum = StreamUtil.ReadInt(stream);
        hatchTimeMillis = StreamUtil.ReadLong(stream);
    }
}
