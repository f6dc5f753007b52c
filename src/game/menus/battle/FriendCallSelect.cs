/*
 * Lets the player pick one friend whose character joins a conquest, from pages of cards. The
 * choice goes straight into the list that the constructor received, so leaving the menu hands
 * nothing back. OnUpdate adds select_, the cell within a page, to the start of page_ to find an
 * entry of callable_, and ChooseFriend decides whether it may join. The cells are drawn with the
 * same sum, so both places must change together. RefreshCallableFriends renews the friends from
 * the server and then has CreateScrollList rebuild callable_.
 */
using game.friend;
using model.conquest;
using system.form;
using system.friend.ui;

namespace form;

/// <summary>Which friend's character helps. page_ counts pages of 15.</summary>
[Menu(SubForm.TYPE_FRIEND_CALL_SELECT, SoftRight = AppData.SOFT_KETTEI, Window = AppData.WINDOW_NONE)]
public sealed class FriendCallSelect(List<int> friendIds, Conquest conquest) : SubForm
{
    private const int FriendStaminaStep = 10;

    private static readonly int hintBorder_ = Graphics.GetColorOfRGB(110, 106, 85), hintInner_ = Graphics.GetColorOfRGB(209, 208, 184),
        hintFill_ = Graphics.GetColorOfRGB(255, 254, 235), resting_ = Lib.GetColorOfRGB(0, 0, 0, 128);

    /// <summary>
    /// The very list that was handed in, not a copy. Replacing it instead of changing it would cut
    /// the owner off from the choice.
    /// </summary>
    private readonly List<int> friendIds_ = friendIds;
    private readonly Conquest conquest_ = conquest;
    /// <summary>
    /// A snapshot of the friend list, so the cells keep their friends until CreateScrollList takes
    /// a new one.
    /// </summary>
    private FriendData.Friend[] callable_ = [];
    private bool hasAskedServer_;

    /// <summary>
    /// Rounded up from the greatest possible number of friends, not from the present one: 40 places
    /// in pages of 15 give (40 + 14) / 15 = 3. Pages without any friend can therefore be reached.
    /// </summary>
    private static int FriendPages => (FriendData.GetInstance().FRIEND_MAX + FriendForm.FRIEND_LIST_MAX - 1) / FriendForm.FRIEND_LIST_MAX;

    protected override void OnInit() => CreateScrollList();

    private void CreateScrollList()
    {
        callable_ = [.. FriendData.GetInstance().friendList_];
        // The list holds the cells of a single page. Turning a page leaves it as it is and only
        // changes which friends the cells show.
        scrollList_ = new ScrollList(5, 3, FriendForm.FRIEND_LIST_MAX, FriendForm.FRIEND_LIST_MAX, 45, 0, GameView.VALUE_SELECT, 0, drawsScrollBar: true)
            .SetElementSize(40, 45)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
        ScrollListElementRender = CallFriend_DrawScrollListElement;
    }

