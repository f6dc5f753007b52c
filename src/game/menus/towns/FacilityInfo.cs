/*
 * Shows one building in a window whose content depends on the kind of building. OnInit sorts the
 * building into one of eight modes and uses that number to pick a header and a body function from
 * two parallel tables; OnDraw then calls these two below the title. The bodies share small helpers
 * for the picture, the explanation and the lines of figures, while the town hall has a layout of
 * its own and can also rename its town. The menu closes by itself when the building is destroyed.
 */
namespace form;

/// <summary>What a building is and does.</summary>
[Menu(SubForm.TYPE_FACILITY_INFO, IsQuiet = true)]
public sealed class FacilityInfo(Entity facility) : SubForm
{
    /// <summary>
    /// These numbers index both tables of drawing functions, so a new mode needs an entry at the
    /// same place in each. An UNUSE value must stay one above its USE value, as OnInit adds 1 to
    /// get it.
    /// </summary>
    public const int FACILITY_INFO_MODE_OUTDOOR_USE = 0;
    public const int FACILITY_INFO_MODE_OUTDOOR_UNUSE = 1;
    public const int FACILITY_INFO_MODE_INDOOR_USE = 2;
    public const int FACILITY_INFO_MODE_INDOOR_UNUSE = 3;
    public const int FACILITY_INFO_MODE_WAREHOUSE = 4;
    public const int FACILITY_INFO_MODE_STORE = 5;
    public const int FACILITY_INFO_MODE_TOWNHALL = 6;
    public const int FACILITY_INFO_MODE_EXHIBITION = 7;

    private readonly Entity facility_ = facility;
    private string heading_ = "";
    /// <summary>
    /// Both are filled in by OnInit, which has to run before the first draw.
    /// </summary>
    private FuncDrawFacilityInfo drawHeader_ = null!, drawBody_ = null!;
    /// <summary>One of FACILITY_INFO_MODE_….</summary>
    private int kind_;

    protected override void OnInit()
    {
        Entity facility = facility_;
        // The special categories come first, whatever land they stand on. The rest are sorted by
        // land and by FLAG_USE: a building on land without the flag gets 2 + 1 = 3, which means
        // the indoor header and the body for unused buildings.
        kind_ = facility.mapChip.data.category switch
        {
            MapChipData.CATEGORY_WAREHOUSE or MapChipData.CATEGORY_MATERIAL_PLACE => FACILITY_INFO_MODE_WAREHOUSE,
            MapChipData.CATEGORY_STORE_SHELF => FACILITY_INFO_MODE_STORE,
            MapChipData.CATEGORY_TOWN_HALL => FACILITY_INFO_MODE_TOWNHALL,
            MapChipData.CATEGORY_EXHIBITION_SHELF => FACILITY_INFO_MODE_EXHIBITION,
            _ => (LandSystem.GetLandHits(world_, facility.cell) == null ? FACILITY_INFO_MODE_OUTDOOR_USE : FACILITY_INFO_MODE_INDOOR_USE)
                + (facility.mapChip.data.facilityData.Check(FacilityData.FLAG_USE) ? 0 : 1),
        };
        // The tables are properties that build a new array at each read, so the two entries are
        // fetched once here and not on every draw.
        drawHeader_ = FACILITY_INFO_DRAW_HEADERS[kind_];
        drawBody_ = FACILITY_INFO_DRAW_BODIES[kind_];
        SetTitle();
        apdat_.PlaySe(OpenSe);
    }

    /// <summary>
    /// Needs kind_, so OnInit calls it after the mode is known. It runs again after a renaming, as
    /// the heading is a stored copy of the name. A hall without a town gets the general title.
    /// </summary>
    private void SetTitle() =>
        heading_ = kind_ == FACILITY_INFO_MODE_TOWNHALL && GetTownOf(facility_) is { } town ? town.town.shownName : LT("施設の情報");

    protected override void OnUpdate()
    {
        if (facility_.isDestroyed) Pop();
        else if (kind_ == FACILITY_INFO_MODE_TOWNHALL && canvas_.CheckKeyPulse(Canvas.KEY_USER1) && GetTownOf(facility_) is { } town)
            ShowTownNameInputPanel(town, _ => SetTitle());
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        // A draw can come after the building is destroyed but before the next update closes the
        // menu.
        if (facility_.isDestroyed) return;
        DrawWindow(g, heading_, WINDOW_FLAG_CLOSE);
        g.SetColor(AppData.ColorBrown);
        drawHeader_(g, 11, 31, facility_);
        drawBody_(g, 11, 47, facility_);
    }

    // What is drawn in each mode

