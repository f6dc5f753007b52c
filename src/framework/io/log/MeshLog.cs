namespace lumet.tarn.util;

/// <summary>One mesh that was drawn in a logged frame.</summary>
public class MeshLog(string image, float x, float y, float z)
{
    public string Image = image;
    public float X = x, Y = y, Z = z;
}
