namespace form;

/// <summary>Opens a web page in the browser.</summary>
[Menu(SubForm.TYPE_WEB, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class WebLink(string url) : LinkMenu
{
    private readonly string url_ = url;

    protected override void OnUpdate() => OpenPage(url_);
}
