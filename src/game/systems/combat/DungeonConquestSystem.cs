/*
 * Takes requests to register, start and cancel dungeon conquests without recording them, so a
 * search by id finds nothing afterwards either.
 */
using lumet.tarn.ecs;
using lumet.tarn.ui;
using model.conquest;

namespace ecs;

public sealed partial class DungeonConquestSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public static int GetMaxMembersNum() => 2;

    /// <summary>
    /// Turns down every resident, friend or not, so the limit of 2 from GetMaxMembersNum is not
    /// reached through this check.
    /// </summary>
    public static bool CanJoin(Entity resident, bool isFriend) => false;

    public DungeonConquest? SearchConquest(int id) => null;

    public void AddConquestTable(DungeonConquest conquest) { }

    /// <summary>
    /// A null conquest is allowed, so the null from SearchConquest can be passed straight in.
    /// </summary>
    public void StartConquest(DungeonConquest? conquest) { }

    public void CancelConquest(DungeonConquest conquest) { }

    public void CancelMemberConquest(Entity member) { }

    public void FixConquestsTownId(IEnumerable<(int oldId, int newId)> pairs) { }
}
