/*
 * Takes chips off the map, either those of a list of cells or a single one, and puts plain ground
 * where ground was demolished. Both ways keep one order: stock is credited and DestructMapChips
 * sent while the chips still exist, then Remove takes them away, then End sends DestructedMapChips
 * and updates the static picture. RemoveOrDestroyChildren clears what stands on a chip and uses
 * the single-chip way for children that have a map chip. Nothing here asks whether a chip may go;
 * the tool does that beforehand with CheckDestruct.
 */
namespace ecs;

// How things are demolished.
public sealed partial class DestructSystem
{
    public bool DestructChip(int xi, int yi, IEnumerable<Vector2D<int>> range, bool smoke, bool playSe, bool rangeMode, bool addStock, bool building,
        bool byAttack) =>
        DestructChip(world_, xi, yi, range, smoke, playSe, rangeMode, addStock, building, byAttack);

    /// <summary>Demolishes the chips of some cells.</summary>
    /// <param name="rangeMode">Whether each of them goes back into stock, and not just the first.</param>
    /// <param name="building">Whether to take what stands on the ground rather than the ground.</param>
    public static bool DestructChip(
        World world, int xi, int yi, IEnumerable<Vector2D<int>> range, bool smoke = true, bool playSe = true, bool rangeMode = false,
        bool addStock = true, bool building = true, bool byAttack = false)
    {
        MapComponent map = world.map;
        List<Vector2D<int>> cells = [.. range];
        // The victims are settled before anything changes, and Distinct counts a chip once even if
        // several cells give it. In an attack only chips with FLAG_ATTACK_TARGET are taken.
        List<Entity> victims =
        [
            .. cells.Select(cell => MapSystem.GetMapChip(map, cell.x, cell.y, building)).OfType<Entity>()
                .Where(chip => chip is { isDestroyed: false, hasMapChip: true } && IsTarget(chip)).Distinct(),
        ];
        // This must precede the removal, since the chip at (xi, yi) decides what is credited and
        // whether anything is. If no chip is there, stock stays as it was.
        if (addStock && MapSystem.GetMapChip(map, xi, yi, building) is { hasMapChip: true } first && first.mapChip.data is var firstData
            && GoesIntoStock(first))
            // A chip that is made of several units is one piece in stock.
            firstData.AddStock(rangeMode ? ChipPlaceSystem.GetRequiredStock(victims.Count, firstData) : 1);
        if (victims.Count > 0)
        {
            // Handlers get the chips while they are still whole: OnDestructMapChips reads their
            // facility data.
            world.Send(EventType.DestructMapChips, victims, byAttack);
            if (smoke)
                foreach (Vector2D<int> cell in cells) CreateSmoke(world, cell.x * map.stepX, cell.y * map.stepZ);
            if (playSe) apdat_.PlaySe(Sounds.SeTekkyo, victims[0]);
        }
        foreach (Entity victim in victims) RemoveOrDestroyChildren(victim);
        // The ground stays, but sheds its rectangle, its construction and its link to each victim.
        // In an attack, ground that isn't a target itself is passed over.
        foreach (Vector2D<int> cell in cells)
        {
            if (MapSystem.GetMapChip(map, cell.x, cell.y, building: false) is not { isDestroyed: false } ground || !IsTarget(ground)) continue;
            if (ground.hasMapChipRect) ground.RemoveMapChipRect();
            if (ground.hasConstruction) ground.RemoveConstruction();
            foreach (Entity victim in victims) CellSystem.RemoveChild(ground, victim);
        }
        foreach (Entity victim in victims) Remove(world, victim);
        // This runs even when there were no victims, and the result is true then, too.
        End(world, cells.Select(cell => new Location(cell.x, cell.y)));
        return true;

        bool IsTarget(Entity chip) => !byAttack || chip.mapChip.data.Check(MapChipData.FLAG_ATTACK_TARGET);
    }

    /// <summary>
    /// Neither takes down what stands on the chip nor detaches it from its parent;
    /// RemoveOrDestroyChildren does both before it calls this.
    /// </summary>
    public static bool DestructChip(Entity chip, bool addStock, bool smoke, bool playSe)
    {
        World world = chip.world;
        if (addStock && GoesIntoStock(chip)) chip.mapChip.data.AddStock(1);
        world.Send(EventType.DestructMapChips, new List<Entity> { chip }, e2: false);
        if (smoke) CreateSmoke(world, chip.position.x, chip.position.z);
        if (playSe) apdat_.PlaySe(Sounds.SeTekkyo);
        // The cell is read before Remove, which can destroy the chip.
        var cell = new Location(chip.cell.xi, chip.cell.yi);
        Remove(world, chip);
        End(world, [cell]);
        return true;
    }

