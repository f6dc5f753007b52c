/*
 * Draws the pictures that screens share: the waiting animation, links to policy pages, gamepad
 * buttons, a "new" mark and the ring at a touch. Pictures are fetched by number from the loaded
 * resource on use, and an empty one stands in until it is there. Drawing can do more than paint:
 * the policy links also register their touch area on the current surface, and a gamepad button
 * reports itself to the current form. The frame counters are static, so all callers of an
 * animation share its progress. Matrices, fonts and render modes set on the Graphics are put back
 * before a method returns.
 */
using java.lang;
using lumet.tarn.form;
using lumet.tarn.graph;
using lumet.tarn.surface;
using lumet.tarn.type;

namespace R.Library;

/// <summary>The framework's own pictures, and the few things that many screens draw with them.</summary>
public static partial class Duzarezu
{
    /// <summary>
    /// Each number is an index into seb, so the order has to match that of the loaded resource.
    /// </summary>
    public const int BUTTON_LANGUAGE = 0, CONNECTING_BG = 1, CONNECTING_ANIM = 2, BALLOON = 3, BUTTON_CANCEL = 4, RANKING = 5,
        LINKED = 6, UNLINKED = 7, SAFEAREA_BG = 8, IPHONEX = 9, SCREEN_CURSOR = 10, BUTTON_MIGRATION = 11, DATA_TRANSFER = 12,
        BUTTONS_SWITCH = 13, WINDOW = 14, PRIVACY_POLICY = 15, CURRENCY_POLICY = 16, AUTO_SAVE = 17, ZEZUVUVI = 18,
        BUTTONS_PS4 = 19, EMOJI = 20, NEW = 21, STEAM_BG = 22, BUTTON_GAMEPAD = 23, SPLASH = 24, BUTTON_KEYBOARD = 25,
        BUTTON_REVIEW = 26, RIGHT_CLICK = 27, BUTTON_STORAGE_DELETE = 28, BUTTONS_XBOX = 29, REVIEW = 30, KEYBOARD_TYPE = 31,
        KEYBOARD_MAPPING = 32, BUTTON_UPGRADE = 33, BUTTON_ICLOUD = 34, BUTTON_ICLOUD2 = 35;

    /// <summary>
    /// An index into img, not into seb, where 25 is BUTTON_KEYBOARD.
    /// </summary>
    public const int IMG_TOUCH_EFFECT = 25;
    public const int SCREEN_CURSOR_WINDOW = 0, SCREEN_CURSOR_FINGER = 1, SCREEN_CURSOR_ZEZUVUVI = 2, SCREEN_CURSOR_ZEZUVUVI_PS4 = 3;

    /// <summary>
    /// One step turns by 30 degrees and lasts 100 ms, so a full turn takes 12 steps or 1.2 seconds.
    /// </summary>
    private const int Turn = 30, TurnMs = 100, TurnRestartsMs = 10000;
    /// <summary>
    /// Both policy links use the same touch id by default; the two values tell CheckTouch which of
    /// them is meant.
    /// </summary>
    private const int PrivacyTouchId = 3, PrivacyValue = 310, CurrencyValue = 561, TouchMargin = 10;
    /// <summary>
    /// Both the side of the square cut from the picture and the ring's size before scaling.
    /// </summary>
    private const int RippleSize = 80;

    /// <summary>
    /// The time up to which steps have been counted, not the time of the last draw. It starts at 0,
    /// so the first draw takes the restart branch.
    /// </summary>
    private static long lastConnectingTime_;
    private static int connectingFrame_, autosaveFrame_, autosaveX_, autosaveY_;

    /// <summary>Loaded as the application wakes.</summary>
    public static ResourceManager? resource { get; set; }

    /// <summary>
    /// Whether a gamepad button whose picture is drawn here presses no key meanwhile. Only matters while <see cref="Joystick.AutoDisplayAssign"/> is true.
    /// </summary>
    public static bool AutoCancelJoystick { get; set; } = true;

