/*
 * Checks that the player's number, 12, survives a server in trouble and damaged settings, and is
 * gone only after a reset. Each test runs a first game, writes a record into its storage, ends it
 * and starts a second game on the same NullHost, which then finds that record. Write and Read wrap
 * the player's bytes in system settings as the game stores them, and Damage makes the good and the
 * broken versions.
 */
using lumet.tarn.io;
using lumet.tarn.system;
using system;

namespace tests.online;

/// <summary>Who the player is for the server. The number is given once, so it has to outlive whatever happens to the settings.</summary>
public sealed class PlayerTests
{
    /// <summary>
    /// Without a host the run begins with storage of its own; with the host of an earlier run it
    /// goes on from what that one left. It returns only when the title is reached, so the settings
    /// have been loaded by then.
    /// </summary>
    private static GameRun Start(NullHost? host = null)
    {
        GameRun run = new GameRun(host).Expects<IOException>();
        run.AwaitTitle();
        return run;
    }

    /// <summary>Player 12, for friends 34, with nothing else to tell.</summary>
    private static byte[] MakeRecord()
    {
        // The order and width of the fields are those the service reads. The last short is the
        // number of waiting requests, 0 here.
        using var os = new ByteArrayOutputStream();
        StreamUtil.WriteByte(os, 1);
        StreamUtil.WriteString(os, "12");
        StreamUtil.WriteString(os, "34");
        StreamUtil.WriteByte(os, 1);
        StreamUtil.WriteInt(os, 7);
        foreach (int _ in (int[])[1, 2]) StreamUtil.WriteLong(os, 0);
        foreach (int value in (int[])[0, 0]) StreamUtil.WriteInt(os, value);
        StreamUtil.WriteShort(os, 0);
        return os.ToByteArray();
    }

    /// <summary>
    /// "cut" replaces the last four bytes, the lower half of an int and the short, with 0, 0, 0, 9:
    /// the int stays 0 and the short becomes 9. The number of the player before them can still be
    /// read.
    /// </summary>
    private static byte[] Damage(string kind) => kind switch
    {
        "good" => MakeRecord(),
        // Requests are announced that aren't there.
        "cut" => [.. MakeRecord()[..^4], 0, 0, 0, 9],
        _ => [.. Enumerable.Repeat((byte)0x41, 60)],
    };

    private static void Write(int record, byte[] player)
    {
        Property settings = AppData.CreateSystemSave();
        settings.bins![AppData.SYSSAVEB_LUMET_SERVICE] = player;
        RecordStore.WriteRecord(AppData.RS_SYSTEM, record, settings.ToByteArray());
    }

    private static byte[] Read(int record)
    {
        Property settings = AppData.CreateSystemSave();
        settings.Load(RecordStore.ReadRecord(AppData.RS_SYSTEM, record)!);
        return settings.bins![AppData.SYSSAVEB_LUMET_SERVICE]!;
    }

