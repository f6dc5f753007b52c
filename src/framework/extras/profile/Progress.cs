namespace lumet.tarn.util;

/// <summary>How far a worker is, for whoever shows it.</summary>
public class Progress
{
    public int Value { get; set; }
}
