/*
 * Fills in the limits and texts that the inherited friend code works with, pays its bonuses as
 * glints, and answers whether an ID belongs to a friend.
 */
using system.coin;
using system.friend.ui;

namespace system.friend;

/// <summary>This game's limits, texts and bonus for friends.</summary>
public sealed class MyFriend : FriendData
{
    private MyFriend()
    {
        FRIEND_MAX = 30;
        INTRODUCTION_SUBJECT = INTRODUCTION_APPLY_SUBJECT = LumetText.LT("フレンド申請 Velmoria");
        INTRODUCTION_APPLY_TEXT = LumetText.LT("Velmoria で\nフレンド申請したよ!\n承認してね。");
        // The link is added only where a portal host is set; otherwise the text ends after its
        // last line break.
        INTRODUCTION_TEXT = LumetText.LT("Velmoria をインストールして\nフレンドで\nID：「<0>」\nを探してね。\n\nDLはこっちだよ\n")
            + (Deployment.PortalHost == "" ? "" : $"http://{Deployment.PortalHost}/friend/?gm={Config.PID}&dl=store");
    }

    public static new MyFriend GetInstance() => (MyFriend)(instance_ ??= new MyFriend());

    /// <summary>Forgets all, for tests.</summary>
    internal static void Reset() => instance_ = null;

    public override void PlayBonus(int value) => AppData.GetInstance().AddCoin(value, MyCoin.LOGTYPE_GAME);

    /// <summary>
    /// Searches only the current list and gives null when the ID isn't in it.
    /// </summary>
    public Friend? GetFriendData(int friendId) => friendList_.Find(friend => friend.friendIdInt_ == friendId);

    /// <summary>
    /// Also true for an ID that is no longer in the list but that WasFriend accepts.
    /// </summary>
    public bool IsFriend(int friendId) => GetFriendData(friendId) != null || WasFriend(friendId);

    /// <summary>Whether somebody's character belongs to a friend.</summary>
    public bool IsFriend(Entity? e) => e is { isDestroyed: false, hasOwnerPlayer: true } && IsFriend(e.ownerPlayer.GetFrindIdInt());
}
