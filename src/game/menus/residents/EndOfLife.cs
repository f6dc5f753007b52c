/*
 * Plays a short scene in two halves, first the resident collapsing, then a few lines on how it
 * happened, and afterwards settles what becomes of them. step_ moves through seven consecutive
 * steps and frame_ counts the updates within one, while OnDraw derives the fades from both. Fades
 * pass by themselves, the steps between them wait for a tap. After the last fade Decide closes the
 * scene and either opens the revival at a church or lets the resident go.
 */
namespace form;

/// <summary>Somebody has used up their lives. Where there's a church, a priest may help; else they are gone.</summary>
[Menu(SubForm.TYPE_END_OF_LIFE, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class EndOfLife(Entity resident) : SubForm
{
    private const int END_OF_LIFE_STEP_1_FADE_IN = 0, END_OF_LIFE_STEP_1_1 = 1, END_OF_LIFE_STEP_1_2 = 2, END_OF_LIFE_STEP_1_FADE_OUT = 3,
        END_OF_LIFE_STEP_2_FADE_IN = 4, END_OF_LIFE_STEP_2 = 5, END_OF_LIFE_STEP_2_FADE_OUT = 6;

    private const int LifeFadeFrames = 20, Priests = 11, LineHeight = 14;

    private readonly Entity resident_ = resident;
    /// <summary>
    /// The spread runs Tell to its end at once, so the lines are fixed when the scene is created
    /// and don't follow later changes to the resident or the towns.
    /// </summary>
    private readonly string[] story_ = [.. Tell(resident)];
    /// <summary>
    /// Kept apart from frame_, which starts anew with each step: the fall has to stay finished
    /// while its half of the scene fades out.
    /// </summary>
    private int fallFrame_;
    private int step_;

    /// <summary>By whom a resident was beaten, and in or near which town. The resident still lies where it happened.</summary>
    private static IEnumerable<string> Tell(Entity human)
    {
        yield return LT("寿命が尽きました…");
        if (AISystem.GetWhoFelled(human) is { } monster) yield return LT("Beaten by <0>", monster.name);
        TownSystem towns = human.world.GetSystem<TownSystem>();
        (int xi, int yi) = (human.cell.xi, human.cell.yi);
        // A town that holds the cell comes first, else the nearest one at any distance. If there's
        // none, the line is left out, so the story has one to three lines.
        if (towns.SearchTown(xi, yi) is { } here) yield return LT("in <0>", here.town.shownName);
        else if (towns.SearchNearestTown(xi, yi, limitsOfDistance: false) is { } near) yield return LT("near <0>", near.town.shownName);
    }

    protected override void OnUpdate()
    {
        switch (step_)
        {
            case END_OF_LIFE_STEP_1_1:
                if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
                // frame_ needs no reset here, because GoOn set it to 0 and this step doesn't count
                // it.
                step_++;
                apdat_.PlayJingle(Sounds.JingleSad);
                return;
            case END_OF_LIFE_STEP_1_2 or END_OF_LIFE_STEP_2:
                fallFrame_ = Math.Min(fallFrame_ + 1, LifeFadeFrames);
                // The first 20 updates only count, so a hasty tap can't skip the fall or the
                // story.
                if (frame_ < LifeFadeFrames) frame_++;
                else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) GoOn();
                return;
            default:
                // The old value is compared, so frames 0 to 20 return and the 22nd update ends the
                // fade.
                if (frame_++ <= LifeFadeFrames) return;
                if (step_ == END_OF_LIFE_STEP_2_FADE_OUT) Decide(resident_);
                else GoOn();
                return;
        }

        void GoOn() => (step_, frame_) = (step_ + 1, 0);
    }

    private void Decide(Entity human)
    {
        // The scene is taken off first, so that the revival pushed below isn't what gets popped.
        Pop();
        if (!human.IsAlive()) return;
        // A resident without a town, or whose town is destroyed, gets an empty array and so goes
        // straight to LeaveForGood.
        Entity[] churches = human.resident.town is { isDestroyed: false } town
            ? [.. world_.GetSystem<LandSystem>().EnumerateLandsHasAvailableStudio(town, HouseData.CATEGORY_CHURCH, Priests)
            .Where(land => land.land.owner.IsAlive())] : [];
        // The filter above kept only churches with a living owner, so the owner can be handed on.
        // Among several, chance decides.
        if (churches.Length > 0) apdat_.Push(CreateRevival(human, churches[Random.Rand(churches.Length)].land.owner!));
        else LeaveForGood(human);
    }

    protected override void OnDraw(Graphics g)
    {
        int step = step_;
        apdat_.SetOffsetPosCenter(g, 240, 64);
        // The background fades only at the very start and end, and stays opaque while the two
        // halves change places.
        PushFade(g, GetFade(END_OF_LIFE_STEP_1_FADE_IN, END_OF_LIFE_STEP_2_FADE_OUT));
        apdat_.resCom.DrawSebAcross(g, 0, 0, ResCom.FarewellStrip);
        g.PopRenderMode();
        g.PushFont(10);
        g.SetColor(AppData.ColorWhite);
        if (step <= END_OF_LIFE_STEP_1_FADE_OUT)
        {
            PushFade(g, GetFade(END_OF_LIFE_STEP_1_FADE_IN, END_OF_LIFE_STEP_1_FADE_OUT));
            DrawFalling(g, resident_);
            g.PopRenderMode();
            if (step == END_OF_LIFE_STEP_1_2) DrawFukidashiMini(g, LT("うっ…"), 120, 15 + Bob);
            g.DrawStringBold(LT("<0>の<1>さん", [resident_.resident?.town?.town.shownName ?? "", resident_.human.name]), 120, 50,
                AppData.ColorBlack, Graphics.ANCHOR_CENTER);
        }
        else
        {
            // With three lines the heights are 14, 38 and 52.
            PushFade(g, GetFade(END_OF_LIFE_STEP_2_FADE_IN, END_OF_LIFE_STEP_2_FADE_OUT));
            // The first line stands in the sky, the others below the roofs.
            for (int i = 0; i < story_.Length; i++) g.DrawStringBold(story_[i], 120, i == 0 ? 14 : 24 + LineHeight * i, AppData.ColorBlack, Centre);
            g.PopRenderMode();
        }
        g.PopFont();
        AddScreenTouch(g);
    }

    /// <summary>How opaque something is, up to 255, that fades in during one step and out during another.</summary>
    private int GetFade(int inStep, int outStep) => step_ == inStep ? Graph.Easing(0, 255, LifeFadeFrames, frame_, 80)
        : step_ == outStep ? Graph.Easing(255, 0, LifeFadeFrames, frame_, 80) : 255;

    private void DrawFalling(Graphics g, Entity human)
    {
        bool isDown = step_ >= END_OF_LIFE_STEP_1_2;
        if (isDown)
        {
            var matrix = new Matrix();
            // The turn counts from 0 to 10 while fallFrame_ goes from 10 to 20. It leads from 360
            // degrees, which looks upright, to 270, a quarter turn about the point (120, 35).
            matrix.PostRotate(Graph.Easing(360, 270, 10, fallFrame_ - 10, -80), 120, 35);
            g.PushMatrixOfPlace(matrix);
        }
        // Frame 0 keeps the figure still once it has fallen; before that it moves with
        // loopCounter_.
        DrawHuman(g, human, 120, 38, 0, ResChara.ArmedWait, Direction.RIGHT, isDown ? 0 : loopCounter_);
        if (isDown) g.PopMatrixOfPlace();
    }
}
