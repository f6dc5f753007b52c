/*
 * Shows a scene from an airship, the sea with a picture drawn over it, in a world that Init takes
 * from Worlds or creates and Finish destroys. Update reads the soft keys first, since they may
 * leave the form, and then runs the passes; each pass moves the cursor, but not the world.
 * DynamicRender paints the scene into the offscreen layer, and _draw brings it to the screen with
 * its overlays. Changes of state and camera touches go their own way here before they reach the
 * shared map code.
 */
using System.Numerics;

namespace form;

/// <summary>The view from an airship, which can be moved and zoomed like the realm's map. Going back leads to the realm.</summary>
public sealed class AirshipForm() : GameForm(AppData.FORMID_AIRSHIP)
{
    private const int Extent = 1440;
    /// <summary>
    /// How far the second copy of the picture lies to the right of the first and below it.
    /// </summary>
    private const int ShipStepX = 512, ShipStepY = 256;
    private const int SlowestFling = 10;

    private static readonly int[][] softLabels_ =
    [
        [AppData.SOFT_NONE, AppData.SOFT_MODORU, AppData.SOFT_NONE],
        [AppData.SOFT_NONE, AppData.SOFT_CLOSE, AppData.SOFT_MODORU],
        [AppData.SOFT_CLOSE, AppData.SOFT_MODORU, AppData.SOFT_NONE],
        [AppData.SOFT_NONE, AppData.SOFT_MODORU, AppData.SOFT_NONE],
        [AppData.SOFT_ROTATE, AppData.SOFT_MODORU, AppData.SOFT_NONE],
        [AppData.SOFT_NONE, AppData.SOFT_CLOSE, AppData.SOFT_MODORU],
        [AppData.SOFT_NONE, AppData.SOFT_MODORU, AppData.SOFT_NONE],
    ];

    protected override int[][] StateSoftLabels => softLabels_;

    /// <summary>
    /// The width grows with half the view, the height doesn't: a view 240 wide gives 1440 + 120 =
    /// 1560 by 1440.
    /// </summary>
    protected override (int Width, int Height) GetMapExtent(int viewWidth) => (Extent + viewWidth / 2, Extent);

    public override bool Init()
    {
        timeZoneColors_ = LightingSystem.GetTimeZoneColors(TIME_ZONE_COLOR_MAP);
        InitScreen();
        LoadPictures(AppData.RSRES_AIRSHIP, ref apdat_.resAirship_);
        // A form that still has its world keeps it; only the colours, the screen and the pictures
        // are set up again.
        if (world_ != null) return true;
        World world = world_ = Worlds.Instance.Airship ??= new World(Systems.Airship);
        // A loaded world already has its systems, realm and map, so it only goes through Init
        // again.
        if (!world.isLoaded)
        {
            world.AddSystems(Systems.CreateSystems(world));
            world.CreateRealm();
            world.CreateMap(AppData.MAP_SIZE, AppData.MAP_SIZE, ChipWidth, ChipHeight, STEP, STEP, AreaSize, AreaSize);
        }
        world.Init();
        return true;
    }

    public override bool Finish()
    {
        base.Finish();
        DisposePictures(AppData.RSRES_AIRSHIP, ref apdat_.resAirship_);
        // The world is dropped here and in Worlds as well; otherwise the next Init would pick up
        // the destroyed one.
        world_.Destroy();
        world_ = null!;
        Worlds.Instance.Airship = null;
        return true;
    }

    /// <summary>Unlike on the map, a change of state doesn't save the game.</summary>
    public override void ChangeState(int state)
    {
        PreChangeState();
        SetStateSoftLabel(state);
        (dialog_, state_, isBuildTrack_) = (null, state, false);
        ChangedState();
        // Makes the next DynamicRender that isn't skipped paint the static layer anew.
        isUpdateStaticRender_ = true;
    }

    // A frame

    public override bool Update()
    {
        update_ = (update_ + 1) % int.MaxValue;
        CheckSize();
        Shortcut.removeAllShortcuts();
        PushDelayed();
        apdat_.PlayBgm(Sounds.Main);
        // Noted before the keys and passes of this frame can change it.
        oldActive_ = Active();
        int passes = GetPasses();
        (errFunc_, errLine_) = (1, 0);
        // A value means that the form is being left, and the frame ends with it. Null lets the
        // frame go on, also after a step back or a change of state.
        if (CheckSoftKeys() is { } pushed) return pushed;
        RunPasses(passes);
        BeginMotion();
        // Counts the frames since the last pinch and stops at the limit, so the count doesn't grow
        // any further.
        if (!isPinch_ && pinchScaleFrame_ < PinchScaleHideFrame) pinchScaleFrame_++;
        if (touchCameraPoint_.Count > 0) touchCameraPoint_.RemoveAt(touchCameraPoint_.Count - 1);
        errFunc_ = -1;
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        MenuSystem menus = world_.GetSystem<MenuSystem>();
        if (state_ == STATE_MAIN) menus.DrawMenuOn();
        else menus.DrawMenuOff();
        return true;
    }

