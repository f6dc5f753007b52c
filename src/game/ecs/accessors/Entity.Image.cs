/*
 * Attaches texture ids, resource ids and texture rectangles to an entity. The array overload
 * replaces missing lists with an unset entry, the int overload sets a single image through
 * SetOnly, and the two-array overload forwards to the first.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ImageComponent> imageComponents_ = ComponentSpares.Of<ImageComponent>();

    public ImageComponent image => Get<ImageComponent>(ComponentType.Image);

    public bool hasImage => Holds(ComponentType.Image);

    /// <summary>A missing or empty array counts as one unset entry.</summary>
    public Entity AddImage(int[]? texIds, int[]? resIds, int[]? texU, int[]? texV, int[]? texW, int[]? texH)
    {
        ImageComponent component = imageComponents_.Take();
        component.texIds = OrUnset(texIds);
        component.resIds = OrUnset(resIds);
        component.texUList = OrUnset(texU);
        component.texVList = OrUnset(texV);
        component.texWList = OrUnset(texW);
        component.texHList = OrUnset(texH);
        return Add(ComponentType.Image, component);
    }

    public Entity AddImage(int texId, int resId, int texU, int texV, int texW, int texH)
    {
        ImageComponent component = imageComponents_.Take();
        component.SetOnly(texId, resId, texU, texV, texW, texH);
        return Add(ComponentType.Image, component);
    }

    /// <summary>
    /// The null arguments can only match the array overload, so all four rectangle lists become
    /// [-1].
    /// </summary>
    public Entity AddImage(int[]? texIds, int[]? resId) => AddImage(texIds, resId, null, texV: null, texW: null, texH: null);

    /// <summary>
    /// Null fails the pattern just as an empty array does. Each call makes a new [-1], so no two
    /// lists share it; a non-empty array is returned itself, not a copy.
    /// </summary>
    private static int[] OrUnset(int[]? values) => values is { Length: > 0 } ? values : [-1];
}
