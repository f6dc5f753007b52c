using model.conquest;

namespace ecs;

/// <summary>Buttons that take the camera to the next town, expedition or dungeon.</summary>
[NotSerialized]
public sealed class ShortcutSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem
{
    private const int Value = 0x24 << 16;
    internal const int Dungeon = 3;
    private const int Toggle = 0, Town = 1, Dispatch = 2, Types = 4;
    private const int SIZE = 22, SlideSteps = 5, Resting = -1;

    /// <summary>For each button, the number of the town, outing or cave to which it has led last.</summary>
    private readonly int[] indexes_ = new int[Types];
    private int frame_ = Resting;

    public static bool showsButtons => apdat_.save.ints![AppData.SAVEI_SHORTCUT_SHOW] == 0;

    private bool isSliding => frame_ != Resting;

    public void Init(World world)
    {
        Array.Clear(indexes_);
        frame_ = showsButtons ? 0 : Resting;
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
    }

    public bool NeedsUpdate(int frameCount) => enabled_ && apdat_.IsTopFormGame();

    public void Update(int frameCount)
    {
        if (!isSliding) return;
        frame_ += showsButtons ? 1 : -1;
        if (frame_ > SlideSteps) frame_ = Resting;
    }

    public void ToggleShowHide()
    {
        bool show = !showsButtons;
        apdat_.save.ints![AppData.SAVEI_SHORTCUT_SHOW] = show ? 0 : 1;
        if (!isSliding) frame_ = show ? 0 : SlideSteps;
    }

    public int GetButtonOffsetY(int type) => type == Toggle ? -SIZE
        : isSliding ? (int)Easing.CubicInOut(0, -SIZE, SlideSteps, frame_)
        : showsButtons ? -SIZE : 0;

    public int GetTargetsNum(int type) => type switch
    {
        Town => world_.GetSystem<TownSystem>().townsCount,
        Dispatch => world_.GetSystem<DispatchSystem>().dispatchsCount + world_.GetSystem<SurveySystem>().runningSurveysCount,
        Dungeon => EnumerateFights().Count(),
        _ => -1,
    };

    /// <summary>
    /// The touch value of the button that takes the view to the next town, outing or cave. While these buttons are folded away, that of the arrow that brings
    /// them back.
    /// </summary>
    internal static long GetButton(int trip) => TouchComponent.GetKey(GameView.ID_BUTTON, Value | (showsButtons ? Town + trip : Toggle));

    /// <summary>
    /// Whether a touch is on a button that takes the view to a town, an outing or a cave, or on the small arrow that folds these buttons away.
    /// </summary>
    internal static bool IsTouch(long key) => (key & ~0xFFFFL) == TouchComponent.GetKey(GameView.ID_BUTTON, Value);

    /// <summary>Which trip a button is for; −1 for other buttons.</summary>
    internal static int GetTrip(int value) => (value & ~0xFFFF) == Value ? (value & 0xFFFF) - Town : -1;

    public static int GetButtonSebFrame(int type) => type == Toggle ? showsButtons ? 1 : 0 : type + 1;

    /// <summary>The layer of a button's picture: 1 when something waits there.</summary>
    public int GetButtonSebLayer(int type) => type switch
    {
        Town when world_.GetSystem<TownSystem>().AnyTownCanRankup() => 1,
        Dispatch when world_.GetSystem<SurveySystem>().AnySurveyCompleted() => 1,
        _ => 0,
    };

    /// <summary>Before the first town the buttons would lead nowhere.</summary>
    public bool NeedsDraw() => enabled_ && apdat_.IsTopFormGame() && !apdat_.frmGame.IsCaptureState() && GetTargetsNum(Town) > 0;

