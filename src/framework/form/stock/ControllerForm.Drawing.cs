/*
 * Draws the three states of the keyboard settings: the list of commands with their keys, the
 * choice of a keyboard type and the explanation of the cursor. Draw picks one by state_, counts
 * places from the middle of the view and registers touch areas along with what they cover.
 * GetRowPlace and GetTypePlace also serve the mouse test during Update, which keeps pointer and
 * picture in step. DrawButton stands apart: it's static, draws an icon and opens the settings from
 * there.
 */
using lumet.tarn.surface;
using R.Library;

namespace lumet.tarn.form;

// How the pages look.
public partial class ControllerForm
{
    private const int RowW = 240, RowH = 13, TypeW = 100, TypeH = 28, Shade = 128, SwitchW = 64, SwitchH = 16, IconMargin = 15;
    private const int CenterMiddle = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    private const string NameMark = "LIBKC_";

    private (int X, int Y) Center => (view_?.GetGameWidth() / 2 ?? GetScreenSize().Width / 2, view_?.GetGameHeight() / 2 ?? GetScreenSize().Height / 2);

    /// <summary>
    /// The first row lies 21 below the window's top at cy - 129. At 13 a row, 18 rows end at cy +
    /// 126, inside the bottom at cy + 130; a 19th would stick out.
    /// </summary>
    private (int X, int Y) GetRowPlace(int row) => (Center.X - RowW / 2, Center.Y - 108 + row * RowH);

