/*
 * Ties a couple to its children and saves them in two passes. Serialize writes the couple and each
 * child's record; SerializeExtra then walks the same array for what the children add.
 * DeserializeExtra fills the children that Deserialize created, so it must run second and on the
 * same family.
 */
namespace model.resident;

/// <summary>A married couple with its children.</summary>
public sealed class Family : ISerializable
{
    public FamilyId Id;
    public Couple? Couple;
    /// <summary>An entry is null where there's no child.</summary>
    public Child?[]? Children;
    public int BirthCount;

    /// <summary>
    /// Follows the couple on each read, and is null without one.
    /// </summary>
    public Entity? Father => Couple?.Man;

    public Entity? Mother => Couple?.Woman;

    public void Serialize(OutputStream stream)
    {
        Id.Serialize(stream);
        StreamUtil.WriteObject(stream, Couple);
        if (WriteChildCount(stream))
            foreach (Child? child in Children!) StreamUtil.WriteObject(stream, child);
        StreamUtil.WriteInt(stream, BirthCount);
    }

    public void Deserialize(InputStream stream)
    {
        Id.Deserialize(stream);
        Couple = StreamUtil.ReadObject<Couple>(stream);
        Children = null;
        if (StreamUtil.ReadBoolean(stream))
        {
            Children = new Child?[EntityUtil.ReadCount(stream)];
            for (int i = 0; i < Children.Length; i++) Children[i] = StreamUtil.ReadObject<Child>(stream);
        }
        BirthCount = StreamUtil.ReadInt(stream);
    }

    /// <summary>Saves in a second pass what can be read only when all entities exist: the children's components.</summary>
    public void SerializeExtra(OutputStream stream)
    {
        if (!WriteChildCount(stream)) return;
        foreach (Child? child in Children!)
        {
            // The flag keeps the places in step: for [child, null] the stream holds true, the
            // child's data, then false.
            StreamUtil.WriteBoolean(stream, child != null);
            child?.SerializeExtra(stream);
        }
    }

    public void DeserializeExtra(InputStream stream)
    {
        if (!StreamUtil.ReadBoolean(stream)) return;
        int count = EntityUtil.ReadCount(stream);
        for (int i = 0; i < count; i++)
            if (StreamUtil.ReadBoolean(stream)) Children![i]!.DeserializeExtra(stream);
    }

    /// <summary>
    /// Writes whether there is an array, then its length. The answer tells the caller whether
    /// entries should follow; an empty array answers true with a length of 0.
    /// </summary>
    private bool WriteChildCount(OutputStream stream)
    {
        StreamUtil.WriteBoolean(stream, Children != null);
        if (Children == null) return false;
        StreamUtil.WriteInt(stream, Children.Length);
        return true;
    }
}
