using static main.AnimationSet;

namespace ecs;

// Small steps that many states share.
public sealed partial class AISystem
{
    /// <summary>How many updates each blow of any work takes, and in which of these updates the blow lands.</summary>
    private const int StrokeInterval = 19;
    private const int StrokeFrame = 11;
    private const int NoImage = -2;

    /// <summary>Lists of things that many creatures look for are renewed after so many updates. Until then a list may hold things that are gone.</summary>
    private const int ListInterval = 10;

    private bool IsOutdated(ref int since)
    {
        if ((uint)(frame_ - since) < ListInterval) return false;
        since = frame_;
        return true;
    }

    /// <summary>What was found by the last search that needs a list. All such searches share it: each chooses from it before the next one begins.</summary>
    private static readonly List<Entity> found_ = [];

    // What a creature remembers for a single occupation is declared with that occupation. These two values serve several.

    /// <summary>How many updates ago a creature began to swing its weapon or tool.</summary>
    private static ref int Swing(Entity e) => ref e.ai.work1;

    /// <summary>How many updates a creature has spent on the present step of its occupation.</summary>
    private static ref int Spent(Entity e) => ref e.ai.work1;

    private static bool IsStroke(int frame) => frame % StrokeInterval == StrokeFrame;

    /// <summary>The entity whose id a creature keeps under a key, null when it's gone.</summary>
    private static Entity? Find(Entity e, BKL key) => e.ai.bl.Get(key, defaultValue: -1) is var id and not -1 ? e.world.GetEntity(id) : null;

    private static void Stop(Entity e) => e.speed.vx = e.speed.vz = 0;

    private static void StopCompletely(Entity e) => e.speed.vx = e.speed.vy = e.speed.vz = 0;

    private static void StopAndForget(Entity e)
    {
        Stop(e);
        e.ai.RemoveAllCommands();
    }

    private const int PhaseDone = 100;

    /// <summary>Queues the change to the next state. Until the commands before it are done, the present state does nothing more.</summary>
    private void EndPhases(Entity e)
    {
        ToNextState(e, 0);
        e.ai.phase = PhaseDone;
    }

    /// <summary>The structure on a cell, else its ground.</summary>
    private static Entity? GetChip(Entity e) => MapSystem.GetMapChip(e.world.map, e.cell.xi, e.cell.yi, building: true);

    private static bool IsChipOf(Entity? chip, int category) =>
        chip.IsAlive() && chip.hasMapChip && chip.mapChip.data.category == category;

    /// <summary>The first chip of a kind on a plot; null for no plot.</summary>
    internal static Entity? SearchInLand(Entity? land, int type, int category) =>
        land.IsAlive() ? land.world.GetSystem<LandSystem>().SearchMapChip(land, type, category) : null;

    private static IEnumerable<Entity> GetChipsInLand(Entity land, int[] categories) =>
        land.world.GetSystem<LandSystem>().GetMapChips(land, categories);

    /// <summary>Picks an entity of <see cref="found_"/> at random; null when there is none.</summary>
    private static Entity? PickFound() => found_.Count == 0 ? null : found_[Random.Rand(found_.Count)];

    private static Vector3 ToPoint(PositionComponent position) => new(position.x, position.y, position.z);

    private static void Animate(Entity e, int behavior) => ChangeAnimation(e, behavior, playsOnce: false);

    /// <summary>Queues a gesture, as when somebody hands over goods or money, and a balloon about it.</summary>
    private static void HandleAndSay(AIComponent ai, BalloonFlags flag, int behaviorAfter)
    {
        ai.AddCommandChangeAnime(BEHAVIOR_HAND);
        ai.AddCommandFukidashi(flag);
        ai.AddCommandWait(20);
        ai.AddCommandChangeAnime(behaviorAfter);
    }

    /// <summary>Queues commands: the fighter walks to a cell, and goes on with the given phase there.</summary>
    private static void WalkArmed(Entity e, Vector2D<int> cell, int phase)
    {
        e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        MoveRoute(e, cell.x, cell.y);
        e.ai.AddCommandPhase(phase);
        ShowOwnWeapon(e);
    }

