/*
 * Answers other systems with fixed results: 0, false, null, an empty sequence, and STATE_CLOSED
 * for an area. Callers thus get the same reply whatever arguments they pass.
 */
using data;
using lumet.tarn.ecs;

namespace ecs;

// What other systems already ask of systems that aren't written yet. Whoever writes an operation strikes it here.

public sealed partial class AreaSystem
{
    public int GetAreaState(AreaData data) => AreaData.STATE_CLOSED;

    public int CountExploredArea() => 0;

    public bool ToPlayable(int areaGroup) => false;
}

public sealed partial class LandSystem
{
    public int landsCount => 0;

    public int CountHouseOf(HouseData houseData) => 0;

    public Entity? SearchLand(int xi, int yi) => null;

    public static bool IsHouseowner(Entity resident) => false;
}

public sealed partial class TerritorySystem
{
    public bool IsTerritory(int xi, int yi) => false;
}

public sealed partial class BlockSystem
{
    public IEnumerable<Entity> SearchBlocks(int townId, int mapChipType) => [];
}

public sealed partial class TrophySystem
{
    public int CountCompletedTrophies() => 0;
}

public sealed partial class CameraScrollSystem
{
    public delegate void CameraScrollCallBack();

    public static bool duringCamera_;

    /// <summary>
    /// Runs the callback before returning, without any scrolling, so a caller that waits for the
    /// arrival still goes on; a null callback is skipped.
    /// </summary>
    public void StartScrollCamera(int targetXi, int targetYi, CameraScrollCallBack? arrivedMethod, int cameraFlag, int scrLen) => arrivedMethod?.Invoke();
}
