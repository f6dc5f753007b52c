/*
 * Builds the set of systems for a world, chosen by the world's name. CreateSystems hands the world
 * to one of four methods, each of which makes new objects in list order and gives that world to
 * all of them. On marks those that start enabled; the rest are made too and keep their place in
 * the array, so wrapping a system in On or unwrapping it doesn't shift the others. The two fights
 * share CalcBattleCell and CalcBattleDepth, which they set on their CellSystem and RenderSystem.
 */
namespace ecs;

/// <summary>
/// Which systems a world has. They run, save and load in the order of these lists: moving one changes the layout of saves.
/// A new one goes to the end of its list.
/// </summary>
public static class Systems
{
    // The names of the worlds.
    public const string Realm = "Main", Battle = "Battle", Expedition = "ExpeditionBattle", Airship = "Airship";

    /// <summary>
    /// A name that matches none of the four gives an empty array, not an error, so a new kind of
    /// world needs a constant, a list and a case here. Constants and texts differ: Realm is "Main"
    /// and Expedition is "ExpeditionBattle". Each call makes a fresh set and runs OnEnabled for it,
    /// even if the world is the same. In both fights cells come from whole division: with steps of
    /// 16, x = 31 gives 31 / 16 = 1, though 32, where cell 2 starts, is nearer; a step of 0 gives
    /// cell 0.
    /// </summary>
    public static BaseSystem[] CreateSystems(World world) => world.Name switch
    {
        Realm => CreateMainSystems(world),
        Battle => CreateBattleSystems(world),
        Expedition => CreateExpeditionBattleSystems(world),
        Airship => CreateAirShipSystems(world),
        _ => [],
    };

    /// <summary>Adds a system that is enabled from the start: its OnEnabled runs at once, before the world starts.</summary>
    private static T On<T>(T system) where T : BaseSystem
    {
        // The object initializer has already run by now: in new CellSystem(world) { calcCell =
        // CalcBattleCell } the delegate is set before On is entered, so OnEnabled can use it. The
        // elements of a list are made from top to bottom, however, and the array reaches the
        // caller only after the last one. When OnEnabled of the realm's EventSystem runs,
        // ResearchSystem has not been constructed yet. An OnEnabled must therefore not count on
        // systems further down its list, and moving a system can change which others exist at that
        // moment.
        system.enabled = true;
        // The same object goes back with its own type, so On can be wrapped around a constructor
        // call inside a list. Systems listed without On are constructed, but not enabled here: in
        // the realm LandPlaceSystem, ChipPlaceSystem, DestructSystem, ChipReplaceSystem,
        // ReplaceSystem, DispatchAreaSelectSystem and AstarVisualizeSystem, in the two fights
        // AstarVisualizeSystem alone.
        return system;
    }

    /// <summary>The realm. The tools that place and remove things are only enabled while the player holds them.</summary>
    public static BaseSystem[] CreateMainSystems(World world) =>
    [
        On(new EventSystem(world)),
        On(new ResearchSystem(world)),
        On(new SurveySystem(world)),
        On(new CameraSystem(world)),
        On(new TerritorySystem(world)),
        On(new MapSystem(world)),
        On(new MapHideSystem(world)),
        On(new LandSystem(world)),
        new LandPlaceSystem(world),
        new ChipPlaceSystem(world),
        new DestructSystem(world),
        new ChipReplaceSystem(world),
        new ReplaceSystem(world),
        On(new FencePlaceSystem(world)),
        On(new FenceRemoveSystem(world)),
        On(new WallPlaceSystem(world)),
        On(new WallRemoveSystem(world)),
        On(new BlockSystem(world)),
        On(new ValuableSystem(world)),
        On(new AISystem(world)),
        On(new SkillSystem(world)),
        On(new ExpSystem(world)),
        On(new RealmSystem(world)),
        On(new QueueSystem(world)),
        On(new PathFindingSystem(world)),
        On(new ProjectileSystem(world)),
        On(new StockSystem(world)),
        On(new MoveSystem(world)),
        On(new RotateSystem(world)),
        On(new GrowSystem(world)),
        On(new TownSystem(world)),
        On(new TownNatureSystem(world)),
        On(new OwnerPlayerSystem(world)),
        On(new FacilitySystem(world)),
        On(new AroundEffectSystem(world)),
        On(new WarehouseSystem(world)),
        On(new ItemSystem(world)),
        On(new EggSystem(world)),
        On(new MonsterSystem(world)),
        On(new CoinSystem(world)),
        On(new VehicleRentalSystem(world)),
        On(new DungeonConquestSystem(world)),
        On(new BossConquestSystem(world)),
        On(new EnemyBaseSystem(world)),
        On(new AreaSystem(world)),
        On(new ConstructionSystem(world)),
        On(new UpgradeSystem(world)),
        On(new FarmingSystem(world)),
        On(new AnimalSystem(world)),
        On(new MiningSystem(world)),
        On(new VisitorSystem(world)),
        On(new CollectionSystem(world)),
        On(new MaterialSystem(world)),
        On(new CoupleSystem(world)),
        On(new MarriageSystem(world)),
        On(new FamilySystem(world)),
        On(new DateSystem(world)),
        On(new FukidashiSystem(world)),
        On(new CellSystem(world)),
        On(new HeightSystem(world)),
        On(new ModifyAnimatinSystem(world)),
        On(new AnimationSystem(world)),
        On(new TriggerSystem(world)),
        On(new CellCullingSystem(world)),
        On(new MapChipColorSystem(world)),
        On(new RenderSystem(world)),
        On(new LightingSystem(world)),
        On(new TownAreaRenderSystem(world)),
        new DispatchAreaSelectSystem(world),
        On(new DispatchSystem(world)),
        On(new GaugeSystem(world)),
        On(new EffectSystem(world)),
        On(new CursorRenderSystem(world)),
        new AstarVisualizeSystem(world),
        On(new InfoSystem(world)),
        On(new ButtonSystem(world)),
        On(new SubMenuSystem(world)),
        On(new MenuSystem(world)),
        On(new TutorialSystem(world)),
        On(new StatusRenderSystem(world)),
        On(new DebugVisualizeSystem(world)),
        On(new GarbageSystem(world)),
        On(new TrophySystem(world)),
        On(new HighSpeedModeSystem(world)),
        On(new ShortcutSystem(world)),
        On(new BonusButtonSystem(world)),
        On(new StaminaSystem(world)),
        On(new FriendCampaignSystem(world)),
        On(new DefeatBonusSystem(world)),
        On(new GachaSystem(world)),
        On(new MissionSystem(world)),
        On(new BattleScoreSystem(world)),
        On(new PvPBattleSystem(world)),
        On(new InheritSystem(world)),
        On(new RelocationSystem(world)),
        On(new GuerrillaSystem(world)),
        On(new CameraScrollSystem(world)),
        On(new LazyEntityCreationSystem(world)),
        On(new PatchSystem(world)),
    ];

