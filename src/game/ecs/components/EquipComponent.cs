/*
 * Keeps one equipment row id per slot, and looks the rows up whenever they are asked for. Taking a
 * piece off means putting on the empty piece of the same kind, so SetEquipEmpty ends in
 * SetEquipData, which can also move both pieces in and out of the stock. The named properties need
 * an array with all five slots, while the methods that take a slot check it first.
 */
namespace ecs;

/// <summary>What a creature wears: an equipment row per slot. An empty slot holds the row of the matching empty piece.</summary>
[ComponentKind(ComponentType.Equip)]
public sealed class EquipComponent : IComponent
{
    /// <summary>
    /// These are positions in the saved array, so a new order would put saved equipment in the
    /// wrong slots. SLOT_END is one past the last slot.
    /// </summary>
    public const int SLOT_WEAPON = 0;
    public const int SLOT_SHIELD = 1;
    public const int SLOT_HEAD = 2;
    public const int SLOT_BODY = 3;
    public const int SLOT_ACCESSORY = 4;
    public const int SLOT_END = 5;

    [Bytes(2, 1)] public int[] dataIds = null!;

    public EquipData weapon => Data.equipData[dataIds[SLOT_WEAPON]];
    public EquipData shield => Data.equipData[dataIds[SLOT_SHIELD]];
    public EquipData head => Data.equipData[dataIds[SLOT_HEAD]];
    public EquipData body => Data.equipData[dataIds[SLOT_BODY]];
    public EquipData accessory => Data.equipData[dataIds[SLOT_ACCESSORY]];

    /// <summary>
    /// As an unsigned number, a negative slot becomes huge, so one comparison rejects both ends: -1
    /// gives null, and so does 5 with five slots.
    /// </summary>
    public EquipData? GetEquipData(int slot) => (uint)slot < (uint)dataIds.Length ? Data.equipData[dataIds[slot]] : null;

    /// <param name="updStock">Whether the old piece goes back to the stock and the new one is taken from it.</param>
    public void SetEquipData(int slot, int dataId, bool updStock)
    {
        // A bad slot or id changes nothing, neither the slot nor the stock. Whether the piece
        // suits the slot isn't checked here.
        if ((uint)slot >= (uint)dataIds.Length || (uint)dataId >= (uint)Data.equipData.Length) return;
        if (updStock)
        {
            // The old piece must be returned before the slot is overwritten, as its id is kept
            // nowhere else.
            Data.equipData[dataIds[slot]].AddStock(1);
            Data.equipData[dataId].SubStock(1);
        }
        dataIds[slot] = dataId;
    }

    public void SetEquipEmpty(int slot)
    {
        EquipData? worn = GetEquipData(slot);
        if (worn == null) return;
        // The worn piece decides which empty one replaces it, not the slot number. Weapons are
        // told by category, the rest by type; a piece of any other type stays on.
        EquipData? empty = worn.category == EquipData.CATEGORY_WEAPON ? DataCache.emptyWeapon : worn.type switch
        {
            EquipData.TYPE_SHIELD => DataCache.emptyShield,
            EquipData.TYPE_BODY => DataCache.emptyBody,
            EquipData.TYPE_HEAD => DataCache.emptyHead,
            EquipData.TYPE_ACCESSORY => DataCache.emptyAccessory,
            _ => null,
        };
        if (empty != null) SetEquipData(slot, empty.id, updStock: true);
    }

    /// <summary>
    /// The first slot with that row, or -1 when it isn't worn.
    /// </summary>
    public int SlotOf(EquipData equip) => Array.IndexOf(dataIds, equip.id);

    /// <summary>
    /// Runs lazily in slot order and includes the empty pieces; each row is looked up only when the
    /// caller reaches it.
    /// </summary>
    public IEnumerable<EquipData> EnumerateEquip()
    {
        yield return weapon;
        yield return shield;
        yield return head;
        yield return body;
        yield return accessory;
    }

    public override void Serialize(OutputStream stream) => StreamUtil2.WriteIntArrayAsShortArray(stream, dataIds, 1);

    public override void Deserialize(InputStream stream) => dataIds = StreamUtil2.ReadIntArrayFromShortArray(stream, 1)!;
}
