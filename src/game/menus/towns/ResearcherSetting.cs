/*
 * Lets the player choose, replace or remove the one researcher of a building, who is always staff
 * slot 0. The list of residents is a menu of its own, and its answer is picked up in OnUpdate
 * after it closes. Both attaching and detaching go through ChangeResearcher, which holds the
 * change back until the player agrees to lose a running study.
 */
namespace form;

/// <summary>Who works in a laboratory.</summary>
[Menu(SubForm.TYPE_RESEARCHER_SETTING, IsQuiet = true)]
public sealed class ResearcherSetting(Entity building) : StaffMenu(building)
{
    /// <summary>
    /// Null if the list is empty or its first entry is destroyed.
    /// </summary>
    private Entity? Researcher => building_.facility.staffs is [{ isDestroyed: false } staff, ..] ? staff : null;

    protected override void OnUpdate()
    {
        // The select key depends on the staff: with nobody there it opens the choice, otherwise it
        // closes the menu.
        if (TakeChosenResident(TakeClosedMenu()) is { } resident) ChangeResearcher(() => TownSystem.AttachStaff(building_, resident, 0));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || Researcher == null && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) AskStaff();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) ChangeResearcher(() => TownSystem.DetachStaff(building_, 0));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>A study that is under way in the laboratory is lost with its researcher, so the player is asked first.</summary>
    private void ChangeResearcher(Action change)
    {
        ResearchSystem researches = world_.GetSystem<ResearchSystem>();
        if (researches.SearchFacilityResearch(building_) is not { } research)
        {
            change();
            return;
        }
        apdat_.Push(MakeDialog(LT(Define.DLG_RESEARCH_REMOVE_TEXT), LT("いいえ\tはい"), method: result =>
        {
            if (result != Yes) return;
            // The study is cancelled first, while the building still has its old researcher.
            researches.CancelResearch(research);
            change();
        }));
    }

    protected override void OnDraw(Graphics g)
    {
        Entity? researcher = Researcher;
        DrawStaffWindow(g, "研究者の設定", "研究ｽｷﾙを持った人を担当させましょう。");
        DrawStaffLandscape(g);
        // The clip lies two dots inside the panel, so the building and the figure can't cover its
        // frame.
        g.PushClip(14, 48, 208, 138);
        DrawScaledChipModel(g, building_.mapChip.data, winW_ / 2, 143, dir: Direction.RIGHT);
        DrawHuman(g, researcher, 154, 142, 0, ResChara.BusyHands, Direction.RIGHT, loopCounter_);
        g.PopClip();
        DrawSettingRow(g, 13, 156, 210, 30, LT("担当者"), GetStaffName(researcher), GameView.VALUE_KEY | KEY_BIT_USER1);
        DrawStaffButtons(g, researcher);
    }
}
