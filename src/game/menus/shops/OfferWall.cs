/*
 * Leads the player to an outside service, either to its offers or to a video, as the kind given to
 * the constructor says. For the offers, the first update saves and opens them and the next one
 * closes this form. For a video, OnInit asks first, and after consent UpdateVideo polls the
 * service until it is done.
 */
using system.form;
using system.tapjoy;

namespace form;

/// <summary>
/// Saves and leaves for the offers of an outside service, or shows one of its videos. Without the service the player is back at once.
/// </summary>
[Menu(SubForm.TYPE_TAPJOY, SoftRight = AppData.SOFT_NONE)]
public sealed class OfferWall(int kind) : SubForm
{
    public const int TAPJOY_SELECT_MOVIE = 0, TAPJOY_SHOW_MOVIE = 1;

    private readonly int kind_ = kind;
    /// <summary>
    /// For a video, 0 until the player agrees and then TAPJOY_SHOW_MOVIE; for the offers, a count
    /// of updates.
    /// </summary>
    private int step_;

    protected override void OnInit()
    {
        blur_ = false;
        if (kind_ == TAPJOY_SHOW_VIDEO && TapjoyForm.IsAvailable) AskForVideo();
    }

    private void AskForVideo() => apdat_.Push(MakeDialog("動画を最後まで見ると<br>ダイヤがもらえるよ!", "動画を見る\t閉じる", method: result =>
    {
        if (result != 0) Pop();
        else
        {
            Tapjoy.GetInstance()!.ShowMovie();
            step_ = TAPJOY_SHOW_MOVIE;
        }
    }));

    protected override void OnUpdate()
    {
        if (!TapjoyForm.IsAvailable) Pop();
        else if (kind_ == TAPJOY_SHOW_VIDEO) UpdateVideo();
        else if (step_++ == 0)
        {
            apdat_.Save();
            TapjoyForm.ShowOfferwall();
        }
        else Pop();
    }

    private void UpdateVideo()
    {
        Tapjoy.OfferState state = Tapjoy.GetInstance()!.GetOfferState();
        if (step_ != TAPJOY_SHOW_MOVIE || state is Tapjoy.OfferState.Start or Tapjoy.OfferState.Disp) return;
        Pop();
        // None is taken as the normal end and saved; any other state left here is reported as a
        // failed connection.
        if (state == Tapjoy.OfferState.None) apdat_.Save();
        else apdat_.Push(MakeDialog("通信に失敗しました"));
    }

    protected override void OnDraw(Graphics g)
    {
        if (kind_ == TAPJOY_SHOW_VIDEO && step_ == TAPJOY_SHOW_MOVIE) formMan_.DrawLoading(g, 128, Lib.BLACK, LT("読込中"));
    }
}