    private static bool GoesIntoStock(Entity chip) => chip.mapChip.data.Check(MapChipData.FLAG_PLACABLE) && !IsFixture(chip);

    private static void CreateSmoke(World world, float x, float z) => ModifyAnimatinSystem.Play(
        world.CreateEffect(x, 12, z, EffectIds.DESTROY), ModifyAnimationComponent.Type.None, 10);

    private static void End(World world, IEnumerable<Location> cells)
    {
        world.Send(EventType.DestructedMapChips, cells);
        apdat_.frmGame.UpdateStaticRender();
    }

    /// <summary>Ground can't vanish: plain ground takes its place.</summary>
    private static void Remove(World world, Entity victim)
    {
        MapChipData data = victim.mapChip.data;
        // The pile in a store has the layer of the ground, but only lies on it.
        if (data.layer == MapChipData.LAYER_BOTTOM && data.type != MapChipData.TYPE_MATERIAL)
        {
            (int x, int y) = (victim.cell.xi, victim.cell.yi);
            // Ground is replaced through PlaceChip and not destroyed here. Without any ground data
            // nothing is placed and the old chip stays.
            if (DataCache.groundData.Length > 0)
                ChipPlaceSystem.PlaceChip(world, x, y, Direction.DOWN, MapSystem.RandomGround(), [new Vector2D<int>(x, y)]);
            return;
        }
        // Both steps find their cell through the victim, so they come before Destroy.
        if (data.type == MapChipData.TYPE_BRIDGE) RestoreGroundUnder(world, victim);
        if (data.facilityData.combinatoin == FacilityData.COMBINATION_STACK) RemoveStoreys(world, victim);
        victim.Destroy();
    }

    /// <summary>When a building goes, what was stacked on it goes, too.</summary>
    private static void RemoveStoreys(World world, Entity foot)
    {
        // GetStoreys returns an array of its own, so taking children off the ground doesn't
        // disturb this loop.
        foreach (Entity storey in GetStoreys(foot))
            CellSystem.DestroyChild(MapSystem.GetMapChip(world.map, foot.cell.xi, foot.cell.yi, building: false), storey);
    }

    /// <summary>What is stacked on a building, the lowest piece first.</summary>
    internal static Entity[] GetStoreys(Entity foot)
    {
        if (foot.mapChip.data.facilityData is not { combinatoin: FacilityData.COMBINATION_STACK, chips: { } storeys }
            || MapSystem.GetMapChip(foot.world.map, foot.cell.xi, foot.cell.yi, building: false) is not { isDestroyed: false } ground) return [];
        // The order is that of the ground's children; the facility's chips only tell which of them
        // count as storeys.
        return [.. ground.cell.children.Where(child => child is { isDestroyed: false, hasMapChip: true } && Array.IndexOf(storeys, child.mapChip.dataId) >= 0)];
    }

    /// <summary>Where a bridge has stood, the water comes back.</summary>
    private static void RestoreGroundUnder(World world, Entity bridge)
    {
        (int x, int y) = (bridge.cell.xi, bridge.cell.yi);
        if (MapSystem.GetMapChip(world.map, x, y, building: false) is not { isDestroyed: false } ground
            || ground.mapChip.data.category != MapChipData.CATEGORY_GROUND) return;
        (int dataId, _) = world.GetSystem<MapSystem>().GetDefaultMapChipData(x, y);
        if (dataId == -1) return;
        int oldId = ground.mapChip.dataId;
        // With destroyChildren false only the ground changes, and what else stands on the cell
        // outlives it.
        MapSystem.ChangeMapChip(world.map, x, y, dataId, destroyChildren: false);
        world.Send<object[]>(EventType.ChangeMapChip, [ground, oldId, dataId]);
    }

    /// <summary>Takes down everything that stands on a chip.</summary>
    public static void RemoveOrDestroyChildren(Entity parent)
    {
        // Each pass must shorten the list, or the loop wouldn't end. Index 0 is taken each time,
        // so no position goes stale while children vanish.
        while (parent is { isDestroyed: false, hasCell: true } && parent.cell.children.Count > 0)
        {
            Entity child = parent.cell.children[0];
            if (child.IsNullOrDestroyed())
            {
                parent.cell.children.RemoveAt(0);
                continue;
            }
            // What stands on the child goes before the child itself, as neither branch below looks
            // after it.
            if (child.hasCell && child.cell.HasChildren()) RemoveOrDestroyChildren(child);
            if (child.hasMapChip)
            {
                // The child is detached first because DestructChip doesn't do it. It goes into
                // stock even when the demolition that led here has addStock false.
                CellSystem.RemoveChild(parent, child);
                DestructChip(child, addStock: true, smoke: true, playSe: false);
            }
            else CellSystem.DestroyChild(parent, child);
        }
    }
}
