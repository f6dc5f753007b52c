using lumet.tarn.native;
using system.friend.ui;

namespace form;

// Pictures of the realm, taken by the player.
public partial class GameForm
{
    public const int CAPTURE_MODE_NORMAL = 0;
    public const int CAPTURE_MODE_HIGHSCORE = 1;

    private const int ShopEventItem = 4;

    protected bool captured_;
    protected int captureStep_;
    protected bool isSharing_;
    protected int shopItemId_ = -1;
    protected int captureMode_;

    /// <param name="captureDirectly">Without choosing what it shows.</param>
    /// <param name="shopItemId">What a shared picture earns, or −1.</param>
    public void CaptureMode(bool captureDirectly, bool sharing, int shopItemId, int mode)
    {
        captured_ = false;
        captureStep_ = 0;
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
            case 0:
                if (!canvas_.IsFullscreen()) canvas_.Fullscreen(true);
                captureStep_ = 1;
                break;
            case 1 when canvas_.IsFullscreen():
                captureStep_ = 2;
                formMan_.DrawAllForms();
                break;
            case 2:
                captureStep_ = 3;
                break;
            case 3:
                captured_ = true;
                captureStep_ = 4;
                if (isSharing_) Share();
                else formMan_.Capture(view_, null, null!, false, true);
                break;
            case 4 when !formMan_.IsCapturing:
                captureStep_ = 5;
                Log.Println("[撮影完了]");
                FinishCapture();
                if (isSharing_) Reward();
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
            if (item.type == ShopEventItem) apdat_.ExecEvent(item.relatedDataId, null, "", -1);
            item.AddPurchaseCount();
        }
        world_.GetSystem<BonusButtonSystem>().LotExContents();
        apdat_.Save();
    }
}
