/*
 * Checks the order in which an EntitySet keeps its members, which depends on how freed places are
 * reused, and that it behaves as a set under many random changes. Make supplies entities with
 * distinct ids from one world, and AssertOrder compares the span, the walk and the first member
 * with one expected order.
 */
namespace tests.ecs;

public class EntitySetTests
{
    private readonly World world_ = new("Test");

    [Fact]
    public void Freed_places_are_taken_again_last_freed_first()
    {
        var set = new EntitySet();
        Entity[] e = Make(7);
        foreach (Entity entity in e[..5]) set.Add(entity);
        set.Remove(e[1]);
        set.Remove(e[3]);
        set.Add(e[5]);
        set.Add(e[6]);
        // Removing e[1] and then e[3] frees places 1 and 3. The last one freed is filled first, so
        // e[5] goes to place 3 and e[6] to place 1.
        AssertOrder(set, e[0], e[6], e[2], e[5], e[4]);
        Assert.True(set.Contains(e[5]));
        Assert.False(set.Contains(e[1]));
        Assert.Equal(5, set.Count);
    }

    [Fact]
    public void Set_starts_at_the_front_again_when_the_last_has_left_but_a_table_does_not()
    {
        Entity[] e = Make(4);
        Entity[] After(EntitySet set)
        {
            set.Add(e[0]);
            set.Add(e[1]);
            set.Remove(e[0]);
            set.Remove(e[1]);
            set.Add(e[2]);
            set.Add(e[3]);
            return set.ToArray();
        }
        // The emptied set forgets its freed places and fills from 0. The table remembers them, and
        // as place 1 was freed last, e[2] lands there and e[3] in place 0.
        Assert.Equal([e[2], e[3]], After(new EntitySet()));
        Assert.Equal([e[3], e[2]], After(new EntitySet(restartsWhenEmpty: false)));
    }

    [Fact]
    public void Keeps_its_members_through_thousands_of_changes()
    {
        var set = new EntitySet();
        var expected = new HashSet<Entity>();
        Entity[] e = Make(500);
        // The fixed seed repeats the same changes on each run, so a failure can be reproduced.
        var random = new System.Random(3);
        for (int i = 0; i < 20000; i++)
        {
            Entity entity = e[random.Next(e.Length)];
            // Add and Remove must also report whether they changed anything, as HashSet does.
            if (random.Next(2) == 0) Assert.Equal(expected.Add(entity), set.Add(entity));
            else Assert.Equal(expected.Remove(entity), set.Remove(entity));
        }
        Assert.Equal(expected.Count, set.Count);
        Assert.True(expected.SetEquals(set.ToArray()));
        foreach (Entity entity in expected) Assert.Same(entity, set.Get(entity.id));
    }

    [Fact]
    public void Entities_that_leave_during_a_walk_are_not_met()
    {
        var set = new EntitySet();
        Entity[] e = Make(4);
        foreach (Entity entity in e) set.Add(entity);
        var met = new List<Entity>();
        foreach (Entity entity in set)
        {
            met.Add(entity);
            // The first removal happens while the walk is at e[0]; later ones find nothing to
            // remove. The walk goes on past the gap to e[3] and doesn't throw.
            set.Remove(e[2]);
        }
        Assert.Equal([e[0], e[1], e[3]], met);
    }

    /// <summary>
    /// Needs at least one expected entity, since it also looks at the first.
    /// </summary>
    private static void AssertOrder(EntitySet set, params Entity[] expected)
    {
        Assert.Equal(expected, set.Span.ToArray());
        var walked = new List<Entity>();
        foreach (Entity entity in set) walked.Add(entity);
        Assert.Equal(expected, walked);
        Assert.Same(expected[0], set.First);
    }

    private Entity[] Make(int count)
    {
        var entities = new Entity[count];
        for (int i = 0; i < count; i++) entities[i] = world_.CreateEntity(EntityType.Base, isDraft: false);
        return entities;
    }
}
