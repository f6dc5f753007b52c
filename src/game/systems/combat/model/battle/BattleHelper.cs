namespace model.battle;

/// <summary>Decides whether a blow lands, how much it hurts and how soon the next one comes.</summary>
public static partial class BattleHelper
{
    /// <summary>Against a critical blow the receiver's defence is divided by this.</summary>
    private const int CriticalDefenseDivisor = 8;

    /// <summary>The updates between two blows.</summary>
    /// <param name="agility">At least 1: without any there's no interval, and the answer is the lowest number.</param>
    public static int CalcAttackIntervalFrame(int agility) => agility <= 0
        ? int.MinValue
        : (int)(20 * 1 / (Math.Pow(Math.Min(agility, Define.MAX_AGILITY) / 25.0, 0.362) / 1.5));

    public static int CalcDamage(int attack, int defense)
    {
        int damage = Math.Max(attack * Random.Rand(80, 120) / 100, 1) - defense * Random.Rand(70, 90) / 100;
        return damage > 5 ? damage : Random.Rand(1, 10);
    }

    private static int CalcDamage(bool critical, int attack, int defense) =>
        CalcDamage(attack, critical ? defense / CriticalDefenseDivisor : defense);

    /// <summary>The chance in percent that a blow hits.</summary>
    /// <param name="dexterity">The attacker's; the others are the receiver's.</param>
    public static int CalcHitRate(int dexterity, int agility, int luck) =>
        Math.Clamp(CalcHit(dexterity) - CalcEvasion(agility, luck), Define.MIN_LIMIT_HIT_RATE, Define.MAX_LIMIT_HIT_RATE);

    public static int CalcHit(int dexterity) => dexterity + 150;

    public static int CalcEvasion(int agility, int luck) => agility / 5 + luck / 5;

    /// <summary>The chance in percent that a blow is critical.</summary>
    public static int CalcCriticalRate(int luck) => luck switch
    {
        < 100 => Ease(Define.CRITICAL_RATES_0_TO_99, 99, luck),
        < 1000 => Ease(Define.CRITICAL_RATES_100_TO_999, 899, luck - 100),
        _ => Ease(Define.CRITICAL_RATES_1000_TO_99999, 98999, luck - 1000),
    };

    private static int Ease(int[] rates, int length, int value) => Graph.Easing(rates[0], rates[1], length, value);
}
