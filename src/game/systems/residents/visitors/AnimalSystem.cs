/*
 * Lets wild animals appear beside feeding places at a fixed interval and follows them until they
 * are caught, kept or dead. Init sorts the animals and places of the world into sets and registers
 * the handlers that keep those sets current, so it has to run before anything else here. Update
 * counts its own calls and now and then walks the feeds; each animal born uses up a little of its
 * feed until the feed is locked. A caught animal leaves the wild set at once, but counts as kept
 * only when KeepAnimal has been called for it as well.
 */
namespace ecs;

/// <summary>
/// Wild animals come to the feeds, residents catch them, and pastures and shelves keep them. The lists are rebuilt from the world.
/// </summary>
[NotSerialized]
public sealed partial class AnimalSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    /// <summary>
    /// Counted in calls of Update, so no time passes for the feeds while the system is paused.
    /// </summary>
    private const int GenerationInterval = 100;
    private const int MaxAnimalsPerFeed = 3;

    /// <summary>
    /// Offsets from the feed's point in world units. There are as many as MaxAnimalsPerFeed, so a
    /// feed below that limit has a free side for the next animal. The signs also name the
    /// neighbouring cells: (11, -11) lies towards xi + 1 and yi - 1.
    /// </summary>
    private static readonly (int X, int Z)[] sidesOfFeed_ = [(11, -11), (-11, 11), (11, 11)];

    private readonly EntitySet feeds_ = [];
    /// <summary>
    /// Can hold animals that are no longer alive, which is why the methods that read it ask for
    /// IsAlive first.
    /// </summary>
    private readonly EntitySet wildAnimals_ = [];
    private readonly EntitySet keptAnimals_ = [];
    private readonly EntitySet pastures_ = [];
    private int loopCounter_;

    public void Init(World world)
    {
        // Emptied first, so that another Init doesn't keep entities from an earlier world.
        feeds_.Clear();
        wildAnimals_.Clear();
        keptAnimals_.Clear();
        pastures_.Clear();
        foreach (Entity monster in world.GetSubSet(ComponentType.Monster).Span)
            if (monster.monster.data.type == MonsterData.TYPE_ANIMAL)
                (monster.monster.Check(MonsterComponent.FLAG_KEPT) || StandsOnShelf(monster) ? keptAnimals_ : wildAnimals_).Add(monster);
        // Marks the exhibits that were recognised only by their shelf; from here on the flag alone
        // tells that they are kept.
        foreach (Entity animal in keptAnimals_) animal.monster.On(MonsterComponent.FLAG_KEPT);
        foreach (Entity chip in world.GetSubSet(Filter.And(ComponentType.MapChip, ComponentType.Facility)).Span)
            AddPlace(chip);
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, OnPlaceMapChips);
        world.AddEventHandler<List<Entity>, bool>(EventType.DestructMapChips, OnDestructMapChips);
        world.AddEventHandler<Entity, Entity?>(EventType.MonsterDown, OnMonsterDown);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public void Update(int frameCount)
    {
        // After int.MaxValue - 1 the counter returns to 0, so the addition can't overflow.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (loopCounter_ % GenerationInterval == 0) GenerateAnimalsFromAllFeeds();
    }

    private void GenerateAnimalsFromAllFeeds()
    {
        foreach (Entity feed in feeds_)
        {
            // A locked feed stays in the set and is passed over here. The count covers living wild
            // animals only, so catching one makes room for the next.
            if (feed.IsNullOrDestroyed() || feed.facility.isUseCountLocked || CountAnimalsOf(feed) >= MaxAnimalsPerFeed)
                continue;
            // Where no animal could be born, the feed isn't charged for a use.
            if (GenerateAnimal(feed.cell.xi, feed.cell.yi, feed, forZoo: false) == null) continue;
            Param.AddValue(feed, Param.UseCount, 1);
            // The lock set here is what the check at the top of the loop sees in the next round.
            if (Param.GetRate(feed, Param.UseCount) > 99) feed.facility.FlagOn(FacilityComponent.FLAG_USE_COUNT_LOCK);
        }
    }

    /// <summary>
    /// Goes by the feed stored at birth and not by distance, so an animal counts for its feed
    /// wherever it stands.
    /// </summary>
    private int CountAnimalsOf(Entity feed)
    {
        int count = 0;
        foreach (Entity animal in wildAnimals_)
            if (animal.IsAlive() && IsBornAt(animal, feed)) count++;
        return count;
    }

    /// <summary>Null where no animal lives.</summary>
    public Entity? GenerateAnimal(int xi, int yi, Entity? feed, bool forZoo)
    {
        if (world_.GetSystem<EnemyBaseSystem>().ChooseMonsterData(xi, yi, MonsterData.TYPE_ANIMAL, forZoo) is not { } data)
            return null;
        Entity? area = world_.GetSystem<AreaSystem>().GetArea(xi, yi);
        if (area.IsNullOrDestroyed()) return null;
        // Cells become world units here. The level of the area serves as the animal's level and as
        // its highest level.
        int x = xi * world_.map.stepX, z = yi * world_.map.stepZ, level = area.area.data.level;
        Entity animal = world_.CreateAnimal(x, 0, z, Direction.DOWN, data.id, feed, 1, level, maxLevel: level, 0, areaIndexX: 0, areaIndexY: 0, isDraft: false);
        // The animal was created at the middle point of the feed and is moved aside now. Without a
        // living feed it stays at the cell's own point.
        if (feed.IsAlive()) FindRoomAt(feed, animal.position);
        ModifyAnimatinSystem.PopIn(animal);
        AISystem.ChangeState(animal, MonsterComponent.STATE_PATROL, 0);
        wildAnimals_.Add(animal);
        world_.CreateEffect(x, 30, z, ResEffect.Images.Puff);
        return animal;
    }

    /// <summary>Animals in a town don't stroll, so two at the same feed would stand in one another. Each gets its own side of the feed, within the feed's cell:
    /// if possible one that isn't next to water or a bush.</summary>
    private void FindRoomAt(Entity feed, PositionComponent position) =>
        _ = FindRoomAt(feed, position, isBare: true) || FindRoomAt(feed, position, isBare: false);

    /// <summary>
    /// Takes the first free side in the order of the table. If there is none it returns false and
    /// leaves the position as it was, so a second pass with looser demands can follow.
    /// </summary>
    private bool FindRoomAt(Entity feed, PositionComponent position, bool isBare)
    {
        foreach ((int x, int z) in sidesOfFeed_)
        {
            (int besideX, int besideY) = (feed.cell.xi + Math.Sign(x), feed.cell.yi + Math.Sign(z));
            // Looks at the three cells that touch this corner of the feed. For a feed at (5, 5)
            // and the side (11, -11) these are (6, 5), (5, 4) and (6, 4).
            if (isBare && (MapSystem.IsOvergrown(world_.map, besideX, feed.cell.yi) || MapSystem.IsOvergrown(world_.map, feed.cell.xi, besideY)
                || MapSystem.IsOvergrown(world_.map, besideX, besideY))) continue;
            (float wantedX, float wantedZ) = (position.x + x, position.z + z);
            bool isTaken = false;
            // Comparing the coordinates exactly works because animals of one feed start from the
            // same point and add the same offsets.
            foreach (Entity other in wildAnimals_)
                isTaken |= other.IsAlive() && IsBornAt(other, feed) && other.position.x == wantedX && other.position.z == wantedZ;
            if (isTaken) continue;
            (position.x, position.z) = (wantedX, wantedZ);
            return true;
        }
        return false;
    }

    /// <summary>Picks a single feeding place at random. Null when no wanted animal has come to that place, even if there are some at others.</summary>
    public Entity? SearchFeedWithAnimals(bool forZoo)
    {
        // Without this, a random index would be drawn for an empty set.
        if (feeds_.Count == 0) return null;
        Entity feed = feeds_.Span[Random.Rand(feeds_.Count)];
        foreach (Entity animal in wildAnimals_)
            if (IsWanted(animal, forZoo) && IsBornAt(animal, feed)) return feed;
        return null;
    }

    /// <summary>
    /// Measures in cells, along the axes. Of several animals equally near, the one met first wins;
    /// null if none is wanted.
    /// </summary>
    public Entity? GetNearestAnimal(int xi, int yi, bool forZoo)
    {
        Entity? nearest = null;
        int shortest = int.MaxValue;
        foreach (Entity animal in wildAnimals_)
        {
            if (!IsWanted(animal, forZoo)) continue;
            int distance = CellUtil.MeasureManhattanDistance(xi, yi, animal.cell.xi, animal.cell.yi);
            if (distance < shortest) (nearest, shortest) = (animal, distance);
        }
        return nearest;
    }

    /// <summary>
    /// Frees the animal's place at its feed. The caller still has to hand it to KeepAnimal, or
    /// IsKept won't find it.
    /// </summary>
    public void CaptureAnimal(Entity animal)
    {
        animal.monster.On(MonsterComponent.FLAG_KEPT);
        wildAnimals_.Remove(animal);
    }

    public void KeepAnimal(Entity animal) => keptAnimals_.Add(animal);

    public void RemoveKeptAnimal(Entity animal) => keptAnimals_.Remove(animal);

    public bool IsKept(Entity animal) => keptAnimals_.Contains(animal);

    /// <summary>The kept animal on a cell, if any.</summary>
    internal Entity? SearchKeptAnimal(int xi, int yi)
    {
        // Entities without a monster component give null in the comparison and drop out before
        // IsKept is asked.
        foreach (Entity e in world_.GetSystem<CellCullingSystem>().GetCellEntities(xi, yi))
            if (e.monster?.data.type == MonsterData.TYPE_ANIMAL && IsKept(e)) return e;
        return null;
    }

    public void OnPlaceMapChips(List<Entity> entities)
    {
        foreach (Entity e in entities)
            if (e.hasMapChip && e.hasMapChipRect) AddPlace(e);
    }

    public void OnDestructMapChips(List<Entity> entities, bool byAttack)
    {
        foreach (Entity e in entities)
        {
            if (!e.hasMapChip) continue;
            if (e.mapChip.data.category == MapChipData.CATEGORY_PASTURE)
            {
                // The search finds only animals that are still in the kept set, so it must come
                // before the removal.
                if (SearchKeptAnimal(e.cell.xi, e.cell.yi) is { } animal && animal.IsAlive())
                {
                    Vanish(animal, 30);
                    RemoveKeptAnimal(animal);
                }
                pastures_.Remove(e);
            }
            else if (e.mapChip.data.category == MapChipData.CATEGORY_FEED) feeds_.Remove(e);
        }
    }

    public void OnMonsterDown(Entity entity, Entity? attacker) => wildAnimals_.Remove(entity);

    /// <summary>Takes an animal out of the world in a puff.</summary>
    internal static void Vanish(Entity animal, float height)
    {
        PositionComponent position = animal.position;
        animal.world.CreateEffect(position.x, position.y + height, position.z, ResEffect.Images.Puff);
        // An animal that is already marked for removal doesn't get the component a second time.
        if (!animal.hasGarbage) animal.AddGarbage(1);
    }

    private void AddPlace(Entity chip)
    {
        if (chip.mapChip.data.category == MapChipData.CATEGORY_PASTURE) pastures_.Add(chip);
        else if (chip.mapChip.data.category == MapChipData.CATEGORY_FEED) feeds_.Add(chip);
    }

    /// <summary>Whether an animal is an exhibit of a zoo. Needed for older saves, which don't mark exhibits.</summary>
    private bool StandsOnShelf(Entity animal)
    {
        if (!animal.monster.data.Check(MonsterData.FLAG_FOR_ZOO)) return false;
        Entity? chip = MapSystem.GetMapChip(world_.map, animal.cell.xi, animal.cell.yi, building: true);
        return chip.IsAlive() && chip.mapChip.data.category == MapChipData.CATEGORY_EXHIBITION_SHELF;
    }

    /// <summary>
    /// The flag must equal the wish: a search for the zoo skips ordinary animals, and any other
    /// search skips zoo animals.
    /// </summary>
    private static bool IsWanted(Entity animal, bool forZoo) =>
        animal.IsAlive() && animal.monster.data.Check(MonsterData.FLAG_FOR_ZOO) == forZoo;

    private static bool IsBornAt(Entity animal, Entity feed) => animal.ai.bl.Get(BKL.BIRTH_FEED_ENTITY_ID, defaultValue: -1) == feed.id;
}
