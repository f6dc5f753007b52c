using lumet.tarn.ui;
using main;

namespace form;

// Menus that aren't written yet: opened, they say so. Whoever writes one strikes it here.
public sealed partial class SubForm
{
    public static SubForm CreateInstall(int type) => new(TYPE_TAPJOY);

    /// <summary>Opens a menu that talks to the server, after a look for a newer version.</summary>
    public static void PushSubFormWithCheckVersionUp(Func<SubForm> create) => AppData.GetInstance().Push(create());
}
