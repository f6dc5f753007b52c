/*
 * Draws the pad's keys and registers the touch area of each in the same step, so that picture and
 * area come from one position. Draw prepares the graphics and restores them afterwards; between
 * the two, DrawKeys fills the space around the game view and, depending on mode_, lays out a band
 * below the view or keys in the lower corners. Both layouts place their buttons through AddTouch,
 * which adds label, gamepad sign and margins. Sizes are in pad units unless a method switches
 * g.scale_ to the view's scale, which it must switch back before returning.
 */
using java.lang;

namespace surface;

// Drawing the keys, each with the touch area that it has.
public sealed partial class GamePad
{
    /// <summary>
    /// Measured at the game view's scale, unlike the key sizes below, because DrawGuide changes the
    /// scale before the tag is drawn.
    /// </summary>
    private const int TagWidth = 14, TagHeight = 9;

    private static readonly int tagGround_ = Graphics.GetColorOfRGB(124, 136, 160), tagBorder_ = Graphics.GetColorOfRGB(28, 26, 40);

    /// <summary>
    /// The order counts: AddTouch draws every id from ID_DEBUG upwards as a small button, without a
    /// gamepad sign. A new full-sized key needs a number below ID_DEBUG.
    /// </summary>
    public const int ID_SOFT1 = 0;
    public const int ID_SOFT2 = 1;
    public const int ID_SOFT3 = 2;
    public const int ID_SOFT4 = 3;
    public const int ID_SOFTM = 4;
    public const int ID_WEB = 5;
    public const int ID_DEBUG = 6;
    public const int ID_SKIP = 7;
    public const int ID_DIALOG = 8;
    public const int ID_HITTEST = 9;
    public const int ID_SLOW = 10;
    public const int ID_OPTION = 11;
    public const int ID_LAYOUT = 12;
    public const int ID_PAUSE = 13;
    public const int ID_CAPTCHA = 14;
    public const int ID_HIDE = 15;
    public const int ID_TEXTRECT = 16;
    public const int ID_PAD_ON = 17;
    public const int ID_PAD_OFF = 18;
    public const int ID_SAVE = 19;
    public const int ID_HIGH_SKIP = 20;

    private const int GuideInset = 9;
    /// <summary>
    /// DeskWidth is in units of the game view, the others in units of the pad. GetKeysInset
    /// converts before it combines them.
    /// </summary>
    private const int KeyWidth = 80, KeyHeight = 56, KeyGap = 4, DeskWidth = 240;
    private const int BlinkMs = 800;
    private const int NONE = -1, Slots = 7;

    /// <summary>The developers' buttons, in two pages. The button that turns the page stands before them and isn't listed.</summary>
    private static readonly int[][] options_ =
    [
        [ID_HITTEST, ID_LAYOUT, ID_DEBUG, ID_SKIP, ID_SLOW, ID_HIDE, ID_HIGH_SKIP],
        [ID_CAPTCHA, ID_PAUSE, NONE, ID_SKIP, ID_TEXTRECT, ID_PAD_ON, ID_HIGH_SKIP],
    ];

    /// <summary>While the left soft key has one of these labels, it opens a page in the browser.</summary>
    private static readonly string[] WEB_NAMES = ["ｻｲﾄ", "site", "web"];

    /// <summary>How far a key can be touched beyond its picture: left, right, top, bottom.</summary>
    private static (int L, int R, int T, int B) GetMargins(int id) => id switch
    {
        ID_SOFT1 or ID_SOFT3 or ID_WEB => (10, -7, 10, 10),
        ID_SOFT2 or ID_SOFT4 => (-6, 10, 10, 10),
        ID_SOFTM => (10, 10, 10, 10),
        _ => (1, 1, 0, 0),
    };

    public override void Draw(Graphics g)
    {
        Font font = g.GetFont(fontBuf_);
        g.BeginGLRender(true);
        Font.PushLocalizeSetting(false);
        g.SetRenderRect(GetX(), GetY(), GetWidth(), GetHeight());
        g.scale_ = 100;
        g.SetFont(font_);
        // If drawing a key fails, the origin, scale, font and localize setting must still be put
        // back, or whatever is drawn next would inherit the pad's.
        try
        {
            DrawKeys(g);
        }
        finally
        {
            g.SetOrigin(0, 0);
            g.scale_ = 100;
            g.ClearRenderRect();
            g.SetFont(font);
            Font.PopLocalizeSetting();
            g.EndGLRender(false);
        }
    }

