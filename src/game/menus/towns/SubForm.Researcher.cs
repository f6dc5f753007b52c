/*
 * Shows and changes the one person who works in the laboratory in entity1_. The update first takes
 * the result of a closed resident list, then reads the keys. Attaching and detaching both go
 * through ChangeResearcher, which asks before running research is dropped. Drawing reads the staff
 * anew, so a change shows without further state.
 */
namespace form;

// Who works in a laboratory. entity1_ is the laboratory.
public sealed partial class SubForm
{
    private static readonly MenuMode researcher_ = new(TYPE_RESEARCHER_SETTING)
    {
        Update = form => form.UpdateResearcherSetting(),
        Draw = (form, g) => form.DrawResearcherSetting(g),
    };

    public static SubForm CreateResearcherSetting(Entity lab) => new(TYPE_RESEARCHER_SETTING) { entity1_ = lab };

    /// <summary>
    /// A destroyed entity in the first place counts as nobody, so the menu offers a choice again.
    /// </summary>
    private Entity? Researcher => entity1_!.facility.staffs is [{ isDestroyed: false } staff, ..] ? staff : null;

    private void UpdateResearcherSetting()
    {
        // The order matters: with nobody assigned, the select key opens the resident list here and
        // never reaches the last branch, which would close the menu.
        if (TakeChosenResident(TakeClosedMenu()) is { } resident) ChangeResearcher(() => TownSystem.AttachStaff(entity1_, resident, 0));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || Researcher == null && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) AskStaff();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) ChangeResearcher(() => TownSystem.DetachStaff(entity1_, 0));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>What's being studied in the laboratory is lost with the researcher: that's asked first.</summary>
    private void ChangeResearcher(Action change)
    {
        ResearchSystem researches = world_.GetSystem<ResearchSystem>();
        if (researches.SearchFacilityResearch(entity1_) is not { } research)
        {
            change();
            return;
        }
        apdat_.Push(MakeDialog(LT(Define.DLG_RESEARCH_REMOVE_TEXT), LT("いいえ\tはい"), method: result =>
        {
            // Any other answer leaves both the research and the staff as they are.
            if (result != Yes) return;
            researches.CancelResearch(research);
            change();
        }));
    }

    private void DrawResearcherSetting(Graphics g)
    {
        Entity? researcher = Researcher;
        DrawStaffWindow(g, "研究者の設定", "研究ｽｷﾙを持った人を担当させましょう。");
        DrawStaffLandscape(g);
        // This clip ends at 186, 20 dots below the landscape; the setting row drawn afterwards
        // covers 156 to 186.
        g.PushClip(14, 48, 208, 138);
        DrawScaledChipModel(g, entity1_!.mapChip.data, winW_ / 2, 143, dir: Direction.RIGHT);
        DrawHuman(g, researcher, 133, 130, 0, ResChara.BusyHands, Direction.RIGHT, loopCounter_);
        g.PopClip();
        DrawSettingRow(g, 13, 156, 210, 30, LT("担当者"), GetStaffName(researcher), GameView.VALUE_KEY | KEY_BIT_USER1);
        DrawStaffButtons(g, researcher);
    }
}
