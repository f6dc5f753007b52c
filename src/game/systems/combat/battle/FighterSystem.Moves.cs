namespace ecs;

// Where fighters go: into free places ahead, or out of each other's way.
public sealed partial class FighterSystem
{
    /// <summary>What a fighter should do next. If that's to move, the target is set as well.</summary>
    public int DecideNextState(Entity e)
    {
        if (IsStanding(e) && GetState(e) != State.Moving && ChooseStep(e) is { } target)
        {
            e.ai.bi[BKI.BATTLE_NEXT_POSITION_X] = target.x;
            e.ai.bi[BKI.BATTLE_NEXT_POSITION_Z] = target.y;
            return State.Moving;
        }
        return IsMostFront(e) || CanAttackLongRangeNormally(e) || CanUseSkill(e) ? State.Charging : State.Waiting;
    }

    /// <summary>The point to which a fighter moves next, x and z in world units; null if it stays.</summary>
    private Location? ChooseStep(Entity e)
    {
        int dir = GetDirection(e);
        if (e.cell.xi is < 0 or >= COLUMN_NUM) return GetQueueingPosition(e);
        if (IsSomeoneOnSameGrid(e)) return Step(dir);
        return IsAdvanceable(e) ? Step(Direction.Invert(dir)) : null;

        Location Step(int to) => new(CellXiToPositionX(e.cell.xi), CellYiToPositionZ(e.cell.yi + Direction.OFFSETS[to].y));
    }

    /// <summary>Whether another fighter of the team stands at the same place. Those who are moving aren't counted.</summary>
    public bool IsSomeoneOnSameGrid(Entity e)
    {
        foreach (Entity member in teams_[GetTeamId(e)].Member.Entities)
            if (member != e && member.IsAlive() && IsStanding(member) && GetState(member) != State.Moving && GetGrid(member) == GetGrid(e))
                return true;
        return false;
    }

    public bool IsAdvanceable(Entity e) => !IsMostFront(e) && IsFrontEmpty(e);

    public bool IsFrontEmpty(Entity e) => IsEmptyCell(e.cell.xi, e.cell.yi + Direction.OFFSETS[Direction.Invert(GetDirection(e))].y);

    /// <summary>The fallen don't count. No place off the map is empty.</summary>
    public bool IsEmptyCell(int xi, int yi)
    {
        if (!MapSystem.CheckLocationInRange(world_.map, xi, yi, 1, 1)) return false;
        foreach (Entity e in world_.GetSystem<CellCullingSystem>().GetCellEntities(xi, yi))
            if (e.hasAI && IsStanding(e)) return false;
        return true;
    }

    /// <summary>The end of the shortest column of the fighter's team, in world units.</summary>
    public Location GetQueueingPosition(Entity e)
    {
        int teamId = GetTeamId(e);
        int column = 0, least = int.MaxValue;
        for (int i = 0; i < COLUMN_NUM; i++)
        {
            int count = GetLastRow(i, teamId, teams_[teamId].Member.Entities);
            if (count >= least) continue;
            column = i;
            least = count;
        }
        Location cell = CalcGridCell(GetAligningDirection(teamId), GetRowOffset(), column + COLUMN_NUM * (least + 1));
        return new Location(CellXiToPositionX(cell.x), CellYiToPositionZ(cell.y));
    }

    /// <summary>How many fighters are left in a column.</summary>
    /// <param name="teamId">Has no effect.</param>
    public static int GetLastRow(int column, int teamId, Entity[] members)
    {
        int count = 0;
        foreach (Entity member in members)
            if (Param.GetValue(member, Param.HP) > 0 && CalcGridColumn(GetGrid(member)) == column) count++;
        return count;
    }

    /// <summary>The points on a fighter's way: first along the column, then across to another one.</summary>
    public static Queue<Vector2D<int>> GetPath(Vector3 start, Vector3 end)
    {
        var path = new Queue<Vector2D<int>>();
        path.Enqueue(new Vector2D<int>((int)start.x, (int)end.z));
        path.Enqueue(new Vector2D<int>((int)end.x, (int)end.z));
        return path;
    }

    private void MoveTo(Entity e, Location target)
    {
        e.ai.bi[BKI.BATTLE_NEXT_POSITION_X] = target.x;
        e.ai.bi[BKI.BATTLE_NEXT_POSITION_Z] = target.y;
        ChangeState(State.Moving, e);
    }
}
