using resource;

namespace ecs;

/// <summary>
/// Levels, unlockings and ranks that take their time. All facilities of a kind rise together, so one of them stands for the kind
/// and carries its clock; each town hall has its own.
/// </summary>
public sealed class UpgradeSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    [NotSerialized] private readonly List<Entity> upgradingFacilities_ = [];

    public void Init(World world)
    {
        upgradingFacilities_.Clear();
        foreach (IGrouping<int, Entity> kind in world.GetSubSet(ComponentType.Facility).entities
            .Where(e => e.hasMapChip && e.facility.isUpgrading).GroupBy(e => e.mapChip.dataId))
        {
            if (Data.mapChipData[kind.Key].category == MapChipData.CATEGORY_TOWN_HALL)
                upgradingFacilities_.AddRange(kind);
            else
                upgradingFacilities_.Add(kind.FirstOrDefault(e => e.facility.Check(FacilityComponent.FLAG_UPGRADING)) ?? kind.First());
        }
        world.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public void StartUpgrade(Entity facilityEntity)
    {
        FacilityComponent facility = facilityEntity.facility;
        if (facility.isUpgrading || GetUpgradeSeconds(facilityEntity) is not { } seconds) return;
        long end = AppData.GetTimeMillis() + seconds * 1000;
        if (IsTownHall(facilityEntity)) facility.upgradeFinishTimeMillis = end;
        else facility.data.upgradeFinishTimeMillis = end;
        facility.data.isUpgrading = true;
        facility.FlagOn(FacilityComponent.FLAG_UPGRADING);
        if (!upgradingFacilities_.Contains(facilityEntity)) upgradingFacilities_.Add(facilityEntity);
    }

    /// <summary>How long the next level takes, or the next rank of a hall; null for a hall without a town.</summary>
    public long? GetUpgradeSeconds(Entity facility)
    {
        if (!IsTownHall(facility)) return facility.facility.data.GetLevelupTimeSeconds(facility.facility.limitLevel);
        return world_.GetSystem<TownSystem>().SearchTown(facility) is { isDestroyed: false } town
            ? Data.rankData[town.parameter[Param.Rank].value].GetRankupTimeSeconds() : null;
    }

    /// <summary>Once the costs are paid: takes the items for the next level, and begins.</summary>
    public bool Upgrade(Entity facility)
    {
        if (!FacilitySystem.UseLvupItems(facility)) return false;
        StartUpgrade(facility);
        return true;
    }

    /// <summary>Upgrades several town halls. Each town pays for its own; a town that can't pay any more is left out.</summary>
    public void UpgradeHalls(Entity[] halls)
    {
        TownSystem towns = world_.GetSystem<TownSystem>();
        Entity? shown = towns.currentTown;
        foreach (Entity hall in halls)
        {
            towns.SetCurrentTown(hall.facility.belongTown);
            if (!CanPay(hall)) continue;
            foreach (Cost cost in hall.facility.data.GetLvupCosts(hall.facility.limitLevel)) apdat_.PayCost(cost.Value, cost.Currency, cost.PointType);
            Upgrade(hall);
        }
        towns.SetCurrentTown(shown);
    }

    /// <summary>Whether a hall's town has all that the next rank takes.</summary>
    internal static bool CanPay(Entity hall) => FacilitySystem.CheckLvupItems(hall)
        && Array.TrueForAll(hall.facility.data.GetLvupCosts(hall.facility.limitLevel),
            cost => apdat_.CheckPoint(cost.PointType, cost.Value, hall.facility.belongTown));

    /// <summary>Stands for the end of an upgrade whose waiting time was paid for: a moment long ago.</summary>
    private const long Paid = 1;
    /// <summary>For how long a finished hall waits for another one that's almost finished, so that one scene tells of both.</summary>
    private const int TogetherMillis = 10_000;

    public static void FinishSoon(Entity facility) => facility.facility.upgradeFinishTimeMillis = Paid;

    public void FinishUpgrade(Entity facilityEntity)
    {
        FacilityComponent facility = facilityEntity.facility;
        if (!facility.isUpgrading) return;
        facility.upgradeFinishTimeMillis = 0;
        facility.data.isUpgrading = false;
        facility.FlagOff(FacilityComponent.FLAG_UPGRADING);
        if (IsTownHall(facilityEntity))
        {
            Entity? town = world_.GetSystem<TownSystem>().SearchTown(facilityEntity);
            if (town.IsNullOrDestroyed() || !TownSystem.CanRankup(town)) return;
            // The news of the new rank must open before Rankup shows what the rank brings, such as the highscore.
            if (FormManager.GetInstance().GetSubForm(SubForm.TYPE_FACILITY_LEVELUP) is not Levelup news || !news.Join(facilityEntity))
                apdat_.Show(SubForm.CreateFacilityLevelup(facilityEntity, unlock: false));
            TownSystem.Rankup(world_, town);
            return;
        }
        facility.data.upgradeFinishTimeMillis = 0;
        bool wasLocked = facility.Check(FacilityComponent.FLAG_LOCK);
        if (wasLocked)
        {
            facility.FlagOff(FacilityComponent.FLAG_LOCK);
            world_.GetSystem<AroundEffectSystem>().AddAroundEffectsToAroundFacitilies(facilityEntity, showsEffect: true);
        }
        else FacilitySystem.RaiseLevel(facilityEntity);
        apdat_.Show(SubForm.CreateFacilityLevelup(facilityEntity, wasLocked));
    }

    /// <summary>In glints.</summary>
    public static int CalcSpeedUpCost(long remainingTimeSeconds) =>
        Lib.CalcTimeShorteningCost(remainingTimeSeconds, Define.TOWN_RANK_UP_SKIP_COST_RATE);

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        for (int i = 0; i < upgradingFacilities_.Count; i++)
        {
            Entity entity = upgradingFacilities_[i];
            if (entity.IsAlive() && entity.hasFacility)
            {
                if (entity.facility.isUpgrading && entity.facility.remainingUpgradeTimeMillis < 1
                    && (entity.facility.upgradeFinishTimeMillis == Paid || !IsTownHall(entity)
                        || !AwaitsOthers(entity) && apdat_.frmGame_?.HoldsNews() != true))
                {
                    FinishUpgrade(entity);
                    apdat_.frmGame_?.UpdateStaticRender();
                }
                if (entity.facility.isUpgrading) continue;
            }
            upgradingFacilities_.Remove(entity);
            i--;
        }
    }

    private bool AwaitsOthers(Entity hall) => IsTownHall(hall) && AppData.GetTimeMillis() - hall.facility.upgradeFinishTimeMillis < TogetherMillis
        && upgradingFacilities_.Exists(e => e.IsAlive() && IsTownHall(e) && e.facility.remainingUpgradeTimeMillis is > 0 and < TogetherMillis);

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        foreach (Entity entity in upgradingFacilities_)
        {
            if (entity.IsNullOrDestroyed()) continue;
            Pos pos = AppData.ToScreenPos(world_, entity.position, offsetsByCamera: true);
            if (!apdat_.IsInOffscreen(pos.x, pos.y - 31, 40, 63)) continue;
            world_.GetSystem<FacilitySystem>().Signs.Reserve(pos.x, pos.y + 32, 40, 63);
            int seconds = entity.facility.remainingUpgradeTimeSeconds;
            DrawTimer(g, pos, seconds);
            // To skip the last seconds of an upgrade would cost nothing, so there's no button for it.
            if (seconds > Define.MIN_TIME_SHORTENING_SECOND)
                apdat_.resGame.DrawTouchButton(
                    g, GameView.ID_BUTTON, pos.x, pos.y + 1, ResGame.FinishNow, 0, ButtonIds.SpeedUp,
                    Graphics.ANCHOR_CENTER | Graphics.ANCHOR_TOP, dynamic: true,
                    option: TouchOption.Create([AppData.RSRES_GAME, ResGame.FinishNow, 0, 0, AppData.PackXY(entity.cell.xi, entity.cell.yi)])
                        .Margin(5, 5, 5, 5), alignment: Graphics.ANCHOR_CENTER | Graphics.ANCHOR_TOP);
        }
    }

    /// <summary>A frame with the time that is left.</summary>
    internal static void DrawTimer(Graphics g, Pos pos, int seconds)
    {
        apdat_.resGame.DrawSeb(g, pos.x - 20, pos.y - 31, ResGame.TimePlate, 0);
        apdat_.resCom.DrawNum(
            g, Lib.TimeToString(seconds), pos.x + 3, pos.y - 25, ResCom.DigitsClock, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
    }

    private static bool IsTownHall(Entity facility) => facility.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL;

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: ButtonIds.SpeedUp, option.args: { Length: >= 5 } args } })
            return;
        Pos cell = AppData.UnPackXY(args[4]);
        if (MapSystem.GetMapChip(world_.map, cell.x, cell.y, building: true) is not { isDestroyed: false, facility.isUpgrading: true } facility)
            return;
        apdat_.Show(SubForm.MakeTimeShorteningDialog(
            Language.LT("<0>を<br>すぐに完了します", Language.LT(IsTownHall(facility) ? "ランクアップ" : "レベルアップ")),
            CalcSpeedUpCost(facility.facility.remainingUpgradeTimeSeconds),
            () => facility.facility?.remainingUpgradeTimeSeconds ?? 0,
            () =>
            {
                if (facility.IsAlive()) FinishSoon(facility);
            }));
    }

    /// <summary>When a kind has lost its last facility, its upgrade goes on with the next one that's built.</summary>
    private void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
        {
            if (!chip.hasFacility || !chip.hasMapChip || !chip.facility.isUpgrading || IsTownHall(chip)
                || upgradingFacilities_.Exists(e => e.mapChip?.dataId == chip.mapChip.dataId))
                continue;
            Register(chip);
            if (Config.DEBUG) Log.Info("アップグレード中リストに " + chip.mapChip.data.name + " を追加");
        }
    }

    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips)
        {
            if (!upgradingFacilities_.Remove(chip)) continue;
            if (Config.DEBUG) Log.Info("アップグレード中リストから " + chip.mapChip.data.name + " を削除");
            chip.facility.FlagOff(FacilityComponent.FLAG_UPGRADING);
            if (!IsTownHall(chip) && world_.GetSubSet(ComponentType.Facility).entities.FirstOrDefault(
                e => e != chip && !chips.Contains(e) && e.mapChip?.dataId == chip.mapChip.dataId) is { isDestroyed: false } next)
                Register(next);
        }
    }

    /// <summary>To be called before a building turns into another kind: its upgrade goes on with the next one of its old kind.</summary>
    internal void PassOn(Entity building) => OnDestructMapChips([building], byAttack: false);

    private void Register(Entity facility)
    {
        facility.facility.FlagOn(FacilityComponent.FLAG_UPGRADING);
        upgradingFacilities_.Add(facility);
    }

    // Offered, but not used by this game.

    public bool IsThereUpgradingFacilityInTown(Entity town) => upgradingFacilities_.Exists(e => e.facility?.belongTown == town);
}
