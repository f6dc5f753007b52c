namespace ecs;

// When players send several people, one after another, the list of people keeps its order, and the choice of a place begins at the last goal.
public sealed partial class DispatchSystem
{
    /// <summary>For how many updates after sending somebody the same goal is offered again, and the list of people keeps its order.</summary>
    private const int ErrandLength = 1200;
    private const int SendingMenu = 4;

    [NotSerialized] private (int Xi, int Yi, int End) goal_;
    [NotSerialized] private (List<Entity> People, int End) order_ = ([], 0);

    /// <summary>Where the player probably sends the next explorer: to where the last one was just sent, or to a place that the player has pointed at.</summary>
    internal (int Xi, int Yi)? LikelyGoal => loopCounter_ < goal_.End ? (goal_.Xi, goal_.Yi) : null;

    /// <summary>The people in the order in which the menu listed them when somebody was last sent.</summary>
    internal List<Entity> LastOrder => loopCounter_ < order_.End ? order_.People : [];

    internal void SetLikelyGoal(int xi, int yi) => goal_ = (xi, yi, loopCounter_ + ErrandLength);

    internal void KeepOrder(List<Entity> people) => order_ = (people, loopCounter_ + ErrandLength);

    /// <summary>Tells the player that a place in the fog is reached by sending somebody.</summary>
    internal void TellWayTo(int xi, int yi)
    {
        if (!apdat_.IsMenuOpen(SendingMenu)) return;
        SetLikelyGoal(xi, yi);
        // Not told again while the notice is still shown: many players press the fog several times while they look for a place.
        world_.GetSystem<InfoSystem>().TellOnce(Language.LT("Touch the two heads at the side<br>to send somebody there."));
    }
}
