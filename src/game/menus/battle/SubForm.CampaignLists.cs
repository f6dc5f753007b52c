/*
 * Holds two menus about the campaign behind campaignId_: the bonuses it brings, and how often each
 * friend has defeated one of its targets. The bonus menu keeps no state of its own and reads the
 * campaign's scripts on each draw. The defeat list counts and sorts once on opening, keeps the
 * result in friendDefeats_, and lets the scroll list call back for each row by index. The back key
 * closes either of them.
 */
using game.friend;
using system.friend.ui;

namespace form;

// What a campaign brings, and what each friend has done for one of its targets.
public sealed partial class SubForm
{
    private static readonly MenuMode campaignReward_ = new(TYPE_CAMPAIGN_REWARD)
    {
        Window = AppData.WINDOW_NONE,
        Update = form =>
        {
            if (form.apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) form.Pop();
        },
        Draw = (form, g) => form.DrawCampaignReward(g),
    };

    private static readonly MenuMode campaignDefeatList_ = new(TYPE_CAMPAIGN_DEFEAT_LIST)
    {
        Window = AppData.WINDOW_NONE,
        Init = form => form.CreateScrollDefeatList(),
        Update = form =>
        {
            // Relies on Init having created the list.
            form.scrollList_!.Update(true);
            if (form.apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) form.Pop();
        },
        Draw = (form, g) => form.DrawCampaignDefeatList(g),
    };

    private static readonly int bonusBorder_ = Graphics.GetColorOfRGB(255, 199, 110), bonusInside_ = Graphics.GetColorOfRGB(255, 136, 30), bonusGround_ = Graphics.GetColorOfRGB(214, 90, 42);

    /// <summary>
    /// Sorted by defeats, highest first; a row's index in the scroll list is the index here. Filled
    /// on opening only, so later changes don't show until the menu is opened again.
    /// </summary>
    private (FriendData.Friend Friend, int Defeats)[] friendDefeats_ = [];
    /// <summary>
    /// Serves both as the index into a friend's defeat counts and as the number of the target whose
    /// name heads the list.
    /// </summary>
    private int campaignTarget_;

    public static SubForm CreateCampaignReward(int campaignId) => new(TYPE_CAMPAIGN_REWARD) { campaignId_ = campaignId };

    public static SubForm CreateCampaignDefeatList(int campaignId, int number) => new(TYPE_CAMPAIGN_DEFEAT_LIST) { campaignId_ = campaignId, campaignTarget_ = number };

    private void DrawCampaignReward(Graphics g)
    {
        DrawBanner(g, 60);
        g.DrawString2(LT("討伐ボーナス"), 118, 117, Centre, Lib.WHITE);
        // A campaign without bonus scripts shows the banner and heading but no boxes.
        int[][] bonuses = ShownCampaign.bonusScript ?? [];
        g.PushFont(8);
        for (int i = 0; i < bonuses.Length; i++)
        {
            Lib.FillBox3(g, 30 + 64 * i, 136, 60, 36, bonusBorder_, bonusInside_, bonusGround_);
            // The first box spans 30 to 90, so its content ends at 87, 3 short of the border; each
            // further box lies 64 to the right.
            DrawCampaignBonus(g, bonuses[i], 87 + 64 * i, 27);
        }
        g.PopFont();
    }

