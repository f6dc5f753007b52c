using game.ui;
using java.util;
using lumet.tarn.form;

namespace form;

/// <summary>The screen on which the player watches and runs the realm. It drives the realm's world while it is on top.</summary>
public partial class GameForm : MyFormBase
{
    public const int STATE_MAIN = 0;
    public const int STATE_BUILD = 1;
    public const int STATE_BUILD_ROAD = 2;
    public const int STATE_DESTRUCT = 3;
    public const int STATE_REPLACE = 4;
    public const int STATE_LAND_PLACE = 5;
    public const int STATE_DISPATCH = 6;
    public const int STATE_CAPTURE = 7;
    public const int STATE_CAPTURE_EXE = 8;
    public const int STATE_CAMERA_SCROLL = 9;

    /// <summary>For how many frames the save mark is shown.</summary>
    public const int AUTO_SAVE_DISP_TIME = 5;

    public const int TIME_ZONE_COLOR_MAP = 0;
    public const int TIME_ZONE_COLOR_BG = 1;
    public const int TIME_ZONE_COLOR_END = 2;

    protected const int ChipWidth = 48, ChipHeight = 24, STEP = 24, AreaSize = 16;
    private const int CursorFromSouth = 40;

    /// <summary>The labels of the soft keys by state: left, right, third.</summary>
    private static readonly int[][] softLabels_ =
    [
        [AppData.SOFT_SAVE, AppData.SOFT_MENU, AppData.SOFT_NONE],
        [AppData.SOFT_NONE, AppData.SOFT_CLOSE, AppData.SOFT_MODORU],
        [AppData.SOFT_CLOSE, AppData.SOFT_MODORU, AppData.SOFT_NONE],
        [AppData.SOFT_NONE, AppData.SOFT_CLOSE, AppData.SOFT_MODORU],
        [AppData.SOFT_NONE, AppData.SOFT_CLOSE, AppData.SOFT_MODORU],
        [AppData.SOFT_NONE, AppData.SOFT_CLOSE, AppData.SOFT_MODORU],
        [AppData.SOFT_NONE, AppData.SOFT_MODORU, AppData.SOFT_NONE],
        [AppData.SOFT_NONE, AppData.SOFT_MODORU, AppData.SOFT_NONE],
        [AppData.SOFT_NONE, AppData.SOFT_NONE, AppData.SOFT_NONE],
        [AppData.SOFT_NONE, AppData.SOFT_NONE, AppData.SOFT_NONE],
    ];

    internal static bool firstServerConnect_;
    private static bool enableTouchEvent_ = true;

    public int state_;
    /// <summary>Counts frames.</summary>
    public int loopCounter_;
    /// <summary>Counts update passes, of which a frame has several at high speed.</summary>
    public int backScroll_;
    /// <summary>Where the view was when the game last checked which town is in it. Null after a menu, as that may have chosen another town.</summary>
    private (int X, int Y)? townView_;
    /// <summary>
    /// Where the cursor of a loaded game belongs. The cursor is put there again in each of the first frames, as the view gets its size only during them.
    /// </summary>
    private (int X, int Y)? returned_;
    public World world_ = null!;
    /// <summary>Menus to open at the next frame.</summary>
    public Vector<FormBase> delayForms_ = new();
    /// <summary>At TIME_ZONE_COLOR_MAP stands the colour in which the present hour lights the map.</summary>
    public int[] timeZoneColors_ = [];
    public bool isUpdateStaticRender_;
    public int autoSaveDispTime_;

    // Where an update was when it failed, for reports
    protected int errFunc_ = -1, errLine_;

    protected (int Width, int Height) oldSize_;
    protected bool oldActive_;

    public GameForm() : base(AppData.FORMID_GAME)
    {
        // On other screens the left button of a gamepad chooses, as the lower one does; here it makes time run fast.
        JoystickYKeycode = lumet.host.KeyCode.None;
    }

    protected GameForm(int id) : base(id)
    {
    }

    /// <summary>Whether the cursor moved in the last update.</summary>
    public bool WasCursorMoved { get; protected set; }

    public static void SetTouchEnable(bool enable) => enableTouchEvent_ = enable;

