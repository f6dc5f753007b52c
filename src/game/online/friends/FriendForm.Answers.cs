/*
 * Handles the two answers to a request, and the removal of a friend, as steps of one form that
 * type_ tells apart. UpdateApprove sends the approval and goes on to TYPE_APPROVE2, or turns to
 * TYPE_REFUSE when the other button is chosen. UpdateRefuse serves both refusing and removing;
 * IsFriend decides which, and whether TYPE_REFUSE2 comes in between. The drawing methods number
 * their buttons as the update methods read select_, so both have to change together.
 */
using system.friend.ui;

namespace system.form;

// Answers to requests, and the end of a friendship.
public sealed partial class FriendForm
{
    private const int ReportFrames = 23, JumpFrame = 30, BurstEnd = 45, BurstStep = 4;

    private static readonly int question_ = Graphics.GetColorOfRGB(55, 55, 55);

    /// <summary>
    /// False also when friend_ is null.
    /// </summary>
    private bool IsFriend => friend_?.state_ == FriendData.Friend.STATE_FRIEND;

    private void UpdateApprove()
    {
        MoveChoice();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (select_ == 0)
                Ask(() =>
                {
                    friendData_.CgiApproveFriend(friend_!.friendId_);
                    // The two players are friends now, even if the new list of friends can't be fetched.
                    Try(friendData_.RefreshFriendList);
                }, () => GoOn(TYPE_APPROVE2), failure =>
                {
                    Push(MakeErrorDialog(failure.Text, friend_!.name_, failure.Code));
                    Pop();
                });
            else GoOn(TYPE_REFUSE);
        }
        else if (IsBack()) Pop();
    }

    private void UpdateApproved()
    {
        // Starts again from 0 before the counter could overflow.
        frame_ = (frame_ + 1) % int.MaxValue;
        if (frame_ == JumpFrame) apdat_.PlaySe(Sounds.SeKiran1);
        // Input counts from frame 24 on, the same test by which DrawApproved shows the marker.
        if (frame_ > ReportFrames) UpdateReport();
    }

    private void DrawApproved(Graphics g)
    {
        int[] window = DrawWindow(g, 212, 132, LT("フレンドの承認"), 5, 6, 21, WNDFLAG_BOX);
        int left = window[WNDRET_BOX_LEFT], top = window[WNDRET_BOX_TOP];
        if (resFriend_ is { } pictures)
        {
            pictures.DrawSeb(g, left + 4, top + 6, ResFriend.BackdropPanel, 0);
            // The figure stands still until the sound at frame 30, then loops. The lower limit of
            // 1 avoids a division by zero if the picture has no frames.
            pictures.DrawSeb(g, left + 46, top + 70, ResFriend.GuideJumps, frame_ < JumpFrame ? 0
                : frame_ % Math.Max(pictures.GetMaxFrame(ResFriend.GuideJumps), 1));
            // Four pictures of four updates: frame 30 gives 0, and frame 45 gives 15 / 4 = 3.
            if (frame_ is >= JumpFrame and <= BurstEnd) pictures.DrawSeb(g, left + 46, top + 23, ResFriend.LightBurst, (frame_ - JumpFrame) / BurstStep);
            pictures.DrawSeb(g, left + 94, top + 13, ResFriend.ExclamationMark, 0);
        }
        g.SetColor(COLOR_AQUA);
        g.DrawText(LT("フレンド増加"), left + 124, top + 19, 74, TopLeft);
        // The text is uncovered from above, by one row of dots in each update.
        g.ClipRect(0, top + 41, Area, Math.Max(Math.Min(199 - top, frame_), 0));
        // The clip grows with frame_, but its height stops at 199 - top. Beginning at top + 41, it
        // so ends at row 240 at the latest.
        TextLayout.Draw(g, LT("<co=0070FF><0>さん</co><br>を承認しました。", friend_?.name_ ?? ""), left + 102, top + 41, 98, 30, COLOR_BLACK, 4, anchor: Jp()
            ? Graphics.ANCHOR_LEFT : Graphics.ANCHOR_CENTER);
        g.PopClip();
        if (frame_ > ReportFrames) apdat_.resCom.DrawSeb(g, window[WNDRET_RIGHT] - 16, window[WNDRET_BOTTOM] - 14, ResCom.NextMarker);
        DrawCentred(g, LT("ｹﾞｰﾑを進めるとﾎﾞｰﾅｽがあるかも"), GetBoxFooterY(window[WNDRET_BOX_BOTTOM]), 196, COLOR_BLACK);
        AddScreenTouch(g);
    }

    /// <summary>A request is refused at once. Before a friendship ends, the player is asked a second time.</summary>
    private void UpdateRefuse()
    {
        MoveChoice();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // For a friend, the first yes only leads to TYPE_REFUSE2. There the type no longer
            // matches, so the next yes reaches the server.
            if (select_ != 0) Pop();
            else if (type_ == TYPE_REFUSE && IsFriend) GoOn(TYPE_REFUSE2);
            else
                Ask(() =>
                {
                    friendData_.CgiRefuseFriend(friend_!.friendId_);
                    // Not wrapped in Try as in UpdateApprove: if fetching the list fails, the
                    // whole step counts as failed.
                    friendData_.RefreshFriendList();
                }, () => Pop());
        }
        else if (IsBack()) Pop();
    }

    private void DrawRefuse(Graphics g)
    {
        int[] window = DrawWindow(g, 212, 118, LT("確認"), 5, 6, 7, WNDFLAG_BOX);
        int left = window[WNDRET_BOX_LEFT], top = window[WNDRET_BOX_TOP], width = window[WNDRET_BOX_WIDTH], bottom = window[WNDRET_BOX_BOTTOM];
        DrawWarningMarks(g, window);
        if (type_ == TYPE_REFUSE)
        {
            DrawCentred(g, GetHonorific(friend_?.name_), top + 11, 130, COLOR_BLACK);
            DrawCentred(g, GetPlayTime(friend_?.minute_ ?? 0), top + 27, 130, COLOR_BLACK);
        }
        else TextLayout.Draw(g, LT("<0>さん\nを削除しますか?", friend_?.name_ ?? ""), Middle - 65, top + 11, 130, 28, question_, 4, anchor: Centre);
        DrawCentred(g, LT("※相手には通知されません※"), top + 46, 196, remark_);
        // The buttons stand at the thirds of the box, each moved 16 outwards: with a width of 198,
        // at 50 and 148 from its left edge.
        DrawChoice(g, IsFriend ? LT("削除する") : LT("拒否する"), left + width / 3 - 16, bottom - 19, 0);
        DrawChoice(g, LT("もどる"), left + 2 * width / 3 + 16, bottom - 19, 1);
    }
}
