/*
 * Carries an entity, a parameter id and the amount of experience added.
 */
namespace ecs;

public sealed record GetExpEventArgs(Entity Entity, int ParamId, int AddExp);
