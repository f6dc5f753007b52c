/*
 * Decides what becomes of a building whose HP has run out. OnChipDown sends a finished town hall
 * to LoseTown, which leaves it standing and halves the town's values, and other buildings to
 * Rebuild, which destroys them and places the same chip again as a building site. A town hall
 * under construction is left alone.
 */
namespace ecs;

// Buildings that monsters have beaten down.
public sealed partial class AISystem
{
    private const int TownhallExplosions = 10;
    private const int ExplosionsPerCell = 3;

    public void OnChipDown(Entity chip, Entity attacker)
    {
        if (!IsChipOf(chip, MapChipData.CATEGORY_TOWN_HALL)) Rebuild(chip);
        else if (!chip.hasConstruction) LoseTown(chip);
    }

    /// <summary>The town keeps standing, but loses half of what it has.</summary>
    private void LoseTown(Entity townhall)
    {
        for (int i = 0; i < TownhallExplosions; i++)
            Explode(townhall, Random.Rand(-20, 20), Random.Rand(10, 150), Random.Rand(-20, 20));
        world_.GetSystem<EnemyBaseSystem>().AnnihilateAttackEnemies();
        if (world_.GetSystem<TownSystem>().SearchTown(townhall) is { } town)
        {
            town.town.lossCount++;
            Vector2D<int> point = Coordinate.CellLocationToIsometric(townhall.cell.xi, townhall.cell.yi, world_.map.stepX, world_.map.stepZ);
            // The screen of defeat opens from the camera's callback, once the view has moved to
            // the town hall.
            Open(SubForm.CreateCameraMove(point.x, point.y, () => Open(SubForm.CreateLose(town.town.name)), 20));
            // Coin and Rank are spared; another value of 80 drops to 40.
            foreach (int id in town.parameter.keys)
                if (id is not (Param.Coin or Param.Rank)) Param.SetValue(town, id, Param.GetValue(town, id) / 2, force: false);
        }
        // Stands outside the block above, so the town hall is restored even if no town was found.
        // At 0 HP OnAttack would pass it over from then on.
        Param.Full(townhall, Param.HP);
    }

    /// <summary>
    /// The explosions hang on the chip as their parent, which works because the town hall stays.
    /// Rebuild creates its own without one.
    /// </summary>
    private static void Explode(Entity chip, float x, float y, float z) => chip.world.CreateEffect(
        chip.position.x + x, chip.position.y + y, chip.position.z + z, 0, 0, AppData.RSRES_EFFECT, EffectIds.SebIds[EffectIds.EXPLOSION], depth: true,
        maxFrame: 30, frame: Random.Rand(20), parent: chip, imgId: EffectIds.EXPLOSION);

    /// <summary>The building falls and stands there anew as a building site.</summary>
    private void Rebuild(Entity chip)
    {
        // The data and the rectangle are read before the chip is destroyed, since placing it anew
        // needs them. A chip without a rectangle counts as one cell.
        MapChipData data = chip.mapChip.data;
        (int xi, int yi, int width, int height) = chip.mapChipRect is { } rect
            ? (rect.xi, rect.yi, rect.width, rect.height)
            : (chip.cell.xi, chip.cell.yi, 1, 1);
        // A town hall warehouse is rebuilt even when the check refuses.
        if (!DestructSystem.CheckDestruct(world_, xi, yi, data, byAttack: true) && !data.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE))
            return;
        List<Vector2D<int>> cells = CellUtil.GetRange(xi, yi, width, height, Direction.DOWN);
        // Keeps only cells whose building is an attack target; a cell without a building gives
        // null and is dropped too. This must run while the buildings still stand.
        cells.RemoveAll(cell => MapSystem.GetMapChip(world_, cell.x, cell.y, building: true)?.mapChip.data.Check(MapChipData.FLAG_ATTACK_TARGET) != true);
        DestructSystem.DestructChip(world_, xi, yi, cells, addStock: false, byAttack: true);
        ChipPlaceSystem.PlaceChip(world_, xi, yi, Direction.RIGHT, data, cells, rebuild: true);
        foreach (Vector2D<int> cell in cells)
        {
            float x = cell.x * world_.map.stepX, z = cell.y * world_.map.stepZ;
            for (int i = 0; i < ExplosionsPerCell; i++)
                world_.CreateEffect(
                    x + Random.Rand(-10, 10), Random.Rand(10, 20), z + Random.Rand(-10, 10), 0, 0, AppData.RSRES_EFFECT, EffectIds.SebIds[EffectIds.EXPLOSION],
                    depth: true, maxFrame: 30, frame: Random.Rand(20), imgId: EffectIds.EXPLOSION);
            world_.CreateEffect(x, 10, z, EffectIds.SMOKE);
        }
    }
}