    private void DrawKeys(Graphics g)
    {
        var view = GameView.GetInstance();
        // The strips of the pad that the game view leaves free above and below itself, in unscaled
        // pixels.
        int above = view.GetY() - GetY(), below = GetY() + GetHeight() - (view.GetY() + view.GetHeight());
        // The picture is at least 50 high and its lower edge meets the view's top. With 30 free it
        // starts at -20 and its upper part is cut off; with 80 free it starts at 0 and is
        // stretched to 80.
        if (above >= 1) DrawScaledImage(g, 0, Math.Min(above - 50, 0) == 0 ? 0 : above - 50, GetWidth(), Math.Max(above, 50), TexBgTop);
        if (mode_ == MODE_PLAIN && below >= 1)
            DrawScaledImage(g, 0, GetHeight() - below - 1, GetWidth(), Math.Max(below, 90) + 1, TexBgBottom);
        // From here on coordinates are in pad units: at a ratio of 200, a pad 960 pixels wide
        // counts as 480. The backgrounds above had to be drawn before this, as they are measured
        // in pixels.
        g.scale_ = GetScaleRatio();
        int width = (int)(GetWidth() * 100 / GetScaleRatio()), height = (int)(GetHeight() * 100 / GetScaleRatio());
        if (mode_ == MODE_PLAIN) DrawBand(g, width, (int)(below * 100 / GetScaleRatio()), height);
        else if (mode_ == MODE_OVERLAP) DrawCorners(g, width, height);
    }

    private bool IsSite => canvas_.GetSoftLabelL() is { } left && WEB_NAMES.AsSpan().Contains(left, StringComparer.OrdinalIgnoreCase);

    private static bool IsSet(string? label) => !string.IsNullOrEmpty(label);

    private void DrawBand(Graphics g, int width, int room, int height)
    {
        // Puts y = 0 at the view's lower edge. AddTouch adds this origin again when it registers
        // an area.
        g.SetOrigin(0, height - room);
        int y = Config.DEBUG ? 4 : 7, right = width - KeyWidth + 3;
        if (IsSite)
        {
            AddTouch(g, 5, y, ID_WEB, Canvas.KEY_SOFT1);
            DrawImage(g, 15, 48, Language.Japanese() ? TexNotice : TexNoticeEn);
        }
        else AddTouch(g, 5, y, ID_SOFT1, Canvas.KEY_SOFT1, IsSet(canvas_.GetSoftLabelL()));
        AddTouch(g, right, y, ID_SOFT2, Canvas.KEY_SOFT2, IsSet(canvas_.GetSoftLabelR()));
        string? third = canvas_.GetSoftLabel(2), fourth = canvas_.GetSoftLabel(3);
        // Null means that there is no such key, while an empty label still draws it, but disabled.
        // Two keys take the middle two of four slots: at a width of 480 the first slot spans 122
        // to 240, so its key starts at 181 - 40 = 141. A single key stands in the middle as
        // ID_SOFTM and sends the code of whichever label exists.
        if (third != null && fourth != null)
        {
            AddTouch(g, GetDivisionArea(5, width - 5, 0, 1, 4)[2] - KeyWidth / 2, y, ID_SOFT3, Canvas.KEY_SOFT3, IsSet(third));
            AddTouch(g, GetDivisionArea(5, width - 5, 0, 2, 4)[2] - KeyWidth / 2, y, ID_SOFT4, Canvas.KEY_SOFT4, IsSet(fourth));
        }
        else if (third != null || fourth != null)
            AddTouch(g, width / 2 - KeyWidth / 2, y, ID_SOFTM, third != null ? Canvas.KEY_SOFT3 : Canvas.KEY_SOFT4, IsSet(third ?? fourth));
        // While the buttons are hidden, this strip without a picture keeps ID_HIDE within reach.
        // It doesn't go through AddTouch, so its y is counted from the top of the pad and not from
        // the band's origin.
        if (hide_ && !Config.PTW) AddTouchComponent(ID_HIDE, 0, height - 30, GetWidth(), 35, 0);
        else if (Config.DEBUG && !hideDebugButton_ && !FormManager.GetInstance().IsCapturing) DrawOptions(g, width, room - 21);
    }

