namespace form;

// What is written about buildings in several menus.
public abstract partial class SubForm
{
    public const int FACILITY_BONUS_PARAM_EXP = 0;
    public const int FACILITY_BONUS_PARAM_MOENY = 1;
    public const int FACILITY_BONUS_PARAM_RECOVERY = 2;

    protected const int NameWidth = 106;

    public static readonly string[] FACILITY_BONUS_PARAM_NAMES = ["EXP", "GET", "回復"];
    /// <summary>
    /// What a visit to a building gives in each parameter, from HP on: experience, money or recovery, as an index of FACILITY_BONUS_PARAM_NAMES.
    /// </summary>
    public static readonly int[] FACILITY_BONUS_PARAM_TYPES = [2, 2, 2, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0];

    protected static readonly int[] attackParams_ = [Param.Attack, Param.Defense, Param.Agility, Param.Luck, Param.PocketMoney],
        bodyParams_ = [Param.HP, Param.MP, Param.Energy],
        mindParams_ = [Param.Intelligence, Param.Dexterity, Param.Gathering, Param.Movement, Param.Love];

    private static readonly int listBorder_ = Graphics.GetColorOfRGB(218, 218, 218), listFill_ = Graphics.GetColorOfRGB(246, 246, 246);

    /// <param name="width">The width that the name may take. It only counts with ANCHOR_LEFT.</param>
    public static void DrawFacilityNameAndLevel(Graphics g, int x, int y, Entity facilityEntity, int anchor, int width = NameWidth)
    {
        // For a gate, the name and level of what it leads to are shown.
        if (facilityEntity.mapChip.data.category == MapChipData.CATEGORY_GATE && facilityEntity is
            {
                hasFacility: true,
                facility.parent: { isDestroyed: false } parent
            })
            facilityEntity = parent;
        MapChipData chip = facilityEntity.mapChip.data;
        string text = chip.name + " " + GetLevelText(facilityEntity, chip);
        if (anchor == Graphics.ANCHOR_LEFT) g.DrawText(text, x, y + 10, width, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_BOTTOM);
        else g.DrawString(text, x, y, anchor);
    }

    /// <summary>
    /// A line below the window's head, with the building's name on the left and its town's name on the right. The building's name may take the width
    /// that the town's name leaves.
    /// </summary>
    protected static void DrawNameAndTown(Graphics g, Entity facility, string level)
    {
        string town = GetBelongTownName(facility);
        int width = Math.Min(g.StringWidth(town), NameWidth);
        g.DrawText(town, 225 - width, 31, width, Graphics.ANCHOR_RIGHT);
        g.DrawText(facility.mapChip.data.name + " " + level, 10, 31, 207 - width, TopLeft);
    }

    private static string GetLevelText(Entity entity, MapChipData chip)
    {
        if (!entity.hasFacility) return LT("Lv.<0>", chip.facilityData.level);
        FacilityComponent facility = entity.facility;
        bool hasLimit = chip.category != MapChipData.CATEGORY_TOWN_HALL && !facility.data.Check(FacilityData.FLAG_NO_LVUP) && facility.limitLevel > 0;
        return hasLimit ? LT("Lv.<0>/<1>", [facility.level, facility.limitLevel]) : LT("Lv.<0>", facility.level);
    }

    /// <summary>Writes the name of the town where the building stands, aligned to the right within NameWidth dots. Answers the width of the name.</summary>
    public static int DrawFacilityTownName(Graphics g, int x, int y, Entity facility)
    {
        Entity? town = Worlds.Instance.Main.GetSystem<TownSystem>().SearchTown(facility.cell.xi, facility.cell.yi);
        return DrawFacilityPlace(g, x, y, town != null ? town.town.shownName : "");
    }

    /// <summary>Writes whose house the furniture stands in, aligned to the right within NameWidth dots. Answers the width of that text.</summary>
    public static int DrawFacilityHouseName(Graphics g, int x, int y, Entity facility) => DrawFacilityPlace(g, x, y,
        LandSystem.GetLandHits(Worlds.Instance.Main, facility.cell)?.land.owner is { isDestroyed: false } owner ? LT("<0>家", owner.human.name) : "");

