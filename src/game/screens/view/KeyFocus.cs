using game.popupBar;
using lumet.host;
using lumet.tarn.form;
using resource;

namespace surface;

/// <summary>
/// The focus frame, which stands around a button or a sign for players without a mouse. Tab, the right stick, and arrow keys that the screen itself has no
/// use for move the frame. The select key touches what is in it.
/// </summary>
internal sealed class KeyFocus(GameView view)
{
    public const long None = -1;

    /// <summary>How far a stick must be tilted to count, as a part of the way from its middle to its rim.</summary>
    private const float TiltedPart = 0.5f;
    /// <summary>How long the stick must be held until the focus frame goes on by itself, and how long the frame then stays at each button.</summary>
    private const int StickRestUpdates = 10, StickPaceUpdates = 3;
    /// <summary>Balloons come and go: if the one with the focus frame has vanished, the frame waits for so many updates until it's back.</summary>
    private const int MissingUpdates = 6;
    /// <summary>How many updates a touch needs to reach the menu.</summary>
    private const int TouchUpdates = 3;
    /// <summary>How many updates it takes until a menu that has just opened has registered its buttons.</summary>
    private const int OpeningUpdates = 5;
    /// <summary>
    /// How many dots the map moves in each update to bring a sign out from under the buttons at the view's edges, and how broad those buttons are.
    /// </summary>
    private const int MapStepDots = 12, MapButtonDots = 36;
    /// <summary>
    /// How far around the middle of the view a sign is looked for when a key has moved the map to another town or outing. Signs over a large hall hang high.
    /// </summary>
    private const int SignReachDots = 60, HallSignReachDots = 100;

    private static readonly KeyCode[] selectKeys_ = [KeyCode.Return, KeyCode.KeypadEnter, KeyCode.Space];
    private static readonly KeyCode[] arrowKeys_ =
        [KeyCode.UpArrow, KeyCode.DownArrow, KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D];

    private static readonly (int Key, int X, int Y)[] arrows_ =
        [(Canvas.KEY_UP, 0, -1), (Canvas.KEY_DOWN, 0, 1), (Canvas.KEY_LEFT, -1, 0), (Canvas.KEY_RIGHT, 1, 0)];

    private enum Order
    {
        None,
        Next,
        Back,
        /// <summary>Goes to the next stop in a direction.</summary>
        Across,
        /// <summary>Makes a new focus frame, for example when the select key has found nothing to choose.</summary>
        Begin,
    }

    /// <param name="X">−1 to the left, 1 to the right. 0 with Tab, which has no direction on the screen.</param>
    private readonly record struct Move(Order Order, int X = 0, int Y = 0)
    {
        public (int X, int Y) Way => (X, Y);
    }

    /// <summary>Each screen has a focus frame of its own. It's there again when the screens above have gone.</summary>
    private sealed class Frame(FormBase form, KeyStop stop)
    {
        public readonly FormBase Form = form;
        public KeyStop Stop = stop;
        /// <summary>The form's <see cref="MyFormBase.FirstTouch"/> at the time when this focus frame was made.</summary>
        public readonly long First = KeyFocus.First;
        public int Missing;
    }

    private readonly Canvas canvas_ = Canvas.GetInstance();
    private readonly List<Frame> frames_ = [];

    private bool isPressing_, isTravelling_, hasTravelled_, wasPadPressed_;
    /// <summary>For how many updates the stick has been tilted.</summary>
    private int stickTilted_;
    /// <summary>Tells whether the pressed area is still held down. Null when the select key holds it.</summary>
    private Func<bool>? holds_;
    private float pressX_, pressY_;
    private (int X, int Y) steered_;
    private int menusTurn_;

    private FormBase? opened_;
    private int openFrames_;

    /// <summary>The button of the map that was pressed last. Tab leads back to it, so that nobody has to look for the hammer again for each building.</summary>
    private (long Key, int Index) pressedOnMap_ = (None, 0);
    /// <summary>The place of a sign on the map that vanished while it had the focus frame. Tab then goes to whatever is nearest to this place.</summary>
    private (int X, int Y)? lostOnMap_;
    /// <summary>
    /// Whether the player has pressed the button with the focus frame, or has brought the frame there by the button's own key. In both cases Tab first leads
    /// to what the guide speaks of, rather than to the next button.
    /// </summary>
    private bool isDone_;
    /// <summary>
    /// The button with the focus frame was pressed by a key of its own. The player hasn't led the frame there, so arrow keys still move the map.
    /// </summary>
    private bool hasJumped_;

