/*
 * Checks how a world keeps its entities: ids, places in the table, the recycling of marks, and the
 * subsets that follow entities by their components. Listen writes the subset events into events_
 * as a name, a sign and a component type number, so a test can compare the exact order of what was
 * heard. Subsets and listeners are mostly set up before the entities change, because only later
 * events are recorded. The two tests on marks build their own world with a GarbageSystem, whose
 * pass makes destroyed marks available again.
 */
namespace tests.ecs;

public class EntityManagerTests
{
    private readonly World world_ = new("Test");
    private readonly List<string> events_ = [];

    [Fact]
    public void A_mark_serves_again_as_another_entity_from_the_next_pass_on()
    {
        var world = new World("Test");
        world.AddSystem(new GarbageSystem(world));
        Subset moving = world.GetSubSet(ComponentType.Speed);
        Entity first = world.entityManager.CreateMark().AddSpeed(1, 0, 0);
        long id = first.id;
        first.On(Entity.FLAG_NOT_SERIALIZE);
        // Would fail at the AddSpeed on the second mark if listeners outlived the destruction.
        first.OnComponentAdded += (_, _, _) => Assert.Fail("Somebody still listens to the old one.");
        first.Destroy();
        // Until the pass has run, a destroyed mark is not handed out, so whoever still holds it
        // doesn't see it turn into another.
        Assert.NotSame(first, world.entityManager.CreateMark());
        world.Update(0);
        Entity second = world.entityManager.CreateMark();
        Assert.Same(first, second);
        Assert.Equal(0, moving.count);
        second.AddSpeed(2, 0, 0);
        // The object is the same but its id is new, and the old id must lead nowhere.
        Assert.Null(world.GetEntity(id));
        Assert.Same(second, world.GetEntity(second.id));
        Assert.False(second.isDestroyed || second.Check(Entity.FLAG_NOT_SERIALIZE));
        // The subset holds the reused mark once, with no trace of its first life.
        Assert.Same(second, Assert.Single(moving.entities));
    }

    [Fact]
    public void A_mark_that_is_destroyed_twice_or_given_something_later_serves_as_one_new_mark()
    {
        var world = new World("Test");
        world.AddSystem(new GarbageSystem(world));
        // Destroys the mark a second time from within its own destruction.
        world.GetSubSet(ComponentType.Speed).OnEntityRemoved += (e, _, _) => e.Destroy();
        Entity first = world.entityManager.CreateMark().AddSpeed(1, 0, 0).AddPosition(1, 2, 3);
        first.Destroy();
        // Gives the mark a component after its destruction, which must not show in its next life.
        first.AddPosition(4, 5, 6);
        world.Update(0);
        Entity second = world.entityManager.CreateMark(), third = world.entityManager.CreateMark();
        Assert.Same(first, second);
        // Had the mark been put aside twice, the third would be the same object as the second.
        Assert.NotSame(second, third);
        // The mask is read before AddPosition runs, so 0 shows that the late position is gone. The
        // 7 shows that it didn't keep the slot occupied, as Add leaves a component that is already
        // there.
        Assert.Equal((0UL, 7f), (second.componentMask, second.AddPosition(7, 0, 0).position.x));
    }

    [Fact]
    public void Ids_rise_and_drafts_take_none()
    {
        Entity first = Make();
        Entity draft = world_.CreateEntity(EntityType.Base, isDraft: true);
        Entity second = Make();
        first.Destroy();
        // The draft gets -1 and uses up no number, and the id 0 of the destroyed entity isn't
        // given out again.
        Assert.Equal((0, -1, 1, 2), (first.id, draft.id, second.id, Make().id));
        // Counts the second entity and the one made inside the assertion above; the draft is not
        // in the table.
        Assert.Equal(2, world_.entityManager.entitiesCount);
        Assert.True(world_.IsNullOrDestroyed(-1));
        var error = Assert.Throws<InvalidOperationException>(() => world_.CreateEntity(7, isDraft: false));
        Assert.Equal("Entity type (7) is undefined.", error.Message);
    }

    [Fact]
    public void Newcomers_take_the_freed_place_in_table_and_subsets()
    {
        Entity a = Make().AddCell(0, 0);
        Entity b = Make().AddCell(0, 0);
        Entity c = Make().AddCell(0, 0);
        Subset cells = world_.GetSubSet(ComponentType.Cell);
        b.Destroy();
        Entity d = Make().AddCell(0, 0);
        Assert.Equal([a, d, c], world_.entityManager.entities.ToArray());
        Assert.Equal([a, d, c], cells.Span.ToArray());
        // This subset is made only now, so it is filled from the table and takes over its order.
        Assert.Equal([a, d, c], world_.GetSubSet(Filter.And(ComponentType.Cell).Nor(ComponentType.Speed)).Span.ToArray());
        Assert.Same(a, cells.entity);
    }

    [Fact]
    public void Equal_filters_share_one_subset()
    {
        Subset subset = world_.GetSubSet(Filter.And(0, 5));
        Assert.Same(subset, world_.GetSubSet(Filter.And(0, 5)));
        // The order of the types is part of a filter, so these two are different subsets although
        // they match the same entities.
        Assert.NotSame(subset, world_.GetSubSet(Filter.And(5, 0)));
        Assert.Same(world_.GetSubSet(5), world_.GetSubSet(Filter.And(5)));
        Assert.Equal(3, world_.entityManager.subsetsCount);
    }

