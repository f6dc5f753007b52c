/*
 * Describes a building in a layout picked once, at opening. InitFacilityInfo derives mode_ from
 * the building's category or, for other categories, from the land it stands on and its use flag;
 * title and drawing then follow mode_. A town hall has its own drawing and can be renamed here.
 * Usable buildings show three parameter lists, and the rest show an explanation with effects,
 * stock or exhibit below it. The building may be destroyed while the menu is open, so both update
 * and draw look for that first.
 */
namespace form;

// What a building is and does. entity1_ is the building, mode_ the way it's described.
public sealed partial class SubForm
{
    /// <summary>
    /// In the first four values, each UNUSE is its USE plus 1. InitFacilityInfo relies on this when
    /// it adds the 1, so the pairs have to stay together.
    /// </summary>
    public const int FACILITY_INFO_MODE_OUTDOOR_USE = 0;
    public const int FACILITY_INFO_MODE_OUTDOOR_UNUSE = 1;
    public const int FACILITY_INFO_MODE_INDOOR_USE = 2;
    public const int FACILITY_INFO_MODE_INDOOR_UNUSE = 3;
    public const int FACILITY_INFO_MODE_WAREHOUSE = 4;
    public const int FACILITY_INFO_MODE_STORE = 5;
    public const int FACILITY_INFO_MODE_TOWNHALL = 6;
    public const int FACILITY_INFO_MODE_EXHIBITION = 7;

    private static readonly MenuMode facilityInfo_ = new(TYPE_FACILITY_INFO)
    {
        Init = form => form.InitFacilityInfo(),
        Update = form => form.UpdateFacilityInfo(),
        Draw = (form, g) => form.DrawFacilityInfo(g),
    };

    public static SubForm CreateFacilityInfo(Entity facility) => new(TYPE_FACILITY_INFO) { entity1_ = facility };

    private void InitFacilityInfo()
    {
        Entity facility = entity1_!;
        // The listed categories win whatever the land or flag says. Others are computed: a
        // building on a plot gives 2, and a missing FLAG_USE adds 1, which makes 3, INDOOR_UNUSE.
        mode_ = facility.mapChip.data.category switch
        {
            MapChipData.CATEGORY_WAREHOUSE or MapChipData.CATEGORY_MATERIAL_PLACE => FACILITY_INFO_MODE_WAREHOUSE,
            MapChipData.CATEGORY_STORE_SHELF => FACILITY_INFO_MODE_STORE,
            MapChipData.CATEGORY_TOWN_HALL => FACILITY_INFO_MODE_TOWNHALL,
            MapChipData.CATEGORY_EXHIBITION_SHELF => FACILITY_INFO_MODE_EXHIBITION,
            _ => (LandSystem.GetLandHits(world_, facility.cell) == null ? FACILITY_INFO_MODE_OUTDOOR_USE : FACILITY_INFO_MODE_INDOOR_USE)
                + (facility.mapChip.data.facilityData.Check(FacilityData.FLAG_USE) ? 0 : 1),
        };
        // Needs mode_, so it comes after the switch.
        SetFacilityTitle();
        apdat_.PlaySe(SeClick);
    }

    /// <summary>
    /// title_ is a stored text, so the rename callback runs this again to show the new name. A town
    /// hall without a town gets the general title.
    /// </summary>
    private void SetFacilityTitle() =>
        title_ = mode_ == FACILITY_INFO_MODE_TOWNHALL && GetTownOf(entity1_!) is { } town ? LT(town.town.name) + " " + LT("情報") : LT("施設の情報");