    /// <summary>
    /// Empty rather than null before loading, so that the length tests in Get and DrawTouchEffect
    /// work at any time.
    /// </summary>
    public static Seb[] seb => resource?.seb ?? [];
    public static Image?[] img => resource?.img ?? [];

    /// <summary>One of the framework's own animations; an empty one while they aren't loaded.</summary>
    private static Seb Get(int id) => id < seb.Length ? seb[id] : Seb.Empty;

    /// <summary>
    /// These properties look the picture up at each use, so one that is loaded later appears
    /// without further steps. A copy kept by a caller could remain the empty one.
    /// </summary>
    public static Seb ConnectingBg => Get(CONNECTING_BG);
    public static Seb ConnectingAnim => Get(CONNECTING_ANIM);
    public static Seb Balloon => Get(BALLOON);
    public static Seb Linked => Get(LINKED);
    public static Seb Unlinked => Get(UNLINKED);
    public static Seb ScreenCursor => Get(SCREEN_CURSOR);
    public static Seb ButtonMigration => Get(BUTTON_MIGRATION);
    public static Seb DataTransfer => Get(DATA_TRANSFER);
    public static Seb ButtonsSwitch => Get(BUTTONS_SWITCH);
    public static Seb Window => Get(WINDOW);
    public static Seb PrivacyPolicy => Get(PRIVACY_POLICY);
    public static Seb CurrencyPolicy => Get(CURRENCY_POLICY);
    public static Seb ButtonsPs4 => Get(BUTTONS_PS4);
    public static Seb NewText => Get(NEW);
    public static Seb SteamBg => Get(STEAM_BG);
    public static Seb Splash => Get(SPLASH);
    public static Seb ButtonsXbox => Get(BUTTONS_XBOX);
    public static Seb Review => Get(REVIEW);
    public static Seb KeyboardType => Get(KEYBOARD_TYPE);
    public static Seb KeyboardMapping => Get(KEYBOARD_MAPPING);

    /// <summary>
    /// Asked anew at each use, as the current surface can change or be missing.
    /// </summary>
    private static SurfaceBase? Surface => SurfaceManagerBase.CurrentSurface;

    /// <summary>
    /// Draws in the middle of the current surface, and nothing when there is none.
    /// </summary>
    public static void DrawConnectingAnim(Graphics g, bool bg)
    {
        if (Surface is { } surface) DrawConnectingAnim(g, surface.GetGameWidth() / 2, surface.GetGameHeight() / 2, bg);
    }

    /// <summary>Something that turns while the player waits.</summary>
    public static void DrawConnectingAnim(Graphics g, float x, float y, bool bg)
    {
        long now = JSystem.CurrentTimeMillis(), elapsed = now - lastConnectingTime_;
        // A long pause starts the turn afresh instead of catching up on it; a negative value means
        // that the clock was set back, and would otherwise turn the picture backwards.
        if (elapsed is > TurnRestartsMs or < 0)
        {
            lastConnectingTime_ = now;
            connectingFrame_ = 0;
        }
        else
        {
            int steps = (int)(elapsed / TurnMs);
            connectingFrame_ += steps;
            // Moves on by whole steps only, so the remainder isn't lost: after 250 ms two steps
            // are counted, the time advances by 200, and 50 ms count towards the next. The speed
            // thus doesn't depend on how often this is drawn.
            lastConnectingTime_ += steps * TurnMs;
        }
        if (bg) ConnectingBg.Draw(g, x, y);
        // Pushed after the background is drawn, so only the animation turns. Step 13 gives 390 %
        // 360 = 30 degrees.
        g.PushMatrix(Matrix.RotateTemporary(connectingFrame_ * Turn % 360, 0, 0));
        ConnectingAnim.Draw(g, x, y, 0);
        g.PopMatrix();
    }

