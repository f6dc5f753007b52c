/*
 * Gives menus their type numbers, the fields that hold a menu's state, and drawing helpers shared
 * by name across screens. CreateMenu and CreateNewgame answer null, so a caller must take null as
 * no menu.
 */
using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;

namespace form;

// What every menu has.
public sealed partial class SubForm
{
    public const int TYPE_SAVE = 5;
    public const int TYPE_MENU = 10;
    public const int TYPE_NEW_GAME = 19;
    public const int TYPE_COIN_SHOP = 30;

    public int type_;
    public int winType_;
    /// <summary>Touches up to this time are not for the menu.</summary>
    public long touchInvalidTime_;

    /// <summary>
    /// Answers false whatever type_ holds.
    /// </summary>
    public bool IsMenu() => false;

    public static SubForm? CreateMenu(int type) => null;

    /// <summary>Asks for the ruler's name and gender.</summary>
    public static SubForm? CreateNewgame() => null;

    public string GetEnteredName() => "";
    public int GetChosenGender() => 0;

    public static void CheckCreateFriendPresent() { }

    /// <summary>
    /// Neither overload touches g, so the caller's colour, font and origin stay as they were.
    /// </summary>
    public static void DrawHuman(Graphics g, Entity e, int x, int y, int animType, int sebId, int dir, int frame, int scale) { }

    public static void DrawHuman(
        Graphics g, JobData job, int gender, int x, int y, int animType, int sebId, int dir, int frame, int scale, int weaponId, int shieldId) { }

    public static void DrawHighscoreBox(Graphics g, int x, int y) { }

    public static void DrawCollectionListTab(Graphics g, int x, int y, int w, int h, bool selected) { }
}
