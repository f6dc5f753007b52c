/*
 * Gives a few kinds of button distinct numbers from 0 to 4.
 */
namespace ext.util;

public static class Button
{
    public const int MISSION_SUSPEND = 0;
    public const int STATION_PROFITS_DETAIL = 1;
    public const int FLOOR_BUTTON_SCALE = 2;
    public const int VIP = 3;
    public const int FRONT_CUT = 4;
}
