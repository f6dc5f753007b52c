using java.io;
using lumet.tarn.ecs;
using lumet.tarn.util;

namespace model.resident;

/// <summary>Two residents who like each other.</summary>
public sealed class Couple
{
    public const int FRIENDLY_RATE_SCALE = 10;

    public CoupleId Id;
    public Entity? Resident1, Resident2;
    public int FriendlyValue;

    public int FriendlyRate => FriendlyValue / FRIENDLY_RATE_SCALE;

    public Entity? Man => IsOf(Resident1, 0) ? Resident1 : Resident2;

    public Entity? Woman => IsOf(Resident1, 1) ? Resident1 : Resident2;

    private static bool IsOf(Entity? resident, int gender) => resident is { isDestroyed: false } && resident.human.gender == gender;
}
