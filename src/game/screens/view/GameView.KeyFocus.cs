using lumet.host;

namespace surface;

// Whatever can be touched can be reached by keys: Tab goes from button to button, select touches the one with the frame. On a gamepad
// the right stick goes on. Pressed in, it touches, too. Arrow keys that the screen itself has no use for go to the next button in their direction;
// in a menu with a list, those that have the frame on a button beside it lead on from there, and back into the list.
public sealed partial class GameView
{
    private const int Row = 12, Samples = 5, Slant = 4;
    private const float Tilted = 0.5f;

    private static readonly KeyCode[] selectKeys_ = [KeyCode.Return, KeyCode.KeypadEnter, KeyCode.Space];
    private static readonly KeyCode[] arrowKeys_ = [KeyCode.UpArrow, KeyCode.DownArrow, KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D];

    private static readonly (int Key, int X, int Y)[] arrows_ = [(Canvas.KEY_UP, 0, -1), (Canvas.KEY_DOWN, 0, 1), (Canvas.KEY_LEFT, -1, 0), (Canvas.KEY_RIGHT, 1, 0)];

    private long keptFocus_ = NONE;
    private lumet.tarn.form.FormBase? focusForm_;

    /// <summary>Each screen has a frame of its own; it's there again when those above it have gone.</summary>
    private long focusKey_
    {
        get => focusForm_ == formMan_.GetTopForm() ? keptFocus_ : NONE;
        set
        {
            if (value != NONE || focusForm_ == formMan_.GetTopForm()) (keptFocus_, focusForm_) = (value, value == NONE ? null : formMan_.GetTopForm());
        }
    }

    /// <summary>Things in a row may have one number: which of them it is.</summary>
    private int focusIndex_;
    private bool isFocusPressed_, isStickTilted_, wasPadPressed_;
    private float focusX_, focusY_;

    /// <summary>The button of the map that was pressed last: who builds a lot needn't look for the hammer each time.</summary>
    private (long Key, int Index) pressedOnMap_ = (NONE, 0);

    /// <summary>The area with the frame; −1 for none.</summary>
    internal long FocusKey => focusKey_;

    public bool HasFocus => focusKey_ != NONE;

    /// <summary>The last touch came from a key. Keys can't drag: where a finger would throw what it holds, letting go is enough.</summary>
    public bool IsTouchedByKey { get; private set; }

    private readonly record struct Stop(long Key, int Index, int X, int Y, int W, int H, int TapX, int TapY)
    {
        public int Row { get; init; }

        public int MiddleY => Y + H / 2;

        public int Rank { get; init; }

        public bool IsInList => Key >> 32 is ID_LIST or ID_LIST_REPEAT;
    }

    private bool HasList => formMan_.GetTopForm() is SubForm menu && menu.ShowsChoice(ID_LIST);

    /// <summary>A button beside a list has the frame: the list keeps its choice while arrow keys lead away from there.</summary>
    public override bool TakesArrowKeys => focusKey_ != NONE && focusKey_ >> 32 is not (ID_LIST or ID_LIST_REPEAT) && HasList && !Keypad.InvalidKeyRepeat;

    public override bool TakesSelectKey => focusKey_ != NONE || isFocusPressed_ || formMan_.GetTopForm() is GameForm { PointedPlace: not null };

    public override void DoBegin()
    {
        UpdateKeyFocus();
        base.DoBegin();
    }

