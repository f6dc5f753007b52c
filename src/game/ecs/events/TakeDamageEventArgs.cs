/*
 * Puts the attacker before the receiver; both are entities, so the compiler won't notice a swap.
 */
namespace ecs;

public sealed record TakeDamageEventArgs(Entity Attacker, Entity Receiver, int Damage);
