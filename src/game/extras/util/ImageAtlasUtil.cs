/*
 * Saves the layout of the texture atlases as text hints and applies it again later. Save writes
 * the hints of the present atlases and a list of number pairs; Load reads both back into static
 * lists and compares the pairs with the caller's. SetHint then creates the atlases from the loaded
 * hints, while Check and GetImgList tell whether pictures match a hint and to which atlas they
 * belong. These three see no hints until Load has succeeded in reading them.
 */
namespace ext.util;

/// <summary>Remembers how pictures were packed into atlases, to pack them alike at the next start.</summary>
public static class ImageAtlasUtil
{
    /// <summary>How one atlas was packed, read from the text by which it describes itself.</summary>
    public sealed class Hint
    {
        public readonly record struct ImageInfo(string Name, int X, int Y, int Width, int Height)
        {
            /// <summary>
            /// Needs the same name and size. Another name is the normal case, as each entry is
            /// tried against many pictures, so only a differing size is logged in detail.
            /// </summary>
            public bool Check(Image? image)
            {
                if (image == null) return false;
                if (string.IsNullOrEmpty(image.GetName())) Log.Info("画像読込時に画像名を消さないでください");
                if (image.GetName() != Name) return false;
                if (image.GetWidth() == Width && image.GetHeight() == Height) return true;
                Log.Info($"org {image.GetName()} : {image.GetWidth()},{image.GetHeight()}");
                Log.Info($"atl {Name} : {Width},{Height}");
                return false;
            }
        }

        public readonly string text_;
        public readonly int atlasIndex_;
        public readonly List<int[]> heightPointList_ = [];
        public readonly List<ImageInfo> imgInfoList_ = [];

        /// <summary>
        /// The text holds a count and that many height points, then a count and that many pictures
        /// as name,x,y,width,height. With 2 points, the picture count is in lines[3] and the
        /// pictures start at lines[4]. A malformed number throws, which Load catches.
        /// </summary>
        public Hint(int atlasIndex, string text)
        {
            (atlasIndex_, text_) = (atlasIndex, text);
            string[] lines = text.Split('\n');
            int points = int.Parse(lines[0]), images = int.Parse(lines[points + 1]);
            foreach (string line in lines.AsSpan(1, points)) heightPointList_.Add(Array.ConvertAll(line.Split(','), int.Parse));
            foreach (string line in lines.AsSpan(points + 2, images))
            {
                string[] parts = line.Split(',');
                // The name may not contain a comma, or the numbers after it would shift.
                imgInfoList_.Add(new ImageInfo(parts[0], int.Parse(parts[1]), int.Parse(parts[2]), int.Parse(parts[3]), int.Parse(parts[4])));
            }
        }

        /// <summary>The width of the atlas, which is also its height: there's a height point for each column of pixels.</summary>
        public int imgSize => heightPointList_.Count;
    }

    private static readonly List<Hint> hints_ = [];
    private static readonly List<int[]> loadList_ = [];

    private static ImageAtlasManager Atlases => ImageAtlasManager.GetInstance();

    public static byte[] Save()
    {
        var stream = new ByteArrayOutputStream();
        WriteHints(stream);
        StreamUtil.WriteInt(stream, loadList_.Count);
        // No length is written for the pairs: Load reads exactly two numbers for each.
        foreach (int[] pair in loadList_)
            foreach (int value in pair) StreamUtil.WriteInt(stream, value);
        return stream.ToByteArray();
    }

    /// <summary>How each atlas is packed now.</summary>
    public static void WriteHints(OutputStream stream)
    {
        (int Id, string Text)[] hints =
            [.. from id in Enumerable.Range(0, Atlases.GetAtlasCount()) let atlas = Atlases.GetAtlas(id) where atlas != null select (id, atlas.GetHint())];
        // Only atlases that exist are counted, so ids may have gaps and have to be stored with
        // each text.
        StreamUtil.WriteInt(stream, hints.Length);
        foreach ((int id, string text) in hints)
        {
            StreamUtil.WriteInt(stream, id);
            StreamUtil.WriteString(stream, text);
        }
    }

    /// <summary>Reads the hints that tell how the atlases were packed. Answers whether the list that was saved with them equals the given one.</summary>
    public static bool Load(byte[]? dat, List<int[]> list)
    {
        // Emptied first, so that missing data doesn't leave the hints of an earlier call.
        hints_.Clear();
        loadList_.Clear();
        if (dat is not { Length: > 0 }) return false;
        try
        {
            var stream = new ByteArrayInputStream(dat);
            // Arguments are evaluated from left to right, which matches the order of id and text
            // in WriteHints.
            for (int i = StreamUtil.ReadInt(stream); i > 0; i--) hints_.Add(new Hint(StreamUtil.ReadInt(stream), StreamUtil.ReadString(stream)!));
            for (int i = StreamUtil.ReadInt(stream); i > 0; i--) loadList_.Add([StreamUtil.ReadInt(stream), StreamUtil.ReadInt(stream)]);
            // Zip stops at the shorter list, hence the comparison of the counts. The order of the
            // pairs matters too. The hints stay loaded even if the lists differ.
            return loadList_.Count == list.Count && loadList_.Zip(list).All(pair => pair.First.SequenceEqual(pair.Second));
        }
        catch (Exception e)
        {
            Log.Info("ImageAtlasのヒントの読込に失敗しました : " + e);
            // A failure halfway would leave some hints behind, so both lists are dropped.
            hints_.Clear();
            loadList_.Clear();
            return false;
        }
    }

    public static bool SetHint()
    {
        foreach (Hint hint in hints_)
        {
            // The atlas has to be created under its index before it can be fetched and given its
            // hint.
            Atlases.CreateImageAtlas(hint.atlasIndex_, hint.imgSize, hint.imgSize, Image.Format.ARGB32, Image.Filter.Default);
            Atlases.GetAtlas(hint.atlasIndex_)?.SetHint(hint.text_);
        }
        return hints_.Count > 0;
    }

    /// <summary>
    /// One hint of this size is enough, if all its pictures are among the given ones. Additional
    /// pictures don't matter.
    /// </summary>
    public static bool Check(int size, Image?[] imgs) => hints_.Exists(hint => hint.imgSize == size && Check(hint, imgs));

    public static bool Check(Hint hint, Image?[] imgs) => hint.imgInfoList_.TrueForAll(info => Array.Exists(imgs, info.Check));

    /// <summary>
    /// The first hint with that name wins; -1 means that none has it.
    /// </summary>
    public static int GetAtlasIndex(string name) => hints_.Find(hint => hint.imgInfoList_.Exists(info => info.Name == name))?.atlasIndex_ ?? -1;

    public static (Image Image, int Atlas)[] GetImgList(Image?[] imgs) =>
        [.. from image in imgs where image != null select (image, GetAtlasIndex(image.GetName() ?? ""))];
}
