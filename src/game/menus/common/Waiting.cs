namespace form;

/// <summary>Only waits, for some updates.</summary>
[Menu(SubForm.TYPE_WAIT, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_NONE)]
public sealed class Waiting : SubForm
{
    protected override void OnUpdate() => Pop();
}