    private void DrawOptions(Graphics g, int width, int y)
    {
        if (!Config.PTW) DrawOption(g, width, y, 0, ID_OPTION);
        // Entries are drawn at i + 1, as slot 0 belongs to the page button. NONE therefore leaves
        // a gap instead of moving the later buttons up.
        int[] page = options_[optionPage_];
        for (int i = 0; i < page.Length; i++)
            if (page[i] != NONE && (!Config.PTW || page[i] is ID_SKIP or ID_HIGH_SKIP))
                DrawOption(g, width, y, i + 1, page[i]);
    }

    /// <summary>There's one slot less than there are buttons: the last two share one.</summary>
    private void DrawOption(Graphics g, int width, int y, int index, int id)
    {
        float[] slot = GetDivisionArea(3, width - 3, 0, index, Slots);
        float x = index switch { 0 => slot[0], 3 => slot[1] - 51, _ => slot[2] - 25 };
        AddTouch(g, x, y, id, GetOptionKey(id));
    }

    /// <summary>
    /// DrawCorners passes the same key codes by hand, so a change here must be repeated there.
    /// </summary>
    private static int GetOptionKey(int id) => id switch
    {
        ID_DEBUG => Canvas.KEY_0,
        ID_SKIP => Canvas.KEY_4,
        ID_SLOW => Canvas.KEY_ASTERISK,
        ID_HIGH_SKIP => Canvas.KEY_9,
        _ => 0,
    };

    /// <summary>Left, right and centre of one of several equal slots, in a shared array.</summary>
    public float[] GetDivisionArea(float left, float right, float padding, int index, int max)
    {
        // An index past the end gets the last slot.
        index = Math.Min(index, max - 1);
        float width = (right - left - (max - 1) * padding) / max, start = (width + padding) * index;
        // The next call overwrites this array, so callers must read what they need before asking
        // for another slot. The 0.1 keeps an edge that floats make slightly too small, such as
        // 134.99999, from being cut to 134. Example: 0 to 100 with padding 10 and three slots
        // gives a width of 26.67; slot 1 runs from 36 to 63 with its centre at 49.5.
        float[] slot = getEvenlyDivisionArea_tmp_;
        (slot[0], slot[1]) = max == 1 ? (left, right) : ((int)(start + 0.1f) + left, (int)(width + start + 0.1f) + left);
        slot[2] = slot[0] + (slot[1] - slot[0]) * 0.5f;
        return slot;
    }

    private void DrawCorners(Graphics g, int width, int height)
    {
        int y = height - KeyHeight, left = GetKeysInset(width), right = width - KeyWidth - left;
        // The id is compared too, because classes derived from GameForm can have the same state
        // under another id. On the plain map the soft keys are left out, except that a browser
        // label brings both back.
        bool isMap = FormManager.GetInstance().GetTopForm() is GameForm { state_: GameForm.STATE_MAIN } top && top.GetId() == AppData.FORMID_GAME;
        if (!isMap)
        {
            DrawImage(g, left, y, TexFrame);
            DrawImage(g, right, y, TexFrame);
        }
        if (IsSite) AddTouch(g, left, y, ID_WEB, Canvas.KEY_SOFT1);
        else if (!isMap) AddTouch(g, left, y, ID_SOFT1, Canvas.KEY_SOFT1, IsSet(canvas_.GetSoftLabelL()));
        if (IsSite || !isMap) AddTouch(g, right, y, ID_SOFT2, Canvas.KEY_SOFT2, IsSet(canvas_.GetSoftLabelR()));
        if (!Config.DEBUG || Config.PTW) return;
        if (hide_)
        {
            // Lies over the place of the captcha and hide buttons, without a picture, so that
            // ID_HIDE can still be touched.
            AddTouchComponent(ID_HIDE, width - 222, 0, 160, 50, 0);
            return;
        }
        if (hideDebugButton_ || FormManager.GetInstance().IsCapturing || AppData.GetInstance().IsTopForm(AppData.FORMID_DEBUG)) return;
        AddTouch(g, 0, 102, ID_DEBUG, Canvas.KEY_0);
        AddTouch(g, 0, 134, ID_HITTEST, 0);
        AddTouch(g, 0, 166, ID_SLOW, Canvas.KEY_ASTERISK);
        AddTouch(g, 0, 198, ID_SKIP, Canvas.KEY_4);
        AddTouch(g, 0, 230, ID_HIGH_SKIP, Canvas.KEY_9);
        AddTouch(g, width - 222, 2, ID_CAPTCHA, 0);
        AddTouch(g, width - 222, 34, ID_HIDE, 0);
    }

