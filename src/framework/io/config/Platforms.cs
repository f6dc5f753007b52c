/*
 * Gives the platforms explicit numbers, so reordering the names changes no value.
 */
namespace lumet.common.cfg;

public enum Platforms
{
    Android = 0, iOS = 1, NSwitch = 2, PS4 = 3, x86 = 4,
}
