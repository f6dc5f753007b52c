namespace form;

// Parameters: their levels, and what gear does to them.
public abstract partial class SubForm
{
    private const int ParamFrames = 40, ParamStep = 37;
    private static readonly int[][] popupParams_ =
    [
        [Param.HP, Param.MP, Param.Energy, Param.Attack, Param.Defense, Param.Agility, Param.Luck],
        [Param.Intelligence, Param.Dexterity, Param.Gathering, Param.Movement, Param.Love],
    ];

    /// <summary>What a piece of gear gives, or what changes when another one takes its place. Two pages take turns, each with some of the parameters.</summary>
    public void DrawParameterDiffPopup(Graphics g, EquipData? src, EquipData? dst, Entity? wearer)
    {
        int[] paramIds = popupParams_[loopCounter_ / ParamFrames % 2];
        DrawAssistPopup(g, loopCounter_, (_, x, y) =>
        {
            g.PushFont(10);
            for (int i = 0; i < paramIds.Length; i++)
                DrawParameterDiff(g, x + 3 + ParamStep * (i < 3 ? i : i - 3), y + 2 + 15 * (i / 3 > 0 ? 1 : 0), paramIds[i],
                    EquipData.Diff(src, dst, paramIds[i], wearer));
            g.PopFont();
        });
    }

    public void DrawParameterDiff(Graphics g, int x, int y, int paramId, int diff)
    {
        DrawParameterIcon(g, x, y, paramId);
        g.DrawString2(diff.ToString("+#;-#;0"), x + 13, y + 1, TopLeft, diff > 0 ? AppData.ColorBlue : diff < 0 ? AppData.ColorRed : AppData.ColorBlack);
    }

    protected void DrawLevelBox(Graphics g, int x, int y, int paramId, int level, bool isSelected)
    {
        DrawParameterIcon(g, x, y, paramId);
        apdat_.resCom.DrawSeb(g, x + 12, y, ResCom.LevelBox, isSelected ? 1 : 0);
        DrawDigits(g, level, x + 40, y + 2, ResCom.DigitsSmall);
    }
}
