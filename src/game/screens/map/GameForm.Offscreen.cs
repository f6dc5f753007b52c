namespace form;

// The layer that holds the map. What doesn't move is drawn into it only when something has changed.
public partial class GameForm
{
    private const int SeaWidth = 120, SeaHeight = 200, SeaPasses = 240, FramesToSettle = 20, FramesToSharpen = 3;

    private static readonly int seaColor_ = Color(29, 79, 108, 255);

    /// <summary>All screens with a map share one layer.</summary>
    public static Offscreen? offscreen_;

    public Image.Format offscreenImageFormat_ = Image.Format.ARGB32;
    /// <summary>The zoom at which the map was last drawn. If the zoom has changed since, the map is drawn anew even behind a menu.</summary>
    private int drawnScale_;
    /// <summary>
    /// Whether the map must be drawn anew although a menu lies over it: the window's size or the zoom has changed, the menu shows the map sharp, or the game
    /// has only just been loaded.
    /// </summary>
    private bool isOutdated_;
    /// <summary>
    /// If a menu opens before the map's first updates, the map is drawn anew behind it for some frames, as parts of the map can still be missing. This counts
    /// those frames.
    /// </summary>
    private int coveredFrames_;
    private int sharpFrames_;
    /// <summary>
    /// Whether what is to be drawn has been listed anew since the map was last drawn. If not, the list may still have the fighters of a battle.
    /// </summary>
    private bool isListed_;

    public void InitOffscreen()
    {
        if (offscreen_ != null) return;
        offscreenImageFormat_ = Image.Format.ARGB32;
        app_.RunOnUiThread((Action)(() => offscreen_ = Offscreen.CreateOffscreen(DynamicRender, StaticRender, GetLayoutMethod, 0, 1)), wait: true);
    }

    public void DisposeOffscreen()
    {
        offscreen_?.Dispose();
        offscreen_ = null;
    }

    public void EnableOffscreen()
    {
        if (offscreen_ != null) offscreen_.Enabled = true;
    }

    public void DisableOffscreen()
    {
        if (offscreen_ != null) offscreen_.Enabled = false;
    }

    public void ResetOffscreen()
    {
    }

    /// <summary>
    /// The layer is as large as the view when it's zoomed out as far as possible. At other zooms that leaves room around the view, for ground that's about to
    /// be seen.
    /// </summary>
    public void GetLayoutMethod(out int width, out int height, out Image.Format format, out Image.Filter filterMode)
    {
        int scale = GetScaleMin();
        width = surface.GameView.GetInstance().GetGameWidth() * 100 / scale + 1;
        height = surface.GameView.GetInstance().GetGameHeight() * 100 / scale + 1;
        format = offscreenImageFormat_;
        filterMode = 0;
    }

    /// <summary>While another screen covers the map, the map's last picture stays.</summary>
    protected bool NeedsRender(Offscreen layer) =>
        (shouldDraw_ || isOutdated_ || layer.IsEmpty || Active()) && !apdat_.IsTopForm(AppData.FORMID_EXPEDITION_BATTLE);

    public virtual bool StaticRender(Graphics g, Offscreen layer)
    {
        if (!NeedsRender(layer)) return false;
        apdat_.DrawStatics(g, world_.GetSystem<RenderSystem>());
        return true;
    }

    /// <summary>
    /// Some menus blur the map. If a menu that doesn't is open after such a menu has closed, the map behind it becomes sharp only after some frames, so that it
    /// doesn't flicker if the next menu blurs it again.
    /// </summary>
    private bool IsToBeSharp(Offscreen layer)
    {
        sharpFrames_ = layer is { IsBlurred: true, Blur: false } ? sharpFrames_ + 1 : 0;
        return sharpFrames_ > FramesToSharpen;
    }

