namespace lumet.tarn.ui;

// Some graphics cards promise finer depths than they keep. A test draws pictures closely behind one another: if the card mixes them up, the engine uses
// coarse depths.
public partial class Canvas
{
    private const int TestSize = 32, FineDepth = 24, CoarseDepth = 16;

    internal static void ChooseDepth()
    {
        Offscreen.DepthBits = Graphics.DepthBits = CoarseDepth;
        if (!native.LumetPlugin.SupportsDepth24() || Config.LOWDEPTH_TEST) return;
        Offscreen.DepthBits = Graphics.DepthBits = FineDepth;
        if (!KeepsDepths()) Offscreen.DepthBits = Graphics.DepthBits = CoarseDepth;
    }

    /// <summary>
    /// Draws pictures of two colours by turns, each a row lower and in front of the one before. Only if the card keeps the depths apart does each row show
    /// its own colour.
    /// </summary>
    private static bool KeepsDepths()
    {
        Image Make(int color)
        {
            var image = Image.CreateImage(TestSize, TestSize, Image.Format.RGB24, Image.Filter.Default);
            image.EraseColor(color);
            return image;
        }
        Image target = Make(Graphics.BLACK), red = Make(Graphics.GetColorOfRGB(255, 0, 0)), green = Make(Graphics.GetColorOfRGB(0, 255, 0));
        Offscreen.Render(target, (g, _) =>
        {
            for (int row = 0; row < TestSize; row++) g.DrawImage(row % 2 == 0 ? red : green, 0, row);
            return true;
        });
        int[] column = target.GetRGBPixels(TestSize / 2, 0, 1, TestSize, pixels: null, 0);
        foreach (Image image in (Image[])[target, red, green]) image.Dispose();
        for (int row = 1; row < column.Length; row++)
            if (column[row] == column[row - 1]) return false;
        return column.Length == TestSize;
    }
}
