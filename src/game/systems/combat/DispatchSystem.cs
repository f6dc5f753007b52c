/*
 * Reports that no explorer is out or able to go, and holds no list of dispatches. Adding,
 * removing, recalling or resuming an explorer therefore leaves the count at 0 and the searches at
 * null.
 */
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class DispatchSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public int dispatchsCount => 0;

    public void AddExplorer(int xi, int yi, Entity explorer) { }

    public void RemoveExplorer(Entity explorer) { }

    public void CancelExplore(Entity explorer) { }

    public Dispatch? SearchDispatch(int xi, int yi) => null;

    public Dispatch? SearchDispatch(Entity explorer) => null;

    /// <summary>
    /// Null for any index, 0 included. This agrees with dispatchsCount: a loop from 0 up to that
    /// count never gets here.
    /// </summary>
    public Dispatch? GetDispatch(int index) => null;

    public static bool CanDispatch(Entity resident) => false;

    public int CountSuspendedExplorer() => 0;

    /// <summary>
    /// Empty for every town, in step with CountSuspendedExplorer, which gives 0.
    /// </summary>
    public IEnumerable<Entity> SearchSuspendedExplorers(Entity town) => [];

    public static void RecallExplorer(Entity explorer, bool immediately) { }

    public void ResumeExplore(Entity explorer) { }
}