    public static void DrawPrivacyPolicy(Graphics g, float x, float y, int anchor) => DrawPrivacyPolicy(g, x, y, PrivacyTouchId, anchor);

    /// <summary>The link to the privacy page, where there is one.</summary>
    public static void DrawPrivacyPolicy(Graphics g, float x, float y, int touchId, int anchor)
    {
        if (Deployment.PortalHost == "" || Surface is not { } surface) return;
        Rect size = PrivacyPolicy.GetBRect();
        // Turns the anchored point into the top left corner, which both the picture and the touch
        // area need.
        int[] position = Graphics.GetAnchorPosition((int)x, (int)y, size.Width, size.Height, anchor);
        int left = position[0], top = position[1];
        // Frame 1 is the look while the link is touched, frame 0 the normal one.
        PrivacyPolicy.Draw(g, left, top, surface.CheckTouch(touchId, PrivacyValue) ? 1 : 0);
        // The picture is drawn relative to the origin of g, but the surface gets the area with the
        // origin added. The margin applies on all sides, so a picture of 60 by 20 can be touched
        // on 80 by 40.
        surface.AddTouchComponent(touchId, left - TouchMargin + (int)g.GetOriginX(), top - TouchMargin + (int)g.GetOriginY(),
            size.Width + 2 * TouchMargin, size.Height + 2 * TouchMargin, PrivacyValue,
            TouchOption.Create(TouchOption.FLAG_SAME_ID).OnTouchEvent(OpenPrivacyPolicy));
    }

    private static void OpenPrivacyPolicy(TouchEvent e)
    {
        // Opens the page only when the touch ends, so one touch doesn't open it on the press as
        // well.
        if (e.type == TouchEvent.TYPE_UP) Canvas.OpenBrowser($"https://{Deployment.PortalHost}/priv.html?pid={Config.PID}");
    }

    public static void DrawCurrencyPolicy(Graphics g, float x, float y, int style, int anchor) => DrawCurrencyPolicy(g, x, y, style, PrivacyTouchId, anchor);

    /// <summary>What Japanese law has a seller of coins say. Only developers see it here; phones show it to players.</summary>
    public static void DrawCurrencyPolicy(Graphics g, float x, float y, int style, int touchId, int anchor)
    {
        if (!Config.DEBUG || Surface is not { } surface) return;
        // Each style has two frames, normal and touched: style 0 uses 0 and 1, style 1 uses 2 and
        // 3. The size is taken from the normal one, so the area doesn't change during a touch.
        Rect size = CurrencyPolicy.GetBRect(style * 2);
        int[] position = Graphics.GetAnchorPosition((int)x, (int)y, size.Width, size.Height, anchor);
        int left = position[0], top = position[1], middle = top + size.Height / 2;
        CurrencyPolicy.Draw(g, left, top, style * 2 + (surface.CheckTouch(touchId, CurrencyValue) ? 1 : 0));
        // Style 0 has the text in one centred line; other styles break it into two lines that
        // start 4 to the right of the picture's left edge. The font is popped after either branch.
        g.PushFont(style == 0 ? 8 : 5);
        if (style == 0) g.DrawString(Language.LT("資金決済法に基づく表示"), left + size.Width / 2, middle + 1, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE,
            Graphics.BLACK);
        else
        {
            g.DrawString(Language.LT("資金決済法に"), left + 4, middle - 3, Graphics.ANCHOR_MIDDLE, Graphics.BLACK);
            g.DrawString(Language.LT("基づく表示"), left + 4, middle + 5, Graphics.ANCHOR_MIDDLE, Graphics.BLACK);
        }
        g.PopFont();
        surface.AddTouchComponent(touchId, left - TouchMargin + (int)g.GetOriginX(), top - TouchMargin + (int)g.GetOriginY(),
            size.Width + 2 * TouchMargin, size.Height + 2 * TouchMargin, CurrencyValue, TouchOption.Create(TouchOption.FLAG_SAME_ID).OnTouchEvent(e =>
            {
                // The host is tested only here: without one the picture is still drawn and can be
                // touched, but nothing opens.
                if (e.type == TouchEvent.TYPE_UP && Deployment.PortalHost != "")
                    Canvas.OpenBrowser($"https://{Deployment.PortalHost}/iphone/settlement/app_gm{Config.PID}_settlement.html");
            }));
    }

