using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class StaminaSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public static bool CheckStaminaStock(Entity facility) => false;

    public static int CalcRecoverCost() => 0;

    public void CollectStaminaFrom(Entity? facility, bool playsSe, bool showsToast) { }

    public void CollectStaminaFromAllFacilities() { }

    public int AddStamina(int value) => value;

    public int AddStamina(int value, Entity town) => value;

    public void DrawStaminaGauge(Graphics g) { }

    public void DrawStaminaGauge(Graphics g, int x, int y) { }
}
