namespace lumet.tarn.ui;

// Which cells a frame shows.
public sealed partial class Seb
{
    private int[][] works_ = [];
    private int[]?[] result_ = [];
    private Sprite[] sprites_ = [];
    private readonly int[] from_ = new int[SP_END], to_ = new int[SP_END];

    /// <summary>Mirrors every picture in its place.</summary>
    public bool Flip { get; set; }

    public int GetLayersNum() => layerHeads_.Length - 1;

    public int GetCurFrame() => currentFrame_;

    public void SetCurFrame(int frame) => currentFrame_ = frame;

    public int GetMaxFrame() => maxFrame_;

    public int Length => maxFrame_;

    /// <summary>Goes one frame further. To let an animation run, call this once in each update.</summary>
    public void Frame()
    {
        if (!AutoAnimation && IApplication.commonFramesUpdate_ && maxFrame_ > 0) currentFrame_ = (currentFrame_ + 1) % maxFrame_;
    }

    /// <summary>Mirrors the whole animation.</summary>
    public void Reverse(int u, int v) => flip_ = (u & 1) << 1 | v & 1;

    public bool IsFlipHorizontal() => (flip_ & 2) != 0;

    public bool IsFlipVertical() => (flip_ & 1) != 0;

    private int[][] MakeWorks()
    {
        int layers = GetLayersNum();
        int[][] works = new int[layers][];
        for (int i = 0; i < layers; i++) works[i] = new int[SP_END];
        result_ = new int[layers][];
        sprites_ = new Sprite[layers];
        return works;
    }

    /// <summary>What a layer shows in a frame, by SP_…; null where it shows nothing.</summary>
    public int[]? GetSprite(int frameNo, int lineNo)
    {
        // An animation that isn't loaded yet has no layers.
        if (lineNo >= GetLayersNum()) return null;
        int frame = frameNo % FLIP_FRAME, head = layerHeads_[lineNo], last = layerHeads_[lineNo + 1] - 1;
        if (last < head || frame < cells_[head].Frame || frame > cells_[last].Frame) return null;
        // Looks for the last key cell that isn't later than the frame.
        int low = head, high = last;
        while (low < high)
        {
            int middle = (low + high + 1) / 2;
            if (cells_[middle].Frame <= frame) low = middle;
            else high = middle - 1;
        }
        while (low > head && cells_[low - 1].Frame == frame) low--;
        bool mirror = frameNo >= FLIP_FRAME;
        int[] result = works_[lineNo];
        Convert(low, mirror, result);
        if (cells_[low].Frame != frame)
        {
            Convert(low, mirror, from_);
            Convert(low + 1, mirror, to_);
            int length = to_[SP_FRAME_NO] - from_[SP_FRAME_NO], step = frame - from_[SP_FRAME_NO];
            result[SP_FRAME_NO] = frame;
            for (int i = SP_TRANS_X; i <= SP_TRANS_Y; i++) result[i] = from_[i] + (to_[i] - from_[i]) * 4096 / length * step / 4096;
        }
        if (Flip) result[SP_REVERS_U] ^= 1;
        return result;
    }

    private void Convert(int index, bool mirror, int[] sp)
    {
        ref readonly Cell cell = ref cells_[index];
        sp[SP_FRAME_NO] = cell.Frame;
        sp[SP_TEX_ID] = cell.Tex;
        sp[SP_U] = cell.U;
        sp[SP_V] = cell.V;
        sp[SP_W] = cell.W;
        sp[SP_H] = cell.H;
        sp[SP_TRANS_X] = cell.X;
        sp[SP_TRANS_Y] = cell.Y;
        sp[SP_REVERS_U] = cell.ReverseU ? 1 : 0;
        sp[SP_REVERS_V] = cell.ReverseV ? 1 : 0;
        sp[SP_BLEND] = cell.Blend;
        sp[SP_COLOR] = cell.Color;
        if (mirror != IsFlipHorizontal()) Turn(sp, SP_REVERS_U, SP_TRANS_X, SP_U, SP_W);
        if (IsFlipVertical()) Turn(sp, SP_REVERS_V, SP_TRANS_Y, SP_V, SP_H);
    }

    /// <summary>Mirrors a cell along one axis, about the point at which the animation is drawn.</summary>
    private static void Turn(int[] sp, int reverse, int position, int source, int size)
    {
        sp[reverse] ^= 1;
        if (sp[SP_TEX_ID] == TEXID_HIDELINE) (sp[position], sp[source], sp[size]) = (-sp[position], -sp[source], -sp[size]);
        else sp[position] = Mirror(sp[position], sp[size]);
    }

    private static int Mirror(int position, int size) => -2 * (size / 2) - position;

    /// <summary>The cells of a frame, one for each layer.</summary>
    public int[]?[] GetSprites(int frameNo)
    {
        for (int i = 0; i < result_.Length; i++) result_[i] = GetSprite(frameNo, i);
        return result_;
    }

    /// <summary>The same number for all frames that look alike.</summary>
    public int GetLook(int frameNo)
    {
        var look = new HashCode();
        for (int i = 0; i < GetLayersNum(); i++)
            if (GetSprite(frameNo, i) is { } sprite)
                foreach (int value in sprite.AsSpan(SP_FRAME_NO + 1)) look.Add(value);
            else look.Add(i);
        return look.ToHashCode();
    }

    public Sprite this[int frameNo, int lineNo] => GetSprite(frameNo, lineNo);

    public Sprite[] Get(int frameNo)
    {
        for (int i = 0; i < sprites_.Length; i++) sprites_[i] = GetSprite(frameNo, i);
        return sprites_;
    }

    public Sprite[] this[int frameNo] => Get(frameNo);

    /// <summary>Brings the frame number into the animation's length; a mirrored frame stays mirrored.</summary>
    private int Wrap(int frame) => maxFrame_ < 1 ? frame : frame - maxFrame_ * (frame % FLIP_FRAME / maxFrame_);
}
