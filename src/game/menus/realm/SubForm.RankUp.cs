/*
 * Celebrates a town's new rank and pays the coins that come with it. CreateRankUp stores the two
 * amounts in value1_ and value2_, which RankCoins and RankRoom read back. UpdateRankUp counts
 * frame_ up and closes the box on a key press, while DrawRankUp uses the same counter to unroll
 * the contents under the banner.
 */
using system.coin;

namespace form;

// A town has reached the next rank.
public sealed partial class SubForm
{
    /// <summary>
    /// Both count in frame_. The contents start to appear at 15 and take 10 frames, so they are
    /// fully open at 25, the first frame at which a key press counts.
    /// </summary>
    private const int RankUpHold = 24, RankUpShows = 15;

    private static readonly MenuMode rankUp_ = new(TYPE_RANK_UP)
    {
        SoftRight = AppData.SOFT_NONE,
        Window = AppData.WINDOW_NONE,
        Update = form => form.UpdateRankUp(),
        Draw = (form, g) => form.DrawRankUp(g),
    };

    private int RankCoins => value1_;
    /// <summary>So many more people can live in the town.</summary>
    private int RankRoom => value2_;

    public static SubForm CreateRankUp(int bonusCoins, int residentExtraNum) => new(TYPE_RANK_UP) { value1_ = bonusCoins, value2_ = residentExtraNum };

    private void UpdateRankUp()
    {
        if (loopCounter_ == 2) apdat_.PlayJingle(Sounds.JingleHappy);
        // The counter stands first in the condition, so it goes up at every update, whether or not
        // a key is pressed.
        if (++frame_ <= RankUpHold || !canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        // The coins are paid only here, as the box closes. The early return above keeps this from
        // running more than once per closing.
        apdat_.AddCoin(RankCoins, MyCoin.LOGTYPE_GAME);
        Pop();
    }

    private void DrawRankUp(Graphics g)
    {
        int x = (winW_ - 208) / 2;
        apdat_.SetOffsetPosCenter(g, 240, 200);
        DrawGarland(g, 0, -48);
        apdat_.resEvent.DrawSebEx(g, 120, 0, ResEvent.BannerCongratulations, loopCounter_, anchor: Centre);
        apdat_.resEvent.DrawSebEx(g, 120, -17, ResEvent.BannerCongratulations + 1, 0, 50, Centre);
        apdat_.resEvent.DrawSebEx(g, 120, 98, ResEvent.BannerCongratulations + 2, loopCounter_, anchor: Centre);
        AddScreenTouch(g);
        if (frame_ < RankUpShows) return;
        // The clip grows from 0 to 100 dots in height, so everything drawn up to PopClip is
        // uncovered from the top down.
        g.PushClip(15, 49, 208, Graph.Easing(0, 100, 10, frame_ - RankUpShows));
        g.DrawString2(LT("おめでとう！"), x + 104, 60, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PushFont(8);
        // Not every rank brings room: then its glints stand in the middle.
        int coins = x + (RankRoom > 0 ? 74 : 106);
        apdat_.resCom.DrawSeb(g, coins - 30, 79, ResCom.RewardBox);
        apdat_.resCom.DrawSebEx(g, coins, 83, ResCom.CoinLarge, -1, anchor: Graphics.ANCHOR_CENTER);
        DrawInk(g, LT("<0> 入手", RankCoins), coins, 123, Graphics.ANCHOR_CENTER);
        if (RankRoom > 0)
        {
            apdat_.resCom.DrawSeb(g, x + 108, 79, ResCom.RewardBox);
            apdat_.resGame.DrawSebEx(g, x + 139, 80, ResGame.AddResident, 0, anchor: Graphics.ANCHOR_CENTER);
            DrawInk(g, LT("<0>人追加", RankRoom), x + 138, 123, Graphics.ANCHOR_CENTER);
        }
        g.PopFont();
        apdat_.DrawChara(g, x + 18, 141, ResCom2.GuideCheerRight, loopCounter_, ResCom2.Images.GuideAssistant);
        apdat_.DrawChara(g, x + 188, 141, ResCom2.GuideCheerLeft, loopCounter_, ResCom2.Images.GuideTownswoman);
        g.PopClip();
    }
}
