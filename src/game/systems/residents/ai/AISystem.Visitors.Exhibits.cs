namespace ecs;

// What is on show, and what looking costs.
public sealed partial class AISystem
{
    /// <summary>The thing or animal on an exhibition shelf.</summary>
    public static Entity? SearchExhibit(Entity shelf) =>
        shelf.cell.children?.Find(child => child.IsAlive() && (child.hasProduct || child.hasMonster));

    public static int GetExhibitWatchCountLimit(Entity exhibit) =>
        exhibit.hasProduct ? (exhibit.product.data as CollectionData)?.watchCountLimit ?? 0
        : exhibit.hasMonster ? Define.ANIMAL_WATCH_COUNT_LIMIT : 0;

    /// <summary>What an exhibit is worth to visitors, in hundredths of a silver coin. It's little once they have looked at the exhibit too often.</summary>
    public static int GetExhibitSilverPrice(Entity shelf)
    {
        if (SearchExhibit(shelf) is not { } exhibit) return 0;
        if (GetExhibitWatchCountLimit(exhibit) < Param.GetValue(shelf, Param.UseCount))
            return Define.EXHIBITION_SHELF_PRICE_THAT_EXCEEDED_WATCH_COUNT_LIMIT;
        return exhibit.hasProduct ? (exhibit.product.data as CollectionData)?.silverPrice ?? 0 : exhibit.monster.data.silverPrice;
    }
}
