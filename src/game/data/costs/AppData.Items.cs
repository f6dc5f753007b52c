/*
 * Spends global items and applies their effects to residents, town stores, stamina or wasteland.
 * ExecuteItem checks the item and its stock, settles who is reached, rolls the strength and picks
 * an effect by the item's bonus category. The effect answers whether it took hold, and only then
 * is stock subtracted, so a new effect must answer false when it had nothing to do. Effects for
 * one resident look at the chosen resident, those for everybody at the target collection. Most
 * changes are written straight into the entities or the save data, while experience goes through a
 * form.
 */
namespace main;

// Using the realm's items.
public sealed partial class AppData
{
    /// <summary>
    /// Serves both for a refusal before anything is tried and for an effect that found nothing to
    /// do.
    /// </summary>
    public const int EVENT_CAN_NOT_USE_GLOBAL_ITEM = 81;

    /// <summary>An item that wakes people keeps them awake for so many updates per point of its effect.</summary>
    private const int WakeFrames = 180;

    /// <summary>
    /// The point ids filled by an item of type BONUS_TYPE_FILL_POINT_ALL; for other fill items the
    /// bonus type itself is the single id.
    /// </summary>
    private static readonly int[] TownMaterials = [Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone];

    /// <summary>
    /// Uses an item on a chosen resident or, with none, on the target residents; without those on all residents of the realm.
    /// Only gifts of experience take more than one of the <paramref name="amount"/> offered.
    /// </summary>
    public ItemUsageResult ExecuteItem(
        World world, int itemId, int amount = 1, Entity? resident = null, ICollection<Entity>? targetResidents = null)
    {
        ItemData item = Data.itemData[itemId];
        // A null resident is accepted only for items with a global effect, and a living one must
        // not belong to a player. A dead resident gets past this test, but the effects for one
        // resident check IsAlive again and answer false.
        if (item.category != ItemData.CATEGORY_GLOBAL_ITEM || resident == null && !item.IsGrobalEffect()
            || resident.IsAlive() && resident!.hasOwnerPlayer)
            return FailItem(EVENT_CAN_NOT_USE_GLOBAL_ITEM);
        // The whole offered amount must be in stock, even though most effects then use up a single
        // piece.
        if (!CheckItem(null, item, amount)) return FailItem(EVENT_ITEM_NOT_ENOUGH);

        ICollection<Entity> targets = targetResidents ?? [.. RealmSystem.GetResidents(world, includeFriend: true)];
        // Rolled once, so all residents reached by this use get the same strength.
        int bonus = item.GetRandomBonusValue();
        int used = 1;
        bool worked = item.bonusCategory switch
        {
            ItemData.BONUS_CATEGORY_RECOVERY => Recover(item.bonusType, bonus, resident, targets),
            ItemData.BONUS_CATEGORY_LIFE_UP => item.bonusType switch
            {
                ItemData.BONUS_TYPE_LIFE_UP_ALL => AddResidentsLife(targets, bonus),
                ItemData.BONUS_TYPE_LIFE_UP => AddResidentLife(resident, bonus),
                ItemData.BONUS_TYPE_LIFE_UNLIMITED => ToInfinityResidentLife(resident),
                _ => false,
            },
            ItemData.BONUS_CATEGORY_COMMAND => Command(world, item.bonusType, bonus, resident, ref targets),
            ItemData.BONUS_CATEGORY_FILL_POINT => FillPointOfAllTowns(
                item.bonusType == ItemData.BONUS_TYPE_FILL_POINT_ALL ? TownMaterials : [item.bonusType]),
            ItemData.BONUS_CATEGORY_EXP_PRESENT => (used = GiveExperience(item.bonusType, bonus, amount, targets)) > 0,
            ItemData.BONUS_CATEGORY_SKILL => item.bonusType == ItemData.BONUS_TYPE_SKILL_SLOT_EXTEND
                && resident.IsAlive() && resident!.hasSkill && resident.skill.ExtendSlot(bonus, Define.MAX_SKILL_SLOT),
            _ => false,
        };
        // Leaves before SubItem, so an item without effect isn't lost.
        if (!worked) return FailItem(EVENT_CAN_NOT_USE_GLOBAL_ITEM);
        SubItem(null, item, used);
        return new ItemUsageResult(Succeeded: true, used, FailedEventId: -1, resident.IsAlive() ? [resident!] : targets);
    }