    private static long First => (Top as MyFormBase)?.FirstTouch ?? None;

    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    /// <summary>Whether arrow keys move nothing by themselves on the screen on top. On the map, for example, they move the view.</summary>
    private static bool IsTopStill => Top is MyFormBase and not GameForm or AccountDeleteForm;

    private Frame? Current
    {
        get
        {
            FormBase? top = Top;
            foreach (Frame frame in frames_)
                if (frame.Form == top) return frame;
            return null;
        }
    }

    /// <summary>The touch area with the focus frame; <see cref="None"/> without one.</summary>
    public long Key => Current?.Stop.Key ?? None;

    /// <summary>Areas in a row may share one key: this tells which of them has the focus frame, from 0.</summary>
    public int Index => Current?.Stop.Index ?? 0;

    /// <summary>The last touch came from a key.</summary>
    public bool IsTouchedByKey { get; private set; }

    private static bool HasList => Top is SubForm menu && menu.ShowsChoice(GameView.ID_LIST);

    /// <summary>
    /// Whether an area is a line of a list in which one line is always chosen. Menus without such a list can use the same numbers for other areas.
    /// </summary>
    private static bool IsChoice(long key) => KeyStop.IsListKey(key) && HasList;

    /// <summary>Whether arrow keys move the focus frame, not the choice in a list: that's so while the frame is on a button.</summary>
    public bool TakesArrowKeys => Key is not None and var key && !IsChoice(key) && !isPressing_ && menusTurn_ == 0
        && Top is SubForm menu && (HasList || !menu.ShowsChoice(GameView.ID_DLGSEL)) && !Keypad.InvalidKeyRepeat;

    /// <summary>Whether an arrow key is still held that has led the focus frame along the map's buttons: it mustn't move the map.</summary>
    public bool HoldsArrowKeys { get; private set; }

    public bool TakesSelectKey => Key != None || isPressing_ || Top is GameForm { PointedPlace: not null };

    public void Update()
    {
        // A screen that is still being made, or is already closing, has no buttons to look for.
        if (!GameView.IsTopAlive) return;
        if (KInput.GetMouseButton(0) || KInput.Touches.Count > 0) IsTouchedByKey = false;
        if (opened_ != Top) ComeToTop();
        (int X, int Y) tilt = ReadStick();
        (bool isHeld, bool isPressed) = ReadSelectKeys();
        if (Top is GameForm { state_: GameForm.STATE_MAIN })
        {
            if (ReadSteering() != default || tilt != default || KInput.GetKeyDown(KeyCode.Tab)) GameView.NoteChoice();
            hasTravelled_ &= ReadSteering() == default && !view.IsTouch();
            isPressed &= !GameView.HasJustRead;
        }
        if (isPressing_)
        {
            if (!(holds_?.Invoke() ?? isHeld)) LetGo();
            return;
        }
        if (GoesAlongEdge()) return;
        if (IsLeft()) Leave();
        if (menusTurn_ > 0) menusTurn_--;
        Move move = ReadMove(tilt);
        if (move.Order == Order.None && Key == None)
        {
            if (isPressed) PressOnMap();
            else if (IsJustOpened()) Begin();
            return;
        }
        var stops = new KeyStops(view);
        (long key, int index) = (Key, Index);
        int at = stops.Find(stop => stop.Key == key && stop.Index == index);
        if (move.Order != Order.None) Go(stops, at, move);
        else if (at < 0) AwaitOrReplace(stops);
        else
        {
            Put(stops[at]);
            if (isPressed) Press(stops[at]);
        }
    }

    // Reading keys and sticks

    private (bool IsHeld, bool IsPressed) ReadSelectKeys()
    {
        bool isPadPressed = canvas_.GetJoystickPress(Canvas.JOYSTICK_INDEX_StickR) || canvas_.IsSelectButtonHeld(), wasPadPressed = wasPadPressed_;
        wasPadPressed_ = isPadPressed;
        return (isPadPressed || Array.Exists(selectKeys_, KInput.GetKey), isPadPressed && !wasPadPressed || Array.Exists(selectKeys_, KInput.GetKeyDown));
    }

