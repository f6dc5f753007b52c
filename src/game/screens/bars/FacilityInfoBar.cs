/*
 * Draws what the bar says of a touched building, in one of three layouts that the category of its
 * map chip selects: cave, town hall, or another building with a facility. EntityBar.Draw paints
 * the background and calls DrawContent only while the building exists. Values are read anew at
 * each draw, and the inherited frame counter decides which of two alternating texts is shown.
 * Positions are offsets from the bar's x and y, with the first line near y + 7 and the second near
 * y + 22.
 */
namespace game.popupBar;

/// <summary>What the player should know of a building that was touched.</summary>
public sealed class FacilityInfoBar(int id, Entity facility) : EntityBar(id, facility)
{
    /// <summary>
    /// One cycle of the alternating texts, in updates. It equals the 50 by which BottomInfoBar.Wait
    /// turns frame back, so a bar that is being read keeps its phase: frame 59 becomes 9, and both
    /// are 9 within the cycle.
    /// </summary>
    private const int Blink = 50;

    public readonly Entity facility = facility;

    public override int Type => PopupBarIds.TypeFacilityInfo;

    protected override void DrawContent(Graphics g)
    {
        // An entity with a construction takes its chip from there. This chip then decides the
        // layout, the remove button and the second line.
        MapChipData chip = facility.hasConstruction ? facility.construction.data : facility.mapChip.data;
        if (chip.category == MapChipData.CATEGORY_DUNGEON) DrawCave(g, chip);
        else if (chip.category == MapChipData.CATEGORY_TOWN_HALL) DrawTownHall(g);
        else if (facility.hasFacility) DrawFacility(g, chip);
    }

    private static void Text(Graphics g, string text, int x, int y, int color, int anchor = Graphics.ANCHOR_LEFT) => g.DrawString(text, x, y, anchor, color);

    private void DrawCave(Graphics g, MapChipData chip)
    {
        // The level belongs to the area at the building's cell. If there's none, or it's
        // destroyed, only the background shows.
        if (facility.world.GetSystem<AreaSystem>().GetArea(facility.cell.xi, facility.cell.yi) is not { isDestroyed: false } area) return;
        Text(g, chip.name + " " + Language.LT("Lv.<0>", area.area.data.level), x + 8, y + 6, AppData.ColorWhite);
        Text(g, Language.LT("耐久"), x + 127, y + 6, AppData.ColorLightBlue);
        Text(g, GetFraction(facility, Param.HP), x + 195, y + 6, AppData.ColorWhite, Graphics.ANCHOR_CENTER);
        Text(g, Language.LT("敵が定期的に出現する"), x + 8, y + 22, AppData.ColorLightGray);
    }

    private void DrawTownHall(Graphics g)
    {
        int label = x + 118, right = x + (MyFormBase.Latin() ? 205 : 196);
        apdat_.resCom.DrawSeb(g, x + 3, y + 6, ResCom.TownFlag);
        // Without a town, the name, the number of residents and the stamina are left out, but
        // durability and the info button still appear.
        Entity? town = facility.world.GetSystem<TownSystem>().SearchTown(facility);
        if (town != null) Text(g, town.town.name, x + 20, y + 7, AppData.ColorWhite);
        Text(g, Language.LT("仲間"), label, y + 7, AppData.ColorLightBlue);
        if (town != null)
        {
            string residents = TownSystem.CountResidents(facility.world, town) + "/" + TownSystem.GetMaxResidents(town);
            Text(g, residents, right, y + 7, AppData.ColorWhite, Graphics.ANCHOR_RIGHT);
            DrawStamina(g);
        }
        Text(g, Language.LT("耐久"), label, y + 22, AppData.ColorLightBlue);
        Text(g, GetFraction(facility, Param.HP), right, y + 22, AppData.ColorWhite, Graphics.ANCHOR_RIGHT);
        DrawInfoButton(g);
    }

    /// <summary>By turns how much stamina there is and when it will be full.</summary>
    private void DrawStamina(Graphics g)
    {
        apdat_.resEffect.DrawSebAnchor(g, x + 10, y + 19, ResEffect.StaminaDrop, 0, Graphics.ANCHOR_CENTER);
        int stock = Param.GetValue(facility, Param.StaminaStock), max = Param.GetMaxValue(facility, Param.StaminaStock);
        // A full stock has no time to tell, so its amount stays. Otherwise the amount shows for
        // frames 0 to 25 of the cycle and the time for 26 to 49.
        if (stock >= max || frame % Blink < 26)
        {
            Text(g, stock + "/" + max, x + 60, y + 22, AppData.ColorWhite, Graphics.ANCHOR_CENTER);
            return;
        }
        g.PushFont(10);
        Text(g, Language.LT("満タン"), x + 20, y + 22, AppData.ColorWhite);
        Text(g, FormatTime(StaminaSystem.GetSecondsToFill(facility)), x + 110, y + 22, AppData.ColorWhite, Graphics.ANCHOR_RIGHT);
        g.PopFont();
    }

    /// <summary>
    /// Takes seconds, so a caller that has milliseconds must divide first, as DrawPump does.
    /// </summary>
    private static string FormatTime(long seconds) => apdat_.FormatDateTime(seconds, 2, drawKanji: true, appendZero: false, removeSec: true);

