/*
 * Holds a record in typed arrays and turns it into bytes and back. The stream starts with the
 * number of sections; each section has its type, its element count and its elements, and a nested
 * record is a block of bytes in the same format. Writing goes from ToByteArray to Write for each
 * type. Reading goes from Load through ReadSections and Read to ReadElement, and ReadNested starts
 * the same path again for an inner record. Load also keeps a snapshot, to undo a read that fails.
 */
using System.Text;

namespace lumet.tarn.util;

/// <summary>
/// A record of five sections: nested records, ints, longs, texts and byte blocks. Loading lays the stored values over those that
/// are there: so a save with fewer fields than today's record keeps the defaults of the rest.
/// </summary>
public class Property : PropertyBase
{
    /// <summary>
    /// A null section counts as empty and takes its length from the data when loaded. A section
    /// that is there keeps its length, whatever the data holds.
    /// </summary>
    public Property?[]? pros;
    public int[]? ints;
    public long[]? lngs;
    public string?[]? strs;

    public Property()
    {
    }

    public Property(Property?[]? pros, int[]? ints, long[]? lngs, string?[]? strs, byte[]?[]? bins)
    {
        SetData(ints);
        SetData(lngs);
        SetData(strs);
        SetData(bins);
        SetData(pros);
    }

    /// <summary>
    /// A null source gives a record whose sections are all null.
    /// </summary>
    public Property(Property? other) : this(other?.pros, other?.ints, other?.lngs, other?.strs, other?.bins)
    {
    }

    public void SetData(int[]? data) => ints = (int[]?)data?.Clone();
    public void SetData(long[]? data) => lngs = (long[]?)data?.Clone();
    public void SetData(string?[]? data) => strs = (string?[]?)data?.Clone();
    /// <summary>
    /// Copies the blocks too, so a later change to a byte in the source doesn't reach this record.
    /// </summary>
    public void SetData(byte[]?[]? data) => bins = data == null ? null : Array.ConvertAll(data, block => (byte[]?)block?.Clone());
    /// <summary>
    /// Nested records are copied in depth. A null one becomes an empty record, which Write can
    /// handle, unlike null.
    /// </summary>
    public void SetData(Property?[]? data) => pros = data == null ? null : Array.ConvertAll(data, p => (Property?)new Property(p));

    public override Property ToProperty() => new(this);

    public int Size(int type) => type switch
    {
        TYPE_PRO => pros?.Length ?? 0,
        TYPE_INT => ints?.Length ?? 0,
        TYPE_LNG => lngs?.Length ?? 0,
        TYPE_STR => strs?.Length ?? 0,
        TYPE_BIN => bins?.Length ?? 0,
        _ => 0,
    };

    // Writing

    public override byte[] ToByteArray()
    {
        var stream = new ByteArrayOutputStream(GetByteLength());
        ToByteArray(stream);
        return stream.TakeBytes();
    }

    /// <summary>How many bytes the record takes. With exactly that room from the start, a large save isn't copied once more.</summary>
    private int GetByteLength()
    {
        // The section count takes 4 bytes, each section 8 for type and count. With five sections,
        // two ints and the text "ab" the sum is 4 + 40 + 8 + (4 + 2) = 58. This must change
        // together with the format in Write.
        int length = 4 + TYPE_END * 8 + Size(TYPE_INT) * 4 + Size(TYPE_LNG) * 8;
        for (int i = 0; i < Size(TYPE_PRO); i++) length += 4 + (pros![i]?.GetByteLength() ?? 0);
        for (int i = 0; i < Size(TYPE_STR); i++) length += 4 + Encoding.UTF8.GetByteCount(strs![i] ?? "");
        for (int i = 0; i < Size(TYPE_BIN); i++) length += 4 + (bins![i]?.Length ?? 0);
        return length;
    }

