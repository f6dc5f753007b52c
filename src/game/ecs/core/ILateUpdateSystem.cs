/*
 * Splits a system's late update into a question whether it's needed and the work itself.
 */
namespace lumet.tarn.ecs;

[NotSerialized]
public interface ILateUpdateSystem
{
    bool NeedsLateUpdate();

    void LateUpdate();
}
