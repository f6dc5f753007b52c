using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class FriendCampaignSystem(World world) : BasePauseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public int GetDefeatForMonsterId(int monsterId) => 0;
}