    public void ToByteArray(OutputStream stream)
    {
        StreamUtil.WriteInt(stream, TYPE_END);
        for (int type = 0; type < TYPE_END; type++)
        {
            StreamUtil.WriteInt(stream, type);
            StreamUtil.WriteInt(stream, Size(type));
            Write(stream, type);
        }
    }

    /// <summary>Writes the same bytes as the other overload, with the blocks taken from where they were packed instead of the record itself.</summary>
    public void ToByteArray(OutputStream stream, ByteArrayOutputStream[] blocks)
    {
        StreamUtil.WriteInt(stream, TYPE_END);
        for (int type = 0; type < TYPE_END; type++)
        {
            StreamUtil.WriteInt(stream, type);
            // The count comes from the blocks handed in; the record's own bins are ignored here.
            StreamUtil.WriteInt(stream, type == TYPE_BIN ? blocks.Length : Size(type));
            if (type != TYPE_BIN) Write(stream, type);
            else
                foreach (ByteArrayOutputStream block in blocks)
                {
                    // The length in front matches what Write puts before a byte block, so Load
                    // reads both forms alike.
                    StreamUtil.WriteInt(stream, (int)block.Size());
                    stream.Write(block.WrittenBytes);
                }
        }
    }

    /// <summary>Writes the elements of one section, without type and count.</summary>
    public void Write(OutputStream stream, int type)
    {
        for (int i = 0; i < Size(type); i++)
            switch (type)
            {
                // The nested record is packed on its own first, because its length has to stand
                // before its bytes.
                case TYPE_PRO: StreamUtil.Write(stream, pros![i]!.ToByteArray(), size: true); break;
                case TYPE_INT: StreamUtil.WriteInt(stream, ints![i]); break;
                case TYPE_LNG: StreamUtil.WriteLong(stream, lngs![i]); break;
                case TYPE_STR:
                    // A null text stops the writing here, when earlier elements are already in the
                    // stream.
                    StreamUtil.WriteString(stream, strs![i]
                    ?? throw new InvalidOperationException($"The text {i} of the record is missing.")); break;
                case TYPE_BIN: StreamUtil.Write(stream, bins![i], size: true); break;
            }
    }

    // Reading

    public void Load(byte[] data)
    {
        using var stream = new ByteArrayInputStream(data);
        Load(stream);
    }

    public void Load(InputStream stream) => Load(stream, tolerant: false);

    /// <summary>Data that can't be read to its end leaves the record as it was.</summary>
    private void Load(InputStream stream, bool tolerant)
    {
        // Shallow copies are enough: reading replaces nested records and byte blocks as a whole
        // and doesn't change the old ones.
        Array?[] sections = [pros, ints, lngs, strs, bins], values = Array.ConvertAll(sections, section => (Array?)section?.Clone());
        try
        {
            ReadSections(stream, tolerant);
        }
        catch
        {
            // Copies the old values back into the same arrays, so code that holds one of them sees
            // the old state as well. Sections that were null before become null again.
            for (int type = 0; type < sections.Length; type++)
                if (sections[type] is { } section) values[type]!.CopyTo(section, 0);
            (pros, ints, lngs, strs, bins) =
                ((Property?[]?)sections[0], (int[]?)sections[1], (long[]?)sections[2], (string?[]?)sections[3], (byte[]?[]?)sections[4]);
            throw;
        }
    }

    private void ReadSections(InputStream stream, bool tolerant)
    {
        int sections = StreamUtil.ReadInt(stream);
        for (int i = 0; i < sections; i++)
        {
            // Tolerant reading accepts data that ends between two sections; the missing ones keep
            // their present values.
            if (tolerant && stream.Available() <= 0) return;
            int type = StreamUtil.ReadInt(stream);
            Read(stream, type, StreamUtil.ReadInt(stream), tolerant);
        }
    }

