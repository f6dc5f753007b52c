/*
 * Advances entities that have both a position and a speed by one step per update: those with a
 * parent are placed relative to it, the others add their velocity to their coordinates.
 */
namespace ecs;

/// <summary>Moves everything by its speed, and what is carried with its carrier.</summary>
public sealed partial class MoveSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    [NotSerialized] private Subset subset_ = null!;

    public void Init(World world) => subset_ = world.GetSubSet(Filter.And(ComponentType.Position, ComponentType.Speed));

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Pause(bool pauseStatus) => enabled = !pauseStatus;

    public void Update(int frameCount)
    {
        ReadOnlySpan<PositionComponent> positions = subset_.Components<PositionComponent>();
        ReadOnlySpan<SpeedComponent> speeds = subset_.Components<SpeedComponent>();
        // Both spans come from the same subset, and one index must mean the same entity in both.
        for (int i = 0; i < positions.Length; i++)
        {
            PositionComponent position = positions[i];
            if (position.parent?.position is { } carrier)
            {
                // A carrier at x 100 and an offsetX of 4 give 104; the entity's own speed is
                // ignored.
                position.x = carrier.x + position.offsetX;
                position.y = carrier.y + position.offsetY;
                position.z = carrier.z + position.offsetZ;
                continue;
            }
            SpeedComponent speed = speeds[i];
            position.x += speed.vx;
            position.y += speed.vy;
            position.z += speed.vz;
        }
    }
}
