/*
 * Keeps three ints together with a flag for "no value", so that a struct can play the part of
 * null. The default value is the place 0, 0, 0 and isn't empty: emptiness has to start from Null
 * or MakeEmpty. The operators true, false and ! let a value stand as a condition, and == treats
 * null and an empty value as the same. Conversion to Point keeps the flag, while the stream form
 * has no room for it.
 */
namespace lumet.tarn.type;

/// <summary>A place on the map and its height level.</summary>
public partial struct Location : ISerializable
{
    public static readonly Location Null = new() { empty_ = true };

    public int Xi, Yi, Hi;
    private bool empty_;

    public Location(int xi, int yi, int hi = 0)
    {
        Xi = xi;
        Yi = yi;
        Hi = hi;
        empty_ = false;
    }

    /// <summary>No value at all; the numbers then mean nothing.</summary>
    public readonly bool IsEmpty => empty_;

    public static bool operator true(Location a) => !a.empty_;
    public static bool operator false(Location a) => a.empty_;
    public static bool operator !(Location a) => a.empty_;

    /// <summary>
    /// Two empty values are equal whatever their numbers, and an empty one never equals a filled
    /// one.
    /// </summary>
    public static bool operator ==(Location a, Location b) => a.empty_ || b.empty_ ? a.empty_ == b.empty_ : a.Xi == b.Xi && a.Yi == b.Yi && a.Hi == b.Hi;
    public static bool operator !=(Location a, Location b) => !(a == b);
    public static bool operator ==(Location a, Location? b) => b is { } other ? a == other : a.empty_;
    public static bool operator !=(Location a, Location? b) => !(a == b);
    public static bool operator ==(Location a, object? b) => b == null ? a.empty_ : b is Location other && a == other;
    public static bool operator !=(Location a, object? b) => !(a == b);

    /// <summary>
    /// Stricter than ==: the numbers of empty values count as well, which keeps Equals in step with
    /// GetHashCode, and null equals nothing here.
    /// </summary>
    public override readonly bool Equals(object? obj) => obj is Location b && Xi.Equals(b.Xi) && Yi.Equals(b.Yi) && Hi.Equals(b.Hi) && empty_ == b.empty_;
    /// <summary>
    /// Equal values share a hash, but so may others: (1, 0, 0) and (0, 1000, 0) both give 1000000.
    /// </summary>
    public override readonly int GetHashCode() => Xi * 1000000 + Yi * 1000 + Hi;
    public override readonly string ToString() => empty_ ? "null" : $"( Xi:{Xi} Yi:{Yi} Hi:{Hi} )";

    public readonly void Serialize(OutputStream stream)
    {
        // Refuses before the first write, so that nothing of an empty value reaches the stream.
        if (empty_) throw new NullReferenceException("An empty Location can't be written.");
        StreamUtil.WriteInt(stream, Xi);
        StreamUtil.WriteInt(stream, Yi);
        StreamUtil.WriteInt(stream, Hi);
    }

    /// <summary>
    /// Reads in the order that Serialize writes. The flag isn't touched, so a value that was empty
    /// stays empty.
    /// </summary>
    public void Deserialize(InputStream stream)
    {
        Xi = StreamUtil.ReadInt(stream);
        Yi = StreamUtil.ReadInt(stream);
        Hi = StreamUtil.ReadInt(stream);
    }

    /// <summary>
    /// The constructor clears the flag, so arithmetic on an empty value gives a filled one; only ++
    /// and -- carry it over.
    /// </summary>
    public static Location operator +(Location a, Location b) => new(a.Xi + b.Xi, a.Yi + b.Yi, a.Hi + b.Hi);
    public static Location operator -(Location a, Location b) => new(a.Xi - b.Xi, a.Yi - b.Yi, a.Hi - b.Hi);
    public static Location operator *(Location a, Location b) => new(a.Xi * b.Xi, a.Yi * b.Yi, a.Hi * b.Hi);
    public static Location operator /(Location a, Location b) => new(Divide(a.Xi, b.Xi), Divide(a.Yi, b.Yi), Divide(a.Hi, b.Hi));
    public static Location operator +(Location a, int n) => new(a.Xi + n, a.Yi + n, a.Hi + n);
    public static Location operator -(Location a, int n) => new(a.Xi - n, a.Yi - n, a.Hi - n);
    public static Location operator *(Location a, int n) => new(a.Xi * n, a.Yi * n, a.Hi * n);
    public static Location operator /(Location a, int n) => new(Divide(a.Xi, n), Divide(a.Yi, n), Divide(a.Hi, n));
    public static Location operator ++(Location a) => new(a.Xi + 1, a.Yi + 1, a.Hi + 1) { empty_ = a.empty_ };
    public static Location operator --(Location a) => new(a.Xi - 1, a.Yi - 1, a.Hi - 1) { empty_ = a.empty_ };
    public static Location operator +(Location a) => new(a.Xi, a.Yi, a.Hi);
    public static Location operator -(Location a) => new(-a.Xi, -a.Yi, -a.Hi);

    /// <summary>A division by zero gives 0: drawing code relies on it.</summary>
    private static int Divide(int a, int b) => b == 0 ? 0 : b == -1 ? -a : a / b;

    public static implicit operator Point(Location l) => l.empty_ ? Point.MakeEmpty(l.Xi, l.Yi, l.Hi) : new Point(l.Xi, l.Yi, l.Hi);

    /// <summary>
    /// The initializer runs after the constructor, which would otherwise leave the flag cleared.
    /// </summary>
    internal static Location MakeEmpty(int xi, int yi, int hi) => new(xi, yi, hi) { empty_ = true };

    // Offered, but not used by this game.

    /// <summary>Changes only the numbers: <see cref="IsEmpty"/> stays as it was.</summary>
    public void Set(int xi, int yi, int hi = 0)
    {
        Xi = xi;
        Yi = yi;
        Hi = hi;
    }
}
