/*
 * Wraps a couple's number in a type of its own, so that it compares, sorts, hashes and saves like
 * the int inside. The implicit conversions let it stand wherever an int is expected, and the other
 * way round.
 */
using System.Globalization;

namespace model.resident;

/// <summary>The number of a couple.</summary>
public struct CoupleId(int id) : ISerializable, IEquatable<CoupleId>, IComparable
{
    public int Id = id;

    public static implicit operator int(CoupleId id) => id.Id;

    public static implicit operator CoupleId(int id) => new(id);

    public static bool operator ==(CoupleId a, CoupleId b) => a.Id == b.Id;

    public static bool operator !=(CoupleId a, CoupleId b) => a.Id != b.Id;

    public readonly bool Equals(CoupleId other) => Id == other.Id;

    /// <summary>
    /// An int boxed as an object is never equal, even with the same number, as the pattern matches
    /// only a CoupleId.
    /// </summary>
    public override readonly bool Equals(object? obj) => obj is CoupleId other && Equals(other);

    public override readonly int GetHashCode() => Id.GetHashCode();

    /// <summary>Sorts behind anything that isn't a couple's number.</summary>
    public readonly int CompareTo(object? obj) => obj is CoupleId other ? Id.CompareTo(other.Id) : 1;

    public override readonly string ToString() => Id.ToString(CultureInfo.InvariantCulture);

    public readonly void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, Id);

    public void Deserialize(InputStream stream) => Id = StreamUtil.ReadInt(stream);
}
