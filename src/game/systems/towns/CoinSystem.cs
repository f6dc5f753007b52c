using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class CoinSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public static int GetCoinParamId(MapChipData chipData) => -1;

    public static int GetDeposit(Entity coinBox) => 0;

    public static void AddDeposit(Entity coinBox, ItemData itemData, int value) { }

    public static void SubDeposit(Entity coinBox, ItemData itemData, int value) { }

    public static bool IsCoinBox(Entity e) => false;

    public IReadOnlyCollection<Entity> SearchCoinBoxes(Entity town, ItemData.CoinType coinType) => [];

    public int AddDepositToTown(Entity? town, ItemData itemData, int value) => value;

    public bool SubDepositFromTown(Entity? town, ItemData itemData, int value) => false;

    public bool CheckTownDeposit(Entity? town, ItemData itemData, int value) => false;

    public int GetTownDeposit(Entity? town, ItemData itemData) => 0;

    public int GetAllTownsDeposit(ItemData itemData) => 0;
}
