/*
 * Lists the friends in pages of rows, with a row for waiting requests and free rows that lead to
 * the search. InitFriendList builds the scroll list through TurnPage before it asks the server,
 * because UpdateFriendList needs it from the start. Drawing and choosing both turn a row into an
 * entry by adding the rows of the earlier pages, then test RequestRow and ask GetFriendOfRow, so
 * what is seen is what gets chosen. The rows read friendData_ directly, so fresh data appears
 * without rebuilding anything. select2_ tells which button is meant while select_ is ButtonRow.
 */
using lumet.tarn.system;
using system.friend.ui;

namespace system.form;

// The friends as a plain list, with what they have played. select_ is the chosen row, or ButtonRow when one of the two buttons below the list is chosen.
public sealed partial class FriendForm
{
    /// <summary>
    /// ButtonRow is one past the highest row a page can have, so it can't be mistaken for a row.
    /// </summary>
    private const int ButtonRow = FRIEND_LIST_MAX, ListRow = 32, RowsSeen = 5;

    private static readonly int listBorder_ = Graphics.GetColorOfRGB(31, 80, 75), freeRow_ = Graphics.GetColorOfRGB(89, 167, 153);

    private void InitFriendList()
    {
        TurnPage(0);
        LumetBase.GetInstance().Save();
        // Success needs no action, as the rows are drawn from friendData_ itself. A failure is
        // reported and the list closes.
        Ask(() =>
        {
            TellPlayTime();
            friendData_.RefreshFriendList();
        }, () => { }, _ =>
        {
            Push(MakeErrorDialog());
            Pop();
        });
        // A reference into the save data: the flag set below is what keeps the explanation from
        // opening by itself again.
        ref int flags = ref friendData_.friSave_.ints![FriendData.FRISAVEI_FLAG];
        if ((flags & FriendData.FRISAVE_FLAG_ABOUT_FRIEND) != 0) return;
        flags |= FriendData.FRISAVE_FLAG_ABOUT_FRIEND;
        Push(new FriendForm(TYPE_ABOUT_FRIEND));
    }

    /// <summary>The row that holds the requests of others; −1 while there are none, or no room for another friend.</summary>
    private int RequestRow => friendData_.applyList_.Count == 0 || friendData_.friendList_.Count >= friendData_.FRIEND_MAX ? -1
        : friendData_.FRIEND_MAX > FRIEND_LIST_MAX ? 0 : friendData_.FRIEND_MAX - 1;

    /// <summary>
    /// A request in row 0 pushes the friends down by one, so entry 1 is friend 0. They still fit,
    /// because RequestRow is 0 only while there is room for one more. A request in the last row
    /// shifts nobody, since that row is still free then.
    /// </summary>
    private FriendData.Friend? GetFriendOfRow(int entry) => friendData_.friendList_.ElementAtOrDefault(RequestRow == 0 ? entry - 1 : entry);

    /// <summary>
    /// The last page may be shorter: with room for 40 friends, page 2 has 40 - 30 = 10 rows.
    /// </summary>
    private int RowsNum => Math.Min(friendData_.FRIEND_MAX - FRIEND_LIST_MAX * page_, FRIEND_LIST_MAX);

    private void TurnPage(int step)
    {
        page_ = (page_ + PagesNum + step) % PagesNum;
        int rows = RowsNum;
        // Keeps the choice on the new page: row 14 becomes 9 when the page has only 10 rows. The
        // buttons stay chosen, as they belong to no page.
        if (select_ != ButtonRow) select_ = Math.Min(select_, rows - 1);
        scrollList_ = new ScrollList(1, RowsSeen, rows, rows, ListRow, 0, GameView.VALUE_SELECT, 0, drawsScrollBar: true).SetElementSize(196, ListRow)
            .SetScrollBarOffset(0)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
        ScrollListElementRender = DrawRow;
    }

