using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// Nights in beds, tents and on the watch.
public sealed partial class AISystem
{
    private static class SleepStep { public const int LieDown = 0, Asleep = 1, GettingUp = 2; }

    /// <summary>From 20:00 to 5:59.</summary>
    public static bool IsSleepTime() => apdat_.IsNight() && apdat_.GetHour() is >= 20 or < 6;

    /// <summary>Lets a creature go to bed after the commands already queued.</summary>
    public static void Sleep(Entity e)
    {
        AIComponent ai = e.ai;
        if (IsOnWayToBed(ai.nextState) || IsOnWayToBed(ai.state) || ai.HasCommandState(STATE_GO_HOME) || ai.HasCommandState(STATE_SLEEP))
            return;
        e.human.FlagOn(FLAG_SLEEPY);
        e.Show();
        if (e.hasOwnerPlayer)
        {
            if (Find(e, BKL.FRIEND_STAYING_INN_ENTITY_ID).IsAlive()) ai.nextState = STATE_GO_HOME;
        }
        else if (e.hasResident) ChooseSleepingPlace(e);
        else if (e.hasVisitor)
        {
            if (Find(e, BKL.ADVENTURER_STAYING_INN_ENTITY_ID).IsNullOrDestroyed())
            {
                VisitorSystem.ReturnAdventurerToCountry(e, immediately: true);
                return;
            }
            ai.nextState = STATE_GO_HOME;
        }
        GetSystem().ToNextState(e, 0);
    }

    private static bool IsOnWayToBed(int state) => state is STATE_SLEEP or STATE_GO_HOME or STATE_RETURN_EXIT;

    private static void ChooseSleepingPlace(Entity e)
    {
        AIComponent ai = e.ai;
        // Explorers camp where they are, but not beside their own bed, nor in the wall of the hall.
        if (ai.priorityState == STATE_EXPLORE && !IsInOwnTown(e))
        {
            ai.phaseBackup = ExploringStep.NextCell;
            ai.nextState = STATE_SLEEP;
        }
        else if (e.resident.isLivingHouse) ai.nextState = STATE_GO_HOME;
        else if (GetChip(e) is { hasMapChip: true } chip && CanCamp(chip.mapChip.data))
        {
            ai.phaseBackup = ai.priorityState is STATE_RAIDING or STATE_EXPLORE ? ExploringStep.NextCell : 0;
            ai.nextState = STATE_SLEEP;
        }
    }

    private static bool CanCamp(MapChipData data) =>
        data.category != MapChipData.CATEGORY_WATER
        && (data.type is MapChipData.TYPE_TERRAIN or MapChipData.TYPE_TERRAIN_BOUNDARY or MapChipData.TYPE_ROAD or MapChipData.TYPE_BRIDGE
                or MapChipData.TYPE_FLOOR
            || data.category is MapChipData.CATEGORY_TOWER or MapChipData.CATEGORY_CART_PARK);

    /// <summary>The parameter that sleep restores.</summary>
    private static ref int RestedParam(Entity e) => ref e.ai.work1;

    private static readonly Occupation sleeping_ = new(STATE_SLEEP, "睡眠中")
    {
        Ignores = Occupation.Callers.Builders | Occupation.Callers.Farmers,
        AlsoTo = [STATE_WELCOMING],
        Enter = static (ai, e) => ai.EnterSleep(e),
        Update = static (ai, e) => ai.UpdateSleep(e),
        Exit = static (ai, e) => ai.ExitSleep(e),
        EnterVisitor = static (ai, e) => ai.EnterSleep(e),
        UpdateVisitor = static (ai, e) => ai.UpdateSleep(e),
        ExitVisitor = static (ai, e) => ai.ExitSleep(e),
    };

    public void EnterSleep(Entity e)
    {
        StopAndForget(e);
        e.human.FlagOff(FLAG_SLEEPY);
        // Who was called home while in a party, and explores no more, would get up again at once, night after night.
        if (!e.human.Check(FLAG_DISPATCH)) e.human.FlagOff(FLAG_RECALL);
        // The occupation before may have left a count in this value, which would be taken for a parameter.
        RestedParam(e) = Param.Energy;
    }

