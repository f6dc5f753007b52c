/*
 * Places a parameter's icon, level box and level in small digits from one common corner; selection
 * only changes the box.
 */
namespace form;

// The screen on which residents are trained.
public abstract partial class SubForm
{
    protected void DrawLevelBox(Graphics g, int x, int y, int paramId, int level, bool isSelected)
    {
        DrawParameterIcon(g, x, y, paramId);
        apdat_.resCom.DrawSeb(g, x + 12, y, ResCom.LevelBox, isSelected ? 1 : 0);
        DrawDigits(g, level, x + 40, y + 2, ResCom.DigitsSmall);
    }
}
