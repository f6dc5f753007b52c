namespace lumet.tarn.ui;

// A picture in an atlas has no texture of its own: it's read and drawn from its place there.
public sealed partial class Image
{
    /// <summary>The atlas it's meant to live in; −1 for none.</summary>
    internal int imageAtlasId_ = -1;
    internal ImageAtlas.AtlasRegion? atlasRegion_;

    public int ImageAtlasId => imageAtlasId_;

    /// <summary>Puts the picture into an atlas, or takes it out with −1.</summary>
    public Result SetImageAtlasId(int id)
    {
        var manager = ImageAtlasManager.GetInstance();
        if (!manager.IsEnable()) return Result.Failure;
        CheckUse();
        manager.AtlasToImage(this);
        imageAtlasId_ = id;
        if (id == -1) return Result.Success;
        return image_ == null ? Result.Failure : manager.ImageToAtlas(id, this);
    }

    private void PutIntoAtlas()
    {
        var manager = ImageAtlasManager.GetInstance();
        if (manager.IsEnable()) manager.ImageToAtlas(imageAtlasId_, this);
    }

    private void LeaveAtlas()
    {
        if (imageAtlasId_ != -1 && ImageAtlasManager.GetInstance().IsEnable()) ImageAtlasManager.GetInstance().RemoveAtlas(this);
    }

    // Whether the picture lies in a prebuilt atlas: all pictures there share one texture.
    private bool IsAtlasTexture() => atlasRegion_ is { Atlas.type_: ImageAtlas.Types.Load };
}
