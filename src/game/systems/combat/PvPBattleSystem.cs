/*
 * Presents an arena without opponents or battles: it asks for neither updates nor drawing, and its
 * commands do nothing. The two properties are the only state here; callers may set them, but no
 * method reads or changes them.
 */
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class PvPBattleSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public byte[]? usersPvPData { get; set; }

    public bool isSentUsersPvPData { get; set; }

    /// <summary>
    /// Builds a new record whatever the slot, so nothing given to SetPvPCacheData comes back. The
    /// friendId of -1 marks it as empty: IsAlive needs an id above 0.
    /// </summary>
    public static PvPUserData GetPvPCacheData(int slot) => new() { friendId = -1 };

    public static void SetPvPCacheData(PvPUserData record, int slot) { }

    public static void ClearPvPCacheData(PvPCache slot) { }

    public static void ClearPvPCacheData(int friendId) { }

    public static void ClearRandomPvPEntity() { }

    public static int PvPJoinMax() => 2;

    public static int CalcCost(List<Entity> members, bool isRandom) => 0;

    public void AddPvPBattlePoint(int point) { }

    public List<Entity> GetPvPMember(long townEntityId) => [];

    public void SetPvPMember(long townEntityId, List<long> ids) { }

    public void SetNextRandomPvPData() { }

    public void FetchUsersPvPData() { }

    public int LotPvPReward(PvPUserData target) => 0;

    public int UpdateServerMatchLog() => 0;

    public void SendMatch() { }
}
