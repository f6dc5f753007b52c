namespace lumet.tarn.ecs;

public interface ILateUpdateSystem
{
    bool NeedsLateUpdate();

    void LateUpdate();
}
