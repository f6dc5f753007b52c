namespace data;

/// <summary>What a "got something" screen shows.</summary>
public enum GetEventType
{
    Coin = 0,
    Point = 1,
    Chip = 2,
    Item = 3,
    valuable = 4,
    Equip = 5,
    Skill = 6,
}
