/*
 * Shows the friends as a grid of cards once they have been fetched from the server.
 * InitFriendListEx resets the state and calls LoadFriends, whose connection screen runs the
 * requests; when it closes, ShowFriends copies the list and creates scrollList_, or an error is
 * reported and the form closes. Until scrollList_ exists, UpdateFriendListEx does nothing and
 * DrawFriendListEx stops after the window, its title and the empty box. From then on page_ and
 * select_ together point into ary1_, and GetFriendOfCell resolves them for input and drawing
 * alike. CountFriends and DrawRandomFriend are static and need no open grid.
 */
using game.friend;
using lumet.tarn.graphics;
using lumet.tarn.m3d4.util3d;
using lumet.tarn.system;
using system.friend.ui;

namespace system.form;

// The friends with their residents, 15 on a page. A touch on an empty cell opens the search for friends.
public sealed partial class FriendForm
{
    /// <summary>
    /// Columns has to match the 5 columns that ShowFriends gives to ScrollList, because the arrow
    /// keys reckon with it.
    /// </summary>
    private const int LongButton = 242, Look = 244, BonusStep = 15, BonusTickets = 5, ItemMessage = 3, Columns = 5;

    private static readonly int[] listBox_ = [Graphics.GetColorOfRGB(209, 152, 92), Graphics.GetColorOfRGB(252, 244, 200)];
    private static readonly int stays_ = Graphics.GetColorOfRGB(64, 200, 64), cardBorder_ = Graphics.GetColorOfRGB(92, 50, 104),
        cardText_ = Graphics.GetColorOfRGB(85, 50, 16),
        cardTextBorder_ = Graphics.GetColorOfRGB(255, 246, 222);
    /// <summary>
    /// Filled anew by DrawRandomFriend, so a caller has to read the rectangle before the next call.
    /// </summary>
    private static readonly int[] drawRandomFriend_result = new int[4];

    /// <summary>The friends whose residents are staying in the realm.</summary>
    private int[] array1_ = [];
    /// <summary>
    /// The very list object from which ary1_ was copied. UpdateFriendListEx compares it by
    /// reference with friendData_.friendList_, so it notices a list that was replaced, but not one
    /// that was changed in place.
    /// </summary>
    private List<FriendData.Friend>? shown_;

    /// <summary>
    /// Rounds up, so that a partly filled last page counts too: with room for 40 friends, (40 + 14)
    /// / 15 gives 3 pages.
    /// </summary>
    private int PagesNum => (friendData_.FRIEND_MAX + FRIEND_LIST_MAX - 1) / FRIEND_LIST_MAX;

    /// <summary>
    /// The cell counts from 0 within the current page, so cell 2 with page_ 1 is the friend at
    /// index 17. Past the last friend the result is null, which marks an empty cell.
    /// </summary>
    private FriendData.Friend? GetFriendOfCell(int cell) => ary1_.ElementAtOrDefault(cell + FRIEND_LIST_MAX * page_);

    /// <summary>The resident whom the friend has chosen for others to see; null if there's none.</summary>
    private static Entity? GetResidentOf(FriendData.Friend friend) =>
        GameFriendManager.GetInstance().GetGameFriend(friend.friendIdInt_)?.GetFriendCharaEntity();

    private void InitFriendListEx()
    {
        ary1_ = [];
        // Reckoned from the highest number of friends so far, before the new list is counted.
        // ShowFriends sets it to 0 if that count brings the bonus.
        value1_ = GetMissingForBonus(apdat_.save.ints![AppData.SAVEI_BEST_FRIEND_NUM], friendData_.FRIEND_MAX);
        List<int> guests = [];
        // LoadFriends doesn't repeat this search, so after a reload the cards still mark the
        // guests who were there when this method ran.
        foreach (Entity guest in Worlds.Instance.Main.GetSubSet(Filter.And(ComponentType.Human, ComponentType.Resident, ComponentType.OwnerPlayer)))
            guests.Add(guest.ownerPlayer.GetFrindIdInt());
        array1_ = [.. guests];
        LoadFriends();
    }

