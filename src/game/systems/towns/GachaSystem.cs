using game;
using game.gacha;
using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class GachaSystem(World world) : BaseSystem(world), IInitSystem, IDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public static readonly Dictionary<GachaType, int[]> GachaTypePrizeTable = [];

    public static int DataTypeToGachaType(int n) => -1;

    public static int DataTypeToGachaCurrency(int n) => -1;

    public static int[]? DataTypeToGachaLotCount(int n) => null;

    public static int GetCoinCost(int gachaType, int count) => 0;

    public static int GetBaseCoinCost(int gachaType, int count) => 0;

    public static BaseGacha[]? GetGachaDataArray(int gachaType) => null;

    public static BaseGacha? GetDuringGachaData(int gachaType) => null;

    public static string GetGachaExplainText(int gachaType) => "---";

    public static GachaPrize[] GetPossiblePrizeList(int gachaType, bool isFriendGacha) => [];

    public static int GetPrizeEarnNum(int prizeType, int dataId) => 1;

    public static GachaPrize[] Lot(int gachaType, int count) => [];
}
