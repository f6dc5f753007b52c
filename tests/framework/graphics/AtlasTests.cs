/*
 * Tests how images are packed into shared atlas pages, how they leave them, and how a hint repeats
 * a packing. An image joins through SetImageAtlasId, its place is then read from atlasRegion_, and
 * pixel reads must give the same colours wherever the pixels live. Each test sets up a screen
 * first and disposes the manager at the end, which releases the atlases.
 */
using lumet.tarn.ui;

namespace tests.graphics;

public class AtlasTests
{
    private static Image Make(string name, int width, int height, int color)
    {
        var image = Image.CreateImage(width, height, Image.Format.ARGB32, Image.Filter.Point);
        image.SetName(name);
        image.Clear(color);
        return image;
    }

    private static (int, int) Place(Image image) => (image.atlasRegion_!.X, image.atlasRegion_.Y);

    [Fact]
    public void Packing_and_removing()
    {
        DrawingContext.Screen();
        var manager = ImageAtlasManager.GetInstance();
        manager.CreateImageAtlas(0, 64, 64, Image.Format.ARGB32, Image.Filter.Default);
        Image a = Make("a", 30, 20, Graphics.RED), b = Make("b", 30, 20, Graphics.BLUE);
        Assert.Equal(Image.Result.Success, a.SetImageAtlasId(0));
        Assert.Equal(Image.Result.Success, b.SetImageAtlasId(0));
        // The second image starts at 31, not 30: one free column is left between neighbours.
        Assert.Equal([(0, 0), (31, 0)], [Place(a), Place(b)]);
        // A packed image gives up its own picture, and GetARGBPixel still has to answer. Leaving
        // the atlas with -1 brings the picture back.
        Assert.Null(a.GetImage());
        Assert.Equal(Graphics.BLUE, b.GetARGBPixel(29, 19));
        // 65 dots can't fit a page 64 wide, so the result is Over.
        Assert.Equal(Image.Result.Over, Make("c", 65, 4, 0).SetImageAtlasId(0));

        // A place is taken again only by what fits it almost exactly.
        a.SetImageAtlasId(-1);
        Assert.Equal(Graphics.RED, a.GetARGBPixel(5, 5));
        Assert.NotNull(a.GetImage());
        // The free place is 30 by 20. The 30 by 18 image takes it, while the 26 by 17 one is
        // refused even though it is added first.
        Image small = Make("d", 26, 17, Graphics.LIME), like = Make("e", 30, 18, Graphics.LIME);
        small.SetImageAtlasId(0);
        like.SetImageAtlasId(0);
        Assert.Equal((0, 0), Place(like));
        Assert.NotEqual((0, 0), Place(small));
        // Compaction may move regions, so b must still find its own pixels afterwards.
        manager.GetAtlas(0)!.Compaction();
        Assert.Equal(Graphics.BLUE, b.GetARGBPixel(3, 3));
        // Images still packed must get their pixels back and lose their atlas number when the
        // manager goes.
        manager.Dispose();
        Assert.Equal(Graphics.LIME, like.GetARGBPixel(0, 0));
        Assert.Equal(-1, like.ImageAtlasId);
    }

    /// <summary>The next run packs as this one did, and keeps out what was out.</summary>
    [Fact]
    public void Hints()
    {
        DrawingContext.Screen();
        var manager = ImageAtlasManager.GetInstance();
        // The 60 by 60 image nearly fills the 64 by 64 page, so the four can't all be packed and
        // the hint has to record an image left out.
        Image[] images = [Make("x", 20, 30, Graphics.RED), Make("y", 30, 30, Graphics.BLUE), Make("z", 60, 60, Graphics.LIME), Make("w", 10, 5, Graphics.AQUA)];
        manager.ImageToAtlas(1, 64, images, null);
        string hint = manager.GetAtlas(1)!.GetHint();
        var places = images.Where(i => i.atlasRegion_ is { Valid: true }).ToDictionary(i => i.GetName(), Place);
        Assert.InRange(places.Count, 1, 3);
        manager.Dispose(1);

        manager.CheckAtlas(1, 64);
        manager.GetAtlas(1)!.SetHint(hint);
        // The images come in reverse, so equal places can only come from the hint, not from the
        // order. An image that the hint keeps out still reports Success.
        foreach (Image i in images.Reverse()) Assert.Equal(Image.Result.Success, i.SetImageAtlasId(1));
        Assert.Equal(places, images.Where(i => i.atlasRegion_ is { Valid: true }).ToDictionary(i => i.GetName(), Place));
        // Text that isn't a hint leaves the atlas without regions instead of throwing.
        manager.GetAtlas(1)!.SetHint("no\nhint");
        Assert.Empty(manager.GetAtlas(1)!.regions_);
        manager.Dispose();
    }
}
