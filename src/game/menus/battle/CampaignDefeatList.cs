/*
 * Lists the friends with their defeats of one campaign target, the highest count first. OnInit
 * reads the counts once, and the list's callback then draws each row from friendDefeats_, so later
 * changes don't show while the menu is open. Rows beyond the friends, up to FRIEND_MAX, carry a
 * hint that more friends help.
 */
using game.friend;
using system.friend.ui;

namespace form;

/// <summary>How many monsters of one kind each friend has defeated for a campaign.</summary>
[Menu(SubForm.TYPE_CAMPAIGN_DEFEAT_LIST, Window = AppData.WINDOW_NONE)]
public sealed class CampaignDefeatList(int campaignId, int number) : CampaignMenu(campaignId)
{
    private (FriendData.Friend Friend, int Defeats)[] friendDefeats_ = [];
    /// <summary>
    /// The index of the target among the campaign's terms, as selected in Campaign.
    /// </summary>
    private readonly int target_ = number;

    protected override void OnInit() => CreateScrollDefeatList();

    private void CreateScrollDefeatList()
    {
        // Filled before the list is made, since the rows read it. Friends with equal counts keep
        // the order of the friend list.
        friendDefeats_ = [.. FriendData.GetInstance().friendList_.Select(friend => (friend, CountDefeats(friend.friendIdInt_)))
            .OrderByDescending(pair => pair.Item2)];
        ShowList(CampaignDefeatList_DrawScrollListElement, FriendData.GetInstance().FRIEND_MAX, width: 208, height: 42, area: 166)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
    }

    /// <summary>
    /// A friend counts as 0 without campaign data or counts, when CheckCampain rejects this
    /// campaign, or when the counts end before target_.
    /// </summary>
    private int CountDefeats(int friendId) =>
        GameFriendManager.GetInstance().GetCampaignFriend(friendId) is { defeatCount_: { } defeats } friend && friend.CheckCampain(ShownCampaign)
        ? defeats.ElementAtOrDefault(target_) : 0;

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("フレンド討伐状況"), WINDOW_FLAG_CLOSE);
        if (ShownCampaign.GetDefeatTarget(target_) is { } target)
            g.DrawString2(LT("<0>の討伐数", target.name), 120, 29, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        DrawPanelBox(g, 12, 45, 212, 168);
        DrawScrollList(g, 10, 46);
    }

    private void CampaignDefeatList_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        // With the origin moved to the row, both branches draw from 0, 0. PopOrigin has to be
        // reached on every path, or later rows would shift.
        g.PushOrigin(x, y, concat: true);
        if (index < friendDefeats_.Length)
        {
            (FriendData.Friend friend, int defeats) = friendDefeats_[index];
            if (GameFriendManager.GetInstance().GetGameFriend(friend.friendIdInt_) is { } game)
                DrawHumanListBox(g, 0, 0, game.GetFriendCharaEntity(), game.rank_, friend.name_);
            else DrawHumanListBoxEmpty(g, 0, 0, friend.name_);
            g.DrawString2(LT("討伐数:<0>体", defeats), 201, 27, TopRight, AppData.ColorBlack);
        }
        else
        {
            DrawHumanListBoxEmpty(g, 0, 0, "");
            g.PushFont(Ko() ? 8 : 10);
            g.SetColor(AppData.ColorDarkGray);
            g.DrawStringShadow(LT("空き"), 16, 17, AppData.ColorLightGray, Graphics.ANCHOR_CENTER);
            g.PopFont();
            TextLayout.Draw(g, LT("フレンドが増えると<br>討伐しやすくなるかも"), 45, 1, 146, 42, AppData.ColorBlack, 4, anchor: LeftMiddle);
        }
        g.PopOrigin();
    }
}
