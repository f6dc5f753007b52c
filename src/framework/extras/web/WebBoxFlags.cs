namespace lumet.tarn.ui;

/// <summary>Which viewer a <see cref="WebBox"/> uses; the browser when none is set.</summary>
[Flags]
public enum WebBoxFlags
{
    Old = 1, Gree = 2,
}