    private void UpdateFacilityInfo()
    {
        if (entity1_!.isDestroyed) Pop();
        else if (mode_ == FACILITY_INFO_MODE_TOWNHALL && canvas_.CheckKeyPulse(Canvas.KEY_USER1) && GetTownOf(entity1_) is { } town)
            ShowTownNameInputPanel(town, _ => SetFacilityTitle());
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void DrawFacilityInfo(Graphics g)
    {
        Entity facility = entity1_!;
        if (facility.isDestroyed) return;
        DrawWindow(g, title_, WINDOW_FLAG_CLOSE);
        if (mode_ == FACILITY_INFO_MODE_TOWNHALL)
        {
            // The town hall drawing replaces everything below, so mode_ can't be TOWNHALL from
            // here on.
            DrawTownhallInfo(g, facility);
            return;
        }
        g.SetColor(AppData.ColorBrown);
        DrawFacilityNameAndLevel(g, 13, 31, facility, Graphics.ANCHOR_LEFT);
        // Indoor buildings and warehouses name the house they belong to; outdoor ones, shelves for
        // sale and exhibition shelves name the town.
        if (mode_ is FACILITY_INFO_MODE_INDOOR_USE or FACILITY_INFO_MODE_INDOOR_UNUSE or FACILITY_INFO_MODE_WAREHOUSE)
            DrawFacilityHouseName(g, 117, 31, facility);
        else DrawFacilityTownName(g, 117, 31, facility);
        DrawPanelBox(g, 11, 47, 213, 166);
        DrawFacilityBox(g, 12, 48, facility);
        // These two modes fill the whole panel with parameters and a flowing explanation, and
        // return before the layout that the others share.
        if (mode_ is FACILITY_INFO_MODE_OUTDOOR_USE or FACILITY_INFO_MODE_INDOOR_USE)
        {
            DrawFacilityParamterList(g, 13, 99, facility, attackParams_);
            DrawFacilityParamterList(g, 118, 49, facility, bodyParams_);
            DrawFacilityParamterList(g, 118, 99, facility, mindParams_);
            g.PushFont(10);
            TextLayout.Draw(g, facility.mapChip.data.GetFlowingExplain(), 13, 175, 209, 36, AppData.ColorBrown, 4, Centre);
            g.PopFont();
            return;
        }
        // This font holds for the explanation and for the lines drawn in the switch. The cases
        // break instead of returning, so that PopFont is reached.
        g.PushFont(10);
        TextLayout.Draw(g, LT(facility.mapChip.data.GetExplain()), 117, 48, 106, 51, AppData.ColorBrown, 4, Centre);
        // With the USE modes and the town hall gone, default means the two UNUSE modes.
        switch (mode_)
        {
            case FACILITY_INFO_MODE_WAREHOUSE: DrawWarehouseInfo(g, facility); break;
            case FACILITY_INFO_MODE_STORE: DrawShelfInfo(g, facility); break;
            case FACILITY_INFO_MODE_EXHIBITION: DrawExhibitionInfo(g, facility); break;
            default: DrawFacilityAroundEffectList(g, 13, 102, facility); break;
        }
        g.PopFont();
    }

    /// <summary>Up to three lines below the picture.</summary>
    private static void DrawFacilityLine(Graphics g, int line, string name, string value) => DrawFacilitySpecBox(g, name, value, 13, 102 + 18 * line, 209, 18);

    private static void DrawWarehouseInfo(Graphics g, Entity warehouse)
    {
        // Without warehouse data no line is drawn, and the panel keeps just picture and
        // explanation.
        if (WarehouseSystem.GetWarehouseData(warehouse) is not { } row) return;
        string picture = Param.PicKeys[row.materialType];
        DrawFacilityLine(g, 0, LT("容量"), $"<pic={picture}> {Param.GetValue(warehouse, row.materialType)}/{row.capacity}");
    }

    private static void DrawShelfInfo(Graphics g, Entity shelf)
    {
        // The first living child with a product stands for the shelf. No children or no match
        // gives null, and the lines then show "none", price 0 and stock 0.
        Entity? goods = shelf.cell.children?.Find(child => child is { isDestroyed: false, hasProduct: true });
        string coin = goods?.product.itemData?.type switch
        {
            ItemData.TYPE_COIN_GOLD => "<pic=coin_gold>",
            ItemData.TYPE_COIN_SILVER => "<pic=coin_silver>",
            ItemData.TYPE_COIN_COPPER => "<pic=coin_copper>",
            _ => "",
        };
        DrawFacilityLine(g, 0, LT("販売商品"), goods?.product.name ?? LT("なし"));
        DrawFacilityLine(g, 1, LT("価格"), coin + (goods?.product.GetPrice(SellTarget.Customer) ?? 0));
        // The shelf's maximum HP serves as its capacity: 3 in stock with a maximum of 10 reads
        // 3/10.
        DrawFacilityLine(g, 2, LT("在庫"), (goods is { hasStock: true } ? goods.stock.num : 0) + "/" + Param.GetMaxValue(shelf, Param.HP));
    }

    private static void DrawExhibitionInfo(Graphics g, Entity shelf)
    {
        Entity? exhibit = AISystem.SearchExhibit(shelf);
        // An exhibit without a product is taken to be a monster, so its name comes from the
        // monster's data.
        string name = exhibit == null ? LT("なし") : exhibit.hasProduct ? exhibit.product.name : exhibit.monster.data.name;
        // The views are counted in the shelf's UseCount, while the limit depends on the exhibit;
        // with none there is no limit to ask for, hence "0/0".
        string looks = exhibit == null ? "0/0" : Param.GetValue(shelf, Param.UseCount) + "/" + AISystem.GetExhibitWatchCountLimit(exhibit);
        DrawFacilityLine(g, 0, LT("展示品"), name);
        DrawFacilityLine(g, 1, LT("価値"), AISystem.GetExhibitSilverPrice(shelf).ToString());
        DrawFacilityLine(g, 2, LT("閲覧数"), looks);
    }
}
