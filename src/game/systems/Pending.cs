using lumet.tarn.ecs;

namespace ecs;

// What other systems already ask of systems that aren't written yet. Whoever writes an operation strikes it here.

public sealed partial class FamilySystem
{
    public static bool IsChild(Entity entity) => false;

    public void FixCouple(Entity resident) { }
}
