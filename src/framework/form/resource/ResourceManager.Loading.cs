/*
 * Fills the arrays of a resource set from an archive in two steps. LoadReady reads the catalogues
 * into list_ and counts their lines; LoadStart then gives each line its id, makes the arrays and
 * sends the lines through LoadLine to the loader of their kind. The same object can take a second
 * archive: loaded_ is then true, catalogues and arrays stay, and just the lines with "../" are
 * read. A line that fails is logged and leaves its slot as it was.
 */
using System.Globalization;
using java.lang;
using lumet.tarn.io;

namespace lumet.tarn.ui;

// Loads the pictures, animations and sounds that an archive's catalogues list.
public sealed partial class ResourceManager
{
    public const int SOUND_MLD = 0;
    public const int SOUND_MMF = 1;
    public const int SOUND_SPF = 2;
    public const int SOUND_MIDI = 3;
    public const int SOUND_WAVE = 4;
    public const int SOUND_JET = 5;
    public const int SOUND_OGG = 6;

    /// <summary>
    /// The position is the SOUND_ number of the format: LoadSoundLine passes the index on, so both
    /// must keep the same order.
    /// </summary>
    private static readonly string[] SOUND_EXT = ["mld", "mmf", "spf", "mid", "wav", "jet", "ogg"];
    /// <summary>
    /// Catalogues from this number on have no loader here; their lines are only kept and counted.
    /// </summary>
    private const int ObjectKinds = 3;

    /// <summary>Loading runs in slices, so that the screen goes on. So many milliseconds each slice may take.</summary>
    public static int YieldTime { get; set; } = 150;

    // The parameter m3dVer isn't needed: all archives have one layout.

    public void Load(byte[] data, int m3dVer) => LoadAndClose(new JarInflater(data));

    /// <summary>
    /// "res/main.jar" opens the folder "res/main": everything from the last dot on is cut off.
    /// </summary>
    public void Load(string directory, int m3dVer) =>
        LoadAndClose(new JarInflater(directory.LastIndexOf('.') is var dot and >= 0 ? directory[..dot] : directory));

    public void Load(System.Reflection.Assembly assembly, string name) => LoadAndClose(new JarInflater(assembly, name));

    /// <summary>
    /// The caller keeps the archive and closes it, while the overloads that open their own also
    /// close it. LoadReady must come first, since LoadStart works from the catalogues that it read.
    /// </summary>
    public void Load(JarInflater jar, int m3dVer)
    {
        LoadReady(jar);
        LoadStart(jar, m3dVer);
    }

    private void LoadAndClose(JarInflater jar)
    {
        try
        {
            Load(jar, 0);
        }
        finally
        {
            jar.Close();
        }
    }

    /// <summary>
    /// Serves both loading and OpenJarCache. The store is closed even when the record is missing
    /// and this throws.
    /// </summary>
    private static byte[] ReadRecord(int rsId, int rcId)
    {
        var store = RecordStore.OpenRecordStore(rsId);
        try
        {
            return store.ReadRecord(rcId) ?? throw new FileNotFoundException($"There's no resource set {rsId}/{rcId}.");
        }
        finally
        {
            store.CloseRecordStore();
        }
    }

    /// <summary>Reads the catalogues, so that it's known how much there is to load.</summary>
    public void LoadReady(JarInflater jar)
    {
        // A second archive goes by the catalogues of the first, whose "../" lines name its files.
        // Going on would dispose what's already loaded.
        if (loaded_) return;
        Dispose(false);
        if (jar.GetDirectory() is { } folder)
        {
            directory_ = folder;
            if (folderName_ == null) SetFolderName(folder.TrimEnd('/'));
        }
        // An empty name means that the set has no such catalogue, and its list stays empty.
        for (int i = 0; i < listFile_.Length; i++)
            if (listFile_[i] != "") list_[i] = ReadList(jar, listFile_[i]);
        CountLines();
    }

