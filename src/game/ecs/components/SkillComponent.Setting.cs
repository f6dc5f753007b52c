/*
 * Decides whether a skill may enter or leave a slot, and carries the change out. CanSetSkill only
 * answers. SetSkillAt asks it unless forced, then moves stock, writes the slot, takes off
 * equipment and sends events. Removing means setting the empty value, so it takes the same path
 * and meets the same refusals.
 */
namespace ecs;

public sealed partial class SkillComponent
{
    /// <summary>Whether a skill may be put into a slot. With −1 as the skill: whether the slot may be emptied.</summary>
    public ResultOfSetSkill CanSetSkill(int index, int skillId, Entity? e)
    {
        // Comes before the test for Empty, so a skill in use for work can be neither replaced nor
        // removed.
        if (GetSkillAt(index) is { } current && e.IsAlive() && e.hasHuman && IsAtWork(current, e))
            return new ResultOfSetSkill(Can: false, ReasonOfCannotSetSkill.UsingForWork);
        if (skillId == Empty) return ResultOfSetSkill.Success;
        SkillData skill = Data.skillData[skillId];
        // Without an entity, a human part or a job group, the job sets no limit.
        if (e?.human?.jobGroup is { } group && !Allows(group, skill))
            return new ResultOfSetSkill(Can: false, ReasonOfCannotSetSkill.JobGroupLimited);
        for (int i = 0; i < maxSlotNum; i++)
        {
            if (GetSkillAt(i) is not { } held) continue;
            // This test includes the target slot, so setting the skill that is already there is
            // refused as a duplicate.
            if (held.id == skill.id) return new ResultOfSetSkill(Can: false, ReasonOfCannotSetSkill.SkillDataIdDuplicated);
            // The target slot is left out, as its skill is about to go. If slot 1 holds a skill of
            // type 4, another of type 4 may replace it there but may not enter slot 0, unless it
            // has the flag.
            if (i != index && !skill.Check(SkillData.FLAG_TYPE_DUPLICATE_OK) && held.type == skill.type)
                return new ResultOfSetSkill(Can: false, ReasonOfCannotSetSkill.SkillTypeDuplicated);
        }
        return ResultOfSetSkill.Success;
    }

    /// <param name="force">Sets the skill even where <see cref="CanSetSkill"/> refuses it.</param>
    /// <param name="changeStock">Whether skills move between the slot and the realm's stock.</param>
    public ResultOfSetSkill SetSkillAt(int index, int skillId, Entity e, bool force, bool changeStock)
    {
        // Holds even with force, because the lists are indexed directly below.
        if (!IsSlot(index)) return new ResultOfSetSkill(Can: false, ReasonOfCannotSetSkill.OutOfSlotRange);
        if (!force && CanSetSkill(index, skillId, e) is { Can: false } refusal) return refusal;
        SkillData? old = GetSkillAt(index);
        SkillData? skill = skillId == Empty ? null : Data.skillData[skillId];
        if (changeStock)
        {
            if (old != null)
            {
                old.AddStock(1);
                if (old.isUnfound) old.Find(true);
            }
            skill?.SubStock(1);
        }
        // Written before the equipment check and the events, so that both find the new skill in
        // the slot.
        dataIds[index] = skillId;
        // The level doesn't pass from the old skill to the new one; an emptied slot is reset too.
        invocationLevels[index] = model.skill.InvocationLevel.Normal;
        if (old != null)
        {
            if (old.type == SkillData.TYPE_EQUIP_MASTER) TakeOffImpossibleEquip(old, e);
            // A replacement sends the removal first and the setting second.
            e.world.Send(EventType.RemovedSkill, new RemovedSkillEventArgs(e, old));
        }
        if (skill != null) e.world.Send(EventType.SetSkill, new SetSkillEventArgs(e, skill));
        return ResultOfSetSkill.Success;
    }

    public ResultOfSetSkill RemoveSkillAt(int index, Entity e, bool force) => SetSkillAt(index, Empty, e, force, changeStock: true);

    public void RemoveAllSkills(Entity e, bool force)
    {
        // Each slot is tried by itself: without force, a refused skill stays and the rest still
        // go.
        for (int i = 0; i < maxSlotNum; i++) SetSkillAt(i, Empty, e, force, changeStock: true);
    }

    private static bool IsAtWork(SkillData skill, Entity e)
    {
        AIComponent ai = e.ai;
        return skill.type switch
        {
            // Without it their study would be lost, also while they explore.
            SkillData.TYPE_RESEARCH => IsAnyState(HumanComponent.STATE_RESEARCHING) || e.world.GetSystem<ResearchSystem>()?.IsStudying(e) == true,
            SkillData.TYPE_TREASURE_ANALYSIS => ai.state == HumanComponent.STATE_TREASURE_ANALYSING,
            SkillData.TYPE_CRAFT => ai.state == HumanComponent.STATE_CRAFTING,
            SkillData.TYPE_MINING => IsAnyState(HumanComponent.STATE_MINING)
                || (e.world.GetEntity(e.human.staffId) is { hasMapChip: true } place
                    && place.IsAlive() && place.mapChip.data.category == MapChipData.CATEGORY_MINE),
            _ => false,
        };

        // Looks at the current, priority and next state, so work that is set aside or about to
        // start counts as well.
        bool IsAnyState(int state) => ai.state == state || ai.priorityState == state || ai.nextState == state;
    }

    /// <summary>
    /// Each of the three flags on the skill needs the group's matching permission. A skill with
    /// none of them suits any group.
    /// </summary>
    private static bool Allows(JobGroupData group, SkillData skill) =>
        (!skill.Check(SkillData.FLAG_ATTACK) || group.Check(JobGroupData.FLAG_CAN_EQUIP_ATTACK_SKILL))
        && (!skill.Check(SkillData.FLAG_ATTACK_MAGIC) || group.Check(JobGroupData.FLAG_CAN_EQUIP_ATTACK_MAGIC_SKILL))
        && (!skill.Check(SkillData.FLAG_RECOVERY_MAGIC) || group.Check(JobGroupData.FLAG_CAN_EQUIP_RECOVERY_MAGIC_SKILL));

    /// <summary>Called when a master skill has left its slot: takes off the equipment that the job can't wear without that skill.</summary>
    private static void TakeOffImpossibleEquip(SkillData master, Entity e)
    {
        if (!e.hasEquip || !e.hasHuman) return;
        foreach (EquipData equip in e.equip.EnumerateEquip())
        {
            if (equip.type != master.value) continue;
            if (e.human.job.GetAffinity(e, equip) == JobGroupData.EQUIPMENT_AFFINITY_IMPOSSIBLE)
                e.equip.SetEquipEmpty(e.equip.SlotOf(equip));
            // Stops at the first piece of the master's type, taken off or not, which also ends the
            // enumeration once the equipment has changed.
            return;
        }
    }
}
