using lumet.host;
using lumet.tarn.form;

namespace surface;

/// <summary>
/// The keys 1 to 7 press the round buttons of the map, and in a menu they open its tabs. On a gamepad the triggers lead from button to button, always
/// beginning at the same one, and from tab to tab. 8, or the left button of a gamepad, lets time run while it's held. F12 takes a picture of the town.
/// </summary>
internal sealed class ButtonKeys(KeyFocus focus)
{
    /// <summary>In updates: who waits longer begins anew.</summary>
    private const int Series = 60;
    private const int KeyRoom = 11;
    private const KeyCode HasteKey = KeyCode.Alpha8;

    /// <summary>The round buttons as the right trigger leads to them. The left one begins at the other end.</summary>
    private static readonly int[] ring_ = [5, 4, 3, 2, 1, 7];

    private readonly Canvas canvas_ = Canvas.GetInstance();
    private int now_, last_ = -Series, at_;

    private static FormBase? Top => FormManager.GetInstance().GetTopForm();

    public void Update()
    {
        now_++;
        if (!GameView.IsTopAlive || IApplication.GetCurrentApp() is { IsGuiOpen: true }) return;
        int number = FindNumber();
        int step = canvas_.GetJoystickDown(Canvas.JOYSTICK_INDEX_ZR) ? 1 : canvas_.GetJoystickDown(Canvas.JOYSTICK_INDEX_ZL) ? -1 : 0;
        if (Top is TabMenu menu)
        {
            if (number > 0) menu.OpenTab(number - 1);
            else if (step != 0) menu.TurnTab(step);
        }
        else if (Top is GameForm { state_: GameForm.STATE_MAIN } map and not AirshipForm)
        {
            if (KInput.GetKeyDown(KeyCode.F12)) map.CaptureMode(captureDirectly: false, sharing: false, shopItemId: -1, GameForm.CAPTURE_MODE_NORMAL);
            else if (number > 0) focus.PressAt(GetButton(number));
            else if (step != 0) Lead(step);
            else if (KInput.GetKeyDown(HasteKey) || canvas_.GetJoystickDown(Canvas.JOYSTICK_INDEX_Y))
                focus.HoldAt(TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_HIGH_SPEED_MODE_BUTTON), IsHasteHeld);
        }
    }

    private bool IsHasteHeld() => KInput.GetKey(HasteKey) || canvas_.GetJoystickPress(Canvas.JOYSTICK_INDEX_Y);

    private static int FindNumber()
    {
        for (int i = 1; i <= MenuSystem.MENUS.Length; i++)
            if (KInput.GetKeyDown(KeyCode.Alpha0 + i)) return i;
        return 0;
    }

    private static long GetButton(int menu) => TouchComponent.GetKey(GameView.ID_BUTTON, GameView.VALUE_MENU_BUTTON | menu);

    /// <summary>Buttons that aren't there yet are passed over.</summary>
    private void Lead(int step)
    {
        if (now_ - last_ > Series) at_ = step > 0 ? -1 : ring_.Length;
        last_ = now_;
        for (int i = 0; i < ring_.Length; i++)
        {
            at_ = (at_ + step + ring_.Length) % ring_.Length;
            if (focus.LeadTo(GetButton(ring_[at_]))) return;
        }
    }

    /// <summary>What lets time run.</summary>
    public static void DrawHasteKey(Graphics g, int x, int y)
    {
        if (Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Keyboard) KeyConfig.DrawKey(g, HasteKey, x, y);
        else Joystick.ShowButton(g, Joystick.Buttons.Y, x, y);
    }

    /// <summary>What leads to a round button, beside it and whole.</summary>
    public static void DrawKey(Graphics g, int menu, int x, int y)
    {
        x = Math.Max(x, KeyRoom);
        if (Canvas.GetInstance().GetCurrentInputDevice() == Canvas.InputDevices.Keyboard) KeyConfig.DrawKey(g, KeyCode.Alpha0 + menu, x, y);
        else if (menu == ring_[0]) Joystick.ShowButton(g, Joystick.Buttons.ZR, x, y);
        else if (menu == ring_[^1]) Joystick.ShowButton(g, Joystick.Buttons.ZL, x, y);
    }
}
