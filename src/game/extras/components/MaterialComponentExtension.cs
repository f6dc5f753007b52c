/*
 * Reads a material component's data through a method call.
 */
namespace ecs;

public static class MaterialComponentExtension
{
    public static MaterialData GetData(this MaterialComponent material) => material.data;
}
