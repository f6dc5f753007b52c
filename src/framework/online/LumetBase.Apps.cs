/*
 * Keeps a list of games and its date, and picks from it what suits the player. GetAppList filters
 * the list, and while the list is empty it first calls LoadAppList, which reads the bundled file
 * and then the stored one and keeps the later. UpdateAppList sends the current date to the server;
 * a list that comes back replaces the one in memory and is then written, encoded, to the data
 * folder. The static LoadAppList parses the bytes from all three sources.
 */
using System.Globalization;
using lumet.tarn.io;

namespace lumet.tarn.system;

// The maker's other games.
public abstract partial class LumetBase
{
    public const string APPLIST_FILE = "app/list.bin", APPLIST_RESOURCE = "applist.txt";

    /// <summary>
    /// Column numbers in a header must lie between 0 and 49, since they index a table of this size.
    /// Absent marks both a column that the header lacks and a game that isn't sold on a system.
    /// </summary>
    private const int Columns = 50, Absent = -1;

    /// <summary>Whether the server is asked for newer lists.</summary>
    public static bool IsUpdateAppList = true, IsUpdateLineup = true;

    private GameAppli[] appList_ = [];
    private int appListDate_;
    private string COMMON_SERVER = "";

    private static string COM_PUB => NormalizeHost(Deployment.CommonHost);
    private static string COM_DEV => NormalizeHost(Deployment.CommonHostDev);

    /// <summary>
    /// The initializers run only with new GameAppli(). An element of a fresh array has null texts
    /// and dates of 0, which would count as released, so the parser has to fill each element.
    /// </summary>
    public struct GameAppli()
    {
        public int Pid;
        public string Language = "", Name = "", AndPkg = "", IOSPkg = "", IOSId = "";
        public int AndPrice, IOSPrice;
        /// <summary>When the game came out on each system; −1 where it isn't sold.</summary>
        public int AndDate = Absent, IOSDate = Absent;

        public readonly bool IsReleaseAndroid => AndDate != Absent;
        public readonly bool IsReleaseIOS => IOSDate != Absent;
    }

    /// <summary>
    /// The host is kept once it isn't empty; a later change of IsDevelopment then has no effect.
    /// </summary>
    public string GetCommonServer() => COMMON_SERVER != "" ? COMMON_SERVER : COMMON_SERVER = IsDevelopment ? COM_DEV : COM_PUB;

    /// <summary>Loads the newer of two lists: the one that came with the game and the one that the server sent last.</summary>
    public void LoadAppList()
    {
        Take(Storage.Read(Storage.MEDIA_RESOURCE, security: true, APPLIST_RESOURCE));
        byte[]? stored = Storage.Read(Storage.MEDIA_DATAFOLDER, security: true, APPLIST_FILE);
        // UpdateAppList stores the list encoded, while the bundled one is plain. Decode works on
        // the array itself, so it must run before the parsing.
        if (stored != null) Encrypter.Decode(stored);
        Take(stored);

        void Take(byte[]? data)
        {
            if (data == null) return;
            try
            {
                GameAppli[] list = LoadAppList(data, out int date);
                // Only a later date wins, so on equal dates the bundled list stays. If parsing
                // throws, this line isn't reached and the earlier list is kept.
                if (date > appListDate_) (appList_, appListDate_) = (list, date);
            }
            catch (Exception e) when (e is FormatException or OverflowException or IOException or IndexOutOfRangeException)
            {
                Log.Info("The list of games can't be read.", e);
            }
        }
    }

    /// <summary>A date, then lines of fields separated by commas; the first line tells which column is what.</summary>
    public static GameAppli[] LoadAppList(byte[]? data, out int date)
    {
        date = Absent;
        if (data is not { Length: > 0 }) return [];
        using var stream = new ByteArrayInputStream(data);
        date = StreamUtil.ReadInt(stream);
        string[] lines = (StreamUtil.ReadString(stream) ?? "").Split('\n');
        int[] places = new int[Columns];
        Array.Fill(places, Absent);
        string[] header = lines[0].Split(',');
        // Turns column numbers into positions: the header "0,2,12" gives places[0] = 0, places[2]
        // = 1 and places[12] = 2, so Text(2) reads the second field of a line.
        for (int i = 0; i < header.Length; i++) places[int.Parse(header[i])] = i;
        var list = new GameAppli[lines.Length - 1];
        for (int i = 0; i < list.Length; i++)
        {
            string[] fields = lines[i + 1].Split(',');
            list[i] = new GameAppli
            {
                Pid = Number(0, 0),
                Language = Text(1).ToLowerInvariant().Trim(),
                Name = Text(2),
                AndPkg = Text(10),
                AndPrice = Number(11, 0),
                AndDate = Date(12),
                IOSId = Text(20),
                IOSPrice = Number(21, 0),
                IOSDate = Date(22),
                IOSPkg = Text(23),
            };

            string Text(int column) => places[column] == Absent ? "" : fields[places[column]];
            int Number(int column, int none) => places[column] == Absent ? none : int.Parse(Text(column));
            // −1 stays "not sold", and anything lower becomes 0, which counts as released: −5
            // gives 0.
            int Date(int column) => places[column] == Absent ? Absent : long.Parse(Text(column), CultureInfo.InvariantCulture) is var stamp && stamp < Absent
                ? 0 : (int)stamp;
        }
        return list;
    }

    /// <summary>The list of the maker's games, if the server has one that's newer than this date.</summary>
    public byte[]? ConnectAppList(int localFileDate) =>
        IsUpdateAppList && Connect($"{GetCommonServer()}com/cgi/appli.php?mode=update&date={localFileDate}") is { Length: > 0 } list ? list : null;

    private void UpdateAppList()
    {
        try
        {
            if (ConnectAppList(appListDate_) is not { } data) return;
            (appList_, appListDate_) = (LoadAppList(data, out int date), date);
            // Encode changes the array itself, so the list has to be parsed before this. A list
            // that can't be parsed throws earlier and is never stored.
            Encrypter.Encode(data);
            Storage.Write(Storage.MEDIA_DATAFOLDER, security: true, APPLIST_FILE, data);
        }
        catch (Exception e)
        {
            Log.Info("The list of games stays as it is.", e);
        }
    }

    public GameAppli[] GetAppList(bool languageOnly, bool releaseOnly)
    {
        if (appList_.Length == 0) LoadAppList();
        // A game without a language passes, and so does each game when the player's language is
        // neither Japanese nor English. With releaseOnly, Steam gets an empty list.
        return Array.FindAll(appList_, app =>
            !(languageOnly && app.Language != "" && (Language.Japanese() && app.Language != "ja" || Language.English() && app.Language != "en"))
            && (!releaseOnly || Config.APPLI_TYPE switch
            {
                Config.APPLITYPE_ANDROID => app.IsReleaseAndroid,
                Config.APPLITYPE_IPHONE => app.IsReleaseIOS,
                Config.APPLITYPE_STEAM => false,
                _ => true,
            }));
    }
}