    private void LoadFriends()
    {
        LumetBase.GetInstance().Save();
        // Written by the work of the connection screen and read when that screen closes; null
        // means that the work went through.
        Failure? failure = null;
        formMan_.Push(ConnectForm.MakeConnectForm(() => failure = Try(() =>
        {
            // A step that fails keeps the later ones from running. RemoveNotFriend comes last so
            // that it works with what the two refreshes have fetched.
            TellPlayTime();
            friendData_.RefreshFriendList();
            GameFriendManager.GetInstance().CgiRefreshFriend(true);
            GameFriendManager.GetInstance().RemoveNotFriend();
        }), dispType: ConnectForm.DISP_TYPE_LOAD, onPop: _ =>
        {
            if (failure == null) ShowFriends();
            else
            {
                formMan_.Push(MakeErrorDialog());
                Pop();
            }
        }));
    }

    /// <summary>How many friends are missing for the next bonus; 0 when there's no further bonus.</summary>
    internal static int GetMissingForBonus(int most, int max)
    {
        // With a record of 17 and room for 50, step 30 is the first above 17, so 13 are missing.
        // The maximum itself is no step: with room for 30 the loop ends after 15 and the result is
        // 0.
        for (int step = BonusStep; step < max; step += BonusStep)
            if (step > most) return step - most;
        return 0;
    }

    /// <summary>Called when the friends have been fetched: if there are more of them than ever before, that may bring the bonus for having many.</summary>
    public static bool CountFriends()
    {
        var friends = FriendData.GetInstance();
        // A reference into the save data, so the assignment below changes the record itself. What
        // is missing must therefore be reckoned before it.
        ref int most = ref AppData.GetInstance().save.ints![AppData.SAVEI_BEST_FRIEND_NUM];
        int missing = GetMissingForBonus(most, friends.FRIEND_MAX), count = friends.friendList_.Count;
        if (count <= most) return false;
        // With a record of 14 and now 16 friends, missing is 1 and 16 >= 15 brings the bonus. A
        // rise from 16 to 20 only raises the record.
        bool isReached = missing > 0 && count >= most + missing;
        most = count;
        if (isReached) AppData.GetInstance().Push(SubForm.CreateGetEvent(GetEventType.Item, DataCache.friendTicket!.id, BonusTickets, ItemMessage));
        return isReached;
    }

    /// <summary>Sends the server how long the player has played, which friends can see.</summary>
    private void TellPlayTime()
    {
        int minute = friendData_.friSave_.ints![FriendData.FRISAVEI_MINUTE_MY];
        // Nothing is sent while the minutes equal those sent last. They are noted only after the
        // request, so one that throws is tried again the next time.
        if (friendData_.previousUpdateMinute_ == minute) return;
        friendData_.CgiRegistFriend("", minute);
        friendData_.previousUpdateMinute_ = minute;
    }

