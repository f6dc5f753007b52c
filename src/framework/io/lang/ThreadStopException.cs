namespace java.lang;

/// <summary>Ends a worker that sleeps while the application stops. Only <see cref="JThread"/> itself catches it.</summary>
public class ThreadStopException : Exception;
