using system.form;

namespace form;

/// <summary>Entries of the menu that only lead elsewhere.</summary>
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
