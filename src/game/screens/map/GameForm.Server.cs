/*
 * Runs the first exchange with the server behind a waiting screen, and acts on queued notices.
 * FirstServerConnect hands Exchange to the ConnectForm that it pushes, or returns true at once if
 * there's no server. UpdateNotifyValue works apart from that and empties the NotifyManager's list.
 */
using lumet.tarn.system.notification.ui;
using system;
using system.form;

namespace form;

// What the screen tells the server and hears from it.
public partial class GameForm
{
    private const string NotifySale = "currencysale", NotifyMovie = "movie_";

    /// <summary>The first exchange with the server, while a waiting screen is shown.</summary>
    public bool FirstServerConnect() => !GameNetwork.HasServer || Push(ConnectForm.MakeConnectForm(Exchange));

    private void Exchange()
    {
        Entity? helper = world_.GetEntity(apdat_.save.lngs![AppData.SAVEL_HELPER_ENTITY_ID]);
        // The saved id may lead to no entity, a destroyed one or one without a human; the update
        // then carries null as the helper.
        if (helper is not { isDestroyed: false, hasHuman: true }) helper = null;
        byte[]? campaign = apdat_.CheckStartFlag(AppData.StartFlag.Campaign)
            ? world_.GetSystem<FriendCampaignSystem>().GetCurrentCampaignData()?.GetSendByteData()
            : null;
        var network = GameNetwork.GetInstance();
        network.UpdateUserGameData(helper, campaign);
        SubForm.CheckCreateFriendPresent();
        if (apdat_.CheckStartFlag(AppData.StartFlag.ArenaStart))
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
        // Runs from the end, so that removing entry i doesn't shift those still to be read.
        for (int i = notices.GetValuesNum() - 1; i >= 0; i--)
        {
            string value = notices.GetValue(i)!;
            Log.Println("----- NotifyValue : " + value + " -----");
            if (value.StartsWith(NotifySale, StringComparison.Ordinal)) TapjoyForm.ShowCurrencySale(value);
            else if (value.StartsWith(NotifyMovie, StringComparison.Ordinal)) TapjoyForm.ShowMovieAd();
            // A value with neither prefix is only logged, but is removed all the same.
            notices.RemoveValues([i]);
        }
    }
}