    public void UpdateSleep(Entity e)
    {
        AIComponent ai = e.ai;
        switch (ai.phase)
        {
            // Somebody who still had something to bring stands in the town hall, where there's no room for a tent: they go a few steps away.
            case SleepStep.LieDown when IsChipOf(GetChip(e), MapChipData.CATEGORY_TOWN_HALL):
                if (ChooseWanderCell(e) is { } cell)
                {
                    ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
                    MoveRoute(e, cell.x, cell.y);
                    ai.AddCommandState(STATE_SLEEP, SleepStep.LieDown);
                    ai.phase = SleepStep.GettingUp;
                    break;
                }
                ToNextStateImmediate(e, GetKeptPhase(ai));
                ai.phaseBackup = 0;
                break;
            case SleepStep.LieDown:
                LieDown(e);
                ai.phase = SleepStep.Asleep;
                break;
            case SleepStep.Asleep:
                bool isRested = Rest(e);
                if (WantsToWakeUp(e, isRested)) GetUp(e);
                break;
            case SleepStep.GettingUp:
                if (ai.scripts.Count > 0) break;
                ToNextStateImmediate(e, 0);
                if (Config.DEBUG) Log.Info(e.human.name + " 睡眠中にはまった");
                break;
            default:
                ai.phase = SleepStep.Asleep;
                break;
        }
    }

    private void LieDown(Entity e)
    {
        AIComponent ai = e.ai;
        int paramId = RestedParam(e);
        Parameter parameter = e.parameter[paramId];
        ai.bl[BKL.RECOVERY_GAUGE_ENTITY_ID] = CreateRecoveryGauge(e, paramId).id;
        ai.bl[BKL.ZZZ_ENTITY_ID] = CreateZzz(e).id;
        ai.bi[BKI.EXPECTED_PARAM_RECOVERY_RATE] = Math.Min(TakeSleepingPlace(e, paramId) + parameter.rate, 100);
        ai.AddCommandFukidashi(e.human.Check(FLAG_RECOVERY) ? BalloonFlags.Rest : BalloonFlags.Sleep);
    }

    private static Entity CreateRecoveryGauge(Entity e, int paramId)
    {
        int max = Param.GetMaxValue(e, paramId);
        return e.world.CreateGauge(
            e, GaugeComponent.TYPE_RECOVERY, Param.GetValue(e, paramId), max, max, ResGauge.Images.BarRecovery, maxFrame: -1,
            GaugeComponent.FLAG_PARAMETER | GaugeComponent.FLAG_LINKAGE, option: paramId, option2: 0);
    }

    private static Entity CreateZzz(Entity e) =>
        e.world.CreateGadget(e, AppData.RSRES_GAME, ResGame.SleepMark, 0, anim: true, 0, -50, 0);

    /// <summary>Lets somebody sleep where they are: in a bed, in a tent, or standing on the watch. Answers how much a night restores, in percent.</summary>
    private static int TakeSleepingPlace(Entity e, int paramId)
    {
        HumanComponent human = e.human;
        if (human.Check(FLAG_LOOKOUT) && e.resident?.isLivingHouse != true)
        {
            Animate(e, BEHAVIOR_EQUIP_LOOKOUT_SLEEP);
            return Define.MAX_STANDING_SLEEP_ENERGY_RECOVERY_RATE;
        }
        Entity? chip = GetChip(e);
        if (IsChipOf(chip, MapChipData.CATEGORY_BED))
        {
            human.FlagOff(FLAG_TENT);
            human.imgIds[IMG_FURNITURE] = chip!.mapChip.data.img;
            e.direction.dir = Direction.IsUpOrDown(chip.direction.dir) ? Direction.RIGHT : Direction.DOWN;
            Animate(e, BEHAVIOR_SLEEP);
            return chip.facility.GetRecoveryRate(paramId);
        }
        human.FlagOn(FLAG_TENT);
        e.ai.bl[BKL.TENT_ENTITY_ID] =
            e.world.CreateGadget(e, AppData.RSRES_GAME, ResGame.Tent, 0, anim: false, 0, -50, 0).id;
        e.Hide();
        return Define.MAX_TENT_ENERGY_RECOVERY_RATE;
    }

