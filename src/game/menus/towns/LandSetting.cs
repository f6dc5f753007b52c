/*
 * Ends the choice of a resident for a plot. The select key asks HousePolicy about the resident's
 * job: if that yields a house, it's built on the plot at once, otherwise a further menu opens for
 * the same resident and plot. The soft key goes back without building.
 */
namespace form;

/// <summary>Shows the resident whom the player has chosen for a plot, and lets the player confirm the choice.</summary>
[Menu(SubForm.TYPE_LAND_SETTING, IsQuiet = true)]
public sealed class LandSetting(Entity resident, Entity plot) : SubForm
{
    private readonly Entity resident_ = resident;
    private readonly Entity plot_ = plot;

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (HousePolicy.GetOnlyKind(resident_.human.job) is { } house)
            {
                LandPlaceSystem.BuildHouse(world_, plot_, resident_, house);
                // With the house placed the whole stack of menus closes, whereas the other branch
                // pushes onto it and leaves this menu beneath.
                apdat_.PopAllSubForms();
            }
            else apdat_.Push(CreateHousePolicy(resident_, plot_));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        Entity resident = resident_;
        const int line = 32;
        DrawWindow(g, LT("土地を与える"), WINDOW_FLAG_CLOSE);
        apdat_.resCom.DrawSeb(g, Latin() ? 10 : 12, 31, ResCom.TownFlag);
        g.DrawString2(resident.human.name, 30, line, TopLeft, Lib.BLACK);
        g.DrawString2(resident.human.jobName, winW_ - (Latin() ? 13 : 15), 32, Graphics.ANCHOR_RIGHT, Lib.BLACK);
        g.DrawRect(11, 47, 213, 142, cardFrame_);
        DrawResidentCard(g, resident, isNew: false);
        DrawKeyButton(g, LT("決定"), 69, 190, Canvas.KEY_SELECT);
    }
}