    private void UpdateFriendList()
    {
        MoveRow();
        int step = canvas_.CheckKeyPulse(Canvas.KEY_LEFT) ? -1 : canvas_.CheckKeyPulse(Canvas.KEY_RIGHT) ? 1 : 0;
        // Left and right switch between the two buttons while one is chosen (1 - 0 = 1, 1 - 1 =
        // 0), else they turn the page.
        if (step != 0 && select_ == ButtonRow) select2_ = 1 - select2_;
        else if (step != 0) TurnPage(step);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) ChooseRow();
        else if (IsBack()) Pop();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_RENAME)) Push(new FriendForm(TYPE_RENAME));
    }

    /// <summary>With the arrow keys the two buttons come after the last row and before the first.</summary>
    private void MoveRow()
    {
        ScrollList list = scrollList_!;
        bool up = canvas_.CheckKeyRepeat(Canvas.KEY_UP), down = canvas_.CheckKeyRepeat(Canvas.KEY_DOWN);
        int last = RowsNum - 1;
        // This case comes first because ButtonRow is no index of the scroll list. On a page of 10
        // rows, down from row 9 reaches the buttons, and down again reaches row 0.
        if (select_ == ButtonRow && (up || down))
        {
            select_ = up ? last : 0;
            if (up) list.ScrollToBottom();
            else list.ResetScroll();
        }
        else if (up && select_ == 0 || down && select_ == last) select_ = ButtonRow;
        else
        {
            // select_ may have changed outside the scroll list, as in TurnPage, so the cursor is
            // set from it first and read back only if Update reports something. With a button
            // chosen, Update still runs but the cursor is left alone.
            if (select_ != ButtonRow) list.SetCursorIndex(select_);
            if (list.Update(up || down) != 0) select_ = list.GetCursorIndex();
        }
    }

    private void ChooseRow()
    {
        int entry = select_ + FRIEND_LIST_MAX * page_;
        if (select_ == ButtonRow)
        {
            if (select2_ == 0) Push(new FriendForm(TYPE_ABOUT_FRIEND));
            else SendInvitation();
        }
        else if (entry == RequestRow) Push(new FriendForm(TYPE_APPROVE) { friend_ = friendData_.applyList_[0] });
        else if (GetFriendOfRow(entry) is { } friend) Push(new FriendForm(TYPE_REFUSE) { friend_ = friend });
        else Push(new FriendForm(TYPE_SEARCH));
    }

    private void DrawFriendList(Graphics g)
    {
        int[] time = friendData_.friSave_.ints!;
        int minute = time[FriendData.FRISAVEI_MINUTE_MY];
        int[] window = DrawWindow(g, 224, 224, LT("<0>  <1>時間 <2>分", [friendData_.GetFriendName(), minute / 60, minute % 60]), 11, 2, 21,
            WNDFLAG_BOX | WNDFLAG_LEFT_ARW | WNDFLAG_RIGHT_ARW, page_, pageMax: PagesNum);
        int left = window[WNDRET_BOX_LEFT], right = window[WNDRET_BOX_RIGHT], top = window[WNDRET_BOX_TOP], width = window[WNDRET_BOX_WIDTH];
        g.PushFont(10);
        g.SetColor(COLOR_BLACK);
        g.DrawText(LT("前回起動時"), left + 6, top + 6, 88, TopLeft);
        g.SetColor(COLOR_BLUE);
        g.DrawText(LT("累計"), left + 98, top + 6, 34, TopLeft);
        g.DrawText(GetTime(time[FriendData.FRISAVEI_MINUTE_PREVIOUS]), right - 75, top + 6, 70, Graphics.ANCHOR_RIGHT);
        DrawScrollList(g, left + 3, top + 20);
        g.PopFont();
        int footer = GetBoxFooterY(window[WNDRET_BOX_BOTTOM]);
        DrawListButton(g, LT("ﾌﾚﾝﾄﾞ説明"), left + width / 3 - 16, footer, 0);
        DrawListButton(g, LT("IDを教える"), left + 2 * width / 3 + 16, footer, 1);
    }

    /// <summary>
    /// 135 minutes give 2 hours and 15 minutes.
    /// </summary>
    private static string GetTime(int minutes) => LT("<0>時間<1>分", [minutes / 60, minutes % 60]);

    private void DrawListButton(Graphics g, string text, int x, int y, int index)
    {
        bool chosen = select_ == ButtonRow && select2_ == index;
        g.SetColor(COLOR_BLACK);
        int[] bar = DrawCommand(g, text, x, y, Graphics.ANCHOR_CENTER, chosen, 10, chosen);
        // The values 15 and 16 follow the rows 0 to 14, so a touch on a button can't be taken for
        // one on a row.
        GameView.AddTouch(g, GameView.ID_DLGSEL, bar[0], bar[1], bar[2], bar[3], GameView.VALUE_SELECT | (ButtonRow + index),
            TouchOption.Create().Margin(20, 20, 10, 10));
    }

    private void DrawRow(Graphics g, int index, int x, int y)
    {
        int entry = index + FRIEND_LIST_MAX * page_;
        bool asks = entry == RequestRow;
        FriendData.Friend? friend = asks ? friendData_.applyList_[0] : GetFriendOfRow(entry);
        FillRect2(g, x, y, 196, ListRow, listBorder_, friend == null ? freeRow_ : COLOR_WHITE);
        if (friend == null)
        {
            DrawCentred(g, LT("フレンドを探す"), x + 98, y + 11, 180, COLOR_WHITE);
            return;
        }
        // A request needs two lines, so its name moves up to make room for the second at y + 18; a
        // friend's single line sits in the middle.
        int textY = y + (asks ? 3 : 11);
        g.SetColor(COLOR_BLACK);
        g.DrawText(GetHonorific(friend.name_), x + 7, textY, 100, TopLeft);
        g.SetColor(asks ? COLOR_BLACK : COLOR_RED);
        g.DrawText(GetTime(friend.minute_), x + 112, textY, 74, Graphics.ANCHOR_RIGHT);
        if (!asks) return;
        g.DrawText(LT("から申請があります。").Trim(), x + 7, y + 18, 120, TopLeft);
        // Only the first request is named, so 4 requests show 3 others.
        if (friendData_.applyList_.Count is > 1 and var count) g.DrawText(LT("他<0>件", count - 1), x + 130, y + 18, 56, Graphics.ANCHOR_RIGHT);
    }

    private void DrawAboutFriendList(Graphics g)
    {
        int[] window = DrawWindow(g, 224, 173, LT("フレンドについて"), 10, 5, 25, WNDFLAG_BOX);
        int left = window[WNDRET_BOX_LEFT], right = window[WNDRET_BOX_RIGHT], bottom = window[WNDRET_BOX_BOTTOM];
        // Uses text_ if the form was given one, with the greatest number of friends put in, else
        // the built-in explanation.
        string text = text_ != "" ? Replace(text_, friendData_.FRIEND_MAX.ToString())
            : LT("全国に散らばるユーザーを<br>フレンドとして最大<0>人まで<br>登録できます。<br>フレンドの合計ﾌﾟﾚｲ時間に<br>よって起動時にボーナスが<br>入ります。IDを聞いて友達<br>に申請してみましょう。", friendData_.FRIEND_MAX);
        TextLayout.Draw(g, text, left + 2, window[WNDRET_BOX_TOP], 200, 128, COLOR_BLACK, 4, anchor: Centre);
        DrawTalker(g, left + 17, bottom - 5, ResFriend.GuideTalksLeft);
        DrawTalker(g, right - 17, bottom - 5, ResFriend.GuideTalksRight);
        g.SetColor(COLOR_BLACK);
        DrawCommand(g, LT("閉じる"), Middle, GetBoxFooterY(bottom), Graphics.ANCHOR_CENTER, active: true, 10, cursor: true);
        AddScreenTouch(g, TouchOption.FLAG_MIN_PRIORITY);
    }

    /// <summary>
    /// At least 1 as divisor, because a picture that reports 0 frames would make the remainder
    /// throw.
    /// </summary>
    private void DrawTalker(Graphics g, int x, int y, int seb) => resFriend_?.DrawSeb(g, x, y, seb, loopCounter_ % Math.Max(resFriend_.GetMaxFrame(seb), 1));
}
