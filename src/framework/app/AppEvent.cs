namespace lumet.tarn.ui;

/// <summary>Something that happened to the whole application.</summary>
public sealed class AppEvent(AppEventType type, object[]? args)
{
    public AppEventType Type { get; } = type;
    public object[] Args { get; } = args ?? [];
}
