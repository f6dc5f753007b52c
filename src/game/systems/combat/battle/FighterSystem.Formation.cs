/*
 * Gives each fighter a starting place and a first state. InitFighters sorts a team by priority and
 * defense, and the position in that order becomes the number of the place, front row first. Place
 * then resets whatever an earlier battle or the world outside left on the fighter.
 */
using model.battle;

namespace ecs;

// Who stands where when a battle begins.
public sealed partial class FighterSystem
{
    public const int ORDER_PRIORITY_TYPE_MOST_FRONT = 0;
    public const int ORDER_PRIORITY_TYPE_FRONT = 1;
    public const int ORDER_PRIORITY_TYPE_NORMAL = 2;
    public const int ORDER_PRIORITY_TYPE_ADVENTURER = 3;
    public const int ORDER_PRIORITY_TYPE_BACK = 4;
    public const int ORDER_PRIORITY_TYPE_LEADER = 5;

    /// <summary>By ORDER_PRIORITY_TYPE_…: who has a lower number stands further in front.</summary>
    public static readonly int[] ORDER_PRIORITIES = [0, 3, 6, 9, 10, 13];

    private readonly record struct MemberOrder(int Priority, Entity Member);

    public void InitFighters(Team[] teams)
    {
        // Set before anyone is placed, because the row offset used in Place depends on the rival
        // team.
        teams_ = teams;
        foreach (Team team in teams) InitFighters(team);
    }

    public void InitFighters(Team team)
    {
        // The sort by defense comes first and the one by priority second: OrderBy is stable, so
        // among equal priorities the higher defense stays in front.
        Entity[] members =
        [
            .. team.Member.Entities.Select(e => new MemberOrder(CalcPriority(e, team.Member.Leader), e))
                .OrderByDescending(order => Param.GetValue(order.Member, Param.Defense)).OrderBy(order => order.Priority)
                .Select(order => order.Member),
        ];
        for (int i = 0; i < members.Length; i++) Place(members[i], team.Id, CalcGrid(i, members[i]));
        // A loop of its own, since DecideNextState looks at neighbouring cells and needs the whole
        // team in place.
        foreach (Entity e in members) ChangeState(DecideNextState(e), e);
    }

    private static int CalcPriority(Entity e, Entity leader)
    {
        // The first match wins, so a leader stays at the back whatever skill it has. A skill's
        // value is used as an index into ORDER_PRIORITIES and must lie within 0 to 5.
        int type = e == leader ? ORDER_PRIORITY_TYPE_LEADER
            : e.hasVisitor ? ORDER_PRIORITY_TYPE_ADVENTURER
            : e.hasSkill && e.skill.SearchSkillTypeOf(SkillData.TYPE_BOSS_BATTLE_ORDER) is { } order ? order.value
            : ORDER_PRIORITY_TYPE_NORMAL;
        // The additions sort within a type: a normal human gets 6, a normal monster 7, a human
        // with an owner player 8, still ahead of an adventurer's 9.
        return ORDER_PRIORITIES[type] + (e.hasMonster ? 1 : 0) + (e.hasOwnerPlayer ? 2 : 0);
    }

    private void Place(Entity e, int teamId, int grid)
    {
        int dir = GetAligningDirection(teamId);
        Location cell = CalcGridCell(dir, GetRowOffset(), grid);
        // Taken before the cell is overwritten, as CellChange has to tell which cell the fighter
        // left.
        int oldKey = CellCullingSystem.GetCellKey(world_.map, e.cell.xi, e.cell.yi);
        (e.cell.xi, e.cell.yi) = (cell.x, cell.y);
        (e.position.x, e.position.y, e.position.z) = (CellXiToPositionX(cell.x), 0, CellYiToPositionZ(cell.y));
        e.position.parent = null;
        e.speed.vx = e.speed.vy = e.speed.vz = 0;
        e.direction.dir = Direction.Invert(dir);

        e.ai.bi[BKI.BATTLE_FRAME] = 0;
        e.ai.bi[BKI.BATTLE_TEAM_ID] = teamId;
        e.ai.bi[BKI.BATTLE_GRID] = grid;
        e.ai.bi[BKI.BATTLE_ATTACK_GAUGE] = 0;
        // Written directly instead of through ChangeState, so that no exit action of a leftover
        // state runs.
        e.ai.bi[BKI.BATTLE_STATE] = State.Waiting;
        e.Show();
        if (e.hasHuman) Arm(e);
        e.ai.RemoveAllCommands();
        world_.Send(EventType.CellChange, e, oldKey);
    }

    private static void Arm(Entity human)
    {
        if (human.hasEquip)
        {
            if (human.equip.weapon is { } weapon) AISystem.ChangeWeaponImage(human, weapon);
            if (human.equip.shield is { } shield) AISystem.ChangeShieldImage(human, shield);
        }
        human.human.imgIds[HumanComponent.IMG_SHOES] = -2;
        AnimationSet.SetHumanImgs(human);
    }
}
