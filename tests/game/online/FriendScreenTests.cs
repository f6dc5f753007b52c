using System.Text;
using game.friend;
using lumet.tarn.panel;
using lumet.tarn.system;
using system.form;
using system.friend;
using system.friend.ui;

namespace tests.online;

public sealed class FriendScreenTests
{
    private static FriendForm? Top => FormManager.GetInstance().GetTopForm() as FriendForm;

    private static void Push(Realm realm, FriendForm form)
    {
        Realm.State.Push(form);
        realm.Run.Step(3);
    }

    private static bool Press(Realm realm)
    {
        realm.Press(Canvas.KEY_SELECT);
        return true;
    }

    private static void Write(Realm realm, string text)
    {
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(FepPanel.IsOpen());
        realm.Run.Enter(text);
        realm.Run.Step(6);
        Assert.False(FepPanel.IsOpen());
    }

    private static void Click(Realm realm, int id, int value)
    {
        TouchComponent area = GameView.GetInstance().GetComponent(id, value)!;
        float scale = GameView.GetInstance().GetScaleRatio() / 100;
        realm.Run.Click((area.x + area.width / 2) * scale, (area.y + area.height / 2) * scale);
    }

    [Fact]
    public void Without_a_server_each_screen_answers_and_closes()
    {
        using var realm = new Realm(1);
        var friends = MyFriend.GetInstance();
        // Nobody has been handed in: the choice of a resident, under a word about it.
        Push(realm, FriendForm.CreateFriendMenuSelect());
        Assert.Equal(FriendForm.TYPE_ABOUT_FRIEND2, Top?.type_);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal((SubForm.TYPE_RESIDENT_PROFILE, SubForm.RESIDENT_CTRL_FRIEND_DECIDE), (Realm.Top?.type_, (Realm.Top as ResidentProfile)?.profileCtrl_));
        // Whom no friend can see isn't their helper.
        realm.Press(Canvas.KEY_USER4);
        Assert.True(realm.Run.Await(() => Realm.Top is MessageDialog));
        Assert.NotEqual(realm.People[0].id, Realm.State.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID]);
        Realm.State.PopAllSubForms();

