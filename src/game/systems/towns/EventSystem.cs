using lumet.tarn.ecs;

namespace ecs;

public sealed partial class EventSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    /// <summary>By kind of check, the events whose conditions held when they were last tested.</summary>
    public int[][] executableEventIds { get; private set; } = [[]];
}
