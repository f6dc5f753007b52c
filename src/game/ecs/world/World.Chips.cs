/*
 * Puts map chips, buildings, furniture, nature, walls, barriers and doors on the grid as entities.
 * Creation starts in CreateOnGrid, which turns a cell into a world position, and the creators then
 * chain on sprite, image, depth and what else their kind needs. Map chips and buildings finish in
 * AddChipExtras, where the table row decides on parameters, mining and a facility; furniture adds
 * its own parameters and facility. The world's map must be there before dummy ground or a
 * depth-adjusted wall facing down is created, since both read its sizes.
 */
namespace lumet.tarn.ecs;

// Creates everything that stands on the grid. Components are added in the order in which the systems expect to hear of them.
public sealed partial class World
{
    /// <summary>
    /// Fills the AddImage arguments that a creator leaves open. CreateMaterial and other creators
    /// of loose goods use it too.
    /// </summary>
    private const int Unset = -1;

    public Entity CreateMapChip(
        int xi, int yi, int y, int res, int sebId, int sebLayer, int frame, int texId, int stepX, int stepZ,
        bool animation, int dataId, int extraDepth = 0, int limitLevel = 0)
    {
        Entity entity = CreateOnGrid(MyEntityType.MapChip, xi, yi, y, stepX, stepZ)
            .AddSeb(res, sebId, frame, sebLayer)
            .AddImage(texId, Unset, Unset, Unset, Unset, Unset)
            .AddDepth(0, extraDepth)
            .AddMapChip(dataId);
        if (animation)
        {
            if (sebId is 1 or 2) entity.AddSyncAnimation();
            else entity.AddAnimation(1, backupBehavior: -1);
        }
        return AddChipExtras(entity, dataId, limitLevel);
    }

    public Entity CreateBuilding(
        int xi, int yi, int y, int res, int sebId, int sebLayer, int texId, int stepX, int stepZ,
        bool animation, int dataId, int dir, int limitLevel)
    {
        Entity entity = CreateOnGrid(EntityType.Base, xi, yi, y, stepX, stepZ)
            .AddSeb(res, sebId, 0, sebLayer)
            .AddImage(texId, Unset, Unset, Unset, Unset, Unset)
            .AddDepth(0, 20)
            .AddMapChip(dataId)
            .AddDirection(dir);
        if (animation) entity.AddSyncAnimation();
        // Must run before the lock test below, because it is what adds the facility component. It
        // returns the same entity, so the result can be dropped.
        AddChipExtras(entity, dataId, limitLevel);
        if (entity.hasFacility && entity.facility.data.Check(FacilityData.FLAG_INIT_LOCK))
            entity.facility.FlagOn(FacilityComponent.FLAG_LOCK);
        return entity;
    }

    /// <summary>
    /// The facility component is added whatever the row's relatedDataType and flags say, so the row
    /// needs usable facility data. A mining flag has no effect here. The direction doubles as the
    /// sprite's layer.
    /// </summary>
    public Entity CreateFurniture(
        int xi, int yi, int y, int res, int sebId, int texId, int stepX, int stepZ,
        bool animation, int dataId, int dir, int limitLevel)
    {
        MapChipData data = Data.mapChipData[dataId];
        Entity entity = CreateOnGrid(EntityType.Base, xi, yi, y, stepX, stepZ)
            .AddSeb(res, sebId, 0, dir)
            .AddImage(texId, Unset, Unset, Unset, Unset, Unset)
            .AddDepth(0, dir is Direction.UP or Direction.LEFT ? 5 : 20)
            .AddMapChip(dataId)
            .AddDirection(dir)
            .Addfacility(data.facilityData.id, 0, 0);
        if (animation) entity.AddAnimation(1, backupBehavior: -1);
        if (data.Check(MapChipData.FLAG_PARAMETER)) entity.AddParameter(Param.Create(data, limitLevel), null);
        return entity;
    }

    public Entity CreateNature(int xi, int yi, float y, int res, int sebId, int texId, int stepX, int stepZ, bool animation)
    {
        Entity entity = CreateOnGrid(EntityType.Base, xi, yi, y, stepX, stepZ)
            .AddSeb(res, sebId, 0, layer: -1)
            .AddImage(texId, Unset, Unset, Unset, Unset, Unset)
            .AddDepth(0, 30);
        return animation ? entity.AddAnimation(1, backupBehavior: -1) : entity;
    }

