/*
 * Supplies the inherited install bonus code with the bonus's name and a table chosen by layout,
 * and pays out each bonus it hands to Give.
 */
using system.coin;

namespace system.install;

/// <summary>Who installs another game of the maker gets glints in this game.</summary>
public sealed class MyInstall : InstallManager
{
    private MyInstall() { }

    public static MyInstall GetInstance() => (MyInstall)(instance_ ??= new MyInstall());

    /// <summary>Forgets all, for tests.</summary>
    internal static void Reset() => instance_ = null;

    protected override string BonusName => AppData.MEDAL_NAME;

    protected override int[][] GetBonusItemRateTable() => LAYOUT_ID == LAYOUT_LUMET_POINT_TASTE ? [[30]] : [[0, 3000], [100, 2500]];

    /// <summary>
    /// The glints are added before the message is pushed, and both use the same BonusValue, so the
    /// player reads the amount that was credited.
    /// </summary>
    protected override void Give(BonusItem item)
    {
        var state = AppData.GetInstance();
        state.AddCoin(item.BonusValue, MyCoin.LOGTYPE_INSTALL);
        state.Push(SubForm.MakeEvent(0, "メッセージ", "ダイヤを<0>もらいました", isFullScreen: false, item.BonusValue.ToString(), scr: null, entity: null, save: false));
    }
}
