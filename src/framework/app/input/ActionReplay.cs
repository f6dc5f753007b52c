using java.util;
using lumet.host;
using lumet.tarn.form;
using lumet.tarn.io;

namespace lumet.tarn.ui;

/// <summary>
/// Records what the player does, frame by frame, together with the saves it began with, and plays it again. A tool for tests of
/// whole sessions: the switches are preferences, the recordings lie in the folder "replay" beside the saves.
/// </summary>
public static class ActionReplay
{
    public enum Modes
    {
        None, Record, Play,
    }

    /// <summary>What the player did in one frame.</summary>
    public sealed class Record
    {
        public float[] scrollDelta_ = new float[2];
        /// <summary>Where the mouse was, in pixels from the lower left corner. The third number is always 0.</summary>
        public float[] position_ = new float[3];
        public bool[] button_ = new bool[2], buttonDown_ = new bool[2], buttonUp_ = new bool[2];
        public float wheel_;
        public bool capture_;
        /// <summary>The held keys' codes.</summary>
        public short[] keys_ = [];
        /// <summary>All that went to an open text box.</summary>
        public InputEvent[] typed_ = [];
        public Touch[] touches_ = [];
        internal KInput.PadState pad_;
    }

    public const string RECORD_SWITCH = "DEVCMD_REPLAY_RECORD", PLAY_SWITCH = "DEVCMD_REPLAY_PLAY", CAPTURE_SWITCH = "DEVCMD_REPLAY_CAPTURE";

    private const string ON = "on", Extension = ".bin", DefaultName = "default";
    private const int VersionCapture = 1, VersionKeys = 2, VersionTyped = 3, VersionFingers = 4;
    /// <summary>
    /// A file that begins with this number or a larger one has the oldest layout: it has no version, but begins with the number of its records.
    /// </summary>
    private const int OldLayout = 11;

    private static readonly List<Record> records_ = [];
    private static readonly Queue<Record> replay_ = new();
    private static Queue<Record>? oldReplay_;
    private static Modes mode_, reserveMode_;
    private static bool captureEnable_, start_, runs_;

    private static string Folder => Path.Combine(Storage.DataPath, "replay");

    private static string SaveFolder => Storage.GetFolder(Storage.MEDIA_RECORDSTORE)!;

    /// <summary>The player's own saves while a recording plays.</summary>
    private static string BackupFolder => Path.Combine(Folder, "own-saves");

    private static string PlayFile => Path.Combine(Folder, Path.GetFileName(PlayerPrefs.GetString(PLAY_SWITCH)) + Extension);

    public static Modes Mode => PlayerPrefs.GetString(RECORD_SWITCH) == ON ? Modes.Record : CheckReplayFile() ? Modes.Play : Modes.None;

    /// <summary>Whether a session is being recorded or played.</summary>
    internal static bool IsActive => mode_ != Modes.None;

    public static bool IsPlaying() => mode_ == Modes.Play;

    public static bool CheckReplayFile() => PlayerPrefs.GetString(PLAY_SWITCH) != "" && File.Exists(PlayFile);

    /// <summary>Prepares this run to record, to replay or to do neither. First it gives back the player's saves that an interrupted replay put aside.</summary>
    public static void Init()
    {
        Restore();
        records_.Clear();
        replay_.Clear();
        oldReplay_ = null;
        start_ = runs_ = false;
        mode_ = reserveMode_ = Modes.None;
        if (Mode == Modes.None) return;
        Config.SHOW_DEBUG = Config.SHOW_FPS = Config.SHOW_MEM = Config.DEBUG = false;
        bool old = false;
        if (CheckReplayFile())
        {
            old = Load(File.ReadAllBytes(PlayFile));
            reserveMode_ = Modes.Play;
        }
        if (PlayerPrefs.GetString(RECORD_SWITCH) == ON)
        {
            reserveMode_ = Modes.Record;
            if (!old) replay_.Clear();
        }
        captureEnable_ = PlayerPrefs.GetString(CAPTURE_SWITCH) == ON;
        if (!old) return;
        oldReplay_ = new Queue<Record>(replay_);
        replay_.Clear();
    }

    /// <summary>
    /// Called when a screen takes the place of all others, but not for a boot screen. The first call starts the recording or the replay. Recordings of the
    /// oldest layout also wait until the title has gone.
    /// </summary>
    public static void Start(FormBase form)
    {
        if (oldReplay_ != null && !form.GetType().Name.Contains("Boot") && !form.GetType().Name.Contains("Title"))
        {
            foreach (Record record in oldReplay_) replay_.Enqueue(record);
            oldReplay_ = null;
        }
        if (start_) return;
        start_ = true;
        mode_ = reserveMode_;
        // Random numbers begin anew, so that it makes no difference how long the title was open or the loading took.
        if (mode_ != Modes.None) JRandom.RestartAll();
    }

