/*
 * Makes a Map of the given size in cells, whichever generator is behind it.
 */
namespace lumet.tarn.map;

public interface IMapGenerator
{
    Map Generate(int width, int height);
}
