/*
 * Offers a few random players whose realms can be visited, shows a ranking in its second mode, and
 * fetches a chosen player's game. ThreadStart runs a request on a pool thread, where the network
 * work is done, and the request hands back an Action. Update runs that Action between two frames,
 * so the lists, images and dialogs are changed on the thread that calls Update. While th_ is set,
 * Update takes no input, and the label for going back is hidden. A picture left in upload_ is
 * published before the next request does its own work.
 */
using System.Threading.Tasks;
using lumet.tarn.io;
using lumet.tarn.system;

namespace system.form;

/// <summary>Players whose realms can be visited, and the most visited ones.</summary>
public sealed partial class MatchForm : MyFormBase
{
    /// <summary>
    /// USER_MAX is also the value of select_ for the menu row that follows the players, so the
    /// selection has USER_MAX + 1 positions.
    /// </summary>
    public const int FORMID_MATCH = 916, TYPE_MATCHING = 0, TYPE_RANKING = 1, USER_MAX = 3, TOPRANK_MAX = 7;

    /// <summary>
    /// Kind keeps the high bits of a touch type, which tell what is touched; the low 16 bits are
    /// cut off before the comparison. Years is how far another player's game year may lie from the
    /// player's own.
    /// </summary>
    private const int Refresh = 0, RANKING = 1, Years = 5, Kind = ~0xFFFF, OFFSET = 13;
    /// <summary>
    /// ReadPlayer looks its values up by these names, so the two must be changed together.
    /// </summary>
    private const string Columns = "v1,s0,s1,d0,country,t_user.name";

    /// <summary>A player in the lists.</summary>
    public sealed class UserRecord
    {
        /// <summary>
        /// The date is filled only by ReadPlayer and the rank only by ReadPlace; what a list
        /// doesn't fill stays 0. The visitors come from column v1 in the first and from v0 in the
        /// second.
        /// </summary>
        public int rank_, friendId_, number_, visitor_, year_, month_, week_;
        public string innName_ = "", country_ = "", name_ = "";
        public long money_;
        public Image? image_;
    }

    /// <summary>A picture of the player's realm that waits to be published with it.</summary>
    public static byte[]? upload_;

    /// <summary>
    /// select_ runs from 0 to USER_MAX; command_ counts only while select_ is USER_MAX.
    /// </summary>
    public int type_, select_, command_;
    private int loopCounter_;
    private bool untilActiveHide_ = true, drawn_;
    private UserRecord[] userList_ = [], top_ = [], own_ = [];

    /// <summary>Who can be visited.</summary>
    public IReadOnlyList<UserRecord> Users => userList_;

    /// <summary>The request that's running. The action that it answers is run between two frames.</summary>
    private Task<Action>? th_;

    public MatchForm(int type = TYPE_MATCHING) : base(FORMID_MATCH) => type_ = type;

    public override string ToString() => "MatchForm:" + type_;
    public override bool CheckMainWindow() => false;

    public override bool Init()
    {
        base.Init();
        // Has to come before SetSoftlabel, which reads th_ and so leaves out the label for going
        // back while the ranking loads.
        if (type_ == TYPE_RANKING) ThreadStart(FetchRanking);
        SetSoftlabel();
        return true;
    }

    private void SetSoftlabel() => SetSoftLabel(AppData.SOFT_NONE, th_ == null ? AppData.SOFT_MODORU : AppData.SOFT_NONE);

    public override int GetTouchValue(int type, int index) => (type & Kind) switch
    {
        GameView.VALUE_SELECT => select_,
        GameView.VALUE_SELMENU => command_,
        _ => base.GetTouchValue(type, index),
    };

    public override void SetTouchValue(int type, int value)
    {
        // Reading and writing mask the type in the same way; the value itself is cut to 16 bits. A
        // touch on a menu entry also moves the selection to the menu row: entry 1 gives select_ =
        // 3 and command_ = 1, which is RANKING.
        if ((type & Kind) == GameView.VALUE_SELECT) select_ = value & 0xFFFF;
        else if ((type & Kind) == GameView.VALUE_SELMENU) (select_, command_) = (USER_MAX, value & 0xFFFF);
        else base.SetTouchValue(type, value);
    }

    public override bool ShowsChoice(int id) => id == GameView.ID_LIST;

    // Requests

