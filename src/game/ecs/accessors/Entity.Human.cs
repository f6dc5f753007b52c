/*
 * Attaches the looks, name, job and ids of a human to an entity, and takes them off again through
 * RemoveHuman, which passes Remove the spares that AddHuman takes from.
 */
namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<HumanComponent> humanComponents_ = new();

    public HumanComponent human => Get<HumanComponent>(ComponentType.Human);

    public bool hasHuman => Holds(ComponentType.Human);

    public Entity AddHuman(
        int[] frontResIds, int[] frontImgIds, int[] backResIds, int[] backImgIds, string name, int jobId, int gender,
        int explorerCount, int[] imgIds, int explorerId = -1, int staffId = -1)
    {
        HumanComponent component = humanComponents_.Take();
        // This array and the other four are kept by reference, so a caller that changes one later
        // changes this human too.
        component.frontResIds = frontResIds;
        component.frontImgIds = frontImgIds;
        component.backResIds = backResIds;
        component.backImgIds = backImgIds;
        component.name = name;
        component.jobId = jobId;
        component.gender = gender;
        component.explorerCount = explorerCount;
        component.imgIds = imgIds;
        component.explorerId = explorerId;
        component.staffId = staffId;
        // Not a parameter: a human starts with no flag bits set.
        component.flag = 0;
        return Add(ComponentType.Human, component);
    }

    public Entity RemoveHuman() => Remove(ComponentType.Human, humanComponents_);
}