    private void ShowFriends()
    {
        shown_ = friendData_.friendList_;
        // The cells keep this copy, so they don't shift when a friend is taken out of friendList_
        // while the grid is open.
        ary1_ = [.. shown_];
        if (CountFriends()) value1_ = 0;
        scrollList_ = new ScrollList(5, 3, FRIEND_LIST_MAX, FRIEND_LIST_MAX, 45, 0, GameView.VALUE_SELECT, 0, drawsScrollBar: true).SetElementSize(40, 45)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH | TouchOption.FLAG_MARKER);
        ScrollListElementRender = FriendListEx_DrawScrollListElement;
    }

    private void UpdateFriendListEx()
    {
        if (scrollList_ == null) return;
        // ChooseFriend left the profile in dialog_. This check has to come before the reload
        // below, because a lost friend closes the grid instead of loading it again.
        if (dialog_ is { type_: SubForm.TYPE_RESIDENT_PROFILE })
        {
            // In the profile that was just closed the player may have ended the friendship.
            bool isLost = GetFriendOfCell(select_) is not { } shown || !friendData_.friendList_.Contains(shown) || GetResidentOf(shown) == null;
            dialog_ = null;
            if (isLost)
            {
                Pop();
                return;
            }
        }
        if (shown_ != friendData_.friendList_)
        {
            // Another screen has fetched the friends again meanwhile: the list is made anew.
            LoadFriends();
            return;
        }
        scrollList_.Update(false);
        // Moves by a row and wraps within the page: up from cell 2 gives (2 + 10) % 15 = 12, and
        // down from 12 gives 17 % 15 = 2.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + FRIEND_LIST_MAX - Columns) % FRIEND_LIST_MAX;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + Columns) % FRIEND_LIST_MAX;
        if (canvas_.CheckKeyPulse(Canvas.KEY_LEFT)) GoAside(-1);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_RIGHT)) GoAside(1);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) ChooseFriend();
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1))
        {
            if (friendData_.applyList_.Count > 0) Push(CreateApplyList());
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2))
        {
            if (LoginForm.IsLogined()) LoginForm.SearchFriends();
            else LoginForm.Open();
            Push(new FriendForm(TYPE_SEARCH));
        }
        else if (IsBack()) Pop();
    }

    /// <summary>Turns the page. The arrow keys do so only at the end of a row, else they choose the next cell.</summary>
    private void GoAside(int step)
    {
        if (GameView.IsPlayedWithKeys)
        {
            int column = select_ % Columns + step;
            if (column is >= 0 and < Columns)
            {
                select_ += step;
                return;
            }
            // Jumps to the other end of the same row: right from cell 4 gives 0 on the next page,
            // left from cell 5 gives 9 on the previous one.
            select_ -= (Columns - 1) * step;
        }
        // Adding PagesNum keeps the sum from going negative: left from page 0 of 3 gives (0 + 3 -
        // 1) % 3 = 2.
        page_ = (page_ + PagesNum + step) % PagesNum;
    }

    private void ChooseFriend()
    {
        if (GetFriendOfCell(select_) is not { } friend) Push(new FriendForm(TYPE_SEARCH));
        else if (GetResidentOf(friend) is { } resident)
        {
            // Kept so that UpdateFriendListEx can check, after the profile has closed, whether the
            // friend is still there.
            dialog_ = SubForm.CreateResidentProfile(resident, SubForm.RESIDENT_CTRL_FRIEND_CHECK);
            Push(dialog_);
        }
        else
        {
            Push(new FriendForm(TYPE_REFUSE) { friend_ = friend });
            Pop();
        }
    }

    private void DrawFriendListEx(Graphics g)
    {
        DrawWindow(g, "", AppData.WINDOW_FLAG_CANCEL_BUTTON);
        g.SetColor(COLOR_WHITE);
        g.DrawStringBold(LT("フレンド　<0>/<1>", [page_ + 1, PagesNum]), 118, 7, COLOR_BLACK, Graphics.ANCHOR_CENTER);
        Shape.DrawBox(g, 10, 45, 216, 138, listBox_);
        if (scrollList_ == null) return;
        DrawScrollList(g, 18, 47);
        DrawPageArrow(g, 4, 0, 0, GameView.KEYID_LEFT);
        DrawPageArrow(g, 219, 219, 1, GameView.KEYID_RIGHT);
        g.PushFont(12);
        if (value1_ > 0) DrawCentred(g, LT("ボーナスまであと <0>人", value1_), 30, 210, COLOR_BLACK);
        DrawRequests(g);
        g.PopFont();
        apdat_.resCom.DrawSeb(g, 0, 410, ResCom.LowerStrip, 0);
    }

    /// <summary>
    /// Draws one arrow and registers its touch area as a key press, so touches need no branch of
    /// their own in UpdateFriendListEx. The area may start elsewhere than the picture, as on the
    /// left, where it reaches the edge.
    /// </summary>
    private void DrawPageArrow(Graphics g, int x, int touchX, int layer, int key)
    {
        apdat_.resCom.DrawSebEx(g, x, 114, ResCom.PageArrows, loopCounter_, layer: layer);
        GameView.AddTouch(g, GameView.ID_KEYPRESS, touchX, 114, 20, 27, GameView.VALUE_KEY | key,
            TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY).Margin(5, 5, 30, 10));
    }

    private void DrawRequests(Graphics g)
    {
        const int key = GameView.VALUE_KEY | GameView.KEYID_USER1;
        int count = friendData_.applyList_.Count;
        ResourceManager pictures = apdat_.resCom;
        pictures.DrawTouchButton(g, GameView.ID_KEYCLICK, 11, 186, LongButton, 0, key, TopLeft);
        if (count == 0)
        {
            DrawCentred(g, LT("ともだちを探して申請しよう"), 193, 210, COLOR_WHITE);
            return;
        }
        g.SetColor(COLOR_WHITE);
        g.DrawText(LT("申請 <0>件", count), 39, 193, 92, TopLeft);
        // The strength swings with the sine between 160 and 255; at a sine of 0 it is 160 + 47 =
        // 207.
        g.PushRenderMode(Graphics.OP_ADD, 160 + (int)((FastMath.Sin(loopCounter_ * 10) + 1) * 0.5 * 95), 160);
        pictures.DrawTouchButton(g, GameView.ID_KEYCLICK, 133, 186, Look, 0, key, TopLeft);
        g.PopRenderMode();
        DrawCentred(g, LT("見る"), 173, 191, 72, COLOR_BLACK);
    }

    private void FriendListEx_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        // Moves the origin to the cell, so both branches draw from 0, 0. Each push here needs its
        // pop, or the later cells would be displaced.
        g.PushOrigin(x, y, concat: true);
        if (GetFriendOfCell(index) is { } friend) DrawFriendCard(g, friend);
        else
        {
            g.PushRenderMode(Graphics.OP_REPL, 128, 128);
            apdat_.resCom.DrawSeb(g, 0, 0, ResCom.FriendCell);
            g.PopRenderMode();
            g.PushFont(8);
            DrawCentred(g, LT("探す"), 19, 18, 34, COLOR_WHITE);
            g.PopFont();
        }
        g.PopOrigin();
    }

    private void DrawFriendCard(Graphics g, FriendData.Friend friend)
    {
        g.FillRect(0, 0, 40, 45, listBox_[1]);
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.FriendCell);
        g.PushFont(8);
        // A friend for whom GameFriendManager has no entry gets a card without figure and rank,
        // but still with the name.
        if (GameFriendManager.GetInstance().GetGameFriend(friend.friendIdInt_) is { } game)
        {
            SubForm.DrawHuman(g, game.GetFriendCharaEntity(), 19, 31, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
            g.SetColor(COLOR_WHITE);
            g.DrawStringBoldLite(LT("ﾗﾝｸ:<0>", game.rank_), 38, 1, AppData.ColorDarkGray, Graphics.ANCHOR_RIGHT);
        }
        if (Array.IndexOf(array1_, friend.friendIdInt_) >= 0)
        {
            g.SetColor(stays_);
            g.DrawStringBold(LT("滞在中"), 19, 30, AppData.ColorDarkGray, Graphics.ANCHOR_CENTER | Graphics.ANCHOR_BOTTOM);
        }
        g.PopFont();
        g.PushFont(6);
        TextLayout.Draw(g, SubForm.Shorten(g, friend.name_, 34), 2, 32, 35, 12, AppData.ColorBlack, 0, anchor: Centre);
        g.PopFont();
    }

    /// <summary>A card of somebody whom the server suggests. Answers its rectangle; null when there's nobody.</summary>
    public static int[]? DrawRandomFriend(Graphics g, int center, int top)
    {
        // A static call can't count on an open form having loaded the pictures, so they are
        // requested here; if they are still missing, nothing is drawn.
        LoadResource();
        if (resFriend_ == null || FriendData.GetInstance().GetRandomFriend() is not { } friend) return null;
        g.PushRenderMode(Graphics.OP_ADD, 200, 55);
        DrawGradation(g, center - 74, top + 1, 0, 0, 148, 51, 99, sg: 84, sb: 149, dr: 159, dg: 128, db: 186);
        g.PopRenderMode();
        g.DrawRect(center - 75, top, 148, 51, cardBorder_);
        DrawCentred(g, GetHonorific(friend.name_), center, top + 4, 90, COLOR_WHITE);
        DrawCentred(g, GetPlayTime(friend.minute_), center, top + 20, 100, COLOR_WHITE);
        g.SetColor(cardText_);
        g.DrawStringBold(LT("申請してみる"), center, top + 37, cardTextBorder_, Graphics.ANCHOR_CENTER);
        resFriend_.DrawSeb(g, center - 71, top + 50, ResFriend.Students, 2);
        resFriend_.DrawSeb(g, center + 54, top + 50, ResFriend.Students, 1);
        resFriend_.DrawSeb(g, center - 33, top - 11, ResFriend.Ribbon, 0);
        return Set(drawRandomFriend_result, center - 75, top, 150, 53);
    }
}
