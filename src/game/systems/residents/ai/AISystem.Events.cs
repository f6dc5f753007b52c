/*
 * Turns game events into changes of what people and raiders are doing. AddEventHandlers ties each
 * event to a handler, and many handlers just set the phase, the state or the wishes
 * (priorityState, nextState) in the entity's AIComponent, from which its later updates go on.
 * Billing and king calls meet in Answer, skill changes in OnChangeSkill, and lost fields in
 * LeaveField. MoveUsers is tied to no event: it has to be called before the building moves, and
 * the set it is given carries over who was already dealt with for another building.
 */
using model.battle;
using static ecs.HumanComponent;

namespace ecs;

// What creatures do about things that happen to them or around them.
public sealed partial class AISystem
{
    private const int OpeningHourOfWorkshops = 10;
    /// <summary>People who use a building stand at most so many cells away from it.</summary>
    private const int UserReach = 2;

    /// <summary>
    /// The type arguments repeat the parameter types of each handler, so a handler whose signature
    /// changes must be changed here as well.
    /// </summary>
    private void AddEventHandlers(World world)
    {
        world.AddEventHandler<Entity, int>(EventType.CellChange, OnCellChange);
        world.AddEventHandler<Entity>(EventType.ProjectileImpact, OnProjectileImpact);
        world.AddEventHandler<int, int>(EventType.ChangeMonth, OnChangeMonth);
        world.AddEventHandler<int, int>(EventType.ChangeHour, OnChangeHour);
        world.AddEventHandler<Entity>(EventType.ArrivedAtQueue, OnArrivedAtQueue);
        world.AddEventHandler<Entity, Entity>(EventType.BillingCall, OnBillingCall);
        world.AddEventHandler<Entity, Entity>(EventType.KingCall, OnKingCall);
        world.AddEventHandler<Entity>(EventType.ResearchCompleted, OnResearchCompleted);
        world.AddEventHandler<Entity>(EventType.ConquestStartAdvance, OnConquestStartAdvance);
        world.AddEventHandler<AttackResult<Entity>[]>(EventType.Attack, OnAttack);
        world.AddEventHandler<CureResult<Entity>[]>(EventType.Cure, OnCure);
        world.AddEventHandler<Entity, Entity>(EventType.HumanDown, OnHumanDown);
        world.AddEventHandler<Entity, Entity>(EventType.ChipDown, OnChipDown);
        world.AddEventHandler<Entity, Entity>(EventType.ArrivedAtNextCell, OnArrivedAtNextCell);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<SetSkillEventArgs>(EventType.SetSkill, OnSetSkill);
        world.AddEventHandler<RemovedSkillEventArgs>(EventType.RemovedSkill, OnRemovedSkill);
    }

    public void OnCellChange(Entity e, int oldCellKey)
    {
        if (e.hasHuman) ChangeShoesImage(e);
        else if (e.hasMonster)
        {
            ChangeShadowImage(e);
            // Applies to raiders still on their way, in STATE_ATTACK. One already in STATE_BATTLE
            // isn't turned on another chip by stepping onto a new cell. The pattern also rejects a
            // missing chip.
            if (e.ai.state == MonsterComponent.STATE_ATTACK && GetChip(e) is { isDestroyed: false } chip && IsInTheWay(e, chip))
                TurnOn(e, chip);
        }
    }

    /// <summary>Raiders walk past a town hall that isn't their target.</summary>
    private static bool IsInTheWay(Entity raider, Entity chip)
    {
        MapChipData data = chip.mapChip.data;
        // Towers and chips without FLAG_ATTACK_TARGET don't stop a raider, whatever the raider's
        // own target is.
        if (data.category == MapChipData.CATEGORY_TOWER || !data.Check(MapChipData.FLAG_ATTACK_TARGET)) return false;
        // Other target chips are in the way at once. A town hall is in the way if the raider has
        // no target or its target is a town hall: with a target of another category it walks on,
        // with no target it attacks.
        return data.category != MapChipData.CATEGORY_TOWN_HALL
            || Find(raider, BKL.ATTACK_TARGET_FACILITY_ENTITY_ID) is not { } target || IsChipOf(target, MapChipData.CATEGORY_TOWN_HALL);
    }

    private static void TurnOn(Entity raider, Entity chip)
    {
        // The old walk is dropped before the chip is engaged, so that the raider doesn't go on
        // walking along its earlier route during the battle.
        StopAndForget(raider);
        Engage(raider, chip);
        ChangeState(raider, MonsterComponent.STATE_BATTLE, 0);
    }

    public void OnProjectileImpact(Entity entity)
    {
        // Somebody down and being carried through the air has merely landed, so the phase moves on
        // and no hit is worked out. All other entities, people in other states included, go to
        // BattleHelper.
        if (entity.hasHuman && entity.ai is { state: STATE_DOWN, phase: DownStep.Carried } ai) ai.phase = DownStep.Landed;
        else BattleHelper.ProcessProjectileImpact(entity, enabledAttackToHuman: false);
    }

