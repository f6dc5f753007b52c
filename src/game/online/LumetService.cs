using System.Threading;
using lumet.tarn.system;
using system.coin;
using system.form;
using system.friend;
using system.friend.ui;
using system.install;
using system.lineup;
using system.migration;
using system.notification;

namespace system;

/// <summary>The game's client of its server. It keeps friends and glints, and sees to it that the game isn't outdated.</summary>
public class LumetService : LumetBase
{
    public const int FLAG_INSTALL_BONUS_SYSTEM_SAVE_DATA = 1, FLAG_MIGRATION_SYSTEM_SAVE_DATA = 2, FLAG_INSTALL_BONUS_GAME_SAVE_DATA = 2097152;

    private const int WaitMs = 10;

    private static LumetService? service_;

    private static MyFriend friend_ => MyFriend.GetInstance();
    private static MyLineup lineup_ => MyLineup.GetInstance();
    private static MyInstall install_ => MyInstall.GetInstance();
    private static MyCoin coin_ => MyCoin.GetInstance();
    private static MyMigration migration_ => MyMigration.GetInstance();

    public static new LumetService GetInstance()
    {
        if (service_ != null) return service_;
        MyNotify.GetInstance();
        Register(service_ = new LumetService());
        return service_;
    }

    /// <summary>As if the game had just begun, for tests.</summary>
    internal static void Forget()
    {
        service_ = null;
        MyLineup.Reset();
        MyInstall.Reset();
        MyMigration.Reset();
        MyNotify.Reset();
        Clear();
    }

    /// <param name="fetch">Ask the server first.</param>
    public bool IsVersionUpAvailable(bool fetch)
    {
        if (fetch) ConnectVersion();
        return GetAppliVersion() < GetLatestVersion();
    }

    protected override void OnInit()
    {
        lineup_.Init();
        install_.Init();
        coin_.Init();
        migration_.Init();
    }

    /// <summary>Runs on the title's loading thread.</summary>
    protected override void OnStart()
    {
        if (IsVersionUpAvailable(false))
        {
            Show(SubForm.MakeDialog(SubForm.DIALOG_FORCE_VERSION_UP, LumetText.LT(Define.VERSION_UP_APP_DIALOG_TEXT)));
            string package = IApplication.GetCurrentApp()!.GetPackageName();
            Canvas.OpenBrowser($"market://details?id={package}&referrer=utm_source%3Dappli%26utm_medium%3Dhouse_ad%26utm_content%3D{package}_lite%26utm_campaign%3Dbanner");
            FormManager.GetInstance().RemoveAllForms();
            return;
        }
        if (GameNetwork.HasServer && !friend_.CheckRegistFriend()) Show(FriendForm.CreateNameAndKiyaku());
        if (OfflineMode || !friend_.CheckRegistFriend()) return;
        try
        {
            friend_.CgiRegistFriend(friend_.GetFriendName(), friend_.friSave_.ints![FriendData.FRISAVEI_MINUTE_MY]);
        }
        catch (Exception e)
        {
            Log.Info("The player's name isn't known to the server yet.", e);
        }
    }

    /// <summary>Waits until the player has left the screen.</summary>
    private static void Show(MyFormBase? screen)
    {
        if (screen == null) return;
        FormManager.GetInstance().Push(screen);
        while (screen.CheckUsable()) Thread.Sleep(WaitMs);
    }

    // Blocks of what this client saves: an empty one, friends, other games, bonuses for other games, glints, data transfer.

    public override byte[] Write()
    {
        // The flags are written before the blocks: they tell which ones follow.
        On(FLAG_INSTALL_BONUS_SYSTEM_SAVE_DATA | FLAG_MIGRATION_SYSTEM_SAVE_DATA);
        return base.Write();
    }

    protected override void OnWrite(OutputStream os) =>
        WriteBlocks(os, [], friend_.Write(), lineup_.Write(), install_.Write(), coin_.Write(), migration_.Write());

    protected override void OnLoad(InputStream stream)
    {
        // If the file was damaged and only the player's login could be rescued, no blocks follow.
        if (stream.Available() == 0) return;
        StreamUtil.Read(stream, size: true);
        friend_.Load(StreamUtil.Read(stream, size: true));
        lineup_.Load(StreamUtil.Read(stream, size: true));
        if (Check(FLAG_INSTALL_BONUS_SYSTEM_SAVE_DATA)) install_.Load(StreamUtil.Read(stream, size: true));
        if (stream.Available() > 0) coin_.Load(StreamUtil.Read(stream, size: true) ?? []);
        if (Check(FLAG_MIGRATION_SYSTEM_SAVE_DATA)) migration_.Load(StreamUtil.Read(stream, size: true));
    }

    private static void WriteBlocks(OutputStream os, params byte[][] blocks)
    {
        foreach (byte[] block in blocks) StreamUtil.Write(os, block, size: true);
    }

    protected override void OnNewGame(bool take)
    {
        friend_.NewGame(take ? 1 : 0);
        install_.NewGame(take);
        coin_.NewGame(take);
    }

    /// <summary>Four blocks: an empty one, friends, bonuses for other games, glints.</summary>
    protected override void OnWriteGame(OutputStream os)
    {
        On(FLAG_INSTALL_BONUS_GAME_SAVE_DATA);
        WriteBlocks(os, [], friend_.WriteGame(), install_.WriteGame(), coin_.WriteGame());
    }

    protected override void OnLoadGame(InputStream stream)
    {
        StreamUtil.Read(stream, size: true);
        friend_.LoadGame(StreamUtil.Read(stream, size: true));
        install_.LoadGame(StreamUtil.Read(stream, size: true));
        if (StreamUtil.Read(stream, size: true) is { } coins) coin_.LoadGame(coins);
    }

    // Saves

    public override void Save() => AppData.GetInstance().SaveSettings();

    /// <summary>Never throws: when saving fails, the player keeps what was given, and the next save holds it.</summary>
    public override void SaveAll()
    {
        var state = AppData.GetInstance();
        if (state.save_ != null) state.SaveAndWait();
        else state.SaveSettings();
    }

    /// <summary>Reports how the player has got and spent glints since the last time.</summary>
    public override void OnSaveGameBegin()
    {
        // In another player's realm the glints are that player's.
        if (AppData.GetInstance().IsVisiting) return;
        SendCoinLog([.. from entry in coin_.GetLog() where entry.Before != entry.After select new long[] { entry.Time, (long)entry.After - entry.Before }],
            async: true);
    }
}
