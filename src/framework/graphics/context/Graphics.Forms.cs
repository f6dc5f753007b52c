namespace lumet.tarn.ui;

public partial class Graphics
{
    // Both ask the form manager, once there are forms.
    internal static bool IsMainWindowOnTop() => false;

    internal static bool IsFormChanging() => false;
}
