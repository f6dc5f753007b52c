namespace balance;

/// <summary>
/// A sensible player: looks at the realm every five seconds and does what is possible and useful. Change the order or a number here
/// to try another way of playing.
/// </summary>
internal sealed partial class Player(Game game)
{
    /// <summary>After how many frames the player looks at the realm again.</summary>
    public const int Pause = 100;

    private static AppData State => Game.State;
    private static World World => Game.World;
    private static TownSystem Towns => Game.Get<TownSystem>();

    /// <summary>
    /// What the highest town's next rank waited for, and how often the player noticed that. For the other towns there is <see cref="OtherWaits"/>.
    /// </summary>
    public Dictionary<string, int> Waits { get; } = [];
    public Dictionary<string, int> OtherWaits { get; } = [];

    private void WaitFor(string reason)
    {
        Dictionary<string, int> waits = Towns.currentTown is { } town && Param.GetValue(town, Param.Rank) < game.Rank ? OtherWaits : Waits;
        waits[reason] = waits.GetValueOrDefault(reason) + weight_;
    }

    /// <summary>How often the player looks at the realm before thinking of building and trade again.</summary>
    private const int Leisure = 4;
    private int looks_, weight_ = 1;

    public void Act()
    {
        bool hasLeisure = looks_++ % Leisure == 0;
        greeted_.Clear();
        CountFallen();
        if (hasLeisure)
        {
            FoundTown();
            CountBuildings();
        }
        foreach (Entity town in Towns.townsCache)
        {
            Towns.SetCurrentTown(town);
            RaiseRank(town);
            if (hasLeisure) Manage(town);
            Train(town);
            Explore(town);
            ConquerCave(town);
        }
        Game.Get<StaminaSystem>().CollectStaminaFromAllFacilities();
        FaceLandlords();
        if (!hasLeisure || Towns.townsCache.Length == 0) return;
        OpenStrongboxes();
        RunErrands();
        BuyRights();
        Teach();
        Relocate();
        Spend();
    }

    private void Manage(Entity town)
    {
        weight_ = Leisure;
        CallPeople(town);
        GivePlots(town);
        EmptyCarts(town);
        OpenShop(town);
        FindLodgings(town);
        CareForFamilies(town);
        HatchEggs(town);
        Build(town);
        Improve(town);
        Study(town);
        SendMiners(town);
        WelcomeGuests(town);
        BuyParts(town);
        SellSurplus(town);
        Survey(town);
        SendCarter(town);
        ManTower(town);
        Exhibit(town);
        Refill(town);
        weight_ = 1;
    }

    private static bool Pay(params Cost[] costs)
    {
        if (!State.CheckCost(costs)) return false;
        foreach (Cost cost in costs) State.PayCost(cost.Value, cost.Currency, cost.PointType);
        return true;
    }
}
