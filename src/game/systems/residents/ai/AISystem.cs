using static ecs.HumanComponent;

namespace ecs;

/// <summary>
/// Gives life to residents, visitors and monsters: each has a state, whose handlers decide what to do, and a queue of commands that do it. Many of the files
/// have an <see cref="Occupation"/> or a few, with their steps.
/// </summary>
public sealed partial class AISystem : BaseSystem, IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    /// <summary>For each creature, searches and other slow checks are made only once in so many updates.</summary>
    private const int CheckInterval = 20;
    private const int RecoveryInterval = Define.SKILL_AUTO_RECOVERY_INTERVAL_SECONDS * FramesPerSecond;

    /// <summary>People with one of these are off the map, or about to leave it.</summary>
    internal const int FlagsAway = FLAG_CONQUEST | FLAG_SURVEY | FLAG_DATE;

    /// <summary>The data of so many creatures is fetched from memory together, just before they are updated.</summary>
    private const int Neighbours = 64;

    /// <summary>Stores a sum of what was read ahead, or the compiler would leave out that reading.</summary>
    private static volatile int lastSeen_;

    private int frame_;
    [NotSerialized] private Subset subset_ = null!;
    [NotSerialized] private Subset residents_ = null!;
    /// <summary>All monsters. No rule uses this set.</summary>
    [NotSerialized] private Subset monsters_ = null!;
    [NotSerialized] private VehicleRentalSystem vehicleRentalSystem_ = null!;

    public AISystem(World world) : base(world) => AddMonsterStates();

    public void Init(World world)
    {
        subset_ = world.GetSubSet(ComponentType.AI);
        residents_ = world.GetSubSet(ComponentType.Resident);
        monsters_ = world.GetSubSet(ComponentType.Monster);
        vehicleRentalSystem_ = world.GetSystem<VehicleRentalSystem>();
        RemoveInvalidPeople(world);
        RemoveInvalidSweat(world);
        AddEventHandlers(world);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    /// <summary>Creatures can be added and removed during the loop.</summary>
    public void Update(int frameCount)
    {
        frame_ = (frame_ + 1) % int.MaxValue;
        int met = 0;
        foreach (Entity e in subset_)
        {
            if (met++ % Neighbours == 0) LookAround(met - 1);
            if (e.IsAlive()) Step(e);
        }
        int[] save = apdat_.save.ints!;
        if (save[AppData.SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES] > 0)
            save[AppData.SAVEI_RESIDENT_SPEED_UP_EFFECT_FRAMES]--;
    }

    /// <summary>
    /// Reads a little of each of the next creatures, so that their data is in the processor's cache when their turn comes. Side by side, such reads take a
    /// fraction of the time that they'd take one after the other.
    /// </summary>
    private void LookAround(int start)
    {
        int seen = 0, end = Math.Min(start + Neighbours, subset_.count);
        ReadOnlySpan<Entity> creatures = subset_.Span;
        ReadOnlySpan<AIComponent> minds = subset_.Components<AIComponent>();
        for (int i = start; i < end; i++)
        {
            if (minds[i].scripts is [{ } command, ..]) seen += command[0];
            seen += creatures[i].ai.state;
        }
        // Most creatures only wait or walk on in this update, which takes no more of their data.
        for (int i = start; i < end; i++)
        {
            Entity e = creatures[i];
            int updates = minds[i].loopCounter + 1;
            bool walks = minds[i].scripts is [[SCR_MOVE, ..], ..];
            if (walks && e.hasPosition && e.hasSpeed) seen += (int)(e.position.x + e.speed.vx);
            if (!IsCheckDue(updates) && !(walks && IsPaceDue(updates))) continue;
            if (e.hasHuman) seen += e.human.flag;
            if (e.hasParameter) seen += e.parameter.paramSet?.Get(Param.Energy)?.value ?? 0;
            if (e.skill is { dataIds: [int first, ..] }) seen += first;
            if (e.hasCell) seen += e.cell.xi;
            if (e.hasAnimation) seen += e.animation.rate;
        }
        lastSeen_ = seen;
    }

    private static bool IsCheckDue(int updates) => updates % CheckInterval == 0;

    public void Update(Entity e)
    {
        e.ai.loopCounter = (e.ai.loopCounter + 1) % int.MaxValue;
        if (e.hasHuman)
        {
            if (e.hasResident) UpdateResident(e);
            else if (e.hasVisitor) UpdateVisitor(e);
        }
        else if (e.hasMonster) UpdateMonster(e);
    }

    public void UpdateResident(Entity e)
    {
        AIComponent ai = e.ai;
        if (e.hasQueue && ai.state != STATE_SHOPPING) e.RemoveQueue();
        if (IsCheckDue(ai.loopCounter))
        {
            HumanComponent human = e.human;
            human.awakeTimer = Math.Max(human.awakeTimer - CheckInterval, 0);
            if (IsGettingTired(e)) Sleep(e);
            if (!SearchAndRescue(e) && !SearchAndRecovery(e)) SearchAndBattle(e);
            if (HasSkill(e, SkillData.TYPE_DASH)) human.FlagOn(FLAG_DASH_ALWAYS);
            else human.FlagOff(FLAG_DASH_ALWAYS);
            UpdateSweat(e);
            if (HasLostCommands(ai)) ChangeState(e, ai.state, 0);
        }
        if (ai.loopCounter % RecoveryInterval == 0) RecoverOnTheWay(e);
        UpdateStateResident(e);
    }

    /// <summary>
    /// Whether somebody has no commands left in a step that only these can end. They would stand there for ever, and a party would wait for them.
    /// </summary>
    private static bool HasLostCommands(AIComponent ai) =>
        ai.scripts.Count == 0 && Occupation.Get(ai.state) is { } occupation && Array.IndexOf(occupation.Ways, ai.phase) >= 0;

    private static bool IsGettingTired(Entity e) =>
        IsSleepTime()
        && !e.human.Check(FLAG_LOOKOUT | FlagsAway)
        && Occupation.Hears(e, Occupation.Callers.Bed)
        && Random.Hits(30)
        && !e.human.IsDontSleep;

    /// <summary>Some skills restore a walker little by little.</summary>
    private static void RecoverOnTheWay(Entity e)
    {
        if (e.skill == null || e.human.Check(FLAG_DASH) || (e.speed.vx == 0 && e.speed.vz == 0) || Param.GetValue(e, Param.HP) < 1)
            return;
        for (int i = 0; i < e.skill.maxSlotNum; i++)
        {
            if (e.skill.GetSkillAt(i) is not { } skill || Array.IndexOf(SkillData.AUTO_RECOVERY_SKILL_TYPES, skill.type) < 0)
                continue;
            int paramId = skill.type switch
            {
                SkillData.TYPE_HP_AUTO_RECOVERY => Param.HP,
                SkillData.TYPE_MP_AUTO_RECOVERY => Param.MP,
                _ => Param.Energy,
            };
            if (Param.GetRate(e, paramId) > 99) continue;
            Param.AddValue(e, paramId, skill.value);
            ShowNumber(e, EffectComponent.TYPE_RECOVERY_NUM, skill.value);
        }
    }

    public void UpdateVisitor(Entity e)
    {
        if (e.visitor.isAdventurer && e.ai.bl.ContainsKey(BKL.ADVENTURER_STAYING_INN_ENTITY_ID))
        {
            if (IsSleepTime()) Sleep(e);
        }
        else if (e.ai.state == STATE_DOWN)
        {
            StopAndForget(e);
            ChangeState(e, STATE_RETURN_EXIT, 0);
        }
        UpdateStateVisitor(e);
    }

    public void UpdateMonster(Entity e)
    {
        if (e.hasAlly && e.ai.state is not (MonsterComponent.STATE_RECOVERY or MonsterComponent.STATE_BATTLE) && Param.GetRate(e, Param.HP) < 100)
            ChangeState(e, MonsterComponent.STATE_RECOVERY, 0);
        UpdateStateMonster(e);
        if (e.IsAlive()) e.monster.elpasedFrames++;
    }

    private static void RemoveInvalidPeople(World world)
    {
        int count = 0;
        foreach (Entity e in world.GetSubSet(ComponentType.Human).entities.ToArray())
        {
            if (e.hasResident || e.hasVisitor || e.hasOwnerPlayer || e.human.Check(FLAG_POW | FLAG_MASTER)) continue;
            e.Destroy();
            count++;
        }
        if (count > 0) Log.Info($"{count} people who belong nowhere were removed.");
    }

    private static void RemoveInvalidSweat(World world)
    {
        int count = 0;
        foreach (Entity e in world.GetSubSet(Filter.And(ComponentType.Effect, ComponentType.Seb)).entities.ToArray())
        {
            if (e.seb.id != EffectIds.SebIds[EffectIds.SWEAT] || e.effect.parent.IsAlive()) continue;
            e.Destroy();
            count++;
        }
        if (count > 0) Log.Info($"The sweat of {count} people who are gone was removed.");
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, frame_);
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        frame_ = StreamUtil.ReadInt(stream);
    }
}