    /// <summary>
    /// Even types stand on the left and odd ones on the right: type 3 is placed at Center.X + 8,
    /// Center.Y + 44.
    /// </summary>
    private (int X, int Y) GetTypePlace(int type) => (Center.X - TypeW - 8 + type % 2 * (TypeW + 16), Center.Y + 16 + type / 2 * TypeH);

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        g.PushOrigin(0, 0, concat: false);
        DrawShade(g, Shade);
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
        AddTouch(ID_SWITCH, x - SwitchW / 2, y - SwitchH / 2, SwitchW, SwitchH, VALUE_BOOL);
    }

    private static string GetCommandName(int command) => LT(KeyConfig.GetCommandKeyName(command)).Replace(NameMark, "");

    private void DrawKeyConfig(Graphics g)
    {
        (int cx, int cy) = Center;
        DrawWindow(g, cx - RowW / 2, cy - 129, RowW, 259, LT(KEYCONFIG_TITLE));
        DrawNumberSwitch(g, cx + 85, cy - 118);
        for (int i = 0; i < Rows; i++) DrawRow(g, i);
        if (subState_ is Press or Confirm) DrawQuestion(g, cx - 100, cy - 50);
    }

    private void DrawRow(Graphics g, int row)
    {
        (int x, int y) = GetRowPlace(row);
        int command = GetCommand(row);
        bool isChosen = row == select_, leadsOn = LeadsOn(row);
        // The highlight's alpha is 128 at 0 degrees, 0 at 90 and 128 again at 180. At 4 degrees an
        // Update, one pulse takes 45 Updates.
        if (isChosen) g.FillRect(x + 1, y + 1, RowW - 2, RowH - 2, (int)(Math.Abs(Math.Cos(angle_ * Math.PI / 180)) * 128) << 24 | 0xFFFFFF);
        g.SetColor(COLOR_SLOT_FRAME);
        g.DrawRect(x, y, RowW - 1, RowH - 1);
        g.DrawString(leadsOn ? LT(showsGame_ ? KEYCONFIG_OTHERS : KEYCONFIG_MORE) : GetCommandName(command), x + 14, y + 1, Graphics.ANCHOR_LEFT, COLOR_BLACK);
        if (!leadsOn && command != KeyConfig.COMMAND_RESET)
        {
            KeyConfig.DrawKey(g, KeyConfig.GetKeySetting(command), x + 142, y + RowH / 2);
            if (KeyConfig.GetCommandKeyCodes(command, KeyConfig.DRAWKEY_LAYER_IMMUTABLE) is { } keys)
                KeyConfig.DrawKeysLineup(g, keys, x + 186, y + RowH / 2, 30);
        }
        // While a question is open the rows register no touches, so the choice can't be changed
        // beneath it.
        if (subState_ != Choose) return;
        AddTouch(ID_DLGCMD, x, y, RowW, RowH, VALUE_SELECT | row);
        if (isChosen) Duzarezu.Review.Draw(g, x + RowW - 17 + frame_ / 5 % 2, y, 15);
    }

    /// <summary>Asks for the command's new key; shows it beside the old one.</summary>
    private void DrawQuestion(Graphics g, int x, int y)
    {
        DrawWindow(g, x, y, 200, 100, GetCommandName(Chosen));
        KeyConfig.DrawKey(g, keyOld_, x + 50, y + 38);
        g.DrawString("→", x + 100, y + 38, CenterMiddle, ColorText);
        KeyConfig.DrawKey(g, keyNew_, x + 150, y + 38);
        TextLayout.Draw(g, LT(subState_ == Press ? KEYCONFIG_BUTTON_READY : KEYCONFIG_BUTTON_ONEMORE), x, y + 50, 200, 28, ColorText, 2, anchor: CenterMiddle);
        // The warning blinks: with FRAME_MAX at 20 it shows for frames 0 to 14 and is hidden for
        // 15 to 19.
        if (warningMessage_ != null && frame_ < FRAME_MAX * 3 / 4)
            g.DrawString(LT(warningMessage_), x + 100, y + 82, Graphics.ANCHOR_CENTER, Graphics.GetColorOfRGB(255, 0, 0));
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
            // The button for the type of keyboard in use is larger.
            int grow = i == KeyConfig.GetKeyboardType() ? 4 : 0;
            // Only the picture grows, by 4 on each side; the touch area and the mouse test keep to
            // TypeW.
            DrawCommand(g, x - grow, y + 6, TypeW + 2 * grow, KeyConfig.GetKeyboardNames(i), i == select_);
            AddTouch(ID_DLGCMD, x, y, TypeW, TypeH, VALUE_SELECT | i);
        }
    }

    private void DrawCursorExplain(Graphics g)
    {
        (int cx, int cy) = Center;
        Duzarezu.ScreenCursor.Draw(g, cx, cy - 70, Duzarezu.SCREEN_CURSOR_WINDOW);
        TextLayout.Draw(g, LT(CURSOR_MODE_EXPLAIN), cx - 131, cy - 40, 263, 80, COLOR_BLACK, 4, anchor: CenterMiddle);
        // The finger glides from cx - 30 to cx - 11 and jumps back, as the added part runs from 0
        // to 19 whenever FRAME_MAX is 20 or more.
        Duzarezu.ScreenCursor.Draw(g, cx - 30 + frame_ * 20 / FRAME_MAX, cy + 50, Duzarezu.SCREEN_CURSOR_FINGER);
        AddTouch(ID_DLGCMD, null);
    }

    // Offered, but not used by this game.

    /// <summary>Draws the button that opens the choice of keys, if the player may change them.</summary>
    public static void DrawButton(Graphics g, int x, int y, int id, SteamInputManager.AddTouchDelegate addTouch, int joystickID, int commandKey, int dispMode)
    {
        // Besides drawing, this reads the key and opens the settings, so the key works only while
        // the button is being drawn. If the keyboard type can't be changed, nothing is drawn or
        // registered.
        if (!KeyConfig.IsChangeKeyboardType()) return;
        bool isPressed = CheckTouch(id, CONTROLLER_ICON_KEYBOARDCONFIG) || KeyConfig.IsPressKeys(commandKey, KeyConfig.KEY_TRIGGER_PRESS);
        float scale = isPressed ? 0.55f : 0.5f;
        if (isPressed) g.PushBlendMode(1, 255, 255, 255, 128);
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        Duzarezu.ButtonKeyboard.Draw(g, x, y, 0, layer: -1);
        g.PopMatrix();
        if (isPressed) g.PopBlendMode();
        if (KeyConfig.IsPressKeys(commandKey, KeyConfig.KEY_TRIGGER_UP)) OpenKeyboardConfig();
        short[] rect = Duzarezu.ButtonKeyboard.GetBoundingRect(0);
        TouchOption option = TouchOption.Create().Margin(IconMargin, IconMargin, IconMargin, IconMargin);
        option.onTouchEvent = e =>
        {
            if (e.type == TouchEvent.TYPE_CLICK) OpenKeyboardConfig();
        };
        // The icon is normally drawn at half size, so its bounds are halved too: a width of 40
        // gives an area of 20, to which the option adds a margin of 15 on each side. The area
        // stays the same while the pressed icon is drawn at 0.55.
        addTouch(g, id, x + rect[0] / 2, y + rect[1] / 2, rect[2] / 2, rect[3] / 2, CONTROLLER_ICON_KEYBOARDCONFIG, option);
        // The joystick's button is shown if an id is given and the joystick was used last;
        // otherwise the key is shown.
        if (joystickID != -1 && Canvas.GetInstance().lastInputDevice_ == Canvas.InputDevices.Joystick) Duzarezu.DrawButtons(g, x, y, joystickID);
        else KeyConfig.DrawCommandKey(g, commandKey, x, y, KeyConfig.DRAWKEY_LAYER_SINGLE, id, dispMode);
    }
}
