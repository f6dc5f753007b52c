/*
 * Keeps a house plot's place, size, house and residents. The residents list carries the ownership:
 * index 0 is reserved for the owner and may hold null, and lodgers follow from index 1. The owner
 * property, isFull and IsLiving all read that one list, so code that adds or removes residents
 * directly must keep the first place intact. How many fit is not stored but looked up from the
 * house's data by the plot's size.
 */
namespace ecs;

/// <summary>A house plot.</summary>
[ComponentKind(ComponentType.Land)]
public sealed class LandComponent : IComponent
{
    /// <summary>
    /// The sizes are indexes, both into SIZE_NAMES and into the capacity array of the house data,
    /// so a further size needs an entry in each.
    /// </summary>
    public const int SIZE_S = 0;
    public const int SIZE_M = 1;
    public const int SIZE_L = 2;
    public const int SIZE_XL = 3;

    public static readonly string[] SIZE_NAMES = ["小", "中", "大", "特大"];

    public int id;
    [Bytes(1)] public int size;
    [Bytes(2)] public int houseId;
    /// <summary>The plot's rectangle of cells.</summary>
    [Bytes(2)] public int xi;
    [Bytes(2)] public int yi;
    [Bytes(2)] public int width;
    [Bytes(2)] public int height;
    /// <summary>The bits of <see cref="Land"/>.</summary>
    public int flag;
    /// <summary>The owner first, null when there is none; then the lodgers.</summary>
    public List<Entity> residents = null!;
    /// <summary>
    /// Deserialize doesn't fill this list, so after a load it stays null until other code sets it.
    /// </summary>
    [NotSerialized] public List<Entity> furnitures = null!;

    /// <summary>
    /// Looked up anew at each read, so it follows a change of houseId at once; houseId must be a
    /// valid index into the table.
    /// </summary>
    public HouseData houseData => Data.houseData[houseId];

    /// <summary>
    /// Counts the owner's place as well: with a capacity of 3, the list [null, A, B] is already
    /// full although two people live there.
    /// </summary>
    public int capacity => houseData.capacity[size];

    /// <summary>The owner's place counts as taken, even while there is no owner.</summary>
    public bool isFull => residents.Count >= capacity;

    public Entity? owner
    {
        // Null covers three cases: no list yet, an empty list, and a list whose first place is
        // held open by null.
        get => residents is { Count: > 0 } ? residents[0] : null;
        set
        {
            // Setting null empties the first place instead of removing it. [A, B] becomes [null,
            // B]; removing A would move lodger B to index 0 and make B the owner.
            if (residents == null) residents = [value!];
            else if (residents.Count == 0) residents.Add(value!);
            else residents[0] = value!;
        }
    }

    public bool hasOwner => owner != null;

    public bool isNonOwner => owner == null;

    public bool isHouseSetupFinished => Check(Land.FLAG_HOUSE_SETUP_FINISHED);

    /// <summary>
    /// True for the owner and lodgers alike. The list must exist, as a null list throws here,
    /// unlike in the owner getter.
    /// </summary>
    public bool IsLiving(Entity resident) => residents.Contains(resident);

    public bool Check(int bit) => (flag & bit) != 0;

    public void FlagOn(int bit) => flag |= bit;

    public void FlagOff(int bit) => flag &= ~bit;

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, id);
        StreamUtil.WriteByte(stream, (sbyte)size);
        StreamUtil.WriteShort(stream, (short)houseId);
        StreamUtil.WriteShort(stream, (short)xi);
        StreamUtil.WriteShort(stream, (short)yi);
        StreamUtil.WriteShort(stream, (short)width);
        StreamUtil.WriteShort(stream, (short)height);
        StreamUtil.WriteInt(stream, flag);
        // The order of the list matters as much as its content, since the first place alone tells
        // who the owner is.
        EntityUtil.SerializeEntityList(stream, residents);
    }

    public override void Deserialize(InputStream stream)
    {
        id = StreamUtil.ReadInt(stream);
        size = StreamUtil.ReadByte(stream);
        houseId = StreamUtil.ReadShort(stream);
        xi = StreamUtil.ReadShort(stream);
        yi = StreamUtil.ReadShort(stream);
        width = StreamUtil.ReadShort(stream);
        height = StreamUtil.ReadShort(stream);
        flag = StreamUtil.ReadInt(stream);
        residents = EntityUtil.DeserializeEntityList(stream)!;
    }
}
