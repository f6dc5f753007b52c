/*
 * Numbers that slide bars return as Category and Type.
 */
namespace game.slideBar;

public static class SlideBarIds
{
    public const int CategorySlideBar = 0;
    public const int TypeTownAttackNotice = 0;
}
