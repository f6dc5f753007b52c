namespace lumet.tarn.ecs;

public interface IInitSystem
{
    void Init(World world);
}
