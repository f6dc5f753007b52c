namespace ecs;

/// <summary>Static images: one entry per layer in each of six parallel arrays. -1 leaves a value to the image itself.</summary>
[ComponentKind(ComponentType.Image)]
public sealed class ImageComponent : IComponent
{
    [Bytes(1, 1)] public int[] resIds = null!;
    [Bytes(2, 1)] public int[] texIds = null!;
    [Bytes(2, 1)] public int[] texUList = null!;
    [Bytes(2, 1)] public int[] texVList = null!;
    [Bytes(2, 1)] public int[] texWList = null!;
    [Bytes(2, 1)] public int[] texHList = null!;

    // Most images have a single layer, and most of its values are -1. All these values share this array; a value that is set gets an
    // array of its own.
    private static readonly int[] unset_ = [-1];

    public int texId { get => texIds[0]; set => Set(ref texIds, value); }

    // Arrays that come from outside may belong to several components. These belong to this one alone, so they can be used again with it.
    private int[]? ownTexIds_;
    private int[][]? own_;

    /// <summary>Shows a single layer.</summary>
    internal void SetOnly(int texId, int resId, int texU, int texV, int texW, int texH)
    {
        texIds = ownTexIds_ ??= new int[1];
        texIds[0] = texId;
        (resIds, texUList, texVList, texWList, texHList) = (One(0, resId), One(1, texU), One(2, texV), One(3, texW), One(4, texH));
    }

    private int[] One(int place, int value)
    {
        if (value == -1) return unset_;
        own_ ??= new int[5][];
        int[] own = own_[place] ??= new int[1];
        own[0] = value;
        return own;
    }

    private static void Set(ref int[] values, int value)
    {
        if (values == unset_) values = [value];
        else values[0] = value;
    }

    public override void Serialize(OutputStream stream)
    {
        StreamUtil2.WriteIntArrayAsByteArray(stream, resIds, 1);
        StreamUtil2.WriteIntArrayAsShortArray(stream, texIds, 1);
        StreamUtil2.WriteIntArrayAsShortArray(stream, texUList, 1);
        StreamUtil2.WriteIntArrayAsShortArray(stream, texVList, 1);
        StreamUtil2.WriteIntArrayAsShortArray(stream, texWList, 1);
        StreamUtil2.WriteIntArrayAsShortArray(stream, texHList, 1);
    }

    public override void Deserialize(InputStream stream)
    {
        resIds = StreamUtil2.ReadIntArrayFromByteArray(stream, 1)!;
        texIds = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
        texUList = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
        texVList = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
        texWList = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
        texHList = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
    }

    // Offered, but not used by this game.

    public int resId { get => resIds[0]; set => Set(ref resIds, value); }

    public int texU { get => texUList[0]; set => Set(ref texUList, value); }

    public int texV { get => texVList[0]; set => Set(ref texVList, value); }

    public int texW { get => texWList[0]; set => Set(ref texWList, value); }

    public int texH { get => texHList[0]; set => Set(ref texHList, value); }
}
