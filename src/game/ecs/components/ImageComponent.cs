using lumet.tarn.attribute;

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

    // Arrays from outside can be shared, these are never. Made when the component is used a second time.
    private int[][]? own_;

    public int resId { get => resIds[0]; set => resIds[0] = value; }
    public int texId { get => texIds[0]; set => texIds[0] = value; }
    public int texU { get => texUList[0]; set => texUList[0] = value; }
    public int texV { get => texVList[0]; set => texVList[0] = value; }
    public int texW { get => texWList[0]; set => texWList[0] = value; }
    public int texH { get => texHList[0]; set => texHList[0] = value; }

    /// <summary>One layer.</summary>
    internal void SetOnly(int texId, int resId, int texU, int texV, int texW, int texH)
    {
        if (texIds == null)
        {
            (texIds, resIds, texUList, texVList, texWList, texHList) = ([texId], [resId], [texU], [texV], [texW], [texH]);
            return;
        }
        own_ ??= [new int[1], new int[1], new int[1], new int[1], new int[1], new int[1]];
        (texIds, resIds, texUList, texVList, texWList, texHList) = (own_[0], own_[1], own_[2], own_[3], own_[4], own_[5]);
        (texIds[0], resIds[0], texUList[0], texVList[0], texWList[0], texHList[0]) = (texId, resId, texU, texV, texW, texH);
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
}
