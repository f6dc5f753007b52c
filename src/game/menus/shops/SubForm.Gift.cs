using System.Globalization;
using System.Threading.Tasks;
using lumet.tarn.panel;
using lumet.tarn.system;
using system;
using system.coin;
using system.panel;

namespace form;

// Codes that the support gives to players. The server answers what each brings: a number of premium coins a line.
public sealed partial class SubForm
{
    private const int GiftCodeLength = 12;

    private Task<string[]>? gift_;

    private void ShowSupport()
    {
        var panel = new InputPanel(LumetText.LT("サポート専用\nｼｮｯﾌﾟｺｰﾄﾞを入力して下さい"), "", GiftCodeLength, TextBox.NUMBER, LumetText.LT("ｼｮｯﾌﾟｺｰﾄﾞ"));
        panel.Show(canvas_, code =>
        {
            if (string.IsNullOrEmpty(code)) return;
            // A code is good only once, and another player's realm isn't kept.
            if (LumetBase.OfflineMode || apdat_.IsVisiting) apdat_.Push(MakeDialog(LT("通信に失敗しました")));
            else gift_ = Task.Run(() => LumetBase.ConnectGift(code));
        });
    }

    /// <summary>True while the menu has to wait.</summary>
    private bool UpdateGiftThread()
    {
        if (gift_ is not { } gift) return false;
        if (!gift.IsCompleted) return true;
        gift_ = null;
        ResetSoftLabel();
        if (gift.Exception?.GetBaseException() is { } failure)
        {
            Log.Info("The code brings nothing.", failure);
            Push(MakeDialog(failure is LumetException { DisplayMessage: { Length: > 0 } reason } ? reason : LT("通信に失敗しました")));
            return true;
        }
        bool isEmpty = true;
        for (int i = gift.Result.Length - 1; i >= 0; i--)
        {
            if (!int.TryParse(gift.Result[i], NumberStyles.None, CultureInfo.InvariantCulture, out int coins)) continue;
            isEmpty = false;
            apdat_.AddCoin(coins, MyCoin.LOGTYPE_SUPPORT);
            Push(MakeDialog(LT("ダイヤを<0>もらいました", coins)));
        }
        if (isEmpty) Push(MakeDialog(LT("エラーが発生しました")));
        LumetService.GetInstance().SaveAll();
        return true;
    }
}
