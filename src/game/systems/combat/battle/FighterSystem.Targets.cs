/*
 * Decides which opponents a fighter can reach and which one it picks. Reach comes from the
 * equipped weapon, and distance is the Manhattan distance between cells. The searches for a single
 * target share GetNearest and differ only in range and filter, while the check against a given set
 * of cells goes its own way.
 */
using model.battle;

namespace ecs;

// Whom a fighter can reach.
public sealed partial class FighterSystem
{
    public static bool CanAttackLongRangeNormally(Entity e) => GetRange(e) > 1;

    private static int GetRange(Entity e) => e.hasEquip ? e.equip.weapon?.shootingRange ?? 1 : 1;

    public static bool CanUseSkill(Entity e) => SkillSystem.ChooseSkillCandidates(e).Count > 0;

    /// <summary>
    /// The four states form one pattern, so being alive and having HP above 0 are required in each
    /// of them.
    /// </summary>
    public static bool IsAttackableTarget(Entity? o) => o.IsAlive() && Param.GetValue(o, Param.HP) > 0
        && GetState(o) is State.Waiting or State.Charging or State.Attacking or State.Damaging;

    public static Entity? GetNearestOpponentInRange(Team team, Entity e) => GetNearest(team, e, GetRange(e), IsAttackableTarget);

    /// <summary>The nearest of those in the front row.</summary>
    public static Entity? GetFrontOpponent(Team team, Entity e) =>
        GetNearest(team, e, int.MaxValue - 1, opponent => IsAttackableTarget(opponent) && IsMostFront(opponent));

    private static Entity? GetNearest(Team team, Entity e, int range, Predicate<Entity> matches)
    {
        Entity? nearest = null;
        // One above the range makes the range inclusive: with range 1, distance 1 passes and 2
        // doesn't. The search without a limit passes int.MaxValue - 1 so that this sum can't
        // overflow.
        int least = range + 1;
        foreach (Entity member in team.Member.Entities)
        {
            if (member.IsNullOrDestroyed() || !matches(member)) continue;
            int distance = CellUtil.MeasureManhattanDistance(e.cell, member.cell);
            // On a tie the member listed first stays.
            if (distance >= least) continue;
            nearest = member;
            least = distance;
        }
        return nearest;
    }

    public bool ExistsOpponentIsInRange(Entity e, IEnumerable<Location> locations)
    {
        Location[] cells = [.. locations];
        foreach (Entity opponent in GetOpponentTeam(e).Member.Entities)
            if (opponent.IsAlive() && IsStanding(opponent) && cells.Contains(new Location(opponent.cell.xi, opponent.cell.yi)))
                return true;
        return false;
    }
}
