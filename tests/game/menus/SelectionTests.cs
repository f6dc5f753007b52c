/*
 * Opens menus over a test realm and checks what they put on the screen: texts, pictures, colours,
 * shade and order. Each test makes its own Realm, opens a SubForm that then lies on top, and
 * drives it by keys, clicks or by setting its cursor fields. Game state is changed directly on
 * entities and on the static Data tables. Where a list is ordered or filled on opening, that
 * change comes before the menu is opened. Other tests leave the menu open, change a single value
 * and compare the screen before and after, so that nothing else can account for the difference.
 */
using game.gacha;

namespace tests.menus;

/// <summary>What a player sees of a thing before it's chosen.</summary>
public class SelectionTests
{
    [Fact]
    public void The_first_click_on_a_plan_explains_it()
    {
        using var realm = new Realm(0);
        var build = (Build)realm.Open(new Build());
        realm.Run.Step(GameRun.Look);
        // Cell 1 is used both here and in the component key below, so the text and the clicked
        // card belong to the same plan.
        string explanation = Language.LT(build.GetChip(1)!.GetFlowingExplain()).Replace("<br>", " ");
        Assert.False(IsTold());
        TouchComponent card = GameView.GetInstance().GetComponent(GameView.ID_LIST, GameView.VALUE_SELECT2 | 1)!;
        // Components are placed in unscaled units and clicks in scaled ones. At a ratio of 200, a
        // card at x = 30 is clicked at (30 + 20) * 2 = 100. The 20 moves the point off the card's
        // corner.
        float dot = GameView.GetInstance().GetScaleRatio() / 100f;
        realm.Run.Click((card.x + 20) * dot, (card.y + 20) * dot);
        // The first click on a plan explains it, and doesn't take it yet.
        Assert.Same(build, Realm.Top);
        Assert.True(IsTold());

        // The explanation is drawn in several lines, so each drawn line is looked for in the whole
        // text and not the other way round. Lines of 7 characters or fewer don't count, as a short
        // word or number could match by chance.
        bool IsTold() => realm.Read().Exists(line => line.Trim().Length > 7 && explanation.Contains(line.Trim()));
    }

    [Fact]
    public void Shops_explain_what_is_marked_and_what_cannot_be_used_yet()
    {
        using var realm = new Realm(0);
        var materials = (MaterialShop)realm.Open(SubForm.CreateMaterialShopList());
        realm.Press(Canvas.KEY_DOWN);
        // The cursor gives a place in offers_, the offer's id there leads to its row, and that row
        // to the item. This is read after the key press, which may have moved the cursor.
        string explanation = Data.itemData[Data.materialShopData[materials.offers_[materials.select_]].saleItemId].explain.Replace("<br>", " ");
        Assert.Contains(realm.Read(), line => line.Trim().Length > 7 && explanation.Contains(line.Trim()));

        SubForm glints = realm.Open(SubForm.CreateCoinShop());
        // The glint shop says so when something can't be used yet.
        Assert.Contains(Enumerable.Range(0, 40), cell =>
        {
            // The predicate itself moves the cursor before it reads the screen. One cell among the
            // 40 with the words is enough.
            glints.select2_ = cell;
            return realm.Read().Exists(line => line.Contains("For later"));
        });
    }