    /// <summary>Where the right stick leads now, right and down positive. While the stick zooms by up and down, only left and right lead anywhere.</summary>
    private (int X, int Y) ReadStick()
    {
        float x = canvas_.GetJoystickAxis(Canvas.JOYSTICK_INDEX_StickRLeft), y = canvas_.GetJoystickAxis(Canvas.JOYSTICK_INDEX_StickRUp);
        bool isAcross = Math.Abs(x) > Math.Abs(y);
        float tilt = isAcross ? x : canvas_.GetMouseWheelMode() == Canvas.WHEEL_ZOOMS ? 0 : y;
        stickTilted_ = Math.Abs(tilt) > TiltedPart ? stickTilted_ + 1 : 0;
        if (stickTilted_ != 1 && (stickTilted_ <= StickRestUpdates || (stickTilted_ - StickRestUpdates) % StickPaceUpdates != 1)) return default;
        return isAcross ? (Math.Sign(tilt), 0) : (0, Math.Sign(tilt));
    }

    private Move ReadMove((int X, int Y) tilt)
    {
        if (ReadArrow() is { } arrow) return new Move(Order.Across, arrow.X, arrow.Y);
        if (tilt.Y != 0) return new Move(Order.Across, 0, tilt.Y);
        if (tilt.X != 0) return new Move(tilt.X < 0 ? Order.Back : Order.Next, tilt.X);
        if (KInput.GetKeyDown(KeyCode.Tab) && !KInput.GetKey(KeyCode.LeftAlt))
            return new Move(KInput.GetKey(KeyCode.LeftShift) || KInput.GetKey(KeyCode.RightShift) ? Order.Back : Order.Next);
        bool isOnChoice = Key == None ? canvas_.CheckPhysicalKey() : IsTouchedByKey && IsChoice(Key);
        return new Move(isOnChoice && Top is SubForm or BattleForm && canvas_.GetKeyPulse(Canvas.KEY_SELECT) ? Order.Begin : Order.None);
    }

    /// <summary>The direction of an arrow key that the screen has no use for.</summary>
    private (int X, int Y)? ReadArrow()
    {
        bool takes = TakesArrowKeys;
        // Only real keys count: the wheel presses arrow keys, too.
        if (!takes && !LeavesArrowKeys() || !canvas_.CheckPhysicalKey() || Keypad.InvalidKeyRepeat) return null;
        foreach ((int key, int x, int y) in arrows_)
            if (canvas_.CurrentKeypad.GetKeyPulse(key) && (takes || !canvas_.IsArrowUsed(key))) return (x, y);
        return null;
    }

    private bool LeavesArrowKeys() => IsTopStill && !view.GoesOnByTouch()
        && !(Top is MyFormBase top && (top.ShowsChoice(GameView.ID_LIST) || top.ShowsChoice(GameView.ID_DLGSEL)));

    /// <summary>
    /// Lets arrow keys lead the focus frame along a row of buttons at the edge of the map. False when they move the map instead, as they do where the row ends.
    /// After a button was pressed by a key of its own, only the cross of a gamepad leads on from that button.
    /// </summary>
    private bool GoesAlongEdge()
    {
        (int X, int Y) before = steered_;
        steered_ = ReadSteering();
        if (steered_ == default || Top is not GameForm { state_: GameForm.STATE_MAIN }) return HoldsArrowKeys = false;
        if (steered_ == before || Key == None) return HoldsArrowKeys;
        var stops = new KeyStops(view);
        (long key, int index) = (Key, Index);
        int at = stops.Find(stop => stop.Key == key && stop.Index == index);
        if (at < 0 || hasJumped_ && !canvas_.IsCrossHeld || stops.FindAlong(at, steered_) is not (>= 0 and var next)) return HoldsArrowKeys = false;
        view.NoteFrameMoved();
        Put(stops[next]);
        isDone_ = false;
        return HoldsArrowKeys = true;
    }