    public void OnChangeMonth(int oldMonth, int newMonth)
    {
        // Despite their names, these three records are emptied here when the month changes, so
        // what a resident has used stays noted until then.
        foreach (Entity e in residents_)
        {
            e.resident.usedFurnituresOneday.Clear();
            e.resident.usedOutdoorFacilityOneday.Clear();
            e.resident.usedShopsOneday.Clear();
        }
    }

    public void OnChangeHour(int oldHour, int newHour)
    {
        // Reacts to the one hour event whose new hour is 10. Residents who are busy at that moment
        // are passed over, and nothing here calls them later.
        if (newHour != OpeningHourOfWorkshops) return;
        foreach (Entity e in residents_)
        {
            // Calls strollers who are neither dispatched nor away and own a house fit for
            // crafting. The order matters: IsHouseowner has to pass before resident.land is read,
            // since that line takes the land to be there.
            if (e.ai.state != STATE_WANDER || e.human.Check(FLAG_DISPATCH | FlagsAway) || !LandSystem.IsHouseowner(e)
                || !e.resident.land!.land.houseData.Check(HouseData.FLAG_CRAFTABLE))
                continue;
            // The wish is stored first because ToNextState isn't told which state is wanted.
            e.ai.priorityState = STATE_CRAFTING;
            ToNextState(e, 0);
        }
    }

    public void OnArrivedAtQueue(Entity entity)
    {
        // Counts for customers who still stand in the queue. If they have left it or gone on to
        // another state by now, the event changes nothing.
        if (entity.ai is { state: STATE_VISIT_TOWN or STATE_SHOPPING, phase: CustomerStep.InQueue } ai) ai.phase = CustomerStep.AtTill;
    }

    public void OnBillingCall(Entity sender, Entity receiver)
    {
        // Without an occupation, or without a KeepsCustomersWaiting rule, the chain gives null. As
        // null == true is false, the receiver then counts as free.
        bool isBusy = Occupation.Get(receiver.ai.state)?.KeepsCustomersWaiting?.Invoke(receiver.ai) == true;
        if (!isBusy && !receiver.human.Check(FLAG_CONQUEST)) Answer(receiver, sender, STATE_BILLING);
    }

    public void OnKingCall(Entity sender, Entity receiver)
    {
        AIComponent ai = receiver.ai;
        // Someone already on the way to an audience isn't started again. For the other steps of
        // STATE_WELCOMING, as for other states, StateTable decides.
        bool isBusy = ai.state == STATE_DOWN || ai is { state: STATE_WELCOMING, phase: AudienceStep.OnTheWay } || receiver.human.Check(FLAG_CONQUEST)
            || !StateTable.CanChange(ai.state, STATE_WELCOMING);
        if (!isBusy) Answer(receiver, sender, STATE_WELCOMING);
    }

    private static void Answer(Entity e, Entity caller, int state)
    {
        // A state change still waiting among the commands would pull the receiver out of the new
        // state, so it is removed first.
        e.ai.RemoveCommand(SCR_STATE);
        ChangeState(e, state, 0);
        // Stored after ChangeState, so that nothing done during the change can overwrite the
        // caller.
        Caller(e) = caller;
    }

    public void OnResearchCompleted(Entity receiver)
    {
        AIComponent ai = receiver.ai;
        // Research is struck from both wishes before anything else, or the next choice of a state
        // could lead straight back to the study.
        if (ai.priorityState == STATE_RESEARCHING) ai.priorityState = AIComponent.NoState;
        if (ai.nextState == STATE_RESEARCHING) ai.nextState = AIComponent.NoState;
        // Whoever was called to the study from a date or a survey must go back to the date or survey.
        int away = GetStateAway(receiver);
        if (away != AIComponent.NoState) ai.priorityState = away;
        // Whoever is at the research right now is just moved to its last step, and the state winds
        // itself up. The others may still have the way to the study queued and need the clearing
        // below.
        if (ai.state == STATE_RESEARCHING) ai.phase = ResearchStep.Done;
        else
        {
            // Removes queued changes to STATE_RESEARCHING and leaves other commands in place.
            // Element 0 of a command is its kind, and StateCommand.State is the index of the state
            // it leads to.
            ai.RemoveAllCommands(command => command[0] == SCR_STATE && command[StateCommand.State] == STATE_RESEARCHING);
            // Whoever is down stays down, and whoever is already back at the date or survey stays
            // there. With no such outing, or while in a different state, they move on.
            if (ai.state != STATE_DOWN && (away == AIComponent.NoState || ai.state != away)) ToNextState(receiver, 0);
        }
    }

    public void OnConquestStartAdvance(Entity receiver)
    {
        // The signal is dropped for a receiver who has left STATE_CONQUERING, as the phase would
        // mean something else in another state.
        if (receiver.ai.state == STATE_CONQUERING) receiver.ai.phase = ConquestStep.Enter;
    }

