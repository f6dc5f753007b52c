/*
 * Defines menu modes that send the player elsewhere and close, each tying a type to its window
 * settings and to the delegate that does the work. Most of them act in Init, through GiveWay for a
 * screen or OpenPage for a web page. The web and review modes act in Update instead, and have
 * factory methods here. Leaving the game is the one that asks first, in AskToQuit.
 */
using system.form;

namespace form;

// Entries of the menu that only lead elsewhere.
public sealed partial class SubForm
{
    private const int ReviewEvent = 96;

    /// <summary>
    /// Opens the same address as siteLink_; only the type differs.
    /// </summary>
    private static readonly MenuMode chatLink_ = new(TYPE_CHAT) { Window = AppData.WINDOW_NONE, Init = form => form.OpenPage(Config.URL_SITE) };
    private static readonly MenuMode friendLink_ = new(TYPE_FRIEND) { Window = AppData.WINDOW_NONE, Init = form => form.GiveWay(FriendForm.CreateFriendMenuSelect()) };
    private static readonly MenuMode nameChange_ = new(TYPE_NAME_CHANGE)
    {
        SoftRight = AppData.SOFT_NONE,
        Offset = 13,
        Window = AppData.WINDOW_NONE,
        Init = form => form.GiveWay(new FriendForm(FriendForm.TYPE_RENAME)),
    };
    private static readonly MenuMode siteLink_ = new(TYPE_SITE) { Window = AppData.WINDOW_NONE, Init = form => form.OpenPage(Config.URL_SITE) };
    /// <summary>
    /// CreateWeb sets text_ after the constructor has returned, and the update then reads the
    /// address from it.
    /// </summary>
    private static readonly MenuMode webLink_ = new(TYPE_WEB) { SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE, Update = form => form.OpenPage(form.text_) };
    private static readonly MenuMode review_ = new(TYPE_REVIEW) { SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE, Update = form => form.UpdateReview() };
    private static readonly MenuMode exit_ = new(TYPE_EXIT) { Window = AppData.WINDOW_NONE, Init = form => form.AskToQuit() };

    public static SubForm CreateWeb(string url) => new(TYPE_WEB) { text_ = url };

    public static SubForm CreateReview() => new(TYPE_REVIEW);

    private void GiveWay(FriendForm screen)
    {
        formMan_.Push(screen);
        Pop();
    }

    private void OpenPage(string? url)
    {
        Canvas.OpenBrowser(url ?? "");
        Pop();
    }

    private void UpdateReview()
    {
        // The count goes up after the comparison: the first call sees 0 and runs the event, the
        // second sees 1, opens the page and closes the form.
        if (processStep_++ == 0) apdat_.ExecEvent(ReviewEvent);
        else OpenPage(Config.URL_REVIEW);
    }

    /// <summary>The game is saved before it ends; when that fails, the player decides.</summary>
    private void AskToQuit()
    {
        SubForm dialog = MakeDialog(LT("ゲームを終了します"), ButtonHaiIIe, method: result =>
        {
            if (result == Yes && apdat_.SaveAndWait() is { } error)
                apdat_.Push(MakeDialog(LT("The game can't be saved: <0>\nEnd it all the same?", error.Message), ButtonHaiIIe, method: answer =>
                {
                    if (answer == Yes) formMan_.RemoveAllForms();
                }));
            else if (result == Yes) formMan_.RemoveAllForms();
            // Reached after a no as well, and after a failed save, when the second question has
            // already been pushed.
            Pop();
        });
        dialog.dialogId_ = DLGID_EXIT;
        Push(dialog);
    }
}
