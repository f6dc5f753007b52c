using static ecs.HumanComponent;

namespace ecs;

// Taking something up and bringing it where it belongs.
public sealed partial class AISystem
{
    private static bool ScrLift(Entity e, int[] command)
    {
        try
        {
            // What hangs on its carrier follows an update later, so at the end of a long stride it's still in the cell behind.
            if (Carried(e) is not { isDestroyed: false, hasGatherable: true } item
                || item.position.parent != e && (item.cell.xi != e.cell.xi || item.cell.yi != e.cell.yi))
                return RestartWithoutItem(e);
            switch (command[LiftCommand.Step])
            {
                case LiftCommand.PickUp:
                    if (item.position.parent.IsNullOrDestroyed()) PickUp(e, Param.GetValue(e, Param.Movement), changesAnimation: true);
                    command[LiftCommand.Step] = LiftCommand.ChoosePlace;
                    return false;
                case LiftCommand.ChoosePlace:
                    if (GetSystem().ChooseDestination(e, item) is not { } place) return true;
                    e.ai.AddCommandMoveRoute(place.x, place.y, first: true);
                    command[LiftCommand.Step] = LiftCommand.Store;
                    return false;
                default:
                    return Store(e, item);
            }
        }
        catch (Exception exception)
        {
            Log.Error(exception);
            e.ai.RemoveCommand(SCR_LIFT);
            return true;
        }
    }

    /// <summary>Called when the item isn't there any more. All queued commands were about it, so they're removed and the work begins anew.</summary>
    private static bool RestartWithoutItem(Entity e)
    {
        StopAndForget(e);
        int phase = e.ai.state switch
        {
            STATE_GATHER or STATE_MINING or STATE_SUPPLY_MATERIAL => 0,
            STATE_COLLECTING => CollectingStep.AtHall,
            STATE_EXPLORE => ExploringStep.Plan,
            _ => -1,
        };
        if (phase >= 0) e.ai.phase = phase;
        else GetSystem().ToNextState(e, 0);
        return true;
    }

    /// <summary>The place to which an item is brought. Null when the command is over: nothing takes the item in, or another command will bring it.</summary>
    private Vector2D<int>? ChooseDestination(Entity e, Entity item)
    {
        if (IsCollectionPiece(item)) return SearchCollectorHall() is { } hall ? ToPosition(hall) : DropHere(e);
        if (e.ai.state == STATE_SUPPLY_MATERIAL)
        {
            if (SearchInLand(e.resident?.land, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_MATERIAL_PLACE) is { } place)
                return ToPosition(place);
            e.ai.RemoveFirstCommand();
            return null;
        }
        int paramId = GetStorageParamId(item);
        if (paramId == -1) return DropHere(e);
        if (e.resident?.town is { isDestroyed: false } town
            && world_.GetSystem<WarehouseSystem>().SearchEmptyWarehousePosition(town, paramId) is { } warehouse)
            return warehouse;
        return item.hasMaterial ? GoToTownhall(e) : LeaveAtTownhall(e);
    }

    private static Vector2D<int> ToPosition(Entity e) => new((int)e.position.x, (int)e.position.z);

    private Entity? SearchCollectorHall()
    {
        foreach (Entity facility in world_.GetSubSet(ComponentType.Facility).entities)
            if (IsChipOf(facility, MapChipData.CATEGORY_COLLECTOR_HALL)) return facility;
        return null;
    }

    private static Vector2D<int>? DropHere(Entity e)
    {
        DropOff(e);
        e.ai.RemoveFirstCommand();
        return null;
    }

    /// <summary>With no room for it in any warehouse, the item waits beside the town hall.</summary>
    private static Vector2D<int>? LeaveAtTownhall(Entity e)
    {
        AIComponent ai = e.ai;
        ai.RemoveFirstCommand();
        if (GetTownhall(e) is not { } hall || SearchTownhallPosition(e, center: false) is not { } place) return null;
        MapComponent map = e.world.map;
        bool isAlongX = hall.direction?.dir is Direction.UP or Direction.RIGHT;
        ai.AddCommandDropOff(0, first: true);
        ai.AddCommandMoveRoute(isAlongX ? place.x + map.stepX : place.x, isAlongX ? place.y : place.y + map.stepZ, first: true);
        return null;
    }

    /// <summary>The hall takes materials in. The last step leads straight through its door.</summary>
    private static Vector2D<int>? GoToTownhall(Entity e)
    {
        if (GetTownhall(e) is not { } hall || SearchTownhallPosition(e, center: true) is not { } center)
        {
            e.ai.RemoveFirstCommand();
            return null;
        }
        MapComponent map = e.world.map;
        bool isAlongX = hall.direction?.dir is Direction.UP or Direction.RIGHT;
        e.ai.AddCommandMove(isAlongX ? center.x - map.stepX : center.x, isAlongX ? center.y : center.y - map.stepZ, first: true);
        return center;
    }

    /// <summary>Stores an item where its carrier stands. If the place turns out to be full, the search for another begins.</summary>
    private static bool Store(Entity e, Entity item)
    {
        // A load that has still to follow would be put down outside the door.
        if (item.cell.xi != e.cell.xi || item.cell.yi != e.cell.yi) return false;
        AIComponent ai = e.ai;
        Entity? chip = GetChip(e);
        bool isAtHall = item.hasMaterial && chip?.mapChip.data.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE) == true;
        if (IsChipOf(chip, MapChipData.CATEGORY_WAREHOUSE) && !isAtHall)
        {
            int paramId = item.hasEgg ? -1 : MaterialSystem.GetParamId(item);
            if (paramId != -1 && (Param.Get(chip!, paramId) == null || Param.GetRate(chip, paramId) > 99))
            {
                ai.RemoveFirstCommand();
                ai.AddCommandLift(first: true);
                return true;
            }
        }
        DropOff(e);
        ai.RemoveFirstCommand();
        if (!item.IsAlive() || Carried(e) != item) return true;
        ai.AddCommandLift(first: true);
        // Where no way leads to the store, the load lies there again and again, until somebody else fetches it or it vanishes.
        if (!IsChipOf(chip, MapChipData.CATEGORY_WAREHOUSE)) ai.AddCommandWait(20, first: true);
        return true;
    }
}
