/*
 * Destroys the sub menu buttons in the world when a button that isn't one of them is touched. A
 * button's value holds its kind above the low 16 bits and the menu id within them, so both the
 * test and the search mask the id off.
 */
namespace ecs;

/// <summary>Small menus in the world that go as soon as anything else is touched.</summary>
public sealed class SubMenuSystem(World world) : BasePauseSystem(world), IInitSystem
{
    public void Init(World world) => world.AddEventHandler<TouchEvent, Entity?>(EventType.ButtonTouch, OnButtonTouch);

    private void OnButtonTouch(TouchEvent e, Entity? entity)
    {
        // The kind of touch isn't checked, so this doesn't wait for a click.
        if (e.component is { id: GameView.ID_BUTTON } button && (button.value & ~0xFFFF) != GameView.VALUE_SUB_MENU_BUTTON) DestroyAllSubMenus();
    }

    private void DestroyAllSubMenus()
    {
        // Gathered first, so that the set doesn't change while it's enumerated.
        List<Entity> menus = [];
        foreach (Entity e in world_.GetSubSet(ComponentType.Button))
            if ((e.button.value & ~0xFFFF) == GameView.VALUE_SUB_MENU_BUTTON) menus.Add(e);
        world_.DestroyEntities(menus);
    }

    // Offered, but not used by this game.

    public static void ShowSubMenu(World world, float x, float y, int[] subMenuIds, Entity? parent)
    {
        foreach (int id in subMenuIds)
            world.CreateButton(
                x, y, AppData.RSRES_GAME2, ResGame2.SubMenuButton, 0, GameView.ID_BUTTON, GameView.VALUE_SUB_MENU_BUTTON | id,
                text: Language.LT(SubMenuIds.Names[id]),
                textOffsetX: 16, textOffsetY: 6, parent: parent);
    }
}