    [Theory]
    [InlineData("silent")]
    [InlineData("foreign")]
    [InlineData("cut")]
    [InlineData("wrong clock")]
    public void A_server_in_trouble_keeps_nobody_from_the_title(string trouble)
    {
        NullHost host;
        using (GameRun first = Start())
        {
            host = first.Host;
            Write(AppData.RSSYS_SYSSAVE, MakeRecord());
            // With the service forgotten, the first game has no player of its own to write over
            // the record when it ends.
            LumetService.Forget();
        }
        using var server = new StandInServer { BreaksOff = trouble == "cut" };
        // A null answer leaves the request hanging. "cut" and "wrong clock" share the last reply,
        // which names player 13 and gives 5 as the time; neither may replace player 12.
        server.Answer = (_, _) => trouble switch
        {
            "silent" => null,
            "foreign" => "<html>Welcome to the hotel"u8.ToArray(),
            _ => System.Text.Encoding.UTF8.GetBytes($"OK\n{AppData.APPLI_VERSION}\n5\n13\n35\n5"),
        };
        (string, string, string, bool,
            int) before = (Deployment.GameHost, Deployment.GameHostDev, Deployment.QueryKey, Config.INTERNET, HttpObject.StartPatience);
        try
        {
            (Deployment.GameHost, Deployment.GameHostDev, Deployment.QueryKey, Config.INTERNET, HttpObject.StartPatience) =
                (server.Address, server.Address, "1234AB", true, trouble == "silent" ? 2000 : before.Item5);
            LumetBase.OfflineMode = false;
            using var run = new GameRun(host).Expects<IOException>();
            (Config.HTTPS, Config.POST_MARK) = (false, false);
            run.AwaitTitle();
            // Shows that the server was really asked; a game that never tried would pass the next
            // check as well.
            Assert.NotEmpty(server.Requests);
            // The player stays who they are, and plays on without the server.
            Assert.Equal(("12", true), (LumetService.GetInstance().GetUserId(), LumetBase.OfflineMode));
        }
        finally
        {
            (Deployment.GameHost, Deployment.GameHostDev, Deployment.QueryKey, Config.INTERNET, HttpObject.StartPatience) = before;
            LumetBase.SetOfflineMode(true);
        }
    }

    [Fact]
    public void Who_asks_for_it_is_forgotten()
    {
        NullHost host;
        using (GameRun first = Start())
        {
            host = first.Host;
            Write(AppData.RSSYS_SYSSAVE, MakeRecord());
            // Reset has to reach the storage by itself, since the instance is dropped right after
            // it and the second game would otherwise load player 12 again.
            LumetService.GetInstance().Reset();
            LumetService.Forget();
        }
        using GameRun run = Start(host);
        Assert.Equal("", LumetService.GetInstance().GetUserId());
    }

    /// <summary>
    /// The last number tells how many damaged records are kept. With "rubbish" and "good" the
    /// player comes from the backup and one is kept; with "cut" and "rubbish" the number is still
    /// read from the cut one and both are kept. Two equal pieces of rubbish name nobody and are
    /// kept once.
    /// </summary>
    [Theory]
    [InlineData("rubbish", "good", "12", 1)]
    [InlineData("cut", "good", "12", 1)]
    [InlineData("cut", "rubbish", "12", 2)]
    [InlineData("rubbish", "cut", "12", 2)]
    [InlineData("rubbish", "rubbish", "", 1)]
    public void Damaged_settings_make_nobody_else_of_the_player(string newer, string older, string player, int kept)
    {
        NullHost host;
        using (GameRun first = Start())
        {
            host = first.Host;
            Write(AppData.RSSYS_SYSSAVE, Damage(newer));
            Write(AppData.RSSYS_SYSSAVE_BACKUP, Damage(older));
            // The first game doesn't save again when it ends, so the damage stays.
            LumetService.Forget();
        }
        using GameRun run = Start(host);
        Assert.Equal(player, LumetService.GetInstance().GetUserId());
        // It's saved twice, so that the backup is a new one, too.
        for (int i = 0; i < 2; i++) AppData.GetInstance().SaveSystem();
        foreach (int record in (int[])[AppData.RSSYS_SYSSAVE, AppData.RSSYS_SYSSAVE_BACKUP]) LumetService.GetInstance().Load(Read(record));
        Assert.Equal(player, LumetService.GetInstance().GetUserId());
        // The newer settings are expected in the first place, the older in the second. A place
        // that wasn't used holds an empty record and is passed over.
        int[] places = [AppData.RSSYS_SYSSAVE_BROKEN, AppData.RSSYS_SYSSAVE_BROKEN2];
        // Damaged settings are kept beside the new ones.
        Assert.Equal([Damage(newer), .. kept == 2 ? [Damage(older)] : Array.Empty<byte[]>()],
            places.Where(place => RecordStore.ReadRecord(AppData.RS_SYSTEM, place)!.Length > 0).Select(Read));
    }
}
