namespace balance;

/// <summary>Writes down when a rank was reached, what was new, what the player waited for and how the residents spent their time.</summary>
internal sealed class Diary(Game game, Player player, bool goesOn)
{
    private const double FirstHour = 60, LongestPause = 3, SteepestRise = 1.5, LongWait = 20;
    /// <summary>A trouble that lasts for so many ranks in a row is reported.</summary>
    private const int ManyRanks = 4;
    /// <summary>A trouble is reported if more than one of every Many people has it. Whoever has less than Hurt percent of their HP counts as hurt.</summary>
    private const int Many = 4, Hurt = 30;
    /// <summary>
    /// A rank that lasts less than ShortRank minutes leaves no time to try what it brings. Two ranks in a row that each last more than LongRank minutes drag
    /// on.
    /// </summary>
    private const double ShortRank = 4, LongRank = 24;
    private const int FirstSlowRank = 5, StudyRanks = 3, FirstStudiousRank = 10;
    /// <summary>
    /// How often something new should come, in minutes: within each HalfHour every OneThingIn on average. Two new things should never be further apart than
    /// LongestDrought, and two big ones never further than LongestWait.
    /// </summary>
    private const double OneThingIn = 3, LongestDrought = 12, HalfHour = 30, LongestWait = 35;
    /// <summary>From rank SteadyRank on, the number of districts that are awake may be at most Lag below the rank.</summary>
    private const int SteadyRank = 40, Lag = 12;
    /// <summary>The last district should wake at most so many minutes before or after the highest rank is reached: that's one evening.</summary>
    private const double Together = 90;
    /// <summary>How long the whole game should take, in hours.</summary>
    private const double ShortestGame = 20, LongestGame = 24;
    /// <summary>A plan that nobody has built after so many minutes seems to be of no use.</summary>
    private const double TimeToBuild = 150;
    /// <summary>Beyond this rank it's a fault when nobody has lived one of the parts of the game that <see cref="Chronicle"/> lists.</summary>
    private const int LateRank = 40;
    private const int LooksAtLives = 3;
    private static readonly int[] materials_ = [Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone];
    private static readonly Dictionary<int, string> occupations_ = typeof(ecs.HumanComponent).GetFields()
        .Where(field => field.IsLiteral && field.Name.StartsWith("STATE_"))
        .DistinctBy(field => (int)field.GetRawConstantValue()!)
        .ToDictionary(field => (int)field.GetRawConstantValue()!, field => field.Name[6..].ToLowerInvariant().Replace('_', ' '));

    private readonly HashSet<(string, object)> known_ = [];
    private readonly List<(double Minute, string What)> news_ = [];
    /// <summary>For each material: how often a town had none of it, or full stores, when the diary looked at it, and how much came in.</summary>
    private readonly int[] empty_ = new int[materials_.Length], full_ = new int[materials_.Length], gained_ = new int[materials_.Length];
    private readonly int[] scarceRanks_ = new int[materials_.Length], idleRanks_ = new int[materials_.Length];
    private readonly Dictionary<(int Town, int Material), int> stocks_ = [];
    private readonly Dictionary<string, int> doings_ = [];
    private readonly HashSet<int> built_ = [];
    /// <summary>At which rank of a town each study was found.</summary>
    private readonly Dictionary<int, int> studyRanks_ = [];
    private readonly Chronicle chronicle_ = new(player);
    private readonly SortedSet<string> faults_ = [];
    /// <summary>Who lay on the ground when the diary last looked at the realm.</summary>
    private readonly HashSet<Entity> fallen_ = [];
    private int rank_, looks_, newsOfRank_, falls_, allFalls_;
    /// <summary>Sums of how many people there were each time the diary looked at the realm: all of them, those without a home, and the hurt.</summary>
    private int people_, homeless_, hurt_;
    private int purse_ = int.MaxValue, glints_;
    /// <summary>How many cells of fog were pushed back and Dozers beaten when this rank began. Both bring a town its points.</summary>
    private int pushed_ = Pushed, beaten_ = Beaten;
    private int homelessRanks_, hurtRanks_, idleThinkers_;
    /// <summary>Towns that had no Warm Spring when the previous rank ended.</summary>
    private readonly HashSet<Entity> springless_ = [];
    /// <summary>With fewer people than this a town needs no Warm Spring: they carry each other home.</summary>
    private const int Village = 4;
    private bool isHourTold_ = goesOn;
    private readonly bool isWhole_ = !goesOn;
    /// <summary>What the player has waited for most of the time, for how many ranks in a row and how many minutes.</summary>
    private readonly Dictionary<string, (int Ranks, double Minutes)> longWaits_ = [];
    private double? highestRankAt_, feastAt_;
    private double rankBegan_, lastRankTook_, toldWait_;

