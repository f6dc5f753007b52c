namespace lumet.tarn.ecs;

[NotSerialized]
public interface IInitSystem
{
    /// <summary>Called before the first update. Systems with nothing to prepare leave it out.</summary>
    void Init(World world) { }
}
