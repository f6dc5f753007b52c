/*
 * Runs the screen of the current monster hunt: a list with one card per target and a last card for
 * the reward. OnInit finds the campaign, builds the list and starts ReflashCampaignData, which
 * fetches the friends' defeats and then lets CampaignRewardCheck pay the bonus. The sync button
 * takes the same path again, with a wait of 60 seconds between presses. The cards add the player's
 * own count to defeatsOfFriends_, and hasFriendDefeats_ tells whether that array holds an answer.
 */
using game.friend;
using lumet.tarn.system;
using system;
using system.friend.ui;

namespace form;

/// <summary>Monsters that the player and all friends defeat together.</summary>
[Menu(SubForm.TYPE_CAMPAIGN, Window = AppData.WINDOW_FULL)]
public sealed class Campaign : CampaignMenu
{
    public const int CAMPAIGN_WIDTH = 72, CAMPAIGN_HEIGHT = 98;

    private const int SyncWait = 60;

    /// <summary>
    /// The time in seconds from which the sync button works again. It's 0 at first, and opening the
    /// menu doesn't set it, so the first press is accepted at once.
    /// </summary>
    private long syncWaitTime_;
    private bool hasFriendDefeats_;
    private int[] defeatsOfFriends_ = [];

    private FriendCampaignSystem Campaigns => world_.GetSystem<FriendCampaignSystem>();

    protected override void OnInit()
    {
        apdat_.SetStartFlag((int)AppData.StartFlag.Campaign, on: true);
        if (Campaigns.GetCurrentCampaignData() is not { } campaign)
        {
            apdat_.Push(MakeDialog(LT("現在開催されている討伐キャンペーンはありません。")));
            Pop();
            return;
        }
        // The id doubles as the index into Data.campaignData, where ShownCampaign looks the
        // campaign up.
        campaignId_ = campaign.id;
        // There is one box more than targets: the last one is the reward card.
        int count = campaign.clearTerm.Length + 1, height = GetGameHeight() - 125;
        // The added line covers a row that is cut off at the edge: an area of 250 gives 250 / 112
        // + 1 = 3 lines.
        ShowList(DrawCampaignListBoxRender, count, CAMPAIGN_WIDTH, CAMPAIGN_HEIGHT, area: height, lines: height / (CAMPAIGN_HEIGHT + 14) + 1, columns: 3,
            lineSpace: 14, columnSpace: 2).MarkFirst();
        ReflashCampaignData(campaignId_, syncBtn: false);
    }

    /// <param name="syncBtn">Whether the player has pressed the button that asks what friends have defeated: then only that is fetched.</param>
    private void ReflashCampaignData(int campaignId, bool syncBtn)
    {
        int[] defeats = [];
        bool isDone = false;
        Connect(() =>
        {
            LumetBase.GetInstance()?.ConnectTime();
            var friends = FriendData.GetInstance();
            if (!syncBtn) friends.RefreshFriendList();
            // The ids come from the friend list, so its refresh has to come before this call, and
            // the totals are read after it.
            GameFriendManager.GetInstance().CgiGetCampaignData([.. friends.friendList_.Select(friend => friend.friendIdInt_)]);
            defeats = Campaigns.GetFriendToatlDefeat(campaignId);
            // Set before the player's own data goes out, so the message about a failure concerns
            // the fetching alone.
            isDone = true;
            if (!syncBtn) GameNetwork.GetInstance().SendCampaignData(campaignId);
        }, () =>
        {
            // Opening the menu without a server fails silently, while a pressed button gets its
            // message either way.
            if (!isDone && (syncBtn || GameNetwork.HasServer)) apdat_.Push(MakeDialog(LT("通信に失敗しました")));
            // If the server doesn't answer, what it last said about the friends' defeated monsters still counts.
            if (isDone || !hasFriendDefeats_) (defeatsOfFriends_, hasFriendDefeats_) = (defeats, defeats.Length > 0);
            CampaignRewardCheck(campaignId);
        });
    }

    private void CampaignRewardCheck(int campaignId)
    {
        CampaignData campaign = Data.campaignData[campaignId];
        // Each refresh ends here, failed ones too, so the test of IsRewardGet is what keeps the
        // bonus from being paid again.
        if (campaign.IsRewardGet || !Campaigns.CheckClear()) return;
        apdat_.ExecuteScript(campaign.bonusScript);
        campaign.ReceiveReward();
        apdat_.Push(CreateMessageBox(LT("今週の討伐が達成されました!"), SeClick));
        apdat_.ReserveAutoSave();
    }

