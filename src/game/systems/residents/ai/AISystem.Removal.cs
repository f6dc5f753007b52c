using static ecs.HumanComponent;

namespace ecs;

// Residents who leave the realm.
public sealed partial class AISystem
{
    private static readonly Occupation leaving_ = new(STATE_DELETE, "住民消去")
    {
        IsDuty = true,
        GivesWayTo = Occupation.Calls.All,
    };

    public static bool CanRemoveResident(Entity e)
    {
        if (e.human.Check(FlagsAway) || !StateTable.CanChange(e, STATE_DELETE) || e.world.GetSystem<ResearchSystem>().IsStudying(e)) return false;
        if (e.world.GetEntity(e.human.staffId) is { } place && IsChipOf(place, MapChipData.CATEGORY_MINE) && place.facility.isRecovering)
            return false;
        return Find(e, BKL.LAB_ENTITY_ID) is not { hasFacility: true } lab || !lab.facility.IsAssigned(e);
    }

    /// <param name="returnsEquip">Whether what the resident wears goes back to the realm's stock; likewise the skills.</param>
    public static void RemoveResident(
        Entity? e, bool destroys, bool returnsEquip, bool returnsSkills, HumanDiedEventArgs.DiedReason reason)
    {
        if (e.IsNullOrDestroyed()) return;
        DestroyKept(e, BKL.SWEAT_ENTITY_ID);
        if (returnsEquip)
            for (int slot = 0; slot < EquipComponent.SLOT_END; slot++)
                if (e.equip.GetEquipData(slot)?.Check(EquipData.FLAG_EMPTY) == false) e.equip.SetEquipEmpty(slot);
        if (returnsSkills && e.hasSkill) e.skill.RemoveAllSkills(e, force: true);
        e.world.Send(EventType.HumanDied, new HumanDiedEventArgs(e, reason));
        // If a post stayed with the resident who is gone, nobody else could have it. Carters may have a laboratory, too.
        foreach (Entity? post in (Entity?[])[e.world.GetEntity(e.human.staffId), Find(e, BKL.LAB_ENTITY_ID)])
            if (post is { isDestroyed: false, hasFacility: true }) TownSystem.DetachStaff(post, e);
        ChangeState(e, STATE_THINKING, 0);
        // Who has gone to bed with a load would leave it behind unseen.
        DropGatherableIfCarrying(e);
        TownSystem.DetachResident(e);
        e.RemoveResident();
        if (destroys) e.Destroy();
    }

    /// <summary>Takes somebody out of the realm, and answers a copy of them that no system knows.</summary>
    public static Entity TakeOut(Entity human, bool returnsThings, HumanDiedEventArgs.DiedReason reason)
    {
        RemoveResident(human, destroys: false, returnsThings, returnsThings, reason);
        human.ai.RemoveAllCommands();
        (human.speed.vx, human.speed.vy, human.speed.vz) = (0, 0, 0);
        human.ai.priorityState = human.ai.nextState = STATE_THINKING;
        if (human.hasProjectile) human.RemoveProjectile();
        if (human.hasModifyAnimation) human.RemoveModifyAnimation();
        human.Show();
        Entity copy = human.Clone(human.world, isDraft: true);
        human.Destroy();
        return copy;
    }
}
