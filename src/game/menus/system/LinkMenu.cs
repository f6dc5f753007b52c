using system.form;

namespace form;

/// <summary>For menus that only open a web page or a screen about friends, and close.</summary>
public abstract class LinkMenu : SubForm
{
    protected void GiveWay(FriendForm screen)
    {
        formMan_.Push(screen);
        Pop();
    }

    protected void OpenPage(string? url)
    {
        Canvas.OpenBrowser(url ?? "");
        Pop();
    }
}
