using form;
using java.lang;
using lumet.common.cfg;
using lumet.tarn.surface;
using lumet.tarn.ui;
using lumet.tarn.util;
using main;

namespace surface;

// Drawing the keys, each with the touch area that it has.
public sealed partial class GamePad
{
    public const int ID_SOFT1 = 0;
    public const int ID_SOFT2 = 1;
    public const int ID_SOFT3 = 2;
    public const int ID_SOFT4 = 3;
    public const int ID_SOFTM = 4;
    public const int ID_WEB = 5;
    public const int ID_DEBUG = 6;
    public const int ID_SKIP = 7;
    public const int ID_HITTEST = 9;
    public const int ID_SLOW = 10;
    public const int ID_CAPTCHA = 14;
    public const int ID_HIDE = 15;
    public const int ID_HIGH_SKIP = 20;

    private const int KEY_WIDTH = 80, KEY_HEIGHT = 56;
    private const int BLINK_MS = 800;

    /// <summary>Left labels that lead to a page in the browser.</summary>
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
        GameView view = GameView.GetInstance();
        int above = view.GetY() - GetY(), below = GetY() + GetHeight() - (view.GetY() + view.GetHeight());
        if (above >= 1) DrawScaledImage(g, 0, Math.Min(above - 50, 0) == 0 ? 0 : above - 50, GetWidth(), Math.Max(above, 50), TEX_BG_TOP);
        if (mode_ == MODE_PLAIN && below >= 1)
            DrawScaledImage(g, 0, GetHeight() - below - 1, GetWidth(), Math.Max(below, 90) + 1, TEX_BG_BOTTOM);
        g.scale_ = GetScaleRatio();
        int width = (int)(GetWidth() * 100 / GetScaleRatio()), height = (int)(GetHeight() * 100 / GetScaleRatio());
        if (mode_ == MODE_PLAIN) DrawBand(g, width, height - (int)(below * 100 / GetScaleRatio()));
        else if (mode_ == MODE_OVERLAP) DrawCorners(g, width, height);
    }

    private bool IsSite => canvas_.GetSoftLabelL() is { } left && WEB_NAMES.AsSpan().Contains(left, StringComparer.OrdinalIgnoreCase);

    private static bool IsSet(string? label) => !string.IsNullOrEmpty(label);

    private void DrawBand(Graphics g, int width, int top)
    {
        g.SetOrigin(0, top);
        int y = Config.DEBUG ? 4 : 7, right = width - KEY_WIDTH + 3;
        if (IsSite)
        {
            AddTouch(g, 5, y, ID_WEB, Canvas.KEY_SOFT1, true);
            DrawImage(g, 15, 48, Language.Japanese() ? TEX_NOTICE : TEX_NOTICE_EN);
        }
        else AddTouch(g, 5, y, ID_SOFT1, Canvas.KEY_SOFT1, IsSet(canvas_.GetSoftLabelL()));
        AddTouch(g, right, y, ID_SOFT2, Canvas.KEY_SOFT2, IsSet(canvas_.GetSoftLabelR()));
        string? third = canvas_.GetSoftLabel(2), fourth = canvas_.GetSoftLabel(3);
        if (third != null && fourth != null)
        {
            float slot = (width - 10) / 4f;
            AddTouch(g, 5 + slot * 1.5f - KEY_WIDTH / 2, y, ID_SOFT3, Canvas.KEY_SOFT3, IsSet(third));
            AddTouch(g, 5 + slot * 2.5f - KEY_WIDTH / 2, y, ID_SOFT4, Canvas.KEY_SOFT4, IsSet(fourth));
        }
        else if (third != null || fourth != null)
            AddTouch(g, width / 2 - KEY_WIDTH / 2, y, ID_SOFTM, third != null ? Canvas.KEY_SOFT3 : Canvas.KEY_SOFT4, IsSet(third ?? fourth));
    }

    private void DrawCorners(Graphics g, int width, int height)
    {
        int y = height - KEY_HEIGHT, right = width - KEY_WIDTH;
        bool isMap = FormManager.GetInstance().GetTopForm() is GameForm { state_: GameForm.STATE_MAIN } top && top.GetId() == AppData.FORMID_GAME;
        if (!isMap)
        {
            DrawImage(g, 0, y, TEX_FRAME);
            DrawImage(g, right, y, TEX_FRAME);
        }
        if (IsSite) AddTouch(g, 0, y, ID_WEB, Canvas.KEY_SOFT1, true);
        else if (!isMap) AddTouch(g, 0, y, ID_SOFT1, Canvas.KEY_SOFT1, IsSet(canvas_.GetSoftLabelL()));
        if (IsSite || !isMap) AddTouch(g, right, y, ID_SOFT2, Canvas.KEY_SOFT2, IsSet(canvas_.GetSoftLabelR()));
        if (!Config.DEBUG || Config.PTW) return;
        if (hide_)
        {
            AddTouchComponent(ID_HIDE, width - 222, 0, 160, 50, 0, null);
            return;
        }
        if (FormManager.GetInstance().IsCapturing || AppData.GetInstance().IsTopForm(AppData.FORMID_DEBUG)) return;
        AddTouch(g, 0, 102, ID_DEBUG, Canvas.KEY_0, true);
        AddTouch(g, 0, 134, ID_HITTEST, 0, true);
        AddTouch(g, 0, 166, ID_SLOW, Canvas.KEY_ASTERISK, true);
        AddTouch(g, 0, 198, ID_SKIP, Canvas.KEY_4, true);
        AddTouch(g, 0, 230, ID_HIGH_SKIP, Canvas.KEY_9, true);
        AddTouch(g, width - 222, 2, ID_CAPTCHA, 0, true);
        AddTouch(g, width - 222, 34, ID_HIDE, 0, true);
    }

    public void AddTouch(Graphics g, float x, float y, int id, int value, bool enable)
    {
        bool isSmall = id >= ID_DEBUG;
        int tex = isSmall ? TEX_SBUTTON : TEX_BUTTON;
        if (!enable)
        {
            DrawImage(g, x, y, isSmall ? TEX_SBUTTON_H : TEX_BUTTON_H);
            return;
        }
        bool isPressed = CheckFirstTouch(id);
        DrawImage(g, x, y, tex);
        if (isPressed) DrawImage(g, x, y, isSmall ? TEX_SBUTTON_L : TEX_BUTTON_L);
        (_, _, _, int w, int h) = TEXTURES[tex];
        if (GetLabel(id) is { } text) DrawLabel(g, PadLabel.Get(text), x, y, w, h, id, isSmall, isPressed);

        int left = (int)x + g.GetOriginX(), top = (int)y + g.GetOriginY();
        (int l, int r, int t, int b) = GetMargins(id);
        TouchOption option = TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY);
        AddTouchComponent(id, left - l, top - t, w + l + r, h + t + b, value, option)?.SetPaint(left, top);
    }

    private string? GetLabel(int id) => id switch
    {
        ID_SOFT1 or ID_WEB => canvas_.GetSoftLabelL(),
        ID_SOFT2 => canvas_.GetSoftLabelR(),
        ID_SOFT3 => canvas_.GetSoftLabel(2),
        ID_SOFT4 => canvas_.GetSoftLabel(3),
        ID_SOFTM => canvas_.GetSoftLabel(2) ?? canvas_.GetSoftLabel(3),
        ID_DEBUG => "debug|200,0,0",
        ID_SKIP => "skip",
        ID_HITTEST => "hittest",
        ID_SLOW => "slow",
        ID_CAPTCHA => "captcha",
        ID_HIDE => "hide",
        ID_HIGH_SKIP => "high skip",
        _ => null,
    };

    private static void DrawLabel(Graphics g, PadLabel label, float x, float y, int w, int h, int id, bool isSmall, bool isPressed)
    {
        if (label.Ground != 0 && !isPressed) g.FillRect(x + 1, y + 1, w - 3, h - 3, label.Ground);
        float centerX = x + w * 0.5f - 1, centerY = y + h * 0.5f - 1;
        if (id == ID_WEB)
        {
            DrawImage(g, centerX - 22, centerY - 10, JSystem.CurrentTimeMillis() % BLINK_MS < BLINK_MS / 2 ? TEX_SITE_1 : TEX_SITE_2);
            centerX += 12;
        }
        g.PushFont(isSmall ? 8 : 10);
        g.SetColor(label.Color);
        g.DrawText(Language.TranslateSoftLabel(label.Text), centerX - 30, centerY, 60, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE);
        g.PopFont();
    }
}
