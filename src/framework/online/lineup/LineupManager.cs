using System.Globalization;
using System.Text;
using java.util;
using lumet.tarn.io;

namespace lumet.tarn.system.lineup.ui;

/// <summary>
/// Chooses by lot some of the maker's other games, to show them to the player. Games with a priority come first until they've been shown once. The list of
/// games comes with this game, and the server sends newer ones.
/// </summary>
public abstract class LineupManager
{
    private const string Archive = "lineup.dat", Folder = "lineup/", List = "list.bin", Updated = "update.txt";

    protected static LineupManager? instance_;

    private string appliLinkUrl_ = "";
    private LineupData[] lineupList_ = [], showLineups_ = [];
    private int[] showCount_ = [];

    public LineupData[] GetShowableLineups() => showLineups_;

    /// <summary>Does nothing here. A game that has something to prepare overrides this.</summary>
    public virtual void Init() { }

    // Saved: how often each game was shown, in a byte each

    public void Load(byte[]? data)
    {
        if (data is not { Length: > 0 }) return;
        using var stream = new ByteArrayInputStream(data);
        int[] counts = new int[StreamUtil.ReadShort(stream)];
        for (int i = 0; i < counts.Length; i++) counts[i] = StreamUtil.ReadByte(stream);
        showCount_ = counts;
    }

    public byte[] Write()
    {
        using var stream = new ByteArrayOutputStream();
        StreamUtil.WriteShort(stream, showCount_.Length);
        foreach (int count in showCount_) StreamUtil.WriteByte(stream, count);
        return stream.ToByteArray();
    }

    /// <summary>The maker's games to choose from, as listed on this device: the server isn't asked.</summary>
    public LineupData[] GetLineups()
    {
        if (lineupList_.Length == 0 && ReadArchive() is { } archive)
            using (archive)
                LoadLineupList(GetPreferences(List) ?? archive.GetData(List));
        return lineupList_;
    }

    private static JarInflater? ReadArchive() => Storage.Read(Storage.MEDIA_RESOURCE, security: false, Archive) is { } data ? new JarInflater(data) : null;

    /// <summary>
    /// Reads a line for each game: its number, then an entry for each language. If no game has an entry in the player's language, those of the language
    /// in the column before are taken.
    /// </summary>
    public void LoadLineupList(byte[]? data)
    {
        try
        {
            string package = IApplication.GetCurrentApp()?.GetPackageName() ?? "";
            appliLinkUrl_ = "market://details?id=<0>&referrer=utm_source%3Dappli%26utm_medium%3Dhouse_ad%26utm_content%3D"
                + package[(package.LastIndexOf('.') + 1)..] + "_title%26utm_campaign%3Dbanner";
            List<LineupData?[]> rows = [];
            foreach (string line in Encoding.UTF8.GetString(Compressor.Expand(data) ?? []).Split('\n'))
            {
                string[] fields = line.Split('\t', StringSplitOptions.TrimEntries);
                int id = int.Parse(fields[0], CultureInfo.InvariantCulture);
                rows.Add(Array.ConvertAll(fields[1..], field => Read(id, field)));
            }
            LineupData[] found = [];
            for (int language = Language.Get(); language >= 0 && found.Length == 0; language--)
                found = [.. from row in rows where language < row.Length && row[language] != null select row[language]];
            lineupList_ = found;
        }
        catch (Exception e)
        {
            Log.Info("The list of games to show can't be read.", e);
        }
    }

    private LineupData? Read(int id, string field)
    {
        var entry = new LineupData();
        entry.Load(id, field);
        entry.LinkToStore(appliLinkUrl_);
        return entry.GetRatio() > 0 ? entry : null;
    }

    public void UnloadImage()
    {
        foreach (LineupData entry in lineupList_) entry.UnloadImage();
    }

    /// <summary>Names come from the server: only plain ones become files.</summary>
    private static string GetPath(string key) => key.AsSpan().IndexOfAny('/', '\\', ':') < 0 ? Folder + key : throw new IOException($"{key} is no file name.");

    private static byte[]? GetPreferences(string key) =>
        Storage.Read(Storage.MEDIA_DATAFOLDER, security: true, GetPath(key)) is { Length: > 0 } data ? data : null;

    // Offered, but not used by this game.

    private const int NeverShown = 10000000;

    public static LineupManager? GetInstance() => instance_;

    protected static bool ExistPreferences(string key) => Storage.Exists(Storage.MEDIA_DATAFOLDER, GetPath(key));

    public bool CheckShowableLineup() => showLineups_.Length > 0;

    /// <summary>Chooses so many games by lot, and gets their banners. It asks the server and takes its time.</summary>
    public void Start(int num)
    {
        try
        {
            if (ReadArchive() is not { } archive) return;
            using (archive)
            {
                Refresh(archive);
                if ((GetPreferences(List) ?? archive.GetData(List)) is not { } list) return;
                LoadLineupList(list);
                Draw(archive, num);
            }
        }
        catch (Exception e)
        {
            Log.Info("There's no game to show.", e);
        }
    }

    private static void Refresh(JarInflater archive)
    {
        try
        {
            string updated = Encoding.UTF8.GetString(GetPreferences(Updated) ?? archive.GetData(Updated) ?? []).TrimStart('\uFEFF');
            if (LumetBase.ConnectLineupList(updated) is not [var list, var time, ..]) return;
            PutPreferences(List, list);
            PutPreferences(Updated, time);
        }
        catch (Exception e)
        {
            Log.Info("The list of games to show stays as it is.", e);
        }
    }

    private void Draw(JarInflater archive, int num)
    {
        int highest = lineupList_.Length == 0 ? -1 : lineupList_.Max(entry => entry.GetGameId());
        if (highest >= showCount_.Length) Array.Resize(ref showCount_, highest + 1);
        int[] weights = Array.ConvertAll(lineupList_,
            entry => entry.GetRatio() + (entry.GetPriority() > 0 && showCount_[entry.GetGameId()] == 0 ? NeverShown : 0));
        var random = new JRandom();
        List<LineupData> drawn = [];
        while (drawn.Count < num && weights.Sum() is var total and > 0)
        {
            int rest = random.NextInt(total), at = 0;
            while ((rest -= weights[at]) >= 0) at++;
            weights[at] = 0;
            if (FetchBanner(archive, lineupList_[at])) drawn.Add(lineupList_[at]);
        }
        if (drawn.Count < num)
        {
            UnloadImage();
            return;
        }
        showLineups_ = [.. drawn];
        foreach (LineupData entry in drawn) showCount_[entry.GetGameId()]++;
    }

    private static bool FetchBanner(JarInflater archive, LineupData entry)
    {
        string name = entry.GetFileName();
        try
        {
            byte[]? file = archive.GetData(name) ?? GetPreferences(name);
            if (file != null) entry.SetImage(file);
            if (entry.GetImage() != null || LumetBase.ConnectLineupImage(name) is not [var sent, ..]) return entry.GetImage() != null;
            entry.SetImage(sent);
            if (entry.GetImage() != null) PutPreferences(name, sent);
        }
        catch (Exception e)
        {
            Log.Info("A banner is missing.", e);
        }
        return entry.GetImage() != null;
    }

    internal static byte[]? ReadBanner(string name)
    {
        using JarInflater? archive = ReadArchive();
        return archive == null ? null : archive.GetData(name) ?? GetPreferences(name);
    }

    private static void PutPreferences(string key, byte[] data) => Storage.Write(Storage.MEDIA_DATAFOLDER, security: true, GetPath(key), data);
}
