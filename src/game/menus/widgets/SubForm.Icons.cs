/*
 * Draws the small pictures of the menus: icons of data rows, prizes, and marks such as stars,
 * gauges and stamina. The icon methods choose a sheet and a cell size for their kind of row and
 * end in DrawIcon, which cuts the cell out and places it by its anchor. Most of them accept a
 * missing row and then draw nothing, so callers can pass on the result of a lookup.
 * DrawTresureItem and DrawRowIcon pick the fitting method by the type of the row. The instance
 * methods draw through apdat_, and DrawMiniStars also needs loopCounter_ for its movement.
 */
using model.resident;

namespace form;

// Icons and small marks.
public abstract partial class SubForm
{
    /// <summary>Draws one icon of a picture that holds many of the same size: u is its column and v its row.</summary>
    public static void DrawIcon(Graphics g, int x, int y, int u, int v, int w, int h, int res, int img, int anchor, int scale)
    {
        // If the resource manager or the picture can't be found, the icon is left out.
        if (AppData.GetInstance().GetResourceManager(res)?.GetImage(img) is not { } image) return;
        // The size on the screen is scaled, the cut-out isn't: u = 3, v = 1, 16 × 16 dots and a
        // scale of 50 take 16 × 16 dots at (48, 16) and draw them as 8 × 8. The anchor has to work
        // with the scaled size, or the icon would be off its place.
        int width = w * scale / 100, height = h * scale / 100;
        Pos pos = AnchorPos(x, y, width, height, anchor);
        g.DrawScaledImage(image, pos.x, pos.y, width, height, u * w, v * h, w, sheight: h);
    }

    private static void DrawCommonIcon(Graphics g, int x, int y, int u, int v, int w, int h, int img, int anchor, int scale) =>
        DrawIcon(g, x, y, u, v, w, h, AppData.RSRES_COM, img: img, anchor: anchor, scale: scale);

    public static void DrawItemIcon(Graphics g, int x, int y, ItemData? item, int anchor, int scale = 100)
    {
        if (item == null) return;
        // Items of this category have another sheet with cells of 32 dots instead of 16, so the
        // same scale gives an icon twice as large.
        if (item.category == ItemData.CATEGORY_GLOBAL_ITEM)
            DrawIcon(g, x, y, item.iconU, item.iconV, 32, 32, AppData.RSRES_COM2, img: ResCom2.Images.IconsRealmItem, anchor: anchor, scale: scale);
        else DrawCommonIcon(g, x, y, item.iconU, item.iconV, 16, 16, ResCom.Images.IconsItem, anchor: anchor, scale: scale);
    }

    public static void DrawSkillIcon(Graphics g, int x, int y, SkillData? skill, int anchor, int scale = 100)
    {
        if (skill != null) DrawCommonIcon(g, x, y, skill.iconU, skill.iconV, 16, 16, ResCom.Images.IconsSkill, anchor: anchor, scale: scale);
    }

    public static void DrawEquipIcon(Graphics g, int x, int y, EquipData? equip, int anchor, int scale = 100)
    {
        // −1 in either coordinate means that there is no icon. The sheet also belongs to the row,
        // as equipment is spread over several; without one nothing is drawn.
        if (equip == null || equip.iconU == -1 || equip.iconV == -1) return;
        if (equip.iconSheet is { } sheet) DrawCommonIcon(g, x, y, equip.iconU, equip.iconV, 16, 16, sheet, anchor: anchor, scale: scale);
    }

    public static void DrawValuable(Graphics g, int x, int y, ValuableData? valuable, int anchor, int scale = 100)
    {
        if (valuable != null) DrawCommonIcon(g, x, y, valuable.iconU, valuable.iconV, 40, 40, ResCom.Images.IconsValuable, anchor: anchor, scale: scale);
    }

    public static void DrawTrophyIcon(Graphics g, int x, int y, TrophyData? trophy, int anchor, int scale = 100)
    {
        if (trophy != null) DrawCommonIcon(g, x, y, trophy.iconU, trophy.iconV, 25, 25, ResCom.Images.IconsTrophy, anchor: anchor, scale: scale);
    }

