using Lib = ext.util.Lib;

namespace main;

// The draw list: systems ask for sprites in any order, screens draw them from back to front. Lists and entries are used again each frame.
public sealed partial class AppData
{
    public const int ZSOP_ID = 0, ZSOP_RES = 1, ZSOP_DEPTH = 2, ZSOP_SEB = 3, ZSOP_FRAME = 4, ZSOP_X = 5, ZSOP_Y = 6, ZSOP_W = 7, ZSOP_H = 8, ZSOP_SX = 9,
        ZSOP_SY = 10, ZSOP_SW = 11, ZSOP_SH = 12, ZSOP_LAYER = 13, ZSOP_ALPHA = 14, ZSOP_COLOR = 15, ZSOP_ANGLE = 16, ZSOP_IMG_RES = 17, ZSOP_END = 18;

    /// <summary>Drawn anew each frame.</summary>
    public const int ZSOP_TYPE_DYNAMIC = 0;
    /// <summary>Drawn when the screen renews its still layer.</summary>
    public const int ZSOP_TYPE_STATIC = 1;
    public const int ZSOP_TYPE_END = 2;

    private const int ZsortStep = 128;
    private const int DepthsPerLayer = 150000;
    private const int NoAlpha = 255;
    /// <summary>An alpha for pictures of light: their colours are added to what lies behind them.</summary>
    public const int Added = 3255;

    public readonly int[][][] zsortObjects_ = [MakeZSortObjects(), MakeZSortObjects()];
    public readonly int[] zsortObjectSizes_ = new int[ZSOP_TYPE_END];
    /// <summary>The highest layer that has been drawn on; overlays go above it.</summary>
    public int maxDepthLayer_;
    private readonly Matrix matrix_ = new();

    private static int[][] MakeZSortObjects() => Lib.CreateArray(ZsortStep, () => new int[ZSOP_END]);

    public void ClearZSortObjects() => Array.Clear(zsortObjectSizes_);

    public void InsertZSortObject(int id, int res, int depth, int seb, int frame, int x, int y, int w, int h, int sx, int sy, int swidth, int sheight,
        int layer = 0, int alpha = NoAlpha, int color = -1, int angle = 0, int imgRes = -1, int type = ZSOP_TYPE_DYNAMIC)
    {
        int count = zsortObjectSizes_[type]++;
        if (count == zsortObjects_[type].Length) zsortObjects_[type] = [.. zsortObjects_[type], .. MakeZSortObjects()];
        int[] entry = zsortObjects_[type][count];
        (entry[ZSOP_ID], entry[ZSOP_RES], entry[ZSOP_DEPTH], entry[ZSOP_SEB], entry[ZSOP_FRAME]) = (id, res, depth, seb, frame);
        (entry[ZSOP_X], entry[ZSOP_Y], entry[ZSOP_W], entry[ZSOP_H]) = (x, y, w, h);
        (entry[ZSOP_SX], entry[ZSOP_SY], entry[ZSOP_SW], entry[ZSOP_SH]) = (sx, sy, swidth, sheight);
        (entry[ZSOP_LAYER], entry[ZSOP_ALPHA], entry[ZSOP_COLOR], entry[ZSOP_ANGLE], entry[ZSOP_IMG_RES]) = (layer, alpha, color, angle, imgRes);
    }

    public void InsertZSortObject(int id, int res, int depth, int seb, int frame, int x, int y, int layer = 0, int alpha = NoAlpha, int color = -1) =>
        InsertZSortObject(id, res, depth, seb, frame, x, y, -1, h: -1, sx: -1, sy: -1, swidth: -1, sheight: -1, layer, alpha, color);

    public void InsertZSortObject(int res, int depth, int seb, int x, int y) => InsertZSortObject(-1, res, depth, seb, 0, x, y);

    public void InsertZSortObject(int res, int depth, int seb, int frame, int x, int y) => InsertZSortObject(-1, res, depth, seb, frame, x, y);

    public void Zsort()
    {
        Zsort(ZSOP_TYPE_DYNAMIC);
        Zsort(ZSOP_TYPE_STATIC);
    }

    // The depth of each entry, and the entry's index in the list. In an array of their own, depths are compared many times as fast as in the entries.
    private int[] depths_ = [], places_ = [];
    private int[][] sorted_ = [];

