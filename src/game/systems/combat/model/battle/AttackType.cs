/*
 * Decides which parameter gives a blow its strength: Attack or Intelligence.
 */
namespace model.battle;

public enum AttackType
{
    Physics = 0,
    Magic = 1,
}
