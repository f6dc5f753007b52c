/*
 * Paints animations built by hand and compares them with stored pictures. A test describes layers
 * of keys in an Animation, Make writes it out and reads it back as a Seb with one picture, frame_,
 * and the scene draws that. Many keys are piece_ with another place and another part of frame_, so
 * a missing or swapped piece shows by its colours. For the box and bar methods the tests put the
 * picture into the Seb's Resource first; DrawFrame gets the pictures as an argument.
 */
using lumet.tarn.ui;
using painter;

namespace tests.drawing;

public class AnimationTests
{
    /// <summary>
    /// One ninth of frame_, its upper left 8 by 8 dots; the tests move it with X and Y and choose
    /// another part of the picture with U and V.
    /// </summary>
    private static readonly Key piece_ = new(0, "0", 0, 0, 8, 8);

    /// <summary>A frame of nine pieces, each of which can be told from the others.</summary>
    private static readonly painter.Canvas frame_ = new painter.Canvas(24, 24).Rect(0, 0, 24, 24, Hue.Wood[2]).Rect(2, 2, 20, 20, Hue.Cream[4])
        .Rect(10, 0, 4, 1, Hue.Red[3]).Rect(0, 10, 1, 4, Hue.Blue[3]).Rect(0, 0, 3, 3, Hue.Yellow[4]).Line(8, 8, 15, 15, Hue.Leaf[3]);

    private static (Seb Seb, lumet.tarn.ui.Image?[] Pictures) Make(Animation animation)
    {
        // Loading a picture needs the host, and here that happens before Scene.Check would set it.
        Scene.Prepare(240, 320);
        return (new Seb(animation.Write(int.Parse)),
            [lumet.tarn.ui.Image.Load(frame_.ToPng(), lumet.tarn.ui.Image.Format.ARGB32, lumet.tarn.ui.Image.Filter.Point)]);
    }

    private static Seb MakeBox()
    {
        var box = new Animation(1);
        // Nine layers of one frame, row by row: i = 5 lies at X 16, Y 8 and shows the same part of
        // frame_.
        for (int i = 0; i < 9; i++) box.Add([piece_ with { X = i % 3 * 8, Y = i / 3 * 8, U = i % 3 * 8, V = i / 3 * 8 }]);
        (Seb seb, lumet.tarn.ui.Image?[] pictures) = Make(box);
        seb.Resource = new ResourceManager { img = pictures };
        return seb;
    }

    [Fact]
    public void Boxes()
    {
        Seb box = MakeBox();
        Scene.Check("animation-boxes", g =>
        {
            box.Draw(g, 2, 2, 0);
            box.DrawRectLayer(g, 30, 2, 40, 28, 0, 0);
            box.DrawHorizontalLayer(g, 2, 36, 60, 0, 0);
            box.DrawRectLayer(g, 72, 2, 20, 20, 0, 0);
        });
    }

    /// <summary>Pieces that are frames give the same boxes and bars as pieces that are layers; upright bars are lying ones turned.</summary>
    [Fact]
    public void Bars()
    {
        var column = new Animation(1);
        for (int i = 0; i < 3; i++) column.Add([piece_ with { Y = i * 8, V = i * 8 }]);
        (Seb upright, lumet.tarn.ui.Image?[] side) = Make(column);
        upright.Resource = new ResourceManager { img = side };
        var frames = new Animation(9);
        // One layer of nine frames, all at X 0 and Y 0: Frame tells the pieces apart, as the layer
        // number does in MakeBox.
        frames.Layers.Add([.. Enumerable.Range(0, 9).Select(i => piece_ with { Frame = i, U = i % 3 * 8, V = i / 3 * 8 })]);
        (Seb box, lumet.tarn.ui.Image?[] pictures) = Make(frames);
        box.Resource = new ResourceManager { img = pictures };
        Scene.Check("animation-bars", g =>
        {
            box.DrawRect(g, 2, 2, 40, 28, 0);
            box.DrawHorizontal(g, 46, 2, 40, 0);
            box.DrawHorizontalRect(g, 46, 12, 40, 16, 3);
            box.DrawVertical(g, 90, 2, 40, 0);
            box.DrawVerticalRect(g, 100, 2, 16, 40, 3);
            box.DrawRatio(g, 2, 34, 250, 150, 4);
            upright.DrawVerticalLayer(g, 46, 34, 26, 0, 0);
            upright.DrawVerticalRectLayer(g, 58, 34, 20, 26, 0, 0);
        }, cutWidth: 120);
    }