    /// <param name="right">The right edge.</param>
    /// <param name="lower">How far lower than on the ribbon itself.</param>
    private void DrawCampaignBonus(Graphics g, int[] script, int right, int lower)
    {
        // The second entry of a script is an amount for coins and an id for the other types, and 0
        // if missing. For the first box, middle is 87 - 27 = 60, the centre of the box.
        int middle = right - 27, id = script.ElementAtOrDefault(1), top = 111 + lower, foot = 135 + lower;
        string label;
        switch (script[0])
        {
            case (int)Script.Type.Coin:
                apdat_.resCom.DrawSebEx(g, middle, 115 + lower, ResCom.CoinSmall, loopCounter_ / 2, anchor: Centre);
                g.DrawString2(id.ToString(), middle, foot, Graphics.ANCHOR_CENTER, Lib.WHITE);
                // Coins show their amount in place of label and count, so they skip the shared
                // lines at the end.
                return;
            case (int)Script.Type.Job:
                JobData job = Data.jobData[id];
                // The figure is drawn darkened until the reward has been received. The same
                // condition guards the pop, so the render modes stay balanced.
                if (!ShownCampaign.IsRewardGet) g.PushRenderMode(Graphics.OP_REPL, 24, 24);
                DrawHuman(g, job, JobData.Man, middle, 141 + lower, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
                if (!ShownCampaign.IsRewardGet) g.PopRenderMode();
                apdat_.resCom.DrawSebEx(g, right - 55, top, ResCom.RankLetters, job.jobRank, 50);
                label = LT("職業");
                break;
            case (int)Script.Type.Item:
                DrawItemIcon(g, middle, 127 + lower, Data.itemData[id], Centre);
                label = LT("ｱｲﾃﾑ");
                break;
            case (int)Script.Type.Equip:
                DrawEquipIcon(g, middle, 127 + lower, Data.equipData[id], Centre);
                apdat_.resCom.DrawSebEx(g, right - 55, top, ResCom.RankLetters, Data.equipData[id].rank, 50);
                label = LT("装備");
                break;
            default:
                // An unknown type leaves its box empty.
                return;
        }
        g.DrawString2(label, right - 54, foot, TopLeft, Lib.WHITE);
        // The third entry is the count; a script without one shows 0.
        g.DrawString2(LT("×<0>", script.ElementAtOrDefault(2)), right, foot, TopRight, Lib.WHITE);
    }

    private void CreateScrollDefeatList()
    {
        // No row starts out selected.
        select_ = -1;
        // The sort is stable, so friends with equal counts keep their order from the friend list.
        friendDefeats_ = [.. FriendData.GetInstance().friendList_.Select(friend => (friend, CountDefeats(friend.friendIdInt_))).OrderByDescending(pair => pair.Item2)];
        // Sized by the highest possible number of friends, not the present one, so free places get
        // rows as well.
        scrollList_ = new ScrollList(1, 4, FriendData.GetInstance().FRIEND_MAX, FriendData.GetInstance().FRIEND_MAX, 42, 0, GameView.VALUE_SELECT, 0, true).SetElementSize(208, 42).SetListAreaHeightMax(166)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
        ScrollListElementRender = CampaignDefeatList_DrawScrollListElement;
    }

    /// <summary>
    /// Gives 0 when the friend has no campaign data or no counts, when the data fails the check
    /// against the shown campaign, or when the target lies beyond the counts. Friends without
    /// progress thus stay in the list, at its end.
    /// </summary>
    private int CountDefeats(int friendId) =>
        GameFriendManager.GetInstance().GetCampaignFriend(friendId) is { defeatCount_: { } defeats } friend && friend.CheckCampain(ShownCampaign) ? defeats.ElementAtOrDefault(campaignTarget_) : 0;

    private void DrawCampaignDefeatList(Graphics g)
    {
        DrawWindow(g, LT("フレンド討伐状況"), WINDOW_FLAG_CLOSE);
        if (ShownCampaign.GetDefeatTarget(campaignTarget_) is { } target) g.DrawString2(LT("<0>の討伐数", target.name), 120, 29, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        DrawPanelBox(g, 12, 45, 212, 168);
        DrawScrollList(g, 10, 46);
    }

    private void CampaignDefeatList_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        // Moves the origin to the row, so that all positions below are relative to it; the pop at
        // the end has to be reached in both branches.
        g.PushOrigin(x, y, true);
        if (index < friendDefeats_.Length)
        {
            (FriendData.Friend friend, int defeats) = friendDefeats_[index];
            // A friend whose game data isn't at hand still gets a row, with the name and the count
            // but no figure.
            if (GameFriendManager.GetInstance().GetGameFriend(friend.friendIdInt_) is { } game) DrawHumanListBox(g, 0, 0, game.GetFriendCharaEntity(), game.rank_, friend.name_);
            else DrawHumanListBoxEmpty(g, 0, 0, friend.name_);
            g.DrawString2(LT("討伐数:<0>体", defeats), 201, 27, TopRight, AppData.ColorBlack);
        }
        else
        {
            // Rows past the last friend are free places and carry a hint instead of a count.
            DrawHumanListBoxEmpty(g, 0, 0, "");
            g.PushFont(Ko() ? 8 : 10);
            g.SetColor(AppData.ColorDarkGray);
            g.DrawStringShadow(LT("空き"), 16, 17, AppData.ColorLightGray, Graphics.ANCHOR_CENTER);
            g.PopFont();
            TextLayout.Draw(g, LT("フレンドが増えると<br>討伐しやすくなるかも"), 45, 1, 146, 42, AppData.ColorBlack, 4, LeftMiddle);
        }
        g.PopOrigin();
    }
}
