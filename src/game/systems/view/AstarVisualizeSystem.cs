/*
 * Marks the cells in the path search's static history and last path, read anew at each draw.
 * Switching the system on or off also switches the recording in Astar, which stays off without
 * DEBUG.
 */
using lumet.tarn.ai.pathfinding;

namespace ecs;

/// <summary>Shows developers where the last search for a way has looked, and what it has found.</summary>
public sealed class AstarVisualizeSystem(World world) : BaseSystem(world), IDynamicDrawSystem
{
    public override void OnEnabled() => Record(true);

    public override void OnDisabled() => Record(false);

    /// <summary>Keeping record costs time, so players are spared it.</summary>
    internal static void Record(bool enable) => (Astar.visualize, Astar.waitMillis) = (enable && Config.DEBUG, 0);

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g) => Draw(g, world_);

    internal static void Draw(Graphics g, World world)
    {
        // The lock is held for the whole walk, so code that takes the same lock can't change the
        // list meanwhile.
        lock (Astar.historyList)
            foreach (Node node in Astar.historyList) DrawCell(g, world, node, CellMark.Taken);
        // Drawn second, so the path's marks lie over those of the history.
        foreach (Node node in Astar.lastPath ?? []) DrawCell(g, world, node, CellMark.Free);
    }

    private static void DrawCell(Graphics g, World world, Node node, int mark)
    {
        PositionComponent camera = world.camera.position;
        Vector2D<int> pos = Coordinate.CellLocationToIsometric(node.xi, node.yi, world.map.stepX, world.map.stepZ);
        // Cells outside the camera's view are skipped; the camera's corner is subtracted only for
        // drawing.
        if (LumetMath.CheckHitRect(pos.x, pos.y, 48, 24, (int)camera.x, (int)camera.y, apdat_.frmGame.GetGameWidth(), apdat_.frmGame.GetGameHeight()))
            CellMark.Draw(g, pos.x - (int)camera.x, pos.y - (int)camera.y, mark);
    }
}
