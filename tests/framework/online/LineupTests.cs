/*
 * Checks which games LineupManager recommends and with what weight. The test stores an encoded
 * list of apps, loads compressed lineup texts against it, and reads the remaining entry under two
 * values of Config.PID. These settings and LumetBase are static, so they are restored at the end.
 */
using System.Text;
using java.io;
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.io;
using lumet.tarn.system;
using lumet.tarn.system.lineup.ui;
using lumet.tarn.util;

namespace tests.online;

public class LineupTests
{
    private sealed class Lineup : LineupManager;

    [Fact]
    public void Games_that_can_be_got_are_recommended_by_their_weight()
    {
        (int pid, int type) = (Config.PID, Config.APPLI_TYPE);
        Platform.Host = new NullHost();
        LumetBase.Clear();
        try
        {
            (Config.PID, Config.APPLI_TYPE) = (8, Config.APPLITYPE_ANDROID);
            using var apps = new ByteArrayOutputStream();
            StreamUtil.WriteInt(apps, 1);
            StreamUtil.WriteString(apps, "0,12\n3,5\n4,5\n5,-1");
            byte[] list = apps.ToByteArray();
            // Encode changes the array in place, and the list must be stored before the lineup is
            // loaded, as it decides which games can be got.
            Encrypter.Encode(list);
            Storage.Write(Storage.MEDIA_DATAFOLDER, security: true, LumetBase.APPLIST_FILE, list);

            var lineup = new Lineup();
            // Three is worth 80 here; four nothing; five isn't sold. There's one language only, and it's the first.
            lineup.LoadLineupList(Compressor.Compress(
                Encoding.UTF8.GetBytes("3\tFun@com.fun@_a@1@0,30&7,-1&8,80\n4\tDull@com.dull@@0@0,-5\n5\tGone@com.gone@@0@0,9")));
            LineupData game = Assert.Single(lineup.GetLineups());
            // The file name is made of the id and the third part of the entry: 3 and _a give
            // gm3_a.png.
            Assert.Equal((3, 80, "gm3_a.png"), (game.GetGameId(), game.GetRatio(), game.GetFileName()));
            Assert.StartsWith("market://details?id=com.fun&", game.GetURL());
            Config.PID = 7;
            // The weight is looked up at each call. Game 8 has its own 80, while the -1 for game 7
            // falls back on the 30 given under 0.
            Assert.Equal(30, game.GetRatio());
            // A broken list leaves the one before.
            lineup.LoadLineupList(Compressor.Compress("3\tFun\n"u8.ToArray()));
            Assert.Single(lineup.GetLineups());

            lineup.Load([0, 2, 128, 5]);
            Assert.Equal([0, 2, 128, 5], lineup.Write());
        }
        finally
        {
            (Config.PID, Config.APPLI_TYPE) = (pid, type);
            LumetBase.Clear();
        }
    }
}
