/*
 * Carries out the gather command on the chip under the worker. ScrGather checks the chip at each
 * call, takes out the tool in the first step, and then lets Gather strike until the chip's
 * Vitality is used up; Exhaust settles finds, experience and the cell. The command array holds the
 * step, and Swing(e) the progress between strokes. False means that the work goes on, and true
 * that the queue has changed: either EndGathering has removed the command, or EndLeveling has
 * emptied the queue and started the search for something else.
 */
using static main.AnimationSet;

namespace ecs;

// Working on the ground underfoot until it yields what it has.
public sealed partial class AISystem
{
    private const int GatheringEnergy = 5;

    /// <summary>
    /// A field with a gatherable counts whatever stands on it, and so does such water if it holds
    /// nothing but water. A chip without one must be a terrain boundary, ground, wasteland or a log
    /// bridge. For the rest the cell must be empty, or its first child gatherable.
    /// </summary>
    public static bool CanGatherChip(Entity? chip)
    {
        if (chip.IsNullOrDestroyed()) return false;
        MapChipData data = chip.mapChip.data;
        List<Entity>? children = chip.cell.children;
        bool isEmpty = children == null || children.Count == 0;
        if (chip.hasGatherable)
        {
            if (data.category == MapChipData.CATEGORY_FARM) return true;
            if (data.category == MapChipData.CATEGORY_WATER && (isEmpty || children!.TrueForAll(IsWater))) return true;
        }
        else if (data.type != MapChipData.TYPE_TERRAIN_BOUNDARY
            && data.category is not (MapChipData.CATEGORY_GROUND or MapChipData.CATEGORY_WASTELAND or MapChipData.CATEGORY_LOG_BRIDGE))
            return false;
        return isEmpty || children![0].hasGatherable;
    }

    private static bool IsWater(Entity child) => IsChipOf(child, MapChipData.CATEGORY_WATER);

    public static bool ScrGather(Entity e, int[] command)
    {
        // Looked up at each call, because the cell may change while somebody works on it. If it no
        // longer qualifies, the reservation is given back.
        Entity? chip = MapSystem.GetMapChip(e.world.map, e.cell.xi, e.cell.yi, building: false);
        if (!CanGatherChip(chip))
        {
            chip?.gatherable?.Cancel(e);
            return EndGathering(e, keepsLift: false);
        }
        if (command[GatherCommand.Step] == GatherCommand.Begin)
        {
            if (IsSomebodyRestoring(e)) return EndGathering(e, keepsLift: false);
            ShowGatheringTool(e, chip!);
            // Has to be 0 at the start, since Gather tries the skipping skill only then.
            Swing(e) = 0;
            command[GatherCommand.Step] = GatherCommand.Gathering;
        }
        else if (command[GatherCommand.Step] == GatherCommand.Gathering && Gather(e, chip!)) return Exhaust(e, chip!, command[GatherCommand.Clears] == 0);
        return false;
    }

    private static bool EndGathering(Entity e, bool keepsLift)
    {
        // The gather command is the first in the queue while it runs. The lift behind it has to go
        // as well when there is nothing to pick up.
        e.ai.RemoveFirstCommand();
        if (!keepsLift) e.ai.RemoveCommand(SCR_LIFT);
        return true;
    }

    private static bool IsSomebodyRestoring(Entity e)
    {
        foreach (Entity other in e.world.GetSystem<CellCullingSystem>().GetCellEntities(e.cell.xi, e.cell.yi))
            if (other != e && other.hasHuman && other.ai is { state: HumanComponent.STATE_WASTELAND_RESTORING, phase: OutingStep.Working })
                return true;
        return false;
    }

    private static void ShowGatheringTool(Entity e, Entity chip)
    {
        if (!e.hasHuman) return;
        TerrainData terrain = GetTerrainData(chip);
        if ((terrain.flag & TerrainData.FLAG_HUMAN) != 0) Animate(e, BEHAVIOR_TALK);
        else if (terrain.weaponId != -1 && Data.equipData[terrain.weaponId] is { } tool)
        {
            ChangeWeaponImage(e, tool);
            Animate(e, tool.motion);
        }
    }

    /// <summary>One update of the work. True when the chip has given all it had.</summary>
    private static bool Gather(Entity e, Entity chip)
    {
        AIComponent ai = e.ai;
        // The skill gets one try, before the first stroke. If it works, the swing is not waited
        // for and the whole Vitality goes at once.
        bool skips = Swing(e) == 0 && SkillSystem.UseActivitySkillIfSatisfyConditions(e, SkillData.TYPE_GATHER_SKIP, null);
        if (e.human?.Check(HumanComponent.FLAG_FARMING) == true && ai.loopCounter % 30 == 0 && Random.Hits(20))
            FukidashiSystem.Say(e, BalloonFlags.Farming);
        if (!skips && !IsStroke(Swing(e)++)) return false;
        // Never below 1, or weak workers would make no progress: a value of 1 with a roll of -2
        // gives -1, which becomes 1.
        int gain = Math.Max(Param.GetValue(e, Param.Gathering) + Random.Rand(-2, 2), 1);
        // The skill value is a percentage: a gain of 12 with 150 becomes 18. Integer division
        // turns 1 with 50 into 0, so 1 is again the least.
        if (chip.mapChip.data.type == MapChipData.TYPE_FARMING && e.skill?.SearchSkillTypeOf(SkillData.TYPE_FARM) is { } farming)
            gain = Math.Max(gain * farming.value / 100, 1);
        bool hasVitality = Param.Get(chip, Param.Vitality) != null;
        if (hasVitality)
        {
            if (skips) gain = Param.GetMaxValue(chip, Param.Vitality);
            Param.SubValue(chip, Param.Vitality, gain);
        }
        ShowGatheringEffect(e, chip, gain);
        ShowJumpingNumber(e, gain);
        // A chip without Vitality is done after a single stroke.
        return !hasVitality || Param.GetValue(chip, Param.Vitality) <= 0;
    }

