namespace ecs;

/// <summary>The bits of a house plot's flag word.</summary>
public static class Land
{
    public const int FLAG_GIVE = 1;
    public const int FLAG_PLACE_ENTRANCE = 2;
    public const int FLAG_HOUSE_SETUP_FINISHED = 4;
}
