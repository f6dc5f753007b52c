/*
 * Checks how a world's entities are saved: the layout of the bytes, the references between
 * entities, and recovery from bad data. SaveEntities has to call UpdateSerializationEntities
 * before Serialize, which throws otherwise. LoadEntities clears the same world and reads into it,
 * so entities have to be fetched again by id after a load.
 */
namespace tests.ecs;

public class WorldSaveTests
{
    private readonly World main_;

    public WorldSaveTests()
    {
        Worlds.Reset();
        main_ = Worlds.Instance.Main;
    }

    [Fact]
    public void Layout_of_small_worlds()
    {
        Assert.Equal(new byte[12], SaveEntities(main_));
        main_.CreateEntity(EntityType.Base, isDraft: false);
        // A long and an int come first, both 1 here and so set only in their last bytes, 7 and 11.
        // The entity's type follows at 12. The byte at 22 holds ComponentType.Counts, and that
        // many zero bytes end the data.
        byte[] expected = new byte[23 + ComponentType.Counts];
        expected[7] = 1;
        expected[11] = 1;
        expected[22] = ComponentType.Counts;
        Assert.Equal(expected, SaveEntities(main_));
    }

    [Fact]
    public void Saving_needs_the_entities_taken_before() =>
        Assert.Throws<InvalidOperationException>(() => main_.entityManager.Serialize(new ByteArrayOutputStream()));

    [Fact]
    public void Read_back_world_gives_the_same_bytes_and_keeps_its_references()
    {
        Entity first = Make(), unsaved = Make(), last = Make();
        unsaved.On(Entity.FLAG_NOT_SERIALIZE);
        // The position refers to an entity that is saved, the cell to one that isn't. After the
        // load the first reference holds, the second is null, and the children keep only last.
        first.AddPosition(1, 2, 3, parent: last).AddCell(4, 5, unsaved);
        first.cell.children.AddRange([unsaved, last]);
        last.AddSpeed(1, 0, 0);
        byte[] saved = SaveEntities(main_);

        LoadEntities(saved);
        first = main_.GetEntity(first.id)!;
        Assert.Equal(2, main_.entityManager.entitiesCount);
        Assert.Same(main_.GetEntity(last.id), first.position.parent);
        Assert.Null(first.cell.parent);
        Assert.Equal([main_.GetEntity(last.id)!], first.cell.children);
        Assert.Equal([first], main_.GetSubSet(ComponentType.Cell).Span.ToArray());
        // Three ids were taken before the save, so the next is 3 although only two entities were
        // read.
        Assert.Equal(3, Make().id);

        // Removes the entity that was made just above to see its id.
        main_.DestroyEntity(3);
        byte[] again = SaveEntities(main_);
        LoadEntities(again);
        Assert.Equal(again, SaveEntities(main_));
    }

    /// <summary>Several threads pack it.</summary>
    [Fact]
    public void A_large_world_stands_in_its_save_in_order()
    {
        const int Count = 1234;
        var expected = new ByteArrayOutputStream();
        StreamUtil.WriteLong(expected, Count);
        StreamUtil.WriteInt(expected, Count);
        Entity[] all = [.. Enumerable.Range(0, Count).Select(i => Make().AddPosition(i, 0, -i))];
        // The save holds the types and entities of all first, then the components of all in the
        // same order. This plain loop sets the bytes that the threads have to arrive at together.
        foreach (Entity entity in all)
        {
            StreamUtil.WriteByte(expected, entity.type);
            entity.Serialize(expected);
        }
        foreach (Entity entity in all) entity.SerializeComponents(expected);
        Assert.Equal(expected.ToByteArray(), SaveEntities(main_));
    }

    [Fact]
    public void Entity_destroyed_while_the_save_was_written_is_gone_after_the_load()
    {
        Entity kept = Make().AddCell(0, 0);
        Entity destroyed = Make().AddCell(0, 0);
        kept.cell.children.Add(destroyed);
        main_.entityManager.UpdateSerializationEntities();
        // Falls between taking the list and writing it, so the list still names an entity that the
        // world no longer has.
        destroyed.Destroy();
        var stream = new ByteArrayOutputStream();
        main_.entityManager.Serialize(stream);
        LoadEntities(stream.ToByteArray());
        Assert.Equal([kept.id], Array.ConvertAll(main_.entityManager.entities.ToArray(), e => e.id));
        Assert.Empty(main_.GetEntity(kept.id)!.cell.children);
    }

    [Fact]
    public void Failed_read_leaves_an_empty_world_for_the_next()
    {
        Make().AddCell(1, 1);
        byte[] saved = SaveEntities(main_);
        byte[] damaged = saved[..^1];
        damaged[^60] = 1;
        Assert.ThrowsAny<Exception>(() => main_.Deserialize(new ByteArrayInputStream(damaged)));
        Assert.Equal((0, 0, false), (main_.entityManager.entitiesCount, main_.systemManager.Count, main_.isLoaded));

        byte[] unknown = (byte[])saved.Clone();
        // Offset 12 is the type of the first entity, right behind the long and the int.
        unknown[12] = 2;
        var error = Assert.Throws<InvalidOperationException>(() => main_.Deserialize(new ByteArrayInputStream(unknown)));
        Assert.Equal("Entity type (2) is undefined.", error.Message);

        LoadEntities(saved);
        // One cell and no more: the failed reads have left nothing behind in the subset.
        Assert.Equal(1, main_.GetSubSet(ComponentType.Cell).count);
    }

    private Entity Make() => main_.CreateEntity(EntityType.Base, isDraft: false);

    /// <summary>Without the systems: each has its own data, and their list is somebody else's.</summary>
    private static byte[] SaveEntities(World world)
    {
        var stream = new ByteArrayOutputStream();
        world.entityManager.UpdateSerializationEntities();
        world.entityManager.Serialize(stream);
        return stream.ToByteArray();
    }

    private void LoadEntities(byte[] saved)
    {
        main_.Clear();
        main_.entityManager.Deserialize(new ByteArrayInputStream(saved));
    }
}
