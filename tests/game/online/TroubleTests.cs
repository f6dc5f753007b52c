using lumet.tarn.io;
using lumet.tarn.system;
using system.form;
using system.friend.ui;

namespace tests.online;

/// <summary>Servers that are in trouble. The player hears of it, goes on, and has what they had.</summary>
public sealed class TroubleTests
{
    private static FriendData.Friend Friend => new() { friendId_ = "78", name_ = "Bo\b", state_ = FriendData.Friend.STATE_FRIEND };

    private static FriendForm Ask(int type) => new(type) { friend_ = Friend, text_ = "123", select_ = type == FriendForm.TYPE_SEARCH ? 1 : 0 };

    /// <summary>Whether it's the player who begins it, with the select key.</summary>
    private static readonly (Func<MyFormBase> Create, bool IsAsked)[] screens_ =
    [
        (() => Ask(FriendForm.TYPE_APPLY), true), (() => Ask(FriendForm.TYPE_APPROVE), true), (() => Ask(FriendForm.TYPE_REFUSE2), true),
        (() => Ask(FriendForm.TYPE_SEARCH), true),
        (FriendForm.CreateFriendListEx, false), (SubForm.CreateBattleScoreRankingResult, false), (SubForm.CreateCampaign, false),
        (SubForm.CreateArenaSelect, false), (() => SubForm.CreateTargetArena(78), false), (() => new MatchForm { select_ = MatchForm.USER_MAX }, true),
        (() => new MatchForm(MatchForm.TYPE_RANKING), false), (() => MigrationForm.CreateMigrationThread(MigrationForm.THMODE_MIG_CANCEL, "AB"), false),
    ];

    [Theory]
    [InlineData("none")]
    [InlineData("silent")]
    [InlineData("foreign")]
    [InlineData("cut")]
    public void Each_screen_tells_it_and_lets_go(string trouble)
    {
        using var run = new OnlineRun();
        Realm realm = run.Realm;
        AppData state = Realm.State;
        GrownRealm.LetNobodyTalk();
        // What the game has begun to tell already comes first.
        for (int i = 0; i < 60; i++)
        {
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(10);
        }
        int patience = HttpObject.Patience;
        if (trouble == "none") LumetBase.SetOfflineMode(true);
        else if (trouble == "cut") run.Server.BreaksOff = true;
        else run.Server.Answer = (_, _) => trouble == "silent" ? null : "<html>Welcome to the hotel"u8.ToArray();
        try
        {
            HttpObject.Patience = trouble == "silent" ? 200 : patience;
            int coins = state.GetCoin();
            foreach ((Func<MyFormBase> create, bool isAsked) in screens_)
            {
                // Without a server the campaign just shows what the player has done.
                MyFormBase screen = create();
                if (trouble == "none" && screen is SubForm { type_: SubForm.TYPE_CAMPAIGN }) continue;
                state.PopAllSubForms();
                realm.Run.Step(2);
                state.Push(screen);
                realm.Run.Step(3);
                if (isAsked) realm.Press(Canvas.KEY_SELECT);
                // When the server is in trouble, each online screen tells the player so, in the game's own words.
                Assert.True(realm.Run.Await(() => Realm.Top is { type_: SubForm.TYPE_DIALOG, text_.Length: > 0 }),
                    $"{screen}: {FormManager.GetInstance().GetTopForm()} {realm.Run.Errors}");
                Assert.DoesNotContain("hotel", Realm.Top!.text_);
                // Each screen that has told of trouble lets the player go back to the map.
                Assert.True(realm.Run.Await(() =>
                {
                    if (state.IsTopFormGame()) return true;
                    realm.Press(Realm.Top is { type_: SubForm.TYPE_DIALOG } ? Canvas.KEY_SELECT : Canvas.KEY_SOFT2);
                    return false;
                }), $"{screen}: {FormManager.GetInstance().GetTopForm()}");
            }
            // Trouble with a server costs no glints.
            Assert.Equal(coins, state.GetCoin());
        }
        finally
        {
            HttpObject.Patience = patience;
        }
    }

    [Fact]
    public void Thanks_count_once_the_server_has_forgotten_them()
    {
        using var run = new OnlineRun();
        AppData state = Realm.State;
        state.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID] = run.Realm.People[0].id;
        (int thanks, bool isClosed) = (7, true);
        bool isHelperKnown = false;
        run.Replies["gamedata"] = body =>
        {
            isHelperKnown |= run.Asked[^1].Contains("mode=set") && body.AsSpan().IndexOf("d0"u8) >= 0;
            if (run.Asked[^1].Contains("mode=set") && body.AsSpan().IndexOf("v3"u8) < 0) return [];
            if (!run.Asked[^1].Contains("mode=set")) return OnlineRun.Pieces(OnlineRun.Row(34, ("v3", System.Text.Encoding.UTF8.GetBytes(thanks.ToString()))));
            if (isClosed) throw new InvalidOperationException("closed");
            thanks = 0;
            return [];
        };
        int[] ints = state.save.ints!;
        SubForm.CheckCreateFriendPresent();
        Assert.True(run.Realm.Run.Await(() => run.Asked.Exists(asked => asked.Contains("mode=set")) && state.IsTopFormGame()), run.Realm.Run.Errors);
        Assert.Equal(0, ints[AppData.SAVEI_TOTAL_HELPER_COUNT]);
        isClosed = false;
        for (int i = 0; i < 2; i++)
        {
            // A game that begins tells the server who helps friends, and hears of their thanks.
            isHelperKnown = false;
            state.frmGame.FirstServerConnect();
            Assert.True(run.Realm.Run.Await(() => isHelperKnown && ints[AppData.SAVEI_TOTAL_HELPER_COUNT] == 7), run.Realm.Run.Errors);
            run.Realm.Run.Step(30);
            if (i == 0)
            {
                // Every fifth time that a helper is thanked brings a ticket.
                ItemData ticket = DataCache.friendTicket!;
                int tickets = ticket.stock;
                run.Realm.Press(Canvas.KEY_SELECT);
                Assert.IsType<GetEvent>(Realm.Top).HandOver();
                run.Realm.Run.Step(3);
                Assert.Equal(tickets + 1, ticket.stock);
                Assert.Contains(Language.LT("次は <0>件でボーナス", 3), run.Realm.Read());
            }
            state.PopAllSubForms();
        }
        // Thanks that have been counted don't count again.
        Assert.Equal((7, 2), (ints[AppData.SAVEI_TOTAL_HELPER_COUNT], ints[AppData.SAVEI_HELPER_BONUS_COUNT]));
    }
}
