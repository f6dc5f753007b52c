/*
 * Holds a monster's kind, rank, level, experience and flags. Fixed values come from
 * Data.monsterData by dataId, and the experience a level takes comes from Data.expData by the
 * current level, so both numbers must be valid indexes. AddExp turns experience into levels and
 * keeps exp as the progress within the current level, not as a lifetime total. The flag word is
 * changed through On and Off and read through Check.
 */
namespace ecs;

[ComponentKind(ComponentType.Monster)]
public sealed class MonsterComponent : IComponent
{
    /// <summary>
    /// The states index STATE_NAMES by value: STATE_BATTLE is 3 and gives "戦闘中".
    /// </summary>
    public const int STATE_NONE = 0;
    public const int STATE_SLEEP = 1;
    public const int STATE_PATROL = 2;
    public const int STATE_BATTLE = 3;
    public const int STATE_ATTACK = 4;
    public const int STATE_IDLE = 5;
    public const int STATE_CARRIED = 6;
    public const int STATE_RECOVERY = 7;

    public static readonly string[] STATE_NAMES = ["なし", "睡眠中", "巡回中", "戦闘中", "襲撃中", "のらくら中", "運ばれ中", "回復中"];

    /// <summary>
    /// Flags are bit values, but FLAG_NAMES goes by bit number: FLAG_DASH is 8, or 1 &lt;&lt; 3, so
    /// its name is at index 3.
    /// </summary>
    public const int FLAG_KEPT = 1;
    public const int FLAG_BOSS = 2;
    public const int FLAG_AURA = 4;
    public const int FLAG_DASH = 8;

    public static readonly string[] FLAG_NAMES = ["飼育されている", "ボス", "オーラ", "ダッシュ"];

    [Bytes(2)] public int dataId;
    [Bytes(2)] public int rank;
    [Bytes(2)] public int level;
    [Bytes(2)] public int maxLevel;
    public int exp;
    [Bytes(2)] public int elpasedFrames;
    public int flag;
    /// <summary>For a monster on the farm, the id by which the farm finds it; otherwise 0.</summary>
    [NotSerialized] public long farmManageNum;

    public MonsterData data => Data.monsterData[dataId];

    public bool isBoss => Check(FLAG_BOSS);

    public bool isAura => Check(FLAG_AURA);

    /// <summary>The experience that the next level takes.</summary>
    public int expMax => Data.expData[level].exp;

    /// <summary>Progress towards the next level in percent.</summary>
    public int expRate => expMax == 0 ? 0 : (int)Math.Clamp(exp * 100L / expMax, 0, 100);

    public bool Check(int bit) => (flag & bit) != 0;

    public void On(int bit) => flag |= bit;

    public void Off(int bit) => flag &= ~bit;

    /// <summary>Answers the number of levels gained. Experience left over at the highest level is lost.</summary>
    public int AddExp(int add)
    {
        // A monster at its highest level gains nothing and keeps its exp as it is. Returning here
        // also avoids looking up a next level that the table may not have.
        if (level >= maxLevel) return 0;
        exp += add;
        int gained = 0;
        // One call can gain several levels. If two levels take 100 and 120, an exp of 250 drops to
        // 150, then to 30, and the answer is 2, provided that the next level takes more than 30.
        while (exp >= expMax)
        {
            // The cost must be taken off before the level rises, because expMax depends on level
            // and would otherwise give the next level's cost.
            exp -= expMax;
            level++;
            gained++;
            if (level >= maxLevel)
            {
                exp = 0;
                // Leaves before the loop condition reads expMax for the highest level.
                break;
            }
        }
        return gained;
    }

    public override void Serialize(OutputStream stream)
    {
        // farmManageNum isn't written, so a loaded monster has 0 there until other code sets it
        // again.
        StreamUtil.WriteShort(stream, (short)dataId);
        StreamUtil.WriteShort(stream, (short)rank);
        StreamUtil.WriteShort(stream, (short)level);
        StreamUtil.WriteShort(stream, (short)maxLevel);
        StreamUtil.WriteInt(stream, exp);
        StreamUtil.WriteShort(stream, (short)elpasedFrames);
        StreamUtil.WriteInt(stream, flag);
    }

    public override void Deserialize(InputStream stream)
    {
        dataId = StreamUtil.ReadShort(stream);
        rank = StreamUtil.ReadShort(stream);
        level = StreamUtil.ReadShort(stream);
        maxLevel = StreamUtil.ReadShort(stream);
        exp = StreamUtil.ReadInt(stream);
        elpasedFrames = StreamUtil.ReadShort(stream);
        flag = StreamUtil.ReadInt(stream);
    }
}