    public bool RecoveryResidentParameter(Entity? resident, int id, int rate)
    {
        if (!resident.IsAlive() || !CanRecoveryResidentParameter(resident, id)) return false;
        // Multiplies as long, since rate times maximum could overflow an int. The share is rounded
        // down: 30 percent of a maximum of 255 gives 76.
        if (resident!.hasHuman && resident.hasParameter)
            Param.AddValue(resident, id, (int)((long)rate * Param.GetMaxValue(resident, id) / 100));
        return true;
    }

    /// <summary>Gives a share of the parameter's maximum back to all these residents. Answers whether anybody needed it.</summary>
    public bool RecoveryResidentsParameter(IEnumerable<Entity> residents, int id, int rate) =>
        residents.Count(resident => RecoveryResidentParameter(resident, id, rate)) > 0;

    /// <summary>
    /// A full parameter counts as nothing to recover, which keeps the item from being spent on it.
    /// </summary>
    public bool CanRecoveryResidentParameter(Entity? resident, int id) => Param.GetRate(resident, id) < 100;

    public bool AddResidentLife(Entity? resident, int value)
    {
        if (!resident.IsAlive() || !CanAddResidentLife(resident, value)) return false;
        // Unlimited life is stored as -1 and was ruled out above; adding 10 to it would turn it
        // into a limited life of 9.
        if (resident!.hasHuman) Param.AddValue(resident, Param.Life, value);
        return true;
    }

    /// <summary>
    /// Count calls AddResidentLife for everybody. Any would stop at the first success and leave the
    /// others without.
    /// </summary>
    public bool AddResidentsLife(IEnumerable<Entity> residents, int value) =>
        residents.Count(resident => AddResidentLife(resident, value)) > 0;

    /// <param name="value">Has no effect.</param>
    public bool CanAddResidentLife(Entity? resident, int value) =>
        CanToInfinityResidentLife(resident) && Param.GetRate(resident, Param.Life) < 100;

    /// <summary>Lets the resident live for ever.</summary>
    public bool ToInfinityResidentLife(Entity? resident)
    {
        if (!resident.IsAlive() || !CanToInfinityResidentLife(resident)) return false;
        Param.SetValue(resident, Param.Life, value: -1, force: true);
        return true;
    }

    public bool CanToInfinityResidentLife(Entity? resident) => Param.GetValue(resident, Param.Life) != -1;

    /// <summary>
    /// The resident must be dispatched and not down. The recall flag that Recall sets makes a
    /// second recall answer false.
    /// </summary>
    public bool CanRecallResidentToTown(Entity resident) =>
        resident.ai.state != HumanComponent.STATE_DOWN
        && resident.human.Check(HumanComponent.FLAG_DISPATCH) && !resident.human.Check(HumanComponent.FLAG_RECALL);

    /// <summary>Fills the stores of all towns with these kinds of points. Answers whether any town had room.</summary>
    public bool FillPointOfAllTowns(int[] ids)
    {
        bool filled = false;
        foreach (Entity town in mainWorld.GetSystem<TownSystem>().towns)
            foreach (int id in ids)
            {
                int max = GetMaxPoint(id, town);
                // AddPoint returns what found no room. With a maximum of 500 and 420 in store, 80
                // go in and 420 come back, which is less than 500, so there was room; a full store
                // returns all 500. The operator |= doesn't short-circuit, so later stores are
                // still filled after a success.
                filled |= AddPoint(id, max, town) < max;
            }
        return filled;
    }

    private static ItemUsageResult FailItem(int eventId) => new(Succeeded: false, 0, eventId, null);

    private bool Recover(int type, int rate, Entity? resident, ICollection<Entity> targets) => type switch
    {
        ItemData.BONUS_TYPE_RCV_HP_ALL => RecoveryResidentsParameter(targets, Param.HP, rate),
        ItemData.BONUS_TYPE_RCV_HP => RecoveryResidentParameter(resident, Param.HP, rate),
        ItemData.BONUS_TYPE_RCV_MP_ALL => RecoveryResidentsParameter(targets, Param.MP, rate),
        ItemData.BONUS_TYPE_RCV_MP => RecoveryResidentParameter(resident, Param.MP, rate),
        ItemData.BONUS_TYPE_RCV_STAMINA_ALL => RecoveryResidentsParameter(targets, Param.Energy, rate),
        ItemData.BONUS_TYPE_RCV_STAMINA => RecoveryResidentParameter(resident, Param.Energy, rate),
        _ => false,
    };

