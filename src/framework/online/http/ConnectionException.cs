namespace lumet.tarn.io;

/// <summary>No connection came about. Error reports show <see cref="GetStatus"/>.</summary>
public class ConnectionException : Exception
{
    public int GetStatus() => -1;
}