    private static int Pushed => Game.State.save.ints![AppData.SAVEI_CLOUD_REMOVED_NUM];
    private static int Beaten => Data.monsterData.Sum(row => row is MonsterData monster ? monster.defeatCount : 0);

    private static Entity[] Towns => Game.Get<TownSystem>().townsCache;

    /// <summary>After so many minutes without anything new, the player holds the button that lets time pass faster.</summary>
    public bool IsDull => game.Minutes - (news_.Count == 0 ? 0 : news_[^1].Minute) > Dull;

    private const double Dull = 7;

    /// <summary>How many reports on the town's rank have been written.</summary>
    public int Words { get; private set; }

    public void Write()
    {
        looks_++;
        int knownBefore = news_.Count;
        if (looks_ % LooksAtLives == 0)
        {
            chronicle_.Write(game.Minutes);
            foreach (string life in chronicle_.Lived) Add("life", life, life);
        }
        Note("plan", Data.mapChipData, row => IsPlan((MapChipData)row), row => ((MapChipData)row).name);
        Note("job", Data.jobData, row => row.isFound, row => ((JobData)row).name);
        Note("house", Data.houseData, row => row.isFound, row => ((HouseData)row).name);
        Note("item", Data.itemData, row => row.isFound, row => ((ItemData)row).name);
        Note("gear", Data.equipData, row => row.isFound, row => ((EquipData)row).name);
        Note("guide", Data.tutorialData, row => ((TutorialData)row).isEnd, row => ((TutorialData)row).id.ToString());
        Note("study", Data.researchData, row => row.isFound, row => ((ResearchData)row).nameText);
        Note("event", Data.eventData, row => ((EventData)row).isExecuted, row => row.id.ToString());
        Note("curio", Data.valuableData, row => ((ValuableData)row) is { purcahsed: true } or { isInStock: true }, row => ((ValuableData)row).name);
        Note("skill", Data.skillData, row => row.isFound, row => ((SkillData)row).name);
        Note("Dozer", Data.monsterData, row => ((MonsterData)row).defeatCount > 0, row => ((MonsterData)row).name);
        Note("find", Data.collectionData, row => row.isFound, row => ((CollectionData)row).name);
        Note("trophy", Data.trophyData, row => ((TrophyData)row).isCompleted, row => ((TrophyData)row).name);
        glints_ += Math.Max(Game.State.GetCoin() - purse_, 0);
        AreaSystem areas = Game.Get<AreaSystem>();
        for (int i = known_.Count(pair => pair.Item1 == "district"); i < areas.CountExploredArea(); i++) Add("district", i, i.ToString());
        if (Player.IsIslandAwake) feastAt_ ??= game.Minutes;
        if (game.Rank == Data.rankData.Length - 1) highestRankAt_ ??= game.Minutes;
        foreach (Entity town in Towns)
        {
            Add("town", town.town.id, town.town.name);
            for (int i = 0; i < materials_.Length; i++)
            {
                int value = Game.State.GetPoint(materials_[i], town);
                gained_[i] += Math.Max(value - stocks_.GetValueOrDefault((town.town.id, i), value), 0);
                if (value == 0) empty_[i]++;
                // Only the highest town counts: the stores of small towns are always full.
                else if (Param.GetValue(town, Param.Rank) == game.Rank && value >= Game.State.GetMaxPoint(materials_[i], town)) full_[i]++;
            }
            foreach (Entity e in TownSystem.GetResidents(Game.World, town, inFrined: false))
            {
                if (e.ai.state != ecs.HumanComponent.STATE_DOWN) fallen_.Remove(e);
                else if (fallen_.Add(e)) (falls_, allFalls_) = (falls_ + 1, allFalls_ + 1);
                people_++;
                if (!e.resident.isLivingHouse) homeless_++;
                if (Param.GetRate(e, Param.HP) < Hurt) hurt_++;
                string doing = occupations_.GetValueOrDefault(e.ai.state, "other");
                doings_[doing] = doings_.GetValueOrDefault(doing) + 1;
            }
        }
        foreach (Entity e in Game.World.GetSubSet(ComponentType.Facility))
            if (e is { hasMapChip: true, hasConstruction: false } && built_.Add(e.mapChip.dataId)) Add("building", e.mapChip.dataId, e.mapChip.data.name);
        foreach (ResearchData study in Data.researchData)
            if (study is { isFound: true }) studyRanks_.TryAdd(study.id, game.Rank);
        if (game.Rank > rank_) WriteRank(knownBefore);
        else if (game.Minutes - Math.Max(rankBegan_, toldWait_) >= LongWait) TellWait();
        if (game.Minutes < FirstHour || isHourTold_) return;
        isHourTold_ = true;
        TellFirstHour();
    }

