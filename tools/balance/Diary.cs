namespace balance;

/// <summary>Writes down when a rank was reached, what was new, and what the player waited for.</summary>
internal sealed class Diary(Game game, Player player)
{
    private const double FirstHour = 60;
    private static readonly int[] materials_ = [Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone];

    private readonly HashSet<(string, int)> known_ = [];
    private readonly List<(double Minute, string What)> news_ = [];
    private readonly int[] empty_ = new int[materials_.Length], full_ = new int[materials_.Length];
    private int rank_, looks_, newsOfRank_;
    private double rankBegan_, lastRankTook_;

    public void Write()
    {
        looks_++;
        Note("plan", Data.mapChipData, row => ((MapChipData)row).Check(MapChipData.FLAG_PLACABLE) && ((MapChipData)row).facilityData.hasStock, row => ((MapChipData)row).name);
        Note("job", Data.jobData, row => row.isFound, row => ((JobData)row).name);
        Note("house", Data.houseData, row => row.isFound, row => ((HouseData)row).name);
        Note("item", Data.itemData, row => row.isFound, row => ((ItemData)row).name);
        Note("gear", Data.equipData, row => row.isFound, row => ((EquipData)row).name);
        Note("guide", Data.tutorialData, row => ((TutorialData)row).isEnd, row => ((TutorialData)row).id.ToString());
        Note("study", Data.researchData, row => row.isFound, row => ((ResearchData)row).nameText);
        AreaSystem areas = Game.Get<AreaSystem>();
        for (int i = known_.Count(pair => pair.Item1 == "district"); i < areas.CountExploredArea(); i++) Add("district", i, "");
        foreach (Entity town in Towns)
        {
            Add("town", town.town.id, town.town.name);
            for (int i = 0; i < materials_.Length; i++)
            {
                int value = Param.GetValue(town, materials_[i]), max = Param.GetMaxValue(town, materials_[i]);
                if (value == 0) empty_[i]++;
                else if (value >= max) full_[i]++;
            }
        }
        if (game.Rank <= rank_) return;
        WriteRank();
    }

    private static Entity[] Towns => Game.Get<TownSystem>().townsCache;

    private void WriteRank()
    {
        double took = game.Minutes - rankBegan_;
        string waits = string.Join(", ", player.Waits.OrderByDescending(pair => pair.Value).Take(4).Select(pair => $"{pair.Key} {100 * pair.Value / looks_}%"));
        string stocks = string.Join(' ', materials_.Select((id, i) => $"{Param.PicKeys[id]} {Towns.Sum(town => Param.GetValue(town, id))}" + (empty_[i] > looks_ / 2 ? "!" : full_[i] > looks_ / 2 ? "+" : "")));
        Console.WriteLine($"rank {game.Rank,2} at {game.Minutes,6:0.0} min (+{took:0.0}{(lastRankTook_ > 0 ? $", x{took / lastRankTook_:0.0}" : "")})  new: {news_.Count - newsOfRank_}  "
            + $"people {RealmSystem.CountResidnets(Game.World, false)}, towns {Towns.Length}, districts {Game.Get<AreaSystem>().CountExploredArea()}  {stocks}  waited for: {waits}");
        (rank_, rankBegan_, lastRankTook_, looks_, newsOfRank_) = (game.Rank, game.Minutes, took, 0, news_.Count);
        player.Waits.Clear();
        Array.Clear(empty_);
        Array.Clear(full_);
    }

    private void Note(string kind, BaseData?[] table, Predicate<BaseData> isThere, Func<BaseData, string> getName)
    {
        foreach (BaseData? row in table)
            if (row != null && isThere(row)) Add(kind, row.id, getName(row));
    }

    private void Add(string kind, int id, string name)
    {
        if (known_.Add((kind, id)))
        {
            news_.Add((game.Minutes, $"{kind} {name}"));
        }
    }

    public void Sum()
    {
        if (looks_ > 0) WriteRank();
        double[] minutes = [0, .. news_.Select(news => news.Minute).Where(minute => minute < FirstHour), Math.Min(FirstHour, game.Minutes)];
        int longest = Enumerable.Range(1, minutes.Length - 1).MaxBy(i => minutes[i] - minutes[i - 1]);
        Console.WriteLine($"Longest time without anything new in the first hour: {minutes[longest] - minutes[longest - 1]:0.0} min, from minute {minutes[longest - 1]:0.0}");
    }
}
