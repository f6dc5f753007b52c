namespace ecs;

public sealed partial class BattleSystem
{
    public enum PrizeType
    {
        Treasure = 0,
        Exp = 1,
    }

    /// <summary>What an opponent leaves: a treasure, or experience for one parameter.</summary>
    public record struct Prize(PrizeType type, int dataId, int paramId, int value);
}