    /// <param name="adjustDepth">Whether the wall is drawn before or behind its cell, as its direction demands.</param>
    public Entity CreateWall(
        int xi, int yi, int y, int res, int sebId, int texId, int stepX, int stepZ, int dir, bool adjustDepth)
    {
        // With a map 50 cells wide and steps of 24, a wall facing right gets 24 + 100 = 124, one
        // facing down 50 * 100 + 24 = 5024, and the other two directions get −10. Without
        // adjustment it is 0 for all.
        int extra = !adjustDepth ? 0 : dir switch
        {
            Direction.RIGHT => stepX + 100,
            Direction.DOWN => map.width * 100 + stepZ,
            _ => -10,
        };
        return CreateOnGrid(EntityType.Base, xi, yi, y, stepX, stepZ)
            .AddSeb(res, sebId, 0, dir)
            .AddImage(texId, Unset, Unset, Unset, Unset, Unset)
            .AddDepth(0, extra)
            .AddDirection(dir);
    }

    public Entity CreateBarrier(int xi, int yi, int y, int res, int sebId, int frame, int texId, int stepX, int stepZ) =>
        CreateOnGrid(EntityType.Base, xi, yi, y, stepX, stepZ)
            .AddSeb(res, sebId, frame, layer: -1)
            .AddImage(texId, Unset, Unset, Unset, Unset, Unset)
            .AddDepth(0, 5);

    public Entity CreateEntranceDoor(
        int xi, int yi, int y, int res, int sebId, int frame, int texId, int stepX, int stepZ, int dir) =>
        CreateOnGrid(EntityType.Base, xi, yi, y, stepX, stepZ)
            .AddSeb(res, sebId, frame, layer: -1)
            .AddImage(texId, Unset, Unset, Unset, Unset, Unset)
            .AddDepth(0, dir is Direction.RIGHT or Direction.DOWN ? 26 : 5)
            .AddDirection(dir);

    /// <summary>Ground to be seen beneath a chip for as long as the chip takes to pop up. Null when the table has no ground.</summary>
    public Entity? CreateDummyGround(int xi, int yi, int frameToDestroy)
    {
        // The ground's y is chosen so that y plus height is 1: a ground of height 3 lies at −2.
        // The extra depth of −1 sets it apart from ordinary chips, which default to 0.
        var ground = MapChipData.FirstDataCategoryOf(MapChipData.CATEGORY_GROUND);
        return ground == null ? null : CreateMapChip(
            xi, yi, 1 - ground.height, ground.res, ground.seb, 0, 0, ground.img, map.stepX, map.stepZ, animation: false, dataId: ground.id, extraDepth: -1)
            .AddGarbage(frameToDestroy);
    }

    /// <summary>
    /// Cell (3, 2) with steps of 24 stands at x 72 and z 48. The cell is stored as given, not
    /// worked out from the position.
    /// </summary>
    private Entity CreateOnGrid(int type, int xi, int yi, float y, int stepX, int stepZ) =>
        CreateEntity(type, isDraft: false).AddPosition(xi * stepX, y, yi * stepZ).AddCell(xi, yi);

    private static Entity AddChipExtras(Entity entity, int dataId, int limitLevel)
    {
        MapChipData data = Data.mapChipData[dataId];
        if (data.Check(MapChipData.FLAG_PARAMETER)) entity.AddParameter(Param.Create(data, limitLevel), null);
        if (data.Check(MapChipData.FLAG_MINING)) entity.AddMining(AppData.GetTimeMillis(), 0);
        FacilityData facility = data.facilityData;
        // All three conditions are needed for a facility component: the row must relate to a
        // facility, have a real one instead of the null row, and that facility must not opt out of
        // the component.
        if (data.relatedDataType == MapChipData.RELATED_DATA_FACILITY && facility != FacilityData.nullData
            && !facility.Check(FacilityData.FLAG_NO_FACILITY_COMPONENT))
            entity.Addfacility(facility.id, 0, 0);
        return entity;
    }
}
