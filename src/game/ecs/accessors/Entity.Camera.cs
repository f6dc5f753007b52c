/*
 * Attaches the camera component, created anew on each call instead of being taken from spares as
 * for other components.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    public CameraComponent camera => Get<CameraComponent>(ComponentType.Camera);

    public Entity AddCamera(int angle, int scale)
    {
        CameraComponent component = new();
        component.angle = angle;
        component.scale = scale;
        return Add(ComponentType.Camera, component);
    }
}
