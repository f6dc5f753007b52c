namespace lumet.tarn.native;

// Asks the player for a line of text, in the application's own box. No call waits for the answer.
public static partial class LumetPlugin
{
    public static void StartFepPanel(string title, string text, int mode, string positive, string negative, int maxLength) =>
        UiThread.Run(() => IApplication.GetCurrentApp()!.StartGUI_Input(title, text, mode, positive, negative, maxLength));

    public static bool IsFepPanelFinish() => UiThread.Run(() => IApplication.GetCurrentApp()!.IsEndGUI());

    /// <summary>The text that the player has entered, twice. Both are null when the player gave up.</summary>
    public static string?[] GetFepPanelResult() => UiThread.Run<string?[]>(() =>
    {
        IApplication app = IApplication.GetCurrentApp()!;
        return app.GetGUI_Result() == INPUT_IDOK ? [app.GetGUI_InputText(), app.GetGUI_InputText()] : new string?[2];
    });
}
