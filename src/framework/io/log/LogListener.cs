namespace lumet.tarn.util;

/// <summary>Hears every error that is logged.</summary>
public interface LogListener
{
    void OnRecvLog(string? text);
}
