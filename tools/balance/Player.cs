namespace balance;

/// <summary>
/// A sensible player: looks at the realm every five seconds and does what is possible and useful. Change the order or a number here
/// to try another way of playing.
/// </summary>
internal sealed partial class Player(Game game)
{
    /// <summary>Frames between two looks.</summary>
    public const int Pause = 100;

    private static AppData State => Game.State;
    private static World World => Game.World;
    private static TownSystem Towns => Game.Get<TownSystem>();

    /// <summary>What the next rank waited for, in looks.</summary>
    public Dictionary<string, int> Waits { get; } = [];

    private void WaitFor(string reason) => Waits[reason] = Waits.GetValueOrDefault(reason) + 1;

    public void Act()
    {
        FoundTown();
        CountBuildings();
        foreach (Entity town in Towns.townsCache)
        {
            Towns.SetCurrentTown(town);
            CallPeople(town);
            RaiseRank(town);
            GivePlots(town);
            EmptyCarts();
            OpenShop(town);
            FindLodgings(town);
            CareForFamilies(town);
            HatchEggs(town);
            Build(town);
            Improve(town);
            Study(town);
            SendMiners(town);
            Train(town);
            WelcomeGuests(town);
            BuyParts(town);
            Explore(town);
            ConquerCave(town);
            SellSurplus(town);
            Survey(town);
            SendCarter(town);
            ManTower(town);
        }
        Game.Get<StaminaSystem>().CollectStaminaFromAllFacilities();
        FaceLandlords();
        OpenStrongboxes();
        RunErrands();
        BuyRights();
        Spend();
    }

    private static bool Pay(params Cost[] costs)
    {
        if (!State.CheckCost(costs)) return false;
        foreach (Cost cost in costs) State.PayCost(cost.Value, cost.Currency, cost.PointType);
        return true;
    }
}
