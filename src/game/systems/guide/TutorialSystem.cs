namespace ecs;

/// <summary>A sheep beside the first town hall explains the game, one step after another.</summary>
[NotSerialized]
public sealed class TutorialSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, ILateUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    private const int SearchInterval = 10;
    /// <summary>Until there's a town, the sheep waits so many cells from the right and from the lower edge of the map.</summary>
    private const int START = 23;
    /// <summary>The sheep stands at most this many cells away from its favourite place.</summary>
    private const int FarthestStand = 8;

    /// <summary>A scene opens the menu that a step needs. If the player left the game before the scene's end, the menu opens after so many updates.</summary>
    private const int MenuDelayFrames = 60;

    private const int SheepMargin = 4;

    private TutorialData? runningTutorial_;
    private int stepFrames_;
    private int loopCounter_;
    private int frames_;
    private int hitujiXi_, hitujiYi_;
    private GuideTalk talk_ = null!;
    private GuideBalloon balloon_ = null!;

    private static bool executesAllForDebug_;

    /// <summary>For developers: starts every step that isn't done yet, even if its turn hasn't come.</summary>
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
        (talk_, balloon_) = (new GuideTalk(world), new GuideBalloon(world));
        (hitujiXi_, hitujiYi_) = (Map.width - START, Map.height - START);
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsUpdate(int frameCount) => enabled_ && apdat_.IsTopFormGame();

    public void Update(int frameCount)
    {
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        // A frame has several updates when time runs fast. Only the first of them looks for a new step or new advice.
        bool looksAround = frameCount == 0 && ++frames_ % SearchInterval == 0;
        if (runningTutorial_ is { } running)
        {
            if (apdat_.CheckTerm(running.endTermScript, allowNoTerm: true)) CompleteTutorial(running);
            else if (++stepFrames_ == MenuDelayFrames && running.targetType == TutorialData.TARGET_TYPE_MENU && !apdat_.IsMenuOpen(running.targetValue))
                apdat_.OpenMenu(world_, running.targetValue, reset: true);
        }
        else if (looksAround && SearchRunnableTutorial() is { } next) StartTutorial(next);
        if (frameCount != 0) return;
        talk_.Frame();
        if (looksAround) talk_.LookAround(isSaid: balloon_.SaidWords != "");
        if (!talk_.IsSpeaking) return;
        balloon_.Say(talk_.GetSpeech().Text);
        if (world_.GetSystem<TownSystem>().townsCache is [{ isDestroyed: false } town, ..])
            FindStand(town.town.townhall.cell.xi - 3, town.town.townhall.cell.yi + 1, looksAround);
        else (hitujiXi_, hitujiYi_) = (Map.width - START, Map.height - START);
    }

    public bool NeedsLateUpdate() => enabled_ && talk_.IsSpeaking;

    /// <summary>Draws the sheep also in frames that run no update, such as those in which news opens.</summary>
    public void LateUpdate()
    {
        if (balloon_.IsLookedOver) return;
        Pos pos = AppData.ToScreenPos(world_, (float)hitujiX, 0, hitujiZ);
        if (apdat_.IsInOffscreen(pos.x, pos.y, 30, 30))
            apdat_.InsertZSortObject(AppData.RSRES_GAME, (hitujiXi_ + hitujiYi_ * Map.width) * 100 + hitujiX + hitujiZ + 20, ResGame.TutorialSheep,
                loopCounter_, pos.x, pos.y);
    }

    /// <summary>Puts the sheep beside the town hall, on the nearest free ground where nothing hides it. If there's none, any free ground will do.</summary>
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
        talk_.Begin(tutorial);
        balloon_.Say(talk_.GetSpeech().Text);
    }

    public void CompleteTutorial(TutorialData tutorial)
    {
        tutorial.Done();
        if (tutorial != runningTutorial_) return;
        runningTutorial_ = null;
        talk_.Begin(null);
    }

    public bool NeedsDraw() => enabled_;

    /// <summary>Points at the menu button that the step is about.</summary>
    public void Draw(Graphics g)
    {
        balloon_.Hide();
        // Behind a menu the map is blurred and without words: the balloon would be an empty box.
        if (talk_.IsSpeaking && apdat_.IsTopFormGame() && apdat_.frmGame.state_ == GameForm.STATE_MAIN)
            balloon_.Draw(g, talk_.GetSpeech(), AppData.ToScreenPos(world_, (float)hitujiX, 0, hitujiZ), loopCounter_);
        if (!apdat_.IsTopFormGame() || talk_.SpokenStep is not { isFirstTouch: false } || PointedMenu is not { } menu
            || MenuSystem.IndexOf(menu) is not (>= 0 and var index)) return;
        Pos pos = world_.GetSystem<MenuSystem>().GetMenuPos(index);
        apdat_.resCom.DrawSeb(g, pos.x + (MyFormBase.Jp() ? 8 : 4), pos.y + (apdat_.IsPortrait() ? 32 : 24), ResCom.TutorialHand, loopCounter_);
    }

    internal static bool IsBeforeFirstStep => Data.tutorialData is [{ isEnd: false }, ..];

    public DrawTurn Turn => DrawTurn.Last;

    public bool NeedsDrawDynamic() => enabled_ || IsBeforeFirstStep && CameraScrollSystem.duringCamera;

    public void DrawDynamic(Graphics g)
    {
        if (IsBeforeFirstStep && RealmSystem.CountResidnets(world_, includeFriend: true) == 0) DrawKing(g);
    }

    /// <summary>Until the guide's first step is done, the king stands alone on the map and wonders where to begin.</summary>
    private void DrawKing(Graphics g)
    {
        Pos p = AppData.ToScreenPos(world_, hitujiXi_ + 2, hitujiYi_ + 2, Map.stepX, Map.stepZ);
        if (apdat_.CheckStartFlag(AppData.StartFlag.RealmStart))
            FukidashiSystem.DrawFukidashi(g, p.x, p.y, Language.LT("どうしようかな"), AppData.ColorBlue, 9);
        SubForm.DrawHuman(g, DataCache.kingData!, apdat_.save.ints![AppData.SAVEI_GENDER], p.x, p.y + 36, 0, 0, Direction.RIGHT, frame: loopCounter_);
    }

    // Touches

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        if (e is not { type: TouchEvent.TYPE_CLICK, component: { id: GameView.ID_BUTTON, value: var value } }) return;
        int kind = value & ~0xFFFF, id = value & 0xFFFF;
        if (id != GuideTalk.AdviceId && id >= Data.tutorialData.Length) return;
        if (kind == GameView.VALUE_TUTORIAL_EXECUTE_BUTTON) TouchWords(id);
        else if (kind != GameView.VALUE_TUTORIAL_COMPLETE_BUTTON) return;
        else if (id == GuideTalk.AdviceId) talk_.Close();
        // The running step is closed, even if the guide speaks of an earlier step that has to be done again.
        else if ((runningTutorial_ ?? (Data.tutorialData[id].isEnd ? null : Data.tutorialData[id])) is { } tutorial)
        {
            CompleteTutorial(tutorial);
            talk_.CloseStep(tutorial);
        }
    }

    /// <summary>
    /// A touch on the guide takes up a step that the player has closed, or else counts as a touch on her words. From afar she's small, and a touch beside her
    /// will do.
    /// </summary>
    internal bool HearsTouch(Vector2D<int> touch)
    {
        if (!talk_.IsSpeaking || !(balloon_.IsLookedOver ? balloon_.IsOnPeeking(touch) : IsOnHer(touch))) return false;
        TouchWords(talk_.ClosedStep?.id ?? talk_.GetSpeech().Id);
        return true;
    }

    /// <summary>Where the sheep's feet are on the map.</summary>
    internal (int X, int Y) Foot => (Coordinate.TopViewToIsometricX(hitujiX, hitujiZ), Coordinate.TopViewToIsometricY(hitujiX, hitujiZ));

    private bool IsOnHer(Vector2D<int> touch)
    {
        (int x, int y) = Foot;
        int margin = Math.Max(100 * SheepMargin / apdat_.frmGame.scale_ - SheepMargin, 0);
        if (!LumetMath.CheckHitPointRect(touch.x, touch.y, x - 12 - margin, y - 28 - margin, 24 + 2 * margin, 32 + 2 * margin)) return false;
        // If a person stands beside the guide, a touch means whichever of the two is nearer to it.
        return world_.GetSystem<CursorRenderSystem>().Touched is not { } person || AppData.ToScreenPos(person, offsetsByCamera: false) is var feet
            && GetDistance(feet.x, feet.y) > GetDistance(x, y);

        int GetDistance(int footX, int footY) => (footX - touch.x) * (footX - touch.x) + (footY - 15 - touch.y) * (footY - 15 - touch.y);
    }

    private void TouchWords(int id)
    {
        if (id == GuideTalk.AdviceId) talk_.TouchAdvice();
        else if (runningTutorial_ != null) TouchStep(Data.tutorialData[id]);
        else Resume(Data.tutorialData[id]);
    }

    /// <summary>Goes on with a step that the player has closed before.</summary>
    private void Resume(TutorialData tutorial)
    {
        StartTutorial(tutorial);
        talk_.Resume(tutorial);
    }

    private void TouchStep(TutorialData tutorial)
    {
        bool first = tutorial.isFirstTouch;
        apdat_.ExecuteScript(first ? tutorial.firstTouchScript : tutorial.everyTouchScript);
        talk_.TouchStep(tutorial);
        if (first && world_.GetSystem<InfoSystem>().SearchTutorialBar(tutorial) is { } bar)
        {
            bar.SetSecondText();
            bar.ResetTextLayout();
        }
        tutorial.AddOneTouchCount();
    }

    // What other classes ask the guide

    internal GuideAdvice Advisor => talk_.Advisor;

    /// <inheritdoc cref="GuideTalk.FindAdvice"/>
    internal Advice? FindAdvice() => talk_.FindAdvice();

    /// <inheritdoc cref="GuideTalk.PointedChip"/>
    public MapChipData? wantedChip => talk_.PointedChip;

    /// <summary>The job of the newcomer whom the player should call, as nobody here can do what the guide's step asks for.</summary>
    public JobData? wantedJob => talk_.WantedJob;

    /// <inheritdoc cref="GuideTalk.WantedMenu"/>
    public int? WantedMenu => talk_.WantedMenu;

    /// <inheritdoc cref="GuideTalk.PointedMenu"/>
    internal int? PointedMenu => talk_.PointedMenu;

    /// <inheritdoc cref="GuideTalk.WantedSign"/>
    internal int? WantedSign => talk_.WantedSign;

    /// <inheritdoc cref="GuideTalk.IsPlaceAway"/>
    internal bool IsPlaceAway(bool touchable) => talk_.IsPlaceAway(touchable);

    /// <inheritdoc cref="GuideTalk.HasToldWayTo"/>
    internal bool HasToldWayTo(long button) => talk_.HasToldWayTo(button);

    /// <inheritdoc cref="GuideBalloon.SaidWords"/>
    internal string SaidWords => balloon_.SaidWords;

    /// <summary>Where her words lie in the view, while they're seen.</summary>
    internal (int X, int Y, int Width, int Height)? WordsPlace => talk_ is { IsSpeaking: true } && NeedsDraw() ? balloon_.Place : null;

    /// <inheritdoc cref="GuideBalloon.LeaveInSight"/>
    internal void LeaveInSight(Entity building) => balloon_.LeaveInSight(building);

    /// <summary>
    /// Lets the guide look for new advice as soon as the map is back. Called while a menu is open, where players often do what she has advised.
    /// </summary>
    internal void LookAgain()
    {
        Advisor.LookAgain();
        frames_ += SearchInterval - 1 - frames_ % SearchInterval;
    }

    // Offered, but not used by this game.

    /// <param name="first">Whether to say the full words of the running step, and not its one-line reminder.</param>
    public void ChangeTextLayoutText(bool first)
    {
        if (runningTutorial_ != null) balloon_.Say(Language.LT(first ? runningTutorial_.firstExplain : runningTutorial_.everyExplain));
    }

    public bool isTutorialRunning => runningTutorial_ != null;
}