    public void Draw(Graphics g)
    {
        const int corner = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP;
        int left = GetLeft(), y = world_.GetSystem<InfoSystem>().GetButtonsBottom(left);
        g.PushClip(left, y - SIZE, 100, SIZE);
        // Buttons that are folded away aren't drawn, so that they can't be touched either.
        int types = showsButtons || isSliding ? Types : Town;
        for (int type = 0; type < types; type++)
        {
            int x = left + SIZE * type, top = y + GetButtonOffsetY(type), count = GetTargetsNum(type);
            apdat_.resGame.DrawTouchButton(
                g, GameView.ID_BUTTON, x, top, ResGame.ShortcutButtons, GetButtonSebFrame(type), Value | type, corner,
                option: TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(0, 0, 5, 0), alignment: corner, dark: count == 0, resize: false,
                layer: GetButtonSebLayer(type));
            if (count > 0) apdat_.resCom.DrawNum(g, count, x + 3, top + 4, ResCom.DigitsSmall, corner, layer: -1);
        }
        g.PopClip();
        // A tool has other uses for these keys.
        if (!showsButtons || isSliding || apdat_.frmGame.state_ != GameForm.STATE_MAIN) return;
        for (int trip = 0; trip < Types - Town; trip++) ButtonKeys.DrawTripKey(g, trip, left + SIZE * (Town + trip) + SIZE / 2, y - SIZE - 2);
    }

    /// <summary>
    /// The left edge of the buttons. They stand in the middle of the view, or further right if notices would push them up there and the view is wide enough.
    /// </summary>
    private static int GetLeft()
    {
        const int width = 100, fastForward = 70, besideBars = InfoSystem.BarsWidth + 4;
        int middle = (view_.GetGameWidth() - width) / 2;
        return besideBars + width + fastForward <= view_.GetGameWidth() ? Math.Max(middle, besideBars) : middle;
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } } || (value & ~0xFFFF) != Value) return;
        int type = value & 0xFFFF;
        try
        {
            if (type == Toggle) ToggleShowHide();
            else if (!showsButtons || isSliding) return;
            else if (GetTargetsNum(type) is > 0 and var count) GoTo(type, indexes_[type] = (indexes_[type] + 1) % count);
            else
                InfoSystem.Explain(world_, type == Dungeon ? "No cave is known. Explorers find them in the fog."
                    : "Nobody is out. The two heads at the side send people.");
        }
        catch (Exception error)
        {
            Log.Error("error = " + type, error);
            apdat_.AddErrorLog($"[ShortcutSystem.OnButtonTouch] error = {type}, {error.Message}\n");
        }
    }

    private void GoTo(int type, int index)
    {
        if (FindTarget(type, index) is not { } cell) return;
        // The select key touches what lies in the middle of the view. So for a fight the view goes to the button above the landlord or cave, not to the cell.
        Pos pos = type == Dungeon && FindOwner(index) is { isDestroyed: false, hasPosition: true } owner ? ConquestButtons.GetMiddle(owner)
            : AppData.ToScreenPos(world_, cell.x, cell.y, world_.map.stepX, world_.map.stepZ, offsetsByCamera: false);
        apdat_.Push(SubForm.CreateCameraMove(pos.x, pos.y, null, 15));
    }

    internal Location? FindTarget(int type, int index)
    {
        if (type == Town)
        {
            TownSystem towns = world_.GetSystem<TownSystem>();
            towns.SetCurrentTown(index);
            return towns.currentTown is { isDestroyed: false } town ? new Location(town.town.townhall.cell.xi, town.town.townhall.cell.yi) : null;
        }
        if (type == Dungeon)
            return FindOwner(index) is { isDestroyed: false, cell: var cell } ? new Location(cell.xi, cell.yi) : null;
        DispatchSystem dispatches = world_.GetSystem<DispatchSystem>();
        if (index < dispatches.dispatchsCount) return dispatches.GetDispatch(index) is { } dispatch ? new Location(dispatch.xi, dispatch.yi) : null;
        return world_.GetSystem<SurveySystem>().GetRunningSurvey(index - dispatches.dispatchsCount) is { } survey
            ? new Location(survey.Location.x, survey.Location.y) : null;
    }

    private Entity? FindOwner(int index) => EnumerateFights().ElementAtOrDefault(index);

    /// <summary>First caves, then landlords who wait for a fight. Buildings that call Dozers are left out, as nobody can be fought there.</summary>
    private IEnumerable<Entity?> EnumerateFights()
    {
        foreach (Entity place in world_.GetSystem<EnemyBaseSystem>().EnumerateDungeons(includePelzo: true))
            if (place is { isDestroyed: false, mapChip.data.category: not MapChipData.CATEGORY_ENEMY_GENERATOR }) yield return place;
        foreach (BossConquest landlord in world_.GetSystem<BossConquestSystem>().EnumerateWaiting()) yield return landlord.boss;
    }
}
