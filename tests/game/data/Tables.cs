namespace tests.data;

/// <summary>Empty tables and a fresh game to test rules on.</summary>
internal static class Tables
{
    public static AppData StartGame()
    {
        int counter = 0;
        Data.GetInstance().Load([.. Enumerable.Repeat<string[]>([], Data.num)], ref counter);
        DataCache.Forget();
        AppData.Reset();
        var game = AppData.GetInstance();
        game.save_ = AppData.CreateSave();
        ResetEffects();
        return game;
    }

    public static void SetBestRank(int rank) => AppData.GetInstance().save.ints![AppData.SAVEI_BEST_TOWN_RANK] = rank;

    /// <summary>Experience of n × 10 at level n.</summary>
    public static void SetExp(int levels) =>
        Data.Set([.. Enumerable.Range(0, levels + 1).Select(level => new ExpData { id = level, exp = level * 10 })]);

    /// <summary>Makes the player own a valuable with that effect alone.</summary>
    public static void SetEffect(int type, int percent)
    {
        var valuable = new ValuableData { id = 0, bonusType = type, bonusMinValue = percent, bonusMaxValue = percent };
        Data.Set([valuable]);
        ResetEffects();
        valuable.AddStock(1);
    }

    private static void ResetEffects()
    {
        for (int type = 0; type < ValuableData.VALUABLE_TYPE_END; type++) ValuableSystem.ResetEffectList(type);
    }
}
