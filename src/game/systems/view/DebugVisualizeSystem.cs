/*
 * Keeps a bit mask of developer pictures and shows those that are switched on. Init fills the mask
 * from Developer.Overlays, Update advances the shared animation counter and passes the focused
 * entity to RenderSystem, and the two draw methods paint pictures whose bit is set. A camera click
 * picks the focused entity, which Update highlights while DEBUG_DISP_ENTITY_INFO is on. Init has
 * to run before clicks can arrive, because it registers their handler.
 */
using Easing = ext.util.Easing;

namespace ecs;

/// <summary>Pictures of what goes on inside the world, for developers. Each bit of the mask turns one on.</summary>
[NotSerialized]
public sealed partial class DebugVisualizeSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    public const int DEBUG_DISP_ASTAR = 1 << 0, DEBUG_DISP_NODE_COST = 1 << 1, DEBUG_DISP_NODE_CONNECT = 1 << 2, DEBUG_DISP_HUMAN_INFO = 1 << 3,
        DEBUG_DISP_MAPCHIP_INFO = 1 << 4, DEBUG_DISP_TOWN_AREA_INFO = 1 << 5, DEBUG_DISP_FARM_INFO = 1 << 6, DEBUG_DISP_BLOCK_INFO = 1 << 7,
        DEBUG_DISP_CONSTRUCTION = 1 << 8, DEBUG_DISP_MAP_CHIP_RECT = 1 << 9, DEBUG_DISP_MATERIAL_INFO = 1 << 10, DEBUG_DISP_ENTITY_INFO = 1 << 11,
        DEBUG_DISP_TERRITORY_INFO = 1 << 12, DEBUG_DISP_MAP_MODIFY_INFO = 1 << 13, DEBUG_DISP_MAP_CHIP_COLOR_INFO = 1 << 14, DEBUG_DISP_CELL_INFO = 1 << 15,
        DEBUG_DISP_ANIMAL_INFO = 1 << 16, DEBUG_DISP_AREA_INFO = 1 << 17, DEBUG_DISP_ATTACK_NODE_CONNECT = 1 << 18, DEBUG_DISP_NATURE_INFO = 1 << 19,
        DEBUG_DISP_ATTACK_NODE_COST = 1 << 20, DEBUG_DISP_PROJECTILE_INFO = 1 << 21, DEBUG_DISP_ROUTE_INFO = 1 << 22, DEBUG_DISP_AI_INFO = 1 << 23,
        DEBUG_DISP_QUEUE = 1 << 24, DEBUG_DISP_TRIGGER = 1 << 25, DEBUG_DISP_TOWN_NATURE_INFO = 1 << 26, DEBUG_DISP_AROUND_EFFECT_INFO = 1 << 27;

    /// <summary>
    /// While at least one of these bits is on, Update recalculates mapChipRectScale_ from
    /// loopCounter_.
    /// </summary>
    private const int Growing =
        DEBUG_DISP_MAP_CHIP_RECT | DEBUG_DISP_TERRITORY_INFO | DEBUG_DISP_MAP_MODIFY_INFO | DEBUG_DISP_MAP_CHIP_COLOR_INFO | DEBUG_DISP_AREA_INFO;

    private Subset humanSubset_ = null!;
    private int mngValue_;
    private int mapChipRectScale_, loopCounter_;
    /// <summary>
    /// Set by the last click that hit something; a miss leaves it as it was. The entity may have
    /// been destroyed since, so check isDestroyed before use.
    /// </summary>
    private Entity? focusEntity_;

    public override void OnEnabled() => AstarVisualizeSystem.Record(true);

    public override void OnDisabled() => AstarVisualizeSystem.Record(false);

    public void Init(World world)
    {
        humanSubset_ = world.GetSubSet(Filter.And(ComponentType.Human, ComponentType.Speed).Nor(ComponentType.MapChip));
        // EnableDebug only adds bits, so the mask is cleared first to hold exactly those of
        // Developer.Overlays.
        Reset();
        EnableDebug(Developer.Overlays);
        world.AddEventHandler<Vector2D<int>>(EventType.CameraTouchClick, OnCameraTouchClick);
    }

    public void EnableDebug(int flag) => mngValue_ |= flag;

    /// <summary>
    /// One common bit is enough. With only DEBUG_DISP_AREA_INFO on, CheckDebug(Growing) is true.
    /// </summary>
    public bool CheckDebug(int flag) => (mngValue_ & flag) != 0;

    public void Reset() => mngValue_ = 0;

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        if (!Config.DEBUG || mngValue_ == 0) return;
        // The remainder sends the counter back to 0 when it would reach int.MaxValue, so the
        // addition cannot overflow.
        loopCounter_ = (loopCounter_ + 1) % int.MaxValue;
        if (CheckDebug(Growing)) mapChipRectScale_ = Easing.BackOut(0, 100, 20, loopCounter_);
        if (CheckDebug(DEBUG_DISP_ENTITY_INFO) && focusEntity_ is { isDestroyed: false, hasDepth: true } focus) Highlight(focus);
    }

    /// <summary>Draws the chosen entity once more, in blue and above all others.</summary>
    private void Highlight(Entity focus)
    {
        (bool colored, int extra) = (focus.hasColor, focus.depth.extra);
        (int r, int g, int b, int a) old = colored ? (focus.color.r, focus.color.g, focus.color.b, focus.color.a) : default;
        // Set overwrites the colour in place, which is why its four numbers were copied
        // beforehand. An entity without a colour gets one for this call and loses it again below.
        if (colored) focus.color.Set(0, 128, 255, 255);
        else focus.AddColor(0, 128, 255, 255);
        focus.depth.extra = 9999;
        // Has to stand between the changes and their undoing, so that the entity is inserted with
        // the blue colour and the raised depth.
        world_.GetSystem<RenderSystem>().InsertZSortObject(focus);
        focus.depth.extra = extra;
        if (colored) focus.color.Set(old.r, old.g, old.b, old.a);
        else focus.RemoveColor();
    }

    /// <summary>
    /// Walks the visible entities from last to first and stops at the first hit, so where several
    /// overlap the one latest in the list gets the focus.
    /// </summary>
    private void OnCameraTouchClick(Vector2D<int> touch)
    {
        Entity[] visible = world_.visibleEntities_.ToArray();
        for (int i = visible.Length - 1; i >= 0; i--)
        {
            Entity e = visible[i];
            // The cast to uint turns a negative id into a huge number, so one comparison rejects
            // ids below zero as well as those past the end.
            if (!e.hasSeb || !e.hasPosition || apdat_.GetResourceManager(e.seb.res) is not { } resource || (uint)e.seb.id >= (uint)resource.seb.Length)
                continue;
            Pos pos = AppData.ToScreenPos(e, offsetsByCamera: false);
            short[] rect = resource.seb[e.seb.id].GetBoundingRect(e.seb.frame);
            // rect holds x offset, y offset, width and height. The height is capped, so a picture
            // 80 high answers only within 30 of its upper edge.
            if (!LumetMath.CheckHitPointRect(touch.x, touch.y, pos.x + rect[0], pos.y + rect[1], rect[2], Math.Min(rect[3], (short)30))) continue;
            focusEntity_ = e;
            return;
        }
    }

    public bool NeedsDraw() => enabled_;

    public void Draw(Graphics g)
    {
        if (CheckDebug(DEBUG_DISP_AI_INFO)) DrawAiInfo(g);
    }

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        if (!Config.DEBUG || mngValue_ == 0) return;
        foreach ((int flag, Action<DebugVisualizeSystem, Graphics> draw) in Overlays)
            if (CheckDebug(flag)) draw(this, g);
    }

    // Offered, but not used by this game.

    public void DisableDebug(int flag) => mngValue_ &= ~flag;

    /// <summary>
    /// Restarts the animation counter for whichever pictures are on, not just for this one. If flag
    /// combines several bits and one of them is on, all of them go off.
    /// </summary>
    public void SwitchDebug(int flag)
    {
        loopCounter_ = 0;
        if (CheckDebug(flag)) DisableDebug(flag);
        else EnableDebug(flag);
    }
}
