namespace ecs;

/// <summary>Holds its place in the list of systems and so in saves. Fences go with the chips that they stand on.</summary>
public sealed class FenceRemoveSystem(World world) : BaseSystem(world), IInitSystem
{
    public void Init(World world)
    {
    }
}
