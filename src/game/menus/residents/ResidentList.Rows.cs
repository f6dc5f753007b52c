/*
 * Draws one row of the resident list inside a box of RESIDENT_LIST_BOX_WIDTH by
 * RESIDENT_LIST_BOX_HEIGHT. DrawResidentListBox is the callback that RefreshResidentList gives to
 * ShowList. It paints the background, the figure, the page chosen by infoPage_, the marks and last
 * the veil over people who can't be chosen, so later steps cover earlier ones. The page methods
 * get the row's top left corner and place everything by fixed offsets from it. Drawing only reads
 * the menu's state, and the verdict on who can be chosen comes from CanSelectResident.
 */
namespace form;

// A row of the list of residents: their figure and marks, and one of six pages about them.
public partial class ResidentList
{
    /// <summary>
    /// Two of these colours serve twice: skilledName_ also marks a gain in DrawChange, and
    /// hindrance_ also marks a loss there.
    /// </summary>
    private static readonly int rowBorder_ = Graphics.GetColorOfRGB(30, 30, 23), memberFill_ = Graphics.GetColorOfRGB(158, 120, 14),
        explorerFill_ = Graphics.GetColorOfRGB(116, 81, 46), skilledName_ = Graphics.GetColorOfRGB(149, 238, 97),
        hindrance_ = Graphics.GetColorOfRGB(255, 214, 150);

    private void DrawResidentListBox(Graphics g, int index, int x, int y)
    {
        // The index counts in residents_, so whoever replaces that list must call ShowList again
        // with the new count, as RefreshResidentList does.
        Entity human = residents_[index];
        bool isExplorer = human.human.Check(HumanComponent.FLAG_DISPATCH), isMember = (isConquestMode || isPvPMode) && party_.Contains(human);
        bool canBeChosen = CanSelectResident(human, land_);
        Lib.FillBox2(g, x, y, RESIDENT_LIST_BOX_WIDTH, RESIDENT_LIST_BOX_HEIGHT, rowBorder_,
            isMember ? memberFill_ : isExplorerMode && isExplorer ? explorerFill_ : rowFill_);
        DrawResidentFigure(g, x, y, human);
        switch (infoPage_)
        {
            case RESIDENT_LIST_INFO_TYPE_LIFE_EQUIP: DrawLifeAndEquip(g, x, y, human); break;
            case RESIDENT_LIST_INFO_TYPE_PARAMETER_1: DrawMaximumParams(g, x, y, human); break;
            case RESIDENT_LIST_INFO_TYPE_PARAMETER_2:
                // The ids from Param.Attack on must be consecutive. Four of them in two lines give
                // two columns, with lines at y + 7 and y + 19.
                DrawParamColumns(g, x, y, human, Param.Attack, count: 4, rows: 2, step: 12, top: 7,
                color: AppData.ColorLightBrown); break;
            case RESIDENT_LIST_INFO_TYPE_PARAMETER_3:
                DrawParamColumns(g, x, y, human, Param.Intelligence, count: 5, rows: 3, step: 11,
                top: 2, color: skilledName_); break;
            case RESIDENT_LIST_INFO_TYPE_SKILL: DrawSkillNames(g, x, y, human); break;
            default: DrawNameAndJob(g, x, y, human, canBeChosen); break;
        }
        // In the conquest modes a party member who can't be chosen any more keeps the member
        // colour but loses the tick.
        DrawMarks(g, x, y, human, isExplorer, isMember && (isPvPMode || canBeChosen));
        if (!canBeChosen) DrawHindrance(g, x, y, human);
    }

    /// <summary>Who is chosen, and who is on an expedition.</summary>
    private void DrawMarks(Graphics g, int x, int y, Entity human, bool isExplorer, bool isTicked)
    {
        int suspended = human.human.Check(HumanComponent.FLAG_EXPLORE_SUSPENDED) ? 1 : 0;
        if (isExplorerMode && isExplorer) apdat_.resCom.DrawSeb(g, x + 2, y + 2, ResCom.TickCross, 1);
        // The page test binds only to the explorer mode. The sign would cover digits on other
        // pages there, as DrawMaximumParams writes at x + 126 too.
        if (isExplorer && (isExplorerMode && infoPage_ == RESIDENT_LIST_INFO_TYPE_NAME_JOB || isConquestMode))
            apdat_.resCom.DrawSeb(g, x + 126, y + 4, ResCom.ExploringSign, suspended);
        if (isTicked) apdat_.resCom.DrawSeb(g, x + 1, y + 1, ResCom.TickCross, 0);
    }

