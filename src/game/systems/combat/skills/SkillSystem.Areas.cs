using model.battle;

namespace ecs;

// The cells that a skill sweeps.
public sealed partial class SkillSystem
{
    /// <summary>The cells that a skill sweeps: on the map all around the user; on a battlefield whole rows ahead of the user.</summary>
    public static IEnumerable<Location> GetRangeAttackLocations(Entity user, SkillData skill)
    {
        (int xi, int yi) = (user.cell.xi, user.cell.yi);
        if (user.world == Worlds.Instance.Main)
            return CellUtil.GetRange(xi, yi, skill.range + 1, includeCenter: false).Select(cell => new Location(cell[0].x, cell[0].y));
        int dir = user.direction.dir;
        return CellUtil.EnumerateRange(0, dir == Direction.UP ? yi - skill.range : yi + 1, FighterSystem.COLUMN_NUM, skill.range, dir)
            .Select(cell => new Location(cell.x, cell.y));
    }

    /// <summary>Of the cells that a skill sweeps, those where the skill can hurt somebody. On the map the user's own cell can be one of them.</summary>
    public static IEnumerable<Location> GetAllAttackLocations(Entity user, SkillData skill)
    {
        IEnumerable<Location> cells = GetRangeAttackLocations(user, skill);
        if (user.world == Worlds.Instance.Main) cells = cells.Prepend(new Location(user.cell.xi, user.cell.yi));
        return cells.Where(cell => BattleHelper.ReachesAnybody(cell.x, cell.y, user, skill));
    }

    public static IEnumerable<Location> GetLineAttackLocations(Entity user, SkillData skill)
    {
        Vector2D<int> ahead = Direction.OFFSETS[user.direction.dir];
        for (int i = 1; i <= skill.shootingRange; i++)
            yield return new Location(user.cell.xi + i * ahead.x, user.cell.yi + i * ahead.y);
    }
}