    private void UpdateKeyFocus()
    {
        // A screen that is still being made, or already goes, can't be asked what there is.
        if (!IsTopAlive) return;
        if (KInput.GetMouseButton(0) || KInput.Touches.Count > 0) IsTouchedByKey = false;
        (int X, int Y) tilt = GetStickStep();
        bool isPadPressed = canvas_.GetJoystickPress(Canvas.JOYSTICK_INDEX_StickR) || canvas_.IsSelectButtonHeld(), held = isPadPressed || Array.Exists(selectKeys_, KInput.GetKey);
        bool isPressed = isPadPressed && !wasPadPressed_ || Array.Exists(selectKeys_, KInput.GetKeyDown);
        wasPadPressed_ = isPadPressed;
        if (isFocusPressed_)
        {
            if (held) return;
            isFocusPressed_ = false;
            Touch(MotionEvent.ACTION_UP);
            return;
        }
        if (IApplication.GetCurrentApp() is { IsGuiOpen: true } || IsTouch() || KInput.GetMouseButton(0) || IsArrowTaken()) focusKey_ = NONE;
        (int X, int Y) way = GetFreeArrow() is { } arrow ? arrow : (0, tilt.Y);
        // Nobody has taken the select key: the menu has no choice of its own. Its last button, mostly the one that goes on, gets the frame.
        bool isUnused = focusKey_ == NONE && formMan_.GetTopForm() is SubForm && canvas_.CheckPhysicalKey() && canvas_.GetKeyPulse(Canvas.KEY_SELECT);
        bool moves = isUnused || tilt != default || way != default || KInput.GetKeyDown(KeyCode.Tab) && !KInput.GetKey(KeyCode.LeftAlt);
        if (!moves && focusKey_ == NONE)
        {
            // On the map the select key touches what the pointer has caught.
            if (isPressed && IApplication.GetCurrentApp() is { IsGuiOpen: false } && formMan_.GetTopForm() is GameForm { PointedPlace: { } place }) Press(place.X, place.Y);
            return;
        }
        List<Stop> stops = GetStops();
        int at = stops.FindIndex(stop => stop.Key == focusKey_ && stop.Index == focusIndex_);
        if (at < 0 && moves) at = stops.FindIndex(stop => IsChosenAnswer(stop.Key));
        // A menu that only lists where to go is read from the top.
        if (at < 0 && moves && stops.Count > 0 && formMan_.GetTopForm() is SubForm && stops.TrueForAll(stop => stop.Key >> 32 == ID_BUTTON)) at = 0;
        else if (way != default) at = FindNext(stops, at, way);
        else if (isUnused) at = stops.FindLastIndex(stop => stop.Rank == 0) is >= 0 and var last ? last : stops.Count - 1;
        else if (moves && at < 0 && FindStart(stops) is >= 0 and var start) at = start;
        else if (moves && stops.Count > 0)
        {
            bool back = tilt.X < 0 || KInput.GetKey(KeyCode.LeftShift) || KInput.GetKey(KeyCode.RightShift);
            at = back ? (Math.Max(at, 0) + stops.Count - 1) % stops.Count : (at + 1) % stops.Count;
        }
        if (moves) markComponentFrame_ = 0;
        if (moves && at >= 0 && stops[at].IsInList && formMan_.GetTopForm() is SubForm list)
        {
            // Arrow keys find the list as they left it.
            if (way != default && TakesArrowKeys) at = -1;
            else
            {
                Set((int)stops[at].Key, null);
                list.GoOnFrom((int)stops[at].Key & 0xFFFF);
            }
        }
        (focusKey_, focusIndex_) = at < 0 ? (NONE, 0) : (stops[at].Key, stops[at].Index);
        // A dialog marks its choice itself.
        if (moves && at >= 0 && focusKey_ >> 32 == ID_DLGCMD && formMan_.GetTopForm() is lumet.tarn.form.DialogForm dialog) dialog.SetTouchValue((int)focusKey_, (short)focusKey_);
        if (at < 0 || !isPressed) return;
        if (formMan_.GetTopForm() is GameForm) pressedOnMap_ = (focusKey_, focusIndex_);
        Press(stops[at].TapX, stops[at].TapY);
    }

    /// <summary>
    /// On the map one begins where one was, the first time at the button that the guide talks about. From a list one goes to the buttons
    /// of the chosen line, or to those beside the list, as arrow keys are enough for the rest.
    /// </summary>
    private int FindStart(List<Stop> stops)
    {
        if (HasList)
        {
            int chosen = stops.FindIndex(stop => stop.IsInList && Get((int)stop.Key) == ((int)stop.Key & 0xFFFF));
            if (chosen >= 0 && stops.FindLastIndex(stop => stop.Key == stops[chosen].Key) > chosen) return chosen;
            return stops.FindIndex(stop => !stop.IsInList) is >= 0 and var beside ? beside : chosen < 0 ? -1 : (chosen + 1) % stops.Count;
        }
        if (formMan_.GetTopForm() is not GameForm map) return -1;
        int pressed = stops.FindIndex(stop => (stop.Key, stop.Index) == pressedOnMap_);
        return pressed >= 0 || map.world_.GetSystem<TutorialSystem>()?.WantedMenu is not { } menu ? pressed
            : stops.FindIndex(stop => stop.Key == TouchComponent.GetKey(ID_BUTTON, VALUE_MENU_BUTTON | menu));
    }