    [Fact]
    public void Subsets_hear_of_every_component_event_after_which_they_match()
    {
        Listen("pos", world_.GetSubSet(ComponentType.Position));
        Entity entity = Make().AddPosition(0, 0, 0).AddSpeed(1, 1, 1);
        entity.RemoveSpeed().RemovePosition();
        // Position is 0 and Speed 1. Removing Speed is heard as pos+1, because the entity still
        // matches afterwards: the sign tells whether it matches after the event, not whether a
        // component came or went.
        Assert.Equal(["pos+0", "pos+1", "pos+1", "pos-0"], events_);
    }

    [Fact]
    public void Invisible_entities_leave_and_rejoin()
    {
        Subset shown = world_.GetSubSet(Filter.Nor(ComponentType.Invisible));
        Listen("", shown);
        Entity entity = Make();
        // An entity without components is in no subset yet, even where the filter asks for
        // nothing; its first component brings it in.
        Assert.Equal(0, shown.count);
        entity.AddPosition(0, 0, 0).AddInvisible().RemoveInvisible();
        Assert.Equal(["+0", "-30", "+30"], events_);
        entity.Destroy();
        // Losing its position doesn't break a filter that only excludes Invisible, so the entity
        // is still listed after its destruction.
        Assert.Equal([entity], shown.Span.ToArray());
    }

    [Fact]
    public void Destruction_leads_through_the_subsets_type_by_type()
    {
        Listen("a", world_.GetSubSet(ComponentType.Position));
        Listen("b", world_.GetSubSet(ComponentType.Cell));
        Entity entity = Make().AddPosition(0, 0, 0).AddCell(0, 0);
        events_.Clear();
        entity.Destroy();
        // Position goes first, and the cell subset hears of it as b+0 since the entity still has
        // its cell; then Cell goes as b-5.
        Assert.Equal(["a-0", "b+0", "b-5"], events_);
    }

    [Fact]
    public void Whoever_begins_to_listen_hears_of_the_next_destruction()
    {
        // Asked for before any entity lives, so the later listeners join subsets that already
        // exist.
        Subset cells = world_.GetSubSet(ComponentType.Cell), still = world_.GetSubSet(Filter.And(ComponentType.Cell).Nor(ComponentType.Position));
        void Live() => Make().AddPosition(0, 0, 0).AddCell(0, 0).Destroy();
        Live();
        cells.OnEntityRemoved += (_, type, _) => events_.Add("cell-" + type);
        Live();
        still.OnEntityAdded += (_, type, _) => events_.Add("still+" + type);
        Live();
        // The first life is not heard by anyone. In the third, the entity matches the second
        // subset for a moment, after Position has gone and before Cell goes.
        Assert.Equal(["cell-5", "still+0", "cell-5"], events_);
        // The destruction nobody listened to has left nothing behind either.
        Assert.Equal((0, 0), (cells.count, still.count));
    }

    [Fact]
    public void Changed_components_reach_subsets_without_the_entity()
    {
        int changes = 0;
        // The entity below never has a Cell, yet the subset passes on the change of its Speed.
        world_.GetSubSet(ComponentType.Cell).OnEntityComponentChanged += (_, _, _, _) => changes++;
        Make().AddSpeed(0, 0, 0).Change(ComponentType.Speed, new SpeedComponent());
        Assert.Equal(1, changes);
    }

    [Fact]
    public void Destroys_many_but_one_and_all()
    {
        Entity[] e = [Make(), Make(), Make(), Make()];
        e[0].Destroy();
        // The list may hold destroyed entities and nulls; the second argument is spared.
        world_.DestroyEntities([e[0], null, e[1], e[2]], e[2]);
        Assert.True(e[1].isDestroyed);
        Assert.True(e[2].IsAlive());
        // Ids that belong to nobody are passed over.
        world_.DestroyEntity(-1);
        world_.DestroyEntity(99);
        world_.DestroyEntity(e[2].id);
        Assert.True(e[2].isDestroyed);
        // Makes a subset, so that the count of 0 below means something.
        world_.GetSubSet(0);
        world_.entityManager.DestroyAllEntities();
        Assert.Equal((0, 0), (world_.entityManager.entitiesCount, world_.entityManager.subsetsCount));
        // Ids go on after everything is destroyed: 0 to 3 were used, so 4 comes next.
        Assert.Equal(4, Make().id);
    }

    [Fact]
    public void Refuses_entities_of_another_world()
    {
        Entity stranger = new World("Battle").CreateEntity(EntityType.Base, isDraft: false);
        var error = Assert.Throws<ArgumentException>(() => world_.entityManager.AddEntity(stranger, isDraft: false));
        // Compares only the beginning, as ArgumentException can append a parameter name to its
        // message.
        Assert.StartsWith(
            "Attempted to add entity to another world. This EntityManager's world is Test. Entity's world is Battle.", error.Message);
    }

    private Entity Make() => world_.CreateEntity(EntityType.Base, isDraft: false);

    private void Listen(string name, Subset subset)
    {
        subset.OnEntityAdded += (_, type, _) => events_.Add(name + "+" + type);
        subset.OnEntityRemoved += (_, type, _) => events_.Add(name + "-" + type);
    }
}