        Realm.State.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID] = realm.People[0].id;
        Push(realm, FriendForm.CreateFriendMenuSelect());
        Click(realm, GameView.ID_LIST, GameView.VALUE_SELECT | FriendForm.FRIEND_SELECT_SEARCH);
        // When the friends can't be fetched, the player reads so, and is back in the menu.
        Assert.True(realm.Run.Await(() => Realm.Top?.type_ == SubForm.TYPE_DIALOG));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(FriendForm.TYPE_FRIEND_MENU_SELECT, Top?.type_);
        realm.Press(Canvas.KEY_SOFT2);

        friends.applyList_ = [new() { friendId_ = "9", name_ = "Cy\b" }];
        foreach (int type in (int[])[FriendForm.TYPE_SEARCH, FriendForm.TYPE_APPLY, FriendForm.TYPE_APPLY_CONFIRM, FriendForm.TYPE_APPROVE,
            FriendForm.TYPE_REFUSE, FriendForm.TYPE_REFUSE2, FriendForm.TYPE_APPLY_LIST])
        {
            Push(realm, new FriendForm(type) { friend_ = friends.applyList_[0] });
            Assert.True(realm.Run.Await(() => Top?.type_ == type));
            realm.Run.Step(2);
            realm.Press(Canvas.KEY_SOFT2);
            Assert.True(Realm.State.IsTopFormGame(), type.ToString());
        }
    }

    [Fact]
    public void A_player_is_found_by_number_and_asked()
    {
        using var run = new OnlineRun();
        Realm realm = run.Realm;
        Push(realm, new FriendForm(FriendForm.TYPE_SEARCH));
        FriendForm search = Top!;
        run.Asked.Clear();
        // Who searches for their own number, or for what isn't one, is told so.
        foreach (string id in (string[])["34", "12a"])
        {
            search.select_ = 0;
            Write(realm, id);
            search.select_ = 1;
            realm.Press(Canvas.KEY_SELECT);
            Assert.Equal(FriendForm.TYPE_ERROR_MSG, Top?.type_);
            // After the report the player can search again.
            realm.Press(Canvas.KEY_SELECT);
            Assert.Same(search, Top);
        }
        // The server isn't asked for the player's own number, nor for what isn't one.
        Assert.DoesNotContain(run.Asked, asked => asked.StartsWith("friend_"));

        run.Reply("friend_search", "");
        search.select_ = 0;
        Write(realm, "77");
        search.select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        // Whoever searches for a number that nobody has is told so.
        Assert.True(realm.Run.Await(() => Top?.type_ == FriendForm.TYPE_ERROR_MSG, frames: 100, seconds: 20));
        realm.Press(Canvas.KEY_SELECT);

        run.Reply("friend_search", "1078|%42%6F|2|90|0");
        search.select_ = 0;
        Write(realm, "1,078");
        search.select_ = 1;
        realm.Press(Canvas.KEY_SELECT);
        // The player who has the wanted number is shown by name, and can be asked to be a friend. A comma in the number doesn't matter.
        Assert.True(realm.Run.Await(() => Top?.type_ == FriendForm.TYPE_APPLY));
        Assert.Equal("Bo\b", Top!.friend_!.name_);
        // A refusal leaves the question open, and names the player.
        run.Replies["friend_apply"] = _ => throw new InvalidOperationException("<0> has too many friends&Sorry");
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(() => Top?.type_ == FriendForm.TYPE_ERROR_MSG));
        Assert.Equal("Sorry", Top!.text_);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(FriendForm.TYPE_APPLY, Top?.type_);
        // Once the server has taken the request, the player reads that it's on its way.
        run.Reply("friend_apply", "");
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(() => Top?.type_ == FriendForm.TYPE_APPLY_CONFIRM));
        Assert.Contains(run.Asked, asked => asked.StartsWith("friend_apply?friendid=1078&max=30"));
        // The second button closes the report.
        realm.Press(Canvas.KEY_RIGHT);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Same(search, Top);
    }

    [Fact]
    public void The_server_suggests_somebody_to_ask()
    {
        using var run = new OnlineRun();
        Realm realm = run.Realm;
        Realm.State.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID] = realm.People[0].id;
        run.Reply("friend_random", "1078|Bo|1|90|0");
        Push(realm, FriendForm.CreateFriendMenuSelect());
        Assert.True(realm.Run.Await(
            () => GameView.GetInstance().GetComponent(GameView.ID_LIST, GameView.VALUE_SELECT | FriendForm.FRIEND_SELECT_RANDOM) != null));
        Click(realm, GameView.ID_LIST, GameView.VALUE_SELECT | FriendForm.FRIEND_SELECT_RANDOM);
        Assert.Equal((FriendForm.TYPE_APPLY, "1078"), (Top!.type_, Top.friend_!.friendId_));
    }

    [Fact]
    public void The_fifteenth_friend_brings_the_promised_bonus_once()
    {
        using var realm = new Realm(1);
        FriendData.Friend[] friends = [.. Enumerable.Range(1, 16).Select(id => new FriendData.Friend { friendId_ = id.ToString() })];
        int tickets = DataCache.friendTicket!.stock;
        foreach (int count in (int[])[14, 15, 3, 16])
        {
            MyFriend.GetInstance().friendList_ = [.. friends.Take(count)];
            FriendForm.CountFriends();
            realm.Run.Step(3);
            Assert.Equal(count == 15, Realm.Top is { type_: SubForm.TYPE_GET_EVENT });
            if (count == 15) Assert.True(realm.Run.Await(() => Press(realm) && Realm.State.IsTopFormGame()));
            Realm.State.PopAllSubForms();
            realm.Run.Step(2);
        }
        // The bonus is five tickets, and comes once.
        Assert.Equal(tickets + 5, DataCache.friendTicket.stock);
    }

    [Fact]
    public void Friends_come_and_go()
    {
        using var run = new OnlineRun();
        Realm realm = run.Realm;
        var friends = MyFriend.GetInstance();
        byte[] helper = GameFriend.UploadSerialize(realm.People[0]);
        run.Replies["gamedata"] = body => OnlineRun.Pieces(new[] { 78, 9 }.Where(id => body.AsSpan().IndexOf<byte>([0, 0, 0, (byte)id]) >= 0)
            .Select(id => OnlineRun.Row(id, ("t_user.name", "Bo"u8.ToArray()), ("v0", "3"u8.ToArray()), ("d0", helper))));
        run.Reply("friend_get", "78|Bo|3|90|0,9|Cy|1|5|0");
        Push(realm, FriendForm.CreateFriendListEx());
        Assert.True(realm.Run.Await(() => Top is { scrollList_: not null }));
        FriendForm grid = Top!;
        // Fifteen friends bring a bonus.
        Assert.Equal(15, grid.value1_);
        // The highest number of friends so far is remembered.
        Assert.Equal(1, Realm.State.save.ints![AppData.SAVEI_BEST_FRIEND_NUM]);

        // The page of friends tells how many requests for friendship wait.
        Assert.Contains(SubForm.LT("申請 <0>件", 1), realm.Read());
        // The request becomes a friend, whom the grid shows at once.
        realm.Press(Canvas.KEY_USER1);
        Assert.True(realm.Run.Await(() => Top?.type_ == FriendForm.TYPE_APPLY_LIST && FriendForm.GetTmpFriendData(9) != null));
        realm.Run.Step(2);
        // A press on a request asks whether to accept it.
        Click(realm, GameView.ID_LIST, GameView.VALUE_SELECT | 0);
        Assert.Equal((FriendForm.TYPE_APPROVE, "9"), (Top!.type_, Top.friend_!.friendId_));
        run.Reply("friend_get", "78|Bo|3|90|0,9|Cy|3|5|0");
        realm.Press(Canvas.KEY_SELECT);
        // The player reads that there's a new friend.
        Assert.True(realm.Run.Await(() => Top?.type_ == FriendForm.TYPE_APPROVE2));
        // One press too many doesn't take this report away before it has been read.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(FriendForm.TYPE_APPROVE2, Top?.type_);
        // After it the player is back at the requests.
        realm.Run.Step(30);
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(FriendForm.TYPE_APPLY_LIST, Top?.type_);
        // The grid shows the new friend at once.
        realm.Press(Canvas.KEY_SOFT2);
        Assert.True(realm.Run.Await(() => Top == grid && GameFriendManager.GetInstance().ContainsGameFriend(9)));
        realm.Run.Step(3);

        // Parting from one is asked twice, and closes the grid under the profile.
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(SubForm.TYPE_RESIDENT_PROFILE, Realm.Top?.type_);
        realm.Press(Canvas.KEY_USER2);
        Assert.Equal((FriendForm.TYPE_REFUSE, "78"), (Top!.type_, Top.friend_!.friendId_));
        realm.Press(Canvas.KEY_SELECT);
        Assert.Equal(FriendForm.TYPE_REFUSE2, Top?.type_);
        run.Reply("friend_get", "9|Cy|3|5|0");
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(() => Realm.State.IsTopFormGame()));
        // Whom the player has parted from is no friend any more.
        Assert.Equal("9", Assert.Single(friends.friendList_).friendId_);
    }

    [Fact]
    public void A_name_is_registered_or_done_without()
    {
        using var run = new OnlineRun();
        Realm realm = run.Realm;
        var friends = MyFriend.GetInstance();
        friends.SetFriendName("");
        Push(realm, FriendForm.CreateNameAndKiyaku());
        FriendForm entry = Top!;
        foreach (string name in (string[])["", "  ", "a,b"])
        {
            (entry.text_, entry.select_) = (name, 1);
            run.Asked.Clear();
            realm.Press(Canvas.KEY_SELECT);
            // An empty name and one with a comma aren't taken: the player reads why and can write another, and the server isn't asked.
            Assert.Equal(SubForm.TYPE_DIALOG, Realm.Top?.type_);
            realm.Press(Canvas.KEY_SELECT);
            Assert.Same(entry, Top);
            Assert.Empty(run.Asked);
        }
        // The server doesn't take it: the player may try again or go on.
        run.Replies["regist_friend"] = _ => throw new InvalidOperationException("no");
        entry.text_ = "Ann";
        foreach (int answer in (int[])[0, 1])
        {
            realm.Press(Canvas.KEY_SELECT);
            Assert.True(realm.Run.Await(() => Realm.Top?.type_ == SubForm.TYPE_DIALOG));
            realm.Press(Canvas.KEY_SELECT);
            if (answer == 1) realm.Press(Canvas.KEY_RIGHT);
            realm.Press(Canvas.KEY_SELECT);
            Assert.Equal(answer == 0 ? entry : null, Top);
        }
        // Who goes on without a registered name has none.
        Assert.Equal("", friends.GetFriendName());

        run.Reply("regist_friend", "");
        Push(realm, new FriendForm(FriendForm.TYPE_RENAME));
        (Top!.text_, Top.select_) = ("Bea", 1);
        // A new name goes to the server, and holds from then on.
        realm.Press(Canvas.KEY_SELECT);
        Assert.True(realm.Run.Await(() => Realm.State.IsTopFormGame()));
        Assert.Equal("Bea", friends.GetFriendName());
        Assert.StartsWith("regist_friend?name=Bea", run.Asked.Last(asked => asked.StartsWith("regist_friend")));
    }

    [Fact]
    public void The_title_waits_for_the_name_of_a_new_player()
    {
        (string, string, string, bool, bool,
            bool) before = (Deployment.GameHost, Deployment.GameHostDev, Deployment.QueryKey, Config.INTERNET, Config.HTTPS, Config.POST_MARK);
        using var server = new StandInServer();
        server.Answer = (url, _) => Encoding.UTF8.GetBytes("OK\n"
            + (LumetBase.DecodeUrl(url).Contains("login.php") ? $"{AppData.APPLI_VERSION}\n{DateTimeOffset.UtcNow.ToUnixTimeMilliseconds()}\n12\n34\n5" : ""));
        try
        {
            (Deployment.GameHost, Deployment.GameHostDev, Deployment.QueryKey, Config.INTERNET) = (server.Address, server.Address, "1234AB", true);
            LumetBase.OfflineMode = false;
            using var run = new GameRun();
            // The game has its own settings; its first frame begins to ask.
            (Config.HTTPS, Config.POST_MARK) = (false, false);
            Assert.True(run.Await(() => Top?.type_ == FriendForm.TYPE_NAME_AND_KIYAKU), run.Errors);
            run.Step(12);
            (Top!.text_, Top.select_) = ("Ann", 1);
            Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            // With a name the title comes, and the name is the player's.
            run.AwaitTitle();
            Assert.Equal("Ann", MyFriend.GetInstance().GetFriendName());
        }
        finally
        {
            (Deployment.GameHost, Deployment.GameHostDev, Deployment.QueryKey, Config.INTERNET, Config.HTTPS, Config.POST_MARK) = before;
            LumetBase.SetOfflineMode(true);
        }
    }

    [Theory]
    [InlineData(14, 30, 1)]
    [InlineData(0, 30, 15)]
    [InlineData(15, 30, 0)]
    [InlineData(20, 60, 10)]
    public void Steps_to_a_bonus(int most, int max, int missing) =>
        // Every fifteen friends bring a bonus, but for the last ones that a player can have.
        Assert.Equal(missing, FriendForm.GetMissingForBonus(most, max));

    [Theory]
    [InlineData("123456789", "123,456,789")]
    [InlineData("1234", "1,234")]
    [InlineData("", "")]
    public void Numbers_of_players(string id, string shown) => Assert.Equal(shown, FriendForm.FormatId(id));

    [Fact]
    public void The_plain_list_shows_a_request_among_the_friends()
    {
        using var realm = new Realm(0);
        var friends = MyFriend.GetInstance();
        friends.previousUpdateMinute_ = friends.friSave_.ints![FriendData.FRISAVEI_MINUTE_MY];
        friends.friendList_ = [.. Enumerable.Range(1, 15)
            .Select(i => new FriendData.Friend { friendId_ = i.ToString(), state_ = FriendData.Friend.STATE_FRIEND })];
        friends.applyList_ = [new() { friendId_ = "99" }];
        Push(realm, new FriendForm(FriendForm.TYPE_FRIEND_LIST));
        Assert.Equal(FriendForm.TYPE_ABOUT_FRIEND, Top?.type_);
        realm.Press(Canvas.KEY_SELECT);
        FriendForm list = Top!;
        // The list of friends has its buttons at the bottom as soon as it shows the friends.
        Assert.True(realm.Run.Await(() => Canvas.GetInstance().GetSoftLabelR() != ""));
        // The request comes first, the last friend on the second page, and behind that one a free place.
        foreach ((int page, int row, int type, string? id) in (ReadOnlySpan<(int, int, int,
            string?)>)[(0, 0, FriendForm.TYPE_APPROVE, "99"), (0, 14, FriendForm.TYPE_REFUSE, "14"), (1, 0, FriendForm.TYPE_REFUSE, "15"),
            (1, 1, FriendForm.TYPE_SEARCH, null)])
        {
            if (list.page_ != page) realm.Press(Canvas.KEY_RIGHT);
            list.select_ = row;
            realm.Press(Canvas.KEY_SELECT);
            Assert.Equal((type, id), (Top!.type_, Top.friend_?.friendId_));
            realm.Press(Canvas.KEY_SOFT2);
            Assert.Same(list, Top);
        }
        // The buttons lie between the first row and the last.
        list.select_ = 0;
        realm.Press(Canvas.KEY_UP);
        Assert.Equal(15, list.select_);
        realm.Press(Canvas.KEY_UP);
        Assert.Equal(14, list.select_);
    }
}