    /// <summary>Gives a sleeper back a little of what sleep restores. True when somebody who lay down to recover has got back enough.</summary>
    private static bool Rest(Entity e)
    {
        AIComponent ai = e.ai;
        int paramId = RestedParam(e), max = Param.GetMaxValue(e, paramId);
        bool isInTent = e.human.Check(FLAG_TENT);
        if (ai.loopCounter % (isInTent ? 10 : 3) == 0) Param.AddValue(e, paramId, Math.Max(max / 100, 1));
        if (isInTent && apdat_.GetHour() is >= 6 and <= 18 && Find(e, BKL.TENT_ENTITY_ID) is { } tent)
            tent.seb.frame = 1;
        int expected = ai.bi.Get(BKI.EXPECTED_PARAM_RECOVERY_RATE, 100);
        if (Param.GetRate(e, paramId) < expected) return false;
        Param.SetValue(e, paramId, (int)((long)expected * max / 100), force: false);
        if (Find(e, BKL.RECOVERY_GAUGE_ENTITY_ID) is { } gauge) gauge.gauge.frameMax = 0;
        return e.human.Check(FLAG_RECOVERY);
    }

    private static bool WantsToWakeUp(Entity e, bool isRested)
    {
        HumanComponent human = e.human;
        bool isTime = isRested
            || (!human.Check(FLAG_RECOVERY) && (human.Check(FLAG_LOOKOUT) ? IsWatch() : apdat_.IsDaylight()));
        if (!isTime && !human.Check(FLAG_RECALL)) return false;
        if (e.ai.priorityState == STATE_WANDER) e.ai.priorityState = AIComponent.NoState;
        if (e.ai.nextState == STATE_WANDER) e.ai.nextState = AIComponent.NoState;
        return human.Check(FLAG_RECOVERY | FLAG_RECALL) || (e.ai.loopCounter % CheckInterval == 0 && Random.Hits(30));
    }

    private void GetUp(Entity e)
    {
        AIComponent ai = e.ai;
        WakeUp(e);
        ai.AddCommandFukidashi(BalloonFlags.WakeUp);
        ai.AddCommandWait(20);
        if (!e.human.Check(FLAG_LOOKOUT) && IsChipOf(GetChip(e), MapChipData.CATEGORY_TOWER)) DownLadder(e);
        e.human.FlagOff(FLAG_RECOVERY);
        StartDay(e);
        ai.phase = SleepStep.GettingUp;
    }

    private void StartDay(Entity e)
    {
        AIComponent ai = e.ai;
        bool isShopkeeper = LandSystem.IsHouseowner(e) && e.resident.houseData?.Check(HouseData.FLAG_CRAFTABLE) == true;
        if (e.hasVisitor)
        {
            if (ai.bi.Get(BKI.ADVENTURER_STAYING_DAY_COUNT, 0) >= Define.ADVENTURER_STAYING_DAYS)
                VisitorSystem.ReturnAdventurerToCountry(e, immediately: false);
            else ai.nextState = STATE_WANDER;
            ToNextState(e, 0);
        }
        else if (isShopkeeper && !e.human.Check(FLAG_DISPATCH))
        {
            if (!e.human.Check(FlagsAway)) ai.priorityState = STATE_CRAFTING;
            ai.bi[BKI.CRAFT_TOTAL_ELAPSED_TIME_IN_ONE_DAY] = 0;
            ToNextState(e, 0);
        }
        else if (ai.priorityState == AIComponent.NoState && ai.nextState == AIComponent.NoState)
        {
            if (e.resident?.isLivingHouse == true)
            {
                ai.AddCommandState(STATE_USE_FURNITURE, 0);
                return;
            }
            ToNextState(e, 0);
        }
        else if (ai.priorityState == STATE_CRAFTING)
        {
            if (isShopkeeper) ai.bi[BKI.CRAFT_TOTAL_ELAPSED_TIME_IN_ONE_DAY] = 0;
            ToNextState(e, 0);
        }
        else if (e.human.Check(FLAG_RECALL)) DispatchSystem.RecallExplorer(e, immediately: false);
        else
        {
            ResumeDuty(e);
            ToNextState(e, GetKeptPhase(ai));
        }
        ai.phaseBackup = 0;
    }

