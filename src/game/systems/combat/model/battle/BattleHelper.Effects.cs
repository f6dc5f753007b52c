/*
 * Turns the outcome of a blow into what the player sees above the receiver. ProcessAttackEffect
 * shows either a word for a miss, or a spark and the damage digits, with a word added for a
 * critical blow. It changes no hit points: the damage is read from the result.
 */
namespace model.battle;

// What is seen of a blow.
public static partial class BattleHelper
{
    private const int WordFrames = 30;
    private const int ShakeFrames = 6;

    public static void ProcessAttackEffect(AttackResult<Entity> result)
    {
        Entity receiver = result.Receiver;
        // The receiver may be gone by now, and the effects need its world and position.
        if (receiver.IsNullOrDestroyed()) return;
        if (result.Miss)
        {
            CreateAttackStrEffect(receiver, SkillData.STR_MISS);
            return;
        }
        World world = receiver.world;
        PositionComponent position = receiver.position;
        (int spark, int scale) = result.Critical ? (EffectIds.ATTACK_HIT_01, 150) : (EffectIds.ATTACK_HIT_02, 100);
        world.CreateEffect(position.x, position.y + 10, position.z, spark, scale: scale);
        if (result.Critical) CreateAttackStrEffect(receiver, SkillData.STR_CRITICAL);
        // An attacker with neither an ally nor a map chip component gets red digits, even for a
        // critical blow, which then shows only in the word and the 150 percent scale.
        int digits = !result.Attacker.hasAlly && !result.Attacker.hasMapChip ? ResCom.DigitsStandardRed
            : result.Critical ? ResCom.DigitsCritical : ResCom.DigitsMedium;
        world.CreateEffect(
            position.x, position.y + 20, position.z, EffectComponent.TYPE_DAMAGE_NUM, result.Damage, AppData.RSRES_COM, digits, maxFrame: WordFrames,
            scale: scale);
        if (receiver.hasMonster || receiver.hasMapChip) Shake(receiver);
    }

    private static void Shake(Entity e)
    {
        ModifyAnimatinSystem.Play(e, ModifyAnimationComponent.Type.Shake, ShakeFrames);
        // The children of the receiver's cell shake for the same 6 frames, so that they move
        // together with it.
        if (e.hasMapChip && e.hasCell)
            foreach (Entity child in e.cell.children)
                ModifyAnimatinSystem.Play(child, ModifyAnimationComponent.Type.Shake, ShakeFrames);
    }

    /// <param name="frame">The word, a STR of <see cref="SkillData"/>.</param>
    public static Entity CreateAttackStrEffect(Entity entity, int frame) => entity.world.CreateEffect(
        entity.position.x, entity.position.y + 15, entity.position.z, EffectComponent.TYPE_ATTACK_STR, frame, AppData.RSRES_GAME,
        ResGame.BattleWords, maxFrame: WordFrames);
}
