/*
 * Translates the text once, on construction; Text stays fixed afterwards.
 */
namespace lumet.tarn.panel;

public sealed class Label(string text) : Component
{
    public string Text { get; } = Language.TranslateText(text, tabCheck: true);
}
