/*
 * Draws the desktop build's buttons about gamepads, the keyboard and reviews, and answers a few
 * questions about controllers. Each public draw method checks whether its button may appear,
 * prepares a TouchOption with its handler and ends in the private Draw, which paints the picture
 * and registers its touch area through the caller's delegate. Callers must draw every frame, since
 * a press shows only in the look of the next drawing. The review state is cached in a static field
 * and kept in the preferences.
 */
using java.lang;
using lumet.host;
using lumet.tarn.form;
using lumet.tarn.io;
using lumet.tarn.surface;
using R.Library;

namespace lumet.tarn.ui;

// Offered, but not used by this game.
public static partial class SteamInputManager
{
    private const string PREF_STEAM_REVIEW = "@STEAM_THANKS";
    /// <summary>
    /// The values ending in Value go with the caller's id when Draw looks up a touch, so the value
    /// registered and the value checked must be the same.
    /// </summary>
    private const int GamepadValue = 20211130, KeyboardValue = 20220329, ReviewValue = 20220418, GuideId = 24, HoldMs = 3000;
    private const float Half = 0.5f, ReviewScale = 0.15f, Pressed = 1.1f;
    /// <summary>
    /// When the current hold began, in milliseconds. The gamepad and keyboard buttons share it
    /// through OpenTrophies.
    /// </summary>
    private static long downButtonTime_;

    public static void Update() { }
    public static void ShowBindingPanel() { }
    public static void Vibrator(long ms) { }
    public static void StartVibration() { }
    public static void StopVibration() { }
    public static void Dipose() { }

    public static bool HasController() => Platform.HasHost && Platform.Host.Input.PadCount > 0;
    public static bool IsSteamDeck() => false;
    public static Image? GetDPadImage() => null;

    public static Image? GetMouseButtonImage(int button) =>
        Duzarezu.RightClick.GetSprite(0, 0) is { } cell ? Duzarezu.RightClick.GetImage(cell[Seb.SP_TEX_ID]) : null;

    public static void DrawButton(Graphics g, int x, int y, int id, AddTouchDelegate method, bool checkConnect, int canvasJoystickIndex) =>
        DrawButton(g, x, y, id, method, checkConnect, canvasJoystickIndex, Canvas.GUIDEDRAW_DISP_COUNT);

    /// <summary>Draws the button that shows that gamepads can be used. With checkConnect it's half transparent while the player uses none.</summary>
    public static void DrawButton(Graphics g, int x, int y, int id, AddTouchDelegate method, bool checkConnect, int canvasJoystickIndex, int dispMode)
    {
        if (!IsDesktop) return;
        var canvas = Canvas.GetInstance();
        bool disabled = checkConnect && canvas.lastInputDevice_ != Canvas.InputDevices.Joystick;
        if (!disabled)
        {
            float scale = IApplication.GetCurrentApp()!.GetScaleRatio(false);
            // The canvas takes scaled pixels, so the place, 14 units up and left of the button, is
            // multiplied by the percentage: at 200, x 100 becomes 172.
            canvas.SetJoystickButtonDraw(canvasJoystickIndex, (int)(scale * (x - 14) / 100), (int)(scale * (y - 14) / 100), GuideId, 100, dispMode);
        }
        // Must be popped under the same condition after Draw, or the mode would stay on for later
        // drawing.
        if (disabled) g.PushRenderMode(Graphics.OP_ADD, 128, 127);
        TouchOption option = TouchOption.Create().Margin(15, 15, 15, 15);
        if (Config.DEBUG && !disabled) option.onTouchEvent = OpenTrophies;
        Draw(g, Duzarezu.ButtonGamePad, x, y, Half, id, GamepadValue, !disabled, method, option);
        if (disabled) g.PopRenderMode();
    }

    /// <summary>Opens the developers' list of trophies when the touched button is held for a while.</summary>
    private static void OpenTrophies(TouchEvent e)
    {
        long now = JSystem.CurrentTimeMillis();
        if (e.type == TouchEvent.TYPE_ENTER) downButtonTime_ = now;
        // A touch that began at 10000 does nothing at 13000 and opens the form at 13001.
        // Restarting the time then keeps the next frames of the same hold from pushing the form
        // again.
        if (e.type != TouchEvent.TYPE_ON || now - downButtonTime_ <= HoldMs) return;
        downButtonTime_ = now;
        FormManagerBase.GetInstance()?.Push(new TrophyManagementForm());
    }

    /// <summary>Draws the button that opens the maker's page about the keys.</summary>
    public static void DrawKeyboardButton(Graphics g, int x, int y, int id, AddTouchDelegate method)
    {
        if (!IsDesktop || Config.IsXboxConsole()) return;
        TouchOption option = TouchOption.Create().Margin(15, 15, 15, 15);
        // This handler takes the whole option, so it has to pass events on to OpenTrophies itself.
        option.onTouchEvent = e =>
        {
            if (Config.DEBUG) OpenTrophies(e);
            if (e.type == TouchEvent.TYPE_CLICK) Canvas.OpenBrowser($"https://{Deployment.PortalHost}/xbox/?_lh={Language.GetLanguageCode()}#controlmap");
        };
        Draw(g, Duzarezu.ButtonKeyboard, x, y, Half, id, KeyboardValue, lights: true, method, option);
    }