    public static void DrawResearchIcon(Graphics g, int x, int y, ResearchData? research, int anchor, int scale = 100)
    {
        if (research != null) DrawCommonIcon(g, x, y, research.iconU, research.iconV, 46, 44, ResCom.Images.IconsResearch, anchor: anchor, scale: scale);
    }

    public static void DrawMapChipIcon(Graphics g, int x, int y, MapChipData? chip, int anchor, int scale)
    {
        if (chip != null) DrawCommonIcon(g, x, y, chip.iconU, chip.iconV, 16, 16, ResCom.Images.IconsMapchip, anchor: anchor, scale: scale);
    }

    /// <summary>
    /// Furniture is map chips too and shares their sheet; this only adds a default scale, which
    /// DrawMapChipIcon doesn't have.
    /// </summary>
    public static void DrawFurnitureIcon(Graphics g, int x, int y, MapChipData? chip, int anchor, int scale = 100) =>
        DrawMapChipIcon(g, x, y, chip, anchor, scale);

    public static void DrawCollectionIcon(Graphics g, int x, int y, CollectionData? collection, int anchor, int scale = 100)
    {
        // Cell size and picture aren't fixed for collections: both come from the sprite of the
        // row's own seb, while iconU and iconV choose the cell. Without that sprite there is no
        // size, so nothing is drawn.
        if (collection == null || AppData.GetInstance().resCom.seb[collection.seb].GetSprite(0, 0) is not { } sprite) return;
        DrawCommonIcon(g, x, y, collection.iconU, collection.iconV, sprite[Seb.SP_W], sprite[Seb.SP_H], sprite[Seb.SP_TEX_ID], anchor: anchor, scale: scale);
    }

    /// <summary>
    /// The attribute is the column in row 0 of the sheet; DrawAttributeIconTile takes the same
    /// column from row 1. −1 means no attribute.
    /// </summary>
    public static void DrawAttributeIcon(Graphics g, int x, int y, int attribute, int anchor, int scale = 100)
    {
        if (attribute != -1) DrawCommonIcon(g, x, y, attribute, 0, 14, 14, ResCom.Images.IconsAttribute, anchor: anchor, scale: scale);
    }

    public static void DrawAttributeIconTile(Graphics g, int x, int y, int attribute, int anchor, int scale = 100)
    {
        if (attribute != -1) DrawCommonIcon(g, x, y, attribute, 1, 14, 14, ResCom.Images.IconsAttribute, anchor: anchor, scale: scale);
    }

    /// <summary>
    /// DrawFacilityParameterBox asks for the dark picture when a building gives no bonus in the
    /// parameter.
    /// </summary>
    public static void DrawParameterIcon(Graphics g, int x, int y, int paramId, bool dark = false, int scale = 100) =>
        AppData.GetInstance().DrawSebScaleLine(g, x, y, AppData.GetInstance().resGame.seb[ResGame.ParameterIcons], paramId, dark ? 1 : 0, scale);

    // The contents of treasure boxes and other prizes

