namespace lumet.tarn.ecs;

/// <summary>A system that pauses the whole world while it is enabled. When several do, the first that's disabled already lets the world go on.</summary>
[NotSerialized]
public abstract class BasePauseSystem : BaseSystem
{
    protected BasePauseSystem(World world) : base(world) { }

    public override void OnEnabled() => world_.systemManager.PauseSystems(true);

    public override void OnDisabled() => world_.systemManager.PauseSystems(false);
}
