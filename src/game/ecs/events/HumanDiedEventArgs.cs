/*
 * Tells which human is gone and why; the reasons also cover relocation and dismissal, not just
 * death.
 */
namespace ecs;

public sealed record HumanDiedEventArgs(Entity Human, HumanDiedEventArgs.DiedReason Reason)
{
    public enum DiedReason
    {
        EndOfLife,
        Inherited,
        Relocated,
        Dismiss,
        FriendReturned,
    }
}
