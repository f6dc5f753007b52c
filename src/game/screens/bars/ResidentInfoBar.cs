/*
 * Draws a touched resident's portrait, name and job on the left, and HP, energy and the info
 * button beside them.
 */
namespace game.popupBar;

/// <summary>What the player should know of a resident that was touched.</summary>
public sealed class ResidentInfoBar(int id, Entity resident) : EntityBar(id, resident)
{
    private const int Corner = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;

    public readonly Entity resident = resident;

    public override int Type => PopupBarIds.TypeResidentInfo;

    protected override void DrawContent(Graphics g)
    {
        // The figure stands at y + 30 but the clip ends at y + 19, so its lower part is cut off.
        g.PushImageClip(x + 4, y + 4, 16, 15);
        SubForm.DrawHuman(g, resident, x + 13, y + 30, 0, ResChara.ArmedWait, Direction.RIGHT, 0);
        g.PopImageClip();
        g.SetColor(AppData.ColorWhite);
        // The width of 99 ends the name at x + 120, just before the icons at x + 121.
        g.DrawText(resident.human.name, x + 21, y + 7, 99, Corner);
        g.SetColor(AppData.ColorLightBlue);
        g.DrawString(resident.human.jobName, x + 6, y + 22);
        DrawLine(g, Param.HP, 7);
        DrawLine(g, Param.Energy, 22);
        DrawInfoButton(g);
    }

    private void DrawLine(Graphics g, int param, int dy)
    {
        SubForm.DrawParameterIcon(g, x + 121, y + dy, param);
        DrawNumber(g, GetFraction(resident, param), 135, dy + 1, Corner);
    }
}
