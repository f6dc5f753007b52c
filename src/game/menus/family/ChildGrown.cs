/*
 * Leads a child into adult life, one press of select per step. step_ goes from the news about the
 * parents, through the choice of a job, to the job's announcement, and a last press introduces the
 * new resident. The child changes only when the job menu returns a job, and the scene closes once
 * the resident's form is closed.
 */
using model.resident;

namespace form;

/// <summary>A child has grown up and takes up a job.</summary>
[Menu(SubForm.TYPE_CHILD_GROWN, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_FULL)]
public sealed class ChildGrown(Child child) : FamilyScene
{
    private readonly Child child_ = child;
    private int step_;
    private const int GrownTold = 0, GrownChooses = 1, GrownHasJob = 2;

    // The scene

    protected override void OnInit() => news_ = LT("<0>さん<br><1>さん<br>の子供が成長して…", [child_.Father?.Name ?? "", child_.Mother?.Name ?? ""]);

    protected override void OnUpdate()
    {
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        Child child = child_;
        if (step_ == GrownTold) (step_, news_) = (GrownChooses, LT("大人になる時が来た!"));
        else if (step_ == GrownChooses)
            apdat_.Push(CreateChildJobSelect(child), result =>
            {
                // No job was chosen, so step_ stays at GrownChooses and the next press of select
                // opens the job menu again.
                if (result == -1) return;
                world_.GetSystem<FamilySystem>().GrowToAdult(child, result);
                (step_, news_) = (GrownHasJob, LT("ﾗﾝｸ<0><br>職業  <1>  になった!",
                    [$"<pic=rank_{child.JobRank}>", FamilySystem.GetJobGroup(child, result)?.name ?? ""]));
            });
        else apdat_.Push(CreateNewResident(child.Entity!, null, NEW_RESIDENT_MODE_CHILD), _ => Pop());
    }

    protected override void OnDraw(Graphics g)
    {
        int centre = GetGameWidth() / 2, ground = GetGameHeight() - 84;
        g.PushOrigin(0, 0, concat: false);
        DrawMeadow(g);
        DrawFlash(g, centre, ground - 30, loopCounter_, 200, 128);
        // The pattern fails for a null entity as well as for a destroyed one, and the baby is
        // drawn in both cases.
        if (child_.Entity is { isDestroyed: false } adult) DrawHuman(g, adult, centre, ground, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, scale: 300);
        else DrawBaby(g, centre, ground - 30);
        DrawNewsText(g);
        g.PopOrigin();
    }
}
