using lumet.tarn.graph;

namespace lumet.tarn.ui;

// Hints of keys on the screen fade for good once the player has used the key a few times.
public static partial class KeyConfig
{
    public const int KEYGUIDE_MENU_KEYCONFIGOPEN = 2607310;

    private sealed class Hint(int command, int registerID, int mode)
    {
        public readonly int Command = command, RegisterID = registerID, Mode = mode;
        public bool Shown = true;
        public int Life = Canvas.GUIDEDRAW_LIFE_MAX;
    }

    private static readonly List<Hint> keyPressDraw_ = [];

    /// <summary>How strongly a hint shows, from 0 to 255. A hint whose registerID is −1 never fades.</summary>
    public static int GetCommandKeyPressAlpha(int commandKey, int registerID, int dispMode)
    {
        if (registerID == -1) return 255;
        foreach (Hint hint in keyPressDraw_)
        {
            if (hint.Command != commandKey || hint.RegisterID != registerID) continue;
            hint.Shown = true;
            return dispMode == Canvas.GUIDEDRAW_DISP_COUNT ? Graph.Easing(0, 255, Canvas.GUIDEDRAW_LIFE_MAX, hint.Life) : 255;
        }
        keyPressDraw_.Add(new Hint(commandKey, registerID, dispMode));
        return 255;
    }

    /// <summary>No hint counts as shown until it's drawn again.</summary>
    public static void UpdateDispCommandKey()
    {
        foreach (Hint hint in keyPressDraw_) hint.Shown = false;
    }

    public static void UpdateLifeCommandKey(int commandKey)
    {
        if (commandKey == -1) return;
        foreach (Hint hint in keyPressDraw_)
            if (hint.Command == commandKey && hint.Shown && hint.Mode == Canvas.GUIDEDRAW_DISP_COUNT)
                hint.Life = Math.Max(hint.Life - 1, 0);
    }
}