    protected override void OnUpdate()
    {
        // There is no list when OnInit found no campaign, and campaignId_ then doesn't stand for a
        // running one.
        if (scrollList_ == null) return;
        SwitchTown(UpdateList(ref select_));
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) && GameNetwork.IsServerNamed)
        {
            if (SyncWaitLeft > 0) return;
            ReflashCampaignData(campaignId_, syncBtn: true);
            syncWaitTime_ = AppData.GetTimeSeconds() + SyncWait;
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // With three targets, 0 to 2 are monsters and 3 is the reward card.
            if (select_ >= ShownCampaign.clearTerm.Length) apdat_.Push(CreateCampaignReward(campaignId_));
            // This list shows how many monsters each friend has defeated. Without a server there are no friends.
            else if (GameNetwork.IsServerNamed) apdat_.Push(CreateCampaignDefeatList(campaignId_, select_));
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private long SyncWaitLeft => Math.Max(syncWaitTime_ - AppData.GetTimeSeconds(), 0);

    protected override void OnDraw(Graphics g)
    {
        if (scrollList_ == null) return;
        DrawWindow(g, "");
        DrawTownStatusBar(g, arrows: true);
        long wait = SyncWaitLeft;
        if (GameNetwork.IsServerNamed)
        {
            if (wait > 0) g.PushRenderMode(Graphics.OP_REPL, 128, 128);
            apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 10, 53, ResCom.SyncButton, 0, GameView.VALUE_KEY | KEY_BIT_USER1, TopLeft);
            if (wait > 0) g.PopRenderMode();
            // While the wait runs, the label moves up from 59 to 53 to leave room for the
            // countdown at 63.
            g.DrawString2(LT("更新"), 34, wait > 0 ? 53 : 59, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        }
        g.PushFont(8);
        if (wait > 0) g.DrawString2(apdat_.FormatDateTime(wait, 1, drawKanji: false, appendZero: true, removeSec: false), 34, 63,
            Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        g.DrawString2(LT("残り") + " " + apdat_.FormatDateTime(Campaigns.GetRestCampaignTime(), 0, !Latin(), appendZero: true, removeSec: false), winW_ / 2,
            66, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.PopFont();
        g.PushFont(10);
        g.DrawString2(ShownCampaign.name, winW_ / 2, 54, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.PopFont();
        DrawScrollList(g, 4, 78);
        DrawAssistPopup(g, loopCounter_, LT(GameNetwork.IsServerNamed ? Define.CAMPAIGN_UNDER_TEXT : "A new hunt every week.<br>Beat them all for a prize."));
    }

    private void DrawCampaignListBoxRender(Graphics g, int index, int x, int y)
    {
        CampaignData campaign = ShownCampaign;
        if (index < campaign.clearTerm.Length)
        {
            // Only terms of this script type with a monster and a number are drawn; another kind
            // leaves its box blank.
            if (campaign.clearTerm[index] is [(int)Script.Type.FriendMonsterNum, var monsterId, var needed, ..])
                DrawCampaignTarget(g, Data.monsterData[monsterId], needed, index, x, y);
            return;
        }
        if (campaign.IsRewardGet) g.PushRenderMode(Graphics.OP_REPL, 128, 128);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.CampaignCard, campaign.IsRewardGet ? 2 : 1);
        if (campaign.IsRewardGet) g.PopRenderMode();
        g.PushFont(10);
        g.DrawString2(LT("今回の報酬"), x + 36, y + 10, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        g.DrawString2(LT("中身を見る"), x + 36, y + 80, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        g.PopFont();
    }

    private void DrawCampaignTarget(Graphics g, MonsterData monster, int needed, int index, int x, int y)
    {
        int own = ShownCampaign.defeateCount.ElementAtOrDefault(index), friends = hasFriendDefeats_ ? defeatsOfFriends_.ElementAtOrDefault(index) : 0;
        // With a server a target isn't done until the friends' counts are known, even if the
        // player alone has enough. Of 10 needed, 7 own and 3 from friends make it done; without a
        // server the player needs all 10.
        bool isDone = (hasFriendDefeats_ || !GameNetwork.IsServerNamed) && own + friends >= needed, isHuge = monster.size == MonsterData.SIZE_XL;
        if (isDone) g.PushRenderMode(Graphics.OP_REPL, 128, 128);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.CampaignCard, 0);
        g.ClipRect(x + 2, y + 2, 72, 88);
        DrawMonsterEx(g, monster, isHuge ? x + 36 : x + 33, y + 65, 0, Direction.RIGHT, loopCounter_, XL_SizeScale: 50);
        g.PopClip();
        if (isDone) g.PopRenderMode();
        g.SetColor(Lib.WHITE);
        if (isDone) g.DrawStringBold(LT("達成"), x + 36, y + 57, AppData.ColorBlue, Graphics.ANCHOR_CENTER);
        int left = needed - Math.Max(own + friends, 0);
        // The second half of every 60 loops shows what is left: 7 own and 1 from friends leave 2
        // of 10. Once the goal is reached, left is 0 or negative and the task stays.
        string task = loopCounter_ % 60 > 29 && left > 0 ? LT("残り<0>体", left) : LT("<0><br><1>体倒せ!", [monster.name, needed]);
        g.PushFont(8);
        TextLayout.Draw(g, task, x, y + 12, CAMPAIGN_WIDTH, 20, AppData.ColorBlack, 2, anchor: Centre);
        g.DrawString2(LT("あなた"), x + 4, y + 74, TopLeft, AppData.ColorBlack);
        g.DrawString2(own.ToString(), x + 67, y + 74, TopRight, AppData.ColorBlack);
        if (GameNetwork.IsServerNamed) g.DrawString2(LT("ﾌﾚﾝﾄﾞ"), x + 4, y + 86, TopLeft, AppData.ColorBlack);
        if (hasFriendDefeats_ && GameNetwork.IsServerNamed) g.DrawString2(friends.ToString(), x + 67, y + 86, TopRight, AppData.ColorBlack);
        g.PopFont();
    }
}