    /// <summary>
    /// Lines of the language win by id. If it has 3 "b.png" and the common catalogue has 0 "a.png"
    /// and 3 "c.png", the result is 3 "b.png", then 0 "a.png".
    /// </summary>
    private static string[] ReadList(JarInflater jar, string file)
    {
        if (Read() is not { } lines) return [];
        if (Language.GetLanguagePackFolders().Length == 0) return lines;
        // The catalogue of a language may name only what differs: the rest comes from the common one.
        Language.UseResourceLanguage = false;
        try
        {
            if (Read() is not { } basis) return lines;
            var known = new HashSet<int>(GetIds(lines));
            var all = new List<string>(lines);
            int[] ids = GetIds(basis);
            // Added lines get their id written in front, since their position no longer tells it.
            // Empty ones are dropped, but they took an id in GetIds, so the ids behind them don't
            // shift.
            for (int i = 0; i < basis.Length; i++)
                if (basis[i] != "" && !known.Contains(ids[i])) all.Add(ids[i] + "\t" + GetEntry(basis[i]));
            return [.. all];
        }
        catch (Exception e)
        {
            Log.Error($"{file} of the language couldn't be joined with the common one.", e);
            return lines;
        }
        finally
        {
            // The switch is static, so it has to be set again on each way out, or later reads
            // would go without the language.
            Language.UseResourceLanguage = true;
        }

        // A byte order mark would keep the first id from being parsed. Trim also takes away the
        // carriage return at a line's end.
        string[]? Read() => jar.GetData(file) is { } data ? Array.ConvertAll(JString.New(data).TrimStart('\uFEFF').Split('\n'), line => line.Trim()) : null;
    }

    /// <summary>
    /// Includes empty lines and the catalogues without a loader, just as LoadStart does with
    /// loadCnt_, so that the two numbers meet at the end.
    /// </summary>
    private void CountLines()
    {
        loadNum_ = 0;
        foreach (string[] lines in list_) loadNum_ += lines.Length;
    }

    /// <summary>The lines of a catalogue: pictures 0, sprites 1, sounds 2 …</summary>
    public string[] GetLoadFileList(int type) => list_[type] ?? [];

    /// <summary>
    /// Without a tab IndexOf gives −1, so the slice starts at 0 and the whole line is the entry.
    /// </summary>
    private static string GetEntry(string line) => line[(line.IndexOf('\t') + 1)..];

    /// <summary>The id of each line: the one that it gives, else the smallest that no line gives.</summary>
    private static int[] GetIds(string[] lines)
    {
        // Two passes are needed because a later line may claim an id: "a", 0 "b" and "c" get 1, 0
        // and 2. An id given twice stays so, and the line loaded later takes the slot.
        int[] ids = new int[lines.Length];
        var used = new HashSet<int>();
        for (int i = 0; i < lines.Length; i++)
        {
            // No tab, no number and a negative number all count as giving no id.
            ids[i] = lines[i].IndexOf('\t') is var tab and > 0 && int.TryParse(lines[i].AsSpan(0, tab), CultureInfo.InvariantCulture, out int id) ? id : -1;
            if (ids[i] >= 0) used.Add(ids[i]);
        }
        int next = 0;
        for (int i = 0; i < ids.Length; i++)
        {
            if (ids[i] >= 0) continue;
            while (used.Contains(next)) next++;
            ids[i] = next++;
        }
        return ids;
    }

    public static string GetFileName(string line) => GetEntry(line) is var entry && entry.IndexOf(',') is var comma and >= 0 ? entry[..comma] : GetEntry(line);

    /// <summary>Whether the archive that's being loaded has this file. Files from "../" are in the second archive, all others in the first.</summary>
    public bool CheckFileEffective(string? line) => !string.IsNullOrEmpty(line) && IsOutside(GetEntry(line)) == loaded_;

    private static bool IsOutside(string entry) => entry.StartsWith("../") || entry.StartsWith("..\\");

