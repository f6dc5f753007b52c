namespace lumet.tarn.surface;

/// <summary>
/// Whoever owns touch values. A type's high 16 bits name the value, its low 16 bits may carry an index.
/// </summary>
public interface TouchValueAccessor
{
    int GetTouchValue(int type, int index);
    void SetTouchValue(int type, int value);
}
