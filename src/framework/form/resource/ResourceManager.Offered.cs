namespace lumet.tarn.ui;

// Offered, but not used by this game.
public sealed partial class ResourceManager
{
    public void UseAllImages() => ForImages(image => image.Use());

    public void UnuseAllImages() => ForImages(image => image.Unuse());

    /// <summary>Keeps all pictures in memory for as long as the resource set lives: decoded, or as files where their catalogue lines say so.</summary>
    public void LoadJarImages() => ForImages(image =>
    {
        if (image.useBin_ && rsId_ != -1)
        {
            image.KeepFiles();
            return;
        }
        image.Use();
        image.SetExpiration(yes: false, 0);
    });

    public void DisposeJarImages() => ForImages(image =>
    {
        image.Unuse();
        if (rsId_ != -1) image.DropFiles();
        image.SetExpiration(yes: false, 0);
    });

    private void ForImages(Action<Image> action) => StartAsyncTask(ResidencyTime, i =>
    {
        if (i >= img.Length) return false;
        if (img[i] is { } image) action(image);
        return true;
    });

    /// <summary>Loads the resource set from a record of the record store; pictures are read again when they're needed.</summary>
    public void Load(int rsId, int rcId, int m3dVer)
    {
        (rsId_, rcId_) = (rsId, rcId);
        LoadAndClose(new JarInflater(ReadRecord(rsId, rcId)));
    }

    /// <summary>Replaces a catalogue before the loading starts.</summary>
    public void SetLoadFileList(int type, string[]? list)
    {
        list_[type] = Array.ConvertAll(list ?? [], line => line.Trim());
        CountLines();
    }

    public static Seb LoadSeb(byte[] data) => new(data);

    public int GetProgTotal() => loadNum_;

    public int GetProgNow() => loadCnt_;

    /// <summary>How much of the resource set is loaded, in percent.</summary>
    public int GetProgLevel() => loadNum_ == 0 ? 0 : loadCnt_ * 100 / loadNum_;

    /// <summary>1 names pictures after their files, 2 animations, 4 sounds.</summary>
    public ResourceManager SetRecordNameBits(int bits)
    {
        recordNameBits_ = bits;
        return this;
    }

    public int GetRecordNameBits() => recordNameBits_;

    public void RenderSeb(Graphics g, float x, float y, float depth, int seb) => RenderSeb(g, x, y, depth, seb, this.seb[seb].GetCurFrame());

    /// <summary>Draws each group of layers at a depth of its own: the group's depth is added to the given one.</summary>
    public void RenderSeb(Graphics g, float x, float y, float depth, int seb, int frame) =>
        RenderGroups(g, depth, seb, frame, layer => DrawSeb(g, x, y, seb, frame, layer));

    public void RenderSeb(Graphics g, float x, float y, float depth, int seb, int frame, int layer)
    {
        g.SetDepth(depth);
        DrawSeb(g, x, y, seb, frame, layer);
    }

    public void RenderSebAnchor(Graphics g, float x, float y, float depth, int seb, int anchor) =>
        RenderSebAnchor(g, x, y, depth, seb, this.seb[seb].GetCurFrame(), anchor);

    public void RenderSebAnchor(Graphics g, float x, float y, float depth, int seb, int frame, int anchor) =>
        RenderGroups(g, depth, seb, frame, layer => DrawSebAnchor(g, x, y, seb, frame, layer, anchor));

    public void RenderSebAnchor(Graphics g, float x, float y, float depth, int seb, int frame, int layer, int anchor)
    {
        g.SetDepth(depth);
        DrawSebAnchor(g, x, y, seb, frame, layer, anchor);
    }

    private void RenderGroups(Graphics g, float depth, int seb, int frame, Action<int> draw)
    {
        foreach (DepthInfo group in this.seb[seb].GetDepthInfo(frame, 1, 0, int.MaxValue) ?? [])
        {
            g.SetDepth(group.depth + depth);
            for (int i = group.start; i <= group.GetLast(); i++) draw(i);
        }
    }
}
