namespace model.conquest;

/// <summary>The components that an object in a dungeon can have: each number is the component's index in the object's list.</summary>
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
