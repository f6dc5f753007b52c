using lumet.tarn.type;

namespace lumet.tarn.math;

/// <summary>Where two things meet, if they do.</summary>
public struct Hit
{
    private readonly bool assign_;

    public Hit(bool isHit) : this(float.NaN, float.NaN, float.NaN, isHit ? 1 : float.NaN)
    {
    }

    public Hit(PointF cross, float deltaTime)
    {
        CrossPoint = cross;
        DeltaTime = deltaTime;
        assign_ = true;
    }

    public Hit(float x, float y, float h, float deltaTime) : this(new PointF(x, y, h), deltaTime)
    {
    }

    public PointF CrossPoint { get; set; }
    /// <summary>How much of its way a moving point has made when it meets the other thing, from 0 to 1. Where nothing moves, it's 1.</summary>
    public float DeltaTime { get; set; }
    public readonly bool IsHit => assign_ && !float.IsNaN(DeltaTime);

    public static explicit operator bool(Hit hit) => hit.IsHit;
    public static implicit operator Hit(bool isHit) => new(isHit);
    public static bool operator true(Hit hit) => hit.IsHit;
    public static bool operator false(Hit hit) => !hit.IsHit;
    public static bool operator !(Hit hit) => !hit.IsHit;
}
