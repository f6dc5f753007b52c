/*
 * Counts down the stay of friends' characters and sends home those whose time is up or whose owner
 * is no longer a friend. Update first gathers who leaves, then says goodbye to them with
 * ReturnFriend and destroys them last, while DrawDynamic puts a mark over those in view. Both walk
 * the subset that Init fetches.
 */
using system.friend;

namespace ecs;

/// <summary>Friends' characters who stay at the realm's inns for a while and live like residents.</summary>
public sealed partial class OwnerPlayerSystem(World world)
    : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    /// <summary>
    /// Filled and emptied within a single update.
    /// </summary>
    private readonly List<Entity> leaving_ = [];
    private int frame_;
    [NotSerialized] private Subset subset_ = null!;

    public void Init(World world) => subset_ = world.GetSubSet(ComponentType.OwnerPlayer);

    public bool NeedsUpdate(int frameCount) => enabled_;

    public bool NeedsDrawDynamic() => enabled_;

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public void Update(int frameCount)
    {
        frame_ = (frame_ + 1) % int.MaxValue;
        foreach (Entity e in subset_.Span)
        {
            if (!e.hasHuman || !e.hasResident) continue;
            OwnerPlayerComponent owner = e.ownerPlayer;
            // Counted in updates, so a pause prolongs the stay. A character with 3 left goes in
            // the third update.
            owner.stayLife--;
            if (!MyFriend.GetInstance().IsFriend(e)) owner.stayLife = 0;
            if (owner.stayLife <= 0) leaving_.Add(e);
        }
        if (leaving_.Count == 0) return;
        // Runs after the walk over the subset, which destroying entities could change. All
        // goodbyes need entities that still exist.
        foreach (Entity e in leaving_) ReturnFriend(e);
        foreach (Entity e in leaving_) e.Destroy();
        leaving_.Clear();
    }

    /// <summary>Says goodbye to a friend's character. The caller then destroys it.</summary>
    public static void ReturnFriend(Entity entity)
    {
        // The inn is found through an id stored with the character, so the bed must be freed
        // before the character is destroyed.
        VisitorSystem.LeaveBed(entity, BKL.FRIEND_STAYING_INN_ENTITY_ID);
        AISystem.ChangeState(entity, HumanComponent.STATE_THINKING, 0);
        entity.world.Send(EventType.HumanDied, new HumanDiedEventArgs(entity, HumanDiedEventArgs.DiedReason.FriendReturned));
        if (SubForm.CreateFriendBye(OwnerPlayerComponentExt.GetFrindIdInt(entity.ownerPlayer)) is { } form)
            apdat_.Push(form);
    }

    public void DrawDynamic(Graphics g)
    {
        foreach (Entity e in subset_.Span)
        {
            if (!e.hasResident) continue;
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
            // The mark is drawn when this call returns true, whatever its name suggests.
            if (apdat_.IsInOffscreen(pos.x - 25, pos.y, 50, 46))
                apdat_.resCom.DrawSeb(g, pos.x, pos.y - 28, ResCom.FriendMark);
        }
    }

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil.WriteInt(stream, frame_);
    }

    /// <summary>
    /// Must read in the order in which Serialize writes: the base first, then the frame.
    /// </summary>
    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        frame_ = StreamUtil.ReadInt(stream);
    }

    // Offered, but not used by this game.

    public IEnumerable<Entity> SearchStayingFriendsInInn(Entity land)
    {
        foreach (Entity e in subset_)
            if (e.ai.bl.Get(BKL.FRIEND_STAYING_INN_ENTITY_ID, defaultValue: -1) == land.id) yield return e;
    }
}
