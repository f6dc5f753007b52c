namespace ecs;

// What the assistant says about a building site, a field, a house or a place in nature that the player has touched.
public sealed partial class InfoSystem
{
    /// <summary>A tree is touched at its crown, which is drawn over the cells behind it.</summary>
    private const int CrownHeight = 36, CrownStep = 12;

    private void OnPlaceTouch(Vector2D<int> touch, Vector2D<int> cell, Entity? chip)
    {
        if (chip != null && (chip.mapChip.data.type == MapChipData.TYPE_HIDE || IsUnderFog(chip)
            || chip.cell.SearchChildHasMapChipTypeOf(MapChipData.TYPE_HIDE) != null)) return;
        LandComponent? house = world_.GetSystem<LandSystem>().SearchLand(cell.x, cell.y)?.land;
        // The first pieces of a new house are its floor and its border: the assistant names the house instead.
        if (chip is { hasConstruction: true })
            Tell(DestructSystem.GivesAllBack(chip) ? "Planned: <0>. Until work begins, Demolish gives back all it cost."
                : "Going up: <0>. Whoever is free lends a hand.",
                house is { isHouseSetupFinished: false, houseData.name: { } name } ? name : DestructSystem.GetMeant(chip).name);
        else if (chip?.mapChip.data.type == MapChipData.TYPE_FARMING)
            Tell("<0>: farmers reap it in the afternoon, others now and then.", chip.mapChip.data.name);
        else if (house != null)
        {
            string names = Language.Enumerate([.. house.residents.Where(e => e.IsAlive()).Select(e => e.human.name)]);
            if (names != "") Tell(LacksGuestBed(house) ? "Home of <0>. Others can move in when it has a free Guest Bed." : "Home of <0>", names);
            // Brings the house's front corner into view: the button that opens the house's menu is there.
            if (house.isHouseSetupFinished
                && MapSystem.GetMapChip(world_.map, house.xi + house.width - 1, house.yi + house.height - 1, building: true) is { isDestroyed: false } corner)
                KeepInSight(corner);
        }
        else if (FindNature(touch, chip) is { } place && GetYield(place) is { Length: > 0 } yield)
            Tell("You find <0> here. Gatherers and explorers bring it home.", yield);
    }

    /// <summary>Whether the house has room for a lodger but no free guest bed. An ordinary bed belongs to the owner.</summary>
    private static bool LacksGuestBed(LandComponent house) =>
        !house.isFull && !house.furnitures.Exists(bed => bed.IsAlive() && bed.hasFacility && FacilitySystem.AwaitsLodger(bed));

    private void Tell(string text, string what) => AddPopupBar(CreateAssistCommentBar(Language.LT(text, what)));

    private Entity? FindNature(Vector2D<int> touch, Entity? chip)
    {
        MapComponent map = world_.map;
        for (int dy = 0; dy <= CrownHeight; dy += CrownStep)
        {
            Vector2D<int> cell = Coordinate.IsometricToCellLocation(touch.x, touch.y + dy, map.stepX, map.stepZ);
            if (MapSystem.GetMapChip(map, cell.x, cell.y, building: true) is { isDestroyed: false, hasMapChip: true } ground
                && MaterialSystem.HasNatureChild(ground))
                return ground;
        }
        return chip?.mapChip.data.category == MapChipData.CATEGORY_WATER && MaterialSystem.CanGather(chip) ? chip : null;
    }

    private static string GetYield(Entity place)
    {
        int[] points = AISystem.GetTerrainData(place).materialPoints ?? [];
        return Language.Enumerate([.. Data.materialData.Take(points.Length).Where((row, type) => row != null && points[type] > 0).Select(row => row!.name)]);
    }
}