    /// <summary>Where arrow keys, the cross or the left stick lead now.</summary>
    private (int X, int Y) ReadSteering()
    {
        int held = Array.FindIndex(arrowKeys_, key => KInput.GetKey(key) || KInput.GetKeyDown(key));
        if (held < 0) return canvas_.JoystickSteering;
        (_, int x, int y) = arrows_[held % arrows_.Length];
        return (x, y);
    }

    // Taking the focus frame away

    private bool IsLeft() => IApplication.GetCurrentApp() is { IsGuiOpen: true } || view.IsTouch() || KInput.GetMouseButton(0) || IsArrowTaken();

    /// <summary>An arrow key has moved the menu's own choice, or the map.</summary>
    private bool IsArrowTaken()
    {
        if (TakesArrowKeys || menusTurn_ > 0) return false;
        if (!IsTopStill) return Array.Exists(arrowKeys_, KInput.GetKeyDown) || canvas_.IsJoystickSteering();
        return canvas_.CheckPhysicalKey() && Array.Exists(arrows_, arrow => canvas_.CurrentKeypad.GetKeyPulse(arrow.Key) && canvas_.IsArrowUsed(arrow.Key));
    }

    /// <summary>Takes the focus frame from a button at the edge of the map, so that arrow keys move the map again. False without such a frame.</summary>
    public bool GoBackToMap()
    {
        if (Top is not GameForm || Key == None) return false;
        Leave();
        return true;
    }

    /// <summary>Takes a screen's focus frame away. When the screen is on top again, the frame begins anew.</summary>
    /// <param name="form">Null means the screen on top.</param>
    public void Leave(FormBase? form = null) => frames_.RemoveAll(frame => frame.Form == (form ?? Top));

    /// <summary>
    /// Called while the touch area that had the focus frame is missing. After some updates the frame goes away. In a menu without a list it comes back at its
    /// first place, as the nearest button might undo what was just done.
    /// </summary>
    private void AwaitOrReplace(KeyStops stops)
    {
        if (Current is not { } frame || ++frame.Missing < MissingUpdates) return;
        Leave();
        if (Top is GameForm) lostOnMap_ = (frame.Stop.TapX, frame.Stop.TapY);
        else if (!HasList) Go(stops, from: -1, new Move(Order.Begin));
    }

    // Where the focus frame begins

    /// <summary>
    /// Called when another screen has come to the top. A focus frame that this screen had before stays, unless the screen's FirstTouch has changed.
    /// </summary>
    private void ComeToTop()
    {
        (opened_, openFrames_) = (Top, 0);
        // With a tool in hand, the select key acts at the tool's place, so the focus frame is taken away.
        if (Current is { } frame && (frame.First != First || Top is GameForm { IsAsking: true })) Leave();
    }

    public void Restart()
    {
        Leave();
        openFrames_ = 0;
    }

    /// <summary>
    /// True once for each menu, as soon as the menu has registered its buttons. If the player later takes the focus frame away with the mouse, the frame stays
    /// away.
    /// </summary>
    private bool IsJustOpened() => openFrames_ <= OpeningUpdates && ++openFrames_ == OpeningUpdates;

    /// <summary>
    /// Puts the focus frame on a button of a menu that was opened with keys, so that the player sees at once what the select key would press. Lists and
    /// questions mark their own choice instead.
    /// </summary>
    private void Begin()
    {
        // If up and down move a choice of the menu's own, there's no focus frame.
        if (!GameView.IsPlayedWithKeys || Top is not SubForm || !LeavesArrowKeys() || canvas_.IsArrowUsed(Canvas.KEY_UP | Canvas.KEY_DOWN)) return;
        var stops = new KeyStops(view);
        if (stops.Count > 0) Go(stops, from: -1, new Move(Order.Begin));
    }

    /// <summary>Puts the focus frame on the first of the buttons that a line of a list has.</summary>
    public void GoIntoLine(long line)
    {
        var stops = new KeyStops(view);
        if (stops.Find(stop => stop.Key == line && stop.Index == 0) is >= 0 and var first) Put(stops[first]);
    }

