namespace form;

/// <summary>Towns have reached the next rank. The player has already got the glints that this brings.</summary>
[Menu(SubForm.TYPE_RANK_UP, SoftRight = AppData.SOFT_NONE, Window = AppData.WINDOW_NONE)]
public sealed class RankUp(int rank, int coins, int room) : SubForm
{
    private const int Hold = 24, Shows = 15;

    private const int Several = 0;

    private int rank_ = rank, coins_ = coins, room_ = room;

    /// <summary>Tells in one box of all towns that reach a new rank at the same time. It comes after the news of what else their ranks bring.</summary>
    /// <param name="isGreat">Whether the rank is celebrated. Any other rank doesn't open a box: it's only added to one that is open already.</param>
    internal static void Tell(int rank, int coins, int room, bool isGreat)
    {
        if (FormManager.GetInstance().GetSubForm(TYPE_RANK_UP) is RankUp { frame_: 0 } box)
            (box.rank_, box.coins_, box.room_) = (Several, box.coins_ + coins, box.room_ + room);
        else if (isGreat) box = new RankUp(rank, coins, room);
        else return;
        AppData.GetInstance().Show(box);
    }

    protected override void OnUpdate()
    {
        if (loopCounter_ == 2) apdat_.PlayJingle(Sounds.JingleHappy);
        if (++frame_ > Hold && canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        int x = (winW_ - 208) / 2;
        apdat_.SetOffsetPosCenter(g, 240, 200);
        DrawGarland(g, 0, -48);
        apdat_.resEvent.DrawSebEx(g, 120, 0, ResEvent.BannerCongratulations, loopCounter_, anchor: Centre);
        apdat_.resEvent.DrawSebEx(g, 120, -17, ResEvent.BannerCongratulations + 1, 0, 50, Centre);
        apdat_.resEvent.DrawSebEx(g, 120, 98, ResEvent.BannerCongratulations + 2, loopCounter_, anchor: Centre);
        AddScreenTouch(g);
        if (frame_ < Shows) return;
        g.PushClip(15, 49, 208, Graph.Easing(0, 100, 10, frame_ - Shows));
        g.DrawString2(rank_ == Several ? LT("おめでとう！") : LT("Rank <0>!", rank_), x + 104, 60, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PushFont(8);
        // Not every rank lets a town take in more residents. If this one doesn't, the glints stand in the middle.
        int coins = x + (room_ > 0 ? 74 : 106);
        apdat_.resCom.DrawSeb(g, coins - 30, 79, ResCom.RewardBox);
        apdat_.resCom.DrawSebEx(g, coins, 83, ResCom.CoinLarge, frame: -1, anchor: Graphics.ANCHOR_CENTER);
        DrawInk(g, LT("<0> 入手", coins_), coins, 123, Graphics.ANCHOR_CENTER);
        if (room_ > 0)
        {
            apdat_.resCom.DrawSeb(g, x + 108, 79, ResCom.RewardBox);
            apdat_.resGame.DrawSebEx(g, x + 139, 80, ResGame.AddResident, 0, anchor: Graphics.ANCHOR_CENTER);
            DrawInk(g, LT("<0>人追加", room_), x + 138, 123, Graphics.ANCHOR_CENTER);
        }
        g.PopFont();
        apdat_.DrawChara(g, x + 18, 141, ResCom2.GuideCheerRight, loopCounter_, ResCom2.Images.GuideAssistant);
        apdat_.DrawChara(g, x + 188, 141, ResCom2.GuideCheerLeft, loopCounter_, ResCom2.Images.GuideTownswoman);
        g.PopClip();
        if (frame_ > Hold) DrawNextMarker(g, x + 98, 140);
    }
}
