using lumet.host;
using lumet.tarn.form;

namespace surface;

/// <summary>
/// Lets keys and gamepads press the buttons of the map and the tabs of menus. The keys are listed below; players can choose others. A gamepad's left face
/// button makes time run fast, or turns the building that a tool holds. Its right trigger opens the build menu, its left trigger the shops. While a trigger is
/// held, the focus frame moves from button to button; letting go presses the button with the frame. In menus the triggers lead from tab to tab or from person
/// to person.
/// </summary>
internal sealed class ButtonKeys(KeyFocus focus)
{
    /// <summary>
    /// While the map moves to a town, the round buttons can't be pressed. A press of such a button's key counts once the button is back, but not later than so
    /// many updates after the movement began.
    /// </summary>
    private const int TripUpdates = 60;
    /// <summary>How many updates the focus frame stays at each button while a trigger is held.</summary>
    private const int StepUpdates = 14;
    /// <summary>The picture of a key is drawn at least so far from the left edge of the view, so that all of it can be seen.</summary>
    private const int KeyDots = 11;
    /// <summary>
    /// For so many updates after a tool has gone, a gamepad's shoulder buttons don't move the map: a press may still be meant to put that tool away.
    /// </summary>
    private const int ToolUpdates = 20;
    /// <summary>How many updates it takes from the press until the map begins to move to a town.</summary>
    private const int DepartureUpdates = 5;

    /// <summary>The key commands of the round buttons, in the order of the buttons' numbers.</summary>
    private static readonly int[] buttons_ =
    [
        Add("育成", KeyCode.Alpha1), Add("お店系", KeyCode.Alpha2), Add("Studies", KeyCode.Alpha3), Add("Outings", KeyCode.Alpha4),
        Add("建築物一覧", KeyCode.Alpha5), Add("メニュー", KeyCode.Alpha6), Add("Lists", KeyCode.Alpha7),
    ];
    private static readonly int haste_ = Add("Let time run", KeyCode.Alpha8);
    private static readonly int draws_ = Add("貿易", KeyCode.T);
    private static readonly int turn_ = Add("Turn a building", KeyCode.R);
    private static readonly (int Command, int PadButton, Joystick.Buttons Picture)[] trips_ =
    [
        (Add("Next town", KeyCode.Alpha9), Canvas.JOYSTICK_INDEX_L, Joystick.Buttons.L), (Add("Next outing", KeyCode.Alpha0), Canvas.JOYSTICK_INDEX_R,
            Joystick.Buttons.R), (Add("Next fight", KeyCode.N), Canvas.JOYSTICK_INDEX_StickL, Joystick.Buttons.StickL),
    ];

    /// <summary>
    /// The buttons in the order in which a held trigger leads to them: from the hammer up the column of round buttons, then to the lists and to the draws. The
    /// left trigger begins at the shops.
    /// </summary>
    private static readonly int[] ring_ = [5, 4, 3, Shops, 1, 7, Draws];
    /// <summary>Numbers of two buttons. The button of the draws isn't a menu button like the others, so its number has no meaning outside this class.</summary>
    private const int Shops = 2, Draws = 8;

    private readonly Canvas canvas_ = Canvas.GetInstance();
    private int now_, at_;
    /// <summary>Whether a held trigger leads the focus frame from button to button, and whether the last step has really put the frame on a button.</summary>
    private bool leads_, isLed_;
    private int ledAt_;
    private bool wasTriggerHeld_;
    /// <summary>
    /// The round button that was pressed too early, and when the map began to move to a town. After a menu that's set back, so that the press soon lapses.
    /// </summary>
    private int next_, left_ = -TripUpdates;
    /// <summary>The key that makes time run fast has been held since the map moved to a town: it counts once the map has arrived.</summary>
    private bool isHasteAwaited_;
    /// <summary>
    /// The last update in which the map's buttons couldn't be reached. A button whose key was pressed too early is pressed a moment later.
    /// </summary>
    private int away_;
    private int hadTool_ = -ToolUpdates;

