/*
 * Lets the player pay to give a resident more life, or part with them for good. The scene has four
 * steps: choosing, praying, revived and thanks. GoToStep changes step_ and restarts frame_, and
 * OnUpdate decides by frame_ when to go on. A farewell closes the menu from the first step, while
 * a revival runs to the last one, where a key press saves and closes. OnDraw reads the same two
 * fields, so picture and logic stay in time.
 */
namespace form;

/// <summary>A priest may give somebody new lives, for glints.</summary>
[Menu(SubForm.TYPE_REVIVAL, Window = AppData.WINDOW_NONE)]
public sealed class Revival(Entity resident, Entity priest) : SubForm
{
    /// <summary>
    /// The order matters, as the steps are compared by size: up to PrayStep the coffin is drawn,
    /// and from RevivedStep the feathers move.
    /// </summary>
    private const int ChooseStep = 0, PrayStep = 1, RevivedStep = 2, ThankStep = 3;

    private static readonly int tombBorder1_ = Graphics.GetColorOfRGB(178, 161, 126), tombBorder2_ = Graphics.GetColorOfRGB(253, 250, 218),
        tombFill_ = Graphics.GetColorOfRGB(111, 94, 65);

    private readonly Entity resident_ = resident;
    private readonly Entity priest_ = priest;
    private int step_;

    public override bool IsAsking => step_ == ChooseStep;

    protected override void OnInit()
    {
        InitFeatherStorm(new Rect(2, 28, 232, 117), 32);
        apdat_.ReserveAutoSave();
    }

    /// <summary>The focus frame begins at the button for the revival: the other one is a farewell for good.</summary>
    public override long FirstTouch => TouchComponent.GetKey(GameView.ID_KEYCLICK, GameView.VALUE_KEY | KEY_BIT_USER1);

    /// <summary>
    /// Gives both the price on the button and the amount asked for, so the two agree.
    /// </summary>
    public int CalcRevivalCost(Entity ent) => ent.human.job.CalcRevivalCost();

