namespace ecs;

public static class SebComponentExt
{
    /// <summary>Lets all layers be drawn.</summary>
    public static void InitLayers(this SebComponent seb) => seb.layers = [-1];
}
