/*
 * Checks what an entity does with its components: adding, changing, removing, cloning, and what
 * remains readable after Destroy. Listen records the events in events_ as a sign and a type
 * number. Several tests hold on to an entity or component after its removal, because the storage
 * behind them is reused, and they pin down when old holders may still read and when an object
 * already belongs to someone else.
 */
namespace tests.ecs;

public class EntityTests
{
    private readonly World world_ = new("Test");
    private readonly List<string> events_ = [];

    [Fact]
    public void Occupied_slot_keeps_its_component_and_change_replaces_it()
    {
        Entity entity = Listen(world_.CreateEntity(EntityType.Base, isDraft: false));
        var first = new SpeedComponent();
        var second = new SpeedComponent();
        // Change on an empty slot counts as an addition, while Add on an occupied one does nothing
        // and raises no event. That leaves +1 from this line and ~1 from the next Change.
        entity.Change(ComponentType.Speed, first).Add(ComponentType.Speed, second);
        Assert.Same(first, entity.speed);
        entity.Change(ComponentType.Speed, second);
        Assert.Same(second, entity.speed);
        Assert.Equal(["+1", "~1"], events_);
    }

    [Fact]
    public void Destruction_removes_the_components_in_order_once_while_the_entity_still_lives()
    {
        Entity entity = world_.CreateEntity(EntityType.Base, isDraft: false).AddAI(0).AddCell(1, 2).AddPosition(1, 2, 3);
        // Marks an event as late if the entity already counts as destroyed while its components
        // are being removed.
        entity.OnComponentRemoved += (e, type, _) => events_.Add(type + (e.isDestroyed ? " late" : ""));
        entity.Destroy();
        entity.Destroy();
        // The components leave by rising type number, not in the order they were added, and the
        // second Destroy raises nothing.
        Assert.Equal(["0", "5", "28"], events_);
        Assert.True(entity.isDestroyed);
        Assert.True(entity.IsNullOrDestroyed());
        Assert.Null(world_.GetEntity(entity.id));
    }

    [Fact]
    public void What_is_added_during_destruction_can_be_read()
    {
        Entity entity = world_.CreateEntity(EntityType.Base, isDraft: false).AddCell(1, 2);
        // The component is added in the middle of Destroy, and reading it afterwards must still
        // work.
        entity.OnComponentRemoved += (e, _, _) => e.AddAI(0);
        entity.Destroy();
        Assert.NotNull(entity.GetComponent(ComponentType.AI));
    }

    [Fact]
    public void The_destroyed_and_what_comes_after_them_hold_nothing_in_common()
    {
        Entity gone = world_.CreateEntity(EntityType.Base, isDraft: false).AddPosition(1, 2, 3);
        Entity other = world_.CreateEntity(EntityType.Base, isDraft: false).AddCell(1, 2);
        gone.Destroy();
        other.Destroy();
        Entity next = world_.CreateEntity(EntityType.Base, isDraft: false).AddSpeed(0, 0, 0);
        // The new entity's component must not show through the destroyed one.
        Assert.Null(gone.GetComponent(ComponentType.Speed));
        // Brings the destroyed entity back under its own id; its new cell must belong to it alone.
        gone.Reuse(gone.id).AddCell(5, 6);
        Assert.Null(next.GetComponent(ComponentType.Cell));
        Assert.Null(other.GetComponent(ComponentType.Cell));
        Assert.Equal(5, gone.cell.xi);
        // Clearing the revived entity must not strip the one that was made after it.
        gone.RemoveAll();
        Assert.True(next.hasSpeed);
    }

    [Fact]
    public void Whoever_destroys_an_entity_may_still_read_what_it_held()
    {
        Entity gone = world_.CreateEntity(EntityType.Base, isDraft: false).AddPosition(1, 2, 3);
        PositionComponent place = gone.position;
        gone.Destroy();
        Entity next = world_.CreateEntity(EntityType.Base, isDraft: false).AddPosition(4, 5, 6);
        // After Destroy the component isn't handed out straight away, so the reference taken
        // before keeps its values. RemoveHuman differs: a test below gets the same object back at
        // once.
        Assert.NotSame(place, next.position);
        Assert.Equal(3, place.z);
    }

    [Fact]
    public void Empty_lists_of_types()
    {
        Entity entity = world_.CreateEntity(EntityType.Base, isDraft: false).AddCell(0, 0);
        // An empty list asks for nothing, so all of it is there, but there is also nothing in it
        // that could be found.
        Assert.True(entity.ContainsAll([]));
        Assert.False(entity.ContainsAny([]));
        Assert.True(entity.ContainsAny([ComponentType.Speed, ComponentType.Cell]));
        Assert.False(entity.ContainsAll([ComponentType.Speed, ComponentType.Cell]));
    }

