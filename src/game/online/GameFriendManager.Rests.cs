/*
 * Works out when a friend's character may join a conquest again: the stored time of its last
 * conquest plus a rest that depends on its owner's lead in play time.
 */
using lumet.tarn.graph;
using main;
using system.friend;

namespace game.friend;

// After a conquest a friend's character rests: the longer, the more its owner has played.
public sealed partial class GameFriendManager
{
    /// <summary>
    /// In milliseconds: the rest runs from 2 to 36 hours, and 72 hours are a full lead.
    /// </summary>
    private const long ShortestRest = 7_200_000, LongestRest = 129_600_000, FullLead = 259_200_000, Minute = 60_000;

    private readonly Dictionary<int, long> friendLastConquestTimes_ = [];

    public void SetFriendLastConquestTime(int friendId, long timeMillis) => friendLastConquestTimes_[friendId] = timeMillis;

    public bool IsFriendCoolingdownConquest(int friendId) => GetRemainingConquestCooldownTimeMillis(friendId) > 0;

    /// <summary>
    /// Without a stored conquest this is −1 minus the present time, so it counts as rested.
    /// </summary>
    public long GetRemainingConquestCooldownTimeMillis(int friendId) => GetEstimatedConquestCooldownFinishTimeMillis(friendId) - AppData.GetTimeMillis();

    /// <summary>−1 for somebody who hasn't been along.</summary>
    public long GetEstimatedConquestCooldownFinishTimeMillis(int friendId)
    {
        if (!friendLastConquestTimes_.TryGetValue(friendId, out long start)) return -1;
        MyFriend friends = MyFriend.GetInstance();
        // Minute is a long, which keeps the product from overflowing an int. Without friend data
        // the rest is 36 hours.
        return start + (friends.GetFriendData(friendId) is { } friend
            ? Graph.Easing(ShortestRest, LongestRest, FullLead, system.friend.ui.FriendData.GetInstance().GetMinutesAhead(friend) * Minute, 0)
            : LongestRest);
    }
}
