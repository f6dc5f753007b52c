namespace lumet.tarn.ecs;

public partial class EntityManager
{
    /// <summary>The entities that the next save writes, in table order.</summary>
    protected IReadOnlyList<Entity> serializationEntities => serializationEntities_ ?? [];

    /// <summary>
    /// Takes the entities that the next save writes. Call it on the game thread before every packing:
    /// what was built since the last call would be missing from the save.
    /// </summary>
    public void UpdateSerializationEntities()
    {
        // Whoever was asked for until now comes into being first.
        world_.systemManager.OnBeforeWorldSerialize();
        serializationEntities_ = TakeSerializable();
        int before = entities_.Count;
        OnBeforeSerialize();
        if (entities_.Count != before) serializationEntities_ = TakeSerializable();
    }

    /// <summary>
    /// All headers come before the first component, so that a reference to any saved entity resolves
    /// whatever the order of the two.
    /// </summary>
    public void Serialize(OutputStream stream)
    {
        if (serializationEntities_ == null)
        {
            Log.Info("[EntityManager] シリアライズ前に UpdateSerializationEntities を呼び出してください。", null);
            throw new InvalidOperationException("No entities were taken for this save.");
        }
        Entity[] entities = serializationEntities_;
        StreamUtil.WriteLong(stream, createdEntitesNum_);
        StreamUtil.WriteInt(stream, entities.Length);
        foreach (Entity entity in entities)
        {
            StreamUtil.WriteByte(stream, (sbyte)entity.type);
            entity.Serialize(stream);
        }
        foreach (Entity entity in entities) entity.SerializeComponents(stream);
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
            AddEntity(entity, false);
            entities[i] = entity;
        }
        foreach (Entity entity in entities) entity.DeserializeComponents(stream);
        DropDestroyed(entities);
        foreach (Entity entity in entities)
            if (!entity.isDestroyed) entity.OnDeserializedComponents();
        OnAfterDeserialize();
    }

    private Entity[] TakeSerializable()
    {
        var taken = new List<Entity>(entities_.Count);
        foreach (Entity entity in entities_.Span)
            if (!entity.Check(Entity.FLAG_NOT_SERIALIZE)) taken.Add(entity);
        return taken.ToArray();
    }

    /// <summary>
    /// An entity destroyed while a save was being written stands in it with the destroyed flag.
    /// Nothing could destroy it again, so it would be saved for ever.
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
