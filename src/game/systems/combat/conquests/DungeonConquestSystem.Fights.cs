using model.battle;
using model.conquest;
using EffectType = model.conquest.EffectComponent.EffectType;
using State = model.conquest.DungeonConquest.State;

namespace ecs;

// Blows inside the caves, and what the victors learn.
public sealed partial class DungeonConquestSystem
{
    private const int WordFrames = 30;
    private const int ExpFrames = 20;

    /// <param name="allysAttack">Whether the party strikes.</param>
    private void Attack(DungeonConquest conquest, GameObject attacker, GameObject receiver, bool allysAttack)
    {
        AttackResult<GameObject> result = BattleHelper.Attack(attacker, receiver, AttackType.Physics);
        (EffectManager effects, int x, int y) = (conquest.effectList, receiver.x, receiver.y);
        if (result.Miss)
        {
            AddWord(SkillData.STR_MISS);
            return;
        }
        effects.Add(result.Critical
            ? GameObject.CreateEffect(EffectType.Normal, EffectIds.ATTACK_HIT_01, x, y - 10, 150)
            : GameObject.CreateEffect(EffectType.Normal, EffectIds.ATTACK_HIT_02, x, y - 10, scale: 100));
        if (result.Critical) AddWord(SkillData.STR_CRITICAL);
        int digits = !attacker.hasHuman ? ResCom.DigitsStandardRed : result.Critical ? ResCom.DigitsCritical : ResCom.DigitsMedium;
        effects.Add(GameObject.CreateEffect(
            EffectType.DamageValue, digits, x, y - 13, WordFrames, result.Damage, imgId: -1, 0, scale: result.Critical ? 120 : 100));
        world_.GetSystem<BattleScoreSystem>().UpdateBattleScore(result, allysAttack);

        void AddWord(int word) => effects.Add(GameObject.CreateEffect(
            EffectType.AttackStr, ResGame.BattleWords, x, y - 15, WordFrames, word, imgId: -1, layer: -1, scale: 100));
    }

    /// <summary>The entity that a member of the party stands for; null when it's gone.</summary>
    private static Entity? GetEntity(GameObject member) =>
        (member.hasHuman ? member.human.entity : member.monster.entity) is { isDestroyed: false } entity ? entity : null;

    /// <summary>The fighter at the front learns from a defeated monster. Friends' characters learn nothing.</summary>
    private static void DecideExp(DungeonConquest conquest, GameObject enemy)
    {
        ChangeState(conquest, State.Advancing);
        if (GetEntity(conquest.memberQueue!.Peek()) is not { hasOwnerPlayer: false } learner) return;
        (MonsterData data, int level) = (enemy.monster.data, enemy.monster.level);
        int paramId = data.RandomChoiceExpParamId(level);
        if (paramId == -1)
        {
            Log.Info("モンスター経験値ランダムチョイス失敗");
            return;
        }
        int exp = data.GetExp(paramId, level);
        conquest.gainExpParamId = paramId;
        conquest.gainExp = ExpSystem.CalcGainExp(learner, exp);
        Log.Info("exp " + exp + " => " + conquest.gainExp);
        if (learner.hasHuman) learner.parameter[paramId].ChargeExpBuf(conquest.gainExp);
        ChangeState(conquest, State.GettingExp);
    }

    /// <summary>Gives the fighter at the front the experience for a defeated monster: a resident gets it bit by bit, a Dozer all at once.</summary>
    private static void GainExp(DungeonConquest conquest)
    {
        if (GetEntity(conquest.memberQueue!.Peek()) is not { } learner)
        {
            ChangeState(conquest, State.Advancing);
            return;
        }
        int paramId = conquest.gainExpParamId;
        if (learner.hasHuman)
            Learn(learner, learner.parameter[paramId], Graph.Easing(conquest.gainExp, 0, ExpFrames, conquest.frame - 1, 80));
        if (conquest.frame <= ExpFrames) return;
        if (learner.hasMonster) MonsterSystem.Learn(learner, conquest.gainExp);
        string name = learner.hasHuman ? learner.human.name : learner.monster.data.name;
        Log.Info($"[洞窟討伐] {name} {Param.Names[paramId]} 経験値 {conquest.gainExp} 獲得");
        ChangeState(conquest, State.Advancing);
    }

    /// <param name="rest">The part of the experience that the resident gets in later updates.</param>
    private static void Learn(Entity resident, Parameter parameter, int rest)
    {
        int gained = parameter.expBuf - rest;
        parameter.expBuf = rest;
        if (ExpSystem.Learn(resident, parameter.id, gained)) apdat_.PlaySe(Sounds.SeLvup);
    }
}
