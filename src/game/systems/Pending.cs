using lumet.tarn.ai.pathfinding;
using lumet.tarn.ecs;
using model.resident;
using game;

namespace ecs;

// What other systems already ask of systems that aren't written yet. Whoever writes an operation strikes it here.

public sealed partial class FamilySystem
{
    public static bool IsChild(Entity entity) => false;

    public void FixCouple(Entity resident) { }

    public Family? SearchFamilyOfResident(Entity resident) => null;

    public Family? SearchFamilyInLand(Entity land) => null;

    public static bool CanGiveBirth(Family family) => false;

    public void GiveBirth(Family family) { }

    public IEnumerable<Child> EnumerateAllChildren() => [];
}

public sealed partial class MarriageSystem
{
    public static bool IsMarried(Entity resident) => false;
}

public sealed partial class CoupleSystem
{
    public bool AnyMarriageableCouple(Entity? town) => false;
}

public sealed partial class AnimalSystem
{
    public Entity? GenerateAnimal(int xi, int yi, Entity? feed, bool forZoo) => null;
}

public sealed partial class InheritSystem
{
    public IReadOnlyList<Entity> masterHumans => [];
}

public sealed partial class PathFindingSystem
{
    public static NodeGraph graph_ = null!;
    public static NodeGraph attackGraph_ = null!;

    public static void UpdateNodeCost(int xi, int yi, int width, int height) { }

    public static void UpdateNodeCostAround(Entity? e) { }
}

public sealed partial class VisitorSystem
{
    public int gateXi_;
    public int gateYi_;

    public IReadOnlyList<Ship> ships => [];

    public bool IsShipStayingAtPort(Entity port) => false;

    public static bool IsPort(Entity entity) => false;
}

