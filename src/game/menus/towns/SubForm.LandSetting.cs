/*
 * Shows a resident's card before a plot is given to them. The select key gives nothing yet: it
 * opens the house policy menu with resident and plot, and the soft key goes back.
 */
namespace form;

// The resident who shall get a plot. entity1_ is the resident, entity2_ the plot.
public sealed partial class SubForm
{
    private static readonly MenuMode landSetting_ = new(TYPE_LAND_SETTING)
    {
        Update = form =>
        {
            // Pushed on top without a Pop, so this menu is still below. Both entities must be set,
            // as CreateLandSetting does.
            if (form.canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) form.apdat_.Push(CreateHousePolicy(form.entity1_!, form.entity2_!));
            else if (form.apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) form.Pop();
        },
        Draw = (form, g) => form.DrawLandSetting(g),
    };

    public static SubForm CreateLandSetting(Entity residentEntity, Entity landEntity) =>
        new(TYPE_LAND_SETTING) { entity1_ = residentEntity, entity2_ = landEntity };

    private void DrawLandSetting(Graphics g)
    {
        Entity resident = entity1_!;
        const int line = 32;
        DrawWindow(g, LT("土地を与える"), WINDOW_FLAG_CLOSE);
        // With Latin text the flag and the job move 2 pixels outward, from 12 to 10 and from 15 to
        // 13 off the right edge.
        apdat_.resCom.DrawSeb(g, Latin() ? 10 : 12, 31, ResCom.TownFlag);
        g.DrawString2(resident.human.name, 30, line, TopLeft, Lib.BLACK);
        g.DrawString2(resident.human.job.name, winW_ - (Latin() ? 13 : 15), 32, Graphics.ANCHOR_RIGHT, Lib.BLACK);
        g.DrawRect(11, 47, 213, 142, cardFrame_);
        DrawResidentBox(g, resident, 12, 48, dispNew: false, regist: false);
        DrawResidentStatusBox(g, resident, 76, 48, FullStatus);
        DrawResidentParamBox(g, resident, 12, 96, FullParams);
        DrawResidentExplainBox(g, resident, 12, 157);
        DrawKeyButton(g, LT("決定"), 69, 190, Canvas.KEY_SELECT);
    }
}
