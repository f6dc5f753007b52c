/*
 * Gathers elements by chained appends into a fixed buffer, which Reset empties for refilling by
 * just setting the count back to 0.
 */
namespace ext.util;

/// <summary>Collects up to 256 elements in one buffer.</summary>
public class ArrayBuilder<T>
{
    private const int MAX_BUFFER_SIZE = 256;

    private readonly T[] buffer_ = new T[MAX_BUFFER_SIZE];
    private int index_;

    public ArrayBuilder<T> Append(T element)
    {
        if (index_ >= MAX_BUFFER_SIZE) throw new Exception("Out of buffer range.");
        buffer_[index_++] = element;
        return this;
    }

    /// <summary>
    /// Copies only the appended elements; a shorter target makes Array.Copy throw.
    /// </summary>
    public void CopyArrayTo(T[] target) => Array.Copy(buffer_, target, index_);
    public void Reset() => index_ = 0;
}
