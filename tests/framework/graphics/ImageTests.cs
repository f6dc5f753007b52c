/*
 * Checks how pictures are recognised, measured, decoded, recoloured, edited and dropped again. Png
 * and Gif build small files in memory, so no test needs a picture on disk. Tests that decode call
 * DrawingContext.Screen first. The list of decoded pictures, its pixel count, the check counter
 * and the log output are static, so tests that depend on them set them up themselves and mind the
 * order of their steps.
 */
using lumet.common.cfg;
using lumet.tarn.ui;

namespace tests.graphics;

public class ImageTests
{
    /// <summary>
    /// Each uint is written in the machine's byte order, so on a little-endian machine its lowest
    /// byte is red and its highest is alpha: 0x80FFFFFF is white at half alpha. The position comes
    /// from the running index as x = i % width and y = i / width.
    /// </summary>
    private static byte[] Png(int width, int height, Func<int, int, uint> pixel)
    {
        byte[] rgba = new byte[width * height * 4];
        for (int i = 0; i < width * height; i++) BitConverter.TryWriteBytes(rgba.AsSpan(i * 4), pixel(i % width, i / width));
        return Texture.EncodePng(rgba, width, height);
    }

    // Two colours, then a picture of 1 × 1 pixel in the second one.
    private static byte[] Gif(bool localTable)
    {
        // The colour table is either global, right behind the 13 bytes of header and screen size,
        // or local, behind the control block and the image head as well. That puts it at 13 or at
        // 13 + 8 + 10 = 31. Bit 0x80 has to be set in the one head whose table is present, or a
        // decoder would read the pixel data from the wrong place.
        byte[] table = [255, 0, 0, 0, 0, 255], control = [0x21, 0xF9, 4, 0, 0, 0, 0, 0];
        byte[] image = [0x2C, 0, 0, 0, 0, 1, 0, 1, 0, (byte)(localTable ? 0x80 : 0)];
        return
        [
            .. "GIF89a"u8, 1, 0, 1, 0, (byte)(localTable ? 0 : 0x80), 0, 0, .. localTable ? [] : table, .. control, .. image,
            .. localTable ? table : [], 2, 2, 0x4C, 0x01, 0, 0x3B,
        ];
    }

    /// <summary>The same few bytes may say that they're a picture of any size.</summary>
    [Theory]
    [InlineData(1, 1, true)]
    [InlineData(1920, 4320, true)]
    [InlineData(20000, 20000, false)]
    [InlineData(65535, 65535, false)]
    public void Received_pictures_are_no_larger_than_a_screen(int width, int height, bool isShown)
    {
        DrawingContext.Screen();
        byte[] gif = Gif(false);
        // Bytes 6 to 9 hold the screen size of the GIF, low byte first. Only they change, while
        // the image head goes on saying 1 × 1, so the size is refused or accepted by what the file
        // claims and not by its length.
        BitConverter.TryWriteBytes(gif.AsSpan(6), (ushort)width);
        BitConverter.TryWriteBytes(gif.AsSpan(8), (ushort)height);
        using var image = Image.LoadReceived(gif);
        Assert.Equal(isShown ? width : -1, image?.Width ?? -1);
        // Twelve bytes end inside the 13 bytes of header and screen size. The answer is null and
        // not an exception.
        Assert.Null(Image.LoadReceived([.. gif[..12]]));
    }

    [Fact]
    public void File_heads()
    {
        byte[] png = Png(7, 5, (_, _) => ~0u);
        Assert.Equal("png", Image.GetFileFormat(png));
        Assert.Equal([7, 5], Image.GetAreaSize(png));
        Assert.Equal("jpg", Image.GetFileFormat([0xFF, 0xD8]));
        // The last byte of the signature is 0x0B in place of 0x0A, so seven matching bytes out of
        // eight aren't enough.
        Assert.Null(Image.GetFileFormat([0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0B]));
        Assert.Null(Image.GetFileFormat([1]));
        // A progressive JPEG after a comment, and one that ends before its size.
        byte[] jpg = [0xFF, 0xD8, 0xFF, 0xFE, 0, 4, 1, 2, 0xFF, 0xC2, 0, 11, 8, 0, 20, 0, 30, 1, 1, 0x11, 0];
        // The comment segment has length 4, which counts its own two length bytes, so the search
        // goes on at the next 0xFF. The frame head stores height 20 before width 30, and the
        // result has the width first. Cut to 10 bytes, the data ends right behind the 0xC2 marker
        // and the size comes back as zeros.
        Assert.Equal([30, 20], Image.GetAreaSize(jpg));
        Assert.Equal([0, 0], Image.GetAreaSize(jpg[..10]));
        // Values are rounded up to a power of two, 300 to 512, while 0 stays 0.
        Assert.Equal([0, 1, 512], [Image.GetPowerOf2Value(0), Image.GetPowerOf2Value(1), Image.GetPowerOf2Value(300)]);
    }

