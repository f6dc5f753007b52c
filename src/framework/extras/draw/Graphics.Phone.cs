namespace lumet.tarn.ui;

// Drawing calls for phones and other devices: here they do nothing.
public partial class Graphics
{
    public void CopyArea(int x, int y, int width, int height, int dx, int dy) { }

    public void SetSharpnessEnable(bool enable) { }

    public void SetSharpnessEnable(bool enable, int quality, int limitedWidth, int limitedHeight) { }

    public static void disposeSharpnessBuffer() { }

    public int[] GetSharpnessInfo() => new int[4];
}
