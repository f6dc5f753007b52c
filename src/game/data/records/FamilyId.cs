/*
 * Wraps a family's number in a type of its own, which converts to and from int without a cast.
 * Equality, order, hash, text and saved form all come from that one number.
 */
using System.Globalization;

namespace model.resident;

/// <summary>The number of a family.</summary>
public struct FamilyId(int id) : ISerializable, IEquatable<FamilyId>, IComparable
{
    public int Id = id;

    public static implicit operator int(FamilyId id) => id.Id;

    public static implicit operator FamilyId(int id) => new(id);

    public static bool operator ==(FamilyId a, FamilyId b) => a.Id == b.Id;

    public static bool operator !=(FamilyId a, FamilyId b) => a.Id != b.Id;

    public readonly bool Equals(FamilyId other) => Id == other.Id;

    public override readonly bool Equals(object? obj) => obj is FamilyId other && Equals(other);

    public override readonly int GetHashCode() => Id.GetHashCode();

    /// <summary>Sorts behind anything that isn't a family's number.</summary>
    public readonly int CompareTo(object? obj) => obj is FamilyId other ? Id.CompareTo(other.Id) : 1;

    public override readonly string ToString() => Id.ToString(CultureInfo.InvariantCulture);

    public readonly void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, Id);

    /// <summary>
    /// Changes the struct in place, so call it on a variable or a writable field; on a copy the
    /// number read would be lost.
    /// </summary>
    public void Deserialize(InputStream stream) => Id = StreamUtil.ReadInt(stream);
}
