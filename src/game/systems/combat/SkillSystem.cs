using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class SkillSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public static bool CanUseSkill(Entity user, Entity? target, SkillData skill, bool checkMp) => false;
}
