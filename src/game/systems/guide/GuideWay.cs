namespace ecs;

/// <summary>Whether the player sees a place that the guide speaks of, and the way there.</summary>
internal sealed class GuideWay(World world)
{
    /// <summary>What panels and buttons take of the screen.</summary>
    public const int PanelHeight = 66, ButtonsWidth = 36, ShortcutsHeight = 38;
    private const int SignMargin = 40;

    private static AppData apdat_ => AppData.GetInstance();

    private static GameView view_ => GameView.GetInstance();

    private (int X, int Y) ToView(int xi, int yi)
    {
        Pos pos = AppData.ToScreenPos(world, xi, yi, world.map.stepX, world.map.stepZ);
        return (pos.x * apdat_.frmGame.scale_ / 100, pos.y * apdat_.frmGame.scale_ / 100);
    }

    public bool IsInView(int xi, int yi) => ToView(xi, yi) is var (x, y)
        && x >= 0 && x <= view_.GetGameWidth() && y >= 0 && y <= view_.GetGameHeight() + SignMargin;

    /// <summary>Whether a cell is in view, neither hidden nor at the edge.</summary>
    public bool CanBeTouched(int xi, int yi) => ToView(xi, yi) is var (x, y)
        && x >= SignMargin && x <= view_.GetGameWidth() - ButtonsWidth - SignMargin
        && y >= PanelHeight + SignMargin && y <= view_.GetGameHeight() - ShortcutsHeight - SignMargin;

    /// <summary>Moves the view to a place and chooses its town. Where the place can be seen and touched already, only a hall's town is chosen.</summary>
    public bool Show((int Xi, int Yi) place)
    {
        bool isThere = CanBeTouched(place.Xi, place.Yi);
        if (!isThere || MapSystem.GetMapChip(world.map, place.Xi, place.Yi, building: true)?.mapChip?.data.category == MapChipData.CATEGORY_TOWN_HALL)
            world.GetSystem<TownSystem>().SelectCurrentTown(Coordinate.CellLocationToIsometric(place.Xi, place.Yi, world.map.stepX, world.map.stepZ));
        if (isThere) return false;
        world.GetSystem<CameraScrollSystem>().StartScrollCamera(place.Xi, place.Yi);
        return true;
    }
}
