/*
 * Decides who can be chosen from the list and why others can't. FindHindrance holds the rules for
 * each purpose and returns an untranslated reason, or null for somebody who can be chosen.
 * CanSelectResident turns that into yes or no for sorting, drawing and picking, and GetHindrance
 * translates it for the row and the toast. Nothing is remembered between calls, so the answers
 * follow the current state of the residents.
 */
using BossConquest = model.conquest.BossConquest;

namespace form;

// Who can be chosen from the list of residents, and why others can't.
public partial class ResidentList
{
    /// <param name="facility">Not looked at: the menu knows its facility.</param>
    /// <param name="selectTap">Whether the player has just chosen this resident. If a master is wanted, the rules for masters may then be explained.</param>
    public bool CanSelectResident(Entity human, Entity? land, Entity? facility = null, bool selectTap = false)
    {
        // Sorting and drawing ask about every resident without selectTap, so the event doesn't
        // start from there. It runs before the verdict and therefore also when the chosen person
        // is refused.
        if (selectTap && purpose_ == RESIDENT_LIST_MODE_MASTER_CREATE) apdat_.ExecEvent(MasterRulesEvent);
        return FindHindrance(human, land) == null;
    }

    /// <summary>
    /// Uses the menu's own land_, so it only explains a refusal by CanSelectResident if that was
    /// asked about the same land. Gives LT an empty text for somebody who can be chosen.
    /// </summary>
    internal string GetHindrance(Entity human) => LT(FindHindrance(human, land_) ?? "");

    /// <summary>Why somebody can't be chosen, in a word or two. Null when they can.</summary>
    private string? FindHindrance(Entity human, Entity? land) => purpose_ switch
    {
        RESIDENT_LIST_MODE_NORMAL or RESIDENT_LIST_MODE_PVP_SELECT => null,
        RESIDENT_LIST_MODE_LAND_GIVE or RESIDENT_LIST_MODE_LODGER_SELECT => human.resident.isLivingHouse ? "すでに家があります" : null,
        RESIDENT_LIST_MODE_RESIDENTS_SWAP => LandPlaceSystem.FindHindrance(land, human),
        RESIDENT_LIST_MODE_EXPLORER_SELECT => (dispatch_?.explorers.Contains(human) ?? DispatchSystem.CanDispatch(human)) ? null : Occupation.NameWork(human),
        RESIDENT_LIST_MODE_STAFF_SELECT when facility_.IsAlive() => TownSystem.FindStaffHindrance(facility_, human),
        RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT => FindPartyHindrance(human, isFriend: false),
        RESIDENT_LIST_MODE_CONQUEST_MEMBER_FRIEND => FindPartyHindrance(human, isFriend: true),
        RESIDENT_LIST_MODE_INHERRIT_SELECT => InheritSystem.CanLearn(human) ? null : "Only once each",
        RESIDENT_LIST_MODE_MASTER_CREATE => InheritSystem.FindHindrance(human),
        RESIDENT_LIST_MODE_RELOCATION_SELECT => AISystem.CanRemoveResident(human) ? null : Occupation.NameWork(human),
        RESIDENT_LIST_MODE_ITEM_USE => CanUseItemOn(human, Data.itemData[givenId_]) ? null : "No need",
        RESIDENT_LIST_MODE_EQUIP => FindGearHindrance(human, Data.equipData[givenId_]),
        _ => Occupation.NameWork(human),
    };

    /// <summary>
    /// A friend's resident fits only the friend list and an own resident only the member list, and
    /// CanJoin must agree too. All further lines merely look for the best reason and never return
    /// null.
    /// </summary>
    private string? FindPartyHindrance(Entity human, bool isFriend)
    {
        if (human.hasOwnerPlayer == isFriend && DungeonConquestSystem.CanJoin(human, isFriend)) return null;
        if (conquest_ is BossConquest { spBossDataId: -1 } && IsRuler(human) && DungeonConquestSystem.IsAtHand(human)) return "Leads them";
        // An errand outranks the general reasons. A ruler without one reads "Stays out of it" in a
        // BossConquest, and "Not in caves" in any other conquest or when conquest_ is null.
        return Occupation.FindErrand(human) ?? (!IsRuler(human) ? "出撃不可" : conquest_ is BossConquest ? "Stays out of it" : "Not in caves");
    }

    private static string? FindGearHindrance(Entity human, EquipData piece)
    {
        // The reason about women is given only if the piece has that flag and the resident is a
        // man. Every other refusal by CanEquip is put down to the job.
        if (!EquipData.CanEquip(human, piece)) return piece.Check(EquipData.FLAG_FOR_WOMEN) && human.human.gender == JobData.Man ? "女性用" : "Wrong job";
        // A piece without a slot is refused with the same words as one that is worn already. An
        // empty slot or a different piece in it gives null, so the resident can be chosen.
        return piece.slot == -1 || human.equip.GetEquipData(piece.slot) == piece ? "Has it on" : null;
    }

    /// <summary>
    /// Category and type must both match. A pair that isn't listed gives false, and FindHindrance
    /// then reports "No need". For more skill slots, hasSkill is tested before human.skill is
    /// touched.
    /// </summary>
    private bool CanUseItemOn(Entity human, ItemData item) => (item.bonusCategory, item.bonusType) switch
    {
        (ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_HP) => apdat_.CanRecoveryResidentParameter(human, Param.HP),
        (ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_MP) => apdat_.CanRecoveryResidentParameter(human, Param.MP),
        (ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_STAMINA) => apdat_.CanRecoveryResidentParameter(human, Param.Energy),
        (ItemData.BONUS_CATEGORY_LIFE_UP, ItemData.BONUS_TYPE_LIFE_UNLIMITED) => apdat_.CanToInfinityResidentLife(human),
        (ItemData.BONUS_CATEGORY_LIFE_UP, ItemData.BONUS_TYPE_LIFE_UP) => apdat_.CanAddResidentLife(human, item.bonusMinValue),
        (ItemData.BONUS_CATEGORY_COMMAND, ItemData.BONUS_TYPE_CMD_GO_TOWN) => apdat_.CanRecallResidentToTown(human),
        (ItemData.BONUS_CATEGORY_SKILL, ItemData.BONUS_TYPE_SKILL_SLOT_EXTEND) =>
            human.hasSkill && human.skill.CanExtendSlot(item.bonusMinValue, Define.MAX_SKILL_SLOT),
        _ => false,
    };
}
