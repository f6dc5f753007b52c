namespace ecs;

/// <summary>Which cells belong to the realm.</summary>
public sealed class TerritorySystem(World world) : BaseSystem(world), IInitSystem
{
    [Bytes(1)] private int[] states_ = [];
    private MapComponent map_ = null!;

    public void Init(World world)
    {
        map_ = world.map;
        if (!world.isLoaded) states_ = new int[map_.width * map_.height];
    }

    public bool IsTerritory(int xi, int yi) => MapSystem.CheckLocationInRange(map_, xi, yi, 1, 1) && states_[CalcKey(xi, yi)] == 1;

    public bool IsOutOfTerritory(int xi, int yi) => !IsTerritory(xi, yi);

    public void SetTerritory(int xi, int yi, int territorial) => states_[CalcKey(xi, yi)] = territorial;

    public int CalcKey(int xi, int yi) => xi + yi * map_.width;

    public override void Serialize(OutputStream stream)
    {
        base.Serialize(stream);
        StreamUtil2.WriteIntArrayAsByteArray(stream, states_, sizeof(int));
    }

    public override void Deserialize(InputStream stream)
    {
        base.Deserialize(stream);
        states_ = StreamUtil2.ReadIntArrayFromByteArray(stream, sizeof(int)) ?? [];
    }
}
