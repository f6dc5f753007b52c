/*
 * Carries out the queued commands for gaining experience, training equipment and using skills.
 * Each handler runs once per update on its command array, which holds the step or frame reached so
 * far, and answers false to keep the queue waiting. Finish comes last, once the counters have run
 * out, as it gives the array away. ScrSkill leaves the hit itself to UseSkill, which counts it in
 * the same array.
 */
using static main.AnimationSet;

namespace ecs;

// Commands in which a creature learns, trains its equipment or uses a skill.
public sealed partial class AISystem
{
    private const int SkillHitFrame = 11;
    /// <summary>How many updates a skill goes on after its last hit.</summary>
    internal const int SkillTail = 19;

    private static bool ScrExp(Entity e, int[] command)
    {
        switch (command[ExpCommand.Step])
        {
            case ExpCommand.Begin:
                command[ExpCommand.Step] = ExpCommand.Growing;
                // The whole amount is handed over on this first update; the frames that follow
                // just hold the queue.
                ExpSystem.Charge(e, command[ExpCommand.Subject], command[ExpCommand.Exp]);
                return false;
            case ExpCommand.Growing:
                return --command[ExpCommand.Frames] <= 0 && Finish(e);
            default:
                return false;
        }
    }

    private static bool ScrEquipExp(Entity e, int[] command)
    {
        EquipData equip = Data.equipData[command[ExpCommand.Subject]];
        switch (command[ExpCommand.Step])
        {
            case ExpCommand.Begin:
                command[ExpCommand.Step] = ExpCommand.Growing;
                // Created before any point is added, as Growing changes both equip.exp and the
                // remaining amount, from which the gauge takes its range.
                e.world.CreateGauge(
                    e, GaugeComponent.TYPE_EQUIP_EXP, equip.exp, equip.exp + command[ExpCommand.Exp], equip.maxExp, ResGauge.Images.BarEquipment,
                    command[ExpCommand.Exp] + 20,
                    GaugeComponent.FLAG_LINKAGE, option: equip.id, option2: command[ExpCommand.Exp]);
                return false;
            case ExpCommand.Growing:
                if (command[ExpCommand.Exp] > 0)
                {
                    command[ExpCommand.Exp]--;
                    if (equip.AddExpAndLevelup(1)) ShowEquipLevelUp(e);
                }
                // Both counters must run out: 5 points with 3 frames take 5 updates, 2 points with
                // 30 frames take 30.
                return --command[ExpCommand.Frames] <= 0 && command[ExpCommand.Exp] <= 0 && Finish(e);
            default:
                return false;
        }
    }

    private static void ShowEquipLevelUp(Entity e) => e.world.CreateEffect(
        e.position.x, e.position.y + 48, e.position.z, EffectComponent.TYPE_EQUIP_LEVEL_UP, 0, AppData.RSRES_COM, ResCom.LevelUpWord, maxFrame: 40);

    /// <summary>A skill hits either once or several times in quick succession, as its row says.</summary>
    private static bool ScrSkill(Entity e, int[] command)
    {
        SkillData skill = Data.skillData[command[SkillCommand.Skill]];
        (int frame, int end) = (command[SkillCommand.Frame], command[SkillCommand.End]);
        bool isRapid = skill.count > 1;
        if (frame == 0)
        {
            Animate(e, skill.motion);
            if (isRapid) e.animation.rate = 4;
        }
        if (!isRapid)
        {
            if (frame == SkillHitFrame && command[SkillCommand.Hits] == 0) UseSkill(e, skill, command);
        }
        else if (command[SkillCommand.Hits] < skill.count)
        {
            // With an interval of n, hits fall on frames 1, n + 1, 2n + 1 and so on, and the
            // motion starts over on the frame before.
            if (frame % Define.SKILL_CONTINUITY_ATTACK_INTERVAL == 1) UseSkill(e, skill, command);
            else if (frame % Define.SKILL_CONTINUITY_ATTACK_INTERVAL == 0) Animate(e, skill.motion);
        }
        if (isRapid && frame == end - SkillTail)
        {
            e.animation.rate = 1;
            Animate(e, BEHAVIOR_EQUIP_WAIT);
        }
        command[SkillCommand.Frame]++;
        // With End at 30 the command goes after 31 updates, frames 0 to 30. It lasts longer while
        // hits are still due, so a short End cuts none off.
        if (command[SkillCommand.Hits] < skill.count || command[SkillCommand.Frame] <= end) return false;
        e.seb.frame = 0;
        e.animation.rate = 1;
        return Finish(e);
    }

    /// <summary>Only the first hit of a skill costs magic.</summary>
    private static void UseSkill(Entity e, SkillData skill, int[] command)
    {
        Entity? opponent = e.world.GetEntity(BitUtil.Join(command[SkillCommand.Opponent], command[SkillCommand.LowOpponent]));
        // The count is read before it goes up: 0 gives false on the first hit, 1 and more give
        // true.
        bool isPaid = command[SkillCommand.Hits]++ > 0;
        SkillSystem.UseSkill(e, opponent, skill, isPaid);
    }
}
