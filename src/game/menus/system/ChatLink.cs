namespace form;

/// <summary>Opens the web page of the game's maker.</summary>
[Menu(SubForm.TYPE_CHAT, Window = AppData.WINDOW_NONE)]
public sealed class ChatLink : LinkMenu
{
    protected override void OnInit() => OpenPage(Config.URL_SITE);
}
