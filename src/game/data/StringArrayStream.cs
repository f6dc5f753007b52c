using java.lang;

namespace ext.util;

/// <summary>
/// Reads typed values one after another from a line of text that was cut into fields. Arrays stand in the line with their count
/// first; a count below zero means that there is no array. Errors travel to whoever loads the text.
/// </summary>
public class StringArrayStream
{
    protected string[] stream_ = [];
    protected int pos_;

    public StringArrayStream(string? text) : this(text, "\t")
    {
    }

    public StringArrayStream(string? text, string separator) => Init(text, separator);

    /// <summary>Uses the reader for another text.</summary>
    public void Init(string? text, string separator)
    {
        stream_ = StringUtil.Split(text, separator, trim: false, excludeZeroLength: false);
        pos_ = 0;
    }

    /// <summary>How many fields have been read.</summary>
    public int Position => pos_;

    public virtual void skip() => pos_++;

    public virtual string GetString() => stream_[pos_++];

    public virtual int GetInt() => JInteger.ParseInt(stream_[pos_++]);

    public virtual short GetShort() => JShort.ParseShort(stream_[pos_++]);

    public virtual long GetLong() => JLong.ParseLong(stream_[pos_++]);

    /// <summary>The low eight bits of a number of any size.</summary>
    public virtual sbyte GetByte() => (sbyte)JInteger.ParseInt(stream_[pos_++]);

    /// <summary>True for 0, false for everything else.</summary>
    public virtual bool GetBool() => GetByte() == 0;

    public virtual int[]? GetIntArray() => GetArray(GetInt);

    public virtual string[]? GetStringArray() => GetArray(GetString);

    public virtual int[][]? GetIntDoubleArray() => GetArray(() => GetInnerArray(GetInt));

    public virtual int[][][]? GetIntTripleArray() => GetArray(() => GetInnerArray(() => GetInnerArray(GetInt)));

    private T[]? GetArray<T>(Func<T> read)
    {
        int count = JInteger.ParseInt(stream_[pos_++]);
        return count < 0 ? null : ReadElements(count, read);
    }

    /// <summary>An array inside another one always exists: only for the outermost does a count below zero stand for null.</summary>
    private T[] GetInnerArray<T>(Func<T> read) => ReadElements(JInteger.ParseInt(stream_[pos_++]), read);

    private T[] ReadElements<T>(int count, Func<T> read)
    {
        // Every element takes a field at least: a wrong count shows here, before memory is taken for it.
        if (count > stream_.Length - pos_)
            throw new IndexOutOfRangeException($"An array of {count} elements, but only {stream_.Length - pos_} fields are left.");
        var elements = new T[count];
        for (int i = 0; i < count; i++) elements[i] = read();
        return elements;
    }

    // Offered, but not used by this game.

    public void Close()
    {
        stream_ = [];
        pos_ = 0;
    }

    public virtual sbyte[]? GetByteArray() => GetArray(GetByte);

    public virtual short[]? GetShortArray() => GetArray(GetShort);

    public virtual short[][]? GetShortDoubleArray() => GetArray(() => GetInnerArray(GetShort));

    public virtual long[][]? GetLongDoubleArray() => GetArray(() => GetInnerArray(GetLong));
}
