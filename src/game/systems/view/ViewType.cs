/*
 * Tells a slanted view of the map from a side view.
 */
namespace ecs;

public enum ViewType
{
    Isometric, Side,
}
