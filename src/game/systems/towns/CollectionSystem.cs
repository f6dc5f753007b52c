/*
 * Queues shelves and exchanges their exhibits in the next update. Requests come from two events:
 * an exhibit's use count has grown, or the player has switched automatic replacement on, which
 * queues the shelves of all collectable houses. Update hands each request to ReplaceExhibit, which
 * tests whether the exhibit is worn, lets ChooseRow pick a piece in stock, and leaves the exchange
 * to Exhibit. Exhibit takes the piece out of the collection, resets the shelf's use count and puts
 * a newly created animal or product on the shelf.
 */
namespace ecs;

/// <summary>Replaces worn exhibits in houses with pieces of the player's collection, dear ones first, if the player has turned that on.</summary>
public sealed class CollectionSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem
{
    private const int TakeRate = 70;
    private const int SideAnimation = 297;

    private readonly List<ExhibitReplaceRequest> requests_ = [];

    public void Init(World world)
    {
        world.AddEventHandler<AddedExhibitUseCountEventArgs>(EventType.AddedExhibitUseCount, OnAddedExhibitUseCount);
        world.AddEventHandler<ChangedExhibitAutoReplaceSettingEventArgs>(EventType.ChangedExhibitAutoReplaceSetting, OnChangedSetting);
    }

    public bool NeedsUpdate(int frameCount) => enabled_;

    public void Update(int frameCount)
    {
        // Nothing called from here may add a request, since a list that grows while foreach walks
        // it throws.
        foreach (ExhibitReplaceRequest request in requests_) ReplaceExhibit(request.Shelf, request.Land);
        requests_.Clear();
    }

    public void AddRequest(Entity shelf, Entity land) => requests_.Add(new ExhibitReplaceRequest(shelf, land));

    /// <summary>Replaces an exhibit that visitors have looked at too often. Any other exhibit stays.</summary>
    public void ReplaceExhibit(Entity shelf, Entity land)
    {
        // Shelf or land may have gone since the request was made. A count equal to the limit is
        // still fine: with a limit of 50, the exhibit stays at 50 and goes at 51. A second request
        // for the same shelf ends here too, because the first has set the count to 0.
        if (shelf.IsNullOrDestroyed() || land.IsNullOrDestroyed() || AISystem.SearchExhibit(shelf) is not { } old
            || AISystem.GetExhibitWatchCountLimit(old) >= Param.GetValue(shelf, Param.UseCount) || ChooseRow(land.land.houseData.category) is not { } row)
            return;
        Exhibit(shelf, row);
        if (Config.DEBUG) Log.Info("展示物自動補充");
    }

    /// <summary>Puts a piece of the player's collection on a shelf, in place of what is there.</summary>
    public void Exhibit(Entity shelf, BaseData row)
    {
        ((IStock)row).SubStock(1);
        Param.SetValue(shelf, Param.UseCount, 0, force: true);
        // The old exhibit is destroyed before the new one is added, or the search for a child to
        // destroy could hit the new one.
        if (shelf.cell.children?.Find(child => child.hasProduct || child.hasMonster) is { } old) CellSystem.DestroyChild(shelf, old);
        CellSystem.AddChild(shelf, CreateExhibit(shelf, row));
    }

    /// <summary>A line for the question before what's on a shelf is lost. Empty when nothing is there, or visitors are tired of it.</summary>
    internal static string TellLoss(Entity shelf) =>
        AISystem.SearchExhibit(shelf) is { } shown && AISystem.GetExhibitWatchCountLimit(shown) >= Param.GetValue(shelf, Param.UseCount)
            ? "<br>" + Language.LT("<co=d94646><0> is lost.</co>", (shown.hasProduct ? shown.product.name : shown.monster.data.name)
                + (shown is { hasStock: true, stock.num: > 1 and var count } ? $" x {count}" : "")) : "";

