/*
 * Saves only the id of a projectile's skill and finds the row again when asked.
 */
namespace ecs;

/// <summary>The skill that a projectile carries.</summary>
[ComponentKind(ComponentType.Attack)]
public sealed class AttackComponent : IComponent
{
    /// <summary>-1 for none.</summary>
    public int skillDataId;

    /// <summary>
    /// Only -1 gives null; any other id must exist in the table.
    /// </summary>
    public SkillData? skill => skillDataId == -1 ? null : Data.skillData[skillDataId];

    public override void Serialize(OutputStream stream) => StreamUtil.WriteInt(stream, skillDataId);

    public override void Deserialize(InputStream stream) => skillDataId = StreamUtil.ReadInt(stream);
}
