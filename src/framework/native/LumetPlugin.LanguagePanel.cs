using lumet.tarn.form;

namespace lumet.tarn.native;

// The choice of a language: a screen of our own.
public static partial class LumetPlugin
{
    private static LanguageSelectForm? languageDialog_;
    private static string?[]? languageResults_;

    /// <param name="index">The language in use.</param>
    public static void StartLanguagePanel(string[] languages, int index, string? customPackLocation, int mode)
    {
        if (!Config.FORM_LANGUAGESELECT) return;
        IApplication.GetCurrentApp()!.RunOnUiThread(() =>
        {
            IApplication.GetCurrentApp()!.Deactivate();
            languageResults_ = null;
            languageDialog_ = new LanguageSelectForm(languages, index, customPackLocation);
            FormManagerBase.GetInstance()!.Push(languageDialog_);
            Language.SaveNewLanguage();
        }, wait: true);
    }

    public static bool IsLanguagePanelFinish() => true;

    /// <summary>The first text is the number of the chosen language, or null when the player has chosen none. The second one is always null.</summary>
    public static string?[] GetLanguagePanelResult()
    {
        if (languageDialog_ is not { } screen) return new string?[2];
        languageDialog_ = null;
        return languageResults_ = screen.GetResults();
    }
}
