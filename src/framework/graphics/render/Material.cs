using lumet.host;
using HostMaterial = lumet.host.Material;

namespace lumet.tarn.ui;

/// <summary>A shader variant with the picture that it draws. Materials are told apart by identity: a batch belongs to one.</summary>
public sealed class Material : IDisposable
{
    private readonly Shader shader_;
    private readonly Image? image_;
    private readonly int hashCode_;
    private HostMaterial state_;
    private int renderQueueOffset_;
    private int renderQueue_;
    private bool isDisposed_;

    internal string key_;

    /// <summary>Frames since it was last looked up or drawn.</summary>
    public int NotAccessFrame;
    /// <summary>Draws the picture as it is, without vertex colours.</summary>
    public bool UntiColor;

    public Material(Shader shader, Image? image)
    {
        shader_ = shader;
        image_ = image;
        state_ = shader.State;
        key_ = shader.Name;
        hashCode_ = (image == null ? shader.Name : shader.Name + image).GetHashCode();
        renderQueue_ = shader.RenderQueue;
    }

    public Material(Material material, Image? image) : this(material.shader_, image) => state_ = material.state_;

    public int RenderQueueOffset
    {
        get => renderQueueOffset_;
        set
        {
            renderQueueOffset_ = value;
            renderQueue_ = shader_.RenderQueue + value;
        }
    }

    public int RenderQueue => renderQueue_;

    public bool IsDisposed => isDisposed_;

    public string Key => key_;

    public Shader GetShader() => shader_;

    public Image? GetImage() => image_;

    /// <summary>Tints pictures towards a colour by a ratio from 0 to 1.</summary>
    public void SetBlendColor(int rgb, float ratio) => state_ = state_ with { TintRgb = (uint)rgb & 0xFFFFFF, TintRatio = ratio };

    /// <summary>
    /// What the graphics card needs to draw with this material now. The stencil is left out unless the drawing is clipped to a figure: clipping to a rectangle
    /// doesn't need it.
    /// </summary>
    public HostMaterial GetMaterial(bool figureClip = false)
    {
        isDisposed_ = false;
        HostMaterial state = state_;
        state = state with { Texture = image_?.GetImage()?.Id ?? 0, Enlarging = image_?.Enlarging ?? Enlarging.Sharp };
        return !figureClip && state.Stencil == lumet.host.Stencil.DrawWhereNot0 ? state with { Stencil = lumet.host.Stencil.Off } : state;
    }

    public override bool Equals(object? obj) => ReferenceEquals(this, obj);

    public override int GetHashCode() => hashCode_;

    public void Dispose() => isDisposed_ = true;
}
