/*
 * Answers questions about boss conquests as if none existed, and keeps no state between calls.
 * Adding, starting, completing or cancelling a conquest changes nothing, so the searches and
 * counts give the same answers before and after.
 */
using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;
using model.conquest;

namespace ecs;

public sealed partial class BossConquestSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    /// <summary>
    /// Stays empty even after AddConquest, which stores nothing; a loop over it runs zero times.
    /// </summary>
    public IReadOnlyList<BossConquest> conquests => [];

    public void AddConquest(Entity boss) { }

    public static int GetMaxMembersNum() => 2;

    /// <summary>
    /// Builds a new empty list per call, so a caller may add to the result without changing what
    /// later calls get.
    /// </summary>
    public static List<int> ChoiceFollowerIdsRandomly(AreaData area) => [];

    public static List<int> GetFollowerIdsGuerrilla(SpecialBossData spBoss) => [];

    public void StartConquest(BossConquest conquest) { }

    public bool ExistsStartedConquest() => false;

    /// <summary>
    /// Accepts null, so a result of SearchConquest can be passed on unchecked.
    /// </summary>
    public void CompleteConquest(BossConquest? conquest) { }

    public void CancelConquest(BossConquest conquest) { }

    public void CancelMemberConquest(Entity member) { }

    public void ChangeState(BossConquest? conquest, BossConquest.State state) { }

    public BossConquest? SearchConquest(int id) => null;

    public BossConquest? SearchConquest(Entity boss) => null;

    public BossConquest? SearchConquest(AreaData area) => null;

    public int CountChallengeAbleConquest() => 0;

    public void FixConquestsTownId(IEnumerable<(int oldId, int newId)> pairs) { }
}
