/*
 * Fetches trial friends from the server and lists them, so that the player can open an application
 * form for one. OnInit starts the request, whose worker fills two local lists; ShowCandidates then
 * moves them into the fields, settles the refund and builds the scroll list. A price of 0 stands
 * for a search paid with a free trial, and decides what is given back.
 */
using game.friend;
using system;
using system.form;
using system.friend.ui;

namespace form;

/// <summary>Players who might become friends. If the server finds fewer than were paid for, the price of the others comes back.</summary>
[Menu(SubForm.TYPE_TRIAL_SHOP_LIST, Window = AppData.WINDOW_FULL)]
public sealed class TrialFriends(int count, int price) : SubForm
{
    private const int RowHeight = 42;

    private readonly int count_ = count;
    private readonly int price_ = price;
    private List<FriendData.Friend> candidates_ = [];
    private List<GameFriend> candidateGames_ = [];

    protected override void OnInit() => RefreshTrialShopList();

    /// <summary>
    /// Null if the server sent no game data for this friend.
    /// </summary>
    private GameFriend? GetTmpFriendData(int friendId) => candidateGames_.Find(game => game.friendId_ == friendId);

    /// <summary>Asks the server for players, on another thread. They are listed once it has answered.</summary>
    public void RefreshTrialShopList()
    {
        select_ = -1;
        // The worker fills these locals and leaves the fields alone, so drawing never meets a
        // half-filled list.
        List<FriendData.Friend> found = [];
        List<GameFriend> games = [];
        Connect(() =>
        {
            found = GameNetwork.GetInstance().TrialFriendList(count_);
            // With nobody found there are no ids to ask about, so the second request is left out.
            if (found.Count > 0) games = GameFriendManager.GetInstance().CgiGeFriendDataList([.. found.Select(friend => friend.friendIdInt_)]);
        }, () => ShowCandidates(found, games));
    }

    private void ShowCandidates(List<FriendData.Friend> found, List<GameFriend> games)
    {
        candidateGames_ = games;
        // Needs candidateGames_ from the line above. Friends without game data are dropped, and so
        // count as missing.
        candidates_ = found.FindAll(friend => GetTmpFriendData(friend.friendIdInt_) != null);
        int missing = count_ - candidates_.Count;
        bool isFree = price_ == 0;
        // A paid search gives back the whole price per person for each one missing: at a price of
        // 10 for 5 people with 3 found, 10 / 5 * 2 = 4 stamina. A free search gives back its one
        // trial, and only if nobody was found.
        if (missing > 0 && (!isFree || candidates_.Count == 0))
        {
            if (isFree) FreeTrials++;
            else apdat_.AddStamina(price_ / count_ * missing);
            apdat_.Save();
            apdat_.PlaySe(Sounds.SeKiran1);
        }
        int height = GetMaxListHeight();
        ShowList(DrawTrialShopListBox, candidates_.Count, HUMAN_LIST_BOX_CHIP_W, RowHeight, area: height, lineSpace: 1, columnSpace: 4)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT) || canvas_.CheckKeyPulse(Canvas.KEY_USER2))
        {
            // The unsigned cast turns the -1 of no choice into a huge number, so one comparison
            // covers both ends.
            if ((uint)select_ < (uint)candidates_.Count) Push(new FriendForm(FriendForm.TYPE_APPLY) { friend_ = candidates_[select_] });
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "");
        world_.GetSystem<StatusRenderSystem>().Draw(g, 64, 0);
        g.DrawString2(LT("お試しフレンド屋"), 72, 58, Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawStaminaDeposit(g);
        // Also true until the server has answered, when ShowList hasn't yet been called, so the
        // return keeps the list from being drawn too early.
        if (candidates_.Count == 0)
        {
            DrawEmptyShop(g, LT("お試しフレンドは見つかりませんでした。"));
            return;
        }
        DrawScrollList(g, 12, 79);
        DrawAssistPopup(g, loopCounter_, LT("気になるユーザーに積極的に<br>申請してみよう"));
    }

    private void DrawTrialShopListBox(Graphics g, int index, int x, int y)
    {
        FriendData.Friend friend = candidates_[index];
        GameFriend? game = GetTmpFriendData(friend.friendIdInt_);
        DrawHumanListBox(g, x + 2, y, game?.GetFriendCharaEntity(), game?.rank_ ?? -1, friend.name_);
        g.SetColor(Lib.BLACK);
        // Splits the minutes, so 135 shows as 2 hours and 15 minutes.
        g.DrawText(LT("ﾌﾟﾚｲ <0>時間<1>分", [friend.minute_ / 60, friend.minute_ % 60]), x + 40, y + 26, 96, TopLeft);
        DrawRequestButton(g, LT("申請"), x + 145, y + 24, 0);
    }
}
