/*
 * Turns down dispatches to the map: no cell is explorable, the range is 0 and choosing an explorer
 * has no effect. Cancelling is handed on to DispatchSystem.
 */
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class DispatchAreaSelectSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void SetExplorer(Entity explorer, bool isChangeLocation) { }

    /// <summary>
    /// Keeps no state of its own to undo here; the outcome is whatever DispatchSystem.CancelExplore
    /// does, which is nothing.
    /// </summary>
    public void CancelExplore(Entity explorer) => world_.GetSystem<DispatchSystem>().CancelExplore(explorer);

    public static int GetDispatchRange(Entity explorer) => 0;

    public static bool IsExplorableChip(World world, int xi, int yi) => false;

    /// <summary>
    /// Refuses every cell, and does so silently even when showToast is true.
    /// </summary>
    public bool CheckDispatch(int xi, int yi, bool isSurvey, bool showToast) => false;

    public static int GetCost(Entity town, int xi, int yi, Entity explorer) => 0;
}
