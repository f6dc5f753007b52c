using game.gacha;

namespace tests.menus;

public class DrawTests
{
    [Theory]
    [InlineData(GachaPrize.RANK_D, false)]
    [InlineData(GachaPrize.RANK_S, true)]
    public void A_prize_shows_its_name_and_its_rank_and_the_best_ones_cannot_be_hurried(int rank, bool takesItsTime)
    {
        using var realm = new Realm(0);
        BaseGacha pot = GachaSystem.GetDuringGachaData((int)GachaType.Equip)!;
        int group = pot.GroupRateTable[0][0];
        pot.GroupRateTable.Clear();
        pot.GroupRateTable.Add([group, 1000]);
        pot.rankRates = [0, 0, 0, takesItsTime ? 1000 : 0];
        EquipData[] gear = [.. Data.equipData.Where(row => row is IGroup one && one.group == group)];
        foreach (EquipData piece in gear) piece.rank = rank;
        realm.Open(SubForm.CreateGacha((int)GachaType.Equip, 1));
        // The scene of a draw shows people of the realm who wait on the pier for the ship.
        Assert.Contains(Realm.GetHead(RealmSystem.GetKing(Realm.World)!), realm.ReadPictures());
        realm.Press(Canvas.KEY_SELECT);
        realm.Press(Canvas.KEY_SELECT);
        // Who is in a hurry opens a capsule with a second press, but none with a prize of the best rank.
        Assert.Equal(takesItsTime, !IsNamed());
        if (takesItsTime) realm.Run.Step(18);
        Assert.True(IsNamed(), "An open capsule doesn't say what was in it.");
        // Beside the name of a prize stands its rank.
        Assert.Equal(1, realm.CountSigns(ResCom.RankLetters, rank));
        realm.Run.Step(40);
        Assert.True(IsNamed(), "The list doesn't say what was won.");
        Assert.Contains(Language.LT("<0>ﾗﾝｸ", GachaPrize.RANK_ALPHABETS[rank]), realm.Read());

        bool IsNamed() => realm.Read().Exists(text => Array.Exists(gear, piece => piece.name == text));
    }

    [Fact]
    public void The_list_of_prizes_has_all_that_draws_bring_and_tells_how_often()
    {
        using var realm = new Realm(0);
        const int draws = 100_000;
        for (int kind = 0; kind < (int)GachaType.Friend; kind++)
        {
            GachaPrize[] listed = GachaSystem.GetPossiblePrizeList(kind, isFriendGacha: false), drawn = GachaSystem.Lot(kind, draws);
            Assert.Empty(drawn.Select(prize => prize.GetName()).Except(listed.Select(prize => prize.GetName())));
            int[] chances = GachaSystem.GetDuringGachaData(kind)!.GetNumOfOccurrence();
            Assert.All(drawn.GroupBy(prize => prize.Rank - GachaPrize.RANK_D), rank =>
                Assert.InRange(rank.Count() / (chances[rank.Key] / 100_000.0 * draws), 0.75, 1.25));
        }
    }
}
