namespace form;

/// <summary>Leads to the map, where the player takes a picture to share. The item's row in the table names the event that's the reward.</summary>
[Menu(SubForm.TYPE_CAPTURE, Window = AppData.WINDOW_NONE)]
public sealed class Capture(ItemData item) : SubForm
{
    protected override void OnInit()
    {
        apdat_.frmGame.CaptureMode(captureDirectly: false, sharing: true, item.id, 0);
        Pop();
    }
}
