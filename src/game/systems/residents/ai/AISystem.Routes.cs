using lumet.tarn.ai.pathfinding;
using static main.AnimationSet;
using Node = lumet.tarn.ai.pathfinding.Node;

namespace ecs;

// From a path over cells to the steps that a creature walks.
public sealed partial class AISystem
{
    /// <summary>How many cells away a shore is looked for, and how many cells a rock in the sea can have.</summary>
    private const int FarthestShore = 40, LargestRock = 40;
    /// <summary>How many shores are tried for somebody who is stuck at sea: the nearest may be those of another island.</summary>
    private const int MostShores = 3;

    /// <summary>The points of the route worked on. The next computation overwrites them.</summary>
    private static readonly List<int[]> lines_ = [];

    /// <summary>
    /// Lets somebody walk to a point before they do what else they have been told. If no way leads there, a balloon says so, and the answer is false.
    /// </summary>
    public static bool MoveStart(Entity e, NodeGraph graph, int x, int z, int speed, bool through)
    {
        int startX = (int)e.position.x, startZ = (int)e.position.z;
        if (startX == x && startZ == z) return true;
        if ((_MoveStart(e.world, graph, startX, startZ, x, z, 0, 0, through) ?? (e.hasHuman && !through ? LeadOut(e, graph, x, z) : null)) is not { } lines)
        {
            FukidashiSystem.Say(e, BalloonFlags.LostWay);
            return false;
        }
        Simplify(lines);
        AddCommandsMove(e, lines, speed);
        return true;
    }

    /// <summary>
    /// The way for somebody who has lost their kite over the sea, and is stuck in the water or on a rock. The first step leads straight to the nearest shore
    /// from which they can walk on.
    /// </summary>
    private static List<int[]>? LeadOut(Entity e, NodeGraph graph, int x, int z)
    {
        MapComponent map = e.world.map;
        (int xi, int yi) = ((int)e.position.x / map.stepX, (int)e.position.z / map.stepZ);
        if (!graph.Contains(xi, yi) || FindRock(graph, graph.GetNode(xi, yi)) is not { } rocks || !rocks.Exists(cell => IsBesideWater(map, cell))) return null;
        int tries = 0;
        for (int reach = 1; reach <= FarthestShore && tries < MostShores; reach++)
            foreach (Vector2D<int> cell in CellUtil.GetRect(xi - reach, yi - reach, 2 * reach + 1, 2 * reach + 1))
            {
                if (!graph.Contains(cell.x, cell.y) || graph.GetNode(cell.x, cell.y) is not { neighbors_.Count: > 0 } shore
                    || !graph.CanConnectNode(shore, dir: -1) || rocks.Contains(shore)) continue;
                if (_MoveStart(e.world, graph, cell.x * map.stepX, cell.y * map.stepZ, x, z, 0, 0, through: false) is { } lines) return lines;
                if (FindRock(graph, shore) is not { } other)
                {
                    tries++;
                    break;
                }
                rocks.AddRange(other);
            }
        return null;
    }

    /// <summary>A way out is only looked for beside water: who is shut in a yard inland stays there.</summary>
    private static bool IsBesideWater(MapComponent map, Node cell) =>
        CellUtil.EnumerateRange(cell.xi_ - 1, cell.yi_ - 1, 3, 3, Direction.DOWN)
            .Any(near => MapSystem.IsWater(MapSystem.GetMapChip(map, near.x, near.y, building: true)));

    /// <summary>All that can be reached from a cell, or null when that's a lot.</summary>
    private static List<Node>? FindRock(NodeGraph graph, Node start)
    {
        List<Node> found = [start];
        for (int i = 0; i < found.Count; i++)
            foreach (Node neighbor in graph.GetNeighbors(found[i]))
            {
                if (found.Contains(neighbor)) continue;
                if (found.Count == LargestRock) return null;
                found.Add(neighbor);
            }
        return found;
    }

    private static void AddCommandsMove(Entity e, List<int[]> lines, int speed)
    {
        for (int i = lines.Count - 1; i >= 0; i--)
        {
            e.ai.AddCommandMove(lines[i][0], lines[i][1], speed, first: true);
            Pools.Return(lines[i]);
        }
        lines.Clear();
    }

    public static List<int[]>? _MoveStart(
        World world, NodeGraph graph, int startX, int startZ, int goalX, int goalZ, int offsetX, int offsetZ, bool through)
    {
        MapComponent map = world.map;
        int startXi = startX / map.stepX, startYi = startZ / map.stepZ, goalXi = goalX / map.stepX, goalYi = goalZ / map.stepZ;
        if (startXi == goalXi && startYi == goalYi)
        {
            ClearLines();
            lines_.Add(Pools.RentIntArrayWith(goalX, goalZ + offsetZ));
            return lines_;
        }
        ReadOnlySpan<Node> path = Astar.FindRoute(graph, startXi, startYi, goalXi, goalYi, through);
        return path.IsEmpty ? null : MakeRoute(map, startX, startZ, goalX, goalZ, offsetX, offsetZ, path);
    }

    private static List<int[]> MakeRoute(
        MapComponent map, int startX, int startZ, int goalX, int goalZ, int offsetX, int offsetZ, ReadOnlySpan<Node> path)
    {
        ClearLines();
        for (int i = 0; i < path.Length; i++)
            lines_.Add(i == 0 ? Pools.RentIntArrayWith(startX, startZ)
                : i == path.Length - 1 ? Pools.RentIntArrayWith(goalX + offsetX, goalZ + offsetZ)
                : Pools.RentIntArrayWith(path[i].xi_ * map.stepX + offsetX, path[i].yi_ * map.stepZ + offsetZ));
        return lines_;
    }

