namespace lumet.host;

/// <summary>
/// What is held, pressed and released in one frame, worked out from events. A press that ended before the frame saw it
/// counts as held for this frame and released in the next.
/// </summary>
public sealed class InputState
{
    /// <summary>Mouse buttons follow from this key code on.</summary>
    public const int Mouse0 = 323;
    private const int Codes = 512;

    private readonly bool[] held_ = new bool[Codes], pressed_ = new bool[Codes], released_ = new bool[Codes];
    private readonly List<int> late_ = [];
    private readonly List<InputEvent> events_ = [];

    public IReadOnlyList<InputEvent> Events => events_;
    public float PointerX { get; private set; }
    public float PointerY { get; private set; }
    public float Wheel { get; private set; }
    public bool AnyKey { get; private set; }

    public bool IsDown(int code) => (uint)code < Codes && held_[code];

    public bool IsPressed(int code) => (uint)code < Codes && pressed_[code];

    public bool IsReleased(int code) => (uint)code < Codes && released_[code];

    /// <summary>Starts a frame; then all its events are added.</summary>
    public void Begin()
    {
        events_.Clear();
        Array.Clear(pressed_);
        Array.Clear(released_);
        Wheel = 0;
        foreach (int code in late_) Release(code);
        late_.Clear();
        AnyKey = Array.IndexOf(held_, true) >= 0;
    }

    public void Add(in InputEvent e)
    {
        events_.Add(e);
        switch (e.Kind)
        {
            case InputKind.KeyDown:
                Press(e.Code);
                break;
            case InputKind.KeyUp:
                End(e.Code);
                break;
            case InputKind.MouseDown:
                (PointerX, PointerY) = (e.X, e.Y);
                Press(Mouse0 + e.Code);
                break;
            case InputKind.MouseUp:
                (PointerX, PointerY) = (e.X, e.Y);
                End(Mouse0 + e.Code);
                break;
            case InputKind.MouseMove:
                (PointerX, PointerY) = (e.X, e.Y);
                break;
            case InputKind.Wheel:
                Wheel += e.Y;
                break;
            case InputKind.FocusLost:
                // Nobody tells of keys let go elsewhere.
                for (int code = 0; code < Codes; code++)
                    if (held_[code]) Release(code);
                break;
        }
    }

    private void Press(int code)
    {
        if ((uint)code >= Codes) return;
        held_[code] = pressed_[code] = AnyKey = true;
        late_.Remove(code);
    }

    private void End(int code)
    {
        if ((uint)code >= Codes) return;
        if (pressed_[code]) late_.Add(code);
        else Release(code);
    }

    private void Release(int code)
    {
        held_[code] = false;
        released_[code] = true;
    }
}
