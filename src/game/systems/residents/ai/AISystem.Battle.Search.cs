/*
 * Finds an opponent for an entity and puts both sides into battle; projectile launch and the rules
 * for raids on towns are here too. SearchAndBattle filters with CanBattle and MustBuildFirst,
 * picks a monster and hands it to StartBattle, which takes a free cell from ChooseBattleCell. That
 * cell goes to the blackboard, where RunToBattle reads it, and the opponent becomes the ally's
 * subject. Interrupted work has to be suspended before the state changes, because SuspendWork
 * decides by the old state.
 */
using static ecs.HumanComponent;

namespace ecs;

// Who fights whom, and where.
public sealed partial class AISystem
{
    /// <summary>
    /// Bounds for the arc, which is the squared distance over 100: a distance of 30 gives 9 and is
    /// raised to 20, 50 gives 25, and 200 gives 400 and is cut to 100.
    /// </summary>
    private const int MinArc = 20;
    private const int MaxArc = 100;

    /// <summary>Lets an entity fly in an arc from one point to another. Answers the flight time.</summary>
    /// <param name="parent">Who fires it.</param>
    /// <param name="skill">What it does on impact.</param>
    public static int FireProjectile(
        Entity projectile, float startX, float startY, float startZ, float endX, float endY, float endZ, int speed, Entity? parent = null,
        bool animate = false, SkillData? skill = null)
    {
        // The speed divides the distance below, so zero or less is raised to 1.
        speed = Math.Max(speed, 1);
        var start = new Vector3(startX, startY, startZ);
        var end = new Vector3(endX, endY, endZ);
        float dx = endX - startX, dy = endY - startY, dz = endZ - startZ;
        float square = dx * dx + dy * dy + dz * dz;
        float distance = MathF.Sqrt(square);
        // The fraction is dropped: a distance of 50 at speed 8 takes 6 frames, and a distance
        // shorter than the speed takes 0.
        int maxFrame = (int)(distance / speed);
        projectile.AddProjectile(start, end, speed, Math.Clamp((int)(square / 100), MinArc, MaxArc), maxFrame, parent: parent);
        if (projectile.hasModifyAnimation) projectile.RemoveModifyAnimation();
        projectile.AddModifyAnimation(ModifyAnimationComponent.Type.Rotate, loop: true);
        if (animate) projectile.AddAnimation(1, backupBehavior: -1);
        if (skill != null) projectile.AddAttack(skill.id);
        return maxFrame;
    }

    /// <summary>
    /// Non-humans need nothing but HP above zero. Humans must also be neither on lookout nor away,
    /// have an occupation that hears fighters, and, while gathering, have no skill that forbids
    /// battle then.
    /// </summary>
    public bool CanBattle(Entity e)
    {
        if (Param.GetValue(e, Param.HP) <= 0) return false;
        if (e.human is not { } human) return true;
        if (human.Check(FLAG_LOOKOUT | FlagsAway)) return false;
        return Occupation.Hears(e, Occupation.Callers.Fighters)
            && (e.ai.state != STATE_GATHER || e.skill?.HasSkillTypeOf(SkillData.TYPE_NON_BATTLE_WHEN_GATHER) != true);
    }

    /// <summary>How far somebody looks for opponents, in cells.</summary>
    public static int CalcSearchingRange(Entity e, SkillData? skill) =>
        (e.hasHuman ? e.human.job.searchingRange + 1 : 1) + (skill?.searchingRange ?? 0);

