/*
 * Draws a heart for one resident by finding their bed, projecting a point near it to the screen
 * and queueing the sprite for depth sorting; Update calls it for living partners.
 */
namespace ecs;

// The hearts over the beds of married people.
public sealed partial class FamilySystem
{
    private const int SymbolSize = 14;

    public void InsertMarriedSymbol(Entity resident)
    {
        // The land is read only once isLivingHouse has passed, so keep these checks in this order.
        if (!resident.hasResident || !resident.resident.isLivingHouse || AISystem.SearchBed(resident, resident.resident.land!.land) is not { } bed) return;
        PositionComponent position = bed.position;
        bool up = Direction.IsUpOrDown(bed.direction.dir);
        Pos pos = AppData.ToScreenPos(world_, position.x - 24, position.y + (up ? 19 : 18), position.z + (up ? 3 : -19));
        if (apdat_.IsInOffscreen(pos.x, pos.y, SymbolSize, SymbolSize))
            apdat_.InsertZSortObject(
                AppData.RSRES_GAME, bed.depth.depth + bed.depth.extra - 1, ResGame.MarriedHeart, pos.x, pos.y);
    }
}
