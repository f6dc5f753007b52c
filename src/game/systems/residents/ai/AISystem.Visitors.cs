/*
 * Brings visitors from the port into town, has staying adventurers stroll and go to bed at their
 * inn, and walks visitors back to the port, where they fade out. A handler acts only in a few
 * values of ai.phase: it queues a walk and, behind it, a command that sets the next phase, and
 * returns early until that command has run. The port and inn are looked up through ids in ai.bl,
 * so these entries must last as long as a state needs them.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Visitors' ways: from the port into town, and home again.
public sealed partial class AISystem
{
    private static class GateStep { public const int Go = 0, OnTheWay = 1, Arrived = 2; }
    /// <summary>
    /// ToTill, OnTheWay and Gone have no case in the update: the first two wait for a queued phase
    /// command, and Gone keeps the fade-out from being added twice.
    /// </summary>
    private static class ReturnStep { public const int ToTill = 0, AtTill = 1, Leave = 2, OnTheWay = 3, AtPort = 4, Gone = 5; }

    /// <summary>
    /// AISystem.UpdateVisitor turns others who are down to STATE_RETURN_EXIT before their handler
    /// runs, but not adventurers with an inn entry.
    /// </summary>
    public void UpdateVisitorDown(Entity visitor) => VisitorSystem.ReturnAdventurerToCountry(visitor, immediately: true);

    /// <summary>
    /// Constructing the field enters it in the table of occupations, where a second one with the
    /// same state would throw.
    /// </summary>
    private static readonly Occupation goingToGate_ = new(STATE_GO_GATE, "ゲートへ移動中")
    {
        GivesWayTo = Occupation.Calls.Leaving,
        UpdateVisitor = static (ai, e) => ai.UpdateVisitorGoGate(e),
    };

    public void UpdateVisitorGoGate(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        if (ai.phase == GateStep.OnTheWay) return;
        Entity? port = Find(visitor, BKL.PORT_ENTITY_ID);
        // Town comes next after the walk, or at once when there is no port to walk from or it is
        // an air depot.
        if (ai.phase != GateStep.Go || port == null || IsChipOf(port, MapChipData.CATEGORY_AIR_DEPOT))
        {
            ChangeState(visitor, STATE_VISIT_TOWN, 0);
            return;
        }
        Vector2D<int> gate = world_.GetSystem<VisitorSystem>().GetGatePosition(port);
        // Stops short of the gate's x: with a stepX of 20, by 7 * 20 + 5 = 145.
        ai.AddCommandMoveRoute(gate.x - 7 * world_.map.stepX - 5, gate.y);
        ai.AddCommandPhase(GateStep.Arrived);
        ai.phase = GateStep.OnTheWay;
    }

    private static Entity? GetInn(Entity visitor) =>
        Find(visitor, BKL.ADVENTURER_STAYING_INN_ENTITY_ID) is { isDestroyed: false, hasLand: true } inn ? inn : null;

    private static readonly Occupation returning_ = new(STATE_RETURN_EXIT, "帰国中")
    {
        GivesWayTo = Occupation.Calls.Leaving,
        EnterVisitor = static (ai, e) => ai.EnterVisitorReturnExit(e),
        UpdateVisitor = static (ai, e) => ai.UpdateVisitorReturnExit(e),
        ExitVisitor = static (ai, e) => ai.ExitVisitorReturnExit(e),
    };

    public void EnterVisitorReturnExit(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        // Only an adventurer whose inn still stands and has a till goes there first; others start
        // at Leave.
        if (!visitor.visitor.isAdventurer || GetTill(GetInn(visitor)) is not { } till)
        {
            ai.phase = ReturnStep.Leave;
            return;
        }
        Animate(visitor, BEHAVIOR_EQUIP_WALK);
        GoToFront(visitor, till);
        ai.AddCommandPhase(ReturnStep.AtTill);
    }

    public void UpdateVisitorReturnExit(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        switch (ai.phase)
        {
            case ReturnStep.AtTill:
                DropCoins(visitor, DataCache.copperCoin, 1);
                ai.phase = ReturnStep.Leave;
                break;
            case ReturnStep.Leave:
                Vector2D<int> gate = GetExit(visitor);
                ai.AddCommandMoveRoute(gate.x, gate.y);
                ai.AddCommandPhase(ReturnStep.AtPort);
                Animate(visitor, Goods(visitor) is { isDestroyed: false, hasProduct: true } ? BEHAVIOR_LIFT : BEHAVIOR_EQUIP_WALK);
                ai.phase = ReturnStep.OnTheWay;
                break;
            case ReturnStep.AtPort:
                // An animation already running has to go before the fade-out can take its place.
                if (visitor.hasModifyAnimation) visitor.RemoveModifyAnimation();
                visitor.AddModifyAnimation(ModifyAnimationComponent.Type.FadeOut, maxFrame: 10, destroy: true);
                Goods(visitor)?.Destroy();
                ai.phase = ReturnStep.Gone;
                break;
        }
    }

    private Vector2D<int> GetExit(Entity visitor)
    {
        VisitorSystem visitors = world_.GetSystem<VisitorSystem>();
        // Without a port, the gate's cell indices are scaled by the map's steps into a position.
        return Find(visitor, BKL.PORT_ENTITY_ID) is { } port
            ? visitors.GetGatePosition(port)
            : new Vector2D<int>(visitors.gateXi_ * world_.map.stepX, visitors.gateYi_ * world_.map.stepZ);
    }

    public void ExitVisitorReturnExit(Entity visitor)
    {
        // Removed on exit and not on entry, because EnterVisitorReturnExit still needs the inn to
        // find the till.
        visitor.ai.bl.Remove(BKL.ADVENTURER_STAYING_INN_ENTITY_ID);
        visitor.ai.bl.Remove(BKL.ADVENTURER_STAYING_TOWN_ENTITY_ID);
    }

    /// <summary>A staying adventurer strolls about until it's time for bed.</summary>
    public void UpdateVisitorWandering(Entity visitor)
    {
        AIComponent ai = visitor.ai;
        // Whoever is on the way to bed isn't sent on another stroll: the end of that stroll would call them out of bed.
        if (ai.phase != WanderStep.Go || ai.HasCommandState(STATE_GO_HOME)) return;
        if (ChooseWanderCell(visitor) is { } cell) Stroll(visitor, cell, 20 + Random.Rand(10));
        else
        {
            ai.AddCommandWait(20);
            Log.Info("[うろくき中] 範囲内にいけるマスがひとつもない");
        }
        ai.nextState = STATE_WANDER;
        ToNextState(visitor, 0);
        // With the phase off Go, the check at the top stops later updates from queuing a second
        // stroll.
        ai.phase = WanderStep.OnTheWay;
    }

    public void EnterVisitorGoHome(Entity visitor)
    {
        if (GetInn(visitor) == null) VisitorSystem.ReturnAdventurerToCountry(visitor, immediately: true);
    }

    public void UpdateVisitorGoHome(Entity visitor)
    {
        if (visitor.ai.phase is not (GoHomeStep.Go or GoHomeStep.AtHome)) return;
        // The inn is looked up again at each step, since it can be destroyed while its guest is
        // walking there.
        if (GetInn(visitor) is not { } inn) VisitorSystem.ReturnAdventurerToCountry(visitor, immediately: true);
        else if (visitor.ai.phase == GoHomeStep.Go) HurryToEntrance(visitor, inn);
        else GoToBed(visitor, inn, GoHomeStep.OnTheWay);
    }

    public void ExitVisitorGoHome(Entity visitor) => visitor.human.FlagOff(FLAG_DASH);
}
