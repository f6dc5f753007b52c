/*
 * Asks for neither updates nor dynamic drawing, and keeps no state about fighters.
 */
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class FighterSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    /// <summary>
    /// Leaves the graphics untouched, so calling it for any entity shows no gauges.
    /// </summary>
    public static void DrawGauges(Graphics g, int x, int y, Entity e) { }
}
