namespace ecs;

/// <summary>Lets everybody look the way they move, and shows people from the front or from the back.</summary>
public sealed partial class RotateSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    [NotSerialized] private Subset subset_ = null!;

    public void Init(World world) => subset_ = world.GetSubSet(
        Filter.And(ComponentType.Direction, ComponentType.Speed, ComponentType.Seb, ComponentType.Image));

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public void Update(int frameCount)
    {
        bool isSideView = world_.GetSystem<RenderSystem>()?.viewType == ViewType.Side;
        ReadOnlySpan<DirectionComponent> directions = subset_.Components<DirectionComponent>();
        ReadOnlySpan<SpeedComponent> speeds = subset_.Components<SpeedComponent>();
        ReadOnlySpan<SebComponent> sprites = subset_.Components<SebComponent>();
        ReadOnlySpan<ImageComponent> images = subset_.Components<ImageComponent>();
        ReadOnlySpan<HumanComponent?> humans = subset_.Components<HumanComponent>();
        for (int i = 0; i < directions.Length; i++)
        {
            DirectionComponent direction = directions[i];
            SpeedComponent speed = speeds[i];
            if (speed.vx != 0 || speed.vz != 0)
                direction.dir = AISystem.CanMoveInAir(subset_.Span[i]) ? LookInAir(speed) : LookOnGround(speed, direction.dir, isSideView);
            SebComponent sprite = sprites[i];
            sprite.id = direction.dir + sprite.id / 4 * 4;
            if (humans[i] is not { } human) continue;
            ImageComponent image = images[i];
            (int[] resIds, int[] texIds) = direction.dir is Direction.RIGHT or Direction.DOWN
                ? (human.frontResIds, human.frontImgIds) : (human.backResIds, human.backImgIds);
            // Most people's pictures stay the same, and it's faster not to write them again.
            if (image.resIds != resIds) image.resIds = resIds;
            if (image.texIds != texIds) image.texIds = texIds;
        }
    }

    /// <summary>Who flies looks in the one of the four directions that is nearest to the way of flight.</summary>
    internal static int LookInAir(SpeedComponent speed)
    {
        double angle = (Math.Atan2(-speed.vz, speed.vx) * 180 / Math.PI + 360) % 360;
        return ((angle - 45 + 360) % 360) switch
        {
            < 90 => Direction.UP,
            < 180 => Direction.LEFT,
            < 270 => Direction.DOWN,
            _ => Direction.RIGHT,
        };
    }

    /// <summary>Exactly between two directions a walker keeps the one in which it looks already.</summary>
    internal static int LookOnGround(SpeedComponent speed, int dir, bool isSideView)
    {
        float x = Math.Abs(speed.vx), z = Math.Abs(speed.vz);
        if (z > x)
            return speed.vz < 0
                ? isSideView ? Direction.DOWN : Direction.UP
                : isSideView ? Direction.RIGHT : Direction.DOWN;
        if (x > z) return speed.vx > 0 ? Direction.RIGHT : Direction.LEFT;
        return dir;
    }
}
