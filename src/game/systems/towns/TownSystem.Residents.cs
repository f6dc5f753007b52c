/*
 * Tracks which people belong to which town and which of them wait for rescue. Membership is stored
 * only in each person's resident component, so lists and counts come from filtering the world's
 * subsets by town. The wounded are kept apart in woundeds_, whose key comes from FindTownId, that
 * is, from the town a person belongs to at that moment. RegisterLostWoundeds enters those who lie
 * down but are missing there, and DrawRescueFlags marks those whom a rescuer is already coming
 * for.
 */
using game.friend;
using system.friend.ui;

namespace ecs;

// Who lives in a town, and who lies wounded.
public sealed partial class TownSystem
{
    /// <summary>
    /// The stay time multiplied by the updates per second, since CreateHuman is given the stay in
    /// frames.
    /// </summary>
    private const int FriendStayFrames = Define.FRIEND_STAY_TIME * Define.UPDATES_PER_SECOND;

    private static readonly IFilter residents_ = Filter.And(ComponentType.Human, ComponentType.Resident);
    private static readonly IFilter livingResidents_ = Filter.And(ComponentType.Resident, ComponentType.AI);
    /// <summary>
    /// The OwnerPlayer component tells a visiting friend's character from the player's own people,
    /// so leaving it out here keeps guests out of the counts and capacity checks.
    /// </summary>
    private static readonly IFilter ownResidents_ =
        Filter.And(ComponentType.Human, ComponentType.Resident).Nor(ComponentType.OwnerPlayer);

    /// <summary>Who waits for rescue, by town id.</summary>
    [NotSerialized] private Dictionary<int, List<Entity>> woundeds_ = [];

    public IEnumerable<Entity> residents => GetResidents(world_, currentTown, inFrined: false);

    public int residentsCount => CountResidents(world_, currentTown);

    /// <summary>
    /// Sums the lists of all towns. Entities destroyed since the last VerifyAndFixWoundeds are
    /// still counted.
    /// </summary>
    public int woundedsCount
    {
        get
        {
            int count = 0;
            foreach (List<Entity> woundeds in woundeds_.Values) count += woundeds.Count;
            return count;
        }
    }

    /// <summary>Of all towns, without friends on a visit.</summary>
    public static Subset GetOwnResidents(World world) => world.GetSubSet(ownResidents_);

    /// <param name="inFrined">Whether the characters of friends who stay in the town count.</param>
    public static IEnumerable<Entity> GetResidents(World world, Entity? town, bool inFrined)
    {
        // The body runs only while the caller enumerates, so each person's town is read when the
        // loop reaches them, not when the method is called.
        if (town == null) yield break;
        foreach (Entity entity in world.GetSubSet(inFrined ? residents_ : ownResidents_))
            if (entity.resident.town == town) yield return entity;
    }

    /// <summary>
    /// Uses the same filter as GetResidents without friends, so both agree, but reads the
    /// components directly. Null gives 0.
    /// </summary>
    public static int CountResidents(World world, Entity? town)
    {
        int count = 0;
        if (town != null)
            foreach (ResidentComponent resident in world.GetSubSet(ownResidents_).Components<ResidentComponent>())
                if (resident.town == town) count++;
        return count;
    }

    public static int CountWorkers(World world, Entity town, JobData job) =>
        GetResidents(world, town, inFrined: false).Count(resident => resident.human.jobId == job.id);

    /// <summary>
    /// The rank is used directly as the row number in rankData, so it must be a valid index there.
    /// </summary>
    public static int GetMaxResidents(Entity town) => Data.rankData[Param.GetValue(town, Param.Rank)].maxResidents;

    /// <summary>Whether a town has room for one more resident.</summary>
    public static bool IsResidentsEmpty(World world, Entity town) => !IsResidentsFull(world, town);

    /// <summary>
    /// A town above its limit is full as well: with room for 10, both 10 and 12 residents give
    /// true. Guests take up no room.
    /// </summary>
    public static bool IsResidentsFull(World world, Entity town) => CountResidents(world, town) >= GetMaxResidents(town);

