using System.Runtime.InteropServices;

namespace lumet.tarn.ecs;

/// <summary>
/// References to entities on streams: the id, looked up in the main world when read. What is gone by then reads as null,
/// also inside arrays, lists, queues and sets.
/// </summary>
public static class EntityUtil
{
    public static void SerializeEntityRef(OutputStream stream, Entity? e)
    {
        StreamUtil.WriteBoolean(stream, e != null);
        if (e != null) StreamUtil.WriteLong(stream, e.id);
    }

    public static Entity? DeserializeEntityRef(InputStream stream) =>
        StreamUtil.ReadBoolean(stream) ? Worlds.Instance.Main.GetEntity(StreamUtil.ReadLong(stream)) : null;

    public static void SerializeEntityRefArray(OutputStream stream, Entity?[]? entities)
    {
        StreamUtil.WriteBoolean(stream, entities != null);
        if (entities != null) WriteRefs(stream, entities);
    }

    public static Entity?[]? DeserializeEntityRefArray(InputStream stream) =>
        StreamUtil.ReadBoolean(stream) ? ReadRefs(stream) : null;

    /// <summary>Every inner array must exist.</summary>
    public static void SerializeEntityRefDoubleArray(OutputStream stream, Entity?[][]? entities)
    {
        StreamUtil.WriteBoolean(stream, entities != null);
        if (entities == null) return;
        StreamUtil.WriteInt(stream, entities.Length);
        foreach (Entity?[] row in entities) WriteRefs(stream, row);
    }

    public static Entity?[][]? DeserializeEntityRefDoubleArray(InputStream stream)
    {
        if (!StreamUtil.ReadBoolean(stream)) return null;
        var rows = new Entity?[ReadCount(stream)][];
        for (int i = 0; i < rows.Length; i++) rows[i] = ReadRefs(stream);
        return rows;
    }

    public static void SerializeEntityList(OutputStream stream, List<Entity>? list)
    {
        StreamUtil.WriteBoolean(stream, list != null);
        if (list != null) WriteRefs(stream, CollectionsMarshal.AsSpan(list));
    }

    public static List<Entity>? DeserializeEntityList(InputStream stream)
    {
        if (!StreamUtil.ReadBoolean(stream)) return null;
        int count = ReadCount(stream);
        var list = new List<Entity>(Math.Max(count, 0));
        for (int i = 0; i < count; i++) list.Add(DeserializeEntityRef(stream)!);
        return list;
    }

    public static void SerializeEntityQueue(OutputStream stream, Queue<Entity>? queue) =>
        SerializeEntityRefArray(stream, queue?.ToArray());

    public static Queue<Entity>? DeserializeEntityQueue(InputStream stream) =>
        DeserializeEntityList(stream) is { } list ? new Queue<Entity>(list) : null;

    public static void SerializeEntityHashSet(OutputStream stream, EntitySet? hashSet)
    {
        StreamUtil.WriteBoolean(stream, hashSet != null);
        if (hashSet != null) WriteRefs(stream, hashSet.Span);
    }

    /// <summary>Members that no longer exist become a single null in the set.</summary>
    public static EntitySet? DeserializeEntityHashSet(InputStream stream)
    {
        if (!StreamUtil.ReadBoolean(stream)) return null;
        int count = ReadCount(stream);
        var set = new EntitySet();
        for (int i = 0; i < count; i++) set.Add(DeserializeEntityRef(stream));
        return set;
    }

    public static void SerializeComponent(OutputStream stream, int componentType, IComponent component)
    {
        StreamUtil.WriteByte(stream, (sbyte)componentType);
        component.OnBeforeSerialize();
        component.Serialize(stream);
        component.SerializeExtra(stream);
    }

    /// <summary>Without the component's class nobody knows where its data ends, so an unknown kind fails the read.</summary>
    public static IComponent DeserializeComponent(InputStream stream)
    {
        int componentType = StreamUtil.ReadByte(stream);
        IComponent component = ComponentFactory.Create(componentType)
            ?? throw new InvalidDataException("Component type (" + componentType + ") is undefined.");
        component.Deserialize(stream);
        component.DeserializeExtra(stream);
        return component;
    }

    /// <summary>Writes an entity that belongs to no world, such as a child that doesn't live in a town yet. Its components aren't written.</summary>
    public static void SerializeDraftEntity(OutputStream stream, Entity? e)
    {
        StreamUtil.WriteBoolean(stream, e != null);
        if (e == null) return;
        StreamUtil.WriteByte(stream, (sbyte)e.type);
        e.Serialize(stream);
    }

    public static Entity? DeserializeDraftEntity(InputStream stream)
    {
        if (!StreamUtil.ReadBoolean(stream)) return null;
        Entity entity = Worlds.Instance.Main.CreateEntity(StreamUtil.ReadByte(stream), isDraft: true);
        entity.Deserialize(stream);
        return entity;
    }

    /// <summary>People who belong to no world are saved whole: first all of them, then their components.</summary>
    public static void WriteDrafts(OutputStream stream, IReadOnlyCollection<Entity> drafts)
    {
        StreamUtil.WriteInt(stream, drafts.Count);
        foreach (Entity draft in drafts)
        {
            StreamUtil.WriteByte(stream, (sbyte)draft.type);
            draft.Serialize(stream);
        }
        foreach (Entity draft in drafts) draft.SerializeComponents(stream);
    }

    public static List<Entity> ReadDrafts(InputStream stream, World world)
    {
        var drafts = new List<Entity>();
        for (int rest = ReadCount(stream); rest > 0; rest--)
        {
            Entity draft = world.CreateEntity(StreamUtil.ReadByte(stream), isDraft: true);
            draft.Deserialize(stream);
            drafts.Add(draft);
        }
        foreach (Entity draft in drafts) draft.DeserializeComponents(stream);
        foreach (Entity draft in drafts) draft.OnDeserializedComponents();
        return drafts;
    }

    /// <summary>Reads a count and fails at once when it's larger than what is left: each entry takes at least a byte.</summary>
    internal static int ReadCount(InputStream stream)
    {
        int count = StreamUtil.ReadInt(stream);
        // A file stream doesn't tell how many bytes are left, so its counts can't be checked.
        if (stream.KnowsAvailable && count > stream.Available()) throw new EOFException("request[" + count + "] read[" + stream.Available() + "]");
        return count;
    }

    private static void WriteRefs(OutputStream stream, ReadOnlySpan<Entity?> entities)
    {
        StreamUtil.WriteInt(stream, entities.Length);
        foreach (Entity? entity in entities) SerializeEntityRef(stream, entity);
    }

    private static Entity?[] ReadRefs(InputStream stream)
    {
        var entities = new Entity?[ReadCount(stream)];
        for (int i = 0; i < entities.Length; i++) entities[i] = DeserializeEntityRef(stream);
        return entities;
    }
}
