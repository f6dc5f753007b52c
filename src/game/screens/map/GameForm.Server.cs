using ecs;
using system;
using system.form;
using lumet.tarn.system.notification.ui;
using lumet.tarn.ecs;
using lumet.tarn.util;
using main;

namespace form;

// What the screen tells the server and hears from it.
public partial class GameForm
{
    private const int FLAG_ARENA = 2048, FLAG_CAMPAIGNS = 4096;
    private const string NOTIFY_SALE = "currencysale";

    /// <summary>The first exchange of a run, behind a screen of its own.</summary>
    public bool FirstServerConnect() => !GameNetwork.HasServer || Push(ConnectForm.MakeConnectForm(Exchange, 0, 0, true, null, -1));

    private void Exchange()
    {
        Entity? helper = world_.GetEntity(apdat_.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID]);
        if (helper is not { isDestroyed: false, hasHuman: true }) helper = null;
        byte[]? campaign = apdat_.CheckStartFlag(FLAG_CAMPAIGNS)
            ? world_.GetSystem<FriendCampaignSystem>().GetCurrentCampaignData()?.GetSendByteData()
            : null;
        GameNetwork network = GameNetwork.GetInstance();
        network.UpdateUserGameData(helper, campaign);
        SubForm.CheckCreateFriendPresent();
        if (apdat_.CheckStartFlag(FLAG_ARENA))
        {
            PvPBattleSystem arena = world_.GetSystem<PvPBattleSystem>();
            arena.UpdateServerMatchLog();
            arena.SetNextRandomPvPData();
            arena.FetchUsersPvPData();
        }
        network.UpdateUserGameDataOfDia();
    }

    public void UpdateNotifyValue()
    {
        if (NotifyManager.GetInstance() is not { } notices) return;
        for (int i = notices.GetValuesNum() - 1; i >= 0; i--)
        {
            string value = notices.GetValue(i)!;
            Log.Println("----- NotifyValue : " + value + " -----");
            if (value.StartsWith(NOTIFY_SALE, StringComparison.Ordinal)) TapjoyForm.ShowCurrencySale(value);
            notices.RemoveValues([i]);
        }
    }
}
