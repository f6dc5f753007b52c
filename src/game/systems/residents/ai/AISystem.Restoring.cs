/*
 * Sends residents out to work on cells of wasteland. The shared outing code walks them from cell
 * to cell, and UpdateWastelandRestoring takes over at a cell: StartRestoring checks that it is
 * free and moves on to Working, where strokes timed by the Swing counter call Restore. Restore
 * lowers the HP of the chip, and once that is used up ImproveWasteland takes the ground one stage
 * back.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Giving worn-out land its old face back, stage by stage.
public sealed partial class AISystem
{
    private static readonly Occupation restoring_ = new(STATE_WASTELAND_RESTORING, "荒地修復中")
    {
        IsDuty = true,
        GivesWayTo = Occupation.Calls.All,
        Enter = static (ai, e) => ai.EnterWastelandRestoring(e),
        Update = static (ai, e) => ai.UpdateWastelandRestoring(e),
        Exit = static (ai, e) => ai.ExitWastelandRestoring(e),
    };

    public static bool DecideWastelandRestoring(Entity e) =>
        DecideOuting(e, MapChipData.CATEGORY_WASTELAND_GUIDE, BKL.WASTELAND_GUIDE_ENTITY_ID, STATE_WASTELAND_RESTORING);

    public void EnterWastelandRestoring(Entity e) => EnterOuting(e, BKL.WASTELAND_GUIDE_ENTITY_ID);

    public void UpdateWastelandRestoring(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            case OutingStep.AtCell:
                // StartRestoring is tried when PickUpOnOuting answers false; the cell is given up
                // when both do.
                if (!PickUpOnOuting(e) && !StartRestoring(e)) ai.phase = OutingStep.NextCell;
                break;
            case OutingStep.Working:
                // IsStroke gets the count before it is raised, so the first update at a cell tests
                // 0. On updates without a stroke, Restore isn't called and the phase stays.
                if (IsStroke(Swing(e)++) && !Restore(e)) ai.phase = OutingStep.NextCell;
                break;
            default:
                UpdateOuting(e, BKL.WASTELAND_GUIDE_ENTITY_ID, worn: true);
                break;
        }
    }

    /// <summary>Only one resident at a time restores a cell.</summary>
    private static bool StartRestoring(Entity e)
    {
        if (!IsChipOf(GetChip(e), MapChipData.CATEGORY_WASTELAND) || IsSomebodyRestoring(e) || IsSomebodyGathering(e))
            return false;
        ShowTool(e, EquipData.FLAG_WASTELAND_RESTORING);
        Animate(e, BEHAVIOR_EQUIP_LEVELING);
        FukidashiSystem.Say(e, BalloonFlags.WastelandRestoring);
        Swing(e) = 0;
        e.ai.phase = OutingStep.Working;
        return true;
    }

    private static bool IsSomebodyGathering(Entity e)
    {
        // Somebody counts as gathering while SCR_GATHER is the first command in their queue; one
        // that waits further back doesn't block the cell.
        foreach (Entity other in e.world.GetSystem<CellCullingSystem>().GetCellEntities(e.cell.xi, e.cell.yi))
            if (other != e && other is { isDestroyed: false, hasHuman: true, hasAI: true } && other.ai.scripts is [[SCR_GATHER, ..], ..])
                return true;
        return false;
    }

    /// <summary>One stroke of work on a wasteland. False when there's nothing more to do on its cell for now.</summary>
    private bool Restore(Entity e)
    {
        Entity? chip = GetChip(e);
        if (!IsChipOf(chip, MapChipData.CATEGORY_WASTELAND)) return false;
        int damage = Param.GetValue(e, Param.Dexterity) * Random.Rand(80, 120) / 100;
        if (HasSkill(e, SkillData.TYPE_FARM))
            damage = damage * Define.RESTORING_WASTELAND_DAMAGE_RATE_WHEN_EQUIPPED_FARM_SKILL / 100;
        // Whole-number division can leave nothing: a dexterity of 1 with a roll of 90 gives 0.
        // Taking at least 1 lets weak residents make progress, too.
        damage = Math.Max(damage, 1);
        Param.SubValue(chip, Param.HP, damage);
        ShowJumpingNumber(e, damage);
        if (Param.GetValue(chip, Param.HP) > 0) return true;
        ImproveWasteland(chip!);
        return false;
    }

    private void ImproveWasteland(Entity chip)
    {
        TerrainData? stage = GetWastelandStage(chip);
        // A stage with frame 3 looks for the row of the same type with frame 2. With frame 0, no
        // stage or no such row, the initial terrain comes back.
        TerrainData? better = stage == null || stage.frame == 0 ? null
            : Array.Find(Data.terrainData, row => row != null && row.type == stage.type && row.frame == stage.frame - 1);
        if (better != null) SetWastelandStage(chip, better);
        else world_.GetSystem<MapSystem>().RestoreWastelandToInitTerrain(chip);
    }

    public void ExitWastelandRestoring(Entity e) => ExitOuting(e, BKL.WASTELAND_GUIDE_ENTITY_ID);
}