    public bool SearchAndBattle(Entity e)
    {
        if (!CanBattle(e) || MustBuildFirst(e)) return false;
        // Without a skill this is the job's range plus 1, so a job range of 4 gives 5; non-humans
        // get 1.
        int radius = CalcSearchingRange(e, null);
        EnemyBaseSystem enemies = world_.GetSystem<EnemyBaseSystem>();
        TownSystem towns = world_.GetSystem<TownSystem>();
        // An attack on the fighter's own town replaces the personal radius with the town's, though
        // the search still centres on the fighter's cell.
        if (e.resident?.town is { isDestroyed: false } town && enemies.IsTownBeingAttacked(town))
        {
            if (e.skill?.HasSkillTypeOf(SkillData.TYPE_NON_BATTLE_WHEN_DEFEND) == true) return false;
            radius = TownSystem.GetTownAreaExpansionRadius(town.town.townhall);
        }
        // Whoever is in a town only goes for monsters in a town, and whoever is outside only for those outside.
        return enemies.ChooseMonster(e.cell.xi, e.cell.yi, radius) is { } monster
            && towns.IsTownTerritory(e.cell.xi, e.cell.yi) == towns.IsTownTerritory(monster.cell.xi, monster.cell.yi)
            && StartBattle(e, monster);
    }

    /// <summary>
    /// Badly hurt residents don't fight in town as long as their own town has nothing that heals: two settlers would fall and carry each other home for ever,
    /// and nobody would build their spring.
    /// </summary>
    private bool MustBuildFirst(Entity e) => Param.GetRate(e, Param.HP) <= WeakHpRate
        && world_.GetSystem<TownSystem>().IsTownTerritory(e.cell.xi, e.cell.yi)
        && e.resident?.town is { } town && !Array.Exists(GetHealers(), healer => healer.facility.belongTown == town);

    /// <summary>Leads a fighter to its opponent. False when there's no place to stand.</summary>
    public bool StartBattle(Entity ally, Entity enemy)
    {
        // Leaves before anything is changed, so a failed attempt disturbs neither side.
        if (ChooseBattleCell(ally, enemy) is not { } cell) return false;
        AIComponent ai = ally.ai;
        ai.bi[BKI.BATTLE_XI] = cell.x;
        ai.bi[BKI.BATTLE_YI] = cell.y;
        if (enemy.ai.state == MonsterComponent.STATE_SLEEP) enemy.ai.subject?.Destroy();
        StopAndForget(ally);
        // Remembered before the changes below: an enemy already in battle keeps its state,
        // commands and opponent, and just gains one more entry in its list.
        bool isEnemyFighting = enemy.ai.state == MonsterComponent.STATE_BATTLE;
        if (!isEnemyFighting) StopAndForget(enemy);
        if (!enemy.hasbattle) enemy.AddBattle(null, null);
        enemy.battle.opponents.Add(ally);
        if (ally.hasHuman)
        {
            // Must come before the state change, as it switches on the state that is being left.
            SuspendWork(ally);
            if (Random.Hits(30)) FukidashiSystem.Say(ally, BalloonFlags.EnemyInSight);
            if (ai.state != STATE_BATTLE)
            {
                // EndBattle tests nextState, so a value left from the interrupted work would steer
                // the fighter after the battle.
                ai.nextState = AIComponent.NoState;
                ChangeState(ally, STATE_BATTLE, 0);
            }
        }
        else if (ai.state != MonsterComponent.STATE_BATTLE) ChangeState(ally, MonsterComponent.STATE_BATTLE, 0);
        if (!isEnemyFighting) ChangeState(enemy, MonsterComponent.STATE_BATTLE, 0);
        // Assigned after the state changes because earlier work uses the same field: ExitConstruct
        // reads its site from it and ExitBilling clears it.
        ai.subject = enemy;
        ShowEffect(ally, EffectIds.EXCLAMATION, 25);
        ShowEffect(enemy, EffectIds.EXCLAMATION, 25);
        return true;
    }

