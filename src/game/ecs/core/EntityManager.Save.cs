using System.Runtime.ExceptionServices;
using System.Threading.Tasks;

namespace lumet.tarn.ecs;

public partial class EntityManager
{
    /// <summary>How many entities a thread packs at a time.</summary>
    private const int PartSize = 500;

    // The buffers into which a save is packed. They grow once, and the next saves use them again.
    private readonly List<(ByteArrayOutputStream Headers, ByteArrayOutputStream Components)> parts_ = [];

    /// <summary>The entities that the next save writes, in table order.</summary>
    protected IReadOnlyList<Entity> serializationEntities => serializationEntities_ ?? [];

    /// <summary>
    /// Takes the entities that the next save writes. Call it on the game thread before every packing:
    /// what was built since the last call would be missing from the save.
    /// </summary>
    public void UpdateSerializationEntities()
    {
        // Systems may still create or destroy entities now.
        world_.systemManager.OnBeforeWorldSerialize();
        TakeSerializable();
        int before = entities_.Count;
        OnBeforeSerialize();
        if (entities_.Count != before) TakeSerializable();
    }

    /// <summary>
    /// The headers of all entities come before the first component: so a component can refer to any saved entity, also to one
    /// that comes after its own.
    /// </summary>
    public void Serialize(OutputStream stream)
    {
        if (serializationEntities_ == null)
        {
            Log.Info("[EntityManager] シリアライズ前に UpdateSerializationEntities を呼び出してください。");
            throw new InvalidOperationException("No entities were taken for this save.");
        }
        List<Entity> entities = serializationEntities_;
        StreamUtil.WriteLong(stream, createdEntitesNum_);
        StreamUtil.WriteInt(stream, entities.Count);
        int parts = (entities.Count + PartSize - 1) / PartSize;
        while (parts_.Count < parts) parts_.Add((new(), new()));
        try
        {
            // Packing mostly waits for the computer's memory, so several threads are several times as fast. The game stands still meanwhile.
            Parallel.For(0, parts, i => Pack(entities, i * PartSize, parts_[i].Headers, parts_[i].Components));
        }
        catch (AggregateException e)
        {
            ExceptionDispatchInfo.Throw(e.InnerExceptions[0]);
        }
        for (int i = 0; i < parts; i++) stream.Write(parts_[i].Headers.WrittenBytes);
        for (int i = 0; i < parts; i++) stream.Write(parts_[i].Components.WrittenBytes);
    }

    /// <summary>Packs a part of the entities. It changes nothing in them, as several threads do this at once.</summary>
    private static void Pack(List<Entity> entities, int from, ByteArrayOutputStream headers, ByteArrayOutputStream components)
    {
        headers.Reset();
        components.Reset();
        for (int i = from; i < Math.Min(from + PartSize, entities.Count); i++)
        {
            Entity entity = entities[i];
            StreamUtil.WriteByte(headers, (sbyte)entity.type);
            entity.Serialize(headers);
            entity.SerializeComponents(components);
        }
    }

    public void Deserialize(InputStream stream)
    {
        createdEntitesNum_ = StreamUtil.ReadLong(stream);
        int count = StreamUtil.ReadInt(stream);
        if (count < 0 || count > stream.Available())
            throw new EOFException("request[" + count + "] read[" + stream.Available() + "]");
        var entities = new Entity[count];
        for (int i = 0; i < count; i++)
        {
            int type = StreamUtil.ReadUnsignedByte(stream);
            Entity entity = Create(type, 0) ?? throw Undefined(type);
            entity.Deserialize(stream);
            AddEntity(entity, isDraft: false);
            entities[i] = entity;
        }
        foreach (Entity entity in entities) entity.DeserializeComponents(stream);
        DropDestroyed(entities);
        foreach (Entity entity in entities)
            if (!entity.isDestroyed) entity.OnDeserializedComponents();
        OnAfterDeserialize();
    }

    private void TakeSerializable()
    {
        serializationEntities_ ??= [];
        serializationEntities_.Clear();
        foreach (Entity entity in entities_.Span)
            if (!entity.Check(Entity.FLAG_NOT_SERIALIZE)) serializationEntities_.Add(entity);
    }

    /// <summary>
    /// Removes entities that were destroyed while the save was being written: the save still has them, marked as destroyed.
    /// Nothing else would ever remove them, so every later save would have them, too.
    /// </summary>
    private void DropDestroyed(Entity[] entities)
    {
        foreach (Entity entity in entities)
        {
            if (!entity.isDestroyed) continue;
            entity.RemoveAll();
            entity.DisposeEvents();
            entities_.Remove(entity);
        }
    }
}