    [Fact]
    public void Clone_has_copies_of_the_components()
    {
        Entity entity = world_.CreateEntity(EntityType.Base, isDraft: false).AddPosition(1, 2, 3).AddColor(10, 20, 30, 200);
        Entity clone = entity.Clone(world_, isDraft: false);
        // A clone that isn't a draft takes the next free id.
        Assert.Equal(entity.id + 1, clone.id);
        Assert.NotSame(entity.position, clone.position);
        Assert.Equal((1, 3), (clone.position.x, clone.position.z));
        Assert.Equal((10, 20, 30, 200), (clone.color.r, clone.color.g, clone.color.b, clone.color.a));
        Assert.False(clone.hasCell);
        Assert.True(entity.Clone(world_, isDraft: true).isDraft);
    }

    [Fact]
    public void Removed_components_are_handed_out_again_with_what_the_adder_leaves()
    {
        Entity first = world_.CreateEntity(EntityType.Base, isDraft: false).AddHuman([1], [2], [3], [4], "Ada", 5, 1, 0, imgIds: [6]);
        HumanComponent human = first.human;
        human.awakeTimer = 7;
        human.flag = 1;
        first.RemoveHuman();
        Entity second = new World("Other").CreateEntity(EntityType.Base, isDraft: false).AddHuman([1], [2], [3], [4], "Bo", 6, 0, 0, imgIds: [6], staffId: 9);
        // The removed component goes straight to the next AddHuman, even in another world, so
        // nobody should keep using it after the removal.
        Assert.Same(human, second.human);
        // The adder sets name, flag and staffId anew but leaves awakeTimer, so the 7 of the former
        // owner is still there.
        Assert.Equal(("Bo", 0, 9, 7), (human.name, human.flag, human.staffId, human.awakeTimer));
        // There is no human left to remove here. If this call put the component aside again, the
        // next adder would get the one that the second entity is using.
        first.RemoveHuman();
        Assert.NotSame(human, first.AddHuman([1], [2], [3], [4], "Cy", 6, 0, 0, imgIds: [6]).human);
    }

    [Fact]
    public void Adders_fill_what_is_missing()
    {
        Entity e = world_.CreateEntity(EntityType.Base, isDraft: false);
        // Missing arrays become usable ones: the residents hold a single null, and the territory
        // consists of the entity passed in.
        e.AddLand(1, 0, 0, 0, 0, 1, 1, 0, residents: null, furnitures: null).Addtown(1, 0, 0, 1, 1, e, territoryChips: null, 3, name: "T", lossCount: 0, 0);
        e.AddImage(null, [4]).AddEquip(null).AddMapChip(3).AddQueue(1, 2, 3, 4, 5).AddBattle(null, null);
        Assert.Equal([null!], e.land.residents);
        Assert.False(e.land.hasOwner);
        Assert.Equal([e], e.town.territoryChips);
        Assert.Equal([-1], e.image.texIds);
        Assert.Equal([-1], e.image.texHList);
        Assert.Equal([4], e.image.resIds);
        Assert.Equal(5, e.equip.dataIds.Length);
        // No visitor is written as -1, not as 0, which is a valid entity id.
        Assert.Equal([-1, -1, -1, -1, -1], e.mapChip.visitingHumanIds_);
        Assert.Equal((-1, -1, false, 5), (e.queue.queueDirection_, e.queue.queueIndex_, e.queue.queueing_, e.queue.queueWiatFrame_));
        Assert.Empty(e.battle.opponentQueue);
    }

    [Fact]
    public void Tags_are_shared()
    {
        Entity first = world_.CreateEntity(EntityType.Base, isDraft: false).AddVisible();
        Entity second = world_.CreateEntity(EntityType.Base, isDraft: false).AddVisible();
        // A tag carries no data of its own for an entity, so both hold one object; whether an
        // entity has it is kept per entity.
        Assert.Same(first.visible, second.visible);
        first.RemoveVisible();
        Assert.False(first.hasVisible);
        Assert.True(second.hasVisible);
    }

    /// <summary>
    /// Returns the entity so the call can wrap its creation. Components added before that are not
    /// recorded.
    /// </summary>
    private Entity Listen(Entity entity)
    {
        entity.OnComponentAdded += (_, type, _) => events_.Add("+" + type);
        entity.OnComponentRemoved += (_, type, _) => events_.Add("-" + type);
        entity.OnComponentChanged += (_, type, _, _) => events_.Add("~" + type);
        return entity;
    }
}
