/*
 * Offers more ways to queue commands. The route overloads reduce their target to whole world units
 * and pass it to the int overload, while the others hand an opcode and its operands to Add, which
 * copies them into an array from Pools.
 */
using Location = lumet.tarn.math.Location;

namespace ecs;

// Offered, but not used by this game.
public sealed partial class AIComponent
{
    /// <summary>
    /// Cell (3, 5) with steps of 10 gives the target (30, 50); no half step is added.
    /// </summary>
    public void AddCommandMoveRoute(Vector2D<int> location, int stepX, int stepZ, int rapid, bool first, bool abort) =>
        AddCommandMoveRoute(stepX * location.x, stepZ * location.y, rapid, first, abort);

    public void AddCommandMoveRoute(Location location, int stepX, int stepZ, int rapid, bool first, bool abort) =>
        AddCommandMoveRoute(stepX * location.x, stepZ * location.y, rapid, first, abort);

    /// <summary>
    /// The casts cut toward zero: 2.9 becomes 2 and -2.9 becomes -2.
    /// </summary>
    public void AddCommandMoveRoute(float x, float y, int rapid = 0, bool first = false, bool abort = false) =>
        AddCommandMoveRoute((int)x, (int)y, rapid, first, abort);

    public void AddCommandRemove(bool first) => Add(first, AISystem.SCR_REMOVE);

    public void AddCommandAction() => Add(false, AISystem.SCR_ACTION);

    public void AddCommandReturn(int reason) => Add(false, AISystem.SCR_RETURN, reason);

    public void AddCommandSleep() => Add(false, AISystem.SCR_SLEEP);

    public void AddCommendWakeUp() => Add(false, AISystem.SCR_WAKE_UP);

    public void AddCommandPickUp(int subjectId) => Add(false, AISystem.SCR_PICK_UP, subjectId);

    public void AddCommandFadeOut(int length, bool first = false) => Add(first, AISystem.SCR_FADE_OUT, length);
}