    private void ThreadStart(Func<Action> request) => th_ = Task.Run(() =>
    {
        // An exception thrown in here becomes an Action that shows a dialog, so Update gets
        // something to run after a failed request too.
        try
        {
            if (LumetBase.OfflineMode) throw new IOException("There's no server.");
            var service = LumetService.GetInstance();
            if (!service.IsLogin()) service.ConnectLogin(enforce: true, retry: false);
            // Comes after the login and before the request: if publishing fails, the request isn't
            // run and the player sees the error instead.
            Publish(service);
            return request();
        }
        catch (Exception e)
        {
            Log.Info("The other players can't be asked for.", e);
            string text = Http.PopErrorText() is { Length: > 0 } reason ? reason : LT("通信に失敗しました");
            // The dialog isn't pushed here, because this is still the pool thread; Update does it
            // by running the Action.
            return () => Fail(text);
        }
    });

    private void Fail(string text)
    {
        Push(SubForm.MakeDialog(text));
        if (type_ == TYPE_RANKING) Pop();
    }

    private static void Publish(LumetService service)
    {
        var state = AppData.GetInstance();
        // During a visit the picture isn't dropped but stays in upload_ for a later request.
        if (upload_ is not { } picture || state.IsVisiting) return;
        int year = state.sysSave.ints![AppData.SYSSAVEI_YEAR];
        var record = new GameDataRecord(0, insert: true);
        record.Add("v0", year);
        record.Add("s0", state.save.strs![AppData.SAVES_NAME]);
        // ReadPlayer splits this text again into year, month, week and money: year 12, month 4 and
        // week 2 give "12,4,2,0". It skips a row with fewer than four fields or with one that
        // isn't a number.
        record.Add("s1", $"{year},{state.save.ints![AppData.SAVEI_MONTH]},{state.save.ints[AppData.SAVEI_WEEK]},0");
        record.Add("d0", picture);
        record.Add("d1", RecordStore.ReadRecord(AppData.RS_SYSTEM, AppData.RSSYS_SAVE1));
        record.Add("is_alive", 1);
        service.ConnectGameData(record);
        // Reached only when the server call hasn't thrown, so a failed upload is tried again with
        // the next request.
        upload_ = null;
    }

    private Action FetchPlayers()
    {
        var client = LumetBase.GetInstance();
        int year = AppData.GetInstance().sysSave.ints![AppData.SYSSAVEI_YEAR], own = client.GetFriendIdInt();
        // The bounds are the player's year minus and plus Years, so year 12 asks for 7 to 17. The
        // player's own rows are taken out, and a player with several rows is kept once.
        List<GameDataRecord> found =
            [.. client.ConnectGameDataSearch("friendid,number,v0", $"pid={Config.PID},is_alive=1,reg_friend=1", null, "v0", year, year - Years, year + Years,
                "50,50", logic: 2)
            .Where(row => row.GetFriendId() != own).DistinctBy(row => row.GetFriendId())];
        List<GameDataRecord> asked = [];
        // Draws without putting back, so nobody is chosen twice; with fewer than USER_MAX players
        // found, the loop ends when the list is empty.
        while (asked.Count < USER_MAX && found.Count > 0)
        {
            // The game's own random numbers are only for the engine's thread, and this runs on another.
            int chosen = System.Random.Shared.Next(found.Count);
            // The search brought only the keys and the year. The larger columns, with the picture,
            // are asked for in a second call and just for the chosen players.
            asked.Add(new GameDataRecord(found[chosen].GetFriendId(), found[chosen].GetNumber(), Columns, insert: false));
            found.RemoveAt(chosen);
        }
        (UserRecord User, byte[]? Picture)[] players = asked.Count == 0 ? []
            : [.. client.ConnectGameData([.. asked]).Where(record => record.Exist()).SelectMany(ReadPlayer)];
        return () =>
        {
            // The old images are released before their records are replaced, as userList_ holds
            // them and nothing disposes of them after the swap.
            foreach (UserRecord shown in userList_) shown.image_?.Dispose();
            foreach ((UserRecord user, byte[]? picture) in players) user.image_ = Image.LoadReceived(picture);
            userList_ = Array.ConvertAll(players, player => player.User);
        };
    }

