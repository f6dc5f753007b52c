namespace ecs;

/// <summary>The lines in front of facilities. Whoever has reached the front is announced by an event in each update, until the AI reacts.</summary>
[NotSerialized]
public sealed partial class QueueSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public const int QUEUETYPE_VISIT = 0;

    /// <summary>World units from one place in the queue to the next. The fourth place is shared by all behind it.</summary>
    private const int Distance = 10;
    private const int LastPlace = 3;
    private const int None = -1;

    private Subset subset_ = null!;

    public void Init(World world) => subset_ = world.GetSubSet(ComponentType.Queue);

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        foreach (Entity e in subset_.Span) UpdateQueue(e);
    }

    public bool UpdateQueue(Entity e)
    {
        QueueComponent queue = e.queue;
        Entity? chip = MapSystem.GetMapChipBuild(world_.map, queue.queueXi_, queue.queueYi_);
        if (chip.IsNullOrDestroyed()) return GiveUp(e, "[UpdateQueue] No mapChip. Give up.");
        if (!chip.hasMapChip) return GiveUp(e, "[UpdateQueue] No mapChip data. Give up.");
        if (!chip.hasFacility) return GiveUp(e, "[UpdateQueue] No faiclity. Give up.");
        if (queue.queueIndex_ == None)
        {
            queue.queueIndex_ = GetLastQueueIndex(queue.queueXi_, queue.queueYi_) + 1;
            int limit = chip.facility.data.maxQueue;
            if (limit != FacilityData.QUEUE_INFINITE && queue.queueIndex_ >= limit) return true;
        }
        queue.queueDirection_ = GetQueueDirection(chip);
        Location place = GetOrderPosition(e, queue.queueXi_, queue.queueYi_, queue.queueDirection_, queue.queueIndex_);
        if (!AISystem.Move(world_, e, place.x, place.y, 0)) return false;
        e.speed.vx = e.speed.vz = 0;
        queue.queueing_ = true;
        e.direction.dir = Direction.Invert(queue.queueDirection_);
        if (queue.queueIndex_ < 1) return OnArrivedAtQueue(e);
        MoveUp(e);
        return false;
    }

    /// <summary>The line leads away from the entrance; at a studio it leads in.</summary>
    private static int GetQueueDirection(Entity chip)
    {
        int entrance = MapSystem.GetEntranceDir(chip);
        if (entrance == None) return Direction.RIGHT;
        return chip.mapChip.data.category == MapChipData.CATEGORY_STUDIO ? entrance : Direction.Invert(entrance);
    }

    private void MoveUp(Entity e)
    {
        QueueComponent queue = e.queue;
        if (IsTaken(queue, queue.queueIndex_ - 1))
        {
            if (queue.queueWiatFrame_ != None && --queue.queueWiatFrame_ <= 0) Leave(e);
            return;
        }
        foreach (Entity other in subset_.Span)
            if (IsInLine(other.queue, queue) && other.queue.queueIndex_ > queue.queueIndex_) other.queue.queueIndex_--;
        queue.queueIndex_--;
    }

    private bool IsTaken(QueueComponent queue, int index)
    {
        foreach (Entity other in subset_.Span)
            if (IsInLine(other.queue, queue) && other.queue.queueIndex_ == index) return true;
        return false;
    }

    private static bool IsInLine(QueueComponent other, QueueComponent queue) =>
        other != queue && other.queueType_ != None && other.queueXi_ == queue.queueXi_ && other.queueYi_ == queue.queueYi_;

    /// <summary>-1 when nobody has a place.</summary>
    public int GetLastQueueIndex(int xi, int yi)
    {
        int last = None;
        foreach (Entity e in subset_.Span)
            if (e.queue.queueXi_ == xi && e.queue.queueYi_ == yi) last = Math.Max(last, e.queue.queueIndex_);
        return last;
    }

    /// <summary>The point at which the queue's place with this number is.</summary>
    /// <param name="e">Has no effect.</param>
    public Location GetOrderPosition(Entity e, int xi, int yi, int dir, int index)
    {
        int distance = Distance * (1 + Math.Clamp(index, 0, LastPlace));
        Vector2D<int> offset = Direction.OFFSETS[dir];
        return new Location(xi * world_.map.stepX + offset.x * distance, yi * world_.map.stepZ + offset.y * distance);
    }

    public bool OnArrivedAtQueue(Entity e)
    {
        if (MapSystem.GetMapChipBuild(world_.map, e.queue.queueXi_, e.queue.queueYi_).IsNullOrDestroyed()) Leave(e);
        else world_.Send(EventType.ArrivedAtQueue, e);
        return true;
    }

    private static bool GiveUp(Entity e, string reason)
    {
        Leave(e);
        Log.Info(reason);
        return false;
    }

    /// <summary>Lets somebody leave the queue. The command for that may have to wait behind others, so it's given only once.</summary>
    private static void Leave(Entity e)
    {
        if (!e.ai.HasCommand(AISystem.SCR_RETURN_QUEUE)) e.ai.AddCommandReturnQueue();
    }
}
