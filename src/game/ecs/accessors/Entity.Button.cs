/*
 * Turns an entity into a button: AddButton copies its arguments into a component from the shared
 * spares and attaches it, and button reads it back.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<ButtonComponent> buttonComponents_ = new();

    public ButtonComponent button => Get<ButtonComponent>(ComponentType.Button);

    /// <summary>
    /// Text and parent may be null and are stored as such. Many neighbouring arguments are ints, so
    /// the compiler won't notice two that are swapped.
    /// </summary>
    public Entity AddButton(
        int id, int value, bool dynamic, bool autoDestroy, int scale, string? text, int textOffsetX, int textOffsetY,
        Entity? parent, int offsetX, int offsetY)
    {
        ButtonComponent component = buttonComponents_.Take();
        component.id = id;
        component.value = value;
        component.dynamic = dynamic;
        component.autoDestroy = autoDestroy;
        component.scale = scale;
        component.text = text;
        component.textOffsetX = textOffsetX;
        component.textOffsetY = textOffsetY;
        component.parent = parent;
        component.offsetX = offsetX;
        component.offsetY = offsetY;
        return Add(ComponentType.Button, component);
    }

    // Offered, but not used by this game.

    public bool hasButton => Holds(ComponentType.Button);
}
