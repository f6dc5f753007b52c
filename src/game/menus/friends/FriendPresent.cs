using lumet.tarn.io;
using system;

namespace form;

/// <summary>Friends have thanked the player: every fifth thanks brings a ticket.</summary>
[Menu(SubForm.TYPE_FRIEND_PRESENT, SoftRight = AppData.SOFT_NONE)]
public sealed class FriendPresent : SubForm
{
    private Entity? helper_;
    private string speech_ = "";

    /// <summary>The thanks that have just come, and all that count towards the next ticket.</summary>
    private int newThanks_, countedThanks_;

    protected override void OnInit()
    {
        long helper = apdat_.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID];
        helper_ = world_.GetEntity(helper) is { isDestroyed: false, hasHuman: true } resident ? resident
            : RealmSystem.GetResidents(world_, includeFriend: false).FirstOrDefault();
        speech_ = PickBalloonText(BalloonFlags.Surething);
        int count = 0;
        Connect(() =>
        {
            count = TakeThanks();
        }, () => CountThanks(count));
    }

    /// <summary>Answers how many thanks have come; 0 if the server couldn't delete them, as it will send the same thanks again.</summary>
    private static int TakeThanks()
    {
        var network = GameNetwork.GetInstance();
        int count = network.GetHelperCount(-1);
        if (count < 1 || network.ResetHelperCount(-1)) return count;
        // Perhaps the server has deleted the thanks, and only its answer was lost. If the server has no thanks left, these count.
        return network.GetHelperCount(-1) == 0 && Http.GetErrorCode() == Http.HTTP_OK ? count : 0;
    }

    private void CountThanks(int count)
    {
        if (count < 1)
        {
            Pop();
            return;
        }
        int[] save = apdat_.save.ints!;
        newThanks_ = count;
        countedThanks_ = save[AppData.SAVEI_HELPER_BONUS_COUNT] + count;
        save[AppData.SAVEI_TOTAL_HELPER_COUNT] += count;
        save[AppData.SAVEI_HELPER_BONUS_COUNT] = countedThanks_ % Define.FRIEND_THANK_BONUS_BORDER;
        apdat_.Save();
    }

    protected override void OnUpdate()
    {
        frame_++;
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || frame_ <= 20 || newThanks_ == 0) return;
        int tickets = countedThanks_ / Define.FRIEND_THANK_BONUS_BORDER;
        countedThanks_ %= Define.FRIEND_THANK_BONUS_BORDER;
        if (tickets > 0) apdat_.Push(CreateGetEvent(GetEventType.Item, DataCache.friendTicket!.id, tickets, CoinShop.ItemMessage));
        else SaveAndPop();
    }

    protected override void OnDraw(Graphics g)
    {
        int missing = Define.FRIEND_THANK_BONUS_BORDER - countedThanks_;
        DrawFriendScene(g, helper_, LT("フレンドからお礼が届きました"), speech_, 0);
        DrawHeart(g, 91, 30, 54, 36);
        g.PushFont(12);
        DrawOutlined(LT("新規"), 77, 119, TopLeft);
        DrawOutlined(LT("<0>件", newThanks_), 130, 119, TopLeft);
        if (apdat_.resCom.GetImage(ResCom.Images.ThanksPanel) is { } panel) g.DrawImage(panel, 3, 135);
        DrawHeart(g, 91, 151, 54, 36);
        DrawOutlined(LT("累計"), 65, 162, TopLeft);
        DrawOutlined(LT("<0>件", apdat_.save.ints![AppData.SAVEI_TOTAL_HELPER_COUNT]), 143, 162, TopLeft);
        DrawOutlined(missing > 0 ? LT("次は <0>件でボーナス", missing) : LT("<0>件達成! !", Define.FRIEND_THANK_BONUS_BORDER), 120, 199, Centre);
        g.PopFont();
        AddScreenTouch(g);

        void DrawOutlined(string text, int x, int y, int anchor)
        {
            DrawInk(g, text, x, y, anchor);
        }
    }
}
