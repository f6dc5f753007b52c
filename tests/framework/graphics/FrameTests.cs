/*
 * Paints one busy frame eleven times through a NullHost and checks that the last run allocates
 * nothing on the managed heap. The nested Paint mixes pictures, numbers, text, clips, matrices and
 * render modes, and pops whatever it pushes, so each run leaves the stacks as it found them. The
 * test runs once with and once without the GL bracket around the drawing.
 */
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.ui;

namespace tests.graphics;

public class FrameTests
{
    /// <summary>Once everything has been drawn a few times, a frame makes no garbage.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Steady_frame_allocates_nothing(bool bracket)
    {
        Platform.Host = new NullHost(720, 960) { IsLogging = false };
        Config.PRINT = false;
        var images = new Image[6];
        for (int i = 0; i < images.Length; i++) images[i] = Image.CreateImage(32, 32, Image.Format.ARGB32, Image.Filter.Point);
        // These runs let whatever is filled on first use reach its size. The counter below covers
        // the current thread only, so painting has to stay on this thread.
        for (int i = 0; i < 10; i++) Paint();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Paint();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Paint()
        {
            var canvas = Canvas.GetInstance();
            Graphics g = canvas.BeginPaint()!;
            g.Scale(300);
            if (bracket) g.BeginGLRender(true);
            for (int i = 0; i < 200; i++)
            {
                g.flipmode_ = i % 4;
                // Neighbouring draws use different pictures, so the frame can't shrink to one
                // repeated draw.
                g.DrawImage(images[i % 6], i, i, 0, 0, 16, 16);
                g.PushRenderMode(Graphics.OP_ADD, 100, 155);
                g.FillRect(i, i, 4, 4, Graphics.RED);
                g.PopRenderMode();
                g.PushClip(i, i, 30, 30);
                g.DrawString(i, i, i);
                g.DrawStringBold("Resident", i, i, Graphics.BLACK, Graphics.ANCHOR_CENTER);
                g.PopClip();
                g.PushMatrix(Matrix.RotateTemporary(i, 8, 8));
                g.DrawImage(images[i % 6], i, i);
                g.PopMatrix();
            }
            if (bracket) g.EndGLRender(false);
            canvas.EndPaint();
        }
    }
}
