/*
 * Shows how a date went: the couple in a pose that fits the result, a remark in a speech bubble
 * and the change in closeness. OnInit finds the couple by the id that the date carries and closes
 * the form if there is none. Otherwise the picture stays until select is pressed, which saves and
 * closes.
 */
using model.resident;

namespace form;

/// <summary>A couple comes home from a date, closer to each other than before or not.</summary>
[Menu(SubForm.TYPE_DATE_RESULT, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class DateResult(Date date) : SubForm
{
    /// <summary>The pose of the couple after the date, by its result.</summary>
    public static readonly int[] DATE_RESULT_CHARA_SEB_IDS = [28, 0, 4, 260, 36];

    private static readonly int homeBorder_ = Graphics.GetColorOfRGB(255, 226, 140), homeFill_ = Graphics.GetColorOfRGB(189, 104, 0);

    /// <summary>
    /// Null until OnInit has run, and after it if the search found no couple.
    /// </summary>
    private Couple? couple_;
    private readonly Date date_ = date;

    // The scene

    protected override void OnInit()
    {
        couple_ = world_.GetSystem<CoupleSystem>().SearchCoupleById(date_.CoupleId);
        // OnDraw has its own check for null, so a draw that still comes after this Pop does no
        // harm.
        if (couple_ == null) Pop();
    }

    protected override void OnUpdate()
    {
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        SaveAndPop();
    }

    protected override void OnDraw(Graphics g)
    {
        if (couple_ == null) return;
        (Entity first, Entity second) = GetPair(couple_);
        Date date = date_;
        // The result is an index into the poses here and into the texts of the speech bubble
        // below, so a new result needs an entry in both tables. The poses cover 0 to 4.
        int pose = DATE_RESULT_CHARA_SEB_IDS[date.Result];
        apdat_.SetOffsetPosCenter(g, 240, 90);
        apdat_.resEvent.DrawSebAcross(g, 0, 0, ResEvent.RibbonBar, side: RibbonSide);
        Lib.FillBox2(g, 66, -6, 108, 20, homeBorder_, homeFill_);
        g.DrawString2(LT("帰宅"), 120, 4, Centre, Lib.WHITE);
        DrawHuman(g, first, 46, 59, 0, pose, Direction.DOWN, loopCounter_);
        DrawHuman(g, second, 73, 59, 0, pose, Direction.DOWN, loopCounter_);
        DrawFriendshipGauge(g, 50, 52, couple_.FriendlyRate);
        FukidashiSystem.DrawFukidashi(g, 47, 32 + Bob, LT(Define.DATE_RESULT_TEXTS[date.Result]), speechBlue_, 9);
        // Results from RESULT_SUCCESS upwards show the rise and, on a third line, the additional
        // rate, at y = 23, 37 and 51. Lower ones show only the name and the total rate, spread to
        // y = 28 and 45.
        bool isSuccess = date.Result >= Date.RESULT_SUCCESS;
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("<0>さん", first.human.name), 136, isSuccess ? 23 : 28, Lib.BLACK);
        g.DrawStringBold(LT("親密度 <0>%UP!", isSuccess ? date.FriendlyRisingRate : date.TotalFriendlyRate), 136, isSuccess ? 37 : 45, Lib.BLACK);
        if (isSuccess) g.DrawStringBold(LT(Define.DATE_SUCCESS_TEXT, date.AdditionalFriendlyRate), 136, 51, Lib.BLACK);
        AddScreenTouch(g);
    }
}
