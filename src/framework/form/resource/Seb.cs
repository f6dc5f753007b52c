using lumet.tarn.type;

namespace lumet.tarn.ui;

/// <summary>
/// A sprite animation in layers. Each layer has key cells, valid from their frame on; between two keys a cell moves. Frame
/// numbers from 10000 on show the frame mirrored. Records and rectangles that queries return are shared: read them before the
/// next query.
/// </summary>
public sealed partial class Seb
{
    public const int SP_FRAME_NO = 0;
    public const int SP_TEX_ID = 1;
    public const int SP_U = 2;
    public const int SP_V = 3;
    public const int SP_W = 4;
    public const int SP_H = 5;
    public const int SP_TRANS_X = 6;
    public const int SP_TRANS_Y = 7;
    public const int SP_REVERS_U = 8;
    public const int SP_REVERS_V = 9;
    public const int SP_BLEND = 10;
    public const int SP_COLOR = 11;
    public const int SP_END = 12;

    public const int TEXID_NONE = -1;
    public const int TEXID_FRECT = -2;
    public const int TEXID_RECT = -3;
    public const int TEXID_LINE = -4;
    /// <summary>Invisible lines and rectangles that give the depth of the layers that follow them.</summary>
    public const int TEXID_HIDELINE = -8;
    public const int TEXID_HIDERECT = -9;

    /// <summary>Frame numbers from here on are mirrored.</summary>
    public const int FLIP_FRAME = 10000;

    private struct Cell
    {
        public short Frame, Tex, U, V, W, H, X, Y;
        public byte Blend;
        public bool ReverseU, ReverseV;
        public int Color;
    }

    /// <summary>An animation that shows nothing.</summary>
    public static readonly Seb Empty = new();

    private string name_ = "";
    private int currentFrame_, maxFrame_;
    // Where each layer's cells begin, and where the last layer's end.
    private int[] layerHeads_ = [0];
    private Cell[] cells_ = [];
    private int flip_;

    private Seb() { }

    public Seb(byte[] data) : this(new ByteArrayInputStream(data)) { }

    public Seb(InputStream stream) => _load(stream);

    /// <summary>A copy that shares the cells, but has a frame, mirroring and offset of its own.</summary>
    public Seb(Seb seb)
    {
        (name_, maxFrame_, layerHeads_, cells_, Resource) = (seb.name_, seb.maxFrame_, seb.layerHeads_, seb.cells_, seb.Resource);
        (frameRects_, boundingRect_, pixelRects_) = (seb.frameRects_, seb.boundingRect_, seb.pixelRects_);
        works_ = MakeWorks();
    }

    /// <summary>The resource set that the animation belongs to, and whose pictures it shows.</summary>
    public ResourceManager? Resource { get; set; }

    public Image?[] img => Resource?.img ?? [];

    public void SetName(string name) => name_ = name;

    public override string ToString() => "[" + name_ + "] " + base.ToString();

    private void _load(InputStream stream)
    {
        int first = StreamUtil.ReadByte(stream);
        int version = first < 0 ? -first : 0;
        int layers = first < 0 ? StreamUtil.ReadShort(stream) : first << 8 | StreamUtil.ReadUnsignedByte(stream);
        maxFrame_ = StreamUtil.ReadShort(stream);
        layerHeads_ = new int[layers + 1];
        var cells = new List<Cell>();
        int color = 0;
        for (int layer = 0; layer < layers; layer++)
        {
            layerHeads_[layer] = cells.Count;
            int count = StreamUtil.ReadShort(stream);
            if (version == 0) StreamUtil.ReadShort(stream);
            for (int i = 0; i < count; i++)
            {
                Cell cell = version == 0 ? ReadOldCell(stream) : ReadCell(stream, ref color);
                if (cell.Color >>> 24 == 255 && cell.Blend == 1) cell.Blend = 0;
                cells.Add(cell);
            }
        }
        layerHeads_[layers] = cells.Count;
        cells_ = [.. cells];
        while (stream.Available() > 0) ReadChunk(StreamUtil.Read(stream, size: true)!);
        works_ = MakeWorks();
        MeasureFrames();
    }

    private static Cell ReadOldCell(InputStream stream)
    {
        short[] v = new short[10];
        for (int i = 0; i < v.Length; i++) v[i] = StreamUtil.ReadShort(stream);
        var cell = new Cell { Frame = v[0], Tex = v[1], U = v[2], V = v[3], W = v[4], H = v[5], X = v[6], Y = v[7], Color = -1 };
        if (cell.Tex >= 0)
        {
            (cell.ReverseU, cell.ReverseV) = (v[8] != 0, v[9] != 0);
            return cell;
        }
        // Shapes store their colour and blending in the two fields in which pictures store their mirroring.
        cell.Blend = (byte)(v[8] >> 8 & 0xFF) switch { 0x20 => 1, 0x40 => 2, 0x80 => 3, _ => 0 };
        cell.Color = (cell.Blend == 0 ? 0xFF : 0x80) << 24 | (v[8] & 0xFF) << 16 | v[9] & 0xFFFF;
        return cell;
    }

    private static Cell ReadCell(InputStream stream, ref int color)
    {
        var cell = new Cell
        {
            Frame = StreamUtil.ReadShort(stream),
            Tex = StreamUtil.ReadShort(stream),
            X = StreamUtil.ReadShort(stream),
            Y = StreamUtil.ReadShort(stream),
            Blend = StreamUtil.ReadUnsignedByte(stream),
        };
        if (cell.Tex is >= -6 and <= -2 || cell.Tex >= 0 && cell.Blend != 0) color = StreamUtil.ReadInt(stream);
        cell.Color = color;
        if (cell.Tex is >= 0 or TEXID_HIDELINE) (cell.U, cell.V) = (StreamUtil.ReadShort(stream), StreamUtil.ReadShort(stream));
        (cell.W, cell.H) = (StreamUtil.ReadShort(stream), StreamUtil.ReadShort(stream));
        if (cell.Tex < 0) return cell;
        int flags = StreamUtil.ReadUnsignedByte(stream);
        (cell.ReverseU, cell.ReverseV) = ((flags & 1) != 0, (flags & 2) != 0);
        return cell;
    }

    private void ReadChunk(byte[] chunk)
    {
        if (chunk.Length < 6 || !chunk.AsSpan(0, 4).SequenceEqual("RECT"u8)) return;
        var stream = new ByteArrayInputStream(chunk);
        StreamUtil.ReadInt(stream);
        pixelRects_ = new Rect[StreamUtil.ReadShort(stream)];
        for (int i = 0; i < pixelRects_.Length; i++)
            pixelRects_[i] = new Rect(StreamUtil.ReadShort(stream), StreamUtil.ReadShort(stream), StreamUtil.ReadShort(stream), StreamUtil.ReadShort(stream));
    }

    public void Dispose()
    {
        currentFrame_ = maxFrame_ = 0;
        layerHeads_ = [0];
        cells_ = [];
        pixelRects_ = null;
        works_ = [];
    }
}
