namespace ecs;

/// <summary>
/// Holds its place in the list of systems and so in saves. Facilities are moved with <see cref="ChipReplaceSystem"/>; nothing switches this one on.
/// </summary>
public sealed class ReplaceSystem(World world) : BasePauseSystem(world);