    private static void ShowGatheringEffect(Entity e, Entity chip, int gain)
    {
        int effectId = chip.mapChip.data.category switch
        {
            MapChipData.CATEGORY_GRASS => EffectIds.GRASS_MOW,
            MapChipData.CATEGORY_WATER => EffectIds.WATER_SPLASH,
            _ => EffectIds.GROUND_DIG,
        };
        PositionComponent position = e.position;
        e.world.CreateEffect(
            position.x, position.y + 20, position.z, EffectComponent.TYPE_NORMAL, gain, AppData.RSRES_EFFECT, EffectIds.SebIds[effectId], depth: true,
            imgId: effectId);
    }

    /// <param name="levels">Whether the cell is to be made even, as in town, or only passable.</param>
    internal static bool Exhaust(Entity e, Entity chip, bool levels)
    {
        // Charged once for each exhausted chip, however many strokes it took.
        Param.AddValue(e, Param.Energy, -GatheringEnergy);
        MapChipData data = chip.mapChip.data;
        Entity? nature = MaterialSystem.GetNature(chip) is { isDestroyed: false } child ? child : null;
        bool isNature = chip.hasGatherable || nature != null || data.category is MapChipData.CATEGORY_WASTELAND or MapChipData.CATEGORY_GROUND;
        bool hasDropped = false;
        if (isNature)
        {
            LearnGathering(e, chip, data);
            TerrainData? terrain = GetHarvestedTerrain(chip, data);
            hasDropped = terrain != null && (DropTreasures(e, chip, terrain) || DropMaterials(e, terrain));
        }
        if (e.hasHuman) ShowOwnWeapon(e);
        // The skill is asked only once the roll has hit. After a find, or where the ground is
        // leveled, no monster comes.
        if (!hasDropped && !levels && Random.Hits(Define.ENEMY_APPEAR_RATE_WHEN_GATHERING)
            && !SkillSystem.UseActivitySkillIfSatisfyConditions(e, SkillData.TYPE_SIXTH_SENSE, null))
            RouseMonster(e, chip);
        // What stood on the chip is used up in place of the chip itself, which gets its Vitality
        // back and is neither leveled nor cleared this time. The null tests below pass that on.
        if (nature != null)
        {
            CellSystem.DestroyChild(chip, nature);
            Param.Full(chip, Param.Vitality);
            chip.gatherable?.Cancel(e);
        }
        return levels
            ? EndLeveling(e, chip, isNature && nature == null, hasDropped)
            : EndClearing(e, chip, nature == null, isNature, hasDropped);
    }

    /// <summary>
    /// Experience follows the chip's full Vitality, not the strokes: with 30 and a rate of 20 it
    /// would be 6, and at least 1. Water, wasteland and log bridges teach nothing.
    /// </summary>
    private static void LearnGathering(Entity e, Entity chip, MapChipData data)
    {
        if (Param.Get(chip, Param.Vitality) != null
            && data.category is not (MapChipData.CATEGORY_WATER or MapChipData.CATEGORY_WASTELAND or MapChipData.CATEGORY_LOG_BRIDGE))
            ExpSystem.Give(e, Param.Gathering, Math.Max(Param.GetMaxValue(chip, Param.Vitality) * Define.GATHERING_EXP_RATE / 100, 1));
    }

    /// <summary>The row that tells what a chip yields. Fields have one for each stage of growth.</summary>
    private static TerrainData? GetHarvestedTerrain(Entity chip, MapChipData data)
    {
        // For a field the frame tells the stage of growth, so this must be read before
        // CountHarvest resets it. A stage without a row yields nothing.
        if (data.type != MapChipData.TYPE_FARMING) return GetTerrainData(chip);
        foreach (TerrainData? row in Data.terrainData)
            if (row != null && row.type == data.terrainData.type && row.dataId == data.id && row.frame == chip.seb.frame)
                return row;
        return null;
    }

    /// <summary>In town the cell becomes even ground. A resident who has found nothing there looks for something else to gather.</summary>
    private static bool EndLeveling(Entity e, Entity chip, bool levels, bool hasDropped)
    {
        if (levels)
        {
            if (chip.mapChip.data.category == MapChipData.CATEGORY_FARM) CountHarvest(chip);
            else LevelGround(e);
        }
        if (hasDropped) return EndGathering(e, keepsLift: true);
        // The rest of the queue was meant for a find, such as the lift and the waits around it, so
        // it goes before EnterGather queues new work.
        e.ai.RemoveAllCommands();
        ChangeState(e, HumanComponent.STATE_GATHER, 0);
        return true;
    }

    private static bool EndClearing(Entity e, Entity chip, bool clears, bool isNature, bool hasDropped)
    {
        if (clears)
        {
            ClearWay(e, chip);
            if (isNature) ChangeShoesImage(e);
        }
        // The lift stays only if something dropped and could also be reserved, since Carried is
        // empty otherwise.
        return EndGathering(e, isNature && hasDropped && Carried(e).IsAlive());
    }
}