    public void DrawTresureItem(Graphics g, int dataType, int dataId, int x, int y, int scale = 100)
    {
        // An unknown dataType or an empty row matches no case and draws nothing, and so do items
        // outside categories 2 to 6. scale reaches map chips, items and valuables; the other kinds
        // keep their size.
        switch (Data.GetData(dataType)?[dataId])
        {
            case SkillData skill:
                DrawSkillIcon(g, x, y, skill, Centre);
                break;
            case JobData job:
                // A job is shown by a man and a woman side by side, 8 dots to either side of the
                // middle. y + 13 puts their feet below the centre that the icons use.
                DrawHuman(g, job, JobData.Man, x - 8, y + 13, 0, ResChara.Wait, Direction.RIGHT, frame: 0);
                DrawHuman(g, job, JobData.Woman, x + 8, y + 13, 0, ResChara.Wait, Direction.RIGHT, frame: 0);
                break;
            case EquipData equip:
                DrawEquipIcon(g, x, y, equip, Centre);
                break;
            // The narrower pattern has to stand before the general one for MapChipData, which
            // would match commands as well.
            case MapChipData { type: MapChipData.TYPE_COMMAND } command:
                apdat_.resCom.DrawSebEx(g, x, y, command.seb, command.frame, anchor: Centre);
                break;
            case MapChipData chip:
                // Chips that cover more than one cell are drawn at half the scale, so 100 becomes
                // 50, to take up about as much room as a small one.
                DrawScaledChipModel(g, chip, x, y, chip.sizeWidth > 1 || chip.sizeHeight > 1 ? scale / 2 : scale);
                break;
            case ItemData { category: 2 or 3, type: >= ItemData.TYPE_DIA and <= ItemData.TYPE_POINT_STAMINA } points:
                // The types in this range follow the order of Param.PicKeys: TYPE_DIA gives index
                // 0, the next type 1. A new type in between needs a key at the same place.
                g.DrawString2("<pic=" + Param.PicKeys[points.type - ItemData.TYPE_DIA] + ">", x, y, Centre);
                break;
            case ItemData { category: >= 2 and <= 6 } item:
                DrawItemIcon(g, x, y, item, Centre, scale);
                break;
            case ValuableData valuable:
                DrawValuable(g, x, y, valuable, Centre, scale);
                break;
        }
    }

    /// <summary>
    /// Gives an empty text, never null, if the table or row is missing or the row has no name.
    /// </summary>
    public string GetTresureName(int dataType, int dataId) => Data.GetData(dataType)?[dataId] is IName row ? row.name : "";

    // Marks

    public void DrawMonsterStarRank(Graphics g, int x, int y, int rank, int scale = 100)
    {
        apdat_.resCom.DrawScaledSeb(g, x, y, ResCom.RankStar, 0, scale);
        // The number's distance from x and y grows with the scale so that it stays on the star:
        // (11, 10) at 100, (6, 5) at 50.
        apdat_.resCom.DrawNum(g, rank, x + scale / 10 + 1, y + scale / 10, ResCom.DigitsStandard, Centre, scale: scale);
    }

