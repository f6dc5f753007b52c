using data;
using R.Library;
using lumet.common.cfg;
using lumet.tarn.m3d4.util3d;
using lumet.tarn.math;
using lumet.tarn.ui;
using lumet.tarn.util;
using main;
using surface;
using system.form;
using system.friend.ui;
using system.migration.ui;

namespace form;

// The title's picture, its menu, and how far the loading is.
public sealed partial class BootForm
{
    private const int SEB_BACK = 0, SEB_BUTTON = 1, SEB_LOGO = 2, SEB_FENCE = 3, SEB_FRONT = 4, SEB_CLOUD_TOP = 5, SEB_CLOUD = 6, SEB_FRONT_CLOUD = 7,
        SEB_BIRD = 8, SEB_LEAF = 9, SEB_PEOPLE_RIGHT = 10, SEB_PEOPLE = 11, SEB_BOTTOM_BAR = 12;
    private const int SEB_INDICATOR = 0, DELETE_VALUE = 20220808, BUTTON_Y = 18;
    private const string SPINNER = "―＼｜／";
    private const int CENTRED = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    private readonly Vector2D<int>[] cloudPositions_ = new Vector2D<int>[3];
    private Offscreen? offscreen_;

    private void ResetClouds() =>
        (cloudPositions_[0], cloudPositions_[1], cloudPositions_[2]) = (new(40, -384), new(-96, -297), new(189, -274));

    private void UpdateClouds()
    {
        for (int i = 0; i < cloudPositions_.Length; i++)
        {
            if (loop_ % (i + 1) != 0) continue;
            ref Vector2D<int> cloud = ref cloudPositions_[i];
            cloud = new Vector2D<int>(cloud.x < -159 ? view_.GetGameWidth() + 50 : cloud.x - 1, cloud.y);
        }
    }

    private void SetBlur(int strength)
    {
        if (offscreen_ == null) return;
        offscreen_.Blur = strength > 0;
        offscreen_.BlurCount = strength;
    }

    public void GetLayoutMethod(out int width, out int height, out Image.Format format, out Image.Filter filter)
    {
        GameView view = GameView.GetInstance();
        (width, height, format, filter) = (view.GetGameWidth(), view.GetGameHeight(), Image.Format.ARGB32, 0);
    }

    public bool DynamicRender(Graphics g, Offscreen offscreen)
    {
        if (resTitle_ is not { } res) return false;
        int w = view_.GetGameWidth(), h = view_.GetGameHeight();
        g.SetOrigin(0, 0);
        res.DrawSeb(g, w / 2, h, SEB_BACK);
        for (int i = 0; i < cloudPositions_.Length; i++) res.DrawSeb(g, cloudPositions_[i].x, h + cloudPositions_[i].y, SEB_CLOUD, i);
        DrawDecoObject(g, DECO_OBJ_TYPE_BIRD);
        res.DrawSeb(g, w / 2, h, SEB_FRONT);
        DrawDecoObject(g, DECO_OBJ_TYPE_HUMAN);
        DrawDecoObject(g, DECO_OBJ_TYPE_LEAF);
        res.DrawSeb(g, w, h, SEB_FENCE);
        res.DrawSeb(g, (w - 240) / 2, h, SEB_FRONT_CLOUD, frame2_);
        if (w <= 240) res.DrawSeb(g, (w - 240) / 2, 0, SEB_CLOUD_TOP);
        return true;
    }

    public override void Draw(Graphics g)
    {
        base.Draw(g);
        if (state_ >= STATE_START_LOAD2)
        {
            int kind = state_ switch
            {
                STATE_LOAD2 => ConnectForm.DISP_TYPE_LOAD_RESOURCE,
                STATE_ATLAS => ConnectForm.DISP_TYPE_ATLAS,
                STATE_FADE_OUT => ConnectForm.DISP_TYPE_MAP,
                _ => ConnectForm.DISP_TYPE_LOAD,
            };
            int rate = state_ is STATE_LOAD2 or STATE_ATLAS ? loadMax_ == 0 ? 100 : loadCnt_ * 100 / loadMax_ : -1;
            ConnectForm.DrawConnect(g, kind, rate, isFirstGame_ ? HintsData.FLAG_FIXED_AT_FIRST_GAME : 0);
            return;
        }
        if (offscreen_ is { IsEmpty: false }) g.DrawImage(offscreen_.Image, 0, 0);
        if (state_ < STATE_BLUR_OUT) DrawLoading(g);
        else if (state_ == STATE_BLUR_OUT)
        {
            ext.util.Lib.DrawScreenFilter(g, ext.util.Lib.BLACK, darkAlpha_);
            GameView.AddTouch(GameView.ID_DLGCMD);
        }
        else if (state_ is STATE_TITLE_IN or STATE_MENU) DrawTitle(g);
        if (Config.DEBUG && Config.SHOW_DEBUG && !Config.PTW && !formMan_.IsPause() && pad_.IsVisible) DrawBuild(g);
        if (state_ == STATE_MENU) DrawFooter(g);
    }