    public void Zsort(int type)
    {
        int[][] list = zsortObjects_[type];
        int count = zsortObjectSizes_[type];
        if (depths_.Length < list.Length) (depths_, places_, sorted_) = (new int[list.Length], new int[list.Length], new int[list.Length][]);
        for (int i = 0; i < count; i++) (depths_[i], places_[i]) = (list[i][ZSOP_DEPTH], i);
        QuickSort(0, count - 1);
        for (int i = 0; i < count; i++) sorted_[i] = list[places_[i]];
        Array.Copy(sorted_, list, count);
    }

    // Entries of one depth must keep the order that this very procedure gives them, or neighbours would swap from frame to frame.
    private void QuickSort(int i, int j)
    {
        while (i < j && FindPivot(i, j) is { } depth)
        {
            int k = Partition(i, j, depth);
            QuickSort(i, k - 1);
            i = k;
        }
    }

    /// <summary>The depth at which the entries from i to j are parted: the larger of the first two depths that differ. Null when all are the same.</summary>
    private int? FindPivot(int i, int j)
    {
        int other = depths_.AsSpan(i, j - i + 1).IndexOfAnyExcept(depths_[i]);
        return other < 0 ? null : Math.Max(depths_[i], depths_[i + other]);
    }

    /// <summary>Puts entries with a lesser depth than the given one first. Answers the index at which the others begin.</summary>
    private int Partition(int l, int r, int depth)
    {
        while (l <= r)
        {
            int far = depths_.AsSpan(l, r - l + 1).IndexOfAnyInRange(depth, int.MaxValue);
            if (far < 0) return r + 1;
            l += far;
            int near = depths_.AsSpan(l, r - l + 1).LastIndexOfAnyInRange(int.MinValue, depth - 1);
            if (near < 0) return l;
            r = l + near;
            (depths_[l], depths_[r]) = (depths_[r], depths_[l]);
            (places_[l], places_[r]) = (places_[r], places_[l]);
            l++;
            r--;
        }
        return l;
    }

    public void DrawZSortObjects(Graphics g, int type, int baseDepthLayer)
    {
        Zsort();
        for (int i = 0; i < zsortObjectSizes_[type]; i++) DrawZSortObject(g, zsortObjects_[type][i], baseDepthLayer);
    }

