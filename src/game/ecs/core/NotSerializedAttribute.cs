namespace lumet.tarn.attribute;

/// <summary>Left out of the main save data. The class may still write it among its extra data.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class NotSerializedAttribute : Attribute;
