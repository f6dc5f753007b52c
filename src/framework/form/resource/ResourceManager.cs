/*
 * Keeps the state that loading, drawing and disposing share: the catalogue lines, the arrays
 * indexed by id, and loaded_ with the progress counters. The constructor settles the catalogues'
 * names and calls _init, which puts the object into its empty state. Dispose releases the contents
 * and calls _init again, so the same object can be loaded anew. Drawing by id looks up the
 * animation in seb; the anchored calls first work out a shift from the frame's bounding rectangle
 * and lend it to the animation for that one draw.
 */
namespace lumet.tarn.ui;

/// <summary>
/// A set of pictures, animations and sounds, listed by catalogues in an archive and known by their ids there. Loading runs in
/// slices, so that the screen goes on.
/// </summary>
public sealed partial class ResourceManager : IDisposable
{
    /// <summary>
    /// These numbers index LIST_FILE, listFile_ and list_, and the constructor's parameters come in
    /// the same order, so a change has to be made in all of them.
    /// </summary>
    public const int RES_IMAGE = 0;
    public const int RES_SEB = 1;
    public const int RES_SOUND = 2;
    public const int RES_FIGURE = 3;
    public const int RES_ACT_TABLE = 4;
    public const int RES_TEXTURE = 5;
    public const int RES_GROUP = 6;

    private static readonly string[] LIST_FILE = ["img.inf", "seb.inf", "snd.inf", "fig.inf", "act.inf", "tex.inf", "grp.inf"];
    /// <summary>
    /// LoadStart adds a set and Dispose removes it, both under a lock on this list.
    /// </summary>
    private static readonly List<ResourceManager> all_ = [];

    /// <summary>
    /// Null where no line has this id or its picture couldn't be loaded.
    /// </summary>
    public Image?[] img = [];
    /// <summary>An id without an animation has an empty one, which draws nothing.</summary>
    public Seb[] seb = [];
    public SoundBase?[] sound = [];

    private readonly string[] listFile_ = new string[LIST_FILE.Length];
    private string[][] list_ = new string[LIST_FILE.Length][];
    private string? directory_, folderName_;
    /// <summary>
    /// −1 means that the set isn't from a record, so LoadImageLine reads from the folder or the
    /// archive.
    /// </summary>
    private int rsId_ = -1, rcId_ = -1;
    private int loadNum_, loadCnt_;
    private bool loaded_;
    /// <summary>
    /// The bits 1, 2 and 4 are all set in 255, so pictures, animations and sounds get names by
    /// default.
    /// </summary>
    private int recordNameBits_ = 255;

    /// <summary>Null keeps a catalogue's usual name.</summary>
    public ResourceManager(string? imgList = null, string? sebList = null, string? sndList = null, string? figList = null, string? actList = null,
        string? texList = null, string? grpList = null)
    {
        string?[] names = [imgList, sebList, sndList, figList, actList, texList, grpList];
        // For pictures null gives "img.inf", "menu" gives "menu.inf" and "menu.txt" stays. An
        // empty name stays empty too, which makes LoadReady skip that catalogue.
        for (int i = 0; i < names.Length; i++)
            listFile_[i] = names[i] is not { } name ? LIST_FILE[i] : name != "" && !name.Contains('.') ? name + ".inf" : name;
        _init(false);
    }

    public static IReadOnlyList<ResourceManager> All => all_;

    /// <summary>Pictures that the game puts in place of those of the resource set.</summary>
    public Dictionary<int, Image> CustomImages { get; private set; } = [];

    /// <summary>
    /// directory_, folderName_ and the record's ids survive this. Custom pictures are only
    /// forgotten here, not disposed.
    /// </summary>
    private void _init(bool keepFileList)
    {
        img = [];
        seb = [];
        sound = [];
        if (!keepFileList) list_.AsSpan().Fill([]);
        loaded_ = false;
        loadNum_ = loadCnt_ = 0;
        CustomImages = [];
    }

    public Image? GetImage(int texId)
    {
        // A custom picture that has been disposed is passed over, and the set's own one shows
        // again.
        if (CustomImages.TryGetValue(texId, out Image? custom) && !custom.IsDisposed) return custom;
        return texId >= 0 && texId < img.Length ? img[texId] : null;
    }

    public string? GetFolderName() => folderName_;

    public void SetFolderName(string? name)
    {
        // A dot is looked for first, then a slash: "res/main.jar" gives "res/main", "res/main"
        // gives "res", and "main" stays.
        int end = name == null ? -1 : name.LastIndexOf('.') is var dot and >= 0 ? dot : name.LastIndexOf('/');
        folderName_ = end < 0 ? name : name![..end];
    }

    public void Dispose() => Dispose(false);

    public void Dispose(bool keepFileList)
    {
        // Has to come before _init, which replaces the arrays and would lose the objects in them.
        DisposeAll(sound);
        DisposeAll(seb);
        DisposeAll(img);
        lock (all_) all_.Remove(this);
        _init(keepFileList);

        static void DisposeAll(object?[] things) => StartAsyncTask(ResidencyTime, i =>
        {
            if (i >= things.Length) return false;
            if (things[i] is Seb animation) animation.Dispose();
            else (things[i] as IDisposable)?.Dispose();
            return true;
        });
    }

    // Drawing by id

    public void DrawSeb(Graphics g, float x, float y, int seb) => this.seb[seb].Draw(g, x, y);

    public void DrawSeb(Graphics g, float x, float y, int seb, int frame) => DrawSeb(g, x, y, seb, frame, layer: -1);

    public void DrawSeb(Graphics g, float x, float y, int seb, int frame, int layer)
    {
        Seb animation = this.seb[seb];
        // Frame 19 of 8 is drawn as frame 3. The test also keeps % from dividing by zero.
        if (animation.Length > 0) animation.Draw(g, x, y, frame % animation.Length, layer);
    }

    public void DrawSebAnchor(Graphics g, float x, float y, int seb, int anchor) => DrawSebAnchor(g, x, y, seb, this.seb[seb].GetCurFrame(), layer: -1, anchor);

    public void DrawSebAnchor(Graphics g, float x, float y, int seb, int frame, int anchor) => DrawSebAnchor(g, x, y, seb, frame, layer: -1, anchor);

    public void DrawSebAnchor(Graphics g, float x, float y, int seb, int frame, int layer, int anchor)
    {
        // Asked for the point 0, 0, so the result is the bare shift; x and y come in with the draw
        // below.
        float[] offset = GetSebAnchorPositionF(0, 0, seb, frame, anchor);
        Seb animation = this.seb[seb];
        animation.SetOffset(offset[0], offset[1]);
        try
        {
            DrawSeb(g, x, y, seb, frame, layer);
        }
        finally
        {
            // Later draws of this id use the same object, so a shift left behind would move them
            // as well.
            animation.ClearOffset();
        }
    }

    public float[] GetSebAnchorPositionF(float x, float y, int seb, int frame, int anchor)
    {
        short[] rect = this.seb[seb].GetBoundingRect(frame);
        // Taking off the rectangle's corner brings its left edge to x: with an edge at −10 and x
        // at 100, the starting point is 110.
        return Graphics.GetAnchorPositionF(x - rect[0], y - rect[1], rect[2], rect[3], anchor);
    }

    // Offered, but not used by this game.

    public int[] GetSebAnchorPosition(int x, int y, int seb, int frame, int anchor)
    {
        short[] rect = this.seb[seb].GetBoundingRect(frame);
        return Graphics.GetAnchorPosition(x - rect[0], y - rect[1], rect[2], rect[3], anchor);
    }
}
