using model.conquest;

namespace model.battle;

// Blows between the fighters inside a dungeon.
public static partial class BattleHelper
{
    public static int CalcCriticalRate(GameObject attacker) => CalcCriticalRate(attacker.battler.luck);

    public static int CalcHitRate(GameObject attacker, GameObject receiver) =>
        CalcHitRate(attacker.battler.dexterity, receiver.battler.agility, receiver.battler.luck);

    public static bool LotCritical(GameObject attacker) => Random.Hits(CalcCriticalRate(attacker));

    public static bool LotHit(GameObject attacker, GameObject receiver) => Random.Hits(CalcHitRate(attacker, receiver));

    /// <param name="type">Makes no difference here.</param>
    public static int CalcDamage(bool critical, GameObject attacker, GameObject receiver, AttackType type) =>
        CalcDamage(critical, attacker.battler.attack, receiver.battler.defense);

    /// <summary>Strikes, and takes the damage off the receiver.</summary>
    public static AttackResult<GameObject> Attack(GameObject attacker, GameObject receiver, AttackType type)
    {
        bool critical = LotCritical(attacker);
        if (!critical && !LotHit(attacker, receiver))
            return new AttackResult<GameObject>(attacker, receiver, Hit: false, Critical: false, 0, null);
        int damage = CalcDamage(critical, attacker, receiver, type);
        receiver.battler.hp = Math.Max(receiver.battler.hp - damage, 0);
        return new AttackResult<GameObject>(attacker, receiver, Hit: true, critical, damage, null);
    }

    // Offered, but not used by this game.

    /// <summary>Dungeons have no terrain that could suit a weapon.</summary>
    public static bool IsGoodMatchAttribute(GameObject attacker) => false;
}
