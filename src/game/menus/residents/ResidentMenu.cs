/*
 * Shows a short column of buttons for one resident and carries out the one that is pressed. OnDraw
 * registers a touch area for each button under its RESIDENT_MENU_ number, and OnUpdate compares
 * select_ with the same numbers. Dismissing and showing the home close all menus before they start
 * anything new, because a later PopAllSubForms would close that too.
 */
namespace form;

/// <summary>Renames a resident, lets them go for good, follows them on the map, or shows where they live.</summary>
[Menu(SubForm.TYPE_RESIDENT_MENU, Window = AppData.WINDOW_NONE, IsQuiet = true)]
public sealed class ResidentMenu(Entity resident) : SubForm
{
    /// <summary>
    /// Each number is the button's place on the screen and its index in RESIDENT_MENU_NAMES.
    /// RESIDENT_MENU_END is their count and bounds the drawing loop, so it has to grow with the
    /// names.
    /// </summary>
    public const int RESIDENT_MENU_RENAME = 0, RESIDENT_MENU_DISMISS = 1, RESIDENT_MENU_TRACE = 2, RESIDENT_MENU_HOME = 3, RESIDENT_MENU_END = 4;
    public static readonly string[] RESIDENT_MENU_NAMES = ["改名", "別れる", "追跡", "Their home"];

    private const int FarewellEvent = 15, BusyEvent = 16, KingStaysEvent = 17;

    private readonly Entity resident_ = resident;

    protected override void OnUpdate()
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // Whatever is not one of the first three numbers ends in ShowHome, so a new button
            // needs its own branch before that.
            if (select_ == RESIDENT_MENU_RENAME) ShowResidentNameInputPanel(resident_);
            else if (select_ == RESIDENT_MENU_DISMISS) AskToDismiss(resident_);
            else if (select_ == RESIDENT_MENU_TRACE) Follow(resident_);
            else ShowHome();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>
    /// The king is refused first, then anybody whom CanRemoveResident holds back, with their name
    /// and work handed to the event. Only the rest get the question.
    /// </summary>
    private void AskToDismiss(Entity human)
    {
        if (human.human.job.isKing) apdat_.ExecEvent(KingStaysEvent);
        else if (!AISystem.CanRemoveResident(human)) apdat_.ExecEvent(BusyEvent, arg: human.human.name + "\t" + LT(Occupation.NameWork(human)));
        else
            apdat_.Push(MakeDialog(AskToLeaveForGood(LT("<0>さんと\nお別れします\n<co=d94646>※戻ってこれなくなります</co>", human.human.name),
                "Say goodbye to <0>?", human), ButtonHaiIIe, method: result =>
            {
                if (result != Yes) return;
                // The menus go first, as they may still show the resident who is about to be
                // removed. Any answer but Yes leaves menus, resident and save as they are.
                apdat_.PopAllSubForms();
                apdat_.ExecEvent(FarewellEvent, arg: human.human.name);
                AISystem.RemoveResident(human, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.Dismiss);
                apdat_.ReserveAutoSave();
            }));
    }

    private void ShowHome()
    {
        const int CameraFrames = 20;
        // Having no land and having a destroyed one are treated alike: a toast at the pressed
        // button, and the menu stays open. home has a value only after this check.
        if (resident_.resident.land is not { isDestroyed: false, land: var home })
        {
            ShowToastAt(LT("No house yet"), GameView.ID_LIST, GameView.VALUE_SELECT | select_);
            return;
        }
        apdat_.PopAllSubForms();
        // Aims at the middle cell with whole numbers: a house at xi 10 with a width of 3 gives
        // cell 11.
        Vector2D<int> place = Coordinate.CellLocationToIsometric(home.xi + home.width / 2, home.yi + home.height / 2, world_.map.stepX, world_.map.stepZ);
        apdat_.Push(CreateCameraMove(place.x, place.y, null, CameraFrames));
    }

    protected override void OnDraw(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 92, 114);
        PushFade(g, Graph.Easing(0, 255, 5, loopCounter_, 80));
        g.SetColor(AppData.ColorWhite);
        for (int i = 0; i < RESIDENT_MENU_END; i++)
        {
            apdat_.resGame2.DrawSeb(g, 0, 29 * i, ResGame2.SubMenuButton);
            g.DrawString2(LT(RESIDENT_MENU_NAMES[i]), 46, 13 + 29 * i, Centre);
            // The areas are 28 high at a distance of 29, so neighbours never overlap. ShowHome
            // uses the same id and value to place its toast.
            GameView.AddTouch(g, GameView.ID_LIST, 0, 29 * i, 92, 28, GameView.VALUE_SELECT | i);
        }
        g.PopRenderMode();
    }
}
