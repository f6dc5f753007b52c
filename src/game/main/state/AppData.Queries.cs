using lumet.host;

namespace main;

// What screens and systems ask about the device, the settings and the screen.
public sealed partial class AppData
{
    private const int ErrorLogLength = 8192;

    /// <summary>Whether the title must make a new map screen before the next game, as the old one has failed.</summary>
    public bool reservedAllInit_;

    public bool IsPortrait() => GameView.GetInstance().GetWidth() < GameView.GetInstance().GetHeight();

    public bool IsPriorityDrawing() => save_ is { ints: { } ints } && ints[SAVEI_QUALITY] == PRIORITY_DRAW;
    public bool IsDrawingHumanBalloon() => save_ == null || save_.ints![SAVEI_DRAW_FUKIDASHI_HUMAN] == 0;
    public bool IsEventCut() => sysSave.ints![SYSSAVEI_EVENT_CUT] == 1;
    public bool SaveDataExists() => sysSave.ints![SYSSAVEI_SAVE_EXISTS] == 0;

    /// <summary>Answers 0 when the game fills the screen and 1 in a window, and keeps that as the setting: the player may have changed it by a key.</summary>
    public int ReadScreenMode() => sysSave.ints![SYSSAVEI_SCREEN] = Platform.Host.Window.Fullscreen ? 0 : 1;

    /// <summary>Saves whether the game fills the screen, in case the player has changed that by a key.</summary>
    internal void KeepScreenMode()
    {
        if (sysSave_?.ints is { } ints && ints[SYSSAVEI_SCREEN] != ReadScreenMode()) SaveSettings();
    }

    public void ApplyScreenMode() => Platform.Host.Window.Fullscreen = sysSave.ints![SYSSAVEI_SCREEN] == 0;

    public int GetPvPTotalWin() => save.ints![SAVEI_PVP_ATK_WIN_COUNT] + save.ints[SAVEI_PVP_DEF_WIN_COUNT];
    public int GetPvPTotalLose() => save.ints![SAVEI_PVP_ATK_LOSE_COUNT] + save.ints[SAVEI_PVP_DEF_LOSE_COUNT];

    /// <summary>What the title screen tells of one saved game, such as its date and high score.</summary>
    public Property GetSysGame(int mapDataId) => sysSave.pros![mapDataId]!;

    /// <summary>Unlocks one of the menu buttons on the map for good.</summary>
    public void OpenMenu(World world, int menu, bool reset)
    {
        if (ecs.MenuSystem.AreLists(menu) && !IsMenuOpen(menu)) world.GetSystem<ecs.MenuSystem>().BeginLists();
        save.ints![SAVEI_MANU_FLAG] |= 1 << menu;
        if (reset) world.GetSystem<ecs.MenuSystem>().ResetMenu(world);
    }

    public bool IsMenuOpen(int menu) => (save.ints![SAVEI_MANU_FLAG] & 1 << menu) != 0;

    // The screen

    /// <summary>Whether any part of a rectangle can be seen in a form. Without a form, the map screen is meant.</summary>
    public bool IsInOffscreen(int x, int y, int width, int height, MyFormBase? form = null)
    {
        (int left, int top, int seenWidth, int seenHeight) = form == null || form == frmGame ? frmGame.Painted
            : (0, 0, form.GetGameWidth(), form.GetGameHeight());
        return LumetMath.CheckHitRect(x, y, width, height, GameForm.VIEW_X + left, GameForm.VIEW_Y + top, seenWidth, seenHeight);
    }

    /// <summary>Whether an entity's sprite can be seen.</summary>
    public bool IsInOffscreen(Entity? e, int anchor, MyFormBase? form = null)
    {
        if (e is not { isDestroyed: false, hasSeb: true } || GetResourceManager(e.seb.res) is not { } resource || (uint)e.seb.id >= (uint)resource.seb.Length)
            return false;
        short[] rect = resource.seb[e.seb.id].GetBoundingRect(e.seb.frame);
        Pos pos = ToScreenPos(e, offsetsByCamera: true);
        int x = pos.x + rect[0] - ((anchor & Graphics.ANCHOR_CENTER) != 0 ? rect[2] / 2 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? rect[2] : 0);
        int y = pos.y + rect[1] - ((anchor & Graphics.ANCHOR_MIDDLE) != 0 ? rect[3] / 2 : (anchor & Graphics.ANCHOR_BOTTOM) != 0 ? rect[3] : 0);
        return IsInOffscreen(x, y, rect[2], rect[3], form);
    }

    // The map screen, badges and reports

    public void AllInit()
    {
        returnTownPopupBuffer_.Clear();
        frmGame_ = new GameForm();
        reservedAllInit_ = false;
    }

    public static void DeleteNew(IEnumerable<BaseData?> rows)
    {
        foreach (BaseData? row in rows)
            if (row is { deleteNew_: true }) row.new_ = false;
    }

    /// <summary>Keeps what has gone wrong, for reports to the support. When it gets too long only its end is kept.</summary>
    public void AddErrorLog(string log)
    {
        string errors = sysSave.strs![SYSSAVES_ERROR] + log;
        sysSave.strs[SYSSAVES_ERROR] = errors.Length > ErrorLogLength ? errors[^ErrorLogLength..] : errors;
        try
        {
            SaveSystem();
        }
        catch (Exception e)
        {
            Log.Info(e);
        }
    }
}