    protected override void OnUpdate()
    {
        frame_ = (frame_ + 1) % int.MaxValue;
        if (step_ >= RevivedStep) UpdateFeatherStorm(step_ == RevivedStep);
        switch (step_)
        {
            case ChooseStep:
                if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) AskToRevive(CalcRevivalCost(resident_));
                else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) AskToGiveUp();
                break;
            case PrayStep:
                // frame_ grows by 1 from 0, so it is 15 just once in this step and the sound plays
                // once.
                if (frame_ == 15) apdat_.PlaySe(Sounds.SeCapstoneBHp);
                if (frame_ > 70) GoToStep(RevivedStep, Sounds.SeHeal);
                break;
            case RevivedStep:
                if (frame_ > 10) GoToStep(ThankStep, NewsSe);
                break;
            // Keys count only from frame 11 on, so an early press does not close the menu.
            case ThankStep when frame_ > 10 && canvas_.CheckKeyPulse(Canvas.KEY_SELECT):
                SaveAndPop();
                break;
        }
    }

    private void AskToRevive(int glints) => AskToPay(glints, () =>
    {
        // The life is added before the prayer begins; the later steps only show the revival until
        // SaveAndPop ends the menu.
        Param.AddValue(resident_, Param.Life, Define.REVIVAL_ADD_VAULE);
        GoToStep(PrayStep, DoneSe);
        SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
    });

    private void AskToGiveUp() => Push(MakeDialog(AskToLeaveForGood(LT("<0>さんと\nお別れします\n<co=d94646>※戻ってこれなくなります</co>", resident_.human.name),
        "Say goodbye to <0>?", resident_), ButtonHaiIIe, method: result =>
    {
        if (result != Yes) return;
        LeaveForGood(resident_);
        Pop();
    }));

    /// <summary>
    /// The two fields change together because each step's limits count from its own start. With a
    /// frame_ left over from a long choice, the prayer would be past its limit of 70 at once.
    /// </summary>
    private void GoToStep(int step, int se)
    {
        (step_, frame_) = (step, 0);
        apdat_.PlaySe(se);
    }

    protected override void OnDraw(Graphics g)
    {
        Entity human = resident_;
        bool isGone = step_ <= PrayStep;
        DrawWindow(g, "");
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("寿命"), 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.ClipRect(2, 28, 232, 118);
        if (isGone) g.PushRenderMode(Graphics.OP_REPL, 128, 128);
        g.DrawScaledImage(apdat_.resEvent.GetImage(ResEvent.Images.StripNormalPicture), 2, 28, 232, 118, 0, 0, 232, sheight: 118);
        if (isGone) g.PopRenderMode();
        // Without a town the first line is empty but not left out, so the name and the job keep
        // their places at 49 + 17 = 66 and 49 + 34 = 83.
        if (step_ == ChooseStep) DrawPlate(g, [human.resident?.town?.town.name ?? "", human.human.name, human.human.jobName]);
        if (isGone) apdat_.resCom.DrawSebEx(g, 120, 102, ResCom.Coffin, 0, anchor: Graphics.ANCHOR_CENTER);
        else DrawHuman(g, human, 120, 142, 0, ResChara.Cheer, Direction.DOWN, loopCounter_);
        DrawPriest(g);
        if (step_ == PrayStep) DrawLight(g);
        if (!isGone) DrawFeatherStorm(g, origin: true);
        g.PopClip();
        if (step_ == ChooseStep)
        {
            DrawRevivalButton(g, LT("寿命+<0><br><br><pic=money><1>", [Define.REVIVAL_ADD_VAULE, CalcRevivalCost(human)]), 37, Canvas.KEY_USER1);
            DrawRevivalButton(g, LT("あきらめる"), 119, Canvas.KEY_USER2);
        }
        else if (step_ == ThankStep)
        {
            // The clip grows downwards by 2 pixels a frame, so the line comes into view gradually:
            // its centre at 173 lies 25 below the top and is reached at frame 13.
            g.ClipRect(2, 148, 232, 2 * frame_);
            g.SetColor(Lib.WHITE);
            g.DrawStringBold(LT("<0>は復活した!", human.human.name), 120, 173, AppData.ColorBlack, Centre);
            g.PopClip();
            AddScreenTouch(g);
        }
    }

    private static void DrawPlate(Graphics g, string[] lines)
    {
        Lib.FillBox3(g, 16, 35, 207, 61, tombBorder1_, tombBorder2_, tombFill_);
        g.SetColor(Lib.WHITE);
        for (int i = 0; i < lines.Length; i++) g.DrawStringBold(lines[i], 120, 49 + 17 * i, Lib.BLACK, Centre);
    }

    /// <summary>
    /// While praying, the frame stops at the last one of the pose, so the gesture plays once and is
    /// then held. The other poses run on with loopCounter_.
    /// </summary>
    private void DrawPriest(Graphics g)
    {
        (int pose, int frame) = step_ switch
        {
            PrayStep => (ResChara.Magic, Math.Min(frame_, apdat_.resChara.seb[ResChara.Magic].GetMaxFrame() - 1)),
            ThankStep => (ResChara.Cheer, loopCounter_),
            _ => (ResChara.Wait, loopCounter_),
        };
        DrawHuman(g, priest_, 216, 142, 0, pose, Direction.DOWN, frame);
    }

    private void DrawLight(Graphics g)
    {
        if (frame_ >= 10)
        {
            g.PushRenderMode(Graphics.OP_ADD, 255, 255);
            apdat_.resEffect.DrawSebEx(g, 120, Graph.Easing(-128, 28, 40, frame_ - 10, 100), ResEffect.LightBeam, frame: -1, anchor: Graphics.ANCHOR_CENTER);
            g.PopRenderMode();
        }
        // The flash flickers.
        if (frame_ > 50 && frame_ % 4 != 2) apdat_.DrawScreenFilter(g, Lib.WHITE, 200);
    }

    private void DrawRevivalButton(Graphics g, string text, int x, int key)
    {
        // The button is drawn without a text; the layout then puts it on top, in a box as large as
        // the button's image, so that it can have several lines and a picture.
        DrawButton2(g, "", x, 149, key, AppData.ColorBlack, seb: ResCom.ButtonTall, bold: false);
        short[] rect = apdat_.resCom.seb[ResCom.ButtonTall].GetBoundingRect(0);
        TextLayout.Draw(g, text, x, 149, rect[2], rect[3], AppData.ColorBlack, 2, anchor: Centre);
    }
}
