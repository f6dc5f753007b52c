namespace form;

// Who can be chosen from the list of residents.
public partial class ResidentList
{
    /// <param name="facility">Not looked at: the menu knows its facility.</param>
    /// <param name="selectTap">Whether the player has just chosen this resident. If a master is wanted, the rules for masters may then be explained.</param>
    public bool CanSelectResident(Entity human, Entity? land, Entity? facility = null, bool selectTap = false)
    {
        switch (purpose_)
        {
            case RESIDENT_LIST_MODE_NORMAL or RESIDENT_LIST_MODE_PVP_SELECT:
                return true;
            case RESIDENT_LIST_MODE_LAND_GIVE or RESIDENT_LIST_MODE_LODGER_SELECT:
                return !human.resident.isLivingHouse;
            case RESIDENT_LIST_MODE_RESIDENTS_SWAP:
                return (land == null || land.land.owner != human) && !human.world.GetSystem<ResearchSystem>().StudiesAtHome(human);
            case RESIDENT_LIST_MODE_EXPLORER_SELECT:
                return dispatch_?.explorers.Contains(human) ?? DispatchSystem.CanDispatch(human);
            case RESIDENT_LIST_MODE_STAFF_SELECT:
                return facility_.IsAlive() && FindStaffHindrance(human, facility_!) == null;
            case RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT:
                return !human.hasOwnerPlayer && DungeonConquestSystem.CanJoin(human, isFriend: false);
            case RESIDENT_LIST_MODE_CONQUEST_MEMBER_FRIEND:
                return human.hasOwnerPlayer && DungeonConquestSystem.CanJoin(human, isFriend: true);
            case RESIDENT_LIST_MODE_INHERRIT_SELECT:
                return Param.GetValue(human, Param.InhertNum) < Define.INHERIT_LIMIT_COUNT;
            case RESIDENT_LIST_MODE_MASTER_CREATE:
                if (selectTap) apdat_.ExecEvent(MasterRulesEvent);
                return !human.human.job.Check(JobData.FLAG_KING) && AISystem.CanRemoveResident(human)
                    && JobData.PARAM_IDS.Any(id => Param.Get(human, id)?.level >= Define.INHERIT_COND_LEVEL);
            case RESIDENT_LIST_MODE_RELOCATION_SELECT:
                return AISystem.CanRemoveResident(human);
            case RESIDENT_LIST_MODE_ITEM_USE:
                return CanUseItemOn(human, Data.itemData[givenId_]);
            case RESIDENT_LIST_MODE_EQUIP:
                EquipData equip = Data.equipData[givenId_];
                return equip.slot != -1 && human.equip.GetEquipData(equip.slot) != equip && EquipData.CanEquip(human, equip);
            default:
                return false;
        }
    }

    private static bool LivesInLab(Entity human) => human.resident.houseData?.category == HouseData.CATEGORY_RESEARCH;

    private bool CanUseItemOn(Entity human, ItemData item) => (item.bonusCategory, item.bonusType) switch
    {
        (ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_HP) => apdat_.CanRecoveryResidentParameter(human, Param.HP),
        (ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_MP) => apdat_.CanRecoveryResidentParameter(human, Param.MP),
        (ItemData.BONUS_CATEGORY_RECOVERY, ItemData.BONUS_TYPE_RCV_STAMINA) => apdat_.CanRecoveryResidentParameter(human, Param.Energy),
        (ItemData.BONUS_CATEGORY_LIFE_UP, ItemData.BONUS_TYPE_LIFE_UNLIMITED) => apdat_.CanToInfinityResidentLife(human),
        (ItemData.BONUS_CATEGORY_LIFE_UP, ItemData.BONUS_TYPE_LIFE_UP) => apdat_.CanAddResidentLife(human, item.GetRandomBonusValue()),
        (ItemData.BONUS_CATEGORY_COMMAND, ItemData.BONUS_TYPE_CMD_GO_TOWN) => apdat_.CanRecallResidentToTown(human),
        (ItemData.BONUS_CATEGORY_SKILL, ItemData.BONUS_TYPE_SKILL_SLOT_EXTEND) =>
            human.hasSkill && human.skill.CanExtendSlot(item.GetRandomBonusValue(), Define.MAX_SKILL_SLOT),
        _ => false,
    };
}
