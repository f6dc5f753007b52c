/*
 * Opens the menus that need a server or lead out of the game, one after another, and has MenuUse
 * choose everything in them with one device. OnlineRun answers for the game's server and a second
 * StandInServer for the two score addresses, which are static and put back in Dispose. Choosing
 * everything may part the player from the friend or end the game, so after each menu the loop
 * either befriends again or starts a new run. Faults are gathered and reported together at the
 * end.
 */
using System.Text;
using game.friend;
using lumet.tarn.form;
using system.form;
using system.friend;

namespace tests.online;

/// <summary>The menus that only a server fills, and those that lead out of the game, are used with each device like all the others.</summary>
public sealed class OnlineMenuTests : IDisposable
{
    /// <summary>
    /// The numbers have to stay below 256, because the search in the request body fills just the
    /// last of four bytes with them.
    /// </summary>
    private const int Friend = 78, Asking = 9;

    /// <summary>
    /// The functions run when a menu's turn comes, so each form is made in the game that is running
    /// then. The keys name the menu in failures and in the MENU variable.
    /// </summary>
    private static readonly Dictionary<string, Func<Realm, FormBase?>> menus_ = new()
    {
        ["trial_shop_list"] = _ => SubForm.CreateTrialShopList(2, 0),
        ["friend_call_select"] = _ => SubForm.CreateFriendCallSelect([], new model.conquest.BossConquest()),
        ["friend_thank"] = realm => SubForm.CreateFriendThank(Friend, realm.Town),
        ["friend_bye"] = _ => SubForm.CreateFriendBye(Friend),
        ["chat"] = _ => new ChatLink(),
        ["friend"] = _ => new FriendLink(),
        ["site"] = _ => new SiteLink(),
        ["exit"] = _ => new Exit(),
        ["web"] = _ => SubForm.CreateWeb("https://example.org/"),
        ["tapjoy"] = _ => SubForm.CreateTapjoy(SubForm.TAPJOY_SHOW_OFFERWALL),
        ["lineup"] = _ => new LineupForm(),
        ["match"] = _ => new MatchForm(),
        ["ranks"] = _ => new RankForm(),
        ["keyboard"] = _ => KeyboardForm.MakeKeyboardForm(0, "Name", "", 12),
        ["receive"] = _ => MigrationForm.CreateMigrationRecvOnly(),
        ["name_entry"] = _ => FriendForm.CreateNameAndKiyaku(),
        ["friend_about"] = _ => FriendForm.CreateFriendAbout("Friends help each other."),
    };

    /// <summary>Every other screen about friends opens with the friend alone.</summary>
    private static readonly int[] friendScreens_ =
    [
        FriendForm.TYPE_INPUT_NAME, FriendForm.TYPE_RENAME, FriendForm.TYPE_FRIEND_LIST, FriendForm.TYPE_SEARCH, FriendForm.TYPE_APPLY,
        FriendForm.TYPE_APPLY_CONFIRM,
        FriendForm.TYPE_APPROVE, FriendForm.TYPE_APPROVE2, FriendForm.TYPE_REFUSE, FriendForm.TYPE_REFUSE2, FriendForm.TYPE_ERROR_MSG,
        FriendForm.TYPE_ABOUT_FRIEND,
        FriendForm.TYPE_FRIEND_LIST_EX, FriendForm.TYPE_FRIEND_MENU_SELECT, FriendForm.TYPE_APPLY_LIST,
    ];

    /// <summary>
    /// Field initialisers run before the constructor's body, so this still holds the addresses from
    /// before the test.
    /// </summary>
    private readonly (string?, string?) before_ = (Config.URL_REGIST_SCORE, Config.URL_RANKING);
    private readonly StandInServer scores_ = new();

    public OnlineMenuTests()
    {
        // One server plays both scripts: an address with "regist" gets the places and scores, any
        // other the list of the best players.
        scores_.Answer = (url, _) => Encoding.UTF8.GetBytes(url.Contains("regist") ? "OK\n1|900,7|120,3|500,12|4000\n5000"
            : "OK\n0,1\n1|7000|Qm8=,2|5000|QW5u");
        (Config.URL_REGIST_SCORE, Config.URL_RANKING) = (scores_.Address + "regist.php?pid=1", scores_.Address + "ranking.php?pid=1");
    }

