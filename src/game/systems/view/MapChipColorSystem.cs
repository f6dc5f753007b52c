using Lib = ext.util.Lib;

namespace ecs;

/// <summary>Tints the map by the time of day. While a map tool is on, it shows instead where the tool can work.</summary>
[NotSerialized]
public sealed class MapChipColorSystem(World world) : BaseSystem(world), IInitSystem, ILateUpdateSystem
{
    private const int WHITE = 255, Grey = 128;
    private const int Daytime = 2;
    /// <summary>How much less red, of 255, the map has in the darkest night than by day.</summary>
    private const int DarkestNight = 160;
    private const int FramesOfTint = 4;
    /// <summary>The map doesn't turn grey at one blow, nor back.</summary>
    private const float ShadePerUpdate = 0.2f;

    private readonly HashSet<Entity> coloredEntities_ = [];
    /// <summary>How bright each chip is while the player holds a tool: bright where the tool can work, else grey.</summary>
    private readonly Dictionary<Entity, int> answers_ = [];
    /// <summary>How much of a tool's colours is seen, from 0 to 1: they fade in and out.</summary>
    private float shade_;
    /// <summary>Chips that have come to the map since the last update: if any of them is in view, the colours are renewed.</summary>
    private readonly List<Entity> new_ = [];
    private readonly List<Entity> lamps_ = [];
    private BaseSystem? currentSystem_;
    private int oldColor_ = -1;
    private bool dirty_;
    private (int X, int Y) seenFrom_;
    private int forceUpdateFrame_, steps_;

    /// <summary>How dark the map is, up to 1. While a tool shows where it can work, the map is as bright by night as by day.</summary>
    public float Darkness => Math.Clamp((float)(WHITE - (oldColor_ >> 16 & 255)) / DarkestNight, 0, 1) * (1 - shade_);

    /// <summary>Whether the map still shows some of a tool's colours.</summary>
    internal bool IsToolLit => shade_ > 0;

    public void Init(World world)
    {
        currentSystem_ = null;
        // A game that was saved while a tool was on still has that tool's colours.
        ForceUpdate(10);
        world.systemManager.OnSystemEnabled += OnSystemEnabled;
        world.systemManager.OnSystemDisabled += OnSystemDisabled;
        world.AddEventHandler<List<Entity>>(EventType.PlaceMapChips, placed =>
        {
            new_.AddRange(placed);
            AskAgain();
        });
        world.AddEventHandler<IEnumerable<Location>>(EventType.DestructedMapChips, _ => AskAgain());
        world.AddEventHandler<List<Entity>>(EventType.ReplaceMapChips, _ => AskAgain());
        world.AddEventHandler<lumet.tarn.math.Vector2D<int>>(EventType.CameraTouchDrag, _ => dirty_ = true);
        world.AddEventHandler<int>(EventType.CameraTouchPinch, _ => dirty_ = true);
        world.AddEventHandler<Entity>(EventType.GrowNature, new_.Add);
        world.AddEventHandler<List<Entity>>(EventType.OpenArea, new_.AddRange);
        world.AddEventHandler<int>(EventType.ScreenOrientate, _ => dirty_ = true);
    }

    /// <summary>Asks the tool in use once more where it can work, as a change in one place may matter far from there.</summary>
    private void AskAgain()
    {
        answers_.Clear();
        dirty_ |= currentSystem_ != null;
    }

    private static bool IsTool(BaseSystem system) =>
        system is LandPlaceSystem or ChipPlaceSystem or DestructSystem or ChipReplaceSystem or ReplaceSystem or DispatchAreaSelectSystem;

    private void OnSystemEnabled(BaseSystem system)
    {
        if (!IsTool(system)) return;
        currentSystem_ = system;
        answers_.Clear();
        dirty_ = true;
    }

    private void OnSystemDisabled(BaseSystem system)
    {
        currentSystem_ = null;
        if (IsTool(system)) ForceUpdate(10);
    }

    public void ClearColoredEntities()
    {
        foreach (Entity e in coloredEntities_)
            if (e is { isDestroyed: false, hasColor: true }) e.RemoveColor();
    }

    /// <summary>Renews the colours in the next frames, whatever has happened.</summary>
    public void ForceUpdate(int frames) => forceUpdateFrame_ = frames;

    public void SetColor(Entity entity, int r, int g, int b)
    {
        SetOwnColor(entity, r, g, b);
        foreach (Entity child in entity.cell.children)
            if (child.IsAlive()) SetOwnColor(child, r, g, b);
    }