    /// <summary>Gives nobody for a row that can't be read: the others still show.</summary>
    private static (UserRecord User, byte[]? Picture)[] ReadPlayer(GameDataRecord record)
    {
        string[] state = StringUtil.Split(record.GetString("s1") ?? "", ",");
        // The numbers are parsed here so that one bad row gives an empty array, which SelectMany
        // drops, instead of an exception that would lose the whole list.
        if (state.Length < 4 || !int.TryParse(state[0], out int year) || !int.TryParse(state[1], out int month) || !int.TryParse(state[2], out int week)
            || !long.TryParse(state[3], out long money)) return [];
        var user = new UserRecord
        {
            friendId_ = record.GetFriendId(),
            number_ = record.GetNumber(),
            visitor_ = Math.Max(record.GetInteger("v1"), 0),
            innName_ = record.GetString("s0") ?? "",
            country_ = record.GetString("country") ?? "",
            name_ = record.GetString("t_user.name") ?? "--",
            year_ = year,
            month_ = month,
            week_ = week,
            money_ = money,
        };
        // The picture goes along as bytes, since the image is made later in the Action of
        // FetchPlayers.
        return [(user, record.GetData("d0"))];
    }

    private Action FetchRanking()
    {
        var client = LumetBase.GetInstance();
        GameDataRecord[]?[] slots =
            client.ConnectGameDataRanking(client.GetFriendId(), "friendid,number,v0,t_user.name,s0", $"pid={Config.PID},is_alive=1", "v0",
                TOPRANK_MAX.ToString(), self: true, null);
        // Needs at least two lists that aren't null, first the best and then the places around the
        // player; further ones are ignored. The exception ends in ThreadStart's catch.
        if (slots is not [{ } best, { } around, ..]) throw new IOException("The ranking has no place for the player.");
        (UserRecord[] top, UserRecord[] own) = (Array.ConvertAll(best, ReadPlace), Array.ConvertAll(around, ReadPlace));
        return () => (top_, own_) = (top, own);
    }

    private static UserRecord ReadPlace(GameDataRecord record) => new()
    {
        friendId_ = record.GetFriendId(),
        number_ = record.GetNumber(),
        visitor_ = record.GetInteger("v0"),
        name_ = record.GetString("t_user.name") ?? "--",
        innName_ = record.GetString("s0") ?? "",
        rank_ = record.GetInteger("_rank"),
    };

    /// <summary>Fetches a player's game for a visit, which the server counts at the same time.</summary>
    private Action FetchGame(UserRecord user)
    {
        var record = new GameDataRecord(user.friendId_, user.number_, insert: true);
        record.Add("v1", "v1+1");
        record.Add("d1");
        record.Add("v1");
        // d1 is the saved game that Publish stores. Without it the visit ends with an error before
        // an Action is made.
        byte[] game = LumetBase.GetInstance().ConnectGameData(record).GetData("d1") ?? throw new IOException("The player has published no game.");
        return () =>
        {
            // This runs from Update, outside the catch in ThreadStart, so a game that can't be
            // loaded must be caught here.
            try
            {
                apdat_.Visit(game);
            }
            catch (Exception e)
            {
                Log.Info("The realm can't be visited.", e);
                Fail(LT("エラーが発生しました"));
            }
        };
    }

    // Input

    public override bool Update()
    {
        base.Update();
        untilActiveHide_ = false;
        if (th_ is { } request)
        {
            if (!request.IsCompleted) return true;
            // Cleared before the Action runs, so that SetSoftlabel finds no request and shows the
            // label for going back again.
            th_ = null;
            request.Result();
            SetSoftlabel();
            return true;
        }
        // The remainder turns int.MaxValue into 0, so the counter never overflows to a negative
        // number.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        apdat_.resCom.seb[ResCom.FingerPen].Frame();
        apdat_.resCom.seb[ResCom.FingerSpare].Frame();
        if (type_ == TYPE_MATCHING) UpdateMatching();
        if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
        else SetSoftlabel();
        return true;
    }

    private void UpdateMatching()
    {
        // Adding USER_MAX is one step back modulo 4: from 0 to 3, from 2 to 1.
        if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + USER_MAX) % (USER_MAX + 1);
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % (USER_MAX + 1);
        if (select_ == USER_MAX && (canvas_.CheckKeyPulse(Canvas.KEY_LEFT) || canvas_.CheckKeyPulse(Canvas.KEY_RIGHT))) command_ = 1 - command_;
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) return;
        if (select_ < USER_MAX)
        {
            // With fewer players than rows, selecting an empty row does nothing.
            if (userList_.ElementAtOrDefault(select_) is { } user) ThreadStart(() => FetchGame(user));
        }
        else if (command_ == RANKING) Push(new MatchForm(TYPE_RANKING));
        else ThreadStart(FetchPlayers);
    }
}
