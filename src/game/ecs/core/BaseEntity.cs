using System.Numerics;

namespace lumet.tarn.ecs;

/// <summary>The ordinary entity, which can have all kinds of component.</summary>
public sealed class BaseEntity(long id, World world) : Entity(id, world)
{
    /// <summary>Made by <see cref="EntityManager.CreateMark"/>: nobody may keep the object, as it serves as another entity after its end.</summary>
    internal bool IsMark { get; init; }

    public override int type => EntityType.Base;

    internal override Place<IComponent>[] MakeRoom() => ComponentSpares.TakeRoom();

    internal override void RemoveForGood()
    {
        // All components are removed at once, unless a listener has to hear of each.
        if (!LeavesUnheard())
        {
            for (int i = 0; componentMask >> i != 0; i++)
            {
                i += BitOperations.TrailingZeroCount(componentMask >> i);
                IComponent component = GetComponent(i)!;
                Remove(i);
                ComponentSpares.Leave(i, component);
            }
            // If a listener has added a component meanwhile, the entity keeps that component.
            if (componentMask != 0) return;
        }
        ulong kinds = componentMask;
        if (Forget() is { } room) ComponentSpares.Leave(kinds, room);
    }

    public override void CopyComponents(Entity clone, Entity entity)
    {
        for (int i = 0; i < world.entityManager.componentTypesCount; i++)
        {
            if (!Contains(i)) continue;
            var written = new ByteArrayOutputStream();
            IComponent source = clone.GetComponent(i)!;
            source.Serialize(written);
            source.SerializeExtra(written);
            IComponent copy = ComponentFactory.Create(i)!;
            ReadCopy(copy, new ByteArrayInputStream(written.ToByteArray()));
            entity.Add(i, copy);
        }
    }

    private static void ReadCopy(IComponent copy, ByteArrayInputStream stream)
    {
        AppData.IsCopying = true;
        try
        {
            copy.Deserialize(stream);
            copy.DeserializeExtra(stream);
        }
        finally
        {
            AppData.IsCopying = false;
        }
    }

    public override void SerializeComponents(OutputStream stream)
    {
        int kinds = world.entityManager.componentTypesCount;
        StreamUtil.WriteByte(stream, (sbyte)kinds);
        // An entity has only a few of the many kinds of component: the zeros for those between them are written at once.
        ReadOnlySpan<byte> zeros = stackalloc byte[kinds];
        int absent = 0;
        for (int i = 0; i < kinds; i++)
        {
            if (GetComponent(i) is not { } component)
            {
                absent++;
                continue;
            }
            stream.Write(zeros[..absent]);
            absent = 0;
            StreamUtil.WriteBoolean(stream, value: true);
            component.OnBeforeSerialize();
            component.Serialize(stream);
            component.SerializeExtra(stream);
        }
        stream.Write(zeros[..absent]);
    }

    public override void DeserializeComponents(InputStream stream)
    {
        int kinds = StreamUtil.ReadByte(stream);
        Forget();
        for (int i = 0; i < kinds; i++)
        {
            if (!StreamUtil.ReadBoolean(stream)) continue;
            IComponent? component = ComponentFactory.Create(i);
            if (component == null)
            {
                Log.Println(ToString());
                throw new InvalidDataException("Component type (" + i + ") is undefined.");
            }
            component.Deserialize(stream);
            component.DeserializeExtra(stream);
            Add(i, component);
        }
    }

    public override void OnDeserializedComponents()
    {
        for (int i = 0; componentMask >> i != 0; i++) GetComponent(i)?.OnDeserialized();
    }

    public override string ToString() => "BaseEntity id : " + id;
}
