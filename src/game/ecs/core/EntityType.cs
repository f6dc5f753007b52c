namespace lumet.tarn.ecs;

public class EntityType
{
    /// <summary>The ordinary entity, which can hold every kind of component.</summary>
    public const int Base = 0;
}
