/*
 * Starts a game in save slot 0. NewGame stores the slot, puts a fresh save in place and fills in
 * map, player, season and hour before InitGameData prepares the game's data. Then it clears the
 * world, starts the service, adds the first coins and notes the times.
 */
using system.coin;

namespace main;

// How a game begins.
public sealed partial class AppData
{
    private const int Spring = 3;
    private const int Morning = 7;
    private const int ManyCoins = 50000;
    private const int Barriers = 99;

    public void InitGameData()
    {
        delayEvents_ = [];
        foreach (MapChipData? chip in Data.mapChipData)
        {
            // Only the first chip with this flag gets the stock limit; the loop ends there.
            if (chip is null || !chip.Check(MapChipData.FLAG_INIT_BARRIER)) continue;
            chip.facilityData.SetMaxStock(Barriers);
            break;
        }
        Data.GetInstance().InitAllData();
    }

    /// <param name="firstGame">Has no effect.</param>
    public bool NewGame(int map, string name, int gender, bool firstGame)
    {
        currentSaveSlot_ = 0;
        sysSave.ints![SYSSAVEI_CURRENT_SAVE] = 0;
        SaveSettings();

        Property game = save_ = CreateSave();
        game.ints![SAVEI_MAP] = map;
        game.strs![SAVES_NAME] = name;
        game.ints[SAVEI_GENDER] = gender;
        game.ints[SAVEI_SEASON] = Spring;
        game.ints[SAVEI_TIME] = Lib.ConvertHourToTime(Morning);
        InitGameData();
        // The world isn't empty yet when a save was tried before and could be read only in part.
        Worlds.Instance.Main.Clear();
        service.NewGame(false);
        MyCoin.GetInstance().AddCoin(Config.DEBUG && Config.PTW ? ManyCoins : Define.INITIAL_COIN, null);

        long now = GetTimeMillis();
        long[] times = sysSave.lngs!;
        // 0 means not yet set, so the system's first start is kept across new games, while the
        // save gets its own time below.
        if (times[SYSSAVEL_FIRST_BOOT_TIME_MILLIS] == 0) times[SYSSAVEL_FIRST_BOOT_TIME_MILLIS] = now;
        game.lngs![SAVEL_FIRST_BOOT_TIME_MILLIS] = now;
        game.ints[SAVEI_QUALITY] = PRIORITY_DRAW;
        times[SYSSAVEL_BEGIN_TIME_MILLIS] = now;
        times[SYSSAVEL_PLAY_TIME_MILLIS] = 0;
        return true;
    }
}
