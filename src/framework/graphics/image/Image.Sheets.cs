namespace lumet.tarn.ui;

// Sheets stored as pieces: a grid of blocks or a list of cells, each made of parts of smaller pictures.
public sealed partial class Image
{
    /// <summary>Where the array that describes a piece holds the index of the piece's source picture. An index of −1 means this picture itself.</summary>
    public const int OPT_REF = 0;
    public const int OPT_X = 1;
    public const int OPT_Y = 2;
    public const int OPT_SRCX = 3;
    public const int OPT_SRCY = 4;
    public const int OPT_SRCW = 5;
    public const int OPT_SRCH = 6;
    public const int OPT_END = 7;

    public const int OPTSEB_U = 0;
    public const int OPTSEB_V = 1;
    public const int OPTSEB_W = 2;
    public const int OPTSEB_H = 3;
    public const int OPTSEB_END = 4;

    private const ushort NoPiece = 0xFFFF, InLongTable = 0x8000;

    private static readonly int[] getOptimize_result = new int[OPT_END], getOptimizeSeb_result = new int[OPTSEB_END];

    public short optimizeBlockWidth_, optimizeBlockHeight_;
    public int optimizeWidthNum_, optimizeHeightNum_;
    /// <summary>How many pieces a block or cell of this picture is made of at most; 0 for an ordinary picture, which has no pieces.</summary>
    public int optimizePass_;
    internal sbyte[]? optimize_;
    internal short[]? optimizeEx_;
    // For each piece of each block its index in optimize_ or optimizeEx_: as bytes if all indexes fit, otherwise in optimizeAccessL_.
    internal byte[]? optimizeAccess_;
    internal ushort[]? optimizeAccessL_;
    internal byte[]? optimizeSeb_;
    internal short[]? optimizeSebEx_;
    internal Image?[]? images_;

    /// <summary>The option file that belongs to a picture's file or catalogue entry.</summary>
    public static string? GetOptionFile(string? file)
    {
        if (file == null) return null;
        int comma = file.IndexOf(',');
        if (comma >= 0) file = file[..comma];
        return Path.ChangeExtension(file, ".opt");
    }

    public void LoadOptimize(byte[]? data, Image?[]? images)
    {
        if (data == null) return;
        var stream = new ByteArrayInputStream(data);
        try
        {
            LoadOptimize(stream, images);
        }
        finally
        {
            stream.Close();
        }
    }

    public void LoadOptimize(InputStream stream, Image?[]? images)
    {
        images_ = images;
        optimizeSeb_ = null;
        var pieces = new List<List<short[]>>();
        int first = StreamUtil.ReadByte(stream) & 255, most = 1;
        if (first != 255)
        {
            optimizeBlockWidth_ = (short)first;
            optimizeBlockHeight_ = (short)(StreamUtil.ReadByte(stream) & 255);
            optimizeWidthNum_ = StreamUtil.ReadByte(stream);
            optimizeHeightNum_ = StreamUtil.ReadByte(stream);
            for (int i = 0; i < optimizeWidthNum_ * optimizeHeightNum_; i++) ReadPieces(StreamUtil.ReadByte(stream));
        }
        else
        {
            optimizeBlockWidth_ = optimizeBlockHeight_ = -1;
            int cells = StreamUtil.ReadByte(stream);
            byte[] seb = new byte[Math.Max(cells, 0) * OPTSEB_END];
            var escaped = new List<short>();
            for (int i = 0; i < cells; i++)
            {
                int count = StreamUtil.ReadByte(stream), at = i * OPTSEB_END;
                for (int k = 0; k < OPTSEB_END; k++) seb[at + k] = (byte)StreamUtil.ReadByte(stream);
                if (seb[at] == 255)
                {
                    for (int k = 0; k < OPTSEB_END; k++) escaped.Add(seb[at + k]);
                    seb[at + 1] = (byte)(escaped.Count / OPTSEB_END - 1);
                }
                ReadPieces(count);
            }
            optimizeSeb_ = seb;
            if (escaped.Count > 0) optimizeSebEx_ = [.. escaped];
        }
        optimizePass_ = most;
        Pack(pieces);

        void ReadPieces(int count)
        {
            most = Math.Max(most, count);
            var own = new List<short[]>();
            for (int i = 0; i < count; i++)
            {
                short[] piece = new short[OPT_END];
                for (int k = 0; k < OPT_END; k++) piece[k] = StreamUtil.ReadShort(stream);
                own.Add(piece);
            }
            pieces.Add(own);
        }
    }

    private void Pack(List<List<short[]>> pieces)
    {
        var small = new List<sbyte>();
        var large = new List<short>();
        ushort[] access = new ushort[pieces.Count * optimizePass_];
        Array.Fill(access, NoPiece);
        int largest = 0;
        for (int i = 0; i < pieces.Count; i++)
        {
            for (int k = 0; k < pieces[i].Count; k++)
            {
                short[] piece = pieces[i][k];
                bool fits = piece[OPT_REF] is >= -128 and <= 127;
                for (int n = OPT_X; n < OPT_END; n++) fits &= piece[n] is >= 0 and <= 255;
                int index = (fits ? small.Count : large.Count) / OPT_END;
                largest = Math.Max(largest, index);
                foreach (short value in piece)
                {
                    if (fits) small.Add((sbyte)value);
                    else large.Add(value);
                }
                access[i * optimizePass_ + k] = (ushort)(fits ? index : index | InLongTable);
            }
        }
        optimizeAccess_ = null;
        optimizeAccessL_ = null;
        if (largest > 126) optimizeAccessL_ = access;
        else optimizeAccess_ = Array.ConvertAll(access, static a => a == NoPiece ? (byte)255 : (byte)(a & 127 | (a >> 8 & 128)));
        if (small.Count > 0) optimize_ = [.. small];
        if (large.Count > 0) optimizeEx_ = [.. large];
    }

    /// <summary>
    /// One of the pieces that make up a block of the picture, by OPT_…; null if the block has fewer. If the picture is a list of cells, bx is the cell's number
    /// and by is 0. The next call overwrites the returned array.
    /// </summary>
    public int[]? GetOptimize(int bx, int by, int passIndex)
    {
        int at = passIndex + optimizePass_ * (bx + by * optimizeWidthNum_);
        if (optimizeAccess_ != null)
        {
            int access = optimizeAccess_[at];
            return access == 255 ? null : GetOptimize(access >> 7, access & 127);
        }
        int wide = optimizeAccessL_![at];
        return wide == NoPiece ? null : GetOptimize(wide >> 15, wide & 0x7FFF);
    }

    public int[] GetOptimize(int type, int index)
    {
        int[] piece = getOptimize_result;
        for (int i = 0, at = index * OPT_END; i < OPT_END; i++, at++)
            piece[i] = type == 1 ? optimizeEx_![at] : i == OPT_REF ? optimize_![at] : optimize_![at] & 255;
        return piece;
    }

    /// <summary>The part of the whole sheet that a cell stands for. The array is shared.</summary>
    public int[] GetOptimizeSeb(int cell)
    {
        int[] rect = getOptimizeSeb_result;
        int at = cell * OPTSEB_END;
        bool escaped = optimizeSeb_![at] == 255;
        if (escaped) at = (sbyte)optimizeSeb_[at + 1] * OPTSEB_END;
        for (int i = 0; i < OPTSEB_END; i++) rect[i] = escaped ? optimizeSebEx_![at + i] : optimizeSeb_[at + i];
        return rect;
    }

    // Offered, but not used by this game.

    public bool HasOptimize => optimizePass_ != 0;
}
