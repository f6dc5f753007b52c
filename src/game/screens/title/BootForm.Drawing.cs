/*
 * Draws the title in each state of the form. DynamicRender paints the scenery into an offscreen
 * picture whose size and format come from GetLayoutMethod; Draw copies that picture to the screen
 * and lays the veil, the loading progress, or the logo and menu over it. From STATE_START_LOAD2
 * on, only the loading screen of ConnectForm is drawn. The states are compared by number, so the
 * order of their values matters. loop_ is the clock for the clouds, the spinner and the logo.
 */
using lumet.tarn.m3d4.util3d;
using R.Library;
using system.form;
using system.friend.ui;
using system.migration.ui;

namespace form;

// The title's picture, its menu, and how far the loading is.
public sealed partial class BootForm
{
    private const int SebIndicator = 0, DeleteValue = 20220808, ButtonY = 18, CloudKinds = 3;
    /// <summary>How wide the picture is, and how much of it, beside the town, is repeated in a wider window.</summary>
    private const int PictureWidth = 1280, SideWidth = 400;
    private const string Spinner = "―＼｜／";
    private const int Centred = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;

    /// <summary>The colour that lies over the clouds until everything has been loaded. It's blue, as a darker one would look like a thunderstorm.</summary>
    private static readonly int veilColor_ = Graphics.GetColorOfRGB(58, 125, 198);
    private static readonly int skyColor_ = Graphics.GetColorOfRGB(71, 147, 214), versionGround_ = Graphics.GetColorOfRGB(124, 36, 44),
        plaqueRim_ = Graphics.GetColorOfRGB(231, 178, 74);

    /// <summary>The later clouds of the list drift higher, where only a high window shows them.</summary>
    private readonly Vector2D<int>[] cloudPositions_ = new Vector2D<int>[12];
    private Offscreen? offscreen_;

    private void ResetClouds()
    {
        (cloudPositions_[0], cloudPositions_[1], cloudPositions_[2]) = (new(40, -384), new(-96, -297), new(189, -274));
        // y counts from the lower edge, so it's negative. Cloud 3 gets x = 291 % 240 - 40 = 11 and
        // y = -460, and each further one lies 76 higher, up to -1068.
        for (int i = 3; i < cloudPositions_.Length; i++) cloudPositions_[i] = new(i * 97 % 240 - 40, -384 - (i - 2) * 76);
    }

    private void UpdateClouds()
    {
        for (int i = 0; i < cloudPositions_.Length; i++)
        {
            // The remainder is also the cloud's picture, so each kind has its own speed: kind 0
            // moves in every frame, kind 1 in every second and kind 2 in every third.
            if (loop_ % (i % CloudKinds + 1) != 0) continue;
            ref Vector2D<int> cloud = ref cloudPositions_[i];
            // A cloud that has reached -160 starts again 50 beyond the right edge.
            cloud = new Vector2D<int>(cloud.x < -159 ? view_.GetGameWidth() + 50 : cloud.x - 1, cloud.y);
        }
    }

    private void SetBlur(int strength)
    {
        if (offscreen_ == null) return;
        offscreen_.Blur = strength > 0;
        offscreen_.BlurCount = strength;
    }

    /// <summary>
    /// The same size as the game's area, so Draw can copy the picture to 0, 0 without scaling.
    /// </summary>
    public void GetLayoutMethod(out int width, out int height, out Image.Format format, out Image.Filter filter)
    {
        var view = GameView.GetInstance();
        (width, height, format, filter) = (view.GetGameWidth(), view.GetGameHeight(), Image.Format.ARGB32, 0);
    }

    public bool DynamicRender(Graphics g, Offscreen offscreen)
    {
        // Without the title's resources nothing is painted, and false tells the caller so.
        if (resTitle_ is not { } res) return false;
        int w = view_.GetGameWidth(), h = view_.GetGameHeight();
        g.SetOrigin(0, 0);
        // In a very high window the sky goes on above the picture.
        g.FillRect(0, 0, w, h, skyColor_);
        // From here on the order runs from back to front: the hill covers the birds and the
        // clouds, while people and leaves pass in front of it and behind the fence.
        DrawWide(g, res, ResTitle.Landscape);
        for (int i = 0; i < cloudPositions_.Length; i++)
            res.DrawSeb(g, cloudPositions_[i].x, h + cloudPositions_[i].y, ResTitle.Clouds, i % CloudKinds);
        DrawDecoObject(g, DECO_OBJ_TYPE_BIRD);
        DrawWide(g, res, ResTitle.Hill);
        DrawDecoObject(g, DECO_OBJ_TYPE_HUMAN);
        DrawDecoObject(g, DECO_OBJ_TYPE_LEAF);
        res.DrawSeb(g, w, h, ResTitle.Fence);
        res.DrawSeb(g, (w - 240) / 2, h, ResTitle.CloudBank, frame2_);
        if (w <= 240) res.DrawSeb(g, (w - 240) / 2, 0, ResTitle.CloudsTop);
        return true;
    }

