namespace lumet.tarn.ui;

/// <summary>A screen failed. Error reports tell the status of this exception.</summary>
public class UIException : Exception
{
    public const int UNDEFINED = 0, ILLEGAL_STATE = 1, NO_RESOURCES = 2, BUSY_RESOURCE = 3, UNSUPPORTED_FORMAT = 4;

    public int GetStatus() => -1;
}
