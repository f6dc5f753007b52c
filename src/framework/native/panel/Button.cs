/*
 * Translates the text once, on construction; Label stays fixed afterwards.
 */
namespace lumet.tarn.panel;

public sealed class Button(string text) : Component
{
    public string Label { get; } = Language.TranslateSoftLabel(Language.TranslateText(text, tabCheck: true));
}