    [Theory]
    [InlineData(false, 13)]
    [InlineData(true, 31)]
    public void Gifs_are_recoloured(bool localTable, int offset)
    {
        DrawingContext.Screen();
        byte[] gif = Gif(localTable);
        // The second number is the count of colours, here the two of the table, and the first is
        // where their bytes start.
        Assert.Equal([offset, 2], Image.GetPaletteInfo(gif)!);
        Assert.Equal(Graphics.BLUE, Image.Load(gif, Image.Format.Default, Image.Filter.Default).GetARGBPixel(0, 0));
        // The bytes are changed in place, so the same array decodes differently afterwards. Nine
        // bytes are offered to a table of six: the pixel uses the second colour and turns green,
        // and the picture must still decode although a third colour was handed over.
        Image.OverwritePaletteData(gif, [1, 1, 1, 0, 255, 0, 9, 9, 9]);
        Assert.Equal(Graphics.LIME, Image.Load(gif, Image.Format.Default, Image.Filter.Default).GetARGBPixel(0, 0));
    }

    /// <summary>
    /// Column 0 gets colour a and the other three get b. Opaque with fully clear pixels counts as
    /// an alpha test, half clear with fully clear as transparent, and half clear with opaque as a
    /// type of its own.
    /// </summary>
    [Theory]
    [InlineData(0xFFFFFFFF, 0xFFFFFFFF, Image.ALPHATYPE_OPAQUE)]
    [InlineData(0xFFFFFFFF, 0x00FFFFFF, Image.ALPHATYPE_ALPHATEST)]
    [InlineData(0x80FFFFFF, 0x00FFFFFF, Image.ALPHATYPE_TRANSPARENT)]
    [InlineData(0x80FFFFFF, 0xFFFFFFFF, Image.ALPHATYPE_OPATRANS)]
    public void Alpha_types(uint a, uint b, int type)
    {
        DrawingContext.Screen();
        Assert.Equal(type, Image.Load(Png(4, 4, (x, _) => x == 0 ? a : b), Image.Format.Default, Image.Filter.Default).GetAlphaType());
        // This picture is built from the same bytes by the constructor, and its type is read after
        // Use. Both ways have to find the same type.
        var later = new Image(Png(4, 4, (x, _) => x == 0 ? a : b), Image.Format.Default, Image.Filter.Default);
        later.Use();
        Assert.Equal(type, later.GetAlphaType());
    }

    [Fact]
    public void Missing_and_damaged_files_are_told_once()
    {
        Graphics g = DrawingContext.Screen();
        var log = new List<string>();
        // The output is static, so it's kept here and put back before the assertion. A failing
        // count then can't leave other tests writing into this list.
        Action<string> output = lumet.tarn.util.Log.Output;
        lumet.tarn.util.Log.Output = log.Add;
        Config.PRINT = true;
        Image missing = new("gone.png", Image.Format.Default, Image.Filter.Default), damaged = new([1, 2, 3], Image.Format.Default, Image.Filter.Default);
        // Ten draws of two bad pictures may write two lines, one for each picture. Without that
        // limit a broken picture would fill the log frame after frame.
        for (int i = 0; i < 5; i++)
        {
            g.DrawImage(missing, 0, 0);
            g.DrawImage(damaged, 0, 0);
        }
        Config.PRINT = false;
        lumet.tarn.util.Log.Output = output;
        Assert.Equal(2, log.Count);
    }

    [Fact]
    public void Expiry_and_limits()
    {
        DrawingContext.Screen();
        // The list and the pixel count belong together and are emptied together. Pictures left by
        // earlier tests would otherwise upset the sum and the list compared below.
        Image.sourceImageList_.Clear();
        Image.sourceImagePixels_ = 0;
        Config.checkCount_ = 100;
        byte[] png = Png(10, 10, (_, _) => ~0u);
        Image a = new(png, Image.Format.Default, Image.Filter.Default), b = new(png, Image.Format.Default, Image.Filter.Default);
        a.Use();
        b.Use();
        // The time allowed is 20 counts from 100. At 120 the picture is still there and at 121
        // it's gone, so it has to be more than 20 counts old.
        a.SetExpiration(yes: true, 20);
        b.SetExpiration(yes: true, 20);
        Config.checkCount_ = 120;
        Image.UnuseExpirationImages();
        Assert.NotNull(a.GetImage());
        Config.checkCount_ = 121;
        Image.UnuseExpirationImages();
        Assert.Null(a.GetImage());
        Assert.Null(b.GetImage());
        Assert.Equal(0, Image.sourceImagePixels_);

        // When there's no room, the picture just decoded stays, and of two others that are alike the older one goes.
        Image c = new(png, Image.Format.Default, Image.Filter.Default);
        Image.SetSourceImageMaxCount(2);
        // The order of these calls sets the ages: a is the oldest, c the newest. That's why a is
        // the one missing from the list, which still holds b and c after the limit has dropped to
        // 0.
        a.Use();
        b.Use();
        c.Use();
        Image.SetSourceImageMaxCount(0);
        Assert.Equal([b, c], Image.sourceImageList_);
        // The list has to be empty before the last part, which ends by checking that nothing is
        // left in it.
        foreach (Image i in new[] { a, b, c }) i.Dispose();

        // What can't be decoded again is gone for good, also from the list.
        var loaded = Image.Load(png, Image.Format.Default, Image.Filter.Default);
        loaded.SetExpiration(yes: true, 20);
        Config.checkCount_ += 21;
        Image.UnuseExpirationImages();
        Assert.True(loaded.IsDisposed);
        Assert.Empty(Image.sourceImageList_);
    }