    public void LoadStart(JarInflater jar, int m3dVer)
    {
        // The Dispose in LoadReady took the set out of this list; with a second archive it's still
        // there and isn't added twice.
        lock (all_)
            if (!all_.Contains(this)) all_.Add(this);
        loadCnt_ = 0;
        int[][] ids = Array.ConvertAll(list_, GetIds);
        // Made once only: a second archive fills slots of the same arrays.
        if (!loaded_)
        {
            img = new Image?[GetSize(ids[RES_IMAGE])];
            seb = new Seb[GetSize(ids[RES_SEB])];
            // Ids without a line and lines that fail keep this shared animation, so drawing by id
            // meets no null.
            seb.AsSpan().Fill(Seb.Empty);
            sound = new SoundBase?[GetSize(ids[RES_SOUND])];
        }
        // Animations by file name, so that a file listed several times is read once per run.
        var copies = new Dictionary<string, Seb>();
        for (int kind = 0; kind < ObjectKinds; kind++)
        {
            string[] lines = list_[kind];
            // Sounds need no graphics card, so they are decoded outside of the engine's thread.
            if (kind == RES_SOUND)
            {
                // The work is done in the condition: Next handles line i and answers false past
                // the end.
                for (int i = 0; Next(i); i++)
                {
                }
            }
            else StartAsyncTask(YieldTime, Next);

            bool Next(int i)
            {
                if (i >= lines.Length) return false;
                // Empty lines and those of the other archive are skipped but still counted, so
                // that the progress reaches loadNum_.
                if (CheckFileEffective(lines[i])) LoadLine(jar, kind, ids[kind][i], GetEntry(lines[i]), copies);
                loadCnt_++;
                return true;
            }
        }
        for (int kind = ObjectKinds; kind < list_.Length; kind++) loadCnt_ += list_[kind].Length;
        // A round of its own, since LoadOptimize gets the whole array and has to wait until the
        // pictures are in it.
        StartAsyncTask(YieldTime, i =>
        {
            string[] lines = list_[RES_IMAGE];
            if (i >= lines.Length) return false;
            if (img[ids[RES_IMAGE][i]] is { } image && Image.GetOptionFile(GetFileName(lines[i])) is { } option && jar.Exist(option))
                image.LoadOptimize(jar.GetData(option), img);
            return true;
        });
        PackAtlases();
        // Comes last because CheckFileEffective and ReadImage ask it during the run: set earlier,
        // it would make the first archive's lines be passed over.
        loaded_ = true;
    }

    /// <summary>
    /// Ids may have gaps: 0 and 7 need 8 slots, not 2.
    /// </summary>
    private static int GetSize(int[] ids)
    {
        int size = ids.Length;
        foreach (int id in ids) size = System.Math.Max(size, id + 1);
        return size;
    }

    private void LoadLine(JarInflater jar, int kind, int id, string entry, Dictionary<string, Seb> copies)
    {
        string[] options = entry.Split(',');
        string file = options[0];
        // "../common/a.png" is looked up in the second archive as plain "a.png".
        if (IsOutside(file)) file = file[(file.LastIndexOfAny(['/', '\\']) + 1)..];
        try
        {
            switch (kind)
            {
                case RES_IMAGE: img[id] = LoadImageLine(jar, file, options); break;
                case RES_SEB: seb[id] = LoadSebLine(jar, file, options, copies); break;
                case RES_SOUND: sound[id] = LoadSoundLine(file); break;
            }
        }
        catch (Exception e)
        {
            Log.Error((kind switch { RES_IMAGE => "loadImageに失敗:", RES_SEB => "loadSebに失敗:", _ => "loadSoundに失敗:" }) + file, e);
        }
    }

    private Seb LoadSebLine(JarInflater jar, string file, string[] options, Dictionary<string, Seb> copies)
    {
        Seb animation;
        if (copies.TryGetValue(file, out Seb? first)) animation = new Seb(first);
        else copies[file] = animation = new Seb(jar.GetData(file) ?? throw new FileNotFoundException(file));
        animation.Resource = this;
        if ((recordNameBits_ & 2) != 0) animation.SetName(file);
        // The file's name is among the options, so it's ruled out by comparing: "up.seb,v" gives 0
        // and 1, not 1 and 1.
        animation.Reverse(Array.Exists(options, o => o.StartsWith('u') && o != file) ? 1 : 0, Array.Exists(options, o => o.StartsWith('v') && o != file) ? 1
            : 0);
        return animation;
    }

    private SoundBase? LoadSoundLine(string file)
    {
        // The extension is converted before the search, so the format follows from the converted
        // name. An unknown one gives null without an error.
        file = Config.ConvertExtension(file.ToLowerInvariant());
        int kind = Array.FindIndex(SOUND_EXT, file.EndsWith);
        if (kind < 0) return null;
        SoundBase? loaded = LoadSound(directory_ + file, kind);
        if (loaded != null && (recordNameBits_ & 4) != 0) loaded.SetName(file);
        return loaded;
    }

    /// <summary>
    /// Only Ogg files are loaded; the other formats give null and so an empty slot.
    /// </summary>
    public static SoundBase? LoadSound(string file, int format) => format == SOUND_OGG ? SoundOGG.Load(file) : null;

    public static Image LoadImage(byte[] data, Image.Format format, Image.Filter filterMode) => Image.Load(data, format, filterMode);
}
