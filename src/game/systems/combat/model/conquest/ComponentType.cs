namespace model.conquest;

/// <summary>The parts that an object in a dungeon can have, by their place in it.</summary>
public enum ComponentType
{
    Battler = 0,
    Human = 1,
    Monster = 2,
    Treasure = 3,
    Effect = 4,
    Animaiton = 5,
    Projectile = 6,
    Item = 7,
    Attack = 8,
    Count = 9,
}