    public void Dispose()
    {
        scores_.Dispose();
        (Config.URL_REGIST_SCORE, Config.URL_RANKING) = before_;
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("keys")]
    [InlineData("gamepad")]
    public void Everything_that_a_server_fills_can_be_chosen_with(string device)
    {
        OnlineRun run = Start();
        var failures = new List<string>();
        // With MENU set to a name, for example "chat", the other menus are skipped.
        string? only = Environment.GetEnvironmentVariable("MENU");
        // The friend is looked up when the form is made, so it comes from the list as Befriend
        // last left it; with an empty list it's null.
        IEnumerable<(string Name, Func<Realm, FormBase?> Create)> friendScreens =
            friendScreens_.Select(type => ($"FriendForm {type}",
                (Func<Realm, FormBase?>)(_ => new FriendForm(type) { friend_ = MyFriend.GetInstance().friendList_.FirstOrDefault() })));
        foreach ((string name, Func<Realm, FormBase?> create) in menus_.Select(pair => (pair.Key, pair.Value)).Concat(friendScreens))
        {
            if (only != null && only != name) continue;
            // Read anew for each menu, since the run may have been replaced after the one before.
            Realm realm = run.Realm;
            failures.AddRange(new MenuUse(realm.Run, Hands.Make(device, realm.Run), IsRunning, EnterName).Use(() => create(realm))
                .Select(fault => $"{name}: {fault}"));
            if (realm.Run.Errors != "") failures.Add($"{name}: {realm.Run.Errors}");
            // A game that reported errors or was left isn't used again, so one menu's trouble
            // can't show up as a fault of the next.
            if (realm.Run.Errors == "" && IsRunning())
            {
                Befriend();
                continue;
            }
            // Who chooses everything has also left the game.
            try { run.Dispose(); } catch (Exception e) when (e is InvalidOperationException or Xunit.Sdk.XunitException) { }
            run = Start();
        }
        run.Dispose();
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }

    /// <summary>The first name has to be entered, whatever the device.</summary>
    private static void EnterName(FormBase menu)
    {
        if (menu is FriendForm { type_: FriendForm.TYPE_NAME_AND_KIYAKU } entry) entry.text_ = "Ann";
    }

    /// <summary>
    /// It isn't enough that the program hasn't ended: the game's own form must also still be at
    /// index 0.
    /// </summary>
    private static bool IsRunning() => !Main.GetInstance().IsTermination() && FormManager.GetInstance().GetFormIndex(Realm.State.frmGame) == 0;

    /// <summary>The server knows a friend, and somebody who wants to be one.</summary>
    private static OnlineRun Start()
    {
        var run = new OnlineRun();
        byte[] helper = GameFriend.UploadSerialize(run.Realm.People[0]);
        // A row is sent only for the players whose number stands in the request as four bytes, for
        // example 0, 0, 0, 78. If neither is asked for, the reply has no pieces.
        run.Replies["gamedata"] = body => OnlineRun.Pieces(new[] { Friend, Asking }.Where(id => body.AsSpan().IndexOf<byte>([0, 0, 0, (byte)id]) >= 0)
            .Select(id => OnlineRun.Row(id, ("t_user.name", "Bo"u8.ToArray()), ("v0", "3"u8.ToArray()), ("d0", helper))));
        run.Reply("friend_get", $"{Friend}|Bo|3|90|0,{Asking}|Cy|1|5|0");
        run.Reply("friend_trial_list", $"{Friend}|Bo|1|90|0,{Asking}|Cy|1|5|0");
        run.Reply("friend_search", $"{Asking}|Cy|2|90|0");
        run.Reply("friend_random", $"{Asking}|Cy|1|90|0");
        // The player's helper is the same person whose bytes the server hands out as d0.
        Realm.State.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID] = run.Realm.People[0].id;
        // This comes after the replies are set, because the refresh already asks for them.
        Befriend();
        return run;
    }

    /// <summary>Who has chosen everything has parted from their friends.</summary>
    private static void Befriend()
    {
        var friends = MyFriend.GetInstance();
        friends.RefreshFriendList();
        GameFriendManager.GetInstance().CgiRefreshFriend(true);
    }
}
