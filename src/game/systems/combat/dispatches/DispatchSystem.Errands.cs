namespace ecs;

// Players who send several people, one after another, find the list and the goal as they left them the last time.
public sealed partial class DispatchSystem
{
    /// <summary>In updates: whoever is sent so soon after somebody else belongs to the same errand.</summary>
    private const int ErrandLength = 1200;
    private const int SendingMenu = 4;

    [NotSerialized] private (int Xi, int Yi, int End) goal_;
    [NotSerialized] private (List<Entity> People, int End) order_ = ([], 0);

    /// <summary>Where somebody was just sent, or what the player has pointed at.</summary>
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
        // Told only once: many players press several times to find a place, and some mean not the fog but somebody who waits in it.
        world_.GetSystem<InfoSystem>().TellOnce(Language.LT("Touch the two heads at the side<br>to send somebody there."));
    }
}
