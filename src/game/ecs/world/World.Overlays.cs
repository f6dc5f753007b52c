namespace lumet.tarn.ecs;

// Creates the entities of which a world has only one, and what floats above others.
public sealed partial class World
{
    /// <summary>The camera is never saved.</summary>
    public Entity CreateCamera()
    {
        Entity entity = CreateEntity(EntityType.Base, isDraft: false).AddPosition(0, 0, 0).AddCamera(0, 100);
        entity.On(Entity.FLAG_NOT_SERIALIZE);
        return entity;
    }

    /// <param name="width">In cells, as <paramref name="height"/>.</param>
    /// <param name="sizeW">The drawn width of a cell's tile.</param>
    /// <param name="stepX">World units per cell.</param>
    public Entity CreateMap(
        int width, int height, int sizeW, int sizeH, int stepX, int stepZ, int areaWidth, int areaHeight,
        Entity?[][]? mapChips = null, Entity?[][]? areas = null)
    {
        if (mapChips == null)
        {
            mapChips = new Entity?[height][];
            for (int i = 0; i < height; i++) mapChips[i] = new Entity?[width];
        }
        return CreateEntity(EntityType.Base, isDraft: false).AddMap(
            width, height, sizeW, sizeH, stepX, stepZ, areaWidth, areaHeight, mapChips, areas, modifyStates: new ModifyState[width * height]);
    }

    public Entity CreateRealm() =>
        CreateEntity(EntityType.Base, isDraft: false).AddRealm(0).AddParameter(Param.CreateRealmParamSet(), null);

    public Entity CreateArea(int dataId, int state, long powId) =>
        CreateEntity(EntityType.Base, isDraft: false).AddArea(dataId, state, powId);

    /// <param name="uniqueValue">Whether an existing button with the same value is removed.</param>
    public Entity CreateButton(
        float x, float y, int res, int sebId, int frame, int id, int value, bool dynamic = false, bool autoDestroy = false, int scale = 100,
        string? text = null, int textOffsetX = 0, int textOffsetY = 0, Entity? parent = null, int offsetX = 0, int offsetY = 0,
        bool uniqueValue = false)
    {
        if (uniqueValue)
        {
            foreach (Entity button in GetSubSet(ComponentType.Button))
            {
                if (button.button.value != value) continue;
                button.Destroy();
                break;
            }
        }
        return CreateEntity(EntityType.Base, isDraft: false)
            .AddPosition(x, y, 0)
            .AddSeb(res, sebId, frame, layer: -1)
            .AddButton(id, value, dynamic, autoDestroy, scale, text, textOffsetX, textOffsetY, parent, offsetX, offsetY);
    }

    /// <summary>
    /// Lets an entity say something that fits the flags. Keep only the balloon's id, never the returned entity: after the balloon's end, the same object is
    /// used for something else.
    /// </summary>
    public Entity CreateFukidashi(Entity target, int fukiType, BalloonFlags flag, int maxFrame)
    {
        int[] offset = FukidashiComponent.DEFUALT_OFFSET[fukiType];
        BalloonData row = BalloonData.GetRandData(flag) ?? Data.balloonData[0];
        Entity entity = entityManager_.CreateMark()
            .AddFukidashi(row.id, fukiType, target, maxFrame)
            .AddPosition(offset[0] + (int)target.position.x, 0, offset[1] + (int)target.position.z)
            .AddSeb(res: -1, 3, 0, layer: -1);
        FukidashiSystem.updateDispInfo(entity);
        return entity;
    }

    /// <summary>
    /// Keep only the gauge's id, never the returned entity: after the gauge's end, the same object is used for something else. See
    /// <see cref="EntityManager.CreateMark"/>.
    /// </summary>
    public Entity CreateGauge(
        Entity target, int gaugeType, int fromPt, int toPt, int maxPt, int imgId, int maxFrame, int flag, int option, int option2)
    {
        const int res = 26;
        int[] offset = GaugeComponent.DEFUALT_OFFSET[gaugeType];
        Entity entity = entityManager_.CreateMark()
            .AddGauge(gaugeType, fromPt, toPt, maxPt, target, maxFrame, flag, option, option2)
            .AddPosition(offset[0] + (int)target.position.x, 0, offset[1] + (int)target.position.z)
            .AddSeb(res, ResGauge.GaugeOverHead, 0, layer: -1)
            .AddImage([imgId], [res], new int[2], new int[2], new int[2], new int[2])
            .AddCell(target.cell.xi, target.cell.yi)
            .AddDepth(0, 10000);
        GaugeSystem.updateDispInfo(entity);
        return entity;
    }
}