    protected override bool? CheckSoftKeys()
    {
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MENU)) return OpenMenu(SubForm.TYPE_MENU);
        if (apdat_.IsPushSoftLabel(AppData.SOFT_SAVE)) return OpenMenu(SubForm.TYPE_SAVE);
        bool isPlacing = state_ is STATE_BUILD or STATE_LAND_PLACE;
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            // While something is being placed, the back key only undoes that step and the airship
            // stays; otherwise it leads to the realm.
            if (!isPlacing) return formMan_.ChangeCurrentForm(apdat_.frmGame, async: false);
            GoBack();
        }
        else if (isPlacing && apdat_.IsPushSoftLabel(AppData.SOFT_CLOSE)) ChangeState(STATE_MAIN);
        return null;
    }

    /// <summary>The realm's time stands still.</summary>
    public override bool _update(int frameCount)
    {
        // An open dialog stops all movement but still reports success. From the second pass on,
        // another form on top gives false; the first pass doesn't check for that.
        if (dialog_ != null) return true;
        if (frameCount > 0 && formMan_.GetTopForm() != this) return false;
        apdat_.UpdateImageAnimations();
        // Tied to the first pass, so it happens once in a frame however many passes the game's
        // speed asks for, while the cursor moves in each.
        if (frameCount == 0) apdat_.ExecEvent(EventEveryFrame);
        MoveCursor(true);
        backScroll_ = (backScroll_ + 1) % int.MaxValue;
        return true;
    }

    // Touches

    public override bool OnTouchEvent(TouchEvent e)
    {
        // Other touches give true and are left to the caller; only those on the camera area are
        // used up here.
        if (e.component?.id != GameView.ID_CAMERA) return true;
        OnTouchCamera(e.type, 0, e);
        return false;
    }

    public override void OnTouchCamera(int type, int arg, TouchEvent e)
    {
        // TYPE_ON is held back from the shared camera code; all other types go through.
        if (type != TouchEvent.TYPE_ON) base.OnTouchCamera(type, arg, e);
    }

    /// <summary>
    /// The limit is compared with the squared length, which saves a root: (3, 0) gives 9 and no
    /// fling, (3, 1) gives 10 and keeps its speed.
    /// </summary>
    protected override Vector2 GetFling(int dx, int dy) => dx * dx + dy * dy < SlowestFling ? default : new Vector2(dx, dy);

    protected override void RegisterCamera(Graphics g)
    {
        const int flags = TouchOption.FLAG_TOP_PRIORITY | TouchOption.FLAG_CANCEL_SCREEN_LIMIT;
        // Once the first touch holds the camera, its area reaches far beyond the view and takes
        // top priority, so a drag goes on when the finger slides over a button or off the view.
        // Until then it covers just the view at the lowest priority, and buttons win.
        if (view_.CheckFirstTouch(GameView.ID_CAMERA))
            GameView.AddTouch(g, GameView.ID_CAMERA, -Far, -Far, 2 * Far, 2 * Far, 0, TouchOption.Drag(1, 1, flags));
        else GameView.AddTouch(g, GameView.ID_CAMERA, VIEW_X, VIEW_Y, VIEW_W, VIEW_H, 0, TouchOption.Drag(1, 1, TouchOption.FLAG_MIN_PRIORITY));
    }

    // The picture

    public override void _draw(Graphics g)
    {
        g.BeginGLRender(true);
        DrawOffscreen(g);
        DrawOverlayTopAlpha(g);
        GameView.AddDelayTouches(g);
        DrawDebugInfo(g);
        g.EndGLRender(false);
    }

    /// <summary>
    /// Paints nothing and only tells whether the layer is due; the whole scene is painted by
    /// DynamicRender.
    /// </summary>
    public override bool StaticRender(Graphics g, Offscreen layer) => NeedsRender(layer);

    public override bool DynamicRender(Graphics g, Offscreen layer)
    {
        if (!NeedsRender(layer)) return false;
        g.ClearClip();
        // Keeps the position for which this picture is painted; both transforms below are set from
        // it.
        drawn_ = Painted;
        // When the player moves the view, the sea moves along with the ship.
        DrawSeaAround(g, apdat_.resAirship.GetImage(ResAirship.Images.AirshipSea), VIEW_W, VIEW_H, -camX_, -camY_);
        layer.SetStaticsTransform(-drawn_.X, -drawn_.Y, 0, 1, 1);
        layer.SetDynamicsTransform(-drawn_.X, -drawn_.Y, 0, 1, 1);
        // The flag is cleared before the statics are painted, so a request made meanwhile isn't
        // lost.
        if (isUpdateStaticRender_)
        {
            isUpdateStaticRender_ = false;
            layer.RenderStatics();
        }
        // Comes after the sea, which would otherwise cover it. With the steps of 512 and 256, the
        // second copy continues the picture down to the right.
        for (int i = 0; i < 2; i++)
            g.DrawImage(apdat_.resAirship.GetImage(ResAirship.Images.AirshipPicture), VIEW_X - camX_ + i * ShipStepX, VIEW_Y - camY_ + i * ShipStepY);
        apdat_.ClearZSortObjects();
        return true;
    }
}