    /// <summary>In a question one answer is chosen from the start: the way to the others begins there.</summary>
    private bool IsChosenAnswer(long key) => formMan_.GetTopForm() is lumet.tarn.form.DialogForm or SubForm { type_: SubForm.TYPE_DIALOG }
        && key >> 32 is ID_DLGCMD or ID_DLGSEL && Get((int)key) == ((int)key & 0xFFFF);

    /// <summary>A touch anywhere goes on, as in a message.</summary>
    public bool GoesOnByTouch()
    {
        for (int i = 0; i < GetComponentLength(); i++)
            if (GetComponent(i) is { id: ID_DLGCMD or ID_KEYCLICK or ID_KEYPRESS or ID_KEYDOWN or ID_DLGSEL } area && area.width >= GetGameWidth() && area.height >= GetGameHeight()) return true;
        return false;
    }

    private void Press(int x, int y)
    {
        isFocusPressed_ = IsTouchedByKey = true;
        (focusX_, focusY_) = (GetX() + (x + 0.5f) * GetScaleRatio() / 100, GetY() + (y + 0.5f) * GetScaleRatio() / 100);
        Touch(MotionEvent.ACTION_DOWN);
    }

    /// <summary>Where the right stick was just tilted to, right and down positive. Where up and down zoom, they do only that.</summary>
    private (int X, int Y) GetStickStep()
    {
        float x = canvas_.GetJoystickAxis(Canvas.JOYSTICK_INDEX_StickRLeft), y = canvas_.GetJoystickAxis(Canvas.JOYSTICK_INDEX_StickRUp);
        bool isAcross = Math.Abs(x) > Math.Abs(y), was = isStickTilted_;
        float tilt = isAcross ? x : canvas_.GetMouseWheelMode() == Canvas.WHEEL_ZOOMS ? 0 : y;
        isStickTilted_ = Math.Abs(tilt) > Tilted;
        if (!isStickTilted_ || was) return default;
        return isAcross ? (Math.Sign(tilt), 0) : (0, Math.Sign(tilt));
    }

    /// <summary>An arrow key has moved the menu's own choice, or the map.</summary>
    private bool IsArrowTaken() => !TakesArrowKeys && (formMan_.GetTopForm() is MyFormBase and not GameForm
        ? Array.Exists(arrows_, arrow => canvas_.CurrentKeypad.GetKeyPulse(arrow.Key) && canvas_.IsArrowUsed(arrow.Key))
        : Array.Exists(arrowKeys_, KInput.GetKeyDown) || canvas_.IsJoystickSteering());

    /// <summary>The direction of an arrow key that the screen has no use for.</summary>
    private (int X, int Y)? GetFreeArrow()
    {
        bool takes = TakesArrowKeys;
        if (!takes && (formMan_.GetTopForm() is not MyFormBase top || top is GameForm || top.ShowsChoice(ID_LIST) || top.ShowsChoice(ID_DLGSEL) || GoesOnByTouch())) return null;
        if (!canvas_.CheckPhysicalKey()) return null;
        // The wheel presses arrow keys, too.
        if (Keypad.InvalidKeyRepeat) return null;
        foreach ((int key, int x, int y) in arrows_)
            if (canvas_.CurrentKeypad.GetKeyPulse(key) && (takes || !canvas_.IsArrowUsed(key))) return (x, y);
        return null;
    }

    /// <summary>The nearest stop in a direction, before all what lies straight ahead; from nowhere the one in the middle of the screen.</summary>
    private int FindNext(List<Stop> stops, int at, (int X, int Y) way)
    {
        Stop from = at < 0 ? new Stop(NONE, 0, GetGameWidth() / 2, GetGameHeight() / 2, 0, 0, GetGameWidth() / 2, GetGameHeight() / 2) : stops[at];
        (int next, int best) = (at, int.MaxValue);
        for (int i = 0; i < stops.Count; i++)
        {
            Stop stop = stops[i];
            int dx = stop.TapX - from.TapX, dy = stop.TapY - from.TapY, ahead = dx * way.X + dy * way.Y, aside = Math.Abs(dx * way.Y) + Math.Abs(dy * way.X);
            if (at >= 0 && ahead < Row / 2) continue;
            bool isStraight = way.X == 0 ? LiesIn(stop.TapX, from.X, from.W) || LiesIn(from.TapX, stop.X, stop.W) : LiesIn(stop.TapY, from.Y, from.H) || LiesIn(from.TapY, stop.Y, stop.H);
            if (Math.Abs(ahead) + (isStraight ? aside / Slant : 2 * aside) is var distance && distance < best) (next, best) = (i, distance);
        }
        return next;

        static bool LiesIn(int place, int start, int size) => place >= start && place < start + size;
    }

