namespace form;

// How other classes open the menus about towns and buildings.
public abstract partial class SubForm
{
    public static SubForm CreateBelongTownSelect(Entity facility) => new BelongTown(facility);

    public static SubForm CreateBuildingList() => new BuildingList();

    public static SubForm CreateBuildingList(BuildingListModel model) => new BuildingList(model);

    /// <summary>The buildings of a kind in a town.</summary>
    public sealed record BuildingListModel(List<Entity> Entities, string Name, int Level, int NumberOfBuildingsInTown);

    public static SubForm CreateCartSetting(Entity cartPark) => new CartSetting(cartPark);

    /// <summary>What a cart carries.</summary>
    /// <param name="ParamId">A material, a coin or the items; −1 for nothing.</param>
    /// <param name="Option">Which items: a flag of <see cref="ItemData"/>.</param>
    public readonly record struct CartCargo(int ParamId, int Option)
    {
        public static readonly CartCargo Null = new(ParamId: -1, 0);

        public bool IsNull => ParamId == -1;

        public bool IsNotNull => !IsNull;

        /// <summary>As marked-up text, in which materials and coins have their picture in front.</summary>
        public string Name => ParamId switch
        {
            -1 => "",
            Param.Item => Option switch
            {
                ItemData.FLAG_TRANSPORT_FOOD => LT("食べ物"),
                ItemData.FLAG_TRANSPORT_EXCEPT_FOOD => LT("食べ物以外"),
                _ => "",
            },
            _ => $"<pic={Param.PicKeys[ParamId]}> {LT(Param.Names[ParamId])}",
        };
    }

    /// <param name="fromTown">The town that isn't offered.</param>
    public static SubForm CreateCartSettingTarget(Entity? fromTown, CartCargo? cargo = null) => new CartTownChoice(fromTown, cargo ?? CartCargo.Null);

    public static SubForm CreateCartSettingRes(Entity? fromTown = null) => new CartCargoChoice(fromTown);

    public static SubForm CreateFacilityInfo(Entity facility) => new FacilityInfo(facility);

    public static SubForm CreateHousePolicy(Entity residentEntity, Entity landEntity) =>
        new HousePolicy(residentEntity, landEntity);

    public static SubForm CreateItemAddToTownSelect(ItemData itemData, int num) => new ItemTown([(itemData, num)]);

    public static SubForm CreateLandSetting(Entity residentEntity, Entity landEntity) =>
        new LandSetting(residentEntity, landEntity);

    public static SubForm CreateFacilityLevelup(Entity facility, bool unlock) => new Levelup(facility, unlock);

    public static SubForm CreateFacilityLvupConfirm(Entity facility) => new LevelupConfirm(facility);

    public static SubForm CreateLookoutSetting(Entity tower) => new LookoutSetting(tower);

    public static SubForm CreateMinerSetting(Entity mine) => new MinerSetting(mine);

    private const int TownNameLength = 14;

    public static SubForm CreateNewTownhall(Entity entity) => new NewTownhall(entity);

    /// <summary>Asks for a town's name. If the player enters a new one, onNameChanged gets it.</summary>
    public static void ShowTownNameInputPanel(Entity town, Action<string>? onNameChanged)
    {
        string label = LT("街の名前") + (Jp() ? LT("(全角<0>文字)", TownNameLength / 2) : "");
        string shown = town.town.shownName;
        new MainPanel(label, shown, TownNameLength).Show(Canvas.GetInstance(), name =>
        {
            if (string.IsNullOrWhiteSpace(name) || name == shown) return;
            town.town.name = name;
            onNameChanged?.Invoke(name);
        });
    }

    public const int RESEARCH_ORDER_MODE_NOMAL = 0;
    public const int RESEARCH_ORDER_MODE_SKIP = 1;

    /// <param name="orderMode">With 1, running research comes first.</param>
    public static SubForm CreateResearchSelect(int orderMode) => new ResearchSelect(orderMode);

    public static SubForm CreateResearcherSetting(Entity lab) => new ResearcherSetting(lab);

    public static SubForm CreateResearcherSelect(model.research.Research? study = null) => new ResearcherSelect(study);

    public static List<Entity> GetResearcherList(bool inRunning) => Worlds.Instance.Main.GetSystem<ResearchSystem>().GetResearchers(inRunning);

    /// <summary>Leaves all menus for a building on the map, and opens what belongs to it.</summary>
    protected void GoTo(Entity building, Func<Entity, SubForm?> open)
    {
        const int CameraFrames = 20;
        apdat_.PopAllSubForms();
        if (building.isDestroyed) return;
        building.world.GetSystem<TutorialSystem>().LeaveInSight(building);
        Pos pos = AppData.ToScreenPos(building, offsetsByCamera: false);
        apdat_.Push(CreateCameraMove(pos.x, pos.y, () =>
        {
            if (!building.isDestroyed && open(building) is { } menu) apdat_.Push(menu);
        }, CameraFrames));
    }

    /// <summary>The screen where a building gets its staff; null for a building without staff.</summary>
    public static SubForm? CreateStaffAssignForm(Entity? e) => e is not { isDestroyed: false, hasMapChip: true } ? null : e.mapChip.data.category switch
    {
        MapChipData.CATEGORY_TOWER => CreateLookoutSetting(e),
        MapChipData.CATEGORY_CART_PARK => CreateCartSetting(e),
        MapChipData.CATEGORY_MINE => CreateMinerSetting(e),
        MapChipData.CATEGORY_LAB => CreateResearcherSetting(e),
        _ => null,
    };

    /// <summary>The menu that was opened from here and has closed: what was chosen there is in its fields.</summary>
    protected SubForm? TakeClosedMenu()
    {
        SubForm? closed = dialog_;
        dialog_ = null;
        return closed;
    }

    protected void Ask(SubForm menu) => apdat_.Push(dialog_ = menu);
}