    private bool Command(World world, int type, int bonus, Entity? resident, ref ICollection<Entity> targets)
    {
        switch (type)
        {
            case ItemData.BONUS_TYPE_CMD_GO_TOWN_ALL:
                TownSystem towns = world.GetSystem<TownSystem>();
                // Replaces the caller's collection, so the result names only those recalled. It
                // must be a finished list before Recall runs, as the flag set there would make the
                // same filter reject them.
                targets = [.. targets.Where(target =>
                    CanRecallResidentToTown(target) && towns.IsOutOfTownTerritory(target.cell.xi, target.cell.yi))];
                return targets.Count(Recall) > 0;
            case ItemData.BONUS_TYPE_CMD_GO_TOWN:
                return resident.IsAlive() && CanRecallResidentToTown(resident!) && Recall(resident!);
            case ItemData.BONUS_TYPE_CMD_WAKE_UP_ALL:
                return targets.Count(target =>
                {
                    // Read before waking, because the answer must tell whether the resident was
                    // asleep beforehand.
                    bool asleep = target.ai.state == HumanComponent.STATE_SLEEP;
                    if (asleep) AISystem.WakeUpAndKeep(target, bonus * WakeFrames);
                    return asleep;
                }) > 0;
            // With full stamina the guard fails and control reaches the default case, which
            // answers false.
            case ItemData.BONUS_TYPE_CMD_RCV_ENERGY when mainWorld.realmEntity.parameter.GetRate(Param.Stamina) < 100:
                AddStamina(GetMaxStamina());
                return true;
            // Only starts when no earlier speed-up has frames left, so a running one is neither
            // extended nor overwritten.
            case ItemData.BONUS_TYPE_CMD_RESIDENT_SPEED_UP when save.ints![SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES] == 0:
                save.ints[SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES] = Lib.SecToFrame(bonus);
                return true;
            case ItemData.BONUS_TYPE_CMD_WASTELAND_RECOVERY:
                // Collected first, so that restoring terrain can't disturb the walk through the
                // subset. Chips with a facility are left alone.
                List<Entity> wastelands = [.. world.GetSubSet(ComponentType.MapChip).entities.Where(chip =>
                    !chip.hasFacility && Data.mapChipData[chip.mapChip.dataId].category == MapChipData.CATEGORY_WASTELAND)];
                return wastelands.Count(world.GetSystem<MapSystem>().RestoreWastelandToInitTerrain) > 0;
            default:
                return false;
        }
    }

    /// <summary>
    /// Only raises the flag. The constant true lets it serve as a predicate in Count and at the end
    /// of a condition.
    /// </summary>
    private static bool Recall(Entity resident)
    {
        resident.human.flag |= HumanComponent.FLAG_RECALL;
        return true;
    }

    /// <summary>Offers experience to all who can still learn. Answers how many items it takes, 0 when there's nobody.</summary>
    private int GiveExperience(int paramId, int exp, int amount, ICollection<Entity> targets)
    {
        int[] ids = Param.GetMatchsParams(paramId);
        // Also protects the division by exp below from zero.
        if (exp < 1) return 0;
        List<Entity> learners = [.. targets.Where(target =>
            !target.hasOwnerPlayer && ids.Any(id => Param.Get(target, id) is { levelRate: < 100 }))];
        if (learners.Count == 0) return 0;
        int need = targets.Max(target => ids.Max(id => GetMissingExp(target, id)));
        // Rounds down but takes at least one: with 100 experience per item and 5 offered, a need
        // of 250 uses 2 and a need of 40 uses 1. An ability without a highest level reports
        // int.MaxValue, which normally uses up the whole offer.
        int used = Math.Max(Math.Min(amount, need / exp), 1);
        // Each matching ability gets its own prize of the full sum, such as 200 for 2 items of
        // 100; the sum isn't divided among abilities.
        Show(SubForm.CreateExpGet(
            learners, [.. ids.Select(id => new BattleSystem.Prize(BattleSystem.PrizeType.Exp, dataId: -1, id, exp * used))], allowWounded: true));
        return used;
    }

    /// <summary>The experience that a resident's ability still lacks to its highest level.</summary>
    private static int GetMissingExp(Entity resident, int id) => Param.Get(resident, id) switch
    {
        null => 0,
        { hasMaxLevel: false } => int.MaxValue,
        { } ability => Data.jobData[resident.human.jobId].GetParamNeedExpTotal(id, ability.level, ability.maxLevel - 1),
    };
}