    /// <summary>What stands still on a map. A fault in it must not take the rest of the picture away.</summary>
    public void DrawStatics(Graphics g, ecs.RenderSystem renderer)
    {
        try
        {
            renderer.ListStatics();
            DrawZSortObjects(g, ZSOP_TYPE_STATIC, 0);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    private void DrawZSortObject(Graphics g, int[] entry, int baseDepthLayer)
    {
        int depth = Math.Max(entry[ZSOP_DEPTH], 0);
        MeshManager meshes = g.GetMeshManager();
        meshes.CurrentDepthLayer = baseDepthLayer + depth / DepthsPerLayer;
        meshes.SetDepth(depth % DepthsPerLayer, back: false);
        maxDepthLayer_ = Math.Max(maxDepthLayer_, meshes.CurrentDepthLayer);

        if (GetResourceManager(entry[ZSOP_RES]) is not { } resource || (uint)entry[ZSOP_SEB] >= (uint)resource.seb.Length) return;
        Seb seb = resource.seb[entry[ZSOP_SEB]];
        int frames = seb.GetMaxFrame();
        if (seb.GetSprite(frames == 0 ? entry[ZSOP_FRAME] : entry[ZSOP_FRAME] % frames, entry[ZSOP_LAYER]) is not { } sprite || sprite[Seb.SP_TEX_ID] == -1)
            return;
        int sw = Or(entry[ZSOP_SW], sprite[Seb.SP_W]), sh = Or(entry[ZSOP_SH], sprite[Seb.SP_H]);
        if (sw <= 0 || sh <= 0) return;
        int w = Or(entry[ZSOP_W], sprite[Seb.SP_W]), h = Or(entry[ZSOP_H], sprite[Seb.SP_H]);
        int sx = Or(entry[ZSOP_SX], sprite[Seb.SP_U]), sy = Or(entry[ZSOP_SY], sprite[Seb.SP_V]);
        int offsetX = sprite[Seb.SP_TRANS_X], offsetY = sprite[Seb.SP_TRANS_Y];
        Image? image = FindPicture(entry, resource, sprite);

        int flip = GetFlip(sprite);
        if (flip != Graphics.FLIP_NONE) g.SetFlipMode(flip);
        bool mode = PushAlpha(g, entry[ZSOP_ALPHA]);
        if (entry[ZSOP_COLOR] != -1) g.PushBlendMode(Graphics.BLEND_LIGHT, entry[ZSOP_COLOR]);
        if (entry[ZSOP_ANGLE] != 0)
        {
            matrix_.SetRotate(entry[ZSOP_ANGLE], -offsetX, -offsetY);
            g.PushMatrix(matrix_);
        }
        if (w == sw && h == sh) g.DrawImage(image, entry[ZSOP_X] + offsetX, entry[ZSOP_Y] + offsetY, sx, sy, w, h);
        else g.DrawScaledImage(image, entry[ZSOP_X] + offsetX, entry[ZSOP_Y] + offsetY, w, h, sx, sy, sw, sheight: sh);
        if (entry[ZSOP_ANGLE] != 0)
        {
            matrix_.Reset();
            g.PopMatrix();
        }
        if (entry[ZSOP_COLOR] != -1) g.PopBlendMode();
        if (mode) g.PopRenderMode();
        if (flip != Graphics.FLIP_NONE) g.SetFlipMode(Graphics.FLIP_NONE);
    }

    private static int GetFlip(int[] sprite) => (sprite[Seb.SP_REVERS_U] != 0, sprite[Seb.SP_REVERS_V] != 0) switch
    {
        (true, true) => Graphics.FLIP_ROTATE,
        (true, false) => Graphics.FLIP_HORIZONTAL,
        (false, true) => Graphics.FLIP_VERTICAL,
        _ => Graphics.FLIP_NONE,
    };

    private static int Or(int value, int unset) => value == -1 ? unset : value;

    /// <summary>The picture that a sprite is cut from. In some resource sets many pictures are cut alike, and the entry says which one is meant.</summary>
    private Image? FindPicture(int[] entry, ResourceManager resource, int[] sprite)
    {
        bool named = entry[ZSOP_ID] != -1 && entry[ZSOP_RES] is RSRES_COM or RSRES_CHIP or RSRES_FURNITURE or RSRES_CHARA or RSRES_NATURE or RSRES_WALL
            or RSRES_MONSTER or RSRES_BUILDING or RSRES_GAUGE or RSRES_MATERIAL or RSRES_EFFECT or RSRES_VEHICLE or RSRES_GADGET;
        if (!named) return resource.GetImage(sprite[Seb.SP_TEX_ID]);
        ResourceManager? pictures = entry[ZSOP_IMG_RES] == -1 ? resource : GetResourceManager(entry[ZSOP_IMG_RES]);
        Image? image = pictures == null || (uint)entry[ZSOP_ID] >= (uint)pictures.img.Length ? null : pictures.img[entry[ZSOP_ID]];
        if (image == null && Config.DEBUG)
            Log.Info($"res = {entry[ZSOP_RES]}, imgRes = {entry[ZSOP_IMG_RES]}, img = {entry[ZSOP_ID]}, seb = {entry[ZSOP_SEB]}, layer = {entry[ZSOP_LAYER]}");
        return image;
    }

    /// <summary>
    /// Sets how a picture is mixed with what lies behind it. Below 1000 the value only makes it darker; from 1000 on it's
    /// transparent, from 2000 on it's subtracted, from 3000 on added. The last three digits say how strongly.
    /// </summary>
    private static bool PushAlpha(Graphics g, int value)
    {
        if (value == NoAlpha) return false;
        int strength = value % 1000;
        switch (value)
        {
            case >= -999 and <= 999: g.PushRenderMode(Graphics.OP_REPL, strength, 0); return true;
            case >= 1000 and <= 2999: g.PushRenderMode(value / 1000, strength, 255 - strength); return true;
            case >= 3000 and <= 3999: g.PushRenderMode(Graphics.OP_ADD, strength, 255); return true;
            default: return false;
        }
    }
}
