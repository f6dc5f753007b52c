using R.Library;
using lumet.tarn.surface;
using lumet.tarn.ui;

namespace lumet.tarn.form;

// How the pages look.
public partial class ControllerForm
{
    private const int ROW_W = 240, ROW_H = 13, TYPE_W = 100, TYPE_H = 28, SHADE = 128, SWITCH_W = 64, SWITCH_H = 16, ICON_MARGIN = 15;
    private const int CENTER_MIDDLE = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const string NAME_MARK = "LIBKC_";

    private (int X, int Y) Center => (view_?.GetGameWidth() / 2 ?? GetScreenSize().Width / 2, view_?.GetGameHeight() / 2 ?? GetScreenSize().Height / 2);

    private (int X, int Y) GetRowPlace(int command) => (Center.X - ROW_W / 2, Center.Y - 102 + command * ROW_H);

    private (int X, int Y) GetTypePlace(int type) => (Center.X - TYPE_W - 8 + type % 2 * (TYPE_W + 16), Center.Y + 16 + type / 2 * TYPE_H);

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, false);
        DrawShade(g, SHADE);
        switch (state_)
        {
            case STATE_KEY_CONFIG: DrawKeyConfig(g); break;
            case STATE_KEYBOARD_TYPE: DrawKeyboardType(g); break;
            case STATE_CURSOR_EXPLAIN: DrawCursorExplain(g); break;
        }
        g.PopOrigin();
    }

    private void DrawNumberSwitch(Graphics g, int x, int y)
    {
        KeyConfig.DrawKeyboardNumber(g, x, y, mousePos_);
        AddTouch(ID_SWITCH, x - SWITCH_W / 2, y - SWITCH_H / 2, SWITCH_W, SWITCH_H, VALUE_BOOL, null);
    }

    private static string GetCommandName(int command) => LT(KeyConfig.GetCommandKeyName(command)).Replace(NAME_MARK, "");

    private void DrawKeyConfig(Graphics g)
    {
        (int cx, int cy) = Center;
        DrawWindow(g, cx - ROW_W / 2, cy - 123, ROW_W, 246, LT(KEYCONFIG_TITLE));
        DrawNumberSwitch(g, cx + 85, cy - 112);
        for (int i = 0; i < COMMANDS; i++) DrawRow(g, i);
        if (subState_ is PRESS or CONFIRM) DrawQuestion(g, cx - 100, cy - 50);
    }

    private void DrawRow(Graphics g, int command)
    {
        (int x, int y) = GetRowPlace(command);
        bool isChosen = command == select_;
        if (isChosen) g.FillRect(x + 1, y + 1, ROW_W - 2, ROW_H - 2, (int)(Math.Abs(Math.Cos(angle_ * Math.PI / 180)) * 128) << 24 | 0xFFFFFF);
        g.SetColor(COLOR_SLOT_FRAME);
        g.DrawRect(x, y, ROW_W - 1, ROW_H - 1);
        g.DrawString(GetCommandName(command), x + 14, y + 1, Graphics.ANCHOR_LEFT, COLOR_BLACK);
        if (command != KeyConfig.COMMAND_RESET)
        {
            KeyConfig.DrawKey(g, KeyConfig.GetKeySetting(command), x + 142, y + ROW_H / 2, false, 255, true);
            if (KeyConfig.GetCommandKeyCodes(command, KeyConfig.DRAWKEY_LAYER_IMMUTABLE) is { } keys) KeyConfig.DrawKeysLineup(g, keys, x + 186, y + ROW_H / 2, 30);
        }
        if (subState_ != CHOOSE) return;
        AddTouch(ID_DLGCMD, x, y, ROW_W, ROW_H, VALUE_SELECT | command, null);
        if (isChosen) Duzarezu.Review.Draw(g, x - 6 + frame_ / 5 % 2, y, 15);
    }

    /// <summary>Which key the player wants.</summary>
    private void DrawQuestion(Graphics g, int x, int y)
    {
        DrawWindow(g, x, y, 200, 100, GetCommandName(select_));
        KeyConfig.DrawKey(g, keyOld_, x + 50, y + 38, false, 255, true);
        g.DrawString("→", x + 100, y + 38, CENTER_MIDDLE, COLOR_TEXT);
        KeyConfig.DrawKey(g, keyNew_, x + 150, y + 38, false, 255, true);
        TextLayout.Draw(g, LT(subState_ == PRESS ? KEYCONFIG_BUTTON_READY : KEYCONFIG_BUTTON_ONEMORE), x, y + 50, 200, 28, COLOR_TEXT, 2, CENTER_MIDDLE, false);
        if (warningMessage_ != null && frame_ < FRAME_MAX * 3 / 4) g.DrawString(LT(warningMessage_), x + 100, y + 82, Graphics.ANCHOR_CENTER, Graphics.GetColorOfRGB(255, 0, 0));
    }

    private void DrawKeyboardType(Graphics g)
    {
        (int cx, int cy) = Center;
        DrawWindow(g, cx - 120, cy - 80, 240, 160, LT(KEYCONFIG_TITLE));
        KeyConfig.DrawKeyboardType(g, cx, cy, select_);
        DrawNumberSwitch(g, cx + 85, cy - 69);
        for (int i = 0; i < KeyConfig.KEYBOARD_TYPE_END; i++)
        {
            (int x, int y) = GetTypePlace(i);
            // The one in use is larger.
            int grow = i == KeyConfig.GetKeyboardType() ? 4 : 0;
            DrawCommand(g, x - grow, y + 6, TYPE_W + 2 * grow, KeyConfig.GetKeyboardNames(i), i == select_);
            AddTouch(ID_DLGCMD, x, y, TYPE_W, TYPE_H, VALUE_SELECT | i, null);
        }
    }

    private void DrawCursorExplain(Graphics g)
    {
        (int cx, int cy) = Center;
        Duzarezu.ScreenCursor.Draw(g, cx, cy - 70, Duzarezu.SCREEN_CURSOR_WINDOW);
        TextLayout.Draw(g, LT(CURSOR_MODE_EXPLAIN), cx - 131, cy - 40, 263, 80, COLOR_BLACK, 4, CENTER_MIDDLE, false);
        Duzarezu.ScreenCursor.Draw(g, cx - 30 + frame_ * 20 / FRAME_MAX, cy + 50, Duzarezu.SCREEN_CURSOR_FINGER);
        AddTouch(ID_DLGCMD, null);
    }

    /// <summary>The way to the keys, once layouts can be changed.</summary>
    public static void DrawButton(Graphics g, int x, int y, int id, SteamInputManager.AddTouchDelegate addTouch, int joystickID, int commandKey, int dispMode)
    {
        if (!KeyConfig.IsChangeKeyboardType()) return;
        bool isPressed = CheckTouch(id, CONTROLLER_ICON_KEYBOARDCONFIG) || KeyConfig.IsPressKeys(commandKey, KeyConfig.KEY_TRIGGER_PRESS);
        float scale = isPressed ? 0.55f : 0.5f;
        if (isPressed) g.PushBlendMode(1, 255, 255, 255, 128);
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        Duzarezu.ButtonKeyboard.Draw(g, x, y, 0, -1);
        g.PopMatrix();
        if (isPressed) g.PopBlendMode();
        if (KeyConfig.IsPressKeys(commandKey, KeyConfig.KEY_TRIGGER_UP)) OpenKeyboardConfig();
        short[] rect = Duzarezu.ButtonKeyboard.GetBoundingRect(0);
        TouchOption option = TouchOption.Create().Margin(ICON_MARGIN, ICON_MARGIN, ICON_MARGIN, ICON_MARGIN);
        option.onTouchEvent = e =>
        {
            if (e.type == TouchEvent.TYPE_CLICK) OpenKeyboardConfig();
        };
        addTouch(g, id, x + rect[0] / 2, y + rect[1] / 2, rect[2] / 2, rect[3] / 2, CONTROLLER_ICON_KEYBOARDCONFIG, option);
        if (joystickID != -1 && Canvas.GetInstance().lastInputDevice_ == Canvas.InputDevices.Joystick) Duzarezu.DrawButtons(g, x, y, joystickID, 0, true);
        else KeyConfig.DrawCommandKey(g, commandKey, x, y, KeyConfig.DRAWKEY_LAYER_SINGLE, id, dispMode);
    }
}