    private FuncDrawFacilityInfo[] FACILITY_INFO_DRAW_HEADERS =>
    [
        DrawFacilityInfoHeaderOutdoor, DrawFacilityInfoHeaderOutdoor, DrawFacilityInfoHeaderIndoor, DrawFacilityInfoHeaderIndoor,
        DrawFacilityInfoHeaderIndoor, DrawFacilityInfoHeaderOutdoor, DrawFacilityInfoHeaderTownhall, DrawFacilityInfoHeaderOutdoor,
    ];

    private FuncDrawFacilityInfo[] FACILITY_INFO_DRAW_BODIES =>
    [
        DrawFacilityInfoBodyUse, DrawFacilityInfoBodyUnuse, DrawFacilityInfoBodyUse, DrawFacilityInfoBodyUnuse,
        DrawFacilityInfoBodyWarehouse, DrawFacilityInfoBodyStore, DrawFacilityInfoBodyTownhall, DrawFacilityInfoBodyExhibition,
    ];

    private static void DrawFacilityInfoHeaderOutdoor(Graphics g, int x, int y, Entity facility)
    {
        int width = DrawFacilityTownName(g, x + 106, y, facility);
        // The name on the right is drawn first because its width decides how much is left for this
        // one. If it is 60 wide, the limit here is 2 * NameWidth - 68.
        DrawFacilityNameAndLevel(g, x + 2, y, facility, Graphics.ANCHOR_LEFT, 2 * NameWidth - width - 8);
    }

    private static void DrawFacilityInfoHeaderIndoor(Graphics g, int x, int y, Entity facility)
    {
        int width = DrawFacilityHouseName(g, x + 106, y, facility);
        DrawFacilityNameAndLevel(g, x + 2, y, facility, Graphics.ANCHOR_LEFT, 2 * NameWidth - width - 8);
    }

    /// <summary>Draws nothing, as the window's title names the town already.</summary>
    private static void DrawFacilityInfoHeaderTownhall(Graphics g, int x, int y, Entity hall) { }

    private void DrawFacilityInfoBodyUse(Graphics g, int x, int y, Entity facility)
    {
        DrawPanelBox(g, x, y, 213, 166);
        DrawFacilityBox(g, x + 1, y + 1, facility);
        // The panel is split into quarters: the picture is at the top left, attack below it, body
        // at the top right and mind below that. The explanation runs across the full width from y
        // + 128.
        DrawFacilityParamterList(g, x + 2, y + 52, facility, attackParams_);
        DrawFacilityParamterList(g, x + 107, y + 2, facility, bodyParams_);
        DrawFacilityParamterList(g, x + 107, y + 52, facility, mindParams_);
        g.PushFont(10);
        TextLayout.Draw(g, facility.mapChip.data.GetFlowingExplain(), x + 2, y + 128, 209, 36, AppData.ColorBrown, 4, anchor: Centre);
        g.PopFont();
    }

    /// <summary>The picture with the explanation beside it; below is room for more.</summary>
    private void DrawExplained(Graphics g, int x, int y, Entity facility)
    {
        DrawPanelBox(g, x, y, 213, 166);
        DrawFacilityBox(g, x + 1, y + 1, facility);
        g.PushFont(10);
        TextLayout.Draw(g, LT(facility.mapChip.data.GetExplain()), x + 106, y + 1, 106, 51, AppData.ColorBrown, 4, anchor: Centre);
        g.PopFont();
    }

    private static void DrawInfoLine(Graphics g, int x, int y, int line, string name, string value)
    {
        g.PushFont(10);
        // Lines are 18 high and touch each other: 0, 1 and 2 start at y + 55, y + 73 and y + 91,
        // just under the picture and explanation of DrawExplained.
        DrawFacilitySpecBox(g, name, value, x + 2, y + 55 + 18 * line, 209, 18);
        g.PopFont();
    }

    private void DrawFacilityInfoBodyUnuse(Graphics g, int x, int y, Entity facility)
    {
        DrawExplained(g, x, y, facility);
        g.PushFont(10);
        DrawFacilityAroundEffectList(g, x + 2, y + 55, facility);
        g.PopFont();
    }

    private void DrawFacilityInfoBodyWarehouse(Graphics g, int x, int y, Entity warehouse)
    {
        DrawExplained(g, x, y, warehouse);
        // Without warehouse data there is no material to count, so only the picture and the
        // explanation are shown.
        if (WarehouseSystem.GetWarehouseData(warehouse) is not { } row) return;
        string picture = Param.PicKeys[row.materialType];
        DrawInfoLine(g, x, y, 0, LT("容量"), $"<pic={picture}> {Param.GetValue(warehouse, row.materialType)}/{Param.GetMaxValue(warehouse, row.materialType)}");
    }

