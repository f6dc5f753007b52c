/*
 * Acts as if no friend campaign were running: there is no current data, no target monster and no
 * time left. Defeats passed to AddDefeat aren't counted, so GetDefeatForMonsterId stays at 0.
 */
using data;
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

    public static bool clearAnnounce => false;

    public CampaignData? GetCurrentCampaignData() => null;

    public bool IsCampaignTargetMonster(int monsterId) => false;

    public void AddDefeat(int monsterId, int count) { }

    /// <summary>
    /// The array has length 0, so reading even element 0 throws; check the length first.
    /// </summary>
    public int[] GetFriendToatlDefeat(int campaignId) => [];

    public int GetDefeatForMonsterId(int monsterId) => 0;

    public bool CheckClear() => false;

    public int GetRestCampaignTime() => 0;
}
