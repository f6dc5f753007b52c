/*
 * Stores values in a plain array whose index is the number of the enumeration value, so access by
 * key and by int reach the same slots. EnumInts and EnumStrs build on it and read and write ary_
 * directly.
 */
using System.Collections;
using System.Runtime.CompilerServices;

namespace lumet.tarn.util;

/// <summary>An array with a slot for each value of an enumeration.</summary>
public class EnumArray<TEnum, TValue> : ICloneable, ICollection where TEnum : struct, Enum
{
    /// <summary>
    /// Made before a constructor's body runs, so the copying constructor already knows the length.
    /// </summary>
    protected TValue[] ary_ = new TValue[EnumArray.GetLength<TEnum>()];

    public EnumArray()
    {
    }

    /// <summary>Copies as many values as fit.</summary>
    public EnumArray(TValue[] values) => Array.Copy(values, ary_, Math.Min(values.Length, ary_.Length));

    /// <summary>Uses the array itself, not a copy.</summary>
    public EnumArray(ref TValue[] array) => ary_ = array;

    public TValue this[int index] { get => ary_[index]; set => ary_[index] = value; }
    public TValue this[TEnum key] { get => ary_[GetIndex(key)]; set => ary_[GetIndex(key)] = value; }
    /// <summary>
    /// BitCast demands equal sizes, so the enumeration must have a 4-byte base type such as int;
    /// others throw.
    /// </summary>
    private static int GetIndex(TEnum key) => Unsafe.BitCast<TEnum, int>(key);

    public int Length => ary_.Length;
    public int Count => ary_.Length;
    public object SyncRoot => ary_.SyncRoot;
    public bool IsSynchronized => ary_.IsSynchronized;

    public object Clone()
    {
        // The clone has its own array, but values of a reference type are shared.
        var clone = new EnumArray<TEnum, TValue>();
        for (int i = 0; i < Length; i++) clone[i] = this[i];
        return clone;
    }

    public void CopyTo(Array array, int index) => ary_.CopyTo(array, index);
    public void Clear() => Array.Clear(ary_);
    public void Init(TValue value) => Array.Fill(ary_, value);
    public IEnumerator GetEnumerator() => ary_.GetEnumerator();
}
