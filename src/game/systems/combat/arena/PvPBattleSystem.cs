using game.multiplay;

namespace ecs;

/// <summary>
/// The arena, where teams fight that other players have uploaded. It remembers the player's class, teams and battles, and
/// lets an opponent from time to time wait on the map.
/// </summary>
public sealed partial class PvPBattleSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    private const int MaxRarity = 6;

    /// <summary>The arena of the realm that is being played.</summary>
    private static PvPBattleSystem Current => Worlds.Instance.Main.GetSystem<PvPBattleSystem>();

    private readonly PvPUserData[] PvPCacheData = [.. Enum.GetValues<PvPCache>().Select(_ => new PvPUserData { friendId = -1 })];
    /// <summary>The ids of the members of each town's team, by the id of the town's entity.</summary>
    private readonly Dictionary<long, List<long>> registerMember = [];

    /// <summary>The player's team as the server has it.</summary>
    public byte[]? usersPvPData { get; private set; }

    /// <summary>Whether the team was uploaded since the game was started.</summary>
    public bool isSentUsersPvPData { get; set; }

    public void Init(World world)
    {
        loopCounter = frame = 0;
        usersPvPData = null;
        isFirstGeneration = true;
        isSentUsersPvPData = false;
        world.AddEventHandler<lumet.tarn.surface.TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public static PvPUserData GetPvPCacheData(PvPCache slot) => Current.PvPCacheData[(int)slot];

    public static void SetPvPCacheData(PvPUserData record, PvPCache slot) => Current.PvPCacheData[(int)slot] = record;

    public static void ClearPvPCacheData(PvPCache slot) => Current.PvPCacheData[(int)slot].Clear();

    /// <summary>Forgets an opponent for all purposes of <see cref="PvPCache"/>.</summary>
    public static void ClearPvPCacheData(int friendId)
    {
        PvPUserData[] records = Current.PvPCacheData;
        for (int i = 0; i < records.Length; i++)
            if (records[i].friendId == friendId) records[i].Clear();
    }

    public static int PvPJoinMax() => Define.PVP_BATTLE_JOIN_MAX_DEFAULT + ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_BOSS_CONQUEST_MEMBERS_NUM_MAX);

    /// <summary>What an attack costs, in stamina.</summary>
    public static int CalcCost(List<Entity> members, bool isRandom) => Math.Max(members.Count(member => member.hasHuman), 1)
        * (isRandom ? Define.PVP_BATTLE_START_COST_RANDOM : Define.PVP_BATTLE_START_COST_SELECT);

    /// <summary>Enough points lead to the next class, enough lost ones to the one below. Each new class begins with 0 points.</summary>
    public void AddPvPBattlePoint(int point)
    {
        int[] ints = apdat_.save.ints!;
        ref int stage = ref ints[AppData.SAVEI_PVP_BATTLE_RANK_STAGE];
        ref int points = ref ints[AppData.SAVEI_PVP_BATTLE_RANK_POINT];
        ref int best = ref ints[AppData.SAVEI_BEST_PVP_BATTLE_RANK];
        var row = PvPBattleData.GetData(stage);
        points += point;
        if (points >= row.levelUpBorder)
        {
            if (stage + 1 < Data.pvPBattleData.Length)
            {
                stage = Math.Min(stage + 1, Define.MAX_BATTLE_RANK);
                points = 0;
            }
            else points = row.levelUpBorder;
            best = Math.Max(best, stage);
        }
        else if (points <= -row.levelDownBorder)
        {
            if (stage <= 1) points = -row.levelDownBorder;
            else
            {
                stage--;
                points = 0;
            }
        }
    }

    /// <summary>Chooses a random treasure for beating an opponent: the further that one stands above the player's best class, the rarer it is.</summary>
    public int LotPvPReward(PvPUserData target)
    {
        int rarity = Math.Clamp(Math.Max(target.battleRank - apdat_.save.ints![AppData.SAVEI_BEST_PVP_BATTLE_RANK], 0) / 2, 0, MaxRarity);
        TreasureData[] all = Array.FindAll(Data.treasureData, row => row.Check(TreasureData.FLAG_PVP_REWARD));
        TreasureData[] rare = Array.FindAll(all, row => row.rank == rarity);
        return all.Length == 0 ? -1 : Random.Pick(rare.Length > 0 ? rare : all).id;
    }

    /// <summary>The members of a town's team who still live there.</summary>
    public List<Entity> GetPvPMember(long townEntityId) =>
        registerMember.TryGetValue(townEntityId, out List<long>? ids) && world_.GetEntity(townEntityId) is { isDestroyed: false } town
            ? [.. TownSystem.GetResidents(world_, town, inFrined: false).Where(resident => ids.Contains(resident.id))]
            : [];

    public void SetPvPMember(long townEntityId, List<long> ids) => registerMember[townEntityId] = [.. ids];

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, frame);

    public override void Deserialize(InputStream stream) => frame = StreamUtil.ReadInt(stream);

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, matchLog.Length);
        foreach (List<BattleLog> logs in matchLog)
        {
            StreamUtil.WriteInt(stream, logs.Count);
            foreach (BattleLog log in logs) log.Serialize(stream);
        }
        StreamUtil.WriteInt(stream, registerMember.Count);
        foreach ((long town, List<long> ids) in registerMember)
        {
            StreamUtil.WriteLong(stream, town);
            StreamUtil2.WriteLongList(stream, ids);
        }
    }

    public override void DeserializeExtra(InputStream stream)
    {
        int kinds = EntityUtil.ReadCount(stream);
        for (int i = 0; i < kinds; i++)
        {
            List<BattleLog> logs = i < matchLog.Length ? matchLog[i] : [];
            logs.Clear();
            for (int count = EntityUtil.ReadCount(stream); count > 0; count--)
            {
                var log = new BattleLog();
                log.Deserialize(stream);
                log.UnpackInfo();
                logs.Add(log);
            }
        }
        registerMember.Clear();
        for (int count = EntityUtil.ReadCount(stream); count > 0; count--)
        {
            long town = StreamUtil.ReadLong(stream);
            registerMember[town] = StreamUtil2.ReadLongList(stream) ?? [];
        }
    }
}
