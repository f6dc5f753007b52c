/*
 * Lets the player post, replace or remove the person who staffs a tower. OnInit reads the present
 * one into lookout_, and OnUpdate then changes the building and lookout_ together, because OnDraw
 * takes the person only from lookout_. The choice itself happens in another menu, whose result
 * OnUpdate picks up once that has closed.
 */
namespace form;

/// <summary>Who watches from a tower.</summary>
[Menu(SubForm.TYPE_LOOKOUT_SETTING, IsQuiet = true)]
public sealed class LookoutSetting(Entity building) : StaffMenu(building)
{
    private Entity? lookout_;

    protected override void OnInit() => lookout_ = TownSystem.SearchStaff(world_, building_);

    protected override void OnUpdate()
    {
        if (TakeChosenResident(TakeClosedMenu()) is { } resident) TownSystem.AttachStaff(building_, lookout_ = resident, 0);
        // Select has two meanings: with nobody posted it opens the choice, otherwise it falls
        // through to the last branch and closes.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || lookout_ == null && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) AskStaff();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2))
        {
            TownSystem.DetachStaff(building_, 0);
            lookout_ = null;
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawStaffWindow(g, "見張りの設定", "見張りを設定して防衛に専念します");
        DrawStaffLandscape(g);
        g.PushClip(14, 48, 208, 118);
        DrawScaledChipModel(g, building_.mapChip.data, lookout_ == null ? winW_ / 2 : 74, 142);
        g.PopClip();
        DrawHuman(g, lookout_, 159, 148, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        DrawSettingRow(g, 13, 156, 210, 30, LT("担当者"), GetStaffName(lookout_), GameView.VALUE_KEY | KEY_BIT_USER1);
        DrawStaffButtons(g, lookout_);
    }
}
