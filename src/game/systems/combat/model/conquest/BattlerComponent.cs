/*
 * Carries the numbers that BattleHelper fights with in a dungeon: luck decides critical blows,
 * dexterity against agility and luck decides hits, and attack against defense the damage, which is
 * taken off hp. All fields are saved, while weapon, shield, the rates and isAlive are worked out
 * from them on each call.
 */
namespace model.conquest;

/// <summary>What a fighter can do and bear, copied when it enters the dungeon.</summary>
public sealed class BattlerComponent : IComponent
{
    public int maxHp;
    public int hp;
    public int maxMp;
    public int mp;
    public int attack;
    public int defense;
    public int agility;
    public int dexterity;
    public int luck;
    /// <summary>Updates since the last blow.</summary>
    public int attackGauge;
    public int frame;
    public int state;
    public int teamId;
    public int grid;
    public int dir;
    public int weaponId;
    public int shieldId;
    public bool isLeader;

    public ComponentType type => ComponentType.Battler;

    /// <summary>
    /// The id is used directly as an index, so it must be a row of the table; -1 would throw.
    /// </summary>
    public EquipData weapon => Data.equipData[weaponId];

    public EquipData shield => Data.equipData[shieldId];

    public int hpRate => ToRate(hp, maxHp);

    public int mpRate => ToRate(mp, maxMp);

    public bool isAlive => hp > 0;

    /// <summary>
    /// A maximum of 0 gives 0 instead of a division by zero. The long keeps value * 100 from
    /// overflowing above about 21 million. Fractions are dropped: 1 of 300 hit points gives 0
    /// percent, though the fighter is alive.
    /// </summary>
    private static int ToRate(int value, int max) => max == 0 ? 0 : (int)Math.Clamp(value * 100L / max, 0, 100);

    public void Serialize(OutputStream stream)
    {
        // Deserialize reads by position, so a new field needs the same place in both methods.
        foreach (int value in (int[])[maxHp, hp, maxMp, mp, attack, defense, agility, dexterity, luck, attackGauge, frame, state, teamId, grid, dir, weaponId,
            shieldId])
            StreamUtil.WriteInt(stream, value);
        StreamUtil.WriteBoolean(stream, isLeader);
    }

    public void Deserialize(InputStream stream)
    {
        maxHp = StreamUtil.ReadInt(stream);
        hp = StreamUtil.ReadInt(stream);
        maxMp = StreamUtil.ReadInt(stream);
        mp = StreamUtil.ReadInt(stream);
        attack = StreamUtil.ReadInt(stream);
        defense = StreamUtil.ReadInt(stream);
        agility = StreamUtil.ReadInt(stream);
        dexterity = StreamUtil.ReadInt(stream);
        luck = StreamUtil.ReadInt(stream);
        attackGauge = StreamUtil.ReadInt(stream);
        frame = StreamUtil.ReadInt(stream);
        state = StreamUtil.ReadInt(stream);
        teamId = StreamUtil.ReadInt(stream);
        grid = StreamUtil.ReadInt(stream);
        dir = StreamUtil.ReadInt(stream);
        weaponId = StreamUtil.ReadInt(stream);
        shieldId = StreamUtil.ReadInt(stream);
        isLeader = StreamUtil.ReadBoolean(stream);
    }
}
