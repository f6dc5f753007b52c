namespace form;

/// <summary>Opens the maker's page.</summary>
[Menu(SubForm.TYPE_CHAT, Window = AppData.WINDOW_NONE)]
public sealed class ChatLink : LinkMenu
{
    protected override void OnInit() => OpenPage(Config.URL_SITE);
}
