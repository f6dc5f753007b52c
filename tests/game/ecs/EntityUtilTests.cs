/*
 * Checks the byte forms that EntityUtil gives to entity references, collections and drafts by
 * writing them and reading them back. Write collects the bytes of one call, and the reading calls
 * get nothing but those bytes. They find live entities through the shared Worlds, so the
 * constructor resets it before each test.
 */
namespace tests.ecs;

public class EntityUtilTests
{
    private readonly World main_;

    public EntityUtilTests()
    {
        Worlds.Reset();
        main_ = Worlds.Instance.Main;
    }

    [Fact]
    public void Reference_takes_one_byte_or_nine_and_reads_as_null_when_the_entity_is_gone()
    {
        Entity entity = Make();
        Assert.Equal([0], Write(s => EntityUtil.SerializeEntityRef(s, null)));
        byte[] written = Write(s => EntityUtil.SerializeEntityRef(s, entity));
        Assert.Equal(9, written.Length);
        Assert.Same(entity, EntityUtil.DeserializeEntityRef(new ByteArrayInputStream(written)));
        // The same nine bytes are read before and after this: first they lead to the live entity,
        // then to null.
        entity.Destroy();
        Assert.Null(EntityUtil.DeserializeEntityRef(new ByteArrayInputStream(written)));
    }

    [Fact]
    public void Collections_keep_their_order_and_gaps()
    {
        Entity a = Make(), b = Make(), gone = Make();
        var set = new EntitySet();
        set.Add(gone);
        set.Add(b);
        Entity second = Make();
        set.Add(second);
        byte[] list = Write(s => EntityUtil.SerializeEntityList(s, [a, gone, b]));
        byte[] queue = Write(s => EntityUtil.SerializeEntityQueue(s, new Queue<Entity>([b, a])));
        byte[] members = Write(s => EntityUtil.SerializeEntityHashSet(s, set));
        byte[] rows = Write(s => EntityUtil.SerializeEntityRefDoubleArray(s, [[a, null], [], [b]]));
        // Destroyed only after writing, so the bytes still refer to entities that can't be found
        // any more. The list keeps a null in the gap. The set held gone, b and second, and comes
        // back with a single null, in first place.
        gone.Destroy();
        second.Destroy();
        Assert.Equal([a, null!, b], EntityUtil.DeserializeEntityList(new ByteArrayInputStream(list))!);
        Assert.Equal([b, a], EntityUtil.DeserializeEntityQueue(new ByteArrayInputStream(queue))!);
        Assert.Equal([null!, b], EntityUtil.DeserializeEntityHashSet(new ByteArrayInputStream(members))!.ToArray());
        Assert.Equal([[a, null], [], [b]], EntityUtil.DeserializeEntityRefDoubleArray(new ByteArrayInputStream(rows))!);
        // An empty list is a 1 and four zero bytes, whereas a lone 0 reads as null.
        Assert.Equal([1, 0, 0, 0, 0], Write(s => EntityUtil.SerializeEntityList(s, [])));
        Assert.Null(EntityUtil.DeserializeEntityList(new ByteArrayInputStream([0])));
    }

    [Fact]
    public void Draft_comes_back_as_a_draft()
    {
        Entity draft = main_.CreateEntity(EntityType.Base, isDraft: true);
        byte[] written = Write(s => EntityUtil.SerializeDraftEntity(s, draft));
        Assert.Equal([1, 0, 255, 255, 255, 255, 255, 255, 255, 255, 0], written);
        Assert.True(EntityUtil.DeserializeDraftEntity(new ByteArrayInputStream(written))!.isDraft);
        // Neither the draft nor its copy counts among the world's entities.
        Assert.Equal(0, main_.entityManager.entitiesCount);
    }

    [Fact]
    public void Damaged_data_fails_at_once()
    {
        // 0x7F000000, about 2.1 billion, stands where a list has its count, and only one byte
        // follows it.
        Assert.Throws<EOFException>(() => EntityUtil.DeserializeEntityRefArray(new ByteArrayInputStream([1, 0x7F, 0, 0, 0, 1])));
        Assert.Throws<InvalidDataException>(() => EntityUtil.DeserializeComponent(new ByteArrayInputStream([ComponentType.Counts, 0])));
    }

    private Entity Make() => main_.CreateEntity(EntityType.Base, isDraft: false);

    private static byte[] Write(Action<OutputStream> write)
    {
        var stream = new ByteArrayOutputStream();
        write(stream);
        return stream.ToByteArray();
    }
}
