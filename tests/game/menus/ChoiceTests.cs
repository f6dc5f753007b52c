/*
 * Opens menus in a fresh realm, drives them with clicks, key presses and steps, and compares what
 * can then be read or chosen with the game's data. Each test first sets up stock, flags or levels,
 * then opens the page, because the page is what gets judged. Realm.Top gives the page in front, so
 * helpers that use it follow whichever page was opened last.
 */
using game.gacha;

namespace tests.menus;

/// <summary>What a player sees of a thing before it's chosen.</summary>
public class ChoiceTests
{
    [Fact]
    public void The_first_click_on_a_plan_explains_it()
    {
        using var realm = new Realm(0);
        var build = (Build)realm.Open(new Build());
        realm.Run.Step(GameRun.Look);
        // Breaks become spaces so that a line read from the page can be found inside the whole
        // text.
        string explanation = Language.LT(build.GetChip(1)!.GetFlowingExplain()).Replace("<br>", " ");
        Assert.False(IsTold());
        TouchComponent card = GameView.GetInstance().GetComponent(GameView.ID_LIST, GameView.VALUE_SELECT2 | 1)!;
        // The scale is a percentage: at 200 a card at x 30 is clicked at (30 + 20) * 2 = 100, a
        // little inside its corner.
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        realm.Run.Click((card.x + 20) * dot, (card.y + 20) * dot);
        Assert.Same(build, Realm.Top);
        Assert.True(IsTold());

        // Lines of seven characters or fewer don't count, since a short label could occur in the
        // explanation by chance.
        bool IsTold() => realm.Read().Exists(line => line.Trim().Length > 7 && explanation.Contains(line.Trim()));
    }

    [Fact]
    public void Behind_the_largest_amount_comes_one()
    {
        using var realm = new Realm(0);
        // Three tickets make three the largest amount, after which the choice wraps round to one.
        Realm.State.AddGachaTicket((int)GachaType.Equip, 3);
        realm.Open(SubForm.CreateGachaCountSelect((int)GachaType.Equip));
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_SELECT);
        var question = Assert.IsType<MessageDialog>(Realm.Top);
        // Each pass presses the key before it reads the amount, so the first entry is already the
        // second amount.
        int[] amounts = [.. Enumerable.Range(0, 3).Select(_ =>
        {
            realm.Press(Canvas.KEY_USER2);
            return question.chosenAmount_;
        })];
        Assert.Equal([2, 3, 1], amounts);
    }

    [Fact]
    public void No_dozer_is_sent_to_a_farm_that_nobody_has_built()
    {
        using var realm = new Realm();
        Entity dozer = realm.Sample!.Monster;
        foreach (bool hasFarm in (bool[])[true, false])
        {
            Realm.State.SetStartFlag((int)AppData.StartFlag.MonsterFarm, hasFarm);
            realm.Open(SubForm.CreateSelectMonsterFarm(dozer, MonsterSystem.GetHome(dozer)!));
            Assert.Equal(hasFarm, GameView.GetInstance().GetComponent(GameView.ID_LIST, GameView.VALUE_SELECT | 1) != null);
        }
    }

    [Fact]
    public void Levels_that_cannot_rise_are_golden_in_the_list()
    {
        using var realm = new Realm(1);
        Parameter health = realm.People[0].parameter[Param.HP];
        realm.Open(SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true));
        while (((ResidentList)Realm.Top!).infoPage_ != SubForm.RESIDENT_LIST_INFO_TYPE_PARAMETER_1) realm.Press(Canvas.KEY_USER1);
        // Other numbers may be golden already, so only a rise in the count matters.
        int before = CountGolden();
        // A highest level equal to the present one leaves no room to rise.
        health.SetMaxLevel(health.level);
        Assert.True(CountGolden() > before);

        int CountGolden()
        {
            int count = 0;
            // The hook is set for a single step and then removed, so each count covers that step
            // alone.
            AppData.NumberDrawn = (_, digits) => count += digits == ResCom.DigitsSmallGold ? 1 : 0;
            realm.Run.Step();
            AppData.NumberDrawn = null;
            return count;
        }
    }

    [Fact]
    public void What_the_player_only_knows_of_and_the_rarest_eggs_come_last()
    {
        using var realm = new Realm();
        realm.Open(new Build());
        // None of them stands anywhere.
        MapChipData plan = Cards().First(chip => chip.type != MapChipData.TYPE_COMMAND && RealmSystem.CountBuiltMapChip(Realm.World, chip.id) == 0);
        // Without this flag cleared, the stock wouldn't be limited and couldn't run out.
        plan.facilityData.flag &= ~FacilityData.FLAG_INFINITE_STOCK;
        plan.facilityData.SubStock(plan.facilityData.stock);
        Realm.State.PopAllSubForms();
        realm.Open(new Build());
        // With cards A, plan, B only plan and B are checked: nothing in stock may follow the plan.
        Assert.All(Cards().SkipWhile(chip => chip != plan), chip => Assert.False(chip.facilityData.hasStock, chip.name));

        Entity[] eggs = [.. Realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town)];
        (eggs[0].egg.rank, eggs[1].egg.rank, eggs[2].egg.rank) = (47, 45, 46);
        // The ranks were dealt as 47, 45, 46, so the order read here has to come from sorting.
        List<string> basket = ListTests.Show(realm, SubForm.CreateAllyMonsterGrow(realm.Sample!.Monster));
        Assert.Equal(["45", "46", "47"], basket.Where(text => text is "45" or "46" or "47"));

        // Numbers without a card give null, which OfType drops.
        static MapChipData[] Cards() => [.. Enumerable.Range(0, 200).Select(((Build)Realm.Top!).GetChip).OfType<MapChipData>()];
    }

    [Fact]
    public void Gear_is_compared_with_what_somebody_wears()
    {
        using var realm = new Realm();
        Entity human = realm.People[0];
        // Both pieces share slot and type and fit this person, so one can replace the other.
        EquipData[] pieces = [.. Data.equipData.Where(row => row?.slot == SubForm.EQUIP_SLOTS[0] && !row.Check(EquipData.FLAG_EMPTY)
            && EquipData.CanEquip(human, row)).GroupBy(row => row.type).First(kind => kind.Count() > 1).Take(2)];
        (pieces[0].GetParam(Param.Defense)![0], pieces[1].GetParam(Param.Defense)![0]) = (100, 440);
        AISystem.PutOn(human, pieces[0]);
        foreach (EquipData? other in Data.equipData)
            if (!pieces.Contains(other)) other?.ChangeState(BaseData.STATE_UNFOUND);
        SubForm box = realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_EQUIP, human, pieces[0].slot));
        // What can be chosen stands first.
        box.select2_ = 0;
        realm.Run.Step();
        // The bare gap is 440 - 100 = 340, but the range leaves room for what Diff makes of it.
        int better = EquipData.Diff(pieces[0], pieces[1], Param.Defense, human);
        Assert.InRange(better, 100, 400);
        Assert.Contains("+" + better, realm.Read());
    }
}
