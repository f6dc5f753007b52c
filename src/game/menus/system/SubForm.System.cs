using system.form;
using system.friend.ui;

namespace form;

// How other classes open a web page, the request for a review or a small list of menus.
public abstract partial class SubForm
{
    public static SubForm CreateWeb(string url) => new WebLink(url);

    public static SubForm CreateReview() => new Review();

    /// <summary>The name by which other players know the player; without one, the name in the game.</summary>
    public static string GetPlayerName() => FriendData.GetInstance().GetFriendName() is { Length: > 0 } name ? name
        : AppData.GetInstance().save.strs![AppData.SAVES_NAME] ?? "";

    /// <param name="popupDrawFunc">Draws into the assistant's panel below.</param>
    public static SubForm CreateSubMenu(int x, int y, bool blur, bool showNewsBanner, PopupDrawMethod? popupDrawFunc, int[] subMenuIds) =>
        new SubMenu(popupDrawFunc, subMenuIds, showNewsBanner ? NewsBanner.Create(60) : null) { x_ = x, y_ = y, blur_ = blur };
}
