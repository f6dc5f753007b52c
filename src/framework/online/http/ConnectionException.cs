namespace lumet.tarn.io;

/// <summary>No connection came about; error reports name its status.</summary>
public class ConnectionException : Exception
{
    public int GetStatus() => -1;
}
