/*
 * Runs a person's demolition of a building as steps in ai.phase. UpdateDestroying queues the walk,
 * turns the person towards the target and then counts swings. Each counted stroke goes to Batter,
 * which wears down the target's HP and calls Demolish once none is left. The target is looked up
 * afresh from targetXi_ and targetYi_, and when no building stands there AbortDestroyingIfNeed
 * ends the work.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Tearing down a dungeon with one's own weapon.
public sealed partial class AISystem
{
    private static class DemolitionStep { public const int Go = 0, OnTheWay = 1, Arrived = 2, Battering = 3, Done = 4; }

    /// <summary>
    /// Gives null when the cell holds no chip, a destroyed one or one that isn't of TYPE_BUILDING,
    /// so callers need a single null test.
    /// </summary>
    private static Entity? GetTargetBuilding(Entity e) =>
        MapSystem.GetMapChip(e.world.map, e.human.targetXi_, e.human.targetYi_, building: true) is { isDestroyed: false } chip
            && chip.mapChip.data.type == MapChipData.TYPE_BUILDING ? chip : null;

    /// <summary>
    /// True means the work has just been ended here and the caller must stop; false covers both a
    /// standing target and a person in another state.
    /// </summary>
    public bool AbortDestroyingIfNeed(Entity e)
    {
        if (e.ai.state != STATE_DESTROYING || GetTargetBuilding(e) != null) return false;
        EndDestroying(e);
        return true;
    }

    private void EndDestroying(Entity e)
    {
        e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WAIT);
        ToNextState(e, 0);
        // UpdateDestroying has no case for Done, so nothing more is struck while the state lasts.
        e.ai.phase = DemolitionStep.Done;
    }

    private static readonly Occupation destroying_ = new(STATE_DESTROYING, "破壊中")
    {
        Ignores = Occupation.Callers.Farmers,
        GivesWayTo = Occupation.Calls.Leaving,
        Update = static (ai, e) => ai.UpdateDestroying(e),
    };

    public void UpdateDestroying(Entity e)
    {
        AIComponent ai = e.ai;
        HumanComponent human = e.human;
        switch (ai.phase)
        {
            case DemolitionStep.Go:
                ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
                // The person stands one cell beside the target: for a building at (7, 4) they walk
                // to (8, 4) and later turn to face (7, 4).
                MoveRoute(e, human.targetXi_ + 1, human.targetYi_);
                ai.AddCommandWait(5);
                ai.AddCommandPhase(DemolitionStep.Arrived);
                // OnTheWay has no case either; the queued phase command moves on to Arrived once
                // the walk and the wait are over.
                ai.phase = DemolitionStep.OnTheWay;
                break;
            case DemolitionStep.Arrived:
                if (AbortDestroyingIfNeed(e)) break;
                ai.AddCommandRotate(Direction.Look(e.cell.xi, e.cell.yi, human.targetXi_, human.targetYi_));
                ShowOwnWeapon(e);
                Animate(e, e.equip.weapon.motion);
                Swing(e) = 0;
                ai.phase = DemolitionStep.Battering;
                break;
            case DemolitionStep.Battering:
                // The abort check comes right before the blow, which is why the lookup after it
                // may be taken as not null.
                if (IsStroke(++Swing(e)) && !AbortDestroyingIfNeed(e)) Batter(e, GetTargetBuilding(e)!);
                break;
        }
    }

    private void Batter(Entity e, Entity target)
    {
        // A target without an HP parameter falls at the first stroke. With HP 25 and an Attack of
        // 10 it is left with 15, then 5, and falls at the third.
        bool hasHp = Param.Get(target, Param.HP) != null;
        if (!hasHp || Param.GetValue(target, Param.HP) > 0)
        {
            ShowEffect(target, EffectIds.ATTACK_HIT_03, 20);
            ModifyAnimatinSystem.Play(target, ModifyAnimationComponent.Type.Shake, 10);
            Param.AddValue(e, Param.Energy, -5);
            if (hasHp)
            {
                Param.SubValue(target, Param.HP, Param.GetValue(e, Param.Attack));
                if (Param.GetValue(target, Param.HP) > 0) return;
            }
            Demolish(target);
            e.ai.AddCommandChangeAnime(BEHAVIOR_BANZAI);
            e.ai.AddCommandWait(20);
        }
        EndDestroying(e);
    }

    private void Demolish(Entity target)
    {
        MapChipData data = target.mapChip.data;
        (int xi, int yi) = target.hasMapChipRect ? (target.mapChipRect.xi, target.mapChipRect.yi) : (target.cell.xi, target.cell.yi);
        // When the check refuses, the building stays, yet Batter still cheers and ends the work.
        if (!DestructSystem.CheckDestruct(world_, xi, yi, data)) return;
        List<Vector2D<int>> cells = CellUtil.GetRange(xi, yi, data.sizeWidth, data.sizeHeight, Direction.DOWN);
        DestructSystem.DestructChip(world_, xi, yi, cells);
        foreach (Vector2D<int> cell in cells)
            world_.CreateEffect(cell.x * world_.map.stepX, 10, cell.y * world_.map.stepZ, EffectIds.SMOKE);
    }
}