    /// <summary>
    /// How far the keys stand from the sides of the window. In a wide window they stand right beside the open menu, and stay there while something opens
    /// over that menu. In the far corners they would lie over the buttons of the map.
    /// </summary>
    private int GetKeysInset(int width)
    {
        var forms = FormManager.GetInstance();
        if (forms.GetTopForm() is not SubForm) return 0;
        // Goes down from the top to the nearest full-screen form, so that a small form opening
        // over a menu doesn't move the keys. If there is none, the lowest form is taken, and one
        // that isn't a SubForm counts with a reach of 0.
        int at = forms.GetFormsNum() - 1;
        while (at > 0 && !AppData.GetInstance().IsFullScreenForm(forms.GetForm(at))) at--;
        int reach = forms.GetForm(at) is SubForm menu ? menu.BroadestReach : 0;
        // Converts the menu's breadth from view units to pad units. With a reach of 0, a view
        // ratio of 200 and a pad ratio of 100 it is 480; in a width of 900 the inset is 210 - 80 -
        // 4 = 126. Where there is too little room, the result stays at 0 and the keys keep to the
        // corners.
        int desk = (int)((DeskWidth + 2 * reach) * GameView.GetInstance().GetScaleRatio() / GetScaleRatio());
        return Math.Max((width - desk) / 2 - KeyWidth - KeyGap, 0);
    }

