namespace desktop;

/// <summary>
/// The buttons of one gamepad, as this frame sees them. Each changes at most once a frame: so the quickest press is held for one frame
/// and is never lost.
/// </summary>
internal sealed class PadButtons
{
    private readonly List<(int Button, bool Down)> waiting_ = [];
    private ulong held_;

    public bool this[int button] => (held_ & 1UL << button) != 0;

    public void Take(int button, bool down) => waiting_.Add((button, down));

    /// <summary>Starts a frame.</summary>
    public void Update()
    {
        ulong changed = 0;
        int rest = 0;
        for (int i = 0; i < waiting_.Count; i++)
        {
            (int button, bool down) = waiting_[i];
            ulong bit = 1UL << button;
            if ((changed & bit) != 0)
            {
                waiting_[rest++] = (button, down);
                continue;
            }
            changed |= bit;
            held_ = down ? held_ | bit : held_ & ~bit;
        }
        waiting_.RemoveRange(rest, waiting_.Count - rest);
    }
}
