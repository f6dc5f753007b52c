/*
 * Keeps the table of boss conquests and moves each through its states, from Hidden over Found and
 * WaitingForMember to the battle. AddConquest fills the table, Init repairs what it holds and
 * registers the event handlers, and those handlers together with the player's touches drive the
 * later steps. State changes go through ChangeState, which checks nothing, so callers test the
 * current state first. The party's members, their travel and the table's saving are left to
 * ConquestParty.
 */
using model.conquest;
using State = model.conquest.BossConquest.State;

namespace ecs;

/// <summary>Follows every boss from its hiding place to its defeat. One party at a time can go for a boss.</summary>
public sealed partial class BossConquestSystem(World world)
    : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    /// <summary>
    /// The next free id. It is saved, so that new conquests after loading don't take the id of an
    /// older one.
    /// </summary>
    private int createdBossConquestsNum_;
    /// <summary>
    /// Not serialized as a field; SerializeExtra and DeserializeExtra carry it through
    /// ConquestParty instead.
    /// </summary>
    [NotSerialized] private readonly OrderedDictionary<int, BossConquest> bossConquestTable_ = [];
    [NotSerialized] private int loopCounter_;
    private readonly ConquestButtons buttons_ = new(Conquest.Type.Boss);

    /// <summary>
    /// Builds a new list on each access, so a caller can go through it while conquests are removed,
    /// but it won't show later additions.
    /// </summary>
    public IReadOnlyList<BossConquest> conquests => [.. bossConquestTable_.Values];

    public static int GetMaxMembersNum() =>
        Define.INIT_MAX_BOSS_BATTLE_MEMBERS_NUM + ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_BOSS_CONQUEST_MEMBERS_NUM_MAX);

    public void Init(World world)
    {
        foreach (BossConquest conquest in bossConquestTable_.Values)
        {
            // Missing members go first, so that the attempt to gather again works on those who are
            // still there.
            ConquestParty.RemoveMissing(conquest);
            // A party that can't be gathered again frees the boss for a new challenge; otherwise
            // it would block others, since only one conquest may be under way.
            if (conquest.state == (int)State.WaitingForMember && !ConquestParty.GatherAgain(conquest)) ResetConquest(conquest);
            // A hidden boss whose cell already lies in town territory counts as found. This skips
            // OnBossFound, so neither camera nor popup announces it.
            if (conquest.state == (int)State.Hidden && conquest.boss is { isDestroyed: false } boss
                && world.GetSystem<TownSystem>().IsTownTerritory(boss.cell.xi, boss.cell.yi))
            {
                ChangeState(conquest, State.Found);
                if (boss.hasColor) boss.RemoveColor();
            }
        }
        world.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
        world.AddEventHandler<Entity>(EventType.BossFound, OnBossFound);
        world.AddEventHandler<Entity>(EventType.ArrivedAtConquestPlace, OnArrivedAtConquestPlace);
        world.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDown);
        world.AddEventHandler<BossConquest>(EventType.BossConquestVictory, OnBossConquestVictory);
        world.AddEventHandler<BossConquest>(EventType.BossConquestDefeat, OnBossConquestDefeat);
    }

    /// <summary>
    /// Updating and drawing both depend on this flag, so a pause stops the countdowns and hides the
    /// buttons too.
    /// </summary>
    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    /// <summary>Adds the conquest of a new boss, who brings monsters of the area along.</summary>
    public void AddConquest(Entity boss)
    {
        // Without an area there is no conquest, and no id is used up.
        if (world_.GetSystem<AreaSystem>().GetArea(boss.enemy.areaIndex) is not { } area) return;
        AreaData data = area.area.data;
        // The first conquest gets id 0, so 0 is a valid id and can't stand for none.
        int id = createdBossConquestsNum_++;
        bossConquestTable_[id] = new BossConquest
        {
            id = id,
            state = (int)State.Hidden,
            areaDataId = data.id,
            level = data.level,
            bossId = boss.id,
            maxMembersNum = GetMaxMembersNum(),
            spBossDataId = -1,
            followerDataIds = ChoiceFollowerIdsRandomly(data),
        };
    }

    public static List<int> ChoiceFollowerIdsRandomly(AreaData area)
    {
        // Both ends of the level range count: a row from 3 to 5 fits areas of level 3, 4 and 5.
        MonsterData[] candidates = Array.FindAll(Data.monsterData, row =>
            row.type == MonsterData.TYPE_MONSTER && row.terrain == area.terrain && row.areaLevelMin <= area.level && area.level <= row.areaLevelMax);
        List<int> followers = [];
        // Picks with repetition, so three followers from a single candidate are three of the same
        // monster. Without candidates the list stays empty.
        for (int i = 0; i < area.followersNum && candidates.Length > 0; i++) followers.Add(Random.Pick(candidates).id);
        return followers;
    }

    /// <summary>The monsters that fight beside the boss of a surprise dungeon: each row [monster, chance] of its table is tried once.</summary>
    public static List<int> GetFollowerIdsGuerrilla(SpecialBossData spBoss) =>
        spBoss.enemyTable is [var rows, ..] ? [.. rows.Where(row => ext.util.Lib.Hits(row[1])).Select(row => row[0])] : [];

    public BossConquest? SearchConquest(int id) => bossConquestTable_.GetValueOrDefault(id);

    /// <summary>
    /// Goes through the table by the boss's entity id, which is not the conquest's id; null if no
    /// conquest has this boss.
    /// </summary>
    public BossConquest? SearchConquest(Entity boss) => bossConquestTable_.Values.FirstOrDefault(conquest => conquest.bossId == boss.id);

    public int CountChallengeAbleConquest() => bossConquestTable_.Values.Count(conquest => conquest.state == (int)State.Found);

    /// <summary>Landlords who have been found, and whom nobody is challenging or whose challengers are still gathering.</summary>
    internal IEnumerable<BossConquest> EnumerateWaiting() =>
        bossConquestTable_.Values.Where(conquest => conquest.state is (int)State.Found or (int)State.WaitingForMember);

    /// <summary>
    /// Only writes the number and ignores null. Sending members, showing them again or starting a
    /// battle is up to the caller.
    /// </summary>
    public void ChangeState(BossConquest? conquest, State state)
    {
        if (conquest != null) conquest.state = (int)state;
    }

    /// <summary>
    /// Opens the boss to a new challenge but, unlike CancelConquest, neither sends members home nor
    /// shows them again.
    /// </summary>
    public void ResetConquest(BossConquest? conquest) => ChangeState(conquest, State.Found);

    public void FixConquestsTownId(IEnumerable<(int oldId, int newId)> pairs) => ConquestParty.FixTownIds(bossConquestTable_.Values, pairs);

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, createdBossConquestsNum_);

    /// <summary>
    /// Must read exactly what Serialize writes, a single int, or whatever follows in the stream is
    /// misread.
    /// </summary>
    public override void Deserialize(InputStream stream) => createdBossConquestsNum_ = StreamUtil.ReadInt(stream);

    public override void SerializeExtra(OutputStream stream) => ConquestParty.Save(stream, bossConquestTable_);

    public override void DeserializeExtra(InputStream stream) => ConquestParty.Load(stream, bossConquestTable_);

    // Offered, but not used by this game.

    public BossConquest? SearchConquest(AreaData area) => bossConquestTable_.Values.FirstOrDefault(conquest => conquest.areaDataId == area.id);
}
