/*
 * Gives each screen its own number, from 0 to 11 without gaps; a form passes it to its base
 * constructor, as WidgetsForm does with FORMID_DEBUG.
 */
namespace main;

// The numbers of the game's screens.
public sealed partial class AppData
{
    public const int FORMID_BOOT = 0;
    public const int FORMID_GAME = 1;
    public const int FORMID_RANK = 2;
    public const int FORMID_SUB = 3;
    public const int FORMID_TALK = 4;
    public const int FORMID_HELP = 5;
    public const int FORMID_PRINT = 6;
    public const int FORMID_DIALOG = 7;
    public const int FORMID_DEBUG = 8;
    public const int FORMID_AIRSHIP = 9;
    public const int FORMID_BATTLE = 10;
    public const int FORMID_EXPEDITION_BATTLE = 11;
}