    private static int DrawFacilityPlace(Graphics g, int x, int y, string name)
    {
        if (name != "") g.DrawText(name, x, y + 10, NameWidth, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        return Math.Min(g.StringWidth(name), NameWidth);
    }

    /// <summary>The building in a frame of 105 × 51 dots, with its state.</summary>
    public static void DrawFacilityBox(Graphics g, int x, int y, Entity entity)
    {
        MapChipData chip = entity.mapChip.data;
        AppData.GetInstance().resCom.DrawSeb(g, x, y, ResCom.PictureFrame);
        g.ClipRect(x + 1, y + 1, 103, 49);
        DrawScaledChipModel(g, chip, x + 52, y + 35, chip.sizeWidth > 1 || chip.sizeHeight > 1 ? 50 : 100);
        g.PopClip();
        g.PushFont(8);
        g.SetColor(Lib.WHITE);
        if (chip.category is not (MapChipData.CATEGORY_STORE_SHELF or MapChipData.CATEGORY_EXHIBITION_SHELF) && Param.GetMaxValue(entity, Param.HP) > 0)
            g.DrawStringBold(LT("耐久度") + " " + Param.GetValue(entity, Param.HP) + "/" + Param.GetMaxValue(entity, Param.HP), x + 102, y + 48, Lib.BLACK,
                Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
        if (chip.category == MapChipData.CATEGORY_STAMINA_PUMP && Param.GetValue(entity, Param.StaminaStock) < Param.GetMaxValue(entity, Param.StaminaStock))
            g.DrawStringBold(LT("満タン") + " " + FormatRestTime(StaminaSystem.GetSecondsToFill(entity)), x + 2, y + 2, Lib.BLACK, TopLeft);
        g.PopFont();
    }

    protected static string FormatRestTime(long seconds) =>
        AppData.GetInstance().FormatDateTime(seconds, 2, drawKanji: true, appendZero: false, removeSec: true);

    /// <summary>Draws what a visit to the building gives people in some parameters.</summary>
    public static void DrawFacilityParamterList(Graphics g, int x, int y, Entity entity, int[] paramIds)
    {
        Lib.FillBox2(g, x, y, 104, 14 * paramIds.Length + 4, listBorder_, listFill_);
        g.PushFont(10);
        for (int i = 0; i < paramIds.Length; i++) DrawFacilityParameterBox(g, x + 2, y + 2 + 14 * i, 100, 14, entity, paramIds[i]);
        g.PopFont();
    }

    public static void DrawFacilityParameterBox(Graphics g, int x, int y, int w, int h, Entity entity, int paramId)
    {
        int bonus = entity.facility.GetBonusParamExp(paramId);
        DrawParameterIcon(g, x + 5, y, paramId, dark: bonus < 1);
        if (bonus < 1)
        {
            g.DrawString2(LT(Param.Names[paramId]), x + 20, y + 2, TopLeft, AppData.ColorGray);
            return;
        }
        string kind = LT(FACILITY_BONUS_PARAM_NAMES[FACILITY_BONUS_PARAM_TYPES[paramId - Param.HP]]), name = LT(Param.Names[paramId]);
        int right = x + w - 6 - 6 * (bonus + "~").Length;
        bool hasRoom = x + 24 + g.StringWidth(name) + g.StringWidth(kind) <= right;
        g.DrawString2(hasRoom ? name : LT(Param.OmitNames[paramId]), x + 20, y + 2, TopLeft, AppData.ColorBrown);
        g.DrawString2(kind, right, y + 2, Graphics.ANCHOR_RIGHT, AppData.ColorBlue);
        AppData.GetInstance().resCom.DrawNum(g, bonus + "~", x + w - 3, y + 2, ResCom.DigitsStandard, Graphics.ANCHOR_RIGHT);
    }

    public static void DrawFacilityAroundEffectList(Graphics g, int x, int y, Entity entity)
    {
        g.PushFont(10);
        for (int i = 0; i < entity.facility.data.aroundEffects.Length; i++) DrawFacilityAroundEffectBox(g, x, y + 18 * i, 209, 18, entity, i);
        g.PopFont();
    }

    public static void DrawFacilityAroundEffectBox(Graphics g, int x, int y, int w, int h, Entity entity, int index)
    {
        FacilityData row = entity.facility.data;
        int category = row.GetAroundEffectCategory(index), type = row.GetAroundEffectType(index);
        bool needsParam = category is FacilityData.AroundEffect.CategoryExp or FacilityData.AroundEffect.CategoryRecovery;
        if (category == -1 || needsParam && type is < Param.HP or > Param.Love) return;
        string format = row.GetAroundEffectCategoryTextFormat(index), text = type == -1 ? LT(format) : LT(format, LT(Param.Names[type]));
        DrawFacilitySpecBox(g, LT("周囲効果") + " : " + text,
            LT(row.GetAroundEffectCategoryValueFormat(index), row.GetAroundEffectValue(index, entity.facility.limitLevel)),
            x, y, w, h);
    }

    /// <summary>A name and its value side by side in the middle.</summary>
    public static void DrawFacilitySpecBox(Graphics g, string name, string value, int x, int y, int w, int h)
    {
        Lib.FillBox2(g, x, y, w, h, specBorder_, specFill_);
        Font font = g.GetFont(null);
        int half = (TextLayout.StringWidth(font, name) + TextLayout.StringWidth(font, value) + 5) / 2, middle = x + w / 2;
        g.DrawString2(name, middle - half, y + h / 2, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE, AppData.ColorBrown);
        g.DrawString2(value, middle + half, y + h / 2, RightMiddle, AppData.ColorBrown);
    }
}
