/*
 * Runs a skirmish in a world that Init makes and Finish destroys; in between, the realm's world is
 * inactive and its offscreen picture is off. Each Update fits the view to the window, handles the
 * keys and the job list, and then lets Run advance the world. A touched job is kept in select_
 * until the select key sends it to the battle system.
 */
namespace form;

/// <summary>A skirmish at half size, and below it a button for each job that can be sent into it. The realm waits meanwhile.</summary>
public sealed partial class ExpeditionBattleForm : FightForm
{
    private const int SCALE = 50, JOB_BUTTON_WIDTH = 38, JOB_BUTTON_HEIGHT = 38;
    private const int Ground = 25;
    private const int GO_HOME = 1;

    private World world_ = null!;
    private ExpeditionBattleSystem expeditionBattleSystem_ = null!;
    private ScrollList scrollList_ = null!;
    private int loopCounter_, select_;
    /// <summary>
    /// The size last fitted, in dots of the offscreen picture. It starts at zero, so the first
    /// FitView does its work for any real window.
    /// </summary>
    private (int Width, int Height) size_;

    private ExpeditionBattleForm() : base(AppData.FORMID_EXPEDITION_BATTLE)
    {
    }

    /// <summary>Makes the screen; the caller pushes it.</summary>
    public static ExpeditionBattleForm Create() => AppData.GetInstance().frmExpeditionBattle_ = new ExpeditionBattleForm();

    public override bool Init()
    {
        base.Init();
        loopCounter_ = 0;

        world_ = new World(Systems.Expedition);
        world_.CreateMap(1, 1, 1, 1, 1, 1, 1, 1);
        world_.AddSystems(Systems.CreateSystems(world_));
        world_.Init();
        // Uses the cursor that base.Init has saved, and comes after the new world's Init so that
        // it has the last word on the view.
        KeepRealmInView();
        world_.GetSystem<CellCullingSystem>().AutoFill = false;
        expeditionBattleSystem_ = world_.GetSystem<ExpeditionBattleSystem>();
        LoadPictures(AppData.RSRES_EXPEDITION, ref apdat_.resExpedition_);
        offscreen_ = Offscreen.CreateOffscreen(DynamicRender, StaticRender, GetLayoutMethod, 0, 1);

        // Needs the world, its RenderSystem and the list of jobs, so it can't come earlier.
        FitView();
        Worlds.Instance.Main.Active = false;
        Worlds.Instance.ExpeditionBattle = world_;
        apdat_.frmGame.DisableOffscreen();
        apdat_.ClearZSortObjects();
        return true;
    }

    /// <summary>Fits the view to the window's size: the fight in the middle, and as many job buttons as have room below it.</summary>
    private void FitView()
    {
        // Update calls this in each frame, so an unchanged size ends it here. A new size builds a
        // new list, and the old one's scroll position isn't carried over.
        if (size_ == (GetGameWidth(), GetGameHeight())) return;
        size_ = (GetGameWidth(), GetGameHeight());
        // Leaves 25 dots of the enlarged picture below the offset: a height of 542 gives 517.
        world_.GetSystem<RenderSystem>().offsetY = size_.Height - Ground;
        world_.camera.position.x = -ExpeditionBattleSystem.GetLaneLeft(size_.Width);
        // Three dots stay free at either side. Each button takes 38 + 1 dots, so a screen 240 wide
        // has room for 234 / 39 = 6 of them, or fewer if there are fewer jobs.
        int jobs = expeditionBattleSystem_.Jobs.Length, room = view_.GetGameWidth() - 6;
        scrollList_ = new ScrollList(Math.Min(room / (JOB_BUTTON_WIDTH + 1), jobs), 1, jobs, jobs, JOB_BUTTON_HEIGHT, 0, GameView.VALUE_SELECT, 1,
            drawsScrollBar: true)
            .SetElementSize(JOB_BUTTON_WIDTH, JOB_BUTTON_HEIGHT).SetListAreaWidthMax(room).SetOrientation(ScrollList.OrientationHorizontal)
            .SetScrollBarOffset(1);
    }

    public override bool Finish()
    {
        base.Finish();
        DisposePictures(AppData.RSRES_EXPEDITION, ref apdat_.resExpedition_);
        // Destroys the skirmish's world, wakes the realm and restores its cursor. The two
        // references are cleared afterwards, so that nothing reaches the finished skirmish through
        // them.
        ReturnToRealm(world_);
        apdat_.frmExpeditionBattle_ = null;
        Worlds.Instance.ExpeditionBattle = null;
        apdat_.frmGame.EnableOffscreen();
        return true;
    }

    public override bool Update()
    {
        base.Update();
        FitView();
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        // Pushing the dialog ends this update early, so the world doesn't advance in that frame.
        // GO_HOME is the second of the two labels, counted from 0.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1))
            return Push(SubForm.MakeDialog("※DEBUG<br>メインワールドへ帰りますか?", "キャンセル\t帰る", method: result =>
            {
                if (result == GO_HOME) Pop();
            }));
        scrollList_.Update(true);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) expeditionBattleSystem_.OnPushJobButton(select_);
        // The speed that the player has set for the realm doesn't count here.
        Run(world_, GetPasses(1));
        return true;
    }

    // Touches

    private static bool IsJob(int type) => (type & ~0xFFFF) == GameView.VALUE_SELECT;

    /// <summary>
    /// The low 16 bits are masked off before the comparison, so VALUE_SELECT | 3 is a job just as
    /// VALUE_SELECT is.
    /// </summary>
    public override int GetTouchValue(int type, int index) => IsJob(type) ? select_ : base.GetTouchValue(type & ~0xFFFF, index);

    public override void SetTouchValue(int type, int value)
    {
        if (IsJob(type)) select_ = value;
        else base.SetTouchValue(type & ~0xFFFF, value);
    }

    /// <summary>
    /// Gives false only for touches on the camera area, which scroll the job list here instead of
    /// moving a view. An event without a component is left alone.
    /// </summary>
    public override bool OnTouchEvent(TouchEvent e)
    {
        if (e.component is not { } touched) return true;
        if (e.type == TouchEvent.TYPE_CLICK) GameView.AddEffect(TouchEffect.ID_BUTTON, e.x - Ripple, e.y - Ripple, GameView.TEX_TOUCH, touched);
        if (touched.id is GameView.ID_LIST or GameView.ID_LIST_REPEAT) scrollList_.OnTouchList(e.type, touched.value, e);
        if (touched.id != GameView.ID_CAMERA) return true;
        scrollList_.OnTouchCamera(e.type, touched.value, e);
        return false;
    }

    public override string ToString() => "ExpeditionBattleForm";
}
