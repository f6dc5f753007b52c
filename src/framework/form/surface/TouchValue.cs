namespace lumet.tarn.surface;

/// <summary>An integer that a control or form may answer for a touch value type; inactive when it doesn't know the type.</summary>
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
