namespace ecs;

// By night, lamps light the ground around them. What stands on that ground is coloured by MapChipColorSystem.
public sealed partial class RenderSystem
{
    /// <summary>A lamp lights the ground up to so many cells away.</summary>
    public const int LampRange = 2;

    /// <summary>The colour of a lamp's light on the darkest ground.</summary>
    private const int Red = 130, Green = 74, Blue = 32;

    private float darkness_;

    public static bool IsLamp(Entity e) => e is { hasMapChip: true, hasCell: true, hasConstruction: false }
        && e.mapChip.data.Check(MapChipData.FLAG_AMBIENT_NO_EFFECT);

    /// <summary>Whether a sprite is the flame of a torch during the day, when torches don't burn.</summary>
    private static bool IsOut(SebComponent sprite) => sprite is { id: ResEffect.TorchFlame, res: AppData.RSRES_EFFECT }
        && !apdat_.IsHourBetween(AppData.HOUR_EVENING, AppData.HOUR_MORNING);

    private void InsertLight(Entity lamp, int type, Pos at)
    {
        float strength = darkness_ / CountLamps(lamp.cell.xi, lamp.cell.yi);
        PositionComponent camera = world_.camera.position;
        // The light lies below whatever stands in it, but above the ground.
        int row = map_.width * CellDepth, depth = Math.Max(lamp.depth.depth - (LampRange + 1) * row, (lamp.depth.depth + (LampRange + 1) * row) / 2);
        apdat_.InsertZSortObject(
            id: -1, AppData.RSRES_EFFECT, depth, ResEffect.LampLight, 0, at.x + GameForm.VIEW_X - (int)camera.x,
            at.y + GameForm.VIEW_Y - (int)camera.y, w: -1, h: -1, sx: -1, sy: -1, swidth: -1, sheight: -1, alpha: AppData.Added, type: type,
            color: Graphics.GetColorOfRGB((int)(Red * strength), (int)(Green * strength), (int)(Blue * strength)));
    }

    /// <summary>
    /// How many lamps light a lamp's place, itself included; distant ones count less. Each is dimmed by this number, so that many are hardly brighter than one.
    /// </summary>
    private float CountLamps(int xi, int yi)
    {
        CellCullingSystem cells = world_.GetSystem<CellCullingSystem>();
        float count = 0;
        for (int y = -LampRange; y <= LampRange; y++)
            for (int x = -LampRange; x <= LampRange; x++)
                foreach (Entity e in cells.GetCellEntities(xi + x, yi + y))
                    if (IsLamp(e)) count += GetLampShare(x, y);
        return Math.Max(count, 1);
    }

    /// <summary>How much of a lamp's light comes to a cell that's so many cells away.</summary>
    public static float GetLampShare(int x, int y) => Math.Max(0, 1 - MathF.Sqrt(x * x + y * y) / (LampRange + 1));
}
