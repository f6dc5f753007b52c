namespace lumet.tarn.ecs;

[NotSerialized]
public interface IInitSystem
{
    void Init(World world);
}