    public void AddTouch(Graphics g, float x, float y, int id, int value, bool enable = true)
    {
        bool isSmall = id >= ID_DEBUG;
        int tex = isSmall ? TEX_SBUTTON : TEX_BUTTON;
        // A disabled key ends here: it shows its own picture, but has no label, no sign and no
        // touch area.
        if (!enable)
        {
            DrawImage(g, x, y, isSmall ? TEX_SBUTTON_H : TEX_BUTTON_H);
            return;
        }
        bool isPressed = CheckFirstTouch(id);
        DrawImage(g, x, y, tex);
        if (isPressed) DrawImage(g, x, y, isSmall ? TEX_SBUTTON_L : TEX_BUTTON_L);
        (_, _, _, int w, int h) = TEXTURES[tex];
        if (id is ID_PAD_ON or ID_PAD_OFF) DrawImage(g, x + 10, y + 4, id == ID_PAD_ON ? TEX_PAD_ON : TEX_PAD_OFF);
        if (GetLabel(id) is { } text) DrawLabel(g, PadLabel.Get(text), x, y, w, h, id, isSmall, isPressed);
        if (!isSmall) DrawGuide(g, x, y, id, value);

        // Touch areas don't know the drawing origin, so it is added here. ID_SOFT1 at (5, 7) with
        // the origin at (0, 400) has its picture at (5, 407) and its area from (-5, 397), w + 3
        // wide and h + 20 high. The negative margin ends the area 7 short of the picture's right
        // edge.
        int left = (int)x + g.GetOriginX(), top = (int)y + g.GetOriginY();
        (int l, int r, int t, int b) = GetMargins(id);
        // The "or" belongs to the pattern, so the condition on mode_ holds for both skip buttons.
        bool isThrough = id == ID_DIALOG || (mode_ == MODE_FULL && id is ID_SKIP or ID_HIGH_SKIP);
        var option = TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY | (isThrough ? TouchOption.FLAG_THROUGH : 0));
        AddTouchComponent(id, left - l, top - t, w + l + r, h + t + b, value, option)?.SetPaint(left, top);
    }

    /// <summary>Shows at the key's upper left corner which button of a gamepad does the same.</summary>
    private void DrawGuide(Graphics g, float x, float y, int id, int key)
    {
        // What a key does goes before where it stands: a right soft key that leads back shows B,
        // not R.
        Joystick.Buttons button = key == canvas_.GetShowBackSoftKey() ? Joystick.Buttons.B : key == canvas_.GetShowMenuSoftKey() ? Joystick.Buttons.X
            : id switch
            {
                ID_SOFT1 or ID_WEB => Joystick.Buttons.L,
                ID_SOFT2 => Joystick.Buttons.R,
                _ => key == Canvas.KEY_SOFT3 ? Joystick.Buttons.ZL : Joystick.Buttons.ZR,
            };
        // The sign is drawn at the view's scale, so the position is converted by the ratio of the
        // two: at 200 for the pad and 100 for the view, x = 5 becomes (5 + 9) * 2 = 28.
        float padScale = g.scale_, factor = padScale / GameView.GetInstance().GetScaleRatio();
        g.scale_ = GameView.GetInstance().GetScaleRatio();
        int left = (int)((x + GuideInset) * factor), top = (int)((y + GuideInset) * factor);
        Joystick.ShowButton(g, button, left, top);
        // Only keys still marked L or R get a tag. One that shows B or X has none, even with a
        // keyboard.
        if (canvas_.GetCurrentInputDevice() == Canvas.InputDevices.Keyboard && button is Joystick.Buttons.L or Joystick.Buttons.R)
            DrawKeyTag(g, button == Joystick.Buttons.L ? "F1" : "F2", left, top);
        g.scale_ = padScale;
    }

    /// <summary>Tab doesn't come to these keys: who has only a keyboard must see what presses them.</summary>
    private static void DrawKeyTag(Graphics g, string key, int x, int y)
    {
        // Keeps the whole tag right of the origin: at the smallest x, 8, its border begins at 0.
        x = Math.Max(x, TagWidth / 2 + 1);
        g.FillRect(x - TagWidth / 2 - 1, y - TagHeight / 2 - 1, TagWidth + 2, TagHeight + 2, tagBorder_);
        g.FillRect(x - TagWidth / 2, y - TagHeight / 2, TagWidth, TagHeight, tagGround_);
        g.PushFont(8);
        g.SetColor(ext.util.Lib.WHITE);
        g.DrawString(key, x, y + 1, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
    }

    /// <summary>
    /// Null leaves a button without letters, as with ID_PAD_ON, which gets a picture instead. For
    /// ID_SOFTM the third label must go before the fourth, as in DrawBand, or the key would name
    /// one action and send the other.
    /// </summary>
    private string? GetLabel(int id) => id switch
    {
        ID_SOFT1 or ID_WEB => canvas_.GetSoftLabelL(),
        ID_SOFT2 => canvas_.GetSoftLabelR(),
        ID_SOFT3 => canvas_.GetSoftLabel(2),
        ID_SOFT4 => canvas_.GetSoftLabel(3),
        ID_SOFTM => canvas_.GetSoftLabel(2) ?? canvas_.GetSoftLabel(3),
        ID_DEBUG => "debug|200,0,0",
        ID_SKIP => "skip",
        ID_DIALOG => "dialog",
        ID_HITTEST => "hittest",
        ID_SLOW => "slow",
        ID_OPTION => optionPage_ == 0 ? "1 / 2|255,255,255|200,0,0,128" : "2 / 2|255,255,255|200,0,0,128",
        ID_LAYOUT => "layout",
        ID_PAUSE => FormManager.GetInstance().IsPause() ? "play" : "pause",
        ID_TEXTRECT => "text",
        ID_SAVE => "save",
        ID_CAPTCHA => "captcha",
        ID_HIDE => "hide",
        ID_HIGH_SKIP => "high skip",
        _ => null,
    };

    private static void DrawLabel(Graphics g, PadLabel label, float x, float y, int w, int h, int id, bool isSmall, bool isPressed)
    {
        // A ground of 0 means none. It is also left out while the button is pressed, as it would
        // cover the pressed picture.
        if (label.Ground != 0 && !isPressed) g.FillRect(x + 1, y + 1, w - 3, h - 3, label.Ground);
        float centerX = x + w * 0.5f - 1, centerY = y + h * 0.5f - 1;
        if (id == ID_WEB)
        {
            // The two pictures take turns every 400 ms. The letters move 12 to the right to make
            // room for them.
            DrawImage(g, centerX - 22, centerY - 10, JSystem.CurrentTimeMillis() % BlinkMs < BlinkMs / 2 ? TexSite1 : TexSite2);
            centerX += 12;
        }
        // The letters are drawn at the game's scale and not at the pad's, so that their dots stay whole.
        float padScale = g.scale_;
        float factor = (float)padScale / GameView.GetInstance().GetScaleRatio();
        g.scale_ = GameView.GetInstance().GetScaleRatio();
        g.PushFont(MyFormBase.SmallFont);
        g.SetColor(label.Color);
        int width = (int)((isSmall ? w : 74) * factor);
        // DrawText gets the left edge and width of a box around the centre. At a factor of 2, a
        // large key has a box of 148, which starts 74 left of its centre.
        g.DrawText(Language.TranslateSoftLabel(label.Text), (int)(centerX * factor) - width / 2, (int)(centerY * factor), width,
            Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
        g.scale_ = padScale;
    }
}
