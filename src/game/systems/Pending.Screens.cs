/*
 * Lets the screens call these operations: the void ones do nothing, and the others answer the same
 * whatever they are given. A class can hold a method with the same signature only once over all
 * its partial declarations, so an operation that is written elsewhere clashes until it is removed
 * here.
 */
using data;
using lumet.tarn.ecs;

namespace ecs;

// What the screens ask of systems that aren't written yet. Whoever writes an operation strikes it here.

public sealed partial class CameraSystem
{
    public void SetCameraPosition(int x, int y) { }
}

public sealed partial class WarehouseSystem
{
    public void SetItemsVisible(bool visible) { }
}

public sealed partial class MenuSystem
{
    public void ResetMenu(World world) { }
    public void DrawMenuOn() { }
    public void DrawMenuOff() { }
}

public sealed partial class BonusButtonSystem
{
    public void LotExContents() { }
}

public sealed partial class TrophySystem
{
    public void Execute() { }
}

public sealed partial class LightingSystem
{
    public int[] GetTimeZoneColors(int type) => [-1, -1];
}

public sealed partial class MapChipColorSystem
{
    public void ChangeDrawNight(int value, int frames) { }
}

public sealed partial class PatchSystem
{
    public void ExecuteBeforeInitFixes() { }
}

public sealed partial class AreaSystem
{
    public int CalcPeaceRate() => 0;
}

public sealed partial class ChipPlaceSystem
{
    public bool isConfirmMode;
}