    /// <summary>
    /// Puts the focus frame on the nearest button below the list. Answers false if there's no such button, or if it was the mouse wheel that pressed the arrow
    /// key.
    /// </summary>
    public bool GoBelowList()
    {
        if (!canvas_.CheckPhysicalKey()) return false;
        var stops = new KeyStops(view);
        int at = stops.Find(stop => stop.IsInList && IsChosen(stop.Key)), next = at < 0 ? -1 : stops.FindNext(at, (0, 1));
        if (next < 0 || stops[next].IsInList) return false;
        view.NoteFrameMoved();
        Put(stops[next]);
        return true;
    }

    // Moving the focus frame

    private void Put(KeyStop stop)
    {
        if (stop.IsSign && Top is GameForm map) LeadOut(map, stop);
        if (Current is { } frame) (frame.Stop, frame.Missing) = (stop, 0);
        else if (Top is { } top)
        {
            frames_.RemoveAll(old => FormManager.GetInstance().GetFormIndex(old.Form) < 0);
            frames_.Add(new Frame(top, stop));
        }
    }

    /// <summary>Moves the map a little in each update until a sign with the focus frame is no longer covered by what lies at the view's edges.</summary>
    private void LeadOut(GameForm map, KeyStop sign)
    {
        int x = sign.X <= 0 ? -MapStepDots : sign.X + sign.W > view.GetGameWidth() - MapButtonDots ? MapStepDots : 0;
        bool isUnderPanel = map.world_.GetSystem<StatusRenderSystem>()?.Covers(sign.X + sign.W, sign.Y) == true;
        int y = isUnderPanel || sign.Y < MapButtonDots && sign.X < 2 * MapButtonDots ? -MapStepDots : 0;
        if ((x, y) != (0, 0)) map.SlideView(x * 100 / map.scale_, y * 100 / map.scale_);
    }

    private void Go(KeyStops stops, int from, Move move)
    {
        view.NoteFrameMoved();
        // If a button has the focus frame only because the button's own key was pressed, the player still looks at the pointer. So the stick leads on from the
        // pointer.
        int at = hasJumped_ && Top is GameForm && move is { Order: Order.Next or Order.Back, X: not 0 } ? FindStop(stops, from: -1, move) : from;
        if (at == from) at = FindStop(stops, from, move);
        hasJumped_ &= Top is not GameForm;
        if (at < 0)
        {
            Leave();
            return;
        }
        // A new focus frame never appears on a line that isn't chosen, as the select key does nothing there. And the select key never moves the frame from one
        // line of a list to another.
        if (move.Order == Order.Begin && (IsOtherLine(stops[at]) || from >= 0 && stops[from].IsInList && stops[at].IsInList)) return;
        if (move.Order == Order.Across && from >= 0 && IsRowsEnd(stops, from, at) && TurnPage(move)) return;
        // When arrow keys lead back into a list, the focus frame disappears: the list itself marks the chosen line.
        if (move.Order == Order.Across && IsChoice(stops[at].Key) && TakesArrowKeys)
        {
            Leave();
            return;
        }
        Put(stops[at]);
        isDone_ &= Top is not GameForm;
        if (move.Order == Order.Begin) GameView.NoteFrameComes();
        int value = (int)stops[at].Key;
        if (stops[at].IsInList) (Top as SubForm)?.GoOnFrom(value);
        // A dialog marks its choice itself, so it must know which button the focus frame is on.
        if (stops[at].Key >> 32 == GameView.ID_DLGCMD && Top is LibraryFormBase dialog) dialog.SetTouchValue(value, (short)value);
    }

