using static parameter.Parameter;

namespace tests.data;

/// <summary>The figures that living things and buildings carry, and what is worked out from them.</summary>
public class ParameterTests
{
    private static Parameter Make(int value, int maxValue, int level = 1, int maxLevel = Unlimited, int exp = 0, int maxExp = Unlimited) =>
        new(Param.HP, value, maxValue, level, maxLevel, exp, maxExp);

    /// <summary>What is added or taken, what stays, and what found no room or wasn't there.</summary>
    [Theory]
    [InlineData(80, 100, 30, 100, 10)]
    [InlineData(80, 100, -120, 0, -40)]
    [InlineData(80, 0, -120, -40, 0)]
    [InlineData(int.MaxValue - 1, Unlimited, 5, int.MaxValue, 4)]
    public void Values_stay_within_their_bounds(int value, int maxValue, int added, int now, int rest)
    {
        Parameter parameter = Make(value, maxValue);
        Assert.Equal((rest, now), (parameter.Add(added), parameter.value));
    }

    [Fact]
    public void What_is_taken_must_be_there()
    {
        Parameter bounded = Make(20, 100), free = Make(20, Unlimited);
        Assert.Equal((30, 0, 0, -30), (bounded.Sub(50), free.Sub(50), bounded.value, free.value));
    }

    [Fact]
    public void Levels_end_at_their_highest()
    {
        Parameter parameter = Make(1, 1, 3, 5);
        Assert.Equal((2, 0, 5), (parameter.AddLevel(5), parameter.AddLevel(5), parameter.level));
        Assert.Equal((-2, 0), (parameter.SubLevel(7), parameter.level));
    }

    /// <summary>Large figures don't turn a full gauge into an empty one, and a little experience always shows.</summary>
    [Theory]
    [InlineData(1, 1000, 1)]
    [InlineData(0, 1000, 0)]
    [InlineData(30_000_000, 60_000_000, 50)]
    public void Experience_in_percent(int exp, int maxExp, int rate) => Assert.Equal(rate, Make(1, 1, exp: exp, maxExp: maxExp).expRate);

    [Theory]
    [InlineData(-5, 100, 0)]
    [InlineData(120, 100, 100)]
    [InlineData(120, Unlimited, 120)]
    public void Loaded_parameters_keep_their_limits(int exp, int maxExp, int loadedExp)
    {
        // The first entry of an id stays.
        ParamSet set = ParamSet.Builder().Add(Param.HP, 7, 9, 2, Unlimited, exp, maxExp).Add(Param.HP, 1, 1, 1, 1, 1, 1)
            .Add(Param.Attack, 3, Unlimited, 1, 50, 0, 0).Build();
        var stream = new ByteArrayOutputStream();
        set.Serialize(stream);
        var loaded = new ParamSet();
        loaded.Deserialize(new ByteArrayInputStream(stream.ToByteArray()));
        Assert.Equal([Param.HP, Param.Attack], loaded.keys);
        Parameter hp = loaded[Param.HP];
        Assert.Equal((7, 9, 2, Unlimited, loadedExp), (hp.value, hp.maxValue, hp.level, hp.maxLevel, hp.exp));
        Assert.Equal((false, 50), (loaded[Param.Attack].hasMaxValue, loaded[Param.Attack].maxLevel));
    }

    [Fact]
    public void Some_ids_stand_for_several()
    {
        Assert.Equal([10, 11, 12], Param.GetMatchsParams(Param.Param3));
        Assert.Equal(12, Param.GetMatchsParams(Param.ParamAll).Length);
        Assert.Empty(Param.GetMatchsParams(Param.End).Concat(Param.GetMatchsParams(-1)));
    }

    /// <summary>All abilities of the person have the same level.</summary>
    [Theory]
    [InlineData(1, 5)]
    [InlineData(2, 5)]
    [InlineData(500, 27)]
    [InlineData(998, 49)]
    [InlineData(999, 50)]
    public void Magic_gets_dearer_with_the_person(int level, int points)
    {
        Tables.StartGame();
        Worlds.Reset();
        ParamSet.ParamSetBuilder set = ParamSet.Builder();
        foreach (int id in Param.GetMatchsParams(Param.ParamAll)) set.Add(id, 1, 1, level, 999, 0, 1);
        Entity person = Worlds.Instance.Main.CreateEntity(EntityType.Base, isDraft: false);
        person.Add(ComponentType.Human, new HumanComponent()).Add(ComponentType.Parameter, new ParameterComponent { paramSet = set.Build() });
        Assert.Equal(points, new SkillData { minMp = 5, maxMp = 50 }.CalcUseMP(person));
        Assert.Equal(0, new SkillData().CalcUseMP(person));
    }

    [Fact]
    public void Premium_coins_replace_other_costs()
    {
        AppData game = Tables.StartGame();
        (int Cost, int Currency, int Type, int Coins)[] prices =
        [
            (0, AppData.CURRENCY_POINT, Param.Grass, 0), (20, AppData.CURRENCY_POINT, Param.Grass, 60), (3, AppData.CURRENCY_POINT, Param.MagicStone, 30),
            (50, AppData.CURRENCY_COPPER_COIN, 0, 1), (250, AppData.CURRENCY_COPPER_COIN, 0, 2), (2, AppData.CURRENCY_GOLD_COIN, 0, 200),
        ];
        // Who lacks grass, wood or food pays 3 glints for each instead, 5 for iron, 10 for moonstone and 2 for pep.
        Assert.Equal([3, 3, 3, 5, 10, 2], new[] { Param.Grass, Param.Wood, Param.Food, Param.Iron, Param.MagicStone, Param.Stamina }
            .Select(point => game.CalcCostSubstituteCoin(1, AppData.CURRENCY_POINT, point)));
        // Who lacks a crown pays 100 glints instead, and 4 for a bit.
        Assert.Equal([100, 4], new[] { AppData.CURRENCY_GOLD_COIN, AppData.CURRENCY_SILVER_COIN }.Select(coin => game.CalcCostSubstituteCoin(1, coin, 0)));
        // The more of something is missing, the more glints make up for it.
        Assert.Equal(prices.Select(price => price.Coins), prices.Select(price => game.CalcCostSubstituteCoin(price.Cost, price.Currency, price.Type)));
        Tables.SetEffect(ValuableData.VALUABLE_TYPE_DIA_COST_DOWN, 20);
        // Some curios make cheaper what costs glints.
        Assert.Equal([1, 8], new[] { 1, 10 }.Select(game.DiscountCoinCost));
    }
}