    /// <summary>Records or replays one frame.</summary>
    internal static void Update()
    {
        // Frames in which something loads don't count: loading takes another time in every run.
        if (mode_ == Modes.None || FormManagerBase.GetInstance()?.IsFormChanging() == true) return;
        if (!runs_)
        {
            runs_ = true;
            JRandom.RestartAll();
        }
        if (Pop() is { } record)
        {
            KInput.TakeRecord(record);
            if (captureEnable_ && record.capture_) Canvas.GetInstance().CaptureStart();
        }
        else if (mode_ == Modes.Play && oldReplay_ == null) IApplication.GetCurrentApp()?.Terminate();
        if (mode_ == Modes.Record) Push(false);
    }

    public static void Push(bool capture) => records_.Add(KInput.MakeRecord(capture));

    public static Record? Pop() => replay_.TryDequeue(out Record? record) ? record : null;

    /// <summary>At the end of a recorded run: writes it down and switches the recorder off.</summary>
    internal static void Finish()
    {
        if (mode_ == Modes.Record)
        {
            Directory.CreateDirectory(Folder);
            SafeFile.Write(Path.Combine(Folder, DefaultName + Extension), Save());
            Log.Info("The session was recorded: " + Path.Combine(Folder, DefaultName + Extension));
            PlayerPrefs.DeleteKey(RECORD_SWITCH);
            PlayerPrefs.Save();
        }
        mode_ = Modes.None;
        Restore();
    }

    public static byte[] Save()
    {
        var stream = new ByteArrayOutputStream();
        StreamUtil.WriteInt(stream, VersionFingers);
        StreamUtil.WriteInt(stream, records_.Count);
        foreach (Record record in records_) Write(stream, record);
        Directory.CreateDirectory(SaveFolder);
        string[] files = Directory.GetFiles(SaveFolder);
        StreamUtil.WriteInt(stream, files.Length);
        foreach (string file in files)
        {
            StreamUtil.WriteString(stream, Path.GetFileName(file));
            StreamUtil.Write(stream, File.ReadAllBytes(file), size: true);
        }
        return stream.ToByteArray();
    }

    private static void Write(OutputStream stream, Record record)
    {
        foreach (float v in record.scrollDelta_) StreamUtil.WriteFloat(stream, v);
        foreach (float v in record.position_) StreamUtil.WriteFloat(stream, v);
        StreamUtil.WriteFloat(stream, record.wheel_);
        StreamUtil.WriteBoolean(stream, record.capture_);
        for (int i = 0; i < record.button_.Length; i++)
        {
            StreamUtil.WriteBoolean(stream, record.button_[i]);
            StreamUtil.WriteBoolean(stream, record.buttonDown_[i]);
            StreamUtil.WriteBoolean(stream, record.buttonUp_[i]);
        }
        StreamUtil.WriteInt(stream, record.keys_.Length);
        foreach (short key in record.keys_) StreamUtil.WriteShort(stream, key);
        StreamUtil.WriteInt(stream, record.typed_.Length);
        foreach (InputEvent e in record.typed_)
        {
            StreamUtil.WriteInt(stream, (int)e.Kind);
            StreamUtil.WriteInt(stream, e.Code);
            StreamUtil.WriteFloat(stream, e.X);
            StreamUtil.WriteFloat(stream, e.Y);
            StreamUtil.WriteString(stream, e.Text);
        }
        WriteFingers(stream, record);
    }

    private static void WriteFingers(OutputStream stream, Record record)
    {
        StreamUtil.WriteInt(stream, record.touches_.Length);
        foreach (Touch touch in record.touches_)
        {
            StreamUtil.WriteInt(stream, touch.FingerId);
            StreamUtil.WriteInt(stream, (int)touch.Phase);
            foreach (float v in (ReadOnlySpan<float>)[touch.X, touch.Y, touch.DeltaX, touch.DeltaY, touch.DeltaTime]) StreamUtil.WriteFloat(stream, v);
        }
        StreamUtil.WriteBoolean(stream, record.pad_.IsThere);
        if (!record.pad_.IsThere) return;
        StreamUtil.WriteInt(stream, record.pad_.Buttons);
        foreach (float v in record.pad_.Axes) StreamUtil.WriteFloat(stream, v);
    }

