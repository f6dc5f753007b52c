namespace lumet.host;

/// <summary>All that the framework knows of window, graphics card, input, sound and device.</summary>
public interface IHost : IDisposable
{
    IWindow Window { get; }
    IGpu Gpu { get; }
    IInput Input { get; }
    IAudio Audio { get; }
    IDevice Device { get; }
}