    /// <summary>The step at which a sleeper's next state begins: a duty that sleep interrupted goes on, everything else begins anew.</summary>
    private static int GetKeptPhase(AIComponent ai) => (ai.nextState != AIComponent.NoState ? ai.nextState : ai.priorityState) switch
    {
        STATE_EXPLORE or STATE_RAIDING => GetKeptOutingStep(ai),
        STATE_LOOKOUT => ai.phaseBackup,
        _ => 0,
    };

    /// <summary>Explorers and rangers who slept in the middle of their work at a cell go on to the next cell: the commands for that work are lost.</summary>
    private static int GetKeptOutingStep(AIComponent ai) => ai.phaseBackup < ExploringStep.NextCell ? 0 : ExploringStep.NextCell;

    /// <summary>Notes at which step a lookout goes on, and puts explorers and rangers back on the vehicle that they have borrowed.</summary>
    private void ResumeDuty(Entity e)
    {
        AIComponent ai = e.ai;
        if (e.human.Check(FLAG_LOOKOUT)) ai.phaseBackup = GetChip(e)?.id == e.human.staffId ? LookoutStep.OnWatch : LookoutStep.Climbing;
        else if (ai.priorityState is STATE_EXPLORE or STATE_RAIDING && !IsOnVehicle(e)
            && vehicleRentalSystem_.SearchRentalFacility(e) is { } stable && stable.IsAlive())
            Ride(e, stable);
    }

    public void ExitSleep(Entity e)
    {
        WakeUp(e);
        AIComponent ai = e.ai;
        ai.bi.Remove(BKI.EXPECTED_PARAM_RECOVERY_RATE);
        ai.subject = ai.subject2 = ai.subject3 = null;
    }

    public static void WakeUp(Entity e)
    {
        DestroyKept(e, BKL.RECOVERY_GAUGE_ENTITY_ID);
        DestroyKept(e, BKL.ZZZ_ENTITY_ID);
        DestroyKept(e, BKL.TENT_ENTITY_ID);
        if (e.ai.state != STATE_SLEEP) return;
        if (e.human.Check(FLAG_TENT)) e.human.FlagOff(FLAG_TENT);
        else e.human.imgIds[IMG_FURNITURE] = NoImage;
        e.Show();
        Animate(e, BEHAVIOR_EQUIP_WAIT);
    }

    /// <summary>Destroys the entity whose id is kept under a key, and forgets it.</summary>
    private static void DestroyKept(Entity e, BKL key) => e.world.GetEntity(e.ai.bl.Pop(key, defaultValue: -1))?.Destroy();

    /// <summary>Wakes a sleeper and keeps it awake for a while.</summary>
    public static void WakeUpAndKeep(Entity e, int frames)
    {
        AIComponent ai = e.ai;
        if (ai.state != STATE_SLEEP)
        {
            ai.AddCommandFukidashi(BalloonFlags.WakeUp);
            ai.AddCommandWait(20);
        }
        WakeUp(e);
        e.human.awakeTimer = frames;
        GetSystem().ToNextState(e, GetKeptPhase(ai));
        ai.phase = SleepStep.GettingUp;
        ai.phaseBackup = 0;
    }

    /// <summary>The main world's system, which changes the states of all creatures.</summary>
    private static AISystem GetSystem() => Worlds.Instance.Main.GetSystem<AISystem>();
}
