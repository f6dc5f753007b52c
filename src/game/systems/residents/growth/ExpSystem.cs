namespace ecs;

/// <summary>
/// Experience on its way: a gain is stored with its parameter at once, and is counted bit by bit towards the next level while the gauge over the head shows
/// it.
/// </summary>
public sealed partial class ExpSystem : BaseSystem, IInitSystem, IUpdateSystem, IPausable
{
    public const int EXP_GAUGE_SHOW_FRAMES = 60;

    private const int MinPointsPerUpdate = 5;
    /// <summary>The first version whose saves hold whole <see cref="ExpAddRequest"/>s. Older saves only tell which entities have such requests.</summary>
    private const int RequestsSince = 208;

    /// <param name="AddExp">The experience gained. The more it is, the faster it moves into the parameter.</param>
    public readonly record struct ExpAddRequest(long EntityId, int AddExp);

    /// <summary>Experience that is still moving into its parameter, by the parameter's id.</summary>
    [NotSerialized] private OrderedDictionary<int, List<ExpAddRequest>> expAddRequestTable_ = [];

    public ExpSystem(World world) : base(world)
    {
        for (int id = 0; id < Param.End; id++) expAddRequestTable_.Add(id, []);
    }

    public void Init(World world) => world.AddEventHandler<GetExpEventArgs>(EventType.GetExp, OnGetExp);

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    /// <summary>Gives a person experience, and what their skills add to it. Friends' characters get none here.</summary>
    public static void Give(Entity? e, int paramId, int exp)
    {
        if (e.IsAlive() && e.hasHuman && !e.hasOwnerPlayer && e.parameter?.ContainsId(paramId) == true)
            Charge(e, paramId, CalcGainExp(e, exp));
    }

    internal static void Charge(Entity e, int paramId, int exp)
    {
        Parameter parameter = e.parameter[paramId];
        parameter.ChargeExpBuf(exp);
        e.world.Send(EventType.GetExp, new GetExpEventArgs(e, paramId, exp));
        e.world.CreateGauge(
            e, GaugeComponent.TYPE_EXP, parameter.exp, parameter.exp + exp, parameter.maxExp, ResGauge.Images.BarExperience, EXP_GAUGE_SHOW_FRAMES,
            GaugeComponent.FLAG_PARAMETER | GaugeComponent.FLAG_LINKAGE, option: paramId, option2: exp);
    }

    /// <summary>Lets experience that was stored move into its parameter bit by bit. That of towns is left to <see cref="TownSystem"/>.</summary>
    public void OnGetExp(GetExpEventArgs args)
    {
        if (args.Entity.hasTown) return;
        if (!expAddRequestTable_.TryGetValue(args.ParamId, out List<ExpAddRequest>? requests))
            expAddRequestTable_.Add(args.ParamId, requests = []);
        requests.Add(new ExpAddRequest(args.Entity.id, args.AddExp));
    }

    public void Update(int frameCount)
    {
        for (int i = 0; i < expAddRequestTable_.Count; i++)
        {
            (int paramId, List<ExpAddRequest> requests) = expAddRequestTable_.GetAt(i);
            for (int j = 0; j < requests.Count;)
                if (Drain(requests[j], paramId)) requests.RemoveAt(j);
                else j++;
        }
    }

    /// <summary>Moves some of the stored experience into the parameter. Answers whether all of it has arrived.</summary>
    private bool Drain(ExpAddRequest request, int paramId)
    {
        Entity? entity = world_.GetEntity(request.EntityId);
        if (entity.IsNullOrDestroyed()) return false;
        Parameter parameter = entity.parameter[paramId];
        int points = Math.Min(parameter.expBuf, Math.Max(request.AddExp / EXP_GAUGE_SHOW_FRAMES, MinPointsPerUpdate));
        parameter.expBuf -= points;
        for (; points > 0; points--)
        {
            parameter.exp++;
            if (parameter.exp < parameter.maxExp) continue;
            if (Rise(entity, paramId)) ShowLevelUp(entity, paramId);
        }
        return parameter.expBuf < 1;
    }

    private void ShowLevelUp(Entity entity, int paramId)
    {
        int frames = apdat_.GetResourceManager(AppData.RSRES_GAME)?.seb[ResGame.LevelUpBanner].GetMaxFrame() ?? 0;
        PositionComponent position = entity.position;
        world_.CreateEffect(
            position.x, position.y, position.z, EffectComponent.TYPE_LEVEL_UP, paramId, AppData.RSRES_GAME, ResGame.LevelUpBanner,
            maxFrame: Math.Max(frames, 1),
            parent: entity);
    }

    /// <summary>Experience beyond what the level needed counts towards the next one; at the highest level it's lost.</summary>
    public static void LevelUp(Entity entity, int paramId)
    {
        Parameter parameter = entity.parameter[paramId];
        parameter.exp = Math.Max(parameter.exp - parameter.maxExp, 0);
        int added = parameter.AddLevel(1);
        if (paramId != Param.Potential)
        {
            JobData job = entity.human.job;
            int raise = added * job.GetParamRaiseValue(paramId);
            if (parameter.maxValue != 0) parameter.AddMaxValue(raise);
            else Param.AddValue(entity, paramId, raise);
            parameter.maxExp = job.GetParamNeedExp(paramId, parameter.level);
            job.UpdateParamHighestLevel(paramId, parameter.level);
        }
        if (parameter.levelRate > 99) parameter.exp = 0;
    }

    /// <summary>The experience with what the entity's skills add to it.</summary>
    public static int CalcGainExp(Entity e, int exp)
    {
        for (int i = 0; i < e.skill?.maxSlotNum; i++)
            if (e.skill.GetSkillAt(i) is { type: SkillData.TYPE_EXP_UP } skill) exp = exp * (skill.value + 100) / 100;
        return exp;
    }

    public override void SerializeExtra(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, expAddRequestTable_.Count);
        foreach ((int paramId, List<ExpAddRequest> requests) in expAddRequestTable_)
        {
            StreamUtil.WriteInt(stream, paramId);
            StreamUtil.WriteInt(stream, requests.Count);
            foreach (ExpAddRequest request in requests)
            {
                StreamUtil.WriteLong(stream, request.EntityId);
                StreamUtil.WriteInt(stream, request.AddExp);
            }
        }
    }

    public override void DeserializeExtra(InputStream stream)
    {
        expAddRequestTable_ = [];
        for (int rest = EntityUtil.ReadCount(stream); rest > 0; rest--)
        {
            int paramId = StreamUtil.ReadInt(stream);
            expAddRequestTable_[paramId] = apdat_.SaveHolds(RequestsSince)
                ? ReadRequests(stream)
                : ReadEntities(stream, paramId);
        }
    }

    private static List<ExpAddRequest> ReadRequests(InputStream stream)
    {
        int count = EntityUtil.ReadCount(stream);
        var requests = new List<ExpAddRequest>(Math.Max(count, 0));
        for (int i = 0; i < count; i++)
            requests.Add(new ExpAddRequest(StreamUtil.ReadLong(stream), StreamUtil.ReadInt(stream)));
        return requests;
    }

    private static List<ExpAddRequest> ReadEntities(InputStream stream, int paramId)
    {
        var requests = new List<ExpAddRequest>();
        foreach (Entity? entity in EntityUtil.DeserializeEntityList(stream) ?? [])
            if (entity.IsAlive())
                requests.Add(new ExpAddRequest(entity.id, entity.parameter?.Get(paramId)?.expBuf ?? 0));
            else if (Config.DEBUG) Log.Info("[ExpSystem.DeserializeExtra] Entity is null or destroyed.");
        return requests;
    }
}
