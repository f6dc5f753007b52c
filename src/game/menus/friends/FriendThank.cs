/*
 * Lets the player thank a friend for help, at the price of one material or, when there isn't
 * enough of it, of diamonds. OnUpdate reads the choice, PayThanks picks the means of payment, and
 * SendThankYou sends the thanks to the server. Each means of payment brings its own giveBack
 * action, which undoes just that payment if the sending fails. Once the server has accepted, step_
 * becomes ThanksSent, and OnUpdate and OnDraw change from the two buttons to a message that closes
 * by itself.
 */
using system;

namespace form;

/// <summary>A friend's character has helped. The player can thank the friend, which costs the town some material.</summary>
[Menu(SubForm.TYPE_FRIEND_THANK, SoftRight = AppData.SOFT_NONE)]
public sealed class FriendThank(Entity? guest, Entity? town) : SubForm
{
    private const int Price = 5, ThankedFrames = 51, ThanksSent = 1;

    /// <summary>The materials that towns pay for thanks: each town always pays the same one, chosen by the town's id.</summary>
    public static readonly int[] TOWN_PARAMS = [Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone];

    private static readonly int[] thanksButton_ = [Graphics.GetColorOfRGB(101, 80, 4), Graphics.GetColorOfRGB(253, 248, 229),
        Graphics.GetColorOfRGB(251, 206, 44)];

    private readonly Entity? guest_ = guest;
    private readonly Entity? town_ = town;
    private string speech_ = "";

    /// <summary>The material that this town pays for the thanks.</summary>
    private int thanksParam_;
    private int step_;

    protected override void OnInit()
    {
        if (guest_ == null || town_ is not { isDestroyed: false } town)
        {
            Pop();
            return;
        }
        // The remainder picks one of the five entries: id 7 gives 7 % 5 = 2, which is Food.
        thanksParam_ = TOWN_PARAMS[town.town.id % TOWN_PARAMS.Length];
        speech_ = PickBalloonText(BalloonFlags.FriendThank);
        world_.GetSystem<TownSystem>().SetCurrentTown(town);
    }

    protected override void OnUpdate()
    {
        if (step_ == ThanksSent)
        {
            // Counted only after the thanks are sent: from 0, the menu closes on the 52nd update.
            if (++frame_ > ThankedFrames) Pop();
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) PayThanks();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void PayThanks()
    {
        if (apdat_.CheckPoint(thanksParam_, Price))
        {
            apdat_.SubPoint(thanksParam_, Price);
            SendThankYou(() => apdat_.AddPoint(thanksParam_, Price));
            return;
        }
        // The same cost goes into the question, the payment and the refund, so the three can't
        // differ.
        int cost = apdat_.DiscountCoinCost(1);
        AskToPay(LT("費用が足りません。<br><0><1>個でお礼しますか?", [LT("ダイヤ"), cost]), cost,
            () => SendThankYou(() => apdat_.AddCoin(cost, system.coin.MyCoin.LOGTYPE_NET)));
    }

    /// <param name="giveBack">Returns the price when the thanks couldn't be sent.</param>
    private void SendThankYou(Action giveBack)
    {
        // Shared by both lambdas: the first stores the server's answer, the second reads it.
        // Without an answer it stays false, which counts as a failure.
        bool sent = false;
        Connect(() => sent = GameNetwork.GetInstance().AddHelperCount(guest_!.ownerPlayer.GetFrindIdInt()), () =>
        {
            // Wanted for both outcomes, as the price was taken before sending.
            apdat_.ReserveAutoSave();
            if (!sent)
            {
                giveBack();
                apdat_.Push(MakeDialog(LT("通信に失敗しました")));
                return;
            }
            apdat_.PlaySe(SeClick);
            (step_, speech_) = (ThanksSent, PickBalloonText(BalloonFlags.Surething));
        });
    }

    protected override void OnDraw(Graphics g)
    {
        DrawFriendScene(g, guest_, LT("フレンドにお礼"), speech_, step_ == ThanksSent ? ResChara.Celebrate : ResChara.Wait);
        string name = guest_?.human.name ?? "";
        g.PushFont(12);
        DrawInk(g, LT("ﾌﾚﾝﾄﾞ <0>さん", name), 120, 127, Centre);
        if (step_ == ThanksSent)
        {
            // Uncovers the text from the top, 2 pixels a frame: 20 rows at frame_ 10, all 75 from
            // frame_ 38 on.
            g.PushClip(2, 142, winW_ - 4, Math.Min(2 * frame_, 75));
            TextLayout.Draw(g, LT("<0>さんに<br>お礼を伝えました", name), 2, 142, winW_ - 4, 75, Lib.BLACK, 4, anchor: Centre);
            g.PopClip();
        }
        else
        {
            DrawThanksButton(g, LT("お礼を伝える"), 51, 152, KEY_BIT_USER1);
            DrawThanksButton(g, LT("今回は何もしない"), 70, 182, KEY_BIT_USER2);
            DrawHeart(g, 21, 156, 27, 18);
            // Red digits don't block the button, as PayThanks then offers to take diamonds.
            apdat_.resCom.DrawNum(g, Price, 183, 160, apdat_.CheckPoint(thanksParam_, Price) ? ResCom.DigitsStandard : ResCom.DigitsStandardRed, TopLeft);
            g.DrawString2("<pic=" + Param.PicKeys[thanksParam_] + ">", 154, 158);
        }
        g.PopFont();
    }

    private static void DrawThanksButton(Graphics g, string text, int x, int y, int key)
    {
        Lib.FillBox(g, 18, y, 200, 26, thanksButton_);
        g.DrawString2(text, x, y + 7, TopLeft, Lib.BLACK);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 18, y, 200, 26, GameView.VALUE_KEY | key);
    }
}