    public static void DrawButtons(Graphics g, float x, float y, int buttonFrame, int layer = 0, bool autoKeyReverse = true) =>
        DrawButtons(g, x, y, buttonFrame, layer, autoKeyReverse, force: false);

    /// <summary>Draws the picture of a gamepad button, as the player's pad has it.</summary>
    public static void DrawButtons(Graphics g, float x, float y, int buttonFrame, int layer, bool autoKeyReverse, bool force)
    {
        var canvas = Canvas.GetInstance();
        // Swaps the pictures of A and B to suit which button the canvas takes for OK and cancel.
        // The result replaces buttonFrame, so it also decides which button is reported to the form
        // below.
        if (autoKeyReverse)
            buttonFrame = buttonFrame switch
            {
                Canvas.JOYSTICK_INDEX_B => canvas.GetJoystickKeyCancel() ? 1 : 0,
                Canvas.JOYSTICK_INDEX_A => canvas.GetJoystickKeyOK() ? 1 : 0,
                _ => buttonFrame,
            };
        // The second layer has its own pictures for these four, 16 further on: 17 becomes 33.
        // Other buttons look the same on both layers.
        if (layer == 1 && buttonFrame is >= 16 and <= 19) buttonFrame += 16;
        Seb? sheet = Config.JOYSTICK_BUTTON_TYPE switch
        {
            Config.JOYSTICK_BUTTON_SWITCH => ButtonsSwitch,
            Config.JOYSTICK_BUTTON_PS4 => ButtonsPs4,
            Config.JOYSTICK_BUTTON_XBOX => ButtonsXbox,
            _ => null,
        };
        // A button type without a sheet draws nothing, yet the call below still happens. GetGlyph
        // changes only the picture; the form gets the game's own number.
        sheet?.Draw(g, x, y, GetGlyph(buttonFrame), 0);
        if (AutoCancelJoystick) FormManagerBase.GetInstance()?.GetCurrentForm()?.SetAutoCancelJoystick(buttonFrame);
    }

    /// <summary>The game knows the four face buttons by their place (A below, B right, X above, Y left), the makers name them differently.</summary>
    private static int GetGlyph(int button) => (Config.JOYSTICK_BUTTON_TYPE, button) switch
    {
        (Config.JOYSTICK_BUTTON_SWITCH or Config.JOYSTICK_BUTTON_PS4, Canvas.JOYSTICK_INDEX_A) => 1,
        (Config.JOYSTICK_BUTTON_SWITCH or Config.JOYSTICK_BUTTON_PS4, Canvas.JOYSTICK_INDEX_B) => 0,
        (Config.JOYSTICK_BUTTON_XBOX or Config.JOYSTICK_BUTTON_PS4, Canvas.JOYSTICK_INDEX_X) => 3,
        (Config.JOYSTICK_BUTTON_XBOX or Config.JOYSTICK_BUTTON_PS4, Canvas.JOYSTICK_INDEX_Y) => 2,
        _ => button,
    };

    public static void DrawNewText(Graphics g, float x, float y, int frame, float scale)
    {
        // The push here and the pop below have to keep the same condition, or the matrix stack
        // gets out of step.
        if (scale != 1) g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        // The animation has 16 frames and starts over: frame 35 shows picture 3.
        NewText.Draw(g, x, y, frame % 16);
        if (scale != 1) g.PopMatrix();
    }