    /// <summary>Takes up a recording and puts its saves in place of the player's. True for the oldest layout, which has no saves.</summary>
    public static bool Load(byte[] data)
    {
        var stream = new ByteArrayInputStream(data);
        int version = StreamUtil.ReadInt(stream);
        bool old = version >= OldLayout;
        int count = old ? version : StreamUtil.ReadInt(stream);
        replay_.Clear();
        for (int i = 0; i < count; i++) replay_.Enqueue(Read(stream, old ? -1 : version));
        if (old) return true;
        var files = new List<(string Name, byte[] Data)>();
        for (int i = StreamUtil.ReadInt(stream); i > 0; i--)
        {
            string name = StreamUtil.ReadString(stream) ?? "";
            byte[] bytes = StreamUtil.Read(stream, size: true) ?? [];
            if (name is "" or "." or ".." || name.AsSpan().IndexOfAny('/', '\\', ':') >= 0)
                throw new IllegalFileException("The recording names a file outside the saves: " + name);
            files.Add((name, bytes));
        }
        Restore();
        Directory.CreateDirectory(SaveFolder);
        Directory.CreateDirectory(Folder);
        Directory.Move(SaveFolder, BackupFolder);
        Directory.CreateDirectory(SaveFolder);
        foreach ((string name, byte[] bytes) in files) File.WriteAllBytes(Path.Combine(SaveFolder, name), bytes);
        return false;
    }

    private static Record Read(InputStream stream, int version)
    {
        var record = new Record();
        for (int i = 0; i < record.scrollDelta_.Length; i++) record.scrollDelta_[i] = StreamUtil.ReadFloat(stream);
        for (int i = 0; i < record.position_.Length; i++) record.position_[i] = StreamUtil.ReadFloat(stream);
        if (version >= 0) record.wheel_ = StreamUtil.ReadFloat(stream);
        if (version >= VersionCapture) record.capture_ = StreamUtil.ReadBoolean(stream);
        for (int i = 0; i < (version < 0 ? 1 : record.button_.Length); i++)
        {
            record.button_[i] = StreamUtil.ReadBoolean(stream);
            record.buttonDown_[i] = StreamUtil.ReadBoolean(stream);
            record.buttonUp_[i] = StreamUtil.ReadBoolean(stream);
        }
        if (version < VersionKeys) return record;
        record.keys_ = new short[StreamUtil.ReadInt(stream)];
        for (int i = 0; i < record.keys_.Length; i++) record.keys_[i] = StreamUtil.ReadShort(stream);
        if (version < VersionTyped) return record;
        record.typed_ = new InputEvent[StreamUtil.ReadInt(stream)];
        for (int i = 0; i < record.typed_.Length; i++)
        {
            var kind = (InputKind)StreamUtil.ReadInt(stream);
            int code = StreamUtil.ReadInt(stream);
            float x = StreamUtil.ReadFloat(stream), y = StreamUtil.ReadFloat(stream);
            record.typed_[i] = new InputEvent(kind, code, x, y, StreamUtil.ReadString(stream));
        }
        if (version >= VersionFingers) ReadFingers(stream, record);
        return record;
    }

    private static void ReadFingers(InputStream stream, Record record)
    {
        record.touches_ = new Touch[StreamUtil.ReadInt(stream)];
        for (int i = 0; i < record.touches_.Length; i++)
        {
            int finger = StreamUtil.ReadInt(stream);
            var phase = (TouchPhase)StreamUtil.ReadInt(stream);
            float x = StreamUtil.ReadFloat(stream), y = StreamUtil.ReadFloat(stream), dx = StreamUtil.ReadFloat(stream), dy = StreamUtil.ReadFloat(stream);
            record.touches_[i] = new Touch
            {
                FingerId = finger,
                Phase = phase,
                X = x,
                Y = y,
                DeltaX = dx,
                DeltaY = dy,
                DeltaTime = StreamUtil.ReadFloat(stream)
            };
        }
        record.pad_.IsThere = StreamUtil.ReadBoolean(stream);
        if (!record.pad_.IsThere) return;
        record.pad_.Buttons = StreamUtil.ReadInt(stream);
        foreach (ref float v in record.pad_.Axes) v = StreamUtil.ReadFloat(stream);
    }

    /// <summary>Gives the player's own saves back.</summary>
    public static void Restore()
    {
        if (!Directory.Exists(BackupFolder)) return;
        if (Directory.Exists(SaveFolder)) Directory.Delete(SaveFolder, recursive: true);
        Directory.Move(BackupFolder, SaveFolder);
    }
}