    /// <summary>A fight on its own screen.</summary>
    public static BaseSystem[] CreateBattleSystems(World world) =>
    [
        On(new EventSystem(world)),
        On(new CameraSystem(world)),
        On(new BattleSystem(world)),
        On(new FighterSystem(world)),
        On(new SkillSystem(world)),
        On(new ExpSystem(world)),
        On(new ProjectileSystem(world)),
        On(new MoveSystem(world)),
        On(new RotateSystem(world)),
        On(new FukidashiSystem(world)),
        On(new CellSystem(world) { calcCell = CalcBattleCell }),
        On(new HeightSystem(world)),
        On(new ModifyAnimatinSystem(world)),
        On(new AnimationSystem(world)),
        On(new CellCullingSystem(world)),
        On(new MapChipColorSystem(world)),
        On(new RenderSystem(world) { calcDepth = CalcBattleDepth }),
        On(new LightingSystem(world)),
        On(new GaugeSystem(world)),
        On(new EffectSystem(world)),
        On(new CursorRenderSystem(world)),
        new AstarVisualizeSystem(world),
        On(new ButtonSystem(world)),
        On(new DebugVisualizeSystem(world)),
        On(new GarbageSystem(world)),
    ];

    /// <summary>The fight that is seen from the side.</summary>
    public static BaseSystem[] CreateExpeditionBattleSystems(World world) =>
    [
        On(new EventSystem(world)),
        On(new CameraSystem(world)),
        On(new ExpeditionBattleSystem(world)),
        On(new SkillSystem(world)),
        On(new ExpSystem(world)),
        On(new ProjectilePhysicsSystem(world)),
        On(new MoveSystem(world)),
        On(new RotateSystem(world)),
        On(new FukidashiSystem(world)),
        On(new CellSystem(world) { calcCell = CalcBattleCell }),
        On(new ModifyAnimatinSystem(world)),
        On(new AnimationSystem(world)),
        On(new CellCullingSystem(world)),
        On(new MapChipColorSystem(world)),
        On(new RenderSystem(world) { calcDepth = CalcBattleDepth, viewType = ViewType.Side }),
        On(new LightingSystem(world)),
        On(new GaugeSystem(world)),
        On(new EffectSystem(world)),
        On(new CursorRenderSystem(world)),
        new AstarVisualizeSystem(world),
        On(new ButtonSystem(world)),
        On(new DebugVisualizeSystem(world)),
        On(new GarbageSystem(world)),
    ];

    /// <summary>The view from the airship.</summary>
    public static BaseSystem[] CreateAirShipSystems(World world) =>
    [
        On(new EventSystem(world)),
        On(new MenuSystem(world)),
    ];

    /// <summary>In fights a point belongs to the cell that it lies in, not to the nearest one.</summary>
    private static Location CalcBattleCell(int x, int z, int stepX, int stepZ) =>
        new(stepX == 0 ? 0 : x / stepX, stepZ == 0 ? 0 : z / stepZ);

    /// <summary>In fights, who is drawn in front of whom depends only on where the fighters stand.</summary>
    private static int CalcBattleDepth(int x, int y, int z, int xi, int yi, int mapWidth, int extraDepth, int add) =>
        x + y + z + extraDepth + add;
}
