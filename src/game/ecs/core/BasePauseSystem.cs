namespace lumet.tarn.ecs;

/// <summary>A system that holds the whole world while it is enabled. There is no count: the first to be disabled lets it go on.</summary>
[NotSerialized]
public abstract class BasePauseSystem : BaseSystem
{
    protected BasePauseSystem(World world) : base(world) { }

    public override void OnEnabled() => world_.systemManager.PauseSystems(true);

    public override void OnDisabled() => world_.systemManager.PauseSystems(false);
}
