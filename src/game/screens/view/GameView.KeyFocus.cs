using lumet.tarn.form;

namespace surface;

// Whatever can be touched can be reached without a mouse.
public sealed partial class GameView
{
    private readonly KeyFocus focus_;
    private readonly ButtonKeys buttonKeys_;

    /// <summary>The touch area with the focus frame; −1 for none.</summary>
    internal long FocusKey => focus_.Key;

    /// <summary>Whether the last device that was used is a keyboard or gamepad: the player then needs a focus frame.</summary>
    public static bool IsPlayedWithKeys => Canvas.GetInstance().GetCurrentInputDevice() is Canvas.InputDevices.Keyboard or Canvas.InputDevices.Joystick;

    public bool HasFocus => focus_.Key != NONE;

    /// <summary>
    /// Whether the last touch came from a key. Keys can't drag: where a finger must drag something to its goal, it's enough to let go of the key.
    /// </summary>
    public override bool IsTouchedByKey => focus_.IsTouchedByKey;

    public override bool TakesArrowKeys => focus_.TakesArrowKeys;

    public override bool TakesSelectKey => focus_.TakesSelectKey;

    public bool HoldsArrowKeys => focus_.HoldsArrowKeys;

    /// <inheritdoc cref="KeyFocus.GoIntoLine"/>
    public void GoIntoLine(int line) => focus_.GoIntoLine(TouchComponent.GetKey(ID_LIST, line));

    /// <inheritdoc cref="KeyFocus.GoBelowList"/>
    public bool GoBelowList() => focus_.GoBelowList();

    public bool GoBackToMap() => focus_.GoBackToMap();

    /// <inheritdoc cref="KeyFocus.Leave"/>
    public void LeaveFocus(FormBase? form = null) => focus_.Leave(form);

    /// <summary>Called when the menu on top shows something else: its focus frame begins anew.</summary>
    public void RestartFocus() => focus_.Restart();

    public override void DoBegin()
    {
        focus_.Update();
        buttonKeys_.Update();
        base.DoBegin();
    }

    /// <summary>Whether a touch anywhere on the screen leads on, as in a message.</summary>
    public bool GoesOnByTouch()
    {
        for (int i = 0; i < GetComponentLength(); i++)
            if (GetComponent(i) is { id: ID_DLGCMD or ID_KEYCLICK or ID_KEYPRESS or ID_KEYDOWN or ID_DLGSEL } area
                && area.width >= GetGameWidth() && area.height >= GetGameHeight()) return true;
        return false;
    }

    /// <summary>The buttons beside the player's glints and pep. While a menu is open, they're shown but can't be pressed.</summary>
    internal static bool IsPurse(int id, int value) => id == ID_BUTTON && value is StatusRenderSystem.CoinButton or resource.ButtonIds.RecoverStamina << 16;

    /// <summary>
    /// Whether a control is marked for players who use keys: by the focus frame, or while there's none, as what the arrow keys have chosen in a list or
    /// dialog.
    /// </summary>
    private bool HasKeyFocus(int id, int value)
    {
        if (focus_.Key is not NONE and var key)
            return key == TouchComponent.GetKey(id, value) && KeyStops.CountAlike(this, key, GetComponentLength()) == focus_.Index;
        if (!IsPlayedWithKeys || formMan_.GetTopForm() is not MyFormBase top) return false;
        return top.ShowsChoice(id) && Get(value) == (value & 0xFFFF);
    }
}
