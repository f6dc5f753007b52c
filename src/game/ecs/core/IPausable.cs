/*
 * Takes both pausing and resuming through one method, told apart by its flag.
 */
namespace lumet.tarn.ecs;

public interface IPausable
{
    void Pause(bool pauseStatus);
}