    /// <summary>Takes in a newcomer. This uses up one of the player's rights to call somebody with their job; false when none is left.</summary>
    public static bool Hire(World world, Entity town, Entity newcomer)
    {
        // Tested before anything changes, so a refusal leaves newcomer, town and chances as they
        // were. The town's capacity plays no part in this test.
        if (newcomer.human.job.recruitChancesNum < 1) return false;
        newcomer.human.job.SubRecruitChance(1);
        AttachResident(world, town, newcomer);
        FukidashiSystem.Say(newcomer, BalloonFlags.Debut);
        apdat_.Push(SubForm.CreateEventNewResident(newcomer, SubForm.EVENT_NEW_RESIDENT_MODE_NORMAL));
        return true;
    }

    /// <summary>Puts somebody beside the town's hall as one of its residents.</summary>
    public static void AttachResident(World world, Entity town, Entity entity)
    {
        MapChipRectComponent hall = town.town.townhall.mapChipRect;
        // The spot is the cell just past the hall's width, halfway along its height. A hall at
        // cell 10, 20 that is 4 wide and 4 high puts the person at cell 14, 22, multiplied by the
        // map's steps.
        entity.position.x = world.map.stepX * (hall.xi + hall.width);
        entity.position.z = world.map.stepZ * (hall.yi + hall.height / 2);
        if (entity.hasResident) entity.resident.town = town;
        else entity.AddResident(town);
        entity.Show();
        world.GetSystem<FamilySystem>().FixCouple(entity);
    }

    /// <summary>
    /// Only the link to the town is cleared; the resident component stays, and AttachResident
    /// reuses it. Call RemoveWounded first: without a town, the person's list can no longer be
    /// found.
    /// </summary>
    public static void DetachResident(Entity resident)
    {
        if (resident.resident?.town is { hasTown: true }) resident.resident.town = null;
    }

    /// <summary>Brings the character of a friend who isn't in the realm yet; null when there's none.</summary>
    public Entity? AddRandomFriendResident(float x, float z, Entity town)
    {
        // Gathers the ids of friends already here first, so that no friend's character comes
        // twice.
        var staying = new HashSet<int>();
        foreach (Entity guest in world_.GetSubSet(Filter.And(ComponentType.OwnerPlayer, ComponentType.Resident)))
            staying.Add(guest.ownerPlayer.GetFrindIdInt());
        var friends = new List<GameFriend>();
        foreach (FriendData.Friend friend in FriendData.GetInstance().friendList_)
            if (!staying.Contains(friend.friendIdInt_) && GameFriendManager.GetInstance().GetGameFriend(friend.friendIdInt_) is { } gameFriend)
                friends.Add(gameFriend);
        return friends.Count == 0 ? null : AddFriendResident(friends[Random.Rand(friends.Count)], x, z, town);
    }

    /// <summary>
    /// Null when no character could be created; nothing has been attached to the town then.
    /// </summary>
    public static Entity? AddFriendResident(GameFriend gameFriend, float x, float z, Entity town)
    {
        if (gameFriend.CreateHuman(x, 0, z, isDraft: false, FriendStayFrames) is not { } human) return null;
        human.AddResident(town);
        human.human.name = gameFriend.GetName();
        return human;
    }

    /// <summary>A pasture of the town that takes one more animal.</summary>
    public static Entity? SearchEmptyPasture(Entity town)
    {
        var pastures = new List<Entity>();
        // Each block offers at most one pasture, the first with room, and the draw is among those.
        // A block with five free pastures therefore counts no more than a block with one.
        foreach (Entity block in town.world.GetSystem<BlockSystem>().SearchBlocks(town.town.id, MapChipData.TYPE_PASTURE))
            if (block.block.entities.Find(HasRoomForAnimal) is { } pasture) pastures.Add(pasture);
        return pastures.Count == 0 ? null : pastures[Random.Rand(pastures.Count)];
    }

    /// <summary>Does nothing for whoever has no town.</summary>
    public void AddWounded(Entity? resident)
    {
        // Adding somebody twice leaves one entry. The list is created here if the town has none
        // yet.
        if (FindTownId(resident) is { } townId) GetWoundeds(townId).AddIfNotContains(resident!);
    }

    public void RemoveWounded(Entity? resident)
    {
        // Looks in the list of the person's present town only. For a destroyed entity FindTownId
        // gives null and nothing is removed here; VerifyAndFixWoundeds clears those entries.
        if (FindTownId(resident) is { } townId && woundeds_.TryGetValue(townId, out List<Entity>? woundeds))
            woundeds.Remove(resident!);
    }

