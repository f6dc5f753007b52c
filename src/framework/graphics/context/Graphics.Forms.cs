/*
 * Asks the form manager about its forms; without a manager the answer is false.
 */
using lumet.tarn.form;

namespace lumet.tarn.ui;

public partial class Graphics
{
    internal static bool IsMainWindowOnTop() => FormManagerBase.GetInstance()?.GetTopForm()?.CheckMainWindow() == true;

    internal static bool IsFormChanging() => FormManagerBase.GetInstance()?.IsFormChanging() == true;
}