    private void DrawFacilityInfoBodyStore(Graphics g, int x, int y, Entity shelf)
    {
        DrawExplained(g, x, y, shelf);
        // The first child that still exists and has a product stands for the whole shelf. A cell
        // without children gives null, and the lines below then show "none" and zeros.
        Entity? goods = shelf.cell.children?.Find(child => child is { isDestroyed: false, hasProduct: true });
        string coin = goods?.product.itemData?.type switch
        {
            ItemData.TYPE_COIN_GOLD => "<pic=coin_gold>",
            ItemData.TYPE_COIN_SILVER => "<pic=coin_silver>",
            ItemData.TYPE_COIN_COPPER => "<pic=coin_copper>",
            _ => "",
        };
        DrawInfoLine(g, x, y, 0, LT("販売商品"), goods?.product.name ?? LT("なし"));
        DrawInfoLine(g, x, y, 1, LT("価格"), coin + (goods == null ? 0 : AISystem.GetCustomerPrice(goods)));
        // The stock is read only if hasStock is set. The limit after the slash is the shelf's
        // maximum of Param.HP.
        DrawInfoLine(g, x, y, 2, LT("在庫"), (goods is { hasStock: true } ? goods.stock.num : 0) + "/" + Param.GetMaxValue(shelf, Param.HP));
    }

    private void DrawFacilityInfoBodyExhibition(Graphics g, int x, int y, Entity shelf)
    {
        DrawExplained(g, x, y, shelf);
        Entity? exhibit = AISystem.SearchExhibit(shelf);
        // An exhibit without a product is taken to be a monster, so whatever SearchExhibit returns
        // must have one or the other.
        string name = exhibit == null ? LT("なし") : exhibit.hasProduct ? exhibit.product.name : exhibit.monster.data.name;
        // The count belongs to the shelf, but its limit depends on the exhibit, so an empty shelf
        // gets a fixed text and the limit isn't asked for.
        string looks = exhibit == null ? "0/0" : Param.GetValue(shelf, Param.UseCount) + "/" + AISystem.GetExhibitWatchCountLimit(exhibit);
        DrawInfoLine(g, x, y, 0, LT("展示品"), name);
        DrawInfoLine(g, x, y, 1, LT("価値"), AISystem.GetExhibitSilverPrice(shelf).ToString());
        DrawInfoLine(g, x, y, 2, LT("閲覧数"), looks);
    }

    /// <summary>
    /// Rows of the crowd hold 12, so 25 people fill two rows and begin a third. RenameValue is used
    /// both to register the button's touch area and to see whether it is held, and it carries the
    /// key that OnUpdate checks.
    /// </summary>
    private const int CrowdSize = 25, RenameValue = GameView.VALUE_KEY | KEY_BIT_USER1;

    private static readonly int kingBorder_ = Graphics.GetColorOfRGB(230, 212, 147, 192), kingFill_ = Graphics.GetColorOfRGB(255, 255, 255, 192);

    /// <summary>The people of the hall's town stand in a picture above, and the town's figures are listed below it.</summary>
    private void DrawFacilityInfoBodyTownhall(Graphics g, int x, int y, Entity hall)
    {
        if (GetTownOf(hall) is not { } town) return;
        // The residents are collected once, so that the search for the king, the crowd and the
        // number in the list all work on the same people.
        Entity[] residents = [.. TownSystem.GetResidents(world_, town, inFrined: false)];
        Entity? centre = Array.Find(residents, IsKing) ?? residents.FirstOrDefault();
        // This body ignores x and y and starts higher than the others, at 28, taking up the space
        // that the empty header leaves.
        DrawPanelBox(g, 2, 28, 232, 185);
        apdat_.resCom.DrawSeb(g, 2, 28, ResCom.StageWide);
        // The crowd comes before the central figure, so that the figure stands in front of it. The
        // centre may be an ordinary resident if there is no king, which is why the plate needs its
        // own check.
        DrawCrowd(g, residents, centre);
        if (centre != null) DrawHuman(g, centre, 118, 92, 0, ResChara.ArmedWait, Direction.RIGHT, frameCounter_);
        if (centre != null && IsKing(centre)) DrawKingPlate(g, centre);
        DrawRenameButton(g);
        DrawTownhallLines(g, hall, town, residents.Length);
    }