    private int FindStop(KeyStops stops, int from, Move move)
    {
        // While the map moves to another town, only two kinds of buttons are left: those beside glints and pep, and those that take the view to a town, an
        // outing or a cave. The focus frame goes to none of these.
        if (stops.Count == 0 || Top is GameForm && stops.AreAll(stop => stop.Rank == KeyStops.Purse || ShortcutSystem.IsTouch(stop.Key))) return -1;
        int at = from >= 0 ? from : stops.Find(stop => IsChosenAnswer(stop.Key));
        // In a menu that has nothing but buttons to other menus, the focus frame begins at the first button. Elsewhere it begins at the last, such as "OK".
        if (at < 0 && Top is SubForm && stops.AreAll(stop => stop.Key >> 32 == GameView.ID_BUTTON || stop.IsInList && !HasList))
            return Math.Max(stops.Find(stop => stop.Key == First), 0);
        if (move.Order == Order.Begin || move.Order == Order.Across && at < 0 && Top is SubForm) return FindBeginning(stops);
        if (move.Order == Order.Across) return stops.FindNext(at, move.Way);
        if (at < 0 && FindStart(stops, move.X) is >= 0 and var start) return start;
        if (isDone_ && Top is GameForm { world_: var world })
        {
            if (stops.Find(stop => ConquestButtons.IsChoice(stop.Key)) is >= 0 and var choice) return choice;
            TutorialSystem? guide = world.GetSystem<TutorialSystem>();
            int wish = FindWish(stops, guide);
            if (wish < 0) wish = FindPointedMenu(stops, guide);
            if (wish >= 0 && wish != at) return wish;
        }
        bool isBack = move.Order == Order.Back;
        int step = isBack ? stops.Count - 1 : 1, next = ((isBack ? Math.Max(at, 0) : at) + step) % stops.Count;
        // In a list Tab stops only at the chosen line: a stop at another line would choose that one. If the screen has nothing but the list, Tab goes to the
        // next line.
        for (int i = 0, way = next; i < stops.Count && way != at; i++, way = (way + step) % stops.Count)
            if (!IsOtherLine(stops[way])) return way;
        return next;
    }

    private static bool IsOtherLine(KeyStop stop) => stop.IsInList && !IsChosen(stop.Key) && Top is SubForm menu && menu.HasLine((int)stop.Key);

    /// <summary>Where the focus frame begins: at the button that the menu names, else at its last one, such as "OK".</summary>
    private static int FindBeginning(KeyStops stops)
    {
        long wanted = First;
        return stops.Find(stop => stop.Key == wanted) is >= 0 and var named ? named : stops.Last;
    }

    /// <summary>
    /// Where the focus frame begins after a key has moved the map to another town or outing: at the sign of a new rank, else at the sign nearest to the middle
    /// of the view. Signs of explorers who pass by count only close to the middle.
    /// </summary>
    private int FindSignInMiddle(KeyStops stops) =>
        FindSignInMiddle(stops, HallSignReachDots, sign => IsButton(sign.Key, ButtonIds.RankTownUp << 16)) is >= 0 and var rank ? rank
        : FindSignInMiddle(stops, SignReachDots, _ => true) is >= 0 and var near ? near
        : FindSignInMiddle(stops, HallSignReachDots, sign => !IsButton(sign.Key, GameView.VALUE_RETURN_BUTTON));

    private int FindSignInMiddle(KeyStops stops, int reach, Predicate<KeyStop> counts)
    {
        (int x, int y) = (view.GetGameWidth() / 2, view.GetGameHeight() / 2);
        int nearest = -1, least = reach;
        for (int i = 0; i < stops.Count; i++)
            if (stops[i].IsSign && counts(stops[i]) && Math.Max(Math.Abs(stops[i].TapX - x), Math.Abs(stops[i].TapY - y)) is var distance && distance < least)
                (nearest, least) = (i, distance);
        return nearest;
    }

