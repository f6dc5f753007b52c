using static ecs.HumanComponent;

namespace ecs;

// What residents and visitors do alike in a shop.
public sealed partial class AISystem
{
    private static class CustomerStep
    {
        public const int Go = 0, OnTheWay = 1, AtDoor = 2, MovingOn = 3, AtGoods = 4, InQueue = 5, AtTill = 6, Calling = 7,
            Served = 8, Handing = 9, Paying = 10, Paid = 11, Leaving = 12, OnTheWayOut = 13, Outside = 14;
    }

    /// <summary>How far from a till people stand.</summary>
    private const int TillDistance = 10;

    /// <summary>The till of a house. One that needs no clerk comes first, wherever it stands, so that nobody waits for a clerk at another.</summary>
    internal static Entity? GetTill(Entity? land) =>
        land.IsAlive() && land.land.furnitures.Find(furniture => IsTill(furniture) && IsAutoService(furniture)) is { } honest
        ? honest : SearchInLand(land, MapChipData.TYPE_FURNITURE, MapChipData.CATEGORY_REGISTER);

    private static Entity? GetEntrance(Entity? land) =>
        SearchInLand(land, MapChipData.TYPE_ENTRANCE, MapChipData.CATEGORY_ENTRANCE);

    private static Vector2D<int> GetFront(Entity till) => GetSide(till, Direction.Invert(till.direction.dir));

    private static Vector2D<int> GetBack(Entity till) => GetSide(till, till.direction.dir);

    private static Vector2D<int> GetSide(Entity till, int dir) => new(
        (int)(till.position.x + TillDistance * Direction.OFFSETS[dir].x), (int)(till.position.z + TillDistance * Direction.OFFSETS[dir].y));

    private static bool IsAutoService(Entity? till) =>
        till is { isDestroyed: false, hasFacility: true } && till.facility.data.Check(FacilityData.FLAG_AUTO_SERVICE);

    private static void GoToFront(Entity e, Entity till)
    {
        Vector2D<int> front = GetFront(till);
        e.ai.AddCommandMoveRoute(front.x, front.y);
    }

    private static void Queue(Entity e, Entity target) =>
        e.ai.AddCommandQueue(target.mapChip.dataId, target.cell.xi, target.cell.yi, time: -1);

    /// <summary>Whoever waits where a till was until its house was moved gets out of the line, and isn't called any more.</summary>
    private static bool HasLostQueue(Entity e) => !e.hasQueue && e.ai.scripts.Count == 0;

    private static void LeaveQueue(Entity e)
    {
        if (e.hasQueue) e.RemoveQueue();
    }

    /// <summary>One unit of what a shelf offers.</summary>
    private static Entity? TakeUnit(Entity goods) => StockSystem.PopStock(goods, 1, count => goods.world.CreateProduct(
        goods.position.x, goods.position.y, goods.position.z, goods.product.dataType, goods.product.dataId, count));

    private static void HoldProduct(Entity e, Entity unit)
    {
        unit.Hide();
        unit.position.parent = e;
        e.human.imgIds[IMG_LIFT] = GetLiftImg(unit);
    }

    private static void PutOnTill(Entity unit, Entity till)
    {
        Detach(unit);
        unit.position.Set(till.position.x, till.position.y + till.mapChip.data.height, till.position.z);
    }

    /// <summary>The till's staff, else the shop's owner.</summary>
    private static Entity? GetClerk(Entity facility, Entity land) =>
        facility.facility?.GetFirstStaff() is { isDestroyed: false } staff ? staff : land.land.owner;

    private static bool IsAtTill(Entity clerk) => clerk.ai.state is STATE_STAND_BEHIND_REGI or STATE_BILLING;

    /// <summary>Money lies on the floor until somebody takes it to a coin box.</summary>
    private static void DropCoins(Entity e, ItemData? coin, int amount)
    {
        if (coin == null || amount < 1) return;
        LayDown(e.world.CreateProduct(e.position.x, 0, e.position.z, (int)DataTypes.Item, coin.id, amount));
    }

    /// <summary>What residents and visitors pay in a shop; for the player it's <see cref="AppData.GetTownPrice"/>.</summary>
    public static int GetCustomerPrice(Entity product) => product.product.GetPrice(SellTarget.Customer);
}