    public override bool Init()
    {
        InitScreen();
        apdat_.sysSave.lngs![AppData.SYSSAVEL_BEGIN_TIME_MILLIS] = AppData.GetTimeMillis();
        if (world_ == null) InitWorld();
        timeZoneColors_ = LightingSystem.GetTimeZoneColors(TIME_ZONE_COLOR_MAP);
        return true;
    }

    protected void InitScreen()
    {
        base.Init();
        ResetTouch();
        delayForms_ = new Vector<FormBase>();
        (arrival_, hasMadeWay_) = (null, false);
        KInput.PressDelay = MakeWay;
        ChangeState(STATE_MAIN);
        InitZoom();
        int orientation = apdat_.sysSave.ints![AppData.SYSSAVEI_SCREEN_ORIENTATION];
        app_.SetOrientation(orientation);
        SetTouchValue(surface.GameView.VALUE_QUALITY, GetTouchValue(surface.GameView.VALUE_QUALITY, 0));
        InitOffscreen();
        InitFpsBoost();
    }

    private void InitWorld()
    {
        World world = world_ = Worlds.Instance.Main;
        bool isNew = !world.isLoaded;
        if (isNew)
        {
            world.CreateRealm();
            Entity map = world.CreateMap(AppData.MAP_SIZE, AppData.MAP_SIZE, ChipWidth, ChipHeight, STEP, STEP, AreaSize, AreaSize);
            world.AddSystems(Systems.CreateSystems(world));
            apdat_.save.ints![AppData.SAVEI_CURSOR_X] = 0;
            apdat_.save.ints[AppData.SAVEI_CURSOR_Y] = map.map.stepZ * (map.map.height - CursorFromSouth);
        }
        else world.GetSystem<PatchSystem>()?.ExecuteBeforeInitFixes();
        (int x, int y) left = (CursorX, CursorY);
        world.Init();
        if (isNew) world.realmEntity.realm.peaceRate = world.GetSystem<AreaSystem>().CalcPeaceRate();
        else
        {
            ReturnTo(left.x, left.y);
            Lib.PackMemory();
        }
        if (Config.DEBUG) world.entityManager.PrintSubsets();
    }

    /// <summary>A loaded game shows the map where the player left it, or the current town if there is no town near that place.</summary>
    private void ReturnTo(int x, int y)
    {
        if (TakeTownNear(x, y)) SetCursor(x, y);
        else LookAtTown(world_.GetSystem<TownSystem>().currentTown);
        returned_ = (CursorX, CursorY);
    }

    /// <summary>Moves the view to a town, as when the player has chosen another one in a menu.</summary>
    internal void LookAtTown(Entity? town)
    {
        if (GetHall(town) is { } hall) SetCursor(hall.X, hall.Y);
    }

    /// <summary>Makes a town in view the current one: the corner shows its stores and its rank, and menus are about it.</summary>
    /// <returns>False when none is near.</returns>
    private bool TakeTownNear(int x, int y)
    {
        if (world_.GetSystem<TownSystem>() is not { } towns) return false;
        if (GetWay(towns.currentTown) < 1) return true;
        (Entity? near, float way) = (null, 1);
        foreach (Entity town in towns.townsCache)
            if (GetWay(town) is var next && next < way) (near, way) = (town, next);
        if (near != null) towns.SetCurrentTown(near);
        return near != null;

        // A way of 1 leads from the middle of the view to its edge.
        float GetWay(Entity? town) => GetHall(town) is { } hall
            ? Math.Max(Math.Abs(hall.X - x) * 2f / GetGameWidth(), Math.Abs(hall.Y - y) * 2f / GetGameHeight()) : float.MaxValue;
    }

    private static (int X, int Y)? GetHall(Entity? town) => town is { isDestroyed: false, town.townhall: { isDestroyed: false, hasPosition: true } hall }
        ? ((int)AppData.TransormIsometricViewX(hall.position.x, hall.position.z), (int)AppData.TransormIsometricViewY(hall.position.x, hall.position.z))
        : null;

    public override bool Finish()
    {
        base.Finish();
        DisposeOffscreen();
        return true;
    }

    // States

    /// <summary>The systems of a mode work only while it lasts. Every return to normal play saves.</summary>
    public virtual void ChangeState(int state)
    {
        PreChangeState();
        SetStateSoftLabel(state);
        dialog_ = null;
        state_ = state;
        isBuildTrack_ = false;
        pointedAt_ = builtFrom_ = null;
        if (scale_ != 0) SetCursor(Middle.X, Middle.Y);
        ChangedState();
        isUpdateStaticRender_ = true;
        if (state != STATE_MAIN) return;
        // The tool's cursor disappears at once: it would cover the sign of what the tool has just placed.
        cursorHideWait_ = 0;
        apdat_.ReserveAutoSave();
    }

