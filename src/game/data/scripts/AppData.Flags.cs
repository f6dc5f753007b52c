namespace main;

public sealed partial class AppData
{
    /// <summary>Parts of the game that have opened.</summary>
    [Flags]
    public enum StartFlag
    {
        DungeonGeneration = 1,
        RankPointGet = 2,
        VisitorGeneration = 4,
        ResidentAdd = 8,
        HighSpeed = 16,
        BuildSkip = 32,
        GachaStart = 64,
        RealmStart = 128,
        TownShopOpen = 256,
        DailyRankingStart = 512,
        TropyStart = 1024,
        ArenaStart = 2048,
        Campaign = 4096,
        MonsterFarm = 8192,
        SlotHouse = 16384,
    }

    /// <summary>What the player has had explained, and what has happened in the realm so far.</summary>
    [Flags]
    public enum GameFlag
    {
        ExplainCustomerFollow = 1,
        FirstWarehouseComplete = 2,
        TownShopOpen = 4,
        DailyRankingStart = 8,
        FriendlyRateMoreThan1 = 16,
        LetterCame = 32, // set and checked by event scripts
    }

    /// <summary>Whether any of the bits is set.</summary>
    public bool CheckSaveFlag(int bits) => (save.ints![SAVEI_FLAG] & bits) != 0;

    public void SetSaveFlag(int bits, bool on) => SetFlag(SAVEI_FLAG, bits, on);

    public bool CheckStartFlag(StartFlag flag) => CheckStartFlag((int)flag);

    public bool CheckStartFlag(int bits) => (save.ints![SAVEI_START_FLAG] & bits) != 0;

    public void SetStartFlag(int bits, bool on) => SetFlag(SAVEI_START_FLAG, bits, on);

    private void SetFlag(int slot, int bits, bool on) =>
        save.ints![slot] = on ? save.ints[slot] | bits : save.ints[slot] & ~bits;
}
