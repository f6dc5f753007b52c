using System.Linq;
using data;
using data.services;
using main;

namespace tests.data;

/// <summary>Empty tables and a fresh game to test rules on.</summary>
internal static class Tables
{
    public static AppData StartGame()
    {
        int counter = 0;
        Data.GetInstance().Load([.. Enumerable.Repeat<string[]>([], Data.num)], ref counter);
        DataCache.Reset();
        AppData.Reset();
        AppData game = AppData.GetInstance();
        game.save_ = AppData.CreateSave();
        Services.Valuables = new Effects();
        return game;
    }

    public static void SetBestRank(int rank) => AppData.GetInstance().save.ints![AppData.SAVEI_BEST_TOWN_RANK] = rank;

    /// <summary>Experience of n × 10 at level n.</summary>
    public static void SetExp(int levels) =>
        Data.Set([.. Enumerable.Range(0, levels + 1).Select(level => new ExpData { id = level, exp = level * 10 })]);

    public static void SetEffect(int type, int percent) => Services.Valuables = new Effects { Type = type, Percent = percent };

    private sealed class Effects : IValuables
    {
        public int Type { get; init; } = -1;

        public int Percent { get; init; }

        public int GetSpEffect(int type) => type == Type ? Percent : 0;
    }
}
