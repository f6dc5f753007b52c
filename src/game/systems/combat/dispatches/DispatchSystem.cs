namespace ecs;

/// <summary>The residents who explore places outside the towns, until they are called back.</summary>
public sealed partial class DispatchSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    private const int None = -1;
    /// <summary>A speed: who moves with it is there at once.</summary>
    private const int AtOnce = -1;
    private const int FadeFrames = 10;

    private List<Dispatch> dispatchs_ = [];
    [NotSerialized] private int loopCounter_;

    public int dispatchsCount => dispatchs_.Count;

    public void Init(World world)
    {
        loopCounter_ = 0;
        world.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
        world.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, args => RemoveExplorer(args.Human));
        world.AddEventHandler<TownArea>(EventType.AddTownArea, OnAddTownArea);
    }

    private IEnumerable<Entity> GetExplorers() => dispatchs_.SelectMany(dispatch => dispatch.explorers).Where(explorer => explorer.IsAlive());

    /// <summary>The smallest free number.</summary>
    public int NextExplorerId()
    {
        HashSet<int> taken = [.. GetExplorers().Select(explorer => explorer.human.explorerId)];
        int id = 0;
        while (taken.Contains(id)) id++;
        return id;
    }

    public Dispatch AddDispatch(int xi, int yi)
    {
        if (SearchDispatch(xi, yi) is { } dispatch) return dispatch;
        dispatch = new Dispatch { xi = xi, yi = yi };
        dispatchs_.Add(dispatch);
        return dispatch;
    }

    public void AddExplorer(int xi, int yi, Entity explorer)
    {
        explorer.human.explorerId = NextExplorerId();
        AddDispatch(xi, yi).explorers.Add(explorer);
    }

    public void RemoveExplorer(Entity explorer)
    {
        explorer.human.FlagOff(HumanComponent.FLAG_DISPATCH);
        if (SearchDispatch(explorer) is not { } dispatch) return;
        dispatch.explorers.Remove(explorer);
        if (dispatch.explorers.Count == 0) dispatchs_.Remove(dispatch);
    }

    /// <summary>Sends people to explore a place, once it's paid. Who goes there already isn't disturbed.</summary>
    public void Send(Entity[] party, int xi, int yi)
    {
        Entity[] newcomers = Array.FindAll(party, e => e.human.explorerCount == 0);
        foreach (Entity explorer in party)
            if (!IsBoundFor(explorer, xi, yi)) Send(explorer, xi, yi);
        if (newcomers.Length > 0) apdat_.Show(SubForm.CreateDeparture(SubForm.DEPARTURE_MODE_DISPATCH, newcomers, null));
    }

    private void Send(Entity explorer, int xi, int yi)
    {
        HumanComponent human = explorer.human;
        AIComponent ai = explorer.ai;
        human.FlagOn(HumanComponent.FLAG_NO_ROUTE);
        (xi, yi) = GetGoal(world_, xi, yi);
        (human.dispatchXi, human.dispatchYi) = (xi, yi);
        ai.path = null;
        if (ai.state == HumanComponent.STATE_EXPLORE) ai.phase = AISystem.ExploringStep.FetchVehicle;
        // Who was just called back hasn't turned yet.
        if (ai.nextState == HumanComponent.STATE_GO_TOWN) ai.nextState = AIComponent.NoState;
        if (ai.priorityState == HumanComponent.STATE_EXPLORE && ai.state == HumanComponent.STATE_SLEEP)
            ai.phaseBackup = 0;
        // Who is in a party fights first: the others wait for them.
        else if (human.Check(HumanComponent.FLAG_CONQUEST)) ai.bi[BKI.PRIORITY_STATE_BACK_UP] = HumanComponent.STATE_EXPLORE;
        else ai.priorityState = HumanComponent.STATE_EXPLORE;
        RemoveExplorer(explorer);
        AddExplorer(xi, yi, explorer);
        SetLikelyGoal(xi, yi);
        human.explorerCount++;
        apdat_.save.ints![AppData.SAVEI_DISPATCH_COUNT]++;
        ai.bl[BKL.EXPLORATION_ELAPSED_FRAMES] = 0;
        human.FlagOn(HumanComponent.FLAG_DISPATCH);
        human.FlagOff(HumanComponent.FLAG_EXPLORE_SUSPENDED | HumanComponent.FLAG_EXPLORED_ROUND);
    }

    /// <summary>Where explorers go for a place: for a cave, to the lower right one of its cells.</summary>
    private static (int Xi, int Yi) GetGoal(World world, int xi, int yi) =>
        MapSystem.GetMapChip(world.map, xi, yi, building: true)?.mapChipRect is { } rect ? (rect.xi + rect.width - 1, rect.yi + rect.height - 1) : (xi, yi);

    /// <summary>Whether somebody is on the way to a place, or at work there. Who has finished there is neither.</summary>
    public static bool IsBoundFor(Entity explorer, int xi, int yi) => explorer.human.Check(HumanComponent.FLAG_DISPATCH) && !IsSuspended(explorer)
        && (explorer.human.dispatchXi, explorer.human.dispatchYi) == GetGoal(explorer.world, xi, yi);

    /// <summary>Ends an exploration. The explorer goes back to town, unless a conquest waits.</summary>
    public void CancelExplore(Entity explorer)
    {
        explorer.ai.phaseBackup = 0;
        if (!explorer.human.Check(HumanComponent.FLAG_CONQUEST))
            (explorer.ai.priorityState, explorer.ai.nextState) = (AIComponent.NoState, HumanComponent.STATE_GO_TOWN);
        // Else they would go out again after the fight.
        else if (explorer.ai.bi.Get(BKI.PRIORITY_STATE_BACK_UP, 0) == HumanComponent.STATE_EXPLORE) explorer.ai.bi.Remove(BKI.PRIORITY_STATE_BACK_UP);
        explorer.human.explorerId = None;
        RemoveExplorer(explorer);
    }

    public void FinishDispatch(Dispatch dispatch)
    {
        foreach (Entity explorer in dispatch.explorers.ToArray()) CancelExplore(explorer);
    }

    /// <summary>Ends the exploring of places that now belong to a town.</summary>
    public void OnAddTownArea(TownArea area)
    {
        foreach (Dispatch dispatch in dispatchs_.ToArray())
            if (area.rect.Contains(dispatch.xi, dispatch.yi)) FinishDispatch(dispatch);
    }

    public Dispatch? SearchDispatch(int xi, int yi) => dispatchs_.Find(dispatch => dispatch.xi == xi && dispatch.yi == yi);

    public Dispatch? SearchDispatch(Entity explorer) => dispatchs_.Find(dispatch => dispatch.explorers.Contains(explorer));

    public Entity? SearchExplorer(int explorerId) => GetExplorers().FirstOrDefault(explorer => explorer.human.explorerId == explorerId);

    public Dispatch? GetDispatch(int index) => (uint)index < (uint)dispatchs_.Count ? dispatchs_[index] : null;

    public static bool CanDispatch(Entity resident) =>
        !Occupation.HasPost(resident) && !resident.human.Check(HumanComponent.FLAG_SURVEY | HumanComponent.FLAG_DATE);

    private static bool IsSuspended(Entity explorer) => explorer.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED);

    public int CountSuspendedExplorer() => GetExplorers().Count(IsSuspended);

    public IEnumerable<Entity> SearchSuspendedExplorers(Entity town) =>
        GetExplorers().Where(explorer => IsSuspended(explorer) && explorer.resident?.town == town);

    /// <summary>Whether there's still fog where an explorer looks around.</summary>
    public static bool HasFogLeft(Entity explorer) => HasFogAround(explorer, explorer.human.dispatchXi, explorer.human.dispatchYi);

    /// <summary>Whether an explorer who looks around at the given place would find fog.</summary>
    internal static bool HasFogAround(Entity explorer, int xi, int yi)
    {
        foreach (Vector2D<int>[] cell in CellUtil.GetRange(xi, yi, DispatchAreaSelectSystem.GetDispatchRange(explorer) + 1, includeCenter: true))
            if (MapSystem.GetMapChip(explorer.world, cell[0], building: false) is { } ground
                && ground.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null) return true;
        return false;
    }

    /// <summary>An explorer who has looked at every cell around the place, and has left no fog there.</summary>
    internal Entity? FindIdleExplorer() => GetExplorers().FirstOrDefault(e => e.human.Check(HumanComponent.FLAG_EXPLORED_ROUND) && !HasFogLeft(e));

    /// <summary>Whether an explorer asks with a sign what to do next. Whoever sleeps or fights has no sign.</summary>
    private static bool IsAsking(Entity explorer) => explorer.IsAlive() && explorer.ai.state == HumanComponent.STATE_EXPLORE && IsSuspended(explorer);

    /// <summary>When explorers wait side by side, only the first of them asks the player what to do next. Answers who asks for the given explorer.</summary>
    private static Entity FindSpeaker(Dispatch dispatch, Entity explorer)
    {
        const int Beside = 3;
        foreach (Entity other in dispatch.explorers)
        {
            if (other == explorer) break;
            if (IsAsking(other) && CellUtil.MeasureManhattanDistance(other.cell, explorer.cell) <= Beside) return FindSpeaker(dispatch, other);
        }
        return explorer;
    }

    /// <summary>
    /// The pep it costs to let the speaker and those who wait at the same place go on. Explorers for whom the realm hasn't enough pep left aren't counted.
    /// </summary>
    /// <param name="led">Gets the explorers who are counted.</param>
    private static int GetCostOfAll(Dispatch dispatch, Entity speaker, List<Entity>? led)
    {
        int sum = GetCost(dispatch, speaker);
        led?.Add(speaker);
        foreach (Entity other in dispatch.explorers)
        {
            if (other == speaker || !IsAsking(other) || FindSpeaker(dispatch, other) != speaker) continue;
            int cost = GetCost(dispatch, other);
            if (!apdat_.CheckStamina(sum + cost)) continue;
            sum += cost;
            led?.Add(other);
        }
        return sum;
    }

    private static int GetCost(Dispatch dispatch, Entity explorer) =>
        explorer.resident?.town is { isDestroyed: false } town ? DispatchAreaSelectSystem.GetCost(town, dispatch.xi, dispatch.yi, explorer) : 0;

    /// <summary>Lets an explorer go on whose time at the place was over.</summary>
    public void ResumeExplore(Entity explorer)
    {
        if (!explorer.IsAlive() || !IsSuspended(explorer)) return;
        explorer.ai.bl[BKL.EXPLORATION_ELAPSED_FRAMES] = 0;
        // Who sleeps, fights or lies wounded goes on afterwards. The number of this step would mean something else there: for the wounded, that they die.
        if (explorer.ai.state == HumanComponent.STATE_EXPLORE) explorer.ai.phase = AISystem.ExploringStep.NextCell;
        explorer.human.FlagOff(HumanComponent.FLAG_EXPLORE_SUSPENDED);
    }

    /// <summary>Brings an explorer to its town hall.</summary>
    /// <param name="immediately">False lets the explorer first finish what it has still to do.</param>
    public static void RecallExplorer(Entity explorer, bool immediately)
    {
        explorer.human.FlagOff(HumanComponent.FLAG_RECALL);
        if (explorer.resident?.town is not { isDestroyed: false } town) return;
        World world = explorer.world;
        CellComponent hall = town.town.townhall.cell;
        (int x, int z) = ((hall.xi + 2) * world.map.stepX, hall.yi * world.map.stepZ);
        int state = explorer.ai.state == HumanComponent.STATE_SLEEP ? HumanComponent.STATE_SLEEP : HumanComponent.STATE_WANDER;
        if (!immediately)
        {
            explorer.ai.AddCommandMove(x, z, AtOnce);
            explorer.ai.AddCommandState(state, 0);
            explorer.ai.AddCommandFadeIn(FadeFrames);
            return;
        }
        explorer.position.x = x;
        explorer.position.z = z;
        AISystem.ChangeState(explorer, state, 0);
        ModifyAnimatinSystem.Play(explorer, ModifyAnimationComponent.Type.FadeIn, FadeFrames);
    }

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteBoolean(stream, value: true);
        StreamUtil.WriteInt(stream, dispatchs_.Count);
        foreach (Dispatch dispatch in dispatchs_) dispatch.Serialize(stream);
    }

    public override void Deserialize(InputStream stream)
    {
        dispatchs_ = [];
        if (stream.Available() == 0 || !StreamUtil.ReadBoolean(stream)) return;
        for (int count = EntityUtil.ReadCount(stream); count > 0; count--)
        {
            var dispatch = new Dispatch();
            dispatch.Deserialize(stream);
            dispatchs_.Add(dispatch);
        }
    }
}
