namespace lumet.tarn.surface;

/// <summary>
/// The integer with which a control or form answers when it's asked for a type of touch value. Inactive when the control or form doesn't know that type.
/// </summary>
public readonly struct TouchValue
{
    public static readonly TouchValue Empty = new(false);

    public int Value { get; }
    public bool Active { get; }

    public TouchValue(int value)
    {
        Value = value;
        Active = true;
    }

    public TouchValue(bool active)
    {
        Value = 0;
        Active = active;
    }

    public static implicit operator int(TouchValue value) => value.Value;
    public static implicit operator TouchValue(int value) => new(value);
    public static implicit operator TouchValue(bool active) => new(active);
    public static bool operator true(TouchValue value) => value.Active;
    public static bool operator false(TouchValue value) => !value.Active;

    public override string ToString() => Value.ToString();
}
