using java.io;
using lumet.tarn.util;

namespace model.resident;

public struct CoupleId(int id) : IComparable, IEquatable<CoupleId>
{
    public int Id = id;

    public void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, Id);

    public void Deserialize(InputStream stream) => Id = StreamUtil.ReadInt(stream);

    public readonly int CompareTo(object? obj) => obj is CoupleId other ? Id.CompareTo(other.Id) : 1;

    public readonly bool Equals(CoupleId other) => Id == other.Id;

    public override readonly bool Equals(object? obj) => obj is CoupleId other && Equals(other);

    public override readonly int GetHashCode() => Id;

    public static bool operator ==(CoupleId a, CoupleId b) => a.Id == b.Id;

    public static bool operator !=(CoupleId a, CoupleId b) => a.Id != b.Id;

    public static implicit operator int(CoupleId id) => id.Id;

    public static implicit operator CoupleId(int id) => new(id);
}