    private static void ClearLines()
    {
        foreach (int[] line in lines_) Pools.Return(line);
        lines_.Clear();
    }

    /// <summary>Leaves out points in the middle of a straight run.</summary>
    private static void Simplify(List<int[]> lines)
    {
        for (int i = 0; i < lines.Count - 2;)
        {
            int[] first = lines[i], third = lines[i + 2];
            if (i + 3 < lines.Count && (IsStraight(0) || IsStraight(1)))
            {
                Pools.Return(lines[i + 1]);
                lines.RemoveAt(i + 1);
            }
            else i++;

            bool IsStraight(int axis) => first[axis] == third[axis] && first[axis] == lines[i + 3][axis];
        }
    }

    /// <summary>Teleports somebody to a cell if it's far away and the skill succeeds.</summary>
    public static bool UseTeleportIfSatisfyConditions(Entity e, int xi, int yi) =>
        CellUtil.MeasureManhattanDistance(e.cell.xi, e.cell.yi, xi, yi) >= Define.TELEPORT_MIN_DISTANCE && Teleport(e, xi, yi);

    private static bool Teleport(Entity e, int xi, int yi) =>
        SkillSystem.UseActivitySkillIfSatisfyConditions(e, SkillData.TYPE_TELEPORT, skill =>
        {
            ShowEffect(e, EffectIds.SMOKE, 10);
            e.position.Set(xi * e.world.map.stepX, 0, yi * e.world.map.stepZ);
            ShowEffect(e, EffectIds.SMOKE, 10);
            SkillSystem.CreateSkillBalloon(e, skill);
        });

    public static void MoveRoute(Entity e, int xi, int yi) =>
        e.ai.AddCommandMoveRoute(xi * e.world.map.stepX, yi * e.world.map.stepZ);

    public static void MoveTo(Entity e, int xi, int yi, int dir)
    {
        MoveRoute(e, xi, yi);
        e.ai.AddCommandRotate(dir);
    }

    /// <summary>Brings the creature down from the tower on which it stands.</summary>
    public static void DownLadder(Entity e)
    {
        Entity? tower = MapSystem.GetMapChipBuild(e.world.map, e.cell.xi, e.cell.yi);
        if (tower.IsNullOrDestroyed()) return;
        AIComponent ai = e.ai;
        int dir = tower.direction?.dir ?? Direction.UP;
        Vector2D<int> door = Direction.OFFSETS[Direction.Invert(dir)];
        Vector2D<int> ladder = GetLadderPosition(e.world.map, tower, e.cell.xi, e.cell.yi, door);
        ai.AddCommandFlagOn(HumanComponent.FLAG_HEIGHT_NO_EFFECT);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        ai.AddCommandMoveRoute(ladder.x, ladder.y);
        ai.AddCommandRotate(dir);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_CLIMB);
        ai.AddCommandClimb(0);
        ai.AddCommandFlagOff(HumanComponent.FLAG_HEIGHT_NO_EFFECT);
        ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        MoveRoute(e, e.cell.xi + door.x, e.cell.yi + door.y);
    }

    /// <summary>The foot of a tower's ladder, which leans at its door.</summary>
    private static Vector2D<int> GetLadderPosition(MapComponent map, Entity tower, int xi, int yi, Vector2D<int> door)
    {
        const int distance = 14;
        MapChipData data = tower.mapChip.data;
        return new Vector2D<int>(
            xi * map.stepX + door.x * (map.stepX * (data.sizeWidth - 1) / 4 + distance),
            yi * map.stepZ + door.y * (map.stepZ * (data.sizeHeight - 1) / 4 + distance));
    }

    /// <summary>Somebody knocked out flies home. Answers the flight time.</summary>
    public static int FlyToTown(Entity e)
    {
        CellComponent home = GetTownhall(e)?.cell ?? e.cell;
        PositionComponent position = e.position;
        if (e.hasProjectile) e.RemoveProjectile();
        return FireProjectile(
            e, position.x, 0, position.z, home.xi * e.world.map.stepX, 0, home.yi * e.world.map.stepZ, 10);
    }

    /// <summary>Where goods are put down at the town hall; null without one.</summary>
    public static Vector2D<int>? SearchTownhallPosition(Entity e, bool center)
    {
        if (GetTownhall(e) is not { } hall) return null;
        MapComponent map = e.world.map;
        int x = map.stepX * hall.cell.xi, z = map.stepZ * hall.cell.yi;
        return hall.direction?.dir is Direction.UP or Direction.RIGHT
            ? new Vector2D<int>(x + map.stepX, center ? z - map.stepZ / 2 : z)
            : new Vector2D<int>(center ? x - map.stepX / 2 : x, center ? z + map.stepZ + map.stepZ / 2 : z + map.stepZ);
    }

    private static Entity? GetTownhall(Entity e) =>
        e.resident?.town is { } town && town.IsAlive() && town.town.townhall is { } hall && hall.IsAlive() ? hall : null;

    /// <summary>The row that describes the ground as it looks now, with what grows on it.</summary>
    public static TerrainData GetTerrainData(Entity chip)
    {
        TerrainData ground = chip.mapChip.data.terrainData;
        int image = MaterialSystem.GetNature(chip) is { } nature && nature.IsAlive() ? nature.image.texId : chip.image.texId;
        foreach (TerrainData? row in Data.terrainData)
            if (row != null && row.natureGroupId == ground.natureGroupId && row.img == image) return row;
        return ground;
    }
}
