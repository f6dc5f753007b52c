using model.conquest;

namespace ecs;

/// <summary>
/// A cave can be conquered once: then it falls in. Endless dungeons have no end. A party walks there over the map. Inside there is
/// no map: the <see cref="DungeonConquest"/> has its steps, floors and fights.
/// </summary>
public sealed partial class DungeonConquestSystem(World world)
    : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    private int createdConquestsNum_;
    [NotSerialized] private readonly OrderedDictionary<int, DungeonConquest> conquestTable_ = [];
    [NotSerialized] private int loopCounter_;
    [NotSerialized] private readonly List<DungeonConquest> removalConquests_ = [];
    private readonly ConquestButtons buttons_ = new(Conquest.Type.Dungeon);

    public static int GetMaxMembersNum() =>
        Define.INIT_MAX_DUNGEON_CONQUEST_MEMBERS_NUM + ValuableSystem.GetSpEffect(ValuableData.VALUABLE_TYPE_DUNGEON_CONQUEST_MEMBERS_NUM_MAX);

    public void Init(World world)
    {
        foreach (DungeonConquest conquest in conquestTable_.Values)
        {
            if (ConquestParty.RemoveMissing(conquest) > 0 && Config.DEBUG) Log.Info("***洞窟討伐 無効なメンバーを削除");
            if (conquest.state == (int)DungeonConquest.State.WaitingForMember && !ConquestParty.GatherAgain(conquest)) CancelConquest(conquest);
        }
        foreach (DungeonConquest conquest in conquestTable_.Values.ToArray()) ForgetIfLost(conquest);
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<TouchEvent, Entity>(EventType.ButtonTouch, OnButtonTouch);
        world.AddEventHandler<Entity>(EventType.ArrivedAtConquestPlace, OnArrivedAtConquestPlace);
        world.AddEventHandler<HumanDiedEventArgs>(EventType.HumanDied, OnHumanDied);
    }

    /// <summary>
    /// Where a cave was, something else may stand now: who was on the way there goes home. A party inside comes out by itself. Endless stairs that nobody
    /// climbs are forgotten, too: as long as the realm knows of a party there, no other can set out.
    /// </summary>
    private bool ForgetIfLost(DungeonConquest conquest)
    {
        bool isOver = !conquest.isThere || conquest is { isEndlessDungeon: true, state: (int)DungeonConquest.State.None };
        if ((DungeonConquest.State)conquest.state is not (DungeonConquest.State.None or DungeonConquest.State.WaitingForMember) || !isOver)
            return false;
        CancelConquest(conquest);
        conquestTable_.Remove(conquest.id);
        return true;
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    internal IReadOnlyCollection<DungeonConquest> conquests => conquestTable_.Values;

    public DungeonConquest? SearchConquest(int id) => conquestTable_.GetValueOrDefault(id);

    public void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
            if (chip is { isDestroyed: false, hasMapChip: true, mapChip.data.category: MapChipData.CATEGORY_DUNGEON })
                AddConquest(chip);
    }

    public void AddConquest(Entity dungeon)
    {
        if (world_.GetSystem<AreaSystem>().GetArea(dungeon.cell.xi, dungeon.cell.yi) is not { } area) return;
        AddConquestTable(new DungeonConquest
        {
            id = createdConquestsNum_++,
            dataId = area.area.data.dungeonId,
            level = area.area.data.level,
            dungeonId = dungeon.id,
            maxMembersNum = GetMaxMembersNum(),
            dungeonObjectQueue = new PriorityQueue<GameObject>(new GameObjectComparer()),
            gotTreasureDataIds = new Queue<int>(),
        });
    }

    /// <summary>Adds a conquest. One with the same id is replaced: of endless dungeons there's only one at a time.</summary>
    public void AddConquestTable(DungeonConquest conquest)
    {
        conquestTable_.Remove(conquest.id);
        PlaceDungeonObjects(conquest);
        conquestTable_.Add(conquest.id, conquest);
    }

    public void FixConquestsTownId(IEnumerable<(int oldId, int newId)> pairs) => ConquestParty.FixTownIds(conquestTable_.Values, pairs);

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, createdConquestsNum_);

    public override void Deserialize(InputStream stream) => createdConquestsNum_ = StreamUtil.ReadInt(stream);

    public override void SerializeExtra(OutputStream stream) => ConquestParty.Save(stream, conquestTable_);

    public override void DeserializeExtra(InputStream stream) => ConquestParty.Load(stream, conquestTable_);
}
