/*
 * Accepts the calls that start, pause and give up a battle without acting on them. NeedsUpdate and
 * both drawing checks answer false, and the methods they guard have empty bodies.
 */
using lumet.tarn.ecs;
using lumet.tarn.ui;
using model.battle;
using model.conquest;

namespace ecs;

public sealed partial class BattleSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDrawSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDraw() => false;

    public void Draw(Graphics g) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    public void Start(TeamMember ownMember, TeamMember opponentMember, BossConquest? conquest, bool isPvP, bool isGuerrilla) { }

    /// <summary>
    /// Gives -1 whatever Start was passed, so a caller must test the value before using it as an
    /// array index.
    /// </summary>
    public int GetTerrain() => -1;

    public void GiveUp() { }
}
