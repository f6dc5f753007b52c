namespace model.skill;

/// <summary>How readily a skill is used.</summary>
public static class InvocationLevel
{
    public const int High = 0;
    public const int Normal = 1;
    public const int Low = 2;
    public const int Count = 3;
}
