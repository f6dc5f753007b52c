/*
 * Keeps the lists and counters on which spawning, raids, new caves and drawing work. Placed caves
 * and generators enter enemyBases_ through OnPlaceMapChips, and raiders enter attackEnemies_
 * through Attack. Each Update first drops destroyed entities, then runs the raid and the cave
 * check, and last sees whether the raid is over. Init derives the unsaved state from the lists, so
 * a saved game has to be read before it.
 */
namespace ecs;

/// <summary>Where wild monsters come from: caves, bosses, and Dozer Whistles in towns. On nights of a full moon the monsters raid the towns.</summary>
public sealed partial class EnemyBaseSystem(World world)
    : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    /// <summary>
    /// Counts updates and is saved, so the interval between cave checks goes on after loading.
    /// </summary>
    private int frame_;
    /// <summary>Whether this night's raid has begun.</summary>
    private bool attacked_;
    /// <summary>
    /// Holds caves and generators together. Destroyed ones stay until the next Update, which is why
    /// IsOfCategory tests isDestroyed.
    /// </summary>
    private List<Entity> enemyBases_ = [];
    /// <summary>
    /// Working list of ChooseMonster, emptied at each call, so its content must not be kept.
    /// </summary>
    private readonly List<Entity> candidates_ = [];
    private List<Entity> attackEnemies_ = [];
    /// <summary>
    /// Makes the boss mark bob: frame2_ / 10 % 2 is 0 for updates 0 to 9 and 1 for 10 to 19.
    /// </summary>
    [NotSerialized] private int frame2_;
    /// <summary>
    /// Entities that are both Monster and Enemy. Not set until Init has run.
    /// </summary>
    [NotSerialized] private Subset subset_ = null!;
    /// <summary>
    /// Set by OnTownAttack and cleared by Update once no raider is left.
    /// </summary>
    [NotSerialized] private bool showsAttackEnemyNumBox_;
    /// <summary>
    /// Grows with each touch on the counter; its remainder by the number of living raiders picks
    /// the next one to show.
    /// </summary>
    [NotSerialized] private int shownRaider_;

    private TownSystem Towns => world_.GetSystem<TownSystem>();

    public bool showsAttackEnemyNumBox => showsAttackEnemyNumBox_;

    /// <summary>
    /// Filtered anew at each use, straight from enemyBases_. Copy it first if the loop could change
    /// that list.
    /// </summary>
    public IEnumerable<Entity> dungeons => enemyBases_.Where(IsDungeon);

    public IEnumerable<Entity> enemyGenerators => enemyBases_.Where(IsGenerator);

    public int dungeonsCount => dungeons.Count();

    private static bool IsDungeon(Entity e) => IsOfCategory(e, MapChipData.CATEGORY_DUNGEON);

    private static bool IsGenerator(Entity e) => IsOfCategory(e, MapChipData.CATEGORY_ENEMY_GENERATOR);

    private static bool IsOfCategory(Entity e, int category) => e is { isDestroyed: false, hasMapChip: true } && e.mapChip.data.category == category;

    public void Init(World world)
    {
        subset_ = world.GetSubSet(Filter.And(ComponentType.Monster, ComponentType.Enemy));
        // Only sets the upper limit; the store is filled by OnChangeHour.
        foreach (Entity generator in enemyGenerators) FitStore(generator);
        // The flag isn't saved, so it is worked out from the saved raiders and the towns' notices.
        showsAttackEnemyNumBox_ = attackEnemies_.Count > 0 && Towns.towns.Any(town => town.town.Check(TownComponent.FLAG_TODAY_ATTACK_NOTICED));
        // These three handlers aren't removed in OnDisabled, so buildings are still listed while
        // the system is disabled.
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);
    }

    public override void OnEnabled()
    {
        world_.AddEventHandler<Entity, Entity>(EventType.MonsterDown, OnMonsterDown);
        world_.AddEventHandler<int, int>(EventType.ChangeHour, OnChangeHour);
        world_.AddEventHandler<int, int>(EventType.ChangeMonth, OnChangeMonth);
        world_.AddEventHandler<Entity>(EventType.TownAttack, OnTownAttack);
    }

    /// <summary>
    /// Must mirror OnEnabled: a handler added there but not removed here would be added again at
    /// the next enabling.
    /// </summary>
    public override void OnDisabled()
    {
        world_.RemoveEventHandler<Entity, Entity>(EventType.MonsterDown, OnMonsterDown);
        world_.RemoveEventHandler<int, int>(EventType.ChangeHour, OnChangeHour);
        world_.RemoveEventHandler<int, int>(EventType.ChangeMonth, OnChangeMonth);
        world_.RemoveEventHandler<Entity>(EventType.TownAttack, OnTownAttack);
    }

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Comes first, so that the raid limit and the test for the raid's end don't count
        // destroyed raiders.
        enemyBases_.RemoveAll(e => e.IsNullOrDestroyed());
        attackEnemies_.RemoveAll(e => e.IsNullOrDestroyed());
        UpdateRaid();
        // The tune counts down only in calls with frameCount 0, while the counters below advance
        // in every call.
        if (frameCount == 0) UpdateRaidTune();
        if (IsTimeForDungeon()) GenerateDungeon();
        // A raid no town has noticed never set the flag, so it ends without the message.
        if (showsAttackEnemyNumBox_ && attackEnemies_.Count == 0)
        {
            showsAttackEnemyNumBox_ = false;
            InfoSystem.AddPopup(world_, Define.REPELLED_ENEMY_ATTACK_POPUP_TEXT);
        }
        // Goes back to 0 after int.MaxValue - 1, so the sum can't overflow into negative numbers.
        frame_ = (frame_ + 1) % int.MaxValue;
        frame2_ = (frame2_ + 1) % int.MaxValue;
    }

    /// <summary>The caves, the facilities in towns from which wild monsters come, and the surprise dungeon if wanted.</summary>
    public IEnumerable<Entity> EnumerateDungeons(bool includePelzo)
    {
        foreach (Entity e in enemyBases_) yield return e;
        if (includePelzo && world_.GetSystem<GuerrillaSystem>().pelzoDungeon is { isDestroyed: false } surprise)
            yield return surprise;
    }

    /// <summary>
    /// Has to count by the same rule as EnumerateDungeons, or indexes for GetDungeon wouldn't
    /// match.
    /// </summary>
    public int CountDungeons(bool includePelzo) =>
        enemyBases_.Count + (includePelzo && world_.GetSystem<GuerrillaSystem>().pelzoDungeon is { isDestroyed: false } ? 1 : 0);

    /// <summary>
    /// Null when the index is outside the list.
    /// </summary>
    public Entity? GetDungeon(int index, bool includePelzo) => EnumerateDungeons(includePelzo).ElementAtOrDefault(index);

    public void OnPlaceMapChips(List<Entity> chips)
    {
        foreach (Entity chip in chips)
        {
            if (!chip.hasMapChip || !chip.hasMapChipRect || !IsDungeon(chip) && !IsGenerator(chip)) continue;
            enemyBases_.Add(chip);
            // OnChangeMonth counts the generator's age in UseCount. A count that is already there
            // is kept.
            if (IsGenerator(chip) && chip.hasParameter && !chip.parameter.ContainsId(Param.UseCount))
                chip.parameter.paramSet.AddParameter(Param.UseCount, 0, Parameter.Unlimited, 1, Parameter.Unlimited, 0, Parameter.Unlimited);
        }
    }

    /// <summary>Takes demolished Dozer Whistles out of the list. Destroyed caves leave it at the next update.</summary>
    public void OnDestructMapChips(List<Entity> chips, bool byAttack) => enemyBases_.RemoveAll(e => IsGenerator(e) && chips.Contains(e));

    /// <summary>
    /// Deserialize reads in this same order, so a change here needs the same change there.
    /// </summary>
    public override void Serialize(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, frame_);
        StreamUtil.WriteBoolean(stream, attacked_);
        EntityUtil.SerializeEntityList(stream, enemyBases_);
        EntityUtil.SerializeEntityList(stream, attackEnemies_);
    }

    public override void Deserialize(InputStream stream)
    {
        frame_ = StreamUtil.ReadInt(stream);
        attacked_ = StreamUtil.ReadBoolean(stream);
        enemyBases_ = EntityUtil.DeserializeEntityList(stream) ?? [];
        attackEnemies_ = EntityUtil.DeserializeEntityList(stream) ?? [];
    }

    // Offered, but not used by this game.

    /// <summary>Whether a town is known to be under attack.</summary>
    public bool IsAttacking => showsAttackEnemyNumBox_;
}