    private void DrawBuild(Graphics g)
    {
        int right = view_.GetGameWidth() - 2;
        g.DrawString("DEBUG MODE", right, 2, Graphics.ANCHOR_RIGHT, AppData.DEF_COLOR_RED);
        g.DrawString(BuildInfos.BuildInfo.BUILD_TIMESTAMP, right, 19, Graphics.ANCHOR_RIGHT, AppData.DEF_COLOR_RED);
    }

    private void DrawLoading(Graphics g)
    {
        int x = view_.GetGameWidth() / 2, y = view_.GetGameHeight() / 2;
        ext.util.Lib.DrawScreenFilter(g, ext.util.Lib.BLACK, darkAlpha_);
        if (resLoad_ != null)
        {
            var matrix = new Matrix();
            matrix.PostRotate(22.5f * (loop_ % 16), 32, 32);
            matrix.PostScale(0.25f, 0.25f, 32, 32);
            matrix.PostTranslate(x - 32, y - 32);
            g.PushMatrix(matrix);
            resLoad_.DrawSeb(g, 0, 0, SEB_INDICATOR);
            g.PopMatrix();
        }
        float percent = loadMax_ == 0 ? 0 : loadCnt_ * 100f / loadMax_;
        g.DrawString(LT("読み込み中({0:f2}%)").FormatWith(percent), x, y + 32, Graphics.ANCHOR_CENTER, AppData.ColorWhite);
        if (apdat_.sysSave.ints![AppData.SYSSAVEI_IMAGE_ATLAS_ENABLE] != 0) return;
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(LT("しばらくお待ちください") + " " + SPINNER[loop_ % SPINNER.Length], x, y + 52, ext.util.Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.PopFont();
    }

    private void DrawTitle(Graphics g)
    {
        if (!Migration.GetInstance().Draw(g)) return;
        int x = view_.GetGameWidth() / 2;
        resTitle_?.DrawScaledSeb(g, x, logoY_ + (int)(2 * FastMath.Sin(loop_ * 10)), SEB_LOGO, 50);
        if (state_ == STATE_MENU && !Language.Japanese() && Language.GetLanguageCode() is { Length: > 0 } code && code != "en-US" && !code.StartsWith('*')) DrawLocalTitle(g);
        if (formMan_.GetTopForm() != this) return;
        DrawMenuButton(g, LT("スタート"), 0, x, menuY_);
        if (state_ == STATE_TITLE_IN) GameView.AddTouch(GameView.ID_DLGCMD);
        Migration.DrawButton(g, TransferX, BUTTON_Y - 12);
        LanguageForm.DrawButton(g, Restart, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP);
    }

    /// <summary>Who reads other letters finds the game's name also in theirs.</summary>
    private void DrawLocalTitle(Graphics g)
    {
        string title = LT("Velmoria");
        g.PushFont(9);
        int width = Math.Max(g.StringWidth(title) + 2, 80), y = logoY_ + 170;
        ext.util.Lib.FillRectAlpha(g, 120 - width / 2, y, width, g.GetFont(null).GetHeight() + 1, ext.util.Lib.BLACK, 96);
        g.DrawString(title, 120, y, Graphics.ANCHOR_CENTER, AppData.ColorWhite);
        g.PopFont();
    }

    public void DrawMenuButton(Graphics g, string text, int index, int x, int y)
    {
        if (state_ == STATE_MENU)
            resTitle_?.DrawTouchButton(g, GameView.ID_MAINMENU, x, y, SEB_BUTTON, 0, MENU + index, CENTRED, false, null, 100, CENTRED, false, true, -1);
        else resTitle_?.DrawSebEx(g, x, y, SEB_BUTTON, 0, 100, CENTRED, -1);
        g.PushFont(16);
        g.SetColor(AppData.ColorBlack);
        g.DrawStringBold(text, x, y, AppData.ColorWhite, CENTRED);
        g.PopFont();
    }

    /// <summary>The language's button has the corner, where there is one.</summary>
    private int TransferX => view_.GetGameWidth() - (Language.IsLanguageSwitch() ? 60 : 30);

    private void DrawFooter(Graphics g)
    {
        int x = view_.GetGameWidth() / 2, bottom = view_.GetGameHeight();
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        if (FriendData.GetFriendID() is { Length: > 0 } id)
            g.DrawStringBold(LT("フレンドID：「<0>」", id), x, bottom - 34, ext.util.Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.DrawStringBold($"ver {AppData.APPLI_VERSION / 100}.{AppData.APPLI_VERSION % 100:00}", x, bottom - 22, ext.util.Lib.BLACK, Graphics.ANCHOR_CENTER);
        Duzarezu.DrawPrivacyPolicy(g, 5, 5, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        if (formMan_.GetTopForm() == this && !Migration.IsMigrationStarted() && Duzarezu.resource is { } library)
            apdat_.DrawButtonSeb(g, library, Duzarezu.BUTTON_STORAGE_DELETE, 0, TransferX + (Migration.IsAvailable ? -16 : 12), BUTTON_Y, 24, 0.5f, 24, view_, DELETE_VALUE);
        g.PopFont();
    }

    /// <summary>Below the picture, at the screen's lower edge.</summary>
    public void DrawBottomBar(Graphics g, int x, int y) => resTitle_?.DrawSebAnchor(g, x, y, SEB_BOTTOM_BAR, Graphics.ANCHOR_BOTTOM);
}
