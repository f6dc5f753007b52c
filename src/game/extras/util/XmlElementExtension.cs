/*
 * Adds typed setters for XML attributes; floats are formatted with the invariant culture, so the
 * decimal separator doesn't depend on the device's language.
 */
using System.Globalization;
using System.Xml;

public static class XmlElementExtension
{
    /// <summary>Writes the text that the value's ToString gives.</summary>
    public static void SetAttribute<T>(this XmlElement source, string name, T value) => source.SetAttribute(name, value?.ToString() ?? "");

    public static void SetAttribute(this XmlElement source, string name, float value, string format) =>
        source.SetAttribute(name, value.ToString(format, CultureInfo.InvariantCulture));
}
