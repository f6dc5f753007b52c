/*
 * Refuses each request to use a skill: the checks answer false, and the methods that would carry a
 * skill out do nothing. It asks for neither updates nor drawing.
 */
using data;
using lumet.tarn.ecs;
using lumet.tarn.math;
using lumet.tarn.ui;
using model.skill;

namespace ecs;

public sealed partial class SkillSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public static bool CanUseSkill(Entity user, Entity? opponent, SkillData? skill, bool consumesMp) => false;

    public static bool DecideToUseSkill(SkillInfo info) => false;

    /// <summary>
    /// The result is null even for a valid entity and skill, so callers have to cope without a
    /// balloon.
    /// </summary>
    public static Entity? CreateSkillBalloon(Entity entity, SkillData skill) => null;

    public static void UseSkill(Entity user, Entity? opponent, SkillData skill, bool countNow, int takenDamage) { }

    public static void FireProjectile(Entity user, Vector3 targetPosition, SkillData skill) { }

    /// <summary>
    /// The callback isn't invoked, which agrees with the answer that no skill was used.
    /// </summary>
    public static bool UseActivitySkillIfSatisfyConditions(Entity user, int type, Action<SkillData>? use) => false;
}
