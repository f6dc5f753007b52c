/*
 * Keeps the rows of the item box, one array for each tab, and ties them to TabMenu's Tab and
 * Entry. The arrays start empty and have to be filled before ShowTab passes their length to the
 * scroll list.
 */
namespace form;

/// <summary>Menus that show all that the realm and the present town own.</summary>
public abstract partial class BoxMenu(int purpose = SubForm.ITEM_BOX_MODE_NORMAL) : TabMenu
{
    public const int ITEM_BUTTON_WIDTH = 54, ITEM_BUTTON_HEIGHT = 49, ITEM_TAB_WIDTH = 58, ITEM_TAB_HEIGHT = 22;

    public static readonly string[] ITEM_BOX_TAB_NAMES = ["全体用ｱｲﾃﾑ", "ｱｲﾃﾑ", "装備", "技"];

    protected readonly BaseData[][] boxTabs_ = [[], [], [], []];
    /// <summary>One of ITEM_BOX_MODE_….</summary>
    protected readonly int purpose_ = purpose;

    /// <summary>
    /// Null in an empty tab, where Entry 0 already lies outside.
    /// </summary>
    protected BaseData? ChosenRow => Entry >= 0 && Entry < boxTabs_[Tab].Length ? boxTabs_[Tab][Entry] : null;

    protected override int MostListed => boxTabs_.Max(tab => tab.Length);

    protected override void ShowTab() => scrollList_!.SetCount(boxTabs_[Tab].Length);

    protected override void OnFinish()
    {
        AppData.DeleteNew(Data.itemData);
        AppData.DeleteNew(Data.equipData);
        AppData.DeleteNew(Data.skillData);
    }
}
