using resource;

namespace ecs;

// The rank of a town, and the buttons over its hall.
public sealed partial class TownSystem
{
    private const int HighestRank = 99;
    private const int EventTownRank = 83;
    /// <summary>Towns with this id or a higher one get the second of the two bonuses that a rank has.</summary>
    private const int FirstLaterTownId = 8;
    private const int HighestKingRank = 6;
    /// <summary>How many dots the signs stand above a hall, so that its roof is free, and how many dots lie from one sign to the next.</summary>
    private const int SignsAbove = 110, SignStep = 42;

    private static readonly int[] abilityMaxIds_ = [Param.HP, Param.MP, Param.Energy];
    private static readonly int[] abilityIds_ =
    [
        Param.Attack, Param.Defense, Param.Agility, Param.Luck, Param.PocketMoney, Param.Intelligence, Param.Dexterity, Param.Gathering,
        Param.Movement, Param.Love,
    ];

    public static int GetMaxTownRank() =>
        Math.Min(Define.DEFAULT_MAX_TOWN_RANK + ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_TOWN_RANK), HighestRank);

    /// <summary>Whether curios can still raise the highest rank that towns can reach.</summary>
    internal static bool CanRaiseLimit => GetMaxTownRank() < HighestRank;

    public static bool IsMaxTownRank(Entity town) => town.parameter[Param.Rank].value >= GetMaxTownRank();

    public static bool CanRankup(Entity town)
    {
        Parameter rank = town.parameter[Param.Rank];
        // A hall that has just come down has no data any more.
        return town.town.townhall.facility is { isUpgrading: false } && rank.value < rank.maxValue && rank.exp >= rank.maxExp;
    }

    public bool AnyTownCanRankup() => Array.Exists(townsCache, town => CanRankup(town) && !IsMaxTownRank(town));

    /// <summary>The halls that can rise to their next rank now. The items that all towns share suffice for all of these halls together.</summary>
    /// <param name="first">The hall that takes from the shared items before the others do.</param>
    internal Entity[] FindReadyHalls(Entity first)
    {
        Dictionary<ItemData, int> taken = [];
        return [.. townsCache.Where(ShowsRankup).Select(town => town.town.townhall).OrderBy(hall => hall != first)
            .Where(hall => UpgradeSystem.CanPay(hall) && FacilitySystem.TakesSharedItems(hall, taken))];
    }

    /// <summary>The realm's best rank so far and each tenth one of a town are celebrated. The others are told at the edge of the map.</summary>
    internal static bool IsGreatRank(int rank) => rank > apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] || rank % 10 == 0;

    /// <summary>Raises a town's rank when its hall is ready, with all that the new rank brings.</summary>
    public static bool Rankup(World world, Entity? town)
    {
        if (town.IsNullOrDestroyed() || !CanRankup(town)) return false;
        Parameter rank = town.parameter[Param.Rank];
        rank.exp = 0;
        Param.AddValue(town, Param.Rank, 1);
        int value = rank.value;
        bool isGreat = IsGreatRank(value);
        if (value < rank.maxValue) rank.maxExp = Data.rankData[value + 1].exp;
        RankData current = Data.rankData[value];
        int bonusCoin = town.town.id < FirstLaterTownId ? current.bonusCoin : current.bonusCoin2;
        int room = current.maxResidents - Data.rankData[value - 1].maxResidents;

        Entity townhall = town.town.townhall;
        townhall.parameter[Param.Stamina].SetMaxValue(current.staminaCapacity);
        townhall.parameter[Param.StaminaStock].SetMaxValue(current.staminaPumpCapacity);
        if (townhall.facility.data.level <= value) townhall.facility.data.Levelup();
        // A town's rank limits the level at which its buildings help their neighbours.
        world.GetSystem<AroundEffectSystem>().RenewAll();
        FacilitySystem.UpdateAndRecoveryFacilityMaxHp(townhall);
        FacilitySystem.RaiseToRank(town);
        if (value % 10 == 0) apdat_.ExecEvent(EventTownRank);
        if (apdat_.save.ints![AppData.SAVEI_BEST_TOWN_RANK] < value)
        {
            apdat_.save.ints[AppData.SAVEI_BEST_TOWN_RANK] = value;
            world.GetSystem<TownSystem>().EnlargeHalls();
            if (value % Define.TOWN_RANK_INTERVAL_OF_KING_RANK_UP == 0 && RealmSystem.GetKing(world) is { } king && king.human.job.rank != HighestKingRank)
                apdat_.Show(SubForm.CreateKingRankUp(king));
            if (value == HighestRank) apdat_.Show(SubForm.CreateWorldDomination(town));
            if (value % 5 == 0) apdat_.Show(SubForm.CreateHighscore(CalcHighscoreValues(world, town)));
        }
        apdat_.AddCoin(bonusCoin, system.coin.MyCoin.LOGTYPE_GAME, SubForm.TYPE_RANK_UP);
        RankUp.Tell(value, bonusCoin, room, isGreat);
        world.GetSystem<HighSpeedModeSystem>().Reward();
        // With every tenth rank the hall reaches further.
        world.GetSystem<TownSystem>().UnlockChests(GetTownAreaExpansionRect(townhall));
        world.GetSystem<TownSystem>().TakeReached();
        // News of the studies that a rank opens waits for the letter with the rank's presents, so that the player is told of both at once.
        apdat_.frmGame_?.AwaitPresents();
        world.GetSystem<ResearchSystem>().CheckAndFindResearches();
        return true;
    }

    public static int[] CalcHighscoreValues(World world, Entity town)
    {
        TownSystem towns = world.GetSystem<TownSystem>();
        long defeats = Data.monsterData.Sum(monster => (long)(monster?.defeatCount ?? 0));
        long points = 0;
        long abilities = 0;
        foreach (Entity each in towns.townsCache)
        {
            foreach (int id in each.parameter.keys)
                if (id is not (Param.Coin or Param.Energy or Param.Rank)) points += each.parameter.GetValue(id);
            foreach (Entity resident in GetResidents(world, each, inFrined: false))
            {
                foreach (int id in abilityMaxIds_) abilities += Param.GetMaxValue(resident, id);
                foreach (int id in abilityIds_) abilities += Param.Get(resident, id)?.value ?? 0;
            }
        }
        return
        [
            world.realmEntity.realm.peaceRate,
            Clamp(defeats),
            Clamp(points),
            Clamp(abilities),
            town.parameter[Param.Rank].value,
            RealmSystem.CountResidnets(world, includeFriend: true),
            Data.equipData.Count(row => row is { isFound: true } && row.GetTotalParamValue(null) > 0),
            Data.itemData.Count(row => row is { isFound: true, category: ItemData.CATEGORY_GLOBAL_ITEM or ItemData.CATEGORY_ITEM }),
            Data.mapChipData.Count(row => row is { isFound: true } && row.Check(MapChipData.FLAG_PLACABLE)),
        ];

        static int Clamp(long value) => (int)Math.Min(value, int.MaxValue);
    }

    /// <summary>Adds the rank points that a flying star has brought to a town's hall. Also called when people gain experience, but does nothing then.</summary>
    private void OnGetExp(GetExpEventArgs e)
    {
        if (!e.Entity.hasTown || Param.Get(e.Entity, e.ParamId) is not { } parameter) return;
        int old = parameter.exp;
        parameter.exp = (int)Math.Clamp((long)old + parameter.expBuf, 0, parameter.maxExp);
        parameter.expBuf = 0;
        if (parameter.exp >= parameter.maxExp && old < parameter.maxExp)
            InfoSystem.AddPopup(world_, Language.LT("<0> ﾗﾝｸﾎﾟｲﾝﾄ満ﾀﾝ!", e.Entity.town.shownName));
    }

    public void DrawDynamic(Graphics g)
    {
        foreach (Entity town in subset_)
        {
            if (ShowsRankup(town))
                DrawButton(g, town, HallSign.Rank, ResGame.RankUpButton, 0, ButtonIds.RankTownUp, !FacilitySystem.CheckLvupItems(town.town.townhall));
            if (!ShowsResidents(town)) continue;
            bool isFull = IsResidentsFull(world_, town);
            DrawButton(g, town, HallSign.Residents, ResGame.AddResident, isFull ? 1 : 0, ButtonIds.AddResident, dark: false);
            if (isFull) DrawCount(g, town);
        }
    }

    private bool ShowsRankup(Entity town) => CanRankup(town) && !IsMaxTownRank(town);

    private bool ShowsResidents(Entity town) =>
        apdat_.CheckStartFlag(AppData.StartFlag.ResidentAdd) && (buttonHideFrame_ >= 0 || !IsResidentsFull(world_, town));

    /// <summary>In the order in which they stand over a hall.</summary>
    internal enum HallSign { Stamina, Rank, Residents }

    /// <summary>
    /// How far from the hall's middle a sign stands. Signs stand side by side, so that the hall is seen below them. Each keeps its place while others are
    /// missing, so that nobody touches the wrong one.
    /// </summary>
    internal static int GetSignX(HallSign sign) => (sign - HallSign.Rank) * SignStep;

    /// <summary>
    /// Writes how many people a town has, and for how many there's room, below the sign for newcomers. That sign is grey while the town is full.
    /// </summary>
    private void DrawCount(Graphics g, Entity town)
    {
        Pos pos = GetSignPos(town, HallSign.Residents);
        Span<char> count = stackalloc char[16];
        if (count.TryWrite($"{CountResidents(world_, town)}/{GetMaxResidents(town)}", out int length))
            apdat_.DrawNumImage(g, count[..length], ResCom.DigitsClock, pos.x, pos.y + 42, Graphics.ANCHOR_CENTER);
    }

    private Pos GetSignPos(Entity town, HallSign sign)
    {
        Pos pos = AppData.ToScreenPos(world_, town.town.townhall.position, offsetsByCamera: true);
        return new Pos(pos.x + GetSignX(sign), pos.y - SignsAbove + frame_ / 10 % 2);
    }

    private void DrawButton(Graphics g, Entity town, HallSign sign, int seb, int frame, int button, bool dark)
    {
        Pos pos = GetSignPos(town, sign);
        if (!apdat_.IsInOffscreen(pos.x - 25, pos.y, 50, 46)) return;
        world_.GetSystem<FacilitySystem>().Signs.Reserve(pos.x, pos.y + 46);
        apdat_.resGame.DrawTouchButton(
            g, GameView.ID_BUTTON, pos.x, pos.y, seb, frame, button << 16 | town.town.id, Graphics.ANCHOR_CENTER, dynamic: true,
            option: TouchOption.Create().Margin(0, 0, 0, 0), dark: dark);
    }

    /// <summary>
    /// Makes the touched town the current one. If its hall was touched and the town has no room for more residents, the hall shows that for a while.
    /// </summary>
    private void OnTouchCamera(Vector2D<int> position)
    {
        // Whoever presses a button doesn't choose the town that happens to lie below it: otherwise that town would pay.
        if (!apdat_.frmGame.MeansPlace) return;
        Vector2D<int> cell = Coordinate.IsometricToCellLocation(position.x, position.y, world_.map.stepX, world_.map.stepZ);
        MapChipData? data = MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true)?.mapChip?.data;
        // Where other towns share the current town's ground, only a touch on a building leads to them.
        if (data?.Check(MapChipData.FLAG_SELECTABLE) != true && IsTownTerritory(currentTown, cell.x, cell.y)) return;
        if (SelectCurrentTown(position) is { isDestroyed: false } town && data?.category == MapChipData.CATEGORY_TOWN_HALL && IsResidentsFull(world_, town))
            buttonHideFrame_ = 0;
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }
            || value >> 16 is not (ButtonIds.AddResident or ButtonIds.RankTownUp) || SearchTown(value & 0xFFFF) is not { } town)
            return;
        if (value >> 16 == ButtonIds.RankTownUp)
        {
            SetCurrentTown(town);
            apdat_.Show(SubForm.CreateFacilityLvupConfirm(town.town.townhall));
        }
        else if (apdat_.CheckStartFlag(AppData.StartFlag.ResidentAdd))
        {
            SetCurrentTown(town);
            if (IsResidentsFull(world_, town)) InfoSystem.Explain(world_, "Everybody who fits in is here. A higher rank makes room.");
            else AddResident(town);
            world_.Send(EventType.TownhallTouch, town);
        }
    }

    /// <summary>Whether there's a job for which the player can call a newcomer.</summary>
    internal static bool CanRecruit => Array.Exists(
        Data.jobData, job => job is { isRecruitable: true, isFound: true, recruitChancesNum: > 0 });

    /// <summary>
    /// Whether anybody waits to move into a town: people who have left another one, or have grown up. The player needs no new job to call them.
    /// </summary>
    internal static bool IsAnybodyWaiting(World world) =>
        world.GetSystem<RelocationSystem>().relocatorsCount > 0 || world.GetSystem<FamilySystem>().CountAdultInDayCareCenter() > 0;

    private void AddResident(Entity town)
    {
        if (CanRecruit || IsAnybodyWaiting(world_) || !apdat_.CheckStartFlag(AppData.StartFlag.GachaStart))
        {
            if (IsResidentsEmpty(world_, town)) apdat_.Show(SubForm.CreateNewResidentSelect(town));
            return;
        }
        var offer = JobData.FindOffer(world_);
        apdat_.Show(SubForm.MakeDialog(SubForm.DIALOG_GACHA_ANNOUNCE, "", Language.LT("了解"), arg: offer, method: result =>
        {
            if (result == SubForm.Yes)
                apdat_.Show(offer != null ? SubForm.CreateJobShopList() : SubForm.CreateGachaCountSelect((int)game.gacha.GachaType.Job));
            else if (result == 0) apdat_.Show(SubForm.CreateNewResidentSelect(town));
        }));
    }
}
