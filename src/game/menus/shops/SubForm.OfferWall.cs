/*
 * Adds to SubForm the menu that opens an outside service's offers or plays one of its videos.
 * CreateTapjoy stores the kind in value1_, and offerWall_ ties the menu type to the methods for
 * start, update and drawing. The offers need two updates, one to save and open and one to close; a
 * video waits for the player's consent and then for the service to finish.
 */
using system.form;
using system.tapjoy;

namespace form;

// Saves and leaves for the offers of an outside service, or shows one of its videos. Without the service the player is back at once.
public sealed partial class SubForm
{
    /// <summary>
    /// These are kinds, kept in value1_; the pair below are steps, kept in processStep_. Their
    /// values overlap, so they mustn't be mixed.
    /// </summary>
    public const int TAPJOY_SHOW_OFFERWALL = 0, TAPJOY_SHOW_VIDEO = 1;
    public const int TAPJOY_SELECT_MOVIE = 0, TAPJOY_SHOW_MOVIE = 1;

    private static readonly MenuMode offerWall_ = new(TYPE_TAPJOY)
    {
        SoftRight = AppData.SOFT_NONE,
        Init = form => form.InitTapJoy(),
        Update = form => form.UpdateTapJoy(),
        Draw = (form, g) => form.DrawTapJoy(g),
    };

    private int OfferKind => value1_;

    public static SubForm CreateTapjoy(int contentType) => new(TYPE_TAPJOY) { value1_ = contentType };

    private void InitTapJoy()
    {
        blur_ = false;
        if (OfferKind == TAPJOY_SHOW_VIDEO && TapjoyForm.IsAvailable) AskForVideo();
    }

    private void AskForVideo() => apdat_.Push(MakeDialog("動画を最後まで見ると<br>ダイヤがもらえるよ!", "動画を見る\t閉じる", method: result =>
    {
        if (result != 0) Pop();
        else
        {
            Tapjoy.GetInstance()!.ShowMovie();
            processStep_ = TAPJOY_SHOW_MOVIE;
        }
    }));

    private void UpdateTapJoy()
    {
        if (!TapjoyForm.IsAvailable) Pop();
        else if (OfferKind == TAPJOY_SHOW_VIDEO) UpdateVideo();
        else if (processStep_++ == 0)
        {
            // The increment in the condition lets this run only once; the next update closes the
            // form.
            apdat_.Save();
            TapjoyForm.ShowOfferwall();
        }
        else Pop();
    }

    private void UpdateVideo()
    {
        // Only reached while TapjoyForm.IsAvailable holds, which UpdateTapJoy checks first.
        Tapjoy.OfferState state = Tapjoy.GetInstance()!.GetOfferState();
        if (processStep_ != TAPJOY_SHOW_MOVIE || state is Tapjoy.OfferState.Start or Tapjoy.OfferState.Disp) return;
        // Closes before the failure message is pushed, so that the message stays.
        Pop();
        if (state == Tapjoy.OfferState.None) apdat_.Save();
        else apdat_.Push(MakeDialog("通信に失敗しました"));
    }

    private void DrawTapJoy(Graphics g)
    {
        if (OfferKind == TAPJOY_SHOW_VIDEO && processStep_ == TAPJOY_SHOW_MOVIE) formMan_.DrawLoading(g, 128, Lib.BLACK, "Loading");
    }
}