    /// <summary>Darkens the row of somebody who can't be chosen, and says why.</summary>
    private void DrawHindrance(Graphics g, int x, int y, Entity human)
    {
        // The veil covers the marks as well. The reason is written after it and so stays bright.
        Lib.FillAlpha(g, Lib.BLACK, x, y, RESIDENT_LIST_BOX_WIDTH, RESIDENT_LIST_BOX_HEIGHT);
        // Only the name page leaves room for the reason. For the inheritance purpose even that
        // page has its lower right corner taken, by the count of inheritances.
        if (infoPage_ != RESIDENT_LIST_INFO_TYPE_NAME_JOB || purpose_ == RESIDENT_LIST_MODE_INHERRIT_SELECT) return;
        g.PushFont(10);
        g.SetColor(hindrance_);
        g.DrawText(GetHindrance(human), x + 108, y + 21, 110, TopRight);
        g.PopFont();
    }

    private void DrawResidentFigure(Graphics g, int x, int y, Entity human)
    {
        // The clip ends at x + 27, one pixel before the text column, so a wide figure can't run
        // into the name. It must be popped before the badges, which reach outside it.
        g.ClipRect(x + 2, y + 2, 25, 32);
        DrawHuman(g, human, x + 13, y + 32, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        g.PopClip();
        if (human.resident.isLivingHouse)
        {
            // Only the owner of the house gets a badge for its kind. Somebody else who lives in a
            // store gets null here and thus badge 0, while its owner gets 2. The land must be set
            // whenever isLivingHouse holds, or this line throws.
            data.HouseData? house = human.resident.land!.land.owner == human ? human.resident.houseData : null;
            apdat_.resCom.DrawSeb(g, x, y + 23 + Bob, ResCom.ResidentBadges,
                house?.type == data.HouseData.TYPE_STORE ? 2 : house?.category == data.HouseData.CATEGORY_SURVEY ? 3 : 0);
        }
        if (human.hasOwnerPlayer) apdat_.resCom.DrawScaledSeb(g, x + 14, y + 11 + Bob, ResCom.FriendMark, 0, 50);
        if (MonsterSystem.IsThereAllyMonsterInHouse(human)) apdat_.resCom.DrawSeb(g, x + 13, y + 23 + Bob, ResCom.ResidentBadges, 1);
        // The family mark goes first: the child mark is only considered when FindFamily finds
        // nothing.
        if (FindFamily(human) is { } family) DrawMarriedMark(g, x, y - 2 + Bob, family, TopLeft);
        else if (FamilySystem.IsChild(human)) DrawChildMark(g, x - 3, y - 3 + Bob, TopLeft);
    }

    /// <summary>
    /// The left side is the same for all purposes. The purpose decides what stands at the upper
    /// right, and the lower right holds health and attack unless a branch returns earlier.
    /// </summary>
    private void DrawNameAndJob(Graphics g, int x, int y, Entity human, bool canBeChosen)
    {
        g.SetColor(AppData.ColorWhite);
        g.DrawText(human.human.name, x + 28, y + 4, 97, TopLeft);
        g.PushFont(SmallFont);
        g.DrawString2(human.human.jobName, x + 28, y + 23);
        g.PopFont();
        apdat_.resCom.DrawSeb(g, x + 94, y + 21, ResCom.GenderSign, human.human.gender);
        switch (purpose_)
        {
            case RESIDENT_LIST_MODE_EXPLORER_SELECT:
                bool canSurvey = SurveySystem.IsLivingInAvailableSurveyRoom(human);
                g.DrawString2(LT(canSurvey ? "Surveys" : "派遣"), x + 142, y + 4, TopLeft, canSurvey ? AppData.ColorYellow : AppData.ColorLightBrown);
                g.DrawString2(LT("<0>回", human.human.explorerCount), x + 218, y + 4, TopRight, AppData.ColorWhite);
                break;
            case RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT or RESIDENT_LIST_MODE_CONQUEST_MEMBER_FRIEND:
                if (canBeChosen && !IsConquestFree) DrawStamina(g, GetConquestCost(human), x + 218, y + 4, TopRight);
                break;
            case RESIDENT_LIST_MODE_EQUIP:
                // DrawChange fills both lines on the right itself, so the method ends here and
                // health and attack are not drawn over it.
                DrawChange(g, x, y, human, canBeChosen);
                return;
            default:
                g.DrawString2(LT("Lv平均"), x + 200, y + 4, TopRight, AppData.ColorLightBrown);
                g.DrawString2(Param.AverageHumanParamLevels(human).ToString(), x + 218, y + 4, TopRight, AppData.ColorWhite);
                break;
        }
        // This count is shown for those who can't be chosen too, which is why DrawHindrance writes
        // no reason for this purpose.
        if (purpose_ == RESIDENT_LIST_MODE_INHERRIT_SELECT)
        {
            g.PushFont(10);
            g.DrawString2(LT("受け継ぎ回数") + " " + LT("<0>回", Param.GetValue(human, Param.InhertNum)), x + 218, y + 21, TopRight, AppData.ColorWhite);
            g.PopFont();
            return;
        }
        // The lower right corner stays empty here, because DrawHindrance writes the reason there.
        if (!canBeChosen) return;
        g.PushFont(8);
        DrawParameterIcon(g, x + 112, y + 21, Param.HP);
        g.DrawString2($"{Param.GetValue(human, Param.HP)}/{Param.GetMaxValue(human, Param.HP)}", x + 172, y + 23, TopRight, AppData.ColorWhite);
        DrawParameterIcon(g, x + 180, y + 21, Param.Attack);
        g.DrawString2(Param.GetValue(human, Param.Attack).ToString(), x + 218, y + 23, TopRight, AppData.ColorWhite);
        g.PopFont();
    }

    /// <summary>What somebody wears now, and how the piece that's handed out would change the parameter that it raises most.</summary>
    private void DrawChange(Graphics g, int x, int y, Entity human, bool canBeChosen)
    {
        // givenId_ is an index into equipData only for the equipment purpose. For the item purpose
        // the same field counts in itemData.
        EquipData given = Data.equipData[givenId_];
        // A slot of -1 means that there is nothing to compare with. FindGearHindrance refuses such
        // pieces, so they never get past the check of canBeChosen below.
        EquipData? worn = given.slot == -1 ? null : human.equip.GetEquipData(given.slot);
        g.PushFont(SmallFont);
        g.SetColor(AppData.ColorLightBrown);
        if (worn != null) g.DrawText(worn.name, x + 130, y + 5, 88, TopRight);
        g.PopFont();
        if (!canBeChosen) return;
        // The category must list at least one parameter, as MaxBy throws on an empty list of ints.
        // Where a parameter has a maximum, that is compared and not the current value, which goes
        // down with use.
        int id = EquipData.CATEGORY_PARAM_IDS[given.category].MaxBy(param => EquipData.GetParamValue(human, given, param, given.level)),
            change = EquipData.Diff(worn, given, id, human),
            now = Param.Get(human, id) is { hasMaxValue: true } ? Param.GetMaxValue(human, id) : Param.GetValue(human, id);
        // The new value is not shown below zero, but the colour follows the raw change: 30 with a
        // change of -40 reads "30 → 0" in the colour of a loss.
        string text = LT("<0> → <1>", [now, Math.Max(now + change, 0)]);
        g.DrawString2(text, x + 218, y + 20, TopRight, change > 0 ? skilledName_ : change < 0 ? hindrance_ : AppData.ColorWhite);
        // The text ends at x + 218, so the icon starts 14 pixels left of its first letter. With a
        // text 40 pixels wide that's x + 164, and the text starts at x + 178.
        DrawParameterIcon(g, x + 204 - g.StringWidth(text), y + 20, id);
    }

    private void DrawLifeAndEquip(Graphics g, int x, int y, Entity human)
    {
        // Latin captions take more room, so the values move 20 pixels to the right and the font
        // shrinks by one.
        int left = x + (Latin() ? 74 : 54);
        g.PushFont(Latin() ? 9 : 10);
        g.DrawString2(LT("寿命"), x + 28, y + 6, TopLeft, AppData.ColorLightBrown);
        g.DrawString2(GetLifeText(human), left, y + 6, TopLeft, AppData.ColorWhite);
        g.DrawString2(LT("覚醒"), x + 28, y + 20, TopLeft, AppData.ColorLightBrown);
        // The level starts at 1 before any awakening, so level 3 reads as 2 times. A missing
        // parameter counts as level 1 and gives 0.
        g.DrawString2(LT("<0>回", (Param.Get(human, Param.Potential)?.level ?? 1) - 1), left, y + 20, TopLeft, AppData.ColorWhite);
        g.DrawString2(LT("装備"), x + 109, y + 18, RightMiddle, AppData.ColorLightBrown);
        g.PopFont();
        DrawEquipSlotMini(g, x + 115, y + 8, human);
    }

    /// <summary>The parameters that can be used up, with levels and maxima.</summary>
    private void DrawMaximumParams(Graphics g, int x, int y, Entity human)
    {
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        // y advances in the loop header, so a parameter that the resident lacks leaves its line
        // empty and the others keep their places. The box is 36 high and has room for three lines
        // of 11.
        for (int id = Param.HP; id <= Param.Energy; id++, y += 11)
        {
            if (Param.Get(human, id) is not { } param) continue;
            int numbers = param.levelRate >= 100 ? ResCom.DigitsSmallGold : ResCom.DigitsSmall;
            DrawParamSign(g, param, x + 72, y + 2);
            apdat_.resCom.DrawSeb(g, x + 96, y + 4, ResCom.LevelSign);
            DrawDigits(g, param.level, x + 122, y + 4, numbers);
            DrawDigits(g, "/", x + 126, y + 4, numbers);
            DrawDigits(g, param.maxLevel, x + 142, y + 4, numbers);
            DrawDigits(g, Param.GetValue(human, id), x + 179, y + 2, Param.GetRate(human, id) < LowRate ? ResCom.DigitsStandardRed : ResCom.DigitsStandard);
            DrawDigits(g, "/", x + 187, y + 2, ResCom.DigitsStandard);
            DrawDigits(g, Param.GetMaxValue(human, id), x + 219, y + 2, ResCom.DigitsStandard);
        }
        g.PopFont();
    }

    /// <summary>
    /// Fills column after column, each 99 pixels wide. With 3 rows, a step of 11 and a top of 2,
    /// the fifth parameter (i = 4) lands in the second column at y + 13. A missing parameter leaves
    /// a gap, since places follow from i.
    /// </summary>
    private void DrawParamColumns(Graphics g, int x, int y, Entity human, int firstId, int count, int rows, int step, int top, int color)
    {
        g.PushFont(10);
        for (int i = 0; i < count; i++)
        {
            if (Param.Get(human, firstId + i) is not { } param) continue;
            int left = x + 99 * (i / rows), line = y + top + step * (i % rows);
            g.SetColor(color);
            DrawParamSign(g, param, left + (rows == 3 && Latin() ? 25 : 27), line);
            apdat_.resCom.DrawSeb(g, left + 51, line + 2, ResCom.LevelSign);
            DrawDigits(g, param.level, left + 77, line + 2, param.levelRate >= 100 ? ResCom.DigitsSmallGold : ResCom.DigitsSmall);
            DrawDigits(g, Param.GetValue(human, param.id), left + 119, line, ResCom.DigitsStandard);
        }
        g.PopFont();
    }

    private void DrawSkillNames(Graphics g, int x, int y, Entity human)
    {
        string caption = LT("技");
        g.PushFont(10);
        g.DrawString2(caption, x + 25, y + 18, LeftMiddle, AppData.ColorLightBrown);
        // The width has to be measured while the caption's own font is still pushed, because the
        // skill columns start after it.
        int captionWidth = g.StringWidth(caption);
        g.PopFont();
        if (!human.hasSkill) return;
        g.PushFont(8);
        // Three names stand in each column, and the number of columns is rounded up but is at
        // least 2, which also prevents a division by zero. With 7 slots and a caption of 16 pixels
        // the step is 174 / 3 = 58, and the seventh name starts at x + 160.
        int slots = human.skill.maxSlotNum, step = (190 - captionWidth) / Math.Max((slots + 2) / 3, 2);
        for (int i = 0; i < slots; i++)
        {
            int left = x + captionWidth + 28 + step * (i / 3), top = y + 3 + 11 * (i % 3);
            // Long names are cut two pixels before the next column. Each pass must pop its clip,
            // or the clips would pile up.
            g.ClipRect(left, top, step - 2, 11);
            g.DrawString2(GetSkillName(human, i), left, top, TopLeft, AppData.ColorWhite);
            g.PopClip();
        }
        g.PopFont();
    }
}