    /// <summary>
    /// Where Tab or the stick puts the focus frame first. On the map that's usually what the guide speaks of, or the button that was pressed last. In a menu
    /// with a list it's a button outside the list, as arrow keys choose the line. If the chosen line has several buttons, the frame goes to that line instead.
    /// </summary>
    private int FindStart(KeyStops stops, int way)
    {
        if (HasList)
        {
            int chosen = stops.Find(stop => stop.IsInList && IsChosen(stop.Key));
            if (chosen >= 0 && stops.HasSeveral(stops[chosen])) return chosen;
            return stops.Find(stop => !stop.IsInList) is >= 0 and var beside ? beside : chosen < 0 ? -1 : (chosen + 1) % stops.Count;
        }
        if (Top is not GameForm map) return Top is SubForm ? -1 : stops.Find(stop => stop.Key == First);
        // If the player has touched a party that gathers for a fight, its choices come first.
        if (stops.Find(stop => ConquestButtons.IsChoice(stop.Key)) is >= 0 and var choice) return choice;
        if (hasTravelled_ && FindSignInMiddle(stops) is >= 0 and var near) return near;
        TutorialSystem? guide = map.world_.GetSystem<TutorialSystem>();
        int wish = FindWish(stops, guide);
        if (wish >= 0 && !IsWords(stops[wish])) return wish;
        // Who has touched a building wants to know more about it: the focus frame goes to the info button.
        if (IsTouchedByKey && stops.Find(stop => EntityBar.IsInfoButton(stop.Key)) is >= 0 and var info) return info;
        if (FindPointedMenu(stops, guide) is >= 0 and var pointed) return pointed;
        if (FindCaughtPlot(stops, map) is >= 0 and var plot) return plot;
        if (wish >= 0) return wish;
        int pressed = stops.Find(stop => (stop.Key, stop.Index) == pressedOnMap_);
        if (pressed < 0 && lostOnMap_ is var (x, y))
        {
            lostOnMap_ = null;
            return stops.FindNearest(x, y);
        }
        // The focus frame goes to the guide's words rather than to a round button that was pressed last: round buttons have keys of their own.
        if ((pressed < 0 || IsButton(stops[pressed].Key, GameView.VALUE_MENU_BUTTON)) && guide?.WantedSign != null
            && stops.Find(IsWords) is >= 0 and var words) return words;
        // The stick leads from the pointer, in the middle of the map, to the nearest sign on the side to which the stick is tilted.
        if (way != 0 && map.PointedPlace is { } place && stops.FindSign(place, way, IsOffered) is >= 0 and var sign) return sign;
        if (pressed >= 0 || guide?.WantedMenu is not { } menu) return pressed;
        return FindMenu(stops, menu);
    }