    private void SetOwnColor(Entity e, int r, int g, int b)
    {
        if (e.hasColor) (e.color.r, e.color.g, e.color.b) = (r, g, b);
        else e.AddColor(r, g, b, 255);
        coloredEntities_.Add(e);
    }

    public bool NeedsLateUpdate() => enabled_;

    public void LateUpdate()
    {
        // When the view has moved, for whatever reason, the chips that come into it need their colour.
        (int X, int Y) view = (apdat_.frmGame.camX_, apdat_.frmGame.camY_);
        dirty_ |= view != seenFrom_ || forceUpdateFrame_ > 0 || apdat_.frmGame.WasCursorMoved;
        seenFrom_ = view;
        foreach (Entity e in new_) dirty_ |= world_.visibleEntities_.Contains(e);
        new_.Clear();
        forceUpdateFrame_ = Math.Max(forceUpdateFrame_ - 1, 0);
        float before = shade_;
        shade_ = Math.Clamp(shade_ + (currentSystem_ != null ? ShadePerUpdate : -ShadePerUpdate), 0, 1);
        if (currentSystem_ == null) SetMapChipColors(shade_ != before);
        else if (dirty_) ShowWhereToolWorks(currentSystem_);
        if (shade_ != before) Fade();
        dirty_ = false;
    }

    /// <summary>Colours the map on its way from the light of the hour to the colours that a tool shows, or back.</summary>
    private void Fade()
    {
        if (shade_ == 0) answers_.Clear();
        foreach ((Entity e, int level) in answers_)
            if (e is { isDestroyed: false, hasCell: true }) Shade(e, level);
        apdat_.frmGame.UpdateStaticRender();
    }

    private void Shade(Entity e, int level)
    {
        SetColor(e, Mix(16), Mix(8), Mix(0));

        int Mix(int shift) => (int)float.Lerp(oldColor_ >> shift & 255, level, shade_);
    }

    private void ShowWhereToolWorks(BaseSystem tool)
    {
        foreach (Entity e in world_.visibleEntities_.ToArray())
        {
            if (e is not { isDestroyed: false, hasMapChip: true, hasCell: true }) continue;
            if (CanWork(tool, e) is { } possible) Shade(e, answers_[e] = possible ? WHITE : Grey);
            // The fog over hidden ground keeps the light of the hour, also where it has only just come into view.
            else if (e.mapChip.data.type == MapChipData.TYPE_HIDE && !answers_.ContainsKey(e.cell.parent ?? e))
                SetOwnColor(e, oldColor_ >> 16 & 255, oldColor_ >> 8 & 255, oldColor_ & 255);
        }
        apdat_.frmGame.UpdateStaticRender();
    }

    /// <returns>Whether the tool can work there. Null for chips whose colour doesn't depend on that, or has been set already.</returns>
    private bool? CanWork(BaseSystem tool, Entity e)
    {
        (int xi, int yi) = (e.cell.xi, e.cell.yi);
        if (tool is DestructSystem)
        {
            for (int i = e.cell.children.Count - 1; i >= 0; i--)
                if (e.cell.children[i] is { isDestroyed: false, hasMapChip: true } child && CanDestruct(child.mapChip.data))
                    return true;
            return CanDestruct(e.mapChip.data);
        }
        if (e.cell.parent != null) return null;
        return tool switch
        {
            LandPlaceSystem land => answers_.ContainsKey(e) ? null : land.CheckPlace(xi, yi),
            ChipPlaceSystem place => place.GetMapChipData() is { type: MapChipData.TYPE_BARRIER_ENTRANCE or MapChipData.TYPE_ENTRANCE } entrance
                ? place.CanPlaceEntrance(xi, yi, entrance) : place.CheckPlace(xi, yi),
            ChipReplaceSystem { SrcFacility: { isDestroyed: false } facility } replace =>
                facility.mapChip.data.type == MapChipData.TYPE_BARRIER_ENTRANCE ? CanPlaceGate(facility.mapChip.data) : replace.CheckPlace(xi, yi),
            ReplaceSystem replace => replace.CheckPlace(xi, yi),
            DispatchAreaSelectSystem dispatch => answers_.ContainsKey(e) ? null : dispatch.CheckDispatch(xi, yi, isSurvey: false, showToast: false),
            _ => null,
        };

        bool CanDestruct(MapChipData data) => DestructSystem.CheckDestruct(world_, xi, yi, data);

        bool CanPlaceGate(MapChipData gate) => ChipPlaceSystem.CheckPlace(world_, xi, yi, Direction.UP, gate)
            || ChipPlaceSystem.CheckPlace(world_, xi, yi, Direction.RIGHT, gate);
    }

