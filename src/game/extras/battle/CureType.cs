/*
 * Gives the two kinds of cure the fixed numbers 0 and 1.
 */
namespace model.battle;

public enum CureType
{
    Heal = 0,
    Resurrection = 1,
}