    [Fact]
    public void Behind_the_largest_amount_comes_one()
    {
        using var realm = new Realm(0);
        Realm.State.AddGachaTicket((int)GachaType.Equip, 3);
        realm.Open(SubForm.CreateGachaCountSelect((int)GachaType.Equip));
        realm.Run.Step(10);
        realm.Press(Canvas.KEY_SELECT);
        var question = Assert.IsType<MessageDialog>(Realm.Top);
        // Each round presses the key once and notes the amount after it. With 3 tickets the
        // question starts at one, so the presses give 2, 3 and then 1 again.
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
        // The case with a farm comes along to prove that the looked-up key is the right one.
        // Without it, a wrong key would also give null and the test would pass.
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
        int before = CountGolden();
        // With the maximum lowered to the present level, this one parameter has no room left to
        // rise.
        health.SetMaxLevel(health.level);
        Assert.True(CountGolden() > before);

        // Draws one frame and counts the numbers in small golden digits. The hook is static, so
        // it's taken off again right after the frame. Other numbers may be golden already, which
        // is why only the growth of the count matters.
        int CountGolden()
        {
            int count = 0;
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
        // Both steps are needed for hasStock to become false: the flag for endless stock goes, and
        // then all pieces that are left. The menu is opened anew below so that its list is put in
        // order with this change.
        plan.facilityData.flag &= ~FacilityData.FLAG_INFINITE_STOCK;
        plan.facilityData.SubStock(plan.facilityData.stock);
        Realm.State.PopAllSubForms();
        realm.Open(new Build());
        // A plan of which the player has none left stands behind all that can be built.
        Assert.All(Cards().SkipWhile(chip => chip != plan), chip => Assert.False(chip.facilityData.hasStock, chip.name));

        // At least three eggs must lie in the warehouse. They get their ranks out of order, so the
        // sorted result can't come from the order in which they were stored.
        Entity[] eggs = [.. Realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town)];
        (eggs[0].egg.rank, eggs[1].egg.rank, eggs[2].egg.rank) = (47, 45, 46);
        List<string> basket = ListTests.Show(realm, SubForm.CreateAllyMonsterGrow(realm.Sample!.Monster));
        Assert.Equal(["45", "46", "47"], basket.Where(text => text is "45" or "46" or "47"));

        static MapChipData[] Cards() => [.. Enumerable.Range(0, 200).Select(((Build)Realm.Top!).GetChip).OfType<MapChipData>()];
    }