    private void Touch(int action) => OnReceiveTouchEvent(new MotionEvent(action, [0], [focusX_, focusY_], null, true));

    /// <summary>The areas that a finger could reach, in the order of reading. What covers the screen needs no frame.</summary>
    private List<Stop> GetStops()
    {
        var stops = new List<Stop>();
        int width = GetGameWidth(), height = GetGameHeight();
        for (int i = 0; i < GetComponentLength(); i++)
        {
            TouchComponent area = GetComponent(i);
            if (area.id is ID_CAMERA or ID_VSCROLLBAR or ID_VSCROLLBAR2 or ID_VSCROLLBAR3 or ID_VSCROLLBAR4 or ID_SCROLL_TOP or ID_SCROLL_BOTTOM
                || area.id == ID_BUTTON && MenuSystem.IsLocked(area.value) || area.width * area.height * 3 > width * height || FindFreePoint(i, area, width, height) is not { } point) continue;
            stops.Add(new Stop(area.GetKey(), CountAlike(area.GetKey(), i), area.x, area.y, area.width, area.height, point.X, point.Y) { Rank = GetRank(area, point) });
        }
        stops.Sort((a, b) => a.MiddleY - b.MiddleY);
        for (int i = 0, row = 0, top = 0; i < stops.Count; i++)
        {
            if (stops[i].MiddleY - top >= Row) (row, top) = (row + 1, stops[i].MiddleY);
            stops[i] = stops[i] with { Row = row };
        }
        stops.Sort((a, b) => a.Rank != b.Rank ? a.Rank - b.Rank : a.Row != b.Row ? a.Row - b.Row : a.X - b.X);
        return stops;
    }

    /// <summary>First the buttons that have their place; then what comes and goes on the map, or lies half below something else; the purse last.</summary>
    private int GetRank(TouchComponent area, (int X, int Y) point) => IsPurse(area.id, area.value) ? 2
        : point != (area.x + area.width / 2, area.y + area.height / 2) || addedTouches_.Exists(touch => touch.Id == area.id && touch.Value == area.value) ? 1 : 0;

    /// <summary>The buttons beside the player's glints and pep. Above a menu they are only seen.</summary>
    private static bool IsPurse(int id, int value) => id == ID_BUTTON && value is StatusRenderSystem.CoinButton or resource.ButtonIds.RecoverStamina << 16;

    private int CountAlike(long key, int end)
    {
        int count = 0;
        for (int i = 0; i < end; i++)
            if (GetComponent(i).GetKey() == key) count++;
        return count;
    }

    /// <summary>From the middle outwards, where nothing else lies over the area.</summary>
    private (int X, int Y)? FindFreePoint(int index, TouchComponent area, int width, int height)
    {
        for (int i = 0; i < Samples * Samples; i++)
        {
            int x = area.x + area.width * GetSample(i % Samples) / (Samples + 1), y = area.y + area.height * GetSample(i / Samples) / (Samples + 1);
            if (x >= 0 && y >= 0 && x < width && y < height && area.Contains(x, y) && !IsCovered(index, area, x, y)) return (x, y);
        }
        return null;

        static int GetSample(int i) => Samples / 2 + 1 + (i % 2 == 0 ? i / 2 : -(i + 1) / 2);
    }

    private bool IsCovered(int index, TouchComponent area, int x, int y)
    {
        int priority = area.GetPriority();
        for (int i = 0; i < GetComponentLength(); i++)
        {
            TouchComponent other = GetComponent(i);
            if (i != index && !other.Check(TouchOption.FLAG_THROUGH) && other.Contains(x, y) && (other.GetPriority() > priority || other.GetPriority() == priority && i > index)) return true;
        }
        return false;
    }

    /// <summary>Without a frame of its own, what the arrow keys have chosen in a list or dialog has one, for players who use keys.</summary>
    private bool HasKeyFocus(int id, int value)
    {
        if (focusKey_ != NONE) return focusKey_ == TouchComponent.GetKey(id, value) && CountAlike(focusKey_, GetComponentLength()) == focusIndex_;
        if (canvas_.GetCurrentInputDevice() is not (Canvas.InputDevices.Keyboard or Canvas.InputDevices.Joystick) || formMan_.GetTopForm() is not MyFormBase top) return false;
        return top.ShowsChoice(id) && Get(value) == (value & 0xFFFF);
    }
}
