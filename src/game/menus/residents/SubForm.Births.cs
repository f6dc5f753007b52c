/*
 * Plays two scenes of a child's life, the birth with its naming and the growing up with the choice
 * of a job. Each is a MenuMode whose Init, Update and Draw lead to the methods here, and the
 * Create methods set child_, and for a birth family_, which these rely on. processStep_ holds the
 * step reached and text_ the words on show; the select key leads from one step to the next. A
 * birth ends by saving and closing, while growing up passes through the job menu and ends when the
 * menu for the new resident closes.
 */
using lumet.tarn.m3d4.util3d;
using model.resident;

namespace form;

// A child is born and gets a name; later it grows up and takes up a job.
public sealed partial class SubForm
{
    private static readonly MenuMode humanBorn_ = new(TYPE_HUMAN_BORN)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_FULL,
        Init = form => form.InitHumanBorn(),
        Update = form => form.UpdateHumanBorn(),
        Draw = (form, g) => form.DrawHumanBorn(g),
    };

    private static readonly MenuMode childGrown_ = new(TYPE_CHILD_GROWN)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_FULL,
        Init = form => form.InitChildGrown(),
        Update = form => form.UpdateChildGrown(),
        Draw = (form, g) => form.DrawChildGrown(g),
    };

    /// <summary>
    /// Set when the name panel has been opened, so that the next update knows to look for its
    /// answer.
    /// </summary>
    private bool isNaming_;

    // The steps of the two.
    private const int ChildIsNameless = 0, ChildIsNamed = 1;
    /// <summary>
    /// Both scenes count in the same processStep_, so a number has its meaning only together with
    /// the type of the form.
    /// </summary>
    private const int GrownTold = 0, GrownChooses = 1, GrownHasJob = 2;

    public static SubForm CreateHumanBorn(Family family, Child child) => new(TYPE_HUMAN_BORN) { family_ = family, child_ = child };

    /// <summary>
    /// family_ stays unset in this scene; the parents' names come from the child instead.
    /// </summary>
    public static SubForm CreateChildGrown(Child child) => new(TYPE_CHILD_GROWN) { child_ = child };

    /// <summary>
    /// Offers the present name or else a generated one, which counts only when the panel hands it
    /// back. In Latin script a generated name is cut at its first space, so "Mina Berg" is offered
    /// as "Mina".
    /// </summary>
    public static void ShowChildNameInputPanel(Child child)
    {
        // A full-width character takes two places of MaxNameLength, so a limit of 12 would be told
        // as 6.
        string label = LT("子供の名前") + (Jp() ? LT("(全角<0>文字)", MaxNameLength / 2) : "");
        // Who can't type takes the name that's offered.
        string offered = child.Name ?? (Latin() ? NameData.GenerateName(child.Gender).Split(' ')[0] : NameData.GenerateName(child.Gender));
        // A null answer keeps the name as it was, which can mean that the child still has none.
        new MainPanel(label, offered, MaxNameLength).Show(AppData.canvas_, name => child.Name = name ?? child.Name);
    }

    // Born

    private void InitHumanBorn()
    {
        // A missing couple or parent leaves an empty name in the text.
        text_ = LT("<0>さん<br><1>さん<br><2>人目の子供がうまれました!",
            [family_!.Couple?.Resident1?.human.name ?? "", family_.Couple?.Resident2?.human.name ?? "", family_.BirthCount]);
        InitPaperStorm(null);
        apdat_.PlayJingle(Sounds.JingleHappy);
    }

    private void UpdateHumanBorn()
    {
        UpdatePaperStorm(true);
        // Without a name it doesn't go on.
        if (processStep_ == ChildIsNameless && isNaming_)
        {
            // Cleared whether or not there is a name, so the panel must have answered by this
            // update. With an empty name the step stays, and the next press of the key asks again.
            isNaming_ = false;
            if (!string.IsNullOrEmpty(child_!.Name)) (processStep_, text_) = (ChildIsNamed, LT("<0>で詳細が確認できます", LT("保育所")));
        }
        // Read after the step above, so a press in the very frame that finds the name already
        // closes the scene.
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (processStep_ == ChildIsNameless)
        {
            ShowChildNameInputPanel(child_!);
            isNaming_ = true;
        }
        else SaveAndPop();
    }

    private void DrawHumanBorn(Graphics g)
    {
        int centre = GetGameWidth() / 2, ground = GetGameHeight() - 84;
        // The places below are reckoned from the game's width and height, hence the origin of 0, 0
        // until PopOrigin.
        g.PushOrigin(0, 0, false);
        DrawMeadow(g);
        DrawFlash(g, centre, ground - 52, loopCounter_, 200, 128);
        DrawHuman(g, family_!.Couple?.Resident1, centre - 60, ground, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, 300);
        DrawHuman(g, family_.Couple?.Resident2, centre + 60, ground, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, 300);
        DrawBaby(g, centre, ground - 52);
        apdat_.resCom.DrawSebEx(g, centre, ground - 100, ResCom.GenderSign, child_!.Gender, 200, Centre);
        DrawPaperStorm(g, false);
        DrawFamilyText(g);
        g.PopOrigin();
    }

    private void DrawBaby(Graphics g, int x, int y) =>
        apdat_.resCom.DrawSebEx(g, x, y + (int)(3.6f * FastMath.Sin(3 * loopCounter_)), ResCom.Baby, loopCounter_, 300, Centre);

    /// <summary>What is told stands below the picture; a touch goes on.</summary>
    private void DrawFamilyText(Graphics g)
    {
        int left = GetGameWidth() / 2 - 104, top = GetGameHeight() - 72;
        DrawNoteBox(g, left, top, 208, 64);
        TextLayout.Draw(g, text_, left + 2, top, 204, 64, Lib.BLACK, 3, Centre);
        AddScreenTouch(g);
    }

    // Grown up

    private void InitChildGrown() => text_ = LT("<0>さん<br><1>さん<br>の子供が成長して…", [child_!.Father?.Name ?? "", child_.Mother?.Name ?? ""]);

    /// <summary>
    /// Each press takes one step: the announcement, the job menu, the menu for the new resident.
    /// This scene closes only after that last menu does.
    /// </summary>
    private void UpdateChildGrown()
    {
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        Child child = child_!;
        if (processStep_ == GrownTold) (processStep_, text_) = (GrownChooses, LT("大人になる時が来た!"));
        else if (processStep_ == GrownChooses)
            apdat_.Push(CreateChildJobSelect(child), result =>
            {
                // The job menu was left without a choice; the step stays, so the next press opens
                // it again.
                if (result == -1) return;
                // Has to happen before GrownHasJob is set, because that step hands child.Entity on
                // as the new resident.
                world_.GetSystem<FamilySystem>().GrowToAdult(child, result);
                (processStep_, text_) = (GrownHasJob, LT("ﾗﾝｸ<0><br>職業  <1>  になった!", [$"<pic=rank_{child.JobRank}>", GetJobGroup(child, result)?.name ?? ""]));
            });
        else apdat_.Push(CreateNewResident(child.Entity!, null, NEW_RESIDENT_MODE_CHILD), _ => Pop());
    }

    private void DrawChildGrown(Graphics g)
    {
        int centre = GetGameWidth() / 2, ground = GetGameHeight() - 84;
        g.PushOrigin(0, 0, false);
        DrawMeadow(g);
        DrawFlash(g, centre, ground - 30, loopCounter_, 200, 128);
        // The picture changes without asking processStep_: the baby is drawn until the child has
        // an entity that isn't destroyed.
        if (child_!.Entity is { isDestroyed: false } adult) DrawHuman(g, adult, centre, ground, 0, ResChara.Celebrate, Direction.DOWN, loopCounter_, 300);
        else DrawBaby(g, centre, ground - 30);
        DrawFamilyText(g);
        g.PopOrigin();
    }
}
