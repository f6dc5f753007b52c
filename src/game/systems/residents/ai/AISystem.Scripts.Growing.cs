using static main.AnimationSet;

namespace ecs;

// Commands in which a creature learns, trains its equipment or uses a skill.
public sealed partial class AISystem
{
    private const int SkillHitFrame = 11;
    /// <summary>Frames of a skill after its last hit.</summary>
    private const int SkillTail = 19;

    private static bool ScrExp(Entity e, int[] command)
    {
        switch (command[1])
        {
            case 0:
                command[1] = 1;
                ChargeExp(e, command[2], command[3]);
                return false;
            case 1:
                return --command[4] <= 0 && Finish(e);
            default:
                return false;
        }
    }

    /// <summary>A human's reward, with what its skills add. Friends' characters don't learn here.</summary>
    public static void GiveExpToHuman(Entity? e, int paramId, int exp)
    {
        if (e.IsAlive() && e.hasHuman && !e.hasOwnerPlayer && e.parameter?.ContainsId(paramId) == true)
            ChargeExp(e, paramId, ExpSystem.CalcGainExp(e, exp));
    }

    private static void ChargeExp(Entity e, int paramId, int exp)
    {
        Parameter parameter = e.parameter[paramId];
        parameter.ChargeExpBuf(exp);
        e.world.Send(EventType.GetExp, new GetExpEventArgs(e, paramId, exp));
        e.world.CreateGauge(
            e, GaugeComponent.TYPE_EXP, parameter.exp, parameter.exp + exp, parameter.maxExp, 6, ExpSystem.EXP_GAUGE_SHOW_FRAMES,
            GaugeComponent.FLAG_PARAMETER | GaugeComponent.FLAG_LINKAGE, paramId, exp);
    }

    private static bool ScrEquipExp(Entity e, int[] command)
    {
        EquipData equip = Data.equipData[command[2]];
        switch (command[1])
        {
            case 0:
                command[1] = 1;
                e.world.CreateGauge(
                    e, GaugeComponent.TYPE_EQUIP_EXP, equip.exp, equip.exp + command[3], equip.maxExp, 13, command[3] + 20,
                    GaugeComponent.FLAG_LINKAGE, equip.id, command[3]);
                return false;
            case 1:
                if (command[3] > 0)
                {
                    command[3]--;
                    if (equip.AddExpAndLevelup(1)) ShowEquipLevelUp(e);
                }
                return --command[4] <= 0 && command[3] <= 0 && Finish(e);
            default:
                return false;
        }
    }

    private static void ShowEquipLevelUp(Entity e) => e.world.CreateEffect(
        e.position.x, e.position.y + 48, e.position.z, EffectComponent.TYPE_EQUIP_LEVEL_UP, 0, AppData.RSRES_COM, AppData.RESCOM_SEB_LEVEL_UP, maxFrame: 40);

    /// <summary>Either one hit, or as many as the skill counts, five frames apart.</summary>
    private static bool ScrSkill(Entity e, int[] command)
    {
        SkillData skill = Data.skillData[command[3]];
        (int frame, int end) = (command[4], command[5]);
        bool isRapid = skill.count > 1;
        if (frame == 0)
        {
            Animate(e, skill.motion);
            if (isRapid) e.animation.rate = 4;
        }
        if (!isRapid)
        {
            if (frame == SkillHitFrame && command[6] == 0) UseSkill(e, skill, command);
        }
        else if (command[6] < skill.count)
        {
            if (frame % Define.SKILL_CONTINUITY_ATTACK_INTERVAL == 1) UseSkill(e, skill, command);
            else if (frame % Define.SKILL_CONTINUITY_ATTACK_INTERVAL == 0) Animate(e, skill.motion);
        }
        if (isRapid && frame == end - SkillTail)
        {
            e.animation.rate = 1;
            Animate(e, BEHAVIOR_EQUIP_WAIT);
        }
        command[4]++;
        if (command[6] < skill.count || command[4] <= end) return false;
        e.seb.frame = 0;
        e.animation.rate = 1;
        return Finish(e);
    }

    /// <summary>Only the first hit is paid for.</summary>
    private static void UseSkill(Entity e, SkillData skill, int[] command)
    {
        Entity? opponent = e.world.GetEntity(BitUtil.Join(command[1], command[2]));
        bool isPaid = command[6]++ > 0;
        SkillSystem.UseSkill(e, opponent, skill, isPaid, 0);
    }
}
