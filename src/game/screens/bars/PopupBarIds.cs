/*
 * Numbers that popup bars return as Category and Type. The two groups count separately and
 * overlap, so compare a value only within its own group.
 */
namespace game.popupBar;

public static class PopupBarIds
{
    public const int CategoryBottomInfoBar = 0;
    public const int CategoryPopup = 1;
    public const int CategoryTutorialBar = 2;
    public const int CategoryMissionBar = 3;

    public const int TypeResidentInfo = 0;
    public const int TypeFacilityInfo = 1;
    public const int TypeMonsterInfo = 2;
    public const int TypePopup = 3;
    public const int TypeTutorial = 4;
    public const int TypeMission = 5;
    public const int TypeAssistComment = 6;
    public const int TypeLetter = 7;
}