    private static bool IsPlan(MapChipData row) => row.isFound && row.Check(MapChipData.FLAG_PLACABLE) && row.facilityData.hasStock;

    /// <summary>Keeps what the realm has by now. What comes in after this counts as a gain.</summary>
    public void Remember()
    {
        purse_ = Game.State.GetCoin();
        foreach (Entity town in Towns)
            for (int i = 0; i < materials_.Length; i++) stocks_[(town.town.id, i)] = Game.State.GetPoint(materials_[i], town);
    }

    /// <param name="newsBefore">How many news there were before the new rank was noticed. Later ones count for the next rank.</param>
    private void WriteRank(int newsBefore)
    {
        Words++;
        double took = game.Minutes - rankBegan_;
        string[] news = [.. news_.Take(newsBefore).Skip(newsOfRank_).Select(pair => pair.What)];
        string stocks = string.Join(' ',
            materials_.Select((id, i) => $"{Param.PicKeys[id]} {Towns.Sum(town => Game.State.GetPoint(id, town))}/"
            + $"{Towns.Sum(town => Game.State.GetMaxPoint(id, town))}"
            + $"{(IsMost(empty_[i]) ? "!" : IsMost(full_[i] * Towns.Length) ? "+" : "")} (+{gained_[i] / Math.Max(took, 1):0})"));
        Console.WriteLine($"rank {game.Rank,2} at {game.Minutes,6:0.0} min (+{took:0.0}{(lastRankTook_ > 0 ? $", x{took / lastRankTook_:0.0}" : "")})  "
            + $"people {RealmSystem.CountResidnets(Game.World, includeFriend: false)}, towns {Towns.Length}, "
            + $"districts {Game.Get<AreaSystem>().CountExploredArea()}, "
            + $"won {GetWins(AppData.SAVEI_BOSS_BATTLE_SORTIE_COUNT, AppData.SAVEI_BOSS_BATTLE_LOSE_COUNT)} landlords, "
            + $"{GetWins(AppData.SAVEI_DUNGEON_SORTIE_COUNT, AppData.SAVEI_DUNGEON_LOSE_COUNT)} caves, "
            + $"{Pushed - pushed_} cells of fog pushed back, {Beaten - beaten_} Dozers beaten, {glints_} glints earned, {CountPennies()} pennies, "
            + $"{CountShops()} shops, {Game.State.save.ints![AppData.SAVEI_TOTAL_VISITOR_NUM]} guests  {stocks}");
        if (rank_ > 0)
        {
            Console.WriteLine($"    new: {string.Join(", ", news)}");
            Console.WriteLine($"    waited for: {GetShares(player.Waits, looks_)}  elsewhere: {GetShares(player.OtherWaits, looks_)}  people: "
                + $"{GetShares(doings_, doings_.Values.Sum())}, {falls_ / Math.Max(took, 1):0.0} fell a minute");
        }
        if (lastRankTook_ > 0 && took > Math.Max(SteepestRise * lastRankTook_, LongRank) && !Array.Exists(news, IsToDo))
            faults_.Add($"rank {game.Rank} took {took / lastRankTook_:0.0} times as long as the one before it, with nothing new to do");
        for (int i = 0; i < materials_.Length; i++)
        {
            scarceRanks_[i] = IsMost(empty_[i]) ? scarceRanks_[i] + 1 : 0;
            idleRanks_[i] = IsMost(full_[i] * Towns.Length) ? idleRanks_[i] + 1 : 0;
            if (scarceRanks_[i] >= ManyRanks) faults_.Add($"{Param.PicKeys[materials_[i]]} ran out for {ManyRanks} ranks or more");
            if (idleRanks_[i] >= ManyRanks) faults_.Add($"{Param.PicKeys[materials_[i]]} lay about for {ManyRanks} ranks or more");
        }
        Complain(took);
        (rank_, rankBegan_, lastRankTook_, looks_, newsOfRank_) = (game.Rank, game.Minutes, rank_ > 0 ? took : 0, 0, newsBefore);
        (pushed_, beaten_) = (Pushed, Beaten);
        glints_ = falls_ = people_ = homeless_ = hurt_ = 0;
        player.Waits.Clear();
        player.OtherWaits.Clear();
        doings_.Clear();
        Array.Clear(empty_);
        Array.Clear(full_);
        Array.Clear(gained_);
    }

