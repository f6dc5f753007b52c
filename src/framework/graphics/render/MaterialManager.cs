using System.Globalization;
using System.Numerics;

namespace lumet.tarn.ui;

/// <summary>Gives the same material for the same picture and drawing state, so that all draws with that state join one batch.</summary>
public sealed class MaterialManager
{
    private readonly record struct Key(int Bits, int Blend, int Queue, string? Name);

    private static readonly MaterialManager instance_ = new();
    private static readonly ShaderBuilder GetMaterial_sb = new();
    // Materials without a picture are filed under this one.
    private static readonly Image empty_ = new();

    private readonly Dictionary<Image, Dictionary<Key, Material>> materlas_ = new(ReferenceEqualityComparer.Instance);
    private int sweepAt_ = 256;

    public static MaterialManager GetInstance() => instance_;

    public Material GetMaterial(Graphics g, Image? image, float alpha, bool clipRegion, int opaTransOrder,
        bool clearDepth, bool clearColor, bool clearStencil) =>
        GetMaterial(g, image, [], alpha, clipRegion, opaTransOrder, clearDepth, clearColor, clearStencil);

    public Material GetMaterial(Graphics g, Image? image, ReadOnlySpan<Vector4> colors, float alpha, bool clipRegion, int opaTransOrder,
        bool clearDepth, bool clearColor, bool clearStencil)
    {
        ShaderBuilder builder = GetMaterial_sb;
        bool setClip = clipRegion || g.setFigureClip_;
        builder.Init(g, image, colors, alpha, setClip, opaTransOrder, clearDepth, clearColor, clearStencil);
        int bits = builder.GetNameId();
        bool tint = !setClip && g.blendMode_ == Graphics.BLEND_COLOR;
        var key = new Key(bits, tint ? g.blendRgba_ : 0, g.renderQueue_, null);
        Dictionary<Key, Material> materials = Of(image ?? empty_);
        if (!materials.TryGetValue(key, out Material? material))
        {
            var shaders = ShaderManager.GetInstance();
            string name = ShaderBuilder.GetName(bits);
            Shader? shader = shaders.Find(name);
            if (shader == null) shaders.Regist(shader = ShaderBuilder.ToShader(bits));
            material = new Material(shader, image)
            {
                key_ = name + (tint ? ":" + ColorText(g.blendColor_) : "") + QueueText(g.renderQueue_),
                UntiColor = builder.untiColor,
                RenderQueueOffset = g.renderQueue_,
            };
            if (tint && builder.useTexture) material.SetBlendColor(g.blendRgba_, g.blendColor_.W);
            materials[key] = material;
        }
        material.NotAccessFrame = 0;
        return material;
    }

    /// <summary>The copy of a material that draws the given picture.</summary>
    public Material GetMaterial(Material material, Image? image)
    {
        Dictionary<Key, Material> materials = Of(image ?? empty_);
        var key = new Key(0, 0, 0, material.Key);
        if (materials.TryGetValue(key, out Material? known))
        {
            known.NotAccessFrame = 0;
            return known;
        }
        return materials[key] = new Material(material, image) { key_ = material.Key, RenderQueueOffset = material.RenderQueueOffset };
    }

    private Dictionary<Key, Material> Of(Image picture)
    {
        if (materlas_.TryGetValue(picture, out Dictionary<Key, Material>? materials)) return materials;
        // Materials of disposed pictures are removed each time the cache has doubled.
        if (materlas_.Count >= sweepAt_)
        {
            RemoveDisposed();
            sweepAt_ = Math.Max(256, materlas_.Count * 2);
        }
        return materlas_[picture] = [];
    }

    private void RemoveDisposed()
    {
        foreach ((Image picture, Dictionary<Key, Material> materials) in materlas_)
        {
            if (!picture.IsDisposed) continue;
            foreach (Material m in materials.Values) m.Dispose();
            materlas_.Remove(picture);
        }
    }

    private static string ColorText(Vector4 c) =>
        string.Create(CultureInfo.InvariantCulture, $"RGBA({c.X:F3}, {c.Y:F3}, {c.Z:F3}, {c.W:F3})");

    private static string QueueText(int offset) => offset == 0 ? "" : offset > 0 ? ",q+" + offset : ",q" + offset;

    // Offered, but not used by this game.

    public Material GetMaterial(Graphics g, bool clearDepth, bool clearColor, bool clearStencil) =>
        GetMaterial(g, image: null, 1, clipRegion: false, opaTransOrder: -1, clearDepth, clearColor, clearStencil);

    /// <summary>
    /// The material for corners of these colours. It's as opaque as the first half-transparent colour; without such a colour, as the least opaque one.
    /// </summary>
    public Material GetMaterial(Graphics g, Image? image, ReadOnlySpan<Vector4> colors, bool clipRegion)
    {
        float alpha = 1;
        foreach (Vector4 color in colors)
        {
            if (color.W < 0.99f) alpha = color.W;
            if (color.W is >= 0.01f and < 0.99f) break;
        }
        return GetMaterial(g, image, colors, alpha, clipRegion, opaTransOrder: -1, clearDepth: false, clearColor: false, clearStencil: false);
    }

    /// <summary>Ages all materials by one frame. Drops those of disposed pictures, and for each other picture at most one that wasn't used for long.</summary>
    public void RemoveInvalidMaterials()
    {
        RemoveDisposed();
        foreach (Dictionary<Key, Material> materials in materlas_.Values)
        {
            foreach ((Key key, Material m) in materials)
            {
                if (++m.NotAccessFrame < (m.UntiColor ? 500 : 51)) continue;
                m.Dispose();
                materials.Remove(key);
                break;
            }
        }
    }

    public void Clear()
    {
        foreach (Dictionary<Key, Material> materials in materlas_.Values)
            foreach (Material m in materials.Values) m.Dispose();
        materlas_.Clear();
    }
}