    private static int Add(string name, KeyCode key) => KeyConfig.AddCommand(name, key, "_keyconfig_key_map" + (int)key);

    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    public void Update()
    {
        now_++;
        if (Top is GameForm { state_: not GameForm.STATE_MAIN }) hadTool_ = now_;
        if (Top is not GameForm { state_: GameForm.STATE_MAIN }) away_ = now_;
        if (!GameView.IsTopAlive || IApplication.GetCurrentApp() is { IsGuiOpen: true }) return;
        int step = canvas_.GetJoystickDown(Canvas.JOYSTICK_INDEX_ZR) ? 1 : canvas_.GetJoystickDown(Canvas.JOYSTICK_INDEX_ZL) ? -1 : 0;
        int number = FindNumber() is > 0 and var pressed ? pressed : LeadByTrigger(step);
        isHasteAwaited_ = IsHasteHeld() && (isHasteAwaited_ || Top is CameraMove);
        // If the player presses a round button's key while the view moves to a town, that press takes effect on arrival.
        if (now_ - left_ <= DepartureUpdates || Top is CameraMove) (next_, number, away_) = (number > 0 ? number : next_, 0, now_);
        else if (number > 0 || Top is not GameForm || now_ - left_ > TripUpdates) next_ = 0;
        if (Top is TabMenu menu)
        {
            if (number > 0) menu.OpenTab(number - 1);
            else if (step != 0) menu.TurnTab(step);
        }
        else if (Top is PersonMenu people)
        {
            if (number is 1 or 2) people.Turn(number == 1 ? -1 : 1);
            else if (step != 0) people.Turn(step);
        }
        else if (Top is Settings && step != 0) canvas_.KeyClick(step > 0 ? Canvas.KEY_USER2 : Canvas.KEY_USER1);
        // The triggers press the arrows to the left and right, if the menu has any, such as those that lead from card to card.
        else if (Top is SubForm && step != 0)
            focus.HoldAt(TouchComponent.GetKey(GameView.ID_KEYPRESS, step > 0 ? GameView.KEYID_RIGHT : GameView.KEYID_LEFT), static () => false);
        // The building that a tool holds turns once for each press: otherwise it would turn on and on while the button is held.
        else if (Top is GameForm { IsAsking: true })
        {
            if ((IsPressed(turn_) || canvas_.GetJoystickUp(Canvas.JOYSTICK_INDEX_Y)) && IsShown(GameView.KEYID_USER1)) canvas_.KeyClick(Canvas.KEY_USER1);
        }
        else if (Top is GameForm { state_: GameForm.STATE_MAIN } map and not AirshipForm)
        {
            if (KInput.GetKeyDown(KeyCode.F12)) map.CaptureMode(captureDirectly: false, sharing: false, shopItemId: -1, GameForm.CAPTURE_MODE_NORMAL);
            else if (number > 0 && now_ - away_ > PressJudge.DecisionUpdates + 1) focus.PressAt(GetButton(number));
            // The buttons have only just come back, so a press doesn't count yet: it takes effect a moment later, or never if that button isn't there yet.
            else if (number > 0) (next_, left_) = (number, now_ - TripUpdates + 2 * PressJudge.DecisionUpdates);
            else if (next_ > 0)
            {
                if (!focus.LeadTo(GetButton(next_))) away_ = now_;
                else if (now_ - away_ > PressJudge.DecisionUpdates + 1 && focus.PressAt(GetButton(next_))) next_ = 0;
            }
            else if (IsPressed(draws_)) focus.PressAt(GetButton(Draws));
            else if (Array.FindIndex(trips_, IsAskedFor) is >= 0 and var trip)
            {
                left_ = now_;
                focus.TravelBy(ShortcutSystem.GetButton(trip));
            }
            else if (isHasteAwaited_ ? now_ - away_ > PressJudge.DecisionUpdates + 1 : IsPressed(haste_) || canvas_.GetJoystickDown(Canvas.JOYSTICK_INDEX_Y))
                isHasteAwaited_ &= !focus.HoldAt(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON), IsHasteHeld);
        }
    }

    private bool IsAskedFor((int Command, int PadButton, Joystick.Buttons Picture) trip) =>
        IsPressed(trip.Command) || now_ - hadTool_ > ToolUpdates && canvas_.GetJoystickDown(trip.PadButton);

    private static bool IsShown(int key) => GameView.GetInstance().GetComponent(GameView.ID_KEYCLICK, GameView.VALUE_KEY + key) != null;

    private bool IsHasteHeld() => KeyConfig.IsPressKeys(haste_, KeyConfig.KEY_TRIGGER_PRESS) || canvas_.GetJoystickPress(Canvas.JOYSTICK_INDEX_Y);

    private static bool IsPressed(int command) => KeyConfig.IsPressKeys(command, KeyConfig.KEY_TRIGGER_DOWN);

    /// <summary>Which of the keys for the round buttons was pressed, from 1; 0 for none.</summary>
    private static int FindNumber() => Array.FindIndex(buttons_, IsPressed) + 1;

    private static long GetButton(int menu) =>
        TouchComponent.GetKey(GameView.ID_BUTTON, menu == Draws ? GachaSystem.ButtonValue : GameView.VALUE_MENU_BUTTON | menu);

    /// <summary>
    /// While a trigger is held, leads the focus frame from one round button to the next. Answers the button with the frame when the trigger is let go, else 0.
    /// </summary>
    private int LeadByTrigger(int step)
    {
        bool wasHeld = wasTriggerHeld_;
        wasTriggerHeld_ = canvas_.GetJoystickPress(Canvas.JOYSTICK_INDEX_ZR) || canvas_.GetJoystickPress(Canvas.JOYSTICK_INDEX_ZL);
        if (Top is not (GameForm { IsAsking: false } or CameraMove))
        {
            leads_ = false;
            return 0;
        }
        if (step != 0 && !wasHeld)
        {
            (leads_, at_) = (true, step > 0 ? -1 : Array.IndexOf(ring_, Shops) - 1);
            Lead();
        }
        // If the player goes back from the buttons to the map while holding the trigger, letting go of the trigger presses no button.
        else if (isLed_ && Top is GameForm && focus.Key == KeyFocus.None) leads_ = false;
        else if (leads_ && wasTriggerHeld_ && now_ - ledAt_ >= StepUpdates && !HasGoneOn) Lead();
        if (!leads_ || wasTriggerHeld_) return 0;
        leads_ = false;
        return HasGoneOn ? Array.Find(ring_, menu => focus.Key == GetButton(menu)) : ring_[at_];
    }

    /// <summary>Whether the player has led the focus frame to another button while holding the trigger. If so, the trigger no longer moves the frame.</summary>
    private bool HasGoneOn => isLed_ && Top is GameForm && focus.Key != GetButton(ring_[at_]);

    /// <summary>Puts the focus frame on the next button. Those that aren't there yet are passed over.</summary>
    private void Lead()
    {
        ledAt_ = now_;
        int next = at_;
        for (int i = 0; i < ring_.Length; i++)
        {
            next = (next + 1) % ring_.Length;
            if (!focus.LeadTo(GetButton(ring_[next]))) continue;
            (at_, isLed_) = (next, true);
            return;
        }
        // While the map moves to a town, the focus frame can't go to any button yet: only the number of the next button is noted.
        (at_, isLed_) = ((at_ + 1) % ring_.Length, false);
    }

    /// <summary>What a button of the map is called; null for those that need no name.</summary>
    internal static string? GetName(int value)
    {
        int command = MenuSystem.GetNumber(value) is > 0 and var menu ? buttons_[menu - 1]
            : value == GameView.VALUE_HIGH_SPEED_MODE_BUTTON ? haste_
            : ShortcutSystem.GetTrip(value) is >= 0 and var trip ? trips_[trip].Command : -1;
        return command != -1 ? KeyConfig.GetCommandKeyName(command) : value == ConstructionSystem.SkipButton ? ConstructionSystem.FindSkipItem()?.name : null;
    }

    private static bool ShowsKeys => Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Keyboard;

    private static void DrawKey(Graphics g, int command, float x, float y) => KeyConfig.DrawKey(g, KeyConfig.GetKeySetting(command), x, y);

    /// <summary>The key that makes time run fast.</summary>
    public static void DrawHasteKey(Graphics g, int x, int y)
    {
        if (ShowsKeys) DrawKey(g, haste_, x, y);
        else Joystick.ShowButton(g, Joystick.Buttons.Y, x, y);
    }

    /// <summary>The key that leads to the draws.</summary>
    public static void DrawDrawsKey(Graphics g, int x, int y)
    {
        if (ShowsKeys) DrawKey(g, draws_, x, y);
        else DrawTrigger(g, Draws, x, y);
    }

    /// <summary>
    /// The key of a button beside the building that a tool holds. Of a keyboard's keys, only the one that turns the building is drawn. A button with the
    /// focus frame gets no key here, as the frame shows it.
    /// </summary>
    public static void DrawToolKey(Graphics g, int key, int x, int y)
    {
        if (GameView.GetInstance().FocusKey == TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY + key)) return;
        if (ShowsKeys)
        {
            if (key == GameView.KEYID_USER1) DrawKey(g, turn_, x, y);
        }
        else if (key != GameView.KEYID_SELECT || !GameView.GetInstance().HasFocus)
            Joystick.ShowButton(g, key switch
            {
                GameView.KEYID_SELECT => Joystick.Buttons.A,
                GameView.KEYID_USER1 => Joystick.Buttons.Y,
                _ => Joystick.Buttons.B,
            }, x, y);
    }

    /// <summary>Draws the key that moves the map to the next town, outing or fight.</summary>
    public static void DrawTripKey(Graphics g, int trip, int x, int y)
    {
        if (ShowsKeys) DrawKey(g, trips_[trip].Command, x, y);
        else Joystick.ShowButton(g, trips_[trip].Picture, x, y);
    }

    /// <summary>The key of a menu's tab.</summary>
    public static void DrawTabKey(Graphics g, int tab, int x, int y)
    {
        if (ShowsKeys) DrawKey(g, buttons_[tab], x, y);
    }

    /// <summary>The trigger that leads to the next tab, or to the one before.</summary>
    public static void DrawTabButton(Graphics g, bool isOn, int x, int y) => Joystick.ShowButton(g, isOn ? Joystick.Buttons.ZR : Joystick.Buttons.ZL, x, y);

    /// <summary>The key that leads to the next person, or to the one before.</summary>
    public static void DrawTurnKey(Graphics g, bool isOn, int x, int y)
    {
        if (ShowsKeys) DrawKey(g, buttons_[isOn ? 1 : 0], x, y);
        else DrawTabButton(g, isOn, x, y);
    }

    /// <summary>How a gamepad presses a round button, for those who haven't found out.</summary>
    internal static string TellTrigger(int menu) => menu == ring_[0] ? "RT opens the build menu." : "Hold RT, go there with the D-pad,<br>and let go.";

    /// <summary>Draws the key that presses a round button. The key is shown at the button, but never cut off by the view's edge.</summary>
    public static void DrawButtonKey(Graphics g, int menu, int x, int y)
    {
        x = Math.Max(x, KeyDots);
        if (ShowsKeys) DrawKey(g, buttons_[menu - 1], x, y);
        else DrawTrigger(g, menu, x, y);
    }

    /// <summary>Draws the trigger that presses a button. For buttons that are only reached while the trigger is held, its picture is smaller.</summary>
    private static void DrawTrigger(Graphics g, int menu, int x, int y)
    {
        int place = Array.IndexOf(ring_, menu), second = Array.IndexOf(ring_, Shops);
        if (place >= 0) Joystick.ShowButton(g, place < second ? Joystick.Buttons.ZR : Joystick.Buttons.ZL, x, y, place == 0 || place == second ? 100 : 70);
    }
}