    public virtual void PreChangeState()
    {
        switch (state_)
        {
            case STATE_BUILD:
                world_.DisableSystem<ChipPlaceSystem>();
                break;
            case STATE_DESTRUCT:
                world_.DisableSystem<DestructSystem>();
                break;
            case STATE_REPLACE:
                world_.DisableSystem<ChipReplaceSystem>();
                world_.DisableSystem<ReplaceSystem>();
                break;
            case STATE_LAND_PLACE:
                world_.DisableSystem<LandPlaceSystem>();
                // The toast that praises the player goes, as it would cover the sign of the new plot.
                Toast.Clear();
                break;
            case STATE_DISPATCH:
                world_.DisableSystem<DispatchAreaSelectSystem>();
                break;
            case STATE_CAPTURE_EXE:
                world_.systemManager.PauseSystems(false);
                break;
        }
    }

    public virtual void ChangedState()
    {
        switch (state_)
        {
            case STATE_MAIN:
                // The menu from which the last tool was chosen is forgotten, however that tool ended: otherwise the next tool would lead back there.
                formMan_.ClearTmpStack();
                break;
            case STATE_BUILD:
                world_.EnableSystem<ChipPlaceSystem>();
                break;
            case STATE_DESTRUCT:
                world_.EnableSystem<DestructSystem>();
                break;
            case STATE_REPLACE:
                // If a facility has been chosen already, that one is moved.
                if (world_.GetSystem<ChipReplaceSystem>().SrcFacility != null) world_.EnableSystem<ChipReplaceSystem>();
                else world_.EnableSystem<ReplaceSystem>();
                break;
            case STATE_LAND_PLACE:
                world_.EnableSystem<LandPlaceSystem>();
                break;
            case STATE_DISPATCH:
                world_.EnableSystem<DispatchAreaSelectSystem>();
                break;
            case STATE_CAPTURE:
                world_.systemManager.PauseSystems(true);
                break;
        }
    }

    protected virtual int[][] StateSoftLabels => softLabels_;

    public void SetStateSoftLabel(int state)
    {
        if ((uint)state < (uint)StateSoftLabels.Length && StateSoftLabels[state] is [var left, var right, var third]) SetSoftLabel(left, right, third);
    }

    /// <summary>Called when a menu closes.</summary>
    public void Uncover()
    {
        UpdateStaticRender();
        townView_ = null;
    }

    /// <summary>Has the picture of what doesn't move drawn again.</summary>
    public void UpdateStaticRender() => isUpdateStaticRender_ = true;

    /// <summary>
    /// The back key leads from a button at the edge to the map, or closes what is open over the map. With nothing to close, Escape opens the main
    /// menu. Escape never ends the game, as players easily press Escape once too often. While a menu opens or closes, the back key does nothing.
    /// </summary>
    public override bool ProcessBackKey() => formMan_.GetTopForm() is { } top && top != this && !top.IsAlive() || view_.GoBackToMap()
        || state_ == STATE_MAIN && (world_.GetSystem<InfoSystem>().CloseInfo() || world_.GetSystem<DungeonConquestSystem>().Shrink() || OpenMainMenu())
        || base.ProcessBackKey();

    private bool OpenMainMenu()
    {
        if (GetId() != AppData.FORMID_GAME || formMan_.GetTopForm() != this || !KInput.GetKeyDown(lumet.host.KeyCode.Escape)) return false;
        apdat_.PlaySe(Sounds.SeClickLow);
        apdat_.Push(new MainMenu());
        return true;
    }

    public override int GetTouchValue(int type, int index) => base.GetTouchValue(type & ~0xFFFF, index);

    public override void SetTouchValue(int type, int value)
    {
        type &= ~0xFFFF;
        if (type is not (surface.GameView.VALUE_RETURN_BUTTON or surface.GameView.VALUE_HIGH_SPEED_MODE_BUTTON)) base.SetTouchValue(type, value);
    }

    public override string ToString() => $"GameForm: {state_}, {errFunc_}, {errLine_}";
}
