using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>One way to draw: the drawing state that a variant's feature bits stand for, and its place in the queue.</summary>
public sealed class Shader(string name, int renderQueue, HostMaterial state)
{
    public const int Geometry = 2000, AlphaTest = 2450, Transparent = 3000;

    public string Name { get; } = name;
    public int RenderQueue { get; } = renderQueue;
    /// <summary>How the graphics card draws with this shader. The picture and the tint are missing here: each material adds its own.</summary>
    public HostMaterial State { get; } = state;
}