    public bool ContainsWounded(Entity? resident) =>
        FindTownId(resident) is { } townId && woundeds_.TryGetValue(townId, out List<Entity>? woundeds) && woundeds.Contains(resident!);

    /// <summary>
    /// Never null: the first request for a town stores an empty list. Callers get the stored list
    /// itself, so their changes count.
    /// </summary>
    public List<Entity> GetWoundeds(int townId)
    {
        if (!woundeds_.TryGetValue(townId, out List<Entity>? woundeds)) woundeds_[townId] = woundeds = [];
        return woundeds;
    }

    public void VerifyAndFixWoundeds()
    {
        // Only the lists shrink; the dictionary keeps its keys, so its enumeration stays valid.
        foreach (List<Entity> woundeds in woundeds_.Values) woundeds.RemoveAll(wounded => wounded.IsNullOrDestroyed());
    }

    /// <summary>
    /// Null for anybody destroyed, without a resident component, or whose town is missing or
    /// destroyed. A nullable result keeps "no town" apart from every possible id.
    /// </summary>
    private static int? FindTownId(Entity? resident) =>
        resident.IsAlive() && resident.resident?.town is { isDestroyed: false } town ? town.town.id : null;

    /// <summary>
    /// A rate of 99 still leaves room, 100 doesn't. A chip without the animal parameter counts as
    /// having none.
    /// </summary>
    private static bool HasRoomForAnimal(Entity chip) =>
        chip.IsAlive() && chip.mapChip?.data.type == MapChipData.TYPE_PASTURE && Param.Get(chip, Param.Animal) is { rate: <= 99 };

    /// <summary>Whoever lies wounded must be on the list of those who wait for rescue, or nobody will ever come.</summary>
    private void RegisterLostWoundeds()
    {
        foreach (Entity entity in world_.GetSubSet(livingResidents_).entities.CopyTo(ref checkedResidents_))
        {
            // Whoever has a rescuer or is listed needs no entry. Those without a town are skipped
            // because AddWounded would do nothing for them, yet the log would report them on every
            // pass.
            if (!IsDown(entity) || IsBeingRescued(entity) || ContainsWounded(entity) || FindTownId(entity) == null)
                continue;
            Log.Info("負傷者を再登録");
            AddWounded(entity);
        }
    }

    private void DrawRescueFlags()
    {
        Subset residents = world_.GetSubSet(livingResidents_);
        // The components and the entities of the subset run in parallel: index i means the same
        // person in both. That lets the state be checked before the entity is fetched.
        ReadOnlySpan<AIComponent> minds = residents.Components<AIComponent>();
        for (int i = 0; i < minds.Length; i++)
        {
            if (minds[i].state != HumanComponent.STATE_DOWN) continue;
            Entity entity = residents.Span[i];
            // The filter asks only for Resident and AI, so a human component has to be checked for
            // separately.
            if (!entity.hasHuman || entity.resident.town != currentTown || !IsDown(entity) || !IsBeingRescued(entity)) continue;
            Pos pos = AppData.ToScreenPos(world_, entity.position, offsetsByCamera: true);
            // The box is 22 wide and 38 high and stands on the person's screen position: for 100,
            // 200 it spans 89 to 111 across and 162 to 200 down.
            if (apdat_.IsInOffscreen(pos.x - 11, pos.y - 38, 22, 38))
                apdat_.InsertZSortObject(
                    AppData.RSRES_GAME, entity.depth.depth + entity.depth.extra - 1, ResGame.RescueFlag, pos.x, pos.y);
        }
    }

    /// <summary>
    /// Both conditions matter: somebody in the down state but in another phase isn't lying yet or
    /// any more, and counts neither as lost nor for a flag.
    /// </summary>
    private static bool IsDown(Entity entity) => entity.ai is { state: HumanComponent.STATE_DOWN, phase: AISystem.DownStep.Lying };

    /// <summary>
    /// Reads the wounded person's own subject, which must still exist and be in the rescue state.
    /// Once a rescuer turns to something else this is false, and RegisterLostWoundeds can list the
    /// person again.
    /// </summary>
    private static bool IsBeingRescued(Entity entity) =>
        entity.ai.subject is { isDestroyed: false, ai.state: HumanComponent.STATE_RESCUE };
}
