using game.ui;
using lumet.tarn.native;
using system.friend.ui;

namespace form;

// Pictures of the realm, taken by the player.
public partial class GameForm
{
    public const int CAPTURE_MODE_NORMAL = 0;
    public const int CAPTURE_MODE_HIGHSCORE = 1;

    private const int ShopEventItem = 4;

    // Steps of taking a picture. The map is drawn afresh once the window has its new size.
    private const int ToFullscreen = 0, Resizing = 1, Redrawing = 2, Taking = 3, Writing = 4, Written = 5;

    protected bool captured_;
    /// <summary>False when the picture couldn't be saved, which the player has been told.</summary>
    private bool isPictureThere_;
    protected int captureStep_;
    protected bool isSharing_;
    protected int shopItemId_ = -1;
    protected int captureMode_;

    /// <param name="captureDirectly">Takes the picture at once, without letting the player choose what it shows.</param>
    /// <param name="shopItemId">What a shared picture earns, or −1.</param>
    public void CaptureMode(bool captureDirectly, bool sharing, int shopItemId, int mode)
    {
        captured_ = false;
        captureStep_ = ToFullscreen;
        shopItemId_ = shopItemId;
        isSharing_ = sharing;
        captureMode_ = mode;
        ChangeState(captureDirectly ? STATE_CAPTURE_EXE : STATE_CAPTURE);
    }

    public void FinishCapture()
    {
        isUpdateStaticRender_ = true;
        ChangeState(STATE_MAIN);
        formMan_.DrawAllForms();
        world_.systemManager.PauseSystems(false);
    }

    public bool IsCaptureState() => state_ is STATE_CAPTURE or STATE_CAPTURE_EXE;

    private void ExecuteCapture()
    {
        switch (captureStep_)
        {
            case ToFullscreen:
                if (!canvas_.IsFullscreen()) canvas_.Fullscreen(true);
                captureStep_ = Resizing;
                break;
            case Resizing when canvas_.IsFullscreen():
                captureStep_ = Redrawing;
                formMan_.DrawAllForms();
                break;
            case Redrawing:
                captureStep_ = Taking;
                break;
            case Taking:
                captured_ = true;
                captureStep_ = Writing;
                if (isSharing_) Share();
                // The picture gets the size of the window.
                else formMan_.Capture(view_, [$"{canvas_.GetWidth()}:{canvas_.GetHeight()}"], files => isPictureThere_ = files.Length > 0);
                break;
            case Writing when !formMan_.IsCapturing:
                captureStep_ = Written;
                Log.Println("[撮影完了]");
                FinishCapture();
                if (isSharing_) Reward();
                else if (isPictureThere_) Toast.Add(LT("It's in your pictures now."));
                break;
        }
    }

    private void Share()
    {
        string text = "\n" + LT(Define.SCREENSHOT_SHARE_TEXT) + LT("フレンドID：「<0>」", FriendData.GetFriendID()) + "\n";
        if (!Jp()) text = text.Replace("<br>", "\n");
        SNSShareUtil.ShareScreenshot2(text, Jp() ? cfg.MyConfig.SHARE_URL_JP : cfg.MyConfig.SHARE_URL_EN, null);
    }

    private void Reward()
    {
        if (shopItemId_ != -1)
        {
            ItemData item = Data.itemData[shopItemId_];
            if (item.type == ShopEventItem) apdat_.ExecEvent(item.relatedDataId);
            item.AddPurchaseCount();
        }
        world_.GetSystem<BonusButtonSystem>().LotExContents();
        apdat_.Save();
    }
}
