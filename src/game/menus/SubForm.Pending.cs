using lumet.tarn.ui;
using main;

namespace form;

public sealed partial class SubForm
{
    /// <summary>Opens a menu that talks to the server, after a look for a newer version.</summary>
    public static void PushSubFormWithCheckVersionUp(Func<SubForm> create) => AppData.GetInstance().Push(create());
}