    private void Read(InputStream stream, int type, int count, bool tolerant)
    {
        if (type is < 0 or >= TYPE_END) return;
        // Each element takes four bytes at least: a damaged count shows before memory is taken for it.
        if (count < 0) throw new IOException($"A section of {count} elements can't be read.");
        // The multiplication is done in long: a count of 1,000,000,000 gives 4,000,000,000, which
        // would overflow an int and slip past the check.
        stream.Require(count * 4L);
        Create(type, count);
        for (int i = 0; i < count; i++)
        {
            // With three ints here and five in the data, the last two are read and dropped. With
            // two in the data, the third int keeps its value.
            bool keep = i < Size(type);
            ReadElement(stream, type, i, keep, tolerant);
        }
    }

    private void ReadElement(InputStream stream, int type, int index, bool keep, bool tolerant)
    {
        switch (type)
        {
            case TYPE_PRO:
                ReadNested(stream, index, keep, tolerant);
                break;
            case TYPE_INT:
                // Read even when it isn't kept, so that the stream moves on to the next element.
                int number = StreamUtil.ReadInt(stream);
                if (keep) ints![index] = number;
                break;
            case TYPE_LNG:
                long large = StreamUtil.ReadLong(stream);
                if (keep) lngs![index] = large;
                break;
            case TYPE_STR:
                string text = StreamUtil.ReadString(stream) ?? throw new IOException("A text of the record is missing.");
                if (keep) strs![index] = text;
                break;
            case TYPE_BIN:
                byte[]? block = StreamUtil.Read(stream, size: true);
                if (keep) bins![index] = block;
                break;
        }
    }

    /// <summary>
    /// Makes only a section that is null; replacing an existing one would lose the defaults beyond
    /// the stored count.
    /// </summary>
    private void Create(int type, int count)
    {
        switch (type)
        {
            case TYPE_PRO: pros ??= new Property?[count]; break;
            case TYPE_INT: ints ??= new int[count]; break;
            case TYPE_LNG: lngs ??= new long[count]; break;
            case TYPE_STR: strs ??= new string?[count]; break;
            case TYPE_BIN: bins ??= new byte[]?[count]; break;
        }
    }

    private void ReadNested(InputStream stream, int index, bool keep, bool tolerant)
    {
        // Surplus nested records end a strict load, whereas surplus elements of the other types
        // are dropped.
        if (!keep && !tolerant) throw new IndexOutOfRangeException($"The record holds more than {pros!.Length} nested records.");
        // Loads into a copy, so fields that the data lacks keep their defaults and the old record
        // stays intact for Load to restore.
        var nested = new Property(keep ? pros![index] : null);
        byte[] data = StreamUtil.Read(stream, size: true) ?? throw new IOException("A nested record is missing.");
        // A stream of its own confines the nested record to its bytes, and the outer stream
        // already stands at the next element.
        using var inner = new ByteArrayInputStream(data);
        nested.Load(inner, tolerant);
        if (keep) pros![index] = nested;
    }

    // Offered, but not used by this game.

    /// <summary>Empties all byte blocks to free their memory. The number of blocks stays the same.</summary>
    public void DisposeBin()
    {
        // Blocks become empty arrays, not null, so the section is still written with the same
        // count.
        for (int i = 0; i < (bins?.Length ?? 0); i++) bins![i] = [];
    }

    /// <summary>As <see cref="Load(byte[])"/>, for data that may lack sections or hold more nested records.</summary>
    public void Load_iOS_OLD(byte[] data)
    {
        using var stream = new ByteArrayInputStream(data);
        Load_iOS_OLD(stream);
    }

    public void Load_iOS_OLD(InputStream stream) => Load(stream, tolerant: true);

    /// <summary>
    /// Reads the elements of one section whose type and count the caller has already taken from the
    /// stream. Unlike Load it restores nothing: after a failure, the elements read so far stay
    /// changed.
    /// </summary>
    public void Read(InputStream stream, int type, int count) => Read(stream, type, count, tolerant: false);
    public void Read_iOS_OLD(InputStream stream, int type, int count) => Read(stream, type, count, tolerant: true);
}
