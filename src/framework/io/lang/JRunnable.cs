namespace java.lang;

/// <summary>The task of a thread.</summary>
public interface JRunnable
{
    void Run();
}