    private void DrawFacility(Graphics g, MapChipData chip)
    {
        g.SetColor(AppData.ColorWhite);
        SubForm.DrawFacilityNameAndLevel(g, x + 120, y + 7, facility, Graphics.ANCHOR_CENTER);
        // Buildings that are used for something else than learning or resting show no parameters.
        if (facility.facility.data.Check(FacilityData.FLAG_USE) && Enumerable.Range(Param.HP, Param.Love - Param.HP + 1).Any(facility.facility.HasBonusParam))
            for (int param = Param.HP, place = x + 43; param <= Param.Love; param++)
            {
                // Skipped before place moves on, so the row has no gap.
                if (param == Param.PocketMoney) continue;
                // The last argument is true for a parameter without a bonus. Its icon still takes
                // up 13 dots, so each parameter keeps its place in every building.
                SubForm.DrawParameterIcon(g, place, y + 22, param, !facility.facility.HasBonusParam(param));
                place += 13;
            }
        if (IsRemovable(chip)) DrawRemoveButton(g);
        DrawInfoButton(g);
        DrawSecondLine(g, chip);
    }

    /// <summary>
    /// Either of two rules allows removal: a chip that merges with an area or is a barrier
    /// entrance, unless flagged against destruction, or a warehouse chip with no town hall boundary
    /// beside it.
    /// </summary>
    private bool IsRemovable(MapChipData chip)
    {
        if (!chip.Check(MapChipData.FLAG_NO_DESTRUCT)
            && (chip.Check(MapChipData.FLAG_AREA_MERGE) || chip.category == MapChipData.CATEGORY_BARRIER_ENTRANCE)) return true;
        if (!chip.Check(MapChipData.FLAG_TOWN_HALL_WAREHOUSE)) return false;
        // One neighbour of that category which still stands is enough to refuse. Empty cells and
        // destroyed neighbours don't count.
        foreach (Vector2D<int> offset in Direction.OFFSETS)
            if (MapSystem.GetMapChip(facility.world, facility.cell.xi + offset.x, facility.cell.yi + offset.y, building: true) is { isDestroyed: false } other
                && other.mapChip.data.category == MapChipData.CATEGORY_TOWNHALL_BOUNDARY)
                return false;
        return true;
    }

    private void DrawSecondLine(Graphics g, MapChipData chip)
    {
        switch (chip.category)
        {
            case MapChipData.CATEGORY_STAMINA_PUMP:
                DrawPump(g);
                break;
            case MapChipData.CATEGORY_STABLE:
                if (facility.world.GetSystem<VehicleRentalSystem>().SearchRental(facility)?.Tenant is { hasHuman: true } tenant)
                    Text(g, Language.LT("利用者 <0>", tenant.human.name), x + 118, y + 22, AppData.ColorWhite, Graphics.ANCHOR_CENTER);
                break;
            case MapChipData.CATEGORY_BED when chip.type == MapChipData.TYPE_FURNITURE:
                // Only the first of the staff is looked at. If the list is empty, or that entry is
                // destroyed or not human, the line stays blank.
                if (facility.facility.staffs is not [{ isDestroyed: false, hasHuman: true } staff, ..]) break;
                Text(g, staff.human.name, x + 120, y + 22, AppData.ColorWhite, Graphics.ANCHOR_CENTER);
                // The name is centred in the 240 dots of the bar, so the sign must end just before
                // its left edge. A name 60 dots wide begins at x + 90, and the sign ends at (240 -
                // 60) / 2 - 1 = 89.
                int left = x + (240 - g.StringWidth(staff.human.name)) / 2 - 1;
                apdat_.resCom.DrawSebAnchor(g, left, y + 18, ResCom.GenderSign, staff.human.gender, Graphics.ANCHOR_RIGHT);
                break;
            case MapChipData.CATEGORY_EXHIBITION_SHELF:
                if (AISystem.SearchExhibit(facility) is not { isDestroyed: false } exhibit) break;
                string name = exhibit.hasProduct ? exhibit.product.name : exhibit.monster.data.name;
                string count = Param.GetValue(facility, Param.UseCount) + "/" + AISystem.GetExhibitWatchCountLimit(exhibit);
                Text(g, name + " " + count, x + 118, y + 22, AppData.ColorWhite, Graphics.ANCHOR_CENTER);
                break;
        }
    }

    private void DrawPump(Graphics g)
    {
        int stock = Param.GetValue(facility, Param.StaminaStock), max = Param.GetMaxValue(facility, Param.StaminaStock), limit = facility.facility.limitLevel;
        FacilityData row = facility.facility.data;
        int capacity = row.GetProductCapacity(limit);
        // Milliseconds for one unit of stamina: 600000 for a capacity of 10 gives 60000. A
        // capacity of 0 would otherwise divide by zero.
        long unit = capacity == 0 ? 0 : row.GetProductTimeMillis(limit) / capacity;
        if (stock >= max || frame % Blink <= 25)
        {
            Text(g, stock + "/" + max, x + 118, y + 22, AppData.ColorWhite, Graphics.ANCHOR_CENTER);
            return;
        }
        // What is left of the unit in progress, held at 0 when it's already due.
        long next = Math.Max(unit + facility.mining.lastUpdateTimeMillis - AppData.GetTimeMillis(), 0);
        g.PushFont(10);
        // The unit in progress needs only next, the others a whole unit each. With stock 7 of 10,
        // next 20000 and unit 60000, that's 20000 + 60000 * 2 = 140000 ms, or 140 seconds.
        Text(g, Language.LT("満タン <0>", FormatTime((next + unit * (max - stock - 1)) / 1000)), x + 118, y + 22, AppData.ColorWhite, Graphics.ANCHOR_CENTER);
        g.PopFont();
    }
}