    /// <summary>Queues commands: the creature walks to a point, and goes on with the given phase there.</summary>
    private static void WalkTo(Entity e, PositionComponent position, int phase) => WalkTo(e, (int)position.x, (int)position.z, phase);

    private static void WalkTo(Entity e, int x, int z, int phase)
    {
        e.ai.AddCommandChangeAnime(BEHAVIOR_EQUIP_WALK);
        e.ai.AddCommandMoveRoute(x, z);
        e.ai.AddCommandPhase(phase);
    }

    private static void WalkToCell(Entity e, int xi, int yi, int phase) =>
        WalkTo(e, xi * e.world.map.stepX, yi * e.world.map.stepZ, phase);

    /// <summary>Queues commands: the creature picks up what it has reserved, takes that where it belongs, and goes on with the given phase.</summary>
    private static void Carry(Entity e, int phase)
    {
        e.ai.AddCommandWait(10);
        e.ai.AddCommandLift();
        e.ai.AddCommandWait(10);
        e.ai.AddCommandPhase(phase);
    }

    private static void ShowEffect(Entity e, int effectId, float height) => ShowEffect(e, effectId, 0, height, 0);

    private static void ShowEffect(Entity e, int effectId, float x, float y, float z) =>
        e.world.CreateEffect(e.position.x + x, e.position.y + y, e.position.z + z, effectId);

    /// <summary>A green number above a creature.</summary>
    private static void ShowNumber(Entity e, int effectType, int value) => e.world.CreateEffect(
        e.position.x, e.position.y + 20, e.position.z, effectType, value, AppData.RSRES_COM, ResCom.DigitsMediumGreen, maxFrame: 30);

    /// <summary>A number that jumps away from a creature, in the direction in which it looks.</summary>
    private static void ShowJumpingNumber(Entity e, int value)
    {
        PositionComponent position = e.position;
        Vector2D<int> ahead = Direction.OFFSETS[e.direction.dir];
        var start = new Vector3(position.x, position.y + 10, position.z);
        var end = new Vector3(start.x + 5 * ahead.x, start.y, start.z + 5 * ahead.y);
        Entity number = e.world.CreateEffect(
            start.x, start.y, start.z, EffectComponent.TYPE_JUMP_NUM, value, AppData.RSRES_NUM, ResNum.DigitsGather, maxFrame: 25);
        number.AddProjectile(start, end, 2, 20, 25);
    }

    /// <summary>
    /// The state to which somebody must return who was called away from a conquest, a date or a survey. <see cref="AIComponent.NoState"/> for
    /// everybody else.
    /// </summary>
    private static int GetStateAway(Entity e) => e.human.Check(HumanComponent.FLAG_CONQUEST) ? HumanComponent.STATE_CONQUERING
        : e.human.Check(HumanComponent.FLAG_DATE) ? HumanComponent.STATE_DATING
        : e.human.Check(HumanComponent.FLAG_SURVEY) ? HumanComponent.STATE_SURVEYING : AIComponent.NoState;

    /// <summary>Whether somebody has to explore now. Who is in a party, too, fights first: the others wait for them.</summary>
    private static bool HasToExplore(Entity e) => e.human.Check(HumanComponent.FLAG_DISPATCH) && !e.human.Check(FlagsAway);

    /// <summary>Lets somebody leave the present work: an explorer goes on exploring, others stroll about.</summary>
    private static void GiveUpWork(Entity e)
    {
        bool isDispatched = HasToExplore(e);
        e.ai.priorityState = isDispatched ? HumanComponent.STATE_EXPLORE : 0;
        ChangeState(e, isDispatched ? HumanComponent.STATE_EXPLORE : HumanComponent.STATE_WANDER, 0);
    }

    private static void Open(SubForm? form)
    {
        if (form != null) apdat_.Push(form);
    }
}
