/*
 * Appoints or dismisses the lookout of a tower. Init finds the present one, and entity2_ then
 * follows each change, which goes to TownSystem in the same update; closing the menu has nothing
 * left to apply.
 */
namespace form;

// Who watches from a tower. entity1_ is the tower, entity2_ the lookout.
public sealed partial class SubForm
{
    private static readonly MenuMode lookout_ = new(TYPE_LOOKOUT_SETTING)
    {
        Init = form => form.entity2_ = TownSystem.SearchStaff(form.world_, form.entity1_),
        Update = form => form.UpdateLookoutSetting(),
        Draw = (form, g) => form.DrawLookoutSetting(g),
    };

    public static SubForm CreateLookoutSetting(Entity tower) => new(TYPE_LOOKOUT_SETTING) { entity1_ = tower };

    private void UpdateLookoutSetting()
    {
        // Stands before the keys, so they already see the new lookout. entity2_ is set while the
        // arguments are evaluated, and thus before the call.
        if (TakeChosenResident(TakeClosedMenu()) is { } resident) TownSystem.AttachStaff(entity1_, entity2_ = resident, 0);
        // The select key has two uses: with no lookout it asks for one, otherwise it falls through
        // to the last branch and closes.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || entity2_ == null && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) AskStaff();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2))
        {
            TownSystem.DetachStaff(entity1_, 0);
            entity2_ = null;
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void DrawLookoutSetting(Graphics g)
    {
        DrawStaffWindow(g, "見張りの設定", "見張りを設定して防衛に専念します");
        DrawStaffLandscape(g);
        g.PushClip(14, 48, 208, 118);
        DrawScaledChipModel(g, entity1_!.mapChip.data, entity2_ == null ? winW_ / 2 : 74, 151);
        g.PopClip();
        DrawHuman(g, entity2_, 159, 148, 0, ResChara.ArmedWait, Direction.DOWN, loopCounter_);
        DrawSettingRow(g, 13, 156, 210, 30, LT("担当者"), GetStaffName(entity2_), GameView.VALUE_KEY | KEY_BIT_USER1);
        DrawStaffButtons(g, entity2_);
    }
}