    /// <summary>The player has chosen whether nights are dark.</summary>
    public void ChangeDrawNight(int value, int frames)
    {
        apdat_.sysSave.ints![AppData.SYSSAVEI_DRAW_NIGHT] = value;
        SetMapChipColors(true);
        ClearColoredEntities();
        ForceUpdate(frames);
    }

    public void SetMapChipColors(bool force)
    {
        if (!world_.GetSystem<LightingSystem>().enabled) return;
        int tint = apdat_.sysSave.ints![AppData.SYSSAVEI_DRAW_NIGHT] != 0
            ? LightingSystem.GetTimeZoneMapColor(Daytime)
            : Lib.AddColor(apdat_.frmGame.timeZoneColors_[LightingSystem.TIME_ZONE_COLOR_MAP], 50, 50, 30);
        // At dusk the colour changes with each frame. Most changes are skipped, as each paints anew all that stands still.
        if (!force && !dirty_ && (tint == oldColor_ || steps_++ % FramesOfTint != 0)) return;
        oldColor_ = tint;
        coloredEntities_.RemoveWhere(e => e.isDestroyed);
        int lamplight = GetLamplight(tint);
        foreach (Entity e in world_.visibleEntities_.Span)
        {
            if (e is not { isDestroyed: false, hasMapChip: true, hasCell: true }) continue;
            if (lamplight != tint && RenderSystem.IsLamp(e)) lamps_.Add(e);
            int color = e.mapChip.data.Check(MapChipData.FLAG_AMBIENT_NO_EFFECT) ? -1 : lamplight != tint && IsAtHome(e) ? lamplight : tint;
            SetColor(e, color >> 16 & 255, color >> 8 & 255, color & 255);
        }
        foreach (Entity lamp in lamps_)
        {
            // Colouring the ground also colours what stands on it, so the lamp may be dark now.
            SetOwnColor(lamp, WHITE, WHITE, WHITE);
            LightAround(lamp.cell.xi, lamp.cell.yi, tint, lamplight);
        }
        lamps_.Clear();
        apdat_.frmGame.UpdateStaticRender();
    }

    /// <summary>Lights what stands near a lamp. A large building is lit less: most of it lies farther away.</summary>
    private void LightAround(int xi, int yi, int tint, int lamplight)
    {
        CellCullingSystem cells = world_.GetSystem<CellCullingSystem>();
        for (int y = -RenderSystem.LampRange; y <= RenderSystem.LampRange; y++)
            for (int x = -RenderSystem.LampRange; x <= RenderSystem.LampRange; x++)
                foreach (Entity e in cells.GetCellEntities(xi + x, yi + y))
                {
                    if (e is not { isDestroyed: false, hasColor: true, cell.parent: not null } || !coloredEntities_.Contains(e)
                        || e.hasMapChip && RenderSystem.IsFlat(e)) continue;
                    float share = RenderSystem.GetLampShare(x, y) / (e.hasMapChipRect ? Math.Max(e.mapChipRect.width, e.mapChipRect.height) : 1);
                    ColorComponent color = e.color;
                    (color.r, color.g, color.b) = (Light(color.r, 16), Light(color.g, 8), Light(color.b, 0));

                    int Light(int now, int shift) =>
                        Math.Max(now, (tint >> shift & 255) + (int)(((lamplight >> shift & 255) - (tint >> shift & 255)) * share));
                }
    }

    /// <summary>The darker the hour, the more of a lamp's light is seen.</summary>
    private static int GetLamplight(int tint)
    {
        int dark = WHITE - (tint >> 16 & 255);
        return dark == 0 ? tint : Graphics.GetColorOfRGB(Mix(tint >> 16 & 255, 240), Mix(tint >> 8 & 255, 196), Mix(tint & 255, 142));

        int Mix(int outside, int lamp) => outside + (lamp - outside) * Math.Min(dark, DarkestNight) / DarkestNight;
    }

    /// <summary>Floors, walls, doors and furniture of a house in which somebody lives.</summary>
    private bool IsAtHome(Entity e) => e.mapChip.data.type is MapChipData.TYPE_FLOOR or MapChipData.TYPE_FURNITURE or MapChipData.TYPE_ENTRANCE
        && LandSystem.GetLandHits(world_, e.cell.xi, e.cell.yi) is { isDestroyed: false, land.owner: not null };

    // Offered, but not used by this game.

    public void SetColor(IEnumerable<Entity> entities, int r, int g, int b)
    {
        foreach (Entity e in entities) SetColor(e, r, g, b);
    }
}