    [Fact]
    public void Sheets()
    {
        // Two blocks: one small piece, one that needs the long table and another picture.
        byte[] Piece(params short[] values) => [.. values.SelectMany(v => new[] { (byte)(v >> 8), (byte)v })];
        var image = new Image();
        // A count stands before the pieces of each block, 1 and then 2. Block 0 therefore has no
        // piece at index 1 and answers null.
        image.LoadOptimize([16, 16, 2, 1, 1, .. Piece(-1, 0, 255, 0, 0, 16, 16), 2, .. Piece(0, 0, 0, 300, 0, 16, 16), .. Piece(1, 0, 0, 0, 0, 8, 8)], null);
        Assert.Equal([-1, 0, 255, 0, 0, 16, 16], image.GetOptimize(0, 0, 0)!);
        Assert.Null(image.GetOptimize(0, 0, 1));
        Assert.Equal([0, 0, 0, 300, 0, 16, 16], image.GetOptimize(1, 0, 0)!);
        // Cells, one of them beyond the byte that marks an entry.
        image.LoadOptimize([255, 2, 1, 4, 5, 6, 7, .. Piece(-1, 0, 0, 0, 0, 6, 7), 0, 255, 8, 9, 10], null);
        Assert.Equal([4, 5, 6, 7], image.GetOptimizeSeb(0));
        Assert.Equal([255, 8, 9, 10], image.GetOptimizeSeb(1));
        // The frame number behind the comma goes and only the last extension is replaced. The dot
        // in the folder's name has to stay.
        Assert.Equal("a.b/c.opt", Image.GetOptionFile("a.b/c.png,3"));
    }

    [Fact]
    public void Pixels()
    {
        DrawingContext.Screen();
        var image = Image.CreateImage(4, 3, Image.Format.ARGB32, Image.Filter.Point);
        // The values differ only in alpha, so they show whether places get mixed up. Reading two
        // full rows from y = 1 gives 0 1 2 0 and 0 3 4 0, which proves that the pixels around the
        // block are untouched.
        image.SetARGBPixels(1, 1, 2, 2, [1 << 24, 2 << 24, 3 << 24, 4 << 24], 0);
        Assert.Equal([0, 1 << 24, 2 << 24, 0, 0, 3 << 24, 4 << 24, 0], image.GetARGBPixels(0, 1, 4, 2));
        // Native pixels have the bottom row first.
        Assert.Equal(3 << 24, Graphics.ColorToArgb(image.GetNativePixels(1, 1, 2, 2)![0]));
        Assert.Equal(Graphics.BLACK, Image.CreateImage(2, 2, Image.Format.Default, Image.Filter.Default).GetARGBPixel(0, 0));
        // Half of 4 × 3 is 2 × 1.5, and the fraction is dropped.
        image.Resize(50f);
        Assert.Equal((2, 1), (image.Width, image.Height));
    }

    /// <summary>Sets of pictures load beside one another.</summary>
    [Fact]
    public void Each_picture_gets_its_own_size_also_when_others_load_at_the_same_time()
    {
        byte[] MakeHead(int size)
        {
            byte[] data = new byte[24];
            new byte[] { 0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A }.CopyTo(data, 0);
            // PNG stores width and height as four bytes each, high byte first, at 16 and 20. Sizes
            // from 1 to 200 fit into the last byte of each.
            data[19] = data[23] = (byte)size;
            return data;
        }

        int wrong = 0;
        // A result kept in one shared array would be overwritten by a neighbouring call before
        // it's compared, and would be counted as wrong.
        System.Threading.Tasks.Parallel.For(0, 100_000, i =>
        {
            int size = i % 200 + 1;
            // The counter is raised by many threads at once, and a plain increment could lose
            // some.
            if (Image.GetAreaSize(MakeHead(size)) is not [var width, var height] || width != size || height != size)
                System.Threading.Interlocked.Increment(ref wrong);
        });
        Assert.Equal(0, wrong);
    }
}
