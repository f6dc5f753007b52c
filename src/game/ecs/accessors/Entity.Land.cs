namespace lumet.tarn.ecs;

public abstract partial class Entity
{
    private static readonly ComponentSpares<LandComponent> landComponents_ = new();

    public LandComponent land => Get<LandComponent>(ComponentType.Land);

    public bool hasLand => Holds(ComponentType.Land);

    /// <summary>Where no residents are given, the list gets a single null: the place of the owner, whom the plot doesn't have yet.</summary>
    public Entity AddLand(
        int id, int size, int houseId, int xi, int yi, int width, int height, int flag, List<Entity>? residents,
        List<Entity>? furnitures)
    {
        LandComponent component = landComponents_.Take();
        component.id = id;
        component.size = size;
        component.houseId = houseId;
        component.xi = xi;
        component.yi = yi;
        component.width = width;
        component.height = height;
        component.flag = flag;
        component.residents = residents ?? [null!];
        component.furnitures = furnitures ?? [];
        return Add(ComponentType.Land, component);
    }
}
