namespace form;

/// <summary>
/// Menus that show all that the realm and the present town own, on four tabs. select_ is the tab, select2_ the chosen entry of its list.
/// </summary>
public abstract partial class BoxMenu : SubForm
{
    public const int ITEM_BUTTON_WIDTH = 54, ITEM_BUTTON_HEIGHT = 49, ITEM_TAB_WIDTH = 58, ITEM_TAB_HEIGHT = 22;

    public static readonly string[] ITEM_BOX_TAB_NAMES = ["全体用ｱｲﾃﾑ", "ｱｲﾃﾑ", "装備", "技"];

    protected readonly BaseData[][] boxTabs_ = [[], [], [], []];

    protected BaseData? ChosenRow => select2_ >= 0 && select2_ < boxTabs_[select_].Length ? boxTabs_[select_][select2_] : null;

    protected override int MostListed => boxTabs_.Max(tab => tab.Length);

    protected void ResetItemBoxList()
    {
        scrollList_!.SetElementsNum(boxTabs_[select_].Length);
        scrollList_.SetElementsMaxNum(boxTabs_[select_].Length);
    }
}