    public virtual bool DynamicRender(Graphics g, Offscreen layer)
    {
        // No menu lies over the map any more, however the last one has gone.
        if (Active()) layer.Blur = false;
        isOutdated_ = !Active() && (IsResized || drawnScale_ != scale_ || IsToBeSharp(layer)
            || loopCounter_ < FramesToAppear && coveredFrames_++ < FramesToSettle);
        if (isOutdated_)
        {
            CheckSize();
            isUpdateStaticRender_ = true;
        }
        bool isCaptured = state_ == STATE_CAPTURE_EXE && formMan_.IsCapturing;
        if (!isOutdated_ && !isCaptured && !NeedsRender(layer)) return false;
        if (!Active()) BeginMotion();
        // What is to be drawn must be listed anew if a fight has emptied the list since the last update.
        if (isOutdated_ || isCaptured || !isListed_ || !Active())
        {
            apdat_.ClearZSortObjects();
            world_.GetSystem<CellCullingSystem>().LateUpdate();
            world_.GetSystem<MapChipColorSystem>()?.LateUpdate();
            world_.GetSystem<RenderSystem>().LateUpdate();
        }

        drawnScale_ = scale_;
        (drawn_, wasMoving_) = (Painted, IsMoving);
        int width = GetGameWidth(), height = GetGameHeight();
        g.ClearClip();
        DrawBackground(g, width, height);
        layer.SetStaticsTransform(-drawn_.X, -drawn_.Y, 0, 1, 1);
        layer.SetDynamicsTransform(-drawn_.X, -drawn_.Y, 0, 1, 1);
        if (isUpdateStaticRender_)
        {
            isUpdateStaticRender_ = false;
            layer.RenderStatics();
        }
        (int viewWidth, int viewHeight) = (VIEW_W, VIEW_H);
        (VIEW_W, VIEW_H) = (width, height);
        try
        {
            apdat_.DrawZSortObjects(g, AppData.ZSOP_TYPE_DYNAMIC, 0);
            g.GetMeshManager().SetDepthLayer(apdat_.maxDepthLayer_ + 1);
            world_.DynamicDraw(g);
            g.GetMeshManager().CurrentDepthLayer++;
            // The soft light belongs to the window, so it's drawn later while the map moves. At rest it's painted with the map, which costs less.
            if (apdat_.IsPriorityDrawing() && !wasMoving_) DrawOverlayTopAlpha(g);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        finally
        {
            (VIEW_W, VIEW_H) = (viewWidth, viewHeight);
            apdat_.ClearZSortObjects();
            isListed_ = false;
        }
        return true;
    }

    /// <summary>The sea, in the light of the hour.</summary>
    private void DrawBackground(Graphics g, int width, int height)
    {
        g.PushBlendMode(Graphics.BLEND_LIGHT, Lib.AddColor(timeZoneColors_[TIME_ZONE_COLOR_MAP], 50, 50, 30));
        if (apdat_.IsPriorityPerformance() && apdat_.save.ints![AppData.SAVEI_RESOLUTION] == AppData.RESOLUTION_LOW)
            g.FillRect(drawn_.X, drawn_.Y, drawn_.Width, drawn_.Height, seaColor_);
        else DrawSeaAround(g, apdat_.resGame2.GetImage(ResGame2.Images.SeaStrip), width, height);
        g.PopBlendMode();
    }

    /// <summary>Fills the whole painted area with sea, in pieces of the given width and height.</summary>
    /// <param name="left">With <paramref name="top"/>: the upper left corner of one of the pieces, seen from the view's corner.</param>
    protected void DrawSeaAround(Graphics g, Image? sea, int width, int height, int left = 0, int top = 0)
    {
        for (int y = GetStart(drawn_.Y, top, height); y < drawn_.Y + drawn_.Height; y += height)
            for (int x = GetStart(drawn_.X, left, width); x < drawn_.X + drawn_.Width; x += width)
            {
                g.PushOrigin(x, y, concat: true);
                DrawSea(g, sea, width, height);
                g.PopOrigin();
            }

        static int GetStart(int painted, int piece, int length) => piece + (int)MathF.Floor((painted - piece) / (float)length) * length;
    }

    /// <summary>The sea drifts by the whole width of its picture, again and again.</summary>
    private void DrawSea(Graphics g, Image? sea, int width, int height)
    {
        int percent = backScroll_ / 2 % SeaPasses * 100 / SeaPasses;
        int offset = percent * SeaWidth / 100, split = width - width * percent / 100;
        g.DrawScaledImage(sea, 0, 0, split, height, offset, 0, SeaWidth - offset, sheight: SeaHeight);
        g.DrawScaledImage(sea, split, 0, width - split, height, 0, 0, offset, sheight: SeaHeight);
    }
}