    /// <summary>Notes what players would grumble about in the rank that's over.</summary>
    private void Complain(double took)
    {
        // A rank may be short when its builders were done overnight. The rank at which the game ends isn't over, so it may be short, too.
        if (rank_ >= FirstSlowRank && game.Rank > rank_ && took < ShortRank && rankBegan_ > game.EveningBegan)
            faults_.Add($"rank {rank_} lasted only {took:0.0} minutes");
        // A few ranks after new studies were found, at least one of them should be done. Early ranks are left out, as a single thinker does all studies there.
        int[] studies = [.. studyRanks_.Where(pair => pair.Value == game.Rank - StudyRanks).Select(pair => pair.Key)];
        if (rank_ >= FirstStudiousRank && studies.Length > 0)
        {
            idleThinkers_ = Game.Get<ResearchSystem>().researches.Any(study => study.researchCount > 0 && Array.IndexOf(studies, study.data.id) != -1)
                ? 0 : idleThinkers_ + 1;
            if (idleThinkers_ >= ManyRanks)
                faults_.Add($"at rank {game.Rank} nothing had been studied of what came with {ManyRanks} ranks, the last of them {game.Rank - StudyRanks}");
        }
        // A single rank may last half an hour. Two in a row that last more than LongRank minutes each drag on.
        if (took > HalfHour || Math.Min(took, lastRankTook_) > LongRank) faults_.Add($"rank {rank_} lasted {took:0} minutes");
        foreach ((string reason, int count) in player.Waits.Concat(player.OtherWaits))
            if (reason.StartsWith("room for") && 2 * count > looks_) faults_.Add($"there was no {reason} at rank {rank_}");
        // Every rank waits for its points and its builders, so neither counts as a trouble.
        foreach (string reason in longWaits_.Keys.Union(player.Waits.Keys).Except(["rank points", "builders of the rank"]).ToArray())
        {
            (int ranks, double minutes) = longWaits_.GetValueOrDefault(reason);
            bool lasts = 2 * player.Waits.GetValueOrDefault(reason) > looks_;
            longWaits_[reason] = lasts ? (ranks + 1, minutes + took) : (0, 0);
            // The first ranks are over in minutes, so a few of them are no long wait.
            if (lasts && ranks + 1 >= ManyRanks && minutes + took >= HalfHour)
                faults_.Add($"most of the time waited for {reason} for {ManyRanks} ranks or more");
        }
        if (rank_ >= SteadyRank && Game.Get<AreaSystem>().CountExploredArea() is var districts && districts < rank_ - Lag)
            faults_.Add($"only {districts} districts were awake at rank {rank_}");
        homelessRanks_ = rank_ >= FirstSlowRank && Many * homeless_ > people_ ? homelessRanks_ + 1 : 0;
        hurtRanks_ = Many * hurt_ > people_ ? hurtRanks_ + 1 : 0;
        if (homelessRanks_ >= ManyRanks) faults_.Add($"many had no home for {ManyRanks} ranks or more, the last at rank {rank_}");
        if (hurtRanks_ >= ManyRanks) faults_.Add($"many were hurt for {ManyRanks} ranks or more, the last at rank {rank_}");
        // A town without a Warm Spring is only noted when it lacks one at the end of two ranks in a row: a spring that raiders have broken is mended soon.
        foreach (Entity town in Towns)
            if (rank_ == 0 || Param.GetValue(town, Param.Rank) <= 2 || IsHamlet(town) || HasSpring(town)) springless_.Remove(town);
            else if (!springless_.Add(town)) faults_.Add($"{town.town.name} had no Warm Spring for long, the last at rank {rank_}");
        if (Game.Get<TrophySystem>().ReceivableCount > ManyRanks)
            faults_.Add($"{Game.Get<TrophySystem>().ReceivableCount} rewards lay uncollected at rank {rank_}");
    }