    /// <summary>Called before a building is moved: whoever uses it goes along, and whoever is on the way to it sets out anew.</summary>
    /// <param name="moved">People already moved or sent off with another building: somebody may use two buildings, such as a bed and an armchair.</param>
    internal static void MoveUsers(Entity building, int dx, int dy, HashSet<Entity> moved)
    {
        // Comes first, so that the carrier of a field's harvest is released before the staff are
        // looked at.
        LeaveField(building);
        // Loops over a copy, so the assignments may change while people are moved or sent off.
        foreach (Entity user in building.facility.EnumerateAssignedStaffs().ToArray())
        {
            if (!user.hasAI || !user.hasHuman) continue;
            AIComponent ai = user.ai;
            // The assigned cell belongs to this building alone. It is therefore shifted before the
            // check of moved, or somebody already moved with another building would keep their old
            // post here.
            if (user.human.staffId == building.id)
            {
                user.human.assignedXi += dx;
                user.human.assignedYi += dy;
            }
            if (moved.Contains(user)) continue;
            // Measured from the building's old cell. With the building at (10, 10), somebody
            // standing at (11, 11) is 2 away and goes along, while somebody at (12, 11) is 3 away
            // and doesn't. Whoever is walking isn't there yet, however near.
            bool isThere = CellUtil.MeasureManhattanDistance(user.cell, building.cell) <= UserReach && user is { speed.vx: 0, speed.vz: 0 };
            // Asked before isThere, so somebody heading home sets out anew even when standing
            // beside the building.
            if (GoHomeAnew(user)) moved.Add(user);
            else if (isThere) LandPlaceSystem.Move(user, dx, dy, moved);
            else if (Occupation.Get(ai.state) is { Uses: not Occupation.Building.None })
            {
                // Starts the same occupation over, so the way is sought again from where the user
                // stands.
                StopAndForget(user);
                ChangeState(user, ai.state, 0);
            }
            else if (ai is { state: STATE_TRANSPORT, phase: TransportStep.ToCartPark or TransportStep.OnTheWayBack })
            {
                StopAndForget(user);
                // Transport goes back one step instead of starting over: ToCartPark becomes Go,
                // and OnTheWayBack becomes Loaded. The phase is read after StopAndForget, so that
                // call must leave it unchanged.
                ai.phase = ai.phase == TransportStep.ToCartPark ? TransportStep.Go : TransportStep.Loaded;
            }
        }
    }

    /// <summary>Lets somebody on the way home set out anew when their bed has moved. Otherwise they'd put up a tent where the bed stood before.</summary>
    internal static bool GoHomeAnew(Entity resident)
    {
        // The answer tells MoveUsers whether the resident was dealt with here, so that it neither
        // moves nor restarts them as well.
        if (resident.ai.state != STATE_GO_HOME) return false;
        StopAndForget(resident);
        ChangeState(resident, STATE_GO_HOME, 0);
        return true;
    }

    /// <summary>Whoever was to carry the harvest of a field that's gone looks for something else to gather.</summary>
    public void OnDestructMapChips(List<Entity> entities, bool byAttack)
    {
        // The cause of the destruction makes no difference here. Chips that aren't fields with a
        // carrier drop out in LeaveField.
        entities.ForEach(LeaveField);
    }

    private static void LeaveField(Entity chip)
    {
        // Goes on for a farming chip whose gatherable is busy and has a carrier. The carrier is
        // kept in a local variable, so it is still known after the state change below.
        if (chip.mapChip?.data.type != MapChipData.TYPE_FARMING || chip.gatherable is not { isBusy: true, carrier: { } carrier }) return;
        carrier.ai.RemoveAllCommands();
        ChangeState(carrier, STATE_GATHER, 0);
        // The gatherable is looked up again with a null check, because the change of state may
        // already have taken it away.
        chip.gatherable?.Cancel(carrier);
    }

    public void OnSetSkill(SetSkillEventArgs args) => OnChangeSkill(args.Entity, args.SkillData, isSet: true);

    public void OnRemovedSkill(RemovedSkillEventArgs args) => OnChangeSkill(args.Entity, args.SkillData, isSet: false);

    private static void OnChangeSkill(Entity e, SkillData skill, bool isSet)
    {
        // Skill events can come from entities that aren't people, and those have no flags or craft
        // time to adjust.
        if (!e.hasHuman) return;
        if (skill.type == SkillData.TYPE_CRAFT_TIME_EXTENSION)
        {
            // Refreshes the stored craft time if there is one. A missing key is left missing
            // rather than created here.
            if (e.ai.bi.ContainsKey(BKI.CRAFTABLE_TIME_IN_ONE_DAY))
                e.ai.bi[BKI.CRAFTABLE_TIME_IN_ONE_DAY] = CalcCraftTimeSecInOneDay(e);
        }
        else if (skill.type == SkillData.TYPE_RAID)
        {
            if (isSet) e.human.FlagOn(FLAG_RAID);
            else e.human.FlagOff(FLAG_RAID);
            if (Config.DEBUG) Log.Info($"[遊撃フラグ {(isSet ? "ON" : "OFF")}] {e.human.name}");
        }
    }
}