    /// <summary>The nearest free side of the enemy; a lookout stays on its tower.</summary>
    private Vector2D<int>? ChooseBattleCell(Entity ally, Entity enemy)
    {
        if (ally.hasHuman && ally.ai is { state: STATE_LOOKOUT, phase: > LookoutStep.Climbing })
            return new Vector2D<int>(ally.cell.xi, ally.cell.yi);
        // Next to a raiding monster any undestroyed chip will do; otherwise the chip must be a
        // wander target.
        bool isRaider = enemy.hasMonster && enemy.ai.priorityState == MonsterComponent.STATE_ATTACK;
        Vector2D<int>? best = null;
        int bestDistance = int.MaxValue;
        foreach (Vector2D<int> side in Direction.OFFSETS)
        {
            int xi = enemy.cell.xi + side.x, yi = enemy.cell.yi + side.y;
            if (!MapSystem.CheckLocationInRange(world_.map, xi, yi, 1, 1) || MapSystem.GetMapChipBuild(world_.map, xi, yi) is not { isDestroyed: false } chip
                || !(isRaider || chip.mapChip.data.Check(MapChipData.FLAG_WANDER_TARGET)))
                continue;
            // With the ally at (2,5) and the enemy at (5,5), the side at (4,5) is 2 away and the
            // one at (6,5) is 4, so the former is kept. Equal distances keep the side found first.
            // If no side qualifies the result stays null and StartBattle gives up.
            int distance = CellUtil.MeasureManhattanDistance(ally.cell.xi, ally.cell.yi, xi, yi);
            if (distance >= bestDistance) continue;
            bestDistance = distance;
            best = new Vector2D<int>(xi, yi);
        }
        return best;
    }

    private static void SuspendWork(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.state)
        {
            case STATE_CONSTRUCT:
                // The subject is still the building site here; StartBattle overwrites it later.
                ConstructionSystem.DetachWorker(ai.subject, e);
                break;
            case STATE_GATHER:
                CancelMaterialGatherReserve(e.world, e);
                break;
            case STATE_SLEEP:
                WakeUp(e);
                break;
            case STATE_EXPLORE or STATE_RAIDING:
                // EndBattle resumes the outing from the step kept here.
                ai.phaseBackup = ai.phase;
                break;
            case STATE_LOOKOUT:
                // Steps past climbing are reduced to OnWatch, so after the fight the lookout
                // resumes watching rather than some step in between.
                ai.phaseBackup = ai.phase > LookoutStep.Climbing ? LookoutStep.OnWatch : LookoutStep.Climbing;
                break;
        }
    }

    /// <summary>
    /// One-sided: the opponent is entered in e's queue and list, while the opponent's own battle
    /// data stays as it is.
    /// </summary>
    private static void Engage(Entity e, Entity opponent)
    {
        if (!e.hasbattle) e.AddBattle(null, null);
        e.battle.opponentQueue.Enqueue(opponent);
        e.battle.opponents.Add(opponent);
    }

    /// <summary>Ends a monster's raid on a town.</summary>
    public void AbortAttack(Entity e)
    {
        AIComponent ai = e.ai;
        ai.bl.Remove(BKL.ATTACK_TARGET_TOWN_ENTITY_ID);
        ai.bl.Remove(BKL.ATTACK_TARGET_FACILITY_ENTITY_ID);
        // ChooseBattleCell recognises raiders by this priority, so it has to go together with the
        // targets.
        ai.priorityState = AIComponent.NoState;
        ChangeState(e, MonsterComponent.STATE_PATROL, 0);
    }

    /// <summary>Raiders only attack a tower while somebody keeps watch on it.</summary>
    public static bool IsAttackTarget(Entity? facility, Entity? targetTown)
    {
        // The facility must belong to exactly the target town; a facility without a town matches a
        // null target. One without HP is no longer a target.
        if (facility.IsNullOrDestroyed() || !facility.hasFacility || facility.facility.belongTown != targetTown
            || facility.mapChip?.data is not { } data || !data.Check(MapChipData.FLAG_ATTACK_TARGET) || Param.GetValue(facility, Param.HP) <= 0)
            return false;
        return data.category != MapChipData.CATEGORY_TOWER || IsManned(facility);
    }

    /// <summary>
    /// Looks at the first staff member alone, who must be past climbing; an empty tower counts as
    /// unmanned.
    /// </summary>
    private static bool IsManned(Entity tower) =>
        tower.facility.GetFirstStaff() is { isDestroyed: false, ai: { state: STATE_LOOKOUT, phase: not LookoutStep.Climbing } };
}
