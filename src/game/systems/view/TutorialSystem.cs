namespace ecs;

/// <summary>A sheep beside the first town hall explains the game, one step after another.</summary>
[NotSerialized]
public sealed partial class TutorialSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    private const int SearchInterval = 10;
    /// <summary>Where the sheep waits for the first town, from the lower right corner.</summary>
    private const int START = 23;
    /// <summary>From where the sheep likes to stand.</summary>
    private const int FarthestStand = 8;

    /// <summary>Who left the game in the middle of a scene has missed its end: the menu that a step needs opens after so many updates.</summary>
    private const int Patience = 60;

    private TutorialData? runningTutorial_;
    private int stepFrames_;
    private int loopCounter_;
    private int frames_;
    private TextLayout textLayout_ = new(autoScale: true, localizeFontEnable: true);
    private int hitujiXi_, hitujiYi_;

    private static bool executesAllForDebug_;

    /// <summary>For developers: starts every step whose end hasn't come, whether its time has or not.</summary>
    public static bool ExecutesAllForDebug
    {
        get => Config.DEBUG && executesAllForDebug_;
        set => executesAllForDebug_ = Config.DEBUG && value;
    }

    private MapComponent Map => world_.map;

    private int hitujiX => hitujiXi_ * Map.stepX;

    private int hitujiZ => hitujiYi_ * Map.stepZ;

    public void Init(World world)
    {
        runningTutorial_ = null;
        loopCounter_ = 0;
        textLayout_ = new TextLayout(autoScale: true, localizeFontEnable: true);
        (hitujiXi_, hitujiYi_) = (Map.width - START, Map.height - START);
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
        (advice_, isBeingBuilt_, closedStep_) = (null, false, null);
        heard_.Clear();
        plan_ = default;
        nextSuggestion_ = 0;
        comfortFrames_ = nextComfort_ = 0;
        world.AddEventHandler<Entity>(EventType.Wound, OnWound);
    }

    private static string? GetSubject(string? advice) => advice?.Split("<br>")[0];

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsUpdate(int frameCount) => enabled_ && apdat_.IsTopFormGame();

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (runningTutorial_ is { } running)
        {
            if (apdat_.CheckTerm(running.endTermScript, allowNoTerm: true)) CompleteTutorial(running);
            else if (++stepFrames_ == Patience && running.targetType == TutorialData.TARGET_TYPE_MENU && !apdat_.IsMenuOpen(running.targetValue))
                apdat_.OpenMenu(world_, running.targetValue, reset: true);
        }
        else if (loopCounter_ % SearchInterval == 0 && SearchRunnableTutorial() is { } next) StartTutorial(next);
        if (frameCount != 0) return;
        if (comfortFrames_ > 0) comfortFrames_--;
        if (quietFrames_ > 0) quietFrames_--;
        // On a slow computer a frame has several updates, and only the first of them comes here.
        bool looksAround = ++frames_ % SearchInterval == 0;
        if (looksAround)
        {
            (string? last, advice_, isBeingBuilt_) = (advice_, FindAdvice(), IsBeingBuilt());
            // Figures that go on changing say nothing new.
            if (GetSubject(advice_) != GetSubject(last)) isShort_ = quietFrames_ > 0 && !isUrgent_;
        }
        UpdateText();
        if (!IsSpeaking) return;
        if (world_.GetSystem<TownSystem>().townsCache is [{ isDestroyed: false } town, ..])
            FindStand(town.town.townhall.cell.xi - 3, town.town.townhall.cell.yi + 1, looksAround);
        else (hitujiXi_, hitujiYi_) = (Map.width - START, Map.height - START);
        InsertHituji();
    }

    /// <summary>Beside the hall, or where nothing is built nearby. Rather where nothing hides the sheep.</summary>
    private void FindStand(int xi, int yi, bool looksAround)
    {
        if (!looksAround && hitujiXi_ - xi is >= -FarthestStand and <= FarthestStand && hitujiYi_ - yi is >= -FarthestStand and <= FarthestStand) return;
        (hitujiXi_, hitujiYi_) = (xi, yi);
        _ = StandNear(xi, yi, CanBeSeenAt) || StandNear(xi, yi, CanStandAt);
    }

    private bool StandNear(int xi, int yi, Func<int, int, bool> fits)
    {
        for (int distance = 0; distance <= FarthestStand; distance++)
            for (int y = distance; y >= -distance; y--)
                for (int x = -distance; x <= distance; x++)
                {
                    if (Math.Max(Math.Abs(x), Math.Abs(y)) != distance || !fits(xi + x, yi + y)) continue;
                    (hitujiXi_, hitujiYi_) = (xi + x, yi + y);
                    return true;
                }
        return false;
    }

    private bool CanBeSeenAt(int xi, int yi) => CanStandAt(xi, yi) && !MapSystem.IsOvergrown(Map, xi, yi) && !MapSystem.IsOvergrown(Map, xi + 1, yi)
        && !MapSystem.IsOvergrown(Map, xi, yi + 1) && !MapSystem.IsOvergrown(Map, xi + 1, yi + 1);

    private bool CanStandAt(int xi, int yi) =>
        MapSystem.GetMapChip(Map, xi, yi, building: true) is { isDestroyed: false, hasMapChip: true, mapChip.data: { layer: MapChipData.LAYER_BOTTOM } ground }
        && ground.category != MapChipData.CATEGORY_WATER && world_.GetSystem<LandSystem>().SearchLand(xi, yi) == null;

    public static TutorialData? SearchRunnableTutorial() => Array.Find(Data.tutorialData, row =>
        row is { isEnd: false } && (ExecutesAllForDebug || apdat_.CheckTerm(row.startTermScript, allowNoTerm: true))
            && !apdat_.CheckTerm(row.endTermScript, allowNoTerm: true));

    public void StartTutorial(TutorialData tutorial)
    {
        runningTutorial_ = tutorial;
        stepFrames_ = 0;
        advice_ = null;
        isExplainedAgain_ = false;
        UpdateText();
    }

    public void CompleteTutorial(TutorialData tutorial)
    {
        tutorial.Done();
        if (tutorial == runningTutorial_) runningTutorial_ = null;
    }

    private void InsertHituji()
    {
        if (looksOverWords_) return;
        Pos pos = AppData.ToScreenPos(world_, (float)hitujiX, 0, hitujiZ);
        if (apdat_.IsInOffscreen(pos.x, pos.y, 30, 30))
            apdat_.InsertZSortObject(AppData.RSRES_GAME, (hitujiXi_ + hitujiYi_ * Map.width) * 100 + hitujiX + hitujiZ + 20, ResGame.TutorialSheep,
                loopCounter_, pos.x, pos.y);
    }

    /// <summary>The open menu that the step is about.</summary>
    public int? WantedMenu => SpokenStep is { targetType: TutorialData.TARGET_TYPE_MENU, targetValue: var menu } && apdat_.IsMenuOpen(menu) ? menu : null;

    /// <summary>The menu at whose button she points. What has been placed there only waits for its builders.</summary>
    internal int? PointedMenu => isBeingBuilt_ ? null : WantedMenu;

    public bool NeedsDraw() => enabled_;

    /// <summary>Points at the menu button that the step is about.</summary>
    public void Draw(Graphics g)
    {
        looksOverWords_ = false;
        // Behind a menu the map is blurred and without words: the balloon would be an empty box.
        if (IsSpeaking && apdat_.IsTopFormGame() && apdat_.frmGame.state_ == GameForm.STATE_MAIN) DrawBalloon(g);
        if (!apdat_.IsTopFormGame() || SpokenStep is not { isFirstTouch: false } || PointedMenu is not { } menu
            || MenuSystem.IndexOf(menu) is not (>= 0 and var index)) return;
        Pos pos = world_.GetSystem<MenuSystem>().GetMenuPos(index);
        apdat_.resCom.DrawSeb(g, pos.x + (MyFormBase.Jp() ? 8 : 4), pos.y + (apdat_.IsPortrait() ? 32 : 24), ResCom.TutorialHand, loopCounter_);
    }

    private static bool IsBeforeFirstStep => Data.tutorialData is [{ isEnd: false }, ..];

    public DrawTurn Turn => DrawTurn.Last;

    public bool NeedsDrawDynamic() => enabled_ || IsBeforeFirstStep && CameraScrollSystem.duringCamera;

    public void DrawDynamic(Graphics g)
    {
        if (IsBeforeFirstStep && RealmSystem.CountResidnets(world_, includeFriend: true) == 0) DrawKing(g);
    }

    /// <summary>The king stands there alone and wonders where to begin.</summary>
    private void DrawKing(Graphics g)
    {
        Pos p = AppData.ToScreenPos(world_, hitujiXi_ + 2, hitujiYi_ + 2, Map.stepX, Map.stepZ);
        if (apdat_.CheckStartFlag(AppData.StartFlag.RealmStart))
            FukidashiSystem.DrawFukidashi(g, p.x, p.y, Language.LT("どうしようかな"), AppData.ColorBlue, 9);
        SubForm.DrawHuman(g, DataCache.kingData!, apdat_.save.ints![AppData.SAVEI_GENDER], p.x, p.y + 36, 0, 0, Direction.RIGHT, frame: loopCounter_);
    }

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }) return;
        int kind = value & ~0xFFFF, id = value & 0xFFFF;
        if (id != AdviceId && id >= Data.tutorialData.Length) return;
        if (kind == GameView.VALUE_TUTORIAL_EXECUTE_BUTTON) TouchWords(id);
        else if (kind != GameView.VALUE_TUTORIAL_COMPLETE_BUTTON) return;
        else if (id == AdviceId) BeQuiet();
        else if (Data.tutorialData[id] is { isEnd: false } tutorial) CompleteTutorial(tutorial);
    }

    private void TouchStep(TutorialData tutorial)
    {
        bool first = tutorial.isFirstTouch;
        isExplainedAgain_ = !first && !isExplainedAgain_;
        apdat_.ExecuteScript(first ? tutorial.firstTouchScript : tutorial.everyTouchScript);
        if (FindSign(tutorial) is var (xi, yi)) ShowPlace(xi, yi);
        if (first)
        {
            if (world_.GetSystem<InfoSystem>().SearchTutorialBar(tutorial) is { } bar)
            {
                bar.SetSecondText();
                bar.ResetTextLayout();
            }
        }
        tutorial.AddOneTouchCount();
    }

    // Offered, but not used by this game.

    public bool isTutorialRunning => runningTutorial_ != null;
}
