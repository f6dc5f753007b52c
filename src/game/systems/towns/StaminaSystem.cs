using resource;

namespace ecs;

/// <summary>
/// The realm's stamina: pumps and town halls make it in real time, the player collects it, and warehouses and town halls store it.
/// </summary>
public sealed class StaminaSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    /// <summary>How long a building's bubble stays away after the player has collected the building's stamina.</summary>
    private const int BubblePauseMillis = 3000;
    private const int CenterMiddle = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    private readonly List<Entity> producers_ = [];
    [NotSerialized] private int loopCounter_;

    private TownSystem towns => world_.GetSystem<TownSystem>();

    public void Init(World world)
    {
        world.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    /// <summary>Time that passed while the game was closed counts, too.</summary>
    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        long now = AppData.GetTimeMillis();
        foreach (Entity building in FindProducers())
        {
            MiningComponent mining = building.mining;
            long interval = GetUnitTimeMillis(building);
            // If the player's clock was ahead and is put right during play, these times lie in the future. They are set to now, so that nobody waits for them.
            mining.lastUpdateTimeMillis = Math.Min(mining.lastUpdateTimeMillis, now);
            mining.lastCollectTimeMillis = Math.Min(mining.lastCollectTimeMillis, now);
            long elapsed = now - mining.lastUpdateTimeMillis;
            if (interval <= 0 || elapsed < interval) continue;
            long units = elapsed / interval;
            Param.AddValue(building, Param.StaminaStock, (int)Math.Min(units, int.MaxValue / 2));
            mining.lastUpdateTimeMillis += units * interval;
        }
    }

    /// <summary>Whether a facility has enough stamina for a bubble that lets the player collect it.</summary>
    public static bool CheckStaminaStock(Entity facility) =>
        facility.hasMining && Param.GetValue(facility, Param.StaminaStock) >= 1
        && Param.GetRate(facility, Param.StaminaStock) >= Define.MIN_STAMINA_COLLECTABLE_RATE
        && AppData.GetTimeMillis() - facility.mining.lastCollectTimeMillis > BubblePauseMillis;

    /// <summary>In glints.</summary>
    public static int CalcRecoverCost()
    {
        int missing = apdat_.GetMaxStamina() - apdat_.GetStamina();
        int[] rate = Define.STAMINA_RECOVER_COST_RATE;
        return apdat_.DiscountCoinCost(Math.Max(missing / rate[0] * rate[1], 1));
    }

    /// <summary>Says that the realm's stamina is full, at the place that the player has just touched.</summary>
    private static void ShowFull() =>
        game.ui.Toast.Add(Language.LT("<pic=stamina>が満杯です"), game.ui.Toast.COLOR_AQUA, view_.lastTouchX, view_.lastTouchY);

    public void CollectStaminaFrom(Entity? facility, bool playsSe, bool showsToast)
    {
        if (facility.IsNullOrDestroyed() || !facility.hasMining) return;
        facility.mining.lastCollectTimeMillis = AppData.GetTimeMillis();
        if (world_.realmEntity.parameter.GetRate(Param.Stamina) >= 100)
        {
            if (showsToast) ShowFull();
            return;
        }
        if (Param.Get(facility, Param.StaminaStock) is not { value: >= 1 } stock || towns.SearchTown(facility.cell.xi, facility.cell.yi) == null)
            return;
        int sum = 0;
        WarehouseSystem warehouses = world_.GetSystem<WarehouseSystem>();
        foreach (Entity town in towns.townsCache)
        {
            foreach (Entity warehouse in warehouses.SearchEmptyWarehouses(town, Param.Stamina))
            {
                int collected = CollectStamina(stock, warehouse.parameter[Param.Stamina]);
                if (collected == 0) continue;
                sum += collected;
                WarehouseSystem.UpdateWarehouseMaterialSebLayer(world_, warehouse);
            }
            if (stock.value > 0) sum += CollectStamina(stock, town.town.townhall.parameter[Param.Stamina]);
        }
        ShowCollected(facility.position, sum);
        if (playsSe) apdat_.PlaySe(Sounds.SeKiran1);
    }

    public void CollectStaminaFromAllFacilities()
    {
        foreach (Entity building in FindProducers()) CollectStaminaFrom(building, playsSe: false, showsToast: false);
    }

    /// <summary>Moves as much stamina out of the stock as the other parameter can hold, and answers how much that was.</summary>
    public static int CollectStamina(Parameter stock, Parameter stamina)
    {
        int num = Math.Min(stock.value, stamina.maxValue - stamina.value);
        if (num < 1) return 0;
        stock.Sub(num);
        stamina.Add(num);
        return num;
    }

    /// <summary>Answers what found no room in any town.</summary>
    public int AddStamina(int value)
    {
        foreach (Entity town in towns.townsCache)
        {
            if (value <= 0) return 0;
            value = AddStamina(value, town);
        }
        return Math.Max(value, 0);
    }

    public int AddStamina(int value, Entity town)
    {
        foreach (Entity warehouse in world_.GetSystem<WarehouseSystem>().SearchEmptyWarehouses(town, Param.Stamina))
        {
            if (warehouse.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL) continue;
            value = warehouse.parameter[Param.Stamina].Add(value);
            WarehouseSystem.UpdateWarehouseMaterialSebLayer(world_, warehouse);
            if (value <= 0) return 0;
        }
        return AddStaminaToTownhall(value, town.town.townhall);
    }

    public static int AddStaminaToTownhall(int value, Entity townhall)
    {
        Parameter stamina = townhall.parameter[Param.Stamina];
        int num = Math.Min(value, stamina.maxValue - stamina.value);
        if (num < 1) return value;
        stamina.Add(num);
        return value - num;
    }

    public bool NeedsDraw() => enabled_ && towns.townsCount > 0 && apdat_.IsTopFormGame() && !apdat_.frmGame.IsCaptureState();

    public void Draw(Graphics g) => DrawStaminaGauge(g);

    public void DrawStaminaGauge(Graphics g) => DrawStaminaGauge(g, GameView.GetInstance().GetGameWidth() - 115, 50);

    public void DrawStaminaGauge(Graphics g, int x, int y)
    {
        ParameterComponent realm = world_.realmEntity.parameter;
        GaugeSystem.DrawHorizontalGauge(g, AppData.RSRES_GAUGE, ResGauge.StaminaGauge, x, y, realm.GetRate(Param.Stamina), 0);
        int value = realm.GetValue(Param.Stamina), width = apdat_.GetNumImageWidth(value, apdat_.resCom, ResCom.DigitsMedium, 100);
        // The bar would shine through between the digits, so it's darkened behind them.
        ext.util.Lib.FillRectAlpha(g, x + 55 - width, y + 3, 2 * width + 6, 8, ext.util.Lib.BLACK, 150);
        apdat_.resCom.DrawNum(g, value, x + 55, y + 3, ResCom.DigitsMedium, Graphics.ANCHOR_RIGHT);
        apdat_.resCom.DrawNum(g, "/", x + 55, y + 3, ResCom.DigitsMedium, Graphics.ANCHOR_LEFT);
        apdat_.resCom.DrawNum(g, realm.GetMaxValue(Param.Stamina), x + 62, y + 3, ResCom.DigitsMedium, Graphics.ANCHOR_LEFT);
        DrawButton(g, apdat_.resCom, x + 102, y, ResCom.PlusButton, ButtonIds.RecoverStamina << 16, dynamic: false, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
    }

    public bool NeedsDrawDynamic() => enabled_ && !world_.systemManager.isPause;

    internal bool HasSign(Entity building) => world_.realmEntity.parameter.GetRate(Param.Stamina) < 100 && CheckStaminaStock(building);

    /// <summary>A bubble over each facility whose stamina is worth collecting, as long as the realm has room for it.</summary>
    public void DrawDynamic(Graphics g)
    {
        int bob = loopCounter_ / 10 % 2;
        foreach (Entity building in FindProducers())
        {
            if (!HasSign(building)) continue;
            Pos pos = AppData.ToScreenPos(world_, building.position, offsetsByCamera: true);
            if (building.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL && building.facility.belongTown is { isDestroyed: false })
                pos = new Pos(pos.x + TownSystem.GetSignX(TownSystem.HallSign.Stamina), pos.y);
            if (!apdat_.IsInOffscreen(pos.x - 25, pos.y - 106, 50, 36)) continue;
            MapSigns signs = world_.GetSystem<FacilitySystem>().Signs;
            // The place is reserved even when this sign is left out: else others would take it, and lose it again in the next frame.
            signs.Reserve(pos.x, pos.y - 66);
            if (signs.HidesChosen(pos.x, pos.y - 66)) continue;
            int key = CellCullingSystem.GetCellKey(world_.map, building.cell.xi, building.cell.yi);
            DrawButton(g, apdat_.resGame, pos.x, pos.y - 106 + bob, ResGame.CollectStamina, ButtonIds.CollectStamina << 16 | key & 0xFFFF, dynamic: true,
                Graphics.ANCHOR_CENTER);
            apdat_.resCom.DrawNum(
                g, Param.GetValue(building, Param.StaminaStock), pos.x, pos.y - 67 + bob, ResCom.DigitsSmall, CenterMiddle);
        }
    }

    private static void DrawButton(Graphics g, ResourceManager res, int x, int y, int seb, int value, bool dynamic, int anchor) =>
        res.DrawTouchButton(g, GameView.ID_BUTTON, x, y, seb, 0, value, anchor, dynamic, option: TouchOption.Create().Margin(5, 5, 5, 5), alignment: anchor);

    /// <summary>The returned list is valid until the next call.</summary>
    private List<Entity> FindProducers()
    {
        producers_.Clear();
        foreach (Entity town in towns.townsCache)
            if (towns.GetBuildings(town.town.id) is { } buildings)
                foreach (Entity building in buildings)
                    if (building is { isDestroyed: false, hasMining: true, hasMapChip: true, facility.isLocked: false }
                        && building.mapChip.data.Check(MapChipData.FLAG_MINING))
                        producers_.Add(building);
        return producers_;
    }

    /// <summary>How many milliseconds a building takes to make one unit of stamina; 0 when it makes none.</summary>
    internal static long GetUnitTimeMillis(Entity building)
    {
        long time;
        int capacity;
        if (building.mapChip.data.category == MapChipData.CATEGORY_TOWN_HALL)
        {
            if (building.facility.belongTown is not { isDestroyed: false } town) return 0;
            RankData rank = Data.rankData[town.parameter[Param.Rank].value];
            (time, capacity) = (rank.staminaProductTimeSeconds * 1000L, rank.staminaPumpCapacity);
        }
        else
        {
            FacilityComponent facility = building.facility;
            (time, capacity) = (facility.data.GetProductTimeMillis(facility.limitLevel), facility.data.GetProductCapacity(facility.limitLevel));
        }
        return capacity == 0 ? 0 : time / capacity;
    }

    /// <summary>How long it takes until the facility's stock of stamina is full.</summary>
    public static long GetSecondsToFill(Entity building)
    {
        long missing = Param.GetMaxValue(building, Param.StaminaStock) - Param.GetValue(building, Param.StaminaStock);
        return missing <= 0 || !building.hasMining ? 0
            : Math.Max(0, GetUnitTimeMillis(building) * missing + building.mining.lastUpdateTimeMillis - AppData.GetTimeMillis()) / 1000;
    }

    private void ShowCollected(PositionComponent position, int sum)
    {
        world_.CreateEffect(
            position.x, position.y + 83, position.z, EffectComponent.TYPE_NORMAL, 0, AppData.RSRES_COM, ResCom.SparkleOnce, depth: true);
        world_.CreateEffect(
            position.x, position.y + 106, position.z, EffectComponent.TYPE_COLLECT_STAMINA, sum, AppData.RSRES_COM, ResCom.SparkleOnce, maxFrame: 40);
    }

    /// <summary>Who takes a pump down gets what it has pumped so far. One that can only be moved keeps it.</summary>
    private void OnDestructMapChips(List<Entity> chips, bool byAttack)
    {
        foreach (Entity chip in chips)
            if (!byAttack && !chip.mapChip.data.Check(MapChipData.FLAG_REPLACE_ONLY)) CollectStaminaFrom(chip, playsSe: false, showsToast: false);
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }) return;
        if (value >> 16 == ButtonIds.CollectStamina)
        {
            int key = value & 0xFFFF;
            MapComponent map = world_.map;
            CollectStaminaFrom(
                MapSystem.GetMapChip(map, CellCullingSystem.GetXiFromKey(map, key), CellCullingSystem.GetYiFromKey(map, key), building: true), playsSe: true,
                showsToast: true);
        }
        else if (value != ButtonIds.RecoverStamina << 16) return;
        else if (world_.realmEntity.parameter.GetRate(Param.Stamina) >= 100) ShowFull();
        else
            apdat_.Show(SubForm.MakeStaminaRecoverDialog(
                Language.LT("<0>を最大まで回復します", Language.LT(Param.Names[Param.Stamina])), CalcRecoverCost()));
    }
}