    /// <summary>Beyond its edges the picture is mirrored, again and again, so that it fits together.</summary>
    private void DrawWide(Graphics g, ResourceManager res, int sebId)
    {
        int w = view_.GetGameWidth(), h = view_.GetGameHeight(), centre = w / 2;
        res.DrawSeb(g, centre, h, sebId);
        // Nothing is repeated until the window is about as wide as the picture. At a width of 1600
        // the centre is 800 and the picture ends at 1440, so one strip on each side is enough; the
        // next would begin at 1840.
        for (int i = 0, edge = PictureWidth / 2; centre + edge < w + 1; i++, edge += SideWidth)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                bool isMirrored = i % 2 == 0;
                // Strip 0 shows the outer 400 of the mirrored picture, whose centre lies 1280 from
                // the middle. Strip 1 shows the same 400 unmirrored, with the centre at 1040 + 400
                // - 640 = 800. Neighbours thus meet at the same column of the picture.
                int shift = isMirrored ? edge + PictureWidth / 2 : edge + SideWidth - PictureWidth / 2;
                g.PushClip(side > 0 ? centre + edge : centre - edge - SideWidth, 0, SideWidth, h);
                if (isMirrored) g.SetFlipMode(Graphics.FLIP_HORIZONTAL);
                res.DrawSeb(g, centre + side * shift, h, sebId);
                g.SetFlipMode(Graphics.FLIP_NONE);
                g.PopClip();
            }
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
            // With nothing to load the work counts as done, hence 100; 30 of 40 gives 75. States
            // without a count pass -1.
            int rate = state_ is STATE_LOAD2 or STATE_ATLAS ? loadMax_ == 0 ? 100 : loadCnt_ * 100 / loadMax_ : -1;
            ConnectForm.DrawLoading(g, kind, rate, isFirstGame_ ? HintsData.FLAG_FIXED_AT_FIRST_GAME : 0);
            return;
        }
        if (offscreen_ is { IsEmpty: false }) g.DrawImage(offscreen_.Image, 0, 0);
        if (state_ < STATE_BLUR_OUT) DrawLoading(g);
        else if (state_ == STATE_BLUR_OUT)
        {
            ext.util.Lib.DrawScreenFilter(g, veilColor_, darkAlpha_);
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
        ext.util.Lib.DrawScreenFilter(g, veilColor_, darkAlpha_);
        if (resLoad_ != null)
        {
            var matrix = new Matrix();
            // 16 steps of 22.5 degrees make a full turn. Turning and shrinking both keep the point
            // 32, 32 in place, and the move then brings it to x, y, so the order of the three
            // calls matters.
            matrix.PostRotate(22.5f * (loop_ % 16), 32, 32);
            matrix.PostScale(0.25f, 0.25f, 32, 32);
            matrix.PostTranslate(x - 32, y - 32);
            g.PushMatrix(matrix);
            resLoad_.DrawSeb(g, 0, 0, SebIndicator);
            g.PopMatrix();
        }
        // Here a maximum of 0 means that the count isn't known yet, so it shows 0 and avoids a
        // division by zero.
        float percent = loadMax_ == 0 ? 0 : loadCnt_ * 100f / loadMax_;
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(LT("読み込み中({0:f2}%)").FormatWith(percent).Replace('.', Language.DecimalSeparator), x, y + 32, RibbonShade, Graphics.ANCHOR_CENTER);
        // The request to wait, with its spinner, appears only while this setting is 0.
        if (apdat_.sysSave.ints![AppData.SYSSAVEI_IMAGE_ATLAS_ENABLE] != 0) return;
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(LT("しばらくお待ちください") + " " + Spinner[loop_ % Spinner.Length], x, y + 52, ext.util.Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.PopFont();
    }

    private void DrawTitle(Graphics g)
    {
        // When Migration returns false, the logo and the menu are left out for this frame.
        if (!Migration.GetInstance().Draw(g)) return;
        int x = view_.GetGameWidth() / 2;
        // The logo bobs by at most 2 either way, and the line on its ribbon moves with it.
        // DrawLocalTitle uses logoY_ itself, so its plaque stays still.
        int logoY = logoY_ + (int)(2 * FastMath.Sin(loop_ * 10));
        resTitle_?.DrawScaledSeb(g, x, logoY, ResTitle.Logo, 50);
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        g.DrawStringBold(LT("A KINGDOM IN TRIPLICATE"), x, logoY + RibbonY, RibbonShade, Centred);
        g.PopFont();
        if (state_ == STATE_MENU && !Language.Japanese() && Language.GetLanguageCode() is { Length: > 0 } code && code != "en-US" && !code.StartsWith('*'))
            DrawLocalTitle(g);
        // Below another form the logo stays, but the buttons go, and with them their touch areas.
        if (formMan_.GetTopForm() != this) return;
        if (state_ == STATE_TITLE_IN) GameView.AddTouch(GameView.ID_DLGCMD);
        DrawMenuButton(g, LT(apdat_.SaveDataExists() ? "Continue" : "スタート"), 0, x, menuY_);
        Migration.DrawButton(g, TransferX, ButtonY - 12);
        LanguageForm.DrawButton(g, Restart, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP);
    }

    /// <summary>Where the language has other letters, the game's name also stands in these, below the logo.</summary>
    private void DrawLocalTitle(Graphics g)
    {
        string title = LT(cfg.MyConfig.APPLI_TITLE);
        // A text that comes back unchanged has no translation, so there's nothing to add to the
        // logo.
        if (title == cfg.MyConfig.APPLI_TITLE) return;
        g.PushFont(10);
        int centre = view_.GetGameWidth() / 2, width = g.StringWidth(title) + 16, y = logoY_ + 100;
        // The | sets the top eight bits, the alpha of an ARGB colour, so the box is opaque:
        // 0x80123456 would become 0xFF123456. The 16 added to the width leaves 8 on each side of
        // the text.
        ext.util.Lib.FillBox3(g, centre - width / 2, y, width, g.GetFont(null).GetHeight() + 6, RibbonShade | ~0xFFFFFF, plaqueRim_, versionGround_);
        g.DrawString(title, centre, y + 3, Graphics.ANCHOR_CENTER, AppData.ColorWhite);
        g.PopFont();
    }

    public void DrawMenuButton(Graphics g, string text, int index, int x, int y)
    {
        // The touch value is MENU + index, so each button needs its own index.
        resTitle_?.DrawTouchButton(g, GameView.ID_MAINMENU, x, y, ResTitle.MenuButton, 0, MENU + index, Centred);
        g.PushFont(16);
        g.SetColor(AppData.ColorBlack);
        g.DrawStringBold(text, x, y, AppData.ColorWhite, Centred);
        g.PopFont();
    }

    /// <summary>Where the button for a transfer stands: in the corner, or left of the button for the language if there's one.</summary>
    private int TransferX => view_.GetGameWidth() - (Language.IsLanguageSwitch() ? 60 : 30);

    private void DrawFooter(Graphics g)
    {
        int x = view_.GetGameWidth() / 2, bottom = view_.GetGameHeight();
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        if (FriendData.GetFriendID() is { Length: > 0 } id)
            g.DrawStringBold(LT("フレンドID：「<0>」", id), x, bottom - 34, ext.util.Lib.BLACK, Graphics.ANCHOR_CENTER);
        Duzarezu.DrawPrivacyPolicy(g, 5, 5, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
        // Drawn only while this form is on top and no migration has started. At a width of 240
        // with a language button, TransferX is 180: the button stands at 164 beside the one for a
        // transfer, or at 192 without it.
        if (formMan_.GetTopForm() == this && !Migration.IsMigrationStarted() && Duzarezu.resource is { } library)
            apdat_.DrawButtonSeb(g, library, Duzarezu.BUTTON_STORAGE_DELETE, 0, TransferX + (Migration.IsAvailable ? -16 : 12), ButtonY, 24, 0.5f, buttonH: 24,
                view_, buttonValue: DeleteValue);
        g.PopFont();
    }

    /// <summary>The bar at the screen's lower edge, with the game's version. People walk above it.</summary>
    public void DrawBottomBar(Graphics g, int x, int y)
    {
        // The border's own height is subtracted, so y is the lower edge of the bar and not its
        // top.
        if (resTitle_?.seb[ResTitle.LowerBorder].GetSprite(0, 0) is not { } border) return;
        resTitle_.DrawSebAcross(g, x, y - border[Seb.SP_H], ResTitle.LowerBorder);
        if (state_ != STATE_MENU) return;
        g.PushFont(10);
        // The last two digits are the minor version, padded with a zero: 105 becomes "ver 1.05".
        string version = $"ver {AppData.APPLI_VERSION / 100}.{AppData.APPLI_VERSION % 100:00}";
        int width = g.StringWidth(version) + 8, centre = view_.GetGameWidth() / 2;
        g.FillRect(centre - width / 2, y - 9, width, 9, versionGround_);
        g.DrawString(version, centre, y - 10, Graphics.ANCHOR_CENTER, AppData.ColorWhite);
        g.PopFont();
    }
}