    public static void DrawReviewButton(Graphics g, int x, int y, Anchor anchor, int id, AddTouchDelegate method) =>
        DrawReviewButton(g, x, y, 1, anchor, id, method, Joystick.Buttons.None);

    public static void DrawReviewButton(Graphics g, int x, int y, Anchor anchor, int id, AddTouchDelegate method, Joystick.Buttons button) =>
        DrawReviewButton(g, x, y, 1, anchor, id, method, button);

    public static void DrawReviewButton(Graphics g, int x, int y, float scale, Anchor anchor, int id, AddTouchDelegate method) =>
        DrawReviewButton(g, x, y, scale, anchor, id, method, Joystick.Buttons.None);

    /// <summary>Draws the button that asks for a review, until the player has pressed it once.</summary>
    public static void DrawReviewButton(Graphics g, int x, int y, float scale, Anchor anchor, int id, AddTouchDelegate method, Joystick.Buttons button)
    {
        if (!IsDesktop || Config.IsXbox()) return;
        // -1 means that the preference hasn't been read yet; afterwards the field answers for it
        // on each frame.
        if (steamThanksState_ == -1) steamThanksState_ = PlayerPrefs.GetInt(PREF_STEAM_REVIEW);
        if (steamThanksState_ == 1) return;
        // Has to come before the shifts below, which need the final scale: a caller's 1 becomes
        // 0.15.
        scale *= ReviewScale;
        short[] rect = Duzarezu.ButtonReview.GetBoundingRect(0);
        // Moves the place by half the drawn size, so that the anchored edge lies at the given x or
        // y. A width of 400 at scale 0.15 shifts x by 30. An axis without an anchor flag stays as
        // it is.
        if ((anchor & Anchor.Left) != 0) x += (int)(rect[2] / 2 * scale);
        else if ((anchor & Anchor.Right) != 0) x -= (int)(rect[2] / 2 * scale);
        if ((anchor & Anchor.Top) != 0) y += (int)(rect[3] / 2 * scale);
        else if ((anchor & Anchor.Bottom) != 0) y -= (int)(rect[3] / 2 * scale);
        TouchOption option = TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(5, 5, 5, 5).Button((int)button, 0, 0, 0, 67);
        option.onTouchEvent = e =>
        {
            if (e.type != TouchEvent.TYPE_CLICK) return;
            // The click itself counts, whatever happens in the browser. The field hides the button
            // from the next drawing on, the preference in later runs.
            steamThanksState_ = 1;
            PlayerPrefs.SetInt(PREF_STEAM_REVIEW, 1);
            PlayerPrefs.Save();
            Canvas.OpenBrowser($"https://{Deployment.PortalHost}/store/{Config.MAINPRODUCT_ID}");
        };
        Draw(g, Duzarezu.ButtonReview, x, y, scale, id, ReviewValue, lights: true, method, option);
        // Puts the hint at the picture's upper right corner: with a left edge of -200, a width of
        // 400 and scale 0.15, that's x + 30.
        if (button != Joystick.Buttons.None && !Config.FRAMEWORK) Joystick.ShowButton(g, button, x + scale * (rect[2] + rect[0]), y + scale * rect[1], 67);
    }

    /// <summary>Draws a button at a place of the screen; it's larger and lighter while a finger is on it.</summary>
    private static void Draw(Graphics g, Seb picture, int x, int y, float scale, int id, int value, bool lights, AddTouchDelegate method, TouchOption option)
    {
        // Finds the touch by the id and value that an earlier drawing registered, as this one
        // registers its area only below.
        bool pressed = SurfaceManagerBase.CurrentSurface?.CheckTouch(id, value) == true;
        short[] rect = picture.GetBoundingRect(0);
        g.PushOrigin(0, 0, concat: false);
        // A button drawn as disabled gets no light, though it still grows.
        if (pressed && lights) g.PushBlendMode(1, 255, 255, 255, 128);
        g.PushMatrix(Matrix.ScaleTemporary(pressed ? scale * Pressed : scale, pressed ? scale * Pressed : scale, 0, 0));
        picture.Draw(g, x, y, 0, layer: -1);
        g.PopMatrix();
        if (pressed && lights) g.PopBlendMode();
        // Uses the plain scale, not the pressed one, so the touch area stays the same while the
        // picture grows. The bounds are relative to the place: at x 100 and scale 0.5, a left edge
        // of -60 and a width of 120 give 70 and 60. The origin is popped only afterwards, so that
        // picture and area share it.
        method(g, id, (int)(x + rect[0] * scale), (int)(y + rect[1] * scale), (int)(rect[2] * scale), (int)(rect[3] * scale), value, option);
        g.PopOrigin();
    }
}
