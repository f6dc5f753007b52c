namespace lumet.tarn.ecs;

[NotSerialized]
public interface IInitSystem
{
    /// <summary>Before the first pass. Left out where there is nothing to prepare.</summary>
    void Init(World world) { }
}