    /// <summary>One of the dearest pieces that the player owns and that houses of this category exhibit.</summary>
    internal static BaseData? ChooseRow(int houseCategory)
    {
        int collection = houseCategory switch
        {
            HouseData.CATEGORY_INSECTARIUM => CollectionData.CATEGORY_INSECT,
            HouseData.CATEGORY_AQUARIUM => CollectionData.CATEGORY_FISH,
            HouseData.CATEGORY_MUSEUM => CollectionData.CATEGORY_ART,
            _ => -1,
        };
        BaseData[] rows = houseCategory == HouseData.CATEGORY_ZOO
            ? [.. Data.monsterData.Where(row => row is { isFound: true, stock: > 0 } && row.Check(MonsterData.FLAG_FOR_ZOO))
            .OrderByDescending(row => row.silverPrice)]
            : [.. Data.collectionData.Where(row => row is { isFound: true, stock: > 0 } && row.category == collection)
            .OrderByDescending(row => row.silverPrice)];
        // Walks from the dearest down and takes the first piece that hits. Of pieces at 900, 500
        // and 100, two misses lead to the one at 100, and three misses back to the one at 900.
        // Null when the player owns none that fits.
        return Array.Find(rows, _ => Random.Hits(TakeRate)) ?? rows.FirstOrDefault();
    }

    private Entity CreateExhibit(Entity shelf, BaseData row)
    {
        (float x, float y, float z) = (shelf.position.x, shelf.position.y, shelf.position.z);
        if (row is MonsterData)
        {
            Entity animal = world_.CreateAnimal(x, y + 10, z, Direction.DOWN, row.id, feed: null, 1, 1, maxLevel: 1, 0, areaIndexX: 0, areaIndexY: 0,
                isDraft: false);
            animal.monster.flag |= MonsterComponent.FLAG_KEPT;
            AISystem.ForgetYields(animal);
            AISystem.ChangeState(animal, MonsterComponent.STATE_IDLE, 0);
            return animal;
        }
        bool isSideways = shelf.hasDirection && Direction.IsRightOrLeft(shelf.direction.dir);
        int category = ((CollectionData)row).category;
        (y, z) = category == CollectionData.CATEGORY_ART ? (y + 19, z - 4) : (y + 15, z);
        Entity exhibit = world_.CreateProduct(x - 6, y, z, (int)DataTypes.Collection, row.id, 1);
        if (category == CollectionData.CATEGORY_INSECT && shelf.hasDirection)
        {
            // On a sideways shelf the insect ends at x and z - 4, as this undoes the - 6 above;
            // otherwise it stays at x - 6 and goes to z + 3.
            exhibit.position.x += isSideways ? 6 : 0;
            exhibit.position.z += isSideways ? -4 : 3;
        }
        else if (category == CollectionData.CATEGORY_ART && isSideways) exhibit.seb.id = SideAnimation;
        return exhibit;
    }

    /// <summary>
    /// 1 means off; any other value, also 0, means on.
    /// </summary>
    private static bool IsAutoReplaced() => apdat_.sysSave.ints![AppData.SYSSAVEI_EXHIBIT_AUTO_REPLACE] != 1;

    private void OnAddedExhibitUseCount(AddedExhibitUseCountEventArgs e)
    {
        if (IsAutoReplaced()) AddRequest(e.Shelf, e.Land);
    }

    private void OnChangedSetting(ChangedExhibitAutoReplaceSettingEventArgs e)
    {
        if (!e.Enabled) return;
        LandSystem lands = world_.GetSystem<LandSystem>();
        // Shelves worn before the switch would otherwise wait for their next use; ReplaceExhibit
        // sorts out those that aren't worn.
        foreach (Entity land in world_.GetSubSet(ComponentType.Land))
            if (land.land.houseData.Check(HouseData.FLAG_COLLECTABLE))
                foreach (Entity shelf in lands.GetMapChips(land, [MapChipData.CATEGORY_EXHIBITION_SHELF]))
                    AddRequest(shelf, land);
    }

    private readonly record struct ExhibitReplaceRequest(Entity Shelf, Entity Land);
}