    private static bool IsHamlet(Entity town) => TownSystem.GetResidents(Game.World, town, inFrined: false).Count() < Village;

    private static bool HasSpring(Entity town) => Game.World.GetSubSet(ComponentType.Facility).entities.Any(e => e.hasMapChip && e.facility.belongTown == town
        && e.facility.data.Check(FacilityData.FLAG_FULL_RECOVERY_FACILITY));

    /// <summary>Tells what a rank that lasts long is waiting for, before it's over.</summary>
    private void TellWait()
    {
        toldWait_ = game.Minutes;
        Words++;
        Console.WriteLine($"  (still rank {rank_} at {game.Minutes:0} min, {Game.Get<AreaSystem>().CountExploredArea()} districts, "
            + $"{CountPennies()} pennies, waits for: {GetShares(player.Waits, looks_)})");
    }

    private static int CountShops() => Game.World.GetSubSet(ComponentType.Land).entities
        .Count(land => land.land is { isHouseSetupFinished: true, houseData.type: HouseData.TYPE_STORE });

    private static int CountPennies() => Towns.Sum(town => Game.State.GetCoinDeposit(town, ItemData.CopperCoinItem!));

    private static string GetWins(int tries, int defeats) => $"{Game.State.save.ints![tries] - Game.State.save.ints[defeats]} of {Game.State.save.ints[tries]}";

    private bool IsMost(int looks) => looks > looks_ * Math.Max(Towns.Length, 1) / 2;

    private static string GetShares(Dictionary<string, int> counts, int all) =>
        string.Join(", ", counts.OrderByDescending(pair => pair.Value).Take(6).Select(pair => $"{pair.Key} {100 * pair.Value / Math.Max(all, 1)}%"));

    /// <summary>Whether news gives the player something to do: somebody to call, or something to build, to learn or to conquer.</summary>
    private static bool IsToDo(string news) => news.Split(' ')[0] is "plan" or "job" or "house" or "study" or "district" or "town" or "guide";

    private void Note(string kind, BaseData?[] table, Predicate<BaseData> isThere, Func<BaseData, string> getName)
    {
        foreach (BaseData? row in table)
            if (row != null && isThere(row)) Add(kind, row.id, getName(row));
    }

    private void Add(string kind, object id, string name)
    {
        if (known_.Add((kind, id))) news_.Add((game.Minutes, $"{kind} {name}"));
    }

    /// <summary>Whether news is something that a player would tell others about.</summary>
    private static bool IsBig(string news) => news.Split(' ')[0] is "plan" or "job" or "house" or "Dozer" or "town" or "building" or "life";

    /// <summary>Reports half hours with too little that's new, and long pauses without anything new or anything big.</summary>
    private void ComplainOfDroughts()
    {
        double[] all = [.. news_.Select(news => news.Minute)], big = [.. news_.Where(news => IsBig(news.What)).Select(news => news.Minute)];
        for (double start = 0; start + HalfHour <= game.Minutes; start += HalfHour)
            if (all.Count(minute => minute >= start && minute < start + HalfHour) is var count && count * OneThingIn < HalfHour)
                faults_.Add($"only {count} new things in the half hour from minute {start:0}");
        foreach ((double start, double end) in GetPauses(all, LongestDrought)) faults_.Add($"nothing new for {end - start:0} minutes from minute {start:0}");
        foreach ((double start, double end) in GetPauses(big, LongestWait)) faults_.Add($"nothing big for {end - start:0} minutes from minute {start:0}");
        (double Start, double End)[] pauses = [.. GetPauses(all, OneThingIn)];
        double longest = pauses.Select(pause => pause.End - pause.Start).DefaultIfEmpty().Max();
        Console.WriteLine($"Something new in {game.Minutes / Math.Max(all.Length, 1):0.0} minutes, something big in "
            + $"{game.Minutes / Math.Max(big.Length, 1):0.0}. Pauses of more than {OneThingIn} minutes: {pauses.Length}, the longest {longest:0.0}");
    }

