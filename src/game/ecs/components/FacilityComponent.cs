namespace ecs;

/// <summary>A placed facility. All facilities of a kind share the level in their table row, but none has a higher level than its town's rank.</summary>
[ComponentKind(ComponentType.Facility)]
public sealed partial class FacilityComponent : IComponent
{
    public const int FLAG_LOCK = 1;
    public const int FLAG_UPGRADING = 2;
    public const int FLAG_RECOVERING = 4;
    /// <summary>The facility reached its number of uses and can't be used.</summary>
    public const int FLAG_USE_COUNT_LOCK = 8;
    public const int FLAG_CHILD_GROWING = 16;
    /// <summary>The facility came with its house, and nobody has paid for it: it never goes into stock.</summary>
    public const int FLAG_FIXTURE = 32;

    /// <summary>Each building of this kind is upgraded by itself. Those of any other kind are all upgraded together.</summary>
    private const int TypeWithOwnUpgrade = MapChipData.CATEGORY_TOWN_HALL;

    [Bytes(2)] public int dataId;
    /// <summary>When this instance's upgrade ends; 0 for none.</summary>
    public long upgradeFinishTimeMillis;
    public long recoveryFinishTimeMillis;
    /// <summary>The town that owns the facility; null when it's independent.</summary>
    public Entity? belongTown;
    /// <summary>For a facility of several buildings: the first of them.</summary>
    public Entity? parent;
    public int flag;
    /// <summary>One place for each member of the staff; null while it's empty.</summary>
    public Entity?[] staffs = null!;

    public FacilityData data => Data.facilityData[dataId];

    public bool isUpgrading => Check(FLAG_UPGRADING) || (data.type != TypeWithOwnUpgrade && data.isUpgrading);

    public bool isRecovering => Check(FLAG_RECOVERING);

    public long remainingUpgradeTimeMillis => upgradeFinishTimeMillis != 0
        ? Math.Max(upgradeFinishTimeMillis - AppData.GetTimeMillis(), 0)
        : data.remainingUpgradeTimeMillis;

    public int remainingUpgradeTimeSeconds => (int)(remainingUpgradeTimeMillis / 1000);

    /// <summary>Negative once the time has passed.</summary>
    public long remainingRecoveryTimeMillis => recoveryFinishTimeMillis - AppData.GetTimeMillis();

    public int remainingRecoveryTimeSeconds => (int)(remainingRecoveryTimeMillis / 1000);

    public bool isIndependence => belongTown == null;

    /// <summary>The rank of the owning town; 0, which is no limit, for an independent facility.</summary>
    public int limitLevel => belongTown?.parameter.GetValue(Param.Rank) ?? 0;

    public int level => limitLevel is var limit and not 0 ? Math.Min(data.level, limit) : data.level;

    public bool isReachedLimitLevel => limitLevel is var limit and not 0 && data.level >= limit;

    public int maxLevel => limitLevel is var limit and not 0 ? limit : TownSystem.GetMaxTownRank();

    public bool isAvailable => data.Check(FacilityData.FLAG_USE) && !isUseCountLocked;

    public EventData? hintEvent => data.hintEvent == -1 ? null : Data.eventData[data.hintEvent];

    /// <summary>A ruin does nothing until the player has had it repaired.</summary>
    public bool isLocked => Check(FLAG_LOCK);

    public bool isUseCountLocked => Check(FLAG_USE_COUNT_LOCK);

    public bool Check(int bit) => (flag & bit) != 0;

    public void FlagOn(int bit) => flag |= bit;

    public void FlagOff(int bit) => flag &= ~bit;

    public int GetOffsetX(int dir, int rotation) => data.GetOffsetX(dir, rotation);

    public int GetOffsetY(int dir, int rotation) => data.GetOffsetY(dir, rotation);

    public int GetOffsetZ(int dir, int rotation) => data.GetOffsetZ(dir, rotation);

    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteShort(stream, (short)dataId);
        StreamUtil.WriteLong(stream, upgradeFinishTimeMillis);
        StreamUtil.WriteLong(stream, recoveryFinishTimeMillis);
        EntityUtil.SerializeEntityRef(stream, belongTown);
        EntityUtil.SerializeEntityRef(stream, parent);
        StreamUtil.WriteInt(stream, flag);
        EntityUtil.SerializeEntityRefArray(stream, staffs);
    }

    public override void Deserialize(InputStream stream)
    {
        dataId = StreamUtil.ReadShort(stream);
        upgradeFinishTimeMillis = StreamUtil.ReadLong(stream);
        recoveryFinishTimeMillis = StreamUtil.ReadLong(stream);
        belongTown = EntityUtil.DeserializeEntityRef(stream);
        parent = EntityUtil.DeserializeEntityRef(stream);
        flag = StreamUtil.ReadInt(stream);
        staffs = EntityUtil.DeserializeEntityRefArray(stream)!;
    }
}
