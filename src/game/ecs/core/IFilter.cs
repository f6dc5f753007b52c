/*
 * Decides which entities belong to a Subset, which must hear of every kind of component unless
 * this is a Filter.
 */
namespace lumet.tarn.ecs;

public interface IFilter
{
    bool Matches(Entity? entity);
}