    private static int FindMenu(KeyStops stops, int menu) =>
        stops.Find(stop => stop.Key == TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | menu));

    private static int FindPointedMenu(KeyStops stops, TutorialSystem? guide) => guide?.PointedMenu is { } menu ? FindMenu(stops, menu) : -1;

    /// <summary>The sign under the map's pointer, if it asks for the owner or the door of a plot that the player has just staked out; −1 for none.</summary>
    private static int FindCaughtPlot(KeyStops stops, GameForm map) => map.PointedPlace is var (x, y)
        ? stops.Find(stop => (IsButton(stop.Key, GameView.VALUE_LAND_GIVE) || IsButton(stop.Key, GameView.VALUE_LAND_PLACE_ENTRANCE))
            && LumetMath.CheckHitPointRect(x, y, stop.X, stop.Y, stop.W, stop.H)) : -1;

    /// <summary>The button or sign that the guide speaks of. If it's out of sight, her own words, as a touch on them leads there. −1 for none.</summary>
    private static int FindWish(KeyStops stops, TutorialSystem? guide)
    {
        if (guide == null) return -1;
        if (stops.Find(stop => guide.HasToldWayTo(stop.Key)) is >= 0 and var told) return told;
        bool isAway = guide.IsPlaceAway(touchable: false);
        if (!isAway && guide.WantedSign is { } sign && stops.Find(stop => IsButton(stop.Key, sign)) is >= 0 and var wanted) return wanted;
        return isAway || guide.IsPlaceAway(touchable: true) ? stops.Find(IsWords) : -1;
    }

    /// <summary>
    /// Whether the stick may lead to a sign of the map. It passes over those that only send something or somebody away, and over the guide's words.
    /// </summary>
    private static bool IsOffered(KeyStop sign) => !IsWords(sign) && !IsButton(sign.Key, GameView.VALUE_TUTORIAL_COMPLETE_BUTTON)
        && !IsButton(sign.Key, GameView.VALUE_UNASSIGNED_LAND_DESTRUCT) && !IsButton(sign.Key, GameView.VALUE_RETURN_BUTTON);

    private static bool IsWords(KeyStop stop) => IsButton(stop.Key, GameView.VALUE_TUTORIAL_EXECUTE_BUTTON);

    /// <param name="kind">The upper half of the button's touch value, or the whole value if that has only a lower half.</param>
    private static bool IsButton(long key, int kind) => key >> 32 == GameView.ID_BUTTON && (kind > 0xFFFF ? (int)key & ~0xFFFF : (int)key) == kind;

    private static bool IsChosen(long key) => GameView.Get((int)key) == ((int)key & 0xFFFF);

    /// <summary>Whether an area is the chosen answer of a question. One is chosen from the start, and keys lead from there to the others.</summary>
    private static bool IsChosenAnswer(long key) => Top is LibraryFormBase or SubForm { type_: SubForm.TYPE_DIALOG }
        && key >> 32 is GameView.ID_DLGCMD or GameView.ID_DLGSEL && IsChosen(key);

    /// <summary>Whether the focus frame would leave a row of areas that share one key.</summary>
    private static bool IsRowsEnd(KeyStops stops, int from, int at) => stops.HasSeveral(stops[from]) && (at == from || stops[at].Key != stops[from].Key);

    /// <summary>Turns the page at the end of a row, if the menu has an arrow there. The focus frame stays where it is.</summary>
    private bool TurnPage(Move move)
    {
        if (move.X == 0) return false;
        int arrow = move.X < 0 ? GameView.KEYID_LEFT : GameView.KEYID_RIGHT;
        if (view.GetComponent(GameView.ID_KEYPRESS, arrow) == null) return false;
        menusTurn_ = 1;
        // The key that led here is still held, and mustn't count as another press.
        canvas_.ClearKeyBuffer();
        canvas_.KeyClick(1 << arrow);
        return true;
    }

    // Pressing

    /// <summary>Puts the focus frame on a touch area. False when it can't be reached now.</summary>
    public bool LeadTo(long key)
    {
        var stops = new KeyStops(view);
        if (isPressing_ || stops.Find(stop => stop.Key == key) is not (>= 0 and var at)) return false;
        view.NoteFrameMoved();
        Put(stops[at]);
        (isDone_, hasJumped_) = (true, false);
        return true;
    }

    /// <summary>Presses a touch area, wherever the focus frame was before. False when it can't be reached now.</summary>
    public bool PressAt(long key)
    {
        if (!LeadTo(key)) return false;
        hasJumped_ = true;
        Press(Current!.Stop);
        return true;
    }

    /// <summary>
    /// Presses a button that moves the map to another town, outing or fight. The focus frame disappears, and the next Tab begins at the signs of the new place.
    /// </summary>
    public void TravelBy(long key)
    {
        (long, int) pressed = pressedOnMap_;
        if (!LeadTo(key)) return;
        Press(Current!.Stop);
        // Tab still leads back to the button that was pressed before: this button has a key of its own.
        pressedOnMap_ = pressed;
        isTravelling_ = isPressing_;
    }

    /// <summary>
    /// Presses a touch area for as long as <paramref name="isHeld"/> answers true. The focus frame stays where it is. False when the area isn't there.
    /// </summary>
    public bool HoldAt(long key, Func<bool> isHeld)
    {
        var stops = new KeyStops(view);
        if (isPressing_ || stops.Find(stop => stop.Key == key) is not (>= 0 and var at)) return false;
        holds_ = isHeld;
        Press(stops[at].TapX, stops[at].TapY);
        return true;
    }

    private void Press(KeyStop stop)
    {
        if (Top is GameForm) (pressedOnMap_, isDone_) = ((stop.Key, stop.Index), true);
        Press(stop.TapX, stop.TapY);
    }

    /// <summary>On the map the select key touches what the pointer has caught.</summary>
    private void PressOnMap()
    {
        if (IApplication.GetCurrentApp() is { IsGuiOpen: false } && Top is GameForm { PointedPlace: { } place }) Press(place.X, place.Y);
    }

    private void Press(int x, int y)
    {
        isPressing_ = IsTouchedByKey = true;
        (pressX_, pressY_) = (view.GetX() + (x + 0.5f) * view.GetScaleRatio() / 100, view.GetY() + (y + 0.5f) * view.GetScaleRatio() / 100);
        Touch(MotionEvent.ACTION_DOWN);
    }

    private void LetGo()
    {
        isPressing_ = false;
        holds_ = null;
        menusTurn_ = TouchUpdates;
        Touch(MotionEvent.ACTION_UP);
        if (isTravelling_) Leave();
        hasTravelled_ |= isTravelling_;
        isTravelling_ = false;
    }

    private void Touch(int action) => view.OnReceiveTouchEvent(new MotionEvent(action, [0], [pressX_, pressY_], null, isMousePointer: true));
}
