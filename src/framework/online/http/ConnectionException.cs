namespace lumet.tarn.io;

/// <summary>No connection came about. Error reports tell the status of this exception.</summary>
public class ConnectionException : Exception
{
    public int GetStatus() => -1;
}
