using System.Runtime.InteropServices;

namespace lumet.host;

/// <summary>One corner of a triangle. <see cref="Rgba"/> holds red in its lowest byte.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(float x, float y, float z, float u, float v, uint rgba)
{
    public float X = x, Y = y, Z = z, U = u, V = v;
    public uint Rgba = rgba;
}