    [Fact]
    public void Gear_is_compared_with_what_somebody_wears()
    {
        using var realm = new Realm();
        Entity human = realm.People[0];
        // Takes two pieces of the same slot and type that this person can wear, so they differ in
        // little but the defense set below.
        EquipData[] pieces = [.. Data.equipData.Where(row => row?.slot == SubForm.EQUIP_SLOTS[0] && !row.Check(EquipData.FLAG_EMPTY)
            && EquipData.CanEquip(human, row)).GroupBy(row => row.type).First(kind => kind.Count() > 1).Take(2)];
        (pieces[0].GetParam(Param.Defense)![0], pieces[1].GetParam(Param.Defense)![0]) = (100, 440);
        AISystem.PutOn(human, pieces[0]);
        // Hides all other gear, so that the first cell of the box holds the second piece.
        foreach (EquipData? other in Data.equipData)
            if (!pieces.Contains(other)) other?.ChangeState(BaseData.STATE_UNFOUND);
        SubForm box = realm.Open(SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_EQUIP, human, pieces[0].slot));
        // What can be chosen stands first.
        box.select2_ = 0;
        realm.Run.Step();
        // The set values differ by 340. The range also rules out that the second piece's full 440
        // is taken for the gain.
        int better = EquipData.Diff(pieces[0], pieces[1], Param.Defense, human);
        // The box tells how much better a piece is than the one that is worn.
        Assert.InRange(better, 100, 400);
        Assert.Contains("+" + better, realm.Read());
    }

    [Fact]
    public void A_marked_piece_tells_what_it_alone_gives()
    {
        using var realm = new Realm();
        Entity human = realm.People[0];
        AISystem.PutOnBest(human);
        int[] gives = [.. SubForm.EQUIP_SLOTS.Select(slot => human.equip.GetEquipData(slot) is { } piece && !piece.Check(EquipData.FLAG_EMPTY)
            ? EquipData.GetParamValue(human, piece, Param.Defense, piece.level) : 0)];
        // Needs a piece that gives something but not everything. If it gave the whole sum, its own
        // value and the total would look the same in the table.
        int row = Array.FindIndex(gives, value => value > 0 && value < gives.Sum());
        realm.Open(SubForm.CreateEquipment(human, realm.People));
        realm.Mark(row);
        List<string> table = realm.Read();
        Assert.Contains("+" + gives[row], table);
        Assert.DoesNotContain("+" + gives.Sum(), table);
    }

    [Fact]
    public void Jobs_without_rights_lie_in_the_shade()
    {
        using var realm = new Realm();
        var choice = (NewResidentSelect)realm.Open(SubForm.CreateNewResidentSelect(realm.Town));
        realm.Run.Step(10);
        JobData job = choice.candidates_[2].human.job;
        Assert.False(realm.IsDark(job.name));
        // Takes away every right that is left, while the menu stays open. The check before it
        // shows that the name was bright until then.
        job.SubRecruitChance(job.recruitChancesNum);
        Assert.True(realm.IsDark(job.name));
    }

    [Fact]
    public void An_egg_that_would_raise_the_limit_of_a_dozer_glows()
    {
        using var realm = new Realm();
        Entity dozer = realm.Sample!.Monster;
        dozer.monster.rank = 5;
        Entity[] eggs = [.. Realm.World.GetSystem<EggSystem>().SearchEggsInWarehouse(realm.Town)];
        // All eggs start with the dozer's own kind and rank, so the later change of a single egg
        // is the only difference between the two counts.
        foreach (Entity egg in eggs) (egg.egg.dataId, egg.egg.rank) = (dozer.monster.data.eggId, 5);
        realm.Open(SubForm.CreateAllyMonsterGrow(dozer));
        string picture = Realm.State.resMaterial.GetImage(eggs[0].egg.data.img)!.GetName()!;
        int before = realm.ReadPictures().Count(picture.Equals);
        eggs[0].egg.rank = 4;
        // The egg's picture is drawn in either case, so it's counted and not just looked for. The
        // glow shows as one more drawing of the same picture.
        Assert.Equal(before + 1, realm.ReadPictures().Count(picture.Equals));
    }

    [Fact]
    public void Whatever_comes_out_of_a_chest_shows_its_picture()
    {
        using var realm = new Realm(0);
        foreach ((DataTypes type, int id, int sheet) in ((DataTypes, int, int)[])
            [(DataTypes.Skill, 5, ResCom.Images.IconsSkill), (DataTypes.Item, Data.itemData.First(row => row is { IsFood: true }).id, ResCom.Images.IconsItem)])
        {
            // The chest holds the same thing twice, so only the heading can tell the first from
            // the second.
            realm.Open(SubForm.CreateTreasureBoxOpen("", new([new(new((int)type, id), 1), new(new((int)type, id), 1)])));
            realm.Run.Step(60);
            Assert.Contains(Realm.State.resCom.GetImage(sheet)!.GetName()!, realm.ReadPictures());
            // The second thing has words of its own.
            string first = Language.LT("宝箱の中身は…"), next = Language.LT("さらに宝箱の中に…");
            Assert.Equal((true, false), (realm.Read().Contains(first), realm.Read().Contains(next)));
            realm.Press(Canvas.KEY_SELECT);
            realm.Run.Step(60);
            Assert.Equal((false, true), (realm.Read().Contains(first), realm.Read().Contains(next)));
            Realm.State.PopAllSubForms();
        }
    }

    [Fact]
    public void The_price_of_a_coin_on_a_shelf_has_a_coin_beside_it()
    {
        using var realm = new Realm();
        Entity shelf = realm.Build(MapChipData.CATEGORY_STORE_SHELF, type: MapChipData.TYPE_FURNITURE);
        Entity coin = Realm.World.CreateProduct(0, 0, 0, (int)DataTypes.Item, ItemData.CopperCoinItem!.id, 1);
        CellSystem.AddChild(shelf, coin);
        ListTests.Show(realm, SubForm.CreateFacilityInfo(shelf));
        int coins = realm.CountSigns(ResCom.MetalCoins);
        // The product is changed in place, under the open menu. Coins that belong to the price
        // stay, and just the one for the product itself goes.
        coin.product.dataId = Data.itemData.First(row => row is { IsFood: true }).id;
        Assert.Equal(coins - 1, realm.CountSigns(ResCom.MetalCoins));
    }
}