    /// <summary>The residents stand in rows, with six on each side of the middle.</summary>
    private static void DrawCrowd(Graphics g, Entity[] residents, Entity? centre)
    {
        // The limit is applied after the filter, so the central figure doesn't use up a place.
        Entity[] crowd = [.. residents.Where(resident => resident != centre && !IsKing(resident)).Take(CrowdSize)];
        g.PushClip(3, 29, 230, 66);
        // Drawn from the last to the first, so that the front row, which has the lowest numbers,
        // covers the rows behind it.
        for (int i = crowd.Length - 1; i >= 0; i--)
        {
            int side = i % 2 == 0 ? 1 : -1, row = i / 12;
            // Even numbers stand to the right and odd ones to the left, moving outwards by 15 for
            // each pair. Number 0 is at 147, 93 and number 1 at 89, 93. Number 13 opens the left
            // side of the second row, 6 further left and 6 higher, at 83, 87.
            DrawHuman(g, crowd[i], 118 + side * (29 + 15 * (i / 2 % 6)) - 6 * row, 93 - 6 * row, 0, ResChara.ArmedWait, Direction.RIGHT, frameCounter_);
        }
        g.PopClip();
    }

    private void DrawKingPlate(Graphics g, Entity king)
    {
        Lib.FillBox2(g, 5, 31, 164, 20, kingBorder_, kingFill_);
        // With Latin() the flag and the label move 12 to the left and the middle of the name 9 to
        // the right, which leaves more room between them.
        apdat_.resCom.DrawSeb(g, Latin() ? 11 : 23, 34, ResCom.TownFlag);
        g.DrawString2(LT("王"), Latin() ? 31 : 43, 41, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, Lib.BLACK);
        g.DrawString2(king.human.name, Latin() ? 111 : 102, 41, Centre, Lib.BLACK);
    }

    private void DrawRenameButton(Graphics g)
    {
        bool isHeld = view_.CheckTouch(GameView.ID_KEYCLICK, RenameValue);
        (int x, int y, int w, int h) = isHeld ? (172, 32, 59, 15) : (171, 31, 61, 17);
        Lib.FillBox2(g, x, y, w, h, orangeBorder_, isHeld ? orangeHeld_ : orangeFill_);
        g.PushFont(isHeld ? 9 : 10);
        g.DrawString2(LT("名前変更"), x + w / 2, y + h / 2 + 1, Centre, Lib.WHITE);
        g.PopFont();
        // The touch area keeps its full size while the drawn button shrinks by a pixel on each
        // side, so holding the button doesn't change where it can be touched.
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 171, 31, 61, 17, RenameValue, TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY));
    }

    private void DrawTownhallLines(Graphics g, Entity hall, Entity town, int residents)
    {
        string rest = FormatRestTime(StaminaSystem.GetSecondsToFill(hall)) is { Length: > 0 } time ? time : "--";
        // Ids without a picture key are left out, and the pictures of the others are joined into
        // one string.
        string pictures = string.Concat(town.parameter.keys.Where(id => Param.PicKeys[id] != "").Select(id => $"<pic={Param.PicKeys[id]}>"));
        // Each call of Draw below takes the next line, so the order of the calls is the order on
        // the screen.
        int line = 0;
        Draw("耐久度", Fraction(Param.HP));
        Draw("仲間の数", residents + "/" + TownSystem.GetMaxResidents(town));
        Draw("範囲(ﾏｽ数)", TownSystem.GetTownAreaExpansionRadius(hall).ToString());
        Draw("敗北回数", town.town.lossCount.ToString());
        // One figure stands beside all the pictures: the town's maximum of Param.Grass. It is
        // padded to five characters, so 800 gets two spaces before it.
        Draw("ﾀｳﾝﾎｰﾙ収納資源", pictures + Param.GetMaxValue(town, Param.Grass).ToString().PadLeft(5));
        Draw("ｴﾅｼﾞｰ収穫", Fraction(Param.StaminaStock));
        Draw("ｴﾅｼﾞｰ収穫時間", rest);

        // Reads the hall itself and not its town, unlike the resource maximum above.
        string Fraction(int param) => Param.GetValue(hall, param) + "/" + Param.GetMaxValue(hall, param);

        void Draw(string label, string value)
        {
            // This is the bottom edge of the line. The first is at 116 and the seventh at 116 + 16
            // * 6 = 212, just inside the panel, which ends at 213; an eighth line wouldn't fit.
            int y = 116 + 16 * line++;
            g.DrawLine(3, y - 16, 232, y - 16, 1, valueRule_);
            g.DrawLine(3, y, 232, y, 1, valueRule_);
            g.SetColor(AppData.ColorBlue);
            g.DrawText(LT(label), 12, y - 7, NameWidth, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
            g.FillRect(123, y - 15, 110, 14, valueFill_);
            g.DrawString2(value, 227, y - 7, RightMiddle, Lib.BLACK);
        }
    }
}
