/*
 * Reports no guerrilla data and no dungeon, and asks for no updates or drawing.
 */
using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace ecs;

public sealed partial class GuerrillaSystem(World world) : BaseSystem(world), IInitSystem, IUpdateSystem, IDynamicDrawSystem, IPausable
{
    public void Init(World world) { }

    public bool NeedsUpdate(int frameCount) => false;

    public void Update(int frameCount) { }

    public bool NeedsDrawDynamic() => false;

    public void DrawDynamic(Graphics g) { }

    public void Pause(bool pauseStatus) { }

    /// <summary>
    /// Null on every read, so callers need a check before using the entity.
    /// </summary>
    public Entity? pelzoDungeon => null;

    public GuerrillaData? SearchGuerrillaData() => null;
}
