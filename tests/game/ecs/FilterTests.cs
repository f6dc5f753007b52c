/*
 * Checks which entities a Filter matches, when two filters are equal, and how they are written as
 * text. Components are given by number, and the And, Or and Nor lists must all hold for a match.
 * An empty And or Or list rules no entity out.
 */
namespace tests.ecs;

public class FilterTests
{
    private readonly World world_ = new("Test");

    [Fact]
    public void Lists_must_hold_together()
    {
        // The entity now has components 0 and 5, which the cases below rely on.
        Entity entity = world_.CreateEntity(EntityType.Base, isDraft: false).AddPosition(0, 0, 0).AddCell(0, 0);
        (IFilter, bool)[] cases =
        [
            (Filter.And(0, 5), true),
            (Filter.And(0, 1), false),
            (Filter.Or(1, 5), true),
            (Filter.Or(1, 2), false),
            (Filter.Nor(1), true),
            (Filter.Nor(1, 5), false),
            (Filter.And(0).Or(1, 5).Nor(30), true),
            (Filter.And(0).Or(1, 5).Nor(5), false),
            (Filter.And(), true),
            (Filter.Or(), true),
        ];
        foreach ((IFilter filter, bool expected) in cases)
            Assert.True(expected == filter.Matches(entity), filter.ToString());
        Assert.False(Filter.And().Matches(null));
    }

    [Fact]
    public void Equality_goes_by_lists_and_their_order()
    {
        Assert.Equal(Filter.And(0, 5), Filter.And(0, 5));
        Assert.NotEqual(Filter.And(0, 5), Filter.And(5, 0));
        // An empty Or list matches the same entities as none at all, yet makes the filters
        // unequal.
        Assert.NotEqual(Filter.And(0), Filter.And(0).Or());
        // Bits 0 and 5 give 1 + 32. For component 33 the bit wraps round to 1, so And(1) and
        // And(33) share a hash and only Equals tells them apart.
        Assert.Equal(33, Filter.And(0, 5).GetHashCode());
        Assert.Equal(Filter.And(1).GetHashCode(), Filter.And(33).GetHashCode());
        Assert.NotEqual(Filter.And(1), Filter.And(33));
    }

    [Fact]
    public void Text_form()
    {
        Assert.Equal("And(0, 5).Nor(30)", Filter.And(0, 5).Nor(30).ToString());
        Assert.Equal("And(Position).Or(Skill)", ((Filter)Filter.And(0).Or(51)).ToString(ComponentType.Names));
        Assert.Equal("Subset : And(5), 32", world_.GetSubSet(5).ToString());
    }
}