    /// <summary>A ring that widens and fades.</summary>
    public static void DrawTouchEffect(Graphics g, float x, float y, int frame, int maxFrame)
    {
        // Keeps the length at 1 or more, so that Easing never gets a zero or negative length.
        maxFrame = maxFrame < 2 ? 1 : maxFrame;
        int alpha = Graph.Easing(255, 0, maxFrame, frame);
        // A ring that has faded out isn't drawn, nor is one whose picture isn't loaded yet.
        if (alpha <= 0 || img.Length <= IMG_TOUCH_EFFECT) return;
        // The ratio is in percent: at 200 the ring grows from 160 to 240. Half the size is taken
        // off x and y below, so it widens around the touch.
        float size = IApplication.GetCurrentApp()!.GetScaleRatio(false) / 100 * Graph.Easing(1f, 1.5f, maxFrame, frame) * RippleSize;
        // Additive drawing brightens what lies beneath; the call without arguments at the end
        // restores the normal mode for later drawing.
        g.SetRenderMode(Graphics.OP_ADD, alpha);
        g.DrawScaledImage(img[IMG_TOUCH_EFFECT], x - size / 2, y - size / 2, size, size, 0, 0, RippleSize, sheight: RippleSize);
        g.SetRenderMode();
    }

    // Offered, but not used by this game.

    public static void SetAutoSavePosition(int x, int y) => (autosaveX_, autosaveY_) = (x, y);

    public static void DrawAutoSaveAnim(Graphics g, bool bg, bool scaling)
    {
        float scale = scaling ? IApplication.GetCurrentApp()!.GetScaleRatio(false) / 100 : 1;
        g.PushMatrix(Matrix.ScaleTemporary(scale, scale, 0, 0));
        // Twelve steps of 30 degrees make one turn. This counts calls rather than time, so unlike
        // DrawConnectingAnim it turns faster the more often it is drawn.
        autosaveFrame_ = (autosaveFrame_ + 1) % 12;
        // The literal is too large for an int, so the constant cast compiles only inside
        // unchecked.
        if (bg) g.FillRect(scale * (autosaveX_ - 30), scale * autosaveY_, 61, 61, unchecked((int)0x80000000));
        // Halves just the turning picture. This matrix and the rotation are popped before AutoSave
        // is drawn, which keeps only the outer scale.
        g.PushMatrix(Matrix.ScaleTemporary(0.5f, 0.5f, 0, 0));
        g.PushMatrix(Matrix.RotateTemporary(autosaveFrame_ * Turn % 360, 0, 0));
        ConnectingAnim.Draw(g, scale * autosaveX_, scale * (autosaveY_ + 37), 0);
        g.PopMatrix();
        g.PopMatrix();
        AutoSave.Draw(g, scale * autosaveX_, scale * autosaveY_, 0);
        g.PopMatrix();
    }

    public static Seb ButtonLanguage => Get(BUTTON_LANGUAGE);
    public static Seb ButtonCancel => Get(BUTTON_CANCEL);
    public static Seb Ranking => Get(RANKING);
    public static Seb SafeareaBg => Get(SAFEAREA_BG);
    public static Seb IPhoneX => Get(IPHONEX);
    public static Seb AutoSave => Get(AUTO_SAVE);
    public static Seb Zezuvuvi => Get(ZEZUVUVI);
    public static Seb Emoji => Get(EMOJI);
    public static Seb ButtonGamePad => Get(BUTTON_GAMEPAD);
    public static Seb ButtonKeyboard => Get(BUTTON_KEYBOARD);
    public static Seb ButtonReview => Get(BUTTON_REVIEW);
    public static Seb RightClick => Get(RIGHT_CLICK);
    public static Seb ButtonStorageDelete => Get(BUTTON_STORAGE_DELETE);
    public static Seb ButtoniCloud => Get(BUTTON_ICLOUD);
    public static Seb ButtoniCloud2 => Get(BUTTON_ICLOUD2);
}
