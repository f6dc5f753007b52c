namespace ecs;

public static class MapChipComponentExtension
{
    public static MapChipData GetData(this MapChipComponent chip) => chip.data;

    /// <summary>The first free visiting spot, -1 when there is none. Only spots for everybody (gender -1) exist.</summary>
    public static int SeekEmptyVisitingPointId(this MapChipComponent chip, int gender) =>
        gender == -1 && chip.visitingHumanIds_ != null ? Array.IndexOf(chip.visitingHumanIds_, -1) : -1;
}
