using model.research;
using data;
using lumet.tarn.ecs;

namespace ecs;

public sealed partial class ResearchSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public void Pause(bool pauseStatus) { }

    public IReadOnlyCollection<Research> researches => [];

    public void AttachResearcher(Research? research, Entity researcher) { }

    public bool StartResearch(Research? research) => false;

    public void CancelResearch(Research? research) { }

    public void CompleteResearch(Research research) { }

    public void RebirthComplate(Research research) { }

    public void CheckAndFindResearches() { }

    public bool IsFindTermTextReleased(Research research) => false;

    public void FindResearch(Research research) { }

    public static Entity? SearchAvailableLabAtHomeOf(Entity researcher) => null;

    public Research? SearchFacilityResearch(Entity? facility) => null;

    public Research? SearchHumanResearch(Entity human) => null;

    public Research? SearchResearch(ResearchData data) => null;

    public bool IsRunningResearch(Entity? facility) => false;

    public bool IsAttached(Entity researcher) => false;

    public int GetRunningResearchCount() => 0;

    public int GetResearchCount(ResearchData data) => 0;

    public bool IsResearched(ResearchData data) => false;

    public int TotalResearchCount() => 0;

    public static int CalcCostToCompleteImmediately(Research research) => 0;

    public static int CalcCostToRebirthImmediately(Research research) => 0;

    public void FixResearchesTownId(IEnumerable<(int oldId, int newId)> pairs) { }
}