    public void DrawTownIcon(Graphics g, int townId, int x, int y, int anchor)
    {
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.TownNumberIcon, 10, anchor: anchor);
        // With ANCHOR_LEFT, x is the icon's left edge, so the number moves 9 dots to the right.
        // With other anchors it is centred on x.
        apdat_.resCom.DrawNum(g, townId, (anchor & Graphics.ANCHOR_LEFT) != 0 ? x + 9 : x, y + 4, ResCom.DigitsTown, Graphics.ANCHOR_CENTER);
    }

    /// <summary>Fills up three times, in three colours.</summary>
    public static void DrawFriendshipGauge(Graphics g, int x, int y, int rate)
    {
        var apdat = AppData.GetInstance();
        // The subtraction of 1 lets a full hundred stay in its round: 100 fills the first one, 101
        // starts the second with 1, and 250 shows 50 in the third. A rate of 0 also gives round 0,
        // and rates above 300 stay in the last round.
        int round = Math.Clamp((rate - 1) / 100, 0, 2);
        apdat.DrawVerticalMeter(g, apdat.resCom, ResCom.FriendshipMeter, x, y, rate - round * 100, 0, round + 1, heightPadding: 0);
        apdat.resCom.DrawNum(g, rate, x + 11, y + 5, ResCom.DigitsSmall, Graphics.ANCHOR_CENTER);
    }

    /// <summary>
    /// BirthCount is used as the frame, so the mark's picture changes with it.
    /// </summary>
    public static void DrawMarriedMark(Graphics g, int x, int y, Family family, int anchor) =>
        AppData.GetInstance().resCom.DrawSebEx(g, x, y, ResCom.MarriedMark, family.BirthCount, anchor: anchor);

    public void DrawChildMark(Graphics g, int x, int y, int anchor) => apdat_.resCom.DrawSebEx(g, x, y, ResCom.ChildMark, frame: -1, anchor: anchor);

    /// <summary>A row of stars over which a gleam runs again and again.</summary>
    public void DrawMiniStars(Graphics g, int x, int y, int num, int anchor)
    {
        if (num <= 0) return;
        // A star takes 8 dots: three of them move 12 dots to the left when centred and 24 when
        // aligned to the right.
        x -= (anchor & Graphics.ANCHOR_CENTER) != 0 ? num * 4 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? num * 8 : 0;
        y -= (anchor & Graphics.ANCHOR_MIDDLE) != 0 ? 4 : (anchor & Graphics.ANCHOR_BOTTOM) != 0 ? 9 : 0;
        DrawStars();
        // The gleam is a strip 3 dots wide in which the stars are drawn a second time, added to
        // the first. Its path of 43 dots doesn't depend on num; it equals five stars plus the
        // strip. The render mode and the clip must both be popped, or they would affect what is
        // drawn next.
        g.ClipRect(x + (int)Easing.CubicInOut(0, 43, 40, loopCounter_ % 80) - 3, y, 3, 9);
        g.PushRenderMode(Graphics.OP_ADD, 255, 255);
        DrawStars();
        g.PopRenderMode();
        g.PopClip();

        // Uses x and y as the anchor has changed them, so it must not be called before that.
        void DrawStars()
        {
            for (int i = 0; i < num; i++) apdat_.resCom.DrawSeb(g, x + i * 8, y, ResCom.StarMini);
        }
    }

    /// <summary>
    /// x is the middle of the balloon, and the text is written 18 dots above y. A colour of −1
    /// means black.
    /// </summary>
    public static void DrawFukidashiMini(Graphics g, string text, int x, int y, int color = -1)
    {
        AppData.GetInstance().resCom.DrawSeb(g, x, y, ResCom.BalloonMini);
        g.DrawString2(text, x, y - 18, Graphics.ANCHOR_CENTER, color == -1 ? Lib.BLACK : color);
    }

    public void DrawStamina(Graphics g, int stamina, int x, int y, int anchor) => DrawStamina(g, stamina.ToString(), x, y, anchor);

    public void DrawStamina(Graphics g, string stamina, int x, int y, int anchor)
    {
        // The 22 dots are room for the drop to the left of the number: digits 18 dots wide give 40
        // in all. The anchor therefore applies to drop and number together, but the height is that
        // of the digits alone.
        int w = apdat_.GetNumImageWidth(stamina, apdat_.resCom, ResCom.DigitsStandard, 100) + 22,
            h = apdat_.GetNumImageHeight(apdat_.resCom, ResCom.DigitsStandard, 100);
        Pos pos = AnchorPos(x, y, w, h, anchor);
        apdat_.resEffect.DrawSebEx(g, pos.x + 5, pos.y - 3, ResEffect.StaminaDrop, 0, anchor: Graphics.ANCHOR_CENTER);
        apdat_.resCom.DrawNum(g, stamina, pos.x + w, pos.y, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
    }

    public void DrawStaminaBox(Graphics g, int stamina, int x, int y, int w, int h, int borderColor, int bgColor) =>
        DrawStaminaBox(g, stamina.ToString(), x, y, w, h, borderColor, bgColor);

    public void DrawStaminaBox(Graphics g, string stamina, int x, int y, int w, int h, int borderColor, int bgColor)
    {
        Lib.FillBox2(g, x, y, w, h, borderColor, bgColor);
        DrawStamina(g, stamina, x + w / 2, y + h / 2, Centre);
    }

    /// <summary>The icon of an item, a piece of gear or a skill.</summary>
    /// <param name="scale">The scale of small icons. Icons of items that belong to the whole realm are twice as large already, and stay so.</param>
    protected static void DrawRowIcon(Graphics g, BaseData row, int x, int y, int scale = 100)
    {
        // At a scale of 50 an ordinary item takes 8 dots, while one for the whole realm still
        // takes 32. Rows of other types draw nothing.
        if (row is ItemData item) DrawItemIcon(g, x, y, item, Centre, item.category == ItemData.CATEGORY_GLOBAL_ITEM ? 100 : scale);
        else if (row is EquipData equip) DrawEquipIcon(g, x, y, equip, Centre, scale);
        else if (row is SkillData skill) DrawSkillIcon(g, x, y, skill, Centre, scale);
    }
}
