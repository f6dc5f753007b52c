namespace surface;

/// <summary>The soft keys as buttons on the screen, and the switches of developers.</summary>
public sealed partial class GamePad : SurfaceBase
{
    public const int MODE_FULL = 0;
    public const int MODE_PLAIN = 1;
    public const int MODE_OVERLAP = 2;

    private const int SIZE_FULL = 160, SIZE_PLAIN = 90, SIZE_PLAIN_MIN = 40;
    private const int Layouts = 2, OptionPages = 2;

    private static GamePad? instance_;

    private readonly Canvas canvas_ = Canvas.GetInstance();
    private readonly Font font_ = CreateFont(), fontBuf_ = new();
    private readonly float[] getEvenlyDivisionArea_tmp_ = new float[3];
    private int mode_ = MODE_OVERLAP, layoutMode_, optionPage_;
    private bool hideDebugButton_;

    /// <summary>Hides the pad and what developers see.</summary>
    public bool hide_;
    public bool visibleTouchRange_;

    private GamePad()
    {
    }

    public bool IsVisible => !hide_;

    public static GamePad GetInstance() => instance_ ??= new GamePad();

    /// <summary>Starts afresh, for tests.</summary>
    internal static void Clear() => instance_ = null;

    private static Font CreateFont()
    {
        var font = new Font();
        font.SetSize(14, usePreset: false);
        return font;
    }

    public override bool IsGameSurface() => false;

    /// <summary>
    /// PressJudge ignores presses on what has only just appeared. When another menu comes to the top, a key that keeps its label doesn't count as new.
    /// </summary>
    public override int GetMeaning(TouchComponent area) => GetLabel(area.id)?.GetHashCode() ?? 0;

    public override void RotateClear()
    {
    }

    public int GetMode() => mode_;

    public void SetLayoutMode(int mode)
    {
        layoutMode_ = mode;
        if (mode is not (0 or 1)) return;
        SurfaceManager.GetInstance()?.SetLayoutMode(mode == 1);
        if (mode == 0) IApplication.GetCurrentApp()?.SetScaleRatio(float.NaN);
    }

    /// <summary>The height of the strip below the game that holds the keys, in pixels: as much as the game leaves free, within what the keys need.</summary>
    internal int GetRoom(int free)
    {
        float scale = GetScaleRatio() / 100;
        return mode_ == MODE_FULL ? (int)(scale * SIZE_FULL + 0.01f)
            : Math.Max(Math.Min(free, (int)(scale * SIZE_PLAIN)), (int)(scale * SIZE_PLAIN_MIN + 0.01f));
    }
}
