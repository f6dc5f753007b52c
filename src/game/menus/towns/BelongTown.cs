/*
 * Lets the player turn through RealmTowns and gives building_ to the town on the open page. page_
 * is an index into RealmTowns that OnInit sets, OnUpdate turns and OnDraw reads. CostsBelonging
 * decides both whether the choice goes through AskToPay and whether the button shows a price, so
 * the two agree.
 */
namespace form;

/// <summary>Chooses the town that a building belongs to. The first choice is free, later ones cost glints.</summary>
[Menu(SubForm.TYPE_BELONG_TOWN_SELECT, IsQuiet = true)]
public sealed class BelongTown(Entity building) : SubForm
{
    private readonly Entity building_ = building;
    private bool hadTown_;

    /// <summary>
    /// Free if the building had no town when the menu opened, or if the page shows the town it has
    /// already.
    /// </summary>
    private bool CostsBelonging => hadTown_ && RealmTowns[page_] != building_.facility.belongTown;

    public override bool IsAsking => true;

    protected override void OnInit()
    {
        Entity? town = building_.facility.belongTown;
        // A destroyed town counts as none, so the choice after it is free again.
        hadTown_ = town is { isDestroyed: false };
        // IndexOf gives -1 when the building has no town in the list; Max turns that into the
        // first page.
        page_ = Math.Max(Array.IndexOf(RealmTowns, town), 0);
    }

    protected override void OnUpdate()
    {
        TurnPage(RealmTowns.Length);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Held in a local so that the payment callback gives the building to the town shown at
            // the key press, whatever page_ is later.
            Entity town = RealmTowns[page_];
            if (CostsBelonging) AskToPay(Define.PORT_BELONG_TOWN_SETTING_DIA_COST, () => SetBelongTown(town));
            else SetBelongTown(town);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void SetBelongTown(Entity town)
    {
        world_.GetSystem<TownSystem>().GiveTo(building_, town);
        Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        Entity facility = building_;
        DrawWindow(g, LT("所属する街の選択"), WINDOW_FLAG_CLOSE);
        g.SetColor(AppData.ColorBrown);
        DrawNameAndTown(g, facility, LT("Lv.<0>/<1>", [facility.facility.level, Param.GetValue(RealmTowns[page_], Param.Rank)]));
        apdat_.resEvent.DrawSeb(g, 2, 45, ResEvent.StripNormal);
        g.PushClip(3, 46, 230, 116);
        DrawScaledChipModel(g, facility.mapChip.data, 118, 125, dir: Direction.RIGHT);
        g.PopClip();
        DrawTownChoice(g, LT("どの街に所属させますか"), 32, 83, 97, 83);
        string caption = CostsBelonging ? "<po=lm><pic=money>" + Lib.NumOnButton(Define.PORT_BELONG_TOWN_SETTING_DIA_COST) + "&<po=rm><bo=fefefe>"
            + LT("決定") + "</bo>" : LT("決定");
        DrawButton2(g, caption, 68, 135, Canvas.KEY_SELECT, bold: false);
        DrawNote(g, LT(Define.BELONG_TOWN_SELECT_EXPLAIN));
    }
}