    public static int CalcFriendCost(GameFriend gameFriend) => gameFriend.callCost;

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        // Adding the number of pages first keeps the result from going below zero: from page 0 of
        // 3 it leads to (0 + 2) % 3 = 2.
        if (canvas_.CheckKeyPulse(Canvas.KEY_LEFT)) page_ = (page_ + FriendPages - 1) % FriendPages;
        if (canvas_.CheckKeyPulse(Canvas.KEY_RIGHT)) page_ = (page_ + 1) % FriendPages;
        // Cell 4 on page 1 is entry 19. An empty cell yields null and is ignored, as is a friend
        // for whom the manager has no game data.
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) && callable_.ElementAtOrDefault(select_ + page_ * FriendForm.FRIEND_LIST_MAX) is { } friend
            && GameFriendManager.GetInstance().GetGameFriend(friend.friendIdInt_) != null) ChooseFriend(friend.friendIdInt_);
        // Both soft keys simply leave, because each choice has already been entered in the shared
        // list.
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) RefreshCallableFriends();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU) || apdat_.IsPushSoftLabel(AppData.SOFT_KETTEI)) Pop();
    }

    /// <summary>
    /// The order of the cases matters. A resting friend is refused first. Removing comes before the
    /// test for a full party, so choosing the same friend again takes the choice back: with 7 in
    /// the list, 7 empties it, while 9 is told that the party is full. The stamina check is only
    /// reached with an empty list and so asks for 10.
    /// </summary>
    private void ChooseFriend(int friendId)
    {
        var friends = GameFriendManager.GetInstance();
        if (friends.IsFriendCoolingdownConquest(friendId))
            apdat_.Push(MakeDialog(LT("あと<0>分で選べます", friends.GetRemainingConquestCooldownTimeMillis(friendId) / 60_000)));
        else if (friendIds_.Remove(friendId)) return;
        else if (friendIds_.Count > 0) TellPartyFull();
        else if (apdat_.CheckStamina(FriendStaminaStep * friendIds_.Count + FriendStaminaStep)) friendIds_.Add(friendId);
        else TellStaminaShortage();
    }

    private void RefreshCallableFriends()
    {
        // Set before the answer arrives and not reset on failure, so the refresh button is offered
        // once per opening of the menu.
        hasAskedServer_ = true;
        // Shared by both actions below: the first does the requests and notes a failure here, the
        // second reads it to choose between the message and the new list.
        bool failed = false;
        Connect(() =>
        {
            try
            {
                FriendData.GetInstance().RefreshFriendList();
                GameFriendManager.GetInstance().CgiRefreshFriend(true);
            }
            catch (Exception e)
            {
                Log.Error(e);
                failed = true;
            }
        }, () =>
        {
            if (failed)
            {
                apdat_.Push(MakeDialog(LT("通信に失敗しました")));
                Pop();
                return;
            }
            // callable_ is a copy, so the renewed friends show up only after it is taken again.
            CreateScrollList();
            FriendForm.CountFriends();
        });
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "", WINDOW_FLAG_CLOSE);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("フレンド　<0>/<1>", [page_ + 1, FriendPages]), 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        DrawPanelBox(g, 10, 45, 216, 138);
        DrawScrollList(g, 18, 47);
        if (callable_.Length > 0)
        {
            DrawPageArrow(g, 20, 0, KEY_BIT_LEFT);
            DrawPageArrow(g, 220, 1, KEY_BIT_RIGHT);
        }
        else DrawFriendHint(g);
        g.PushFont(12);
        g.DrawString2(LT("フレンドに討伐を協力してもらおう!"), 118, 29, Graphics.ANCHOR_CENTER, Lib.BLACK);
        if (!hasAskedServer_)
        {
            apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 11, 186, ResCom.ButtonRefresh, 0, GameView.VALUE_KEY | KEY_BIT_USER1, TopLeft);
            g.DrawString2(LT("フレンドリスト更新"), 120, 193, Graphics.ANCHOR_CENTER, Lib.WHITE);
            apdat_.resCom.DrawSeb(g, 0, 410, ResCom.LowerStrip);
        }
        g.PopFont();
    }

    private void DrawPageArrow(Graphics g, int x, int layer, int key)
    {
        apdat_.resCom.DrawSebEx(g, x, 112, ResCom.PageArrows, loopCounter_, layer: layer);
        // The left arrow's area begins at the screen's edge instead of at x, which gives areas
        // from 0 to 20 and from 220 to 240.
        GameView.AddTouch(g, GameView.ID_KEYPRESS, layer == 0 ? 0 : x, 112, 20, 27, GameView.VALUE_KEY | key, TouchOption.Create().Margin(5, 5, 10, 10));
    }

    private void DrawFriendHint(Graphics g)
    {
        Lib.FillBox3(g, 28, 68, 174, 90, hintBorder_, hintInner_, hintFill_);
        apdat_.DrawChara(g, 58, 152, ResCom2.GuideJump, 0, ResCom2.Images.GuideAssistant);
        apdat_.DrawChara(g, 176, 152, ResCom2.GuideJump, 0, ResCom2.Images.GuideCourtier);
        TextLayout.Draw(g, LT(Define.FRIEND_CALL_EMPTY_TEXT), 30, 68, 170, 74, AppData.ColorBlack, 4, anchor: Centre);
    }

    private void CallFriend_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        g.PushOrigin(x, y, concat: true);
        if (callable_.ElementAtOrDefault(index + page_ * FriendForm.FRIEND_LIST_MAX) is { } friend) DrawFriendCard(g, friend);
        else
        {
            g.PushRenderMode(Graphics.OP_REPL, 128, 128);
            apdat_.resCom.DrawSeb(g, 0, 0, ResCom.FriendCell);
            g.PopRenderMode();
        }
        g.PopOrigin();
    }

    private void DrawFriendCard(Graphics g, FriendData.Friend friend)
    {
        var friends = GameFriendManager.GetInstance();
        bool isResting = friends.IsFriendCoolingdownConquest(friend.friendIdInt_);
        int color = isResting ? AppData.ColorGray : AppData.ColorWhite, shadow = isResting ? AppData.ColorDarkGray : AppData.ColorLightGray;
        g.FillRect(0, 0, 40, 45, captionBox_);
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.FriendCell);
        // Without game data the card has only its frame and name, and OnUpdate doesn't let it be
        // chosen.
        if (friends.GetGameFriend(friend.friendIdInt_) is { } game)
        {
            DrawHuman(g, game.GetFriendCharaEntity(), 19, 31, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
            g.PushFont(8);
            g.SetColor(color);
            g.DrawStringShadow(LT("ﾗﾝｸ:<0>", game.rank_), 38, 1, shadow, TopRight);
            apdat_.resEffect.DrawScaledSeb(g, 20, 28, ResEffect.StaminaDrop, 50);
            g.DrawStringShadow(CalcFriendCost(game).ToString(), 35, 24, shadow, TopRight);
            g.PopFont();
        }
        if (friendIds_.Contains(friend.friendIdInt_)) apdat_.resCom.DrawSeb(g, 1, 1, ResCom.TickCross, 0);
        g.PushFont(6);
        TextLayout.Draw(g, Shorten(g, friend.name_, 34), 2, 32, 35, 12, AppData.ColorBlack, 0, anchor: Centre);
        g.PopFont();
        // Drawn last, so that the veil also darkens the figure, the tick and the name.
        if (isResting) Lib.FillAlpha(g, resting_, 0, 0, 36, 44);
    }
}
