using System.Numerics;

namespace lumet.tarn.ui;

// Until balloons are drawn, this is what pictures keep of them.
public partial class Balloon
{
    public float scale2_ = 1;

    public Balloon() { }

    public Balloon(Balloon balloon) => scale2_ = balloon.scale2_;

    public static bool HasTemplate() => true;

    public static void MakeTemplate() { }

    public void AddMask(int x, int y, int width, int height) { }

    public void Draw(Graphics g, float x, float y, Matrix4x4 matrix) { }
}