    private IEnumerable<(double Start, double End)> GetPauses(double[] minutes, double least) =>
        minutes.Prepend(0).Zip(minutes.Append(game.Minutes)).Where(pause => pause.Second - pause.First > least);

    /// <summary>The last district and the highest rank should come at about the same time, and the whole game take as long as planned.</summary>
    private void ComplainOfTheEnd()
    {
        if (highestRankAt_ is { } top && Math.Abs((feastAt_ ?? game.Minutes) - top) is var apart && apart > Together)
            faults_.Add($"the last district woke {apart:0} minutes {(feastAt_ < top ? "before" : "after")} the highest rank"
                + (feastAt_ == null ? ", or later" : ""));
        double hours = game.Minutes / 60;
        if (isWhole_ && game.IsOver && Math.Round(hours) is < ShortestGame or > LongestGame) faults_.Add($"the game took {hours:0.0} hours");
    }

    private IEnumerable<MapChipData> GetIdlePlans() =>
        Data.mapChipData.Where(row => row is { type: not MapChipData.TYPE_COMMAND } && IsPlan(row) && !built_.Contains(row.id));

    /// <summary>Paths, walls, lamps and carpets are a matter of taste.</summary>
    private static bool IsOfUse(MapChipData row) => row.category is not
            (MapChipData.CATEGORY_TORCH or MapChipData.CATEGORY_SIGNBOARD or MapChipData.CATEGORY_CARPET)
        && row.type is MapChipData.TYPE_BUILDING or MapChipData.TYPE_FURNITURE or MapChipData.TYPE_WAREHOUSE or MapChipData.TYPE_FARMING
            or MapChipData.TYPE_PASTURE;

    private void TellFirstHour()
    {
        double[] minutes = [0, .. news_.Select(news => news.Minute).Where(minute => minute < FirstHour), Math.Min(FirstHour, game.Minutes)];
        string[] pauses = [.. minutes.Skip(1).Zip(minutes, (end, start) => (start, end)).Where(pause => pause.end - pause.start > LongestPause)
            .Select(pause => $"{pause.end - pause.start:0.0} from minute {pause.start:0}, after {news_.FindLast(news => news.Minute <= pause.start).What}")];
        if (pauses.Length > 0) faults_.Add($"minutes without anything new in the first hour: {string.Join(", ", pauses)}");
        Console.WriteLine($"  (first hour: {(pauses.Length == 0 ? "always something new" : "nothing new for " + string.Join(", ", pauses))}; "
            + $"{allFalls_} times somebody fell)");
    }

    public void Sum()
    {
        if (looks_ > 1) WriteRank(news_.Count);
        if (!isHourTold_) TellFirstHour();
        chronicle_.Write(game.Minutes);
        if (game.Rank > LateRank) faults_.UnionWith(chronicle_.Missing.Select(name => $"nobody lived what {name} bring"));
        ComplainOfDroughts();
        ComplainOfTheEnd();
        var plans = news_.Where(news => news.What.StartsWith("plan ")).ToDictionary(news => news.What[5..], news => news.Minute);
        faults_.UnionWith(GetIdlePlans().Where(IsOfUse).Select(row => row.name)
            .Where(name => game.Minutes - plans.GetValueOrDefault(name, game.Minutes) > TimeToBuild)
            .Select(name => $"nobody built the {name}, known since minute {plans[name]:0}"));
        Console.WriteLine(faults_.Count == 0 ? "Nothing to complain about." : "To look at:\n    " + string.Join("\n    ", faults_));
        chronicle_.Print();
        Console.WriteLine("Plans that were never built: " + string.Join(", ", GetIdlePlans().Select(row => row.name)));
    }
}