    /// <summary>From cap to cap, also when the caps hang over.</summary>
    [Theory]
    [InlineData(0, 26)]
    [InlineData(-8, 42)]
    public void Upright_bars_have_no_hole(int top, int length)
    {
        var column = new Animation(1);
        // With top -8 the pieces lie at -8, 0 and 8, so the first hangs over the bar's start.
        for (int i = 0; i < 3; i++) column.Add([piece_ with { Y = top + i * 8, V = i * 8 }]);
        (Seb bar, lumet.tarn.ui.Image?[] pictures) = Make(column);
        bar.Resource = new ResourceManager { img = pictures };
        byte[] pixels = Scene.Paint(g => bar.DrawVerticalRectLayer(g, 0, 10, 8, 26, 0, 0), 240, 320, 1, 64);
        // The strip is one pixel wide, so a row is four bytes. Row 0 lies above the bar in both
        // cases and gives the background to compare with.
        int[] rows = [.. Enumerable.Range(0, 64).Where(y => !pixels.AsSpan(4 * y, 4).SequenceEqual(pixels.AsSpan(0, 4)))];
        // For 0 the bar fills rows 10 to 35; for -8 it fills 2 to 43, eight more at either end.
        Assert.Equal(Enumerable.Range(10 + top, length), rows);
    }

    /// <summary>All pieces grow together.</summary>
    [Fact]
    public void Scaled_boxes()
    {
        Seb box = MakeBox();
        Scene.Check("animation-boxes-scaled", g =>
        {
            g.PushMatrix(Matrix.ScaleTemporary(2, 2, 0, 0));
            box.DrawRectLayer(g, 2, 2, 28, 26, 0, 0);
            box.DrawRepeatLayer(g, 64, 2, 12, 20, 0, 4);
            g.PopMatrix();
        });
    }

    /// <summary>Shapes, mirrored cells, and cells between two keys.</summary>
    [Fact]
    public void Cells()
    {
        Animation all = new Animation(5)
            .Add([.. Frames(new Key(0, Animation.Box, 0, 0, 12, 8) { Color = 0xFFD04040 })])
            .Add([.. Frames(new Key(0, Animation.Outline, 0, 10, 12, 8) { Color = 0xFF4040D0 })])
            .Add([.. Frames(new Key(0, Animation.Line, 0, 20, 12, 8) { Color = 0xFFFFFFFF })]);
        // Only frames 0 and 4 have a key: the cells of frames 1 to 3 have to be worked out from
        // these two.
        all.Layers.Add([piece_ with { X = 16 }, piece_ with { X = 56, Y = 24, Frame = 4 }]);
        all.Add([.. Frames(piece_ with { X = 16, Y = 36, Mirrored = (true, false) })]);
        all.Add([.. Frames(piece_ with { X = 28, Y = 36, Mirrored = (false, true) })]);
        (Seb seb, lumet.tarn.ui.Image?[] pictures) = Make(all);
        Scene.Check("animation-cells", g =>
        {
            // Layer 3 alone moves, so it is drawn at all five frames; the others hold the same key
            // in each, and frame 0 is enough.
            for (int frame = 0; frame < 5; frame++) seb.DrawFrame(g, 2, 2, pictures, frame, 3);
            for (int layer = 0; layer < 6; layer++)
                if (layer != 3) seb.DrawFrame(g, 2, 2, pictures, 0, layer);
            // The whole animation from the other side.
            seb.DrawFrame(g, 94, 2, pictures, Seb.FLIP_FRAME, 0);
            seb.DrawFrame(g, 94, 2, pictures, Seb.FLIP_FRAME, 4);
        });

        static IEnumerable<Key?> Frames(Key key)
        {
            for (int i = 0; i < 5; i++) yield return key;
        }
    }

    [Fact]
    public void Blended()
    {
        var all = new Animation(1);
        Blend[] blends = [Blend.None, Blend.Alpha, Blend.Add, Blend.Subtract];
        for (int i = 0; i < blends.Length; i++)
        {
            // The columns start 22 dots apart, from 0 to 66, each with a picture above a plain
            // box, so both are seen in each blend.
            all.Add([new Key(0, "0", i * 22, 0, 20, 24, 2) { Blend = blends[i], Color = 0x80FFFFFF }]);
            all.Add([new Key(0, Animation.Box, i * 22, 28, 20, 12) { Blend = blends[i], Color = 0x80C08040 }]);
        }
        (Seb seb, lumet.tarn.ui.Image?[] pictures) = Make(all);
        Scene.Check("animation-blended", g => seb.DrawFrame(g, 4, 4, pictures, 0, lineNo: -1));
    }
}
