/*
 * Lists the open requests and opens a TYPE_APPROVE form for the chosen one. InitApplyList builds
 * the rows first and then fetches the residents by the ids in those rows; the rows can be drawn
 * before the residents arrive. UpdateApplyList compares the numbers of requests and friends with
 * those noted in value1_ and rebuilds the rows when they differ, for instance after an answer.
 */
using game.friend;
using lumet.tarn.graphics;

namespace system.form;

// Requests from other players, each with the resident whom that player has chosen for others to see.
public sealed partial class FriendForm
{
    private const int RowHeight = 46, ListHeight = 166;

    private static readonly int rowOuter_ = Graphics.GetColorOfRGB(201, 201, 201), rowInner_ = Graphics.GetColorOfRGB(223, 223, 223),
        rowFill_ = Graphics.GetColorOfRGB(241, 241, 241),
        portraitBorder_ = Graphics.GetColorOfRGB(255, 155, 155), portraitFill_ = Graphics.GetColorOfRGB(234, 124, 124);

    /// <summary>
    /// Shared by all instances and replaced as a whole, never changed in place. GetTmpFriendData
    /// finds nothing in it until the residents have been fetched.
    /// </summary>
    private static List<GameFriend> cacheCharaData_ = [];

    public static GameFriend? GetTmpFriendData(int friendid) => cacheCharaData_.Find(game => game.friendId_ == friendid);

    private void InitApplyList()
    {
        select_ = -1;
        cacheCharaData_ = [];
        CreateScrollList();
        List<int> ids = [.. ary1_.Select(friend => friend.friendIdInt_)];
        // Without requests there is nothing to ask the server for.
        if (ids.Count == 0) return;
        List<GameFriend> found = [];
        // The result waits in found until the connection form closes. If the fetch fails before it
        // is assigned, the cache just stays empty.
        formMan_.Push(ConnectForm.MakeConnectForm(() => found = GameFriendManager.GetInstance().CgiGeFriendDataList(ids), dispType: ConnectForm.DISP_TYPE_LOAD,
            onPop: _ => cacheCharaData_ = found));
    }

    private void CreateScrollList()
    {
        // A copy, so that row numbers keep pointing at the same players even if the list of
        // requests changes before the rows are rebuilt.
        ary1_ = [.. friendData_.applyList_];
        scrollList_ = new ScrollList(1, 4, ary1_.Count, ary1_.Count, RowHeight, 2, GameView.VALUE_SELECT, 0, drawsScrollBar: true).SetElementSize(214, 44)
            .SetListAreaHeightMax(ListHeight).SetScrollBarOffset(-2)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
        ScrollListElementRender = ApplyList_DrawScrollListElement;
        value1_ = CountPlayers();
    }

    /// <summary>
    /// Both counts in one number: approving one of 3 requests with 5 friends turns (3, 5) into (2,
    /// 6).
    /// </summary>
    private int CountPlayers() => AppData.PackXY(friendData_.applyList_.Count, friendData_.friendList_.Count);

    private void UpdateApplyList()
    {
        // Has to come before the input, which uses row numbers. The residents aren't fetched
        // again; those in the cache are still found by id.
        if (CountPlayers() != value1_)
        {
            CreateScrollList();
            select_ = -1;
        }
        if (scrollList_!.Update(true) != 0) select_ = scrollList_.GetCursorIndex();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // With no row chosen, select_ is -1 and the lookup gives null, so the key does
            // nothing.
            if (ary1_.ElementAtOrDefault(select_) is { } player) Push(new FriendForm(TYPE_APPROVE) { friend_ = player });
        }
        else if (IsBack()) Pop();
    }

    private void DrawApplyList(Graphics g)
    {
        Lib.DrawScreenFilter(g, COLOR_BLACK, 128);
        DrawWindow(g, LT("申請リスト"), AppData.WINDOW_FLAG_CANCEL_BUTTON);
        Shape.DrawBox(g, 10, 36, 216, 168, listBox_);
        DrawScrollList(g, 8, 37);
    }

    private void ApplyList_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        friend.ui.FriendData.Friend player = ary1_[index];
        g.PushOrigin(x, y, concat: true);
        Lib.FillBox3(g, 4, 4, 208, 42, rowOuter_, rowInner_, rowFill_);
        Lib.FillBox2(g, 6, 6, 28, 38, portraitBorder_, portraitFill_);
        // A player whose resident is unknown gets an empty portrait; name and play time are still
        // drawn.
        if (GetTmpFriendData(player.friendIdInt_) is { } game)
        {
            SubForm.DrawHuman(g, game.GetFriendCharaEntity(), 20, 42, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
            g.PushFont(8);
            g.SetColor(COLOR_WHITE);
            g.DrawStringBoldLite(LT("ﾗﾝｸ:<0>", game.rank_), 23, 6, AppData.ColorDarkGray, Graphics.ANCHOR_CENTER);
            g.PopFont();
        }
        g.PushFont(10);
        g.SetColor(COLOR_BLACK);
        g.DrawText(SubForm.Shorten(g, player.name_, 58), 42, 8, 60, TopLeft);
        g.DrawText(GetPlayTime(player.minute_), 102, 8, 106, Graphics.ANCHOR_RIGHT);
        apdat_.resCom.DrawSeb(g, 145, 24, ResCom.RequestTag, 1);
        DrawCentred(g, LT("詳細"), 174, 28, 50, COLOR_WHITE);
        g.PopFont();
        g.PopOrigin();
    }
}
