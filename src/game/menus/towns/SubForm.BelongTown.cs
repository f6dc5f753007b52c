/*
 * Lets the player page through RealmTowns and put a building under the town shown. Init notes
 * whether the building already has a living town and opens the page on it. The select key then
 * assigns the shown town directly or goes through PayCost, which gets the assignment as its
 * callback. Both ways end in SetBelongTown, which writes the town into the building and closes the
 * menu.
 */
namespace form;

// The town that a building belongs to: free at first, for a price later. entity1_ is the building.
public sealed partial class SubForm
{
    private static readonly MenuMode belongTown_ = new(TYPE_BELONG_TOWN_SELECT)
    {
        Init = form =>
        {
            Entity? town = form.entity1_!.facility.belongTown;
            form.hadTown_ = town is { isDestroyed: false };
            // IndexOf gives -1 for no town or one outside RealmTowns, and Max turns that into page
            // 0; a town at index 2 opens page 2.
            form.page_ = Math.Max(Array.IndexOf(form.RealmTowns, town), 0);
        },
        Update = form => form.UpdateBelongTownSelect(),
        Draw = (form, g) => form.DrawBelongTownSelect(g),
    };

    private bool hadTown_;

    public static SubForm CreateBelongTownSelect(Entity facility) => new(TYPE_BELONG_TOWN_SELECT) { entity1_ = facility };

    /// <summary>
    /// Confirming the present town is free, and so is choosing one when the old town was missing or
    /// destroyed at opening.
    /// </summary>
    private bool CostsBelonging => hadTown_ && RealmTowns[page_] != entity1_!.facility.belongTown;

    private void UpdateBelongTownSelect()
    {
        TurnPage(RealmTowns.Length);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Held in a local, so the payment callback assigns the town that was shown at the key
            // press, even if page_ has changed since.
            Entity town = RealmTowns[page_];
            if (CostsBelonging) apdat_.PayCost(Define.PORT_BELONG_TOWN_SETTING_DIA_COST, AppData.CURRENCY_COIN, Param.Coin, _ => SetBelongTown(town));
            else SetBelongTown(town);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void SetBelongTown(Entity town)
    {
        entity1_!.facility.belongTown = town;
        Pop();
    }

    private void DrawBelongTownSelect(Graphics g)
    {
        Entity facility = entity1_!;
        DrawWindow(g, LT("所属する街の選択"), WINDOW_FLAG_CLOSE);
        g.SetColor(AppData.ColorBrown);
        g.DrawText($"{facility.mapChip.data.name} Lv.{facility.facility.level}/{Param.GetValue(RealmTowns[page_], Param.Rank)}", 13, 31, 106, TopLeft);
        g.DrawText(GetBelongTownName(facility), 121, 31, 102, Graphics.ANCHOR_RIGHT);
        apdat_.resEvent.DrawSeb(g, 2, 45, ResEvent.StripNormal);
        g.PushClip(3, 46, 230, 116);
        DrawScaledChipModel(g, facility.mapChip.data, 118, 125, dir: Direction.RIGHT);
        g.PopClip();
        DrawTownChoice(g, LT("どの街に所属させますか"), 32, 83, 97, 83);
        string caption = CostsBelonging ? "<po=lm><pic=money>" + Lib.NumToPic(Define.PORT_BELONG_TOWN_SETTING_DIA_COST, "num_m_02") + "&<po=rm><bo=fefefe>" + LT("決定") + "</bo>" : LT("決定");
        DrawButton2(g, caption, 68, 135, Canvas.KEY_SELECT, bold: false);
        DrawNote(g, LT(Define.BELONG_TOWN_SELECT_EXPLAIN));
    }
}
